/*
 * Builds the page's pop-up menu, shows it and passes the number of the chosen item to the
 * listener. An item's number becomes a command id by adding kFirstItem, and OnMenuRClick takes it
 * off again: 5 travels as 41105 and comes back as 5. InitContainerMenu has to come first, since
 * without a menu the calls that add or change items do nothing or answer false or -1. Pictures
 * wait in m_imgMenu and enter the store m_icons when an item first asks for them. EndMenu drops
 * all of this together, at the end of a page and before a new menu is made.
 */
#include "container/families/MenuFamily.h"
#include "windows/StillThere.h"

BEGIN_MESSAGE_MAP(MenuFamily, WithThemedMenus<ContainerCore>)
    ON_COMMAND_RANGE(kFirstItem, kLastItem, OnMenuRClick)
    ON_WM_SYSCOLORCHANGE()
    ON_WM_CONTEXTMENU()
END_MESSAGE_MAP()

constexpr int kImage = 19; // width and height of an item's picture

static UINT Marked(bool on) { return on ? MF_CHECKED : MF_UNCHECKED; }
static UINT Enabled(bool on) { return on ? MF_ENABLED : MF_GRAYED | MF_DISABLED; }

// --- building it ---

void MenuFamily::EndMenu()
{
    // Goes before DestroyMenu, which ends the child menus that these pointers lead to.
    m_vecChildMenu.clear();
    m_menu.DestroyMenu();
    m_imgMenu.DeleteImageList();
    m_icons = nullptr;
}

void MenuFamily::EndPage()
{
    EndMenu();
    ContainerCore::EndPage();
}

bool MenuFamily::InitContainerMenu(const std::string& imagePath, int imageCount)
{
    EndMenu();
    CBitmap strip;
    // The file is loaded as one row of squares, so four pictures make it 76 by 19 pixels. If the
    // path, the count or the loading fails, the menu is still made, only without pictures.
    if (!imagePath.empty() && imageCount >= 1 && imageCount < 1000
        && strip.Attach(
            ::LoadImage(nullptr, imagePath.c_str(), IMAGE_BITMAP, imageCount * kImage, kImage, LR_LOADFROMFILE))) {
        m_imgMenu.Create(kImage, kImage, ILC_COLOR24 | ILC_MASK, 0, imageCount);
        // Black pixels of the strip become transparent.
        m_imgMenu.Add(&strip, RGB(0, 0, 0));
    }
    return m_menu.CreatePopupMenu();
}

CNewMenu& MenuFamily::MenuOf(int parentMenu)
{
    // With two children, 0 and 1 name them, while -1 and 2 both lead to the page's own menu.
    const bool isChild = parentMenu >= 0 && parentMenu < static_cast<int>(m_vecChildMenu.size());
    return isChild ? *m_vecChildMenu[static_cast<size_t>(parentMenu)] : m_menu;
}

// A picture is added to the store once; later items that ask for it get the index which FindIndex
// reports.
int MenuFamily::IconOf(int image)
{
    if (image < 0 || image >= m_imgMenu.GetImageCount())
        return -1;
    if (!m_icons)
        m_icons = new CNewMenuBitmaps;
    const UINT id = static_cast<UINT>(image) + 1;
    if (const int known = m_icons->FindIndex(id); known >= 0)
        return known;
    // ExtractIcon makes a new icon that belongs to the caller, so it is destroyed here once Add is
    // done with it.
    const HICON icon = m_imgMenu.ExtractIcon(image);
    const int added = static_cast<CNewMenuBitmaps&>(*m_icons).Add(icon, id);
    DestroyIcon(icon);
    return added;
}

bool MenuFamily::AppendMenuA(int parentMenu, int item, const std::string& text, bool enabled, bool checked,
                             bool newColumn, int image)
{
    // 500 is the highest number taken, as 41100 + 500 is kLastItem. A command beyond that would
    // fall outside the range that the message map sends to OnMenuRClick.
    if (!HasMenu() || item < 0 || item > kLastItem - kFirstItem)
        return false;
    const UINT flags = Enabled(enabled) | Marked(checked) | (newColumn ? MF_MENUBARBREAK : 0);
    // A picture that does not exist gives -1, and the item is appended without one instead of
    // being refused.
    const int icon = IconOf(image);
    return MenuOf(parentMenu).AppendODMenu(text.c_str(), flags, kFirstItem + item, icon < 0 ? nullptr : m_icons, icon);
}

bool MenuFamily::AppendSeparator(int parentMenu)
{
    return HasMenu() && MenuOf(parentMenu).AppendMenuA(MF_SEPARATOR, 0, nullptr);
}

int MenuFamily::AppendChildMenu(int parentMenu, const std::string& text)
{
    CNewMenu* const child = HasMenu() ? MenuOf(parentMenu).AppendODPopupMenu(text.c_str()) : nullptr;
    if (!child)
        return -1;
    // The answer is the child's place in this list, which MenuOf takes as parentMenu, so children
    // can have children of their own.
    m_vecChildMenu.push_back(child);
    return static_cast<int>(m_vecChildMenu.size()) - 1;
}

// --- its looks, which all menus of the process share ---

void MenuFamily::SetDisplayMode(int mode) { CNewMenu::SetMenuDrawMode(static_cast<UINT>(mode)); }

int MenuFamily::SetAlpha(int alpha) { return HasMenu() ? CNewMenu::SetAlpha(static_cast<BYTE>(alpha)) : -1; }

bool MenuFamily::SetSelectDisableMode(bool on) { return HasMenu() && CNewMenu::SetSelectDisableMode(on); }

// --- changing it. Items are found in child menus too ---

void MenuFamily::RadioMenuItem(int item, bool on)
{
    if (HasMenu())
        m_menu.SetRadio(kFirstItem + item, on);
}

int MenuFamily::CheckMenuItem(int item, bool checked)
{
    return HasMenu() ? static_cast<int>(m_menu.CheckMenuItem(kFirstItem + item, Marked(checked))) : -1;
}

bool MenuFamily::CheckMenuRadioItem(int first, int last, int item)
{
    return HasMenu()
           && m_menu.CheckMenuRadioItem(kFirstItem + first, kFirstItem + last, kFirstItem + item, MF_BYCOMMAND);
}

int MenuFamily::EnableMenuItem(int item, bool enabled)
{
    return HasMenu() ? static_cast<int>(m_menu.EnableMenuItem(kFirstItem + item, Enabled(enabled))) : -1;
}

bool MenuFamily::SetMenuText(int item, const std::string& text)
{
    return HasMenu() && m_menu.ModifyODMenu(text.c_str(), kFirstItem + item, -1);
}

bool MenuFamily::SetMenuImg(int item, int image)
{
    const int icon = HasMenu() ? IconOf(image) : -1;
    return icon >= 0 && m_menu.ModifyODMenu(nullptr, kFirstItem + item, m_icons, icon);
}

bool MenuFamily::SetMenuTitle(const std::string& title, bool flag)
{
    const UINT look = TITLE_GRADIENT | TITLE_CENTERED | (flag ? 0 : TITLE_VERTICAL);
    return HasMenu() && m_menu.SetMenuTitle(title.c_str(), look, -1);
}

bool MenuFamily::SetMenuTitleColor(COLORREF text, COLORREF second, COLORREF back)
{
    return HasMenu() && m_menu.SetMenuTitleColor(text, second, back);
}

bool MenuFamily::RemoveMenuTitle() { return HasMenu() && m_menu.RemoveMenuTitle(); }

// --- showing it ---

bool MenuFamily::TrackPopupMenu(int, int x, int y)
{
    // Set before the menu comes up, because TrackPopupMenu returns only after it has closed.
    m_answersButton = HasMenu();
    return m_answersButton && m_menu.TrackPopupMenu(0, x, y, this);
}

BOOL MenuFamily::PreTranslateMessage(MSG* message)
{
    // Each press starts afresh. The flag is set at WM_CONTEXTMENU only if the page's menu was
    // asked for after this press.
    if (message->message == WM_RBUTTONDOWN)
        m_answersButton = false;
    return WithThemedMenus<ContainerCore>::PreTranslateMessage(message);
}

// After the page's menu, the window under the pointer shows none of its own.
void MenuFamily::OnContextMenu(CWnd*, CPoint at)
{
    // Windows gives (-1, -1) when the keyboard asked for the menu; that has nothing to do with the
    // right button and takes the default way.
    if (!m_answersButton || at == CPoint(-1, -1))
        Default();
}

void MenuFamily::OnMenuRClick(UINT command)
{
    Tell(&CContainerListener::OnMenuRClick, static_cast<int>(command) - kFirstItem);
}

void MenuFamily::OnSysColorChange()
{
    ContainerCore::OnSysColorChange();
    CNewMenu::OnSysColorChange();
    // There is no store until an item has asked for a picture.
    if (m_icons)
        m_icons->OnSysColorChange();
}
