// What people draw over a chart: texts, arrows, rectangles and ellipses. Each is tied to values, and so moves with the
// curves; while it is selected it stays as it is being drawn.
#pragma once

#include "ZAMCommon.h"

class ChartDoPaintManage;

class AFX_EXT_CLASS ChartDoPaint
{
public:
    enum Kind { None = 0, Text = 1, Arrow = 2, Rectangle = 3, Ellipse = 4 };
    // What of it the mouse is at, around from the left edge.
    enum Part { Nothing = 0, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, BottomLeft, Inside };
    enum ValuePoint {
        TopLeftValue = 0,
        TopRightValue,
        BottomRightValue,
        BottomLeftValue,
        StartValue,
        EndValue,
        ValueCount
    };

    ChartDoPaint(const ChartDoPaintManage* manager, const CRect* plot) : m_manager(manager), m_plot(plot) {}
    virtual ~ChartDoPaint() = default;

    void SetKind(int kind) { m_kind = kind; }
    int GetKind() const { return m_kind; }
    void SetRect(int left, int top, int right, int bottom) { m_rect.SetRect(left, top, right, bottom); }
    const CRect& GetDrawRect() const { return m_rect; }
    CRect GetInvalidRect() const; // with its handles
    CRect GetEditRect() const;    // for the editor of a text
    void SetSelected(bool selected) { m_selected = selected; }
    void SetText(const CString& text) { m_text = text; }
    CString GetText() const { return m_text; }
    void SetValuePoint(int index, double y, double x);
    void SetArrowStart(int x, int y) { m_start = CPoint(x, y); }
    void SetArrowEnd(int x, int y) { m_end = CPoint(x, y); }
    CPoint GetArrowStart() const { return m_start; }
    CPoint GetArrowEnd() const { return m_end; }

    bool HitTest(int x, int y) const;
    int HitTestPart(int x, int y) const; // a Part
    void Draw(CDC*);

private:
    void FollowValues();
    void DrawArrow(CDC*) const;
    void DrawHandles(CDC*) const;

    const ChartDoPaintManage* m_manager;
    const CRect* m_plot;
    int m_kind = None;
    bool m_selected = false;
    CRect m_rect {0, 0, 0, 0};
    struct
    {
        double y = 0, x = 0;
    } m_values[ValueCount];
    CString m_text;
    CPoint m_start {0, 0}, m_end {0, 0};
};

// Places, selects, moves and removes them. The chart hands it the mouse.
class AFX_EXT_CLASS ChartDoPaintManage
{
public:
    ChartDoPaintManage();
    virtual ~ChartDoPaintManage();
    virtual const CRect& GetPlottingRectDoPaint() const = 0;
    virtual CWnd* GetWndDoPaint() = 0;
    virtual bool IsableDoPaintZoom() const = 0; // then the left button zooms, and leaves these alone
    // Values of a pixel and back: on the left axis, on the right one when the left shows no range; on the bottom axis.
    // Without an axis there is 0.
    virtual double GetLeftValFromPoint(long y) const = 0;
    virtual double GetBottomValFromPoint(long x) const = 0;
    virtual long GetYPointFromVal(double) const = 0;
    virtual long GetXPointFromVal(double) const = 0;

    void InitDoPaint();                                   // once the window is there
    void SetNotifyWnd(HWND window) { m_notify = window; } // gets WM_USER + 2013 when a placing has ended
    void StartDoPaint(int kind);      // the next press of the left button begins one; 0: only ends what goes on
    bool AddDoPaint(int kind, CRect); // in the window's pixels; it is selected, and a text waits to be typed
    bool RemoveDoPaint(ChartDoPaint*);
    void DeleteAllDoPaint();
    void CommitDoPaintEdit(); // the selected one, and its text, are as the person left them
    void DrawAllDoPaint(CDC*);
    void ExportDoPaint(CDC*); // all at their values, none selected: for a picture of another size
    bool HasDoPaint() const { return !m_all.empty(); }
    void RelayToolTipEvent(MSG*);

    // True: it was theirs.
    bool OnLButtonDown(int x, int y);
    bool OnMouseMove(int x, int y, const std::string& tip = ""); // which shows where there is nothing to remove
    bool OnLButtonUp(int x, int y);
    bool OnRButtonDown(int x, int y); // removes the selected one, wherever the mouse is

protected:
    void EndDoPaintDrag(); // another window took the mouse
    void CloseDoPaint();   // the window goes; what was typed stays

private:
    enum class State { Armed, Drawing, Idle };
    void Add(int kind, const CRect&);
    void WarnOfMany();
    void Select(ChartDoPaint*);
    void Unselect();
    void Grasp(CPoint, int part);
    void Resize(CPoint);
    void PutValue(int index, CPoint);
    void PutStart(CPoint);
    void PutEnd(CPoint);
    void PutRect(const CRect&);
    void ShowEditor(bool);
    CString EditedText() const;
    void Repaint(const CRect&);
    bool IsText(const ChartDoPaint* each) const { return each && each->GetKind() == ChartDoPaint::Text && m_editor; }

    CToolTipCtrl m_tip;
    HWND m_notify = nullptr;
    std::unique_ptr<CEdit> m_editor; // shown while a text is selected
    ChartDoPaint* m_selected = nullptr;
    std::vector<std::unique_ptr<ChartDoPaint>> m_all;
    CPoint m_dragStart {0, 0};
    CRect m_tracked {0, 0, 0, 0}; // the selected one's when the drag began
    int m_part = ChartDoPaint::Nothing;
    State m_state = State::Idle;
    int m_kindToPlace = ChartDoPaint::None;
};
