// The list's life, its looks, and the heads and records that it keeps.

#include "reports/VList.h"

#include "grid/GridCustomScrollFrame.h"
#include "grid/RecordGrids.h"
#include "reports/VListParts.h"
#include "windows/WindowHelpers.h"

static constexpr UINT kImages = 5033;

BEGIN_MESSAGE_MAP(VList, CGridCtrl)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_RBUTTONDOWN()
    ON_WM_RBUTTONUP()
    ON_WM_MOUSEMOVE()
    ON_WM_CAPTURECHANGED()
    ON_MESSAGE(kRenewSummaries, OnRenewSummaries)
END_MESSAGE_MAP()

VList::VList(int rows, int cols, int fixedRows, int fixedCols, int wrapLength, int horizontal)
    : CGridCtrl(rows, cols, fixedRows, fixedCols), m_wrapLength(wrapLength), m_horizontal(horizontal)
{
}

// Done here because after this destructor the message map and members of VList are gone, and
// OnDestroy could no longer run.
VList::~VList() { EndWindow(*this); }

int VList::OnCreate(LPCREATESTRUCT create)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    CBitmap pictures;
    // A missing bitmap is no failure; the window is created without the pictures.
    if (pictures.LoadBitmap(kImages)) {
        m_images.Create(14, 14, ILC_COLOR24 | ILC_MASK, 0, 1);
        // White becomes the transparent colour of the pictures.
        m_images.Add(&pictures, RGB(255, 255, 255));
    }
    if (CGridCtrl::OnCreate(create) == -1)
        return -1;

    SetImageList(&m_images);
    SetHeaderSort(TRUE);
    AutoSize(0);
    SetGridBkColor(0xFFFFFF);
    SetGridLineColor(0xFFFFFF);
    SetAlternationNoFixedCellClr(0xF7F3F7, 0xFFFFFF);
    SetTextColor(0);
    SetFixedTextColor(0);
    SetTrackFocusCell(FALSE);
    SetFrameFocusCell(FALSE);
    SetListMode(TRUE);
    SetEditable(FALSE);
    SetFixedColumnSelection(FALSE);
    SetFlateHead(TRUE);
    SetRowResize(FALSE);
    SetArrowDisplayRow(0);
    SetSelectedNoChangeTextClr(FALSE);
    SetIndependentTitleTip(TRUE);
    // A COLORREF reads blue, green, red: 0x0000FF is pure red, and 0xA9FF5B below has red 0x5B,
    // green 0xFF and blue 0xA9.
    SetArrowColor(0x0000FF);
    SetFixedRowBkColor(0xA9FF5B);
    SetFixedColBkColor(0xD6FFB0);
    DisableSelectFixedColumn();
    // Read before the table is laid out anew, which may drop the summary lines and the pending
    // renewal.
    const bool isSummedUp = !m_summaryLines.empty() || m_renewal != Renewal::None;
    EmptyLayout();
    if (!m_heads.empty()) // in a new window
        ShowAll();
    if (isSummedUp)
        AddSumary();

    constexpr DWORD style = WS_CHILD | WS_VISIBLE | SS_CENTER | SS_CENTERIMAGE;
    // The label stays hidden until a head is dragged. If it cannot be created, the list still is.
    if (m_dragImage.Create("", style, CRect(0, 0, 0, 0), this, 65535))
        m_dragImage.ShowWindow(SW_HIDE);
    return 0;
}

// Heads and cells are kept, so OnCreate can show them again in a new window.
void VList::OnDestroy()
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    m_dragging = false;
    // The grid was given a pointer to m_images, so it has to let go before the images are deleted.
    SetImageList(nullptr);
    m_images.DeleteImageList();
    m_dragImage.DestroyWindow();
    m_dragFont.DeleteObject();
    CGridCtrl::OnDestroy();
}

// --- looks ---

void VList::SetSelBKColor(COLORREF colour)
{
    // Reaches the cells of records and of fixed columns; those of fixed rows keep their colour.
    for (const BOOL fixedCol : {FALSE, TRUE})
        GetDefaultCell(FALSE, fixedCol)->SetSelBkClr(colour);
}

void VList::SetTextFont(const LOGFONT* font)
{
    if (font)
        GetDefaultCell(FALSE, FALSE)->SetFont(font);
}

void VList::SetTextFont(CFont* font)
{
    LOGFONT look;
    // Without a font, or when it cannot be read, the present one stays.
    if (font && font->GetLogFont(&look))
        SetTextFont(&look);
}

void VList::SetFixedTextFont(CString face, UINT height, bool bold)
{
    // Face and height are kept for the fonts that ListFont builds later; the weight goes into the
    // default cell alone.
    m_face = face;
    m_fontHeight = height;
    const LOGFONT font = ListFont(bold ? FW_BOLD : FW_NORMAL);
    GetDefaultCell(FALSE, TRUE)->SetFont(&font);
}

LOGFONT VList::ListFont(int weight, bool underline) const { return GridFont(m_face, m_fontHeight, weight, underline); }

// --- heads and records ---

int VList::GetHeadData(sg_head& head, int col) const
{
    const auto found = m_heads.find(col);
    // Hosts can edit the map and leave gaps: with keys 0, 1 and 5 the count is 3, so column 5 is
    // refused though it is there. The caller's head stays untouched then.
    if (col >= GetHeadCount() || found == m_heads.end())
        return 0;
    head = found->second;
    return 1;
}

template <size_t N> static int FindHead(const VList::Heads& heads, char (sg_head::*field)[N], const CString& text)
{
    // The map runs in column order, so among equal texts the leftmost column wins.
    for (const auto& [col, head] : heads)
        if (FieldText(head.*field) == text)
            return col;
    return -1;
}

int VList::GetHeadPosByTitle(const CString& title) const { return FindHead(m_heads, &sg_head::title, title); }

int VList::GetHeadPosByName(const CString& name) const { return FindHead(m_heads, &sg_head::name, name); }

int VList::GetCellData(sg_cell& cell, int col, int row) const
{
    // Uses find rather than the index operator, so asking for a cell does not create an empty one.
    const auto cells = m_cells.find(col);
    if (cells == m_cells.end())
        return 0;
    const auto found = cells->second.find(row);
    if (found == cells->second.end())
        return 0;
    cell = found->second;
    return 1;
}

CString VList::GetListData(int col, int row)
{
    const int line = m_headLines + row;
    if (line >= LineCount() - std::ssize(m_summaryLines))
        RenewSummaries();
    return m_horizontal ? GetItemText(line, col) : GetItemText(col, line);
}

void VList::Clean()
{
    // Holds back painting until the function returns, so the half-emptied table is not seen.
    const Still still(*this);
    m_heads.clear();
    m_cells.clear();
    m_summaries = {};
    m_headLines = 1;
    m_lastRecord = -1;
    // This wish is reset too, so a host has to call SetFixFirstCol again; direction, wrap length
    // and fonts stay.
    m_fixFirst = 0;
    if (m_dragging)
        EndDrag();
    DropLines();
    SetRowCount(1);
    SetColumnCount(1);
}

// --- for hosts without the framework's classes ---

CGridCtrl* CreateGridInFrame(CWnd* messageWindow, IGridCustomScrollFrame* instance, int listSetting, const RECT& rect,
                             DWORD style, UINT id)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    // listSetting is passed as the wrap length; heads stand on top by default.
    auto list = new VList(0, 0, 0, 0, listSetting);
    // For null or another kind of frame the list comes back without a window.
    if (auto frame = dynamic_cast<GridCustomScrollFrame*>(instance)) {
        // Message window and frame are set before Create, so they are in place while the window is
        // being made.
        list->SetMsgWnd(messageWindow);
        frame->SetChildGridCtrl(list);
        list->Create(rect, frame, id, style);
    }
    return list;
}
