// One cell of a grid. It holds its properties, paints, prints and measures itself, opens its editor and hears of the
// mouse. The grid calls it through these operations only.
//
// A value of "use the default" makes the grid's default cell decide: CLR_DEFAULT for a colour, 0xFFFFFFFF for format
// and margin, no font. Colours are resolved when the cell is drawn, the others when it is asked.
#pragma once

#include "grid/CellMemory.h"
#include "grid/CellWatch.h"
#include "grid/GridItem.h"

class CGridCtrl;

// The mixture of two colours: percent of the first, the rest of the second. Above 100 the first, below 0 the second.
AFX_EXT_CLASS COLORREF zam_mix_color(COLORREF first, COLORREF second, int percent);

class AFX_EXT_CLASS CGridCellBase : public CObject
{
    DECLARE_DYNAMIC(CGridCellBase)
public:
    CGridCellBase() = default;
    CGridCellBase(const CGridCellBase&) = delete;
    ~CGridCellBase() override { CellWatch::Ends(*this); }
    static void* operator new(size_t bytes) { return cellmemory::Take(bytes); }
    static void operator delete(void* cell, size_t bytes) { cellmemory::Give(cell, bytes); }

    // --- properties ---
    virtual void SetText(LPCTSTR) = 0;
    virtual void SetImage(int) = 0; // in the grid's image list; -1: none
    virtual void SetData(LPARAM) = 0;
    virtual void SetState(DWORD state) { m_state = static_cast<unsigned short>(state); } // GV_STATE_ bits
    virtual void SetFormat(DWORD) = 0;                                                   // DrawText flags
    virtual void SetTextClr(COLORREF) = 0;
    virtual void SetBackClr(COLORREF) = 0;
    virtual void SetFont(const LOGFONT*) = 0; // null: the default cell's
    virtual void SetMargin(UINT) = 0;
    virtual void SetGrid(CGridCtrl*) = 0;
    virtual void SetCoords(int row, int col) = 0;
    virtual void SetTextAlign(DWORD align) { m_textAlign = align; } // DrawText flags added to the format
    virtual void SetSelBkClr(COLORREF); // until the cell is drawn: then the default cell's counts
    virtual void SetSelFgClr(COLORREF);
    virtual void SetAlpha(int percent); // how strong the cell's own colours are
    virtual void SetTipText(LPCTSTR);

    virtual LPCTSTR GetText() const = 0;
    virtual LPCTSTR GetTipText() const;
    virtual int GetImage() const = 0;
    virtual LPARAM GetData() const = 0;
    virtual DWORD GetState() const { return m_state; }
    virtual DWORD GetFormat() const = 0;
    virtual COLORREF GetTextClr() const = 0;
    virtual COLORREF GetBackClr() const = 0;
    virtual LOGFONT* GetFont() const = 0;     // to read; other cells may share it
    virtual CFont* GetFontObject() const = 0; // select it before another cell is asked
    virtual CGridCtrl* GetGrid() const = 0;
    virtual CWnd* GetEditWnd() const = 0; // the open editor
    virtual UINT GetMargin() const = 0;   // pixels between the cell's edge and its text
    virtual DWORD GetTextAlign() { return m_textAlign; }
    virtual COLORREF GetSelBkClr() const; // the default cell's unless set, at last the system's
    virtual COLORREF GetSelFgClr() const; // the system's unless set
    virtual int GetAlpha() const { return Extras().alpha; }
    virtual std::vector<CSize> GetTextExtentCache() const;

    virtual CGridCellBase* GetDefaultCell() const; // the grid's, for this kind of cell; null without a grid
    virtual BOOL IsDefaultFont() const = 0;
    virtual BOOL IsEditing() const = 0;
    virtual BOOL IsFocused() const { return m_state & GV_STATE_FOCUSED; }
    virtual BOOL IsFixed() const { return m_state & GV_STATE_FIXED; }
    virtual BOOL IsFixedCol() const { return m_state & GV_STATE_FIXEDCOL; }
    virtual BOOL IsFixedRow() const { return m_state & GV_STATE_FIXEDROW; }
    virtual BOOL IsSelected() const { return m_state & GV_STATE_SELECTED; }
    virtual BOOL IsReadOnly() const { return m_state & GV_STATE_READONLY; }
    virtual BOOL IsModified() const { return m_state & GV_STATE_MODIFIED; }
    virtual BOOL IsDropHighlighted() const { return m_state & GV_STATE_DROPHILITED; }

    virtual void operator=(const CGridCellBase&); // through the setters; not alignment, selection colours or alpha
    virtual void Reset();

    // --- painting and measuring: a rectangle ends on the cell's last pixel, not behind it ---
    virtual BOOL Draw(CDC*, int row, int col, CRect rect, BOOL eraseBackground = TRUE);
    virtual BOOL GetTextRect(LPRECT); // leaves out the image
    virtual BOOL GetTipTextRect(LPRECT rect) { return GetTextRect(rect); }
    // Margins included. Without a context the cell finds one.
    virtual CSize GetTextExtent(LPCTSTR, CDC* = nullptr);
    virtual std::vector<CSize> GetTextSingleLineExtent(LPCTSTR, CDC* = nullptr); // each line of a wrapped cell
    virtual CSize GetCellExtent(CDC* = nullptr);                                 // what the cell needs, image included

    // --- editing ---
    // start: a character, VK_LBUTTON, or a key with GRID_KEY; point: where the mouse was, in the cell.
    virtual BOOL Edit(int row, int col, CRect rect, CPoint point, UINT id, UINT start);
    virtual BOOL ValidateEdit(LPCTSTR) { return TRUE; }
    virtual void EndEdit() {} // the editor reports to the grid before this returns

    virtual BOOL PrintCell(CDC*, int row, int col, CRect rect);

    LRESULT SendMessageToParent(int row, int col, int code);

    // The text breaks into as many lines as the width needs.
    bool Wraps() const { return (GetFormat() & (DT_WORDBREAK | DT_SINGLELINE)) == DT_WORDBREAK; }
    const std::vector<CSize>& LineExtents() const { return Extras().lineExtents; } // empty until it has wrapped
    CSize ImageSize() const;                                                       // (0, 0) without an image
    bool IsVertical() const;                                                       // the font runs upwards or downwards
    CSize LineExtent(LPCTSTR, CDC* = nullptr) const;                               // of one line, without margins
    UINT DrawingFormat() { return GetFormat() | GetTextAlign() | DT_NOPREFIX; }
    CRect TextArea(const CRect& cell);  // where Draw puts the text of a cell that is no heading
    bool CutsFigure(const CRect& cell); // there is no room for all of it

protected:
    friend class CGridCtrl;

    // --- what the grid tells; points are relative to the cell ---
    virtual void OnEndEdit() {}
    virtual void OnMouseEnter() {}
    virtual void OnMouseOver() {}
    virtual void OnMouseLeave() {}
    virtual void OnClick(CPoint) {}
    virtual void OnClickDown(CPoint) {}
    virtual void OnRClick(CPoint) {}
    virtual void OnDblClick(CPoint) {}
    virtual BOOL OnSetCursor();
    virtual void OnScrolled(CSize) {} // how far its picture moved without being painted

    void MeasureLines(); // refills the line extents of a cell that wraps

    // What few cells have. The others share one of defaults, and so take little memory.
    struct Rare
    {
        LPARAM farData = 0; // what a cell's own field has no room for
        int image = -1;
        int alpha = 100;
        COLORREF selectedBack = CLR_DEFAULT, selectedText = CLR_DEFAULT;
        std::shared_ptr<LOGFONT> font;  // of all that look alike
        CString tipText;                // unless the tip shows the cell's text
        std::vector<CSize> lineExtents; // of a text that wraps, without margins
        std::shared_ptr<HWND> editor;   // as long as the cell is edited: the editor's window, once it is open
    };
    const Rare& Extras() const { return m_rare ? *m_rare : s_none; }
    Rare& OwnExtras()
    {
        if (!m_rare)
            m_rare = std::make_unique<Rare>();
        return *m_rare;
    }
    // Sets one of them, and takes no memory for what is the default.
    template <class Value> void Keep(Value Rare::*which, const Value& value)
    {
        if (m_rare || value != s_none.*which)
            OwnExtras().*which = value;
    }

private:
    static const Rare s_none;
    std::unique_ptr<Rare> m_rare;

protected:
    DWORD m_textAlign : 31 = DT_CENTER;
    DWORD m_tipIsText : 1 = false; // the tip shows the cell's text, whatever that is
    unsigned short m_state = 0;    // derived cells begin right behind it
};
