// The editor of cells with a mask: it admits only what the mask does, as much as there are places for, and writes the
// mask's own characters itself. What does not fit is dropped, also a point that is typed early: 33.91 in 0000.00
// becomes 3391. A price needs no mask but a look in CUGCtrl::OnEditFinish.
//
// A mask's characters are 0 digit, 9 digit or space, # digit, space or sign, L letter, ? letter or space, A letter or
// digit, a letter, digit or space, & and C anything printable; others stand for themselves, as any does behind a \.
#pragma once

#include "sheet/SheetEditBase.h"

class AFX_EXT_CLASS CUGMaskedEdit : public CUGEditBase
{
public:
    CUGMaskedEdit();
    ~CUGMaskedEdit() override;
    BOOL PreCreateWindow(CREATESTRUCT&) override;
    int SetMask(LPCSTR mask);      // null or empty: none
    int MaskString(CString* text); // makes it fit; 1 without a mask

protected:
    int MaskKeyStrokes(UINT* character); // 1: admitted
    void ShowInvalidEntryMessage();

    void OnSetFocus(CWnd* old);
    void OnKillFocus(CWnd* next);
    void OnChar(UINT character, UINT repeats, UINT flags);
    LRESULT OnImeChar(WPARAM character, LPARAM);
    void OnUpdate();
    DECLARE_MESSAGE_MAP()

private:
    struct Place // a character of the text
    {
        bool takesInput;
        UINT character; // what the mask says there: itself, or what it stands for
    };
    bool IsAdmitted(UINT character);
    std::vector<UINT> InputIn(const CString& text, size_t place) const;
    bool AddInput(CString& text, const std::vector<UINT>& input) const;

    bool m_isInserting = false;  // the editor's own typing, which nothing checks
    std::vector<Place> m_places; // empty: no mask
    CString m_text;              // as the mask had it last
};
