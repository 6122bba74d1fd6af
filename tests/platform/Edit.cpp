/*
 * Drives an edit control through keys, typed characters, the mouse and direct calls, and checks
 * its text, selection, notifications, caret position and pixels. A test starts with Open, which
 * makes the control inside the fixture's parent and drops the notifications that this caused, so
 * that Told and the logs speak of the test's own steps. Offsets count bytes of double-byte text: 中
 * takes two of them. Pixel positions rest on narrow characters of 6 pixels, double-byte ones of
 * 12, lines of 12, and one pixel of air inside a one-pixel border.
 */
#include "ControlTest.h"

namespace {

class EditTest : public ControlTest
{
protected:
    CEdit edit;

    // The text ends up wholly selected, so the first thing a test types replaces it unless the
    // test moves the selection. The border takes a pixel from either side, which the tests with
    // exact widths count in.
    void Open(DWORD style, const char* text = "", const CRect& place = {10, 10, 210, 30})
    {
        Make(edit, style | WS_BORDER, place);
        edit.SetWindowText(text);
        edit.SetFocus();
        edit.SetSel(0, -1);
        Pump();
        // Called to empty the record: setting the text of a single-line control already reports
        // UPDATE and CHANGE.
        Told();
    }
    // Two equal numbers mean a bare caret. With 中国人 and its first two characters selected the
    // result is "0-4", not "0-2".
    std::string Selection()
    {
        int start, end;
        edit.GetSel(start, end);
        return std::to_string(start) + "-" + std::to_string(end);
    }
};

TEST_F(EditTest, KeysMoveAndDeleteByWholeCharacters)
{
    Open(ES_AUTOHSCROLL);
    const struct
    {
        const char* what;
        const char* text;
        int start, end;
        // An inner list is one press: a key alone, or a modifier followed by the key struck while
        // it is held.
        std::vector<std::vector<int>> keys;
        const char* then;
        // In "a中b" the wide character lies from 1 to 3, so Backspace at 3 leaves the caret at 1.
        // Going by words, two steps from 0 in "one two 三四 five" stop at 4 and then at 8, the start
        // of the next word.
        const char* selection;
    } cases[] = {
        {"Backspace takes a double-byte character whole", "a中b", 3, 3, {{VK_BACK}}, "ab", "1-1"},
        {"Delete takes one whole", "a中b", 1, 1, {{VK_DELETE}}, "ab", "1-1"},
        {"Left and Right step over one", "中国", 0, 0, {{VK_RIGHT}, {VK_RIGHT}, {VK_LEFT}}, "中国", "2-2"},
        {"Shift selects", "中国人", 0, 0, {{VK_SHIFT, VK_RIGHT}, {VK_SHIFT, VK_RIGHT}}, "中国人", "0-4"},
        {"Backspace takes the selection", "中国人", 2, 6, {{VK_BACK}}, "中", "2-2"},
        {"Control goes by words",
         "one two 三四 five",
         0,
         0,
         {{VK_CONTROL, VK_RIGHT}, {VK_CONTROL, VK_RIGHT}},
         "one two 三四 five",
         "8-8"},
        {"and back", "one two", 7, 7, {{VK_CONTROL, VK_LEFT}}, "one two", "4-4"},
        {"Home and End select to the ends", "abc", 1, 1, {{VK_HOME}, {VK_SHIFT, VK_END}}, "abc", "0-3"},
        {"Right leaves the selection at its end", "abcd", 1, 3, {{VK_RIGHT}}, "abcd", "3-3"},
        {"Delete at the end does nothing", "abc", 3, 3, {{VK_DELETE}}, "abc", "3-3"},
        {"Control with A selects all", "中b", 0, 0, {{VK_CONTROL, 'A'}}, "中b", "0-3"},
        {"Control with Backspace takes a word", "one two", 7, 7, {{VK_CONTROL, VK_BACK}}, "one ", "4-4"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // One control serves all cases, so text and selection are both set anew before the keys of
        // a case are pressed.
        edit.SetWindowText(each.text);
        edit.SetSel(each.start, each.end);
        for (const auto& keys : each.keys)
            keys.size() == 2 ? Press(keys[0], keys[1]) : Press(keys[0]);
        EXPECT_EQ(TextOf(edit), each.then);
        EXPECT_EQ(Selection(), each.selection);
    }
}

TEST_F(EditTest, TypedTextReplacesTheSelection)
{
    Open(ES_AUTOHSCROLL, "123");
    // No key goes with this message, so the character has to be inserted on the strength of
    // WM_CHAR alone. It replaces "123", which Open left selected.
    edit.PostMessage(WM_CHAR, '7'); // as an editor does that a key opened
    Pump();
    EXPECT_EQ(TextOf(edit), "7");
    Type("中a国");
    EXPECT_EQ(TextOf(edit), "7中a国");
    // The lead byte stands in the high half and the trail byte in the low half, so the control has
    // to take both bytes from a single wParam.
    edit.PostMessage(WM_IME_CHAR, 0xC8CB); // one character in one message
    Pump();
    EXPECT_EQ(TextOf(edit), "7中a国人");
}

TEST_F(EditTest, TellsBeforeAndAfterShowingAChange)
{
    Open(ES_AUTOHSCROLL);
    MessageLog log;
    log.Watch(parent, "parent").Watch(edit, "edit");
    // Runs one change and returns how often the three messages came, so "111" means once each.
    // Their order is checked separately by where they stand in the log.
    const auto order = [&](auto change) {
        log.Take();
        change();
        std::string seen;
        for (const char* part :
             {"parent: sent WM_COMMAND 7 code 1024", "edit: sent WM_PAINT", "parent: sent WM_COMMAND 7 code 768"})
            seen += std::to_string(log.Count(part));
        // Taking the log empties it, so the counting above has to come first.
        const std::string all = log.Take();
        // A message that is missing gives npos, which can still satisfy one of the comparisons
        // below; the count of "111" is what catches that.
        const size_t update = all.find("code 1024"), paint = all.find("edit: sent WM_PAINT"),
                     changed = all.find("code 768");
        EXPECT_LT(update, paint);
        EXPECT_LT(paint, changed);
        return seen;
    };
    EXPECT_EQ(order([&] { Type("a"); }), "111");
    // Nothing pumps messages here, so the painting has to happen inside the call itself, between
    // the two notifications. The same goes for ReplaceSel.
    EXPECT_EQ(order([&] { edit.SetWindowText("by program"); }), "111");
    EXPECT_EQ(order([&] { edit.ReplaceSel("x"); }), "111");
}

TEST_F(EditTest, SaysNothingOfManyLinesSetByProgram)
{
    Open(ES_MULTILINE, "", {10, 10, 210, 100});
    // A multi-line control stays silent when the program sets its text, unlike the single-line one
    // in the test before. Typing is still reported.
    edit.SetWindowText("one\r\ntwo");
    EXPECT_EQ(Told(), "");
    Type("a");
    EXPECT_EQ(Told(), "UPDATE CHANGE");
}

TEST_F(EditTest, RefusesWhatItsStyleForbidsToType)
{
    Open(ES_NUMBER | ES_AUTOHSCROLL);
    Type("1a中2");
    EXPECT_EQ(TextOf(edit), "12");
    edit.SetWindowText("any text"); // only typing is limited
    EXPECT_EQ(TextOf(edit), "any text");

    // The style changes on the living control, so it has to be looked up when a character arrives
    // and not remembered from creation. The wide character passes through upper-casing untouched.
    edit.ModifyStyle(ES_NUMBER, ES_UPPERCASE);
    edit.SetSel(0, -1);
    Type("ab中");
    EXPECT_EQ(TextOf(edit), "AB中");

    edit.SetReadOnly();
    Type("c");
    Press(VK_BACK);
    Press(VK_DELETE);
    // The typing above has left something to undo, so this shows that a read-only field refuses to
    // undo too, and not just to type and delete.
    Press(VK_CONTROL, 'Z');
    EXPECT_EQ(TextOf(edit), "AB中");
    EXPECT_TRUE(edit.GetStyle() & ES_READONLY);
}

TEST_F(EditTest, StopsAtItsLimitBetweenCharacters)
{
    Open(ES_AUTOHSCROLL);
    // The limit counts bytes. After "abc" one byte is left, and 中 needs two, so it is refused
    // whole and MAXTEXT is reported, where half a character would spoil the text.
    edit.SetLimitText(4);
    Type("abc中");
    EXPECT_EQ(TextOf(edit), "abc");
    EXPECT_NE(Told().find("MAXTEXT"), std::string::npos);
    edit.SetWindowText("longer by program");
    EXPECT_EQ(TextOf(edit), "longer by program");
    // Zero lifts the small limit: the ten bytes typed next go in complete.
    edit.SetLimitText(0);
    edit.SetSel(0, -1);
    Type("any length");
    EXPECT_EQ(TextOf(edit), "any length");
}

TEST_F(EditTest, WithoutScrollingTakesOnlyWhatFits)
{
    // The width is 34: two pixels go to the borders and two to the air, which leaves 30 for five
    // characters. A sixth would need scrolling, which this style does not have, so it is dropped.
    Open(0, "", {10, 10, 10 + 4 + 5 * 6, 30}); // borders and air, five narrow characters
    Type("1234567");
    EXPECT_EQ(TextOf(edit), "12345");
}

TEST_F(EditTest, UndoesTypingAsOneChange)
{
    Open(ES_AUTOHSCROLL, "old");
    // Replacing "old", adding "ew" and taking back the "w" join into one step. The first Undo
    // therefore jumps from "ne" to "old", and the second undoes the undoing and brings back "ne".
    Type("n");
    Type("ew");
    Press(VK_BACK);
    edit.Undo();
    EXPECT_EQ(TextOf(edit), "old");
    edit.Undo();
    EXPECT_EQ(TextOf(edit), "ne");
    // Text set by the program forgets the undo step, which would otherwise refer to text that is
    // gone.
    edit.SetWindowText("set");
    EXPECT_FALSE(edit.CanUndo());
}

TEST_F(EditTest, CutsCopiesAndPastes)
{
    Open(ES_AUTOHSCROLL, "中文abc");
    // Four bytes are two characters. The cut puts 中文 on the clipboard, and both paste shortcuts
    // then append it once.
    edit.SetSel(0, 4);
    Press(VK_CONTROL, 'X');
    EXPECT_EQ(TextOf(edit), "abc");
    Press(VK_END);
    Press(VK_CONTROL, 'V');
    Press(VK_SHIFT, VK_INSERT);
    EXPECT_EQ(TextOf(edit), "abc中文中文");

    edit.SetPasswordChar('*'); // a secret does not leave the field
    edit.SetWindowText("secret");
    edit.SetSel(0, -1);
    // Neither call may change the clipboard or the text. The paste at the end still brings 中文 from
    // the earlier cut, which proves that "secret" never got there.
    edit.Copy();
    edit.Cut();
    EXPECT_EQ(TextOf(edit), "secret");
    edit.SetPasswordChar(0);
    edit.SetSel(0, -1);
    edit.Paste();
    EXPECT_EQ(TextOf(edit), "中文");
}

TEST_F(EditTest, HasAMenuUnlessItsOwnerTakesTheMessage)
{
    Open(ES_AUTOHSCROLL, "abc");
    // The menu runs its own message loop inside RightClick, so the key press has to be arranged
    // beforehand with Meanwhile. #32768 is the window class of menus.
    const auto choose = [&](int letter) {
        Meanwhile([=] {
            EXPECT_TRUE(FindWindow("#32768", nullptr));
            Press(letter);
        });
        RightClick(edit, 5, 5);
    };
    // The text is still selected from Open, so cutting empties the field, and the next choice
    // pastes the same text back.
    choose('T');
    EXPECT_EQ(TextOf(edit), "");
    choose('P');
    EXPECT_EQ(TextOf(edit), "abc");
    choose('A');
    EXPECT_EQ(Selection(), "0-3");
    // The parent answers the menu message by destroying the control. The control then has to
    // notice that it is gone and open no menu.
    parent.onMenu = [&] { edit.DestroyWindow(); };
    RightClick(edit, 5, 5);
    EXPECT_FALSE(FindWindow("#32768", nullptr));
}

TEST_F(EditTest, KeepsTheCaretInSight)
{
    Open(ES_AUTOHSCROLL, "", {10, 10, 70, 30});
    const auto caret = [] {
        POINT at;
        GetCaretPos(&at);
        return at.x;
    };
    // The field is 60 wide and its borders take two, so 0 to 57 is what can be seen. Nine
    // characters fit, and the thirty typed below force it to scroll again and again.
    const auto visible = [&] { return caret() >= 0 && caret() < 58; };
    for (int i = 0; i < 30; ++i) {
        Type("x");
        ASSERT_TRUE(visible()) << i;
    }
    Press(VK_HOME);
    EXPECT_EQ(caret(), 1);
    Press(VK_END);
    EXPECT_TRUE(visible());

    edit.SetWindowText("ab");
    edit.ModifyStyle(0, ES_RIGHT);
    edit.SetSel(0, 0);
    // The right edge of the text is 57, one pixel short of the inner width, and "ab" is 12 wide,
    // so the caret before it stands at 45.
    EXPECT_EQ(caret(), 57 - 12);
    edit.ModifyStyleEx(0, WS_EX_LAYOUTRTL); // the other way round
    EXPECT_EQ(caret(), 1);
    edit.ModifyStyle(ES_RIGHT, 0);
    EXPECT_EQ(caret(), 57 - 12);
}

TEST_F(EditTest, CentredTextMovesWithTheWidth)
{
    Open(ES_CENTER, "ab");
    edit.MoveWindow(10, 10, 300, 20);
    Pump();
    // Widening shifts centred text, so the old place has to be painted as well as the new strip.
    // The picture after the move is compared with one painted completely afresh.
    const auto shown = Picture(edit);
    edit.Invalidate();
    Pump();
    EXPECT_EQ(shown.pixels, Picture(edit).pixels);
}

TEST_F(EditTest, TheMouseSelects)
{
    Open(ES_AUTOHSCROLL, "one 中文 two");
    // Past the air the click is at 34. 中 covers 24 to 36, so its far edge is the nearer one:
    // offset 6, four narrow bytes and two of its own.
    Click(edit, 1 + 5 * 6 + 4, 8); // on the right half of nothing: nearest to behind 中's left edge
    EXPECT_EQ(Selection(), "6-6");
    Drag(edit, {1, 8}, {1 + 3 * 6, 8});
    EXPECT_EQ(Selection(), "0-3");
    // A word includes the blank behind it: 中文 lies from 4 to 8, and the selection runs to 9.
    DoubleClick(edit, 1 + 5 * 6, 8);
    EXPECT_EQ(Selection(), "4-9");
}

TEST_F(EditTest, QuickClicksTakeAWordThenItsParagraph)
{
    Open(ES_MULTILINE, "", {10, 10, 210, 100});
    edit.SetWindowText("one\r\ntwo three\r\nfour");
    // The second line starts at offset 5 and the click is five characters into it, which is inside
    // "three", from 9 to 14.
    DoubleClick(edit, 1 + 5 * 6, 12 + 6);
    EXPECT_EQ(Selection(), "9-14") << "without the break behind it";
    // A press right after the double click counts as the third and takes the paragraph from 5 to
    // 14. The mouse moves one pixel before letting go, which must not shrink the selection.
    user::input::Press(Button::Left);
    MoveTo(edit, 2 + 5 * 6, 12 + 6);
    LetGo();
    EXPECT_EQ(Selection(), "5-14");
}

TEST_F(EditTest, ManyLinesWrapBetweenWords)
{
    Open(ES_MULTILINE, "", {10, 10, 10 + 4 + 10 * 6, 100}); // ten narrow characters
    edit.SetWindowText("one two three\r\n中文中文中文\r\n");
    EXPECT_EQ(edit.GetLineCount(), 5);
    const auto line = [&](int number) {
        char text[64];
        // GetLine writes no terminating zero, so the string is built from the count it returns.
        return std::string(text, edit.GetLine(number, text, sizeof text));
    };
    EXPECT_EQ(line(0), "one two ");
    EXPECT_EQ(line(1), "three");
    EXPECT_EQ(line(2), "中文中文中");
    EXPECT_EQ(line(3), "文");
    EXPECT_EQ(line(4), "");
    // The first paragraph has 13 bytes and its line break two more, so the third line starts at
    // 15. The wrap between "one two " and "three" adds no bytes.
    EXPECT_EQ(edit.LineIndex(2), 15);
    edit.SetSel(17, 17);
    Press(VK_END);
    // Offset 25 is both the end of this line and the start of the wrapped one below. The control
    // has to remember which of the two the caret is on.
    EXPECT_EQ(edit.LineIndex(), 15) << "behind the line's last character, still on it";
    Press(VK_SHIFT, VK_HOME);
    EXPECT_EQ(Selection(), "15-25");
    EXPECT_EQ(edit.LineFromChar(14), 1);
    // LineLength takes a character's offset, not a line number: 9 lies in "three", which has five.
    EXPECT_EQ(edit.LineLength(9), 5);

    edit.SetSel(0, 0);
    // The caret is at 8, eight columns to the right. Down reaches the end of the shorter "three"
    // at 13, and Up returns to column eight.
    Press(VK_END);
    Press(VK_DOWN);
    EXPECT_EQ(Selection(), "13-13");
    Press(VK_UP); // it remembers how far to the right it was
    EXPECT_EQ(Selection(), "8-8");
    // The break adds two bytes at 8, so the caret lands at 10 while the lines look as before.
    // Backspace has to take both bytes together.
    Press(VK_CONTROL, VK_RETURN);
    EXPECT_EQ(line(0), "one two ");
    EXPECT_EQ(line(1), "three");
    EXPECT_EQ(Selection(), "10-10");
    Press(VK_BACK);
    EXPECT_EQ(line(0), "one two ");
}

TEST_F(EditTest, AsksItsColoursByWhatCanBeDoneWithIt)
{
    Open(ES_AUTOHSCROLL, "text");
    MessageLog log(parent, {WM_CTLCOLOREDIT, WM_CTLCOLORSTATIC});
    // Repaints the control and says which colour message the parent received. Taking the log
    // afterwards keeps one answer from leaking into the next.
    const auto asked = [&] {
        edit.Invalidate();
        Pump();
        const bool asEdit = log.Has("WM_CTLCOLOREDIT"), asStatic = log.Has("WM_CTLCOLORSTATIC");
        log.Take();
        return std::pair(asEdit, asStatic);
    };
    EXPECT_EQ(asked(), std::pair(true, false));
    edit.SetReadOnly();
    EXPECT_EQ(asked(), std::pair(false, true));
    edit.SetReadOnly(FALSE);
    edit.EnableWindow(FALSE);
    EXPECT_EQ(asked(), std::pair(false, true));
}

TEST_F(EditTest, MayEndInsideItsNotifications)
{
    for (const char* last : {"UPDATE", "CHANGE", "KILLFOCUS"}) {
        SCOPED_TRACE(last);
        Open(ES_AUTOHSCROLL, "text");
        // The control is destroyed while its own code is still waiting for the parent's answer, so
        // nothing after the notification may rely on the window. Typing brings the first two
        // codes, the loss of focus the third.
        parent.onCommand = [&](const std::string& code) {
            if (code == last)
                edit.DestroyWindow();
        };
        Type("a");
        host.SetFocus();
        Pump();
        EXPECT_FALSE(edit.m_hWnd);
        // The handler refers to this round's `last`, and the next Open already sends
        // notifications, so it has to be removed first.
        parent.onCommand = nullptr;
    }
}
}
