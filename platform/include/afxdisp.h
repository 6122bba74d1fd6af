// Dates as automation knows them: days since 1899-12-30, the time of day as their fraction.
#pragma once

#include "afx.h"

typedef double DATE;

class COleException : public CException
{
    DECLARE_DYNAMIC(COleException)
public:
    explicit COleException(SCODE code = 0) : m_sc(code) {}
    BOOL GetErrorMessage(LPSTR text, UINT size, UINT* helpContext = nullptr) override;

    SCODE m_sc;
};
[[noreturn]] void AfxThrowOleException(SCODE);
constexpr SCODE CLIPBRD_E_CANT_OPEN = static_cast<SCODE>(0x800401D0);

class COleDateTimeSpan
{
public:
    enum DateTimeSpanStatus { valid = 0, invalid = 1, null = 2 };
    COleDateTimeSpan(double days = 0) : m_span(days) {}
    COleDateTimeSpan(LONG days, int hours, int minutes, int seconds)
        : m_span(days + hours / 24.0 + minutes / 1440.0 + seconds / 86400.0) {}
    double GetTotalDays() const { return m_span; }
    double GetTotalHours() const { return m_span * 24; }
    double GetTotalMinutes() const { return m_span * 1440; }
    double GetTotalSeconds() const { return m_span * 86400; }
    LONG GetDays() const;
    int GetHours() const;
    int GetMinutes() const;
    int GetSeconds() const;
    DateTimeSpanStatus GetStatus() const { return m_status; }
    auto operator<=>(const COleDateTimeSpan& other) const { return m_span <=> other.m_span; }
    bool operator==(const COleDateTimeSpan& other) const { return m_span == other.m_span; }

    double m_span = 0;
    DateTimeSpanStatus m_status = valid;
};

constexpr DWORD VAR_TIMEVALUEONLY = 1, VAR_DATEVALUEONLY = 2;

class COleDateTime
{
public:
    enum DateTimeStatus { valid = 0, invalid = 1, null = 2 };
    COleDateTime() = default;
    COleDateTime(DATE date) : m_dt(date) {}
    COleDateTime(time_t);
    COleDateTime(const SYSTEMTIME&);
    COleDateTime(int year, int month, int day, int hour, int minute, int second)
    {
        SetDateTime(year, month, day, hour, minute, second);
    }
    static COleDateTime GetCurrentTime();

    DateTimeStatus GetStatus() const { return m_status; }
    void SetStatus(DateTimeStatus status) { m_status = status; }
    BOOL GetAsSystemTime(SYSTEMTIME&) const;
    int GetYear() const { return Part(&SYSTEMTIME::wYear); }
    int GetMonth() const { return Part(&SYSTEMTIME::wMonth); }
    int GetDay() const { return Part(&SYSTEMTIME::wDay); }
    int GetHour() const { return Part(&SYSTEMTIME::wHour); }
    int GetMinute() const { return Part(&SYSTEMTIME::wMinute); }
    int GetSecond() const { return Part(&SYSTEMTIME::wSecond); }
    int GetDayOfWeek() const { return Part(&SYSTEMTIME::wDayOfWeek) + 1; }
    int GetDayOfYear() const;
    int SetDateTime(int year, int month, int day, int hour, int minute, int second); // 0 when such a time exists
    int SetDate(int year, int month, int day) { return SetDateTime(year, month, day, 0, 0, 0); }
    int SetTime(int hour, int minute, int second) { return SetDateTime(1899, 12, 30, hour, minute, second); }
    BOOL ParseDateTime(LPCSTR, DWORD flags = 0, LCID = 0);
    CString Format(DWORD flags = 0, LCID = 0) const;
    CString Format(LPCSTR) const;
    operator DATE() const { return m_dt; }
    COleDateTime operator+(const COleDateTimeSpan& span) const;
    COleDateTime operator-(const COleDateTimeSpan& span) const;
    COleDateTimeSpan operator-(const COleDateTime& from) const;
    const COleDateTime& operator+=(const COleDateTimeSpan& span) { return *this = *this + span; }
    const COleDateTime& operator-=(const COleDateTimeSpan& span) { return *this = *this - span; }
    bool operator==(const COleDateTime& other) const { return m_status == other.m_status && m_dt == other.m_dt; }
    bool operator!=(const COleDateTime& other) const { return !(*this == other); }
    bool operator<(const COleDateTime& other) const;
    bool operator>(const COleDateTime& other) const { return other < *this; }
    bool operator<=(const COleDateTime& other) const { return !(other < *this); }
    bool operator>=(const COleDateTime& other) const { return !(*this < other); }

    DATE m_dt = 0;
    DateTimeStatus m_status = valid;

private:
    int Part(WORD SYSTEMTIME::*) const; // -1 unless valid
};
