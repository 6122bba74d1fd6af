// The palette that a colour picker opens: 40 colours, a box for the automatic colour above them and one for any other
// below. It holds the mouse, tells the picker of each step (PICKER_SELCHANGE, PICKER_SELENDOK, PICKER_SELENDCANCEL with
// the colour in wParam), and deletes itself once that has an end.
#pragma once

#include "windows/CapturingPopup.h"

class AFX_EXT_CLASS CColourPopup : public CapturingPopup
{
public:
    CColourPopup();
    // Opens it at once. Where that fails, the object has no window and stays the caller's.
    CColourPopup(CPoint at, COLORREF, CWnd* parent, LPCSTR defaultText, LPCSTR customText);
    BOOL Create(CPoint at, COLORREF, CWnd* parent, LPCSTR defaultText, LPCSTR customText); // on the screen
    void Initialise();
    BOOL PreTranslateMessage(MSG*) override;

protected:
    enum Cell { NoCell = -1, CustomBox = -2, DefaultBox = -3 }; // from 0: the colours, a row after the other
    static constexpr int kColumns = 8;
    static COLORREF GetColour(int colour);
    static LPCSTR GetColourName(int colour);
    int GetIndex(int row, int column) const; // a box stands in a row and a column of its own number
    int GetRow(int cell) const;
    int GetColumn(int cell) const;
    int FindCellFromColour(COLORREF) const;
    BOOL GetCellRect(int cell, LPRECT) const;

    void SetWindowSize();
    void CreateToolTips();
    void ChangeSelection(int cell);
    void EndSelection(UINT message);
    void DrawCell(CDC*, int cell);
    void OnMouseTaken() override {} // it stays open, and takes the mouse back when it hears of it again
    void OnPageHidden() override;

    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers all
    void OnMouseMove(UINT keys, CPoint);
    void OnLButtonUp(UINT keys, CPoint);
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    void OnKillFocus(CWnd*);
    void OnActivateApp(BOOL active, DWORD thread);
    BOOL OnNcActivate(BOOL active);
    DECLARE_MESSAGE_MAP()

private:
    bool HasCell(int cell) const;
    int CellAt(CPoint) const;
    int Neighbour(UINT key) const;
    CSize TextSize();
    void Repaint(int cell);
    void Tell(UINT message, COLORREF) const;
    void DrawColour(CDC*, int cell, CRect);
    void DrawBox(CDC*, int cell, CRect);
    void DrawChoice(CDC*, int cell, CRect);
    bool AskForColour(); // false: the person thought better of it, or closed all

    HWND m_picker = nullptr;
    CString m_defaultText, m_customText;
    CRect m_defaultRect {0, 0, 0, 0}, m_customRect {0, 0, 0, 0}; // of the boxes
    int m_margin = 0, m_boxSize = 0;
    int m_current = NoCell, m_chosen = NoCell; // under the pointer; of the colour that the palette opened with
    COLORREF m_initial = 0, m_colour = 0;
    bool m_asking = false; // in the system's dialog
    CFont m_font;
    CToolTipCtrl m_toolTip;
};
