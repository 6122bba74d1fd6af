/*
 * Builds a tool bar from a resource and stands two lists and a colour picker on its widened
 * separators. Choices go up: a handler reads the chosen item and sends it to the parent, and a box
 * that is finished with is reported like a list that closes. The state of the text comes down
 * through SetFontName, SetFontSize and SetFontColor. Selecting an item by program raises no
 * CBN_SELCHANGE, so showing the text's font does not set it again. Create makes the controls, and
 * the setters pass over one that has no window.
 */
#include "controls/richedit/RichEditToolbar.h"

#include "RegisteredMessages.h"
#include "controls/richedit/RichEditFormats.h"
#include "drawing/Selected.h"
#include "menus/MenuIcons.h"
#include "windows/WindowHelpers.h"

using namespace rich_edit;

enum : UINT { kColourText = 6212, kAutomaticText, kMoreText };
enum { kFontPlace = 2, kSizePlace = 4, kColourPlace = 6 }; // the separators that they stand on
static constexpr int kListHeight = 128;

BEGIN_MESSAGE_MAP(CRRECToolbar, CToolBarCtrl)
    ON_CONTROL(CBN_SELCHANGE, kFontBox, OnSelchangeFont)
    ON_CONTROL(CBN_SELCHANGE, kSizeBox, OnSelchangeSize)
    ON_MESSAGE(PICKER_SELENDOK, OnColorButton)
    ON_MESSAGE(PICKER_CLOSEUP, OnColorClosed)
END_MESSAGE_MAP()

CRRECToolbar::CRRECToolbar() = default;
// Ends the window here, while the boxes, which are its child windows, still exist as members.
CRRECToolbar::~CRRECToolbar() { DestroyWindow(); }

BOOL CRRECToolbar::Create(CWnd* parent, CRect& rect)
{
    // For the length of this call MFC works with the application's module state, not that of the
    // library.
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    HINSTANCE module = nullptr;
    const auto resource = ToolBarResource::Find(MAKEINTRESOURCE(kToolbar), module);
    if (!resource || !CToolBarCtrl::Create(WS_CHILD | WS_VISIBLE, rect, parent, kToolbar)
        || !AddButtons(module, *resource))
        return FALSE;
    CreateBoxes();
    return TRUE;
}

bool CRRECToolbar::AddButtons(HINSTANCE module, const ToolBarResource& resource)
{
    const CSize picture(resource.width, resource.height);
    // Windows wants to know the size of TBBUTTON before the first button is added.
    SetButtonStructSize(sizeof(TBBUTTON));
    SetBitmapSize(picture);
    SetButtonSize(picture + CSize(4, 4));
    int image = 0;
    for (int i = 0; i < resource.count; ++i) {
        const WORD command = resource.commands[i];
        // A command of 0 makes a separator, which uses up no picture: the commands 6201, 0, 6202
        // get picture 0, none and picture 1.
        const TBBUTTON button = command ? TBBUTTON {image++, command, TBSTATE_ENABLED, TBSTYLE_BUTTON, 0, -1}
                                        : TBBUTTON {0, 0, 0, TBSTYLE_SEP, 0, -1};
        CToolBarCtrl::AddButtons(1, &button);
    }
    CBitmap pictures;
    if (!pictures.Attach(LoadImage(module, MAKEINTRESOURCE(kToolbar), IMAGE_BITMAP, 0, 0, LR_LOADMAP3DCOLORS)))
        return false;
    BITMAP bitmap;
    pictures.GetBitmap(&bitmap);
    // The pictures lie side by side, so the width gives their number: 176 pixels with pictures of
    // 16 make 11.
    AddBitmap(bitmap.bmWidth / picture.cx, &pictures);
    return true;
}

// The separator is named by its place, since separators share the command 0. Its rectangle is read
// after the change, so it has the new width.
CRect CRRECToolbar::Widen(int separator, int width)
{
    TBBUTTONINFO info {sizeof info, TBIF_BYINDEX | TBIF_SIZE};
    info.cx = static_cast<WORD>(width);
    SendMessage(TB_SETBUTTONINFO, separator, reinterpret_cast<LPARAM>(&info));
    CRect rect;
    GetItemRect(separator, rect);
    return rect;
}

// One that cannot be made leaves out those behind it.
void CRRECToolbar::CreateBoxes()
{
    CFont* const small = CFont::FromHandle(static_cast<HFONT>(GetStockObject(ANSI_VAR_FONT)));
    CRect place = Widen(kFontPlace, 128);
    // The height given to a combo box includes its open list; without the addition there would be
    // no room to drop down.
    place.bottom += kListHeight;
    if (!m_font.Create(WS_CHILD | WS_VISIBLE | WS_VSCROLL | CBS_DROPDOWN | CBS_AUTOHSCROLL | CBS_SORT | CBS_HASSTRINGS,
                       place, this, kFontBox))
        return;
    m_font.SetFont(small);
    m_font.FillCombo();

    // Asked for after the font's separator has grown, which pushed this one to the right; the
    // boxes therefore have to be made from left to right.
    place = Widen(kSizePlace, 48);
    place.bottom += kListHeight;
    if (!m_size.Create(WS_CHILD | WS_VISIBLE | WS_VSCROLL | CBS_DROPDOWNLIST | CBS_AUTOHSCROLL | CBS_HASSTRINGS, place,
                       this, kSizeBox))
        return;
    m_size.SetFont(small);
    m_size.FillCombo();

    CString text, automatic, more;
    text.LoadString(kColourText);
    automatic.LoadString(kAutomaticText);
    more.LoadString(kMoreText);
    if (!m_colour.Create(text, WS_CHILD | WS_VISIBLE, Widen(kColourPlace, 64), this, kColour))
        return;
    m_colour.SetDefaultText(automatic);
    m_colour.SetCustomText(more);
    m_colour.SetSelectionMode(CColourPicker::TextMode);
    m_colour.SetBkColour(RGB(255, 255, 255));
    m_colour.SetFont(small);
}

// --- what the text has ---

void CRRECToolbar::SetFontName(const CString& face)
{
    if (m_font.m_hWnd && !HoldsFocus(m_font))
        m_font.SelectFontName(face);
}

void CRRECToolbar::SetFontSize(int points)
{
    if (m_size.m_hWnd && !HoldsFocus(m_size))
        m_size.SelectSize(points);
}

void CRRECToolbar::SetFontColor(COLORREF colour)
{
    if (m_colour.m_hWnd && m_colour.GetColour() != colour)
        m_colour.SetColour(colour);
}

// --- what is chosen ---

void CRRECToolbar::OnSelchangeFont()
{
    // Without a selected item nothing is sent. The name goes by address and lasts as long as the
    // call, so a parent that wants to keep it must copy it.
    if (const int item = m_font.GetCurSel(); item != CB_ERR) {
        CString face;
        m_font.GetLBText(item, face);
        GetParent()->SendMessage(RULER_SET_FONT_NAME, reinterpret_cast<WPARAM>(LPCSTR(face)));
    }
}

void CRRECToolbar::OnSelchangeSize()
{
    if (const int item = m_size.GetCurSel(); item != CB_ERR) {
        CString size;
        m_size.GetLBText(item, size);
        // In lParam, as a number of points, whereas the name travels in wParam.
        GetParent()->SendMessage(RULER_SET_FONT_SIZE, 0, atoi(size));
    }
}

LRESULT CRRECToolbar::OnColorButton(WPARAM, LPARAM)
{
    GetParent()->SendMessage(RULER_SET_FONT_COLOR, 0, m_colour.GetColour());
    return 0;
}

// As a list tells it that closes.
void CRRECToolbar::TellDone(const CWnd& box)
{
    // Packed as Windows does it, with the control's id in the low word and the code in the high
    // one, so the parent can use an ordinary CBN_CLOSEUP handler.
    GetParent()->SendMessage(WM_COMMAND, MAKEWPARAM(box.GetDlgCtrlID(), CBN_CLOSEUP),
                             reinterpret_cast<LPARAM>(box.m_hWnd));
}

LRESULT CRRECToolbar::OnColorClosed(WPARAM, LPARAM)
{
    TellDone(m_colour);
    return 0;
}

// Enter takes the name of a font that was typed, and Escape leaves it; a list that is open has these keys itself.
BOOL CRRECToolbar::PreTranslateMessage(MSG* message)
{
    const bool ends = message->message == WM_KEYDOWN && (message->wParam == VK_RETURN || message->wParam == VK_ESCAPE);
    // Falls to the size list when the font list has no focus; the test below then finds out
    // whether that one has it.
    CComboBox& box = HoldsFocus(m_font) ? static_cast<CComboBox&>(m_font) : m_size;
    if (!ends || !HoldsFocus(box) || box.GetDroppedState())
        return CToolBarCtrl::PreTranslateMessage(message);
    CString typed;
    m_font.GetWindowText(typed);
    // The whole name has to match, though not its case: "arial" finds Arial, while "ari" finds
    // nothing and leaves the font as it is.
    const int font = &box == &m_font && message->wParam == VK_RETURN ? m_font.FindStringExact(-1, typed) : CB_ERR;
    if (font != CB_ERR) {
        m_font.SetCurSel(font);
        // SetCurSel sends no notification, so the handler is called by hand.
        OnSelchangeFont();
    }
    TellDone(box);
    // The key ends here; a dialog would otherwise take Enter or Escape as its own button.
    return TRUE;
}

// --- the boxes ---

BEGIN_MESSAGE_MAP(CFontComboBox, CComboBox)
    ON_CONTROL_REFLECT(CBN_DROPDOWN, OnDropdown)
END_MESSAGE_MAP()

static void SelectText(CComboBox& box, const CString& wanted)
{
    // Compares whole texts, so that looking for "1" does not stop at "10".
    CString text;
    for (int i = 0; i < box.GetCount(); ++i) {
        box.GetLBText(i, text);
        if (text != wanted)
            continue;
        if (box.GetCurSel() != i)
            box.SetCurSel(i);
        return;
    }
}

void CFontComboBox::FillCombo()
{
    CClientDC dc(this);
    EnumFonts(dc, nullptr, EnumFontProc, reinterpret_cast<LPARAM>(this));
}

// Called with one font of each family, as no name was given to EnumFonts. The width is taken in
// the stock font that CreateBoxes gives the list, with a "0" added for room; an answer of 0 would
// end the enumeration.
int CALLBACK CFontComboBox::EnumFontProc(const LOGFONT* font, const TEXTMETRIC*, DWORD, LPARAM combo)
{
    auto& box = *reinterpret_cast<CFontComboBox*>(combo);
    box.AddString(font->lfFaceName);
    CClientDC dc(&box);
    const Selected small(dc.m_hDC, GetStockObject(ANSI_VAR_FONT));
    box.m_widest = std::max<int>(box.m_widest, dc.GetTextExtent(CString(font->lfFaceName) + "0").cx);
    return 1;
}

// The scroll bar takes its width from the names, so it is added. CBN_DROPDOWN comes before the
// list shows, in time for the new width.
void CFontComboBox::OnDropdown() { SendMessage(CB_SETDROPPEDWIDTH, m_widest + GetSystemMetrics(SM_CXVSCROLL)); }

void CFontComboBox::SelectFontName(const CString& face) { SelectText(*this, face); }

void CSizeComboBox::FillCombo()
{
    // The tool bar makes this list without CBS_SORT, which keeps this order; sorted as text, 10
    // would come before 8.
    for (const char* points :
         {"8", "9", "10", "11", "12", "14", "16", "18", "20", "22", "24", "26", "28", "36", "48", "72"})
        AddString(points);
}

void CSizeComboBox::SelectSize(int points)
{
    CString text;
    text.Format("%d", points);
    SelectText(*this, text);
}
