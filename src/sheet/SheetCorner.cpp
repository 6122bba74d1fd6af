#include "sheet/SheetCorner.h"

#include "drawing/Selected.h"
#include "sheet/SheetCellArea.h"
#include "sheet/SheetControl.h"
#include "sheet/SheetState.h"
#include "windows/StillThere.h"

namespace {
constexpr int kGrab = 4; // pixels from the right and the lower edge, exclusive
}

BEGIN_MESSAGE_MAP(CUGCnrBtn, SheetPart)
    ON_WM_PAINT()
    ON_WM_SETCURSOR()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_RBUTTONDOWN()
    ON_WM_RBUTTONUP()
    ON_WM_CAPTURECHANGED()
END_MESSAGE_MAP()

CUGCnrBtn::CUGCnrBtn() : SheetPart(CornerSection) {}
CUGCnrBtn::~CUGCnrBtn() { DestroyWindow(); }

void CUGCnrBtn::Update()
{
    if (!m_hWnd)
        return;
    Invalidate();
    UpdateWindow();
}

void CUGCnrBtn::OnPaint()
{
    if (!m_sheet->m_paintMode) {
        ValidateRect(nullptr);
        return;
    }
    CPaintDC dc(this);
    const StillThere here(this);
    m_ctrl->OnScreenDCSetup(&dc, nullptr, CornerSection);
    if (!here)
        return;
    CUGCell cell;
    m_ctrl->GetCellIndirect(-1, -1, &cell);
    if (!here)
        return;
    const Selected font(&dc, m_sheet->m_defFont);
    CRect client;
    GetClientRect(client);
    m_ctrl->TypeOf(cell)->Draw(&dc, client, -1, -1, &cell, 0, 0);
}

BOOL CUGCnrBtn::OnSetCursor(CWnd*, UINT, UINT)
{
    SetCursor(m_edge == Edge::Right    ? m_sheet->m_WEResizeCursor
              : m_edge == Edge::Bottom ? m_sheet->m_NSResizeCursor
                                       : m_sheet->m_arrowCursor);
    return TRUE;
}

// --- sizing ---
CUGCnrBtn::Edge CUGCnrBtn::EdgeAt(CPoint point)
{
    if (m_sheet->m_userSizingMode <= 0)
        return Edge::None;
    const StillThere here(this);
    CRect client;
    GetClientRect(client);
    if (point.x > client.right - kGrab && m_ctrl->OnCanSizeSideHdg())
        return Edge::Right;
    if (here && point.y > client.bottom - kGrab && m_ctrl->OnCanSizeTopHdg())
        return Edge::Bottom;
    return Edge::None;
}

void CUGCnrBtn::OnMouseMove(UINT flags, CPoint point)
{
    SeeButtons(flags);
    if (m_isSizing) {
        Size(point);
        return;
    }
    if (flags & MK_LBUTTON)
        return;
    const StillThere here(this);
    const Edge edge = EdgeAt(point);
    if (!here)
        return;
    m_edge = edge;
    OnSetCursor(this, HTCLIENT, WM_MOUSEMOVE);
}

void CUGCnrBtn::Size(CPoint point)
{
    const StillThere here(this);
    const bool isWidth = m_edge == Edge::Right;
    int size = std::max<int>(0, isWidth ? point.x : point.y);
    if ((isWidth ? m_ctrl->OnSideHdgSizing(&size) : m_ctrl->OnTopHdgSizing(&size)) != 1 || !here)
        return;
    isWidth ? m_ctrl->SetSH_Width(size) : m_ctrl->SetTH_Height(size);
}

// --- clicks ---
void CUGCnrBtn::OnLButtonDown(UINT, CPoint point)
{
    BeginPress(MK_LBUTTON);
    const StillThere here(this);
    m_ctrl->CellArea().SetFocus();
    if (!here)
        return;
    m_isSizing = m_edge != Edge::None && m_sheet->m_userSizingMode > 0;
    if (m_isSizing)
        SetCapture();
    m_ctrl->OnCB_LClicked(1, &m_sheet->m_cornerRect, &point, m_isSizing);
}

void CUGCnrBtn::OnLButtonUp(UINT, CPoint point)
{
    if (!EndPress(MK_LBUTTON))
        return;
    const StillThere here(this);
    const bool wasSizing = std::exchange(m_isSizing, false);
    if (wasSizing) {
        if (GetCapture() == this)
            ReleaseCapture();
        if (m_edge == Edge::Right)
            m_ctrl->OnSideHdgSized(&m_sheet->m_sideWidth);
        else
            m_ctrl->OnTopHdgSized(&m_sheet->m_topHeight);
    }
    if (here)
        m_ctrl->OnCB_LClicked(0, &m_sheet->m_cornerRect, &point, wasSizing);
}

void CUGCnrBtn::OnCaptureChanged(CWnd* next)
{
    SheetPart::OnCaptureChanged(next);
    m_isSizing = false;
}

void CUGCnrBtn::OnLButtonDblClk(UINT, CPoint point)
{
    BeginPress(MK_LBUTTON);
    m_ctrl->OnCB_DClicked(&m_sheet->m_cornerRect, &point, 0);
}

void CUGCnrBtn::OnRButtonDown(UINT, CPoint point)
{
    BeginPress(MK_RBUTTON);
    const StillThere here(this);
    m_ctrl->OnCB_RClicked(1, &m_sheet->m_cornerRect, &point, 0);
    if (!here || !m_sheet->m_enableMenu)
        return;
    ClientToScreen(&point);
    m_ctrl->StartMenu(-1, -1, &point, CornerSection);
}

void CUGCnrBtn::OnRButtonUp(UINT, CPoint point)
{
    if (EndPress(MK_RBUTTON))
        m_ctrl->OnCB_RClicked(0, &m_sheet->m_cornerRect, &point, 0);
}
