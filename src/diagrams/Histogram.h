// Named values as a row of columns, or as a line, over a ruler. The first item stands at the right end. A click on a
// column selects it.
//
//     histogram.SetSelectChangeMsg(m_hWnd, kSelected);
//     histogram.AddItem({"600000", 12.5});
//     histogram.Invalidate(); // no change shows itself
#pragma once

#include "ZAMCommon.h"

struct HistogramItem
{
    CString name;
    double value = 0;
};

class AFX_EXT_CLASS ZAMHistogram : public CWnd
{
public:
    enum TYPE : int { Columns, Line }; // any other is a line, too

    ZAMHistogram();
    BOOL Create(CWnd* parent, const RECT& rect, DWORD style, UINT id);

    int AddItem(const HistogramItem&); // its number; -1 when there is no room for more
    void DeleteItem(int item);         // the ruler and the selection stay as they are
    void Clear();
    bool SetSelect(int item); // false for none of the items
    // Gets (item, 0) when the user has chosen one.
    void SetSelectChangeMsg(HWND window, UINT message) { m_listener = window, m_message = message; }

    void SetTitle(const CString& title) { m_title = title; }
    void SetScale(double); // the ruler shows values divided by it; 0 changes nothing
    void SetShowBottomStr(int show) { m_showsNames = show; }
    void SetBaseZero(int on) { m_isBaseZero = on; } // else the ruler begins at the least value, when none is below 0
    void SetDecimalBit(int decimals);               // 0 to 6; others change nothing
    void SetType(TYPE type) { m_type = type; }

    // A column has its first colour at both edges and the second one in its middle.
    void SetBkCol(COLORREF colour) { m_back = colour; }
    void SetPositiveColumnCol(COLORREF edge, COLORREF middle) { m_positive = {edge, middle}; }
    void SetNegativeColumnCol(COLORREF edge, COLORREF middle) { m_negative = {edge, middle}; }
    void SetSelectedColumnCol(COLORREF edge, COLORREF middle) { m_selectedColours = {edge, middle}; }
    void SetAxesCol(COLORREF colour) { m_axes = colour; }
    void SetTitleCol(COLORREF colour) { m_titleColour = colour; }
    void SetNumCol(COLORREF colour) { m_number = colour; }

    CRect GetHistogramRect() const; // where the columns stand

protected:
    void PreSubclassWindow() override;
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT, int, int);
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers all
    void OnLButtonDown(UINT, CPoint);
    DECLARE_MESSAGE_MAP()

private:
    static constexpr int kMostItems = 2000;
    struct Colours
    {
        COLORREF edge, middle;
    };
    struct Spacing // of the columns
    {
        int width = 0, gap = 0; // no width: there are more columns than pixels
        int Pitch() const { return width + gap; }
    };

    struct RulerForm // of its figures
    {
        double unit;
        const char* name; // of the unit, behind them
        int decimals;
    };

    int Count() const { return int(m_items.size()); }
    bool HasSelection() const { return m_selected >= 0 && m_selected < Count(); }
    Spacing FindSpacing(const CRect& plot) const;
    int ZeroY(const CRect& plot) const;
    CRect ColumnRect(int item, const CRect& plot, const Spacing&) const;
    CRect NameRect(int item, const CRect& plot, const Spacing&, int room) const;
    static CString Number(double, int decimals);
    RulerForm FindRulerForm(CDC*) const;
    CString RulerFigure(double, const RulerForm&) const;

    void DrawAxes(CDC*, const CRect& client);
    void DrawRuler(CDC*, const CRect& plot) const;
    void DrawTick(CDC*, const CRect& plot, int y, const CString& text) const;
    void DrawItems(CDC*, const CRect& plot, const Spacing&) const;
    void DrawNames(CDC*, const CRect& plot, const Spacing&) const;
    void DrawSelection(CDC*, const CRect& plot, const Spacing&) const;
    void DrawTitle(CDC*, CRect, const CString&) const;
    void DrawNumber(CDC*, CRect, const CString&) const;
    int TextWidth(CDC*, const CString&) const; // as a number or a name
    static void DrawColumn(CDC*, const CRect&, const Colours&);

    std::vector<HistogramItem> m_items;
    double m_maximum = 0, m_minimum = 0; // of all items since the last Clear
    int m_selected = -1;
    int m_pitch = 0; // of the columns that the user sees

    CString m_title;
    double m_scale = 1;
    int m_showsNames = 1, m_isBaseZero = 0, m_decimals = 2;
    TYPE m_type = Columns;
    HWND m_listener = nullptr;
    UINT m_message = 0;

    Colours m_positive {RGB(178, 89, 114), RGB(235, 196, 207)}, m_negative {RGB(72, 155, 99), RGB(186, 223, 198)},
        m_selectedColours {RGB(0, 0, 255), RGB(144, 162, 179)};
    COLORREF m_back = RGB(255, 255, 255), m_axes = 0, m_titleColour = 0, m_number = 0;
    CFont m_titleFont, m_numberFont;
};
