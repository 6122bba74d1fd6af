// An industry in the middle of its chain: up to eight that supply it at the left, up to eight that it supplies at the
// right. A click on a box tells which one it was.
//
//     stream.SetMessageHandle(m_hWnd, kChosen);
//     stream.SetCurHyInfo("汽车", 1);
//     stream.SetUpStreamNum(2);
//     stream.AddUpStreamInfo("钢铁", 2);
//     stream.RedrawInfo(TRUE); // no addition shows itself
#pragma once

#include "ZAMCommon.h"

#include <optional>

class AFX_EXT_CLASS CUpDownStreamCtrl : public CWnd
{
    DECLARE_DYNAMIC(CUpDownStreamCtrl)
public:
    CUpDownStreamCtrl();
    BOOL Create(CWnd* parent, const RECT& rect, UINT id, DWORD style);
    CSize GetWndSize() const { return m_size; } // of the whole picture, once the window is there
    // Gets (this window, the box's value) for each box under a click.
    void SetMessageHandle(HWND window, UINT message) { m_listener = window, m_message = message; }

    // Boxes with a name that is already shown do not appear. Those at the sides need a slot each, and can be pointed
    // at once they were painted.
    void SetCurHyInfo(std::string name, long value);
    void SetUpStreamNum(int slots) { Empty(m_up, slots); } // the boxes of that side go
    void SetDownStreamNum(int slots) { Empty(m_down, slots); }
    void AddUpStreamInfo(std::string name, long value) { Add(m_up, name, value, int(m_up.boxes.size())); }
    void AddDownStreamInfo(std::string name, long value) { Add(m_down, name, value, int(m_down.boxes.size())); }
    void SetUpStreamInfo(const std::map<std::string, long>& infos) { AddAll(m_up, infos); } // from the first slot on
    void SetDownStreamInfo(const std::map<std::string, long>& infos) { AddAll(m_down, infos); }
    void ClearAllInfo();                           // the slots too
    const std::string* FindName(long value) const; // null: no box with that value was painted, or it has gone
    void RedrawInfo(BOOL erase) { Invalidate(erase); }

protected:
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT, int, int);
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers the picture
    void OnMouseMove(UINT, CPoint);
    LRESULT OnMouseLeave(WPARAM, LPARAM);
    void OnLButtonDown(UINT, CPoint);
    BOOL OnSetCursor(CWnd*, UINT, UINT);
    DECLARE_MESSAGE_MAP()

private:
    struct Box
    {
        std::string name;
        CRect place;
        long value;
        std::shared_ptr<CBitmap> normal, hot; // with the name on it
    };
    struct Side
    {
        const int left;
        int slots = 0;
        std::vector<Box> boxes;
    };

    void Empty(Side&, int slots);
    void Add(Side&, const std::string& name, long value, int slot);
    void AddAll(Side&, const std::map<std::string, long>&);
    Box MakeBox(const std::string& name, long value, const CRect& place);
    std::shared_ptr<CBitmap> MakeFace(const std::string& name, const CRect& place, UINT picture);
    void JoinBoxes();
    const Box* BoxAt(CPoint) const;
    const Box* HotBox() const; // under the pointer
    void PointTo(std::optional<CPoint>);

    Side m_up {0}, m_down {584};
    std::vector<Box> m_shown;        // by their names
    bool m_isChanged = false;        // since the last paint
    std::optional<CPoint> m_pointer; // while it is here
    CBitmap m_background;
    CSize m_size {0, 0};
    CFont m_sideFont, m_centreFont;
    HWND m_listener = nullptr;
    UINT m_message = 0;
};
