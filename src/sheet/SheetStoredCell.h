// A cell as it is kept: only what is set, in a fraction of the room. Cells that look alike share how they look.
#pragma once

#include "sheet/SheetCell.h"

class SheetStoredCell
{
public:
    SheetStoredCell() = default; // a place where no cell was written
    explicit SheetStoredCell(const CUGCell& cell) { Set(cell); }

    bool IsThere() const { return m_isThere; }
    bool HasText() const { return m_properties & ugpText; } // or another value
    CString Text() const;                                   // as shown

    void Set(const CUGCell&);
    void AddTo(CUGCell&) const; // what is set
    void LetGo(const std::vector<CGdiObject*>&); // no font, picture or pen of these is drawn with any more

private:
    static std::shared_ptr<const CUGCell::Looks> Shared(const CUGCell::Looks&, DWORD properties);

    [[no_unique_address]] CUGCell::Value m_value; // the next two fit into its last bytes
    bool m_isThere = false;
    DWORD m_properties = 0;
    std::shared_ptr<const CUGCell::Looks> m_looks; // null: as a cell where none is set
    std::unique_ptr<CUGCell::Rare> m_rare;
};
