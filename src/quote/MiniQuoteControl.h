// A small order book of one security: five asks, five bids, and the prices of the day.
//
// A press on a price tells the parent (see SetNotifyMessage); one on the caption of a level offers to follow the orders
// there. Create it from the template of its layout: panel.Create(panel.GetTemplate(), parent). Until its first quote it
// shows invented prices; one with an m_nStatus of 1 shows none meanwhile.
#pragma once

#include "ZAMCommon.h"

struct MiniQuoteData
{
    static constexpr int kLevels = 10; // the panel shows the first five

    int m_nStatus = 0; // anything else: no figures are shown
    float m_fPreClose = 5.73f, m_fOpen = 5.68f, m_fNow = 5.69f;
    float m_fTop = 6.31f, m_fBottom = 5.48f;           // the day's limits
    float m_fInterest = 0.38f;                         // accrued
    float m_fBuyPrice[kLevels], m_fSellPrice[kLevels]; // the best first
    int m_nBuyVolume[kLevels], m_nSellVolume[kLevels];

    MiniQuoteData(); // a book to look at until quotes come
};

class AFX_EXT_CLASS CMiniQuoteControl : public CDialog
{
    DECLARE_DYNAMIC(CMiniQuoteControl)
public:
    explicit CMiniQuoteControl(BYTE wide, CWnd* parent = nullptr); // wide: bids beside the asks, not below
    ~CMiniQuoteControl() override;

    void SetQuote(const MiniQuoteData&); // repaints what changed
    const MiniQuoteData& GetQuote() const { return m_quote; }

    // Posted to the parent for a press on a price: wParam is the price in thousandths, lParam WM_LBUTTONDOWN or
    // WM_RBUTTONDOWN.
    void SetNotifyMessage(UINT message) { m_message = message; }

    BYTE IsWide() const { return m_wide; }
    UINT GetTemplate() const { return m_wide ? 10003 : 10002; }
    CSize GetReqSize() const { return m_size; } // once it is created

    // It has no fields to go through: keys and the mouse are its parents' to see, like a control's.
    BOOL PreTranslateMessage(MSG* message) override { return CWnd::PreTranslateMessage(message); }

protected:
    BOOL OnInitDialog() override;
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers it
    void OnMouseMove(UINT, CPoint);
    LRESULT OnMouseLeave(WPARAM, LPARAM);
    void OnLButtonDown(UINT, CPoint) { Press(WM_LBUTTONDOWN); }
    void OnRButtonDown(UINT, CPoint) { Press(WM_RBUTTONDOWN); }
    void OnDestroy();
    DECLARE_MESSAGE_MAP()

private:
    enum class Align { Left, Centre, Right };
    struct Figure // a text where the template has a placeholder
    {
        int place; // the placeholder's id
        CString text;
        COLORREF colour;
        Align align = Align::Left;
        float price = 0;
        bool operator==(const Figure&) const = default;
    };
    std::vector<Figure> Prices() const; // those that a press tells of first
    std::vector<Figure> Volumes() const;
    COLORREF PriceColour(float price) const;

    CRect Place(int placeholder) const; // as far as it lies on the panel
    int PlaceAt(CPoint) const;          // of a price or caption; 0: none
    bool IsCaption(int place) const;
    void Repaint(int place);
    void Highlight(int place);
    void Press(UINT message);
    bool ShowFollowMenu(int caption); // false: the panel is gone

    void DrawBackground(CDC&) const;
    void DrawFigure(CDC&, const Figure&) const;
    void DrawFrame(CDC&, CRect) const;
    void FillGradient(CDC&, const CRect&, COLORREF top, COLORREF bottom) const;

    MiniQuoteData m_quote;
    BYTE m_wide;
    CSize m_size {0, 0};
    UINT m_message = 0;
    int m_hot = 0; // the placeholder under the pointer, 0: none
    CFont m_font;
    CToolTipCtrl m_tip;
    HMODULE m_gradientLibrary = nullptr;
    decltype(&::GradientFill) m_gradientFill = nullptr;
};
