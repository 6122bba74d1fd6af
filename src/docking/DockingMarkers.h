// Small windows that show, while something is dragged, where it can be dropped, and a shape that shows the room it
// would take. They fade in and out. Where the system has no layered windows the shape alone is drawn, inverting what it
// covers.
//
// Points are the screen's.
#pragma once

#include "docking/DragShape.h"

enum DOCKMARKER {
    DOCKMARKER_NONE,
    DOCKMARKER_PANE_LEFT,
    DOCKMARKER_PANE_TOP,
    DOCKMARKER_PANE_RIGHT,
    DOCKMARKER_PANE_BOTTOM,
    DOCKMARKER_PANE_CENTER, // as a tab
    DOCKMARKER_FRAME_LEFT,
    DOCKMARKER_FRAME_TOP,
    DOCKMARKER_FRAME_RIGHT,
    DOCKMARKER_FRAME_BOTTOM
};

class DockingMarkers;

struct DockingMarkersAbility
{
    virtual bool IsMarkerEnable(DockingMarkers*, DOCKMARKER) { return true; }
};

// In the shape, `tab` asks for a tab's outline: a page with one tab, in a strip of that height at its top or bottom.
struct DockingMarkersDraw
{
    // images: usual, highlighted, disabled
    virtual void DrawMarker(DockingMarkers*, CDC*, const CRect*, DOCKMARKER, CImageList* images, bool highlight,
                            bool disable)
    {
    }
    virtual void DrawSelectWindow(DockingMarkers*, CDC*, const CRect*, bool tab, bool top, int tabHeight) {}
    // Straight onto the screen: shows the new one if there is one, else takes the old one away.
    virtual void DrawSelectFrame(DockingMarkers*, CDC*, const CRect* now, const CRect* before, bool tab, bool top,
                                 int tabHeight)
    {
    }
};

class AFX_EXT_CLASS DockingMarkers : public DockingMarkersAbility
{
public:
    // A marker's bitmap holds three pictures side by side: usual, highlighted, disabled.
    struct MarkerPane
    {
        CPoint pos; // in the group
        UINT resID = 0;
        CRect area; // where it is hit, from its own corner
        MarkerPane() = default;
        MarkerPane(const POINT& p, UINT id, const RECT& r) : pos(p), resID(id), area(r) {}
    };
    struct MarkerFrame
    {
        UINT resID = 0;
        CRect area;
        MarkerFrame() = default;
        MarkerFrame(UINT id, const RECT& r) : resID(id), area(r) {}
    };
    struct LayoutPane // a group in the middle of a pane
    {
        int width = 0, height = 0;
        MarkerPane left, top, right, bottom, center;
        COLORREF clrMask = 0; // transparent in the bitmaps
        LayoutPane() = default;
        LayoutPane(int w, int h, const MarkerPane& l, const MarkerPane& t, const MarkerPane& r, const MarkerPane& b,
                   const MarkerPane& c, DWORD mask)
            : width(w), height(h), left(l), top(t), right(r), bottom(b), center(c), clrMask(mask)
        {
        }
    };
    struct LayoutFrame : LayoutPane // and four more along the edges of a larger rectangle
    {
        MarkerFrame frameLeft, frameTop, frameRight, frameBottom;
        LayoutFrame() = default;
        explicit LayoutFrame(const LayoutPane& pane) : LayoutPane(pane) {}
        LayoutFrame(int w, int h, const MarkerPane& l, const MarkerPane& t, const MarkerPane& r, const MarkerPane& b,
                    const MarkerPane& c, const MarkerFrame& fl, const MarkerFrame& ft, const MarkerFrame& fr,
                    const MarkerFrame& fb, DWORD mask)
            : LayoutPane(w, h, l, t, r, b, c, mask), frameLeft(fl), frameTop(ft), frameRight(fr), frameBottom(fb)
        {
        }
    };
    struct Params
    {
        int transparence = 0; // percent, of markers that the pointer is not on
        bool animation = false;
        int animationStep = 0; // percent every 40 ms; 0 or less: no animation
        Params() = default;
        Params(int transparence_, bool animation_, int step)
            : transparence(transparence_), animation(animation_), animationStep(step)
        {
        }
    };

    DockingMarkers();
    ~DockingMarkers();
    DockingMarkers(const DockingMarkers&) = delete;
    DockingMarkers& operator=(const DockingMarkers&) = delete;

    bool Create(const LayoutPane&, const Params&, int selectTransparence); // false: nothing was made
    bool Create(const LayoutFrame&, const Params&, int selectTransparence);
    void Destroy();
    bool WasCreated() const;

    void ShowPaneMarkers(const CRect* pane); // those of the pane before fade out meanwhile
    void HidePaneMarkers();
    void ShowFrameMarkers(const CRect* frame);
    void HideFrameMarkers();
    // The marker under the pointer, which is then highlighted, unless it is disabled.
    DOCKMARKER RelayMouseMove(CPoint, bool pane, bool frame);

    // The window is the one to draw on where there are no layered windows.
    void ShowSelectBar(CWnd*, const CRect*, bool tab, bool top, int tabHeight);
    void HideSelectBar(CWnd*);

    static bool IsPaneMarker(DOCKMARKER m) { return m >= DOCKMARKER_PANE_LEFT && m <= DOCKMARKER_PANE_CENTER; }
    static bool IsFrameMarker(DOCKMARKER m) { return m >= DOCKMARKER_FRAME_LEFT && m <= DOCKMARKER_FRAME_BOTTOM; }

    void SetAbilityManager(DockingMarkersAbility* manager) { m_ability = manager ? manager : this; }
    DockingMarkersAbility* GetAbilityManager() const { return m_ability; }
    void SetDrawManager(DockingMarkersDraw* manager) { m_draw = manager; }
    DockingMarkersDraw* GetDrawManager() const { return m_draw; }

private:
    class MarkerWnd;
    class SelectWindow;
    class Group;
    struct Windows;

    bool Create(const LayoutFrame&, const Params&, int selectTransparence, bool hasFrame);
    bool AskFor(const Group&);
    DOCKMARKER HitTest(CPoint, bool pane, bool frame) const;
    void DrawSelectFrame(CWnd*, const CRect* client);

    DockingMarkersAbility* m_ability = this;
    DockingMarkersDraw* m_draw = nullptr;
    std::shared_ptr<Windows> m_windows; // null: none were made. Others only ask whether they are still there

    // The shape where it has no window of its own.
    docking::DragShape m_frame;
    bool m_tab = false, m_top = false;
    int m_tabHeight = 0;
};
