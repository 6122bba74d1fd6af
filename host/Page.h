// The pages of the example terminal. Each is one file in pages/, and nothing else needs to know of it:
//
//     static CWnd* create(CWnd* parent) { ... }
//     static const Page page("Grid", "报价表", create);
//
// Page.cpp puts them in the order of a trader's day; a page that it does not name stands last.
#pragma once

#include "framework.h"

#include <memory>
#include <string>
#include <vector>

struct Page
{
    const char* name;  // for the command line
    const char* title; // in the list at the side
    // Makes the page's window, a child of `parent`. The terminal gives it its place, shows and hides it; the window's
    // object ends with the window (PostNcDestroy). Null when it cannot be made: then the page before stays.
    CWnd* (*create)(CWnd* parent);
    SIZE least; // what it needs to show all; in less room it scrolls

    Page(const char* name, const char* title, CWnd* (*create)(CWnd*), SIZE least = {});
    static const std::vector<const Page*>& All(); // as they are listed
    static const Page* Find(const std::string& name);
    const char* Section() const; // under which heading
};

// A page in which a person writes.
class TextPage : public CWnd
{
public:
    explicit TextPage(const char* title) : m_title(title) {}
    // Before another text takes its place, and before the terminal closes: asks whether to save what was written.
    // False: the person would rather go on with it.
    bool MayGo();

protected:
    virtual bool IsChanged() = 0;
    virtual bool Save() = 0;
    bool SavesByKey(const MSG&); // Ctrl+S

private:
    const char* m_title;
};

// While a person writes in a cell, rows stay where they are.
inline bool IsWriting()
{
    char kind[8] = "";
    ::GetClassName(::GetFocus(), kind, sizeof kind);
    return !lstrcmpi(kind, "EDIT");
}

// Ctrl+PageUp and Ctrl+PageDown turn the terminal's pages, and F6 leads to their list. A page that handles the keys of
// its controls leaves these.
inline bool TurnsPage(const MSG& message)
{
    return message.message == WM_KEYDOWN && GetKeyState(VK_CONTROL) < 0
           && (message.wParam == VK_PRIOR || message.wParam == VK_NEXT);
}
inline bool IsTerminals(const MSG& message)
{
    return TurnsPage(message) || (message.message == WM_KEYDOWN && message.wParam == VK_F6);
}

std::string BesideTheProgram(const std::string& file); // its whole path
