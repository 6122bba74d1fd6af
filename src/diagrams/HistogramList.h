// A report list above a histogram of one of its columns. The histogram shows the column of the cell that the user has
// chosen in the list, also when values change or the rows are sorted; a click on one of its columns leads to the row.
//
//     sheet.Create(parent, rect, WS_CHILD | WS_VISIBLE, id);
//     sheet.GetList()->InsertHead(&head);
//     sheet.GetList()->SetCellData(cell, 0, 0);
#pragma once

#include "diagrams/Histogram.h"
#include "reports/VList.h"
#include "scrolling/StaticSplitterWnd.h"

class AFX_EXT_CLASS ZAMHistogramList : public CWnd
{
public:
    ZAMHistogramList();
    BOOL Create(CWnd* parent, const RECT& rect, DWORD style, UINT id);
    VList* GetList() { return &m_list; } // the host fills it
    ZAMHistogram* GetHistogram() { return &m_histogram; }

protected:
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT, int, int);
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // the children cover all
    LRESULT OnListCrossSelectChanged(WPARAM row, LPARAM column);
    LRESULT OnHistogramSelectChanged(WPARAM item, LPARAM);
    LRESULT OnListChanged(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    enum Message : UINT { kCellChosen = WM_USER + 1, kItemChosen, kListChanged };
    class List : public VList
    {
    public:
        explicit List(ZAMHistogramList& sheet) : VList(0, 0, 0, 0, 30, 1), m_sheet(sheet) {}
        void OnValuesChanged() override { m_sheet.RenewLater(); }

    private:
        ZAMHistogramList& m_sheet;
    };
    void RenewLater(); // however much changes at a time, once
    void ShowColumn(int chosenRow);

    CStaticSplitterWnd m_splitter;
    List m_list {*this};
    ZAMHistogram m_histogram;
    int m_column = -1; // of the list, that the histogram shows
    bool m_isStale = false;
};
