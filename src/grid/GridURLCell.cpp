#include "grid/GridURLCell.h"

#include "drawing/Selected.h"
#include "grid/GridCtrl.h"
#include "text/Figures.h"
#include "text/Links.h"

IMPLEMENT_DYNCREATE(CGridURLCell, CGridCell)

CGridURLCell::CGridURLCell() : m_linkColour(GetSysColor(COLOR_HIGHLIGHT)) {}

void CGridURLCell::operator=(const CGridURLCell& other)
{
    if (this == &other)
        return;
    CGridCell::operator=(other);
    m_linkColour = other.m_linkColour;
    m_launch = other.m_launch;
    m_rect = other.m_rect;
}

HCURSOR CGridURLCell::GetHandCursor() { return LoadCursor(nullptr, IDC_HAND); }

BOOL CGridURLCell::HasUrl(CString text) { return HasLinkPrefix(text); }

BOOL CGridURLCell::Draw(CDC* dc, int row, int col, CRect rect, BOOL eraseBackground)
{
    if (HasUrl(GetText()))
        SetTextClr(m_linkColour);
    m_rect = rect;
    return CGridCell::Draw(dc, row, col, rect, eraseBackground);
}

void CGridURLCell::OnClick(CPoint point)
{
    CString url;
    if (m_launch && OverURL(point, url))
        OpenLink(url);
}

BOOL CGridURLCell::OnSetCursor()
{
    const DWORD position = GetMessagePos();
    CPoint point(GET_X_LPARAM(position), GET_Y_LPARAM(position));
    GetGrid()->ScreenToClient(&point);
    point -= m_rect.TopLeft();
    CString url;
    if (!OverURL(point, url))
        return CGridCell::OnSetCursor();
    SetCursor(GetHandCursor());
    return TRUE;
}

// --- what is under the pointer ---

namespace {

struct Word
{
    int start, end; // bytes in the text
};

std::vector<Word> WordsOf(const CString& text)
{
    constexpr char kBlanks[] = " \t\r\n";
    std::vector<Word> words;
    for (const char *begin = text, *at = begin; *(at += strspn(at, kBlanks));) {
        const int start = static_cast<int>(at - begin);
        at += strcspn(at, kBlanks);
        words.push_back({start, static_cast<int>(at - begin)});
    }
    return words;
}

// The words as they stand on their lines when the text is drawn into an area.
std::vector<std::vector<Word>> LinesOf(CDC& dc, const CString& text, const CRect& area, UINT format, bool wraps)
{
    std::vector<std::vector<Word>> lines;
    int bottom = 0;
    for (const Word& word : WordsOf(text)) {
        CRect upToHere(0, 0, area.Width(), 0);
        if (wraps)
            dc.DrawText(text.Left(word.end), upToHere, format | DT_CALCRECT);
        if (lines.empty() || upToHere.bottom > bottom)
            lines.emplace_back();
        bottom = upToHere.bottom;
        lines.back().push_back(word);
    }
    return lines;
}
}

BOOL CGridURLCell::OverURL(CPoint& point, CString& url)
{
    const CString text = GetText();
    if (!HasUrl(text) || !GetGrid())
        return FALSE;
    const CRect area = TextArea(m_rect);
    const UINT format = DrawingFormat();
    const CPoint at = point + m_rect.TopLeft();

    CClientDC dc(GetGrid());
    const Selected font(&dc, GetFontObject());
    const auto lines = LinesOf(dc, text, area, format, Wraps());
    const int height = dc.GetTextExtent("0").cy;
    const size_t line = Wraps() ? std::max<LONG>(0, at.y - area.top) / height : 0;
    if (line < lines.size()) {
        const int first = lines[line].front().start;
        const auto extent = [&](int end) {
            return static_cast<int>(dc.GetTextExtent(text.Mid(first, end - first)).cx);
        };
        int free = area.Width() - extent(lines[line].back().end);
        if (HoldsFigure(text)) // it ends in dots where there is no room
            free = std::max(0, free);
        const int x = at.x - area.left - (format & DT_CENTER ? free / 2 : format & DT_RIGHT ? free : 0);
        for (const Word& word : lines[line])
            if (x >= extent(word.start) && x < extent(word.end))
                url = text.Mid(word.start, word.end - word.start);
    }
    return IsLink(url);
}
