// What the windows of an extended grid that show cells do alike: the cell area, the headings and the corner. Each says
// which of its cells lies under a point; tips and help go by that.
#pragma once

#include "sheet/SheetPlace.h"
#include "sheet/SheetSections.h"
#include "windows/PressedArea.h"
#include "ZAMCommon.h"

class CUGCellType;
class CUGCtrl;
class CUGGridInfo;

class AFX_EXT_CLASS SheetPart : public CWnd
{
public:
    explicit SheetPart(SheetSection section) : m_section(section) {}
    BOOL PreCreateWindow(CREATESTRUCT&) override;
    INT_PTR OnToolHitTest(CPoint, TOOLINFO*) const override;

    CUGCtrl* m_ctrl = nullptr; // both are the grid's to set
    CUGGridInfo* m_sheet = nullptr;

protected:
    struct Spot // under a point; beside the cells col or row is -1
    {
        int col = -1;
        long row = -1;
        RECT rect {};
        bool isCell = false;
    };
    virtual Spot SpotAt(CPoint) const = 0;

    // A press means a record. The button that is let go or pressed again there means it as well, wherever its cell has
    // gone meanwhile; or nothing, when it is no more.
    void Press(CPoint);
    void PressAgain(CPoint); // as a double click does
    void LetGoAt(CPoint);
    Spot Pressed() const; // the cell by now, in the place where it was pressed
    bool IsPressedGone() const { return m_pressed.spot.isCell && !m_pressed.cell.IsThere(); }
    bool IsOnPressed(CPoint point) const { return m_pressed.area.Covers(point); }
    void LeavePressed() { m_pressed.area.Leave(); }

    // The pressed cell's type hears of the button first, then the grid. Answers what the type did.
    using TypeClicked = int (CUGCellType::*)(int col, long row, int isDown, RECT*, POINT*);
    using GridClicked = void (CUGCtrl::*)(int col, long row, int isDown, RECT*, POINT*, int processed);
    int Click(CPoint, int isDown, TypeClicked, GridClicked);

    // A button that is let go ends a click only where it was pressed. The buttons are MK_ flags.
    void BeginPress(UINT button) { m_heldButtons |= button; }
    bool EndPress(UINT button) { return std::exchange(m_heldButtons, m_heldButtons & ~button) & button; }
    void SeeButtons(UINT held) { m_heldButtons &= held; } // others were let go elsewhere

    BOOL OnHelpInfo(HELPINFO*);
    LRESULT OnHelpHitTest(WPARAM, LPARAM point);
    BOOL OnNeedTipText(UINT id, NMHDR*, LRESULT*);
    DECLARE_MESSAGE_MAP()

    const SheetSection m_section; // in the grid's notices

private:
    struct
    {
        Spot spot;       // as it was
        SheetPlace cell; // as it is by now
        PressedArea area;
    } m_pressed;
    mutable std::pair<int, long> m_tipCell {-2, -2}; // where the pointer rested last
    CString m_tipText;                               // the tip reads it later
    UINT m_heldButtons = 0;                          // over this window, and not let go yet
};
