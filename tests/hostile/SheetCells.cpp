/*
 * Fills a grid with one column per cell type and lets the page edit, sort, resize and redraw it
 * while types disappear. Fill() makes the types, registers them with the grid and sets them on the
 * cells; m_types owns them throughout, and the grid gets only raw pointers. Notices from the grid
 * lead to Hear(), so changes can also come from inside its own calls. The grid must be created
 * before Fill() is called.
 */
#include "tests/hostile/Hostile.h"

#include "sheet/cells/AutoSizeType.h"
#include "sheet/cells/CellTypes.h"
#include "sheet/cells/DropGrid.h"
#include "sheet/cells/ExpandType.h"
#include "sheet/cells/MailSortType.h"
#include "sheet/cells/MailType.h"
#include "sheet/cells/OutlookHeader.h"

// A grid whose every notice is heard, with a column of each type of cell.
struct TypedSheet : CUGCtrl
{
    static constexpr int kRows = 12;

    // Ends the window while m_types and the overrides still exist; in the base destructor both
    // would be gone.
    ~TypedSheet() override { DestroyWindow(); }

    void Fill()
    {
        // A null result is stored too, so that an index below CellKindCount stays equal to its
        // kind.
        for (int kind = 0; kind < CellKindCount; ++kind)
            m_types.push_back(MakeCellType(kind));
        m_types.push_back(std::make_unique<CUGCTDropGrid>());
        m_types.push_back(std::make_unique<CUGExpandType>());
        m_types.push_back(std::make_unique<CUGCTAutoSize>());
        m_types.push_back(std::make_unique<CUGCTMail>());
        m_types.push_back(std::make_unique<CUGCTMailSort>());
        m_types.push_back(std::make_unique<CUGCTOutlookHeader>());
        SetDefColWidth(60);
        SetNumberCols(static_cast<int>(m_types.size()), FALSE);
        SetNumberRows(kRows, FALSE);
        const int shift = Below(GetNumberCols()); // another few types are in view each time
        for (int i = 0; i < GetNumberCols(); ++i) {
            // Rotates the types over the columns, one each: with 20 columns and a shift of 5, type
            // 0 goes to column 5 and type 15 to column 0.
            const int col = (i + shift) % GetNumberCols();
            // Where no object was made, the kind itself serves as the number of the cell type.
            const long type = m_types[i] ? AddCellType(m_types[i].get()) : i;
            for (long row = 0; row < kRows; ++row) {
                QuickSetCellType(col, row, type);
                QuickSetLabelText(col, row, "buy\nsell\nhold\n");
                QuickSetNumber(col, row, Below(100));
            }
        }
        AdjustComponentSizes();
    }
    // Frees the object but keeps its slot, so Types() and the other indices stay the same and a
    // second call does nothing. Cells may still be set to the type.
    void EndType(size_t type) { m_types[type].reset(); }
    size_t Types() const { return m_types.size(); }

private:
    int OnCellTypeNotify(long, int, long, long, long) override { return Hear(), 1; }
    void OnLClicked(int, long, int, RECT*, POINT*, int) override { Hear(); }
    void OnCellChange(int, int, long, long) override { Hear(); }
    void OnGetCell(int, long, CUGCell*) override
    {
        // Reads are heard about once in 2000 calls, writes once in ten.
        if (!Below(2000))
            Hear();
    }
    void OnSetCell(int, long, CUGCell*) override
    {
        if (!Below(10))
            Hear();
    }

    std::vector<std::unique_ptr<CUGCellType>> m_types;
};

static const Joins cells("sheet cells", [](Page& page) {
    auto& sheet = page.Add<TypedSheet>();
    sheet.CreateGrid(kShown, kPlace, &page, kControl);
    sheet.Fill();
    page.May([&] { sheet.EndType(Below(static_cast<int>(sheet.Types()))); });
    // Columns 0 to 24 are drawn without regard to the real number, and rows up to 11 even after
    // the sheet has shrunk.
    page.May([&] { sheet.GotoCell(Below(25), Below(TypedSheet::kRows)); });
    page.May([&] { sheet.QuickSetNumber(Below(25), Below(TypedSheet::kRows), Below(100)); });
    page.May([&] { sheet.RedrawAll(); });
    // One to twelve rows, so this never empties the sheet.
    page.May([&] { sheet.SetNumberRows(1 + Below(TypedSheet::kRows)); });
    page.May([&] { sheet.SortBy(Below(25), 2 * Below(2)); });
    page.May([&] { Below(2) ? sheet.InsertRow(Below(5)) : sheet.DeleteRow(Below(5)); });
    page.May([&] { sheet.SetTopRow(Below(TypedSheet::kRows)); });
    page.May([&] { sheet.StartEdit(); });
    page.May([&] { sheet.SetMultiSelectMode(Below(2)); });
});
