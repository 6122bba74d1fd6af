// The files in which an application keeps its settings.
#include "framework.h"
#include "testing/ScratchFolder.h"

#include "kernel/Faults.h"

#include <gtest/gtest.h>

#include <sys/wait.h>

namespace {

struct Profiles : testing::Test
{
    // Must stay declared before file: members are initialised in order, and the path is built from
    // this folder.
    ScratchFolder folder;
    CString file = folder / "terminal.ini";

    std::string Get(const char* section, const char* key)
    {
        // Holds 63 characters and the end; a longer value would come back cut.
        char text[64];
        GetPrivateProfileString(section, key, "(none)", text, sizeof text, file);
        return text;
    }
};

}

TEST_F(Profiles, KeepWhatTheyDoNotKnow)
{
    folder.Write("terminal.ini", "; mine\n[Window]\nleft = 10\n\n[Other]\nx=1\n");
    EXPECT_EQ(GetPrivateProfileInt("window", "LEFT", 0, file), 10u);
    EXPECT_TRUE(WritePrivateProfileString("Window", "left", "20", file));
    EXPECT_TRUE(WritePrivateProfileString("Window", "name", " 行情 ", file));
    EXPECT_TRUE(WritePrivateProfileString("New", "a", "b", file));
    EXPECT_TRUE(WritePrivateProfileString("Other", "x", nullptr, file));
    // The comment, the blank line and the emptied section stay, while the changed entry loses the
    // blanks around its equals sign. A new entry goes in before the blank line that ends its
    // section. The value is put in quotes so that its outer blanks survive, and its two characters
    // are stored as UTF-8.
    EXPECT_EQ(folder.Read("terminal.ini"),
              "; mine\n[Window]\nleft=20\nname=\" \xE8\xA1\x8C\xE6\x83\x85 \"\n\n[Other]\n[New]\na=b\n");
    EXPECT_EQ(Get("Window", "name"), " 行情 ");
    EXPECT_EQ(Get("Other", "x"), "(none)");
    EXPECT_EQ(GetPrivateProfileInt("Nowhere", "x", -3, file), static_cast<UINT>(-3));
}

TEST_F(Profiles, AFailedWriteLeavesTheOldFile)
{
    WritePrivateProfileString("a", "b", "1", file);
    kernel::FailAt(kernel::Fault::File);
    EXPECT_FALSE(WritePrivateProfileString("a", "b", "2", file));
    EXPECT_FALSE(WritePrivateProfileString("a", "b", "2\n[c]", file)); // would become another section
    EXPECT_EQ(folder.Read("terminal.ini"), "[a]\nb=1\n");
}

TEST_F(Profiles, ProgramsThatWriteAtOnceLoseNothing)
{
    constexpr int kPrograms = 4, kEntries = 30;
    for (int program = 0; program < kPrograms; ++program)
        if (!fork()) {
            // Each child has keys of its own, program 2 for instance 60 to 89, so a missing key
            // means that one program overwrote another's file.
            for (int i = 0; i < kEntries; ++i)
                WritePrivateProfileString("all", std::to_string(program * kEntries + i).c_str(), "1", file);
            // Leaves without returning into the test program, which the child would otherwise run
            // on a second time.
            _exit(0);
        }
    // Returns -1 once no child is left, so the reading starts after the last write.
    while (wait(nullptr) > 0) {}
    for (int i = 0; i < kPrograms * kEntries; ++i)
        ASSERT_EQ(Get("all", std::to_string(i).c_str()), "1") << i;
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(LPCSTR(folder / "")), {}), 1) << "nothing else is left";
}
