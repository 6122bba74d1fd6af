// One object of the spreadsheet as its clients hold it: members by number, and a count of users.
#pragma once

#include "kernel/Counted.h"
#include "oaidl.h"
#include "outside/Spreadsheet.h"

#include <span>

namespace outside::spreadsheet {

const Watcher& Watching();

// The arguments and the result of one call. Arguments of another type are converted; what makes no sense throws.
class Call
{
public:
    Call(const DISPPARAMS& parameters, VARIANT* result) : m_parameters(parameters), m_result(result) {}
    const VARIANT& Argument(UINT index) const; // the first is 0; never a reference
    bool Has(UINT index) const;                // it was not left out
    bool Switch(UINT index) const;
    LONG Whole(UINT index) const;
    double Figure(UINT index) const;
    std::string Text(UINT index) const; // UTF-8
    COLORREF Colour(UINT index) const { return static_cast<COLORREF>(Whole(index)) & 0xFFFFFF; }
    void Answer(IDispatch*) const; // whose user the caller becomes; null for none
    void Answer(double) const;

private:
    template <class Type> Type Converted(UINT index, VARTYPE, Type VARIANT::*field) const;

    const DISPPARAMS& m_parameters;
    VARIANT* const m_result;
};

struct Failure // no refusal of the program: the call itself was wrong
{
    HRESULT status;
};

class Object : public kernel::Counted<IDispatch, IID_IDispatch>
{
public:
    struct Member
    {
        DISPID id;
        WORD how; // DISPATCH_METHOD, _PROPERTYGET or _PROPERTYPUT
        const char* name;
        UINT arguments; // at most
        void (*run)(Object&, Call&);
    };
    HRESULT Invoke(DISPID, REFIID, LCID, WORD how, DISPPARAMS*, VARIANT*, EXCEPINFO*, UINT*) override;

protected:
    Object(const char* kind, std::span<const Member> members);
    ~Object() override;
    virtual bool IsOpen() const { return true; } // its workbook has not been closed

private:
    const char* const m_kind;
    const std::span<const Member> m_members;
};

// A table's way to a member function.
template <class Owner> Owner ownerOf(void (Owner::*)(Call&));
template <auto function> void Run(Object& object, Call& call)
{
    (static_cast<decltype(ownerOf(function))&>(object).*function)(call);
}
}
