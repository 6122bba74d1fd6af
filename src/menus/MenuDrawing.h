// What the looks of the menus draw with. Internal to menus/.
#pragma once

#include "ZAMCommon.h"

// From one colour to the other, to the right or downwards. nearest: on a small palette, in strips of its colours.
void FillGradient(CDC*, const RECT*, COLORREF start, COLORREF end, BOOL horizontal, BOOL nearest = FALSE);

// A line of a menu bar, in whatever direction the font runs, with its mnemonics underlined. format: DT_VCENTER and
// DT_HIDEPREFIX count. length -1: to the end.
void TextOutWithPrefix(HDC, LPCSTR text, int length, RECT*, UINT format);

// Signs of the font "Marlett", in the middle.
constexpr char GLYPH_CHECK = 'b', GLYPH_DOT = 'i', GLYPH_CLOSE = 'r', GLYPH_MINIMIZE = '0', GLYPH_MAXIMIZE = '1',
               GLYPH_RESTORE = '2';
char GlyphOfCommand(UINT id); // a system command's; 0: none
void DrawSpecialChar(CDC*, const RECT*, char glyph, BOOL bold);
void DrawSpecialCharStyle(CDC*, const RECT*, char glyph, DWORD state); // in the colour of an item with this ODS_ state
// In a sunken field. FALSE: there is nothing to show.
BOOL Draw3DCheckmark(CDC*, CRect, HBITMAP checked, HBITMAP unchecked, DWORD state, bool isRadio);

void DrawCentred(CDC*, const CRect&, HBITMAP, UINT how = DSS_NORMAL); // DSS_ flags

void MakeMenuFont(CFont&, BOOL bold, int tenthsOfDegree = 0); // the system's for menus

// Draws off screen and copies the area to its place at the end, unless it is cancelled.
class CNewMemDC : public CDC
{
public:
    CNewMemDC(LPCRECT area, HDC target); // in the target's coordinates, which drawing uses too
    ~CNewMemDC() override;
    void Cancel() { m_bCancelled = TRUE; }

private:
    CRect m_rcArea;
    CBitmap* m_pOldBitmap;
    CBitmap m_bmpOffscreen;
    BOOL m_bCancelled = FALSE;
    HDC m_hTargetDC;
};

// The background of a menu bar: in the modes 8 and 10 a gradient as wide as the screen, else one colour.
class CNewBrush : public CBrush
{
public:
    CNewBrush(UINT mode, COLORREF from, COLORREF to);
    const UINT m_nBrushMode;
    const COLORREF m_clrFrom, m_clrTo;
};
// Owns its brushes.
class CNewBrushList : public CObList
{
public:
    ~CNewBrushList() override;
};
