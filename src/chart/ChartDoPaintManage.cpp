// Placing, selecting and moving what people draw over a chart.
#include "chart/ChartDoPaint.h"

#include "chart/ChartTip.h"
#include "windows/StillThere.h"

// Keeps the list of drawn objects and turns mouse events into placing, selecting, resizing and
// removing them. A placing goes from StartDoPaint, which arms it, through the press in
// OnLButtonDown, which adds an object without size, and the moves, which resize it, to the
// release, where EndDoPaintDrag goes back to idle and posts kPlaced. The Put methods store pixels
// and axis values together for m_selected, so that must be set before they run. One edit control
// serves all texts and holds what is typed until CommitDoPaintEdit copies it into the object, so
// Select and Add commit first.
static constexpr UINT kPlaced = WM_USER + 2013;
static constexpr size_t kMany = 51;

ChartDoPaintManage::ChartDoPaintManage() = default;

// The chart's window is gone already, and with it what the editor stood on.
ChartDoPaintManage::~ChartDoPaintManage() = default;

// Until this has made the editor, IsText is false for every object, so the text branches never
// reach a null editor.
void ChartDoPaintManage::InitDoPaint()
{
    CWnd* window = GetWndDoPaint();
    if (!window)
        return;
    m_editor = std::make_unique<CEdit>();
    m_editor->Create(WS_CHILD | WS_BORDER | WS_TABSTOP, CRect(0, 0, 0, 0), window, 1);
    OpenChartTip(m_tip, window);
}

void ChartDoPaintManage::CloseDoPaint()
{
    // The commit reads the editor and repaints through the window, so it comes while both still
    // exist.
    CommitDoPaintEdit();
    m_tip.DestroyWindow();
}

void ChartDoPaintManage::RelayToolTipEvent(MSG* message)
{
    if (m_tip.m_hWnd)
        m_tip.RelayEvent(message);
}

void ChartDoPaintManage::Repaint(const CRect& area)
{
    if (GetWndDoPaint()->m_hWnd)
        GetWndDoPaint()->InvalidateRect(area, FALSE);
}

void ChartDoPaintManage::DrawAllDoPaint(CDC* dc)
{
    for (const auto& each : m_all)
        each->Draw(dc);
}

void ChartDoPaintManage::ExportDoPaint(CDC* dc)
{
    for (const auto& each : m_all) {
        // A copy is drawn, so that the cleared flag and the newer text do not reach the object on
        // the screen.
        ChartDoPaint done(*each);
        done.SetSelected(false);
        if (each.get() == m_selected && IsText(m_selected))
            done.SetText(EditedText());
        done.Draw(dc);
    }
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
    Add(kind, rect);
    WarnOfMany();
    return true;
}

// The order counts: the Put methods write to m_selected, and the editor asks the object for its
// place, so it shows after PutRect.
void ChartDoPaintManage::Add(int kind, const CRect& rect)
{
    CommitDoPaintEdit();
    m_all.push_back(std::make_unique<ChartDoPaint>(this, &GetPlottingRectDoPaint()));
    m_selected = m_all.back().get();
    m_selected->SetKind(kind);
    m_selected->SetSelected(true);
    PutStart(rect.TopLeft());
    PutEnd(rect.BottomRight());
    PutRect(rect);
    if (IsText(m_selected))
        ShowEditor(true);
    Repaint(m_selected->GetInvalidRect());
}

// It compares for equality, so growing from 50 to 51 warns and the 52nd is silent; removing down
// to 50 and adding one warns again. Nothing is refused.
void ChartDoPaintManage::WarnOfMany()
{
    if (m_all.size() == kMany)
        AfxMessageBox("已经添加50个了,注意删除!");
}

// The pointer is only compared until it is found in the list, so null or an object that is not
// there changes nothing.
bool ChartDoPaintManage::RemoveDoPaint(ChartDoPaint* gone)
{
    const auto found =
        std::find_if(m_all.begin(), m_all.end(), [gone](const auto& each) { return each.get() == gone; });
    if (found == m_all.end())
        return true;
    Repaint(gone->GetInvalidRect());
    // Keeps the object alive to the end of the method, since Unselect still reads its kind to know
    // whether to hide the editor.
    const std::unique_ptr<ChartDoPaint> removed = std::move(*found);
    m_all.erase(found);
    if (gone == m_selected)
        Unselect();
    return true;
}

void ChartDoPaintManage::DeleteAllDoPaint()
{
    if (m_all.empty())
        return;
    // The old list lives until the return, for the same reason as in RemoveDoPaint.
    const auto removed = std::exchange(m_all, {});
    Unselect();
    if (GetWndDoPaint()->m_hWnd)
        GetWndDoPaint()->Invalidate(FALSE);
}

// --- the selected one ---

// Its window keeps the focus while it hides: the chart takes it back, for its keys.
void ChartDoPaintManage::ShowEditor(bool show)
{
    if (show) {
        m_editor->MoveWindow(m_selected->GetEditRect(), FALSE);
        m_editor->SetWindowText(m_selected->GetText());
        m_editor->SetSel(m_editor->GetWindowTextLength(), -1); // one goes on where it ends
        m_editor->ShowWindow(SW_SHOW);
        return;
    }
    // Only when the editor has the focus is it passed on; otherwise it would be taken from some
    // other window.
    if (CWnd::GetFocus() == m_editor.get())
        GetWndDoPaint()->SetFocus();
    m_editor->SetWindowPos(nullptr, 0, 0, 0, 0, SWP_HIDEWINDOW | SWP_NOZORDER | SWP_NOACTIVATE); // off the scroll bars
}

CString ChartDoPaintManage::EditedText() const
{
    CString text;
    m_editor->GetWindowText(text);
    return text;
}

void ChartDoPaintManage::CommitDoPaintEdit()
{
    if (!m_selected || !GetWndDoPaint()->m_hWnd)
        return;
    GetWndDoPaint()->Invalidate(FALSE); // it goes to its values, which may have moved away from where it was drawn
    m_selected->SetSelected(false);
    if (IsText(m_selected))
        m_selected->SetText(EditedText());
    Unselect();
}

// Neither keeps the typed text nor clears the object's flag; CommitDoPaintEdit does that first.
// The pointer is null before the editor hides, because moving the focus sends messages at once,
// and a handler that commits then finds nothing selected.
void ChartDoPaintManage::Unselect()
{
    if (const ChartDoPaint* before = std::exchange(m_selected, nullptr); IsText(before))
        ShowEditor(false);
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
    // Indexed by ChartDoPaint::Part, so the ten entries must keep the order of that enum, from
    // Nothing to Inside.
    static const LPCSTR kCursors[] = {IDC_ARROW,  IDC_SIZEWE, IDC_CROSS,  IDC_SIZENS, IDC_CROSS,
                                      IDC_SIZEWE, IDC_CROSS,  IDC_SIZENS, IDC_CROSS,  IDC_SIZEALL};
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
        Add(m_kindToPlace, CRect(point, point));
        m_state = State::Drawing;
        // The new rectangle is a point, so dragging one corner spans it: from (100,100) to
        // (140,70) the right becomes 140 and the top 70.
        Grasp(point, ChartDoPaint::TopRight);
        return true;
    }
    if (m_all.empty())
        return false;
    // The selected object's parts come before all others, so its handles can be grasped even where
    // another object lies.
    if (const int part = m_selected ? m_selected->HitTestPart(x, y) : ChartDoPaint::Nothing) {
        Grasp(point, part);
        SetCursor(CursorOf(m_selected->GetKind(), part));
        return true;
    }
    // Selecting leaves m_part at Nothing, so it takes a second press to move the object. Where
    // several are hit, the earliest added is taken.
    const auto hit = std::find_if(m_all.begin(), m_all.end(), [&](const auto& each) { return each->HitTest(x, y); });
    if (hit != m_all.end())
        Select(hit->get());
    else
        CommitDoPaintEdit();
    return true;
}

bool ChartDoPaintManage::OnMouseMove(int x, int y, const std::string& tip)
{
    if (!GetWndDoPaint()->m_hWnd)
        return false;
    if (m_state == State::Drawing)
        SetCursor(LoadCursor(nullptr, IDC_CROSS));
    const bool dragging = m_selected && m_part;
    if (m_tip.m_hWnd)
        m_tip.UpdateTipText(m_selected && !dragging && m_selected->HitTest(x, y) ? "右键删除" : tip.c_str(),
                            GetWndDoPaint());
    if (!dragging)
        return false;
    Resize(CPoint(x, y));
    GetWndDoPaint()->Invalidate(FALSE);
    return true;
}

// An arrow is drawn by its end, whichever part of it was grasped.
void ChartDoPaintManage::Resize(CPoint point)
{
    // Each move starts again from the rectangle at the press, so the offsets do not add up and a
    // move back restores the old size.
    CRect r = m_tracked;
    const CSize by = point - m_dragStart;
    const int part = m_part;
    const auto isAny = [part](std::initializer_list<int> parts) {
        return std::find(parts.begin(), parts.end(), part) != parts.end();
    };
    using Paint = ChartDoPaint;
    if (m_selected->GetKind() == Paint::Arrow) {
        r = CRect(m_selected->GetArrowStart(), point);
        PutStart(m_selected->GetArrowStart()); // the axes may have moved since
        PutEnd(point);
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
    // An edge may have been dragged past its opposite: a left of 150 with a right of 140 becomes
    // 140 to 150. PutRect then ties each corner's value to the right corner.
    r.NormalizeRect();
    PutRect(r);
    if (IsText(m_selected))
        m_editor->MoveWindow(m_selected->GetEditRect());
}

// --- the selected one's places, with their values ---

void ChartDoPaintManage::PutValue(int index, CPoint at)
{
    m_selected->SetValuePoint(index, GetLeftValFromPoint(at.y), GetBottomValFromPoint(at.x));
}

void ChartDoPaintManage::PutStart(CPoint at)
{
    m_selected->SetArrowStart(at.x, at.y);
    PutValue(ChartDoPaint::StartValue, at);
}

void ChartDoPaintManage::PutEnd(CPoint at)
{
    m_selected->SetArrowEnd(at.x, at.y);
    PutValue(ChartDoPaint::EndValue, at);
}

void ChartDoPaintManage::PutRect(const CRect& r)
{
    m_selected->SetRect(r.left, r.top, r.right, r.bottom);
    PutValue(ChartDoPaint::TopLeftValue, r.TopLeft());
    PutValue(ChartDoPaint::TopRightValue, {r.right, r.top});
    PutValue(ChartDoPaint::BottomRightValue, r.BottomRight());
    PutValue(ChartDoPaint::BottomLeftValue, {r.left, r.bottom});
}

// --- the release ---

// Then a selected text takes what is typed. The 51st brings a message, which waits for the release.
bool ChartDoPaintManage::OnLButtonUp(int, int)
{
    const StillThere here(GetWndDoPaint());
    if (!here)
        return false;
    // Read before EndDoPaintDrag, which clears both the state and the part.
    const bool placed = m_state == State::Drawing, dragged = m_selected && m_part;
    EndDoPaintDrag();
    if (IsText(m_selected) && !IsableDoPaintZoom())
        m_editor->SetFocus();
    if (placed && here)
        WarnOfMany();
    return placed || dragged;
}

void ChartDoPaintManage::EndDoPaintDrag()
{
    if (std::exchange(m_part, ChartDoPaint::Nothing) != ChartDoPaint::Nothing)
        SetCursor(LoadCursor(nullptr, IDC_ARROW));
    if (m_state != State::Drawing)
        return;
    m_state = State::Idle;
    if (m_selected && m_selected->GetDrawRect().Size() == CSize(0, 0)) // a click
        RemoveDoPaint(m_selected);
    // Posted, not sent, so the receiver acts after this mouse message is done. It goes out even if
    // the object was just removed as a click.
    if (m_notify)
        ::PostMessage(m_notify, kPlaced, 0, 0);
}

bool ChartDoPaintManage::OnRButtonDown(int, int)
{
    if (!GetWndDoPaint()->m_hWnd)
        return false;
    // A placing that was armed or under way ends here too, and is told just like one that ended
    // with the release.
    if (std::exchange(m_state, State::Idle) != State::Idle && m_notify)
        ::PostMessage(m_notify, kPlaced, 0, 0);
    m_part = ChartDoPaint::Nothing;
    if (m_selected) {
        RemoveDoPaint(m_selected);
        SetCursor(LoadCursor(nullptr, IDC_ARROW));
    }
    return true;
}
