// The part of an extended grid that shows the sheet's cells and takes the keys. It draws only what its hints name; a
// view that moves shifts the pixels that stay good. Section 1 in the grid's notices.
//
// The members stand in sources by concern: SheetCellArea, SheetCellAreaPainting, SheetCellAreaMoving,
// SheetCellAreaKeyboard, SheetCellAreaMouse.
#pragma once

#include "sheet/SheetDrawHints.h"
#include "sheet/SheetPart.h"

#include <map>
#include <set>

class CUGCell;

class AFX_EXT_CLASS CUGGrid : public SheetPart
{
public:
    CUGGrid();
    ~CUGGrid() override;
    CScrollBar* GetScrollBarCtrl(int bar) const override; // the grid's

    // --- redrawing ---
    void RedrawCell(int col, long row);
    void RedrawRow(long row);
    void RedrawCol(int col);
    void RedrawRange(int startCol, long startRow, int endCol, long endRow);
    void Update();                            // everything, at once
    void Moved();                             // what a move of the view or the current cell changed, and what is hinted
    void TempDisableFocusRect();              // in the next pass
    void PaintDrawHintsNow(const RECT* rect); // what is hinted, and what else waits to be painted
    int SetDoubleBufferMode(int mode);        // 1: paint through a picture; answers 1 when there is no room for it

    // The number of the press that is going on, or of the pause since: whoever keeps it knows when the press is over,
    // wherever the button is let go, and when the mouse is taken away.
    int PressNumber() const { return m_pressNumber; }

    CUGDrawHint m_drawHint; // what is still to be painted

protected:
    LRESULT WindowProc(UINT message, WPARAM, LPARAM) override;
    Spot SpotAt(CPoint) const override;

    int OnCreate(LPCREATESTRUCT);
    void OnSize(UINT type, int width, int height);
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*);
    BOOL OnSetCursor(CWnd*, UINT hitTest, UINT message);
    void OnSetFocus(CWnd* old);
    void OnKillFocus(CWnd* next);
    UINT OnGetDlgCode();
    int OnMouseActivate(CWnd* desktop, UINT hitTest, UINT message);
    void OnHScroll(UINT code, UINT position, CScrollBar*);
    void OnVScroll(UINT code, UINT position, CScrollBar*);
    BOOL OnHelpInfo(HELPINFO*);

    void OnKeyDown(UINT key, UINT repeats, UINT flags);
    void OnKeyUp(UINT key, UINT repeats, UINT flags);
    void OnChar(UINT character, UINT repeats, UINT flags);
    LRESULT OnImeChar(WPARAM character, LPARAM);
    void OnLButtonDown(UINT flags, CPoint);
    void OnLButtonUp(UINT flags, CPoint);
    void OnLButtonDblClk(UINT flags, CPoint);
    void OnRButtonDown(UINT flags, CPoint);
    void OnRButtonUp(UINT flags, CPoint);
    void OnMouseMove(UINT flags, CPoint);
    BOOL OnMouseWheel(UINT flags, short delta, CPoint);
    void OnCaptureChanged(CWnd* next);
    void OnTimer(UINT_PTR id);
    DECLARE_MESSAGE_MAP()

private:
    // --- painting ---
    struct Column // in view
    {
        int col, left, right;
    };
    void HintPending();
    void HintArea(const RECT&);
    bool HintCurrentCell(int col, long row);
    bool TakeWholeJoin(int& col, long& row, int& endCol, long& endRow);
    void HintAll();
    void ShowCurrentCell();
    void Draw();
    void DrawCellsIntern(CDC* window, CDC* memory); // memory: null without the picture
    std::vector<Column> ShownColumns();
    bool MoreRowsCome();
    bool DrawRow(CDC&, long row, int top, int bottom, const std::vector<Column>&, CRect& focus);
    void DrawCell(CDC&, int col, long row, CRect, CRect& focus);
    void HintNext(int col, long row, CUGCell& cell);
    bool HintRunningFigures(CDC&, long row, const std::vector<Column>&);
    void DrawLockLines(CDC&, int right, int bottom);
    void FillRest(CDC&, int right, int bottom);
    void DrawFocus(CDC&, CRect focus, int right);

    // --- after a move ---
    CSize Shift();
    bool IsWhole();
    bool ShiftPixels(CSize);
    void HintUncovered();
    void HintCutJoins();
    void HintRestOfJoins();

    // --- keys and mouse ---
    using TypeKey = int (CUGCellType::*)(int col, long row, UINT* key);
    int TellOfKey(UINT& key, UINT flags, TypeKey);
    int KeyStep();
    int Navigate(UINT key, int step);
    int StepBy(int cols, long rows);
    int CountPress();
    void HoldPress(int press, bool byCell);
    void EndHold();
    void GoToPressed();
    void DragOn();
    bool DragTo(int col, long row);
    int DragSteps(int distance, double cells, int& pause) const;

    std::set<std::pair<long, int>> m_covered;             // rows and columns of empty cells over which a text was drawn
    std::map<std::pair<long, int>, int> m_runningFigures; // where one begins, and the room that it was drawn with
    CBitmap m_buffer;                                     // as large as the client area
    bool m_isBuffered = false;
    std::pair<int, long> m_drawnCurrent {-1, -1}; // the cell that was painted as the current one
    CRect m_frame {0, 0, 0, 0};                   // what the frame around it touched
    CPoint m_filledFrom {0, 0};                   // where the cells ended when the rest was filled
    bool m_isRestStale = true;
    bool m_skipsFocusRect = false; // in the next pass

    bool m_hasFocus = false;
    bool m_isButtonDown = false;   // the left one, by a press that this window heard
    bool m_isCellCaptured = false; // the cell's type has the mouse until the button is let go
    int m_pressNumber = 0;
    bool m_isPressCounted = false; // the one that comes next: it has activated the window
    int m_keyRepeats = 0;          // since a key was last let go
    bool m_isKeyTaken = false;     // by a cell's type, or before this window had the focus: the key that is held
    struct
    {
        CPoint point;
        bool isAtBottom = false, isAtRight = false; // on cells that the edge cuts off
    } m_drag;
};
