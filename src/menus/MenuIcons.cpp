#include "menus/MenuIcons.h"

#include "menus/MenuColors.h"
#include "menus/NewMenu.h"

#include "drawing/MappedBitmap.h"
#include "drawing/Selected.h"

IMPLEMENT_DYNAMIC(CNewMenuIcons, CObject)
IMPLEMENT_DYNAMIC(CNewMenuBitmaps, CNewMenuIcons)

namespace {

// An icon's two bitmaps, or none.
struct IconBitmaps
{
    CBitmap colour, mask;
    explicit IconBitmaps(HICON icon)
    {
        ICONINFO info {};
        if (!GetIconInfo(icon, &info))
            return;
        colour.Attach(info.hbmColor);
        mask.Attach(info.hbmMask);
    }
    explicit operator bool() const { return colour.m_hObject && mask.m_hObject; }
};

class ExtractedIcon
{
public:
    ExtractedIcon(CImageList& list, int image) : m_icon(list.ExtractIcon(image)) {}
    ~ExtractedIcon() { DestroyIcon(m_icon); }
    ExtractedIcon(const ExtractedIcon&) = delete;
    ExtractedIcon& operator=(const ExtractedIcon&) = delete;
    operator HICON() const { return m_icon; }

private:
    HICON m_icon;
};

COLORREF GrayTint()
{
    const UINT mode = CNewMenu::GetMenuDrawMode();
    const COLORREF bar = mode == CNewMenu::STYLE_XP || mode == CNewMenu::STYLE_XP_NOBORDER
                             ? CNewMenu::GetMenuBarColorXP()
                         : CNewMenu::Is2003(mode) ? CNewMenu::GetMenuBarColor2003()
                                                  : CNewMenu::GetMenuBarColor(nullptr);
    return ColorLighter(115, bar);
}

bool IsSameName(LPCSTR a, LPCSTR b) { return IS_INTRESOURCE(a) || IS_INTRESOURCE(b) ? a == b : !strcmp(a, b); }

}

// --- references ---

DWORD CNewMenuIcons::Release()
{
    if (--m_dwRefCount)
        return m_dwRefCount;
    if (auto* shared = CNewMenu::m_pSharedMenuIcons)
        if (const POSITION at = shared->Find(this))
            shared->RemoveAt(at);
    delete this;
    return 0;
}

// --- looking up ---

BOOL CNewMenuIcons::GetIconSize(int* cx, int* cy) const
{
    return ImageList_GetIconSize(m_IconsList.m_hImageList, cx, cy);
}

CSize CNewMenuIcons::GetIconSize() const
{
    int cx, cy;
    return GetIconSize(&cx, &cy) ? CSize(cx, cy) : CSize(0, 0);
}

int CNewMenuIcons::FindIndex(UINT id)
{
    for (int i = m_IDs.GetUpperBound(); i >= 0; --i)
        if (m_IDs[i] == id)
            return 3 * i;
    return -1;
}

// Whether the given ids are those of the store: one that lacks the last ones would leave their commands without icons.
template <class ID> bool CNewMenuIcons::HasIDs(const ID* ids) const
{
    for (int i = 0; i < m_IDs.GetSize(); ++i, ++ids)
        if (!*ids || *ids != m_IDs[i])
            return false;
    return !*ids;
}

// Stores do not keep the bitmap that they were filled from.
BOOL CNewMenuIcons::DoMatch(HBITMAP bitmap, CSize size, UINT* ids)
{
    return ids && !bitmap && GetIconSize() == size && HasIDs(ids);
}

BOOL CNewMenuIcons::DoMatch(WORD* toolInfo, COLORREF transparent)
{
    return transparent == m_crTransparent && toolInfo && *toolInfo && m_pszResource == MAKEINTRESOURCE(*toolInfo)
           && HasIDs(toolInfo + 3);
}

BOOL CNewMenuIcons::DoMatch(LPCSTR name, HINSTANCE instance)
{
    return m_isWholeToolBar && instance == m_hInstance && name && IsSameName(name, m_pszResource);
}

// --- filling ---

void CNewMenuIcons::SetResourceName(LPCSTR name)
{
    m_resourceName = IS_INTRESOURCE(name) ? "" : name;
    m_pszResource = IS_INTRESOURCE(name) ? name : LPCSTR(m_resourceName);
}

bool CNewMenuIcons::TakeBitmap(HBITMAP handle, CSize size)
{
    m_IconsList.DeleteImageList();
    return m_IconsList.Create(size.cx, size.cy, ILC_COLORDDB | ILC_MASK, 0, 10)
           && ImageList_AddMasked(m_IconsList, handle, m_crTransparent) >= 0;
}

template <class ID> bool CNewMenuIcons::TakeIDs(const ID* ids)
{
    const ID* id = ids;
    for (; *id; ++id)
        m_IDs.Add(*id);
    return id != ids;
}

BOOL CNewMenuIcons::LoadBitmapA(int cx, int cy, LPCSTR name, HINSTANCE module)
{
    CBitmap bitmap;
    if (!bitmap.Attach(::LoadBitmap(module ? module : AfxFindResourceHandle(name, RT_BITMAP), name)))
        return FALSE;
    TakeBitmap(bitmap, CSize(cx, cy));
    return TRUE;
}

BOOL CNewMenuIcons::LoadToolBar(LPCSTR name, HINSTANCE instance)
{
    SetResourceName(name);
    m_hInstance = instance;
    HINSTANCE module = instance;
    const ToolBarResource* const bar = ToolBarResource::Find(name, module);
    if (!bar || !LoadBitmapA(bar->width, bar->height, name, module))
        return FALSE;
    m_IDs.RemoveAll();
    for (int i = 0; i < bar->count; ++i)
        if (bar->commands[i])
            m_IDs.Add(bar->commands[i]);
    m_isWholeToolBar = true;
    MakeImages();
    return !m_IDs.IsEmpty();
}

BOOL CNewMenuIcons::LoadToolBar(WORD* toolInfo, COLORREF transparent)
{
    m_crTransparent = transparent;
    const LPCSTR name = MAKEINTRESOURCE(toolInfo[0]);
    if (!LoadBitmapA(toolInfo[1], toolInfo[2], name, nullptr))
        return FALSE;
    SetResourceName(name);
    const bool any = TakeIDs(toolInfo + 3);
    MakeImages();
    return any;
}

BOOL CNewMenuIcons::LoadToolBar(HBITMAP bitmap, CSize size, UINT* ids, COLORREF transparent)
{
    m_crTransparent = transparent;
    if (!bitmap || !TakeBitmap(bitmap, size))
        return FALSE;
    const bool any = TakeIDs(ids);
    MakeImages();
    return any;
}

// --- copies in other colours ---

// What the mask leaves out is made black: only then it vanishes.
template <class Change> int CNewMenuIcons::AddChanged(HICON icon, int index, Change change)
{
    constexpr DWORD kBlackWhereWhite = 0x00220326;
    IconBitmaps bitmaps(icon);
    CBitmap changed;
    if (!bitmaps || !changed.Attach(MapColours(bitmaps.colour, change)))
        return -1;
    {
        const CSize size = SizeOf(changed);
        PictureDC colours(nullptr, changed), mask(nullptr, bitmaps.mask);
        colours.BitBlt(0, 0, size.cx, size.cy, &mask, 0, 0, kBlackWhereWhite);
    }
    if (index < 0)
        return m_IconsList.Add(&changed, &bitmaps.mask);
    return m_IconsList.Replace(index, &changed, &bitmaps.mask) ? index : -1;
}

int CNewMenuIcons::AddGloomIcon(HICON icon, int index)
{
    const int factor = CNewMenu::GetGloomFactor();
    return AddChanged(icon, index, [=](COLORREF colour) { return ColorDarker(factor, colour); });
}

int CNewMenuIcons::AddGrayIcon(HICON icon, int index)
{
    const COLORREF tint = GrayTint();
    return AddChanged(icon, index, [=](COLORREF colour) {
        const int grey = 110 * ((GetRValue(colour) + GetGValue(colour) + GetBValue(colour)) / 3);
        const auto mix = [=](int channel) { return (grey + 145 * channel) / 256; };
        return RGB(mix(GetRValue(tint)), mix(GetGValue(tint)), mix(GetBValue(tint)));
    });
}

int CNewMenuIcons::GetImage(int normal, Copy copy)
{
    const int image = normal + copy;
    if (copy == Normal || image >= m_IconsList.GetImageCount())
        return image;
    if (m_isMade.size() <= static_cast<size_t>(image))
        m_isMade.resize(static_cast<size_t>(m_IconsList.GetImageCount()));
    if (!m_isMade[static_cast<size_t>(image)]) {
        const ExtractedIcon icon(m_IconsList, normal);
        if ((copy == Dimmed ? AddGloomIcon(icon, image) : AddGrayIcon(icon, image)) < 0)
            return normal; // no memory: better bright than black
        m_isMade[static_cast<size_t>(image)] = true;
    }
    return image;
}

void CNewMenuIcons::ForgetCopies(int normal)
{
    for (const auto copy : {Dimmed, Grey})
        if (const auto image = static_cast<size_t>(normal + copy); image < m_isMade.size())
            m_isMade[image] = false;
}

int CNewMenuIcons::AddIcon(HICON icon)
{
    const int image = m_IconsList.Add(icon);
    if (image >= 0)
        m_IconsList.SetImageCount(static_cast<UINT>(image) + 3);
    return image;
}

BOOL CNewMenuIcons::MakeImages()
{
    const int count = m_IconsList.GetImageCount();
    if (!count)
        return FALSE;
    CImageList single;
    single.Attach(m_IconsList.Detach());
    const CSize size = [&] {
        int cx = 0, cy = 0;
        ImageList_GetIconSize(single, &cx, &cy);
        return CSize(cx, cy);
    }();
    m_IconsList.Create(size.cx, size.cy, ILC_COLORDDB | ILC_MASK, 3 * count, 10);
    m_isMade.clear();
    for (int i = 0; i < count; ++i)
        AddIcon(ExtractedIcon(single, i));
    return TRUE;
}

void CNewMenuIcons::OnSysColorChange()
{
    int cx, cy;
    if (m_pszResource && GetIconSize(&cx, &cy) && LoadBitmapA(cx, cy, m_pszResource, m_hInstance))
        MakeImages();
}

// --- icons one by one ---

bool CNewMenuBitmaps::Fits(CSize size)
{
    if (m_IconsList.m_hImageList)
        return GetIconSize() == size;
    return m_IconsList.Create(size.cx, size.cy, ILC_COLORDDB | ILC_MASK, 0, 10);
}

int CNewMenuBitmaps::Complete(int image, UINT id, COLORREF transparent)
{
    if (image < 0)
        return -1;
    m_TranspColors.Add(transparent);
    m_IDs.Add(id);
    m_IconsList.SetImageCount(static_cast<UINT>(image) + 3);
    return image;
}

int CNewMenuBitmaps::AddBitmap(CBitmap& bitmap, COLORREF transparent, UINT id)
{
    const CSize size = SizeOf(bitmap);
    return size.cx && Fits(size) ? Complete(m_IconsList.Add(&bitmap, transparent), id, transparent) : -1;
}

int CNewMenuBitmaps::Add(UINT bitmapId, COLORREF transparent)
{
    if (const int known = FindIndex(bitmapId); known >= 0)
        return known;
    CBitmap bitmap;
    return bitmap.LoadBitmap(bitmapId) ? AddBitmap(bitmap, transparent, bitmapId) : -1;
}

int CNewMenuBitmaps::Add(CBitmap* bitmap, COLORREF transparent) { return AddBitmap(*bitmap, transparent, 0); }

int CNewMenuBitmaps::Add(HICON icon, UINT id)
{
    const IconBitmaps bitmaps(icon);
    if (!bitmaps || !Fits(SizeOf(bitmaps.colour)))
        return -1;
    const int known = id ? FindIndex(id) : -1;
    if (known < 0)
        return Complete(m_IconsList.Add(icon), id, CLR_NONE);
    m_IconsList.Replace(known, icon);
    ForgetCopies(known);
    return known;
}

void CNewMenuBitmaps::OnSysColorChange()
{
    for (int i = 0; i < m_IDs.GetSize(); ++i)
        ForgetCopies(3 * i);
}

// --- tool-bar resources ---

const ToolBarResource* ToolBarResource::Find(LPCSTR name, HINSTANCE& module)
{
    if (!module)
        module = AfxFindResourceHandle(name, RT_TOOLBAR);
    HRSRC found = FindResource(module, name, RT_TOOLBAR);
    if (!found && module != AfxGetResourceHandle()) {
        module = AfxGetResourceHandle();
        found = FindResource(module, name, RT_TOOLBAR);
    }
    return found ? static_cast<const ToolBarResource*>(LockResource(LoadResource(module, found))) : nullptr;
}

int ToolBarResource::FindImage(UINT command) const
{
    int image = 0;
    for (int i = 0; i < count; ++i) {
        if (commands[i] == command && command)
            return image;
        image += commands[i] != 0;
    }
    return -1;
}
