/*
 * Packs a cell into a small record and lays it over another cell again. Set splits the cell into
 * value, looks and rare parts; the property flags kept beside them tell AddTo what counts as set.
 * Looks are held through shared pointers, so equal ones can be one object and must not be changed
 * in place.
 */
#include "sheet/SheetStoredCell.h"

static_assert(sizeof(SheetStoredCell) == 48);

// Of what is set and not the default; shared with the cells that were lately kept and look the same.
std::shared_ptr<const CUGCell::Looks> SheetStoredCell::Shared(const CUGCell::Looks& looks, DWORD properties)
{
    if (!(properties & CUGCell::Looks::kProperties) && looks.useThemes)
        return nullptr;
    CUGCell::Looks kept;
    kept.Add(looks, properties);

    static thread_local std::array<std::shared_ptr<const CUGCell::Looks>, 64> recent;
    // Each remainder of the hash has one place, and other looks with the same remainder take it
    // over. Cells that hold the old ones keep them alive.
    auto& place = recent[kept.Hash() % recent.size()];
    if (!place || *place != kept)
        place = std::make_shared<const CUGCell::Looks>(std::move(kept));
    return place;
}

void SheetStoredCell::Set(const CUGCell& cell)
{
    m_isThere = true;
    m_properties = cell.m_properties;
    m_dataType = cell.m_value.type;
    // Up to 15 characters with number 0 fit beside their zero; 16 characters, or a number other
    // than 0, need a LongValue.
    if (!HasText())
        m_value = ShortText();
    else if (const int length = cell.m_value.text.GetLength(); cell.m_value.number || length >= int(sizeof(ShortText)))
        m_value = LongValue {cell.m_value.text, cell.m_value.number};
    else
        memcpy(m_value.emplace<ShortText>().data(), cell.m_value.text, length + 1);
    m_looks = Shared(cell.m_looks, m_properties);

    const CUGCell::Rare& rare = cell.m_rare;
    if (m_properties & (ugpParam | ugpExtraMem) || rare.initial)
        m_rare = std::make_unique<CUGCell::Rare>(rare);
    else
        m_rare.reset();
}

CUGCell::Value SheetStoredCell::Value() const
{
    if (const auto* const text = std::get_if<ShortText>(&m_value))
        return {.text = text->data(), .type = m_dataType};
    const auto& value = std::get<LongValue>(m_value);
    return {value.text, value.number, m_dataType};
}

void SheetStoredCell::AddTo(CUGCell& cell) const
{
    static const CUGCell::Looks none;
    static const CUGCell::Rare nothing;
    cell.Add(m_properties, Value(), m_looks ? *m_looks : none, m_rare ? *m_rare : nothing);
}

CString SheetStoredCell::Text() const
{
    const CUGCell::Value value = Value();
    return m_dataType == ugdNumber ? CUGCell::NumberText(value.number, m_properties, m_looks ? m_looks->decimals : 0)
                                   : value.text;
}

void SheetStoredCell::LetGo(const std::vector<CGdiObject*>& objects)
{
    if (!m_looks)
        return;
    const auto goes = [&](const CGdiObject* object) {
        return object && std::find(objects.begin(), objects.end(), object) != objects.end();
    };
    // A true test counts as 1, so the flags joined here are just those of the objects that go.
    const DWORD gone =
        goes(m_looks->font) * ugpFont | goes(m_looks->bitmap) * ugpBitmap | goes(m_looks->borderColor) * ugpBorderColor;
    if (!gone)
        return;
    // Other cells may share these looks, so the cell is unpacked, cleared of the flags and packed
    // anew.
    CUGCell cell;
    cell.SetPropertyFlags(0);
    AddTo(cell);
    cell.ClearProperty(gone);
    Set(cell);
}
