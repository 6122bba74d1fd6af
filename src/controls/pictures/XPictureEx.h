// A window that shows a picture file, stretched over its whole area.
//
//     CXPictureEx picture;
//     picture.Create(this, rect, id, WS_CHILD | WS_VISIBLE);
//     if (picture.Load("logo.png"))
//         picture.MoveWindow(CRect(corner, picture.GetReqSize()));
#pragma once

#include "controls/pictures/Picture.h"

class CXPictureEx : public CWnd
{
public:
    CXPictureEx();
    BOOL Create(CWnd* parent, const RECT& rect, UINT id, DWORD style);

    BOOL Load(const char* path); // FALSE: there is no picture now
    void UnLoad();
    void SetBkColor(COLORREF); // where the picture is transparent, and where there is none
    CSize GetReqSize() const { return {m_picture.GetWidth(), m_picture.GetHeight()}; } // 0, 0 without a picture

private:
    BOOL RegisterWindowClass();
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers it
    void OnDestroy();
    DECLARE_MESSAGE_MAP()

    CPicture m_picture;
    COLORREF m_back = RGB(255, 255, 255);
};
