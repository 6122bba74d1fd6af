#include "diagrams/PieChartWnd.h"

#include "drawing/ColorBlend.h"
#include "windows/WindowClass.h"
#include "windows/StillThere.h"

IMPLEMENT_DYNAMIC(CPieChartWnd, CWnd)

BEGIN_MESSAGE_MAP(CPieChartWnd, CWnd)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_CREATE()
    ON_WM_SIZE()
    ON_WM_VSCROLL()
    ON_WM_LBUTTONDOWN()
    ON_WM_MOUSEMOVE()
    ON_WM_SETCURSOR()
END_MESSAGE_MAP()

CPieChartWnd::CPieChartWnd() { RegisterControlClass("ZAMPie"); }
CPieChartWnd::~CPieChartWnd() = default;

BOOL CPieChartWnd::Create(LPCTSTR title, const RECT& rect, CWnd* parent, UINT id)
{
    m_look.title = title;
    return CWnd::Create(nullptr, "", WS_CHILD | WS_VISIBLE, rect, parent, id);
}

int CPieChartWnd::OnCreate(LPCREATESTRUCT create)
{
    if (CWnd::OnCreate(create) == -1)
        return -1;
    ModifyStyle(0, WS_CLIPCHILDREN);
    m_labelBar.Create(WS_CHILD | SBS_VERT, CRect(), this, 1);
    m_toolTip.DestroyWindow(); // of an earlier window
    m_tip = m_tipName = "";
    if (m_toolTip.Create(this, TTS_NOPREFIX)) {
        m_toolTip.Activate(TRUE);
        m_toolTip.AddTool(this, "");
        m_toolTip.SetMargin(CRect(5, 2, 5, 2));
        m_toolTip.SetTipBkColor(RGB(255, 255, 255));
        m_toolTip.SetMaxTipWidth(500);
        m_toolTip.SetDelayTime(300);
    }
    return 0;
}

// --- settings ---

void CPieChartWnd::SetStartAngle(float degrees)
{
    if (std::isfinite(degrees))
        Change(m_look.startAngle, degrees >= 360 ? std::fmod(degrees, 360.0f) : degrees);
}

void CPieChartWnd::SetInclineAngle(float degrees)
{
    if (!std::isnan(degrees))
        Change(m_look.inclineAngle, std::clamp(degrees, 0.0f, 89.0f));
}

int CPieChartWnd::SetDepth(float pixels)
{
    const int greatest = Bound().Height() * 89 / 180;
    if (!(pixels >= 0 && std::isfinite(pixels)) || greatest <= 0)
        return 0;
    Change(m_look.depthFactor, pixels / greatest);
    return 1;
}

int CPieChartWnd::SetHorizontalOffset(int pixels)
{
    if (pixels == m_look.horizontalOffset)
        return 0;
    Change(m_look.horizontalOffset, pixels);
    return 1;
}

void CPieChartWnd::SetTitleFont(LOGFONT font)
{
    CClientDC screen(nullptr);
    m_look.titleFace = font.lfFaceName;
    m_look.titlePoints = std::abs(MulDiv(font.lfHeight, 72, screen.GetDeviceCaps(LOGPIXELSY)));
    m_look.titleStyle =
        (font.lfWeight == FW_BOLD ? Gdiplus::FontStyleBold : 0) | (font.lfItalic ? Gdiplus::FontStyleItalic : 0)
        | (font.lfUnderline ? Gdiplus::FontStyleUnderline : 0) | (font.lfStrikeOut ? Gdiplus::FontStyleStrikeout : 0);
    Repaint(*this);
}

void CPieChartWnd::SetLabelFont(LOGFONT font) { Change(m_look.percentFace, CString(font.lfFaceName)); }

void CPieChartWnd::DockTitle(pie_dock_style side)
{
    m_look.isTitleDocked = true;
    Change(m_look.titleSide, side);
}

void CPieChartWnd::UndockTitle(int x, int y)
{
    m_look.isTitleDocked = false;
    Change(m_look.titlePlace, CPoint(x, y));
}

void CPieChartWnd::ShowPieLable(BOOL show)
{
    m_look.hasLabels = show;
    UpdateLabelBar();
    Repaint(*this);
}

void CPieChartWnd::SetBackgrndColor(Gdiplus::Color colour)
{
    m_look.backColour = colour;
    SetBackGroundGradientDark(m_look.backDarkFactor);
    SetBackGroundGradientLight(m_look.backLightFactor);
}

int CPieChartWnd::SetBackGroundGradientLight(float factor)
{
    m_look.backLightFactor = factor;
    Change(m_look.backLight, zam_lighten_color(m_look.backColour, factor));
    return 1;
}

int CPieChartWnd::SetBackGroundGradientDark(float factor)
{
    m_look.backDarkFactor = factor;
    Change(m_look.backDark, zam_darken_color(m_look.backColour, factor));
    return 1;
}

// --- labels ---

int CPieChartWnd::LastLabelRow()
{
    const int rows = (Bound().Height() - PieView::kLabelHeight) / PieView::kLabelPitch + 1;
    return std::max(int(m_elements.size()) - std::max(rows, 1), 0);
}

void CPieChartWnd::UpdateLabelBar()
{
    if (!m_hWnd)
        return;
    const int height = PieView::LabelsHeight(int(m_elements.size())), page = std::max(Bound().Height(), 0);
    SCROLLINFO info {sizeof info, SIF_RANGE | SIF_PAGE, 0, std::max(height, 0), UINT(page)};
    m_labelBar.SetScrollInfo(&info);
    m_labelBar.ShowWindow(m_look.hasLabels && height > page ? SW_SHOW : SW_HIDE);
    ScrollLabels(height > page ? m_firstLabel : 0);
}

void CPieChartWnd::ScrollLabels(int row)
{
    const int last = LastLabelRow();
    m_firstLabel = std::clamp(row, 0, last);
    m_labelBar.SetScrollPos(m_firstLabel < last ? m_firstLabel * PieView::kLabelPitch : m_labelBar.GetScrollLimit());
    Repaint(*this);
}

void CPieChartWnd::OnVScroll(UINT code, UINT position, CScrollBar* bar)
{
    const int page = std::max(Bound().Height() / PieView::kLabelPitch, 1);
    SCROLLINFO info {sizeof info};
    switch (code) {
    case SB_LINEUP: ScrollLabels(m_firstLabel - 1); break;
    case SB_LINEDOWN: ScrollLabels(m_firstLabel + 1); break;
    case SB_PAGEUP: ScrollLabels(m_firstLabel - page); break;
    case SB_PAGEDOWN: ScrollLabels(m_firstLabel + page); break;
    case SB_THUMBPOSITION:
    case SB_THUMBTRACK:
        if (m_labelBar.GetScrollInfo(&info, SIF_TRACKPOS))
            position = info.nTrackPos;
        ScrollLabels(int(position) > m_labelBar.GetScrollLimit() - PieView::kLabelHeight
                         ? LastLabelRow()
                         : int(position) / PieView::kLabelPitch);
        break;
    }
    CWnd::OnVScroll(code, position, bar);
}

void CPieChartWnd::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    constexpr int kRight = 20, kWidth = 20, kAbove = 10;
    if (m_labelBar.m_hWnd)
        m_labelBar.MoveWindow(width - kRight - kWidth, kAbove, kWidth, std::max(height - 2 * kAbove, 0));
    UpdateLabelBar();
    if ((width == 0 || height == 0) && !m_tip.IsEmpty()) // its page is let go
        SetTip(nullptr, CPoint(0, 0));
}

// --- painting ---

PieView CPieChartWnd::View(CSize size)
{
    PieView view {m_look, {}, size, m_firstLabel, int(size.cx)};
    for (const auto& element : m_elements)
        view.elements.push_back(*element);
    view.Project();
    return view;
}

CRect CPieChartWnd::Bound() const
{
    CRect client;
    GetClientRect(client);
    return PieView {m_look, {}, client.Size()}.Bound();
}

PieView CPieChartWnd::View()
{
    CRect client;
    GetClientRect(client);
    PieView view = View(client.Size());
    if (m_labelBar.IsWindowVisible()) {
        CRect bar;
        m_labelBar.GetWindowRect(bar);
        ScreenToClient(bar);
        view.labelRight = bar.left;
    }
    return view;
}

std::unique_ptr<Gdiplus::Bitmap> CPieChartWnd::Draw(const PieView& view) const
{
    auto bitmap = std::make_unique<Gdiplus::Bitmap>(view.size.cx, view.size.cy);
    Gdiplus::Graphics graphics(bitmap.get());
    graphics.SetSmoothingMode(Gdiplus::SmoothingModeHighQuality);
    view.Draw(graphics);
    return bitmap;
}

void CPieChartWnd::OnPaint()
{
    const bool isNew = DrawPicture();
    {
        CPaintDC dc(this);
        if (Gdiplus::Graphics(dc).DrawCachedBitmap(m_picture.get(), 0, 0) != Gdiplus::Ok)
            dc.FillSolidRect(CRect(CPoint(0, 0), m_shown.size), m_look.parentColour);
    }
    if (isNew && !m_tip.IsEmpty())
        RenewTip();
}

// False when it is as it was.
bool CPieChartWnd::DrawPicture()
{
    PieView view = View();
    if (m_picture && m_picture->GetLastStatus() == Gdiplus::Ok && view == m_shown)
        return false;
    for (size_t i = 0; i < m_elements.size(); ++i)
        *m_elements[i] = view.elements[i]; // they tell how they lie
    m_picture = std::make_unique<Gdiplus::CachedBitmap>(Draw(view).get(), nullptr);
    m_shown = std::move(view);
    return true;
}

// --- the user ---

void CPieChartWnd::Select(pie_chart_element* selected)
{
    for (const auto& element : m_elements)
        element->isSelected = element.get() == selected;
    m_lParam = selected ? selected->id : -1;
    if (const HWND listener = m_listener.Window())
        ::PostMessage(listener, m_message, m_wParam, m_lParam);
    Repaint(*this);
}

void CPieChartWnd::OnLButtonDown(UINT keys, CPoint point)
{
    Select(GetPieChartItem(View().ElementAt(point)));
    CWnd::OnLButtonDown(keys, point);
}

void CPieChartWnd::OnMouseMove(UINT keys, CPoint point)
{
    CWnd::OnMouseMove(keys, point);
    if (!m_hasToolTip)
        return;
    const pie_chart_element* element = GetPieChartItem(View().ElementAt(point));
    m_isOverSlice = element;
    OnSetCursor(this, HTCLIENT, WM_MOUSEMOVE);
    SetTip(element, point);
}

// Each slice has its own tip, though all are one window: for each the pointer has to rest anew.
void CPieChartWnd::SetTip(const pie_chart_element* element, CPoint pointer)
{
    const CString name = element ? element->name : "";
    CString text;
    if (element)
        text.Format("%s:%.2f%%", LPCTSTR(name), element->fraction * 100);
    const bool isSame = name == m_tipName;
    if (text == m_tip)
        return;
    const StillThere here(this);
    m_tip = text;
    m_tipName = name;
    m_toolTip.UpdateTipText(text, this);
    if (isSame)
        return;
    if (here)
        m_toolTip.Pop(); // the parent hears that it closes
    if (!here)
        return;
    MSG move {m_hWnd, WM_MOUSEMOVE, 0, MAKELPARAM(pointer.x, pointer.y)};
    m_toolTip.RelayEvent(&move);
}

// The pointer rests, but the slices have changed under it.
void CPieChartWnd::RenewTip()
{
    CPoint pointer;
    GetCursorPos(&pointer);
    const bool isHere = ::WindowFromPoint(pointer) == m_hWnd;
    ScreenToClient(&pointer);
    SetTip(isHere ? GetPieChartItem(m_shown.ElementAt(pointer)) : nullptr, pointer);
}

BOOL CPieChartWnd::OnSetCursor(CWnd*, UINT, UINT)
{
    ::SetCursor(LoadCursor(nullptr, m_isOverSlice ? IDC_HAND : IDC_ARROW));
    return TRUE;
}

BOOL CPieChartWnd::PreTranslateMessage(MSG* message)
{
    const StillThere here(this);
    if (m_toolTip.m_hWnd)
        m_toolTip.RelayEvent(message);
    return !here || CWnd::PreTranslateMessage(message);
}

void CPieChartWnd::EnableTooltip(BOOL on)
{
    m_hasToolTip = on;
    m_isOverSlice = false;
    m_tip.Empty();
    m_tipName.Empty();
    if (m_toolTip.m_hWnd)
        m_toolTip.UpdateTipText("", this);
}

void CPieChartWnd::SetToolTipColor(COLORREF back, COLORREF text)
{
    if (!m_toolTip.m_hWnd)
        return;
    m_toolTip.SetTipBkColor(back);
    m_toolTip.SetTipTextColor(text);
    m_toolTip.Activate(TRUE);
}

void CPieChartWnd::RegisterSelChangedNotify(CWnd* window, UINT message, WPARAM wParam, LPARAM lParam)
{
    m_listener = window;
    m_message = message;
    m_wParam = wParam;
    m_lParam = lParam;
}
