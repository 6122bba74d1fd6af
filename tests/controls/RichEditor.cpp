// The rich text editor: what a person formats with its tool bar and ruler, and what the host hears.
#include "testing/ScratchFolder.h"
#include "testing/Testing.h"

#include "controls/richedit/RulerRichEditCtrl.h"
#include "text/ClipboardText.h"

namespace {

using namespace rich_edit;

constexpr int kTextBegins = 9, kTabY = 17; // in the ruler

class RichEditorTest : public DesktopTest
{
protected:
    CRulerRichEditCtrl editor;
    // This reference and the next are taken before Create, so the objects they name must exist
    // without their windows and stay the same when the editor is created again.
    CRichEditCtrl& text = editor.GetRichEditCtrl();
    CRRECToolbar& bar = *editor.GetToolbar();

    RichEditorTest()
    {
        editor.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 600, 300), &host, 1);
        Pump();
    }
    // Leaves the whole text selected, so a format set next applies to all of it and a typed key
    // replaces it.
    void Write(const char* words)
    {
        editor.SetWindowText(words);
        text.SetSel(0, -1);
        Pump();
    }
    // Finds the button by its command, so the tests do not depend on its position in the bar.
    CRect Place(UINT button)
    {
        CRect rect;
        bar.GetItemRect(bar.CommandToIndex(button), rect);
        return rect;
    }
    void Choose(UINT button) { Click(bar, Place(button).CenterPoint().x, Place(button).CenterPoint().y); }
    CRRECCharFormat Characters()
    {
        CRRECCharFormat format;
        text.GetSelectionCharFormat(format);
        return format;
    }
    // dwMask holds the effects that are uniform over the selection; without it, a selection that
    // is only partly bold could count as bold.
    DWORD Effects() { return Characters().dwMask & Characters().dwEffects & (CFE_BOLD | CFE_ITALIC | CFE_UNDERLINE); }
    PARAFORMAT Paragraph()
    {
        CRRECParaFormat format(0);
        text.GetParaFormat(format);
        return format;
    }
    HWND Ruler() { return ::GetDlgItem(editor.m_hWnd, kRuler); }
    std::string Text()
    {
        CString all;
        editor.GetWindowText(all);
        return std::string(all);
    }
};

TEST_F(RichEditorTest, TheToolBarFormatsTheTextAndFollowsIt)
{
    Write("first\r\nsecond");
    // Only "fir" gets the character formats, but the alignment goes to the whole paragraph.
    text.SetSel(0, 3);
    Choose(kBold);
    Choose(kUnderline);
    Choose(kRight);
    EXPECT_EQ(Effects(), CFE_BOLD | CFE_UNDERLINE);
    EXPECT_EQ(Paragraph().wAlignment, PFA_RIGHT);
    EXPECT_EQ(GetFocus(), text.m_hWnd) << "the next key is for the text";

    // At the end of "first" the characters are plain while the paragraph is still aligned right;
    // the line below is on the left.
    Press(VK_END);
    EXPECT_FALSE(bar.IsButtonChecked(kBold));
    EXPECT_TRUE(bar.IsButtonChecked(kRight));
    Press(VK_DOWN);
    EXPECT_TRUE(bar.IsButtonChecked(kLeft));
    EXPECT_FALSE(bar.IsButtonChecked(kRight));

    text.SetSel(0, -1); // partly bold, partly right: nothing is on, and pressing switches all on
    EXPECT_FALSE(bar.IsButtonChecked(kBold));
    Choose(kBold);
    Choose(kLeft);
    // The underline still covers three letters only, so it is not uniform and Effects leaves it
    // out.
    EXPECT_EQ(Effects(), CFE_BOLD);
    EXPECT_EQ(Paragraph().wAlignment, PFA_LEFT);
    EXPECT_TRUE(Paragraph().dwMask & PFM_ALIGNMENT);
}

TEST_F(RichEditorTest, SizesAreChosenFromAListAndTheNextKeyIsForTheText)
{
    Write("a note");
    const HWND sizes = ::GetDlgItem(bar.m_hWnd, kSizeBox);
    CRect place;
    ::GetClientRect(sizes, place);
    // The arrow that opens the list is at the right end of the box.
    Click(sizes, place.right - 8, place.CenterPoint().y);
    Press(VK_DOWN);
    Press(VK_RETURN);
    // Heights are in twips, 20 to a point, so 11 points are 220.
    EXPECT_EQ(Characters().yHeight, 11 * 20);
    // Replaces the selected note, and the new letter takes over its size.
    Type("b");
    EXPECT_EQ(Text(), "b");
    EXPECT_EQ(Characters().yHeight, 11 * 20);

    CEdit other;
    other.Create(WS_CHILD | WS_VISIBLE, CRect(650, 0, 750, 20), &host, 2);
    Click(sizes, place.right - 8, place.CenterPoint().y);
    // The list closes because the focus leaves it, and closing must not pull the focus back to the
    // text.
    other.SetFocus();
    Pump();
    EXPECT_EQ(GetFocus(), other.m_hWnd) << "the person has gone elsewhere";
}

TEST_F(RichEditorTest, AFontMayBeTypedByItsName)
{
    Write("a note");
    const HWND fonts = ::GetDlgItem(bar.m_hWnd, kFontBox);
    // A name matches whatever its case and is stored as the font spells it; an unknown name
    // changes nothing, so Arial stays.
    for (const char* typed : {"arial", "no such font"}) {
        Click(fonts, 20, 10);
        ::SetWindowText(fonts, "");
        Type(typed);
        Press(VK_RETURN);
        EXPECT_STREQ(Characters().szFaceName, "Arial");
        EXPECT_EQ(GetFocus(), text.m_hWnd);
    }
}

TEST_F(RichEditorTest, CommandsFollowTheTextWhereThereIsNoToolBar)
{
    editor.ShowToolbar(FALSE);
    editor.ShowRuler(FALSE);
    Write("note");
    CRect all, place;
    editor.GetClientRect(all);
    text.GetWindowRect(place);
    // With both bars hidden the text takes the whole client area.
    EXPECT_EQ(place.Size(), all.Size());

    editor.DoCenterAlign();
    EXPECT_EQ(Paragraph().wAlignment, PFA_CENTER);
    editor.DoLeftAlign();
    EXPECT_EQ(Paragraph().wAlignment, PFA_LEFT);
    // Each call inverts what the selection has: on, off and on again. With the bar hidden, that
    // state has to come from the text.
    for (const DWORD effects : {DWORD(CFE_ITALIC), DWORD(0), DWORD(CFE_ITALIC)}) {
        editor.DoItalic();
        EXPECT_EQ(Effects(), effects);
    }
    editor.DoBullet();
    EXPECT_EQ(Paragraph().wNumbering, PFN_BULLET);
    editor.DoBullet();
    EXPECT_EQ(Paragraph().wNumbering, 0);

    editor.ShowToolbar(TRUE);
    // The bar catches up with the italic text when it is shown again.
    EXPECT_TRUE(bar.IsButtonChecked(kItalic));
}

TEST_F(RichEditorTest, AnotherSizeLeavesNothingBehind)
{
    // First narrower than the 600 pixels it was created with, then wider, so that both shrinking
    // and growing are checked.
    for (const int width : {400, 610}) {
        editor.MoveWindow(0, 0, width, 200);
        Pump();
        const auto shown = Picture(editor);
        // Repaints everything; a difference from the picture taken just before would be something
        // stale that the new size left on the screen.
        editor.RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ALLCHILDREN);
        Pump();
        EXPECT_TRUE(shown.pixels == Picture(editor).pixels) << width;
    }
}

TEST_F(RichEditorTest, IndentsGoFromTabStopToTabStop)
{
    Write("note");
    for (const int twips : {640, 1280}) {
        editor.DoIndent();
        EXPECT_EQ(Paragraph().dxStartIndent, twips);
    }
    // Goes back by one stop of 640 twips at a time; at 0 a further outdent has no effect.
    for (const int twips : {640, 0, 0}) {
        editor.DoOutdent();
        EXPECT_EQ(Paragraph().dxStartIndent, twips);
    }
}

TEST_F(RichEditorTest, TheFontDialogSetsWhatItShows)
{
    Write("note");
    editor.Warp_SetEffect(CFM_BOLD, CFE_BOLD);
    // A character height of 32 pixels, at 96 pixels to the inch, is 24 points or 480 twips.
    LOGFONT font {-32};
    font.lfWeight = FW_NORMAL;
    font.lfItalic = TRUE;
    lstrcpy(font.lfFaceName, "Arial");
    // The dialog waits inside DoFont, so its answer has to be ready before.
    AnswerFont(font);
    editor.DoFont();
    EXPECT_EQ(Effects(), CFE_ITALIC) << "bold goes too";
    EXPECT_EQ(Characters().yHeight, 24 * 20);
    EXPECT_STREQ(Characters().szFaceName, "Arial");
    EXPECT_EQ(GetFocus(), text.m_hWnd);
}

TEST_F(RichEditorTest, TabStopsAreDraggedBetweenTheirNeighbours)
{
    // A pixel is 15 twips here: 640 / 15 rounds to 43, and 1280 / 15 to 85.
    const int first = kTextBegins + 43, second = kTextBegins + 85; // 640 and 1280 twips
    const auto drag = [&](int from, int to) { Drag(Ruler(), CPoint(from, kTabY), CPoint(to, kTabY)); };
    const auto tab = [&](int i) { return Paragraph().rgxTabs[i]; };
    // A press and release one pixel beside the mark. Converting the pixels back would give 43 * 15
    // = 645, so an unmoved stop has to keep its exact 640.
    drag(first + 1, first + 1);
    EXPECT_EQ(tab(0), 640) << "where it was grasped makes no difference";
    drag(first + 1, first + 21);
    // The mark moves by the 20 pixels between press and release and does not jump to the mouse: 63
    // * 15 = 945, where the mouse itself would give 64 * 15 = 960.
    EXPECT_EQ(tab(0), (43 + 20) * 15);
    drag(first + 20, 400);
    // It stops 3 pixels short of the second mark at 85: 82 * 15 = 1230.
    EXPECT_EQ(tab(0), (85 - 3) * 15);
    EXPECT_EQ(tab(1), 1280);
    drag(second + 20, 300); // beside all marks
    EXPECT_EQ(tab(1), 1280);

    // The line across the text leaves nothing behind, also when the text changes meanwhile, or the mouse is taken away.
    const auto before = Picture(editor);
    // Grasps the third stop: 1920 twips / 15 = 128 pixels.
    Hold(Ruler(), kTextBegins + 128, kTabY);
    MoveTo(Ruler(), kTextBegins + 140, kTabY);
    EXPECT_GT(Count(editor, CRect(kTextBegins + 140, 60, kTextBegins + 141, 290), 0), 50);
    // The text was empty when the first picture was taken, so emptying it again keeps the two
    // comparable, while both changes repaint the area under the line.
    editor.SetWindowText("news");
    editor.SetWindowText("");
    // Back to where it was grasped, so that the stop itself makes no difference to the picture
    // either.
    MoveTo(Ruler(), kTextBegins + 128, kTabY);
    ReleaseCapture();
    LetGo();
    MoveTo(Ruler(), kTextBegins + 200, kTabY);
    EXPECT_TRUE(Picture(editor).pixels == before.pixels);
}

TEST_F(RichEditorTest, TheRulerFollowsTheTextSideways)
{
    editor.DestroyWindow();
    editor.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 600, 300), &host, 1, TRUE);
    // 300 letters on one line reach far beyond the 600 pixels, so the End key has to scroll.
    editor.SetWindowText(std::string(300, 'w').c_str());
    text.SetFocus();
    // True if the ruler as it stands equals a freshly painted one, which means that it was redrawn
    // when the text scrolled.
    const auto follows = [&] {
        Pump();
        const auto shown = Picture(Ruler());
        ::InvalidateRect(Ruler(), nullptr, FALSE);
        Pump();
        return Picture(Ruler()).pixels == shown.pixels;
    };
    const auto atStart = Picture(Ruler());
    Press(VK_END);
    EXPECT_TRUE(follows());
    EXPECT_FALSE(Picture(Ruler()).pixels == atStart.pixels);
    Press(VK_HOME);
    EXPECT_TRUE(follows());
    // Scrolls without a key being pressed; the ruler has to notice that too.
    text.SetSel(250, 250);
    text.SendMessage(EM_SCROLLCARET);
    EXPECT_TRUE(follows());
}

TEST_F(RichEditorTest, TheHostHearsOfKeysTextLinksAndTheFocus)
{
    enum : UINT { kLink = WM_USER + 1, kKey, kEnter, kChanged, kFocused, kFocusLost };
    editor.RegisterNotifyMessage(host, kLink, 7, 0, kKey, kEnter, kChanged);
    editor.RegisterFocusNotifyMessage(host, 8, 0, kFocused, kFocusLost);
    MessageLog log(host, {kLink, kKey, kEnter, kChanged, kFocused, kFocusLost});
    // Counts a message by its name in the log, from the last Take onwards.
    const auto heard = [&](UINT message) { return log.Count(NameOf(message).c_str()); };
    editor.SetFocus();
    Type("a");
    Press(VK_RETURN);
    Press(VK_NUMPAD5);
    Press(VK_LEFT);
    EXPECT_EQ(Text(), "a\r\n5");
    EXPECT_EQ(heard(kFocused), 1);
    EXPECT_EQ(heard(kEnter), 1);
    // The letter, the Return and the digit change the text; the Left key does not.
    EXPECT_EQ(heard(kChanged), 3);
    EXPECT_GE(heard(kKey), 1);
    log.Take();
    editor.SetWindowText("a\r\n5"); // the same again
    Pump();
    EXPECT_EQ(heard(kChanged), 0);

    dynamic_cast<CRulerRichEdit&>(text).SetDigitalOnly(TRUE);
    Write("");
    Type("1a2");
    EXPECT_EQ(Text(), "12");

    text.SetSel(0, 1);
    editor.SetLink();
    // Drops the selection, so that the one found after the click can only come from the link.
    text.SetSel(-1, -1);
    log.Take();
    Click(text, 11, 10);
    EXPECT_EQ(heard(kLink), 1);
    long start, end;
    text.GetSel(start, end);
    EXPECT_EQ(CPoint(start, end), CPoint(0, 1)) << "the link is selected";
    Type("3"); // with a link in the text, changes are still told
    EXPECT_EQ(heard(kChanged), 1);
}

TEST_F(RichEditorTest, AFieldForDigitsTakesThemFromTheClipboardToo)
{
    dynamic_cast<CRulerRichEdit&>(text).SetDigitalOnly(TRUE);
    editor.SetFocus();
    // Text set by the program is not held to digits, so a7 can stand in the field to be copied.
    // Pasting it gives nothing at all, not even the 7.
    for (const char* copied : {"a7", "7"}) {
        editor.SetWindowText(copied);
        Press(VK_CONTROL, 'A');
        Press(VK_CONTROL, 'C');
        editor.SetWindowText("");
        Press(VK_CONTROL, 'V');
        EXPECT_EQ(Text(), copied[0] == '7' ? "7" : "");
    }
}

// Tables copy a cell with its line end.
TEST_F(RichEditorTest, AFieldOfOneLineTakesTheFirst)
{
    const struct
    {
        const char* what;
        // What stands in the field, what is on the clipboard and what must stand there after
        // pasting at the end. Only the first line counts, so 600000 goes in although letters
        // follow on the second. A paste without enough room is refused whole: one character and
        // four more exceed a limit of 4. That limit counts characters and not bytes, or the four
        // Chinese ones would not fit.
        const char *there, *copied, *then;
        int limit = 0;
        bool isReadOnly = false, digitsOnly = false;
    } cases[] = {
        {"a cell", "", "600000\r\n", "600000"},
        {"a column", "sh", "600000\n600036\n", "sh600000"},
        {"as much as there is room for", "", "浦发银行\r\n", "浦发银行", 4},
        {"too much", "a", "浦发银行\r\n", "a", 4},
        {"digits", "", "600000\r\n名称", "600000", 0, false, true},
        {"no digits", "1", "名称\r\n", "1", 0, false, true},
        {"read-only", "1", "600000\r\n", "1", 0, true},
        {"an empty cell", "1", "\r\n", "1"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        text.ModifyStyle(0, ES_MULTILINE);
        editor.SetWindowText(each.there);
        text.ModifyStyle(ES_MULTILINE | ES_WANTRETURN, 0);
        text.LimitText(each.limit);
        editor.SetReadOnly(each.isReadOnly);
        dynamic_cast<CRulerRichEdit&>(text).SetDigitalOnly(each.digitsOnly);
        ASSERT_TRUE(PutOnClipboard(host, each.copied));
        editor.SetFocus();
        Press(VK_END);
        Press(VK_CONTROL, 'V');
        EXPECT_EQ(Text(), each.then);
        EXPECT_EQ(text.GetLineCount(), 1);
    }
    editor.SetReadOnly(FALSE);
    // The last case left 1 in the field; the paste replaces it, and a single undo has to bring it
    // back.
    text.SetSel(0, -1);
    ASSERT_TRUE(PutOnClipboard(host, "600000\r\n"));
    dynamic_cast<CRulerRichEdit&>(text).SetDigitalOnly(FALSE);
    Press(VK_CONTROL, 'V');
    Press(VK_CONTROL, 'Z');
    EXPECT_EQ(Text(), "1") << "and gives back what it replaced";
}

TEST_F(RichEditorTest, NotesAreSavedAndReadAgain)
{
    const ScratchFolder folder;
    Write("晨会 note");
    editor.SetCurrentFontSize(20, FALSE);
    editor.SetCurrentFontColor(RGB(200, 0, 0), FALSE);
    // The folder in this path does not exist, so neither loading nor saving can succeed there.
    CString path, none = folder / "none/a.rtf";
    // Save is given an empty path and so asks for one; the choice comes back in path.
    AnswerFile(folder / "note.rtf");
    EXPECT_TRUE(editor.Save(path));
    EXPECT_EQ(path, folder / "note.rtf") << "as it was chosen";
    Write("other");
    EXPECT_TRUE(editor.Load(path));
    text.SetSel(0, -1);
    EXPECT_EQ(Text(), "晨会 note");
    // 20 points at 20 twips each.
    EXPECT_EQ(Characters().yHeight, 400);
    EXPECT_EQ(Colour(Characters().crTextColor), RGB(200, 0, 0));

    folder.Write("plain.rtf", "no rich text");
    CString plain = folder / "plain.rtf";
    EXPECT_FALSE(editor.Load(plain));
    EXPECT_FALSE(editor.Load(none));
    EXPECT_FALSE(editor.Save(none));
    // The failed loads have left the text as it was.
    EXPECT_EQ(Text(), "晨会 note");
}

TEST_F(RichEditorTest, AReadOnlyNoteKeepsItsFormats)
{
    Write("note");
    editor.SetReadOnly(TRUE);
    // Has no effect while the note is read-only; the same click below works once that is lifted,
    // which shows that it does hit the button.
    Choose(kBold);
    EXPECT_EQ(Effects(), 0u);
    editor.SetReadOnly(FALSE);
    Choose(kBold);
    EXPECT_EQ(Effects(), CFE_BOLD);
}

TEST_F(RichEditorTest, APopUpIsAsNarrowAsItsLinesAllow)
{
    CRulerRichEditCtrl tip;
    tip.SetRichEidtFixedStyle(TRUE);
    tip.ShowRuler(FALSE);
    tip.ShowToolbar(FALSE);
    ASSERT_TRUE(tip.CreateEx(WS_EX_TOOLWINDOW, "ZAMRichEdit", nullptr, WS_POPUP, 0, 0, 0, 0, host, nullptr));
    for (const char* words : {"浦发银行 600000", "one\r\ntwo and some more words\r\nthree", ""}) {
        tip.SetWindowText(words);
        // Each line break adds a line, and an empty text still counts as one.
        const int lines = static_cast<int>(std::count(words, words + strlen(words), '\n')) + 1;
        int width, height;
        tip.GetReqSize(width, height);
        tip.MoveWindow(0, 0, width, height);
        // At the size asked for, no line wraps.
        EXPECT_EQ(tip.GetRichEditCtrl().GetLineCount(), lines) << words;
        EXPECT_FALSE(tip.GetRichEditCtrl().GetStyle() & WS_VSCROLL);
        // Four pixels less must wrap the widest line and so add one, except in the empty text,
        // which has nothing to wrap. The extra height leaves room for the added line.
        tip.MoveWindow(0, 0, width - 4, height + 100);
        EXPECT_EQ(tip.GetRichEditCtrl().GetLineCount(), lines + (*words != 0)) << "it is not wider than it must be";
        // Shrinks the window to nothing, so the next size has to come from the text and not from
        // the window as it stands.
        tip.MoveWindow(0, 0, 0, 0);
    }
}
}
