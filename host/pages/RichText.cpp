// A morning note that a person writes, formats, links, copies and saves as RTF.
#include "Page.h"

#include "afxcmn.h"
#include "afxdlgs.h"
#include "afxpriv.h"
#include "shellapi.h"

namespace {

constexpr int kMargin = 16, kButtonHeight = 24, kTop = 52, kFoot = 28;
constexpr COLORREF kDeep = RGB(24, 64, 128);

// clang-format off
enum : UINT { kEdit = 1, kSaid, kOpen, kSave, kFont, kColour, kBold, kItalic, kUnderline, kLeft, kCentre, kRight,
              kBullet, kLink, kEndOfButtons };
// clang-format on

struct Button
{
    const char* text;
    int width, gap; // behind it
    bool isSwitch;
};
constexpr Button kButtons[] = {{"打开...", 64, 4, false},  {"保存...", 64, 16, false}, {"字体...", 64, 4, false},
                               {"颜色...", 64, 16, false}, {"粗体", 44, 4, true},      {"斜体", 44, 4, true},
                               {"下划线", 56, 16, true},   {"左对齐", 56, 4, true},    {"居中", 44, 4, true},
                               {"右对齐", 56, 16, true},   {"项目符号", 64, 16, true}, {"链接", 44, 0, true}};

DWORD readFile(DWORD_PTR file, LPBYTE bytes, LONG size, LONG* done)
{
    *done = static_cast<LONG>(reinterpret_cast<CFile*>(file)->Read(bytes, size));
    return 0;
}
DWORD writeFile(DWORD_PTR file, LPBYTE bytes, LONG size, LONG* done)
{
    reinterpret_cast<CFile*>(file)->Write(bytes, size);
    *done = size;
    return 0;
}

class RichText : public TextPage
{
public:
    RichText() : TextPage("晨会纪要", GetSysColor(COLOR_BTNFACE)) {}
    BOOL Open(CWnd* parent) { return ::LoadLibrary("Riched20.dll") && TextPage::Open(parent); }

private:
    int OnCreate(LPCREATESTRUCT create)
    {
        if (TextPage::OnCreate(create) == -1)
            return -1;
        int x = kMargin;
        for (UINT id = kOpen; id < kEndOfButtons; ++id) {
            const Button& button = kButtons[id - kOpen];
            ::CreateWindowEx(0, "BUTTON", button.text,
                             WS_CHILD | WS_VISIBLE | WS_TABSTOP | (button.isSwitch ? BS_CHECKBOX | BS_PUSHLIKE : 0), x,
                             kMargin, button.width, kButtonHeight, m_hWnd, (HMENU)(UINT_PTR)id, nullptr, nullptr);
            x += button.width + button.gap;
        }
        m_said.Create("", WS_CHILD | WS_VISIBLE | SS_NOPREFIX | SS_CENTERIMAGE, CRect(), this, kSaid);
        SendMessageToDescendants(WM_SETFONT, (WPARAM)m_font.m_hObject, TRUE);
        if (!m_edit.CreateEx(WS_EX_CLIENTEDGE, RICHEDIT_CLASS, "",
                             WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_TABSTOP | WS_VSCROLL | ES_MULTILINE
                                 | ES_NOHIDESEL | ES_WANTRETURN,
                             CRect(0, 0, 200, 200), this, kEdit))
            return -1;
        CRect inside;
        m_edit.GetClientRect(inside);
        inside.DeflateRect(28, 8, 28, 8);
        m_edit.SetRect(inside);
        WriteNote();
        m_edit.SetEventMask(ENM_SELCHANGE | ENM_LINK);
        ShowFormat();
        return 0;
    }

    void OnSize(UINT, int width, int height)
    {
        if (!m_edit.m_hWnd)
            return;
        m_edit.MoveWindow(kMargin, kTop, std::max(0, width - 2 * kMargin), std::max(0, height - kTop - kFoot - 4));
        m_said.MoveWindow(kMargin, height - kFoot, std::max(0, width - 2 * kMargin), 20);
    }

    void OnSetFocus(CWnd*) { m_edit.SetFocus(); }

    // --- the note ---

    void Add(const char* text, int points, COLORREF colour, DWORD effects = 0, const char* face = "宋体")
    {
        m_edit.SetSel(m_edit.GetTextLength(), -1);
        CHARFORMAT format {sizeof format,
                           CFM_SIZE | CFM_COLOR | CFM_FACE | CFM_BOLD | CFM_ITALIC | CFM_UNDERLINE,
                           effects,
                           points * 20,
                           0,
                           colour};
        lstrcpy(format.szFaceName, face);
        m_edit.SetSelectionCharFormat(format);
        m_edit.ReplaceSel(text);
    }
    void AddLink(const char* text)
    {
        CHARRANGE before, behind;
        m_edit.GetSel(before);
        CHARFORMAT automatic {sizeof automatic, CFM_COLOR, CFE_AUTOCOLOR};
        m_edit.SetSelectionCharFormat(automatic);
        m_edit.ReplaceSel(text);
        m_edit.GetSel(behind);
        m_edit.SetSel(before.cpMin, behind.cpMax);
        CHARFORMAT link {sizeof link, CFM_LINK, CFE_LINK};
        m_edit.SetSelectionCharFormat(link);
        m_edit.SetSel(-1, -1);
    }
    void Paragraphs(const PARAFORMAT& given, int lineHeight = 400) // from here on
    {
        PARAFORMAT2 format {given};
        format.cbSize = sizeof format;
        format.dwMask |= PFM_LINESPACING;
        format.bLineSpacingRule = 3; // at least: larger letters have their room
        format.dyLineSpacing = lineHeight;
        m_edit.SetParaFormat(format);
    }

    void WriteNote()
    {
        Paragraphs({0, PFM_ALIGNMENT, 0, 0, 0, 0, 0, PFA_CENTER}, 600);
        Add("晨会纪要\r\n", 18, kDeep, CFE_BOLD);
        Paragraphs({});
        Add("2024年1月2日  研究部\r\n\r\n", 9, kQuiet);
        Paragraphs({0, PFM_ALIGNMENT, 0, 0, 0, 0, 0, PFA_LEFT});
        Add("隔夜市场  ", 12, 0, CFE_BOLD);
        Add("道琼斯指数收高 ", 10, 0);
        Add("0.36%", 11, kRise, CFE_BOLD, "Times New Roman");
        Add("，国际油价下跌 ", 10, 0);
        Add("1.20%", 11, kFall, CFE_BOLD, "Times New Roman");
        Add("。两市成交额连续三日突破万亿元，北向资金净买入超过五十亿元，大盘蓝筹股领涨；银行、保险和券商普遍走强，"
            "科技股则在午后回落。市场情绪偏暖，但短线获利盘较多，追高须谨慎。\r\n\r\n",
            10, 0);
        Add("重点关注\r\n", 12, 0, CFE_BOLD);
        Paragraphs({0, PFM_NUMBERING | PFM_OFFSET | PFM_STARTINDENT, PFN_BULLET, 0, 200, 0, 300});
        Add("央行今日开展逆回购操作，关注资金利率的变化；\r\n", 10, 0);
        Add("浦发银行、中国国贸等公司公布年度业绩预告；\r\n", 10, 0);
        Add("晚间 21:30 公布 ", 10, 0);
        Add("美国非农就业数据", 10, 0, CFE_ITALIC);
        Add("，预计波动加大。\r\n", 10, 0);
        Paragraphs({0, PFM_NUMBERING | PFM_OFFSET | PFM_STARTINDENT});
        Add("\r\n", 10, 0);
        Paragraphs({0, PFM_TABSTOPS, 0, 0, 0, 0, 0, 0, 2, {2000, 3600}});
        Add("名称\t行业\t评级\r\n", 10, kQuiet, CFE_UNDERLINE);
        Add("浦发银行\t银行\t", 10, 0);
        Add("买入\r\n", 10, kRise);
        Add("武钢股份\t钢铁\t", 10, 0);
        Add("减持\r\n\r\n", 10, kFall);
        Add("详情见 ", 10, 0);
        AddLink("http://www.example.com/research");
        Add(" 或来信 ", 10, 0);
        AddLink("mailto:research@example.com");
        Add("。\r\n", 10, 0);
        m_edit.SetSel(0, 0);
        m_edit.SendMessage(WM_VSCROLL, SB_TOP);
        m_edit.EmptyUndoBuffer();
        m_edit.SetModify(FALSE);
        m_said.SetWindowText("选中文字后用上面的按钮改变格式; Ctrl+Z 撤销, Ctrl+C 带格式复制到别的程序。");
    }

    // --- what the buttons do ---

    void OnOpen()
    {
        if (!MayGo())
            return;
        CFileDialog dialog(TRUE, "rtf", nullptr, OFN_HIDEREADONLY | OFN_FILEMUSTEXIST, kFilter, this);
        CFile file;
        if (dialog.DoModal() != IDOK)
            return;
        if (!file.Open(dialog.GetPathName(), CFile::modeRead)) {
            m_said.SetWindowText("无法打开 " + dialog.GetPathName());
            return;
        }
        EDITSTREAM stream {(DWORD_PTR)&file, 0, readFile};
        m_edit.StreamIn(SF_RTF, stream);
        m_said.SetWindowText((stream.dwError ? "这不是 RTF 文件: " : "已打开 ") + dialog.GetPathName());
        m_edit.SetFocus();
        if (stream.dwError)
            return;
        m_name = dialog.GetFileName();
        m_edit.SetModify(FALSE);
    }

    void OnSave()
    {
        if (Save())
            m_edit.SetFocus();
    }
    bool IsChanged() override { return m_edit.GetModify(); }
    bool Save() override
    {
        CFileDialog dialog(FALSE, "rtf", m_name, OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT, kFilter, this);
        if (dialog.DoModal() != IDOK)
            return false;
        try {
            CMirrorFile file;
            if (!file.Open(dialog.GetPathName(), CFile::modeCreate | CFile::modeWrite))
                AfxThrowFileException(CFileException::accessDenied);
            EDITSTREAM stream {(DWORD_PTR)&file, 0, writeFile};
            m_edit.StreamOut(SF_RTF, stream);
            file.Close();
            m_said.SetWindowText("已保存 " + dialog.GetPathName());
            m_name = dialog.GetFileName();
            m_edit.SetModify(FALSE);
            return true;
        } catch (CException* e) {
            e->Delete();
            m_said.SetWindowText("无法保存 " + dialog.GetPathName());
            return false;
        }
    }

    void Format(DWORD mask, DWORD effects, int height = 0, COLORREF colour = 0, const char* face = "")
    {
        CHARFORMAT format {sizeof format, mask, effects, height, 0, colour};
        lstrcpyn(format.szFaceName, face, LF_FACESIZE);
        m_edit.SetSelectionCharFormat(format);
        ShowFormat();
        m_edit.SetFocus();
    }

    void OnFont()
    {
        CHARFORMAT now {sizeof now};
        m_edit.GetSelectionCharFormat(now);
        LOGFONT font {-::MulDiv(now.yHeight, 96, 1440)};
        font.lfWeight = now.dwEffects & CFE_BOLD ? FW_BOLD : FW_NORMAL;
        font.lfItalic = (now.dwEffects & CFE_ITALIC) != 0;
        lstrcpy(font.lfFaceName, now.szFaceName);
        CFontDialog dialog(&font, CF_SCREENFONTS, nullptr, this);
        if (dialog.DoModal() == IDOK)
            Format(CFM_FACE | CFM_SIZE | CFM_BOLD | CFM_ITALIC,
                   (dialog.IsBold() ? CFE_BOLD : 0) | (dialog.IsItalic() ? CFE_ITALIC : 0), dialog.GetSize() * 2, 0,
                   dialog.GetFaceName());
    }

    void OnColour()
    {
        CHARFORMAT now {sizeof now};
        m_edit.GetSelectionCharFormat(now);
        CColorDialog dialog(now.dwEffects & CFE_AUTOCOLOR ? 0 : now.crTextColor, 0, this);
        if (dialog.DoModal() == IDOK)
            Format(CFM_COLOR, 0, 0, dialog.GetColor());
    }

    void OnEffect(UINT id)
    {
        const bool on = !IsDlgButtonChecked(id);
        CHARRANGE selected;
        m_edit.GetSel(selected);
        if (id == kLink && selected.cpMin == selected.cpMax) {
            m_said.SetWindowText("请先选中要作为链接的文字。");
            m_edit.SetFocus();
            return;
        }
        if (id == kLink) { // in the colour of links, and later in that of other text
            Format(CFM_LINK | CFM_COLOR, CFE_AUTOCOLOR | (on ? CFE_LINK : 0));
            return;
        }
        const DWORD effect = id == kBold ? CFE_BOLD : id == kItalic ? CFE_ITALIC : CFE_UNDERLINE;
        Format(effect, on ? effect : 0);
    }

    void OnParagraph(UINT id)
    {
        PARAFORMAT format {sizeof format};
        if (id == kBullet) {
            const bool on = !IsDlgButtonChecked(id);
            format.dwMask = PFM_NUMBERING | PFM_OFFSET;
            format.wNumbering = on ? PFN_BULLET : 0;
            format.dxOffset = on ? 300 : 0;
        } else {
            format.dwMask = PFM_ALIGNMENT;
            format.wAlignment = id == kLeft ? PFA_LEFT : id == kCentre ? PFA_CENTER : PFA_RIGHT;
        }
        m_edit.SetParaFormat(format);
        ShowFormat();
        m_edit.SetFocus();
    }

    // --- what the text tells ---

    void ShowFormat()
    {
        CHARFORMAT characters {sizeof characters};
        PARAFORMAT paragraph {sizeof paragraph};
        const DWORD same = m_edit.GetSelectionCharFormat(characters), sameParagraph = m_edit.GetParaFormat(paragraph);
        const DWORD on = characters.dwEffects & same;
        const WORD alignment = sameParagraph & PFM_ALIGNMENT ? paragraph.wAlignment : 0;
        CheckDlgButton(kBold, (on & CFE_BOLD) != 0);
        CheckDlgButton(kItalic, (on & CFE_ITALIC) != 0);
        CheckDlgButton(kUnderline, (on & CFE_UNDERLINE) != 0);
        CheckDlgButton(kLink, (on & CFE_LINK) != 0);
        CheckDlgButton(kLeft, alignment == PFA_LEFT);
        CheckDlgButton(kCentre, alignment == PFA_CENTER);
        CheckDlgButton(kRight, alignment == PFA_RIGHT);
        CheckDlgButton(kBullet, sameParagraph & PFM_NUMBERING && paragraph.wNumbering);
    }
    void OnSelection(NMHDR*, LRESULT*) { ShowFormat(); }

    void OnLink(NMHDR* header, LRESULT*)
    {
        const auto& notice = *reinterpret_cast<ENLINK*>(header);
        if (notice.msg != WM_LBUTTONUP)
            return;
        std::string text;
        EDITSTREAM stream {(DWORD_PTR)&text, 0, [](DWORD_PTR to, LPBYTE bytes, LONG size, LONG* done) -> DWORD {
                               reinterpret_cast<std::string*>(to)->append(reinterpret_cast<char*>(bytes), *done = size);
                               return 0;
                           }};
        CHARRANGE before, link = notice.chrg;
        m_edit.GetSel(before);
        if (before.cpMin != before.cpMax)
            return; // it was selected, not clicked
        m_edit.SetSel(link);
        m_edit.StreamOut(SF_TEXT | SFF_SELECTION, stream);
        m_edit.SetSel(before);
        const bool isAddress = !text.compare(0, 4, "http") || !text.compare(0, 7, "mailto:");
        if (isAddress)
            ::ShellExecute(m_hWnd, "open", text.c_str(), nullptr, nullptr, SW_SHOWNORMAL);
        m_said.SetWindowText(("链接: " + text).c_str());
    }

    BOOL PreTranslateMessage(MSG* message) override
    {
        if (SavesByKey(*message))
            return TRUE;
        // Tab leaves the note as it leaves a button.
        const bool isTab = message->message == WM_KEYDOWN && message->wParam == VK_TAB;
        return (!IsTerminals(*message) && (isTab || message->hwnd != m_edit.m_hWnd)
                && ::IsDialogMessage(m_hWnd, message))
               || TextPage::PreTranslateMessage(message);
    }
    DECLARE_MESSAGE_MAP()

    static constexpr const char* kFilter = "格式文本 (*.rtf)|*.rtf|所有文件 (*.*)|*.*||";
    CRichEditCtrl m_edit;
    CString m_name = "晨会纪要.rtf";
    CStatic m_said;
};

BEGIN_MESSAGE_MAP(RichText, TextPage)
    ON_WM_CREATE()
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
    ON_COMMAND(kOpen, OnOpen)
    ON_COMMAND(kSave, OnSave)
    ON_COMMAND(kFont, OnFont)
    ON_COMMAND(kColour, OnColour)
    ON_COMMAND_RANGE(kBold, kUnderline, OnEffect)
    ON_COMMAND_RANGE(kLeft, kBullet, OnParagraph)
    ON_COMMAND_RANGE(kLink, kLink, OnEffect)
    ON_NOTIFY(EN_SELCHANGE, kEdit, OnSelection)
    ON_NOTIFY(EN_LINK, kEdit, OnLink)
END_MESSAGE_MAP()

const Page page("RichText", "晨会纪要", OpenPage<RichText>, {760, 300});
}
