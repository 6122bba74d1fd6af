// Values are written as they stand in memory, low byte first. Objects and classes are numbered together from 1 in
// the order of their first appearance; where one appears again, its number stands for it.
#include "afxwin.h"

#include <memory>
#include <unordered_map>
#include <vector>

namespace {

// Moves values, texts and whole object graphs between memory and a CFile, in one direction per
// archive. The bytes go through Read and Write, which throw when the direction is wrong or Close
// has let go of the file. Objects keeps the numbering: from address to number while storing, from
// number to address while loading. Both sides must enter classes and objects in the same order, or
// the numbers no longer agree. An object is entered before its Serialize runs, so graphs that lead
// back to themselves come to an end.
constexpr WORD kNothing = 0, kNewClass = 0xFFFF, kClassBit = 0x8000, kLongNumber = 0x7FFF;
constexpr DWORD kLongClassBit = 0x80000000;

}

struct CArchive::Objects
{
    struct Loaded
    {
        CObject* object;
        CRuntimeClass* runtimeClass; // for a class, not an object
        UINT schema;
    };
    // The key is the address alone, so a stored object must stay alive until the archive is done:
    // another one created at its address would be taken for it.
    std::unordered_map<const void*, DWORD> stored;
    // The empty first entry takes up index 0, which means no object in the file, so real entries
    // begin at 1 as they do when storing.
    std::vector<Loaded> loaded {{}};
};

CArchive::CArchive(CFile* file, UINT mode, int, void*) : m_pFile(file), m_nMode(mode), m_pObjects(new Objects) {}

CArchive::~CArchive()
{
    if (m_pFile && IsStoring() && !(m_nMode & bNoFlushOnDelete)) {
        try {
            m_pFile->Flush();
        } catch (CException* exception) {
            exception->Delete(); // who wants to know calls Close
        }
    }
    delete m_pObjects;
}

UINT CArchive::Read(void* data, UINT bytes)
{
    if (!IsLoading())
        AfxThrowArchiveException(CArchiveException::writeOnly);
    if (!m_pFile)
        AfxThrowArchiveException(CArchiveException::genericException);
    // May give fewer bytes at the end of the file. ReadString relies on that to stop, while
    // ReadWhole turns it into an exception.
    return m_pFile->Read(data, bytes);
}

void CArchive::ReadWhole(void* data, UINT bytes)
{
    if (Read(data, bytes) != bytes)
        AfxThrowArchiveException(CArchiveException::endOfFile);
}

void CArchive::Write(const void* data, UINT bytes)
{
    if (!IsStoring())
        AfxThrowArchiveException(CArchiveException::readOnly);
    if (!m_pFile)
        AfxThrowArchiveException(CArchiveException::genericException);
    m_pFile->Write(data, bytes);
}

void CArchive::Flush()
{
    if (m_pFile && IsStoring())
        m_pFile->Flush();
}

void CArchive::Close()
{
    Flush();
    // The file itself stays open. From here on Read and Write throw, and the destructor has
    // nothing left to flush.
    m_pFile = nullptr;
}

// --- texts and counts ---

void CArchive::WriteCount(DWORD_PTR count)
{
    // 0xFFFF announces the longer form, so 65534 takes two bytes, but 65535 takes six: the mark
    // and then a DWORD.
    if (count < 0xFFFF)
        *this << static_cast<WORD>(count);
    else
        *this << static_cast<WORD>(0xFFFF) << static_cast<DWORD>(count);
}

// Every element takes a byte at least, so a count beyond the file's end is a broken one.
DWORD CArchive::ReadCount()
{
    WORD small;
    *this >> small;
    DWORD count = small;
    if (small == 0xFFFF)
        *this >> count;
    if (count > m_pFile->GetLength() - m_pFile->GetPosition())
        AfxThrowArchiveException(CArchiveException::endOfFile);
    return count;
}

CArchive& CArchive::operator<<(const CString& text)
{
    const int length = text.GetLength();
    // Each size has a mark that leads to the next: 254 is one byte, 300 is FF 2C 01. A length of
    // 0xFFFE already takes the DWORD form, so that value never stands in the word.
    if (length < 0xFF)
        *this << static_cast<BYTE>(length);
    else if (length < 0xFFFE)
        *this << static_cast<BYTE>(0xFF) << static_cast<WORD>(length);
    else
        *this << static_cast<BYTE>(0xFF) << static_cast<WORD>(0xFFFF) << static_cast<DWORD>(length);
    Write(text, length);
    return *this;
}

CArchive& CArchive::operator>>(CString& text)
{
    BYTE tiny;
    *this >> tiny;
    DWORD length = tiny;
    if (tiny == 0xFF) {
        WORD small;
        *this >> small;
        length = small;
        if (small == 0xFFFF)
            *this >> length;
    }
    // Checked before the buffer is made, so a broken length ends in an exception and not in a huge
    // allocation.
    if (length > m_pFile->GetLength() - m_pFile->GetPosition())
        AfxThrowArchiveException(CArchiveException::endOfFile);
    if (length)
        ReadWhole(text.GetBufferSetLength(static_cast<int>(length)), length);
    else
        text.Empty();
    return *this;
}

// Neither a length nor a closing null is written; a line end has to be part of the text if
// ReadString is to find the line again.
void CArchive::WriteString(LPCSTR text) { Write(text, lstrlen(text)); }

BOOL CArchive::ReadString(CString& line)
{
    std::string text;
    char c = 0;
    while (Read(&c, 1) && c != '\n')
        text += c;
    // At the end of the file c keeps the last character read. An empty line still counts because
    // of its '\n', and a last line without one because of its text; only nothing at all gives
    // FALSE.
    const bool found = c == '\n' || !text.empty();
    if (text.ends_with('\r'))
        text.pop_back();
    line = CString(text.data(), static_cast<int>(text.size()));
    return found;
}

CArchive& CArchive::operator<<(SIZE size) { return *this << size.cx << size.cy; }
CArchive& CArchive::operator<<(POINT point) { return *this << point.x << point.y; }
CArchive& CArchive::operator<<(const RECT& r) { return *this << r.left << r.top << r.right << r.bottom; }
CArchive& CArchive::operator>>(SIZE& size) { return *this >> size.cx >> size.cy; }
CArchive& CArchive::operator>>(POINT& point) { return *this >> point.x >> point.y; }
CArchive& CArchive::operator>>(RECT& r) { return *this >> r.left >> r.top >> r.right >> r.bottom; }

// --- objects ---

void CArchive::WriteNumber(DWORD number, bool isClass)
{
    // A class numbered 5 is written as 0x8005. From 0x7FFF on, the mark 0x7FFF and a DWORD are
    // used, which also keeps a class number from ever coming out as 0xFFFF, the mark of a new
    // class.
    if (number < kLongNumber)
        *this << static_cast<WORD>(number | (isClass ? kClassBit : 0));
    else
        *this << kLongNumber << (number | (isClass ? kLongClassBit : 0));
}

void CArchive::WriteObject(const CObject* object)
{
    if (!object) {
        *this << kNothing;
        return;
    }
    auto& stored = m_pObjects->stored;
    // The number alone is enough here: the reader already holds the finished pointer, class
    // included.
    if (const auto known = stored.find(object); known != stored.end())
        return WriteNumber(known->second, false);
    const CRuntimeClass* const type = object->GetRuntimeClass();
    // This schema marks a class declared without serialization, which could not be created again
    // on loading.
    if (type->m_wSchema == 0xFFFF)
        AfxThrowNotSupportedException();
    if (const auto known = stored.find(type); known != stored.end()) {
        WriteNumber(known->second, true);
    } else {
        const WORD length = static_cast<WORD>(strlen(type->m_lpszClassName));
        *this << kNewClass << static_cast<WORD>(type->m_wSchema) << length;
        Write(type->m_lpszClassName, length);
        // The first object of a new class makes the class 1 and the object 2. A second object of
        // that class is written with the tag 0x8001 and becomes 3.
        stored.emplace(type, static_cast<DWORD>(stored.size() + 1));
    }
    // Entered before Serialize, so an object that is reached again from within its own members is
    // written as a number and not without end.
    stored.emplace(object, static_cast<DWORD>(stored.size() + 1));
    const_cast<CObject*>(object)->Serialize(*this);
}

CRuntimeClass* CArchive::ReadNewClass()
{
    WORD schema, length;
    char name[64];
    *this >> schema >> length;
    // At most 63 characters, as the closing null needs the last place.
    if (length >= sizeof name)
        AfxThrowArchiveException(CArchiveException::badClass);
    ReadWhole(name, length);
    name[length] = 0;
    CRuntimeClass* const type = CRuntimeClass::FromName(name);
    if (!type || !type->m_pfnCreateObject || type->m_wSchema == 0xFFFF)
        AfxThrowArchiveException(CArchiveException::badClass);
    // A class marked VERSIONABLE_SCHEMA takes other schemas too; its Serialize can tell them apart
    // by the schema that ReadObject sets.
    if (schema != static_cast<WORD>(type->m_wSchema) && !(type->m_wSchema & VERSIONABLE_SCHEMA))
        AfxThrowArchiveException(CArchiveException::badSchema);
    // Entered before the object that follows it, as in WriteObject, so the numbers match.
    m_pObjects->loaded.push_back({nullptr, type, schema});
    return type;
}

CObject* CArchive::ReadObject(const CRuntimeClass* wanted)
{
    // Run before an object is created or handed out; without a wanted class anything will do.
    const auto check = [&](const CRuntimeClass* type) {
        if (wanted && !type->IsDerivedFrom(wanted))
            AfxThrowArchiveException(CArchiveException::badClass);
    };
    WORD tag;
    *this >> tag;
    if (tag == kNothing)
        return nullptr;
    auto& loaded = m_pObjects->loaded;
    CRuntimeClass* type = nullptr;
    UINT schema = 0;
    if (tag == kNewClass) {
        type = ReadNewClass();
        schema = loaded.back().schema;
    } else {
        DWORD number = tag & ~kClassBit;
        bool isClass = tag & kClassBit;
        // The long form: the word was only a mark, and both number and class bit come from the
        // DWORD after it.
        if (tag == kLongNumber) {
            *this >> number;
            isClass = number & kLongClassBit;
            number &= ~kLongClassBit;
        }
        // The number must be in the table, and the entry must be of the kind the class bit claims,
        // or a class would be used as an object.
        if (number >= loaded.size() || isClass != (loaded[number].runtimeClass != nullptr))
            AfxThrowArchiveException(CArchiveException::badIndex);
        if (!isClass) {
            check(loaded[number].object->GetRuntimeClass());
            return loaded[number].object;
        }
        type = loaded[number].runtimeClass;
        schema = loaded[number].schema;
    }
    check(type);
    // Should Serialize throw, this deletes the half-read object.
    std::unique_ptr<CObject> object(type->CreateObject());
    loaded.push_back({object.get(), nullptr, 0});
    // Serialize may read further objects, each setting its own schema, so the outer one is put
    // back afterwards.
    const UINT outer = std::exchange(m_nSchema, schema);
    object->Serialize(*this);
    m_nSchema = outer;
    return object.release();
}
