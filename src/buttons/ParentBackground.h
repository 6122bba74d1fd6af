// What a control's parent has painted beneath it, so that the control can let it shine through.
#pragma once

#include "ZAMCommon.h"

class ParentBackground
{
public:
    explicit operator bool() const { return m_picture.m_hObject; }
    bool IsWhole(const CWnd& control) const; // nothing of it is missing
    void Forget();

    // Takes over what stands in a context that the parent paints into, and answers whether there was anything. It may
    // be only a part: Complete has the parent paint the others.
    bool CopyFrom(CDC* parent, const CWnd& control);
    static bool IsLeftOut(CDC* parent, const CWnd& control); // the parent paints around its children
    // Has the parent paint it now, unless there is no memory for it. False: that has ended the control.
    bool Renew(const CWnd& control);
    bool Complete(const CWnd& control);               // answers alike
    static bool IsRenewing() { return m_isRenewing; } // for any control: what the parent paints now is not its window

    void Draw(CDC*, const CRect& part) const; // in the control's points
    COLORREF At(CPoint) const;

private:
    bool Make(CDC* like, CSize);

    CBitmap m_picture;
    CRect m_known {0, 0, 0, 0}; // what the parent has painted
    bool m_isComplete = false;  // and the rest was asked for
    static inline thread_local bool m_isRenewing = false;
};
