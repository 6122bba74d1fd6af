/*
 * Paints a row of tool buttons and turns a click into changed flags and a message to the owner.
 * Two maps carry the state: an entry in m_enabled makes a button visible and its value makes it
 * usable, while m_pressed holds which ones are on. OnCreate resets both, so flags set before the
 * window exists are lost. A click goes through ButtonAt and Toggle, and is posted to the owner
 * only if Toggle accepts it.
 */
#include "chart/ChartShift.h"

#include "windows/WindowClass.h"
#include "chart/ChartTip.h"
#include "drawing/MemDC.h"
#include "windows/StillThere.h"
#include "windows/WindowHelpers.h"

// The pressed frame is the picture after the last button's, at index 16 of the grey list.
static constexpr int kLeft = 5, kWidth = 30, kPressedFrame = CChartShift::ButtonCount;
static const char kRefused[] = "请点击屏蔽'移动放缩'!";

// Indexed by Button, so the rows must keep the order of that enum; the picture numbers do not
// follow it, as the first button uses picture 3.
static const struct
{
    const char* caption;
    int image;
} kButtons[] = {{"移动放缩", 3},  {"还原", 0},      {"线状图", 1},     {"柱状图", 2},
                {"点图", 4},      {"面图", 5},      {"最大最小值", 6}, {"所有值", 7},
                {"图例", 8},      {"网格线", 9},    {"勾选系列", 10},  {"添加文字", 11},
                {"添加箭头", 12}, {"添加矩形", 13}, {"添加椭圆", 14},  {"删除所有添加", 15}};

IMPLEMENT_DYNAMIC(CChartShift, CWnd)

BEGIN_MESSAGE_MAP(CChartShift, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_LBUTTONDOWN()
    ON_WM_MOUSEMOVE()
END_MESSAGE_MAP()

CChartShift::CChartShift()
{
    // Create names this window class, so it has to be registered before any window is made.
    if (!RegisterControlClass("ChartShift"))
        AfxThrowResourceException();
}

BOOL CChartShift::Create(CWnd* parent, const RECT& rect, UINT id, DWORD style)
{
    return CWnd::Create("ChartShift", "", style, rect, parent, id);
}

// Cuts the bitmap into frames of kWidth pixels; white becomes the mask and lets the background
// through.
static void LoadImages(CImageList& list, UINT bitmap, int count)
{
    CBitmap pictures;
    if (pictures.LoadBitmap(bitmap) && list.Create(kWidth, CChartShift::kHeight, ILC_COLOR24 | ILC_MASK, 0, count))
        list.Add(&pictures, RGB(255, 255, 255));
}

int CChartShift::OnCreate(LPCREATESTRUCT create)
{
    // Must come before LoadImages, which then looks for the bitmaps through the application's
    // module state.
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    if (CWnd::OnCreate(create) == -1)
        return -1;
    OpenChartTip(m_tip, this);
    m_tipButton = -1;
    LoadImages(m_images, 10035, ButtonCount);
    LoadImages(m_greyImages, 10036, ButtonCount + 1);
    // Even a false entry makes a button visible, so all start out grey until somebody enables
    // them.
    m_enabled.clear();
    for (int button = 0; button <= ButtonCount; ++button)
        Enable(button, false);
    ResetToggles();
    return 0;
}

void CChartShift::OnDestroy()
{
    CWnd::OnDestroy();
    m_enabled.clear();
    m_images.DeleteImageList();
    m_greyImages.DeleteImageList();
}

void CChartShift::ResetToggles()
{
    m_pressed.clear();
    for (int button = 0; button <= ButtonCount; ++button)
        Press(button, false);
}

BOOL CChartShift::PreTranslateMessage(MSG* message)
{
    // Relaying may end this window; the message then counts as handled and no member is touched
    // again.
    const StillThere here(this);
    if (m_tip.m_hWnd)
        m_tip.RelayEvent(message);
    return !here || CWnd::PreTranslateMessage(message);
}

void CChartShift::OnPaint()
{
    CPaintDC paint(this);
    CMemDC dc(&paint);
    CRect client;
    GetClientRect(client);
    dc.FillSolidRect(client, m_backColour);
    for (int button = 0; button < ButtonCount; ++button) {
        // A button without an entry leaves a gap, since places follow from the number and not from
        // how many are shown.
        if (!m_enabled.count(button))
            continue;
        const CPoint at(kLeft + kWidth * button, 0);
        // The frame goes under the picture, so it is drawn first; a grey button never shows as
        // pressed.
        if (IsEnabled(button) && IsPressed(button))
            m_greyImages.Draw(&dc, kPressedFrame, at, ILD_NORMAL);
        (IsEnabled(button) ? m_images : m_greyImages).Draw(&dc, kButtons[button].image, at, ILD_NORMAL);
    }
}

int CChartShift::EndOf(int button) { return kLeft + kWidth * (button + 1); }

int CChartShift::ButtonAt(CPoint point) const
{
    // Division truncates towards zero: x = 3 gives -2 / 30 = 0, the first button, and x = 35 gives
    // the second.
    const int button = (point.x - kLeft) / kWidth; // the margin belongs to the first
    return button >= 0 && button < ButtonCount && m_enabled.count(button) ? button : -1;
}

// Styles and added things are one of several; a new style ends the labels, which stood on the old one.
bool CChartShift::Toggle(int button)
{
    const auto choose = [&](int first, int last) {
        for (int other = first; other <= last; ++other)
            Press(other, false);
    };
    // Read before choose clears it, or a second press could not switch Extremes or AllValues off.
    const bool was = IsPressed(button);
    if (button >= OwnStyle && button <= AsSurfaces) {
        // Clears the styles and both label buttons; the pressed style stays on however often it is
        // pressed.
        choose(OwnStyle, AllValues);
        Press(button, true);
    } else if (button == Extremes || button == AllValues) {
        choose(Extremes, AllValues);
        Press(button, !was);
    } else if (button >= AddText) {
        // Runs before the refusal below, so a refused press still drops the tool chosen earlier.
        choose(AddText, RemoveAdded);
        if (IsPressed(PanAndZoom) && button != RemoveAdded) // the drag would pan
            return false;
        Press(button, true);
    } else {
        Press(button, !was);
    }
    return true;
}

void CChartShift::OnLButtonDown(UINT keys, CPoint point)
{
    CWnd::OnLButtonDown(keys, point);
    const int button = ButtonAt(point);
    if (button == -1 || !IsEnabled(button))
        return;
    const bool accepted = Toggle(button);
    // Also after a refusal, because Toggle may have cleared other buttons.
    Invalidate(FALSE);
    if (accepted)
        ::PostMessage(m_owner, kPressed, button, reinterpret_cast<LPARAM>(m_hWnd));
}

void CChartShift::OnMouseMove(UINT keys, CPoint point)
{
    const int button = ButtonAt(point);
    if (button == -1)
        return;
    // Moving the focus runs handlers of other windows, which may destroy this one.
    const StillThere here(this);
    if (!::GetFocus() || HoldsFocus(::GetParent(m_hWnd))) // somebody may be typing elsewhere
        SetFocus();
    if (!here) // whoever lost the focus ended it
        return;
    // The tip's text changes only when the mouse reaches another button, not with each move.
    if (std::exchange(m_tipButton, button) != button) {
        const bool refused = IsPressed(PanAndZoom) && button >= AddText && button <= AddEllipse;
        m_tip.UpdateTipText(refused ? kRefused : kButtons[button].caption, this);
    }
    CWnd::OnMouseMove(keys, point);
}
