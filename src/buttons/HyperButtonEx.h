// A small button that looks like a link or a picture: coloured text, underlined on demand, an image before it, a hand
// over it, and what is behind it shining through.
#pragma once

#include "buttons/ParentBackground.h"

class AFX_EXT_CLASS CHyperButtonEx : public CButton
{
public:
    CHyperButtonEx();
    ~CHyperButtonEx() override;

    // --- text ---
    void SetButtonText(LPCSTR text) { Set<CString>(m_strCaption, text); } // empty: the window's text
    void SetUnderline(BOOL when) { Set(m_nUnderline, when); }             // 0 never, 1 under the pointer, 2 always
    void SetNormalText(COLORREF colour) { Set(m_clrNormalText, colour); }
    void SetHoverText(COLORREF colour) { Set(m_clrHoverText, colour); }
    void SetBoldFont(BOOL bold) { Set(m_bBold, bold); }
    void SetCustomFont(LOGFONT&);
    void SetCustomFont(LPCSTR face, int size, int weight, BYTE italic); // "Default": the window's font again
    void SetToolTip(LPCSTR text, COLORREF back, COLORREF textColour);   // empty: none

    // --- images, by resource number; 0 is none ---
    void SetBitmap(UINT bitmap, UINT hoverBitmap, BOOL transparent, COLORREF transparentColour, UINT disabledBitmap);
    void MouseOverImage(UINT bitmap) { Set(m_nHoverImageId, bitmap); }

    // --- background ---
    void SetNormalBackground(COLORREF colour) { Set(m_clrNormalBack, colour); }
    void SetHoverBackground(COLORREF colour) { Set(m_clrHoverBack, colour); }
    void SetBGStyle(int style, UINT param);             // 0 colour, 1 pattern of a bitmap resource, 2 hatch
    void SetBgImage(BOOL use, UINT id);                 // one picture that the parent and its buttons share
    void IsFlat(BOOL flat, int round, COLORREF border); // a flat button is not transparent, and the other way round
    void IsTransparent(BOOL);
    void RoundedRect(int x, int y) { Set(m_round, CSize(x, y)); }
    // For a transparent button: copies what the parent has painted beneath it. Without force only until all is known.
    // The parent does so when it paints something else there or has moved the button; scrolled together, nothing
    // changes.
    void ResetBackgroundDC(CDC* parent, BOOL force, BOOL redraw);

    void RegisterLBDownMsg(HWND, UINT message, WPARAM, LPARAM); // posted when the left button goes down

    BOOL PreTranslateMessage(MSG*) override;
    void DrawItem(LPDRAWITEMSTRUCT) override;

protected:
    void PreSubclassWindow() override;
    BOOL OnEraseBkgnd(CDC*);
    BOOL OnSetCursor(CWnd*, UINT hit, UINT message);
    void OnMouseMove(UINT, CPoint);
    LRESULT OnMouseLeave(WPARAM, LPARAM);
    void OnLButtonDown(UINT, CPoint);
    void OnSize(UINT, int, int);
    DECLARE_MESSAGE_MAP()

private:
    void Repaint();
    template <class T> void Set(T& setting, const T& value)
    {
        if (setting == value)
            return;
        setting = value;
        Repaint();
    }
    struct Look // of the state in which it is drawn
    {
        bool enabled, underline;
        COLORREF text, back;
    };
    Look CurrentLook(UINT itemState) const;
    bool IsFramed(const Look&) const; // a transparent button that is disabled and stands out
    bool IsRounded() const { return m_bFlat && (m_round.cx || m_round.cy); }
    bool HasBackground() const { return m_bTransparent && m_background; }
    void CreateToolTip(); // also for a window that was made anew
    void ShowToolTip();
    void DrawFrame(CDC*, CRect&, const Look&);
    void PaintBackground(CDC*, const CRect&, const Look&);
    void DrawCaption(CDC*, CRect, CString, const Look&, const CRect& item);
    int DrawBitmap(CDC*, const CRect& item, int textWidth, const Look&); // the width it takes before the text
    void DrawTBitmap(CDC*, CBitmap&, const CRect&, COLORREF transparent);
    void MakeDisabled(CBitmap&);

    CString m_strCaption;
    COLORREF m_clrNormalText = 0x8C0000, m_clrHoverText = 0x7F0000;
    COLORREF m_clrNormalBack = 0xFFFFFF, m_clrHoverBack = 0xFFFFFF;
    COLORREF m_clrBorder = GetSysColor(COLOR_BTNSHADOW);
    COLORREF m_clrSampledBack = GetSysColor(COLOR_ACTIVEBORDER); // from the parent, at the first erase
    bool m_bBackSampled = false;
    int m_nUnderline = 0;
    BOOL m_bBold = FALSE, m_bCustomFont = FALSE;
    LOGFONT m_lfFont {};

    UINT m_nBitmapId = 0, m_nHoverImageId = 0, m_nDisabledBitmapId = 0;
    BOOL m_bTransparentBitmap = FALSE;
    COLORREF m_clrTransparent = 0xC0C0C0; // of the image

    BOOL m_bTransparent = FALSE, m_bFlat = TRUE;
    CSize m_round {13, 13};
    int m_nBgStyle = 0;
    UINT m_nBgStyleParam = 0;
    BOOL m_bUseBgImage = FALSE;
    UINT m_nBgImageId = 0;
    CBitmap m_bmpBackground; // the shared picture
    ParentBackground m_background;

    bool m_bHover = false;
    CToolTipCtrl m_ToolTip;
    struct
    {
        CString text;
        COLORREF back, colour;
    } m_tip {};
    HWND m_hNotifyWnd = nullptr;
    UINT m_nNotifyMsg = 0;
    WPARAM m_wNotifyParam = 0;
    LPARAM m_lNotifyParam = 0;
};
