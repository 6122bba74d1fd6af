// A cell type of a host's own: it marks what it shows, and is edited by a control that no other cell uses.
#include "GridFixture.h"

#include "grid/CellEditor.h"
#include "grid/CellPainter.h"

namespace {

// Defines a cell type as a host would and checks that the grid treats it like its own. GradeCell
// paints through CellPainter, putting a coloured field and a mark between the painter's steps, and
// opens CInPlaceGrade, a list box of three grades, as its editor. The two colours are the cell's
// own, so that the tests can tell its marks from the rest by counting pixels.
constexpr COLORREF kFlash = RGB(255, 220, 0), kMark = RGB(0, 120, 0);

class CInPlaceGrade : public InPlace<CListBox>
{
public:
    CInPlaceGrade(CWnd* grid, const CRect& rect, UINT id, int row, int col, const CString& text, UINT start)
        : InPlace("GRADE", row, col, text, start)
    {
        Create(LBS_NOTIFY | WS_CHILD | WS_VISIBLE, rect, grid, id);
        for (const char* grade : {"A", "B", "C"})
            AddString(grade);
        // A text that is none of the grades is not found, and the list then starts without a
        // selection.
        SetCurSel(FindStringExact(-1, text));
        TakeFocus();
    }

protected:
    // The text that the cell gets when the edit ends. It stays the initial one after Escape or
    // when nothing is selected, so an unknown grade is not lost by opening the editor.
    CString Result() override
    {
        CString grade = m_initialText;
        if (m_lastKey != VK_ESCAPE && GetCurSel() >= 0)
            GetText(GetCurSel(), grade);
        return grade;
    }
};

class GradeCell : public CGridCell
{
    DECLARE_DYNCREATE(GradeCell)
public:
    BOOL Edit(int row, int col, CRect rect, CPoint, UINT id, UINT start) override
    {
        // The lambda refers to this method's arguments, so it may only be called while Edit is
        // running.
        return OpenEditor(start, [&] { return new CInPlaceGrade(GetGrid(), rect, id, row, col, GetText(), start); });
    }
    BOOL Draw(CDC* dc, int row, int col, CRect rect, BOOL eraseBackground) override
    {
        CellPainter painter(*this, dc, row, col, rect);
        if (!painter)
            return FALSE;
        painter.Background(eraseBackground);
        painter.Border();
        // Goes over the background but leaves 3 pixels free at the left and top, where the
        // selection colour stays visible; the painting test looks at the pixel 1,1 for it.
        Fill(dc, {rect.left + 3, rect.top + 3, rect.right, rect.bottom - 2}, kFlash);
        painter.UseFont();
        painter.Margins();
        painter.Write(GetText(), painter.TextArea(), DT_RIGHT);
        // Set only after the grade is written, which so keeps the painter's colour for normal or
        // selected text.
        dc->SetTextColor(kMark);
        painter.Write("※", painter.TextArea(), DT_LEFT);
        return TRUE;
    }
};
// Supplies the run-time creation that RUNTIME_CLASS and SetCellType depend on.
IMPLEMENT_DYNCREATE(GradeCell, CGridCell)
}

class OwnCellTest : public GridTest
{
protected:
    OwnCellTest()
    {
        grid.SetCellType(3, 3, RUNTIME_CLASS(GradeCell));
        grid.SetItemText(3, 3, "B");
        grid.SetFocus();
        grid.SetFocusCell(3, 3);
        Pump();
        owner.Take();
    }
};

TEST_F(OwnCellTest, ItPaintsItsMarksBetweenTheSteps)
{
    CRect rect;
    grid.GetCellRect(3, 3, rect);
    for (const bool selected : {false, true}) {
        grid.SetItemState(3, 3, selected ? GV_STATE_SELECTED : 0);
        grid.Refresh();
        Pump();
        EXPECT_GT(Count(grid, rect, kFlash), rect.Width() * rect.Height() / 2);
        EXPECT_GT(Count(grid, rect, kMark), 5);
        const COLORREF behind = GetSysColor(selected ? COLOR_HIGHLIGHT : COLOR_WINDOW);
        // One pixel in from the corner lies outside the coloured field, so the plain or selected
        // background must show.
        EXPECT_EQ(Pixel(grid, rect.left + 1, rect.top + 1), behind);
        EXPECT_GT(Count(grid, rect, GetSysColor(selected ? COLOR_HIGHLIGHTTEXT : COLOR_WINDOWTEXT)), 5);
    }
}

TEST_F(OwnCellTest, ItsEditorEndsAsAnyOther)
{
    Press(VK_F2);
    // Moves from "B" to "C"; Tab then ends the edit, saves "C" and takes the focus one column on.
    Press(VK_DOWN); // in the list
    Press(VK_TAB);
    EXPECT_EQ(Text(3, 3), "C");
    EXPECT_EQ(Focus(), "3,4");
    EXPECT_NE(owner.Take().find("GRADE ended 3,3 C"), std::string::npos);
    Press(VK_ESCAPE);

    grid.SetFocusCell(3, 3);
    Press(VK_F2);
    Press(VK_UP);
    // Ends the edit from outside, without a key. "C" was moved up to "B", and that choice must be
    // saved at once; the editor window is looked for only after the messages are handled.
    grid.SetRowCount(10);
    EXPECT_EQ(Text(3, 3), "B");
    Pump();
    EXPECT_FALSE(Editor());
}
