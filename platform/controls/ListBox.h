// The list box: texts or owner-drawn items, scrolled by whole items.
//
// The open list of a combo box is one too (DropList.h).
#pragma once

#include "controls/Standard.h"

#include <vector>

namespace controls {

// Where an item stands after another came, or went, at a place. -1: it went itself.
inline int PlaceAfterAdding(int item, int at) { return item >= at ? item + 1 : item; }
inline int PlaceAfterRemoving(int item, int at) { return item == at ? -1 : item > at ? item - 1 : item; }

class ListBox : public StandardControl
{
public:
    using StandardControl::StandardControl;

protected:
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;

    int Count() const { return static_cast<int>(m_items.size()); }
    int Current() const { return m_current; }
    void SetCurrent(int item); // -1 for none; tells nobody
    int ItemAt(POINT) const;   // -1 outside, and below the last
    void ScrollTo(int topItem);
    void ScrollIntoView(int item);
    virtual void OnKey(int key);
    virtual bool ShowsFocus() const { return HasFocus(); }
    virtual void TellSelection(); // that the person has chosen another one

private:
    struct Item
    {
        std::string text;
        ULONG_PTR data = 0;
        int height = 0;
        bool selected = false; // where several can be
    };

    Answer OnItems(UINT message, WPARAM, LPARAM);     // ListItems.cpp
    Answer OnSelection(UINT message, WPARAM, LPARAM); // ListInput.cpp
    Answer OnInput(UINT message, WPARAM, LPARAM);     // ListInput.cpp
    Answer OnPlaces(UINT message, WPARAM, LPARAM);
    Answer OnWindow(UINT message, WPARAM, LPARAM);

    bool IsItem(int i) const { return i >= 0 && i < Count(); }
    bool IsOwnerDrawn() const { return Has(LBS_OWNERDRAWFIXED | LBS_OWNERDRAWVARIABLE); }
    bool HasTexts() const { return !IsOwnerDrawn() || Has(LBS_HASSTRINGS); }
    bool IsMultiple() const { return Has(LBS_MULTIPLESEL | LBS_EXTENDEDSEL); }
    bool IsSelected(int i) const { return IsMultiple() ? m_items[i].selected : i == m_current; }

    // --- ListItems.cpp ---
    int Insert(int at, LPARAM textOrData);
    int Remove(int item);
    void RemoveAll();
    void TellRemoved(int item) const;
    int SortedPlace(const Item&) const;
    bool IsBefore(const Item&, const Item&) const;
    int MeasuredHeight(int item) const;
    int Find(int after, const char* text, bool whole) const; // -1 when there is none
    LRESULT CopyText(int item, char* to) const;

    // --- ListInput.cpp ---
    enum class Pick { Only, Toggle, Extend };
    void Choose(int item, Pick);
    Pick PickBy(bool control, bool shift) const;
    int ItemAfter(int key) const;
    void Search(const std::string& typed);
    void OnDrag(POINT) override;
    void OnDragEnd(POINT, bool letGo) override;

    // --- ListBox.cpp ---
    int HeightOf(int item) const { return Has(LBS_OWNERDRAWVARIABLE) ? m_items[item].height : m_itemHeight; }
    int FitsFrom(int topItem) const; // whole items, at least one
    int LastTop() const;
    RECT RectOf(int item) const;
    // The keys begin at the current item; where none is, at the first row that is seen, also in an empty list.
    RECT FocusRow() const;
    void RepaintCurrent();
    bool HasFocusRect(int item) const;
    void UpdateFontHeight();
    void FitWholeItems() const;
    void UpdateBar();
    void UpdateBarLater(); // when the list is painted: many items may be coming
    void Paint(HDC) const override;
    void PaintItem(HDC, int item, const RECT&) const;
    void LetOwnerDraw(HDC, int item, const RECT&) const;

    std::vector<Item> m_items;
    int m_current = -1; // the selected one; where several can be, the one with the keys
    int m_anchor = -1;  // where a selection by Shift begins
    int m_top = 0;
    int m_itemHeight = 1;
    int m_extent = 0, m_scrolled = 0; // width to be reached by the horizontal bar, and what is left of the edge
    bool m_hasBar = false;            // made with one; it shows while there is something to scroll
    bool m_barIsStale = false;
    int m_pressed = -1; // the selection before the press
    TypedCharacter m_typed;
    TypedBeginning m_sought;
};
}
