// The control's life, its list of tabs, and which is selected.
#include "docking/TabCtrl.h"

#include "docking/BadAllocation.h"
#include "docking/TabCtrlService.h"
#include "windows/WindowHelpers.h"

using namespace docking;

IMPLEMENT_DYNCREATE(TabCtrl, CWnd)

BEGIN_MESSAGE_MAP(TabCtrl, CWnd)
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_PAINT()
    ON_WM_SETFOCUS()
    ON_WM_MOUSEMOVE()
    ON_MESSAGE(WM_MOUSELEAVE, OnMouseLeave)
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_LBUTTONUP()
    ON_WM_RBUTTONDOWN()
    ON_WM_RBUTTONUP()
    ON_WM_MBUTTONDOWN()
    ON_WM_CAPTURECHANGED()
    ON_WM_TIMER()
    ON_WM_SETCURSOR()
END_MESSAGE_MAP()

TabCtrl::TabCtrl()
    : m_service(std::make_unique<Service>()), m_recalc(m_service.get()), m_behaviorManager(m_service.get()),
      m_toolTipManager(m_service.get())
{
}

TabCtrl::~TabCtrl()
{
    EndWindow(*this);
    ActivityHook::Delete(this);
    KeyboardHook::Delete(this);
}

BOOL TabCtrl::Create(LPCSTR, LPCSTR, DWORD style, const RECT& rect, CWnd* parent, UINT id, CCreateContext*)
{
    return Create(parent, style, rect, id);
}

bool TabCtrl::Create(CWnd* parent, DWORD style, const RECT& rect, UINT id)
{
    // FromHandle gives a temporary object, which is enough because SetFont makes a font of its own
    // from the LOGFONT.
    CFont* const usual = CFont::FromHandle(static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT)));
    if (!GetFont())
        SetFont(usual);
    if (!GetFontSelect())
        SetFontSelect(usual);
    if (!CWnd::Create(RegisterWndClass("TabCtrl"), "", style | WS_CLIPCHILDREN | WS_CLIPSIBLINGS, rect, parent, id))
        return false;
    if (!CreateToolTip()) {
        DestroyWindow();
        return false;
    }
    if (m_watchActivity)
        ActivityHook::Add(this, m_hWnd);
    return true;
}

void TabCtrl::OnDestroy()
{
    // DeleteAll runs the host's code, which may destroy this object; after that no member may be
    // touched, nor the base class called.
    const StillThere here(this);
    DeleteAll();
    if (!here)
        return;
    m_toolTip = nullptr;
    ActivityHook::Delete(this);
    CWnd::OnDestroy();
}

// --- the list ---

_HTAB* TabCtrl::GetTab(int index) const { return index >= 0 && index < GetCount() ? m_tabs[index].get() : nullptr; }

int TabCtrl::GetIndex(const _HTAB* tab) const
{
    const auto found = std::find_if(m_tabs.begin(), m_tabs.end(), [=](const auto& each) { return each.get() == tab; });
    return found == m_tabs.end() ? -1 : static_cast<int>(found - m_tabs.begin());
}

TabCtrl::Tab* TabCtrl::Own(_HTAB* tab) const { return IsExist(tab) ? static_cast<Tab*>(tab) : nullptr; }

// Never comes back empty-handed: the list is searched first, then the tabs taken out of it that
// m_notices still holds, since a handler may ask about one of them. Anything else gets a blank Tab
// with no page and image -1.
const TabCtrl::Tab& TabCtrl::Look(const _HTAB* tab) const
{
    static const Tab stranger;
    for (const auto& each : m_tabs)
        if (each.get() == tab)
            return *each;
    const Tab* found = &stranger;
    m_notices.EachGivenUp([&](const Tab& each) { found = &each == tab ? &each : found; });
    return *found;
}

_HTAB* TabCtrl::Add(HWND page, const char* text, int image) { return InsertBefore(nullptr, page, text, image); }

_HTAB* TabCtrl::Insert(_HTAB* before, HWND page, const char* text, int image)
{
    return IsExist(before) ? InsertBefore(before, page, text, image) : nullptr;
}

_HTAB* TabCtrl::InsertBefore(const _HTAB* before, HWND page, const char* text, int image)
{
    const auto kept = m_notices.Keep();
    if (!Tell(&TabCtrlNotify::OnTabPreCreate, page, text, image))
        return nullptr;
    _HTAB* const tab = Allocating([&] {
        auto made = std::make_unique<Tab>();
        made->page = page;
        made->image = image;
        made->text = text;
        // Looked up only now, because the host may have moved or deleted that tab in
        // OnTabPreCreate; if it is gone, the new one goes to the end.
        const auto place = IsExist(before) ? m_tabs.begin() + GetIndex(before) : m_tabs.end();
        return m_tabs.insert(place, std::move(made))->get();
    });
    // Without a selection the first enabled tab gets it, though its page is not shown here.
    // Otherwise the new page is hidden, unless the selected tab has the same one.
    if (!m_selected)
        m_selected = GetFirstEnableTab();
    else if (!HidePage(page))
        return nullptr;
    return Tell(&TabCtrlNotify::OnTabPostCreate, tab) && IsExist(tab) ? tab : nullptr;
}

// The index to is where the tab stands afterwards. With A B C D, Move(1, 3) gives A C D B and
// Move(3, 1) gives A D B C.
void TabCtrl::Move(int from, int to)
{
    const auto tabs = m_tabs.begin();
    if (from < to)
        std::rotate(tabs + from, tabs + from + 1, tabs + to + 1);
    else
        std::rotate(tabs + to, tabs + from, tabs + from + 1);
}

void TabCtrl::RemoveBefore(_HTAB* before, _HTAB* moved)
{
    const int to = GetIndex(before), from = GetIndex(moved);
    // Taking a tab out shifts those to its right. In A B C D, moving A before D therefore asks for
    // index 2, not 3, and gives B C A D.
    if (to >= 0 && from >= 0 && from != to)
        Move(from, from < to ? to - 1 : to);
}

void TabCtrl::RemoveAfter(_HTAB* after, _HTAB* moved)
{
    const int to = GetIndex(after), from = GetIndex(moved);
    // Here it is the tab from the right that needs the correction: D moved after A goes to index
    // 1.
    if (to >= 0 && from >= 0 && from != to)
        Move(from, from < to ? to : to + 1);
}

void TabCtrl::Delete(_HTAB* tab)
{
    const auto kept = m_notices.Keep();
    // False from these calls means that the control is gone, so nothing more may be touched. The
    // tab is looked for again afterwards, since the host may have deleted it while the drag was
    // cancelled.
    if (tab == m_pushed.tab && !StopDragging(true))
        return;
    if (!IsExist(tab))
        return;
    if (tab == m_hover.tab && !ForgetHover())
        return;
    if (SelectBeside(tab) && HideOwnPage(GetTabWnd(tab))) // in this order: the focus looks for the next page at once
        Remove(tab);
}

// In place of a selected tab that goes. False: this control is gone.
bool TabCtrl::SelectBeside(_HTAB* tab)
{
    if (tab != m_selected)
        return true;
    // The tab must still be in the list, as the search starts from its index. With A B C and B
    // selected, C follows, or A when C is disabled; if both are disabled, nothing is selected.
    _HTAB* const next = GetNextEnableTab(tab);
    m_selected = next ? next : GetPrevEnableTab(tab);
    return ShowPage(false);
}

void TabCtrl::DeleteAll()
{
    const auto kept = m_notices.Keep();
    StopScrolling();
    if (!StopDragging(true))
        return;
    // Cleared before the first tab goes, so that SelectBeside does not show one page after another
    // on the way.
    m_selected = nullptr;
    m_pushed = {};
    if (!ForgetHover())
        return;
    for (const auto& each : m_tabs)
        each->goes = true;
    const auto next = [this] { // one that comes meanwhile stays
        const auto found = std::find_if(m_tabs.begin(), m_tabs.end(), [](const auto& each) { return each->goes; });
        return found != m_tabs.end() ? found->get() : nullptr;
    };
    // The search starts anew after each removal, because the host's code that Remove runs may have
    // changed the list.
    while (Tab* tab = next())
        if (!Remove(tab))
            return;
}

bool TabCtrl::Remove(_HTAB* tab)
{
    if (!IsExist(tab))
        return true;
    // The host may have selected it again, if only by an update.
    if (!Tell(&TabCtrlNotify::OnTabPreDestroy, tab) || !SelectBeside(tab) || !HideOwnPage(GetTabWnd(tab)))
        return false;
    const int index = GetIndex(tab);
    if (index < 0)
        return true;
    std::erase(m_savedOrder, tab);
    if (tab == m_wished)
        m_wished = nullptr;
    if (tab == m_selected) // once more, as its page was hidden: the next layout selects another
        m_selected = nullptr;
    for (Item* item : {&m_hover, &m_clicked})
        if (tab == item->tab)
            *item = {};
    // Ownership passes to m_notices, where Look still finds the tab while it is held. The null
    // pointer left behind must be erased at once, as other methods follow every entry of the list.
    m_notices.GiveUp(std::move(m_tabs[index]));
    m_tabs.erase(m_tabs.begin() + index);
    if (m_tabs.empty()) {
        m_scrollOffset = m_maxScrollOffset = 0;
        m_partialView = false;
    }
    return true;
}

void TabCtrl::CopyTab(_HTAB* to, const TabCtrl* control, _HTAB* from)
{
    Tab* const tab = Own(to);
    if (!tab || !control)
        return;
    // Look also answers for a tab that the other control has already given up; for a stranger, the
    // target gets blank values.
    const Tab& source = control->Look(from);
    tab->text = source.text;
    tab->toolTip = source.toolTip;
    tab->image = source.image;
    tab->data = source.data;
    tab->disabled = source.disabled;
}

_HTAB* TabCtrl::NextEnabled(int from, int step) const
{
    // A handle that is not in the list has index -1: going right, the search then finds the first
    // enabled tab, while going left it starts at -2 and finds none.
    for (int i = from + step; i >= 0 && i < GetCount(); i += step)
        if (!m_tabs[i]->disabled)
            return m_tabs[i].get();
    return nullptr;
}

int TabCtrl::CmpTabs(_HTAB* a, _HTAB* b) const
{
    if (a == b)
        return 0;
    // The one met first from the left is the lesser, so a tab that is not in the list comes after
    // one that is.
    for (const auto& each : m_tabs)
        if (each.get() == a || each.get() == b)
            return each.get() == a ? -1 : 1;
    return -1;
}

_HTAB* TabCtrl::GetTabWithWindowID(int id) const
{
    for (const auto& each : m_tabs)
        if (::GetDlgCtrlID(each->page) == id)
            return each.get();
    return nullptr;
}

// --- what a tab holds ---

void TabCtrl::SetTabText(_HTAB* handle, const char* text)
{
    if (Tab* tab = Own(handle))
        Allocating([=] { tab->text = text; });
}

void TabCtrl::SetTabTooltipText(_HTAB* handle, const char* text)
{
    if (Tab* tab = Own(handle))
        Allocating([=] { tab->toolTip = text; });
}

void TabCtrl::SetTabImage(_HTAB* handle, int image)
{
    if (Tab* tab = Own(handle))
        tab->image = image;
}

void TabCtrl::SetTabWnd(_HTAB* handle, HWND page)
{
    Tab* const tab = Own(handle);
    if (!tab)
        return;
    // The new page is stored first: HidePage spares the page of the selected tab, so the old one
    // would otherwise stay visible.
    const HWND before = std::exchange(tab->page, page);
    if (handle == m_selected ? ShowPage(false) : HidePage(page))
        HideOwnPage(before);
}

void TabCtrl::SetTabData(_HTAB* handle, __int64 data)
{
    if (Tab* tab = Own(handle))
        tab->data = data;
}

void TabCtrl::Disable(_HTAB* handle, bool disable) const
{
    if (Tab* tab = Own(handle))
        tab->disabled = disable;
}

// --- selection and pages ---

void TabCtrl::SetSel(_HTAB* tab)
{
    if (tab == m_selected || !IsExist(tab) || IsDisable(tab))
        return;
    const auto kept = m_notices.Keep();
    _HTAB* const before = std::exchange(m_selected, tab); // first: the page that is hidden leaves the focus to it
    if (ShowPage(false))
        HidePage(GetTabWnd(before));
}

// While it comes, it may have another one selected.
bool TabCtrl::ShowPage(bool redraw) const
{
    const HWND page = GetTabWnd(m_selected);
    const auto* const holder = dynamic_cast<const TabCtrl*>(CWnd::FromHandlePermanent(::GetParent(page)));
    if (!m_hWnd || (holder && holder != this)) // a drop has given it to other tabs, and its tab here is about to go
        return true;
    const StillThere here(this);
    CRect place = m_windowsArea;
    place.DeflateRect(GetWndsAreaPadding());
    // Moved only when its place differs. IsWindow is asked again below, because the page's own
    // code runs during the move and may destroy it.
    if (IsWindow(page) && PlaceInParent(page) != place)
        ::MoveWindow(page, place.left, place.top, place.Width(), place.Height(), redraw);
    if (IsWindow(page) && !::IsWindowVisible(page))
        ::ShowWindow(page, SW_SHOWNA);
    // This does nothing while the page is still the selected tab's, and hides it when a handler
    // has selected another meanwhile.
    return here && HidePage(page);
}

// True means that the control is still there, not that the page was hidden.
bool TabCtrl::HidePage(HWND page) const
{
    if (!m_hWnd || page == GetTabWnd(m_selected)) // tabs may share one
        return true;
    const StillThere here(this);
    if (IsWindow(page))
        ::ShowWindow(page, SW_HIDE);
    return static_cast<bool>(here);
}

bool TabCtrl::HideOwnPage(HWND page) const { return ::GetParent(page) != m_hWnd || HidePage(page); }

void TabCtrl::OnSetFocus(CWnd* from)
{
    CWnd::OnSetFocus(from);
    SetFocusInChildWnd();
}

bool TabCtrl::SetFocusInChildWnd() const
{
    const StillThere here(this);
    const HWND page = Look(m_selected).page;
    // A focus that is already somewhere inside the page stays there, so a child window does not
    // lose it to the page.
    if (IsShownWithin(m_hWnd, page) && !IsWndInSubtree(page, ::GetFocus()))
        ::SetFocus(page);
    return static_cast<bool>(here);
}

// --- activity ---

void TabCtrl::WatchActivityCtrl(bool watch)
{
    if (watch == m_watchActivity)
        return;
    m_watchActivity = watch;
    m_active = false;
    // Without a window there is nothing to add yet; Create does it later from the stored flag.
    if (watch && m_hWnd)
        ActivityHook::Add(this, m_hWnd);
    else
        ActivityHook::Delete(this);
}

void TabCtrl::OnActive(bool active, HWND)
{
    if (std::exchange(m_active, active) != active)
        Invalidate(FALSE);
}
