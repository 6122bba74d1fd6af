// Where the icons of a menu come from: tool bars, bitmaps and image lists, kept in stores that all menus share.
#include "menus/NewMenu.h"

#include "drawing/Selected.h"

namespace {

CNewMenu::IconsList& SharedIcons()
{
    if (!CNewMenu::m_pSharedMenuIcons)
        CNewMenu::m_pSharedMenuIcons = new CNewMenu::IconsList;
    return *CNewMenu::m_pSharedMenuIcons;
}

// The first shared store for which `fits` holds, or a new one that `fill` could fill; else null.
template <class Fits, class Fill> CNewMenuIcons* FindOrFill(COLORREF transparent, Fits fits, Fill fill)
{
    for (POSITION at = SharedIcons().GetHeadPosition(); at;) {
        CNewMenuIcons* const icons = SharedIcons().GetNext(at);
        if (fits(*icons))
            return icons;
    }
    auto icons = std::make_unique<CNewMenuIcons>();
    icons->m_crTransparent = transparent;
    if (!fill(*icons))
        return nullptr;
    SharedIcons().AddTail(icons.get());
    return icons.release();
}

// Offers an icon to each store of single icons, and to a new one when none takes it.
template <class Offer> CNewMenuIcons* Place(int& index, COLORREF transparent, Offer offer)
{
    for (POSITION at = SharedIcons().GetHeadPosition(); at;)
        if (auto* const store = DYNAMIC_DOWNCAST(CNewMenuBitmaps, SharedIcons().GetNext(at)))
            if (index = offer(*store); index >= 0)
                return store;
    auto store = std::make_unique<CNewMenuBitmaps>();
    store->m_crTransparent = transparent;
    if (index = offer(*store); index < 0)
        return nullptr;
    SharedIcons().AddTail(store.get());
    return store.release();
}

}

COLORREF CNewMenu::GetBitmapBackground() const
{
    return m_crBitmapBackground == CLR_DEFAULT ? GetSysColor(COLOR_3DFACE) : m_crBitmapBackground;
}

// --- one icon ---

CNewMenuIcons* CNewMenu::GetMenuIcon(int& index, UINT id, CImageList* images, int image)
{
    index = -1;
    const HICON icon = images && image >= 0 ? images->ExtractIcon(image) : nullptr;
    if (!icon)
        return nullptr;
    CNewMenuIcons* const icons =
        Place(index, m_crBitmapBackground, [=](CNewMenuBitmaps& store) { return store.Add(icon, id); });
    DestroyIcon(icon);
    return icons;
}

CNewMenuIcons* CNewMenu::GetMenuIcon(int& index, int bitmapId)
{
    index = -1;
    if (bitmapId < 0)
        return nullptr;
    return Place(index, m_crBitmapBackground,
                 [=, this](CNewMenuBitmaps& store) { return store.Add(bitmapId, m_crBitmapBackground); });
}

CNewMenuIcons* CNewMenu::GetMenuIcon(int& index, CBitmap* bitmap)
{
    index = -1;
    if (!bitmap)
        return nullptr;
    return Place(index, m_crBitmapBackground,
                 [=, this](CNewMenuBitmaps& store) { return store.Add(bitmap, m_crBitmapBackground); });
}

// An icon number names a tool bar that has the command, else a bitmap.
CNewMenuIcons* CNewMenu::FindIcon(int& index, UINT id, int number)
{
    int image;
    if (number >= 0 && LoadFromToolBar(id, number, image)) {
        CNewMenuIcons* const icons = GetToolbarIcons(number);
        index = icons ? icons->FindIndex(id) : -1;
        return icons;
    }
    return GetMenuIcon(index, number);
}

BOOL CNewMenu::LoadFromToolBar(UINT id, UINT toolBarId, int& image)
{
    HINSTANCE module = nullptr;
    const ToolBarResource* const bar = ToolBarResource::Find(MAKEINTRESOURCE(toolBarId), module);
    const int found = bar ? bar->FindImage(id) : -1;
    if (found > 0)
        image = found;
    return found >= 0;
}

// --- a whole tool bar ---

CNewMenuIcons* CNewMenu::GetToolbarIcons(UINT toolBarId, HINSTANCE module)
{
    const LPCSTR name = MAKEINTRESOURCE(toolBarId);
    return FindOrFill(
        m_crBitmapBackground, [=](CNewMenuIcons& icons) { return icons.DoMatch(name, module); },
        [=](CNewMenuIcons& icons) { return icons.LoadToolBar(name, module); });
}

DWORD CNewMenu::SetMenuIcons(CNewMenuIcons* icons)
{
    for (int i = icons->m_IDs.GetUpperBound(); i >= 0; --i)
        ModifyODMenu(nullptr, icons->m_IDs[i], icons, 3 * i);
    return icons->GetRefCount();
}

BOOL CNewMenu::LoadToolBar(LPCSTR name, HINSTANCE module) { return LoadToolBar(LOWORD(name), module); }

BOOL CNewMenu::LoadToolBar(UINT toolBarId, HINSTANCE module) { return Take(GetToolbarIcons(toolBarId, module)); }

BOOL CNewMenu::LoadToolBars(const UINT* ids, int count, HINSTANCE module)
{
    BOOL all = TRUE;
    for (int i = 0; i < count; ++i)
        all &= LoadToolBar(ids[i], module);
    return all;
}

BOOL CNewMenu::LoadToolBar(WORD* toolInfo, COLORREF transparent)
{
    if (transparent == CLR_NONE)
        transparent = m_crBitmapBackground;
    return Take(FindOrFill(
        m_crBitmapBackground, [=](CNewMenuIcons& icons) { return icons.DoMatch(toolInfo, transparent); },
        [=](CNewMenuIcons& icons) { return icons.LoadToolBar(toolInfo, transparent); }));
}

BOOL CNewMenu::LoadToolBar(UINT toolBarId, UINT bitmapId, COLORREF transparent, HINSTANCE module)
{
    const ToolBarResource* const bar = ToolBarResource::Find(MAKEINTRESOURCE(toolBarId), module);
    if (!bar)
        return FALSE;
    std::vector<WORD> toolInfo {static_cast<WORD>(bitmapId), bar->width, bar->height};
    std::copy_if(bar->commands, bar->commands + bar->count, std::back_inserter(toolInfo), [](WORD id) { return id; });
    toolInfo.push_back(0);
    return LoadToolBar(toolInfo.data(), transparent);
}

BOOL CNewMenu::LoadToolBar(HBITMAP bitmap, CSize size, UINT* ids, COLORREF transparent)
{
    if (transparent == CLR_NONE)
        transparent = m_crBitmapBackground;
    return Take(FindOrFill(
        m_crBitmapBackground, [=](CNewMenuIcons& icons) { return icons.DoMatch(bitmap, size, ids); },
        [=](CNewMenuIcons& icons) { return icons.LoadToolBar(bitmap, size, ids, transparent); }));
}

// A store that no item has use for goes again.
BOOL CNewMenu::Take(CNewMenuIcons* icons)
{
    const CNewMenuIconsRef held(icons);
    if (icons)
        SetMenuIcons(icons);
    return icons != nullptr;
}

// --- bitmaps and ticks ---

HBITMAP CNewMenu::LoadSysColorBitmap(int id)
{
    const LPCSTR name = MAKEINTRESOURCE(id);
    const HINSTANCE module = AfxFindResourceHandle(name, RT_BITMAP);
    const HRSRC found = FindResource(module, name, RT_BITMAP);
    const auto* const header =
        found ? static_cast<const BITMAPINFOHEADER*>(LockResource(LoadResource(module, found))) : nullptr;
    if (!header || (header->biClrUsed ? header->biClrUsed != 16 : header->biBitCount != 4))
        return nullptr;
    return static_cast<HBITMAP>(::LoadImage(module, name, IMAGE_BITMAP, 0, 0, LR_LOADMAP3DCOLORS));
}

BOOL CNewMenu::AddBitmapToImageList(CImageList* images, UINT id)
{
    CBitmap bitmap;
    if (!bitmap.Attach(LoadSysColorBitmap(id)) && !bitmap.LoadBitmap(id))
        return FALSE;
    return images->Add(&bitmap, GetBitmapBackground()) >= 0;
}

BOOL CNewMenu::LoadCheckmarkBitmap(int normalId, int selectedId)
{
    if (normalId < 1 || selectedId < 1)
        return FALSE;
    m_nNormalCheckBitmapId = normalId;
    m_nSelectedCheckBitmapId = selectedId;
    if (!m_pCheckmarkImages)
        m_pCheckmarkImages = std::make_shared<CImageList>();
    m_pCheckmarkImages->DeleteImageList();
    m_pCheckmarkImages->Create(m_nIconWidth, m_nIconHeight, ILC_MASK, 2, 1);
    const bool both = AddBitmapToImageList(m_pCheckmarkImages.get(), normalId)
                      && AddBitmapToImageList(m_pCheckmarkImages.get(), selectedId);
    if (!both)
        m_pCheckmarkImages.reset();
    return both;
}

BOOL CNewMenu::ColorBitmap(CDC* dc, CBitmap& bitmap, CSize size, COLORREF fill, COLORREF border, int hatch)
{
    if (!bitmap.CreateCompatibleBitmap(dc, size.cx, size.cy))
        return FALSE;
    PictureDC picture(dc, bitmap);
    CBrush brush;
    if (hatch < 0)
        brush.CreateSolidBrush(fill);
    else
        brush.CreateHatchBrush(hatch, fill);
    CPen pen(PS_SOLID, 1, border);
    const Selected outline(&picture, &pen), inside(&picture, &brush);
    return picture.Rectangle(0, 0, size.cx, size.cy);
}
