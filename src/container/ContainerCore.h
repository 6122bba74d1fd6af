// What all windows of a container have in common, whatever their kind: a record by id, a place in the pool, in the Tab
// order and on the page, and a listener that hears of them. And the page itself, behind the windows.
//
// Each kind of window stands in a family: a class on top of the one before it, with two files in families/, that has
// the kind's operations, its state and its messages. A new kind, with all that it needs:
//
//     class ClockFamily : public ExportFamily // the last one so far; Container.h then derives from this one
//     {
//     public:
//         bool Clock_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override
//         {
//             const auto make = [this](const CRect& rect, UINT control) {
//                 auto clock = std::make_unique<CClock>();
//                 return clock->Create(WS_CHILD | WS_VISIBLE, rect, this, control) ? std::move(clock) : nullptr;
//             };
//             return Add<CClock>(WT_Clock, x, y, width, height, id, make);
//         }
//         bool Clock_SetHour(int id, int hour) override
//         {
//             return With<CClock>(id, WT_Clock, [&](CClock& clock) { clock.SetHour(hour); });
//         }
//
//     protected:
//         ClockFamily()
//         {
//             Of(WT_Clock).add = &IZAMContainer::Clock_AddWnd;
//             Of(WT_Clock).flush = [this](int id) { Clock_SetHour(id, 0); };
//         }
//     };
//
// Its operations are declared at the end of IZAMContainer, WT_Clock stands before WT_Count in ContainerTypes.h, and
// tests/container/AllKinds.cpp wants a line for it.
//
// - Add does all the rest: the pool, ids, records, places, Tab order. A pop-up is made by AddTooltip and placed by
//   PlaceTooltip. What else a kind can be: see Kind.
// - What a window sends arrives in the family's message map (numbers: ContainerMessages.h, RegisteredMessages.h), and
//   TellOf hands it on to the listener; SwitchFamily is an example. The host may delete anything in there, also the
//   window and the container.
// - What concerns the page as a whole overrides ForgetPage, DrawOnPage or EndPage, and calls the one before.
// - Another family is asked through its operations in IZAMContainer.
#pragma once

#include "container/ContainerListener.h"
#include "container/ContainerMessages.h"
#include "windows/DeferredDeletion.h"
#include "container/IZAMContainer.h"
#include "scrolling/ScrollWnd.h"
#include "windows/PageWatch.h"
#include "windows/TabMark.h"

#include <array>

class CContainerSplitter;
class IPluginWnd;

class ContainerCore : public CScrollWnd, public IZAMContainer
{
public:
    void RegisterContainerListener(CContainerListener*); // null keeps the one before
    void ForgetListener() { m_pListener = nullptr; }

    // --- Lines, coloured regions and texts behind the windows ---
    int AddLine(const POINT& from, const POINT& to, COLORREF colour, int width, int style) override;
    bool DeleteLine(int line) override;
    void ClearAllLine() override;
    int AddBkRegion(const CRect& rect, COLORREF from, COLORREF to, VSL_Gradient gradient) override;
    bool ReSetBKRegion(int region, CRect& rect, COLORREF from, COLORREF to, VSL_Gradient gradient) override;
    bool DeleteBkRegion(int region) override;
    void ClearAllBkRegion() override;
    int AddBkText(const std::string& text, const CRect& rect, const std::string& face, int height, COLORREF colour,
                  bool bold, bool underline, bool italic, int format) override;
    bool DeleteBkText(int text) override;
    void ClearAllBkText() override;

    // --- The container and its windows ---
    void ScreenToClient32(int id, int& x, int& y) override;
    void ClientToScreen32(int id, int& x, int& y) override;
    void SetBkClr(COLORREF colour) override;
    void InitWndPool(int count) override;
    void DeleteWndPool() override;
    void RecycleWndPool(bool refresh) override;
    void SetWndPoolSize(int cap) override;
    void SetBottomInterval(int height) override;
    void SetFocusWnd(int id) override;
    void EnableContainerWindow(int id, bool enable) override;
    bool SetWndTabList(std::vector<int>& ids) override;
    int GetWndCount() override;
    void RecycleWnd(int id) override;
    std::vector<int> GetAllWndID() override;
    void DeleteWnd(int id) override;
    ZAM_WndType GetWndType(int id) override;
    void GetWndRect(int id, int& x, int& y, int& width, int& height, bool document) override;
    void InvalidateRect32(int x, int y, int width, int height, bool document, bool erase) override;
    void SetContainerSplitterPos(int position) override;
    void AddContainerSplitterWndDrag(int id, int mode) override;
    void GetContainerSize(int& width, int& height) override;
    bool MoveWndRect(int id, int x, int y, int width, int height, bool repaint) override;
    void GetScrollPos32(int& x, int& y) override;
    void SetScrollPos32(int x, int y) override;
    void RefreshScrollWnd() override;
    void GetMousePoint(int& x, int& y) override;
    void InvalidateWnd(bool erase) override;
    bool InvalidateContainerWnd(int id, bool erase) override;
    bool AddWnd(int kind, int x, int y, int width, int height, int& id, const std::string& text) override;

    BOOL PreTranslateMessage(MSG*) override;

protected:
    friend class CContainerSplitter;
    ContainerCore();
    ~ContainerCore() override;

    // What a kind is. Each family says what is not as for most kinds.
    struct Kind
    {
        // AddWnd's way to it; none: only an operation of the family's own adds it.
        std::function<bool(IZAMContainer*, int x, int y, int width, int height, int& id, const std::string& text)> add;
        // Makes a window as new, for whoever gets it next; it is then hidden and freed. None: it is not let go alone.
        std::function<void(int id)> flush;
        std::function<void(int id)> forget; // drops what is kept about a window that goes for good
        std::function<void(int id, const CRect& client, bool repaint)> move; // puts it there; empty: hides it
        std::function<CWnd*(int id)> window;                                 // for a record without one
        bool goesWithPage = false;                                           // not kept for the next page
        bool outlivesCap = false;                                            // stays when the pool is too full
        bool isTabStop = true;                // false for what knows no keys: Tab would seem lost there
        bool keepsWheel = false;              // it turns its own list, and the page stays
        bool hearsInside = false;             // the mouse and the keys go to a window inside it
        bool postsTwice = false;              // that one posts to it what it posts to the page
        std::function<bool(int id)> isEdited; // somebody types in a cell: Tab leads to the next one
        std::function<CRect(int id)> reached; // where keys have led inside it, on the screen
    };
    Kind& Of(ZAM_WndType kind) { return m_kinds[kind]; }

    // --- for the page as a whole; each override calls the one before ---
    virtual void ForgetPage() {}     // the host starts the next one: what cells and windows of the page carried
    virtual void DrawOnPage(CDC*) {} // after all overlays, in the document
    virtual void EndPage() {}        // the container's window goes; its windows are still there

    // --- adding ---
    // A free window of the kind that fits comes back under its old id, else `make` creates one or answers null. Null,
    // and an id of -1: it failed.
    template <class T, class Make>
    T* Add(ZAM_WndType, int x, int y, int width, int height, int& id, Make make, std::function<bool(T&)> fits = {});
    template <class T, class Make> T* AddTooltip(ZAM_WndType, int& id, Make make); // `make` creates a pop-up window
    bool PlaceTooltip(ZAM_WndType, int id, int x, int y, int width, int height, bool hide); // in the client area

    // --- reaching a window ---
    template <class T> T* Window(int id, ZAM_WndType) const; // null for an id of another kind; tooltips too
    // The call's own answer, or true when it has none; `otherwise` for an id of another kind.
    template <class T, class Call, class Answer = bool>
    Answer With(int id, ZAM_WndType, Call call, Answer otherwise = false) const;
    // A call that hands on what it is given: WithGrid(id, Pass(&CGridCtrl::SetGridLines, lines)).
    template <class Function, class... Values> static auto Pass(Function function, Values&&... values)
    {
        return [&, function](auto& window) { return (window.*function)(values...); };
    }
    CWnd* GetWnd(int id) const;     // of any kind; null for an unknown id
    int GetWndIDByHwnd(HWND) const; // -1: none of the container's
    int GetWndIDByHwnd(LPARAM window) const { return GetWndIDByHwnd(reinterpret_cast<HWND>(window)); }
    int GetWndIDByWndPtr(const CWnd*) const;
    int IdAround(HWND) const;                   // of the window on the page that it is or stands in, however deep
    CRect GetCtrlRect(int id) const;            // in the document
    CRect ClientRect(const CRect& place) const; // of a place in the document
    bool LayOutAnew(int id);                    // by way of the empty rectangle, which always changes its size
    static void LayOutAnew(CWnd*, const CRect&);
    static void Hide(CWnd*); // to the empty rectangle
    void Enable(CWnd&, bool enable);

    // --- telling the host ---
    bool HasListener() const { return m_pListener; }
    // False without a listener.
    template <class... Arguments, class... Values>
    bool Tell(void (CContainerListener::*event)(Arguments...), Values&&... values);
    // 0, or -1 when nobody hears it or the id is unknown: what message handlers answer. Free windows have nothing to
    // tell: what they sent may arrive late.
    template <class... Arguments, class... Values>
    LRESULT TellOf(int id, void (CContainerListener::*event)(int, Arguments...), Values&&... values);
    // The same for what a window posts: the next page may have it by then, under the same id.
    template <class... Arguments, class... Values>
    LRESULT TellPostedOf(int id, void (CContainerListener::*event)(int, Arguments...), Values&&... values);
    bool IsOfLastPage(int id) const; // what comes in now, if the window has posted it

    // --- the records ---
    struct ZAM_WNDCELL // one window, handed out to the host or waiting free for the next
    {
        CWnd* m_pWnd = nullptr;
        CWnd* m_pFrame = nullptr; // what stands on the page when the window is inside a frame of its own
        IPluginWnd* m_pPlugin = nullptr;
        void (*m_deletePlugin)(IPluginWnd*) = nullptr; // of the library that made it
        int m_nPluginType = -1;
        int m_nX = 0, m_nY = 0; // in the document
        int m_nHeight = -1, m_nWidth = -1;
        ZAM_WndType m_eType = WT_None;
        bool m_bUsing = true;
        int m_nHandedOut = 0; // times that its kHandedOut is still to come
        int m_nLives = 1;     // times that the host has got it

        void SetPlace(const CRect& place)
        {
            m_nX = place.left, m_nY = place.top;
            m_nWidth = place.Width(), m_nHeight = place.Height();
        }
    };
    struct ZAM_TOOLTIP // a pop-up window
    {
        CWnd* m_pWnd = nullptr;
        ZAM_WndType m_eType = WT_None;
        bool m_bUsing = true;
    };
    typedef std::function<bool(const ZAM_WNDCELL&)> Fits;
    ZAM_WNDCELL* Cell(int id) const;                       // null for an unknown id
    template <class Call> void ForEachWnd(Call call) const // needs no memory; the call adds and ends none
    {
        for (const auto& [id, cell] : m_mapWnd)
            call(id);
    }
    ZAM_WNDCELL* TakeFree(ZAM_WndType, const CRect& place, int& id, const Fits&);
    static int ReserveWndID();
    static void ReturnWndID(int id); // nothing came of it
    ZAM_WNDCELL& Enter(CWnd*, ZAM_WndType, const CRect& place, int id);
    static bool IsFillingPool() { return s_fillingPool; } // windows made now wait free
    static constexpr int kControls = 15000;               // a window's control id is its id above this

    void GoHome() { ScrollToPosition(CPoint(0, 0)); }

    int m_nInitPoolSize = 0;       // free windows of each basic kind made with the container
    std::vector<int> m_vecTabList; // ids in Tab order
    CFont m_font;                  // of fields and buttons

    void OnDraw(CDC*) override;
    void OnInitialUpdate() override;
    DECLARE_MESSAGE_MAP()

private:
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT type, int width, int height);
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnDraw covers it
    void OnLButtonDown(UINT keys, CPoint);
    UINT OnGetDlgCode();
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    BOOL OnMouseWheel(UINT keys, short delta, CPoint);
    LRESULT OnSplitterPos(WPARAM position, LPARAM);
    LRESULT OnHandedOut(WPARAM id, LPARAM isOnTheWay);
    void OnSetFocus(CWnd* old);
    LRESULT OnEnteredByTab(WPARAM, LPARAM);
    LRESULT OnKeyLed(WPARAM, LPARAM);
    void OnPointerMoved(const MSG&);
    std::vector<int> TabOrder() const; // the other way round with Shift
    bool TakeUnseenKeys();
    bool MoveTabFocus();
    bool GoByTab(int id);
    bool LeaveByTab();
    void BringIntoView(const CRect& onPage);
    bool IsCellEdited(int id) const;
    int LifeAt(HWND) const; // of the window on the page that it is or stands in
    bool ForwardWheel(const MSG&);

    CWnd* OnPage(int id) const; // the window, or the frame it stands in
    void PlaceWnd(int id, const CRect& client, bool repaint);
    bool IsOrHolds(const CWnd*, ZAM_WndType, HWND wanted) const;
    void SaveWndIDAsQueue(int id); // the last placed comes first; also the next in Tab order
    void DeleteWndIDFromQueue(int id);
    bool DeleteWndFromMap(int id); // for good

    int FindFree(ZAM_WndType, const Fits&) const; // -1: none
    int GetUsableWndCount(ZAM_WndType) const;
    void FreeRedundWnd(ZAM_WndType, int count);
    void CtrlDestroy();
    void TrimPool();

    CWnd* TakeFreeTooltip(ZAM_WndType, int& id);
    void HideTooltip();
    void ClearTooltipMap();
    bool IsTooltipUsing() const;
    std::unique_ptr<PageWatch> m_tipWatch; // while one shows: it goes with the page

    struct Line
    {
        int style, width;
        COLORREF colour;
        CPoint from, to;
    };
    struct Region
    {
        CRect rect;
        COLORREF from, to;
        VSL_Gradient gradient;
    };
    struct Text
    {
        std::string text;
        CRect rect;
        LOGFONT font;
        COLORREF colour;
        int format;
    };
    void DrawLines(CDC*);
    void DrawRegions(CDC*);
    void DrawTexts(CDC*);
    void ShiftOverlaysBelow(int y, int by);

    static int s_nextWndID;
    static bool s_fillingPool;

    CContainerListener* m_pListener = nullptr;
    std::array<Kind, WT_Count> m_kinds;
    std::map<int, std::unique_ptr<ZAM_WNDCELL>> m_mapWnd;
    std::vector<int> m_listWndID; // the last placed at the end
    std::map<int, ZAM_TOOLTIP> m_mapTooltip;
    int m_nWndPoolSize = 50;
    int m_nBottomInterval = 0; // room below the lowest window

    COLORREF m_crBkColor = RGB(255, 255, 255);
    std::map<int, Line> m_mapLine;
    std::map<int, Region> m_mapBkRegion;
    std::map<int, Text> m_mapBkText;
    CContainerSplitter* m_pSplitter = nullptr;

    CWnd* m_pTabFocusWnd = nullptr;                                    // what Tab reached last
    TabMark m_tabMark {*this, [this] { return GetScrollPosition(); }}; // around the same, until the mouse is used
    int m_pressedLife = 0;                                             // of the window where the last press began
    bool m_wheelPassedOn = false; // the page has scrolled for the notch that its window is about to get
    bool m_passingWheelOn = false;
};

template <class T, class Make>
T* ContainerCore::Add(ZAM_WndType kind, int x, int y, int width, int height, int& id, Make make,
                      std::function<bool(T&)> fits)
{
    id = -1;
    const CRect place(CPoint(x, y), CSize(width, height));
    const auto suits = [&](const ZAM_WNDCELL& cell) {
        auto window = dynamic_cast<T*>(cell.m_pWnd);
        return window && IsWindow(window->m_hWnd) && (!fits || fits(*window)); // a host may have destroyed it
    };
    if (const ZAM_WNDCELL* free = TakeFree(kind, place, id, suits))
        return static_cast<T*>(free->m_pWnd);

    const int newID = ReserveWndID();
    std::unique_ptr<T> made = make(ClientRect(place), kControls + newID);
    if (!made) {
        ReturnWndID(newID);
        return nullptr;
    }
    Enter(made.get(), kind, place, id = newID);
    return made.release();
}

template <class T, class Make> T* ContainerCore::AddTooltip(ZAM_WndType kind, int& id, Make make)
{
    if (auto free = dynamic_cast<T*>(TakeFreeTooltip(kind, id)))
        return free;
    std::unique_ptr<T> made = make();
    if (!made)
        return nullptr;
    T* window = made.release();
    m_mapTooltip[id = ReserveWndID()] = {window, kind, true};
    return window;
}

template <class T> T* ContainerCore::Window(int id, ZAM_WndType kind) const
{
    const ZAM_WNDCELL* cell = Cell(id);
    if (cell)
        return cell->m_eType == kind ? dynamic_cast<T*>(cell->m_pWnd) : nullptr;
    const auto tip = m_mapTooltip.find(id);
    return tip != m_mapTooltip.end() && tip->second.m_eType == kind ? dynamic_cast<T*>(tip->second.m_pWnd) : nullptr;
}

template <class T, class Call, class Answer>
Answer ContainerCore::With(int id, ZAM_WndType kind, Call call, Answer otherwise) const
{
    T* window = Window<T>(id, kind);
    if (!window)
        return otherwise;
    if constexpr (std::is_void_v<decltype(call(*window))>) {
        call(*window);
        return true;
    } else {
        return call(*window);
    }
}

template <class... Arguments, class... Values>
bool ContainerCore::Tell(void (CContainerListener::*event)(Arguments...), Values&&... values)
{
    if (!m_pListener)
        return false;
    const EventReport report;
    (m_pListener->*event)(std::forward<Values>(values)...);
    return true;
}

template <class... Arguments, class... Values>
LRESULT ContainerCore::TellOf(int id, void (CContainerListener::*event)(int, Arguments...), Values&&... values)
{
    const ZAM_WNDCELL* cell = Cell(id);
    const bool known = cell ? cell->m_bUsing : m_mapTooltip.count(id) != 0;
    return known && Tell(event, id, std::forward<Values>(values)...) ? 0 : -1;
}

template <class... Arguments, class... Values>
LRESULT ContainerCore::TellPostedOf(int id, void (CContainerListener::*event)(int, Arguments...), Values&&... values)
{
    return IsOfLastPage(id) ? -1 : TellOf(id, event, std::forward<Values>(values)...);
}
