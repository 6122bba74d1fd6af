// A field for a whole number within a range. Beside it, as its style says: arrows to step, a button that opens a
// slider, and under it a meter that shows where the value stands and can be dragged.
//
// The parent is told by NEN_CHANGED: the value, and this window. The other messages of RegisteredMessages.h reach it
// without its class: NEM_GETPOS, NEM_SETPOS (lParam: the value) ...
#pragma once

#include "controls/numeric/NumericParts.h"

enum : DWORD { // styles; they may change at any time
    NUMEDIT_SPIN = 1,
    NUMEDIT_POPUP = 2,
    NUMEDIT_METER = 4,
    NUMEDIT_LIVEUPDATE = 8 // tells each value while the slider or the meter is dragged, not only the last one
};

class CNumericEdit : public CWnd
{
    DECLARE_DYNAMIC(CNumericEdit)
public:
    BOOL Create(DWORD style, const RECT&, CWnd* parent, UINT id);

    // What is asked for shows in the field, also beyond the range: it is marked there, and the value is the nearest one
    // inside. What somebody is typing stays when the range changes.
    int GetPos() const { return m_value; }
    bool ShowsPos() const { return !m_edit.IsMarked(); } // what is typed is the value
    void SetPos(int value, BOOL notify);
    void GetRange(int& min, int& max) const { min = m_min, max = m_max; }
    void SetRange(int min, int max); // takes the value along, and tells nobody
    bool IsInRange(long long value) const { return value >= m_min && value <= m_max; }
    BOOL GetReadOnly() const { return (m_edit.GetStyle() & ES_READONLY) != 0; } // of the field; the rest still works
    void SetReadOnly(BOOL on) { m_edit.SetReadOnly(on); }
    void SetFont(CFont*, BOOL redraw = TRUE);
    void Reset(); // as for a new owner: 0 of 0 to 0, writable, with all parts; tells nobody

protected:
    void RecalcLayout(int cx, int cy);

    int OnCreate(LPCREATESTRUCT);
    void OnSize(UINT type, int width, int height);
    void OnPaint();
    void OnStyleChanged(int which, STYLESTRUCT*);
    void OnEnable(BOOL);
    void OnSetFocus(CWnd*);
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    void OnVScroll(UINT code, UINT position, CScrollBar*);
    void OnLButtonDown(UINT keys, CPoint);
    void OnMouseMove(UINT keys, CPoint);
    void OnLButtonUp(UINT keys, CPoint);
    void OnCaptureChanged(CWnd*);
    void OnTyped();
    void OnFieldLeft();
    LRESULT OnGetPos(WPARAM, LPARAM) { return m_value; }
    LRESULT OnSetPos(WPARAM, LPARAM value) { return SetPos(static_cast<int>(value), TRUE), 0; }
    LRESULT OnGetRange(WPARAM min, LPARAM max);
    LRESULT OnSetRange(WPARAM min, LPARAM max) { return SetRange(static_cast<int>(min), static_cast<int>(max)), 0; }
    LRESULT OnGetReadOnly(WPARAM, LPARAM) { return GetReadOnly(); }
    LRESULT OnSetReadOnly(WPARAM on, LPARAM) { return SetReadOnly(static_cast<BOOL>(on)), 0; }
    LRESULT OnShowPopup(WPARAM, LPARAM);
    LRESULT OnPopupStateChange(WPARAM closed, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    enum { ButtonId = 1, FieldId, SpinId };
    bool Has(DWORD style) const { return (GetStyle() & style) != 0; }
    CRect MeterRect() const; // in the client area
    PixelScale Meter() const { return {m_min, m_max, MeterRect().Width()}; }
    void Write(int value); // into the field, which keeps its caret where that changes nothing
    void Take(int value);
    int ReadTyped(); // and marks it where it is no value of the range
    void Tell();

    int m_min = 0, m_max = 100, m_value = 0;
    bool m_writing = false;  // the field's text is ours, not the person's
    bool m_telling = false;  // the parent, who may answer with the value that it hears
    bool m_dragging = false; // the meter
    bool m_tracking = false; // the meter or the slider
    CMyEdit m_edit;
    CMyButton m_button;
    CSpinButtonCtrl m_spin;
};

AFX_EXT_CLASS void DDX_NumericEdit(CDataExchange*, int id, int& value);
