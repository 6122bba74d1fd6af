// A push button that shows a colour, and opens a palette to choose another one.
//
//     m_ink.Create("", WS_CHILD | WS_VISIBLE | WS_TABSTOP, rect, this, kInk);
//     m_ink.SetColour(RGB(255, 0, 0));
//     ON_MESSAGE(PICKER_SELENDOK, OnInk) // LRESULT OnInk(WPARAM colour, LPARAM controlId)
#pragma once

#include "ZAMCommon.h"

// Sent to the parent, with the colour in wParam and the picker's control id in lParam. CLR_DEFAULT is the automatic
// one.
enum : UINT {
    PICKER_SELCHANGE = WM_USER + 1001, // the person looks at another colour
    PICKER_DROPDOWN,
    PICKER_CLOSEUP, // comes before one of these:
    PICKER_SELENDOK,
    PICKER_SELENDCANCEL // the colour is the one from before
};

class AFX_EXT_CLASS CColourPicker : public CButton
{
    DECLARE_DYNCREATE(CColourPicker)
public:
    enum SelectionMode : UINT { TextMode = 1, BackgroundMode = 2 }; // which of its two colours a picker is about
    CColourPicker() = default;
    ~CColourPicker() override;

    COLORREF GetColour() const { return m_mode == TextMode ? m_textColour : m_backColour; }
    void SetColour(COLORREF colour) { m_mode == TextMode ? SetTextColour(colour) : SetBkColour(colour); }
    COLORREF GetBkColour() const { return m_backColour; }
    void SetBkColour(COLORREF);
    COLORREF GetTextColour() const { return m_textColour; }
    void SetTextColour(COLORREF);
    void SetSelectionMode(UINT mode) { m_mode = mode; }
    UINT GetSelectionMode() const { return m_mode; }

    // The boxes above and below the palette; without a text there is none.
    void SetDefaultText(LPCSTR text) { m_defaultText = text; }
    void SetCustomText(LPCSTR text) { m_customText = text; }
    void SetTrackSelection(BOOL track) { m_track = track; } // takes each colour that the person looks at
    BOOL GetTrackSelection() const { return m_track; }

protected:
    void DrawItem(LPDRAWITEMSTRUCT) override;
    void PreSubclassWindow() override;
    void SetWindowSize(); // high enough for the arrow, and at least as wide as two

    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnClicked();
    LRESULT OnSelChange(WPARAM colour, LPARAM);
    LRESULT OnSelEndOK(WPARAM colour, LPARAM);
    LRESULT OnSelEndCancel(WPARAM colour, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    bool IsOpen() const { return m_popup && ::IsWindow(m_popup); }
    int ArrowSide() const;
    CRect ArrowRect(const CRect& client) const;
    CRect FaceRect(const CRect& client) const;
    void Redraw();
    void Tell(UINT message, WPARAM colour) const;
    LRESULT End(UINT message, COLORREF);

    HWND m_popup = nullptr; // the palette, while it is open
    BOOL m_track = FALSE;
    COLORREF m_backColour = GetSysColor(COLOR_3DFACE), m_textColour = GetSysColor(COLOR_BTNTEXT);
    UINT m_mode = BackgroundMode;
    CString m_defaultText = "自动", m_customText = "更多...";
};

AFX_EXT_CLASS void DDX_ColourPicker(CDataExchange*, int id, COLORREF&);
