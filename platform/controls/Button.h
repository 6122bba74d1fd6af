// The button in all its kinds: push buttons, check boxes, radio buttons, group boxes, owner-drawn ones.
#pragma once

#include "controls/Standard.h"

namespace controls {

class Button : public StandardControl
{
public:
    using StandardControl::StandardControl;

private:
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;
    Answer OnState(UINT message, WPARAM, LPARAM);
    Answer OnInput(UINT message, WPARAM, LPARAM);
    Answer OnWindow(UINT message, WPARAM, LPARAM);

    DWORD Kind() const { return GetWindowLong(m_window, GWL_STYLE) & BS_TYPEMASK; }
    bool IsPush() const { return Kind() == BS_PUSHBUTTON || Kind() == BS_DEFPUSHBUTTON; }
    bool IsRadio() const { return Kind() == BS_RADIOBUTTON || Kind() == BS_AUTORADIOBUTTON; }
    bool HasMark() const { return !IsPush() && Kind() != BS_GROUPBOX && Kind() != BS_OWNERDRAW; }
    UINT DialogCode() const;

    void OnDrag(POINT) override;
    void OnDragEnd(POINT, bool letGo) override;
    void SetPushed(bool);
    void SetCheck(UINT);
    void Click();
    template <class Action> void ForOtherRadios(Action) const; // of the group
    void ClearGroup() const;
    void TakeTabStop() const;

    // --- ButtonPainting.cpp ---
    void Paint(HDC) const override;
    void PaintPush(HDC) const;
    void PaintMarked(HDC) const;
    void PaintGroup(HDC) const;
    void PaintFace(HDC, RECT area, UINT format) const; // text or picture
    void PaintText(HDC, const RECT&, UINT format) const;
    void LetOwnerDraw(HDC) const;
    UINT TextFormat(UINT standard) const;
    RECT TextBox(HDC, const RECT& area, UINT format) const;

    UINT m_check = BST_UNCHECKED;
    bool m_pushed = false;
    HANDLE m_image = nullptr; // the owner's
};
}
