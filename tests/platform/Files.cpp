/*
 * Writes through the MFC file and archive classes, through file handles and through
 * kernel::StoreFile, then reads the result back, mostly from a scratch folder on the disk.
 * Failures are provoked by missing names, by kernel::FailAt, by a limit on file size and by broken
 * bytes. Where a call throws, causeOf turns the exception into its cause, so that a test can
 * compare one number.
 */
#include "framework.h"
#include "testing/ScratchFolder.h"

#include "afxadv.h"
#include "afxpriv.h"
#include "kernel/Faults.h"
#include "kernel/StoredFiles.h"

#include <gtest/gtest.h>

#include <signal.h>
#include <sys/resource.h>

namespace {

// MFC throws pointers, so the exception is caught as one and released with Delete after its cause
// has been copied. Without an exception the result is `none`; one of another type passes through
// to the test.
template <class Exception = CFileException, class Action> int causeOf(Action action)
{
    try {
        action();
    } catch (Exception* exception) {
        const int cause = exception->m_cause;
        exception->Delete();
        return cause;
    }
    return Exception::none;
}

}

TEST(Files, NamesAreGbkWithEitherSlash)
{
    const ScratchFolder folder;
    CString name = folder / "行情 日志.txt";
    // Turns the slashes of the whole path, the folder's included, so opening has to accept
    // backslashes all the way.
    name.Replace('/', '\\');
    CFile file(name, CFile::modeCreate | CFile::modeWrite);
    file.Write("abc", 3);
    EXPECT_EQ(file.GetLength(), 3u);
    EXPECT_STREQ(file.GetFileName(), "行情 日志.txt");
    file.Close();
    EXPECT_EQ(folder.Read("\xE8\xA1\x8C\xE6\x83\x85 \xE6\x97\xA5\xE5\xBF\x97.txt"), "abc"); // UTF-8 on the disk
}

TEST(Files, TextModeTurnsLineEndsAndBinaryModeDoesNot)
{
    const ScratchFolder folder;
    {
        CStdioFile file(folder / "a.txt", CFile::modeCreate | CFile::modeWrite);
        // A bare \n gains a \r, but the \r\n already in the text must not become \r\r\n.
        file.WriteString("一\n二\r\n\n三");
    }
    EXPECT_EQ(folder.Read("a.txt"), "一\r\n二\r\n\r\n三");

    CStdioFile text(folder / "a.txt", CFile::modeRead);
    std::vector<std::string> lines;
    // ReadString drops the line end and tells an empty line from the end of the file by its
    // result, so "" is kept as the third line. The last line counts although no break follows it.
    for (CString line; text.ReadString(line);)
        lines.push_back(static_cast<LPCSTR>(line));
    EXPECT_EQ(lines, (std::vector<std::string> {"一", "二", "", "三"}));

    CStdioFile binary(folder / "a.txt", CFile::modeRead | CFile::typeBinary);
    char line[16];
    // Binary mode hands over both bytes of the line end as they are on the disk.
    EXPECT_STREQ(binary.ReadString(line, sizeof line), "一\r\n");
}

TEST(Files, OpeningKeepsEmptiesOrRefuses)
{
    const ScratchFolder folder;
    folder.Write("a", "12345");
    {
        // modeNoTruncate is what keeps the old content. One byte is read and X overwrites the
        // second, giving "1X345", and the 6 is appended at the end.
        CFile kept(folder / "a", CFile::modeCreate | CFile::modeNoTruncate | CFile::modeReadWrite);
        char c;
        kept.Read(&c, 1);
        kept.Write("X", 1); // reading turns into writing at the same place
        kept.SeekToEnd();
        kept.Write("6", 1);
    }
    EXPECT_EQ(folder.Read("a"), "1X3456");
    // Without modeNoTruncate, opening alone is enough to empty the file.
    CFile(folder / "a", CFile::modeCreate | CFile::modeWrite).Close();
    EXPECT_EQ(folder.Read("a"), "");

    CFile file;
    CFileException error;
    EXPECT_FALSE(file.Open(folder / "none", CFile::modeRead, &error));
    EXPECT_EQ(error.m_cause, CFileException::fileNotFound);
    char message[300];
    EXPECT_TRUE(error.GetErrorMessage(message, sizeof message));
    EXPECT_NE(strstr(message, "none"), nullptr);
    EXPECT_FALSE(file.Open(folder / "", CFile::modeRead, &error)); // the folder itself
    // The target name is already taken, even if by the file itself, so renaming refuses.
    EXPECT_EQ(causeOf([&] { CFile::Rename(folder / "a", folder / "a"); }), CFileException::accessDenied);
    EXPECT_EQ(causeOf([&] { CFile::Remove(folder / "none"); }), CFileException::fileNotFound);
}

TEST(Files, WhatDoesNotArriveIsReported)
{
    const ScratchFolder folder;
    CFile file(folder / "a", CFile::modeCreate | CFile::modeWrite);
    // The fault strikes once: the same write succeeds directly afterwards.
    kernel::FailAt(kernel::Fault::File);
    EXPECT_EQ(causeOf([&] { file.Write("abc", 3); }), CFileException::diskFull);
    file.Write("abc", 3);
    kernel::FailAt(kernel::Fault::File);
    // A Close that fails still closes the file, so the write after it reports invalidFile and not
    // another full disk.
    EXPECT_EQ(causeOf([&] { file.Close(); }), CFileException::diskFull);
    EXPECT_EQ(causeOf([&] { file.Write("abc", 3); }), CFileException::invalidFile);
}

// Whatever the old file is, it stays whole until the new one is, and what it was.
TEST(Files, AFullDiskLeavesTheOldFile)
{
    const ScratchFolder folder;
    const std::string place = LPCSTR(folder / "");
    folder.Write("plain", "old");
    folder.Write("linked", "old");
    folder.Write("named twice", "old");
    // A leftover lies in the folder beforehand. Storing has to work in spite of it, and it is part
    // of the number of files compared at the end.
    folder.Write(".unfinished-1-0", "left over");
    std::filesystem::create_symlink("linked", place + "link");
    std::filesystem::create_hard_link(place + "named twice", place + "other name");
    for (const char* name : {"plain", "linked", "named twice"})
        std::filesystem::permissions(place + name, std::filesystem::perms(0750));
    const auto files = [&] { return std::distance(std::filesystem::directory_iterator(place), {}); };
    const auto before = files();

    // Exceeding the file size limit raises this signal, which by default ends the process.
    // Ignored, it lets the write fail with an error instead.
    signal(SIGXFSZ, SIG_IGN);
    rlimit usual;
    getrlimit(RLIMIT_FSIZE, &usual);
    for (const char* name : {"plain", "link", "other name"}) {
        // Lowers just the soft limit, because a process without privileges could not raise the
        // hard one again. 9000 bytes against 5000 make the write fail partway.
        const rlimit room {5000, usual.rlim_max};
        setrlimit(RLIMIT_FSIZE, &room);
        EXPECT_NE(kernel::StoreFile(place + name, std::string(9000, 'n')), 0) << name;
        // The limit holds for the whole process, so it is lifted again before anything else is
        // written.
        setrlimit(RLIMIT_FSIZE, &usual);
        EXPECT_EQ(folder.Read(name), "old");
        EXPECT_EQ(kernel::StoreFile(place + name, "new"), 0);
        EXPECT_EQ(folder.Read(name), "new");
        EXPECT_EQ(std::filesystem::status(place + name).permissions(), std::filesystem::perms(0750)) << name;
    }
    // The new text has to arrive in the file behind the symbolic link and under both hard-linked
    // names. Putting a fresh file in place of the link or of one name would leave "old" here.
    EXPECT_EQ(folder.Read("linked") + folder.Read("named twice"), "newnew");
    EXPECT_EQ(files(), before);
}

TEST(Files, AMirrorFileReplacesWhenItIsClosed)
{
    const ScratchFolder folder;
    folder.Write("a", "old and long");
    {
        // This one is destroyed without Close, which abandons what was written; not even Flush
        // lets it reach the old file.
        CMirrorFile given;
        EXPECT_TRUE(given.Open(folder / "a", CFile::modeCreate | CFile::modeWrite));
        given.Write("new", 3);
        given.Flush();
    }
    EXPECT_EQ(folder.Read("a"), "old and long");
    CMirrorFile file;
    EXPECT_TRUE(file.Open(folder / "a", CFile::modeCreate | CFile::modeWrite));
    EXPECT_EQ(folder.Read("a"), "old and long");
    file.Write("new", 3);
    file.Close();
    EXPECT_EQ(folder.Read("a"), "new");
    // Here the old content is carried over first, so the two bytes appended to "new" make "newer",
    // again after Close.
    EXPECT_TRUE(file.Open(folder / "a", CFile::modeCreate | CFile::modeNoTruncate | CFile::modeWrite));
    file.SeekToEnd();
    file.Write("er", 2);
    file.Close();
    EXPECT_EQ(folder.Read("a"), "newer");
    EXPECT_FALSE(file.Open(folder / "none/a", CFile::modeCreate | CFile::modeWrite));
    EXPECT_FALSE(file.Open("", CFile::modeCreate | CFile::modeWrite)) << "what is written would be lost";
}

TEST(Files, MemoryFilesGrowInSteps)
{
    CMemFile file(100);
    file.Write("abc", 3);
    file.Seek(150, CFile::begin);
    file.Write("d", 1); // the gap is zeros
    file.Seek(2, CFile::begin);
    char read[200] = {};
    // The write at 150 makes the length 151, so 149 bytes remain from position 2. The "d"
    // therefore turns up at index 148.
    EXPECT_EQ(file.Read(read, sizeof read), 149u);
    EXPECT_EQ(read[0], 'c');
    EXPECT_EQ(read[100], 0);
    EXPECT_EQ(read[148], 'd');
    // Detach hands the buffer to the caller, who has to free it.
    free(file.Detach());

    BYTE fixed[4];
    // A buffer given from outside without a growth step cannot be enlarged, so a fifth byte
    // throws.
    CMemFile small(fixed, sizeof fixed);
    EXPECT_EQ(small.GetLength(), 4u);
    EXPECT_THROW(small.Write("12345", 5), CMemoryException*);

    CSharedFile shared;
    // The fifth byte is the terminating zero, which the string comparison below needs.
    shared.Write("text", 5);
    const HGLOBAL memory = shared.Detach();
    // The block has the size of a whole growth step, not of the five bytes written.
    EXPECT_EQ(GlobalSize(memory), 4096u);
    EXPECT_STREQ(static_cast<char*>(GlobalLock(memory)), "text");
    GlobalFree(memory);
}

// --- archives ---

class Quote : public CObject
{
    // Lets the archive create a Quote from the class name found in the data. Quotes point to one
    // another, so that shared and circular references can be tried.
    DECLARE_SERIAL(Quote)
public:
    CString name;
    Quote* next = nullptr;
    // Loading has to read the members in the order in which storing wrote them, since the data
    // carries no names for them.
    void Serialize(CArchive& ar) override
    {
        if (ar.IsStoring())
            ar << name << next;
        else
            ar >> name >> next;
    }
};
// The 3 is the schema stored with the class; data that names another one is refused, as
// BrokenDataIsRefused shows.
IMPLEMENT_SERIAL(Quote, CObject, 3)

TEST(Archives, ValuesAndObjectsComeBack)
{
    CMemFile file;
    Quote first, second;
    first.name = "浦发银行";
    first.next = &second;
    // Too long for a length stored in a single byte, so the longer form of the length is used as
    // well.
    second.name = CString('x', 300);
    // Storing ends in spite of the ring because an object met again is written as a reference to
    // its first appearance.
    second.next = &first; // a ring
    {
        CArchive ar(&file, CArchive::store);
        ar << 7 << 2.5 << true << CRect(1, 2, 3, 4) << &first << &second;
        CStringArray names;
        names.Add("a");
        names.Serialize(ar);
        // Closing flushes the archive's buffer; before that, the file need not hold everything.
        ar.Close();
    }
    file.SeekToBegin();
    CArchive ar(&file, CArchive::load);
    int number;
    double price;
    bool flag;
    CRect rect;
    Quote *one, *two;
    ar >> number >> price >> flag >> rect >> one >> two;
    EXPECT_TRUE(number == 7 && price == 2.5 && flag && rect == CRect(1, 2, 3, 4));
    EXPECT_STREQ(one->name, "浦发银行");
    EXPECT_EQ(one->next, two);
    EXPECT_EQ(two->next, one);
    EXPECT_EQ(two->name.GetLength(), 300);
    // Each object was created once although it is referred to twice, so one delete for each is
    // right. Following `next` to delete would go round the ring.
    delete one;
    delete two;
    CStringArray names;
    names.Serialize(ar);
    EXPECT_STREQ(names[0], "a");
    EXPECT_EQ(causeOf<CArchiveException>([&] { ar >> number; }), CArchiveException::endOfFile);
}

// Reading has to stop with a fitting cause at the first thing that is wrong. In the last case the
// length claimed for the name far exceeds the few bytes present, and it must end as endOfFile. The
// byte counts are given because the strings contain zeros.
TEST(Archives, BrokenDataIsRefused)
{
    // clang-format off
    struct { std::string bytes; int cause; } const cases[] = {
        {{"\xFF\xFF\x03\x00\x04\x00None", 10}, CArchiveException::badClass},
        {{"\xFF\xFF\x02\x00\x05\x00Quote", 11}, CArchiveException::badSchema},
        {{"\x05\x00", 2}, CArchiveException::badIndex}, // an object that never came
        {{"\xFF\xFF\x03\x00\x05\x00Quote\xFF\xFF\xFF\xFF\xFF\xFF\x7F", 18},
            CArchiveException::endOfFile}, // of 2 GB
    };
    // clang-format on
    for (const auto& [bytes, cause] : cases) {
        // The memory file works directly on the bytes of the case. The const is cast away for the
        // constructor's sake; the archive merely loads.
        CMemFile file(reinterpret_cast<BYTE*>(const_cast<char*>(bytes.data())), static_cast<UINT>(bytes.size()));
        CArchive ar(&file, CArchive::load);
        // No class is asked for, so any refusal comes from the data itself.
        EXPECT_EQ(causeOf<CArchiveException>([&] { ar.ReadObject(nullptr); }), cause);
    }
}

TEST(Files, AreWrittenAnewByHandle)
{
    const ScratchFolder folder;
    folder.Write("chart.bmp", "an older and longer one");
    // CREATE_ALWAYS empties the existing file, so nothing of the longer text may remain behind the
    // two bytes.
    const HANDLE file =
        CreateFile(folder / "chart.bmp", GENERIC_WRITE, 0, nullptr, CREATE_ALWAYS, FILE_ATTRIBUTE_NORMAL, nullptr);
    DWORD written;
    EXPECT_TRUE(WriteFile(file, "BM", 2, &written, nullptr));
    EXPECT_EQ(written, 2u);
    EXPECT_TRUE(CloseHandle(file));
    // A closed handle has to fail, and the file keeps what it had.
    EXPECT_FALSE(WriteFile(file, "BM", 2, &written, nullptr));
    EXPECT_EQ(folder.Read("chart.bmp"), "BM");
    EXPECT_EQ(CreateFile(folder / "none/chart.bmp", GENERIC_WRITE, 0, nullptr, CREATE_ALWAYS, 0, nullptr),
              INVALID_HANDLE_VALUE);
}
