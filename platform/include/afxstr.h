// CString: a text whose copies share one buffer until one of them changes. Lengths and positions count bytes;
// searching, comparing without case and changing case go by character, never inside a double-byte one.
#pragma once

#include "windows.h"

#include <string>

// The object is one pointer to the bytes, with their Data header directly in front of them. So it
// converts to LPCSTR at no cost, and the length is known without counting.
class CString
{
public:
    CString() : m_pchData(Nothing()) {}
    CString(const CString& other) : m_pchData(Share(other.m_pchData)) {}
    // Takes the buffer together with its reference, so no count changes. The source must get the
    // empty text, or both destructors would release the same buffer.
    CString(CString&& other) noexcept : m_pchData(other.m_pchData) { other.m_pchData = Nothing(); }
    CString(LPCSTR); // null gives the empty text; a resource number loads its string
    CString(LPCSTR, int bytes);
    CString(char, int repeat = 1);
    explicit CString(LPCWSTR);
    ~CString() { Release(m_pchData); }

    CString& operator=(const CString&);
    CString& operator=(CString&&) noexcept;
    CString& operator=(LPCSTR);
    CString& operator=(char);

    operator LPCSTR() const { return m_pchData; }
    int GetLength() const { return Header(m_pchData)->length; }
    BOOL IsEmpty() const { return GetLength() == 0; }
    void Empty();
    // The position is not checked against the length, here or in operator[].
    char GetAt(int i) const { return m_pchData[i]; }
    char operator[](int i) const { return m_pchData[i]; }
    void SetAt(int i, char);

    CString& operator+=(const CString&);
    CString& operator+=(LPCSTR);
    CString& operator+=(char);

    // strcmp stops at the first zero byte, so whatever a text holds behind an embedded zero does
    // not count, although GetLength() includes it.
    int Compare(LPCSTR other) const { return strcmp(m_pchData, other); }
    int CompareNoCase(LPCSTR) const;
    int Collate(LPCSTR other) const { return Compare(other); }

    CString Mid(int first) const;
    CString Mid(int first, int count) const;
    CString Left(int count) const;
    CString Right(int count) const;
    CString SpanIncluding(LPCSTR set) const;
    CString SpanExcluding(LPCSTR set) const;

    int Find(char) const;
    int Find(LPCSTR) const;
    int Find(char, int start) const;
    int Find(LPCSTR, int start) const;
    int ReverseFind(char) const;
    int FindOneOf(LPCSTR set) const;

    void MakeUpper();
    void MakeLower();
    void MakeReverse();
    void TrimLeft();
    void TrimRight();
    void TrimLeft(char);
    void TrimRight(char);
    void TrimLeft(LPCSTR set);
    void TrimRight(LPCSTR set);
    int Replace(char, char);
    int Replace(LPCSTR, LPCSTR);
    int Remove(char);
    int Insert(int at, char);
    int Insert(int at, LPCSTR);
    int Delete(int at, int count = 1);

    // The attribute counts the hidden this as argument 1, so the format is 2 and the values begin
    // at 3; the compiler then checks them against each other.
    void Format(LPCSTR format, ...) __attribute__((format(printf, 2, 3)));
    void Format(UINT resource, ...);
    void FormatV(LPCSTR format, va_list);
    BOOL LoadString(UINT id);

    LPSTR GetBuffer(int bytes); // room for that many and a zero; call ReleaseBuffer after writing
    LPSTR GetBufferSetLength(int bytes);
    void ReleaseBuffer(int bytes = -1);
    LPSTR LockBuffer();
    void UnlockBuffer();
    BSTR AllocSysString() const;

private:
    struct Data
    {
        LONG references; // -1: the empty text, shared by all; -2: locked
        int length, capacity;
    };
    // Steps back by one Data from the first byte. Valid just for a pointer to the start of a
    // buffer made with such a header; for another pointer it would read foreign memory as length
    // and count.
    static Data* Header(LPSTR text) { return reinterpret_cast<Data*>(text) - 1; }
    static LPSTR Nothing();
    static LPSTR Allocate(int length);
    static LPSTR Share(LPSTR);
    static void Release(LPSTR);
    void Own(int capacity);
    void Assign(LPCSTR, int length);
    void Append(LPCSTR, int length);
    int Span(LPCSTR set, bool included) const;
    int Place(const void* found) const;

    // Points at Nothing() rather than null when the text is empty, so Header() and strcmp can use
    // it without a test.
    LPSTR m_pchData;
};

CString operator+(const CString&, const CString&);
CString operator+(const CString&, LPCSTR);
CString operator+(LPCSTR, const CString&);
CString operator+(const CString&, char);
CString operator+(char, const CString&);

// The overloads for LPCSTR compare contents without first building a CString from the plain text.
// The order below is that of strcmp, by byte value: "B" comes before "a".
inline bool operator==(const CString& a, const CString& b) { return a.Compare(b) == 0; }
inline bool operator==(const CString& a, LPCSTR b) { return a.Compare(b) == 0; }
inline bool operator==(LPCSTR a, const CString& b) { return b.Compare(a) == 0; }
inline bool operator!=(const CString& a, const CString& b) { return a.Compare(b) != 0; }
inline bool operator!=(const CString& a, LPCSTR b) { return a.Compare(b) != 0; }
inline bool operator!=(LPCSTR a, const CString& b) { return b.Compare(a) != 0; }
inline bool operator<(const CString& a, const CString& b) { return a.Compare(b) < 0; }
inline bool operator>(const CString& a, const CString& b) { return a.Compare(b) > 0; }
inline bool operator<=(const CString& a, const CString& b) { return a.Compare(b) <= 0; }
inline bool operator>=(const CString& a, const CString& b) { return a.Compare(b) >= 0; }
