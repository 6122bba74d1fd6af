#include "tests/hostile/Hostile.h"

#include "controls/pictures/PictureEx.h"
#include "controls/web/WebBrowser2.h"
#include "controls/web/WebCommands.h"
#include "testing/GifFile.h"
#include "testing/ScratchFolder.h"

// A page of links of every kind, and an animated picture.
struct OutsideFiles : ScratchFolder
{
    OutsideFiles()
    {
        std::string page = "<body style='margin:0'>";
        for (const std::string& link : {std::string(kWebCommandAddress), std::string("page.htm"),
                                        std::string("javascript:window.close()"), std::string("page.htm' target='_blank")})
            page += "<a href='" + link + "'><div style='height:150px'>link</div></a>";
        Write("page.htm", page);
        const CRect all(0, 0, 40, 40);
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
    browser.RegisterWebEventNotify(page, WM_USER + 14, WM_USER + 15, WM_USER + 16);
    browser.EnablePopNoIEWindow(Below(2));
    browser.EnableAllBeforeNavigateNotify(Below(2));
    browser.Navigate(Files() / "page.htm");
    page.May([&] { browser.Navigate(Files() / "page.htm"); });
    page.May([&] { browser.GoBack(); });
    page.May([&] { browser.Refresh(); });
    page.May([&] { browser.Stop(); });
    page.May([&] { browser.Quit(); });
});

static const Joins animation("animation", [](Page& page) {
    auto& picture = page.Add<CPictureEx>();
    picture.Create("", kShown | SS_NOTIFY, kPlace, &page, kControl);
    picture.Load(Files() / "picture.gif");
    picture.Draw();
    page.May([&] { picture.Load(Files() / "picture.gif"); });
    page.May([&] { picture.Draw(); });
    page.May([&] { picture.Stop(); });
    page.May([&] { picture.SetBkColor(RGB(0, 0, 200)); });
});
