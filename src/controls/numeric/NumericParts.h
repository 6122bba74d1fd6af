// What a numeric edit is made of: its field, the button that opens the slider, and the slider.
#pragma once

#include "windows/CapturingPopup.h"

#include <optional>

class CNumericEdit;

// A range along a stretch of pixels.
struct PixelScale
{
    int min, max, length;
    int PixelOf(int value) const
    {
        const int64_t range = int64_t(max) - min;
        return range > 0 ? static_cast<int>((int64_t(value) - min) * length / range) : 0;
    }
    int ValueAt(int pixel) const // the nearest end beyond it
    {
        const int64_t range = int64_t(max) - min;
        return length > 0 ? static_cast<int>(min + std::clamp(pixel, 0, length) * range / length) : min;
    }
};

class CMyEdit : public CEdit
{
    DECLARE_DYNAMIC(CMyEdit)
public:
    // What stands there; beyond an int it is the nearest one. False: no number, or none yet.
    bool Read(long long& value) const;
    bool IsUnfinished() const; // empty, or a sign that waits for its digits
    void Mark(bool outOfRange);
    bool IsMarked() const { return m_outOfRange; }

protected:
    void OnChar(UINT key, UINT repeat, UINT flags);
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    HBRUSH CtlColor(CDC*, UINT kind);
    DECLARE_MESSAGE_MAP()

private:
    bool m_outOfRange = false;
    CBrush m_mark {RGB(0xFF, 0x80, 0x80)};
};

class CMyButton : public CButton
{
    DECLARE_DYNAMIC(CMyButton)
protected:
    LRESULT OnSetStyle(WPARAM style, LPARAM redraw);
    UINT OnGetDlgCode() { return DLGC_BUTTON; } // none that could take the place of a dialog's default one
    void OnLButtonDown(UINT keys, CPoint);
    void OnLButtonDblClk(UINT keys, CPoint point) { OnLButtonDown(keys, point); }
    DECLARE_MESSAGE_MAP()
};

// Opens under the pressed button with its thumb under the pointer, as far as the screen has room, and closes with the
// release.
class CMyTrackPopup : public CapturingPopup
{
    DECLARE_DYNAMIC(CMyTrackPopup)
public:
    BOOL Create(int x, int y, int min, int max, int value, CNumericEdit* owner);

protected:
    void OnMouseTaken() override { End(); }
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers all
    void OnMouseMove(UINT keys, CPoint);
    void OnLButtonUp(UINT, CPoint) { End(); }
    DECLARE_MESSAGE_MAP()

private:
    static constexpr int kWidth = 200, kThumb = 6;
    PixelScale Scale() const;
    void FollowOwner();
    void End();

    int m_min = 0, m_max = 0, m_value = 0;
    std::optional<int> m_pressedAt; // where the pointer was, when the thumb could not be there
    HWND m_owner = nullptr;
};
