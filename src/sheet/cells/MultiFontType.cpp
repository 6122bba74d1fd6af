#include "sheet/cells/MultiFontType.h"

#include "drawing/Selected.h"
#include "drawing/SharedFonts.h"
#include "drawing/ShortText.h"
#include "sheet/cells/CellParts.h"
#include "text/Figures.h"

struct CUGMultiFontType::Piece
{
    bool isCommand;
    CString text;
    int width = 0; // once measured
};

namespace {

std::vector<CString> Arguments(const CString& command)
{
    std::vector<CString> arguments;
    for (int comma = command.Find(','); comma >= 0;) {
        const int next = command.Find(',', comma + 1);
        arguments.push_back(command.Mid(comma + 1, (next < 0 ? command.GetLength() : next) - comma - 1));
        comma = next;
    }
    return arguments;
}
}

const UGID* CUGMultiFontType::GetUGID()
{
    static const UGID id {0x45858888, 0xD9EB, 0x11D5, {0x9B, 0x37, 0x00, 0x50, 0xBA, 0xD4, 0x4B, 0xCD}};
    return &id;
}

// Texts in one font, and the commands between them. Marks are never the second byte of a character.
std::vector<CUGMultiFontType::Piece> CUGMultiFontType::Split(const CString& text)
{
    std::vector<Piece> pieces;
    const int length = text.GetLength();
    const auto after = [&](int at) { return at + (IsDBCSLeadByte(text[at]) && at + 1 < length ? 2 : 1); };
    for (int start = 0, search = 0; start < length;) {
        int command = text.Find("<:", search);
        if (command < 0)
            command = length;
        if (command > start)
            pieces.push_back({false, text.Mid(start, command - start)});
        if (command == length)
            break;
        const int end = text.Find('>', command + 2);
        pieces.push_back({true, text.Mid(command + 2, (end < 0 ? length : end) - command - 2)});
        if (end < 0)
            break;
        start = end + 1;
        search = start < length ? after(start) : length; // the first character is text in any case
    }
    return pieces;
}

int CUGMultiFontType::ParseCommand(CDC* dc, CString* command)
{
    command->MakeUpper();
    const std::vector<CString> arguments = Arguments(*command);
    const auto number = [&](size_t i, int unset) { return i < arguments.size() ? atoi(arguments[i]) : unset; };
    const char kind = command->IsEmpty() ? 0 : (*command)[0];
    if (kind == 'C') {
        dc->SetTextColor(RGB(number(0, 255), number(1, 255), number(2, 255)));
        return 0;
    }
    if (kind != 'F')
        return 1;
    LOGFONT look {};
    look.lfHeight = number(1, 12);
    look.lfWeight = number(2, 400);
    if (!arguments.empty())
        strncpy(look.lfFaceName, arguments[0], sizeof look.lfFaceName - 1);
    dc->SelectObject(SharedFont(look));
    return 0;
}

void CUGMultiFontType::OnDraw(CDC* dc, RECT* rect, int, long, CUGCell* cell, int selected, int current)
{
    DrawBorder(dc, rect, rect, cell);
    const ContextScope scope(dc);
    if (CFont* font = cell->GetFont())
        dc->SelectObject(font);
    const bool isLit = IsLit(*this, selected, current);
    const COLORREF back = isLit ? cell->GetHBackColor() : cell->GetBackColor();
    DrawBackground(dc, rect, back);
    CRect room(*rect);
    if (CBitmap* bitmap = cell->GetBitmap())
        room.left += DrawBitmap(dc, bitmap, room, back);

    const CString text = cell->GetText();
    const int align = cell->GetAlignment();
    CSize size(0, 0);
    if (align & (ugaCenter | ugaRight))
        GetBestSize(dc, &size, cell);
    CPoint at = TextStart(room, CSize(size.cx, dc->GetTextExtent(text).cy), align);
    if (align & ugaBottom && !(align & ugaVCenter)) { // fonts of all heights stand on one line
        at.y = room.bottom - 6;
        dc->SetTextAlign(TA_BASELINE);
    }
    dc->SetTextColor(isLit ? cell->GetHTextColor() : cell->GetTextColor());
    dc->SetBkMode(TRANSPARENT);
    std::vector<Piece> pieces = Split(text);
    const bool isFigure = std::ranges::any_of(pieces, [](auto& p) { return !p.isCommand && HoldsFigure(p.text); });
    const int width = isFigure ? Measure(dc, cell, pieces) : 0;
    const bool isCut = width > room.Width();
    if (isFigure)
        at.x = isCut ? room.left + kTextMargin : std::clamp<int>(at.x, room.left, room.right - width);
    for (Piece& piece : pieces) {
        if (piece.isCommand) {
            ParseCommand(dc, &piece.text);
            continue;
        }
        const int end = at.x + (isFigure ? piece.width : dc->GetTextExtent(piece.text).cx);
        const bool isLast = isCut && end + dc->GetTextExtent("...").cx > room.right;
        if (isLast)
            piece.text = Shortened(dc, piece.text, piece.text.GetLength(), room.right - at.x);
        dc->ExtTextOut(at.x, at.y, ETO_CLIPPED, room, piece.text, piece.text.GetLength(), nullptr);
        if (isLast)
            return;
        at.x = end;
    }
}

int CUGMultiFontType::Measure(CDC* dc, CUGCell* cell, std::vector<Piece>& pieces)
{
    const ContextScope scope(dc);
    if (CFont* font = cell->GetFont())
        dc->SelectObject(font);
    int width = 0;
    for (Piece& piece : pieces) {
        if (piece.isCommand)
            ParseCommand(dc, &piece.text);
        else
            width += piece.width = dc->GetTextExtent(piece.text).cx;
    }
    return width;
}

void CUGMultiFontType::GetBestSize(CDC* dc, CSize* size, CUGCell* cell)
{
    std::vector<Piece> pieces = Split(cell->GetText());
    int width = 6 + Measure(dc, cell, pieces);
    BITMAP picture {};
    if (CBitmap* bitmap = cell->GetBitmap(); bitmap && bitmap->GetBitmap(&picture) && picture.bmHeight > 0)
        width += picture.bmWidth * 7 / picture.bmHeight + 6;
    *size = CSize(width, 2);
}
