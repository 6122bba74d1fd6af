// The extended grid comes and goes, and what the system tells it.
#include "sheet/SheetControl.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetCorner.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetHint.h"
#include "sheet/SheetScrollBars.h"
#include "sheet/SheetSideHeading.h"
#include "sheet/SheetState.h"
#include "sheet/SheetTabs.h"
#include "sheet/SheetTopHeading.h"
#include "sheet/cells/ArrowType.h"
#include "sheet/cells/CheckBoxType.h"
#include "sheet/cells/DropListType.h"
#include "windows/PageWatch.h"

#include "afxdlgs.h"

namespace {
constexpr UINT kCellTypeMessage = WM_USER + 100; // wParam: the type's index
// Windows gives this number at run time, so it cannot be a constexpr, and the map below needs
// ON_REGISTERED_MESSAGE for it.
const UINT kFindMessage = RegisterWindowMessage(FINDMSGSTRING);
}

BEGIN_MESSAGE_MAP(CUGCtrl, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_SETFOCUS()
    ON_WM_SYSCOLORCHANGE()
    ON_WM_HSCROLL()
    ON_WM_VSCROLL()
    ON_WM_GETDLGCODE()
    ON_REGISTERED_MESSAGE(kFindMessage, ProcessFindDialog)
    ON_MESSAGE(kCellTypeMessage, OnCellTypeMessage)
    ON_MESSAGE(kSheetsRemoved, OnSheetsRemoved)
END_MESSAGE_MAP()

CUGCtrl::CUGCtrl()
    : m_cellArea(std::make_unique<CUGGrid>()), m_topHeading(std::make_unique<CUGTopHdg>()),
      m_sideHeading(std::make_unique<CUGSideHdg>()), m_corner(std::make_unique<CUGCnrBtn>()),
      m_vScroll(std::make_unique<CUGVScroll>()), m_hScroll(std::make_unique<CUGHScroll>()),
      m_tabs(std::make_unique<CUGTab>()), m_hint(std::make_unique<CUGHint>())
{
    m_hint->m_ctrl = m_edit.m_ctrl = m_maskedEdit.m_ctrl = m_dropTarget.m_ctrl = this;
    m_menu.CreatePopupMenu();
    MakeFramePens();

    if (AddCellType(&m_normalType) < 0) // which draws every cell whose own type is missing
        throw std::bad_alloc();
    // The header numbers these types 1 to 3, which rests on their being added in this order, right
    // after the normal one.
    m_ownTypes[0] = std::make_unique<CUGDropListType>();
    m_ownTypes[1] = std::make_unique<CUGCheckBoxType>();
    m_ownTypes[2] = std::make_unique<CUGArrowType>();
    for (const auto& type : m_ownTypes)
        AddCellType(type.get());
    // A virtual notice called from here does not reach a host's override, since the host's part is
    // not constructed yet. SetUp therefore calls OnSheetSetup(0) later.
    SetNumberSheets(1);
}

CUGCtrl::~CUGCtrl()
{
    for (const auto& sheet : m_sheets) { // a source that is part of the host's grid has gone by now
        sheet->m_defDataSource = &sheet->m_ownSource;
        for (SheetColumn& column : sheet->m_columns)
            column.dataSource = nullptr;
    }
    // Has to happen while the members still live, since OnDestroy uses them; CWnd's own destructor
    // would come too late for that.
    CUGCtrl::DestroyWindow();
    for (CWnd* part :
         std::initializer_list<CWnd*> {m_vScroll.get(), m_hScroll.get(), m_cellArea.get(), m_topHeading.get(),
                                       m_sideHeading.get(), m_corner.get(), m_tabs.get()})
        part->DestroyWindow();    // still there when the grid is deleted by who hears that its window ends
    // Each pass has to take the last entry out of the list, or the loop would not end.
    while (!m_knownTypes.empty()) // the host's may go later
        ForgetCellType(m_knownTypes.back());
    // Sheets go before fonts and bitmaps, because their cells may point to these: TakeFont gives
    // the heading default such a pointer.
    m_sheets.clear();
    for (int font = 0; font < m_fonts.GetMaxCount(); ++font) // nobody is left to let go of them
        delete GetFont(font);
    for (int bitmap = 0; bitmap < m_bitmaps.GetMaxCount(); ++bitmap)
        delete GetBitmap(bitmap);
}

// Pens keep the colours they were made with, so this runs again when the system's colours change.
// The old pen is deleted first, as a CPen can take a new one only when it holds none.
void CUGCtrl::MakeFramePens()
{
    m_highlightPen.DeleteObject();
    m_highlightPen.CreatePen(PS_SOLID, 1, GetSysColor(COLOR_BTNHIGHLIGHT));
    m_shadowPen.DeleteObject();
    m_shadowPen.CreatePen(PS_SOLID, 1, GetSysColor(COLOR_BTNSHADOW));
}

// --- its window ---
BOOL CUGCtrl::CreateGrid(DWORD style, const RECT& rect, CWnd* parent, UINT id)
{
    if (!Create(nullptr, "", style, rect, parent, id))
        return FALSE;
    return SetUp(true);
}

// The dialog has already created the item, so neither PreCreateWindow nor OnCreate runs for it.
// What they do for CreateGrid, the clipping style and the child windows, is done here by hand.
BOOL CUGCtrl::AttachGrid(CWnd* parent, UINT id)
{
    if (!parent || !SubclassDlgItem(id, parent))
        return FALSE;
    ModifyStyle(0, WS_CLIPCHILDREN | WS_TABSTOP);
    TakeFont(parent->GetFont());
    CreateChildWindows();
    if (GetExStyle() & WS_EX_RTLREADING)
        SetGridLayout(1);
    return SetUp(false);
}

// The notices that let a host fill the grid, then its first layout.
BOOL CUGCtrl::SetUp(bool isNew)
{
    // Any notice may delete the grid, so `here` is asked before each further use of a member.
    const StillThere here(this);
    OnSetup();
    if (here && isNew)
        OnReset();
    if (here)
        OnSheetSetup(0);
    // Read only after OnSetup, so that a host can still switch it on there.
    if (here && isNew && m_keepsInitialState) {
        SetInitialSizes();
        if (here)
            SetInitialCellStates();
    }
    if (!here)
        return FALSE;
    SetPaintMode(1);
    return bool(here);
}

// A dialog's font, and for the headings a bolder one.
void CUGCtrl::TakeFont(CFont* font)
{
    LOGFONT look;
    if (!font || !font->GetLogFont(&look))
        return;
    SetDefFont(AddFontIndirect(look));
    // `look` was passed by value, so the default font keeps its weight: a normal 400 stays, and
    // the headings get 600.
    look.lfWeight += 200;
    CUGCell heading;
    GetHeadingDefault(&heading);
    heading.SetFont(GetFont(AddFontIndirect(look)));
    SetHeadingDefault(&heading);
}

BOOL CUGCtrl::PreCreateWindow(CREATESTRUCT& create)
{
    create.style |= WS_CLIPCHILDREN;
    return CWnd::PreCreateWindow(create);
}

// -1 makes Windows give up the new window; the 0 of CreateChildWindows lets it go on.
int CUGCtrl::OnCreate(LPCREATESTRUCT create) { return CWnd::OnCreate(create) == -1 ? -1 : CreateChildWindows(); }

int CUGCtrl::CreateChildWindows()
{
    // All begin without a size; the layout gives them their places later. The loop hands out the
    // ids 1 to 5, hence 6 and 7 for the scroll bars.
    const CRect empty(0, 0, 0, 0);
    UINT id = 0;
    for (CWnd* part : {static_cast<CWnd*>(m_cellArea.get()), static_cast<CWnd*>(m_topHeading.get()),
                       static_cast<CWnd*>(m_sideHeading.get()), static_cast<CWnd*>(m_corner.get()),
                       static_cast<CWnd*>(m_tabs.get())})
        part->Create(nullptr, "", WS_CHILD | WS_VISIBLE, empty, this, ++id);
    m_vScroll->Create(WS_CHILD | WS_VISIBLE | SBS_VERT, empty, this, 6);
    m_hScroll->Create(WS_CHILD | WS_VISIBLE | SBS_HORZ, empty, this, 7);
    m_hint->Create(this, nullptr);
    // Without WS_VISIBLE, unlike the parts above, so both editors start hidden.
    constexpr DWORD kEditor = WS_CHILD | ES_MULTILINE | ES_AUTOVSCROLL; // its text can stand anywhere
    m_edit.Create(kEditor, empty, this, 123);
    m_maskedEdit.Create(kEditor, empty, this, 124);
    return 0;
}

BOOL CUGCtrl::DestroyWindow()
{
    // Cancelling an edit can call the host, and the grid may be gone afterwards; then the result
    // is FALSE and the window is not touched.
    const SheetThere there(this);
    EditCancel();
    return there && CWnd::DestroyWindow();
}

void CUGCtrl::OnDestroy()
{
    const StillThere here(this);
    // Needed here as well as in DestroyWindow: when the parent's window goes, Windows destroys
    // this one without calling that member, and only WM_DESTROY arrives.
    EditCancel();
    if (here)
        m_places.Clear();
    if (!here)
        return;
    if (IsFindDialogOpen())
        ::DestroyWindow(m_findWindow);
    CWnd::OnDestroy();
    m_hint->DestroyWindow();
}

// --- what it hears ---
CScrollBar* CUGCtrl::GetScrollBarCtrl(int bar) const
{
    // Any value other than SB_HORZ gets the vertical bar.
    if (bar == SB_HORZ)
        return m_hScroll.get();
    return m_vScroll.get();
}

void CUGCtrl::OnHScroll(UINT code, UINT position, CScrollBar*) { m_hScroll->HScroll(code, position); }
void CUGCtrl::OnVScroll(UINT code, UINT position, CScrollBar*) { m_vScroll->VScroll(code, position); }
// Asks a dialog to leave arrows, Tab, Enter and Escape to this window, instead of moving the focus
// or closing.
UINT CUGCtrl::OnGetDlgCode() { return DLGC_WANTARROWS | DLGC_WANTALLKEYS; }

void CUGCtrl::OnSetFocus(CWnd*)
{
    const StillThere here(this);
    // The grid's own window does not keep the focus but hands it to the cells. That can set off
    // notices to the host, hence the check before painting.
    m_cellArea->SetFocus();
    if (here)
        m_cellArea->Update();
}

void CUGCtrl::OnSysColorChange()
{
    const StillThere here(this);
    CWnd::OnSysColorChange();
    // Places in the list can be empty, so each pointer is tested. A type may be the host's own
    // code, so the loop also stops once the grid has gone.
    for (int i = 0; here && i < m_cellTypes.GetMaxCount(); ++i) {
        if (const auto type = static_cast<CUGCellType*>(m_cellTypes.GetPointer(i)))
            type->OnSystemChange();
    }
    if (!here)
        return;
    m_sheet->m_headingDefault.SetBackColor(GetSysColor(COLOR_BTNFACE));
    MakeFramePens();
}

LRESULT CUGCtrl::OnCellTypeMessage(WPARAM type, LPARAM param)
{
    // The message carries an index, not a pointer, and GetCellType never gives null, so a type
    // removed in the meantime is not called through an old address.
    return GetCellType(static_cast<int>(type))->OnMessage(param);
}
