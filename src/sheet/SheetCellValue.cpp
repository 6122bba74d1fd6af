// A cell's value: texts, numbers, truth values, dates and currencies, and from one to the other.
#include "sheet/SheetCell.h"

#include "afxdisp.h"

#include <charconv>

namespace {

// What the user's locale puts into numbers.
struct Signs
{
    char decimal[8] = ".", thousand[8] = ",", currency[8] = "", negative[4] = "1", leadingZero[4] = "1";

    Signs()
    {
        Read(LOCALE_SDECIMAL, decimal);
        Read(LOCALE_STHOUSAND, thousand);
        Read(LOCALE_SCURRENCY, currency);
        Read(LOCALE_INEGNUMBER, negative);
        Read(LOCALE_ILZERO, leadingZero);
    }
    // The array's size comes from its type, so GetLocaleInfo is told the true limit of each
    // buffer.
    template <int size> static void Read(DWORD what, char (&text)[size])
    {
        GetLocaleInfo(LOCALE_USER_DEFAULT, what, text, size);
    }
};

void remove(CString& text, LPCSTR sign)
{
    if (*sign)
        text.Replace(sign, "");
}

// An unreadable text gives 0 and an invalid status. StringToTime asks for the status, while
// SetDataType takes the 0 as it is.
COleDateTime dateIn(LPCSTR text)
{
    COleDateTime date;
    if (!date.ParseDateTime(text)) {
        date.m_dt = 0;
        date.SetStatus(COleDateTime::invalid);
    }
    return date;
}

double wholeUnitsIn(LPCSTR text)
{
    // A CURRENCY counts ten-thousandths, and the integer division drops the fraction: "12.75" is
    // 127500 and gives 12.
    COleCurrency amount;
    return amount.ParseCurrency(text) ? static_cast<double>(amount.m_cur.int64 / 10000) : 0;
}

void takeApart(const COleDateTime& date, int* second, int* minute, int* hour, int* day, int* month, int* year)
{
    *second = date.GetSecond();
    *minute = date.GetMinute();
    *hour = date.GetHour();
    *day = date.GetDay();
    *month = date.GetMonth();
    *year = date.GetYear();
}

}

// --- texts ---
int CUGCell::SetText(LPCSTR text)
{
    m_value.text = text;
    m_value.type = ugdText;
    // An empty or null text counts as none, so that GetText answers null afterwards and not "".
    if (m_value.text.IsEmpty())
        return ClearProperty(ugpText);
    m_properties |= ugpText | ugpDataType;
    return 0;
}

int CUGCell::SetTextAs(short type, LPCSTR text)
{
    SetText(text);
    // What does not read as a number stays a text instead of losing its content: "abc" is kept,
    // "1234" is converted. An empty text goes on to SetDataType, which then only notes the type.
    const bool staysText = type == ugdText || (type == ugdNumber && *text && !IsNumber(text));
    return staysText ? 0 : SetDataType(type);
}

int CUGCell::AppendText(LPCSTR text)
{
    // A copy, because SetText overwrites what GetText points to. The result is a text even if the
    // cell held a number: 5 and "kg" make "5kg".
    const CString old = GetText();
    return m_properties & ugpText ? SetText(old + text) : 1;
}

LPCSTR CUGCell::GetText()
{
    if (!(m_properties & ugpText))
        return nullptr;
    // Only numbers are written on demand. The pointer leads into m_value.text and holds until that
    // changes.
    if (m_value.type != ugdNumber)
        return m_value.text;
    if (m_properties & ugpNumberDecimals)
        return m_value.text = NumberText(m_value.number, m_properties, m_looks.decimals);
    const DWORD plain = m_properties & ugpPlainNumber;
    // Painting asks again and again, so the last writing is kept. The plain flag belongs to it, as
    // one number has two writings, such as "1234" and "1,234".
    if (m_written.number != m_value.number || m_written.plain != plain)
        m_written = {NumberText(m_value.number, plain, 0), m_value.number, plain};
    return m_value.text = m_written.text;
}

int CUGCell::GetText(CString* text)
{
    // This also brings m_value.text up to date, which is copied below. Without a text the caller's
    // string stays untouched.
    const LPCSTR shown = GetText();
    if (!shown)
        return 1;
    *text = m_value.text;
    return 0;
}

int CUGCell::GetTextLength() { return m_properties & ugpText ? m_value.text.GetLength() : 0; }

// --- numbers ---
CString CUGCell::PlainNumber(CString text)
{
    char decimal[8] = ".";
    Signs::Read(LOCALE_SDECIMAL, decimal);
    // The shortcut needs a locale with a decimal point; elsewhere the point in "1.234" may
    // separate thousands.
    if (strcmp(decimal, ".") == 0 && strspn(text, "+-.0123456789") == static_cast<size_t>(text.GetLength()))
        return text; // as most are
    const Signs signs;
    // Thousands go before the decimal sign is replaced. Where they are marked by points, "1.234,5"
    // becomes "1234,5" and then "1234.5"; the other way round the new point would be removed too.
    remove(text, signs.thousand);
    remove(text, signs.currency);
    text.Replace(signs.decimal, ".");
    return text;
}

// And not "3,4", which would be 34.
bool CUGCell::IsNumber(LPCSTR text)
{
    const Signs signs;
    // Exactly three digits must follow each separator: "1,234" passes, "1,2345" does not. An empty
    // separator is skipped, as strstr would find it everywhere without moving on.
    for (LPCSTR at = text; *signs.thousand && (at = strstr(at, signs.thousand));) {
        at += strlen(signs.thousand);
        if (strspn(at, "0123456789") != 3)
            return false;
    }
    const CString plain = PlainNumber(text);
    char* end;
    ReadNumber(plain, &end);
    // Something must have been read, and only blanks may follow: "12 " is a number, "12 kg" and ""
    // are not.
    return end != plain && !end[strspn(end, " \t")];
}

int CUGCell::SetNumber(double number)
{
    // Replaces the whole value, so the old text goes too; GetText writes the new one when asked.
    m_value = {.number = number, .type = ugdNumber};
    m_properties |= ugpText | ugpDataType;
    return 0;
}

double CUGCell::GetNumber()
{
    if (!(m_properties & ugpText))
        return 0;
    // Dates and currencies keep a number beside their text. Texts and truth values are read from
    // the text.
    const bool isNumber = m_value.type == ugdNumber || m_value.type == ugdTime || m_value.type == ugdCurrency;
    return isNumber ? m_value.number : ReadNumber(PlainNumber(m_value.text));
}

int CUGCell::GetNumber(int* number) { return Give(number); }
int CUGCell::GetNumber(long* number) { return Give(number); }
int CUGCell::GetNumber(float* number) { return Give(number); }
int CUGCell::GetNumber(double* number) { return Give(number); }

int CUGCell::SetNumberDecimals(int count) { return Set(ugpNumberDecimals, m_looks.decimals, count); }
int CUGCell::GetNumberDecimals() { return Get(ugpNumberDecimals, m_looks.decimals); }

// Rounding may add a digit, and each three have a separator.
bool CUGCell::IsNumberWithin(int letters) const
{
    // A fraction without set decimals has a length that only writing it would tell, so the answer
    // is no.
    const bool isRounded = m_properties & ugpNumberDecimals;
    if (m_value.type != ugdNumber || (!isRounded && m_value.number != std::floor(m_value.number)))
        return false;
    if (isRounded && m_looks.decimals > 0)
        letters -= m_looks.decimals + 1;
    letters -= m_value.number < 0;
    double most = 1;
    // At most one letter in four is a separator: 9 letters leave 9 - 2 = 7 digits, as in
    // "1,234,567", and `most` becomes 10000000.
    for (int digits = letters - letters / 4; digits > 0; --digits)
        most *= 10;
    // The 1 allows for rounding up: 999.6 may be written as 1000, so it does not pass for three
    // digits, while 999 does.
    return std::abs(m_value.number) + 1 <= most;
}

// With as many decimals as are set, or with all that the number has.
CString CUGCell::NumberText(double number, DWORD properties, int decimals)
{
    const bool isRounded = properties & ugpNumberDecimals;
    const bool isShort = number >= 0 && number < 1000 && number == std::floor(number) && !(isRounded && decimals > 0);
    if (isShort) { // the same in every format; most cells paint such a one
        // Below 1000 there are at most three digits, and the fourth place stays the closing zero.
        char digits[4] {};
        std::to_chars(digits, digits + 3, static_cast<int>(number));
        return digits;
    }
    CString text;
    text.Format("%.*f", isRounded ? std::max(decimals, 0) : 20, number ? number : 0.0); // no "-0"
    // Twenty decimals guarantee a point, so only zeros behind it are cut at the right: 1200 ends
    // as "1200." and not as "12". A rounded number may have no point and must keep its zeros.
    if (!isRounded) {
        text.TrimRight('0');
        text.TrimLeft('0');
    }
    text.TrimRight('.');
    // Too small a number loses everything to the trimming: 1e-30 is written as zeros alone.
    if (text.IsEmpty() || text == "-")
        text = "0";
    // Plain numbers keep the point and get no separators, whatever the locale.
    if (properties & ugpPlainNumber)
        return text;

    Signs signs;
    const int point = text.Find('.');
    // As many decimals as the text has, so that nothing is rounded again: "1234.56" has its point
    // at 4, and 7 - 4 - 1 = 2.
    const NUMBERFMT format {.NumDigits = static_cast<UINT>(point < 0 ? 0 : text.GetLength() - point - 1),
                            .LeadingZero = static_cast<UINT>(atoi(signs.leadingZero)),
                            .Grouping = 3,
                            .lpDecimalSep = signs.decimal,
                            .lpThousandSep = signs.thousand,
                            .NegativeOrder = static_cast<UINT>(atoi(signs.negative))};
    char shown[256];
    if (GetNumberFormat(LOCALE_USER_DEFAULT, 0, text, &format, shown, sizeof shown))
        return shown;
    // Reached when the formatting fails, for example because a huge number with its separators
    // exceeds the buffer. It then goes without separators.
    text.Replace(".", signs.decimal);
    return text;
}

int CUGCell::StringToNumber(CString* text, double* number)
{
    *number = ReadNumber(PlainNumber(*text));
    // Success is reported for every text; IsNumber tells whether it is a number.
    return 0;
}

// --- truth values ---
int CUGCell::SetBool(int on)
{
    // Written as digits, so that GetNumber and GetBool can read the value back from the text.
    m_value.text = on ? "1" : "0";
    m_value.type = ugdBool;
    m_properties |= ugpText | ugpDataType;
    return 0;
}

int CUGCell::GetBool() { return GetNumber() > 0 || m_value.text[0] == 'T' || m_value.text[0] == 't'; }

int CUGCell::StringToBool(CString* text, int* on)
{
    // Only the first letter counts, and all but these three mean true, even an empty text.
    const char first = (*text)[0];
    *on = first != '0' && first != 'F' && first != 'f';
    return 0;
}

// --- dates ---
int CUGCell::SetTime(int second, int minute, int hour, int day, int month, int year)
{
    const COleDateTime date(year, month, day, hour, minute, second);
    // Impossible parts, such as 31 February, leave an empty text and 0, yet the cell is still a
    // date and has its text property set.
    const bool isValid = date.GetStatus() == COleDateTime::valid;
    m_value = {isValid ? date.Format() : "", isValid ? date.m_dt : 0, ugdTime};
    m_properties |= ugpText | ugpDataType;
    return 0;
}

int CUGCell::GetTime(int* second, int* minute, int* hour, int* day, int* month, int* year)
{
    // A date is read from its number, any other value from its text. If that is unreadable the
    // answer is still 0, and the parts are COleDateTime::error.
    const COleDateTime date = GetDataType() == ugdTime ? COleDateTime(m_value.number) : dateIn(m_value.text);
    takeApart(date, second, minute, hour, day, month, year);
    return 0;
}

int CUGCell::StringToTime(CString* text, int* second, int* minute, int* hour, int* day, int* month, int* year)
{
    const COleDateTime date = dateIn(*text);
    // Here a failure is reported, and the caller's parts stay as they were.
    if (date.GetStatus() != COleDateTime::valid)
        return 1;
    takeApart(date, second, minute, hour, day, month, year);
    return 0;
}

// --- from one to the other ---
short CUGCell::GetDataType() { return Get<short>(ugpDataType, m_value.type, ugdText); }

int CUGCell::SetDataType(short type)
{
    // Converting a number to a number would read it back from its shown text and lose what the set
    // decimals hide: 1.239 shown as "1.24" would become 1.24.
    if (m_properties & ugpDataType && type == m_value.type)
        return 0;
    // The shown text is what gets converted. A cell without one only changes its type.
    if (const LPCSTR text = GetText()) {
        if (type == ugdNumber)
            return SetNumber(ReadNumber(PlainNumber(text)));
        // Dates and currencies keep their text and gain a number from it, 0 if it is unreadable. A
        // number that becomes a currency keeps its value and is rewritten with two decimals, 3.5
        // as "3.50".
        if (type == ugdTime)
            m_value.number = dateIn(text).m_dt;
        else if (type == ugdCurrency && m_value.type == ugdNumber)
            m_value.text.Format("%.2f", m_value.number);
        else if (type == ugdCurrency)
            m_value.number = wholeUnitsIn(text);
    }
    return Set(ugpDataType, m_value.type, type);
}
