// The field and the button of a combo tree, and what watches the windows under it while its tree is open.
#pragma once

#include "windows/SubclassWnd.h"

class ComboTree;

class AFX_EXT_CLASS ComboTreeEdit : public CEdit // shows a text, which nobody can change here
{
protected:
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers all
    void OnLButtonDown(UINT keys, CPoint);
    void OnKillFocus(CWnd* next);
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    BOOL OnMouseWheel(UINT keys, short delta, CPoint);
    void OnFocusChanged();
    int OnMouseActivate(CWnd*, UINT, UINT) { return MA_ACTIVATE; }
    UINT OnGetDlgCode();

    void OnChar(UINT, UINT, UINT) {}
    void OnContextMenu(CWnd*, CPoint) {}
    void OnMouseMove(UINT, CPoint) {}
    void OnLButtonDblClk(UINT keys, CPoint point) { OnLButtonDown(keys, point); }
    LRESULT OnChangeText(WPARAM, LPARAM) { return 0; }
    DECLARE_MESSAGE_MAP()

private:
    ComboTree& Combo() const;
};

class AFX_EXT_CLASS ComboTreeButton : public CButton
{
protected:
    void DrawItem(LPDRAWITEMSTRUCT) override;
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    UINT OnGetDlgCode();
    DECLARE_MESSAGE_MAP()

private:
    ComboTree& Combo() const;
};

class AFX_EXT_CLASS ComboTreeHook : public CSubclassWnd
{
public:
    void Init(HWND window, ComboTree* combo, BOOL hookNow);
    void HookParent();
    void UnhookParent() { Unhook(); }

protected:
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override;
    BOOL IsMsgOK(UINT message, WPARAM wParam, LPARAM lParam) const; // a command of the combo itself

private:
    bool IsClickElsewhere(UINT message, WPARAM wParam) const;

    ComboTree* m_combo = nullptr;
    HWND m_window = nullptr;
};
