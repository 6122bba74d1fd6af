// The document in its window: sizes, coordinates, painting, and the window's making and ending.
#include "scrolling/ScrollWnd.h"

#include "windows/StillThere.h"
#include "windows/WindowClass.h"
#include "drawing/Selected.h"

#include "afxext.h"

static const char kClassName[] = "ZAMScroll";
const SIZE CScrollWnd::sizeDefault = {0, 0};

BEGIN_MESSAGE_MAP(CScrollWnd, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_HSCROLL()
    ON_WM_VSCROLL()
    ON_WM_MOUSEWHEEL()
    ON_WM_PAINT()
END_MESSAGE_MAP()

CScrollWnd::CScrollWnd() { RegisterWindowClass(); }
CScrollWnd::~CScrollWnd() = default;

bool CScrollWnd::RegisterWindowClass() { return RegisterControlClass(kClassName); }

BOOL CScrollWnd::Create(CWnd* parent, const RECT& rect, DWORD style, UINT id)
{
    return CWnd::Create(kClassName, "", style, rect, parent, id);
}

BOOL CScrollWnd::PreCreateWindow(CREATESTRUCT& create) { return CWnd::PreCreateWindow(create) != FALSE; }

int CScrollWnd::OnCreate(LPCREATESTRUCT create)
{
    const int result = CWnd::OnCreate(create);
    OnInitialUpdate();
    m_skin.Attach(m_hWnd);
    return result;
}

void CScrollWnd::OnDestroy()
{
    CWnd::OnDestroy();
    m_skin.Detach();
}

// --- coordinates ---

// A screen context that knows how many pixels a unit of the map mode takes.
template <class Convert> static void OnScreen(int mapMode, Convert convert)
{
    if (mapMode == MM_TEXT)
        return;
    CWindowDC screen(CWnd::GetDesktopWindow());
    screen.SetMapMode(mapMode);
    convert(screen);
}

static CSize ToPixels(int mapMode, CSize size)
{
    OnScreen(mapMode, [&](CDC& screen) { screen.LPtoDP(&size); });
    return CSize(size.cx, abs(size.cy));
}

void CScrollWnd::SetScrollSizes(int mapMode, SIZE total, const SIZE& page, const SIZE& line)
{
    const bool newMode = mapMode != m_mapMode;
    m_mapMode = mapMode;
    m_totalLogical = total;
    m_totalDevice = ToPixels(mapMode, total);
    m_pageDevice = ToPixels(mapMode, page);
    m_lineDevice = ToPixels(mapMode, line);
    const auto orTenthOf = [](LONG& step, LONG whole) {
        if (!step)
            step = whole / 10;
    };
    orTenthOf(m_pageDevice.cx, m_totalDevice.cx);
    orTenthOf(m_pageDevice.cy, m_totalDevice.cy);
    orTenthOf(m_lineDevice.cx, m_pageDevice.cx);
    orTenthOf(m_lineDevice.cy, m_pageDevice.cy);
    if (!m_hWnd)
        return;
    const StillThere here(this);
    UpdateBars();
    if (here && newMode)
        Invalidate();
}

void CScrollWnd::SetScaleToFitSize(SIZE total)
{
    m_mapMode = kScaleToFit;
    m_totalLogical = total;
    if (!m_hWnd)
        return;
    const StillThere here(this);
    if (GetStyle() & (WS_HSCROLL | WS_VSCROLL)) {
        SetScrollPos(SB_HORZ, 0);
        SetScrollPos(SB_VERT, 0);
        EnableScrollBarCtrl(SB_BOTH, FALSE);
    }
    if (!here)
        return;
    CRect client;
    GetClientRect(client);
    m_totalDevice = client.Size();
    UpdateBars();
    if (here)
        Invalidate();
}

void CScrollWnd::GetDeviceScrollSizes(int& mapMode, SIZE& total, SIZE& page, SIZE& line) const
{
    mapMode = m_mapMode;
    total = m_totalDevice;
    page = m_pageDevice;
    line = m_lineDevice;
}

CPoint CScrollWnd::GetDeviceScrollPosition() const { return CPoint(GetScrollPos(SB_HORZ), GetScrollPos(SB_VERT)); }

CPoint CScrollWnd::GetScrollPosition() const
{
    if (m_mapMode == kScaleToFit)
        return CPoint(0, 0);
    CPoint position = GetDeviceScrollPosition();
    OnScreen(m_mapMode, [&](CDC& screen) { screen.DPtoLP(&position); });
    return position;
}

void CScrollWnd::ClientToDocument(CPoint& p) const
{
    p.Offset(GetDeviceScrollPosition());
    OnScreen(m_mapMode, [&](CDC& screen) { screen.DPtoLP(&p); });
}

void CScrollWnd::DocumentToClient(CPoint& p) const
{
    OnScreen(m_mapMode, [&](CDC& screen) { screen.LPtoDP(&p); });
    const CPoint scrolled = GetDeviceScrollPosition();
    p.Offset(-scrolled.x, -scrolled.y);
}

void CScrollWnd::ScrollToPosition(POINT p)
{
    OnScreen(m_mapMode, [&](CDC& screen) { screen.LPtoDP(&p); });
    ScrollToDevicePosition(CPoint(Within(SB_HORZ, p.x), Within(SB_VERT, p.y)));
}

// --- painting ---

void CScrollWnd::OnPrepareDC(CDC* dc, CPrintInfo*)
{
    if (m_mapMode == kScaleToFit) {
        dc->SetMapMode(MM_ANISOTROPIC);
        dc->SetWindowExt(m_totalLogical);
        dc->SetViewportExt(m_totalDevice);
    } else {
        dc->SetMapMode(m_mapMode);
    }
    const CPoint scrolled = dc->IsPrinting() ? CPoint(0, 0) : GetDeviceScrollPosition();
    dc->SetViewportOrg(-scrolled.x, -scrolled.y);
}

// The picture is as large as the window, but only what has to be painted is drawn.
void CScrollWnd::OnPaint()
{
    const StillThere here(this);
    CPaintDC paint(this); // asks for the background, and for the bars' colours
    const CRect dirty = paint.m_ps.rcPaint;
    if (!here || dirty.IsRectEmpty())
        return;
    CRect client;
    GetClientRect(client);
    CBitmap picture;
    picture.CreateCompatibleBitmap(&paint, client.Width(), client.Height());
    PictureDC memory(&paint, picture);
    memory.IntersectClipRect(dirty);
    memory.PatBlt(0, 0, client.Width(), client.Height(), WHITENESS);

    const int saved = memory.SaveDC();
    OnPrepareDC(&memory);
    OnDraw(&memory);
    memory.RestoreDC(saved);

    paint.BitBlt(dirty.left, dirty.top, dirty.Width(), dirty.Height(), &memory, dirty.left, dirty.top, SRCCOPY);
}

void CScrollWnd::FillOutsideRect(CDC* dc, CBrush* brush)
{
    CRect client;
    GetClientRect(client);
    const CRect right(m_totalDevice.cx, 0, client.right, client.bottom);
    const CRect below(0, m_totalDevice.cy, m_totalDevice.cx, client.bottom);
    for (const CRect& rect : {right, below})
        if (!rect.IsRectEmpty())
            dc->FillRect(rect, brush);
}
