// How a grid looks and what it allows. These are plain settings, which the grid and its cells read with the next paint,
// press or key. A new look shows at once.
#pragma once

#include "drawing/Gradient.h"

class AFX_EXT_CLASS GridOptions
{
public:
    // --- looks ---
    void SetGridBkColor(COLORREF colour) { Look(m_backColour, colour); } // where no cells are
    COLORREF GetGridBkColor() const { return m_backColour; }
    void SetBkColor(COLORREF colour) { SetGridBkColor(colour); }
    COLORREF GetBkColor() const { return m_backColour; }
    void SetGridLineColor(COLORREF colour) { Look(m_lineColour, colour); }
    COLORREF GetGridLineColor() const { return m_lineColour; }
    void SetGridColor(COLORREF colour) { SetGridLineColor(colour); }
    COLORREF GetGridColor() const { return m_lineColour; }
    void SetAllLineColors(COLORREF colour) // headings' too
    {
        SetGridLineColor(colour);
        SetFixCellBordLightColor(colour);
        SetFixCellBordDarkColor(colour);
    }
    int GetGridLines() const { return m_lines; }
    void SetTitleTipBackClr(COLORREF colour = CLR_DEFAULT) { m_tipBackColour = colour; }
    COLORREF GetTitleTipBackClr() const { return m_tipBackColour; }
    void SetTitleTipTextClr(COLORREF colour = CLR_DEFAULT) { m_tipTextColour = colour; }
    COLORREF GetTitleTipTextClr() const { return m_tipTextColour; }
    void SetFixCellBordLightColor(COLORREF colour) { Look(m_borderLight, colour); }
    COLORREF GetFixCellBordLightColor() const { return m_borderLight; }
    void SetFixCellBordDarkColor(COLORREF colour) { Look(m_borderDark, colour); }
    COLORREF GetFixCellBordDarkColor() const { return m_borderDark; }
    void SetArrowShadowColor(COLORREF colour) { Look(m_arrowShadow, colour); }
    COLORREF GetArrowShadowColor() const { return m_arrowShadow; }
    void SetArrowLightColor(COLORREF colour) { Look(m_arrowLight, colour); }
    COLORREF GetArrowLightColor() const { return m_arrowLight; }
    void SetArrowColor(COLORREF colour)
    {
        SetArrowLightColor(colour);
        SetArrowShadowColor(colour);
    }
    void SetArrowDisplayRow(int row) { Look(m_arrowRow, row); } // the heading that shows the sort arrow
    int GetArrowDisplayRow() const { return m_arrowRow; }
    void SetArrowDisplayType(int type) { Look(m_arrowType, type); } // 0 a triangle, else a character
    int GetArrowDisplayType() const { return m_arrowType; }
    void SetFlateHead(BOOL on) { Look(m_flatHead, on); }
    BOOL GetFlateHead() const { return m_flatHead; }
    void SetFixRowGradientBK(BOOL use, COLORREF from, COLORREF to, EGradientType type) // behind all headings
    {
        Look(m_gradient, use);
        Look(m_gradientFrom, from);
        Look(m_gradientTo, to);
        Look(m_gradientType, type);
    }
    void SetGridFrameColor(BOOL draw, COLORREF colour)
    {
        Look(m_drawFrame, draw);
        Look(m_frameColour, colour);
    }
    void SetFixedTopLeftColor(BOOL use, COLORREF colour)
    {
        Look(m_drawTopLeft, use);
        Look(m_topLeftColour, colour);
    }
    void SetAlternationNoFixedCellClr(COLORREF odd, COLORREF even) // of the rows that scroll
    {
        Look(m_alternate, TRUE);
        Look(m_oddColour, odd);
        Look(m_evenColour, even);
    }
    void ClearAlternationNoFixedCellClr()
    {
        Look(m_alternate, FALSE);
        Look(m_oddColour, kOdd);
        Look(m_evenColour, kEven);
    }
    BOOL IsAlternationNoFixedCellClr() const { return m_alternate; }
    COLORREF GetAlternationNoFixedCellOddClr() const { return m_oddColour; }
    COLORREF GetAlternationNoFixedCellEvenClr() const { return m_evenColour; }
    void SetSelUnderLine(BOOL on) { Look(m_selectedUnderline, on); }
    BOOL GetSelUnderLine() const { return m_selectedUnderline; }
    void SetSelectedNoChangeTextClr(BOOL on) { Look(m_selectedKeepsText, on); }
    BOOL GetSelectedNoChangeTextClr() const { return m_selectedKeepsText; }
    void SetTrackFocusCell(BOOL on) { Look(m_trackFocus, on); } // the headings of the focus cell look pressed
    BOOL GetTrackFocusCell() const { return m_trackFocus; }
    void SetFrameFocusCell(BOOL on) { Look(m_frameFocus, on); }
    BOOL GetFrameFocusCell() const { return m_frameFocus; }
    void SetImageList(CImageList* images) { Look(m_images, images); } // stays the caller's
    CImageList* GetImageList() const { return m_images; }
    void SetDoubleBuffering(BOOL on) { m_doubleBuffering = on; }
    BOOL GetDoubleBuffering() const { return m_doubleBuffering; }

    // --- behaviour ---
    void SetEditable(BOOL on = TRUE) { m_editable = on; }
    BOOL IsEditable() const { return m_editable; }
    BOOL GetListMode() const { return m_listMode; }
    void SetSingleRowSelection(BOOL on = TRUE) { m_singleRow = on; }
    BOOL GetSingleRowSelection() const { return m_listMode && m_singleRow; }
    void SetSingleColSelection(BOOL on = TRUE) { m_singleCol = on; }
    BOOL GetSingleColSelection() const { return m_singleCol; }
    BOOL IsSelectable() const { return m_selectable; }
    void SetFixedRowSelection(BOOL on) { m_rowHeadingSelects = on; } // a press on a row's heading selects the row
    BOOL GetFixedRowSelection() const { return m_rowHeadingSelects; }
    void SetFixedColumnSelection(BOOL on) { m_colHeadingSelects = on; }
    BOOL GetFixedColumnSelection() const { return m_colHeadingSelects; }
    void EnableSelectFixedColumn() { m_fixedCellsSelect = TRUE; } // fixed cells are selected like the others
    void DisableSelectFixedColumn() { m_fixedCellsSelect = FALSE; }
    void SetCrossSelected(BOOL on) { m_crossSelection = on; } // a row selection takes the cell's column along
    void EnableDragAndDrop(BOOL on = TRUE) { m_dragAndDrop = on; }
    BOOL GetDragAndDrop() const { return m_dragAndDrop; }
    void SetHandleTabKey(BOOL on = TRUE) { m_handleTab = on; }
    BOOL GetHandleTabKey() const { return m_handleTab; }
    void SetRowResize(BOOL on = TRUE) { m_rowsResize = on; }
    BOOL GetRowResize() const { return m_rowsResize; }
    void SetColumnResize(BOOL on = TRUE) { m_colsResize = on; }
    BOOL GetColumnResize() const { return m_colsResize; }
    void EnableRowHide(BOOL on = TRUE) { m_rowsHide = on; } // by dragging a divider
    BOOL GetRowHide() const { return m_rowsHide; }
    void EnableColumnHide(BOOL on = TRUE) { m_colsHide = on; }
    BOOL GetColumnHide() const { return m_colsHide; }
    void EnableHiddenRowUnhide(BOOL on = TRUE) { m_rowsUnhide = on; }
    BOOL GetHiddenRowUnhide() const { return m_rowsUnhide; }
    void EnableHiddenColUnhide(BOOL on = TRUE) { m_colsUnhide = on; }
    BOOL GetHiddenColUnhide() const { return m_colsUnhide; }
    void SetAutoSizeStyle(UINT style = 3) { m_autoSizeStyle = style; }
    UINT GetAutoSizeStyle() const { return m_autoSizeStyle; }
    void EnableTitleTips(BOOL on = TRUE) { m_titleTips = on; } // a cut-off text is shown whole
    BOOL GetTitleTips() const { return m_titleTips; }
    void SetIndependentTitleTip(BOOL on) { m_noteTips = on, m_titleTips = !on; } // a note beside the pointer
    BOOL GetIndependentTitleTip() const { return m_noteTips; }
    void SetSendTipMouseMessagetoGrid(BOOL on) { m_tipSendsMouse = on; }
    BOOL GetSendTipMouseMessagetoGrid() const { return m_tipSendsMouse; }
    void SetSendLBDownMessagetoParent(BOOL on) { m_forwardDown = on; } // the raw messages, in the owner's points
    BOOL GetSendLBDownMessagetoParent() const { return m_forwardDown; }
    void SetSendLBUpMessagetoParent(BOOL on) { m_forwardUp = on; }
    BOOL GetSendLBUpMessagetoParent() const { return m_forwardUp; }
    void SetSendMouseMoveMessagetoParent(BOOL on) { m_forwardMove = on; }
    BOOL GetSendMouseMoveMessagetoParent() const { return m_forwardMove; }
    void EnableWysiwygPrinting(BOOL on = TRUE) { m_wysiwyg = on; } // else the whole width fits the page
    BOOL GetWysiwygPrinting() const { return m_wysiwyg; }
    void SetShadedPrintOut(BOOL on = TRUE) { m_shadedPrintOut = on; }
    BOOL GetShadedPrintOut() const { return m_shadedPrintOut; }

protected:
    GridOptions() = default;
    ~GridOptions() = default;
    virtual void OnLookChanged() = 0;
    template <class Value> void Look(Value& setting, std::type_identity_t<Value> value)
    {
        if (std::exchange(setting, value) != value)
            OnLookChanged();
    }

    static constexpr COLORREF kOdd = 0xF7F3F7, kEven = 0xFFFFFF;

    COLORREF m_backColour = GetSysColor(COLOR_3DSHADOW), m_lineColour = RGB(0xC0, 0xC0, 0xC0);
    COLORREF m_borderLight = GetSysColor(COLOR_3DHIGHLIGHT), m_borderDark = GetSysColor(COLOR_3DDKSHADOW);
    COLORREF m_arrowLight = GetSysColor(COLOR_3DHIGHLIGHT), m_arrowShadow = GetSysColor(COLOR_3DSHADOW);
    COLORREF m_tipBackColour = CLR_DEFAULT, m_tipTextColour = CLR_DEFAULT;
    int m_lines = 3;
    int m_arrowRow = 0, m_arrowType = 0;
    BOOL m_flatHead = FALSE;
    BOOL m_gradient = FALSE;
    COLORREF m_gradientFrom = 0xF7F7F7, m_gradientTo = 0xAEBABF;
    EGradientType m_gradientType = GRADIENT_VERTICAL;
    BOOL m_alternate = FALSE;
    COLORREF m_oddColour = kOdd, m_evenColour = kEven;
    BOOL m_drawFrame = FALSE, m_drawTopLeft = FALSE;
    COLORREF m_frameColour = 0xC0C0C0, m_topLeftColour = 0xC0C0C0;
    BOOL m_selectedUnderline = FALSE, m_selectedKeepsText = FALSE;
    BOOL m_trackFocus = TRUE, m_frameFocus = TRUE;
    BOOL m_doubleBuffering = TRUE;

    BOOL m_editable = TRUE, m_selectable = TRUE, m_listMode = FALSE, m_singleRow = FALSE, m_singleCol = FALSE;
    BOOL m_rowHeadingSelects = TRUE, m_colHeadingSelects = TRUE, m_fixedCellsSelect = FALSE, m_crossSelection = FALSE;
    BOOL m_headerSort = FALSE, m_sortedGoHead = FALSE, m_dragAndDrop = FALSE, m_handleTab = TRUE;
    BOOL m_rowsResize = TRUE, m_colsResize = TRUE, m_rowsHide = TRUE, m_colsHide = TRUE, m_rowsUnhide = TRUE,
         m_colsUnhide = TRUE;
    UINT m_autoSizeStyle = 3;
    BOOL m_titleTips = TRUE, m_noteTips = FALSE, m_tipSendsMouse = FALSE;
    BOOL m_forwardDown = FALSE, m_forwardUp = FALSE, m_forwardMove = FALSE;
    CImageList* m_images = nullptr;
    BOOL m_wysiwyg = FALSE, m_shadedPrintOut = TRUE;
};
