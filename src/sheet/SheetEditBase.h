// The editor that an extended grid places over a cell. It keeps what the keys decided about the end of the edit and, as
// it loses the focus, hands it to the grid with its text; a grid that lets no edit end gets it back, open.
#pragma once

#include "ZAMCommon.h"

class CUGCtrl;

class AFX_EXT_CLASS CUGEditBase : public CEdit
{
public:
    CUGEditBase();
    ~CUGEditBase() override;
    UINT GetLastKey() const { return m_lastKey; }

    CUGCtrl* m_ctrl = nullptr; // the grid's to set; without one the parent window is taken

protected:
    LRESULT WindowProc(UINT message, WPARAM, LPARAM) override;
    void UpdateCtrl(); // paints anew, with what lies beneath; only where visual styles are on

    virtual bool CanGrow() const { return false; } // when the text does
    void PlaceText();

    BOOL OnChange();
    BOOL OnKillfocus();
    void OnLButtonDown(UINT flags, CPoint);
    HBRUSH CtlColor(CDC*, UINT kind);
    DECLARE_MESSAGE_MAP()

    bool Cancel(); // ends the edit without its text

    int m_continueCol = 0; // where editing goes on afterwards
    long m_continueRow = 0;
    int m_cancel = 0;   // the text is not taken
    int m_continue = 0; // editing goes on
    UINT m_lastKey = 0; // a virtual key or a character

private:
    LRESULT BeginEdit(WPARAM, LPARAM);
    LRESULT EndEdit(WPARAM, LPARAM);
    bool IsComplete(UINT& character);
    bool Verify(UINT& character);
    bool Navigate(UINT key);
    bool Continue(int cols, long rows);
    bool PaintThemed();

    UINT m_lead = 0;           // the first byte of a character, waiting for the second
    bool m_isVerified = false; // the character that the edit control handles
};
