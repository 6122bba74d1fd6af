/*
 * Sets up four page cases whose controls work on outside material: a web browser, a script editor,
 * a scrolling report and an animated picture. Each case creates its control, gives it content and
 * then hands the page actions that reload, change or stop it in any order. The browser, editor and
 * picture read their files from one scratch folder, which Files() writes on first use and keeps
 * until the program ends.
 */
#include "tests/hostile/Hostile.h"

#include "controls/ScintillaWnd.h"
#include "controls/pictures/PictureEx.h"
#include "controls/web/WebBrowser2.h"
#include "controls/web/WebCommands.h"
#include "pages/ScrollContainer.h"
#include "testing/GifFile.h"
#include "testing/ScratchFolder.h"

// A page of links of every kind, and an animated picture.
struct OutsideFiles : ScratchFolder
{
    OutsideFiles()
    {
        std::string page = "<body style='margin:0'>";
        // Each link becomes a block 150 pixels high, so the four fill 600 pixels. The last text
        // closes the href quote itself and leaves the target's quote open for the "'>" added
        // below, which yields a link to a new window.
        for (const std::string& link :
             {std::string(kWebCommandAddress), std::string("page.htm"), std::string("javascript:window.close()"),
              std::string("page.htm' target='_blank")})
            page += "<a href='" + link + "'><div style='height:150px'>link</div></a>";
        Write("page.htm", page);
        const CRect all(0, 0, 40, 40);
        // Both frames cover the whole 40 by 40 picture, so each one replaces the other completely.
        Write("picture.gif", gif::File({40, 40}, {{all, GifFrame::Red, 5, 2}, {all, GifFrame::Blue, 5, 3}}));
    }
};
static const OutsideFiles& Files()
{
    static const OutsideFiles files;
    return files;
}

static const Joins browser("browser", [](Page& page) {
    auto& browser = page.Add<CWebBrowser2>();
    browser.Create("", kShown, kPlace, &page, kControl);
    // Three different message numbers, so the page can tell the browser's notices apart.
    browser.RegisterWebEventNotify(page, WM_USER + 14, WM_USER + 15, WM_USER + 16);
    browser.EnablePopNoIEWindow(Below(2));
    browser.EnableAllBeforeNavigateNotify(Below(2));
    browser.Navigate(Files() / "page.htm");
    page.May([&] { browser.Navigate(Files() / "page.htm"); });
    page.May([&] { browser.GoBack(); });
    page.May([&] { browser.Refresh(); });
    page.May([&] { browser.Stop(); });
    page.May([&] { browser.Quit(); });
    page.May([&] { browser.ExecWB(OLECMDID_SELECTALL, 0, nullptr, nullptr); });
    page.May([&] { browser.ExecWB(OLECMDID_COPY, 0, nullptr, nullptr); });
    page.May([&] { browser.SetVisible(Below(4) != 0); });
});

static const Joins script("script", [](Page& page) {
    // The library registers the editor's window class, so it has to be loaded before Create.
    CScintillaWnd::LoadScintillaDll(nullptr);
    auto& editor = page.Add<CScintillaWnd>();
    editor.Create("", kShown, kPlace, &page, kControl);
    editor.Init_PY();
    editor.SetText("def a(b):\n\treturn [b, '买入']\n");
    editor.SendMessage(EM_SETEVENTMASK, 0, ENM_CHANGE | ENM_SELCHANGE | ENM_SCROLL);
    page.May([&] { editor.SetText("a(b)\nc"); });
    page.May([&] { editor.ReplaceAll("b", "a\n", Below(2)); });
    page.May([&] { editor.LoadFile(Files() / "page.htm"); });
    // The cast only satisfies a parameter that is not const; the literal must not be written to.
    page.May([&] { editor.SearchForward(const_cast<char*>("a")); });
    page.May([&] { editor.Undo(); });
    page.May([&] { editor.AddBookmark(Below(4)); });
    page.May([&] { editor.UpdateUI(); });
});

static const Joins reportPage("report page", [](Page& page) {
    auto& report = page.Add<ScrollContainer>();
    report.Create(&page, kPlace, kShown | WS_CLIPCHILDREN, kControl);
    // The id from AddWnd is not kept. The actions below draw ids from 0 to 5 instead, which may or
    // may not name a window.
    const auto add = [&report](int kind) {
        int id;
        report.AddWnd("表", static_cast<EWndType>(kind), id, 30, Below(2) ? -1 : 60, -1, Below(3));
    };
    for (int kind = 0; kind < 5; ++kind)
        add(kind);
    report.AdjustAllWnd();
    // Copies add, which is local to this setup, while the report it refers to belongs to the page.
    // Kinds here run from 0 to 7, beyond the five added at first.
    page.May([add] { add(Below(8)); });
    page.May([&] { report.DeleteWnd(Below(6)); });
    page.May([&] { report.AdjustAllWnd(); });
    page.May([&] { report.ReverseAllList(); });
    page.May([&] { report.SetWndHigth(Below(6), Below(300), TRUE); });
});

static const Joins animation("animation", [](Page& page) {
    auto& picture = page.Add<CPictureEx>();
    // SS_NOTIFY makes a static control report clicks to its parent, which it would not do
    // otherwise.
    picture.Create("", kShown | SS_NOTIFY, kPlace, &page, kControl);
    picture.Load(Files() / "picture.gif");
    picture.Draw();
    // Loads over a picture that may be playing or already stopped.
    page.May([&] { picture.Load(Files() / "picture.gif"); });
    page.May([&] { picture.Draw(); });
    page.May([&] { picture.Stop(); });
    page.May([&] { picture.SetBkColor(RGB(0, 0, 200)); });
});
