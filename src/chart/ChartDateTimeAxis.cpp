#include "chart/ChartDateTimeAxis.h"

constexpr double kSecond = 1 / 86400.0;
constexpr double kUnits[] = {kSecond, 60 * kSecond, 3600 * kSecond, 1}; // days, by interval; months differ
constexpr int kMonths[] = {1, 12};                                      // by interval from months on
constexpr double kRounding = 1e-10;                                     // days; values may lie just before their date

void CChartDateTimeAxis::SetTickIncrement(bool automatic, TimeInterval interval, int multiplier)
{
    Keep(m_automaticTicks, automatic);
    if (automatic)
        return;
    m_interval = interval;
    m_multiplier = std::max(multiplier, 1);
}

void CChartDateTimeAxis::SetTickLabelFormat(bool automatic, const std::string& format)
{
    m_automaticFormat = automatic;
    m_format = format;
    Refresh();
}

void CChartDateTimeAxis::SetReferenceTick(COleDateTime date)
{
    if (date.GetYear() < 0) // no date
        return;
    m_reference = date;
    Refresh();
}

// --- steps from the reference ---

COleDateTime CChartDateTimeAxis::AddMonthToDate(const COleDateTime& date, double months)
{
    const double month = date.GetMonth() - 1 + months, year = date.GetYear() + std::floor(month / 12);
    if (!(year >= 100 && year <= 9999))
        return COleDateTime(NAN);
    COleDateTime moved;
    for (int day = date.GetDay(); day > 0; --day)
        if (!moved.SetDateTime(static_cast<int>(year), static_cast<int>(month - std::floor(month / 12) * 12) + 1, day,
                               date.GetHour(), date.GetMinute(), date.GetSecond()))
            break;
    return moved;
}

double CChartDateTimeAxis::TickAt(double steps) const
{
    const double count = steps * m_multiplier;
    if (m_interval >= IntervalMonth)
        return AddMonthToDate(m_reference, count * kMonths[m_interval - IntervalMonth]);
    return m_reference + COleDateTimeSpan(count * kUnits[m_interval]);
}

double CChartDateTimeAxis::StepsBefore(double value) const
{
    const COleDateTime date(value + (value >= 0 ? kRounding : -kRounding));
    if (m_interval < IntervalMonth)
        return std::floor((date - m_reference).GetTotalDays() / kUnits[m_interval] / m_multiplier);
    const int years = date.GetYear() - m_reference.GetYear(), months = date.GetMonth() - m_reference.GetMonth();
    const double steps = std::floor((m_interval == IntervalYear ? years : years * 12.0 + months) / m_multiplier);
    return TickAt(steps) > date ? steps - 1 : steps; // the reference may be a later day of its month
}

// --- ticks ---

void CChartDateTimeAxis::RefreshTickIncrement()
{
    if (m_max == m_min) {
        m_multiplier = 1;
        return;
    }
    const long count = std::max(GetAxisLenght() / (IsHorizontal() ? 60 : 20), 1L);
    const double days = (m_max - m_min) / count;
    const auto whole = [=](double inADay) { return std::trunc(days * inADay + kSecond / 2); };

    // The first step whose unit the room between two texts does not fill, by how much of that unit it exceeds.
    enum { Seconds, Minutes, Hours, Days, LongDays };
    const double room[] = {whole(86400), whole(1440), whole(24), days, days};
    constexpr double kFull[] = {60, 60, 24, 31, 365}, kAny = -INFINITY;
    constexpr struct
    {
        int unit;
        double above;
        TimeInterval interval;
        int multiplier;
    } kSteps[] = {
        {Seconds, 30, IntervalMinute, 1},   {Seconds, 10, IntervalSecond, 30},  {Seconds, 5, IntervalSecond, 10},
        {Seconds, 2, IntervalSecond, 5},    {Seconds, kAny, IntervalSecond, 1}, {Minutes, 30, IntervalHour, 1},
        {Minutes, 10, IntervalMinute, 30},  {Minutes, 5, IntervalMinute, 10},   {Minutes, 2, IntervalMinute, 5},
        {Minutes, kAny, IntervalMinute, 2}, {Hours, 12, IntervalDay, 1},        {Hours, 6, IntervalHour, 12},
        {Hours, 2, IntervalHour, 6},        {Hours, kAny, IntervalHour, 2},     {Days, 7, IntervalMonth, 1},
        {Days, 2, IntervalDay, 7},          {Days, kAny, IntervalDay, 2},       {LongDays, 186, IntervalYear, 1},
        {LongDays, 124, IntervalMonth, 6},  {LongDays, 62, IntervalMonth, 4},   {LongDays, kAny, IntervalMonth, 2}};
    for (const auto& step : kSteps) {
        if (room[step.unit] >= kFull[step.unit] || room[step.unit] <= step.above)
            continue;
        m_interval = step.interval;
        m_multiplier = step.multiplier;
        return;
    }
    m_interval = IntervalYear;
    m_multiplier = Near(days) / 365 + 1;
}

void CChartDateTimeAxis::RefreshFirstTick()
{
    m_firstTick = GetTickBeforeVal(m_min);
    if (m_automaticFormat)
        RefreshDTTickFormat();
}

void CChartDateTimeAxis::RefreshDTTickFormat()
{
    constexpr const char* kFormats[] = {"%H:%M:%S", "%H:%M", "%H:%M", "%d %b", "%b %Y", "%Y"};
    const bool hasSeconds = m_interval < IntervalDay && m_reference.GetSecond(); // and with it all ticks
    m_format = kFormats[hasSeconds ? IntervalSecond : m_interval];
}

double CChartDateTimeAxis::GetFirstTickValue() const
{
    return m_discrete ? TickAt(StepsBefore(m_firstTick) - 1) : m_firstTick;
}

bool CChartDateTimeAxis::GetNextTickValue(double current, double& next) const
{
    if (m_max == m_min)
        return false;
    next = TickAt(StepsBefore(current) + 1);
    return IsWithinEnd(next, 1);
}

long CChartDateTimeAxis::ValueToScreenDiscrete(double value) const
{
    const double steps = StepsBefore(value);
    const long from = ValueToScreenStandard(TickAt(steps)), to = ValueToScreenStandard(TickAt(steps + 1));
    return from + (to - from) / 2;
}

std::string CChartDateTimeAxis::GetTickLabel(double value) const
{
    return std::string(COleDateTime(value).Format(m_format.c_str()));
}
