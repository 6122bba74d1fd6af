// The state of a skinned window's two scroll bars. It hangs on the window as a property.
//
// Whoever hears a message may take the skin off the window. So the steps that send one are static, take the
// window, and ask for its state anew afterwards; the members only compute and paint.
#pragma once

#include "windows/HeldPress.h"
#include "scrolling/ScrollPart.h"

struct BarPart
{
    int bar = SB_HORZ; // or SB_VERT
    ScrollPart part = ScrollPart::None;
    explicit operator bool() const { return part != ScrollPart::None; }
    bool operator==(const BarPart&) const = default;
};

// Where the parts of one bar stand, in screen coordinates.
struct BarLayout
{
    static constexpr int kThickness = 16, kArrow = 16, kMinThumb = 10;

    bool vertical = false;
    CRect rect {0, 0, 0, 0}; // empty while the window does not show the bar
    int thumb = 0;           // its start
    int thumbLength = 0;     // 0: there is nothing to scroll

    int Along(POINT p) const { return vertical ? p.y : p.x; }
    int Start() const { return vertical ? rect.top : rect.left; }
    int End() const { return vertical ? rect.bottom : rect.right; }
    int ChannelStart() const { return Start() + kArrow; }
    int ChannelEnd() const { return End() - kArrow; }
    int ChannelLength() const { return ChannelEnd() - ChannelStart(); }
    int ThumbEnd() const { return thumb + thumbLength; }
    int Travel() const { return thumbLength ? std::max(0, ChannelLength() - thumbLength) : 0; } // the thumb's way
    ScrollPart PartAt(int along) const;
};

class SkinnedBars
{
public:
    static SkinnedBars* Of(HWND window) { return static_cast<SkinnedBars*>(GetProp(window, kProperty)); } // or null
    static BOOL PutOn(HWND, HBITMAP skin);
    static BOOL TakeOff(HWND);

    // --- the system's functions of the same names ---
    int SetScrollInfo(int bar, const SCROLLINFO*, BOOL redraw);
    BOOL GetScrollInfo(int bar, SCROLLINFO*);
    int SetScrollPos(int bar, int position, BOOL redraw);
    int GetScrollPos(int bar);
    BOOL SetScrollRange(int bar, int minimum, int maximum, BOOL redraw);
    BOOL GetScrollRange(int bar, int* minimum, int* maximum);
    BOOL ShowScrollBar(int bar, BOOL show) { return ShowBars(m_window, bar, show); }
    BOOL EnableScrollBar(UINT bar, UINT arrows);

    // --- what the window's procedure asks ---
    static LRESULT Handle(HWND, UINT message, WPARAM, LPARAM);

private:
    static constexpr const char* kProperty = "PROP_SkinSB";

    // --- geometry ---
    static DWORD StyleOf(int bar) { return bar == SB_VERT ? WS_VSCROLL : WS_HSCROLL; }
    bool Shows(int bar) const { return GetWindowLong(m_window, GWL_STYLE) & StyleOf(bar); }
    bool HasRange(int bar) const { return m_info[bar].nPage && m_info[bar].nMax > m_info[bar].nMin; }
    int Range(int bar) const
    {
        return static_cast<int>(std::min<LONGLONG>(INT32_MAX, 1LL + m_info[bar].nMax - m_info[bar].nMin));
    }
    CRect ClientOnScreen() const;
    BarLayout Layout(int bar) const;
    CRect SizeBox() const;
    BarPart PartAt(POINT screen) const;

    // --- painting ---
    enum State { Normal, Hot, Pressed, Disabled };
    State StateOf(BarPart) const;
    void PaintBar(int bar, bool arrowsToo = true) const;
    void PaintThumb(int bar) const { PaintBar(bar, false); } // and the channel
    void PaintPart(BarPart) const;
    void Refresh(int bar, bool changed, BOOL redraw);
    void PaintSizeBox() const;
    void SetHot(BarPart);

    SkinnedBars End(); // deletes this; the window hears nothing. Returns what it was

    // --- the frame ---
    static BOOL ShowBars(HWND, int bar, BOOL show);
    static void RecalculateFrame(HWND);
    static LRESULT CallPrevious(HWND, UINT message, WPARAM, LPARAM);
    static LRESULT CallWithoutBars(HWND, UINT message, WPARAM, LPARAM);
    static LRESULT OnNcCalcSize(HWND, WPARAM, LPARAM);
    static LRESULT OnNcPaint(HWND, WPARAM, LPARAM);
    bool OnStyleChanged(WPARAM, LPARAM);
    struct Change
    {
        bool any, show;
        int position;
    };
    Change Store(int bar, const SCROLLINFO&);

    // --- the mouse ---
    static void Press(HWND, BarPart, POINT);
    static void Drag(HWND, POINT);
    static void DragThumb(HWND, POINT);
    static void Release(HWND);
    static bool OnTimer(HWND, UINT_PTR id);
    bool HasReached(POINT) const;
    void StopTracking();

    HWND m_window = nullptr;
    HBITMAP m_skin = nullptr; // the caller's
    WNDPROC m_previous = nullptr;
    SCROLLINFO m_info[2] = {};     // SB_HORZ, SB_VERT
    UINT m_disabledArrows[2] = {}; // ESB_DISABLE_ flags
    bool m_stale[2] = {};          // changed by a call that did not want it repainted
    bool m_leftBar = false;        // the vertical bar stands on the window's left
    bool m_styleInChange = false;  // the scroll styles are away for a moment
    bool m_richEdit = false;       // hears of a drag as of a finished one

    BarPart m_hot;     // under the pointer
    BarPart m_pressed; // held, with the mouse captured
    HeldPress m_repeat {{60000, 60001, 400, 50}};
    int m_trackPosition = 0; // where the dragged thumb stands
    int m_gripOffset = 0;    // from the thumb's start to the pointer
};
