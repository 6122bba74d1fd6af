// A cell as it is kept: only what is set, in a fraction of the room. Cells that look alike share how they look.
#pragma once

#include "sheet/SheetCell.h"

class SheetStoredCell
{
public:
    SheetStoredCell() = default; // a place where no cell was written
    explicit SheetStoredCell(const CUGCell& cell) { Set(cell); }
    SheetStoredCell(SheetStoredCell&&) = default;
    SheetStoredCell& operator=(SheetStoredCell&&) = default;

    bool IsThere() const { return m_isThere; }
    bool HasText() const { return m_isThere && m_properties & ugpText; } // a number, too
    void Set(const CUGCell&);
    void AddTo(CUGCell&) const; // what is set
    const CString& PlainText() const { return m_text; } // of a number as it was last shown
    bool IsNumber() const { return m_dataType == ugdNumber; }

private:
    DWORD m_properties = 0;
    short m_dataType = ugdText;
    bool m_isThere = false;
    CString m_text;
    double m_number = 0;
    std::shared_ptr<const CUGCell::Looks> m_looks; // null: none is set
    std::unique_ptr<CUGCell::Rare> m_rare;
};
