/*
 * Reads and writes files through C streams and turns errno values into file exceptions. Open makes
 * m_pStream, and the transfers fetch it through Stream, which refuses a closed file and handles
 * the turn between reading and writing. CMirrorFile keeps a newly created file in memory and
 * stores it under its name only in Close, while CStdioFile lays the translation of line ends over
 * the plain transfers. Wherever fails() answers true, the operation counts as failed, with an
 * error chosen on the spot.
 */
#include "afxpriv.h"
#include "afxwin.h"

#include "kernel/Characters.h"
#include "kernel/Faults.h"
#include "kernel/StoredFiles.h"
#include "kernel/Text.h"

#include <fcntl.h>
#include <filesystem>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

IMPLEMENT_DYNAMIC(CFile, CObject)
IMPLEMENT_DYNAMIC(CStdioFile, CFile)

namespace {

// Several errors share one cause, so the exception carries the errno value beside it. EEXIST,
// which Rename raises for a target that is there, becomes accessDenied.
int causeOf(int error)
{
    switch (error) {
    case 0: return CFileException::none;
    case ENOENT: return CFileException::fileNotFound;
    case ENOTDIR:
    case ENAMETOOLONG: return CFileException::badPath;
    case EMFILE:
    case ENFILE: return CFileException::tooManyOpenFiles;
    case EACCES:
    case EPERM:
    case EROFS:
    case EISDIR:
    case EEXIST: return CFileException::accessDenied;
    case ENOSPC:
    case EDQUOT:
    case EFBIG: return CFileException::diskFull;
    case EINVAL:
    case ESPIPE: return CFileException::badSeek;
    case EIO: return CFileException::hardIO;
    case EBADF: return CFileException::invalidFile;
    default: return CFileException::genericException;
    }
}

[[noreturn]] void fail(int error, LPCSTR file) { AfxThrowFileException(causeOf(error), error, file); }

bool fails() { return kernel::Fails(kernel::Fault::File); }

// Null with errno set.
FILE* openStream(const std::string& path, UINT flags)
{
    // The two lowest bits of the flags are the index: 0 reads, 1 writes, 2 does both, and 3 is
    // treated like 2 so that the index stays in range.
    constexpr int kModes[] = {O_RDONLY, O_WRONLY, O_RDWR, O_RDWR};
    const UINT mode = flags & 3;
    int how = kModes[mode] | O_CLOEXEC;
    // modeNoTruncate counts only together with modeCreate; without it, creating empties a file
    // that exists.
    if (flags & CFile::modeCreate)
        how |= O_CREAT | (flags & CFile::modeNoTruncate ? 0 : O_TRUNC);
    const int file = fails() ? (errno = EIO, -1) : open(path.c_str(), how, 0666);
    if (file < 0)
        return nullptr;
    struct stat facts;
    // The system opens a directory for reading without complaint, so it is turned away here. errno
    // is set after close, which could change it.
    if (!fstat(file, &facts) && S_ISDIR(facts.st_mode)) {
        close(file);
        errno = EISDIR;
        return nullptr;
    }
    // fdopen does not truncate, not even with "wb"; whether the old contents go was settled by
    // O_TRUNC above.
    return fdopen(file, mode == CFile::modeRead ? "rb" : mode == CFile::modeWrite ? "wb" : "r+b");
}

}

FILE* _fsopen(const char* name, const char* mode, int)
{
    std::error_code noPlace;
    const std::string path = kernel::ToMachinePath(name);
    // The error code keeps is_directory from throwing when the path does not exist; fopen then
    // decides. The sharing argument is ignored.
    return fails() || std::filesystem::is_directory(path, noPlace) ? nullptr : fopen(path.c_str(), mode);
}

CFile::CFile(LPCSTR name, UINT flags)
{
    CFileException error;
    // The call names CFile because a derived class is not yet constructed here, so its Open could
    // not be used.
    if (!CFile::Open(name, flags, &error))
        AfxThrowFileException(error.m_cause, error.m_lOsError, error.m_strFileName);
}

CFile::~CFile()
{
    // A failure to write the last bytes goes unreported here; callers who need to know call Close
    // first.
    if (m_pStream)
        fclose(m_pStream);
}

static std::string wholePath(LPCSTR name)
{
    // An absolute path keeps its meaning when the current directory changes later.
    std::error_code noPlace;
    return std::filesystem::absolute(kernel::ToMachinePath(name), noPlace).string();
}

static BOOL refuse(CFileException* error, LPCSTR name)
{
    if (error) {
        // errno is read before the name is copied, since the copy may change it. A caller that
        // passes no error object learns only FALSE.
        error->m_lOsError = errno;
        error->m_cause = causeOf(errno);
        error->m_strFileName = name;
    }
    return FALSE;
}

BOOL CFile::Open(LPCSTR name, UINT flags, CFileException* error)
{
    const std::string path = wholePath(name);
    // The old stream goes before the new one is opened, so that its fclose cannot disturb the
    // errno that refuse reads.
    Abort();
    m_pStream = openStream(path, flags);
    m_bWriting = FALSE;
    if (!m_pStream)
        return refuse(error, name);
    m_strFileName = kernel::FromMachinePath(path).c_str();
    return TRUE;
}

// A stream wants to be told when reading turns into writing, or back.
FILE* CFile::Stream(BOOL writing)
{
    if (!m_pStream)
        fail(EBADF, m_strFileName);
    // C demands a seek or a flush at such a turn on a stream open for both; a seek by 0 does it
    // without moving the position.
    if (std::exchange(m_bWriting, writing) != writing)
        fseeko(m_pStream, 0, SEEK_CUR);
    return m_pStream;
}

UINT CFile::Read(void* data, UINT bytes)
{
    FILE* const stream = Stream(FALSE);
    if (fails())
        fail(EIO, m_strFileName);
    const size_t read = fread(data, 1, bytes, stream);
    // Fewer bytes than asked for are no error in themselves: at the end of the file the count is
    // just smaller, down to 0.
    if (ferror(stream))
        fail(errno, m_strFileName);
    return static_cast<UINT>(read);
}

void CFile::Write(const void* data, UINT bytes)
{
    FILE* const stream = Stream(TRUE);
    if (fails())
        fail(ENOSPC, m_strFileName);
    if (fwrite(data, 1, bytes, stream) != bytes)
        fail(errno, m_strFileName);
}

LONG CFile::Seek(LONG offset, UINT from)
{
    // Passing m_bWriting back leaves the direction as it is, so Stream only checks that the file
    // is open.
    if (fseeko(Stream(m_bWriting), offset, from == begin ? SEEK_SET : from == current ? SEEK_CUR : SEEK_END))
        fail(EINVAL, m_strFileName);
    return static_cast<LONG>(ftello(m_pStream));
}

DWORD CFile::GetPosition() const
{
    if (!m_pStream)
        fail(EBADF, m_strFileName);
    return static_cast<DWORD>(ftello(m_pStream));
}

DWORD CFile::GetLength() const
{
    struct stat facts;
    if (!m_pStream)
        fail(EBADF, m_strFileName);
    // fstat sees only what has left the stream's buffer, so pending output is flushed first;
    // otherwise the length would be too small.
    if ((m_bWriting && fflush(m_pStream)) || fstat(fileno(m_pStream), &facts))
        fail(errno, m_strFileName);
    return static_cast<DWORD>(facts.st_size);
}

void CFile::SetLength(DWORD length)
{
    // Buffered bytes have to reach the file before it is cut, or they would be written after the
    // cut and lengthen it again. The position ends up at the new end.
    Flush();
    if (ftruncate(fileno(Stream(TRUE)), length) || fseeko(m_pStream, length, SEEK_SET))
        fail(errno, m_strFileName);
}

void CFile::Flush()
{
    // A closed file, or one last used for reading, has nothing to flush and passes without error.
    if (m_pStream && m_bWriting && (fails() ? (errno = ENOSPC, true) : fflush(m_pStream) != 0))
        fail(errno, m_strFileName);
}

void CFile::Close()
{
    if (!m_pStream)
        return;
    const bool lost = m_bWriting && fails();
    // m_pStream is null before fclose runs, so after an exception the destructor does not close
    // the stream a second time. The stream is closed even when the loss was decided beforehand.
    if (fclose(std::exchange(m_pStream, nullptr)) || lost)
        fail(lost ? ENOSPC : errno, m_strFileName);
}

void CFile::Abort()
{
    if (m_pStream)
        fclose(std::exchange(m_pStream, nullptr));
}

CString CFile::GetFileName() const
{
    // ReverseFind gives -1 for a missing separator, so a bare name starts at 0 and is returned
    // whole. In "C:\a/b.txt" the separators stand at 2 and 4, and the name starts at 5.
    return m_strFileName.Mid(std::max(m_strFileName.ReverseFind('/'), m_strFileName.ReverseFind('\\')) + 1);
}

void CFile::Remove(LPCSTR name)
{
    if (fails() ? (errno = EIO, true) : unlink(kernel::ToMachinePath(name).c_str()) != 0)
        fail(errno, name);
}

// Never over a file that is there.
void CFile::Rename(LPCSTR from, LPCSTR to)
{
    const std::string target = kernel::ToMachinePath(to);
    // rename would replace an existing target silently, so it is looked for first, and the
    // exception names the target rather than the source.
    if (!access(target.c_str(), F_OK))
        fail(EEXIST, to);
    if (fails() ? (errno = EIO, true) : rename(kernel::ToMachinePath(from).c_str(), target.c_str()) != 0)
        fail(errno, from);
}

// --- files that replace others: until they are closed, memory holds them ---

BOOL CMirrorFile::Open(LPCSTR name, UINT flags, CFileException* error)
{
    // Only a file that is created and emptied is held in memory; opening to read, or to keep the
    // contents, works on the file itself.
    if ((flags & (modeCreate | modeNoTruncate)) != modeCreate)
        return CFile::Open(name, flags, error);
    Abort();
    const std::string path = wholePath(name);
    // errno doubles as the verdict: 0 lets the memory file be made, and anything else leaves the
    // stream null and is reported by refuse.
    errno = fails() ? EIO : kernel::WhyNotStored(path);
    // Memory behind a real descriptor lets the inherited methods, fstat in GetLength included,
    // work unchanged.
    const int memory = errno ? -1 : memfd_create("", MFD_CLOEXEC);
    m_pStream = memory < 0 ? nullptr : fdopen(memory, "w+b");
    m_bWriting = FALSE;
    if (!m_pStream)
        return refuse(error, name);
    m_strFileName = kernel::FromMachinePath(path).c_str();
    m_strMirrorName = path.c_str();
    return TRUE;
}

void CMirrorFile::Close()
{
    // An empty mirror name means an ordinary file, or one already closed.
    if (m_strMirrorName.IsEmpty())
        return CFile::Close();
    // GetLength flushes first, so the size includes what was still buffered; Read then turns the
    // stream from writing to reading.
    std::string bytes(GetLength(), 0);
    SeekToBegin();
    Read(bytes.data(), static_cast<UINT>(bytes.size()));
    const int problem = kernel::StoreFile(LPCSTR(m_strMirrorName), bytes);
    // The memory is let go whether or not storing worked, so the object is closed before the
    // exception leaves. The bytes are then gone.
    Abort();
    if (problem)
        fail(problem, m_strFileName);
}

void CMirrorFile::Abort()
{
    // Without the name a later Close no longer stores anything, so the file on disk stays as it
    // was.
    m_strMirrorName.Empty();
    CFile::Abort();
}

// --- text: CR LF outside is LF inside ---

CStdioFile::CStdioFile(LPCSTR name, UINT flags) : CFile(name, flags), m_bText(!(flags & typeBinary)) {}

BOOL CStdioFile::Open(LPCSTR name, UINT flags, CFileException* error)
{
    m_bText = !(flags & typeBinary);
    return CFile::Open(name, flags, error);
}

int CStdioFile::Next(FILE* stream) const
{
    // The unlocked calls are fast but need the stream to be used by one thread at a time.
    const int c = getc_unlocked(stream);
    if (c != '\r' || !m_bText)
        return c;
    const int next = getc_unlocked(stream);
    // A CR counts as a line end only before LF: "a\r\nb" is read as a, LF, b, while "a\rb" stays
    // as it is. The character looked at is put back; for EOF, ungetc does nothing.
    if (next != '\n')
        ungetc(next, stream);
    return next == '\n' ? next : c;
}

UINT CStdioFile::Read(void* data, UINT bytes)
{
    if (!m_bText)
        return CFile::Read(data, bytes);
    FILE* const stream = Stream(FALSE);
    char* const text = static_cast<char*>(data);
    UINT read = 0;
    // The limit counts translated characters, so 2 bytes asked of "a\r\nb" give a and LF, though
    // three were taken from the file.
    for (int c; read < bytes && (c = Next(stream)) != EOF;)
        text[read++] = static_cast<char>(c);
    if (ferror(stream))
        fail(errno, m_strFileName);
    return read;
}

void CStdioFile::Write(const void* data, UINT bytes)
{
    if (!m_bText)
        return CFile::Write(data, bytes);
    std::string outside;
    outside.reserve(bytes + bytes / 16);
    for (const char *p = static_cast<const char*>(data), *const end = p + bytes; p < end; ++p) {
        // An LF that already follows a CR gets no second one: "a\nb\r\n" goes out as "a\r\nb\r\n".
        if (*p == '\n' && !outside.ends_with('\r'))
            outside += '\r';
        outside += *p;
    }
    CFile::Write(outside.data(), static_cast<UINT>(outside.size()));
}

BOOL CStdioFile::ReadString(CString& line)
{
    FILE* const stream = Stream(FALSE);
    if (fails())
        fail(EIO, m_strFileName);
    std::string text;
    int c;
    while ((c = Next(stream)) != EOF && c != '\n')
        text += static_cast<char>(c);
    if (ferror(stream))
        fail(errno, m_strFileName);
    line = CString(text.data(), static_cast<int>(text.size()));
    // An empty line is still a line. "a\n\nb" gives "a", "", "b" and only then FALSE; the LF is
    // consumed but not stored.
    return c != EOF || !text.empty();
}

LPSTR CStdioFile::ReadString(LPSTR text, UINT size)
{
    FILE* const stream = Stream(FALSE);
    UINT length = 0;
    // This form keeps the LF, as fgets does, and leaves room for the null: with size 4, "abcdef"
    // gives "abc" and the rest waits for the next call.
    for (int c = 0; c != '\n' && length + 1 < size && (c = Next(stream)) != EOF;)
        text[length++] = static_cast<char>(c);
    if (ferror(stream))
        fail(errno, m_strFileName);
    if (size)
        text[length] = 0;
    // Null means that nothing was read, either at the end of the file or because size left no room
    // for a character.
    return length ? text : nullptr;
}

void CStdioFile::WriteString(LPCSTR text) { Write(text, lstrlen(text)); }
