// A combo box that tells windows of its owner's choice what the person does. The messages are posted.
#pragma once

#include "ZAMCommon.h"

class AFX_EXT_CLASS CXComboBox : public CComboBox
{
public:
    CXComboBox();
    ~CXComboBox() override = default;
    BOOL Create(DWORD style, const RECT&, CWnd* parent, UINT id) override; // with a font of its own: 宋体, 9 points
    void SetComboFont(int pointSize, const CString& face);                 // in tenths of a point

    // A null window: nobody is told any more. The last argument of each is not used.
    void RegisterSelChangeNotify(HWND, UINT message, UINT wParam, LPARAM = 0); // lParam: the selection, -1 for none
    void RegisterFocusNotify(HWND, UINT message, UINT wParam, LPARAM = 0);     // lParam: 0 gained, 1 lost
    void RegisterEditChangeNotify(HWND, UINT message, UINT = 0, LPARAM = 0);   // (0, the combo box's window)

protected:
    void OnSelchange();
    void OnComboSetFocus();
    void OnComboKillFocus();
    void OnEditchange();
    DECLARE_MESSAGE_MAP()

private:
    struct Notice
    {
        HWND window = nullptr;
        UINT message = 0, wParam = 0;
        void Post(LPARAM lParam) const
        {
            if (window)
                ::PostMessage(window, message, wParam, lParam);
        }
    };
    Notice m_selection, m_focus, m_edited;
    CFont m_font;
};
