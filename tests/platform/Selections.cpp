// Copying and pasting between programs through a real X server, where there is one to start.
#include "screen/FormatClipboard.h"
#include "screen/Selection.h"

#include <gtest/gtest.h>

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

using ole::Copied;
using ole::Form;
using screen::FormatClipboard;

namespace {

// Runs one X server for the whole suite, as starting it for each test would be slow, and points
// DISPLAY at it. Two clipboards in one test play two programs.
class SelectionsTest : public testing::Test
{
protected:
    static void SetUpTestSuite()
    {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        // The child inherits this end of the pipe under the same number, and the server writes its
        // display number there once it can be reached.
        const std::string number = std::to_string(ends[1]);
        const char* const command[] = {"Xvfb", "-noreset", "-displayfd", number.c_str(), "-screen",
                                       "0",    "64x64x24", "-nolisten",  "tcp",          nullptr};
        posix_spawn_file_actions_t quietly;
        posix_spawn_file_actions_init(&quietly);
        posix_spawn_file_actions_addopen(&quietly, 2, "/dev/null", O_WRONLY, 0);
        const int failure =
            posix_spawnp(&m_server, command[0], &quietly, nullptr, const_cast<char**>(command), environ);
        posix_spawn_file_actions_destroy(&quietly);
        // With our copy open, read() would wait forever if the server ended without writing.
        close(ends[1]);
        // The rest is zero, and read() leaves the last byte alone, so the text stays terminated:
        // "7\n" from the pipe becomes ":7".
        char display[16] = ":";
        if (!failure && read(ends[0], display + 1, sizeof display - 2) > 0) {
            display[strcspn(display, "\n")] = 0;
            setenv("DISPLAY", display, 1);
        }
        close(ends[0]);
    }
    static void TearDownTestSuite()
    {
        if (m_server <= 0)
            return;
        kill(m_server, SIGTERM);
        // Collects the ended process, which would otherwise stay as a zombie.
        waitpid(m_server, nullptr, 0);
        m_server = 0;
        unsetenv("DISPLAY");
    }
    void SetUp() override
    {
        if (m_server <= 0)
            GTEST_SKIP() << "Xvfb is not installed";
    }

    static std::string Pasted(FormatClipboard& into) { return into.Take(Form::Text).text; }

private:
    static inline pid_t m_server = 0;
};

TEST_F(SelectionsTest, WhatWasCopiedLastIsPasted)
{
    FormatClipboard here, there;
    ASSERT_TRUE(here.Works() && there.Works());
    EXPECT_FALSE(here.HasNews());
    here.Give({.text = "600000"});
    // News is told once, and not to the one who gave it.
    EXPECT_TRUE(there.HasNews());
    EXPECT_FALSE(there.HasNews());
    EXPECT_FALSE(here.HasNews());
    EXPECT_EQ(Pasted(there), "600000");
    there.Give({.text = "600001", .rtf = "{\\rtf1 600001}"});
    there.Give({.text = "600000"});
    EXPECT_TRUE(here.HasNews());
    EXPECT_EQ(Pasted(here), "600000");
    EXPECT_FALSE(here.Offers(Form::Formatted));
    // The same text counts as news again, so comparing contents is not enough to notice a copy.
    there.Give({.text = "600000"}); // once more
    EXPECT_TRUE(here.HasNews());

    there.Give({.size = {2, 1}, .pixels = {0x102030, 0x405060}});
    EXPECT_TRUE(here.HasNews());
    EXPECT_FALSE(here.Offers(Form::Text));
    EXPECT_EQ(Pasted(here), "");
    EXPECT_EQ(here.Take(Form::Picture).pixels, (std::vector<uint32_t> {0x102030, 0x405060}));
    there.Give({});
    EXPECT_TRUE(here.HasNews());
    EXPECT_FALSE(here.Offers(Form::Picture));
}

TEST_F(SelectionsTest, ATextOfAnyLengthArrivesWhole)
{
    FormatClipboard here, there;
    ASSERT_TRUE(here.Works() && there.Works());
    for (const size_t size : {256u << 10, (256u << 10) + 1, 17u << 20}) {
        std::string text(size, 'x');
        // A changing letter every 1000 bytes betrays pieces that were lost or swapped, which x
        // alone would not.
        for (size_t i = 0; i < size; i += 1000)
            text[i] = static_cast<char>('a' + i / 1000 % 26);
        here.Give({.text = text});
        // Compared outside the macro, so that a failure prints the size and not megabytes of text.
        EXPECT_TRUE(Pasted(there) == text) << size;
    }
}

// Another program's part, which does not do what it should.
TEST_F(SelectionsTest, AProgramThatHangsOrDiesHoldsNobodyUp)
{
    FormatClipboard here, there;
    ASSERT_TRUE(here.Works() && there.Works());
    const std::string large(1 << 20, 'x');
    here.Give({.text = large});
    // Each asks for the contents and is gone at the end of its turn, without reading an answer.
    for (const char* form : {"UTF8_STRING", "TARGETS"}) {
        const screen::SelectionLine dying;
        xcb_convert_selection(dying.line, dying.window, dying.clipboard, dying.Named(form), dying.room, 0);
        // Requests wait in a buffer until they are flushed.
        xcb_flush(dying.line);
    }
    EXPECT_TRUE(Pasted(there) == large);

    const screen::SelectionLine hanging;
    // Owns the clipboard from here on but answers no request, so a paste has to give up by itself.
    xcb_set_selection_owner(hanging.line, hanging.window, hanging.clipboard, 0);
    xcb_flush(hanging.line);
    // The change of owner arrives as an event, at a time that nobody here controls.
    while (!here.HasNews()) {}
    EXPECT_TRUE(here.Offers(Form::Text)) << "it may have one";
    EXPECT_EQ(Pasted(here), "");
    there.Give({.text = "new"});
    EXPECT_TRUE(here.HasNews());
    EXPECT_EQ(Pasted(here), "new");
}
}
