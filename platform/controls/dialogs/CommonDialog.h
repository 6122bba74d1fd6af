// What the system's ready-made dialogs are built on: an object that a dialog's messages come to, and a way to lay
// out its items in pixels.
#pragma once

#include "commctrl.h"
#include "user/Dialogs.h"

namespace dialogs {

class CommonDialog
{
public:
    CommonDialog(const CommonDialog&) = delete;
    CommonDialog& operator=(const CommonDialog&) = delete;
    virtual ~CommonDialog() = default;

protected:
    CommonDialog() = default;

    INT_PTR Run(const kernel::DialogTemplate&, HWND owner); // modal: what End was given
    HWND Open(const kernel::DialogTemplate&, HWND owner);   // stays open; deletes this object with its window
    void End(INT_PTR result) { EndDialog(m_window, result); }

    virtual void Begin() {}                     // the items are there
    virtual void Command(int id, int code) = 0; // a button was pressed, a text changed, a choice was made

    virtual void Draw(const DRAWITEMSTRUCT&) {} // an item that leaves its looks to the dialog

    HWND Item(int id) const { return GetDlgItem(m_window, id); }
    std::string TextOf(int id) const;
    void SetText(int id, const std::string& text) const { SetWindowText(Item(id), text.c_str()); }
    LRESULT Tell(int id, UINT message, WPARAM wParam = 0, LPARAM lParam = 0) const
    {
        return SendMessage(Item(id), message, wParam, lParam);
    }
    LRESULT Tell(int id, UINT message, WPARAM wParam, const std::string& text) const
    {
        return Tell(id, message, wParam, reinterpret_cast<LPARAM>(text.c_str()));
    }
    std::string ChosenIn(int listBox) const; // empty when nothing is

    HWND m_window = nullptr;

private:
    static INT_PTR CALLBACK Procedure(HWND, UINT message, WPARAM, LPARAM);
    bool* m_hasBegun = nullptr; // of one that stays open: Open's
};

// Items at their places in pixels.
kernel::DialogItem Label(LPCSTR text, int x, int y, int width, int height = 14);
kernel::DialogItem Field(UINT id, int x, int y, int width, DWORD style = 0);
kernel::DialogItem List(UINT id, int x, int y, int width, int height, DWORD style = 0);
kernel::DialogItem Choice(UINT id, int x, int y, int width);
kernel::DialogItem Button(UINT id, LPCSTR text, int x, int y, int width, DWORD style = 0);
kernel::DialogItem Group(LPCSTR text, int x, int y, int width, int height);
kernel::DialogTemplate DialogOf(LPCSTR caption, int width, int height, std::vector<kernel::DialogItem>);
}
