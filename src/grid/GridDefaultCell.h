// What a grid's cells look like unless they say otherwise. A grid owns four: for plain cells, fixed rows, fixed
// columns and the corner. It is always read-only. What changes its look repaints the grid.
#pragma once

#include "grid/GridCell.h"

class AFX_EXT_CLASS CGridDefaultCell : public CGridCell
{
    DECLARE_SERIAL(CGridDefaultCell)
public:
    CGridDefaultCell();

    void SetData(LPARAM) override {}
    void SetState(DWORD) override {}
    void SetCoords(int, int) override {}
    void SetFont(const LOGFONT*) override; // also sets margin, width and height to fit it
    void SetTextClr(COLORREF) override;
    void SetBackClr(COLORREF) override;
    void SetSelBkClr(COLORREF) override;
    DWORD GetState() const override { return CGridCell::GetState() | GV_STATE_READONLY; }
    LOGFONT* GetFont() const override { return OwnFont(); }
    CFont* GetFontObject() const override { return const_cast<CFont*>(&m_fontObject); }

    virtual DWORD GetStyle() const { return m_style; }
    virtual void SetStyle(DWORD style) { m_style = style; }
    virtual int GetWidth() const { return m_size.cx; }  // of new columns
    virtual int GetHeight() const { return m_size.cy; } // of new rows
    virtual void SetWidth(int width) { m_size.cx = width; }
    virtual void SetHeight(int height) { m_size.cy = height; }

protected:
    void Show();
    CSize m_size {30, 10};
    CFont m_fontObject;
    DWORD m_style = 0; // the host's
};
