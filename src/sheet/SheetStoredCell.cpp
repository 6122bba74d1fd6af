#include "sheet/SheetStoredCell.h"

#include <array>

// Of what is set and not the default; shared with the cells that were lately kept and look the same.
std::shared_ptr<const CUGCell::Looks> SheetStoredCell::Shared(const CUGCell::Looks& looks, DWORD properties)
{
    if (!(properties & CUGCell::Looks::kProperties) && looks.useThemes)
        return nullptr;
    CUGCell::Looks kept;
    kept.Add(looks, properties);

    static thread_local std::array<std::shared_ptr<const CUGCell::Looks>, 64> recent;
    auto& place = recent[kept.Hash() % recent.size()];
    if (!place || *place != kept)
        place = std::make_shared<const CUGCell::Looks>(std::move(kept));
    return place;
}

void SheetStoredCell::Set(const CUGCell& cell)
{
    m_isThere = true;
    m_properties = cell.m_properties;
    m_value = HasText() ? cell.m_value : CUGCell::Value();
    m_value.type = cell.m_value.type;
    m_looks = Shared(cell.m_looks, m_properties);

    const CUGCell::Rare& rare = cell.m_rare;
    if (m_properties & (ugpParam | ugpExtraMem) || rare.initial)
        m_rare = std::make_unique<CUGCell::Rare>(rare);
    else
        m_rare.reset();
}

void SheetStoredCell::AddTo(CUGCell& cell) const
{
    static const CUGCell::Looks none;
    static const CUGCell::Rare nothing;
    cell.Add(m_properties, m_value, m_looks ? *m_looks : none, m_rare ? *m_rare : nothing);
}

CString SheetStoredCell::Text() const
{
    return m_value.type == ugdNumber ? CUGCell::NumberText(m_value.number, m_properties, m_looks ? m_looks->decimals : 0)
                                     : m_value.text;
}

void SheetStoredCell::LetGo(const std::vector<CGdiObject*>& objects)
{
    if (!m_looks)
        return;
    const auto goes = [&](const CGdiObject* object) {
        return object && std::find(objects.begin(), objects.end(), object) != objects.end();
    };
    const DWORD gone = goes(m_looks->font) * ugpFont | goes(m_looks->bitmap) * ugpBitmap
                       | goes(m_looks->borderColor) * ugpBorderColor;
    if (!gone)
        return;
    CUGCell cell;
    cell.SetPropertyFlags(0);
    AddTo(cell);
    cell.ClearProperty(gone);
    Set(cell);
}
