// The label bar's labels, their layout, the mouse and the keys.
#include "controls/SwitchEx.h"

#include "windows/HeldKey.h"
#include "windows/WindowClass.h"
#include "drawing/Selected.h"
#include "windows/StillThere.h"
#include "windows/PointerWatch.h"
#include "windows/WindowHelpers.h"

static constexpr int kArrowLength = 13;
static const char kMenuMark[] = "▲";

BEGIN_MESSAGE_MAP(CSwitchEx, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_ERASEBKGND()
    ON_WM_PAINT()
    ON_MESSAGE(WM_MOUSELEAVE, OnMouseLeave)
    ON_WM_GETDLGCODE()
    ON_WM_KEYDOWN()
    ON_WM_SETFOCUS()
    ON_WM_KILLFOCUS()
END_MESSAGE_MAP()

CSwitchEx::CSwitchEx(HWND owner, CWnd* parent) : m_owner(owner), m_parent(parent)
{
    RegisterControlClass("SwitchEx", CS_DBLCLKS | CS_PARENTDC, IDC_HAND, nullptr);
    m_font.CreateFont(15, 0, 0, 0, FW_BOLD, FALSE, FALSE, FALSE, DEFAULT_CHARSET, 0, 0, ANTIALIASED_QUALITY, 0,
                      "Arial");
}
CSwitchEx::~CSwitchEx() = default;

int CSwitchEx::OnCreate(LPCREATESTRUCT create)
{
    const int result = CWnd::OnCreate(create);
    m_hovered = -1;
    if (m_tips.Create(this)) {
        m_tips.Activate(TRUE);
        m_tips.AddTool(this, m_tip = "");
        m_tips.SetMaxTipWidth(500);
        m_tips.SetDelayTime(500);
    }
    return result;
}

void CSwitchEx::OnDestroy()
{
    m_tips.DestroyWindow(); // it belongs to the frame, and would outlive the bar
    CWnd::OnDestroy();
}

BOOL CSwitchEx::PreTranslateMessage(MSG* message)
{
    const StillThere here(this);
    if (m_tips.m_hWnd)
        m_tips.RelayEvent(message);
    return !here || CWnd::PreTranslateMessage(message);
}

LRESULT CSwitchEx::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    return ProcessMsg(message, wParam, lParam) ? 1 : CWnd::WindowProc(message, wParam, lParam);
}

BOOL CSwitchEx::ProcessMsg(UINT message, WPARAM, LPARAM lParam)
{
    const CPoint p(GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam));
    switch (message) {
    case WM_SIZE:
        SetRect(0, 0, p.x, p.y);
        Invalidate(FALSE);
        return TRUE;
    case WM_MOUSEMOVE: Hover(p); return TRUE;
    case WM_LBUTTONDOWN: Click(p); return TRUE;
    case WM_LBUTTONDBLCLK: // quick clicks are as many steps
        return ClickArrow(p);
    default: return FALSE;
    }
}

// --- labels ---

void CSwitchEx::InsertSwitchLabel(int index, const char* caption, UINT message, UINT wParam, LPARAM lParam, int menu,
                                  long renotify)
{
    InsertSwitchLabel(index, caption, "", message, wParam, lParam, menu, renotify);
}

void CSwitchEx::InsertSwitchLabel(int index, const char* caption, const char* tip, UINT message, UINT wParam,
                                  LPARAM lParam, int menu, long renotify)
{
    RgnInfoEx label;
    label.m_rcInner = label.m_rcOuter = CRect(0, 0, 0, 0);
    label.m_strCaption = caption;
    label.m_strTip = tip;
    label.m_bMenu = menu != 0;
    label.m_nMsg = message;
    label.m_wParam = wParam;
    label.m_lParam = lParam;
    label.m_bRenotify = renotify;
    index = std::clamp(index, 0, GetTabNum());
    m_labelColours.reserve(m_labels.size() + 1); // each has one, also when memory runs out
    m_labels.insert(m_labels.begin() + index, label);
    m_labelColours.insert(m_labelColours.begin() + index, {m_colours[Text], false});
    Changed();
}

void CSwitchEx::ModifySwitchLabel(int index, const char* caption, const char* tip)
{
    if (!IsLabel(index))
        return;
    m_labels[index].m_strCaption = caption;
    m_labels[index].m_strTip = tip;
    Changed();
}

void CSwitchEx::ClearAllLabel()
{
    m_labels.clear();
    m_labelColours.clear();
    m_places.clear();
    Changed();
}

CString CSwitchEx::GetCaption(int index) const { return IsLabel(index) ? m_labels[index].m_strCaption : CString(); }

void CSwitchEx::SetCurLabel(int index)
{
    if (index >= 0 || index == kNoLabel)
        m_current = index;
    if (m_current != kNoLabel && !m_labels.empty())
        m_current = std::clamp(m_current, 0, GetTabNum() - 1);
    Redraw();
}

void CSwitchEx::SetSpecialTextColor(UINT index, COLORREF colour)
{
    if (index >= m_labelColours.size())
        return;
    m_labelColours[index] = {colour, true};
    Changed();
}

// --- looks ---

int CSwitchEx::IsBlackColorScheme(int colour) const
{
    return GetRValue(colour) < 100 && GetGValue(colour) < 100 && GetBValue(colour) < 100;
}

void CSwitchEx::SetFontColorSchema(COLORREF back, COLORREF currentTab, COLORREF label, COLORREF hot, COLORREF frame,
                                   COLORREF text, COLORREF currentText, COLORREF hotText, COLORREF arrow,
                                   int fontHeight, const char* face)
{
    const bool black = IsBlackColorScheme(back);
    const bool brightCurrent = m_style == SWITCH_BUTTON_EQUAL || m_style == SWITCH_BUTTON_V || IsFit();
    if (brightCurrent)
        currentText = black ? 0xE0E000 : 0x0000FA;
    const COLORREF colours[] = {back, currentTab, label, text, currentText, hot, hotText, frame, arrow, hot};
    std::ranges::copy(colours, m_colours);

    const int weight = m_style == SWITCH_TAB && black ? FW_BOLD : FW_NORMAL;
    m_font.DeleteObject();
    m_font.CreateFont(fontHeight, 0, 0, 0, weight, FALSE, FALSE, FALSE, DEFAULT_CHARSET, 0, 0, ANTIALIASED_QUALITY, 0,
                      face);
    for (LabelColour& own : m_labelColours)
        if (!own.special)
            own.colour = text;
    Changed();
}

// --- layout ---

CRect CSwitchEx::Slice(int from, int to) const
{
    return IsVertical() ? CRect(m_bar.left, from, m_bar.right, to) : CRect(from, m_bar.top, to, m_bar.bottom);
}

CRect CSwitchEx::Trimmed(CRect r, int fromStart, int fromEnd) const
{
    if (IsVertical())
        r.DeflateRect(0, fromStart, 0, fromEnd);
    else
        r.DeflateRect(fromStart, 0, fromEnd, 0);
    return r;
}

void CSwitchEx::SetRect(int left, int top, int right, int bottom)
{
    m_bar.SetRect(left, top, right, bottom);
    LayOut();
}
void CSwitchEx::SetRectV(int left, int top, int right, int bottom) { SetRect(left, top, right, bottom); }

BOOL CSwitchEx::SetWindowPos(const CWnd* insertAfter, int x, int y, int width, int height, UINT flags)
{
    if (!(flags & SWP_NOSIZE))
        SetRect(0, 0, width, height);
    return CWnd::SetWindowPos(insertAfter, x, y, width, height, flags);
}

int CSwitchEx::GetNeedWidth()
{
    const int needed = PlaceLabels();
    ApplyScroll();
    return needed;
}

// Without labels the bar paints nothing: what is behind it shows.
void CSwitchEx::Changed()
{
    m_laidOut = false;
    if (!m_hWnd)
        return;
    Invalidate(FALSE);
    if (CWnd* parent = m_labels.empty() ? GetParent() : nullptr)
        parent->InvalidateRect(PlaceInParent(m_hWnd));
}

void CSwitchEx::LayOut()
{
    m_laidOut = true;
    const int needed = PlaceLabels();
    if (Length() > 0)
        m_arrowsShown = needed > Length();
    ApplyScroll();
}

// A double-byte character has a line of its own, two single-byte ones share one.
CString CSwitchEx::Stacked(const CString& caption, int* lines)
{
    CString stacked;
    int count = 0;
    for (LPCSTR at = caption, end; *at; at = end, ++count) {
        end = CharNext(at);
        if (end - at == 1 && *end && !IsDBCSLeadByte(*end))
            ++end;
        if (count)
            stacked += '\n';
        stacked += CString(at, static_cast<int>(end - at));
    }
    if (lines)
        *lines = count;
    return stacked;
}

int CSwitchEx::CaptionLength(CDC* dc, const CString& caption) const
{
    const CSize extent = dc->GetTextExtent(caption);
    if (!IsVertical())
        return extent.cx;
    int lines;
    Stacked(caption, &lines);
    return lines * extent.cy;
}

int CSwitchEx::PlaceLabels()
{
    m_places.resize(m_labels.size());
    if (m_labels.empty())
        return 0;
    CClientDC dc(this);
    const Selected font(&dc, &m_font);
    const int half = Thickness() / 2, share = Length() / GetTabNum(), farEnd = End(m_bar);
    const bool tabs = IsTab() || IsSpecial();
    int from = Start(m_bar) + (tabs ? 0 : 1), to = Start(m_bar) + (tabs ? half : 0);
    for (int i = 0; i < GetTabNum(); ++i) {
        CString& caption = m_labels[i].m_strCaption;
        if (IsTab() && m_labels[i].m_bMenu && caption.Find(kMenuMark) < 0)
            caption += kMenuMark;
        Place& place = m_places[i];
        if (tabs) { // they overlap by half the thickness
            to += CaptionLength(&dc, caption) + 2 * half - (IsTab() ? 4 : 0);
            place.outer = Slice(from, to);
            place.inner = Trimmed(place.outer, half, IsTab() ? half : 2 * half);
            from = to - half;
            continue;
        }
        if (IsFit())
            to = std::min(to + CaptionLength(&dc, caption) + 8, farEnd);
        else
            to = i == GetTabNum() - 1 ? farEnd : to + share;
        place.outer = place.inner = Slice(from, to);
        place.inner.DeflateRect(IsVertical() ? 1 : 0, IsVertical() ? 0 : 1, 1, 1);
        from = to;
    }
    return to - Start(m_bar);
}

// Behind the arrows stands the first visible label.
void CSwitchEx::ApplyScroll()
{
    m_firstVisible = m_arrowsShown ? std::clamp(m_firstVisible, 0, std::max(0, GetTabNum() - 1)) : 0;
    if (m_labels.empty())
        return;
    const int scrolled = Start(m_places[m_firstVisible].outer) - Start(m_places[0].outer);
    const int by = (m_arrowsShown ? 2 * kArrowLength : 0) - scrolled;
    const CPoint offset = IsVertical() ? CPoint(0, by) : CPoint(by, 0);
    for (int i = 0; i < GetTabNum(); ++i) {
        m_labels[i].m_rcInner = m_places[i].inner + offset;
        m_labels[i].m_rcOuter = m_places[i].outer + offset;
    }
}

// --- arrows ---

CRect CSwitchEx::ArrowRect(Arrow arrow) const
{
    const int start = Start(m_bar) + arrow * kArrowLength;
    return Slice(start, start + kArrowLength);
}

// Three pixels inside the arrow's rectangle.
void CSwitchEx::ArrowTriangle(Arrow arrow, POINT (&corners)[3]) const
{
    const CRect r = ArrowRect(arrow);
    const int foot = arrow == Backward ? kArrowLength - 3 : 3, tip = arrow == Backward ? 3 : kArrowLength - 3;
    if (IsVertical()) {
        corners[0] = {r.right - 3, r.top + foot};
        corners[1] = {r.left + 3, r.top + foot};
        corners[2] = {r.left + r.Width() / 2, r.top + tip};
    } else {
        corners[0] = {r.left + foot, r.top + 3};
        corners[1] = {r.left + foot, r.bottom - 3};
        corners[2] = {r.left + tip, r.top + r.Height() / 2};
    }
}

// Whether the click was for them.
bool CSwitchEx::ClickArrow(CPoint p)
{
    if (!m_laidOut)
        LayOut();
    const bool backward = ArrowRect(Backward).PtInRect(p);
    if (!m_arrowsShown || (!backward && !ArrowRect(Forward).PtInRect(p)))
        return false;
    const int before = m_firstVisible;
    if (backward)
        m_firstVisible = std::max(0, m_firstVisible - 1);
    else if (!m_labels.empty() && End(m_labels.back().m_rcOuter) >= End(m_bar))
        ++m_firstVisible;
    if (m_firstVisible != before) {
        ApplyScroll();
        Redraw();
    }
    return true;
}

// By the fewest steps.
void CSwitchEx::BringIntoSight(int label)
{
    if (m_places.size() != m_labels.size())
        LayOut();
    if (!m_arrowsShown)
        return;
    m_firstVisible = std::min(m_firstVisible, label);
    ApplyScroll();
    for (; m_firstVisible < label && End(m_labels[label].m_rcOuter) > End(m_bar); ApplyScroll())
        ++m_firstVisible;
}

// --- mouse ---

// Where tabs overlap, the trimmed one leaves the slanted ends out.
int CSwitchEx::LabelAt(CPoint p, bool trimmed) const
{
    const int fromStart = trimmed && IsTab() ? Thickness() / 4 : 0;
    const int fromEnd = trimmed && IsSpecial() ? Thickness() / 2 : fromStart;
    for (int i = 0; i < GetTabNum(); ++i)
        if (Trimmed(m_labels[i].m_rcOuter, fromStart, fromEnd).PtInRect(p))
            return i;
    return -1;
}

void CSwitchEx::Hover(CPoint p)
{
    TellWhenPointerLeaves(m_hWnd);
    const int label = LabelAt(p, true);
    if (label < 0)
        return SetTip("");
    if (m_labels[label].m_strTip.IsEmpty())
        return;
    SetTip(m_labels[label].m_strTip);
    if (std::exchange(m_hovered, label) != label)
        Redraw();
}

void CSwitchEx::SetTip(const CString& text)
{
    if (text == m_tip)
        return;
    m_tip = text;
    m_tips.UpdateTipText(text, this);
}

LRESULT CSwitchEx::OnMouseLeave(WPARAM, LPARAM)
{
    m_hovered = -1;
    Redraw();
    return 0;
}

void CSwitchEx::Click(CPoint p)
{
    if (!PtInRect(p) || ClickArrow(p))
        return;
    if (const int label = LabelAt(p, false); label >= 0)
        Press(label);
}

void CSwitchEx::Press(int label)
{
    if (label == m_current && !m_labels[label].m_bMenu && !m_labels[label].m_bRenotify)
        return;
    SetCurLabel(label);
    Notify(label);
}

void CSwitchEx::Notify(int index)
{
    const RgnInfoEx label = m_labels[index]; // the callback may change the labels, or end the bar
    if (!label.m_bMenu || !m_menuCallBack) {
        if (label.m_nMsg)
            ::PostMessage(m_owner, label.m_nMsg, label.m_wParam, label.m_lParam);
        return;
    }
    const StillThere here(this);
    const CRect& r = label.m_rcOuter;
    m_menuCallBack(this, m_parent ? m_parent : AfxGetMainWnd(), r.left, r.top, r.right, r.bottom, label.m_nMsg,
                   label.m_wParam, label.m_lParam);
    if (!here)
        return;
    m_current = index;
    Redraw();
}

// --- keys ---

int CSwitchEx::LabelAfter(UINT key) const
{
    const int current = IsLabel(m_current) ? m_current : -1, last = GetTabNum() - 1;
    switch (key) {
    case VK_LEFT:
    case VK_UP: return (key == VK_UP) == IsVertical() ? std::max(0, current - 1) : -1;
    case VK_RIGHT:
    case VK_DOWN: return (key == VK_DOWN) == IsVertical() ? std::min(last, current + 1) : -1;
    case VK_HOME: return 0;
    case VK_END: return last;
    default: return -1;
    }
}

void CSwitchEx::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    const int to = LabelAfter(key);
    if (IsLabel(m_current) && (key == VK_SPACE || key == VK_RETURN)) {
        if (!IsHeld(flags))
            Press(m_current);
    } else if (IsLabel(to) && to != m_current) {
        BringIntoSight(to);
        if (m_labels[to].m_bMenu)
            SetCurLabel(to);
        else
            Press(to);
    } else {
        CWnd::OnKeyDown(key, repeat, flags);
    }
}
