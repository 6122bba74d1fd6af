// A menu whose items draw themselves in one of twelve looks, with icons, a title and short-cut keys.
//
//     CNewMenu menu;
//     menu.CreatePopupMenu();
//     menu.AppendMenuA(MF_STRING, ID_BUY, "买入(&B)", &icons, 0);
//     CNewMenu* more = menu.AppendODPopupMenu("更多");
//     menu.SetMenuTitle("贵州茅台", TITLE_GRADIENT | TITLE_CENTERED);
//     menu.TrackPopupMenu(TPM_RIGHTBUTTON, x, y, this);
//
// The window that a menu is shown for hands three messages on: ThemedMenus.h does it for any.
//
// Menus that were loaded or built with plain calls are converted when they open. Each item is then owner-drawn and
// carries its record (MenuItemData.h); the records are the menu's.
#pragma once

#include "menus/MenuItemData.h"

class CMenuTheme;

// A title's look.
constexpr UINT TITLE_VERTICAL = 2, // a column of its own at the left
    TITLE_GRADIENT = 4, TITLE_SUNKEN = 8, TITLE_LINES = 16, TITLE_ROUNDED = 32, TITLE_CENTERED = 64;

class AFX_EXT_CLASS CNewMenu : public CMenu
{
    DECLARE_DYNAMIC(CNewMenu)
public:
    explicit CNewMenu(HMENU parent = nullptr);
    ~CNewMenu() override;
    virtual BOOL LoadMenuA(int id);
    virtual BOOL LoadMenuA(LPCSTR name);
    virtual BOOL LoadMenuA(HMENU); // takes it over, as a menu bar with its sub-menus
    virtual BOOL DestroyMenu();

    // --- looks, for all menus of the process; each setter answers what was set before ---
    // Even ones give the menu's window a frame of their own, the odd ones after them leave it the system's.
    // clang-format off
    enum EDrawStyle : UINT {
        STYLE_CLASSIC, STYLE_CLASSIC_NOBORDER, STYLE_XP, STYLE_XP_NOBORDER, STYLE_SPECIAL, STYLE_SPECIAL_NOBORDER,
        STYLE_ICY, STYLE_ICY_NOBORDER, STYLE_2003, STYLE_2003_NOBORDER, STYLE_XP_2003, STYLE_XP_2003_NOBORDER
    };
    // clang-format on
    static UINT SetMenuDrawMode(UINT mode); // all ones, and nothing changes: there is no such mode
    static UINT GetMenuDrawMode();
    static bool Is2003(UINT mode) { return mode >= STYLE_2003 && mode <= STYLE_XP_2003_NOBORDER; }
    static LOGFONT SetMenuTitleFont(CFont*);
    static LOGFONT SetMenuTitleFont(LOGFONT*);
    static LOGFONT GetMenuTitleFont() { return m_MenuTitleFont; }
    static BOOL SetXpBlending(BOOL on) { return std::exchange(m_bEnableXpBlending, on); } // dims icons until selected
    static BOOL GetXpBlending() { return m_bEnableXpBlending; }
    static BOOL SetNewMenuBorderAllMenu(BOOL all) { return std::exchange(m_bNewMenuBorderAllMenu, all); }
    static BOOL GetNewMenuBorderAllMenu() { return m_bNewMenuBorderAllMenu; }
    // Disabled items light up too.
    static BOOL SetSelectDisableMode(BOOL on) { return std::exchange(m_bSelectDisable, on); }
    static BOOL GetSelectDisableMode() { return m_bSelectDisable; }
    // Of icons first drawn later.
    static int SetGloomFactor(int factor) { return std::exchange(m_nGloomFactor, factor); }
    static int GetGloomFactor() { return m_nGloomFactor; }
    static BOOL SetAcceleratorsDraw(BOOL on) { return std::exchange(m_bDrawAccelerators, on); }
    static BOOL GetAcceleratorsDraw() { return m_bDrawAccelerators; }
    static BYTE SetAlpha(BYTE alpha) { return std::exchange(m_bAlpha, alpha); } // of the menus' windows
    static BYTE GetAlpha() { return m_bAlpha; }
    static void OnSysColorChange(); // for the host to call

    // --- adding items. An id of 0 makes a separator; for MF_POPUP the id is a sub-menu's handle ---
    BOOL AppendMenuA(UINT flags, UINT id, LPCSTR text, int icon = -1);
    BOOL AppendMenuA(UINT flags, UINT id, LPCSTR text, CImageList* images, int image);
    BOOL AppendMenuA(UINT flags, UINT id, LPCSTR text, CBitmap*);
    BOOL AppendODMenu(LPCSTR text, UINT flags = MF_OWNERDRAW, UINT id = 0, int icon = -1); // shows no icon
    BOOL AppendODMenu(LPCSTR text, UINT flags, UINT id, CNewMenuIcons*, int image);
    BOOL AppendODMenu(LPCSTR text, UINT flags, UINT id, CImageList*, int image);
    BOOL AppendODMenu(LPCSTR text, UINT flags, UINT id, CBitmap*);
    CNewMenu* AppendODPopupMenu(LPCSTR text); // an empty sub-menu, which this menu deletes

    // Before a position (-1: at the end), or without MF_BYPOSITION before the first item with a command, in sub-menus
    // too. An icon number names a tool-bar resource that has the command, else a bitmap resource.
    BOOL InsertMenuA(UINT position, UINT flags, UINT id, LPCSTR text, int icon = -1);
    BOOL InsertMenuA(UINT position, UINT flags, UINT id, LPCSTR text, CImageList* images, int image);
    BOOL InsertMenuA(UINT position, UINT flags, UINT id, LPCSTR text, CBitmap*);
    BOOL InsertODMenu(UINT position, LPCSTR text, UINT flags, UINT id, int icon = -1);
    BOOL InsertODMenu(UINT position, LPCSTR text, UINT flags, UINT id, CNewMenuIcons*, int image);
    BOOL InsertODMenu(UINT position, LPCSTR text, UINT flags, UINT id, CImageList*, int image);
    BOOL InsertODMenu(UINT position, LPCSTR text, UINT flags, UINT id, CBitmap*);

    // --- changing them: every item with the command, in sub-menus too. Without a text they keep theirs; without an
    // icon they lose it ---
    BOOL ModifyODMenu(LPCSTR text, UINT id, int icon = -1);
    BOOL ModifyODMenu(LPCSTR text, UINT id, CImageList*, int image);
    BOOL ModifyODMenu(LPCSTR text, UINT id, CNewMenuIcons*, int image);
    BOOL ModifyODMenu(LPCSTR text, UINT id, CBitmap*);
    BOOL ModifyODMenu(LPCSTR text, UINT id, COLORREF fill, COLORREF border, int hatch); // a swatch; hatch -1: solid
    BOOL ModifyODMenu(LPCSTR text, LPCSTR oldText, int icon);                           // the first item with this text
    // One item; by command the first one.
    BOOL ModifyODMenu(UINT position, UINT flags, UINT newId, LPCSTR text);
    BOOL ModifyODMenu(UINT position, UINT flags, UINT newId, const CBitmap*);
    BOOL SetMenuText(UINT id, CString text, UINT flags = MF_BYCOMMAND);
    BOOL SetRadio(UINT id, BOOL check); // shows a dot in place of a tick
    BOOL Replace(UINT id, UINT newId);

    // --- removing them ---
    BOOL RemoveMenu(UINT position, UINT flags); // a sub-menu's object lives on
    BOOL DeleteMenu(UINT position, UINT flags);
    enum ESeperator { ITEM_ONLY, SEPARATOR_BEFORE, SEPARATOR_AFTER, SEPARATORS_AROUND };
    int RemoveMenu(LPCSTR text, ESeperator where); // the item's position; -1: there is none

    // --- the title ---
    BOOL SetMenuTitle(LPCSTR title, UINT titleFlags, CNewMenuIcons*, int image);
    BOOL SetMenuTitle(LPCSTR title, UINT titleFlags = TITLE_GRADIENT, int icon = -1); // a bitmap resource
    BOOL SetMenuTitle(LPCSTR title, UINT titleFlags, CBitmap*);
    BOOL SetMenuTitle(LPCSTR title, UINT titleFlags, CImageList*, int image);
    BOOL RemoveMenuTitle();
    BOOL SetMenuTitleColor(COLORREF text, COLORREF second, COLORREF back); // CLR_DEFAULT: the caption's

    // --- reading and finding ---
    static CNewMenu* ObjectOf(HMENU); // null: a plain menu
    BOOL GetMenuText(UINT id, CString& text, UINT flags = MF_BYCOMMAND);
    CMenu* GetSubMenu(int position) const { return CMenu::GetSubMenu(position); }
    CMenu* GetSubMenu(LPCSTR name) const;
    int GetMenuPosition(LPCSTR text) const; // -1: there is none, or sub-menus alone
    CNewMenu* FindMenuOption(int id, int& position);
    CNewMenu* FindMenuOption(LPCSTR text, int& position);
    CNewMenu* FindAnotherMenuOption(int id, int& position, CArray<CNewMenu*>& menus, CArray<int>& positions);
    CNewMenuItemData* FindMenuItem(UINT id);
    static CNewMenu* FindPopupMenuFromID(HMENU, UINT id);
    static CNewMenu* FindPopupMenuFromID(CMenu*, UINT id);
    static CNewMenu* FindPopupMenuFromIDData(HMENU, UINT id, ULONG_PTR data);
    static CNewMenu* FindPopupMenuFromIDData(CMenu*, UINT id, ULONG_PTR data);
    BOOL SetItemData(UINT item, DWORD_PTR data, BOOL byPosition = FALSE);
    BOOL SetItemDataPtr(UINT item, void* data, BOOL byPosition = FALSE);
    DWORD_PTR GetItemData(UINT item, BOOL byPosition = FALSE) const; // all ones: no item of this menu
    void* GetItemDataPtr(UINT item, BOOL byPosition = FALSE) const;
    HMENU GetParent() const { return m_hParentMenu; }
    BOOL IsPopup() const { return m_bIsPopup; }
    // FALSE: it is a bar. LoadMenuA says so by itself, CreateMenu does not.
    BOOL SetPopup(BOOL popup) { return std::exchange(m_bIsPopup, popup); }
    BOOL SetMenuData(DWORD_PTR data) { return m_dwMenuData = data, TRUE; }
    BOOL SetMenuDataPtr(void* data) { return SetMenuData(reinterpret_cast<DWORD_PTR>(data)); }
    DWORD_PTR GetMenuData() const { return m_dwMenuData; }
    void* GetMenuDataPtr() const { return reinterpret_cast<void*>(m_dwMenuData); }
    HACCEL SetAccelerator(HACCEL keys) { return std::exchange(m_hAccelerator, keys); }
    HACCEL GetAccelerator() const { return m_hAccelerator; }

    // --- icons. Menus that show the same ones share them ---
    void SetIconSize(int width, int height) { m_nIconWidth = width, m_nIconHeight = height; }
    CSize GetIconSize() const { return CSize(m_nIconWidth, m_nIconHeight); }
    COLORREF SetBitmapBackground(COLORREF colour) { return std::exchange(m_crBitmapBackground, colour); }
    COLORREF GetBitmapBackground() const;
    BOOL LoadToolBar(LPCSTR name, HINSTANCE = nullptr); // icons for the commands of a tool-bar resource
    BOOL LoadToolBar(UINT toolBarId, HINSTANCE = nullptr);
    BOOL LoadToolBar(WORD* toolInfo, COLORREF transparent = CLR_NONE);
    BOOL LoadToolBar(UINT toolBarId, UINT bitmapId, COLORREF transparent = CLR_NONE, HINSTANCE = nullptr);
    BOOL LoadToolBar(HBITMAP, CSize, UINT* ids, COLORREF transparent = CLR_NONE);
    BOOL LoadToolBars(const UINT* ids, int count, HINSTANCE = nullptr);
    BOOL LoadFromToolBar(UINT id, UINT toolBarId, int& image);
    BOOL LoadCheckmarkBitmap(int normalId, int selectedId); // in place of ticks
    BOOL AddBitmapToImageList(CImageList*, UINT id);
    static HBITMAP LoadSysColorBitmap(int id); // one of 16 colours, in the system's; else null
    CNewMenuIcons* GetMenuIcon(int& index, UINT id, CImageList*, int image);
    CNewMenuIcons* GetMenuIcon(int& index, int bitmapId);
    CNewMenuIcons* GetMenuIcon(int& index, CBitmap*);
    CNewMenuIcons* GetToolbarIcons(UINT toolBarId, HINSTANCE = nullptr);
    DWORD SetMenuIcons(CNewMenuIcons*);

    // --- colours ---
    static COLORREF GetMenuColor(HMENU = nullptr);
    static COLORREF GetMenuBarColor(HMENU = nullptr);
    static COLORREF GetMenuBarColorXP();
    static void GetMenuBarColor2003(COLORREF& first, COLORREF& second, BOOL forBackground = TRUE);
    static COLORREF GetMenuBarColor2003();

    // --- what the window of the menu hands on ---
    static void OnInitMenuPopup(HWND owner, CMenu* popup, UINT index, BOOL systemMenu);
    static BOOL OnMeasureItem(const MSG*);                                // FALSE: no item of such a menu
    static LRESULT FindKeyboardShortcut(UINT letter, UINT flags, CMenu*); // the answer to WM_MENUCHAR

    // --- drawing ---
    void MeasureItem(LPMEASUREITEMSTRUCT) override;
    void DrawItem(LPDRAWITEMSTRUCT) override;
    virtual void DrawTitle(LPDRAWITEMSTRUCT, BOOL isMenuBar);
    virtual BOOL EraseBkgnd(HWND, HDC);
    virtual void OnInitMenuPopup();
    virtual BOOL OnUnInitPopupMenu();                                  // TRUE: it hung from a menu bar
    CRect GetLastActiveMenuRect() const { return m_rcLastActiveItem; } // of a menu bar, on the screen
    void SetLastMenuRect(HDC, LPRECT item);
    void SetLastMenuRect(LPRECT rect) { m_rcLastActiveItem = *rect; }

    typedef CTypedPtrList<CPtrList, CNewMenuIcons*> IconsList;
    static IconsList* m_pSharedMenuIcons; // null until somebody has an icon
    static CMenuTheme* m_pActMenuDrawing;
    static ULONG_PTR m_dwLastActiveItem; // forgotten when that item is drawn without light

protected:
    friend class CNewMenuHook;
    friend class MenuItemPainter;

    // The looks; MenuTheme.h says which mode has which.
    void MeasureItem_OldStyle(LPMEASUREITEMSTRUCT, BOOL isMenuBar);
    void MeasureItem_Icy(LPMEASUREITEMSTRUCT, BOOL isMenuBar);
    void MeasureItem_WinXP(LPMEASUREITEMSTRUCT, BOOL isMenuBar);
    void DrawItem_OldStyle(LPDRAWITEMSTRUCT, BOOL isMenuBar);
    void DrawItem_SpecialStyle(LPDRAWITEMSTRUCT, BOOL isMenuBar);
    void DrawItem_Icy(LPDRAWITEMSTRUCT, BOOL isMenuBar);
    void DrawItem_WinXP(LPDRAWITEMSTRUCT, BOOL isMenuBar);
    void DrawItem_XP_2003(LPDRAWITEMSTRUCT, BOOL isMenuBar);
    void DrawMenuTitle(LPDRAWITEMSTRUCT, BOOL isMenuBar);

    void SynchronizeMenu();                        // gives every item its record
    CNewMenuItemDataTitle* GetMemuItemDataTitle(); // null: there is no title
    BOOL ColorBitmap(CDC*, CBitmap&, CSize, COLORREF fill, COLORREF border, int hatch);
    void LoadDotRadioBitmap();

private:
    typedef std::unique_ptr<CNewMenuItemData> Record;
    bool IsMenuBar() const { return !m_hParentMenu && !m_bIsPopup; }
    HACCEL ShownKeys() const { return m_bDrawAccelerators ? m_hAccelerator : nullptr; }

    // --- records and items ---
    CNewMenuItemData* RecordOf(ULONG_PTR itemData) const; // null: none of this menu's
    CNewMenuItemData* RecordAt(int position) const;       // null: the item has none yet
    int PositionOf(LPCSTR text) const;                    // -1: there is none
    BOOL Insert(int position, Record, LPCSTR text);       // and the item that shows it
    BOOL Modify(int position, LPCSTR text, CNewMenuIcons*, int image);
    BOOL ModifyItem(UINT position, UINT flags, UINT newId, LPCSTR text, const CBitmap*);
    CNewMenuItemData* RecordOfItem(UINT item, BOOL byPosition) const;
    CNewMenuIcons* FindIcon(int& index, UINT id, int number);
    BOOL Take(CNewMenuIcons*); // for the commands that it has icons for
    void Forget(int position);
    void GiveIcon(CNewMenuItemData&, CNewMenuIcons*, int image);
    void BecomeParentOf(HMENU);
    bool HasVerticalTitle() const;
    void KeepTitleApart(); // a vertical one, whichever item comes first now
    BOOL BreakBehindTitle(bool begin);
    // Calls with each menu and position of a command, sub-menus included. False: there was none.
    template <class Act> bool ForEach(UINT id, Act);

    struct Room // what a look gives an item around its text
    {
        bool gapForTab;  // else a tab is as wide as the font has it
        int forMnemonic; // taken back in a menu bar: an ampersand needs no place
        int beside;      // in a pop-up
        int height;      // at least
    };
    typedef void (CNewMenu::*Measure)(LPMEASUREITEMSTRUCT, BOOL isMenuBar);
    void MeasureWith(const Room&, LPMEASUREITEMSTRUCT, BOOL isMenuBar, Measure itself);
    bool IsDefault(const MEASUREITEMSTRUCT&) const;
    void MeasureTitle(MEASUREITEMSTRUCT&, CNewMenuItemData&) const;

    std::vector<Record> m_ItemDataList;        // in the items' order once it is synchronised
    mutable size_t m_lastRecord = 0;           // asked for last: they are mostly asked for in their order
    std::vector<HMENU> m_SubMenuList;          // whose objects this menu deletes
    int m_nIconWidth = 16, m_nIconHeight = 15; // as large as the largest icon
    HWND m_hOwnerWnd = nullptr;                // that it was last shown for
    COLORREF m_crBitmapBackground = CLR_DEFAULT;
    std::shared_ptr<CImageList> m_pCheckmarkImages; // sub-menus have those of their parent
    int m_nSelectedCheckBitmapId = -1, m_nNormalCheckBitmapId = -1;
    HMENU m_hParentMenu;
    BOOL m_bIsPopup = TRUE; // else a menu bar
    CRect m_rcLastActiveItem {0, 0, 0, 0};
    int m_nOpenPopupCount = 0;
    DWORD_PTR m_dwMenuData = 0;
    HACCEL m_hAccelerator = reinterpret_cast<HACCEL>(-1); // the main frame's
    CBitmap m_radioDot;

    static LOGFONT m_MenuTitleFont;
    static BOOL m_bEnableXpBlending, m_bNewMenuBorderAllMenu, m_bSelectDisable, m_bDrawAccelerators;
    static int m_nGloomFactor;
    static BYTE m_bAlpha;
};
