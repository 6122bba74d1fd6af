// A message as the text of its cell: nine fields between separators.
#include "sheet/cells/MailType.h"

#include "sheet/SheetControl.h"

namespace {
// ParseString splits at this character, so no field may contain it.
constexpr char kSeparator = 11;
}

void CUGCTMail::SetString(mailItem item, int col, int row, CUGCell* cell, CUGCtrl* ctrl)
{
    CString text;
    // The first field is a number and so never empty; from the second on, each gets a separator
    // before it.
    const auto add = [&](const CString& field) { text += (text.IsEmpty() ? CString() : CString(kSeparator)) + field; };
    const auto number = [](long long value) {
        CString digits;
        digits.Format("%lld", value);
        return digits;
    };
    // The order here is the order of kReaders in ParseString; a field added or moved must be so in
    // both.
    add(number(item.iconIndex));
    add(item.firstLine);
    // Kept as seconds since 1970, which ParseString turns back into a CTime.
    add(number(item.time.GetTime()));
    add(item.secondLine);
    add(number(item.flagIndex));
    add(number(item.isRead != 0));
    add(item.seventh);
    add(number(item.number));
    add(item.attachment);
    cell->SetText(text);
    ctrl->SetCell(col, row, cell);
}

static CString TimeText(const CTime& time)
{
    const CTime now = CTime::GetCurrentTime();
    // All three parts are compared, as the day number alone comes again each month.
    const bool isToday =
        time.GetDay() == now.GetDay() && time.GetMonth() == now.GetMonth() && time.GetYear() == now.GetYear();
    // Five past two in the afternoon reads "02:05 PM" today, and has the short name of the weekday
    // before it on another day.
    return time.Format(isToday ? "%I:%M %p" : "%a %I:%M %p");
}

CUGCTMail::mailItem CUGCTMail::ParseString(CUGCell* cell)
{
    mailItem item;
    const CString text = cell->GetText();
    std::vector<CString> fields;
    // With "7", a separator and "Ann", the first round ends at 1 and takes "7"; the second starts
    // at 2, finds no separator, and takes the rest up to the length, 5. Then start is 6 and the
    // loop ends.
    for (int start = 0, end; start < text.GetLength(); start = end + 1) {
        end = text.Find(kSeparator, start);
        if (end < 0)
            end = text.GetLength();
        if (end > start)
            fields.push_back(text.Mid(start, end - start));
    }
    // Only an empty text, or one of separators alone, has no fields.
    if (fields.empty()) {
        item.secondLine = text;
        return item;
    }
    using Read = void (*)(mailItem&, const CString&);
    static constexpr Read kReaders[] = {
        [](mailItem& i, const CString& field) { i.iconIndex = atoi(field); },
        [](mailItem& i, const CString& field) { i.firstLine = field; },
        [](mailItem& i, const CString& field) {
            i.time = CTime(static_cast<time_t>(atoll(field)));
            // Not stored in the cell but made at each reading, since it depends on what day it is
            // now.
            i.timeText = TimeText(i.time);
        },
        [](mailItem& i, const CString& field) { i.secondLine = field; },
        [](mailItem& i, const CString& field) { i.flagIndex = atoi(field); },
        [](mailItem& i, const CString& field) { i.isRead = atoi(field) > 0; },
        [](mailItem& i, const CString& field) { i.seventh = field; },
        [](mailItem& i, const CString& field) {
            // Set because the field is there, so a number of 0 counts as one too.
            i.hasNumber = 1;
            i.number = atoi(field);
        },
        [](mailItem& i, const CString& field) { i.attachment = field; },
    };
    // With fewer fields the rest of the item keeps its defaults; fields after the ninth are passed
    // over.
    for (size_t i = 0; i < std::min(fields.size(), std::size(kReaders)); ++i)
        kReaders[i](item, fields[i]);
    return item;
}
