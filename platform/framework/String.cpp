/*
 * Implements a string whose pointer leads straight to the characters, with a header of reference
 * count, length and capacity just before them. Copies share a buffer until one of them is changed:
 * changes go through Own, Assign or Append, which first see to a buffer that belongs to this text
 * alone. Share and Release keep the count, with special values for the common empty text and for
 * locked buffers. Lengths and positions are bytes, though searching and trimming step over whole
 * multibyte characters.
 */
#include "afxwin.h"

#include "kernel/Characters.h"
#include "kernel/Text.h"

using kernel::CharacterLength;

namespace {

// Reference counts with a meaning of their own: kShared marks the common empty text, which is
// neither counted nor freed, and kLocked a buffer that Share must copy.
constexpr LONG kShared = -1, kLocked = -2;

const unsigned char* bytes(LPCSTR text) { return reinterpret_cast<const unsigned char*>(text); }

int clamped(size_t length)
{
    // The margin lets Allocate add the header and round up without overflowing an int.
    if (length > INT_MAX - 64)
        AfxThrowMemoryException();
    return static_cast<int>(length);
}

}

// --- the buffer ---

LPSTR CString::Nothing()
{
    static struct
    {
        Data header;
        char text;
    } empty {{kShared, 0, 0}, 0};
    return &empty.text;
}

LPSTR CString::Allocate(int length)
{
    if (!length)
        return Nothing();
    // Memory comes in steps of 16 bytes, of which the first 8 are not ours.
    const int needed = static_cast<int>(sizeof(Data)) + length + 1;
    // With a 12-byte header, 12 characters need 25 bytes. (25 + 7) / 16 * 16 + 8 makes a block of
    // 40 and a capacity of 27; with the 8 bytes in front that is 48, a multiple of 16.
    const int capacity = (needed + 7) / 16 * 16 + 8 - static_cast<int>(sizeof(Data)) - 1;
    auto* const data = static_cast<Data*>(malloc(sizeof(Data) + capacity + 1));
    if (!data)
        AfxThrowMemoryException();
    *data = {1, length, capacity};
    const LPSTR text = reinterpret_cast<LPSTR>(data + 1);
    text[length] = 0;
    return text;
}

LPSTR CString::Share(LPSTR text)
{
    Data* const data = Header(text);
    // Whoever locked the buffer may write to it at any time, so a second text gets a copy.
    if (data->references == kLocked) {
        const LPSTR copy = Allocate(data->length);
        memcpy(copy, text, data->length);
        return copy;
    }
    if (data->references != kShared)
        InterlockedIncrement(&data->references);
    return text;
}

void CString::Release(LPSTR text)
{
    Data* const data = Header(text);
    // A locked buffer has a single owner: its count drops from -2 to -3, and it is freed like one
    // that reaches 0.
    if (data->references != kShared && InterlockedDecrement(&data->references) <= 0)
        free(data);
}

// Makes the buffer this text's own, with that much room; what it holds stays.
void CString::Own(int capacity)
{
    Data* const data = Header(m_pchData);
    if ((data->references == 1 || data->references == kLocked) && data->capacity >= capacity)
        return;
    // At least 1, because Allocate(0) returns the common empty text, which must not be written to.
    const LPSTR copy = Allocate(std::max({capacity, data->length, 1}));
    memcpy(copy, m_pchData, data->length + 1);
    // Allocate has noted the requested room as the length.
    Header(copy)->length = data->length;
    Release(std::exchange(m_pchData, copy));
}

void CString::Assign(LPCSTR text, int length)
{
    Data* const data = Header(m_pchData);
    if (data->references != 1 || data->capacity < length) {
        const LPSTR copy = Allocate(length);
        memcpy(copy, text, length); // the text may stand in the old buffer
        Release(std::exchange(m_pchData, copy));
        return;
    }
    // The text may overlap the buffer: TrimRight passes the buffer itself.
    memmove(m_pchData, text, length);
    m_pchData[length] = 0;
    data->length = length;
}

void CString::Append(LPCSTR text, int length)
{
    if (!length)
        return;
    const int old = GetLength(), whole = clamped(static_cast<size_t>(old) + length);
    Data* const data = Header(m_pchData);
    if (data->references != 1 || data->capacity < whole) {
        // Half the old length is added as spare room, so that repeated appends seldom copy: 100
        // characters plus 10 ask for room for 160. The first append to an empty text asks only for
        // what it needs.
        const LPSTR longer = Allocate(old ? clamped(static_cast<size_t>(whole) + old / 2) : whole);
        memcpy(longer, m_pchData, old);
        // As in s += s, the text may stand in the old buffer, which is therefore released only
        // after this copy.
        memcpy(longer + old, text, length);
        Release(std::exchange(m_pchData, longer));
    } else {
        memmove(m_pchData + old, text, length);
    }
    m_pchData[whole] = 0;
    // This also corrects the length that Allocate set to include the spare room.
    Header(m_pchData)->length = whole;
}

// --- making and setting ---

CString::CString(LPCSTR text) : m_pchData(Nothing())
{
    // A pointer that is really a small integer is the number of a string resource. Null leaves the
    // text empty.
    if (text && IS_INTRESOURCE(text))
        LoadString(LOWORD(text));
    else if (text)
        Assign(text, clamped(strlen(text)));
}

CString::CString(LPCSTR text, int length) : m_pchData(Nothing())
{
    // The length is taken on trust, so that many bytes must be readable at text.
    if (length > 0)
        Assign(text, length);
}

CString::CString(char c, int repeat) : m_pchData(Allocate(std::max(0, repeat))) { memset(m_pchData, c, GetLength()); }

CString::CString(LPCWSTR text) : m_pchData(Nothing())
{
    if (text) {
        const std::string narrow = kernel::Narrow(text);
        Assign(narrow.data(), clamped(narrow.size()));
    }
}

CString& CString::operator=(const CString& other)
{
    // Equal pointers mean the same buffer, so there is nothing to count or copy.
    if (m_pchData == other.m_pchData)
        return *this;
    if (Header(m_pchData)->references == kLocked)
        Assign(other, other.GetLength());
    else
        Release(std::exchange(m_pchData, Share(other.m_pchData)));
    return *this;
}

CString& CString::operator=(CString&& other) noexcept
{
    // The other text is left holding the old content, not an empty text.
    std::swap(m_pchData, other.m_pchData);
    return *this;
}

CString& CString::operator=(LPCSTR text)
{
    Assign(text ? text : "", text ? clamped(strlen(text)) : 0);
    return *this;
}

CString& CString::operator=(char c)
{
    Assign(&c, 1);
    return *this;
}

void CString::Empty()
{
    if (GetLength())
        Release(std::exchange(m_pchData, Nothing()));
}

void CString::SetAt(int i, char c)
{
    // Texts that share the buffer must not see the change. The index is not checked and must lie
    // within the text.
    Own(GetLength());
    m_pchData[i] = c;
}

CString& CString::operator+=(const CString& other)
{
    Append(other, other.GetLength());
    return *this;
}
CString& CString::operator+=(LPCSTR text)
{
    if (text)
        Append(text, clamped(strlen(text)));
    return *this;
}
CString& CString::operator+=(char c)
{
    Append(&c, 1);
    return *this;
}

CString operator+(const CString& a, const CString& b)
{
    CString sum;
    // Reserves the full length so that both appends fit without a new buffer. ReleaseBuffer(0)
    // then sets the length back to 0 but keeps the room.
    sum.GetBuffer(clamped(static_cast<size_t>(a.GetLength()) + b.GetLength()));
    sum.ReleaseBuffer(0);
    sum += a;
    sum += b;
    return sum;
}
CString operator+(const CString& a, LPCSTR b) { return a + CString(b); }
CString operator+(LPCSTR a, const CString& b) { return CString(a) + b; }
CString operator+(const CString& a, char b) { return a + CString(b); }
CString operator+(char a, const CString& b) { return CString(a) + b; }

// --- parts ---

int CString::CompareNoCase(LPCSTR other) const { return kernel::CompareNoCase(m_pchData, other ? other : ""); }

CString CString::Mid(int first) const { return Mid(first, GetLength()); }

CString CString::Mid(int first, int count) const
{
    // Out-of-range values are cut to fit: of "abcde", Mid(2, 10) gives "cde" and Mid(7, 1) an
    // empty text.
    first = std::clamp(first, 0, GetLength());
    count = std::clamp(count, 0, GetLength() - first);
    return count == GetLength() ? *this : CString(m_pchData + first, count);
}

CString CString::Left(int count) const { return Mid(0, count); }

CString CString::Right(int count) const
{
    count = std::clamp(count, 0, GetLength());
    return Mid(GetLength() - count, count);
}

// Where the first character stands that is in the set, or the first that is not; the end when there is none.
int CString::Span(LPCSTR set, bool included) const
{
    const char* p = m_pchData;
    // Stepping by whole characters keeps the second byte of a double-byte character from being
    // taken for a listed one.
    while (*p && (_mbschr(bytes(set), kernel::CharacterAt(p)) != nullptr) == included)
        p += CharacterLength(p);
    return static_cast<int>(p - m_pchData);
}

CString CString::SpanIncluding(LPCSTR set) const { return Left(Span(set, true)); }
CString CString::SpanExcluding(LPCSTR set) const { return Left(Span(set, false)); }

// --- searching ---

int CString::Place(const void* found) const
{
    return found ? static_cast<int>(static_cast<LPCSTR>(found) - m_pchData) : -1;
}

int CString::Find(char c) const { return Find(c, 0); }
int CString::Find(LPCSTR part) const { return Find(part, 0); }

int CString::Find(char c, int start) const
{
    // The start must be the first byte of a character, or the search would read pairs of bytes out
    // of step.
    return start < 0 || start >= GetLength() ? -1 : Place(_mbschr(bytes(m_pchData) + start, static_cast<BYTE>(c)));
}

int CString::Find(LPCSTR part, int start) const
{
    // Unlike the search for a character, this one may start right at the end, where an empty part
    // is still found.
    return start < 0 || start > GetLength() ? -1 : Place(_mbsstr(bytes(m_pchData) + start, bytes(part)));
}

int CString::ReverseFind(char c) const { return Place(_mbsrchr(bytes(m_pchData), static_cast<BYTE>(c))); }

int CString::FindOneOf(LPCSTR set) const
{
    const int at = Span(set, false);
    // Span returns the length when nothing was found.
    return at < GetLength() ? at : -1;
}

// --- changing ---

void CString::MakeUpper()
{
    // _strupr writes in place, so a shared buffer has to be copied first.
    Own(GetLength());
    _strupr(m_pchData);
}
void CString::MakeLower()
{
    Own(GetLength());
    _strlwr(m_pchData);
}
void CString::MakeReverse()
{
    Own(GetLength());
    _strrev(m_pchData);
}

void CString::TrimLeft() { TrimLeft(" \t\n\v\f\r"); }
void CString::TrimRight() { TrimRight(" \t\n\v\f\r"); }
void CString::TrimLeft(char c) { TrimLeft(CString(c)); }
void CString::TrimRight(char c) { TrimRight(CString(c)); }
void CString::TrimLeft(LPCSTR set) { Delete(0, Span(set, true)); }

void CString::TrimRight(LPCSTR set)
{
    // Scans forward because a trailing byte seen from behind does not tell whether it is half of a
    // character. The end of the last unlisted character is kept: "ab c" with two blanks behind it
    // gives 4.
    int kept = 0;
    for (const char* p = m_pchData; *p;) {
        const bool listed = _mbschr(bytes(set), kernel::CharacterAt(p)) != nullptr;
        p += CharacterLength(p);
        if (!listed)
            kept = Place(p);
    }
    if (kept < GetLength())
        Assign(m_pchData, kept);
}

int CString::Replace(char from, char to)
{
    int count = 0;
    if (from == to)
        return 0;
    for (int at = 0; (at = Find(from, at)) >= 0; ++at, ++count)
        SetAt(at, to);
    return count;
}

int CString::Replace(LPCSTR from, LPCSTR to)
{
    const int length = lstrlen(from);
    // An empty part would be found at the same place for ever.
    if (!length)
        return 0;
    CString changed;
    int count = 0, done = 0;
    // The result is built apart and the search goes on behind each match, so inserted text is not
    // searched again: "a" to "aa" turns "aba" into "aabaa" with a count of 2.
    for (int at; (at = Find(from, done)) >= 0; done = at + length, ++count) {
        changed.Append(m_pchData + done, at - done);
        changed += to;
    }
    if (count) {
        changed.Append(m_pchData + done, GetLength() - done);
        *this = std::move(changed);
    }
    return count;
}

int CString::Remove(char c) { return Replace(CString(c), ""); }

int CString::Insert(int at, char c) { return Insert(at, CString(c)); }

int CString::Insert(int at, LPCSTR text)
{
    at = std::clamp(at, 0, GetLength());
    // The new text is complete before it replaces the old one, so the inserted part may come from
    // this text.
    if (lstrlen(text))
        *this = Left(at) + text + Mid(at);
    return GetLength();
}

int CString::Delete(int at, int count)
{
    at = std::clamp(at, 0, GetLength());
    count = std::clamp(count, 0, GetLength() - at);
    if (count) {
        const int rest = GetLength() - at - count;
        Own(GetLength());
        // The extra byte is the terminator. Delete(1, 2) on "abcdef" moves "def" and its zero to
        // position 1 and leaves the length 4.
        memmove(m_pchData + at, m_pchData + at + count, rest + 1);
        Header(m_pchData)->length = at + rest;
    }
    return GetLength();
}

// --- formatting ---

void CString::Format(LPCSTR format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    FormatV(format, arguments);
    va_end(arguments);
}

void CString::Format(UINT resource, ...)
{
    CString format;
    format.LoadString(resource);
    va_list arguments;
    va_start(arguments, resource);
    FormatV(format, arguments);
    va_end(arguments);
}

void CString::FormatV(LPCSTR format, va_list arguments)
{
    char text[512]; // apart, since an argument may be this very text
    const int length = FormatText(text, sizeof text, format, arguments);
    // Up to 511 characters fit here with their terminator. Anything longer is formatted a second
    // time, into a buffer of the length just learned.
    if (length < static_cast<int>(sizeof text))
        return Assign(text, length);
    CString whole;
    FormatText(whole.GetBuffer(length), length + 1, format, arguments);
    whole.ReleaseBuffer(length);
    *this = std::move(whole);
}

BOOL CString::LoadString(UINT id)
{
    // Emptying first means that a failed load leaves an empty text, not the old one.
    Empty();
    const LPCSTR name = MAKEINTRESOURCE(id);
    const HINSTANCE module = AfxFindResourceHandle(name, RT_STRING);
    const HRSRC resource = FindResource(module, name, RT_STRING);
    if (!resource)
        return FALSE;
    // The resource has no terminator to rely on, so its size gives the length.
    Assign(static_cast<LPCSTR>(LockResource(LoadResource(module, resource))), SizeofResource(module, resource));
    return TRUE;
}

// --- the buffer for others ---

LPSTR CString::GetBuffer(int size)
{
    // Asking for at least 1 gives the caller a buffer of its own even for an empty text.
    Own(std::max(size, 1));
    return m_pchData;
}

LPSTR CString::GetBufferSetLength(int length)
{
    GetBuffer(length);
    // Bytes beyond the old text hold no particular value until the caller writes them.
    Header(m_pchData)->length = length;
    m_pchData[length] = 0;
    return m_pchData;
}

void CString::ReleaseBuffer(int length)
{
    // Without a preceding GetBuffer the text may be shared or the common empty one, whose header
    // must not be changed.
    Own(GetLength());
    Data* const data = Header(m_pchData);
    // A negative length means that the caller ended the text with a zero. Neither way can the
    // length exceed the capacity.
    data->length = std::min(length < 0 ? clamped(strlen(m_pchData)) : length, data->capacity);
    m_pchData[data->length] = 0;
}

LPSTR CString::LockBuffer()
{
    // GetBuffer makes the buffer this text's own, so overwriting the count loses no other
    // reference.
    GetBuffer(GetLength());
    Header(m_pchData)->references = kLocked;
    return m_pchData;
}

void CString::UnlockBuffer()
{
    // Back to one owner, after which copies can share the buffer again.
    if (Header(m_pchData)->references == kLocked)
        Header(m_pchData)->references = 1;
}

BSTR CString::AllocSysString() const
{
    const std::u16string wide = kernel::Widen({m_pchData, static_cast<size_t>(GetLength())});
    // The caller owns the result and frees it with SysFreeString.
    const BSTR text = SysAllocStringLen(wide.data(), static_cast<UINT>(wide.size()));
    if (!text)
        AfxThrowMemoryException();
    return text;
}
