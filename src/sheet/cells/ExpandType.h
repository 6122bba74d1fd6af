// The header of a group of rows: a box with a plus or minus, and the cell's text across. It hides the rows below, down
// to the next header of the same type in its column or a given number of them, and brings them back as high as they
// were.
//
// A click on the box toggles; so does a double click, and when it was the current cell before, a click elsewhere on the
// header and the space bar. The grid hears 16 with whether the group is open, and may refuse with 0; 0 with the point
// of a press of the right button; and of each row's height (OnRowSizing). Sheets with one height for all rows have no
// groups.
#pragma once

#include "sheet/SheetCellType.h"

class AFX_EXT_CLASS CUGExpandType : public CUGCellType
{
public:
    CUGExpandType();

    void ExpandAll(int col) { ToggleAll(col, false); }
    void CollapseAll(int col) { ToggleAll(col, true); }
    void ShowGroups(bool show);                        // the headers themselves
    void ResetCache();                                 // how high the hidden rows were
    void SetNumberOfRows(int col, int row, int count); // 0: down to the next header

    LPCSTR GetName() override { return "Expand Button"; }
    const UGID* GetUGID() override;
    int OnLClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    int OnDClicked(int col, long row, RECT* rect, POINT* point) override;
    int OnRClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    int OnKeyDown(int col, long row, UINT* vcKey) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void OnSetFocus(int col, long row, CUGCell* cell) override;
    void GetBestSize(CDC* dc, CSize* size, CUGCell* cell) override;

protected:
    struct CellData // in the header cell's extra memory
    {
        int numberOfRows = 0;
        BYTE isExpanded = 1;
        BYTE unused[3] {};
    };
    // Good as long as `cell`, which comes back as stored. Null: the memory is the host's.
    CellData* GetCellData(int col, long row, CUGCell& cell);
    static bool IsExpanded(CUGCell& cell);

    void ExpandOrContract(int col, long row);
    void MakeBitmap(CDC* dc, const CRect& glyph);

private:
    void ToggleAll(int col, bool isExpanded);
    void Toggle(int col, long row); // without painting
    void ShowRows();
    bool IsHeader(int col, long row);
    CRect GlyphOf(CDC*, const RECT& inner, bool isExpanded);
    bool DrawThemed(CDC*, const RECT& inner, const CRect& glyph, CRect caption, CUGCell*);
    void DrawPlain(CDC*, const CRect& inner, const CRect& glyph, CRect caption, CUGCell*, bool isLit);

    CBitmap m_glyph; // behind the plus or minus; made when it is first needed
    CFont m_captionFont;
    struct
    {
        int col = -1;
        long row = -1;
        int press = -1;           // as the cell area counts
    } m_arrival;                  // when a header became the current cell
    bool m_isOnlyCurrent = false; // the last press made it so, and did not toggle
};
