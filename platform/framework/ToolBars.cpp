#include "afxext.h"

IMPLEMENT_DYNAMIC(CToolBarCtrl, CWnd)
IMPLEMENT_DYNAMIC(CToolBar, CToolBarCtrl)

BOOL CToolBar::Create(CWnd* parent, DWORD style, UINT id) { return CreateEx(parent, 0, style, CRect(), id); }

// The low half of the style says where a frame would dock it, and means other things to the control.
BOOL CToolBar::CreateEx(CWnd* parent, DWORD controlStyle, DWORD style, CRect, UINT id)
{
    return CToolBarCtrl::Create((style & ~CBRS_ALL) | controlStyle | CCS_NODIVIDER, CRect(), parent, id);
}

BOOL CToolBar::LoadToolBar(LPCSTR name)
{
    const HINSTANCE module = AfxFindResourceHandle(name, RT_TOOLBAR);
    const HRSRC resource = FindResource(module, name, RT_TOOLBAR);
    const auto* const words = static_cast<const WORD*>(LockResource(LoadResource(module, resource)));
    enum { Version, Width, Height, Count, Commands };
    if (!words || words[Version] != 1 || SizeofResource(module, resource) < (Commands + words[Count]) * sizeof(WORD))
        return FALSE;
    CBitmap pictures;
    if (!pictures.Attach(AfxLoadSysColorBitmap(module, FindResource(module, name, RT_BITMAP))))
        return FALSE;

    while (GetButtonCount())
        DeleteButton(0);
    const CSize size(words[Width], words[Height]);
    SetBitmapSize(size);
    SetButtonSize(size + CSize(7, 6));
    BITMAP bitmap;
    pictures.GetBitmap(&bitmap);
    int picture = AddBitmap(bitmap.bmWidth / std::max(1L, long(size.cx)), &pictures);
    for (int i = 0; i < words[Count]; ++i) {
        const WORD command = words[Commands + i];
        const TBBUTTON button {
            command ? picture++ : 0, command, TBSTATE_ENABLED, command ? TBSTYLE_BUTTON : TBSTYLE_SEP, 0, -1};
        AddButtons(1, &button);
    }
    return TRUE;
}
