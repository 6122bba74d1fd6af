// The class framework without windows: objects with runtime classes, exceptions, files, archives, time.
#pragma once

#include "afxrect.h"
#include "afxstr.h"

#include <cassert>
#include <utility>

class CObject;
class CArchive;
class CFile;

#define AFX_EXT_CLASS __attribute__((visibility("default")))
#define AFXAPI
#define AFX_CDECL
// With NDEBUG the expression vanishes together with its side effects, so a call that has to happen
// belongs in VERIFY.
#define ASSERT(f) assert(f)
// Evaluates the expression in every build and ignores its result.
#define VERIFY(f) ((void)(f))
#define ASSERT_VALID(p) ((void)0)
// The arguments are dropped unevaluated, here and in the numbered forms, so nothing may depend on
// their side effects.
#define TRACE(...) ((void)0)
#define TRACE0(...) ((void)0)
#define TRACE1(...) ((void)0)
#define TRACE2(...) ((void)0)
#define _T(text) text
#define UNUSED_ALWAYS(x) ((void)(x))

// --- runtime classes ---
struct CRuntimeClass
{
    LPCSTR m_lpszClassName;
    int m_nObjectSize;
    // 0xFFFF marks a class whose objects cannot be serialized, as IsSerializable tests. Other
    // values are the version of the stored form, possibly with the VERSIONABLE_SCHEMA bit.
    UINT m_wSchema;
    CObject* (*m_pfnCreateObject)(); // null for one that cannot be created by name
    // Only the address of the base's record is stored, so it does not matter which of the two
    // static objects is constructed first.
    CRuntimeClass* m_pBaseClass;
    CRuntimeClass* m_pNextClass; // all classes of the process

    CRuntimeClass(LPCSTR name, int size, UINT schema, CObject* (*create)(), CRuntimeClass* base);
    ~CRuntimeClass();
    // A class is referred to by the address of its one record, which a copy would not share.
    CRuntimeClass(const CRuntimeClass&) = delete;
    CRuntimeClass& operator=(const CRuntimeClass&) = delete;
    CObject* CreateObject();
    BOOL IsDerivedFrom(const CRuntimeClass* base) const;
    static CRuntimeClass* FromName(LPCSTR);
};

// Combined with the version by OR: VERSIONABLE_SCHEMA | 2 is 0x80000002.
constexpr UINT VERSIONABLE_SCHEMA = 0x80000000; // the class reads its older versions too

// Pastes the names together: RUNTIME_CLASS(CFile) is &CFile::classCFile.
#define RUNTIME_CLASS(class_name) (&class_name::class##class_name)
// Leaves the access at public, so whatever follows it in the class is public until another label.
// It needs a matching IMPLEMENT macro in exactly one source file, which defines the two members.
#define DECLARE_DYNAMIC(class_name) \
public: \
    static CRuntimeClass class##class_name; \
    CRuntimeClass* GetRuntimeClass() const override;
#define DECLARE_DYNCREATE(class_name) \
    DECLARE_DYNAMIC(class_name) \
    static CObject* CreateObject();
#define DECLARE_SERIAL(class_name) \
    DECLARE_DYNCREATE(class_name) \
    friend CArchive& operator>>(CArchive& ar, class_name*& object);
// The base has to carry a runtime class of its own, because the record points to it. Skipping a
// level here would hide that class from the chain of bases.
#define IMPLEMENT_RUNTIMECLASS(class_name, base_class_name, schema, create) \
    CRuntimeClass class_name::class##class_name(#class_name, sizeof(class_name), schema, create, \
                                                RUNTIME_CLASS(base_class_name)); \
    CRuntimeClass* class_name::GetRuntimeClass() const { return RUNTIME_CLASS(class_name); }
// Without a create function and with 0xFFFF as schema, such a class can be recognized but neither
// created by name nor serialized.
#define IMPLEMENT_DYNAMIC(class_name, base_class_name) \
    IMPLEMENT_RUNTIMECLASS(class_name, base_class_name, 0xFFFF, nullptr)
// Needs a constructor without arguments. It may be protected, since CreateObject is a member of
// the class.
#define IMPLEMENT_DYNCREATE(class_name, base_class_name) \
    CObject* class_name::CreateObject() { return new class_name; } \
    IMPLEMENT_RUNTIMECLASS(class_name, base_class_name, 0xFFFF, class_name::CreateObject)
// The static_cast in the reading operator checks nothing itself. The right kind of object depends
// on ReadObject, which is told the wanted class.
#define IMPLEMENT_SERIAL(class_name, base_class_name, schema) \
    CObject* class_name::CreateObject() { return new class_name; } \
    IMPLEMENT_RUNTIMECLASS(class_name, base_class_name, schema, class_name::CreateObject) \
    CArchive& operator>>(CArchive& ar, class_name*& object) \
    { \
        object = static_cast<class_name*>(ar.ReadObject(RUNTIME_CLASS(class_name))); \
        return ar; \
    }

class CDumpContext
{
};

class CObject
{
public:
    // Virtual, so that an object can be deleted through a pointer to any of its bases.
    virtual ~CObject() = default;
    // A class without one of the DECLARE macros inherits this answer from its nearest base that
    // has one, and so passes for that base.
    virtual CRuntimeClass* GetRuntimeClass() const { return &classCObject; }
    virtual void Serialize(CArchive&) {}
    virtual void AssertValid() const {}
    virtual void Dump(CDumpContext&) const {}
    BOOL IsKindOf(const CRuntimeClass* base) const { return GetRuntimeClass()->IsDerivedFrom(base); }
    BOOL IsSerializable() const { return GetRuntimeClass()->m_wSchema != 0xFFFF; }

    static CRuntimeClass classCObject;

protected:
    // Protected, so that there are no plain CObjects and a derived object is not cut down to one
    // by copying.
    CObject() = default;
    CObject(const CObject&) = default;
    CObject& operator=(const CObject&) = default;
};

CObject* AfxDynamicDownCast(CRuntimeClass*, CObject*); // null for another kind
// The cast happens after the check, and a null from the check stays null. Callers have to test the
// result.
#define DYNAMIC_DOWNCAST(class_name, object) \
    (static_cast<class_name*>(AfxDynamicDownCast(RUNTIME_CLASS(class_name), object)))
// No check at all: use it only where the kind is already certain.
#define STATIC_DOWNCAST(class_name, object) (static_cast<class_name*>(object))

// --- exceptions: thrown by pointer, deleted by whoever ends them ---
class CException : public CObject
{
    DECLARE_DYNAMIC(CException)
public:
    explicit CException(BOOL autoDelete = TRUE) : m_bAutoDelete(autoDelete) {}
    virtual BOOL GetErrorMessage(LPSTR text, UINT size, UINT* helpContext = nullptr);
    int ReportError(UINT type = MB_OK, UINT messageId = 0);
    // CCaughtException calls this at the end of a CATCH block, so code in such a block must not
    // call it as well.
    void Delete();

private:
    BOOL m_bAutoDelete;
};

// The macro leaves out the last semicolon, which its user writes. The inherited constructors keep
// the autoDelete argument.
#define DECLARE_EXCEPTION(class_name) \
    class class_name : public CException \
    { \
        DECLARE_DYNAMIC(class_name) \
    public: \
        using CException::CException; \
        BOOL GetErrorMessage(LPSTR text, UINT size, UINT* helpContext = nullptr) override; \
    }
DECLARE_EXCEPTION(CMemoryException);
DECLARE_EXCEPTION(CNotSupportedException);
DECLARE_EXCEPTION(CResourceException);
DECLARE_EXCEPTION(CUserException);

class CFileException : public CException
{
    DECLARE_DYNAMIC(CFileException)
public:
    // clang-format off
    enum { none, genericException, fileNotFound, badPath, tooManyOpenFiles, accessDenied, invalidFile, removeCurrentDir,
           directoryFull, badSeek, hardIO, sharingViolation, lockViolation, diskFull, endOfFile };
    // clang-format on
    explicit CFileException(int cause = none, LONG osError = -1, LPCSTR file = nullptr)
        : m_cause(cause), m_lOsError(osError), m_strFileName(file)
    {
    }
    BOOL GetErrorMessage(LPSTR text, UINT size, UINT* helpContext = nullptr) override;

    int m_cause;
    LONG m_lOsError;
    CString m_strFileName;
};

class CArchiveException : public CException
{
    DECLARE_DYNAMIC(CArchiveException)
public:
    enum { none, genericException, readOnly, endOfFile, writeOnly, badIndex, badClass, badSchema };
    explicit CArchiveException(int cause = none) : m_cause(cause) {}
    BOOL GetErrorMessage(LPSTR text, UINT size, UINT* helpContext = nullptr) override;

    int m_cause;
};

// As these do not return, a caller needs no return value after them.
[[noreturn]] void AfxThrowMemoryException();
[[noreturn]] void AfxThrowNotSupportedException();
[[noreturn]] void AfxThrowResourceException();
[[noreturn]] void AfxThrowUserException();
[[noreturn]] void AfxThrowFileException(int cause, LONG osError = -1, LPCSTR file = nullptr);
[[noreturn]] void AfxThrowArchiveException(int cause);

// Deletes the exception at the end of its block, unless it is thrown on.
class CCaughtException
{
public:
    explicit CCaughtException(CException* exception) : m_pException(exception) {}
    ~CCaughtException()
    {
        if (m_pException)
            m_pException->Delete();
    }
    void ThrowOn()
    {
        // Forgets the exception first. The destructor runs while the exception travels on and
        // would otherwise delete what the next handler is about to receive.
        m_pException = nullptr;
        // Throws the current exception again, which works only while a handler is running.
        throw;
    }

private:
    CException* m_pException;
};

#define TRY try
// Opens a block that it does not close; AND_CATCH or END_CATCH brings the closing brace. The fixed
// name of the local object is what THROW_LAST uses.
#define CATCH(class_name, e) \
    catch (class_name * e) \
    { \
        CCaughtException theCaughtException(e);
// Its first brace ends the block before it, which deletes that exception if it was caught.
// Handlers are tried in order, so derived classes have to come before their bases.
#define AND_CATCH(class_name, e) \
    } \
    CATCH(class_name, e)
// Catches pointers to CException and to classes derived from it. Exceptions thrown by value, such
// as those of the standard library, pass by.
#define CATCH_ALL(e) CATCH(CException, e)
#define AND_CATCH_ALL(e) AND_CATCH(CException, e)
#define END_CATCH }
#define END_CATCH_ALL }
// For new exceptions. Inside a CATCH block, throwing the caught pointer this way would still
// delete it at the end of the block; THROW_LAST avoids that.
#define THROW(e) throw e
#define THROW_LAST() theCaughtException.ThrowOn()

// --- files: names are GBK texts with backslashes or slashes ---
struct CFileStatus;
class CFile : public CObject
{
    DECLARE_DYNAMIC(CFile)
public:
    // clang-format off
    enum OpenFlags { modeRead = 0, modeWrite = 1, modeReadWrite = 2, shareCompat = 0, shareExclusive = 0x10,
                     // The sharing modes are numbers and not single bits: shareDenyRead, 0x30,
                     // contains both 0x10 and 0x20. Mask with 0x70 and compare. In the same way
                     // modeRead is 0 and cannot be tested with &.
                     shareDenyWrite = 0x20, shareDenyRead = 0x30, shareDenyNone = 0x40, modeNoInherit = 0x80,
                     modeCreate = 0x1000, modeNoTruncate = 0x2000, typeText = 0x4000, typeBinary = 0x8000 };
    // clang-format on
    enum SeekPosition { begin, current, end };

    CFile() = default;
    CFile(LPCSTR name, UINT flags); // throws
    ~CFile() override;
    // Two objects would otherwise hold the same stream, and both would close it.
    CFile(const CFile&) = delete;
    CFile& operator=(const CFile&) = delete;

    // The way to open without an exception from the constructor: the result tells whether it
    // worked, and `error` may be left null.
    virtual BOOL Open(LPCSTR name, UINT flags, CFileException* error = nullptr);
    virtual UINT Read(void*, UINT bytes);
    virtual void Write(const void*, UINT bytes);
    virtual LONG Seek(LONG offset, UINT from);
    virtual DWORD GetPosition() const;
    virtual DWORD GetLength() const;
    virtual void SetLength(DWORD);
    virtual void Flush();
    // Streams buffer what is written, so a full disk may show only here. Call it yourself where a
    // lost write matters, and don't leave it to the destructor.
    virtual void Close(); // throws when what was written did not arrive
    virtual void Abort();
    // Goes through the virtual Seek, so it works for derived classes such as CMemFile without an
    // override.
    void SeekToBegin() { Seek(0, begin); }
    DWORD SeekToEnd() { return Seek(0, end); }
    virtual CString GetFileName() const;
    virtual CString GetFilePath() const { return m_strFileName; }
    static void Remove(LPCSTR name);
    static void Rename(LPCSTR from, LPCSTR to);

protected:
    FILE* Stream(BOOL writing); // throws when no file is open

    FILE* m_pStream = nullptr;
    // C streams require a seek or a flush between reading and writing. This flag makes a change of
    // direction noticeable.
    BOOL m_bWriting = FALSE; // the last access was a write
    CString m_strFileName;
};

class CStdioFile : public CFile
{
    DECLARE_DYNAMIC(CStdioFile)
public:
    CStdioFile() = default;
    CStdioFile(LPCSTR name, UINT flags);

    BOOL Open(LPCSTR name, UINT flags, CFileException* error = nullptr) override; // text unless typeBinary
    UINT Read(void*, UINT bytes) override;
    void Write(const void*, UINT bytes) override;
    // An empty line gives an empty text and TRUE, so loops have to test the result and not the
    // text.
    virtual BOOL ReadString(CString& line);          // without its end; FALSE past the last one
    // Because the line end is kept, an empty line is "\n" and differs from no line at all.
    virtual LPSTR ReadString(LPSTR text, UINT size); // with its "\n"
    virtual void WriteString(LPCSTR);

protected:
    int Next(FILE*) const; // the next character, EOF at the end

    // In text mode the number of characters read can be smaller than the bytes in the file, so
    // GetLength does not tell how many will come.
    BOOL m_bText = TRUE; // CR LF outside is LF inside
};

class CMemFile : public CFile
{
    DECLARE_DYNAMIC(CMemFile)
public:
    explicit CMemFile(UINT growBytes = 1024) : m_nGrowBytes(growBytes) {}
    CMemFile(BYTE* buffer, UINT size, UINT growBytes = 0) { Attach(buffer, size, growBytes); }
    // By now the derived part of the object is gone, so overrides of Alloc, Realloc or Free are
    // not reached from here. A class that has them must call Close in its own destructor.
    ~CMemFile() override { CMemFile::Close(); }
    void Attach(BYTE* buffer, UINT size, UINT growBytes = 0);
    BYTE* Detach(); // the caller frees it

    UINT Read(void*, UINT bytes) override;
    void Write(const void*, UINT bytes) override;
    LONG Seek(LONG offset, UINT from) override;
    DWORD GetPosition() const override { return m_nPosition; }
    DWORD GetLength() const override { return m_nFileSize; }
    void SetLength(DWORD) override;
    void Flush() override {}
    void Close() override;
    void Abort() override { Close(); }

protected:
    // Override these three together, so that memory goes back to where it came from.
    virtual BYTE* Alloc(SIZE_T bytes);
    virtual BYTE* Realloc(BYTE*, SIZE_T bytes);
    virtual void Free(BYTE*);
    void GrowFile(DWORD size);

    UINT m_nGrowBytes = 0;
    // The size of the file is what GetLength reports; the size of the buffer is the room there is
    // and may be larger.
    DWORD m_nPosition = 0, m_nBufferSize = 0, m_nFileSize = 0;
    BYTE* m_lpBuffer = nullptr;
    BOOL m_bAutoDelete = TRUE;
};

// --- archives ---
class CArchive
{
public:
    // Flags to be combined: load | bNoFlushOnDelete is 3. As store is 0, storing can be told only
    // by the missing load bit.
    enum Mode { store = 0, load = 1, bNoFlushOnDelete = 2, bNoByteSwap = 4 };
    CArchive(CFile*, UINT mode, int bufferSize = 4096, void* buffer = nullptr);
    ~CArchive();
    CArchive(const CArchive&) = delete;
    CArchive& operator=(const CArchive&) = delete;

    BOOL IsLoading() const { return (m_nMode & load) != 0; }
    BOOL IsStoring() const { return !IsLoading(); }
    CFile* GetFile() const { return m_pFile; }
    // May deliver fewer bytes than asked for, so look at the result. The >> operators use
    // ReadWhole instead, which throws.
    UINT Read(void*, UINT bytes);
    void Write(const void*, UINT bytes);
    void Flush();
    void Close();
    void WriteString(LPCSTR);
    BOOL ReadString(CString& line);
    void WriteObject(const CObject*);
    CObject* ReadObject(const CRuntimeClass*);
    DWORD ReadCount();
    void WriteCount(DWORD_PTR);

    // Takes numbers and enums only. Without this limit the template would accept other types too
    // and write their raw bytes, pointers included.
    template <class T>
    requires(std::is_arithmetic_v<T> || std::is_enum_v<T>) CArchive& operator<<(T value)
    {
        // Writes as many bytes as the type has in memory. Changing the type of a stored member
        // therefore changes the file format, and reading must use a type of the same size.
        Write(&value, sizeof value);
        return *this;
    }
    template <class T>
    requires(std::is_arithmetic_v<T> || std::is_enum_v<T>) CArchive& operator>>(T& value)
    {
        ReadWhole(&value, sizeof value);
        return *this;
    }
    CArchive& operator<<(const CString&);
    CArchive& operator>>(CString&);
    CArchive& operator<<(const CObject* object)
    {
        WriteObject(object);
        return *this;
    }
    CArchive& operator<<(SIZE);
    CArchive& operator<<(POINT);
    CArchive& operator<<(const RECT&);
    CArchive& operator>>(SIZE&);
    CArchive& operator>>(POINT&);
    CArchive& operator>>(RECT&);

private:
    void ReadWhole(void*, UINT bytes); // throws at the end of the file
    void WriteNumber(DWORD number, bool isClass);
    CRuntimeClass* ReadNewClass();

    CFile* m_pFile;
    UINT m_nMode;
    UINT m_nSchema = 0xFFFFFFFF;
    // Only declared here; code that includes this header does not depend on what it holds.
    struct Objects;
    Objects* m_pObjects = nullptr; // what was written or read before, by its number
};

// --- time ---
class CTimeSpan
{
public:
    // Not explicit, because the operators below return plain seconds and rely on this conversion.
    CTimeSpan(time_t seconds = 0) : m_timeSpan(seconds) {}
    // 60LL makes the sum 64 bits wide; 30000 days are 2592000000 seconds, too many for a 32-bit
    // int. 1 day, 2 hours, 3 minutes and 4 seconds make 93784.
    CTimeSpan(LONG days, int hours, int minutes, int seconds)
        : m_timeSpan(seconds + 60LL * (minutes + 60LL * (hours + 24LL * days)))
    {
    }
    // Division cuts towards zero, so only full days count, for negative spans too.
    LONG GetDays() const { return m_timeSpan / 86400; }
    LONG GetTotalHours() const { return m_timeSpan / 3600; }
    // What is left after the full days: 93784 seconds are 26 hours in total, less 24, so 2.
    // Minutes and seconds work alike and give 3 and 4. For a negative span the parts are negative:
    // -90 seconds are -1 minute and -30 seconds.
    int GetHours() const { return GetTotalHours() - GetDays() * 24; }
    LONG GetTotalMinutes() const { return m_timeSpan / 60; }
    int GetMinutes() const { return GetTotalMinutes() - GetTotalHours() * 60; }
    LONG GetTotalSeconds() const { return m_timeSpan; }
    int GetSeconds() const { return GetTotalSeconds() - GetTotalMinutes() * 60; }
    CTimeSpan operator-(CTimeSpan other) const { return m_timeSpan - other.m_timeSpan; }
    CTimeSpan operator+(CTimeSpan other) const { return m_timeSpan + other.m_timeSpan; }
    // Compares the seconds and also provides == and the other comparisons.
    auto operator<=>(const CTimeSpan&) const = default;
    CString Format(LPCSTR) const;

private:
    friend class CTime;
    time_t m_timeSpan;
};

class CTime
{
public:
    CTime(time_t time = 0) : m_time(time) {}
    CTime(int year, int month, int day, int hour, int minute, int second, int daylight = -1);
    CTime(const SYSTEMTIME&, int daylight = -1);
    static CTime GetCurrentTime();
    time_t GetTime() const { return m_time; }
    // tm counts years from 1900 and, below, months from 0.
    int GetYear() const { return Local().tm_year + 1900; }
    int GetMonth() const { return Local().tm_mon + 1; }
    int GetDay() const { return Local().tm_mday; }
    int GetHour() const { return Local().tm_hour; }
    int GetMinute() const { return Local().tm_min; }
    int GetSecond() const { return Local().tm_sec; }
    int GetDayOfWeek() const { return Local().tm_wday + 1; } // 1 is Sunday
    BOOL GetAsSystemTime(SYSTEMTIME&) const;
    CTimeSpan operator-(CTime other) const { return m_time - other.m_time; }
    CTime operator-(CTimeSpan span) const { return m_time - span.m_timeSpan; }
    // A span is a number of seconds. Adding one day moves the time by 86400 of them, which is
    // another hour of the day when the clocks change in between.
    CTime operator+(CTimeSpan span) const { return m_time + span.m_timeSpan; }
    // The comma drops the new number of seconds and returns the object itself.
    const CTime& operator+=(CTimeSpan span) { return m_time += span.m_timeSpan, *this; }
    const CTime& operator-=(CTimeSpan span) { return m_time -= span.m_timeSpan, *this; }
    auto operator<=>(const CTime&) const = default;
    CString Format(LPCSTR) const;

private:
    tm Local() const;
    time_t m_time;
};

#include "afxcoll.h"
