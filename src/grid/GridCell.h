// The ordinary cell: text, image, data, and looks of its own where it has any.
#pragma once

#include "grid/CellText.h"
#include "grid/GridCellBase.h"

class CellEditor;

class AFX_EXT_CLASS CGridCell : public CGridCellBase
{
    DECLARE_SERIAL(CGridCell)
public:
    static constexpr DWORD UseDefault = 0xFFFFFFFF; // for format and margin

    CGridCell();
    ~CGridCell() override;
    void operator=(const CGridCell&);
    using CGridCellBase::operator=;

    void SetText(LPCTSTR) override;
    void SetImage(int image) override { Keep(&Rare::image, image); }
    void SetData(LPARAM) override;
    void SetFormat(DWORD) override;
    void SetTextClr(COLORREF colour) override { m_textColour = colour; }
    void SetBackClr(COLORREF colour) override { m_backColour = colour; }
    void SetFont(const LOGFONT*) override;
    void SetMargin(UINT margin) override
    {
        m_margin = static_cast<unsigned short>(std::min<UINT>(margin, DefaultMargin));
    }
    void SetGrid(CGridCtrl* grid) override { m_grid = grid; }
    void SetCoords(int, int) override {} // a cell does not know its place

    LPCTSTR GetText() const override { return m_text; }
    int GetImage() const override { return Extras().image; }
    LPARAM GetData() const override { return m_data ^ Extras().farData; }
    DWORD GetFormat() const override;
    COLORREF GetTextClr() const override { return m_textColour; }
    COLORREF GetBackClr() const override { return m_backColour; }
    LOGFONT* GetFont() const override;
    CFont* GetFontObject() const override;
    CGridCtrl* GetGrid() const override { return m_grid; }
    CWnd* GetEditWnd() const override;
    UINT GetMargin() const override;

    BOOL IsDefaultFont() const override { return !OwnFont(); }
    BOOL IsEditing() const override { return Extras().editor != nullptr; }
    void Reset() override;

    BOOL Edit(int row, int col, CRect rect, CPoint point, UINT id, UINT start) override;
    void EndEdit() override;

protected:
    // Opens what `make` returns (see CellEditor.h). An editor that is open already gets the character instead.
    BOOL OpenEditor(UINT start, const std::function<CellEditor*()>& make);
    BOOL EditText(int row, int col, CRect rect, DWORD style, UINT id, UINT start); // style: ES_ bits
    void OnEndEdit() override;
    BOOL OnSetCursor() override;
    LOGFONT* OwnFont() const { return Extras().font.get(); } // null: the default cell's

private:
    CellEditor* Editor() const; // null while it opens

    static constexpr unsigned short DefaultMargin = 0xFFFF;

    unsigned short m_margin = DefaultMargin;
    CGridCtrl* m_grid = nullptr;
    CellText m_text;
    DWORD m_format = UseDefault;
    COLORREF m_textColour = CLR_DEFAULT, m_backColour = CLR_DEFAULT;
    int m_data = 0;
};
static_assert(sizeof(CGridCell) == 64, "a table of 10,000 rows has hundreds of thousands");
