// The header above a mail list: what the list is arranged by, a divider, and which end is on top. A press on the right
// part turns the direction round; sorting is the grid's business.
//
// The grid hears, with the point, 1 of such a press, and 0 of one on the left part and of all that the right button
// does.
#pragma once

#include "sheet/SheetCellType.h"

class AFX_EXT_CLASS CUGCTMailSort : public CUGCellType
{
public:
    enum sortBy { Date, Conversation, From, To, Size, Subject, Type, Flag, Attachments, Importance, Categories };

    CUGCTMailSort();

    sortBy GetSortOrder() { return m_order; }
    void SetSortOrder(sortBy order) { m_order = order; } // shows with the next painting
    bool GetIsSortAscending() { return m_isAscending; }

    int OnLClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    int OnDClicked(int col, long row, RECT* rect, POINT* point) override
    {
        return OnLClicked(col, row, 1, rect, point);
    }
    int OnRClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;

private:
    struct Texts
    {
        const char *order, *direction;
    };
    Texts Shown() const;
    int Divider(CDC*, const RECT& cell); // its x

    bool m_isAscending = false;
    CFont m_font;
    sortBy m_order = Date;
};
