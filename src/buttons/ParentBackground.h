// What a control's parent has painted beneath it, so that the control can let it shine through.
#pragma once

#include "ZAMCommon.h"

class ParentBackground
{
public:
    explicit operator bool() const { return m_picture.m_hObject; }
    bool IsWhole(const CWnd& control) const; // nothing of it is missing
    void Forget();

    // Takes over what stands in a context that the parent paints into. It may show only a part; what never did is
    // `ground`. Whether there was anything.
    bool CopyFrom(CDC* parent, const CWnd& control, COLORREF ground);
    static bool IsLeftOut(CDC* parent, const CWnd& control); // the parent paints around its children
    // Has the parent paint it now, unless there is no memory for it. False: that has ended the control.
    bool Renew(const CWnd& control);
    static bool IsRenewing() { return m_isRenewing; } // for any control: what the parent paints now is not its window

    void Draw(CDC*, const CRect& to) const;
    COLORREF At(CPoint) const;

private:
    bool Make(CDC* like, CSize, COLORREF ground);

    CBitmap m_picture;
    CRect m_known {0, 0, 0, 0};
    static inline thread_local bool m_isRenewing = false;
};
