// Dates and times, tips, the system's ready-made dialogs, and texts that are carried from one place to another.
#include "Page.h"

#include "afxdlgs.h"
#include "afxdtctl.h"
#include "afxole.h"
#include "text/ClipboardText.h"

namespace {

// OnCreate makes all the controls as children of the page, and the message map brings their
// commands and notifications to small handlers, most of which put their result into m_said through
// Say. The ready-made dialogs only report what was chosen: no file is opened, no font applied and
// nothing printed. The two lists exchange lines by OLE drag and drop, where the effect that the
// target reports decides whether the source drops its line. The calendar for several months asks
// for its bold days instead of being given them.
constexpr int kLeft = 16, kMiddle = 290, kRight = 560, kTop = 16;

// --- a list that gives its lines away and takes new ones ---
class Basket : public CListBox
{
public:
    // A drop target can be registered only for an existing window, hence after Create. OLE must
    // have been initialised on this thread. The list is not sorted, which OnLButtonDown relies on.
    BOOL Create(const CRect& place, CWnd* parent, UINT id)
    {
        return CListBox::Create(WS_CHILD | WS_VISIBLE | WS_BORDER | WS_VSCROLL | WS_TABSTOP | LBS_NOTIFY
                                    | LBS_NOINTEGRALHEIGHT,
                                place, parent, id)
               && m_target.Register(this);
    }

private:
    class Target : public COleDropTarget
    {
        DROPEFFECT OnDragEnter(CWnd* window, COleDataObject* data, DWORD keys, CPoint point) override
        {
            return OnDragOver(window, data, keys, point);
        }
        DROPEFFECT OnDragOver(CWnd*, COleDataObject* data, DWORD keys, CPoint) override
        {
            // Text is the only format taken. Ctrl is tested on every move, so pressing or
            // releasing it during the drag switches between copying and moving.
            return !data->IsDataAvailable(CF_TEXT) ? DROPEFFECT_NONE
                   : keys & MK_CONTROL             ? DROPEFFECT_COPY
                                                   : DROPEFFECT_MOVE;
        }
        BOOL OnDrop(CWnd* window, COleDataObject* data, DROPEFFECT, CPoint) override
        {
            // The cast holds because a Target is registered by nobody but the Basket that owns it.
            static_cast<Basket*>(window)->AddString(TextOf(*data).value_or("").c_str());
            return TRUE;
        }
    };

    // The base class is not called, so focus and selection are set by hand.
    void OnLButtonDown(UINT, CPoint point)
    {
        SetFocus();
        BOOL outside = FALSE;
        const int line = int(ItemFromPoint(point, outside));
        // Below the last line, or in an empty list, there is nothing to drag.
        if (outside || line >= GetCount())
            return;
        SetCurSel(line);
        // This waits until the mouse has moved far enough or the button is released; in the latter
        // case it was a plain click and the selection is all that happens.
        if (!::DragDetect(m_hWnd, point))
            return;
        CString text;
        GetText(line, text);
        COleDataSource source;
        // The data source takes over the memory, so it is not freed here.
        source.CacheGlobalData(CF_TEXT, TextInMemory(std::string(text)));
        if (source.DoDragDrop(DROPEFFECT_COPY | DROPEFFECT_MOVE) == DROPEFFECT_MOVE)
            DeleteString(line);
    }
    DECLARE_MESSAGE_MAP()

    Target m_target;
};

BEGIN_MESSAGE_MAP(Basket, CListBox)
    ON_WM_LBUTTONDOWN()
END_MESSAGE_MAP()

// --- the page ---
class Pickers : public DialogPage
{
    // clang-format off
    enum : UINT { kDate = 1, kLongDate, kTime, kCount, kArrows, kMonth, kYear, kBaskets, kOther, kSaid, kOpen, kSave,
    // From kOpen on, the ids follow the order of the captions in MakeDialogButtons, and kOpen with
    // kSave and kFind with kReplace must stay neighbours for the command ranges.
    kFont, kColour, kPrint, kFind, kReplace,
                  kCopy, kPaste };
    // clang-format on

    int OnCreate(LPCREATESTRUCT create)
    {
        if (DialogPage::OnCreate(create) == -1)
            return -1;
        MakePickers(); // in the order of Tab
        MakeMonth();
        MakeDialogButtons();
        MakeBaskets();
        MakeYear();
        // The font goes to the children that exist by now, so it follows all the Make calls for
        // controls. The month is sized afterwards, because the room it needs depends on the font.
        SendMessageToDescendants(WM_SETFONT, (WPARAM)m_font.m_hObject, TRUE);
        m_month.SizeMinReq();
        MakeTips();
        return 0;
    }

    void Label(const char* text, int x, int y, int width = 80)
    {
        ::CreateWindowEx(0, "STATIC", text, WS_CHILD | WS_VISIBLE, x, y, width, 16, m_hWnd, nullptr, nullptr, nullptr);
    }

    void MakePickers()
    {
        const auto row = [](int line) { return CRect(CPoint(kLeft + 64, kTop + 30 * line), CSize(170, 22)); };
        constexpr DWORD style = WS_CHILD | WS_VISIBLE | WS_TABSTOP;
        const char* const names[] = {"日期:", "长日期:", "时间:", "数量:"};
        for (int i = 0; i < 4; ++i)
            Label(names[i], kLeft, kTop + 30 * i + 5, 60);
        m_date.Create(style, row(0), this, kDate);
        m_longDate.Create(style | DTS_LONGDATEFORMAT, row(1), this, kLongDate);
        m_time.Create(style | DTS_TIMEFORMAT, row(2), this, kTime);
        CRect count = row(3);
        count.DeflateRect(0, 2); // as high as its text
        m_count.CreateEx(WS_EX_CLIENTEDGE, "EDIT", "", style | ES_NUMBER | ES_RIGHT, count, this, kCount);
        // The empty rectangle is enough, since the control takes its place at the right edge of
        // the edit once that is its buddy.
        m_arrows.Create(WS_CHILD | WS_VISIBLE | UDS_ALIGNRIGHT | UDS_SETBUDDYINT | UDS_ARROWKEYS, CRect(), this,
                        kArrows);
        m_arrows.SetBuddy(&m_count);
        // A million does not fit the 16 bits of the older range message. The range has to precede
        // the position, which would otherwise be clamped to the default range, and the buddy must
        // be set for the number to appear in it.
        m_arrows.SetRange32(0, 1000000);
        m_arrows.SendMessage(UDM_SETPOS32, 0, 10000);
    }

    static constexpr DWORD kCalendar = WS_CHILD | WS_VISIBLE | WS_TABSTOP | WS_BORDER;
    void MakeMonth()
    {
        Label("单月:", kLeft, 146);
        m_month.Create(kCalendar | MCS_WEEKNUMBERS, CPoint(kLeft, 164), this, kMonth);
    }
    void MakeYear()
    {
        Label("多月, 周末加粗:", kLeft, 346, 200);
        // MCS_DAYSTATE makes the control send MCN_GETDAYSTATE, already while it is being created.
        // OnDayStates uses only what comes with the message, so it can answer that early.
        m_months.Create(kCalendar | MCS_DAYSTATE | MCS_NOTODAY, CRect(CPoint(kLeft, 364), CSize(760, 170)), this,
                        kYear);
    }

    void MakeDialogButtons()
    {
        const char* const names[] = {"打开文件...", "保存文件...", "字体...",  "颜色...", "打印...",
                                     "查找...",     "替换...",     "复制日期", "粘贴"};
        for (UINT i = 0; i < std::size(names); ++i) {
            // Two columns: button 3 stands at x = 290 + 118 = 408 and y = 16 + 30 = 46, and its id
            // is kOpen + 3, which is kColour.
            const int x = kMiddle + int(i % 2) * 118, y = kTop + int(i / 2) * 30;
            ::CreateWindowEx(0, "BUTTON", names[i], WS_CHILD | WS_VISIBLE | WS_TABSTOP, x, y, 110, 24, m_hWnd,
                             (HMENU)(UINT_PTR)(kOpen + i), nullptr, nullptr);
        }
        // SS_NOPREFIX keeps an ampersand in a path visible instead of turning it into an
        // underline.
        m_said.Create("选择的结果在此显示", WS_CHILD | WS_VISIBLE | SS_SUNKEN | SS_CENTERIMAGE | SS_NOPREFIX,
                      CRect(CPoint(kMiddle, 170), CSize(228, 24)), this, kSaid);
    }

    void MakeBaskets()
    {
        Label("把名称拖到另一边 (Ctrl: 复制):", kRight, kTop, 240);
        m_baskets[0].Create(CRect(CPoint(kRight, kTop + 20), CSize(104, 180)), this, kBaskets);
        m_baskets[1].Create(CRect(CPoint(kRight + 112, kTop + 20), CSize(104, 180)), this, kOther);
        for (const char* name : {"浦发银行", "白云机场", "武钢股份", "东风汽车", "中国国贸", "首创股份"})
            m_baskets[0].AddString(name);
    }

    void MakeTips()
    {
        m_tip.Create(this);
        m_tip.SetMaxTipWidth(220);
        m_tip.AddTool(&m_date, "输入数字, 用方向键移动, 或按 F4 打开月历");
        m_tip.AddTool(&m_count, "上下方向键改变数量");
        m_tip.AddTool(&m_month, "PageUp 和 PageDown 换月");
        m_tip.AddTool(&m_baskets[0], "按住一行并拖走");
    }

    BOOL PreTranslateMessage(MSG* message) override
    {
        // Mouse messages go to the controls and not to the page, so the tips have to see them here
        // before they are dispatched. Until MakeTips has run there is no window to relay to.
        if (m_tip.m_hWnd)
            m_tip.RelayEvent(message);
        return DialogPage::PreTranslateMessage(message);
    }

    // --- the dialogs ---

    void Say(const CString& text) { m_said.SetWindowText(text); }

    void OnFile(UINT id)
    {
        CFileDialog dialog(id == kOpen, "txt", nullptr, OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT,
                           "文本文件 (*.txt)|*.txt|所有文件 (*.*)|*.*||", this);
        if (dialog.DoModal() == IDOK)
            Say(dialog.GetPathName());
    }
    void OnFont()
    {
        LOGFONT font;
        m_font.GetLogFont(&font);
        CFontDialog dialog(&font, CF_EFFECTS | CF_SCREENFONTS, nullptr, this);
        if (dialog.DoModal() != IDOK)
            return;
        CString text;
        // GetSize counts in tenths of a point: 105 is shown as 10.5.
        text.Format("%s %.1f", (LPCSTR)dialog.GetFaceName(), dialog.GetSize() / 10.0);
        Say(text);
    }
    void OnColour()
    {
        CColorDialog dialog(RGB(255, 0, 0), CC_FULLOPEN, this);
        if (dialog.DoModal() != IDOK)
            return;
        CString text;
        // A COLORREF holds red in its lowest byte, so the parts are taken out one by one to print
        // red first: RGB(255, 0, 0) becomes #FF0000.
        text.Format("#%02X%02X%02X", GetRValue(dialog.GetColor()), GetGValue(dialog.GetColor()),
                    GetBValue(dialog.GetColor()));
        Say(text);
    }
    void OnPrint()
    {
        CPrintDialog dialog(FALSE, PD_ALLPAGES | PD_NOSELECTION, this);
        if (dialog.DoModal() != IDOK)
            return;
        CDC printer;
        // The dialog hands over the device context for good; once attached, it is deleted with the
        // CDC.
        printer.Attach(dialog.GetPrinterDC());
        CString text;
        text.Format("每英寸 %d 点", printer.GetDeviceCaps(LOGPIXELSX));
        Say(text);
    }
    // The dialog is modeless and deletes itself when it closes, so it has to come from new. It
    // reports back through kFound.
    void OnFind(UINT id) { (new CFindReplaceDialog)->Create(id == kFind, "银行", "股份", FR_DOWN, this); }
    LRESULT OnFound(WPARAM, LPARAM lParam)
    {
        const CFindReplaceDialog& dialog = *CFindReplaceDialog::GetNotifier(lParam);
        // The last message only announces that the dialog is closing and carries nothing to search
        // for.
        if (dialog.IsTerminating())
            return 0;
        // The search starts behind the selected line, wraps around at the end and matches
        // beginnings of names. Without a selection the index is -1, which means from the top. If
        // nothing fits the result is -1 too, and SetCurSel then clears the selection.
        const int line = m_baskets[0].FindString(m_baskets[0].GetCurSel(), dialog.GetFindString());
        m_baskets[0].SetCurSel(line);
        Say((dialog.FindNext() ? "查找 " : "替换 ") + dialog.GetFindString());
        return 0;
    }

    // --- the clipboard ---

    void OnCopy()
    {
        // The text is copied as the control displays it, in the user's date format.
        CString text;
        m_date.GetWindowText(text);
        if (!PutOnClipboard(m_hWnd, std::string(text)))
            Say("剪贴板正被别的程序占用");
    }
    void OnPaste() { Say(ClipboardText(m_hWnd).value_or("剪贴板上没有文字").c_str()); }

    // --- the calendars ---

    void OnChosen(NMHDR*, LRESULT*)
    {
        COleDateTime date;
        m_month.GetCurSel(date);
        Say(date.Format("%Y-%m-%d"));
    }
    void OnDayStates(NMHDR* header, LRESULT*)
    {
        auto& question = *reinterpret_cast<NMDAYSTATE*>(header);
        int year = question.stStart.wYear, month = question.stStart.wMonth;
        // The control asks for a run of months and expects one mask for each. After 12 the month
        // becomes 1, and only then does the year grow: November 2024 is followed by December 2024
        // and January 2025.
        for (int i = 0; i < question.cDayState; ++i) {
            question.prgDayState[i] = Weekends(year, month);
            month = month % 12 + 1;
            year += month == 1;
        }
    }
    static MONTHDAYSTATE Weekends(int year, int month)
    {
        MONTHDAYSTATE days = 0;
        const int first = COleDateTime(year, month, 1, 0, 0, 0).GetDayOfWeek(); // 1 is Sunday
        // Bit 0 is the first of the month. Counted from Sunday as 0, the weekday % 6 is 0 for
        // Sunday and Saturday alone. June 2024 begins on a Saturday, first = 7, so bits 0, 1, 7
        // and 8 are set, and so on. In shorter months the bits beyond the end belong to no day.
        for (int day = 0; day < 31; ++day)
            if ((first - 1 + day) % 7 % 6 == 0)
                days |= 1u << day;
        return days;
    }

    DECLARE_MESSAGE_MAP()

    CDateTimeCtrl m_date, m_longDate, m_time;
    CEdit m_count;
    CSpinButtonCtrl m_arrows;
    CMonthCalCtrl m_month, m_months;
    CStatic m_said;
    Basket m_baskets[2];
    CToolTipCtrl m_tip;
};

// The number is known only at run time, and the message map stores the address of this variable,
// so it must be one that lasts.
const UINT kFound = ::RegisterWindowMessage(FINDMSGSTRING);

BEGIN_MESSAGE_MAP(Pickers, DialogPage)
    ON_WM_CREATE()
    ON_COMMAND_RANGE(kOpen, kSave, OnFile)
    ON_COMMAND(kFont, OnFont)
    ON_COMMAND(kColour, OnColour)
    ON_COMMAND(kPrint, OnPrint)
    ON_COMMAND_RANGE(kFind, kReplace, OnFind)
    ON_COMMAND(kCopy, OnCopy)
    ON_COMMAND(kPaste, OnPaste)
    ON_NOTIFY(MCN_SELCHANGE, kMonth, OnChosen)
    ON_NOTIFY(MCN_GETDAYSTATE, kYear, OnDayStates)
    ON_REGISTERED_MESSAGE(kFound, OnFound)
END_MESSAGE_MAP()

const Page page("Pickers", "日期与对话框", OpenPage<Pickers>, {792, 550});
}
