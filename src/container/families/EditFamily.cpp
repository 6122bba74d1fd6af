#include "container/families/EditFamily.h"

#include "controls/richedit/RulerRichEditCtrl.h"
#include "text/Links.h"
#include "windows/StillThere.h"

BEGIN_MESSAGE_MAP(EditFamily, WebFamily)
    ON_MESSAGE(kEditLink, OnRichEditLinkNotify)
    ON_MESSAGE(kEditChanged, OnRichEditTextChanged)
    ON_MESSAGE(kEditEnter, OnRichEditEnterKeyDown)
    ON_MESSAGE(kEditFocus, OnRichEditSetfocus)
    ON_MESSAGE(kEditFocusLost, OnRichEditKillfocus)
    ON_MESSAGE(kEditChangedTwo, OnRichEditTextChangedTwo)
END_MESSAGE_MAP()

static constexpr UINT kPageSpacing = 8, kTooltipSpacing = 0; // in double points; 0: as the text needs

EditFamily::EditFamily()
{
    Kind& edit = Of(WT_Edit);
    edit.add = &IZAMContainer::Edit_AddWnd;
    edit.hearsInside = edit.postsTwice = true;
    edit.flush = [this](int id) { Flush(id); };
    edit.reached = [](int) {
        const CSize size(1, 20);
        CPoint caret(0, 0);
        GetCaretPos(&caret);
        ::ClientToScreen(::GetFocus(), &caret);
        return CRect(caret, size);
    };
}

template <class Call> bool EditFamily::WithEditor(int id, Call call) const
{
    return With<CRulerRichEditCtrl>(id, WT_Edit, call);
}

template <class Call> bool EditFamily::WithText(int id, Call call) const
{
    return WithEditor(id, [&](CRulerRichEditCtrl& editor) {
        CRichEditCtrl& text = editor.GetRichEditCtrl();
        if (!text.m_hWnd)
            return false;
        if constexpr (std::is_void_v<decltype(call(text))>)
            return call(text), true;
        else
            return call(text);
    });
}

// --- windows ---

// As every host gets it, whoever had it before.
static void MakeNew(CRulerRichEditCtrl& editor, UINT spacing)
{
    CRichEditCtrl& text = editor.GetRichEditCtrl();
    const StillThere here(editor); // a focus that was in the tool bar moves
    editor.ShowRuler(FALSE);
    editor.ShowToolbar(FALSE);
    if (here)
        editor.SetReadOnly(TRUE);
    if (!here || !text.m_hWnd)
        return;
    text.SetWindowText("");
    if (here)
        editor.ResetFormats();
    if (here)
        editor.SetLineSpacing(spacing);
    if (!here || !text.m_hWnd)
        return;
    text.LimitText();
    text.SetBackgroundColor(TRUE, 0);
    text.ModifyStyle(WS_BORDER | ES_MULTILINE | ES_WANTRETURN, 0);
    text.ModifyStyleEx(WS_EX_CLIENTEDGE, 0);
    dynamic_cast<CRulerRichEdit&>(text).SetDigitalOnly(FALSE);
}

bool EditFamily::Edit_AddWnd(int x, int y, int width, int height, int& id, const std::string&)
{
    const auto make = [this](const CRect& rect, UINT) {
        auto editor = std::make_unique<CRulerRichEditCtrl>();
        editor->SetRichEidtFixedStyle(TRUE);
        if (!editor->Create(WS_CHILD | WS_VISIBLE | WS_TABSTOP, rect, this, 0, FALSE))
            return std::unique_ptr<CRulerRichEditCtrl>();
        MakeNew(*editor, kPageSpacing);
        return editor;
    };
    return Add<CRulerRichEditCtrl>(WT_Edit, x, y, width, height, id, make)
           && Edit_EnableMessageNotify(id, false, false, false);
}

bool EditFamily::Edit_AddAsTooltip(int& id)
{
    const auto make = [] {
        auto editor = std::make_unique<CRulerRichEditCtrl>();
        editor->SetRichEidtFixedStyle(TRUE);
        if (!editor->CreateEx(WS_EX_TOOLWINDOW | WS_EX_TOPMOST, "ZAMRichEdit", nullptr, WS_POPUP, CW_USEDEFAULT,
                              CW_USEDEFAULT, CW_USEDEFAULT, CW_USEDEFAULT, nullptr, nullptr))
            return std::unique_ptr<CRulerRichEditCtrl>();
        MakeNew(*editor, kTooltipSpacing);
        return editor;
    };
    return AddTooltip<CRulerRichEditCtrl>(WT_Edit, id, make) && Edit_EnableMessageNotify(id, false, false, false);
}

bool EditFamily::Edit_SetPosTooltip(int id, int x, int y, int width, int height, bool hide)
{
    return PlaceTooltip(WT_Edit, id, x, y, width, height, hide);
}

void EditFamily::Flush(int id)
{
    Edit_EnableMessageNotify(id, false, false, false);
    Edit_EnableFocusMessageNotify(id, false, false);
    WithEditor(id, [&](CRulerRichEditCtrl& editor) { MakeNew(editor, Cell(id) ? kPageSpacing : kTooltipSpacing); });
}

bool EditFamily::Edit_ShowBorder(int id, bool show)
{
    return WithText(id, [=](CRichEditCtrl& text) { text.ModifyStyle(show ? 0 : WS_BORDER, show ? WS_BORDER : 0); })
           && LayOutAnew(id);
}

bool EditFamily::Edit_ShowClientEdge(int id, bool show)
{
    return WithText(id,
                    [=](CRichEditCtrl& text) {
                        text.ModifyStyleEx(show ? 0 : WS_EX_CLIENTEDGE, show ? WS_EX_CLIENTEDGE : 0);
                    })
           && LayOutAnew(id);
}

bool EditFamily::Edit_SetSingleLine(int id, bool single)
{
    constexpr DWORD kTakesEnter = ES_MULTILINE | ES_WANTRETURN;
    return WithText(id,
                    [=](CRichEditCtrl& text) { text.ModifyStyle(single ? kTakesEnter : 0, single ? 0 : kTakesEnter); })
           && LayOutAnew(id);
}

bool EditFamily::Edit_ShowToolbar(int id, bool show)
{
    return WithEditor(id, [=](CRulerRichEditCtrl& editor) { editor.ShowToolbar(show); });
}

bool EditFamily::Edit_ShowRuler(int id, bool show)
{
    return WithEditor(id, [=](CRulerRichEditCtrl& editor) { editor.ShowRuler(show); });
}

bool EditFamily::Edit_SetReadOnly(int id, bool readOnly)
{
    return WithEditor(id, [=](CRulerRichEditCtrl& editor) { editor.SetReadOnly(readOnly); });
}

bool EditFamily::Edit_SetLimitText(int id, int limit)
{
    return WithText(id, [=](CRichEditCtrl& text) { text.LimitText(limit); });
}

bool EditFamily::Edit_SetDigitalOnly(int id, bool digitsOnly)
{
    return WithEditor(id, [=](CRulerRichEditCtrl& editor) {
        dynamic_cast<CRulerRichEdit&>(editor.GetRichEditCtrl()).SetDigitalOnly(digitsOnly);
    });
}

bool EditFamily::Edit_EnableWindow(int id, bool enable)
{
    return WithText(id, [=, this](CRichEditCtrl& text) { Enable(*text.GetParent(), enable); });
}

bool EditFamily::Edit_SetBkColor(int id, COLORREF colour)
{
    return WithEditor(id,
                      [=](CRulerRichEditCtrl& editor) { editor.GetRichEditCtrl().SetBackgroundColor(FALSE, colour); });
}

bool EditFamily::Edit_GetReqSize(int id, int& width, int& height)
{
    return WithEditor(id, [&](CRulerRichEditCtrl& editor) {
        editor.GetReqSize(width, height);
        height += height < 30 ? 1 : 2;
    });
}

// --- the text ---

static CRRECCharFormat CharactersOf(COLORREF colour, int points, const std::string& face, DWORD effects = 0)
{
    CRRECCharFormat format(
        CFM_SIZE | CFM_FACE | CFM_COLOR | CFM_BOLD | CFM_ITALIC | CFM_UNDERLINE | CFM_LINK | CFM_PROTECTED, effects);
    format.yHeight = points * CRRECCharFormat::kTwipsAPoint;
    format.SetFace(face.c_str());
    format.crTextColor = colour;
    return format;
}

static void GoToEnd(CRichEditCtrl& edit, CRRECCharFormat format)
{
    edit.SetSel(INT_MAX, INT_MAX);
    edit.SetSelectionCharFormat(format);
}

bool EditFamily::Edit_AddText(int id, const std::string& text, COLORREF colour, int points, const std::string& faceName,
                              bool bold, bool italic, bool underline)
{
    const DWORD effects = (bold ? CFE_BOLD : 0) | (italic ? CFE_ITALIC : 0) | (underline ? CFE_UNDERLINE : 0);
    return WithText(id, [&](CRichEditCtrl& edit) {
        GoToEnd(edit, CharactersOf(colour, points, faceName, effects));
        edit.ReplaceSel(text.c_str());
        edit.SendMessage(WM_VSCROLL, SB_TOP);
    });
}

bool EditFamily::Edit_AddLink(int id, const std::string& text, const std::string& url, COLORREF colour, int points,
                              const std::string& faceName, bool bold, bool italic, bool)
{
    const DWORD effects = (bold ? CFE_BOLD : 0) | (italic ? CFE_ITALIC : 0);
    return WithEditor(id, [&](CRulerRichEditCtrl& editor) {
        CRichEditCtrl& edit = editor.GetRichEditCtrl();
        if (!edit.m_hWnd)
            return false;
        GoToEnd(edit, CharactersOf(colour, points, faceName, effects));
        CHARRANGE link = editor.InsertLink(text.c_str(), url.c_str());
        CRRECCharFormat fixed(CFM_PROTECTED, CFE_PROTECTED);
        edit.SetSel(link);
        edit.SetSelectionCharFormat(fixed);
        edit.SetSel(-1, -1);
        edit.EmptyUndoBuffer();
        edit.SendMessage(WM_VSCROLL, SB_TOP);
        return true;
    });
}

bool EditFamily::Edit_SetWindowText(int id, const std::string& text, COLORREF colour, int points,
                                    const std::string& faceName)
{
    return WithText(id, [&](CRichEditCtrl& edit) {
        const CRRECCharFormat format = CharactersOf(colour, points, faceName);
        edit.SendMessage(EM_SETCHARFORMAT, SCF_ALL, reinterpret_cast<LPARAM>(&format));
        dynamic_cast<CRulerRichEdit&>(edit).Rewrite(text.c_str());
    });
}

bool EditFamily::Edit_ClearText(int id) { return WithText(id, Pass(&CRichEditCtrl::SetWindowText, "")); }

bool EditFamily::Edit_GetWindowText(int id, std::string& text)
{
    return WithText(id, [&](CRichEditCtrl& edit) {
        CString whole;
        edit.GetWindowText(whole);
        text = whole;
    });
}

bool EditFamily::Edit_DoExtraAttribute(int id, int align, bool bullet, bool indent)
{
    static constexpr WORD kAlignments[] = {PFA_LEFT, PFA_CENTER, PFA_RIGHT};
    return WithText(id, [=](CRichEditCtrl& text) {
        CRRECParaFormat now(PFM_TABSTOPS), format(PFM_NUMBERING | PFM_STARTINDENT | PFM_OFFSET);
        text.GetParaFormat(now);
        if (align >= 0 && align < 3) {
            format.dwMask |= PFM_ALIGNMENT;
            format.wAlignment = kAlignments[align];
        }
        format.wNumbering = bullet ? PFN_BULLET : 0;
        format.dxStartIndent = format.dxOffset = indent ? now.rgxTabs[0] : 0;
        text.SetParaFormat(format);
    });
}

bool EditFamily::Edit_SetLineSpacing(int id, unsigned int spacing)
{
    return WithEditor(id, [=](CRulerRichEditCtrl& editor) { editor.SetLineSpacing(spacing); });
}

bool EditFamily::Edit_SetVScollPos(int id, const std::string& text)
{
    return WithText(id, [&](CRichEditCtrl& edit) {
        constexpr int kLongest = 1024;
        char line[kLongest + 1];
        for (int i = 0; i < edit.GetLineCount(); ++i) {
            line[edit.GetLine(i, line, kLongest)] = 0;
            if (CString(line).Find(text.c_str()) < 0)
                continue;
            edit.LineScroll(i - edit.GetFirstVisibleLine());
            return true;
        }
        return false;
    });
}

bool EditFamily::Edit_SetVScrollToTextPos(int id, int pos)
{
    return WithEditor(id, [=](CRulerRichEditCtrl& editor) {
        CRichEditCtrl& edit = editor.GetRichEditCtrl();
        edit.LineScroll(static_cast<int>(edit.LineFromChar(std::max(0, pos))) - edit.GetFirstVisibleLine());
    });
}

LRESULT EditFamily::OnRichEditLinkNotify(WPARAM id, LPARAM range)
{
    const auto editor = Window<CRulerRichEditCtrl>(static_cast<int>(id), WT_Edit);
    if (!range || !editor)
        return -1;
    OpenLink(editor->GetClickedAddress());
    return 0;
}

// --- what editors tell ---

static UINT If(bool wanted, UINT message) { return wanted ? message : 0; }

bool EditFamily::Edit_EnableMessageNotify(int id, bool change, bool enter, bool changeTwo)
{
    return WithEditor(id, [=, this](CRulerRichEditCtrl& editor) {
        editor.RegisterNotifyMessage(m_hWnd, kEditLink, id, 0, If(change, kEditChanged), If(enter, kEditEnter),
                                     If(changeTwo, kEditChangedTwo));
    });
}

bool EditFamily::Edit_EnableFocusMessageNotify(int id, bool setFocus, bool killFocus)
{
    return WithEditor(id, [=, this](CRulerRichEditCtrl& editor) {
        editor.RegisterFocusNotifyMessage(m_hWnd, id, 0, If(setFocus, kEditFocus), If(killFocus, kEditFocusLost));
    });
}

LRESULT EditFamily::OnRichEditTextChanged(WPARAM id, LPARAM character)
{
    return TellPostedOf(static_cast<int>(id), &CContainerListener::OnRichEditTextChanged, character);
}

LRESULT EditFamily::OnRichEditEnterKeyDown(WPARAM id, LPARAM)
{
    return TellPostedOf(static_cast<int>(id), &CContainerListener::OnRichEditEnterKeyDown);
}

LRESULT EditFamily::OnRichEditSetfocus(WPARAM id, LPARAM)
{
    return TellPostedOf(static_cast<int>(id), &CContainerListener::OnRichEditSetfocus);
}

LRESULT EditFamily::OnRichEditKillfocus(WPARAM id, LPARAM)
{
    return TellPostedOf(static_cast<int>(id), &CContainerListener::OnRichEditKillfocus);
}

LRESULT EditFamily::OnRichEditTextChangedTwo(WPARAM id, LPARAM)
{
    std::string text;
    return Edit_GetWindowText(static_cast<int>(id), text)
               ? TellPostedOf(static_cast<int>(id), &CContainerListener::OnRichEditTextChangedTwo, text)
               : -1;
}
