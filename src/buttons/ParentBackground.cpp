#include "buttons/ParentBackground.h"

#include "drawing/Selected.h"
#include "windows/StillThere.h"

static CRect PlaceOf(const CWnd& control) // in the parent's client area
{
    CRect place;
    control.GetWindowRect(place);
    control.GetParent()->ScreenToClient(place);
    return place;
}

bool ParentBackground::IsWhole(const CWnd& control) const
{
    return m_known == CRect(CPoint(0, 0), PlaceOf(control).Size());
}

void ParentBackground::Forget()
{
    m_picture.DeleteObject();
    m_known.SetRectEmpty();
    m_isComplete = false;
}

bool ParentBackground::Make(CDC* like, CSize size)
{
    if (m_picture.m_hObject)
        return true;
    if (!m_picture.CreateCompatibleBitmap(like, size.cx, size.cy))
        return false;
    PictureDC(like, m_picture).FillSolidRect(CRect(CPoint(0, 0), size), GetSysColor(COLOR_BTNFACE));
    return true;
}

// A parent often paints only a part of itself. What lies outside is not its ground: the button's own picture, or
// nothing.
bool ParentBackground::CopyFrom(CDC* parent, const CWnd& control)
{
    CRect place = PlaceOf(control), painted;
    place -= parent->GetViewportOrg(); // a scrolled page draws in its document's coordinates
    if (!parent->RectVisible(place))   // also where it leaves out its children
        return false;
    parent->GetClipBox(painted);
    painted &= place;
    if (!Make(parent, place.Size()))
        return false;
    const CRect part = painted - place.TopLeft();
    PictureDC(parent, m_picture)
        .BitBlt(part.left, part.top, part.Width(), part.Height(), parent, painted.left, painted.top, SRCCOPY);
    m_known |= part;
    return true;
}

bool ParentBackground::IsLeftOut(CDC* parent, const CWnd& control)
{
    CRect place = PlaceOf(control), painted;
    place -= parent->GetViewportOrg();
    parent->GetClipBox(painted);
    return control.GetParent()->GetStyle() & WS_CLIPCHILDREN && painted.IntersectRect(painted, place)
           && !parent->RectVisible(place);
}

// What stands on the screen is no help: the control covers it, and a parent may leave its children out.
bool ParentBackground::Renew(const CWnd& control)
{
    Forget();
    const StillThere here(control);
    CWnd* const parent = control.GetParent();
    const CRect place = PlaceOf(control);
    CClientDC screen(parent);
    ParentBackground renewed; // the parent may end the control
    if (!renewed.Make(&screen, place.Size()))
        return true;
    {
        PictureDC copy(&screen, renewed.m_picture);
        if (!copy.m_hDC)
            return true;
        copy.SetViewportOrg(-place.left, -place.top);
        const HWND painter = parent->m_hWnd;
        const struct Back
        {
            const bool isWithinAnother;
            ~Back() { m_isRenewing = isWithinAnother; } // also when there was no memory for it
        } back {std::exchange(m_isRenewing, true)};
        ::SendMessage(painter, WM_ERASEBKGND, reinterpret_cast<WPARAM>(copy.m_hDC), 0);
        ::SendMessage(painter, WM_PRINTCLIENT, reinterpret_cast<WPARAM>(copy.m_hDC), PRF_CLIENT);
    }
    if (!here)
        return false;
    m_picture.Attach(renewed.m_picture.Detach());
    m_known = CRect(CPoint(0, 0), place.Size());
    return true;
}

// A parent may show itself only when it paints its window: what it has painted there counts.
bool ParentBackground::Complete(const CWnd& control)
{
    if (!*this || m_isComplete || IsWhole(control))
        return true;
    ParentBackground all;
    if (!all.Renew(control))
        return false;
    if (all) {
        PictureDC painted(nullptr, m_picture);
        PictureDC(nullptr, all.m_picture)
            .BitBlt(m_known.left, m_known.top, m_known.Width(), m_known.Height(), &painted, m_known.left, m_known.top,
                    SRCCOPY);
        m_picture.DeleteObject();
        m_picture.Attach(all.m_picture.Detach());
    }
    return m_isComplete = true;
}

void ParentBackground::Draw(CDC* dc, const CRect& part) const
{
    if (!*this)
        return dc->FillSolidRect(part, GetSysColor(COLOR_BTNFACE));
    PictureDC picture(dc, m_picture);
    dc->BitBlt(part.left, part.top, part.Width(), part.Height(), &picture, part.left, part.top, SRCCOPY);
}

COLORREF ParentBackground::At(CPoint point) const
{
    return *this ? PictureDC(nullptr, m_picture).GetPixel(point) : GetSysColor(COLOR_BTNFACE);
}
