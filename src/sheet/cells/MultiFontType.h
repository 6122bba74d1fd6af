// A cell whose text changes its font and colour on the way. Commands stand in the text, between "<:" and ">":
//
//     <:F,Arial,20,700> a font: face, height (12), weight (400)
//     <:C,255,0,0>      a colour: red, green, blue (255 each)
//
// What follows a command directly is text, another command too: a space between two makes both count.
#pragma once

#include "sheet/SheetCellType.h"

class AFX_EXT_CLASS CUGMultiFontType : public CUGCellType
{
public:
    CUGMultiFontType() { m_canOverLap = 0; }

    int ParseCommand(CDC* dc, CString* command); // without its marks; comes back in capitals. 1: there is no such one

    LPCSTR GetName() override { return "Multi-Font"; }
    const UGID* GetUGID() override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void GetBestSize(CDC* dc, CSize* size, CUGCell* cell) override; // 2 high

private:
    struct Piece; // a text in one font, or a command
    static std::vector<Piece> Split(const CString& text);
    int Measure(CDC* dc, CUGCell* cell, std::vector<Piece>& pieces); // the width of all
};
