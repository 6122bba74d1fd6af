// The quote grid's colours and fonts.
#include "quote/HQGridCtrl.h"

#include "grid/RecordGrids.h"

// A font with an lfHeight of 12 or -12 makes rows of 18.
static constexpr int kAroundText = 6; // of a row's height

void HQGridCtrl::SetScheme(tag_OP_Scheme_Color colours, tag_OP_Scheme_Font font, int)
{
    m_colours = colours;
    m_font = font;
    // A face name that fills its field would otherwise have no end.
    m_font.szFaceName[sizeof m_font.szFaceName - 1] = 0;
    m_font.nSize = static_cast<short>(abs(font.nSize));
}

// GetDefaultCell takes a flag for fixed rows, then one for fixed columns. Both kinds of column are
// set, so the corner has the headings' colour too.
void HQGridCtrl::SetHeadBkColor(COLORREF colour)
{
    for (const BOOL fixedCol : {FALSE, TRUE})
        GetDefaultCell(TRUE, fixedCol)->SetBackClr(colour);
}

void HQGridCtrl::SetNonHeadBkColor(COLORREF colour)
{
    for (const BOOL fixedCol : {FALSE, TRUE})
        GetDefaultCell(FALSE, fixedCol)->SetBackClr(colour);
}

void HQGridCtrl::SetSelBkColor(COLORREF colour)
{
    for (const BOOL fixedCol : {FALSE, TRUE})
        GetDefaultCell(FALSE, fixedCol)->SetSelBkClr(colour);
}

void HQGridCtrl::SetHeadTextFont(const LOGFONT* font)
{
    if (!font)
        return;
    GetDefaultCell(TRUE, FALSE)->SetFont(font);
    // The height and the font reach the headings in ShowHead, so a change made after the last head
    // waits for its next run.
    m_headRowHeight = abs(font->lfHeight) + kAroundText;
}

void HQGridCtrl::SetHeadTextFont(CFont* font)
{
    LOGFONT record;
    // If the font's record can't be read, the old font and height stay.
    if (font && font->GetLogFont(&record))
        SetHeadTextFont(&record);
}

void HQGridCtrl::SetHeadTextFont(CString face, UINT height, bool bold)
{
    const LOGFONT font = GridFont(face, height, bold ? FW_BOLD : FW_NORMAL);
    SetHeadTextFont(&font);
}

void HQGridCtrl::SetNonHeadTextFont(const LOGFONT* font)
{
    if (!font)
        return;
    GetDefaultCell(FALSE, FALSE)->SetFont(font);
    GetDefaultCell(FALSE, TRUE)->SetFont(font);
    // The corner's default cell goes with the records here, though its background goes with the
    // headings. ShowHeadCell still gives the first heading the heading font.
    GetDefaultCell(TRUE, TRUE)->SetFont(font);
    m_rowHeight = abs(font->lfHeight) + kAroundText;
}

void HQGridCtrl::SetNonHeadTextFont(CFont* font)
{
    LOGFONT record;
    if (font && font->GetLogFont(&record))
        SetNonHeadTextFont(&record);
}

void HQGridCtrl::SetNonHeadTextFont(CString face, UINT height)
{
    const LOGFONT font = GridFont(face, height, FW_NORMAL);
    SetNonHeadTextFont(&font);
}
