// The text of the rich text editor. It posts to its parent, by the registered messages RICHEDIT_..., which keys are
// pressed, that the text has changed, and that the focus comes or goes.
#pragma once

#include "RegisteredMessages.h"
#include "scrolling/SkinScrollBar.h"

class AFX_EXT_CLASS CRulerRichEdit : public CRichEditCtrl
{
    DECLARE_DYNAMIC(CRulerRichEdit)
public:
    ~CRulerRichEdit() override;
    using CRichEditCtrl::Create;
    BOOL Create(DWORD style, CRect rect, CWnd* parent);                 // "Riched20.dll" must be loaded
    void SetDigitalOnly(BOOL digitsOnly) { m_digitsOnly = digitsOnly; } // of what is typed from now on

    // The whole text, by a program while somebody may be typing: the caret stays as far from the end as it was.
    void Rewrite(LPCSTR text);

    // Comparing the whole text after each change takes its time, so a change is told only while somebody asks for it.
    void ReportChanges(bool);

protected:
    LRESULT WindowProc(UINT message, WPARAM, LPARAM) override;
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    void OnHScroll(UINT code, UINT position, CScrollBar*);
    UINT OnGetDlgCode() { return DLGC_WANTALLKEYS; }
    void OnChange();
    void OnFocus() { Post(RICHEDIT_EN_SETFOCUS); }
    void OnFocusLost() { Post(RICHEDIT_EN_KILLFOCUS); }
    DECLARE_MESSAGE_MAP()

private:
    long Length() const;                     // in characters, as positions and the limit are
    bool PastesByItself();                   // true: the system has nothing to do any more
    bool MayEnter(const std::string&) const; // the person, in place of the selection
    void Post(UINT message, LPARAM = 0) const;
    void UpdateRuler() const;

    ScrollBarSkin m_skin;
    BOOL m_digitsOnly = FALSE;
    bool m_reportsChanges = true;
    CString m_lastText; // as last reported
};
