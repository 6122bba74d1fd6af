/*
 * Answers calls that reach spreadsheet objects by number through IDispatch. Invoke finds the
 * member in the object's table, lets the watcher see the call or stop it, then runs the member
 * with a Call that reads the arguments and takes the result. Members signal failure by throwing,
 * and Invoke turns that into a status. The watcher and the count of living objects are shared by
 * all objects.
 */
#include "outside/spreadsheet/Object.h"

#include "kernel/Text.h"
#include "outside/spreadsheet/Workbook.h"

#include <atomic>

namespace outside::spreadsheet {
namespace {

constexpr WORD kRefused = 1004;
constexpr HRESULT kClosed = HRESULT(0x800401FD); // the object has lost its server

std::atomic<int> g_objects;
// Never destroyed, so calls that come while the process ends still find it.
Watcher& watcher()
{
    static Watcher* const instance = new Watcher;
    return *instance;
}

// The copy is shallow: strings and objects in it still belong to the caller and must not be
// cleared here.
VARIANT referred(const VARIANT& value) { return value.vt == (VT_BYREF | VT_VARIANT) ? *value.pvarVal : value; }

// --- what tests read ---

std::string describe(const VARIANT& given)
{
    // Indexed by the variant type, so the order must stay that of VT_EMPTY (0) to VT_BOOL (11).
    // Other types appear by number: a reference to a string, 0x4008, is "type 16392".
    static constexpr const char* kTypes[] = {"EMPTY", "NULL", "I2",   "I4",       "R4",    "R8",
                                             "CY",    "DATE", "BSTR", "DISPATCH", "ERROR", "BOOL"};
    const VARIANT value = referred(given);
    // This is how automation passes an optional argument that was left out.
    if (value.vt == VT_ERROR && value.scode == DISP_E_PARAMNOTFOUND)
        return "missing";
    if (value.vt >= std::size(kTypes))
        return "type " + std::to_string(value.vt);
    if (value.vt == VT_BOOL)
        return value.boolVal ? "BOOL true" : "BOOL false";
    VARIANT text {};
    // If the conversion fails, the text stays null and the type is named alone.
    VariantChangeType(&text, &value, 0, VT_BSTR);
    const std::string narrow =
        text.bstrVal ? " " + kernel::Narrow({text.bstrVal, SysStringLen(text.bstrVal)}) : std::string();
    VariantClear(&text);
    return kTypes[value.vt] + narrow;
}

HRESULT report(const char* kind, const Object::Member& member, const DISPPARAMS& parameters)
{
    const std::string name = std::string(kind) + "." + member.name;
    std::string arguments;
    // Automation stores arguments last first; counting down restores the order in which they were
    // written.
    for (UINT i = parameters.cArgs; i--;)
        arguments += (arguments.empty() ? "" : ", ") + describe(parameters.rgvarg[i]);
    if (member.how == DISPATCH_PROPERTYPUT)
        return watcher().onCall(name, name + " = " + arguments);
    return watcher().onCall(name, name + (arguments.empty() ? "" : "(" + arguments + ")"));
}

// DISP_E_EXCEPTION sends the caller to the details in info, which may be null. Whoever called
// Invoke frees the strings put there.
HRESULT refuse(EXCEPINFO* info, const char* why)
{
    if (info) {
        *info = {};
        info->wCode = kRefused;
        info->bstrSource = SysAllocString(u"Microsoft Excel");
        info->bstrDescription = SysAllocString(kernel::Widen(why).c_str());
    }
    return DISP_E_EXCEPTION;
}

}

const Watcher& Watching() { return watcher(); }
void Watch(Watcher other) { watcher() = std::move(other); }
int ObjectsInUse() { return g_objects; }

Object::Object(const char* kind, std::span<const Member> members) : m_kind(kind), m_members(members) { ++g_objects; }
Object::~Object() { --g_objects; }

HRESULT Object::Invoke(DISPID id, REFIID, LCID, WORD how, DISPPARAMS* parameters, VARIANT* result, EXCEPINFO* info,
                       UINT*)
{
    // An id may stand in the table more than once, say for reading and for writing, so the kind of
    // call must match too. One common bit is enough, because callers may ask for a method and a
    // property at once.
    const auto member =
        std::find_if(m_members.begin(), m_members.end(), [&](const Member& m) { return m.id == id && m.how & how; });
    if (member == m_members.end())
        return DISP_E_MEMBERNOTFOUND;
    // Too few arguments pass here; a member that reads one that is not there fails in Argument.
    if (parameters->cArgs > member->arguments)
        return DISP_E_BADPARAMCOUNT;
    if (!IsOpen())
        return kClosed;
    // Any status but S_OK from the watcher ends the call before the member runs. Calls turned away
    // above are not reported.
    if (watcher().onCall)
        if (const HRESULT status = report(m_kind, *member, *parameters))
            return status == DISP_E_EXCEPTION ? refuse(info, "应用程序定义或对象定义错误") : status;
    // The caller is on the far side of a COM interface, where C++ exceptions must not arrive;
    // these are turned into statuses.
    try {
        Call call(*parameters, result);
        member->run(*this, call);
        return S_OK;
    } catch (const Refusal& refusal) {
        return refuse(info, refusal.why);
    } catch (const Failure& failure) {
        return failure.status;
    } catch (const std::bad_alloc&) {
        return E_OUTOFMEMORY;
    }
}

// --- arguments ---

const VARIANT& Call::Argument(UINT index) const
{
    if (index >= m_parameters.cArgs)
        throw Failure {DISP_E_PARAMNOTFOUND};
    // Index 0 is the first argument as written: of three, it is rgvarg[2].
    const VARIANT& value = m_parameters.rgvarg[m_parameters.cArgs - 1 - index];
    return value.vt == (VT_BYREF | VT_VARIANT) ? *value.pvarVal : value;
}

// The count is checked first, since Argument throws beyond it. An argument skipped in the middle
// is there, but as VT_ERROR.
bool Call::Has(UINT index) const { return index < m_parameters.cArgs && Argument(index).vt != VT_ERROR; }

// The converted value is not cleared, so a string in it passes to the calling method, which must
// free it.
template <class Type> Type Call::Converted(UINT index, VARTYPE type, Type VARIANT::*field) const
{
    VARIANT changed {};
    if (const HRESULT status = VariantChangeType(&changed, &Argument(index), 0, type))
        throw Failure {status};
    return changed.*field;
}

bool Call::Switch(UINT index) const { return Converted(index, VT_BOOL, &VARIANT::boolVal); }
LONG Call::Whole(UINT index) const { return Converted(index, VT_I4, &VARIANT::lVal); }
double Call::Figure(UINT index) const { return Converted(index, VT_R8, &VARIANT::dblVal); }

std::string Call::Text(UINT index) const
{
    // A null BSTR counts as empty text. The length comes from the BSTR, so zeros inside do not cut
    // it short.
    const BSTR text = Converted(index, VT_BSTR, &VARIANT::bstrVal);
    const std::string copy = text ? kernel::Narrow({text, SysStringLen(text)}, CP_UTF8) : std::string();
    SysFreeString(text);
    return copy;
}

// Takes over one reference: it goes on to the caller with the result, or is released here if no
// result is wanted.
void Call::Answer(IDispatch* object) const
{
    if (!m_result) {
        if (object)
            object->Release();
        return;
    }
    m_result->vt = VT_DISPATCH;
    m_result->pdispVal = object;
}

void Call::Answer(double figure) const
{
    if (!m_result)
        return;
    m_result->vt = VT_R8;
    m_result->dblVal = figure;
}
}
