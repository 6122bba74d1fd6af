// A cell as it is kept: only what is set, in a fraction of the room. Cells that look alike share how they look.
#pragma once

#include "sheet/SheetCell.h"

#include <array>
#include <variant>

class SheetStoredCell
{
public:
    SheetStoredCell() = default; // a place where no cell was written
    explicit SheetStoredCell(const CUGCell& cell) { Set(cell); }

    bool IsThere() const { return m_isThere; }
    bool IsJoined() const { return m_properties & ugpJoin; }
    bool HasText() const { return m_properties & ugpText; } // or another value
    CString Text() const;                                   // as shown

    void Set(const CUGCell&);
    void AddTo(CUGCell&) const;                  // what is set
    void LetGo(const std::vector<CGdiObject*>&); // no font, picture or pen of these is drawn with any more

private:
    using ShortText = std::array<char, 16>; // with its zero
    struct LongValue
    {
        CString text;
        double number = 0;
    };

    static std::shared_ptr<const CUGCell::Looks> Shared(const CUGCell::Looks&, DWORD properties);
    CUGCell::Value Value() const;

    [[no_unique_address]] std::variant<ShortText, LongValue> m_value; // the next three fit into its last bytes
    bool m_isThere = false;
    short m_dataType = ugdText;
    DWORD m_properties = 0;
    std::shared_ptr<const CUGCell::Looks> m_looks; // null: as a cell where none is set
    std::unique_ptr<CUGCell::Rare> m_rare;
};
