// The tree view: items under items, opened and closed, one selected, a label edited in place.
//
// Its owner may do anything in a notification. After each one, items are looked up anew by their handles.
#pragma once

#include "controls/Standard.h"
#include "controls/tree/TreeItems.h"

namespace controls {

class TreeView : public StandardControl
{
public:
    explicit TreeView(HWND window);

private:
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;
    Answer OnItems(UINT message, WPARAM, LPARAM);
    Answer OnLook(UINT message, WPARAM, LPARAM);
    Answer OnWindow(UINT message, WPARAM, LPARAM);
    Answer OnPlaces(UINT message, WPARAM, LPARAM);  // TreePlaces.cpp
    Answer OnChoices(UINT message, WPARAM, LPARAM); // TreeChoices.cpp
    Answer OnInput(UINT message, WPARAM, LPARAM);   // TreeInput.cpp
    Answer OnEditing(UINT message, WPARAM, LPARAM); // TreeEditing.cpp

    // --- items ---
    TreeItem* Item(HTREEITEM) const; // null when it is gone, or just going
    static HTREEITEM HandleOf(const TreeItem* item) { return item ? item->handle : nullptr; }
    HTREEITEM Insert(const TVINSERTSTRUCT&);
    void Delete(TreeItem& branch);
    void DeleteAll();
    void TellGoing();
    bool Describe(TVITEM&) const;
    bool Change(const TVITEM&);
    void SetState(TreeItem&, UINT state);
    TreeItem* Related(const TreeItem*, UINT relation) const;

    // Asks or tells the owner about a change from one item to another. True when it answers so.
    bool Tell(UINT code, UINT action, const TreeItem* from, const TreeItem* to) const;

    // --- TreePlaces.cpp: where things are, in client points ---
    struct Columns // where they begin in a row, from left to right
    {
        int button, stateImage, image, label, end;
    };
    Columns ColumnsOf(const TreeItem&) const;
    RECT RowArea(int row) const;
    RECT LabelArea(const TreeItem&) const;
    TreeItem* Hit(POINT, UINT& flags) const;
    int WidthOf(const TreeItem&) const;
    int LabelWidth(const std::string& text, bool isBold) const;
    int StateRoom(const TreeItem&) const;
    int ImageRoom() const;
    bool HasRootColumn() const { return Has(TVS_LINESATROOT) && Has(TVS_HASLINES | TVS_HASBUTTONS); }
    bool HasButton(const TreeItem&) const;
    void MeasureAll(); // after a change of font, images or indent
    int RowsSeen() const { return std::max(1, Height(Client()) / m_rowHeight); } // whole ones

    // --- scrolling ---
    void RowsChanged(int row, int by, int repaintFrom); // came or, below 0, went
    void ScrollTo(int topRow, int x);
    bool ScrollIntoView(const TreeItem&, bool sideways);
    void UpdateBarsLater(); // when they are seen or asked for: many items may be coming
    void UpdateBars();
    void Settle() // before anybody sees or asks where things are
    {
        if (m_barsAreStale)
            UpdateBars();
    }
    void RepaintRow(const TreeItem&) const;
    void RepaintFrom(int row) const;

    // --- TreeChoices.cpp: selection, and what is open ---
    bool Select(TreeItem*, UINT by); // false when the owner refuses
    void SetSelected(TreeItem*, UINT by);
    void LeaveBranch(TreeItem&); // before it goes
    void SetDropTarget(TreeItem*);
    bool Expand(TreeItem&, UINT how); // false when nothing changes
    void SetOpen(TreeItem&, bool);
    bool EnsureVisible(TreeItem&, bool sideways = true);

    // --- TreeInput.cpp ---
    void Press(POINT);
    bool TakeFocus(); // false when that ended the window
    void DoubleClick(POINT);
    void OnDrag(POINT) override {}
    void OnDragEnd(POINT, bool letGo) override;
    void Key(int key);
    TreeItem* ItemAfter(int key) const;
    void Toggle(HTREEITEM, UINT how); // as a person does: what opens comes into view
    void OpenBranch(HTREEITEM);
    void Search(const std::string& typed);
    TreeItem* FindFrom(TreeItem*, const std::string& beginning) const; // among the rows, once round; null: the first

    // --- TreeEditing.cpp: a field over the label ---
    HWND Edit(TreeItem&);
    bool EndEdit(bool keep); // false when there was none
    void PlaceEditor();      // over its label, as the edit begins
    void MoveEditor();       // along with its label
    void FitEditor() const;  // to what was typed
    static LRESULT CALLBACK EditorProcedure(HWND, UINT, WPARAM, LPARAM);

    // --- TreePainting.cpp ---
    void Paint(HDC) const override;
    void PaintRow(HDC, const TreeItem&, const RECT& row, bool isCustom) const;
    void PaintLines(HDC, const TreeItem&, const RECT& row) const;
    void PaintButton(HDC, const TreeItem&, const RECT& row) const;
    void PaintPictures(HDC, const TreeItem&, const RECT& row) const;
    void PaintLabel(HDC, const TreeItem&, const RECT& label, COLORREF text, COLORREF back) const;
    COLORREF Back() const { return m_back == CLR_NONE ? GetSysColor(COLOR_WINDOW) : m_back; }
    COLORREF TextColour() const;

    TreeItems m_items;
    std::vector<std::unique_ptr<TreeItem>> m_going; // taken out; their owner is told of each
    TreeItem *m_selected = nullptr, *m_dropTarget = nullptr;
    bool m_isActive = false; // has the focus, or was told so

    HIMAGELIST m_images = nullptr, m_stateImages = nullptr; // the owner's
    int m_indent = 0, m_rowHeight = 1;
    int m_ownHeight = -1; // set by the owner; -1: as font and images want it
    COLORREF m_back = CLR_NONE, m_text = CLR_NONE, m_insertMark = CLR_NONE;
    std::unique_ptr<void, BOOL (*)(HGDIOBJ)> m_boldFont {nullptr, DeleteObject};
    std::unique_ptr<Measuring> m_measuring, m_measuringBold; // these end before the font

    int m_top = 0, m_scrolled = 0; // the first row that is seen, and pixels to the left of the client area
    bool m_barsAreStale = false, m_isUpdatingBars = false;

    HTREEITEM m_pressed = nullptr; // where the mouse is held
    bool m_mayEdit = false;        // it was selected before and pressed on its label
    TypedBeginning m_sought;
    TypedCharacter m_typed;

    HWND m_editor = nullptr;
    HTREEITEM m_edited = nullptr;
    POINT m_editedAt {}; // where its label was when the editor was last placed
};
}
