// A cell whose text is as large as the cell: the font's height follows the width of both, up to the cell's height.
#pragma once

#include "sheet/SheetCellType.h"

class AFX_EXT_CLASS CUGAutoFontType : public CUGCellType
{
public:
    CUGAutoFontType() { m_canOverLap = 0; }

    LPCSTR GetName() override { return "Auto Font"; }
    const UGID* GetUGID() override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;

protected:
    HFONT CreateAutoSizeFont(HDC dc, RECT* rect, LPCSTR text); // the caller's; in the face that the context has

private:
    // Measuring takes a font for every height that is tried, and cells keep their texts: both are remembered.
    struct Fit
    {
        int width, height;
        std::string text, face; // a CString would be compared by its address
        auto operator<=>(const Fit&) const = default;
    };
    int FontHeight(HDC dc, const Fit& fit);
    int FindHeight(HDC dc, const Fit& fit);
    CFont& FontOf(const std::string& face, int height);

    std::map<Fit, int> m_heights;
    std::map<std::pair<int, std::string>, std::unique_ptr<CFont>> m_fonts;
};
