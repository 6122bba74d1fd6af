// A cell with a note, its label text: a red corner shows it, and while the pointer is over the cell the note stands
// beside it.
#pragma once

#include "sheet/SheetCellType.h"

// The note: as large as its text.
class AFX_EXT_CLASS CUGNoteTypeEWnd : public CEdit
{
public:
    // Beside the cell, in the parent's client points; broken into lines when it is broader than `size`.
    void ShowNote(LPCSTR text, const CRect& cell, CSize size);

protected:
    int OnCreate(LPCREATESTRUCT);
    BOOL OnEraseBkgnd(CDC*);
    void OnPaint();
    DECLARE_MESSAGE_MAP()

private:
    CFont m_font;
};

class AFX_EXT_CLASS CUGNoteType : public CUGCellType
{
public:
    CUGNoteType() { m_canOverLap = 0; }
    ~CUGNoteType() override;

    int SetNoteSize(int width, int height); // 1: below 1

    LPCSTR GetName() override { return "Note"; }
    const UGID* GetUGID() override;
    int OnMouseMove(int col, long row, POINT* point, UINT flags) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void OnKillFocus(int col, long row, CUGCell* cell) override { HideNote(); }
    void OnScrolled(int col, long row, CUGCell* cell) override { HideNote(); }

private:
    void HideNote();
    static void CALLBACK TimerProc(HWND note, UINT message, UINT_PTR timer, DWORD time);

    static CRect s_hoverRect; // of the cell whose note was shown last, on the screen
    CUGNoteTypeEWnd m_note;   // its window is made when it is first needed
    CSize m_size {150, 130};
};
