/*
 * Shows how a list is sorted, the order at the left and the direction with a triangle at the
 * right, and takes clicks on both. m_order and m_isAscending pick the two texts through Shown, and
 * Divider finds the border between the parts from their widths. OnDraw and OnLClicked both ask
 * Divider, so the part that reacts is the part seen under the pointer. A click at the left only
 * tells the grid; one at the right also turns the direction round and repaints.
 */
#include "sheet/cells/MailSortType.h"

#include "drawing/Selected.h"
#include "sheet/SheetThere.h"
#include "sheet/cells/CellParts.h"

namespace {
constexpr long kOrderPressed = 0, kDirectionChanged = 1; // what the grid hears
constexpr COLORREF kFace = 0xD8E9EC, kShadow = 0x99A8AC, kLight = 0xFFFFFF;
constexpr COLORREF kShading[] = {0xC8D8DC, 0xBECFD2, 0xB2C2C5}; // rows at the bottom
}

CUGCTMailSort::CUGCTMailSort()
{
    m_canTextEdit = m_canOverLap = 0;
    m_font.CreateFont(14, 0, 0, 0, 500, 0, 0, 0, 0, 0, 0, 0, 0, "Arial");
}

CUGCTMailSort::Texts CUGCTMailSort::Shown() const
{
    static constexpr const char *kAToZ = "A on top", *kZToA = "Z on top";
    static constexpr struct
    {
        const char *order, *descending, *ascending;
    } kTexts[] = {
        {"Arranged By: Date", "Newest on top", "Oldest on top"},
        {"Arranged By: Conversation", kAToZ, kZToA},
        {"Arranged By: From", kAToZ, kZToA},
        {"Arranged By: To", kAToZ, kZToA},
        {"Arranged By: Size", "Largest on top", "Smallest on top"},
        {"Arranged By: Subject", kAToZ, kZToA},
        {"Arranged By: Type", kAToZ, kZToA},
        {"Arranged By: Flag", "Red on top", "Unflagged on top"},
        {"Arranged By: Attachments", "With on top", "None on top"},
        {"Arranged By: Importance", kAToZ, kZToA},
        {"Arranged By: Categories", kAToZ, kZToA},
        {"", kAToZ, kZToA}, // of any other order
    };
    const size_t other = std::size(kTexts) - 1;
    // m_order is the index, so the rows of the table must stay in this order. The cast makes a
    // negative order a huge number, so -1 ends at the last row, 11, as does anything from 11 up.
    const auto& texts = kTexts[std::min<size_t>(static_cast<unsigned>(m_order), other)];
    return {texts.order, m_isAscending ? texts.ascending : texts.descending};
}

int CUGCTMailSort::Divider(CDC* dc, const RECT& cell)
{
    // Measured in the font OnDraw uses; another one would put the border in the wrong place.
    const Selected font(dc, &m_font);
    const auto [order, direction] = Shown();
    const auto width = [dc](const char* text) { return dc->GetTextExtent(text, static_cast<int>(strlen(text))).cx; };
    // Say the texts are 100 and 80 wide in a cell from 0. With a right edge of 300 the border is
    // at 180, which leaves the direction its 80 and 40 more. At 200 the order's text wins, with
    // 110. At 100 the limit in the next line holds it at 85, so 15 pixels remain to click on.
    const int x = std::max<int>(cell.right - (width(direction) + 40), cell.left + width(order) + 10);
    return std::min<int>(x, cell.right - 15);
}

// --- input ---
int CUGCTMailSort::OnLClicked(int col, long row, int updn, RECT* rect, POINT* point)
{
    if (!updn)
        return 0;
    CDC memory;
    memory.CreateCompatibleDC(nullptr);
    if (point->x < Divider(&memory, *rect)) {
        OnCellTypeNotify(m_ID, col, row, kOrderPressed, reinterpret_cast<LPARAM>(point));
        return 0;
    }
    const SheetTypeThere there(this);
    CUGCtrl& grid = *m_ctrl;
    // Turned before the grid is told, so that a host that sorts during the notification finds the
    // new direction in place.
    m_isAscending = !m_isAscending;
    OnCellTypeNotify(m_ID, col, row, kDirectionChanged, reinterpret_cast<LPARAM>(point));
    if (there)
        InvalidateGrid(&grid); // the list has another order
    return 1;
}

int CUGCTMailSort::OnRClicked(int col, long row, int, RECT*, POINT* point)
{
    // Neither `updn` nor the place is looked at: any call counts as a press on the order, also
    // over the direction.
    OnCellTypeNotify(m_ID, col, row, kOrderPressed, reinterpret_cast<LPARAM>(point));
    return 1;
}

// --- looks ---
void CUGCTMailSort::OnDraw(CDC* dc, RECT* rect, int, long, CUGCell* cell, int, int)
{
    const CRect r(*rect);
    const int L = r.left, T = r.top, R = r.right, B = r.bottom;
    dc->FillSolidRect(r, kFace);
    // Three lines, each one pixel high, darker towards the bottom edge.
    for (int i = 0; i < 3; ++i)
        dc->FillSolidRect(CRect(L, B - 3 + i, R, B - 2 + i), kShading[i]);

    const int divider = Divider(dc, r);
    const auto [order, direction] = Shown();
    // A dark and a light column side by side look like a groove. They end 4 above the bottom,
    // clear of the shading.
    dc->FillSolidRect(CRect(divider, T + 2, divider + 1, B - 4), kShadow);
    dc->FillSolidRect(CRect(divider + 1, T + 2, divider + 2, B - 4), kLight);
    {
        const Selected font(dc, &m_font);
        dc->SetBkMode(TRANSPARENT);
        dc->SetTextColor(0);
        dc->DrawText(order, -1, CRect(L + 2, T + 2, divider, B), DT_END_ELLIPSIS);
        // Ends 14 before the right edge, as the triangle reaches up to 12 pixels in from there.
        dc->DrawText(direction, -1, CRect(divider + 4, T + 2, R - 14, B - 4), DT_END_ELLIPSIS);
    }
    const auto edge = [&](COLORREF colour, std::initializer_list<POINT> points) { // from the upper right corner
        const CPen pen(PS_SOLID, 1, colour);
        const Selected selected(dc, &pen);
        DrawPolyline(dc, points, {R, T});
    };
    // Ascending points up: the base lies at 12 and the tip near 5. Descending points down, with
    // its base at 6 and its tip at 13. The offsets are fixed, so the triangle does not grow with
    // the cell.
    if (m_isAscending) {
        edge(kLight, {{-11, 12}, {-4, 12}, {-4, 11}, {-5, 11}, {-5, 9}, {-6, 9}, {-6, 7}, {-7, 7}, {-7, 5}});
        edge(kShadow, {{-8, 6}, {-8, 7}, {-9, 7}, {-9, 9}, {-10, 9}, {-10, 11}, {-11, 11}, {-11, 13}});
    } else {
        edge(kLight, {{-5, 7}, {-6, 7}, {-6, 9}, {-7, 9}, {-7, 11}, {-8, 11}, {-8, 12}, {-8, 13}});
        edge(kShadow, {{-9, 12}, {-9, 11}, {-10, 11}, {-10, 9}, {-11, 9}, {-11, 7}, {-12, 7}, {-12, 6}, {-4, 6}});
    }
}
