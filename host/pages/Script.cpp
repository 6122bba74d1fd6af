// Strategy scripts: the window for source code with its files, bookmarks, searching and replacing.
#include "Page.h"

#include "controls/ScintillaWnd.h"

#include "afxdlgs.h"
#include "texteditor.h"

namespace {

// Edits a strategy script in a Scintilla control, below a row of tools built from one table and
// above a status line. A button's command id leads through that table to the method it runs, and
// some keys are caught before dispatch to do the same work. A timer keeps the caret's place up to
// date, and a message given to Say stands beside it until the caret moves. The text last loaded or
// saved is kept as a copy, and comparing the editor with it tells whether there are changes.
constexpr COLORREF kNumbers = RGB(232, 236, 243);
// kTop comes to 12 + 24 + 8 = 44, so the editor starts just below the row of tools.
constexpr int kMargin = 12, kRow = 24, kGap = 6, kTop = kMargin + kRow + 8, kFoot = 24;
constexpr UINT_PTR kLook = 1;

constexpr char kScript[] = R"(# 均线策略: 短期均线上穿长期均线时买入, 下穿时卖出
CODES = ["600000", "600036", "600519"]
SHORT, LONG = 5, 20
LOT = 100           # 每次一手


def average(prices, days):
	return sum(prices[-days:]) / days


def on_day(market, account):
	for code in CODES:
		prices = market.closes(code, LONG + 1)
		if len(prices) <= LONG:
			continue        # 新股, 数据不足
		before = average(prices[:-1], SHORT) - average(prices[:-1], LONG)
		now = average(prices, SHORT) - average(prices, LONG)
		if before <= 0 < now:
			account.buy(code, LOT)
		elif before >= 0 > now:
			account.sell(code, account.holding(code))


def on_close(market, account):
	print("持仓市值 %.2f" % account.worth())
)";

class Script : public TextPage
{
public:
    Script() : TextPage("策略脚本") {}

private:
    int OnCreate(LPCREATESTRUCT create)
    {
        // The library has to be loaded before the editor is created, since loading it registers
        // the window class of the control.
        if (TextPage::OnCreate(create) == -1 || !CScintillaWnd::LoadScintillaDll(nullptr))
            return -1;
        int x = kMargin;
        // Places one control at x and moves x past it, so the order of the calls is the order from
        // left to right. A framed field is 18 high in a row of 24 and therefore starts 3 lower
        // than a button.
        const auto add = [&](DWORD frame, const char* kind, const char* text, DWORD style, UINT id, int width) {
            const int height = frame ? 18 : kRow; // a field is as high as its text
            ::CreateWindowEx(frame, kind, text, WS_CHILD | WS_VISIBLE | style, x, kMargin + (kRow - height) / 2, width,
                             height, m_hWnd, (HMENU)(UINT_PTR)id, nullptr, nullptr);
            x += width + kGap;
        };
        // Ids are given out in the order of the table, buttons and fields alike, and OnTool counts
        // on that. The label before a field gets id 0 and uses none up.
        for (UINT id = kFirstTool; const auto& [text, width, use] : kTools) {
            if (!use) {
                x += 2 * kGap;
                add(0, "STATIC", text, SS_CENTERIMAGE, 0, 36);
            }
            use ? add(0, "BUTTON", text, WS_TABSTOP, id++, width)
                : add(WS_EX_CLIENTEDGE, "EDIT", "", WS_TABSTOP | ES_AUTOHSCROLL, id++, width);
        }
        m_said.Create("", WS_CHILD | WS_VISIBLE | SS_NOPREFIX | SS_CENTERIMAGE, CRect(), this, 1);
        // Sent before the editor exists, so only the tools and the status line get this font.
        SendMessageToDescendants(WM_SETFONT, (WPARAM)m_font.m_hObject, TRUE);

        if (!m_editor.Create("", WS_CHILD | WS_VISIBLE | WS_TABSTOP, CRect(0, kTop, 1000, 600), this, kEditor))
            return -1;
        m_editor.SetSearchflags(EDITOR_MATCHCASE);
        m_editor.Init();
        m_editor.Init_PY();
        m_editor.SetBackground(EDITOR_NUMBERSTYLE, kNumbers);
        m_editor.SetText(kScript);
        // Read back from the editor instead of copied from kScript, so that IsChanged compares two
        // texts which came out of the same control.
        m_saved = m_editor.GetText();
        ShowPlace();
        SetTimer(kLook, 100, nullptr);
        return 0;
    }
    void OnSize(UINT, int width, int height)
    {
        // WM_SIZE can come before OnCreate has made the editor, and the status line is then not
        // ready for it either.
        if (!m_editor.m_hWnd)
            return;
        m_editor.MoveWindow(kMargin, kTop, std::max(0, width - 2 * kMargin), std::max(0, height - kTop - kFoot));
        m_said.MoveWindow(kMargin, height - kFoot, std::max(0, width - 2 * kMargin), kFoot);
    }
    void OnSetFocus(CWnd*) { m_editor.SetFocus(); }

    // The caret's place and its brace, as far as they changed.
    void OnTimer(UINT_PTR)
    {
        // The timer goes on while the page is hidden, but nothing is done then.
        if (IsWindowVisible())
            ShowPlace();
    }
    // Puts the status line together from the caret's line and column, the overwrite mode and the
    // last message. It drops the message first if the caret has left the place where it was told.
    void ShowPlace()
    {
        m_editor.UpdateUI();
        if (m_editor.GetCurrentPosition() != m_toldAt)
            m_news.Empty();
        CString place;
        place.Format("第 %ld 行, 第 %ld 列%s    %s", m_editor.GetCurrentLine(), m_editor.GetCurrentColumn(),
                     m_editor.GetOverstrike() ? ", 改写" : "", (LPCSTR)m_news);
        CString shown;
        m_said.GetWindowText(shown);
        // Written only when it differs, or the line would be repainted ten times a second.
        if (place != shown)
            m_said.SetWindowText(place);
    }
    void Say(const CString& news) override
    {
        m_news = news;
        // Has to be set before ShowPlace, which would otherwise take the message for an old one
        // and empty it.
        m_toldAt = m_editor.GetCurrentPosition();
        ShowPlace();
    }

    // --- files ---

    CWnd& Editor() override { return m_editor; }
    bool IsChanged() override { return m_editor.GetText() != m_saved; }
    // The dialog comes first: when it is cancelled, the file is not touched and the result is
    // false. The chosen path goes back to the caller through the reference.
    bool Load(CString& path) override { return Asks(TRUE, OFN_FILEMUSTEXIST, path) && IsDone(m_editor.LoadFile(path)); }
    bool Store(CString& path) override
    {
        return Asks(FALSE, OFN_OVERWRITEPROMPT, path) && IsDone(m_editor.SaveFile(path));
    }
    bool Asks(BOOL opens, DWORD flags, CString& path)
    {
        // Saving suggests the name last chosen in either dialog; opening suggests none.
        CFileDialog dialog(opens, "py", opens ? nullptr : LPCSTR(m_name), OFN_HIDEREADONLY | flags,
                           "策略脚本 (*.py)|*.py|所有文件 (*.*)|*.*||", this);
        if (dialog.DoModal() != IDOK)
            return false;
        path = dialog.GetPathName();
        m_name = dialog.GetFileName();
        return true;
    }
    bool IsDone(bool done)
    {
        // The copy is renewed only on success, so after a failed save the text still counts as
        // changed.
        if (done)
            m_saved = m_editor.GetText();
        return done;
    }

    // --- searching ---

    CString TextOf(UINT id)
    {
        CString text;
        GetDlgItemText(id, text);
        return text;
    }
    void OnNext() { Search(true); }
    void OnPrevious() { Search(false); }
    // Looks from the caret onwards first, and only then through the whole text, so the message can
    // tell a search that started over from one that found nothing.
    void Search(bool forwards)
    {
        CString text = TextOf(kFind);
        // The comma with void() gives the expression the type void, so that the focus is set and
        // the method left in one statement.
        if (text.IsEmpty())
            return GetDlgItem(kFind)->SetFocus(), void();
        char* const wanted = text.GetBuffer(text.GetLength());
        // The empty message takes away what an earlier search has said.
        if (forwards ? m_editor.SearchForward(wanted) : m_editor.SearchBackward(wanted))
            Say("");
        else if (SearchAll(wanted, forwards))
            Say(forwards ? "已从头继续查找" : "已从末尾继续查找");
        else
            Say("没有找到 " + text);
    }
    bool SearchAll(LPCSTR text, bool forwards)
    {
        const auto end = static_cast<LONG>(m_editor.SendMessage(EDITOR_TEXTLENGTH));
        // A range that runs from a higher to a lower position makes Scintilla search backwards: in
        // a text of 500 bytes it is 0 to 500 forwards and 500 to 0 backwards.
        EditorSearch search {forwards ? 0 : end, forwards ? end : 0, text, 0, 0};
        if (m_editor.SendMessage(EDITOR_FINDTEXT, EDITOR_MATCHCASE, (LPARAM)&search) < 0)
            return false;
        m_editor.SetFocus();
        // The caret goes first, because moving it afterwards would drop the selection.
        m_editor.GotoPosition(search.foundFrom);
        m_editor.SendMessage(EDITOR_SETSELECTION, search.foundFrom, search.foundTo);
        return true;
    }
    // What is found and selected goes, and the next one is shown.
    void OnReplace()
    {
        // Only a selection that is the sought text gets replaced, so a first press with nothing
        // found yet merely finds.
        if (!m_editor.GetSelectedText().CompareNoCase(TextOf(kFind)))
            m_editor.ReplaceSearchedText(TextOf(kWith));
        OnNext();
    }
    void OnReplaceAll()
    {
        CString news;
        news.Format("替换了 %d 处", m_editor.ReplaceAll(TextOf(kFind), TextOf(kWith), FALSE));
        Say(news);
        m_editor.SetFocus();
    }

    // --- bookmarks ---

    void OnMark()
    {
        const long line = m_editor.GetCurrentLine();
        if (m_editor.HasBookmark(line))
            m_editor.DeleteBookmark(line);
        else
            m_editor.AddBookmark(line);
        m_editor.SetFocus();
    }
    void OnNextMark()
    {
        m_editor.FindNextBookmark();
        m_editor.SetFocus();
    }

    // Enter in a field does what stands beside it; the editor keeps its tabs and line ends.
    // Ctrl+F goes to what is sought, and Ctrl+Tab leaves the editor, which takes Tab itself.
    BOOL GoByKey(const MSG& message)
    {
        // GetKeyState is negative while a key is down, so this lets everything pass that comes
        // without Ctrl.
        if (message.message != WM_KEYDOWN || GetKeyState(VK_CONTROL) >= 0)
            return FALSE;
        if (message.wParam == 'F') {
            GetDlgItem(kFind)->SetFocus();
            // Selects the whole field, so that typing replaces the former word.
            SendDlgItemMessage(kFind, EM_SETSEL, 0, -1);
            return TRUE;
        }
        if (message.wParam != VK_TAB || message.hwnd != m_editor.m_hWnd)
            return FALSE;
        // Shift turns the direction round, as it does with Tab in a dialog.
        CWnd::FromHandle(::GetNextDlgTabItem(m_hWnd, m_editor.m_hWnd, GetKeyState(VK_SHIFT) < 0))->SetFocus();
        return TRUE;
    }

    BOOL PreTranslateMessage(MSG* message) override
    {
        if (GoByKey(*message))
            return TRUE;
        const UINT field = ::GetDlgCtrlID(message->hwnd);
        if (message->message == WM_KEYDOWN && message->wParam == VK_RETURN && (field == kFind || field == kWith)) {
            field == kFind ? OnNext() : OnReplace();
            GetDlgItem(field)->SetFocus(); // the next Enter goes on, and breaks no line of the script
            return TRUE;
        }
        const bool isEditors = message->hwnd == m_editor.m_hWnd;
        // IsDialogMessage dispatches what it handles, so TRUE has to be returned then to keep the
        // message from being dispatched again. The editor's own messages pass it by, or it would
        // use their Tab and arrow keys for moving between controls.
        return (!IsTerminals(*message) && !isEditors && ::IsDialogMessage(m_hWnd, message))
               || TextPage::PreTranslateMessage(message);
    }
    // Id 103 is row 1 of the table, saving. The fields have no method, but what they notify
    // carries a code other than 0 and so does not match a command range.
    void OnTool(UINT id) { (this->*kTools[id - kFirstTool].use)(); }
    DECLARE_MESSAGE_MAP()

    struct Tool
    {
        const char* text;
        int width;
        void (Script::*use)(); // none: a field to write in
    };
    static constexpr Tool kTools[] = {
        {"打开...", 60, &Script::OnOpen},     {"保存...", 60, &Script::OnSave},        {"查找", 130, nullptr},
        {"下一个", 56, &Script::OnNext},      {"上一个", 56, &Script::OnPrevious},     {"换为", 130, nullptr},
        {"替换", 44, &Script::OnReplace},     {"全部替换", 68, &Script::OnReplaceAll}, {"书签", 44, &Script::OnMark},
        {"下个书签", 68, &Script::OnNextMark}};
    // kFind and kWith repeat the places of the two fields in kTools, rows 2 and 5. A tool put in
    // before them shifts both, and a longer table also needs a longer command range in the message
    // map.
    static constexpr UINT kEditor = 101, kFirstTool = 102, kFind = kFirstTool + 2, kWith = kFirstTool + 5;

    CStatic m_said;
    CScintillaWnd m_editor;
    CString m_name = "均线策略.py", m_news;
    long m_toldAt = 0; // the caret's place then: the news is old when it goes
    CString m_saved;   // the text as its file has it
};

BEGIN_MESSAGE_MAP(Script, TextPage)
    ON_WM_CREATE()
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
    ON_WM_TIMER()
    ON_COMMAND_RANGE(kFirstTool, kFirstTool + 9, OnTool)
END_MESSAGE_MAP()

const Page page("Script", "策略脚本", OpenPage<Script>, {912, 300});
}
