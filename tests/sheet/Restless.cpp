// A restless feed and a person at work in an extended grid, against a model of what has to come of it: rows and columns
// come, go, are hidden, moved and sorted while somebody has chosen, types, cuts and pastes.
#include "testing/Repaint.h"
#include "tests/sheet/SheetFixture.h"

#include <random>
#include <set>

// Plays random steps of a feed and of a person against the grid and checks after each one that the
// grid and a small model still agree. The model names cells by the numbers of record and column,
// not by place, so a choice or a half-typed figure can be followed through inserts, moves and
// sorts. A step acts on the grid and changes the model to match; where a key or a sort led is read
// back from the grid. Then the message queue is pumped and Check compares counts, sizes, texts,
// current cell and selection. All draws come from one generator, so their order is part of what a
// seed repeats.
class RestlessSheetTest : public DesktopTest, public testing::WithParamInterface<int>
{
protected:
    struct Orders : TestSheet
    {
        // Only characters from the space upwards open the editor. Return and Escape lie below it,
        // so TypeFigure can send them without starting a new edit.
        void OnCharDown(UINT* key, int) override
        {
            if (*key >= ' ')
                StartEdit(static_cast<int>(*key));
        }
    } sheet;

    // Records and columns keep their numbers wherever they stand. The first column has the records', and is read-only.
    struct Line
    {
        // A size of 0 means hidden. The size travels with the number when the line is moved or
        // sorted.
        int number, size;
    };
    using Cell = std::pair<int, int>; // a record's and a column's number
    static constexpr Cell kNone {-1, -1};
    // Both are in the order shown: the index is the grid's place, the number inside is the
    // identity.
    std::vector<Line> rows, cols;
    // Entries of deleted lines may stay, since numbers are not given out twice. A cell without an
    // entry reads as empty, which is right for a new column.
    std::map<Cell, std::string> texts;
    Cell chosen = kNone;
    std::set<Cell> selected;
    // Shared by records and inserted columns. The constructor uses up 1 to 12 for records, so the
    // first inserted column gets 13 or more and cannot clash with columns 0 to 5.
    int lastNumber = 0;

    // Parameters 1 and 3 select several cells, 2 only one.
    const int selectsSeveral = GetParam() % 2;
    std::mt19937 random {GetParam() + 100 * Seed()};
    std::string done; // the last steps
    // Draws from 0 to n - 1 and writes the draw into the log of steps. n must be above zero; Feed
    // keeps at least five rows and three columns, so their counts will do.
    int UpTo(int n)
    {
        const int number = static_cast<int>(random() % n);
        done += " " + std::to_string(number);
        return number;
    }

    RestlessSheetTest()
    {
        sheet.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 0, 400, 240), &host, 1);
        sheet.SetMultiSelectMode(selectsSeveral);
        sheet.SetNumberCols(6);
        // The columns must be in the model before the first Append, because Fill gives a text to
        // each column that it finds there.
        for (int col = 0; col < 6; ++col)
            cols.push_back({col, sheet.GetColWidth(col)});
        for (int row = 0; row < 12; ++row)
            Append();
        sheet.AdjustComponentSizes();
        sheet.SetFocus();
        Pump();
        // Where the grid puts its current cell at the start is taken as given; from here on the
        // model has to follow it.
        Look();
        selected = {chosen};
    }

    // --- where things stand ---
    static int PlaceOf(const std::vector<Line>& lines, int number)
    {
        const auto at = std::find_if(lines.begin(), lines.end(), [&](const Line& l) { return l.number == number; });
        return at == lines.end() ? -1 : static_cast<int>(at - lines.begin());
    }
    // Turns a place into numbers. Headings and "no cell", both negative, become kNone; a place
    // past the end is not caught, so callers pass only places that exist.
    Cell At(int col, long row) const { return col < 0 || row < 0 ? kNone : Cell(rows[row].number, cols[col].number); }
    // Record and column must still be there, since the -1 of PlaceOf would be used as an index.
    bool IsShown(const Cell& cell) const
    {
        return rows[PlaceOf(rows, cell.first)].size && cols[PlaceOf(cols, cell.second)].size;
    }
    void Look() { chosen = At(sheet.GetCurrentCol(), sheet.GetCurrentRow()); } // where a key has led

    // --- the feed ---
    void Fill(int row)
    {
        // The model's row comes first: At below has to find the new record at this place, not the
        // one that was pushed down.
        rows.insert(rows.begin() + row, {++lastNumber, 20});
        for (int col = 0; col < std::ssize(cols); ++col) {
            // The key column is known by its number 0, so it is still found after it has been
            // moved.
            const bool isKey = !cols[col].number;
            CUGCell cell;
            cell.SetText(std::to_string(isKey ? lastNumber : UpTo(50)).c_str());
            cell.SetReadOnly(isKey);
            sheet.SetCell(col, row, &cell);
            texts[At(col, row)] = cell.GetText();
        }
    }
    void Append()
    {
        if (sheet.AppendRow() == 0)
            Fill(static_cast<int>(sheet.GetNumberRows()) - 1);
    }
    // Takes a line out of the model with whatever was chosen or selected on it. The member pointer
    // says which half of a cell to compare: first for a row, second for a column. Other selected
    // cells stay.
    void Forget(std::vector<Line>& lines, int place, int Cell::*number)
    {
        const auto isGone = [&, gone = lines[place].number](const Cell& cell) { return cell.*number == gone; };
        std::erase_if(selected, isGone);
        if (isGone(chosen))
            chosen = kNone;
        lines.erase(lines.begin() + place);
    }
    // One change by the feed. Row, column and kind are drawn in this order for every kind, and
    // inserts and deletions reach the model only if the grid answers 0.
    void Feed()
    {
        const int row = UpTo(rows.size()), col = UpTo(cols.size());
        switch (UpTo(11)) {
        case 0:
            if (sheet.InsertRow(row) == 0)
                Fill(row);
            break;
        case 1: Append(); break;
        case 2:
            if (rows.size() > 5 && sheet.DeleteRow(row) == 0)
                Forget(rows, row, &Cell::first);
            break;
        case 3:
            if (cols.size() < 9 && sheet.InsertCol(col) == 0)
                cols.insert(cols.begin() + col, {++lastNumber, sheet.GetColWidth(col)});
            break;
        case 4:
            // The key column is not deleted: the sort below needs it to tell the records apart.
            if (cols.size() > 3 && cols[col].number && sheet.DeleteCol(col) == 0)
                Forget(cols, col, &Cell::second);
            break;
        case 5: {
            const int to = UpTo(cols.size());
            // Going left the column lands before its target, going right after it, which is what
            // erase and insert do in the model. Of A B C D, moving 0 to 2 gives B C A D, and
            // moving 3 to 1 gives A D B C.
            sheet.MoveColPosition(col, to, to < col);
            const Line moved = cols[col];
            cols.erase(cols.begin() + col);
            cols.insert(cols.begin() + to, moved);
            break;
        }
        case 6: {
            sheet.SortBy(col, 2 * UpTo(2));
            // The model does not sort. It reads the record numbers from the key column and puts
            // its lines, with their heights, in that order. The copy is needed because rows is
            // overwritten on the way.
            const std::vector<Line> before = rows;
            for (long i = 0; i < std::ssize(rows); ++i) {
                const int place = PlaceOf(before, atoi(sheet.Text(PlaceOf(cols, 0), i).c_str()));
                // A text that is no number becomes 0 in atoi, and no record has 0, so a lost key
                // ends here and not in a wrong index.
                ASSERT_GE(place, 0);
                rows[i] = before[place];
            }
            break;
        }
        // The assignment inside the argument gives grid and model the same height, 0 or 20.
        // Columns get 0, 60 or 120 in the same way.
        case 7: sheet.SetRowHeight(row, rows[row].size = 20 * UpTo(2)); break;
        case 8: sheet.SetColWidth(col, cols[col].size = 60 * UpTo(3)); break;
        // Scrolling and locking leave the model as it is: neither may change the current cell, the
        // selection or a text.
        case 9: sheet.SetTopRow(row), sheet.SetLeftCol(col); break;
        case 10: sheet.LockRows(UpTo(3)), sheet.LockColumns(UpTo(3)); break;
        }
    }

    // --- the person ---
    bool Choose(bool withControl)
    {
        const CPoint at(UpTo(300), UpTo(180));
        int col;
        long row;
        // The cell is looked up before the click, so it is the one the person aimed at.
        if (sheet.GetCellFromPoint(at.x, at.y, &col, &row) != 0)
            return false;
        Advance(1000); // no double click
        if (withControl)
            HoldKey(VK_CONTROL);
        else
            selected.clear();
        Click(sheet.CellArea(), at.x, at.y);
        if (withControl)
            LetKeyGo(VK_CONTROL);
        chosen = At(col, row);
        selected.insert(chosen);
        return true;
    }
    void ChooseSeveral()
    {
        if (!Choose(false))
            return;
        for (int steps = 1 + UpTo(5); steps > 0; --steps)
            Press(VK_SHIFT, VK_LEFT + UpTo(4));
        Look();
        if (chosen == kNone)
            return;
        const CUGGridInfo& at = sheet.Sheet();
        selected.clear();
        // The block lies between the current cell and the target, and either may be the smaller:
        // from row 4 to row 2 it covers rows 2 to 4. Check then demands that these cells, and no
        // others, are selected.
        for (long row = std::min(at.m_currentRow, at.m_targetRow); row <= std::max(at.m_currentRow, at.m_targetRow);
             ++row)
            for (int col = std::min(at.m_currentCol, at.m_targetCol); col <= std::max(at.m_currentCol, at.m_targetCol);
                 ++col)
                selected.insert(At(col, row));
    }
    // Types one to three digits while the feed may change the grid between them. The text belongs
    // to the chosen record: after "4", a sort and "2", that record holds "42" wherever it now
    // stands. If the record or its column is deleted meanwhile, Forget has set chosen to kNone and
    // the text goes nowhere.
    void TypeFigure()
    {
        std::string typed;
        const Cell edited = chosen;
        for (int letters = 1 + UpTo(3); letters > 0; --letters) {
            const std::string letter = std::to_string(UpTo(10));
            Type(letter.c_str());
            if (edited != kNone)
                selected.clear();
            typed += letter;
            if (UpTo(2))
                Feed();
        }
        if (chosen != kNone && chosen.second)
            texts[chosen] = typed;
        Press(VK_RETURN), Press(VK_ESCAPE);
        if (chosen != kNone)
            Look();
    }
    // What will be cut is settled before the grid acts: the selection, or the current cell if
    // there is none or only one can be selected. Key cells and hidden ones keep their texts.
    void Cut()
    {
        std::set<Cell> cut;
        if (selectsSeveral && !selected.empty())
            cut = selected;
        else if (chosen != kNone)
            cut = {chosen};
        sheet.CutSelected();
        for (const Cell& cell : cut)
            if (cell.second && IsShown(cell))
                texts[cell].clear();
    }
    // The first line from place on that is not hidden, or the number of lines if none is left.
    static int ShownFrom(const std::vector<Line>& lines, int place)
    {
        while (place < std::ssize(lines) && !lines[place].size)
            ++place;
        return place;
    }
    // Builds the clipboard text and the expected result together. Hidden lines are stepped over:
    // with row 4 hidden, two lines pasted at row 3 land in 3 and 5. Figures past the edge are in
    // the text but change nothing.
    void Paste()
    {
        if (chosen == kNone)
            return;
        const int startCol = ShownFrom(cols, PlaceOf(cols, chosen.second)), width = 1 + UpTo(3), height = 1 + UpTo(3);
        CString text;
        int row = ShownFrom(rows, PlaceOf(rows, chosen.first)), startRow = row, endCol = -1, endRow = -1;
        for (int line = 0; line < height; ++line, row = ShownFrom(rows, row + 1)) {
            int col = startCol;
            for (int i = 0; i < width; ++i, col = ShownFrom(cols, col + 1)) {
                const std::string figure = std::to_string(UpTo(1000));
                text += (i ? "\t" : line ? "\n" : "") + CString(figure.c_str());
                if (row >= std::ssize(rows) || col >= std::ssize(cols))
                    continue;
                if (cols[col].number)
                    texts[At(col, row)] = figure;
                // Counted for key cells too: they refuse the figure but lie within the pasted
                // block.
                endCol = std::max(endCol, col), endRow = std::max(endRow, row);
            }
        }
        sheet.Paste(text);
        // endCol stays -1 if no shown cell was reached; then chosen and selection remain.
        // Otherwise the whole block is selected, hidden lines within it included.
        if (endCol >= 0)
            selected.clear(), chosen = At(startCol, startRow);
        for (row = startRow; row <= endRow; ++row)
            for (int col = startCol; col <= endCol; ++col)
                selected.insert(At(col, row));
    }
    void GoOn(int key)
    {
        const CUGGridInfo& at = sheet.Sheet();
        const auto reached = [&] { return std::tuple(at.m_targetCol, at.m_targetRow, sheet.Current()); };
        const auto before = reached();
        // With nothing chosen PlaceOf gives -1, so the search begins at the first row.
        auto next = rows.begin() + PlaceOf(rows, chosen.first) + 1;
        next = std::find_if(next, rows.end(), [](const Line& row) { return row.size > 0; });
        // Only Down from a single cell has its goal foretold: the next shown row. For other keys
        // the grid's answer is taken over by Look.
        const bool leadsToNext = key == VK_DOWN && chosen != kNone && selected.size() <= 1 && next != rows.end();
        Press(key);
        if (reached() == before) // the last one that way
            return;
        Look();
        selected = {chosen};
        EXPECT_TRUE(!leadsToNext || chosen.first == next->number);
    }
    void Person()
    {
        constexpr int keys[] = {VK_UP, VK_DOWN, VK_LEFT, VK_RIGHT, VK_PRIOR, VK_NEXT, VK_HOME, VK_END};
        switch (UpTo(10)) {
        case 0: Choose(false); break;
        case 1:
        case 2: Choose(true); break;
        case 3:
        case 4: TypeFigure(); break;
        case 5: Cut(); break;
        case 6: Paste(); break;
        case 7: Wheel(sheet.CellArea(), 50, 50, UpTo(3) - 1); break;
        case 8: ChooseSeveral(); break;
        case 9: GoOn(keys[UpTo(std::size(keys))]); break;
        }
    }

    // The counts are compared first, because At uses the grid's places as indexes into the model.
    // A failed ASSERT only leaves this method, so the loop in the test has to ask HasFatalFailure.
    void Check()
    {
        ASSERT_EQ(sheet.GetNumberRows(), std::ssize(rows));
        ASSERT_EQ(sheet.GetNumberCols(), std::ssize(cols));
        ASSERT_EQ(At(sheet.GetCurrentCol(), sheet.GetCurrentRow()), chosen);
        for (int col = 0; col < std::ssize(cols); ++col)
            ASSERT_EQ(sheet.GetColWidth(col), cols[col].size) << col;
        for (long row = 0; row < std::ssize(rows); ++row) {
            ASSERT_EQ(sheet.GetRowHeight(row), rows[row].size) << row;
            for (int col = 0; col < std::ssize(cols); ++col) {
                const std::string text = sheet.Text(col, row);
                ASSERT_EQ(text == "(none)" ? "" : text, texts[At(col, row)]) << col << "," << row;
                // In the single mode no cell may be reported as selected, not even the current
                // one.
                const bool isSelected = selectsSeveral && selected.contains(At(col, row));
                ASSERT_EQ(sheet.IsSelected(col, row), isSelected) << col << "," << row;
            }
        }
    }
};

TEST_P(RestlessSheetTest, DoesWhatThePersonMeant)
{
    for (int step = 0; step < 300; ++step) {
        const bool person = random() % 2;
        done += person ? "\nperson" : "\nfeed";
        person ? Person() : Feed();
        Pump();
        Check();
        // Shows the last 300 characters of the log, or all of it if it is shorter.
        if (HasFatalFailure())
            FAIL() << "after step " << step << ":" << done.substr(done.size() - std::min<size_t>(done.size(), 300));
    }
}
INSTANTIATE_TEST_SUITE_P(Days, RestlessSheetTest, testing::Range(1, 4));
