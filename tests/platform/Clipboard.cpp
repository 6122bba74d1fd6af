/*
 * Tests of copying and pasting, through MFC's data sources and data objects and through plain
 * Win32 clipboard calls. Text goes in through TextInMemory and comes out through Pasted, which
 * hands the fetched block to Taken. Source notes in the fixture's log when its text is asked for
 * and when it is destroyed, so a test can compare the order of events. OtherPrograms plays the
 * other side: Copy puts something on the clipboard from outside, and held shows what outsiders
 * would find there.
 */
#include "testing/Testing.h"

#include "OtherPrograms.h"

#include "afxdisp.h"
#include "afxole.h"

namespace {

// Adds one byte for the closing zero, by which readers of CF_TEXT find the end. The block is
// movable, as the clipboard demands, and whoever receives the handle becomes its owner.
HGLOBAL TextInMemory(const char* text)
{
    const HGLOBAL memory = GlobalAlloc(GMEM_MOVEABLE, strlen(text) + 1);
    lstrcpy(static_cast<LPSTR>(GlobalLock(memory)), text);
    GlobalUnlock(memory);
    return memory;
}

// Frees the block, so the caller must own it. The text is copied while the block is still locked,
// because the pointer means nothing afterwards.
std::string Taken(HGLOBAL memory)
{
    if (!memory)
        return "nothing";
    const std::string text = static_cast<const char*>(GlobalLock(memory));
    GlobalUnlock(memory);
    GlobalFree(memory);
    return text;
}

// Has three outcomes: the text, "nothing" when no text can be had, and "busy" when the clipboard
// cannot be attached, as while a window holds it open.
std::string Pasted()
{
    COleDataObject data;
    return data.AttachClipboard() ? Taken(data.GetGlobalData(CF_TEXT)) : "busy";
}

// Says when it is asked and when it goes.
class Source : public COleDataSource
{
public:
    // Promises the format without making a block; that waits for OnRenderGlobalData. The pointer
    // is kept, not the text, so it must outlive the source, as a literal does.
    explicit Source(std::string& log, const char* text) : m_log(log), m_text(text) { DelayRenderData(CF_TEXT); }
    ~Source() override { m_log += "gone "; }
    BOOL OnRenderGlobalData(FORMATETC*, HGLOBAL* memory) override
    {
        m_log += "asked ";
        *memory = TextInMemory(m_text);
        return TRUE;
    }

private:
    // The destructor still writes here, so the string must outlive the source.
    std::string& m_log;
    const char* m_text;
};

class ClipboardTest : public DesktopTest
{
protected:
    std::string log;
};

TEST_F(ClipboardTest, HoldsWhatWasCopiedLast)
{
    auto* const first = new COleDataSource;
    first->CacheGlobalData(CF_TEXT, TextInMemory("a\t中\r\nb"));
    first->SetClipboard();
    EXPECT_EQ(COleDataSource::GetClipboardOwner(), first);
    EXPECT_TRUE(IsClipboardFormatAvailable(CF_TEXT));
    EXPECT_FALSE(IsClipboardFormatAvailable(CF_BITMAP));
    EXPECT_EQ(Pasted(), "a\t中\r\nb");
    EXPECT_EQ(Pasted(), "a\t中\r\nb") << "taking it leaves it there";

    ASSERT_TRUE(OpenClipboard(host));
    // Emptying makes host the owner in place of the first source, which is why GetClipboardOwner
    // then gives null.
    EmptyClipboard();
    SetClipboardData(CF_TEXT, TextInMemory("second"));
    CloseClipboard();
    EXPECT_EQ(COleDataSource::GetClipboardOwner(), nullptr);
    EXPECT_EQ(Pasted(), "second");
}

TEST_F(ClipboardTest, APromiseIsKeptWhenSomebodyPastes)
{
    (new Source(log, "late"))->SetClipboard();
    EXPECT_EQ(log, "");
    EXPECT_EQ(Pasted(), "late");
    // The second paste adds no "asked " to the log: a promise is rendered once and then kept.
    Pasted();
    EXPECT_EQ(log, "asked ");
    (new Source(log, "later"))->SetClipboard();
    EXPECT_EQ(log, "asked gone ");
    // Flushing renders the open promise at once and then releases the source, hence "asked "
    // before "gone ".
    COleDataSource::FlushClipboard();
    EXPECT_EQ(log, "asked gone asked gone ");
    EXPECT_EQ(Pasted(), "later") << "without its source";
}

TEST_F(ClipboardTest, WhileItIsHeldNothingIsLost)
{
    COleDataSource source;
    source.CacheGlobalData(CF_TEXT, TextInMemory("mine"));
    ASSERT_TRUE(OpenClipboard(host));
    EXPECT_FALSE(OpenClipboard(nullptr));
    EXPECT_EQ(Pasted(), "busy");
    // MFC throws a pointer that the catcher has to delete, so the inner handler checks it, deletes
    // it and throws an int for EXPECT_THROW to recognise.
    EXPECT_THROW(
        try { source.SetClipboard(); } catch (COleException* e) {
            EXPECT_EQ(e->m_sc, CLIPBRD_E_CANT_OPEN);
            e->Delete();
            throw 1;
        },
        int);
    CloseClipboard();
    EXPECT_EQ(SetClipboardData(CF_TEXT, nullptr), nullptr) << "nobody has opened it";

    COleDataObject data;
    data.Attach(&source);
    EXPECT_EQ(Taken(data.GetGlobalData(CF_TEXT)), "mine") << "it is still the caller's";
    // The fault hits one call: the next attempt to open succeeds.
    FailNext(Fault::Clipboard);
    EXPECT_FALSE(OpenClipboard(host));
    EXPECT_TRUE(OpenClipboard(host));
    CloseClipboard();
}

TEST_F(ClipboardTest, WhatWasCopiedLastIsPastedWhoeverCopiedIt)
{
    OtherPrograms others;
    const auto copy = [&](const char* text) {
        auto* const source = new COleDataSource;
        source->CacheGlobalData(CF_TEXT, TextInMemory(text));
        source->SetClipboard();
    };
    copy("代码\r\n600000");
    // Other programs get UTF-8 with bare line feeds; the way back below restores \r\n.
    EXPECT_EQ(others.held.text, "\xE4\xBB\xA3\xE7\xA0\x81\n600000");
    EXPECT_NE(COleDataSource::GetClipboardOwner(), nullptr);

    others.Copy({.text = "600001\n\xE4\xB8\xAD"});
    EXPECT_EQ(Pasted(), "600001\r\n中");
    EXPECT_EQ(COleDataSource::GetClipboardOwner(), nullptr);
    // Copying something of its own in between makes the next text from outside equal to the last
    // one pasted from there, and it must still win.
    copy("600000");
    others.Copy({.text = "600001"});
    EXPECT_EQ(Pasted(), "600001") << "the same as before";

    // The literal is split because a hex escape swallows any hex digits that follow it.
    others.Copy({.text = "\xE2\x88\x92"
                         "15.4 \xC2\xA5"
                         "2 600000\xE2\x80\x8B m\xC2\xB2"});
    EXPECT_EQ(Pasted(), "-15.4 ￥2 600000 m^2") << "signs that GBK lacks";

    // Closing without having emptied must not put this program's view back over the other's text.
    ASSERT_TRUE(OpenClipboard(host));
    others.Copy({.text = "600002"});
    EXPECT_TRUE(IsClipboardFormatAvailable(CF_TEXT));
    CloseClipboard();
    EXPECT_EQ(others.held.text, "600002") << "looking is no copying";
    EXPECT_EQ(Pasted(), "600002");

    others.Copy({.size = {2, 1}, .pixels = {0x102030, 0x405060}});
    EXPECT_FALSE(IsClipboardFormatAvailable(CF_TEXT));
    ASSERT_TRUE(OpenClipboard(host));
    BITMAP facts {};
    EXPECT_TRUE(GetObject(GetClipboardData(CF_BITMAP), sizeof facts, &facts));
    EXPECT_EQ(facts.bmWidth, 2);
    CloseClipboard();
    EXPECT_EQ(Pasted(), "nothing");
}

TEST_F(ClipboardTest, ASourceCanBeCopiedAgainAfterAnotherProgram)
{
    OtherPrograms others;
    auto* const source = new COleDataSource;
    source->CacheGlobalData(CF_TEXT, TextInMemory("mine"));
    source->SetClipboard();
    others.Copy({.text = "theirs"});
    source->SetClipboard();
    EXPECT_EQ(Pasted(), "mine");
    EXPECT_EQ(others.held.text, "mine");
    others.Copy({.text = "theirs"});
    // The source no longer owns the clipboard, so flushing must not write "mine" over the other's
    // text.
    COleDataSource::FlushClipboard();
    EXPECT_EQ(others.held.text, "theirs");
    EXPECT_EQ(Pasted(), "theirs");
}

TEST_F(ClipboardTest, NothingComesInThePlaceOfWhatCannotBeMade)
{
    OtherPrograms others;
    others.Copy({.text = "old"});
    EXPECT_EQ(Pasted(), "old");
    (new COleDataSource)->SetClipboard();
    // A source without data still replaces what was there.
    EXPECT_EQ(others.held.text, "");
    others.Copy({.text = "new"});
    // The format is announced before its text is fetched. When the other program is gone by then,
    // the paste yields nothing, not the "old" text pasted earlier.
    EXPECT_TRUE(IsClipboardFormatAvailable(CF_TEXT));
    others.held = {}; // the other program ended
    EXPECT_EQ(Pasted(), "nothing");
}
}
