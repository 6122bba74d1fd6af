// The slices of a pie: coming, going, their order, and what each looks like.
#include "diagrams/PieChartWnd.h"

#include "drawing/ColorBlend.h"

const Gdiplus::Color pie_default_colors[16] = {{0, 0, 0},   {192, 192, 192}, {128, 128, 128}, {255, 255, 255},
                                               {128, 0, 0}, {255, 0, 0},     {128, 0, 128},   {255, 0, 255},
                                               {0, 128, 0}, {0, 255, 0},     {128, 128, 0},   {255, 255, 0},
                                               {0, 0, 128}, {0, 0, 255},     {0, 128, 128},   {0, 255, 255}};

pie_chart_element* CPieChartEx::InsertItem(CString name, CString label, double value)
{
    // The index runs from 0 to 14. Nothing records which colours are in use, so two slices may get
    // the same one.
    constexpr int kUsed = 15;
    return CPieChartWnd::InsertItem(name, label, value, pie_default_colors[rand() % kUsed]);
}

pie_chart_element* CPieChartWnd::InsertItem(CString name, CString label, double value, Gdiplus::Color colour)
{
    // Asking for value > 0 inside the negation also refuses what is no number, since that
    // comparison fails for it; infinity needs isfinite. Names have to be unique because lookup and
    // removal by name stop at the first match.
    if (name.IsEmpty() || GetPieChartItem(name) || !(value > 0 && std::isfinite(value)))
        return nullptr;
    auto element = std::make_unique<pie_chart_element>();
    element->name = name;
    element->label = label;
    element->value = value;
    // The count before the insertion, so the first slice gets 0. With ids 0, 1, 2 and the first
    // one removed, the next slice gets 2 again.
    element->id = int(m_elements.size());
    // The vector holds owning pointers, and growing or sorting it moves only those: the address
    // handed out stays good until the slice is removed.
    pie_chart_element* inserted = m_elements.emplace_back(std::move(element)).get();
    UpdateItemColor(inserted, colour);
    ElementsChanged();
    return inserted;
}

int CPieChartWnd::RemoveItem(CString name)
{
    for (size_t i = 0; i < m_elements.size(); ++i)
        if (m_elements[i]->name == name)
            return RemoveItem(int(i));
    return 0;
}

int CPieChartWnd::RemoveItem(int position)
{
    if (!GetPieChartItem(position))
        return 0;
    m_elements.erase(m_elements.begin() + position);
    ElementsChanged();
    return 1;
}

void CPieChartWnd::RemoveAllItem()
{
    m_elements.clear();
    ElementsChanged();
}

// Their shares, and what depends on how many there are.
void CPieChartWnd::ElementsChanged()
{
    double total = 0;
    for (const auto& element : m_elements)
        total += element->value;
    // A total of 0 or less, possible once UpdateItemValue has set negative values, gives no usable
    // shares: the former ones stay.
    if (total > 0)
        for (const auto& element : m_elements) {
            // Values 30 and 10 give 0.75 and 0.25, so 270 and 90 degrees. With 100 and -90 the
            // shares are 10 and -9: the sweeps stop at 360 and -360, while the fraction stays
            // unclamped for the percentage text.
            element->fraction = float(element->value / total);
            element->sweep = 360 * std::clamp(element->fraction, -1.0f, 1.0f); // gains and losses may nearly cancel
        }
    UpdateLabelBar();
    Repaint(*this);
}

void CPieChartWnd::sortPiechartElements(int descending)
{
    // Reversing before a stable sort puts the later of equal ones in front: a 20, b 50, c 20
    // becomes c, b, a and then, descending, b, c, a. Shares don't depend on the order, so a
    // repaint is enough.
    std::reverse(m_elements.begin(), m_elements.end());
    std::stable_sort(m_elements.begin(), m_elements.end(), [descending](const auto& a, const auto& b) {
        return descending ? a->value > b->value : a->value < b->value;
    });
    Repaint(*this);
}

void CPieChartWnd::SortToOrginalOrder()
{
    // Slices with the same id are told apart only by their present order, which this turns round.
    std::reverse(m_elements.begin(), m_elements.end());
    std::stable_sort(m_elements.begin(), m_elements.end(), [](const auto& a, const auto& b) { return a->id < b->id; });
    Repaint(*this);
}

pie_chart_element* CPieChartWnd::GetPieChartItem(CString name) const
{
    for (const auto& element : m_elements)
        if (element->name == name)
            return element.get();
    return nullptr;
}

pie_chart_element* CPieChartWnd::GetPieChartItem(int position) const
{
    return position >= 0 && position < int(m_elements.size()) ? m_elements[position].get() : nullptr;
}

pie_chart_element* CPieChartWnd::FindElement(int id) const
{
    for (const auto& element : m_elements)
        if (element->id == id)
            return element.get();
    return nullptr;
}

int CPieChartWnd::GetElementID(CString name) const
{
    const pie_chart_element* element = GetPieChartItem(name);
    return element ? element->id : -1;
}

pie_chart_element* CPieChartWnd::GetSelectedElement() const
{
    for (const auto& element : m_elements)
        if (element->isSelected)
            return element.get();
    return nullptr;
}

int CPieChartWnd::SetSelectedPieElement(CString name)
{
    pie_chart_element* element = GetPieChartItem(name);
    if (element)
        Select(element);
    return element != nullptr;
}

// --- one slice, or all ---

template <class Set> int CPieChartWnd::ChangeElement(pie_chart_element* element, Set set)
{
    // For settings that leave the shares as they are; a new value has to go through
    // ElementsChanged instead.
    if (!element)
        return 0;
    set(*element);
    Repaint(*this);
    return 1;
}

template <class Set> int CPieChartWnd::ChangeAll(Set set)
{
    for (const auto& element : m_elements)
        set(*element);
    Repaint(*this);
    return 1;
}

int CPieChartWnd::UpdateItemValue(pie_chart_element* element, double value)
{
    // Negative values pass here, unlike in InsertItem. What is no number is not equal to 0 either,
    // hence isfinite.
    if (!element || value == 0 || !std::isfinite(value))
        return 0;
    element->value = value;
    ElementsChanged();
    return 1;
}

int CPieChartWnd::UpdateItemLabel(pie_chart_element* element, CString label)
{
    return ChangeElement(element, [&](pie_chart_element& e) { e.label = label; });
}

// Both shades derive from the base colour, so this has to run after a change of the base or of a
// factor; the callers assign first, and the comma keeps that order.
static void shade(pie_chart_element& e)
{
    e.lightColour = zam_lighten_color(e.baseColour, e.lightFactor);
    e.darkColour = zam_darken_color(e.baseColour, e.darkFactor);
}

int CPieChartWnd::UpdateItemColor(pie_chart_element* element, Gdiplus::Color colour)
{
    return ChangeElement(element, [&](pie_chart_element& e) { e.baseColour = colour, shade(e); });
}

int CPieChartWnd::SetPieElementGradientLight(pie_chart_element* element, float factor)
{
    return ChangeElement(element, [&](pie_chart_element& e) { e.lightFactor = factor, shade(e); });
}

int CPieChartWnd::SetPieElementGradientLightAll(float factor)
{
    return ChangeAll([&](pie_chart_element& e) { e.lightFactor = factor, shade(e); });
}

int CPieChartWnd::SetPieElementGradientDark(pie_chart_element* element, float factor)
{
    return ChangeElement(element, [&](pie_chart_element& e) { e.darkFactor = factor, shade(e); });
}

int CPieChartWnd::SetPieElementGradientDarkAll(float factor)
{
    return ChangeAll([&](pie_chart_element& e) { e.darkFactor = factor, shade(e); });
}

static BYTE opacity(float percent)
{
    // 25 percent gives 0.75 * 255, cut to 191; 100 and more give 0. Only at a full 255 does
    // DrawTilted leave out the faces turned away.
    return percent > 0 ? BYTE((1 - std::min(percent, 100.0f) / 100) * 255) : 255; // also for what is no number
}

int CPieChartWnd::SetElementTransparency(pie_chart_element* element, float percent)
{
    return ChangeElement(element, [&](pie_chart_element& e) { e.alpha = opacity(percent); });
}

int CPieChartWnd::SetElementTransparencyAll(float percent)
{
    return ChangeAll([&](pie_chart_element& e) { e.alpha = opacity(percent); });
}

int CPieChartWnd::SetDistanceIndex(pie_chart_element* element, int percent)
{
    // Stored in pixels, not as a share: 10 percent of a pie 300 wide is 30.
    const int distance = Bound().Width() * percent / 100;
    return ChangeElement(element, [&](pie_chart_element& e) { e.distance = distance; });
}

int CPieChartWnd::SetDistanceIndexAll(int percent)
{
    const int distance = Bound().Width() * percent / 100;
    return ChangeAll([&](pie_chart_element& e) { e.distance = distance; });
}
