// The pop-up menu that a host can give the page: items by number, child menus, marks, pictures and a title.
#pragma once

#include "container/ContainerCore.h"
#include "menus/ThemedMenus.h"

class MenuFamily : public WithThemedMenus<ContainerCore>
{
public:
    bool InitContainerMenu(const std::string& imagePath, int imageCount) override;
    bool AppendMenuA(int parentMenu, int item, const std::string& text, bool enabled, bool checked, bool newColumn,
                     int image) override;
    bool AppendSeparator(int parentMenu) override;
    bool TrackPopupMenu(int id, int x, int y) override;
    int AppendChildMenu(int parentMenu, const std::string& text) override;
    void SetDisplayMode(int mode) override;
    void RadioMenuItem(int item, bool on) override;
    int CheckMenuItem(int item, bool checked) override;
    bool CheckMenuRadioItem(int first, int last, int item) override;
    int EnableMenuItem(int item, bool enabled) override;
    int SetAlpha(int alpha) override;
    bool SetSelectDisableMode(bool on) override;
    bool SetMenuTitle(const std::string& title, bool flag) override;
    bool SetMenuTitleColor(COLORREF, COLORREF, COLORREF) override;
    bool RemoveMenuTitle() override;
    bool SetMenuText(int item, const std::string& text) override;
    bool SetMenuImg(int item, int image) override;

protected:
    static constexpr int kFirstItem = 41100, kLastItem = 41600; // command ids: an item's number is added to the first
    void EndPage() override;
    void OnMenuRClick(UINT command);
    void OnSysColorChange();
    void OnContextMenu(CWnd*, CPoint);
    BOOL PreTranslateMessage(MSG*) override;
    DECLARE_MESSAGE_MAP()

private:
    bool HasMenu() const { return m_menu.m_hMenu != nullptr; }
    void EndMenu();
    CNewMenu& MenuOf(int parentMenu); // the page's own unless it names a child
    int IconOf(int image);            // in the page's store; -1: there is no such picture

    CNewMenu m_menu;
    bool m_answersButton = false;          // it came up since the right button went down
    std::vector<CNewMenu*> m_vecChildMenu; // by their numbers; they belong to the menus that they hang from
    CImageList m_imgMenu;                  // pictures of the items, as the host's file has them
    CNewMenuIconsRef m_icons;              // made from them; no other page's items change these
};
