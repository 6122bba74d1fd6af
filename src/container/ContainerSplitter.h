// The bar that divides a page into an upper and a lower part. Dragging it moves, stretches or cuts the windows that the
// host named, and takes the page's own regions and texts below it along.
#pragma once

#include "ZAMCommon.h"

class ContainerCore;

class CContainerSplitter : public CWnd
{
public:
    explicit CContainerSplitter(ContainerCore&);
    BOOL Create(CWnd* parent, const RECT& rect, UINT id, DWORD style);
    void SetNotifyMsg(UINT message) { m_nNotifyMsg = message; } // sent to the container after each move
    // What a window does when the division moves: 0 and 2 it moves along, 1 its bottom edge follows, 3 its top edge.
    void AddDragWnd(int id, int mode) { m_mapDragWnd[id] = mode; }
    void ForgetDragWnd(int id) { m_mapDragWnd.erase(id); }
    void SetSplitterPos(int pos, bool apply); // in the document; apply: to the windows too, unless one has no room
    void Reset();                             // no position, no windows
    bool IsDragging() const { return m_bDragging; }

protected:
    int OnCreate(LPCREATESTRUCT);
    void OnPaint();
    BOOL OnSetCursor(CWnd*, UINT, UINT);
    void OnLButtonDown(UINT, CPoint);
    void OnLButtonUp(UINT, CPoint);
    void OnLButtonDblClk(UINT, CPoint);
    void OnMouseMove(UINT, CPoint);
    void OnCaptureChanged(CWnd*);
    DECLARE_MESSAGE_MAP()

private:
    static constexpr int kWidth = 300, kHeight = 5, kUnset = -1;
    int ClientY() const; // of the division, in the container
    int ContainerWidth() const;
    CRect BarRect() const; // empty above the visible part
    CRect Moved(const CRect& window, int mode, int by) const;
    bool HasRoom(int by) const;
    void MoveWindows(int by, std::vector<CRect>& painted);
    void RepaintContainer();
    CRect DragLineRect() const;
    void InvertDragLine(); // drawn twice, it is gone
    void HideDragLine();
    int Dragged(int mouseY) const; // how far the division goes with the mouse
    void MoveDragLine(int mouseY);
    void EndDrag();

    ContainerCore& m_container;
    UINT m_nNotifyMsg = 0;
    std::map<int, int> m_mapDragWnd;
    bool m_bDragging = false, m_bMoved = false;
    bool m_lineShown = false;
    int m_nPos = kUnset;
    int m_nDragLineY = kUnset; // in the container's client area
    CBitmap m_bmpBar;
};
