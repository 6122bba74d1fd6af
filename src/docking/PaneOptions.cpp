// What all tab controls have in common: options, images, cursors and fonts.
#include "docking/PaneNode.h"

#include "StartUp.h"

using namespace docking;

void MultiPaneCtrl::PreCreateTabCtrl(TabCtrl& tabs) const
{
    InstallTabStyle(tabs);
    tabs.SetAbilityManager(const_cast<MultiPaneCtrl*>(this));
    tabs.SetNotifyManager(const_cast<MultiPaneCtrl*>(this));
    tabs.SetLayout(m_template.GetLayout());
    tabs.SetBehavior(m_template.GetBehavior());
    HandOnLooks(tabs);
    tabs.SetScrollingStep(m_template.GetScrollingStep());
    tabs.ShowBorder(m_template.IsShowBorder());
    tabs.EqualTabsSize(m_template.IsEqualTabsSize());
    tabs.RemoveTabEnable(m_template.IsRemoveTabEnable());
    tabs.HideSingleTab(m_template.IsHideSingleTab());
    tabs.ShowCloseButton(m_template.IsShowCloseButton());
    tabs.ShowMenuButton(m_template.IsShowMenuButton());
    tabs.ShowScrollButtons(m_template.IsShowScrollButtons());
    tabs.WatchActivityCtrl(m_template.IsWatchActivityCtrl());
    tabs.ToolTipEnable(m_template.IsToolTipEnable());
    tabs.SetCloseButToolTipText(m_template.GetCloseButToolTipText());
    tabs.SetMenuButToolTipText(m_template.GetMenuButToolTipText());
    tabs.SetLeftScrollButToolTipText(m_template.GetLeftScrollButToolTipText());
    tabs.SetRightScrollButToolTipText(m_template.GetRightScrollButToolTipText());
}

// A call that moves pages may end some panes, or this control.
void MultiPaneCtrl::EachTabCtrl(const std::function<void(TabCtrl&)>& call, Node* top) const
{
    const StillThere here(this);
    const auto kept = m_notices.Keep();
    for (const Node* pane : Panes(top))
        if (here && FindPane(pane))
            call(*pane->tabs);
}

void MultiPaneCtrl::HandOnLooks(TabCtrl& tabs) const
{
    tabs.SetImageListsRef(m_images.Get(), m_disabledImages.Get());
    tabs.SetSystemImageListRef(m_glyphs.Get());
    tabs.SetCursorRef(m_cursors[OverTab].Used());
    tabs.SetFontRef(m_font.Get());
    tabs.SetFontSelectRef(m_selectFont.Get());
}

// Answers `done`.
bool MultiPaneCtrl::HandOnLooks(bool done) const
{
    EachTabCtrl([this](TabCtrl& tabs) { HandOnLooks(tabs); });
    return done;
}

void MultiPaneCtrl::WatchActivityCtrl(bool watch)
{
    if (watch == IsWatchActivityCtrl())
        return;
    m_active = false;
    if (watch && m_hWnd)
        ActivityHook::Add(this, m_hWnd);
    else
        ActivityHook::Delete(this);
    SetOption(&TabCtrl::WatchActivityCtrl, watch);
}

// --- images ---

bool MultiPaneCtrl::SetImageLists(CImageList* normal, CImageList* disabled)
{
    const bool copied = m_images.Copy(normal);
    return HandOnLooks(m_disabledImages.Copy(disabled) && copied);
}

void MultiPaneCtrl::SetImageListsRef(CImageList* normal, CImageList* disabled)
{
    m_images.Borrow(normal);
    m_disabledImages.Borrow(disabled);
    HandOnLooks();
}

void MultiPaneCtrl::GetImageLists(CImageList** normal, CImageList** disabled) const
{
    if (normal)
        *normal = m_images.Get();
    if (disabled)
        *disabled = m_disabledImages.Get();
}

bool MultiPaneCtrl::SetSystemImageList(CImageList* glyphs) { return HandOnLooks(m_glyphs.Copy(glyphs)); }

void MultiPaneCtrl::SetSystemImageListRef(CImageList* glyphs)
{
    m_glyphs.Borrow(glyphs);
    HandOnLooks();
}

bool MultiPaneCtrl::SetDefaultSystemImageList()
{
    const auto glyphs = MakeButtonGlyphs();
    return glyphs && SetSystemImageList(glyphs.get());
}

// --- cursors ---

bool MultiPaneCtrl::SetCursors(HINSTANCE module, UINT tab, UINT horizontal, UINT vertical, UINT over, UINT outside)
{
    const UINT ids[] = {tab, horizontal, vertical, over, outside};
    bool loaded = true;
    for (int i = 0; i < CursorCount; ++i)
        loaded &= m_cursors[i].Load(module, ids[i]);
    return HandOnLooks(loaded);
}

bool MultiPaneCtrl::SetCursors(UINT tab, UINT horizontal, UINT vertical, UINT over, UINT outside)
{
    return SetCursors(AfxGetResourceHandle(), tab, horizontal, vertical, over, outside);
}

bool MultiPaneCtrl::SetDefaultCursors() { return SetCursors(LibraryModule(), 10029, 10030, 10031, 10032, 10033); }

bool MultiPaneCtrl::SetCursors(HCURSOR tab, HCURSOR horizontal, HCURSOR vertical, HCURSOR over, HCURSOR outside)
{
    const HCURSOR cursors[] = {tab, horizontal, vertical, over, outside};
    bool copied = true;
    for (int i = 0; i < CursorCount; ++i)
        copied &= m_cursors[i].Copy(cursors[i]);
    return HandOnLooks(copied);
}

void MultiPaneCtrl::SetCursorsRef(HCURSOR* tab, HCURSOR* horizontal, HCURSOR* vertical, HCURSOR* over, HCURSOR* outside)
{
    HCURSOR* const cursors[] = {tab, horizontal, vertical, over, outside};
    for (int i = 0; i < CursorCount; ++i)
        m_cursors[i].Borrow(cursors[i]);
    HandOnLooks();
}

void MultiPaneCtrl::GetCursors(HCURSOR* tab, HCURSOR* horizontal, HCURSOR* vertical, HCURSOR* over,
                               HCURSOR* outside) const
{
    HCURSOR* const cursors[] = {tab, horizontal, vertical, over, outside};
    for (int i = 0; i < CursorCount; ++i)
        if (cursors[i])
            *cursors[i] = m_cursors[i].Get();
}

// --- fonts ---

bool MultiPaneCtrl::SetFont(CFont* font) { return HandOnLooks(m_font.Copy(font)); }
bool MultiPaneCtrl::SetFont(const LOGFONT* font) { return HandOnLooks(m_font.Copy(font)); }
bool MultiPaneCtrl::SetFontSelect(CFont* font) { return HandOnLooks(m_selectFont.Copy(font)); }
bool MultiPaneCtrl::SetFontSelect(const LOGFONT* font) { return HandOnLooks(m_selectFont.Copy(font)); }

void MultiPaneCtrl::SetFontRef(CFont* font)
{
    m_font.Borrow(font);
    HandOnLooks();
}

void MultiPaneCtrl::SetFontSelectRef(CFont* font)
{
    m_selectFont.Borrow(font);
    HandOnLooks();
}
