/*
 * Keeps a cell's fields together with a word of bits that says which of them count. Setters write
 * a field and raise its bit; most getters look at the bit first, so a cleared bit hides a value
 * without erasing it. Copying and overlaying both end in Add, which takes only the fields whose
 * bits the source has set, apart from the theme switch, the extra memory and the initial state,
 * which follow the source in any case. The initial state is a stored copy of the cell that is laid
 * back over it after its bits are cleared.
 */
#include "sheet/SheetCell.h"

#include "sheet/SheetStoredCell.h"

// ClearAll keeps the theme switch it finds, which here is the member's own default.
CUGCell::CUGCell() { ClearAll(); }

CUGCell::~CUGCell() = default;

// --- looks ---
int CUGCell::SetTextColor(COLORREF color) { return Set(ugpTextColor, m_looks.textColor, color); }
// The fallback is asked of the system at each call, so an unset colour follows a change of the
// system's colours, while one stored by ClearAll does not.
COLORREF CUGCell::GetTextColor() { return Get(ugpTextColor, m_looks.textColor, GetSysColor(COLOR_WINDOWTEXT)); }
int CUGCell::SetBackColor(COLORREF color) { return Set(ugpBackColor, m_looks.backColor, color); }
COLORREF CUGCell::GetBackColor() { return Get(ugpBackColor, m_looks.backColor, GetSysColor(COLOR_WINDOW)); }
int CUGCell::SetHTextColor(COLORREF color) { return Set(ugpHTextColor, m_looks.hTextColor, color); }
COLORREF CUGCell::GetHTextColor() { return Get(ugpHTextColor, m_looks.hTextColor, GetSysColor(COLOR_HIGHLIGHTTEXT)); }
int CUGCell::SetHBackColor(COLORREF color) { return Set(ugpHBackColor, m_looks.hBackColor, color); }
COLORREF CUGCell::GetHBackColor() { return Get(ugpHBackColor, m_looks.hBackColor, GetSysColor(COLOR_HIGHLIGHT)); }
int CUGCell::SetFont(CFont* font) { return Set(ugpFont, m_looks.font, font); }
CFont* CUGCell::GetFont() { return Get(ugpFont, m_looks.font); }
CBitmap* CUGCell::GetBitmap() { return Get(ugpBitmap, m_looks.bitmap); }
int CUGCell::SetAlignment(short bits) { return Set(ugpAlignment, m_looks.alignment, bits); }
short CUGCell::GetAlignment() { return Get(ugpAlignment, m_looks.alignment); }
int CUGCell::SetBorder(short bits) { return Set(ugpBorder, m_looks.border, bits); }
short CUGCell::GetBorder() { return Get(ugpBorder, m_looks.border); }
int CUGCell::SetBorderColor(CPen* pen) { return Set(ugpBorderColor, m_looks.borderColor, pen); }
CPen* CUGCell::GetBorderColor() { return Get(ugpBorderColor, m_looks.borderColor); }
// The bit is not looked at: after ClearProperty(ugpXPStyle) the kind still reads here, but Add no
// longer passes it on.
UGXPCellType CUGCell::GetXPStyle() { return m_looks.xpStyle; }

int CUGCell::SetBitmap(CBitmap* bitmap)
{
    // The null is stored as well, so no pointer to the old picture stays behind the cleared bit.
    Set(ugpBitmap, m_looks.bitmap, bitmap);
    return bitmap ? 0 : ClearProperty(ugpBitmap);
}

int CUGCell::SetXPStyle(UGXPCellType kind)
{
    m_looks.xpStyle = kind;
    return 0;
}

// --- behaviour ---
int CUGCell::SetCellType(int type) { return Set(ugpCellType, m_looks.cellType, type); }
// Unset, this reads 0 and not the -1 that the field starts with. The same goes for GetCellTypeEx
// and GetParam.
int CUGCell::GetCellType() { return Get(ugpCellType, m_looks.cellType); }
int CUGCell::SetCellTypeEx(long options) { return Set(ugpCellTypeEx, m_looks.cellTypeEx, options); }
long CUGCell::GetCellTypeEx() { return Get(ugpCellTypeEx, m_looks.cellTypeEx); }
int CUGCell::SetReadOnly(int on) { return Set(ugpReadOnly, m_looks.readOnly, on ? 1 : 0); }
int CUGCell::GetReadOnly() { return Get(ugpReadOnly, m_looks.readOnly); }
// A null mask becomes an empty string but still sets the property, so GetMask then answers an
// empty text and not null.
int CUGCell::SetMask(LPCSTR mask) { return Set(ugpMask, m_looks.mask, CString(mask)); }
// The pointer leads into the cell's own string and is good only until the mask changes.
LPCSTR CUGCell::GetMask() { return m_properties & ugpMask ? static_cast<LPCSTR>(m_looks.mask) : nullptr; }
int CUGCell::SetLabelText(LPCSTR text) { return Set(ugpLabelText, m_looks.label, CString(text)); }
LPCSTR CUGCell::GetLabelText() { return m_properties & ugpLabelText ? static_cast<LPCSTR>(m_looks.label) : nullptr; }
int CUGCell::SetParam(long param) { return Set(ugpParam, m_rare.param, param); }
long CUGCell::GetParam() { return Get(ugpParam, m_rare.param); }
int CUGCell::SetCellStyle(CUGCell* style) { return Set(ugpCellStyle, m_looks.style, style); }
CUGCell* CUGCell::GetCellStyle() { return Get(ugpCellStyle, m_looks.style); }
// A refused null leaves the earlier format and its bit in place. ClearProperty(ugpFormat) is the
// way to be without one.
int CUGCell::SetFormatClass(CUGCellFormat* format) { return format ? Set(ugpFormat, m_looks.format, format) : 1; }
CUGCellFormat* CUGCell::GetFormatClass() { return Get(ugpFormat, m_looks.format); }

int CUGCell::GetMask(CString* mask)
{
    // The caller's string is left untouched when there is no mask.
    if (!(m_properties & ugpMask))
        return 1;
    *mask = m_looks.mask;
    return 0;
}

int CUGCell::GetLabelText(CString* text)
{
    if (!(m_properties & ugpLabelText))
        return 1;
    *text = m_looks.label;
    return 0;
}

int CUGCell::SetJoinInfo(int origin, int cols, long rows)
{
    m_looks.joinOrigin = origin;
    m_looks.joinCols = cols;
    // One bit stands for all three fields, so they are set, read and copied together.
    return Set(ugpJoin, m_looks.joinRows, rows);
}

int CUGCell::GetJoinInfo(int* origin, int* cols, long* rows)
{
    if (!(m_properties & ugpJoin))
        return 1;
    *origin = m_looks.joinOrigin;
    *cols = m_looks.joinCols;
    *rows = m_looks.joinRows;
    return 0;
}

// --- memory of the host's ---
void* CUGCell::AllocExtraMem(long bytes)
{
    // The earlier block goes first, so a request that fails leaves the cell without any. Copies
    // that share the old block keep it.
    ClearExtraMem();
    // A size of 0 is allowed and gives a pointer that is not null. The bytes are not initialized.
    char* const memory = bytes >= 0 ? new (std::nothrow) char[bytes] : nullptr;
    if (!memory)
        return nullptr;
    m_rare.extraMem.reset(memory);
    m_rare.extraSize = bytes;
    m_properties |= ugpExtraMem;
    return memory;
}

void* CUGCell::GetExtraMemPtr() { return m_properties & ugpExtraMem ? m_rare.extraMem.get() : nullptr; }
long CUGCell::GetExtraMemSize() { return Get(ugpExtraMem, m_rare.extraSize); }

int CUGCell::ClearExtraMem()
{
    m_rare.extraMem.reset();
    m_rare.extraSize = 0;
    return ClearProperty(ugpExtraMem);
}

// --- which properties are set ---
int CUGCell::SetPropertyFlags(long properties)
{
    // Only the bits change. Raising one brings back whatever its field holds, be it an earlier
    // value or the default.
    m_properties = static_cast<DWORD>(properties);
    return 0;
}

int CUGCell::ClearProperty(long mask)
{
    // A mask of -1 clears every bit. Clearing ugpExtraMem this way only hides the block;
    // ClearExtraMem also lets go of it.
    m_properties &= ~static_cast<DWORD>(mask);
    return 0;
}

// --- copying ---
int CUGCell::ClearAll()
{
    // The theme switch is the one look that outlives the reset.
    const bool useThemes = m_looks.useThemes;
    m_looks = {.textColor = GetSysColor(COLOR_WINDOWTEXT),
               .backColor = GetSysColor(COLOR_WINDOW),
               .hTextColor = GetSysColor(COLOR_HIGHLIGHTTEXT),
               .hBackColor = GetSysColor(COLOR_HIGHLIGHT),
               .useThemes = useThemes};
    m_rare = {};
    m_value = {};
    // ugpText is missing here, so a fresh cell has a data type but no value.
    m_properties =
        ugpDataType | ugpTextColor | ugpBackColor | ugpHTextColor | ugpHBackColor | ugpAlignment | ugpXPStyle;
    return 0;
}

void CUGCell::Looks::Add(const Looks& source, DWORD properties)
{
    // Takes one bit and any number of fields, so that ugpJoin can bring its three along in one
    // call.
    const auto add = [&](DWORD property, auto... fields) {
        if (properties & property)
            ((this->*fields = source.*fields), ...);
    };
    // No bit stands for the theme switch, so it is copied before the early return, even from a
    // source that sets no looks.
    useThemes = source.useThemes;
    if (!(properties & kProperties))
        return;
    add(ugpTextColor, &Looks::textColor);
    add(ugpBackColor, &Looks::backColor);
    add(ugpHTextColor, &Looks::hTextColor);
    add(ugpHBackColor, &Looks::hBackColor);
    add(ugpFont, &Looks::font);
    add(ugpBitmap, &Looks::bitmap);
    add(ugpBorderColor, &Looks::borderColor);
    add(ugpBorder, &Looks::border);
    add(ugpAlignment, &Looks::alignment);
    add(ugpXPStyle, &Looks::xpStyle);
    add(ugpCellType, &Looks::cellType);
    add(ugpCellTypeEx, &Looks::cellTypeEx);
    add(ugpReadOnly, &Looks::readOnly);
    add(ugpNumberDecimals, &Looks::decimals);
    add(ugpJoin, &Looks::joinOrigin, &Looks::joinCols, &Looks::joinRows);
    add(ugpCellStyle, &Looks::style);
    add(ugpFormat, &Looks::format);
    add(ugpMask, &Looks::mask);
    add(ugpLabelText, &Looks::label);
}

size_t CUGCell::Looks::Hash() const
{
    // Fields such as the mask, the label and the highlight colours are left out. Equal looks give
    // equal hashes, but different ones may too, so only operator== can tell that two are the same.
    size_t hash = 0;
    for (const size_t part : {size_t(textColor), size_t(backColor), size_t(cellType), size_t(cellTypeEx),
                              size_t(border), size_t(alignment), size_t(joinCols), size_t(joinRows), size_t(decimals),
                              reinterpret_cast<size_t>(font), reinterpret_cast<size_t>(bitmap)})
        hash = (hash ^ part) * 0x9E3779B97F4A7C15;
    return hash >> 32;
}

// The value comes as a copy, so its text can be moved into this cell without touching the source.
void CUGCell::Add(DWORD properties, Value value, const Looks& looks, const Rare& rare)
{
    m_properties |= properties;
    if (properties & ugpText) {
        m_value.text = std::move(value.text);
        m_value.number = value.number;
    }
    if (properties & ugpDataType)
        m_value.type = value.type;
    m_looks.Add(looks, properties);

    if (properties & ugpParam)
        m_rare.param = rare.param;
    const bool hasMemory = properties & ugpExtraMem;
    // Unlike the properties above, the memory follows the source even when it has none: the target
    // then gives up its own share.
    m_rare.extraMem = hasMemory ? rare.extraMem : nullptr;
    m_rare.extraSize = hasMemory ? rare.extraSize : 0;
    m_rare.initial = rare.initial;
}

int CUGCell::SetDefaultInfo() { return ClearAll(); }

int CUGCell::AddCellInfo(CUGCell* source, CUGCell* target)
{
    target->Add(source->m_properties, source->m_value, source->m_looks, source->m_rare);
    return 0;
}

int CUGCell::CopyCellInfo(CUGCell* source, CUGCell* target)
{
    // With the bits replaced first, the OR in Add changes nothing more. Fields whose bits are
    // dropped keep their old contents, unseen by the getters that check.
    target->m_properties = source->m_properties;
    return AddCellInfo(source, target);
}

int CUGCell::AddInfoFrom(CUGCell* source) { return AddCellInfo(source, this); }
int CUGCell::AddInfoTo(CUGCell* target) { return AddCellInfo(this, target); }
int CUGCell::CopyInfoFrom(CUGCell* source) { return CopyCellInfo(source, this); }
int CUGCell::CopyInfoTo(CUGCell* target) { return CopyCellInfo(this, target); }

int CUGCell::SetInitialState()
{
    // Without this the snapshot would hold the one before it, and each further call would lengthen
    // the chain.
    ClearInitialState(); // a copy has none of its own
    m_rare.initial = std::make_shared<const SheetStoredCell>(*this);
    return 0;
}

int CUGCell::LoadInitialState()
{
    // The local pointer keeps the snapshot alive while AddTo writes into this cell, whose own
    // pointer may be replaced on the way; it is put back afterwards, so the state can be loaded
    // again.
    if (const auto initial = m_rare.initial) {
        // Properties set since the snapshot must not show through: a font set later reads as null
        // again if the snapshot had none.
        m_properties = 0;
        initial->AddTo(*this);
        m_rare.initial = initial;
    }
    return 0;
}

int CUGCell::ClearInitialState()
{
    m_rare.initial.reset();
    return 0;
}

void CUGCell::ClearMemory()
{
    // Value and looks stay as they are; of the bits only ugpExtraMem is cleared.
    ClearInitialState();
    ClearExtraMem();
}
