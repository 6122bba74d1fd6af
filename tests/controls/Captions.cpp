#include "testing/Testing.h"

#include "buttons/HyperButtonEx.h"
#include "controls/SwitchEx.h"
#include "controls/TextProgressCtrl.h"

// -1,234,567.89 must not read "234,567".
TEST_F(DesktopTest, ACaptionWithoutRoomEndsInDots)
{
    constexpr DWORD kShown = WS_CHILD | WS_VISIBLE;
    const CRect place(10, 10, 70, 34);
    CTextProgressCtrl bar;
    CHyperButtonEx link;
    CSwitchEx labels(host, nullptr);
    labels.SetStyle(SWITCH_BUTTON_EQUAL);
    labels.InsertSwitchLabel(0, "", 0, 0, 0, 0, 0);
    bar.Create(kShown, place, &host, 1);
    link.Create("", kShown, place + CPoint(100, 0), &host, 2);
    labels.Create("SwitchEx", "", kShown, place + CPoint(200, 0), &host, 3);

    const std::tuple<const char*, CWnd*, std::function<void(LPCSTR)>> kinds[] = {
        {"progress bar", &bar, [&](LPCSTR text) { bar.SetWindowText(text); }},
        {"picture button", &link, [&](LPCSTR text) { link.EnableWindow(), link.SetWindowText(text); }},
        {"disabled", &link, [&](LPCSTR text) { link.EnableWindow(FALSE), link.SetWindowText(text); }},
        {"label bar", &labels, [&](LPCSTR text) { labels.ModifySwitchLabel(0, text, ""); }},
    };
    for (const auto& [name, window, write] : kinds) {
        const auto pictureOf = [&](const CString& text) {
            write(text);
            Pump();
            return Picture(*window).pixels;
        };
        const CString figure = "-1,234,567.89";
        const auto whole = pictureOf(figure);
        int shown = figure.GetLength();
        while (shown > 0 && pictureOf(figure.Left(shown) + "...") != whole)
            --shown;
        EXPECT_GT(shown, 1) << name;
    }
}
