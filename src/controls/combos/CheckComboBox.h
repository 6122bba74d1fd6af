// A combo box with a check box before each item. The open list stays open while boxes are clicked; the field shows the
// selected item with its box, which can be clicked too. The space key does the same.
//
// The parent hears of each change by WM_COMMAND with 0 in the high word.
#pragma once

#include "windows/SubclassWnd.h"

class AFX_EXT_CLASS CCheckComboBox : public CComboBox
{
public:
    CCheckComboBox();
    ~CCheckComboBox() override = default;
    BOOL Create(DWORD style, const RECT&, CWnd* parent, UINT id) override; // give it CBS_HASSTRINGS

    // Posted when the person checks or unchecks an item: its index, and the combo box's window.
    void RegisterItemClickNotify(HWND, UINT message, UINT = 0, LPARAM = 0);
    // Posted when the list closes and when it opens: 0, and the combo box's window.
    void RegisterUpDown(HWND, UINT closed, UINT opened);

    // An item that does not exist is not checked, and cannot be.
    void CheckAll(BOOL check);
    BOOL GetCheck(int item) const { return Has(item) && m_checks[item]; }
    BOOL SetCheck(int item, BOOL check); // answers how it was

protected:
    void DrawItem(LPDRAWITEMSTRUCT) override;
    void MeasureItem(LPMEASUREITEMSTRUCT) override;
    void PreSubclassWindow() override;

    LRESULT OnAddString(WPARAM, LPARAM);
    LRESULT OnDeleteString(WPARAM item, LPARAM);
    LRESULT OnResetContent(WPARAM, LPARAM);
    HBRUSH OnCtlColor(CDC*, CWnd* list, UINT kind);
    void OnChar(UINT key, UINT repeat, UINT flags);
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    void OnLButtonDown(UINT keys, CPoint);
    void OnLButtonDblClk(UINT keys, CPoint point) { OnLButtonDown(keys, point); }
    BOOL OnDropDown();
    BOOL OnDropUp();
    DECLARE_MESSAGE_MAP()

private:
    // What the person does in the open list, which is the system's window.
    class List : public CSubclassWnd
    {
    public:
        explicit List(CCheckComboBox& combo) : m_combo(combo) {}
        HWND Window() const { return m_hWnd; }

    private:
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override;
        LRESULT Ask(UINT message, WPARAM wParam = 0, LPARAM lParam = 0)
        {
            return CSubclassWnd::WindowProc(message, wParam, lParam);
        }
        int ItemAt(CPoint);
        bool OnPress(CPoint); // false: the host has ended the combo box meanwhile
        bool IsInside(CPoint) const;

        CCheckComboBox& m_combo;
        bool m_chooses = false; // the press was on an item's text: the release selects it and closes the list
    };

    bool Has(int item) const { return item >= 0 && item < static_cast<int>(m_checks.size()); }
    int TextHeight() const;
    int BoxWidth() const { return TextHeight() + 6; }
    void ToggleByPerson(int item);
    void Command(UINT code);

    HWND m_clickWindow = nullptr, m_upDownWindow = nullptr;
    UINT m_clickMessage = 0, m_closedMessage = 0, m_openedMessage = 0;
    std::vector<BYTE> m_checks; // one an item
    List m_list {*this};
    bool m_fieldMeasured = false;
};
