/*
 * Drives a rich edit control the way a person and a host program do, and checks its text,
 * selection, looks, layout, notices and RTF. RichTextTest makes the control in a parent window and
 * wraps the messages for formats and streams. Most tests call Open first, then mix program calls
 * such as Append, Link and SetWindowText with keys and clicks, and read the result back. RTF goes
 * out through WriteTo into a string and comes in through ReadFrom, which can hand it over in small
 * pieces and fail at the end. Positions count characters, with a line break as one, while window
 * text counts bytes.
 */
#include "ControlTest.h"
#include "OtherPrograms.h"

#include "afxcmn.h"
#include "kernel/Modules.h"

namespace {

// The cookie is the string that collects the text. Everything offered is taken, and 0 asks the
// control to go on.
DWORD WriteTo(DWORD_PTR cookie, LPBYTE bytes, LONG size, LONG* done)
{
    reinterpret_cast<std::string*>(cookie)->append(reinterpret_cast<char*>(bytes), *done = size);
    return 0;
}

struct Reading
{
    std::string text;
    // The most that one call hands over, and how far the text has been read.
    size_t atOnce = 1 << 20, at = 0;
    DWORD error = 0; // once everything has been read
};
// Hands over the next piece, limited both by the control's buffer and by atOnce. The error is
// returned only by a call that has no bytes left: 11 bytes at 4 a time are 4, 4 and 3, and the
// fourth call fails. The place never passes the end, where copy would throw.
DWORD ReadFrom(DWORD_PTR cookie, LPBYTE bytes, LONG size, LONG* done)
{
    auto& from = *reinterpret_cast<Reading*>(cookie);
    *done =
        static_cast<LONG>(from.text.copy(reinterpret_cast<char*>(bytes), std::min<size_t>(size, from.atOnce), from.at));
    from.at += *done;
    return *done ? 0 : from.error;
}

class RichTextTest : public ControlTest
{
protected:
    static constexpr DWORD kStyle = ES_MULTILINE | ES_NOHIDESEL | ES_WANTRETURN | WS_VSCROLL;
    CRichEditCtrl edit;
    // Loaded with the fixture, before a test makes the control, because the window class comes
    // with the library.
    const HMODULE library = ::LoadLibrary("Riched20.dll");

    void Open(DWORD style = kStyle, const CRect& place = {10, 10, 310, 210})
    {
        Make(edit, style, place);
        edit.SetFocus();
        Pump();
        Told();
    }
    std::string Selection()
    {
        CHARRANGE range;
        edit.GetSel(range);
        return std::to_string(range.cpMin) + "-" + std::to_string(range.cpMax);
    }
    // Reads the format of a range by selecting it, and leaves it selected; some tests build on
    // that and others must set their selection again.
    CHARFORMAT FormatOf(long start, long end)
    {
        CHARFORMAT format {sizeof format};
        edit.SetSel(start, end);
        edit.GetSelectionCharFormat(format);
        return format;
    }
    // Only the fields named in the mask count, so the zeros passed for the rest change nothing.
    void Format(DWORD mask, DWORD effects, UINT which = SCF_SELECTION, int size = 0, COLORREF colour = 0,
                const char* face = "")
    {
        CHARFORMAT format {sizeof format, mask, effects, size, 0, colour};
        lstrcpyn(format.szFaceName, face, LF_FACESIZE);
        edit.SendMessage(EM_SETCHARFORMAT, which, (LPARAM)&format);
    }
    // Appends as a host does.
    void Append(const char* text, DWORD effects = 0, COLORREF colour = 0)
    {
        // Far behind any text here, and therefore cut to its end. The format then falls on an
        // empty selection and holds for the text that is inserted next.
        edit.SetSel(1 << 30, 1 << 30);
        Format(CFM_BOLD | CFM_ITALIC | CFM_UNDERLINE | CFM_COLOR, effects, SCF_SELECTION, 0, colour);
        edit.ReplaceSel(text);
    }
    void Link(long start, long end)
    {
        edit.SetSel(start, end);
        Format(CFM_LINK | CFM_PROTECTED, CFE_LINK | CFE_PROTECTED);
        // Puts the caret at the end, so that the link is no longer selected.
        edit.SetSel(-1, -1);
    }
    std::string Rtf()
    {
        std::string rtf;
        EDITSTREAM stream {(DWORD_PTR)&rtf, 0, WriteTo};
        edit.StreamOut(SF_RTF, stream);
        return rtf;
    }
    DWORD SetRtf(const std::string& rtf, size_t atOnce = 1 << 20, DWORD error = 0)
    {
        // Lives on this stack frame, which is enough because StreamIn calls ReadFrom before it
        // returns.
        Reading from {rtf, atOnce, 0, error};
        EDITSTREAM stream {(DWORD_PTR)&from, 0, ReadFrom};
        edit.StreamIn(SF_RTF, stream);
        return stream.dwError;
    }
};

TEST_F(RichTextTest, ExistsWithItsLibraryOnly)
{
    // The fixture has loaded the library already, so taking the module away must count even then.
    kernel::RemoveSystemModule("riched20.dll");
    EXPECT_EQ(::LoadLibrary("Riched20.dll"), nullptr);
    EXPECT_FALSE(edit.Create(WS_CHILD, CRect(0, 0, 10, 10), &parent, 1));
    kernel::ResetSystemModules();
    EXPECT_NE(::LoadLibrary("Riched20.dll"), nullptr);
    EXPECT_TRUE(edit.Create(WS_CHILD, CRect(0, 0, 10, 10), &parent, 1));
}

TEST_F(RichTextTest, PositionsCountCharactersAndTheWindowTextBytes)
{
    Open();
    edit.SetWindowText("中a\r\n国b\nc");
    // In GBK that is 2 + 1 + 2 for the first line, 2 + 1 + 2 for the second, whose lone \n becomes
    // \r\n, and 1 for the last.
    EXPECT_EQ(edit.GetWindowTextLength(), 11);
    EXPECT_EQ(TextOf(edit), "中a\r\n国b\r\nc");
    edit.SetSel(0, -1);
    // The same text has seven positions: five characters and two breaks.
    EXPECT_EQ(Selection(), "0-7");
    edit.SetSel(3, 100);
    EXPECT_EQ(Selection(), "3-7");
    EXPECT_EQ(edit.GetLineCount(), 3);
    EXPECT_EQ(edit.LineIndex(1), 3);
    char line[8] = "";
    EXPECT_EQ(std::string(line, edit.GetLine(1, line, sizeof line)), "国b");
    edit.SetSel(1, 2);
    // A start of -1 drops the selection and leaves the caret at its end, here 2.
    edit.SetSel(-1, 0);
    EXPECT_EQ(Selection(), "2-2");
    edit.SetSel(-1, -1); // as hosts do to append
    EXPECT_EQ(Selection(), "7-7");

    // Taking the style away afterwards must not turn the control into one with a single line.
    edit.ModifyStyle(ES_MULTILINE | ES_WANTRETURN, 0); // counts when the window is made
    edit.SetWindowText("a\r\nb");
    EXPECT_EQ(edit.GetLineCount(), 2);
}

TEST_F(RichTextTest, KeysEdit)
{
    Open();
    // Each row sets a text and a selection, acts as a person, and names the text and selection
    // that must follow. Shift and Down from position 1 lead to 5, for instance: the second line
    // starts at 4, behind the break, and the column is kept.
    const struct
    {
        const char* what;
        const char* text;
        int start, end;
        std::function<void()> act;
        const char* then;
        const char* selection;
    } cases[] = {
        {"typing replaces the selection", "a中b", 1, 2, [] { Type("国x"); }, "a国xb", "3-3"},
        {"Backspace joins paragraphs", "a\r\nb", 2, 2, [] { Press(VK_BACK); }, "ab", "1-1"},
        {"Delete takes a whole character", "a中b", 1, 1, [] { Press(VK_DELETE); }, "ab", "1-1"},
        {"Return breaks the line", "ab", 1, 1, [] { Press(VK_RETURN); }, "a\r\nb", "2-2"},
        {"Control goes by words", "one 三四 x", 0, 0, [] { Press(VK_CONTROL, VK_RIGHT); }, "one 三四 x", "4-4"},
        {"Shift selects", "one\r\ntwo", 1, 1, [] { Press(VK_SHIFT, VK_DOWN); }, "one\r\ntwo", "1-5"},
        {"Left leaves a selection at its start", "abcd", 1, 3, [] { Press(VK_LEFT); }, "abcd", "1-1"},
        {"Control and A select everything", "ab\r\nc", 0, 0, [] { Press(VK_CONTROL, 'A'); }, "ab\r\nc", "0-4"},
        {"a double click takes a word of its line", "one\r\n\r\ntwo", 0, 0, [] { DoubleClick({}, 25, 15); },
         "one\r\n\r\ntwo", "0-3"},
        {"and nothing of an empty one", "one\r\n\r\ntwo", 0, 0, [] { DoubleClick({}, 25, 30); }, "one\r\n\r\ntwo",
         "4-4"},
        {"Control and Backspace take a word", "one two", 7, 7, [] { Press(VK_CONTROL, VK_BACK); }, "one ", "4-4"},
        {"and End goes to the line's end", "ab\r\nc", 0, 0, [] { Press(VK_END); }, "ab\r\nc", "2-2"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        edit.SetWindowText(each.text);
        edit.SetSel(each.start, each.end);
        each.act();
        EXPECT_EQ(TextOf(edit), each.then);
        EXPECT_EQ(Selection(), each.selection);
    }
}

TEST_F(RichTextTest, UndoesAndRedoesStepsWithTheirFormats)
{
    Open();
    Append("red ", CFE_BOLD, RGB(255, 0, 0));
    Type("one two");
    edit.SetSel(0, 3);
    Press(VK_DELETE);
    EXPECT_EQ(TextOf(edit), " one two");
    Press(VK_CONTROL, 'Z');
    EXPECT_EQ(TextOf(edit), "red one two");
    EXPECT_EQ(FormatOf(0, 3).dwEffects & CFE_BOLD, CFE_BOLD);
    // The typed letters are one step and go together.
    Press(VK_CONTROL, 'Z');
    EXPECT_EQ(TextOf(edit), "red ");
    EXPECT_FALSE(edit.CanUndo()) << "what the program appended stays";
    Press(VK_CONTROL, 'Y');
    Type("!"); // behind what came back
    EXPECT_EQ(TextOf(edit), "red one two!");

    // Two erased letters make one step as well. One undo brings back both, with the caret behind
    // them, so the question mark is added and replaces nothing.
    Press(VK_BACK);
    Press(VK_BACK);
    Press(VK_CONTROL, 'Z');
    Type("?");
    EXPECT_EQ(TextOf(edit), "red one two!?") << "the erased letters alone, and they are not selected";
    edit.SetSel(0, 3);
    Press(VK_DELETE);
    Press(VK_CONTROL, 'Z');
    // Text that was selected when it was deleted comes back selected, unlike the letters taken by
    // Backspace.
    EXPECT_EQ(Selection(), "0-3");
}

TEST_F(RichTextTest, ShiftAndDeleteMoveTheTextToTheClipboard)
{
    Open();
    Append("buy sell");
    edit.SetSel(0, 4);
    Press(VK_SHIFT, VK_DELETE);
    EXPECT_EQ(TextOf(edit), "sell");
    edit.SetSel(4, 4);
    Press(VK_SHIFT, VK_INSERT);
    EXPECT_EQ(TextOf(edit), "sellbuy ");
}

TEST_F(RichTextTest, ReadOnlyAndProtectionStopThePersonNotTheProgram)
{
    Open();
    Append("see page here");
    Link(4, 8);
    // Position 5 lies inside the protected word, so typing is refused. At 8, behind it, Backspace
    // is refused too, because it would take the word's last letter.
    edit.SetSel(5, 5);
    Type("x");
    edit.SetSel(8, 8);
    Press(VK_BACK);
    EXPECT_EQ(TextOf(edit), "see page here");
    edit.SetSel(8, 8);
    Type("s");
    EXPECT_EQ(TextOf(edit), "see pages here") << "beside it a person may write";
    // The new letter must not inherit the link or its protection from the text before it.
    EXPECT_FALSE(FormatOf(8, 9).dwEffects & (CFE_LINK | CFE_PROTECTED));

    edit.SetSel(0, -1);
    Format(CFM_BOLD, CFE_BOLD, SCF_SELECTION);
    Press(VK_CONTROL, 'Z');
    EXPECT_FALSE(FormatOf(0, -1).dwEffects & CFE_BOLD) << "looks are taken back, also those of what is protected";
    edit.SetReadOnly();
    Type("x");
    // Undo is the person's doing as well and is refused while the text is read-only.
    Press(VK_CONTROL, 'Z');
    EXPECT_EQ(TextOf(edit), "see pages here");
    Append("!");
    edit.SetWindowText("new");
    EXPECT_EQ(TextOf(edit), "new");
}

TEST_F(RichTextTest, FormatsOutliveTheText)
{
    Open();
    Format(CFM_SIZE | CFM_COLOR, 0, SCF_SELECTION, 400, RGB(0, 0, 255)); // of an empty text
    PARAFORMAT2 spacing {};
    spacing.cbSize = sizeof spacing;
    spacing.dwMask = PFM_LINESPACING;
    // Rule 4 is an exact distance in twips, and rule 3 below is the least one.
    spacing.bLineSpacingRule = 4;
    spacing.dyLineSpacing = 320;
    edit.SetSel(0, -1);
    edit.SetParaFormat(spacing);
    edit.SetSel(-1, -1);
    edit.SetWindowText("one\r\ntwo");
    EXPECT_EQ(FormatOf(0, -1).yHeight, 400);
    // Position 4 starts the second line. At 96 dots per inch 320 twips are 320 * 96 / 1440 = 21.3
    // pixels, cut to 21.
    EXPECT_EQ(edit.GetCharPos(4).y - edit.GetCharPos(0).y, 21) << "320 twips";
    spacing.bLineSpacingRule = 3;
    edit.SetSel(0, -1);
    edit.SetParaFormat(spacing);
    EXPECT_GT(edit.GetCharPos(4).y - edit.GetCharPos(0).y, 21) << "at least: the letters are higher";

    // Changes the size everywhere; the colour set at the start must survive this and the emptied
    // text.
    Format(CFM_SIZE, 0, SCF_ALL, 200);
    edit.SetWindowText("");
    edit.SetWindowText("three");
    EXPECT_EQ(FormatOf(0, -1).yHeight, 200);
    EXPECT_EQ(FormatOf(0, -1).crTextColor, RGB(0, 0, 255));
}

TEST_F(RichTextTest, TheMaskTellsWhatIsTheSameAllOverTheSelection)
{
    Open();
    Append("a", CFE_BOLD, RGB(255, 0, 0));
    Append("b", 0, RGB(255, 0, 0));
    const CHARFORMAT both = FormatOf(0, 2);
    // One letter is bold and the other is not, so the mask drops the bold bit; the rest agrees and
    // stays named.
    EXPECT_FALSE(both.dwMask & CFM_BOLD);
    EXPECT_EQ(both.dwMask & (CFM_COLOR | CFM_SIZE | CFM_ITALIC), CFM_COLOR | CFM_SIZE | CFM_ITALIC);

    edit.SetSel(1, 1); // an empty selection's format holds for what comes next
    Format(CFM_ITALIC, CFE_ITALIC);
    Type("cd");
    // The text is now acdb: the new letters take bold from the a before them and italic from the
    // waiting format, which must not spread to the b.
    EXPECT_EQ(FormatOf(1, 3).dwEffects & (CFE_BOLD | CFE_ITALIC), CFE_BOLD | CFE_ITALIC);
    EXPECT_FALSE(FormatOf(3, 4).dwEffects & CFE_ITALIC);
}

TEST_F(RichTextTest, TellsOfWhatTheMaskNames)
{
    class Listener : public CWnd
    {
    public:
        std::string told;
        BOOL OnNotify(WPARAM, LPARAM lParam, LRESULT*) override
        {
            // Each notice begins with the same header, so its code is looked at before the fields
            // that belong to a link alone.
            const auto& notice = *reinterpret_cast<ENLINK*>(lParam);
            if (notice.nmhdr.code == EN_SELCHANGE)
                told += "selection ";
            if (notice.nmhdr.code == EN_LINK && notice.msg == WM_LBUTTONDOWN) {
                // Selects the link from within the notice, before the control has finished with
                // the click.
                CHARRANGE range = notice.chrg;
                ::SendMessage(notice.nmhdr.hwndFrom, EM_EXSETSEL, 0, (LPARAM)&range);
                told += "link " + std::to_string(range.cpMin) + "-" + std::to_string(range.cpMax) + " ";
            }
            return TRUE;
        }
    } listener;
    listener.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 400, 300), &parent, 9);
    edit.Create(kStyle | WS_CHILD | WS_VISIBLE, CRect(10, 10, 310, 210), &listener, 7);
    edit.SetFocus();
    Type("one two");
    EXPECT_EQ(listener.told, "") << "nothing was asked for";

    edit.SetEventMask(ENM_SELCHANGE);
    Press(VK_LEFT);
    EXPECT_EQ(std::exchange(listener.told, ""), "selection ");

    // Without a break the links touch at position 5, and their formats are equal.
    edit.SetWindowText("firstsecond");
    Link(0, 5);
    Link(5, 11);
    edit.SetEventMask(ENM_LINK);
    listener.told.clear();
    // The second click falls on a link that is already selected and must be told just the same.
    for (int again = 0; again < 2; ++again) {
        const CPoint inside = edit.GetCharPos(7);
        Click(edit, inside.x + 1, inside.y + 5);
        EXPECT_EQ(std::exchange(listener.told, ""), "link 5-11 ") << "two links side by side stay two";
        EXPECT_EQ(Selection(), "5-11") << "what the host selects stays selected";
    }
    edit.DestroyWindow();
    listener.DestroyWindow();
}

TEST_F(RichTextTest, AsksForTheWidestLineAllLinesAndTheMargins)
{
    class Listener : public CWnd
    {
    public:
        CSize asked;
        BOOL OnNotify(WPARAM, LPARAM lParam, LRESULT*) override
        {
            const auto& notice = *reinterpret_cast<REQRESIZE*>(lParam);
            if (notice.nmhdr.code == EN_REQUESTRESIZE)
                asked = CSize(notice.rc.right, notice.rc.bottom);
            return TRUE;
        }
    } listener;
    listener.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 400, 300), &parent, 9);
    edit.Create(kStyle | WS_CHILD | WS_VISIBLE, CRect(0, 0, 300, 200), &listener, 7);
    edit.SetFont(&font);
    edit.SetRect(CRect(8, 4, 292, 200));
    edit.SetWindowText("中文\r\n1234567890\r\nx");
    edit.SetEventMask(ENM_REQUESTRESIZE);
    edit.RequestResize();
    // A character is 6 wide per byte and 12 high in this font. The ten digits make the widest
    // line, 60, with 8 on the left and 300 - 292 = 8 on the right; the top margin of 4 and three
    // lines give the height.
    EXPECT_EQ(listener.asked, CSize(8 + 60 + 8, 4 + 3 * 12));

    edit.MoveWindow(0, 0, 8 + 30 + 8, 200); // the distances to the edges hold
    edit.RequestResize();
    // 30 are left for the text, so the ten digits take two lines and there are four in all.
    EXPECT_EQ(listener.asked, CSize(8 + 30 + 8, 4 + 4 * 12));
    edit.DestroyWindow();
    listener.DestroyWindow();
}

TEST_F(RichTextTest, LinesBreakBetweenChineseCharactersButNotBeforeAClosingMark)
{
    Open(kStyle, CRect(0, 0, 2 + 60, 300)); // five double-byte characters
    // Sets the text and joins the laid-out lines, each closed by a bar.
    const auto lines = [&](const char* text) {
        edit.SetWindowText(text);
        std::string all;
        char line[64];
        for (int i = 0; i < edit.GetLineCount(); ++i)
            all += std::string(line, edit.GetLine(i, line, sizeof line)) + "|";
        return all;
    };
    EXPECT_EQ(lines("一二三四五六"), "一二三四五|六|");
    // The comma would have to start the second line, so the character before it moves down with
    // it.
    EXPECT_EQ(lines("一二三四五，六"), "一二三四|五，六|");
    EXPECT_EQ(lines("一二 word更多"), "一二 word|更多|");
    EXPECT_EQ(lines("two longwords x"), "two |longwords |x|");
    // A word longer than a line has no place to break and is cut after the ten letters that fit.
    EXPECT_EQ(lines("averylongwordindeed"), "averylongw|ordindeed|");

    edit.SetWindowText("一二三四五六七");
    Click(edit, 60, 6);
    // Position 5 is both the end of the first line and the start of the second. The control has to
    // remember which was meant, or Home would go to 5 instead of 0.
    EXPECT_EQ(Selection(), "5-5") << "behind the line's last character";
    Press(VK_HOME);
    Press(VK_SHIFT, VK_END);
    EXPECT_EQ(Selection(), "0-5");
    Press(VK_DOWN);
    // Down goes to the second line, which has two characters only, so the caret stops at its end.
    EXPECT_EQ(Selection(), "7-7") << "it was on the first line";
}

// A line that is laid out after a change must be the one that a new layout gives.
TEST_F(RichTextTest, LinesAfterAnyChangeAreThoseOfANewLayout)
{
    Open(kStyle, CRect(0, 0, 120, 300));
    unsigned seed = 7;
    // A small generator with a fixed seed, so a failing change number can be found again.
    const auto random = [&](int below) { return int((seed = seed * 1664525 + 1013904223) >> 16) % below; };
    const char* const pieces[] = {"a", " ", "，", "中文", "word ", "\r\n", "longerword", "", "一。"};
    // Describes a layout by where each line starts and how far down it stands, which shows both a
    // wrong break and a wrong height.
    const auto lines = [&] {
        std::string all;
        for (int i = 0; i < edit.GetLineCount(); ++i)
            all += std::to_string(edit.LineIndex(i)) + "@" + std::to_string(edit.GetCharPos(edit.LineIndex(i)).y) + " ";
        return all;
    };
    for (int i = 0; i < 1000; ++i) {
        // EM_LINELENGTH for position 0 gives the length of the first line, so the changes fall on
        // it and on the few lines after it, even when the text has grown long.
        const int length = static_cast<int>(edit.SendMessage(EM_LINELENGTH, 0)) + random(60),
                  start = random(length + 1);
        edit.SetSel(start, start + random(8));
        if (random(4))
            edit.ReplaceSel(pieces[random(std::size(pieces))]);
        else
            Format(CFM_SIZE, 0, SCF_SELECTION, 160 + 40 * random(4));
        if (random(3))
            continue; // several changes before anybody asks
        // The heights compared are those within the window, so both layouts must be read from the
        // top.
        edit.SendMessage(WM_VSCROLL, SB_TOP);
        const std::string now = lines();
        // Going to another width and back throws away the lines and breaks the whole text again.
        edit.MoveWindow(0, 0, 90, 300);
        edit.MoveWindow(0, 0, 120, 300);
        edit.SendMessage(WM_VSCROLL, SB_TOP);
        ASSERT_EQ(now, lines()) << "after change " << i;
    }
}

TEST_F(RichTextTest, ReadsBackWhatItWrote)
{
    Open();
    // Braces and the backslash have a meaning in RTF and must be escaped when written.
    Append("标题 {Title}\\\r\n", CFE_BOLD, RGB(200, 0, 0));
    Append("plain\ttext ", 0);
    Append("斜体\r\n", CFE_ITALIC | CFE_UNDERLINE, RGB(0, 0, 255));
    Append("link", 0);
    Append("last", 0);
    edit.SetSel(0, 3);
    Format(CFM_FACE | CFM_SIZE, 0, SCF_SELECTION, 196, 0, "宋体");
    const std::string all = (LPCSTR)TextOf(edit);
    // Selecting everything and asking for the end gives the length in positions, which the bytes
    // in all would not.
    const int length = [&] {
        edit.SetSel(0, -1);
        CHARRANGE range;
        edit.GetSel(range);
        return range.cpMax;
    }();
    // The last eight characters are "linklast", so this is the first of the two words.
    Link(length - 8, length - 4);
    PARAFORMAT paragraph {sizeof paragraph, PFM_ALIGNMENT | PFM_TABSTOPS, 0, 0, 0, 0, 0, PFA_CENTER, 2, {640, 1280}};
    edit.SetSel(0, 0);
    edit.SetParaFormat(paragraph);
    paragraph = {sizeof paragraph, PFM_NUMBERING | PFM_STARTINDENT | PFM_OFFSET, PFN_BULLET, 0, 640, 0, 300};
    // The first paragraph takes 12 positions with its break, so 15 lies in the second, which gets
    // the bullet while the first is centred.
    edit.SetSel(15, 15);
    edit.SetParaFormat(paragraph);

    const std::string rtf = Rtf();
    // Read in one piece, byte by byte and by sevens, so that control words, escapes and
    // double-byte characters are cut in the middle.
    for (const size_t atOnce : {size_t {1} << 20, size_t {1}, size_t {7}}) {
        edit.SetWindowText("");
        ASSERT_EQ(SetRtf(rtf, atOnce), 0u);
        EXPECT_EQ(std::string(TextOf(edit)), all);
        EXPECT_EQ(Rtf(), rtf);
    }
    EXPECT_EQ(FormatOf(length - 8, length - 4).dwEffects & (CFE_LINK | CFE_PROTECTED), CFE_LINK | CFE_PROTECTED);
}

TEST_F(RichTextTest, ReadsWhatOthersWrite)
{
    Open();
    const struct
    {
        const char* what;
        const char* rtf;
        const char* text;
    } cases[] = {
        {"a text's last paragraph needs no end", "{\\rtf1 a\\par b\\par}", "a\r\nb"},
        {"nor does it have to have one", "{\\rtf1 a\\par b}", "a\r\nb"},
        {"GBK bytes, escaped or not", "{\\rtf1\\ansi\\ansicpg936 \\'d6\\'d0中}", "中中"},
        {"characters by number, with something for those who do not know them", "{\\rtf1\\u20013?\\uc2\\u22269ab!}",
         "中国!"},
        {"and that something when this system has none", "{\\rtf1\\u-10179?\\u20013 ?}", "?中"},
        {"signs that this system lacks, as it has them", "{\\rtf1\\u8722?15.4% \\u165?7,908 25\\u189?}",
         "-15.4% ￥7,908 25 1/2"},
        {"western text", "{\\rtf1\\ansicpg1252 \\'93caf\\'e9\\'94}", "“café”"},
        {"groups for others", "{\\rtf1{\\*\\generator X;}{\\info{\\title T}}{\\pict\\bin3 }}}}a{\\unknown b}}", "ab"},
        {"a text that is cut off", "{\\rtf1 {\\b ab", "ab"},
        {"nothing at all", "", ""},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // Old text must give way even to an empty stream, which counts as read without an error.
        edit.SetWindowText("old");
        EXPECT_EQ(SetRtf(each.rtf), 0u);
        EXPECT_EQ(TextOf(edit), each.text);
    }
}

TEST_F(RichTextTest, ATablesFiguresStandBelowEachOther)
{
    Open();
    // One row's definition, with cells that end at 1000, 2000 and 3000 twips.
    const std::string edges = "\\trowd\\cellx1000\\cellx2000\\cellx3000 ";
    SetRtf("{\\rtf1" + edges + "\\intbl a\\cell\\qr 1650.00\\cell +1%\\cell\\row" + edges
           + "\\pard\\intbl\\ql bcd\\cell\\qr 9.90\\cell\\qc -2%\\cell\\row\\pard e}");
    EXPECT_EQ(TextOf(edit), "a\t1650.00\t+1%\r\nbcd\t9.90\t-2%\r\ne");
    // Positions 0 and 14 start the first cells of both rows, 2 and 18 the second and 10 and 23 the
    // third. They must line up although the texts before them differ in width.
    EXPECT_EQ(edit.GetCharPos(0).x, edit.GetCharPos(14).x);
    EXPECT_EQ(edit.GetCharPos(2).x, edit.GetCharPos(18).x);
    EXPECT_EQ(edit.GetCharPos(10).x, edit.GetCharPos(23).x);
}

TEST_F(RichTextTest, AStreamThatFailsLeavesTheTextAsItWas)
{
    Open();
    edit.SetWindowText("old");
    // The 11 bytes are handed over before the error comes, and the last brace has closed the text
    // by then.
    EXPECT_EQ(SetRtf("{\\rtf1 new}", 4, 5), 0u) << "the text was complete before the error";
    edit.SetWindowText("old");
    // Here the closing brace is missing when the error comes, so the error is returned and nothing
    // is taken over.
    EXPECT_EQ(SetRtf("{\\rtf1 new", 4, 5), 5u);
    EXPECT_NE(SetRtf("no such text"), 0u);
    // Groups nested this deep have to be refused rather than followed to the end of the stack.
    EXPECT_NE(SetRtf("{\\rtf1 " + std::string(100000, '{')), 0u);
    EXPECT_EQ(TextOf(edit), "old");
}

// Damaged texts come in too. For some minutes by hand: --gtest_shuffle --gtest_repeat=1000, so that each run differs.
TEST_F(RichTextTest, ReadsDamagedTexts)
{
    Open();
    // clang-format off
    const char* const parts[] = {"{", "}", "\\", "\\'d6", "\\'", "\\u-", "\\u20013?", "\\bin5 ", "\\*", "{\\field{\\*\\fldinst{HYPERLINK}}{\\fldrslt ",
                                 "\\par ", "\\pard", "\\tx99999999999", "\\fs0", "\\fs", "\\li-700", "\\fi900", "\\cf9", "\\f7", "\\uc3 ",
                                 "{\\colortbl;\\red300;", "{\\fonttbl{\\f7\\fcharset136 x;}}", "{\\*\\pn\\pnlvlblt}", "中", "\xD6", "a ", "\t"};
    // clang-format on
    Append("标题\r\n", CFE_BOLD, RGB(200, 0, 0));
    Append("text, 链接", CFE_ITALIC);
    Link(5, 9);
    const std::string sound = Rtf();
    unsigned seed = static_cast<unsigned>(testing::UnitTest::GetInstance()->random_seed());
    const auto random = [&](size_t below) { return ((seed = seed * 1664525 + 1013904223) >> 8) % below; };
    for (int i = 0; i < 300; ++i) {
        std::string rtf = sound;
        for (size_t changes = 1 + random(8); changes > 0; --changes) {
            // The first six bytes, which say that this is RTF, are left alone so that the damage
            // reaches the reader itself.
            const size_t at = 6 + random(rtf.size() - 6);
            // Two changes in three insert a part; the others either erase up to 19 bytes or
            // overwrite one.
            if (random(3))
                rtf.insert(at, parts[random(std::size(parts))]);
            else if (random(2))
                rtf.erase(at, random(20));
            else
                rtf[at] = static_cast<char>(random(256));
        }
        SCOPED_TRACE(rtf);
        // A text may be refused. One that is accepted must be sound from then on: what is written
        // from it has to give the same text and the same RTF again.
        if (SetRtf(rtf, 1 + random(40)))
            continue;
        const std::string text = (LPCSTR)TextOf(edit), again = Rtf();
        // Lets the control paint whatever it has read before the text is replaced.
        Pump();
        ASSERT_EQ(SetRtf(again), 0u);
        ASSERT_EQ(std::string(TextOf(edit)), text);
        ASSERT_EQ(Rtf(), again);
    }
}

TEST_F(RichTextTest, CopiesWithFormats)
{
    Open();
    Append("bold", CFE_BOLD);
    Append(" text");
    // Takes "ld t", half of it bold. It is pasted at 9, so 9 to 11 must be bold and 11 to 13 not.
    edit.SetSel(2, 6);
    Press(VK_CONTROL, 'C');
    Press(VK_END);
    Press(VK_CONTROL, 'V');
    EXPECT_EQ(TextOf(edit), "bold textld t");
    EXPECT_TRUE(FormatOf(9, 11).dwEffects & CFE_BOLD);
    EXPECT_FALSE(FormatOf(11, 13).dwEffects & CFE_BOLD);
}

TEST_F(RichTextTest, OtherProgramsGetTheFormatsAndGiveTheirs)
{
    OtherPrograms others;
    Open();
    Append("a", CFE_BOLD);
    Press(VK_CONTROL, 'A');
    Press(VK_CONTROL, 'C');
    EXPECT_NE(others.held.rtf.find("\\b a"), std::string::npos) << others.held.rtf;

    // Offers plain text and RTF at once; the italic shows that the RTF was taken.
    others.Copy({.text = "b", .rtf = "{\\rtf1 {\\i b}}"});
    Press(VK_CONTROL, 'V');
    EXPECT_EQ(TextOf(edit), "b");
    EXPECT_TRUE(FormatOf(0, 1).dwEffects & CFE_ITALIC);
    // FormatOf has left the b selected, so this paste replaces it.
    others.Copy({.text = "c"});
    Press(VK_CONTROL, 'V');
    EXPECT_EQ(TextOf(edit), "c");
}

TEST_F(RichTextTest, ItsBarsComeWithTheText)
{
    Open();
    // The style was asked for in kStyle but is switched off while everything fits.
    EXPECT_FALSE(edit.GetStyle() & WS_VSCROLL);
    CString text;
    for (int i = 0; i < 40; ++i)
        text += "line\r\n";
    edit.SetWindowText(text);
    EXPECT_TRUE(edit.GetStyle() & WS_VSCROLL);
    edit.LineScroll(10);
    EXPECT_EQ(edit.GetFirstVisibleLine(), 10);
    Click(edit, 5, 5);
    // -1 asks for the caret's line. The click was near the top of the window, so that is the first
    // visible line.
    EXPECT_EQ(edit.LineFromChar(-1), 10);
    Wheel(edit, 50, 50, 1);
    // One notch scrolls three lines.
    EXPECT_EQ(edit.GetFirstVisibleLine(), 7);
    edit.PostMessage(WM_VSCROLL, SB_TOP);
    Pump();
    EXPECT_EQ(edit.GetFirstVisibleLine(), 0);
    edit.SetWindowText("");
    EXPECT_FALSE(edit.GetStyle() & WS_VSCROLL);

    // A line that would only wrap beside a bar needs none.
    edit.SetWindowText("one line that fits");
    // The text has 18 characters, so this is its end and 8 pixels more.
    const int width = edit.GetCharPos(18).x + 8, height = 30;
    // Too low for a line, so the bar comes, takes some of the width and makes the text wrap.
    edit.MoveWindow(0, 0, width, 5);
    EXPECT_TRUE(edit.GetStyle() & WS_VSCROLL);
    EXPECT_EQ(edit.GetLineCount(), 2);
    // One line fits again, but the two that wrap beside the bar must not be what is measured, or
    // the bar would keep itself there.
    edit.MoveWindow(0, 0, width, height);
    EXPECT_FALSE(edit.GetStyle() & WS_VSCROLL);
    EXPECT_EQ(edit.GetLineCount(), 1);
}

TEST_F(RichTextTest, AHostMayEndItInAnyNotice)
{
    // The click brings EN_SETFOCUS, typing EN_CHANGE, scrolling EN_VSCROLL and the parent's focus
    // EN_KILLFOCUS. The control is destroyed inside the chosen one, while it is still at work on
    // the cause, and must not touch itself afterwards.
    for (const int code : {EN_CHANGE, EN_SETFOCUS, EN_KILLFOCUS, EN_VSCROLL}) {
        Make(edit, kStyle, CRect(0, 0, 100, 50));
        // More lines than 50 pixels can show, so that scrolling to the bottom really moves the
        // text.
        edit.SetWindowText("1\r\n2\r\n3\r\n4\r\n5\r\n6\r\n7");
        // Changes and scrolling are told only when asked for; the two focus notices come without
        // it.
        edit.SetEventMask(ENM_CHANGE | ENM_SCROLL);
        const std::string ends = std::to_string(code);
        parent.onCommand = [&](const std::string& told) {
            if (told == ends)
                edit.DestroyWindow();
        };
        Click(edit, 20, 10);
        // From here on the window may already be gone, so each step asks first.
        if (edit.m_hWnd)
            Type("x");
        if (edit.m_hWnd)
            edit.SendMessage(WM_VSCROLL, SB_BOTTOM);
        if (edit.m_hWnd)
            parent.SetFocus();
        EXPECT_EQ(edit.m_hWnd, nullptr) << code;
        // The handler refers to variables of this round and must be dropped before they end.
        parent.onCommand = nullptr;
    }
}
}
