/*
 * Keeps a tick in the cell's number, and steps it on when the box is clicked or space is typed.
 * BoxOf serves both drawing and hit testing, and both give it the area inside the border, so the
 * box that is seen is the box that is hit. OnDraw tries the visual styles first; failing that,
 * DrawFrame, a dither for read-only or third-state cells, and DrawMark build the box. The pens and
 * the dither brush are made once and serve every cell of the type.
 */
#include "sheet/cells/CheckBoxType.h"

#include "drawing/ColorBlend.h"
#include "drawing/Selected.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"
#include "sheet/cells/CellParts.h"

namespace {
constexpr long kToggled = 53; // what the grid hears
constexpr int kLargestBox = 12, kMargin = 6;

int NextState(CUGCell& cell)
{
    const int states = cell.GetCellTypeEx() & CUGCheckBoxType::ThreeStates ? 3 : 2;
    // The fraction is dropped, then the state goes round: with three states 2 becomes 0, with two
    // 1 becomes 0. A 2 left in a cell with two states becomes 1.
    return (static_cast<int>(cell.GetNumber()) + 1) % states;
}

bool IsFixed(CUGCell& cell) { return cell.GetReadOnly() || cell.GetCellTypeEx() & CUGCheckBoxType::Disabled; }
}

CUGCheckBoxType::CUGCheckBoxType()
    : m_shadowPen(PS_SOLID, 1, GetSysColor(COLOR_BTNSHADOW)), m_lightPen(PS_SOLID, 1, 0xE1E1E1),
      m_facePen(PS_SOLID, 1, GetSysColor(COLOR_BTNFACE)), m_blackPen(PS_SOLID, 1, RGB(0, 0, 0)),
      m_whitePen(PS_SOLID, 1, RGB(255, 255, 255))
{
    m_canTextEdit = m_canOverLap = 0;
    CBitmap dither;
    // Without a bitmap the brush stays empty, which FillDitheredRect allows for. The brush keeps
    // its own copy of the pattern, so the bitmap may go at the end of this block.
    if (dither.Attach(CreateDitherBitmap()))
        m_ditherBrush.CreatePatternBrush(&dither);
}

CUGCheckBoxType::~CUGCheckBoxType() = default;

const UGID* CUGCheckBoxType::GetUGID()
{
    static const UGID id {0x93AAB8D0, 0xF749, 0x11D0, {0x9C, 0x7F, 0x00, 0x80, 0xC8, 0x3F, 0x71, 0x2F}};
    return &id;
}

// --- where the box is ---
CUGCheckBoxType::Box CUGCheckBoxType::BoxOf(const RECT& cell, CUGCell* of)
{
    const int height = cell.bottom - cell.top;
    // A cell 30 high gets a box of 12, 9 from the top; one 14 high a box of 8, 3 from the top.
    // Below 12 the size falls under kMargin, and OnDraw leaves out its own frame and mark.
    const int size = std::min(height - kMargin, kLargestBox);
    Box box {cell, size};
    AdjustRect(box.rect, of->GetAlignment(), static_cast<int>(of->GetCellTypeEx()), (height - size) / 2, size);
    return box;
}

void CUGCheckBoxType::AdjustRect(RECT* box, int alignment, int extended, int yOffset, int size)
{
    constexpr int kTop = 8;
    // The rectangle comes in as the cell's and goes out as the box's, so its edges are all read
    // before it is written at the end.
    int x = box->left + 3, y = box->top + yOffset, width = size;
    // The alignment moves only a box without a label. In a cell from 0 to 60 a box of 12 starts at
    // 24 when centred and at 42 at the right; without these bits it stays 3 from the left and
    // centred in height.
    if (extended & BoxOnly) {
        if (alignment & ugaCenter)
            x = box->left + (box->right - box->left) / 2 - size / 2;
        else if (alignment & ugaRight)
            x = box->right - size - kMargin;
        if (alignment & kTop)
            y = box->top + 3;
        else if (alignment & ugaBottom)
            y = box->bottom - size - kMargin;
    } else if (extended & Round) {
        ++width;
    }
    *box = {x, y, x + width, y + size};
}

// --- input ---
int CUGCheckBoxType::OnLClicked(int col, long row, int updn, RECT* rect, POINT* point)
{
    const SheetTypeThere there(this);
    CUGCtrl& grid = *m_ctrl;
    CUGCell cell;
    grid.GetCellIndirect(col, row, &cell);
    // Fetching the cell may already have ended the type, so this is asked before the cell is used.
    // The release does nothing: the press has toggled.
    if (!there || !updn || IsFixed(cell))
        return 0;
    // The rectangle given here is the whole cell, while OnDraw places the box inside the border.
    // Without InnerOf the two would differ by the border's width.
    CRect box = BoxOf(InnerOf(*this, *rect, cell), &cell).rect;
    box.InflateRect(0, 0, 1, 1); // the frame's own lines
    if (!box.PtInRect(*point))
        return 0;
    const int state = NextState(cell);
    grid.QuickSetNumber(col, row, state);
    // The grid hears before the redraw, so what it changes in the cell is shown at once. The space
    // bar does it the other way round.
    if (there)
        OnCellTypeNotify(m_ID, col, row, kToggled, state);
    if (there)
        grid.RedrawCell(col, row);
    return 1;
}

int CUGCheckBoxType::OnCharDown(int col, long row, UINT* vcKey)
{
    const SheetTypeThere there(this);
    CUGCtrl& grid = *m_ctrl;
    CUGCell cell;
    grid.GetCellIndirect(col, row, &cell);
    if (!there || *vcKey != VK_SPACE || IsFixed(cell))
        return 0;
    const int state = NextState(cell);
    grid.QuickSetNumber(col, row, state);
    if (there)
        grid.RedrawCell(col, row);
    if (there)
        OnCellTypeNotify(m_ID, col, row, kToggled, state);
    return 1;
}

// --- looks ---
void CUGCheckBoxType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    // Narrows the rectangle to what the border leaves free; all that follows is placed in that.
    DrawBorder(dc, rect, rect, cell);
    const long look = cell->GetCellTypeEx();
    const double number = cell->GetNumber();
    const bool isOn = number > 0, isThird = number > 1, isLit = IsLit(*this, selected, current);
    const bool isOnDark = IsDark(isLit ? cell->GetHBackColor() : cell->GetBackColor());
    const Box box = BoxOf(*rect, cell);
    FillCell(*this, dc, rect, col, row, cell, selected, current);

    const bool isRound = look & Round;
    UGXPCellType kind = isRound ? ugxpRadioOff : ugxpCheckOff;
    // Without CheckMark the themed box shows the mixed picture for a tick.
    if (isOn)
        kind = look & CheckMark ? (isRound ? ugxpRadioOn : ugxpCheckOn) : (isRound ? ugxpRadioMixed : ugxpCheckMixed);
    // The third state borrows the disabled look to differ from a plain tick.
    const UGXPThemeState state =
        look & Disabled || isThird ? ugxpStateDisabled : UGXPThemes::GetState(selected > 0, current > 0);
    if (!m_useThemes || !UGXPThemes::DrawBackground(nullptr, *dc, kind, state, box.rect, nullptr)) {
        const CRect room = box.size >= kMargin ? DrawFrame(dc, box, look, isOnDark) : CRect(box.rect);
        dc->SetBrushOrg(room.TopLeft()); // the pattern moves with the cell
        // Recessed and Raised win over Round, in the same way as in DrawFrame, so the fill fits
        // the frame's shape.
        const bool isSquare = look & (Recessed | Raised) || !isRound, isReadOnly = cell->GetReadOnly();
        if (isSquare && (isThird || isReadOnly)) {
            FillDitheredRect(dc, room);
        } else if (isReadOnly) { // within the circle
            const Selected pen(dc, isOnDark ? &m_whitePen : &m_blackPen), brush(dc, &m_ditherBrush);
            dc->Ellipse(room);
        }
        if (isOn && box.size >= kMargin)
            DrawMark(dc, room, box.size, look, isOnDark && !isReadOnly, isThird); // its pattern is light
    }
    if (look & BoxOnly)
        return;
    m_drawLabelText = 1;
    CRect label(*rect);
    // A box of 12 begins 3 from the left and ends at 15, and the label's area begins at 18.
    label.left += box.size + kMargin;
    DrawTextAlone(dc, label, col, row, cell, selected, current);
}

CRect CUGCheckBoxType::DrawFrame(CDC* dc, const Box& box, long look, bool isOnDark)
{
    CRect r(box.rect);
    const HGDIOBJ black = m_blackPen, line = isOnDark ? m_whitePen : m_blackPen;
    // One pen draws two sides that meet at `by`. A line leaves out its last point, which the other
    // pen's corner begins with.
    const auto corner = [&](HGDIOBJ pen, POINT from, POINT by, POINT to) {
        const Selected selected(*dc, pen);
        DrawPolyline(dc, {from, by, to});
    };
    if (look & (Recessed | Raised)) {
        // With both bits set the cell is recessed.
        const bool isRaised = !(look & Recessed);
        const HGDIOBJ outer[] = {m_shadowPen, m_lightPen}, inner[] = {m_facePen, black};
        const HGDIOBJ raisedOuter[] = {m_lightPen, black}, raisedInner[] = {m_shadowPen, m_facePen};
        const HGDIOBJ* pens = isRaised ? raisedOuter : outer;
        corner(pens[0], {r.left, r.bottom}, {r.left, r.top}, {r.right, r.top});
        corner(pens[1], {r.right, r.top}, {r.right, r.bottom}, {r.left, r.bottom});
        r.DeflateRect(1, 1);
        pens = isRaised ? raisedInner : inner;
        // The inner ring starts with the bottom and right sides, where the outer began with left
        // and top, so the pens in the inner arrays stand in that order.
        corner(pens[0], {r.left, r.bottom}, {r.right, r.bottom}, {r.right, r.top});
        corner(pens[1], {r.right, r.top}, {r.left, r.top}, {r.left, r.bottom});
    } else if (look & Round) {
        const Selected pen(*dc, line);
        // Equal start and end points give the full ellipse, and an arc leaves the inside unfilled.
        dc->Arc(r, r.TopLeft(), r.TopLeft());
        return r;
    } else {
        const Selected pen(*dc, line);
        DrawPolyline(dc, {{r.left, r.top}, {r.right, r.top}, {r.right, r.bottom}, {r.left, r.bottom}, {r.left, r.top}});
    }
    // Only left and top move: the right and bottom lines lie on r.right and r.bottom, which a fill
    // leaves out anyway. A plain box from 0 to 12 leaves 1 to 12 free, a recessed or raised one 2
    // to 11.
    ++r.left, ++r.top;
    return r;
}

void CUGCheckBoxType::DrawMark(CDC* dc, CRect r, int size, long look, bool isOnDark, bool isThird)
{
    const Selected selected(dc, isThird ? &m_shadowPen : isOnDark ? &m_whitePen : &m_blackPen);
    // Boxes above 9 pixels get further strokes beside the first ones, to make the mark thicker.
    const bool isLarge = size > 9;
    if (look & CheckMark) {
        // The tick reaches beyond the box. With 1 to 12 free both ways, it runs from (3, 8) by (5,
        // 10) towards (15, 0).
        DrawPolyline(dc, {{r.left + 2, r.bottom - 4}, {r.left + 4, r.bottom - 2}, {r.right + 3, r.top - 1}});
        if (isLarge) {
            DrawPolyline(dc, {{r.left + 2, r.bottom - 5}, {r.left + 4, r.bottom - 3}, {r.right + 3, r.top - 2}});
            DrawPolyline(dc, {{r.left + 5, r.bottom - 2}, {r.right + 4, r.top - 1}});
            DrawPolyline(dc, {{r.left + 2, r.bottom - 6}, {r.left + 5, r.bottom - 3}});
        }
    } else if (look & Round) {
        r.DeflateRect(2, 2);
        CBrush grey(GetSysColor(COLOR_BTNSHADOW));
        const Selected brush(*dc, isThird ? grey.m_hObject : GetStockObject(isOnDark ? WHITE_BRUSH : BLACK_BRUSH));
        dc->Ellipse(r);
    } else {
        r.DeflateRect(1, 1, 2, 2);
        // The ends lie one pixel beyond the corner because the last point of a line is not drawn.
        DrawPolyline(dc, {{r.left, r.top}, {r.right + 1, r.bottom + 1}});
        DrawPolyline(dc, {{r.left, r.bottom}, {r.right + 1, r.top - 1}});
        if (isLarge) {
            DrawPolyline(dc, {{r.left + 1, r.top}, {r.right + 1, r.bottom}});
            DrawPolyline(dc, {{r.left, r.bottom - 1}, {r.right, r.top - 1}});
            DrawPolyline(dc, {{r.left, r.top + 1}, {r.right, r.bottom + 1}});
            DrawPolyline(dc, {{r.left + 1, r.bottom}, {r.right + 1, r.top}});
        }
    }
}

// A chequered pattern of the button's colours.
HBITMAP CUGCheckBoxType::CreateDitherBitmap()
{
    const HDC screen = GetDC(nullptr), memory = CreateCompatibleDC(screen);
    const HBITMAP bitmap = CreateCompatibleBitmap(screen, 8, 8);
    const HGDIOBJ old = SelectObject(memory, bitmap);
    // Adding the row number shifts each row by one: pixel 0 is light and 1 dark, while pixel 8,
    // the first of the second row, gives 9 and is dark.
    for (int i = 0; i < 64; ++i)
        SetPixel(memory, i % 8, i / 8, GetSysColor((i + i / 8) % 2 ? COLOR_BTNFACE : COLOR_BTNHIGHLIGHT));
    // The bitmap must be out of the context before that is deleted and before a brush is made of
    // it. It then belongs to the caller.
    SelectObject(memory, old);
    DeleteDC(memory);
    ReleaseDC(nullptr, screen);
    return bitmap;
}

void CUGCheckBoxType::FillDitheredRect(CDC* dc, const CRect& rect)
{
    dc->FillRect(rect, m_ditherBrush.m_hObject ? &m_ditherBrush : CBrush::FromHandle(GetSysColorBrush(COLOR_WINDOW)));
}

void CUGCheckBoxType::GetBestSize(CDC* dc, CSize* size, CUGCell* cell)
{
    *size = CSize(18, 2);
    // The 18 so far are the largest box, 12, with its margin of 6.
    if (cell->GetCellTypeEx() & BoxOnly)
        return;
    CFont* const own = cell->GetFont();
    // Measured in the cell's own font, or else in the sheet's default one.
    const Selected font(dc, own ? own : m_ctrl->Sheet().m_defFont);
    const LPCSTR label = cell->GetLabelText();
    if (!label)
        return;
    const long ex = cell->GetCellTypeEx();
    UINT format = DT_CALCRECT | DT_NOPREFIX;
    if (ex == 0 || ex & kCellSingleLine)
        format |= DT_SINGLELINE;
    if (ex & kCellEllipsis)
        format |= DT_END_ELLIPSIS;
    // A label of 40 by 13 makes 18 + 40 + 6 = 64 wide and 2 + 13 = 15 high.
    const CSize text = TextSize(dc, label, format);
    *size += CSize(text.cx + 6, text.cy);
}
