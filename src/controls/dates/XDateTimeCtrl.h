// A date or time field that posts DATEITEM_CHANGED to its parent: once for a date picked in the calendar, of which the
// system tells twice.
#pragma once

#include "afxdtctl.h"

class CXDateTimeCtrl : public CDateTimeCtrl
{
public:
    CXDateTimeCtrl();

protected:
    void OnChange(NMHDR*, LRESULT* result);
    BOOL OnCloseUp(NMHDR*, LRESULT* result);
    DECLARE_MESSAGE_MAP()

private:
    void Report() const;
    bool m_halfTold = false; // the first notice of a pick has come
};
