// Placing, selecting and moving what people draw over a chart.
#include "chart/ChartDoPaint.h"

#include "chart/ChartTip.h"

static constexpr UINT kPlaced = WM_USER + 2013;
static constexpr size_t kMany = 51;

ChartDoPaintManage::ChartDoPaintManage() = default;

// The chart's window is gone already, and with it what the editor stood on.
ChartDoPaintManage::~ChartDoPaintManage() = default;

void ChartDoPaintManage::InitDoPaint()
{
    CWnd* window = GetWndDoPaint();
    if (!window)
        return;
    m_editor = std::make_unique<CEdit>();
    m_editor->Create(WS_CHILD | WS_BORDER | WS_TABSTOP, CRect(0, 0, 0, 0), window, 1);
    OpenChartTip(m_tip, window);
}

void ChartDoPaintManage::RelayToolTipEvent(MSG* message)
{
    if (m_tip.m_hWnd)
        m_tip.RelayEvent(message);
}

void ChartDoPaintManage::Repaint(const CRect& area) { GetWndDoPaint()->InvalidateRect(area); }

void ChartDoPaintManage::DrawAllDoPaint(CDC* dc)
{
    for (const auto& each : m_all)
        each->Draw(dc);
}

// --- the list ---

void ChartDoPaintManage::StartDoPaint(int kind)
{
    CommitDoPaintEdit();
    if (kind == ChartDoPaint::None)
        return;
    m_state = State::Armed;
    m_kindToPlace = kind;
}

bool ChartDoPaintManage::AddDoPaint(int kind, CRect rect)
{
    CommitDoPaintEdit();
    m_all.push_back(std::make_unique<ChartDoPaint>(this, &GetPlottingRectDoPaint()));
    m_selected = m_all.back().get();
    m_selected->SetKind(kind);
    m_selected->SetRect(rect.left, rect.top, rect.right, rect.bottom);
    m_selected->SetSelected(true);
    if (IsText(m_selected))
        ShowEditor(true);
    return true;
}

bool ChartDoPaintManage::RemoveDoPaint(ChartDoPaint* gone)
{
    if (gone == m_selected)
        m_selected = nullptr;
    std::erase_if(m_all, [gone](const auto& each) { return each.get() == gone; });
    return true;
}

void ChartDoPaintManage::DeleteAllDoPaint()
{
    if (IsText(m_selected))
        ShowEditor(false);
    m_selected = nullptr;
    if (!m_all.empty() && GetWndDoPaint()->m_hWnd)
        GetWndDoPaint()->Invalidate(FALSE);
    m_all.clear();
}

// --- the selected one ---

// Its window keeps the focus while it hides: the chart takes it back, for its keys.
void ChartDoPaintManage::ShowEditor(bool show)
{
    if (show) {
        m_editor->MoveWindow(m_selected->GetEditRect(), FALSE);
        m_editor->SetWindowText(m_selected->GetText());
        m_editor->ShowWindow(SW_SHOW);
        return;
    }
    if (CWnd::GetFocus() == m_editor.get())
        GetWndDoPaint()->SetFocus();
    m_editor->ShowWindow(SW_HIDE);
}

void ChartDoPaintManage::CommitDoPaintEdit()
{
    ChartDoPaint* const done = std::exchange(m_selected, nullptr);
    if (!done)
        return;
    done->SetSelected(false);
    if (IsText(done)) {
        CString text;
        m_editor->GetWindowText(text);
        done->SetText(text);
        ShowEditor(false);
    }
    GetWndDoPaint()->Invalidate(FALSE); // it goes to its values, which may have moved away from where it was drawn
}

void ChartDoPaintManage::Select(ChartDoPaint* each)
{
    CommitDoPaintEdit();
    m_selected = each;
    each->SetSelected(true);
    if (IsText(each))
        ShowEditor(true);
    Repaint(each->GetInvalidRect());
}

// --- the mouse ---

static HCURSOR CursorOf(int kind, int part)
{
    static const LPCSTR kCursors[] = {IDC_ARROW, IDC_SIZEWE, IDC_CROSS,  IDC_SIZENS, IDC_CROSS,
                                      IDC_SIZEWE, IDC_CROSS, IDC_SIZENS, IDC_CROSS,  IDC_SIZEALL};
    return LoadCursor(nullptr, kind == ChartDoPaint::Arrow ? IDC_CROSS : kCursors[part]);
}

void ChartDoPaintManage::Grasp(CPoint point, int part)
{
    m_dragStart = point;
    m_tracked = m_selected->GetDrawRect();
    m_part = part;
}

bool ChartDoPaintManage::OnLButtonDown(int x, int y)
{
    const CPoint point(x, y);
    if (!GetWndDoPaint()->m_hWnd || IsableDoPaintZoom())
        return false;
    m_part = ChartDoPaint::Nothing;
    if (m_state == State::Armed) {
        AddDoPaint(m_kindToPlace, CRect(point, point));
        m_state = State::Drawing;
        Grasp(point, ChartDoPaint::TopRight);
        m_selected->SetArrowStart(x, y);
        m_selected->SetArrowEnd(x, y);
        m_selected->SetValuePoint(ChartDoPaint::StartValue, GetLeftValFromPoint(y), GetBottomValFromPoint(x));
        Repaint(m_selected->GetInvalidRect());
        return true;
    }
    if (m_all.empty())
        return false;
    if (const int part = m_selected ? m_selected->HitTestPart(x, y) : ChartDoPaint::Nothing) {
        Grasp(point, part);
        SetCursor(CursorOf(m_selected->GetKind(), part));
        return true;
    }
    const auto hit = std::find_if(m_all.begin(), m_all.end(), [&](const auto& each) { return each->HitTest(x, y); });
    if (hit != m_all.end())
        Select(hit->get());
    else
        CommitDoPaintEdit();
    return true;
}

bool ChartDoPaintManage::OnMouseMove(int x, int y)
{
    if (!GetWndDoPaint()->m_hWnd)
        return false;
    if (m_state == State::Drawing)
        SetCursor(LoadCursor(nullptr, IDC_CROSS));
    const bool dragging = m_selected && m_part;
    if (m_tip.m_hWnd && !m_all.empty())
        m_tip.UpdateTipText(m_selected && !dragging && m_selected->HitTest(x, y) ? "右键删除" : "", GetWndDoPaint());
    if (!dragging)
        return false;
    Resize(CPoint(x, y));
    GetWndDoPaint()->Invalidate(FALSE);
    return true;
}

// An arrow is drawn by its end, whichever part of it was grasped.
void ChartDoPaintManage::Resize(CPoint point)
{
    CRect r = m_tracked;
    const CSize by = point - m_dragStart;
    const int part = m_part;
    const auto isAny = [part](std::initializer_list<int> parts) {
        return std::find(parts.begin(), parts.end(), part) != parts.end();
    };
    using Paint = ChartDoPaint;
    if (m_selected->GetKind() == Paint::Arrow) {
        r = CRect(m_selected->GetArrowStart(), point);
        m_selected->SetArrowEnd(point.x, point.y);
        m_selected->SetValuePoint(Paint::EndValue, GetLeftValFromPoint(point.y), GetBottomValFromPoint(point.x));
    } else {
        if (isAny({Paint::Left, Paint::TopLeft, Paint::BottomLeft, Paint::Inside}))
            r.left += by.cx;
        if (isAny({Paint::Right, Paint::TopRight, Paint::BottomRight, Paint::Inside}))
            r.right += by.cx;
        if (isAny({Paint::Top, Paint::TopLeft, Paint::TopRight, Paint::Inside}))
            r.top += by.cy;
        if (isAny({Paint::Bottom, Paint::BottomLeft, Paint::BottomRight, Paint::Inside}))
            r.bottom += by.cy;
        if (part != Paint::Inside)
            SetCursor(CursorOf(m_selected->GetKind(), part));
    }
    r.NormalizeRect();
    m_selected->SetRect(r.left, r.top, r.right, r.bottom);
    const CPoint corners[] = {r.TopLeft(), {r.right, r.top}, r.BottomRight(), {r.left, r.bottom}};
    for (int corner = Paint::TopLeftValue; corner <= Paint::BottomLeftValue; ++corner)
        m_selected->SetValuePoint(corner, GetLeftValFromPoint(corners[corner].y), GetBottomValFromPoint(corners[corner].x));
    if (IsText(m_selected))
        m_editor->MoveWindow(m_selected->GetEditRect());
}

bool ChartDoPaintManage::OnLButtonUp(int, int)
{
    const bool used = GetWndDoPaint()->m_hWnd && (m_state == State::Drawing || (m_selected && m_part));
    if (used)
        EndDoPaintDrag();
    return used;
}

void ChartDoPaintManage::EndDoPaintDrag()
{
    const bool placed = m_state == State::Drawing;
    if (std::exchange(m_part, ChartDoPaint::Nothing) != ChartDoPaint::Nothing)
        SetCursor(LoadCursor(nullptr, IDC_ARROW));
    if (!placed)
        return;
    m_state = State::Idle;
    if (m_selected && m_selected->GetDrawRect().Size() == CSize(0, 0)) { // a click
        const CRect area = m_selected->GetInvalidRect();
        if (IsText(m_selected))
            ShowEditor(false);
        RemoveDoPaint(m_selected);
        Repaint(area);
    } else if (IsText(m_selected)) {
        m_editor->SetFocus(); // one types at once
    }
    if (m_notify)
        ::PostMessage(m_notify, kPlaced, 0, 0);
    if (placed && m_all.size() == kMany)
        AfxMessageBox("已经添加50个了,注意删除!");
}

bool ChartDoPaintManage::OnRButtonDown(int, int)
{
    if (!GetWndDoPaint()->m_hWnd)
        return false;
    m_state = State::Idle;
    m_part = ChartDoPaint::Nothing;
    if (m_selected) {
        const CRect area = m_selected->GetInvalidRect();
        if (IsText(m_selected))
            ShowEditor(false);
        RemoveDoPaint(m_selected);
        Repaint(area);
        SetCursor(LoadCursor(nullptr, IDC_ARROW));
    }
    return true;
}
