// A cell with a note, its label text: a red corner shows it, and while the pointer is over the cell the note stands
// beside it.
#pragma once

#include "sheet/SheetCellType.h"

class CUGCtrl;

// The note: as large as its text.
class AFX_EXT_CLASS CUGNoteTypeEWnd : public CEdit
{
public:
    // Beside the cell; broken into lines when it is broader than `size`.
    void ShowNote(CUGCtrl& grid, int col, long row, LPCSTR text, CSize size);
    void HideNote();
    bool IsShownFor(int col, long row, LPCSTR text) const;

protected:
    int OnCreate(LPCREATESTRUCT);
    BOOL OnEraseBkgnd(CDC*);
    void OnPaint();
    void OnTimer(UINT_PTR);
    DECLARE_MESSAGE_MAP()

private:
    CUGCtrl* m_grid = nullptr; // of the cell
    int m_col = -1;
    long m_row = -1;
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
    void OnKillFocus(int col, long row, CUGCell* cell) override { m_note.HideNote(); }
    void OnScrolled(int col, long row, CUGCell* cell) override { m_note.HideNote(); }

private:
    friend class CUGNoteTypeEWnd;
    CUGNoteTypeEWnd m_note; // its window is made when it is first needed
    CSize m_size {150, 130};
};
