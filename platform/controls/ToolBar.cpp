/*
 * Keeps buttons and gaps in one vector, where an item's place on the bar is simply the sum of the
 * widths before it, worked out anew by Area whenever it is needed. Messages are split by subject
 * among four handlers, which give an empty Answer to what isn't theirs. A press begins in OnInput,
 * is followed by OnDrag and ends in OnDragEnd, which may call Click to tell the owner. The pressed
 * and the hot button are remembered as indices, so they must be dropped when an item is deleted.
 */
#include "controls/ToolBar.h"

#include <algorithm>

namespace controls {

static const ATOM g_class = Control::RegisterAs<ToolBar>(TOOLBARCLASSNAME, CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW);

// Only the list made here from added bitmaps is destroyed; the lists the owner set remain the
// owner's.
ToolBar::~ToolBar() { ImageList_Destroy(m_own); }

LRESULT ToolBar::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    return AnswerBy<ToolBar>({&ToolBar::OnInput, &ToolBar::OnItems, &ToolBar::OnStates, &ToolBar::OnLook}, message,
                             wParam, lParam);
}

// --- items ---

ToolBar::Answer ToolBar::OnItems(UINT message, WPARAM wParam, LPARAM lParam)
{
    // What wParam means depends on the message: an index, a command for TB_COMMANDTOINDEX and for
    // button info without TBIF_BYINDEX, or the number of new buttons for TB_ADDBUTTONS.
    const int index = static_cast<int>(wParam);
    const bool isThere = index >= 0 && index < static_cast<int>(m_items.size());
    switch (message) {
    case TB_ADDBUTTONS: return Add(index, reinterpret_cast<const TBBUTTON*>(lParam));
    case TB_DELETEBUTTON:
        if (isThere)
            m_items.erase(m_items.begin() + index);
        // Items behind the deleted one have moved up, so both indices could now mean another
        // button. With m_pressed at -1, a press still under way ends without a click.
        m_pressed = m_hot = -1;
        m_isDown = false;
        Repaint();
        return isThere;
    case TB_BUTTONCOUNT: return static_cast<LRESULT>(m_items.size());
    case TB_COMMANDTOINDEX: return IndexOf(index);
    case TB_GETBUTTON:
        if (isThere)
            Describe(m_items[index], *reinterpret_cast<TBBUTTON*>(lParam));
        return isThere;
    case TB_GETITEMRECT:
        if (!isThere || m_items[index].Is(TBSTATE_HIDDEN))
            return FALSE;
        *reinterpret_cast<RECT*>(lParam) = Area(index);
        return TRUE;
    case TB_SETBUTTONINFO:
    case TB_GETBUTTONINFO: {
        auto& info = *reinterpret_cast<TBBUTTONINFO*>(lParam);
        Item* const item = info.dwMask & TBIF_BYINDEX ? (isThere ? &m_items[index] : nullptr) : Find(index);
        if (!item)
            return message == TB_SETBUTTONINFO ? FALSE : -1;
        if (message == TB_SETBUTTONINFO) {
            Change(*item, info);
            return TRUE;
        }
        info.idCommand = item->command;
        info.iImage = item->image;
        info.fsState = item->state;
        info.fsStyle = item->style;
        info.cx = static_cast<WORD>(WidthOf(*item));
        info.lParam = item->data;
        // The item lies in the vector, so its distance from the start is its index. As 0 is a
        // valid index, failure is told by -1.
        return item - m_items.data();
    }
    default: return {};
    }
}

bool ToolBar::Add(int count, const TBBUTTON* buttons)
{
    for (const TBBUTTON* b = buttons; b < buttons + count; ++b) {
        const bool isGap = b->fsStyle & TBSTYLE_SEP;
        // For a separator iBitmap holds a width, not a picture: 100 makes a gap of 100, and 0 one
        // of kGap, 8. A button gets width 0, which WidthOf turns into the common button width.
        m_items.push_back({isGap ? 0 : b->iBitmap, b->idCommand, b->fsState, b->fsStyle, b->dwData,
                           !isGap           ? 0
                           : b->iBitmap > 0 ? b->iBitmap
                                            : kGap});
    }
    Repaint();
    return count > 0;
}

// Gaps with command 0 are passed over, so that looking for 0 finds a real button. A gap with a
// command of its own can be found, and of several equal commands the first counts.
int ToolBar::IndexOf(int command) const
{
    const auto found = std::find_if(m_items.begin(), m_items.end(), [=](const Item& item) {
        return item.command == command && !(item.IsSeparator() && !command);
    });
    return found == m_items.end() ? -1 : static_cast<int>(found - m_items.begin());
}

ToolBar::Item* ToolBar::Find(int command)
{
    const int index = IndexOf(command);
    return index < 0 ? nullptr : &m_items[index];
}

void ToolBar::Describe(const Item& item, TBBUTTON& button) const
{
    // The reverse of Add: a separator gives its width back as iBitmap, so one added with 0 now
    // says 8.
    button = {item.IsSeparator() ? item.width : item.image, item.command, item.state, item.style, item.data, -1};
}

// Takes over only the fields named in dwMask. A width of 0 brings the common one back. A mark set
// through the state here leaves the rest of the group alone, unlike Check. The whole bar is
// repainted because a new width or state may shift what follows.
void ToolBar::Change(Item& item, const TBBUTTONINFO& info)
{
    if (info.dwMask & TBIF_COMMAND)
        item.command = info.idCommand;
    if (info.dwMask & TBIF_IMAGE)
        item.image = info.iImage;
    if (info.dwMask & TBIF_STATE)
        item.state = info.fsState;
    if (info.dwMask & TBIF_STYLE)
        item.style = info.fsStyle;
    if (info.dwMask & TBIF_LPARAM)
        item.data = info.lParam;
    if (info.dwMask & TBIF_SIZE)
        item.width = info.cx;
    Repaint();
}

// --- states ---

ToolBar::Answer ToolBar::OnStates(UINT message, WPARAM wParam, LPARAM lParam)
{
    // Foreign messages must leave before the lookup, or their wParam would be taken for a command
    // and they would be answered with FALSE.
    if (message != TB_ENABLEBUTTON && message != TB_CHECKBUTTON && message != TB_ISBUTTONENABLED
        && message != TB_ISBUTTONCHECKED && message != TB_SETSTATE && message != TB_GETSTATE)
        return {};
    Item* const item = Find(static_cast<int>(wParam));
    if (!item)
        return message == TB_GETSTATE ? -1 : FALSE;
    switch (message) {
    case TB_ISBUTTONENABLED: return item->Is(TBSTATE_ENABLED);
    case TB_ISBUTTONCHECKED: return item->Is(TBSTATE_CHECKED);
    case TB_GETSTATE: return item->state;
    case TB_SETSTATE: SetState(*item, static_cast<BYTE>(lParam)); break;
    case TB_CHECKBUTTON: Check(*item, LOWORD(lParam)); break;
    case TB_ENABLEBUTTON:
        SetState(*item, LOWORD(lParam) ? item->state | TBSTATE_ENABLED : item->state & ~TBSTATE_ENABLED);
        break;
    }
    return TRUE;
}

// The item has to be an element of m_items, not a copy, since its index is worked out from its
// address. Hiding a button 23 wide moves all that follows 23 to the left, so then one area isn't
// enough to repaint.
void ToolBar::SetState(Item& item, BYTE state)
{
    if (item.state == state)
        return;
    const bool moves = (item.state ^ state) & TBSTATE_HIDDEN; // all behind it
    item.state = state;
    moves ? Repaint() : Repaint(Area(static_cast<int>(&item - m_items.data())));
}

// A group is an unbroken run of neighbours with TBSTYLE_GROUP. With group buttons at 0, 1 and 3
// and a plain gap at 2, checking 1 clears 0 and leaves 3 as it is.
void ToolBar::Check(Item& item, bool on)
{
    SetState(item, on ? item.state | TBSTATE_CHECKED : item.state & ~TBSTATE_CHECKED);
    if (!on || !(item.style & TBSTYLE_GROUP))
        return;
    const auto clear = [](ToolBar& bar, Item& other) { bar.SetState(other, other.state & ~TBSTATE_CHECKED); };
    const auto isOfGroup = [](const Item& other) { return (other.style & TBSTYLE_GROUP) != 0; };
    for (Item* other = &item + 1; other < m_items.data() + m_items.size() && isOfGroup(*other); ++other)
        clear(*this, *other);
    // The comparison uses the pointer before it is decremented, so for item 2 the loop visits 1
    // and then 0.
    for (Item* other = &item; other-- > m_items.data() && isOfGroup(*other);)
        clear(*this, *other);
}

// --- look and geometry ---

ToolBar::Answer ToolBar::OnLook(UINT message, WPARAM wParam, LPARAM lParam)
{
    // Hands the former list back to the caller. Only the normal list sets the picture size, and it
    // can make buttons larger but never smaller: pictures of 24 by 24 turn 23 by 22 into 31 by 30.
    const auto exchange = [&](int kind) {
        const auto images = reinterpret_cast<HIMAGELIST>(lParam);
        int width, height;
        if (kind == Normal && ImageList_GetIconSize(images, &width, &height)) {
            m_picture = {width, height};
            m_button = {std::max<int>(m_button.cx, width + kFrame.cx), std::max<int>(m_button.cy, height + kFrame.cy)};
        }
        Repaint();
        return reinterpret_cast<LRESULT>(std::exchange(m_images[kind], images));
    };
    switch (message) {
    case TB_BUTTONSTRUCTSIZE: return 0;
    case TB_SETBITMAPSIZE:
        // The own list is created with the picture size of that moment, so a new size needs a new
        // list. While there are items, the list stays, because their picture numbers point into
        // it.
        if (m_items.empty())
            ForgetPictures();
        [[fallthrough]];
    case TB_SETBUTTONSIZE: {
        SIZE& size = message == TB_SETBITMAPSIZE ? m_picture : m_button;
        size = {LOWORD(lParam), HIWORD(lParam)};
        Repaint();
        return TRUE;
    }
    case TB_ADDBITMAP: return AddPictures(static_cast<int>(wParam), *reinterpret_cast<const TBADDBITMAP*>(lParam));
    case TB_SETIMAGELIST: return exchange(Normal);
    case TB_SETHOTIMAGELIST: return exchange(Hot);
    case TB_SETDISABLEDIMAGELIST: return exchange(Disabled);
    case TB_GETIMAGELIST: return reinterpret_cast<LRESULT>(m_images[Normal]);
    case TB_GETHOTIMAGELIST: return reinterpret_cast<LRESULT>(m_images[Hot]);
    case TB_GETDISABLEDIMAGELIST: return reinterpret_cast<LRESULT>(m_images[Disabled]);
    case TB_GETMAXSIZE: *reinterpret_cast<SIZE*>(lParam) = FullSize(); return TRUE;
    default: return {};
    }
}

// A bar that is filled anew counts its pictures from 0 again.
void ToolBar::ForgetPictures()
{
    // Painting must not find the list once it is destroyed; one that the owner has set stays in
    // use.
    if (m_images[Normal] == m_own)
        m_images[Normal] = nullptr;
    ImageList_Destroy(std::exchange(m_own, nullptr));
}

int ToolBar::AddPictures(int count, const TBADDBITMAP& added)
{
    // With a module, nID is a resource number and the loaded bitmap is deleted below. Without one
    // it is the caller's own bitmap handle, which is left alone.
    const HBITMAP bitmap =
        added.hInst ? LoadBitmap(added.hInst, MAKEINTRESOURCE(added.nID)) : reinterpret_cast<HBITMAP>(added.nID);
    if (!m_own)
        m_own = ImageList_Create(m_picture.cx, m_picture.cy, ILC_COLOR32 | ILC_MASK, count, count);
    // What has the colour of the button face becomes transparent. If the list held 3 pictures
    // before, the first new one is number 3.
    const int first = ImageList_AddMasked(m_own, bitmap, GetSysColor(COLOR_BTNFACE));
    if (added.hInst)
        DeleteObject(bitmap);
    if (!m_images[Normal])
        m_images[Normal] = m_own;
    Repaint();
    return first;
}

int ToolBar::WidthOf(const Item& item) const
{
    return item.Is(TBSTATE_HIDDEN) ? 0 : item.width ? item.width : m_button.cx;
}

// Items of 23, 8 and 23 put the third from 31 to 54. A hidden item gets an empty area, which no
// point can hit.
RECT ToolBar::Area(int index) const
{
    int left = 0;
    for (int i = 0; i < index; ++i)
        left += WidthOf(m_items[i]);
    return {left, Top(), left + WidthOf(m_items[index]), Top() + m_button.cy};
}

int ToolBar::ButtonAt(POINT point) const
{
    for (int i = 0; i < static_cast<int>(m_items.size()); ++i) {
        const RECT area = Area(i);
        if (PtInRect(&area, point))
            return m_items[i].IsSeparator() || !m_items[i].Is(TBSTATE_ENABLED) ? -1 : i;
    }
    return -1;
}

// The right edge of the last item is the sum of all widths, even when that item is hidden.
SIZE ToolBar::FullSize() const
{
    return {m_items.empty() ? 0 : Area(static_cast<int>(m_items.size()) - 1).right, Top() + m_button.cy};
}

// --- input ---

ToolBar::Answer ToolBar::OnInput(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    // The class has CS_DBLCLKS, so the second of two quick presses comes as a double click and has
    // to count as a press too.
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
        m_pressed = ButtonAt(PointOf(lParam));
        if (m_pressed < 0)
            return 0;
        BeginDrag();
        SetDown(true);
        return 0;
    case WM_MOUSEMOVE:
        if (!IsDragging())
            SetHot(ButtonAt(PointOf(lParam)));
        return {};
    case WM_MOUSELEAVE: SetHot(-1); return 0;
    // What stands on the bar speaks to the bar's parent.
    case WM_COMMAND:
    case WM_NOTIFY:
    case WM_DRAWITEM:
    case WM_MEASUREITEM: return SendMessage(Owner(), message, wParam, lParam);
    default: return {};
    }
}

void ToolBar::SetHot(int index)
{
    if (m_hot == index)
        return;
    // TME_LEAVE is reported once and then has to be asked for again.
    if (index >= 0) {
        TRACKMOUSEEVENT leaving {sizeof leaving, TME_LEAVE, m_window, 0};
        TrackMouseEvent(&leaving);
    }
    for (const int changed : {std::exchange(m_hot, index), index})
        if (changed >= 0 && changed < static_cast<int>(m_items.size()))
            Repaint(Area(changed));
}

// Needs a valid m_pressed for the area, which is why OnDragEnd calls this before it clears the
// index.
void ToolBar::SetDown(bool isDown)
{
    if (m_isDown == isDown)
        return;
    m_isDown = isDown;
    Repaint(Area(m_pressed));
}

void ToolBar::OnDrag(POINT point)
{
    if (m_pressed >= 0)
        SetDown(ButtonAt(point) == m_pressed);
}

void ToolBar::OnDragEnd(POINT point, bool letGo)
{
    if (m_pressed < 0) // its button was taken away meanwhile
        return;
    SetDown(false);
    // The press is over before the owner hears of it. When the mouse was not let go regularly,
    // `under` is -1 and can't equal the pressed index, so nothing is clicked.
    const int pressed = std::exchange(m_pressed, -1), under = letGo ? ButtonAt(point) : -1;
    SetHot(under);
    if (under == pressed) // it may have moved or been disabled meanwhile
        Click(m_items[pressed]);
}

void ToolBar::Click(Item& item)
{
    // A group button can only be switched on by a click, while a lone check button toggles. The
    // mark changes before the command is sent, so the owner already reads the new state. The item
    // isn't touched after that, as the owner may alter the items.
    if (item.style & TBSTYLE_CHECK)
        Check(item, item.style & TBSTYLE_GROUP || !item.Is(TBSTATE_CHECKED));
    SendMessage(Owner(), WM_COMMAND, MAKEWPARAM(item.command, BN_CLICKED), reinterpret_cast<LPARAM>(m_window));
}
}
