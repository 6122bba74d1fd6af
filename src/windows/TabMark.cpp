#include "windows/TabMark.h"

#include "windows/WindowHelpers.h"

constexpr int kWidth = 2;
constexpr COLORREF kColour = RGB(64, 128, 214);

TabMark::TabMark(const CWnd& page, std::function<CPoint()> scrolled) : m_page(page), m_scrolled(std::move(scrolled)) {}

void TabMark::Put(HWND window)
{
    m_window = window;
    if (window)
        ActivityHook::Add(this, m_page.m_hWnd);
    Update();
}

CRect TabMark::Place() const
{
    CRect place(0, 0, 0, 0);
    if (!::IsWindowVisible(m_window) || !HoldsFocus(m_window))
        return place;
    ::GetWindowRect(m_window, place);
    m_page.ScreenToClient(place);
    place.InflateRect(kWidth, kWidth);
    return place;
}

void TabMark::Update()
{
    if (!m_window && m_frame.IsRectEmpty())
        return;
    const CPoint scrolled = m_scrolled();
    CRect place = Place();
    if (!place.IsRectEmpty())
        place += scrolled;
    if (place == m_frame)
        return;
    Repaint(std::exchange(m_frame, place) - scrolled);
    Repaint(place - scrolled);
}

void TabMark::Repaint(CRect r) const
{
    if (r.IsRectEmpty())
        return;
    for (const CRect& side :
         {CRect(r.left, r.top, r.right, r.top + kWidth), CRect(r.left, r.bottom - kWidth, r.right, r.bottom),
          CRect(r.left, r.top, r.left + kWidth, r.bottom), CRect(r.right - kWidth, r.top, r.right, r.bottom)})
        ::InvalidateRect(m_page.m_hWnd, side, TRUE);
}

void TabMark::Draw(CDC* dc) const
{
    if (m_frame.IsRectEmpty())
        return;
    CRect frame = m_frame;
    CBrush brush(kColour);
    for (int i = 0; i < kWidth; ++i, frame.DeflateRect(1, 1))
        dc->FrameRect(frame, &brush);
}
