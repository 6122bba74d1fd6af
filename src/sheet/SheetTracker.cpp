/*
 * Creates its window on the first ShowAt and only moves it on later ones; Hide destroys it, so the
 * next ShowAt creates it anew.
 */
#include "sheet/SheetTracker.h"

BEGIN_MESSAGE_MAP(SheetTracker, CWnd)
    ON_WM_PAINT()
END_MESSAGE_MAP()

void SheetTracker::ShowAt(CWnd& cells, const CRect& rect)
{
    if (m_hWnd)
        MoveWindow(rect);
    else
        Create(nullptr, "", WS_CHILD | WS_VISIBLE, rect, &cells, 0);
    UpdateWindow();
}

void SheetTracker::OnPaint()
{
    CPaintDC dc(this);
    CRect client;
    GetClientRect(client);
    dc.FillSolidRect(client, RGB(255, 255, 255));
    dc.DrawFocusRect(client);
}
