/*
 * Paints a scale of inches or centimetres with its tab stops, and passes the mouse on to the
 * parent. A picture is built from back to front: white ground, marks and numbers, then the frame
 * over whatever stuck out, and the tab stops last. The scale is placed by the scroll position that
 * the parent gives at painting time, so a scrolled text shows here after a redraw. Both kinds of
 * message to the parent are sent and waited for, and its handler may end this window meanwhile;
 * StillThere tells whether members may still be touched.
 */
#include "controls/richedit/RichEditRuler.h"

#include "RegisteredMessages.h"
#include "drawing/MemDC.h"
#include "drawing/Selected.h"
#include "drawing/SystemFrames.h"
#include "windows/StillThere.h"

BEGIN_MESSAGE_MAP(CRRECRuler, CWnd)
    ON_WM_PAINT()
    ON_WM_SIZE()
    ON_WM_ERASEBKGND()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONUP()
    ON_WM_CAPTURECHANGED()
END_MESSAGE_MAP()

CRRECRuler::~CRRECRuler() = default;

BOOL CRRECRuler::Create(const CRect& rect, CWnd* parent, UINT id)
{
    if (!CWnd::Create(nullptr, nullptr, WS_CHILD | WS_VISIBLE, rect, parent, id))
        return FALSE;
    // Until this is read the steps of the scale come out as 0, and DrawMarks and DrawNumbers draw
    // nothing.
    m_pixelsPerInch = CClientDC(this).GetDeviceCaps(LOGPIXELSX);
    return TRUE;
}

void CRRECRuler::Redraw()
{
    // RDW_UPDATENOW paints before the call returns, so a setter already makes the parent answer
    // for its scroll position. Without a window the new value waits for the first paint.
    if (m_hWnd)
        RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_UPDATENOW);
}

void CRRECRuler::SetMode(int mode)
{
    m_mode = mode;
    Redraw();
}

void CRRECRuler::SetMargin(int pixels)
{
    m_margin = pixels;
    Redraw();
}

void CRRECRuler::SetTabStops(const CDWordArray& pixels) { m_tabStops.Copy(pixels); }

// --- the picture ---

void CRRECRuler::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    Invalidate(FALSE); // its right edge moves
}

// The white field. With a margin of 10, a client area of 400 by 26 gives 8 to 397 across and 3 to
// 21 down.
CRect CRRECRuler::ScaleRect() const
{
    CRect client;
    GetClientRect(client);
    return {m_margin - 2, client.top + 3, client.right - 3, client.bottom - 5};
}

void CRRECRuler::OnPaint()
{
    // Asked before CPaintDC exists: if the parent ends the window while it answers, nothing of it
    // may be used any more.
    const StillThere here(this);
    const int scrolled = static_cast<int>(GetParent()->SendMessage(RULER_GET_SCROLL_POS));
    if (!here)
        return;
    CPaintDC paint(this);
    CRect client;
    GetClientRect(client);
    CMemDC dc(&paint, &client, FALSE);
    dc.FillSolidRect(client, RGB(255, 255, 255));
    const Selected pen(dc.m_hDC, GetStockObject(BLACK_PEN)), font(dc.m_hDC, GetStockObject(DEFAULT_GUI_FONT));

    const CRect rect = ScaleRect();
    // A margin of 10 with 50 pixels scrolled starts the scale at -40; the marks left of the field
    // are drawn too and covered later.
    const Scale scale {m_margin - scrolled, client.right - m_margin, rect.top + rect.Height() / 2};
    // Rounds to whole pixels: at 96 to the inch an eighth is 12, and a centimetre 38 instead of
    // 37.8. The steps add this up, so ten centimetres take 380 pixels, not 378.
    const auto part = [this](double ofAnInch) { return static_cast<int>(m_pixelsPerInch * ofAnInch + 0.5); };
    if (m_mode == Inches) {
        DrawMarks(&dc, scale, part(1 / 8.), 1, 1);
        DrawMarks(&dc, scale, part(1 / 4.), 3, 3);
        DrawNumbers(&dc, scale, m_pixelsPerInch);
    } else {
        const int centimetre = part(1 / 2.54);
        DrawMarks(&dc, scale, centimetre / 2, 1, 2);
        DrawNumbers(&dc, scale, centimetre);
    }
    DrawFrame(&dc);
    DrawTabStops(&dc, scale.start);
}

// The beginning of the scale gets no mark. A step of 0 would loop without end, hence the test.
// LineTo leaves out its last point, so 3 above and 3 below make 6 pixels.
void CRRECRuler::DrawMarks(CDC* dc, const Scale& scale, int step, int above, int below) const
{
    for (int x = scale.start + step; step > 0 && x < scale.end; x += step) {
        dc->MoveTo(x, scale.middle - above);
        dc->LineTo(x, scale.middle + below);
    }
}

void CRRECRuler::DrawNumbers(CDC* dc, const Scale& scale, int step) const
{
    const CRect rect = ScaleRect();
    const int half = rect.Height() / 2;
    dc->SetBkColor(RGB(255, 255, 255));
    for (int x = scale.start + step, n = 1; step > 0 && x < scale.end; x += step, ++n) {
        CString number;
        number.Format("%i", n);
        dc->DrawText(number, CRect(x - half, rect.top + 2, x + half, rect.bottom - 2),
                     DT_CENTER | DT_VCENTER | DT_SINGLELINE);
    }
}

// Covers what the scale drew outside of its place.
void CRRECRuler::DrawFrame(CDC* dc) const
{
    const CRect rect = ScaleRect();
    CRect client;
    GetClientRect(client);
    for (const CRect& strip : {CRect(client.left, client.top, rect.left, client.bottom),
                               CRect(rect.right, client.top, client.right, client.bottom),
                               CRect(client.left, client.top, client.right, rect.top),
                               CRect(client.left, rect.bottom, client.right, client.bottom)})
        dc->FillRect(strip, GetSysBrushBtnFace());
    DrawSunkenEdge(dc, rect);
    const Selected light(dc, GetSysPenBtnHighlight());
    dc->MoveTo(client.left + 1, client.top);
    dc->LineTo(client.right - 1, client.top);
}

// Each one a bar on a stem.
void CRRECRuler::DrawTabStops(CDC* dc, int start) const
{
    const CRect rect = ScaleRect();
    const int top = rect.top + rect.Height() / 2 + 5;
    for (int i = 0; i < m_tabStops.GetSize(); ++i) {
        // The left end of a bar 6 wide: a stop at 100 with the scale starting at -40 gives 58, so
        // that the stem covers 60 and 61.
        const int x = start + static_cast<int>(m_tabStops[i]) - 2;
        // The frame is already drawn and would not hide a stop outside the field.
        if (x <= rect.left || x + 3 >= rect.right)
            continue;
        dc->FillSolidRect(CRect(x, top, x + 6, top + 2), 0);
        dc->FillSolidRect(CRect(x + 2, top + 2, x + 4, top + 5), 0);
    }
}

// --- the mouse ---

bool CRRECRuler::Tell(Track what, CPoint point)
{
    // The point goes by address, which holds only as long as SendMessage runs; a posted message
    // would find it gone.
    const StillThere here(this);
    m_pointer = point;
    GetParent()->SendMessage(RULER_TRACK, what, reinterpret_cast<LPARAM>(&point));
    return bool(here);
}

void CRRECRuler::OnLButtonDown(UINT keys, CPoint point)
{
    // With the capture, moves and the release still come here when a drag leaves the ruler.
    SetCapture();
    m_isPressed = true;
    if (Tell(Pressed, point))
        CWnd::OnLButtonDown(keys, point);
}

void CRRECRuler::OnMouseMove(UINT keys, CPoint point)
{
    if (Tell(Moved, point))
        CWnd::OnMouseMove(keys, point);
}

void CRRECRuler::OnLButtonUp(UINT keys, CPoint point)
{
    // Cleared first, because ReleaseCapture sends WM_CAPTURECHANGED at once, and OnCaptureChanged
    // would tell the parent LetGo a second time.
    m_isPressed = false;
    ReleaseCapture();
    if (Tell(LetGo, point))
        CWnd::OnLButtonUp(keys, point);
}

// Somebody took the mouse away: as if it had been let go.
void CRRECRuler::OnCaptureChanged(CWnd*)
{
    if (std::exchange(m_isPressed, false))
        Tell(LetGo, m_pointer);
}
