// Automation: driving another program's objects, and values as they travel there: dates, money and variants.
#pragma once

#include "afx.h"
#include "oaidl.h"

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

// What an object itself refused, in its own words. No kind of COleException: callers catch the two apart.
class COleDispatchException : public CException
{
    DECLARE_DYNAMIC(COleDispatchException)
public:
    COleDispatchException(LPCSTR description, UINT helpContext, WORD code)
        : m_wCode(code), m_strDescription(description), m_dwHelpContext(helpContext)
    {
    }
    BOOL GetErrorMessage(LPSTR text, UINT size, UINT* helpContext = nullptr) override;

    WORD m_wCode; // the program's own number
    CString m_strDescription;
    DWORD m_dwHelpContext;
};

// --- dates: days since 1899-12-30, the time of day as their fraction ---

class COleDateTimeSpan
{
public:
    enum DateTimeSpanStatus { valid = 0, invalid = 1, null = 2 };
    COleDateTimeSpan(double days = 0) : m_span(days) {}
    COleDateTimeSpan(LONG days, int hours, int minutes, int seconds)
        : m_span(days + hours / 24.0 + minutes / 1440.0 + seconds / 86400.0)
    {
    }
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

// --- money: an amount exact to its ten-thousandths ---
class COleCurrency
{
public:
    enum CurrencyStatus { valid = 0, invalid = 1, null = 2 };
    COleCurrency() : m_cur {} {}
    COleCurrency(CY amount) : m_cur(amount) {}
    COleCurrency(LONG units, LONG tenThousandths) { SetCurrency(units, tenThousandths); }
    void SetCurrency(LONG units, LONG tenThousandths);
    CurrencyStatus GetStatus() const { return m_status; }
    void SetStatus(CurrencyStatus status) { m_status = status; }

    // As the user's locale writes amounts: "￥1,234.50", "-1234.5", "(12)". Else FALSE, and the amount is invalid.
    BOOL ParseCurrency(LPCSTR, DWORD flags = 0, LCID = LOCALE_USER_DEFAULT);
    CString Format(DWORD flags = 0, LCID = LOCALE_USER_DEFAULT) const; // "1234.5"
    operator CY() const { return m_cur; }
    bool operator==(const COleCurrency& other) const
    {
        return m_status == other.m_status && m_cur.int64 == other.m_cur.int64;
    }

    CY m_cur; // m_cur.int64 / 10000 are the whole units
    CurrencyStatus m_status = valid;
};

// --- a value of any kind, which it owns ---
class COleVariant : public tagVARIANT
{
public:
    COleVariant() { VariantInit(this); }
    COleVariant(const VARIANT& other) : COleVariant() { VariantCopy(this, &other); }
    COleVariant(const COleVariant& other) : COleVariant(static_cast<const VARIANT&>(other)) {}
    COleVariant(COleVariant&& other) noexcept : tagVARIANT(other) { VariantInit(&other); }
    COleVariant(LPCSTR text, VARTYPE = VT_BSTR);
    COleVariant(const CString& text);
    COleVariant(SHORT, VARTYPE = VT_I2); // VT_BOOL: a switch
    COleVariant(LONG, VARTYPE = VT_I4);  // VT_BOOL, or VT_ERROR for a status
    COleVariant(long number, VARTYPE type = VT_I4) : COleVariant(static_cast<LONG>(number), type) {}
    COleVariant(FLOAT);
    COleVariant(double);
    COleVariant(const COleCurrency&);
    COleVariant(const COleDateTime&);
    COleVariant(const CByteArray&);
    ~COleVariant() { VariantClear(this); }

    COleVariant& operator=(COleVariant other) // and so of everything above
    {
        std::swap(static_cast<VARIANT&>(*this), static_cast<VARIANT&>(other));
        return *this;
    }
    void Clear() { VariantClear(this); }
    void ChangeType(VARTYPE, const VARIANT* from = nullptr); // throws a COleException when that makes no sense
    bool operator==(const VARIANT&) const;                   // the same type and value
    bool operator!=(const VARIANT& other) const { return !(*this == other); }
    operator LPVARIANT() { return this; }
    operator LPCVARIANT() const { return this; }
};

// --- types of arguments; a member's are written behind each other: VTS_BSTR VTS_I4 ---
#define VTS_NONE ""
#define VTS_I2 "\x02"
#define VTS_I4 "\x03"
#define VTS_R4 "\x04"
#define VTS_R8 "\x05"
#define VTS_CY "\x06" // const CY*
#define VTS_DATE "\x07"
#define VTS_DISPATCH "\x09"
#define VTS_SCODE "\x0A"
#define VTS_BOOL "\x0B"
#define VTS_VARIANT "\x0C"   // const VARIANT*
#define VTS_BSTR "\x0E"      // LPCSTR
#define VTS_PBOOL "\x4B"     // VARIANT_BOOL*, which the object may change
#define VTS_PVARIANT "\x4C"  // VARIANT*, the same
#define VTS_PI4 "\x43"       // LONG*, the same
#define VTS_PDISPATCH "\x49" // IDispatch**, the same

// The client's side of another program's object. Classes for one kind of object derive from it and give its members
// their names. Whatever fails throws: a COleDispatchException when the object refused, else a COleException.
class COleDispatchDriver
{
public:
    COleDispatchDriver() = default;
    COleDispatchDriver(LPDISPATCH object, BOOL autoRelease = TRUE) : m_lpDispatch(object), m_bAutoRelease(autoRelease)
    {
    }
    COleDispatchDriver(const COleDispatchDriver&); // both use the object
    COleDispatchDriver(COleDispatchDriver&&) noexcept;
    ~COleDispatchDriver();
    COleDispatchDriver& operator=(COleDispatchDriver);

    // Starts the program: "Excel.Application", or its class as "{...}". FALSE when it is not installed or does not
    // come up; the exception then tells why.
    BOOL CreateDispatch(LPCSTR program, COleException* = nullptr);
    BOOL CreateDispatch(REFCLSID, COleException* = nullptr);
    void AttachDispatch(LPDISPATCH, BOOL autoRelease = TRUE); // takes the caller's use over
    LPDISPATCH DetachDispatch();                              // gives it back
    void ReleaseDispatch();
    operator LPDISPATCH() const { return m_lpDispatch; }

    // Results: VT_BSTR a CString, VT_BOOL a BOOL, VT_DISPATCH an LPDISPATCH, VT_VARIANT a VARIANT, the caller's all.
    void InvokeHelper(DISPID, WORD how, VARTYPE result, void* toResult, const BYTE* types, ...);
    void SetProperty(DISPID, VARTYPE, ...);
    void GetProperty(DISPID, VARTYPE, void* toResult) const;

    LPDISPATCH m_lpDispatch = nullptr;
    BOOL m_bAutoRelease = TRUE;

private:
    void Invoke(DISPID, WORD how, VARTYPE result, void* toResult, VARIANT* arguments, UINT count) const;
};

// --- events of a control that CWnd::CreateControl made: its object handles them by number ---
//
//     BEGIN_EVENTSINK_MAP(CViewer, CWnd)
//         ON_EVENT_RANGE(CViewer, 1, 100, 263, OnClosing, VTS_BOOL VTS_PBOOL)
//     END_EVENTSINK_MAP()
//
// for a handler void OnClosing(UINT id, BOOL isChild, BOOL* cancel), where `id` is the control's.
class CCmdTarget;
struct AFX_EVENTSINKMAP_ENTRY
{
    DISPID event;
    UINT first, last;                                                    // ids of controls
    UINT count;                                                          // of arguments
    void (*call)(CCmdTarget*, UINT id, VARIANT* lastArgument) = nullptr; // none ends the map
};

struct AFX_EVENTSINKMAP
{
    const AFX_EVENTSINKMAP* (*base)();
    const AFX_EVENTSINKMAP_ENTRY* entries;
};

#define DECLARE_EVENTSINK_MAP() \
protected: \
    static const AFX_EVENTSINKMAP* GetThisEventSinkMap(); \
    const AFX_EVENTSINKMAP* GetEventSinkMap() const override;

#define BEGIN_EVENTSINK_MAP(theClass, baseClass) \
    const AFX_EVENTSINKMAP* theClass::GetEventSinkMap() const { return GetThisEventSinkMap(); } \
    const AFX_EVENTSINKMAP* theClass::GetThisEventSinkMap() \
    { \
        typedef baseClass TheBaseClass; \
        static const AFX_EVENTSINKMAP_ENTRY entries[] = {
// clang-format off
#define ON_EVENT_RANGE(theClass, first, last, event, handler, types) \
            AfxEvent<&theClass::handler>::Entry(event, first, last),
#define END_EVENTSINK_MAP() \
            {}}; \
        static const AFX_EVENTSINKMAP map = {&TheBaseClass::GetThisEventSinkMap, entries}; \
        return &map; \
    }
// clang-format on

// What an event brings, as the handler takes it.
template <class T> struct AfxEventArgument;
template <> struct AfxEventArgument<BOOL>
{
    const VARIANT& from;
    operator BOOL() const { return from.boolVal != VARIANT_FALSE; }
};
template <> struct AfxEventArgument<BOOL*> // a switch is narrower where it comes from
{
    const VARIANT& from;
    BOOL value = *from.pboolVal != VARIANT_FALSE;
    operator BOOL*() { return &value; }
    ~AfxEventArgument() { *from.pboolVal = value ? VARIANT_TRUE : VARIANT_FALSE; }
};
template <> struct AfxEventArgument<VARIANT*>
{
    const VARIANT& from;
    operator VARIANT*() const { return from.pvarVal; }
};
template <> struct AfxEventArgument<IDispatch*>
{
    const VARIANT& from;
    operator IDispatch*() const { return from.pdispVal; }
};
template <> struct AfxEventArgument<IDispatch**>
{
    const VARIANT& from;
    operator IDispatch**() const { return from.ppdispVal; }
};

template <auto handler> struct AfxEvent;
template <class Class, class... Arguments, void (Class::*handler)(UINT id, Arguments...)> struct AfxEvent<handler>
{
    static constexpr UINT kCount = sizeof...(Arguments);
    static void Call(CCmdTarget* target, UINT id, VARIANT* last)
    {
        [&]<size_t... i>(std::index_sequence<i...>)
        {
            (static_cast<Class*>(target)->*handler)(id, AfxEventArgument<Arguments> {last[kCount - 1 - i]}...);
        }
        (std::index_sequence_for<Arguments...>());
    }
    static AFX_EVENTSINKMAP_ENTRY Entry(DISPID event, UINT first, UINT last)
    {
        return {event, first, last, kCount, &Call};
    }
};
