// What draws a cell and hears its input; a cell names its type by the index under which the grid registered it. This
// one is the normal type: text with borders, a picture, alignment, wrapping, and text that runs on over empty cells.
// Others derive from it, override what they need and draw the rest through it.
//
// The grid calls the On... members. Those of the mouse and the keys answer whether the type has dealt with the event,
// which the grid's own notices then say.
//
// The members stand in sources by concern: SheetCellType, SheetCellDrawing, SheetCellMeasuring, SheetCellPrinting.
#pragma once

#include "sheet/SheetCell.h"
#include "sheet/SheetThemes.h"

class CUGCtrl;
struct UGID; // a type's identifier, laid out as a GUID

// A cell's extended type value, as the normal type reads it.
constexpr long kCellSingleLine = 1, kCellWordWrap = 2, kCellEllipsis = 4, kCellShowsLabel = 8, kCellGreyed = 0x4000;

// What a type knows of the cell that it draws, or drew last.
struct SheetDrawnCell
{
    int col = -1;
    long row = -1;
    bool hasThemedGround = false; // by the visual styles: the colours of its highlight do not show
    bool keepsGround = false;     // DrawText draws none

    // A text that runs on over it: as GetCellOverlapInfo answers. 0: there is none.
    int offset = 0, from = 0;
    CUGCell source;
    bool IsRunOver(int inCol, long inRow) const { return offset && col == inCol && row == inRow; }

    // How far a figure that is too wide for its cell may run on, from where that begins. 0: no further than the cell.
    int room = 0;
    int end = 0; // where the text has to
};

class AFX_EXT_CLASS CUGCellType : public CObject
{
public:
    CUGCellType();
    ~CUGCellType() override; // its cells are then normal ones

    // Draws a cell, with the visual styles or without as the cell wants it. Whoever has one drawn calls this; types
    // override OnDraw.
    void Draw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current);
    const SheetDrawnCell& Drawn() const { return m_drawn; }

    // --- drawing; `rect` may come back changed ---
    virtual int DrawBitmap(CDC* dc, CBitmap* bitmap, RECT* rect, COLORREF backColor); // the width it took
    virtual void DrawBorder(CDC* dc, RECT* rect, RECT* inner, CUGCell* cell);         // inner: what it leaves free
    // offset: room left free before the text; below 0 the text starts that far left of the cell
    virtual void DrawText(CDC* dc, RECT* rect, int offset, int col, long row, CUGCell* cell, int selected, int current);
    virtual void DrawBackground(CDC* dc, RECT* rect, COLORREF backColor, int row = -1, int col = -1,
                                CUGCell* cell = nullptr, bool current = false, bool selected = false);
    // How far left of this empty cell the text starts that runs on over it, below 0; 0 when none does.
    virtual int GetCellOverlapInfo(CDC* dc, int col, long row, int* overlapCol, CUGCell* sourceCell);

    // --- what it is ---
    virtual LPCSTR GetName();
    virtual const UGID* GetUGID();
    virtual int GetEditArea(RECT* rect) { return 0; }             // may make the editor's place smaller
    virtual int SetOption(long option, long value) { return -1; } // -1: has none
    virtual int GetOption(long option, long* value) { return -1; }

    // --- input; updn: 1 pressed, 0 let go ---
    virtual int OnLClicked(int col, long row, int updn, RECT* rect, POINT* point) { return 0; }
    virtual int OnRClicked(int col, long row, int updn, RECT* rect, POINT* point) { return 0; }
    virtual int OnDClicked(int col, long row, RECT* rect, POINT* point) { return 0; }
    virtual int OnKeyDown(int col, long row, UINT* vcKey) { return 0; } // may change the key
    virtual int OnKeyUp(int col, long row, UINT* vcKey) { return 0; }
    virtual int OnCharDown(int col, long row, UINT* vcKey) { return 0; }
    virtual int OnMouseMove(int col, long row, POINT* point, UINT flags) { return 0; }

    // --- painting and printing ---
    virtual void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current);
    virtual int OnDrawFocusRect(CDC* dc, RECT* rect, int col, long row) { return 0; } // 0: the grid draws its own
    virtual void OnDrawPrint(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current);
    virtual void OnPrint(CDC* dc, RECT* rect, int col, long row, CUGCell* cell); // in the printer's units

    // --- what happens to the cell ---
    virtual void OnSetFocus(int col, long row, CUGCell* cell) {}
    virtual void OnKillFocus(int col, long row, CUGCell* cell) {}
    virtual void OnChangedCellWidth(int col, long row, int* width) {} // each may change the size
    virtual void OnChangingCellWidth(int col, long row, int* width) {}
    virtual void OnChangedCellHeight(int col, long row, int* height) {}
    virtual void OnChangingCellHeight(int col, long row, int* height) {}
    virtual void GetBestSize(CDC* dc, CSize* size, CUGCell* cell); // size comes as the cell's own
    virtual void OnScrolled(int col, long row, CUGCell* cell) {}
    virtual int OnSystemChange() { return 0; }       // the system's colours
    virtual long OnMessage(long param) { return 0; } // WM_USER + 100 to the grid, with this type's index
    virtual int OnCellTypeNotify(long id, int col, long row, long msg, long param); // tells the grid

    // --- settings ---
    bool UseThemes() const { return m_useThemes; }
    void UseThemes(bool on) { m_useThemes = on, m_themesSet = true; } // from now on the cells are not asked
    void ResetThemes() { m_themesSet = false; }
    CUGCtrl* GetGridCtrl() const { return m_ctrl; }
    void SetID(int id) { m_ID = id; } // the grid's to call
    int GetID() const { return m_ID; }
    int CanTextEdit() const { return m_canTextEdit; }
    int SetTextEditMode(int mode) { return m_canTextEdit = mode != 0, 0; } // 0: nobody types; a list still offers
    int DrawTextOrLabel(int mode) { return m_drawLabelText = mode, 0; }
    CRect BorderWidths(int border) const; // left, top, right and bottom
    int CanOverLap(CUGCell* cell);        // whether its text may run on over the empty cells to its right

    // False: not drawn, the caller draws the text plainly.
    bool DrawThemedText(HDC dc, int x, int y, RECT* rect, LPCSTR text, int length, DWORD format, UGXPCellType kind,
                        UGXPThemeState state);

    // A picture as a device-independent one in global memory, the caller's; null when it has none.
    HGLOBAL BitmapToDIB(HBITMAP bitmap, HPALETTE unused = nullptr);
    DWORD PaletteSize(LPCSTR header); // bytes
    WORD DIBNumColors(LPCSTR header);

protected:
    friend class CUGCtrl; // registers it
    friend class CUGGrid; // lets it look around
    friend class SheetTypeThere;

    CSize TextSize(CDC* dc, LPCSTR text, UINT format); // remembers the last one
    // DrawText on the background that the type has drawn already.
    void DrawTextAlone(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current);
    bool m_themesSet = false;
    bool m_useThemes = true;
    int m_canTextEdit = 1;
    int m_drawLabelText = 0;
    int m_canOverLap = 1;
    double m_printScale = 1.0; // printer's units a pixel
    CUGCtrl* m_ctrl = nullptr;
    int m_ID = -1;

private:
    const long m_serial; // no other type's, ever: one may stand at its address later
    SheetDrawnCell m_drawn;

    void LookAround(CDC* dc, int col, long row, CUGCell* cell); // before a cell of the grid is drawn
    bool HasGridLines(int border) const;
    bool DrawThemedBackground(CDC* dc, const RECT* rect, int row, int col, CUGCell* cell, bool current, bool selected);
    void PrintBitmap(CDC* dc, CBitmap& bitmap, const CRect& place);
    void WriteCell(CDC* dc, RECT* rect, const CRect& themed, LPCSTR text, int offset, CUGCell& cell,
                   UGXPThemeState state);
    int PrevTextCol(int col, long row);
    bool EndsText(int col, long row);
    CSize DigitSize(CDC* dc);
    int FigureRoom(CDC* dc, int col, long row, CUGCell* cell); // as SheetDrawnCell::room

    struct
    {
        CString text;
        HGDIOBJ font = nullptr;
        UINT format = 0;
        CSize size;
    } m_measured; // on the screen
    struct
    {
        HGDIOBJ font = nullptr;
        CSize size;
    } m_digit; // likewise
};
