// The pages of the example terminal. Each is one file in pages/, and nothing else needs to know of it:
//
//     class Research : public PageWindow { ... };
//     const Page page("Research", "研究报告", OpenPage<Research>);
//
// Page.cpp puts them in the order of a trader's day; a page that it does not name stands last.
#pragma once

#include "Colours.h"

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

template <class Window> CWnd* OpenPage(CWnd* parent)
{
    auto* const page = new Window;
    return page->Open(parent) ? page : nullptr;
}

// A page's window, whose object ends with it. It paints its ground, and on it what Draw adds, also below controls that
// let it shine through.
class PageWindow : public CWnd
{
public:
    explicit PageWindow(COLORREF ground = kPaper) : m_ground(ground) { m_font.CreatePointFont(90, "宋体"); }
    BOOL Open(CWnd* parent) { return Create(nullptr, "", WS_CHILD | WS_CLIPCHILDREN, CRect(), parent, 1); }

protected:
    virtual void Draw(CDC&, CRect /*client*/) {} // in the page's font
    void OnContextMenu(CWnd* from, CPoint at);   // a table offers to copy what is selected there
    BOOL OnEraseBkgnd(CDC*);
    HBRUSH OnCtlColor(CDC*, CWnd*, UINT kind);
    void PostNcDestroy() override { delete this; }
    DECLARE_MESSAGE_MAP()

    CFont m_font;

private:
    const COLORREF m_ground;
    CBrush m_paper {m_ground};
};

// A page that is a dialog: Tab, Enter, the arrows and Alt with a letter go through its controls.
class DialogPage : public PageWindow
{
public:
    DialogPage() : PageWindow(GetSysColor(COLOR_BTNFACE)) {}
    BOOL Open(CWnd* parent) { return Create("#32770", "", WS_CHILD, CRect(), parent, 1); }

protected:
    BOOL PreTranslateMessage(MSG*) override;
};

// A page in which a person writes: its text is opened from a file, and saved by a button or Ctrl+S.
class TextPage : public PageWindow
{
public:
    explicit TextPage(const char* title) : m_title(title) {}
    // Before another text takes its place, and before the terminal closes: asks whether to save what was written.
    // False: the person would rather go on with it.
    bool MayGo();

protected:
    virtual CWnd& Editor() = 0;
    virtual bool IsChanged() = 0;
    virtual bool Load(CString& path) = 0; // asks for the file; its path stays empty when none is chosen
    virtual bool Store(CString& path) = 0;
    virtual void Say(const CString& news) = 0;

    void OnOpen();
    void OnSave();
    bool Save();
    BOOL PreTranslateMessage(MSG*) override;

private:
    const char* m_title;
};

// The first window of a kind in another one. Containers and frames of the library make theirs themselves.
template <class Window> Window* FindInside(CWnd& holder)
{
    for (CWnd* child = holder.GetTopWindow(); child; child = child->GetNextWindow()) {
        if (auto* const found = dynamic_cast<Window*>(child))
            return found;
        if (auto* const found = FindInside<Window>(*child))
            return found;
    }
    return nullptr;
}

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
