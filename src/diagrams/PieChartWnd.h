// A pie of named slices, as a ring, flat or tilted, with a title, a list of labels and percentages. A click selects a
// slice; the pointer shows its name and share. InitGDIPlus must have been called before a pie is painted.
//
//     pie.Create("行业分布", rect, parent, id);
//     pie.InsertItem("bank", "银行 35%", 35, Gdiplus::Color(200, 60, 60));
//     pie.SetInclineAngle(50);
//
// Every change shows itself.
#pragma once

#include "diagrams/PieView.h"
#include "windows/ListeningWindow.h"
#include "windows/WindowHelpers.h"

class AFX_EXT_CLASS CPieChartWnd : public CWnd
{
    DECLARE_DYNAMIC(CPieChartWnd)
public:
    typedef ::pie_chart_style pie_chart_style;
    typedef ::pie_dock_style pie_dock_style;

    CPieChartWnd();
    ~CPieChartWnd() override;
    virtual BOOL Create(LPCTSTR title, const RECT& rect, CWnd* parent, UINT id);
    static Gdiplus::Color ColorConvert(COLORREF colour)
    {
        return {GetRValue(colour), GetGValue(colour), GetBValue(colour)};
    }

    // --- slices; the window owns them. Their order is that of the pie and of the labels ---
    // Null for an empty or known name, or a value that is not above 0.
    pie_chart_element* InsertItem(CString name, CString label, double value, Gdiplus::Color);
    int RemoveItem(CString name); // answers 0 when there is none; so do all that follow
    int RemoveItem(int position);
    int RemoveItem(pie_chart_element* element) { return RemoveItem(element->name); }
    void RemoveAllItem();
    void sortPiechartElements(int descending); // by value; of equal ones the later comes first
    void SortToOrginalOrder();

    pie_chart_element* GetPieChartItem(CString name) const;
    pie_chart_element* GetPieChartItem(int position) const;
    pie_chart_element* FindElement(int id) const; // the first one: after a removal, a new slice may get a known number
    int GetElementID(CString name) const;         // -1: none
    CString GetElementName(pie_chart_element* element) const { return element->name; }
    pie_chart_element* GetSelectedElement() const;
    int SetSelectedPieElement(CString name); // tells as a click does

    int UpdateItemValue(pie_chart_element*, double value); // 0 is refused
    int UpdateItemLabel(pie_chart_element*, CString label);
    int UpdateItemColor(pie_chart_element*, Gdiplus::Color);
    int SetPieElementGradientLight(pie_chart_element*, float factor); // 0 to 255: how much lighter
    int SetPieElementGradientLightAll(float factor);
    int SetPieElementGradientDark(pie_chart_element*, float factor);
    int SetPieElementGradientDarkAll(float factor);
    float GetElementGrLight(pie_chart_element* element) const { return element ? element->lightFactor : -1; }
    float GetElementGrDark(pie_chart_element* element) const { return element ? element->darkFactor : -1; }
    int SetElementTransparency(pie_chart_element*, float percent); // of a tilted pie's faces
    int SetElementTransparencyAll(float percent);
    int SetDistanceIndex(pie_chart_element*, int percent); // pulls it out by so much of the pie's width as it is now
    int SetDistanceIndexAll(int percent);

    // --- shape; angles that are no numbers change nothing ---
    // With labels beside it a pie is round in a window half as wide again as it is high; without (ShowPieLable),
    // always.
    void SetPieChartStyle(pie_chart_style style) { Change(m_look.style, style); }
    void SetStartAngle(float degrees);
    void SetInclineAngle(float degrees);
    int SetDepth(float pixels); // of a tilted pie as high as it is now; a negative one is refused with 0
    int SetHorizontalOffset(int pixels);

    // --- texts ---
    void SetPieChartTitle(CString title) { Change(m_look.title, title); }
    void SetTitleColor(Gdiplus::Color colour) { Change(m_look.titleColour, colour); }
    void SetTitleFont(LOGFONT);
    void ShowPieTitle(BOOL show) { Change(m_look.hasTitle, show != 0); }
    void DockTitle(pie_dock_style);
    void UndockTitle(int x, int y);
    void SetLabelColor(Gdiplus::Color colour) { Change(m_look.labelColour, colour); } // and the percentages'
    void SetLabelFont(LOGFONT);                                                       // the percentages' face
    void SetLabelBoxColor(Gdiplus::Color colour) { Change(m_look.labelBox, colour); } // behind the labels
    void ShowPieLable(BOOL);
    void ShowPercentagesOnPie(BOOL show) { Change(m_look.hasPercentages, show != 0); }

    // --- colours ---
    void SetBackgrndColor(Gdiplus::Color);
    void SetParentWindowColor(COLORREF colour) { Change(m_look.parentColour, colour); } // in the corners
    void EnableBkColorGradient(bool on) { Change(m_look.hasBackGradient, on); }
    int SetBackGroundGradientLight(float factor);
    int SetBackGroundGradientDark(float factor);
    float GetBackGroungGrLight() const { return m_look.backLightFactor; }
    float GetBackgroundGrDark() const { return m_look.backDarkFactor; }
    void SetItemHighlightColor(Gdiplus::Color colour) { Change(m_look.highlight, colour); }

    // --- the user ---
    void EnableTooltip(BOOL);
    void SetToolTipColor(COLORREF back, COLORREF text);
    // Gets (wParam, id of the selected slice or -1) for each click.
    void RegisterSelChangedNotify(CWnd* window, UINT message, WPARAM wParam, LPARAM lParam);

    // --- pictures ---
    int SaveImage(CString path); // as large as the window; the kind of file goes by its extension. 0: not written
    int SaveImage(int width, int height, CString path, CString caption);
    void SaveClipBoard();

    BOOL PreTranslateMessage(MSG*) override;

protected:
    int OnCreate(LPCREATESTRUCT);
    void OnSize(UINT, int, int);
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers all
    void OnVScroll(UINT code, UINT position, CScrollBar*);
    void OnLButtonDown(UINT, CPoint);
    void OnMouseMove(UINT, CPoint);
    BOOL OnSetCursor(CWnd*, UINT, UINT);
    DECLARE_MESSAGE_MAP()

private:
    template <class Value> void Change(Value& setting, const Value& value)
    {
        setting = value;
        Repaint(*this);
    }
    // 0 without an element.
    template <class Set> int ChangeElement(pie_chart_element*, Set set);
    template <class Set> int ChangeAll(Set set);
    void ElementsChanged();
    void Select(pie_chart_element*);
    void SetTip(const pie_chart_element*, CPoint pointer); // null: none
    void RenewTip();

    PieView View(CSize);
    PieView View(); // in the window
    bool DrawPicture();
    std::unique_ptr<Gdiplus::Bitmap> Draw(const PieView&) const;
    bool Save(const PieView&, const CString& path) const;

    int LastLabelRow(); // the first row when scrolled to the end
    void ScrollLabels(int row);
    void UpdateLabelBar();
    CRect Bound() const; // of the pie in the window

    PieLook m_look;
    std::vector<std::unique_ptr<pie_chart_element>> m_elements;
    int m_firstLabel = 0;
    CScrollBar m_labelBar;

    PieView m_shown; // what the picture shows: while nothing else is to be seen, it is shown again
    std::unique_ptr<Gdiplus::CachedBitmap> m_picture;

    CToolTipCtrl m_toolTip;
    bool m_hasToolTip = true, m_isOverSlice = false;
    CString m_tip, m_tipName; // what it says, and of which slice

    ListeningWindow m_listener;
    UINT m_message = 0;
    WPARAM m_wParam = 0;
    LPARAM m_lParam = 0; // told last
};

// For hosts without colours of their own.
extern const Gdiplus::Color pie_default_colors[16];

class AFX_EXT_CLASS CPieChartEx : public CPieChartWnd
{
public:
    using CPieChartWnd::InsertItem;
    pie_chart_element* InsertItem(CString name, CString label, double value, COLORREF colour)
    {
        return CPieChartWnd::InsertItem(name, label, value, ColorConvert(colour));
    }
    pie_chart_element* InsertItem(CString name, CString label, double value); // in one of the colours above
};
