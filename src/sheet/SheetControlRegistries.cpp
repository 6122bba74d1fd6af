// What an extended grid knows by numbers: cell types and data sources, the caller's both, and fonts, its own.
#include "sheet/SheetControl.h"

#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"

namespace {
// Gives out numbers for cell types, data sources and fonts and finds them again. Cell types and
// data sources stay the caller's, so removing one drops only its entry, while fonts are created
// here and deleted through DeleteObjects. Looking up a cell type by number falls back to
// m_normalType, whereas a data source that is not found is null and makes the setters return 1.
constexpr int kLastSource = 63;

bool IsSame(const LOGFONT& a, const LOGFONT& b)
{
    // The numbers are compared as bytes, but the name as a string, because what follows its
    // terminating zero may differ between equal fonts.
    return memcmp(&a, &b, offsetof(LOGFONT, lfFaceName)) == 0 && strcmp(a.lfFaceName, b.lfFaceName) == 0;
}
}

// --- cell types ---
CUGCellType* CUGCtrl::GetCellType(int index)
{
    const auto type = index < 1 ? nullptr : static_cast<CUGCellType*>(m_cellTypes.GetPointer(index));
    return type ? type : &m_normalType;
}

int CUGCtrl::GetCellType(CUGCellType* type) { return m_cellTypes.GetPointerIndex(type); }

// The result is not null, so callers can use it directly.
CUGCellType* CUGCtrl::GetCellType(int col, long row)
{
    static CUGCellType none; // hears what was meant for a grid that goes while its host is asked for the cell
    const SheetThere there(this);
    CUGCell cell;
    GetCellIndirect(col, row, &cell);
    return there ? TypeOf(cell) : &none;
}

CUGCellType* CUGCtrl::TypeOf(CUGCell& cell) { return GetCellType(cell.GetCellType()); }

long CUGCtrl::AddCellType(CUGCellType* type)
{
    const int index = type ? m_cellTypes.AddPointer(type) : -1;
    if (index < 0)
        return index;
    // A type belongs to one grid at a time: it leaves the former one before it joins this one, and
    // is entered in m_knownTypes just once.
    if (type->m_ctrl != this) {
        if (type->m_ctrl)
            type->m_ctrl->ForgetCellType(type);
        type->m_ctrl = this;
        m_knownTypes.push_back(type);
    }
    type->SetID(index);
    return index;
}

void CUGCtrl::ForgetCellType(CUGCellType* type)
{
    // Repeats until no number leads to the type any more, as one may be entered under several.
    for (int index; (index = m_cellTypes.GetPointerIndex(type)) >= 0;)
        m_cellTypes.DeletePointer(index);
    std::erase(m_knownTypes, type);
    type->m_ctrl = nullptr;
}

// Takes away the number only; the type keeps its m_ctrl and its place in m_knownTypes, unlike in
// ForgetCellType.
int CUGCtrl::RemoveCellType(int index)
{
    m_cellTypes.DeletePointer(index);
    return 0;
}

// --- data sources ---
int CUGCtrl::AddDataSource(CUGDataSource* source)
{
    if (!source)
        return -1;
    source->SetGrid(this);
    if (m_sources.empty())
        m_sources.push_back(nullptr); // 0 is each sheet's own
    if (LastSource() >= kLastSource)
        return -1;
    // The lowest freed number is used first: after 2 of 1, 2 and 3 was removed, the next source
    // becomes 2.
    auto place = std::find(m_sources.begin() + 1, m_sources.end(), nullptr);
    if (place == m_sources.end())
        place = m_sources.insert(place, nullptr);
    *place = source;
    const int index = static_cast<int>(place - m_sources.begin());
    source->SetID(index);
    return index;
}

int CUGCtrl::LastSource() const { return std::max(0, static_cast<int>(m_sources.size()) - 1); }

CUGDataSource* CUGCtrl::GetDataSource(int index)
{
    if (index < 0 || index > LastSource())
        return nullptr;
    // Number 0 therefore means a different source depending on which sheet is current.
    return index == 0 ? &m_sheet->m_ownSource : m_sources[index];
}

int CUGCtrl::SetDefDataSource(int index)
{
    CUGDataSource* const source = GetDataSource(index);
    if (!source)
        return 1;
    m_sheet->m_defDataSourceIndex = index;
    m_sheet->m_defDataSource = source;
    // Columns that had been given another source are switched as well.
    for (int col = 0; col < m_sheet->m_numberCols; ++col)
        SetColDataSource(col, source);
    return 0;
}

int CUGCtrl::GetDefDataSource() { return m_sheet->m_defDataSourceIndex; }

int CUGCtrl::RemoveDataSource(int index)
{
    if (index < 1 || !GetDataSource(index))
        return 1;
    // Only the last entry may shrink the list; in the middle a null keeps the numbers behind it
    // valid.
    if (index == LastSource())
        m_sources.pop_back();
    else
        m_sources[index] = nullptr;
    return 0;
}

int CUGCtrl::SetColDataSource(int col, int index) { return SetColDataSource(col, GetDataSource(index)); }

int CUGCtrl::SetColDataSource(int col, CUGDataSource* source)
{
    if (!IsGridCol(col) || !source)
        return 1;
    if (std::exchange(m_sheet->m_columns[col].dataSource, source) != source)
        ShowAnew();
    return 0;
}

int CUGCtrl::SetGridUsingDataSource(int index)
{
    CUGDataSource* const source = GetDataSource(index);
    if (!source)
        return 1;
    const int cols = source->GetNumCols();
    if (cols < 1)
        return 2;
    const SheetThere there(this);
    SetNumberCols(cols, 0);
    // Asked for only after the columns are set and the grid is still there; a negative number
    // leaves the rows as they are.
    const long rows = there ? source->GetNumRows() : -1;
    if (rows >= 0)
        SetNumberRows(rows, 0);
    if (there)
        AdjustComponentSizes();
    return 0;
}

// --- fonts; a slot's number counts how often its font was added again ---
int CUGCtrl::AddFont(LPCSTR fontName, int height, int weight)
{
    return AddFont(height, 0, 0, 0, weight, 0, 0, 0, 0, 0, 0, 0, 0, fontName);
}

int CUGCtrl::AddFont(int height, int width, int escapement, int orientation, int weight, BYTE italic, BYTE underline,
                     BYTE strikeOut, BYTE charSet, BYTE outputPrecision, BYTE clipPrecision, BYTE quality,
                     BYTE pitchAndFamily, LPCSTR fontName)
{
    LOGFONT font {height,    width,   escapement,      orientation,   weight,  italic,         underline,
                  strikeOut, charSet, outputPrecision, clipPrecision, quality, pitchAndFamily, ""};
    // A name that does not fit together with its terminating zero is left out, not cut short.
    if (fontName && strlen(fontName) < sizeof font.lfFaceName)
        strcpy(font.lfFaceName, fontName);
    return AddFontIndirect(font);
}

int CUGCtrl::AddFontIndirect(LOGFONT lFont)
{
    for (int i = 0; i < m_fonts.GetMaxCount(); ++i) {
        LOGFONT known;
        CFont* const font = GetFont(i);
        if (font && font->GetLogFont(&known) && IsSame(known, lFont)) {
            // A font added three times has one slot with the number 2, so the first two calls of
            // RemoveFont count down and the third deletes it.
            m_fonts.UpdateParam(i, m_fonts.GetParam(i) + 1);
            return i;
        }
    }
    auto font = std::make_unique<CFont>();
    font->CreateFontIndirect(&lFont);
    const int index = m_fonts.AddPointer(font.get());
    if (index >= 0)
        font.release();
    return index;
}

int CUGCtrl::RemoveFont(int index)
{
    CFont* const font = GetFont(index);
    if (font && m_fonts.GetParam(index) > 0)
        return m_fonts.UpdateParam(index, m_fonts.GetParam(index) - 1);
    DeleteObjects({font});
    return m_fonts.DeletePointer(index);
}

int CUGCtrl::ClearAllFonts()
{
    // The counts are ignored here: each font goes, however often it was added.
    std::vector<CGdiObject*> fonts;
    for (int i = 0; i < m_fonts.GetMaxCount(); ++i)
        fonts.push_back(GetFont(i));
    DeleteObjects(fonts);
    return m_fonts.EmptyList();
}

CFont* CUGCtrl::GetFont(int index) { return static_cast<CFont*>(m_fonts.GetPointer(index)); }

int CUGCtrl::SetDefFont(CFont* font)
{
    if (!font)
        return 1;
    // Only a different font is worth painting for.
    if (std::exchange(m_sheet->m_defFont, font) != font)
        ShowAnew();
    return 0;
}

int CUGCtrl::SetDefFont(int index) { return SetDefFont(GetFont(index)); }
