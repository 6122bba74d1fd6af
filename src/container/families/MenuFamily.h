// The pop-up menu that a host can give the page. Still to come.
#pragma once

#include "container/ContainerCore.h"

class MenuFamily : public ContainerCore
{
public:
    bool InitContainerMenu(const std::string& imagePath, int imageCount) override { return false; }
    bool AppendMenuA(int parentMenu, int item, const std::string& text, bool enabled, bool checked, bool newColumn,
                     int image) override
    {
        return false;
    }
    bool AppendSeparator(int parentMenu) override { return false; }
    bool TrackPopupMenu(int id, int x, int y) override { return false; }
    int AppendChildMenu(int parentMenu, const std::string& text) override { return -1; }
    void SetDisplayMode(int mode) override {}
    void RadioMenuItem(int item, bool on) override {}
    int CheckMenuItem(int item, bool checked) override { return -1; }
    bool CheckMenuRadioItem(int first, int last, int item) override { return false; }
    int EnableMenuItem(int item, bool enabled) override { return -1; }
    int SetAlpha(int alpha) override { return -1; }
    bool SetSelectDisableMode(bool on) override { return false; }
    bool SetMenuTitle(const std::string& title, bool flag) override { return false; }
    bool SetMenuTitleColor(COLORREF, COLORREF, COLORREF) override { return false; }
    bool RemoveMenuTitle() override { return false; }
    bool SetMenuText(int item, const std::string& text) override { return false; }
    bool SetMenuImg(int item, int image) override { return false; }

protected:
    static constexpr int kFirstItem = 41100, kLastItem = 41600; // command ids: an item's number is added to the first
    void OnMenuRClick(UINT command);
    DECLARE_MESSAGE_MAP()
};
