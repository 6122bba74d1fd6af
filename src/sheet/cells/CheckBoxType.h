// A cell whose number is a tick: 0 without, 1 with, 2 the third state; its label text stands beside the box. A click on
// the box or the space bar takes the next one, and the grid hears of it (53 with the new number).
//
// Looks and behaviour are bits of the cell's extended type value.
#pragma once

#include "sheet/SheetCellType.h"

class AFX_EXT_CLASS CUGCheckBoxType : public CUGCellType
{
public:
    enum Look : long {
        Recessed = 0x100,
        Raised = 0x200,
        Round = 0x400,      // as a radio button
        BoxOnly = 0x800,    // no label; the alignment places the box
        CheckMark = 0x1000, // instead of a cross
        ThreeStates = 0x2000,
        Disabled = 0x4000,
    };

    CUGCheckBoxType();
    ~CUGCheckBoxType() override;

    LPCSTR GetName() override { return "CheckBox"; }
    const UGID* GetUGID() override;
    int OnLClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    int OnDClicked(int col, long row, RECT* rect, POINT* point) override
    {
        return OnLClicked(col, row, 1, rect, point);
    }
    int OnCharDown(int col, long row, UINT* vcKey) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void GetBestSize(CDC* dc, CSize* size, CUGCell* cell) override;

protected:
    void AdjustRect(RECT* box, int alignment, int extended, int yOffset, int size); // from the cell's to the box's
    HBITMAP CreateDitherBitmap();
    void FillDitheredRect(CDC* dc, const CRect& rect);

private:
    struct Box
    {
        CRect rect;
        int size;
    };
    Box BoxOf(const RECT& cell, CUGCell*);
    CRect DrawFrame(CDC*, const Box&, long look, bool isOnDark); // answers what it leaves free
    void DrawMark(CDC*, CRect box, int size, long look, bool isOnDark, bool isThird);

    CPen m_shadowPen, m_lightPen, m_facePen;
    CPen m_blackPen, m_whitePen; // the system's own are as thin as the printer can
    CBrush m_ditherBrush;
};
