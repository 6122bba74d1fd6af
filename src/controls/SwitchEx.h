// A row or column of text labels, one of them current. A click posts the label's message to the owner window or,
// for a menu label, calls the menu callback. Labels that need more room than the bar has scroll with two arrows.
// With the focus, which Tab or the host gives it, the arrow keys, Home and End go from label to label as clicks do; a
// menu waits for the space bar or Return.
//
// The caller makes the window with CWnd::Create and the class name "SwitchEx".
#pragma once

#include "ZAMCommon.h"

enum SwitchStyle : int {
    SWITCH_TAB = 0,          // trapezoids
    SWITCH_BUTTON_EQUAL = 1, // buttons that share the width
    SWITCH_BUTTON_FIT = 2,   // buttons as wide as their captions
    SWITCH_BUTTON = 3,       // as 1, in other colours
    SWITCH_SPECIAL = 4,      // tabs slanted on the right
    SWITCH_TAB_V = 5,        // from here on from top to bottom
    SWITCH_BUTTON_FIT_V = 6,
    SWITCH_BUTTON_V = 7,
    SWITCH_SPECIAL_V = 8
};

// One label.
struct RgnInfoEx
{
    CRect m_rcInner; // where the caption stands
    CRect m_rcOuter; // what a click hits
    CString m_strCaption;
    CString m_strTip; // without one the label never lights up under the pointer
    BOOL m_bMenu = FALSE;
    UINT m_nMsg = 0; // 0: nothing is posted
    UINT m_wParam = 0;
    LPARAM m_lParam = 0;
    long m_bRenotify = 0; // a click on the current label posts again
};

class AFX_EXT_CLASS CSwitchEx : public CWnd
{
public:
    using MenuCallBack = void (*)(CWnd* bar, CWnd* parent, int left, int top, int right, int bottom, UINT message,
                                  UINT wParam, LPARAM lParam);

    CSwitchEx(HWND owner, CWnd* parent); // parent: passed on to the menu callback
    ~CSwitchEx() override;

    // --- labels: what changes shows with the next repaint, which lays the bar out ---
    void InsertSwitchLabel(int index, const char* caption, UINT message, UINT wParam, LPARAM lParam, int menu,
                           long renotify);
    void InsertSwitchLabel(int index, const char* caption, const char* tip, UINT message, UINT wParam, LPARAM lParam,
                           int menu, long renotify);
    void ModifySwitchLabel(int index, const char* caption, const char* tip);
    void ClearAllLabel();
    int GetTabNum() const { return static_cast<int>(m_labels.size()); }
    CString GetCaption(int index) const;
    RgnInfoEx& aRgnAt(int index) { return m_labels[index]; } // index: a label's
    static constexpr int kNoLabel = -999;
    void SetCurLabel(int index); // repaints; beyond the last: the last
    int GetCurLabel() const { return m_current; }
    void SetSpecialTextColor(UINT index, COLORREF); // survives a change of the schema

    // --- looks and wiring ---
    void SetStyle(SwitchStyle style) { m_style = style; } // before the schema: it chooses colours by the style
    void SetFontColorSchema(COLORREF back, COLORREF currentTab, COLORREF label, COLORREF hot, COLORREF frame,
                            COLORREF text, COLORREF currentText, COLORREF hotText, COLORREF arrow, int fontHeight,
                            const char* face);
    int IsBlackColorScheme(int colour) const;
    void SetMenuCallBack(MenuCallBack callBack) { m_menuCallBack = callBack; }
    void SetWindowHandle(HWND owner) { m_owner = owner; }

    // --- geometry ---
    void SetRect(int left, int top, int right, int bottom);  // lays a horizontal bar out
    void SetRectV(int left, int top, int right, int bottom); // a vertical one
    BOOL SetWindowPos(const CWnd* insertAfter, int x, int y, int width, int height, UINT flags);
    int GetNeedWidth(); // along the bar, for all labels
    BOOL PtInRect(POINT p) const { return m_bar.PtInRect(p); }
    BOOL ProcessMsg(UINT message, WPARAM wParam, LPARAM lParam);

    BOOL PreTranslateMessage(MSG*) override;

protected:
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override;
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnPaint();
    LRESULT OnMouseLeave(WPARAM, LPARAM);
    UINT OnGetDlgCode() { return DLGC_WANTARROWS; }
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    void OnSetFocus(CWnd*) { Invalidate(FALSE); }
    void OnKillFocus(CWnd*) { Invalidate(FALSE); }
    DECLARE_MESSAGE_MAP()

private:
    // Along the bar is from left to right, in the vertical styles from top to bottom.
    bool IsVertical() const { return m_style >= SWITCH_TAB_V; }
    bool IsTab() const { return m_style == SWITCH_TAB || m_style == SWITCH_TAB_V; }
    bool IsSpecial() const { return m_style == SWITCH_SPECIAL || m_style == SWITCH_SPECIAL_V; }
    bool IsFit() const { return m_style == SWITCH_BUTTON_FIT || m_style == SWITCH_BUTTON_FIT_V; }
    int Start(const CRect& r) const { return IsVertical() ? r.top : r.left; }
    int End(const CRect& r) const { return IsVertical() ? r.bottom : r.right; }
    int Length() const { return End(m_bar) - Start(m_bar); }
    int Thickness() const { return IsVertical() ? m_bar.Width() : m_bar.Height(); }
    CRect Slice(int from, int to) const; // of the bar
    CRect Trimmed(CRect, int fromStart, int fromEnd) const;

    // --- layout ---
    struct Place
    {
        CRect inner, outer;
    };
    int PlaceLabels(); // what they need along the bar
    int CaptionLength(CDC*, const CString&) const;
    static CString Stacked(const CString&, int* lines = nullptr); // a caption from top to bottom
    void LayOut();
    void ApplyScroll();
    void Changed(); // a label or its looks

    // --- arrows ---
    enum Arrow { Backward, Forward };
    CRect ArrowRect(Arrow arrow) const;
    void ArrowTriangle(Arrow, POINT (&corners)[3]) const;
    bool ClickArrow(CPoint);
    void BringIntoSight(int label);

    // --- mouse and keys ---
    int LabelAt(CPoint, bool trimmed) const; // -1: none
    void Hover(CPoint);
    void SetTip(const CString&);
    void Click(CPoint);
    int LabelAfter(UINT key) const; // -1: no key that moves
    void Press(int label);
    void Notify(int label);

    // --- painting ---
    bool IsLabel(int index) const { return index >= 0 && index < GetTabNum(); }
    void Redraw();
    void DrawSwitch(CDC*);
    void PaintTabs(CDC*);
    void PaintTab(CDC*, int label, COLORREF fill, COLORREF text, const CRect& caption);
    void PaintCurrentTab(CDC*);
    void PaintArrows(CDC*);
    void PaintRightLine(CDC*);
    void PaintButtons(CDC*);
    void PaintCaption(CDC*, int label, const CRect&, COLORREF, UINT format);
    void PaintFocus(CDC*);
    void PaintButtonCaption(CDC*, int label, COLORREF);
    void TabShape(const RgnInfoEx&, CRgn&) const;
    COLORREF TextColour(int label) const;

    // The schema, in the order of its colours.
    enum { Back, CurrentTab, Label, Text, CurrentText, HotTab, HotText, Edge, Arrows, CurrentButton, ColourCount };
    struct LabelColour
    {
        COLORREF colour;
        bool special; // a change of the schema leaves it
    };

    HWND m_owner;
    CWnd* m_parent;
    MenuCallBack m_menuCallBack = nullptr;
    SwitchStyle m_style = SWITCH_TAB;
    std::vector<RgnInfoEx> m_labels;
    std::vector<LabelColour> m_labelColours; // one a label
    std::vector<Place> m_places;             // where the last layout put each label before any scrolling
    CRect m_bar {0, 0, 0, 0};
    int m_current = 0, m_hovered = -1;
    int m_firstVisible = 0;
    bool m_arrowsShown = false; // the labels need more room than the bar has
    bool m_laidOut = true;      // since the last change
    COLORREF m_colours[ColourCount] = {0x000000, 0x000080, 0x808080, 0x000000, 0xC0C0C0,
                                       0x808080, 0x000000, 0x000000, 0x000080, 0x303030};
    CFont m_font;
    CToolTipCtrl m_tips;
    CString m_tip; // what it says now
};
