// The editor's folds: closing and opening them, and the marks beside them.
#include "controls/editor/TextEditor.h"

#include <algorithm>

namespace editor {

using controls::Fill;

// --- closing and opening ---

void TextEditor::LayOut(Fold fold)
{
    // Folding changes which lines show but not the text, so the layout is told of a stretch whose
    // old and new lengths are equal.
    const int start = m_document.Paragraphs()[fold.line].start, end = m_document.TextOfParagraph(fold.end).end;
    m_layout.Changed(start, end - start, end - start);
}

void TextEditor::Open(Fold fold)
{
    m_closed.Open(fold.line);
    LayOut(fold);
}

void TextEditor::OpenAmong(int first, int last)
{
    if (const Fold opened = m_closed.OpenAmong(first, last); opened.end >= 0)
        LayOut(opened);
}

void TextEditor::ToggleFold(int line)
{
    if (const Fold* closed = m_closed.At(line)) {
        Open(*closed);
    } else {
        // With folding off, the fold ends where it begins, just as for a line that begins none,
        // and nothing is closed.
        const Fold fold {line, Folds() ? m_syntax.FoldEnd(line) : line};
        if (fold.end == line)
            return;
        const int above = m_document.TextOfParagraph(line).end;
        if (EndsIn(fold) && !Select(above, above))
            return;
        m_closed.Close(fold);
        LayOut(fold);
    }
    Arrange();
    Repaint();
}

// Whether the selection begins or ends among the lines that it hides. One that is selected whole may stay closed.
bool TextEditor::EndsIn(Fold fold) const
{
    const TextRange selection = Selection(),
                    hidden {m_document.TextOfParagraph(fold.line).end, m_document.TextOfParagraph(fold.end).end};
    // The end of the first line's text is still visible, so it does not count as hidden, but the
    // end of the last line does. If 20 to 90 is hidden, a caret at 20 is outside and one at 50 is
    // inside, while a selection from 10 to 90 covers it whole.
    const auto isHidden = [&](int at) { return at > hidden.start && at <= hidden.end; };
    const bool isWhole = selection.start <= hidden.start && selection.end >= hidden.end;
    return !isWhole && (isHidden(selection.start) || isHidden(selection.end));
}

// What the caret, a search or the program goes to is seen.
void TextEditor::ShowSelection()
{
    bool opened = false;
    for (const int end : {m_anchor, m_caret}) {
        const int line = m_document.ParagraphAt(end);
        for (const Fold* fold; (fold = m_closed.Hiding(line)) && EndsIn(*fold); opened = true)
            Open(*fold);
    }
    if (!opened)
        return;
    // The rows have moved, so they are arranged before the caret's place is used for scrolling.
    Arrange();
    ScrollCaretIntoView();
    Repaint();
}

// Unlike ShowSelection, this opens whatever hides the line, wherever the selection is, and leaves
// repainting to the caller.
void TextEditor::ShowLine(int line)
{
    while (const Fold* fold = m_closed.Hiding(line))
        Open(*fold);
    Arrange();
}

// --- the text changes ---

// The lines that a change is about. Whole ones leave the line behind them alone.
Fold TextEditor::LinesOf(rich::Replacements all) const
{
    // The replacements must not be empty and must be in the order of the text, since the first
    // gives the start and the last gives the end.
    const int start = all.front().range.start, end = all.back().range.end;
    const auto begins = [&](int at) { return m_document.Paragraphs()[m_document.ParagraphAt(at)].start == at; };
    const std::u16string& text = all.back().by.text;
    const bool areWhole =
        all.size() == 1 && begins(start) && begins(end) && (text.empty() || text.ends_with(rich::kParagraphEnd));
    return {m_document.ParagraphAt(start), m_document.ParagraphAt(end) - areWhole};
}

// A fold stays closed while its lines stay: one more or less opens it.
void TextEditor::OpenChanged(rich::Replacements all)
{
    const auto movesLines = [&](const rich::Replacement& each) {
        return m_document.ParagraphAt(each.range.start) != m_document.ParagraphAt(each.range.end)
               || each.by.text.find(rich::kParagraphEnd) != std::u16string::npos;
    };
    if (m_closed.IsEmpty() || std::none_of(all.begin(), all.end(), movesLines))
        return;
    const Fold lines = LinesOf(all);
    OpenAmong(lines.line, lines.end);
}

// --- messages ---

TextEditor::Answer TextEditor::OnFold(UINT message, WPARAM wParam, LPARAM lParam)
{
    // For some messages this is no line but the number of a language or of a keyword list, so
    // hasLine is asked only where a line is meant.
    const int line = static_cast<int>(wParam);
    const bool hasLine = line >= 0 && line < m_lines.Count();
    switch (message) {
    case EDITOR_FOLDLEVEL: {
        // The depth is counted from 0x400 and capped so that the sum does not pass 0xFFF: depth 3
        // gives 0x403.
        constexpr int kFirst = 0x400, kMost = 0xFFF - kFirst;
        return kFirst + (hasLine && Folds() ? std::min(kMost, m_syntax.Folds(line)) : 0);
    }
    case EDITOR_TOGGLEFOLD:
        if (hasLine)
            ToggleFold(line);
        return 0;
    case EDITOR_SETFOLDFLAGS:
    case EDITOR_COLOURISE: Repaint(); return 0;
    case EDITOR_SETLEXER:
        m_syntax.SetLanguage(line);
        // Folds found by the previous language need not exist in the new one, so all are opened.
        // The formats are picked after SetLanguage because Look asks the current language whose
        // colour a style borrows.
        OpenAmong(0, m_lines.Count());
        PickFormats();
        Arrange();
        Repaint();
        return 0;
    case EDITOR_SETKEYWORDS:
        if (lParam)
            m_syntax.SetKeywords(line, reinterpret_cast<const char*>(lParam));
        Repaint();
        return 0;
    case EDITOR_SETPROPERTY:
        // The value is read back from the kept settings, so Keep must have run for this message.
        // Whichever property was set, only the one called fold is looked at here, and a value
        // other than 1 turns folding off.
        if (const auto fold = reinterpret_cast<const char*>(Setting(message, reinterpret_cast<WPARAM>("fold")))) {
            m_folds = !strcmp(fold, "1");
            if (!m_folds)
                OpenAmong(0, m_lines.Count());
            Arrange();
            Repaint();
        }
        return 0;
    default: return {};
    }
}

int TextEditor::FoldAt(POINT point) const
{
    const RECT margin = Margin(kFoldMargin);
    if (!PtInRect(&margin, point) || !Setting(EDITOR_MARGINSENSITIVE, kFoldMargin))
        return -1;
    const int line = m_layout.LineAtY(point.y - Area().top + m_scrolled.y);
    const bool isFold = m_closed.At(line) || (Folds() && m_syntax.BeginsFold(line));
    // The test against the row's bottom turns away a point below the line that LineAtY came up
    // with, such as in the empty space under the text.
    return isFold && point.y < RowOf(line).bottom ? line : -1;
}

// --- painting ---

enum : int {
    // PaintSymbol looks these numbers up among the kept mark settings, so they are what a program
    // names in its messages and must keep their values, 25 to 31.
    kInnerClosed = 25, // inside another fold
    kInnerOpen,
    kInnerEnd,
    kEnd,  // of a fold that is in no other
    kLine, // in a fold
    kClosed,
    kOpen
};

// Goes from the bottom up because a line's mark depends on the depth of the shown line below it.
// For depths 0, 1, 1, 0 the last line gets nothing, the third kEnd, the second kLine and the first
// kOpen, as the depth rises behind it.
void TextEditor::PaintFolds(HDC dc, const RECT& margin) const
{
    const std::vector<int> lines = ShownLines();
    if (!Folds() || lines.empty())
        return;
    int next = m_syntax.Folds(lines.back() + 1); // around the line below
    for (auto line = lines.rbegin(); line != lines.rend(); ++line) {
        const Syntax::Place place = m_syntax.PlaceOf(*line);
        // A quiet line takes on the depth below it if that is greater, so the line of a fold is
        // not broken there.
        const int folds = place.isQuiet ? std::max(place.folds, next) : place.folds;
        RECT cell = RowOf(*line);
        cell.left = margin.left;
        cell.right = margin.right;
        const bool isClosed = m_closed.At(*line), isOpen = !isClosed && next > folds;
        if (isClosed || isOpen) {
            if (folds) // the outer one's line goes through
                PaintSymbol(dc, next ? kLine : kEnd, cell);
            PaintSymbol(dc, isClosed ? folds ? kInnerClosed : kClosed : folds ? kInnerOpen : kOpen, cell);
        } else if (folds) {
            // A greater depth below was dealt with above, so here it is equal or less: equal goes
            // on, less but not zero ends an inner fold, and zero ends the outermost.
            PaintSymbol(dc, next == folds ? kLine : next ? kInnerEnd : kEnd, cell);
        }
        next = folds;
    }
}

void TextEditor::PaintSymbol(HDC dc, int mark, const RECT& cell) const
{
    enum { Circle = 0, Nothing = 5, Minus = 7, Plus = 8, Upright = 9, Corner = 16, Branch = 17 };
    const COLORREF usual = mark ? RGB(110, 110, 110) : RGB(70, 120, 200),
                   colour = static_cast<COLORREF>(Found(EDITOR_MARKBACKGROUND, mark).value_or(usual)) & 0xFFFFFF;
    // Without a setting from the program, only mark 0, kClosed and kOpen have a symbol, and the
    // other marks draw nothing.
    const auto usualSymbol = !mark ? Circle : mark == kClosed ? Plus : mark == kOpen ? Minus : Nothing;
    const WPARAM symbol = Found(EDITOR_DEFINEMARK, mark).value_or(usualSymbol);
    const int x = (cell.left + cell.right) / 2, y = (cell.top + cell.bottom) / 2;
    const auto line = [&](int left, int top, int right, int bottom) { Fill(dc, {left, top, right, bottom}, colour); };
    switch (symbol) {
    case Circle: {
        const HBRUSH brush = CreateSolidBrush(colour);
        {
            // The block ends before DeleteObject because a brush must not be deleted while it is
            // selected. With the null pen an ellipse comes out one pixel smaller, hence size + 1
            // below.
            const controls::Selected pen(dc, GetStockObject(NULL_PEN)), fill(dc, brush);
            const int size = std::min(controls::Width(cell), controls::Height(cell)) - 3;
            const int left = (cell.left + cell.right - size) / 2, top = (cell.top + cell.bottom - size) / 2;
            Ellipse(dc, left, top, left + size + 1, top + size + 1);
        }
        DeleteObject(brush);
        return;
    }
    case Plus:
    case Minus: {
        // The box is 4 + 1 + 4 = 9 pixels wide and the sign 5, both odd, so the sign sits exactly
        // on the centre. A plus is the minus with an upright stroke added.
        constexpr int kHalf = 4, kSign = 2;
        const RECT box {x - kHalf, y - kHalf, x + kHalf + 1, y + kHalf + 1};
        Fill(dc, box, colour);
        Fill(dc, {box.left + 1, box.top + 1, box.right - 1, box.bottom - 1}, GetSysColor(COLOR_WINDOW));
        line(x - kSign, y, x + kSign + 1, y + 1);
        if (symbol == Plus)
            line(x, y - kSign, x + 1, y + kSign + 1);
        return;
    }
    case Upright:
    case Branch: line(x, cell.top, x + 1, cell.bottom); break;
    case Corner: line(x, cell.top, x + 1, y + 1); break;
    default: return;
    }
    // A branch and a corner share this arm to the right; they differ only in how far down the
    // upright goes.
    if (symbol != Upright)
        line(x, y, cell.right - 1, y + 1);
}

void TextEditor::PaintFoldLines(HDC dc) const
{
    constexpr LRESULT kAbove = 4, kBelow = 16;
    const LRESULT flags = Setting(EDITOR_SETFOLDFLAGS, 0);
    const auto line = [&](RECT row, int y) { Fill(dc, {row.left, y, row.right, y + 1}, RGB(160, 160, 160)); };
    // With nothing closed the list is empty, and the shown lines are not even gathered.
    for (const int shown : m_closed.IsEmpty() ? std::vector<int>() : ShownLines()) {
        const RECT row = RowOf(shown);
        if (m_closed.At(shown) && flags & kAbove)
            line(row, row.top);
        // The last pixel row of the line itself, so that it does not run into the line below.
        if (m_closed.At(shown) && flags & kBelow)
            line(row, row.bottom - 1);
    }
}
}
