#include "diagrams/UpDownStreamCtrl.h"

#include "drawing/MemDC.h"
#include "drawing/Selected.h"
#include "windows/WindowClass.h"
#include "windows/PointerWatch.h"

namespace {

constexpr char kClassName[] = "CUpDownStreamCtrl";
constexpr UINT kBackground = 4011, kCentreFace = 4012, kSideFace = 4013; // bitmaps; pointed at, the faces change places
constexpr int kMostBoxes = 8;
const CRect kCentre(267, 119, 508, 151);

CRect slotRect(int left, int slot)
{
    constexpr int kTop = 32, kPitch = 35, kWidth = 190, kHeight = 25;
    return {CPoint(left, kTop + slot * kPitch), CSize(kWidth, kHeight)};
}

}

IMPLEMENT_DYNAMIC(CUpDownStreamCtrl, CWnd)

BEGIN_MESSAGE_MAP(CUpDownStreamCtrl, CWnd)
    ON_WM_CREATE()
    ON_WM_SIZE()
    ON_WM_PAINT()
    ON_WM_MOUSEMOVE()
    ON_MESSAGE(WM_MOUSELEAVE, OnMouseLeave)
    ON_WM_LBUTTONDOWN()
    ON_WM_ERASEBKGND()
    ON_WM_SETCURSOR()
    ON_WM_DESTROY()
END_MESSAGE_MAP()

CUpDownStreamCtrl::CUpDownStreamCtrl()
{
    RegisterControlClass(kClassName, CS_HREDRAW | CS_VREDRAW | CS_DBLCLKS, IDC_ARROW, nullptr);
}

BOOL CUpDownStreamCtrl::Create(CWnd* parent, const RECT& rect, UINT id, DWORD style)
{
    return CWnd::Create(kClassName, "", style, rect, parent, id);
}

int CUpDownStreamCtrl::OnCreate(LPCREATESTRUCT create)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    if (CWnd::OnCreate(create) == -1)
        return -1;
    m_sideFont.CreatePointFont(100, "宋体");
    m_centreFont.CreatePointFont(120, "宋体");
    BITMAP picture {};
    if (m_background.LoadBitmap(kBackground) && m_background.GetBitmap(&picture))
        m_size = CSize(picture.bmWidth, picture.bmHeight);
    return 0;
}

void CUpDownStreamCtrl::OnDestroy()
{
    CWnd::OnDestroy();
    ClearAllInfo();
    m_pointer.reset();
    m_sideFont.DeleteObject();
    m_centreFont.DeleteObject();
    m_background.DeleteObject();
}

void CUpDownStreamCtrl::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    Invalidate();
}

// --- boxes ---

// In place of the one before; it may be one of those at the sides so far.
void CUpDownStreamCtrl::SetCurHyInfo(std::string name, long value)
{
    std::erase_if(m_shown, [](const Box& box) { return box.place == kCentre; });
    m_shown.insert(m_shown.begin(), MakeBox(name, value, kCentre));
    m_isChanged = true;
}

void CUpDownStreamCtrl::Empty(Side& side, int slots)
{
    side.slots = slots;
    side.boxes.clear();
    std::erase_if(m_shown, [&](const Box& box) { return box.place.left == side.left; });
    m_isChanged = true;
}

void CUpDownStreamCtrl::Add(Side& side, const std::string& name, long value, int slot)
{
    if (slot >= std::min(side.slots, kMostBoxes))
        return;
    side.boxes.push_back(MakeBox(name, value, slotRect(side.left, slot)));
    m_isChanged = true;
}

void CUpDownStreamCtrl::AddAll(Side& side, const std::map<std::string, long>& infos)
{
    int slot = 0;
    for (const auto& [name, value] : infos)
        Add(side, name, value, slot++);
}

void CUpDownStreamCtrl::ClearAllInfo()
{
    Empty(m_up, 0);
    Empty(m_down, 0);
    m_shown.clear();
}

const std::string* CUpDownStreamCtrl::FindName(long value) const
{
    const auto found = std::find_if(m_shown.begin(), m_shown.end(), [=](const Box& box) { return box.value == value; });
    return found != m_shown.end() ? &found->name : nullptr;
}

CUpDownStreamCtrl::Box CUpDownStreamCtrl::MakeBox(const std::string& name, long value, const CRect& place)
{
    const bool isCentre = place == kCentre;
    return {name, place, value, MakeFace(name, place, isCentre ? kCentreFace : kSideFace),
            MakeFace(name, place, isCentre ? kSideFace : kCentreFace)};
}

std::shared_ptr<CBitmap> CUpDownStreamCtrl::MakeFace(const std::string& name, const CRect& place, UINT picture)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    CBitmap empty;
    BITMAP size {};
    if (!empty.LoadBitmap(picture) || !empty.GetBitmap(&size))
        return nullptr;
    CClientDC screen(nullptr);
    auto face = std::make_shared<CBitmap>();
    face->CreateCompatibleBitmap(&screen, place.Width(), place.Height());
    PictureDC to(&screen, *face), from(&screen, empty);
    to.StretchBlt(0, 0, place.Width(), place.Height(), &from, 0, 0, size.bmWidth, size.bmHeight, SRCCOPY);
    const Selected font(&to, place == kCentre ? &m_centreFont : &m_sideFont);
    to.SetBkMode(TRANSPARENT);
    to.DrawText(name.c_str(), CRect(0, 0, place.Width(), place.Height()),
                DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_NOCLIP | DT_NOPREFIX | DT_END_ELLIPSIS);
    return face;
}

// The first box of a name counts: those already shown, then the up-stream ones.
void CUpDownStreamCtrl::JoinBoxes()
{
    std::map<std::string, Box> joined;
    for (const auto* boxes : {&m_shown, &m_up.boxes, &m_down.boxes})
        for (const Box& box : *boxes)
            joined.try_emplace(box.name, box);
    m_shown.clear();
    for (auto& [name, box] : joined)
        m_shown.push_back(std::move(box));
}

const CUpDownStreamCtrl::Box* CUpDownStreamCtrl::BoxAt(CPoint point) const
{
    const auto found =
        std::find_if(m_shown.begin(), m_shown.end(), [point](const Box& box) { return box.place.PtInRect(point); });
    return found != m_shown.end() ? &*found : nullptr;
}

// --- the user ---

void CUpDownStreamCtrl::OnPaint()
{
    if (std::exchange(m_isChanged, false)) {
        JoinBoxes();
        Invalidate(FALSE); // what can be clicked is seen whole
    }
    CPaintDC paint(this);
    CMemDC dc(&paint);
    if (m_background.m_hObject) {
        PictureDC background(&paint, m_background);
        dc.BitBlt(0, 0, m_size.cx, m_size.cy, &background, 0, 0, SRCCOPY);
    }
    const Box* const hot = HotBox();
    for (const Box& box : m_shown) {
        const auto& face = &box == hot ? box.hot : box.normal;
        if (!face)
            continue;
        PictureDC picture(&paint, *face);
        dc.BitBlt(box.place.left, box.place.top, box.place.Width(), box.place.Height(), &picture, 0, 0, SRCCOPY);
    }
}

const CUpDownStreamCtrl::Box* CUpDownStreamCtrl::HotBox() const { return m_pointer ? BoxAt(*m_pointer) : nullptr; }

void CUpDownStreamCtrl::PointTo(std::optional<CPoint> pointer)
{
    const Box* const before = HotBox();
    m_pointer = pointer;
    const Box* const now = HotBox();
    for (const Box* box : {before, now})
        if (box && before != now)
            InvalidateRect(box->place, FALSE);
}

void CUpDownStreamCtrl::OnMouseMove(UINT keys, CPoint point)
{
    CWnd::OnMouseMove(keys, point);
    PointTo(point);
    TellWhenPointerLeaves(m_hWnd);
}

LRESULT CUpDownStreamCtrl::OnMouseLeave(WPARAM, LPARAM)
{
    PointTo({});
    return 0;
}

BOOL CUpDownStreamCtrl::OnSetCursor(CWnd*, UINT, UINT)
{
    CPoint pointer; // it comes before the move that brings the pointer here
    GetCursorPos(&pointer);
    ScreenToClient(&pointer);
    ::SetCursor(LoadCursor(nullptr, BoxAt(pointer) ? IDC_HAND : IDC_ARROW));
    return TRUE;
}

void CUpDownStreamCtrl::OnLButtonDown(UINT keys, CPoint point)
{
    CWnd::OnLButtonDown(keys, point);
    for (const Box& box : m_shown)
        if (m_listener && box.place.PtInRect(point))
            ::PostMessage(m_listener, m_message, reinterpret_cast<WPARAM>(m_hWnd), box.value);
}
