// A line of text beside an extended grid's scroll bar while its thumb is dragged. It floats above all windows, takes no
// focus and stays inside the grid's client area, in whose points it is placed.
#pragma once

#include "ZAMCommon.h"

class CUGCtrl;

class AFX_EXT_CLASS CUGHint : public CWnd
{
public:
    CUGHint();
    ~CUGHint() override;
    using CWnd::Create;
    int Create(CWnd* parent, HBRUSH background); // hidden; null: the colour of tips; answers 1 when it is there

    int SetFont(CFont*);           // stays the caller's
    void LetGo(const CFont*);      // about to be deleted
    int SetWindowAlign(int flags); // 4 centred on x, 2 left of it; 0x20 centred on y, 0x10 above it
    int SetTextAlign(int align);
    int SetTextColor(COLORREF);
    int SetBackColor(COLORREF);
    int SetText(LPCSTR, int update);
    int MoveHintWindow(int x, int y, int width); // at least that wide
    int Hide();
    int Show();

    CUGCtrl* m_ctrl = nullptr; // the grid's to set

protected:
    void OnPaint();
    DECLARE_MESSAGE_MAP()

private:
    CSize TextSize(const CString&);

    CString m_text;
    COLORREF m_textColor = 0, m_backColor = 0xE0FFFF;
    int m_windowAlign = 1, m_textAlign = 1;
    CFont* m_font = nullptr;
    int m_textHeight = 0;
};
