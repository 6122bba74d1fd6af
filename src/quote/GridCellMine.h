// A cell of the quote grid with a mark beside its value, and a coloured block behind it while the value is news.
#pragma once

#include "grid/GridCell.h"

class AFX_EXT_CLASS GridCellMine : public CGridCell
{
    DECLARE_DYNCREATE(GridCellMine)
public:
    // None, "×", "※", "T", "①" to "⑥".
    enum MINE_INFO_TYPE : int { NoMark = 0, Cross = 1, Star = 2, Letter = 3, FirstNumber = 4, LastNumber = 9 };

    GridCellMine() = default;
    ~GridCellMine() override;
    GridCellMine& operator=(const GridCellMine&) = default;
    using CGridCell::operator=;

    void SetInfo(MINE_INFO_TYPE, const std::string& info, const std::string& content); // both make up the tip
    void GetInfo(MINE_INFO_TYPE&, std::string& info, std::string& content) const;
    void ClearMineInfo(); // the tip and the mark stay
    void SetHighlightClr(COLORREF colour) { m_highlightColour = colour; }
    void SetSignClr(COLORREF colour) { m_signColour = colour; }
    void Highlight(bool on) { m_highlighted = on; } // the grid repaints it
    bool IsHighlighted() const { return m_highlighted; }

    BOOL Draw(CDC*, int row, int col, CRect rect, BOOL eraseBackground = TRUE) override;
    BOOL GetTextRect(LPRECT) override;
    CSize GetTextExtent(LPCTSTR, CDC* = nullptr) override;

private:
    bool HasMark() const { return m_type >= Cross && m_type <= LastNumber; }
    bool MarkIsLeft() const { return m_type < Letter; } // the text stands on the other side

    MINE_INFO_TYPE m_type = NoMark;
    std::string m_info, m_content;
    COLORREF m_highlightColour = GetSysColor(COLOR_HIGHLIGHT), m_signColour = 0xFF00FF;
    bool m_highlighted = false;
};

// The tip of a cell: what it is about, then the whole text.
CString TipOf(const std::string& info, const std::string& content);
