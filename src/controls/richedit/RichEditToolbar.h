// The tool bar of the rich text editor: buttons, whose commands its parent gets, and between them the font's name and
// size and the text's colour. What is chosen there goes to the parent as RULER_SET_FONT_...
#pragma once

#include "controls/colourpicker/ColourPicker.h"

class AFX_EXT_CLASS CFontComboBox : public CComboBox // the names of all fonts
{
public:
    void FillCombo();
    void SelectFontName(const CString& face); // one that is not there changes nothing
    void SetMaxWidth(int pixels) { m_widest = pixels; }
    int GetMaxWidth() const { return m_widest; } // of the names; the list opens at least as wide

protected:
    static int CALLBACK EnumFontProc(const LOGFONT*, const TEXTMETRIC*, DWORD kind, LPARAM combo);
    void OnDropdown();
    DECLARE_MESSAGE_MAP()

private:
    int m_widest = 0;
};

class AFX_EXT_CLASS CSizeComboBox : public CComboBox // sizes in points
{
public:
    void FillCombo();
    void SelectSize(int points); // one that is not there changes nothing
};

class AFX_EXT_CLASS CRRECToolbar : public CToolBarCtrl
{
public:
    CRRECToolbar();
    ~CRRECToolbar() override;
    using CToolBarCtrl::Create;
    BOOL Create(CWnd* parent, CRect& rect);

    // What the text has. A box that somebody is just using keeps what it shows.
    void SetFontName(const CString& face);
    void SetFontSize(int points);
    void SetFontColor(COLORREF);

protected:
    BOOL PreTranslateMessage(MSG*) override;
    void OnSelchangeFont();
    void OnSelchangeSize();
    LRESULT OnColorButton(WPARAM, LPARAM);
    LRESULT OnColorClosed(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    bool AddButtons(HINSTANCE resources, const struct ToolBarResource&);
    CRect Widen(int separator, int width); // to where a control stands on it
    void CreateBoxes();
    void TellDone(const CWnd& box);

    CFontComboBox m_font;
    CSizeComboBox m_size;
    CColourPicker m_colour;
};
