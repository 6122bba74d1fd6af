// Automation: objects whose members are called by number, and the values that go in and come out.
#pragma once

#include "objidl.h"

typedef WORD VARTYPE;
typedef SHORT VARIANT_BOOL;
typedef double DATE; // days since 1899-12-30, the time of day as their fraction
typedef LONG DISPID;
constexpr VARIANT_BOOL VARIANT_TRUE = -1, VARIANT_FALSE = 0;

union CY // an amount of money
{
    struct
    {
        ULONG Lo;
        LONG Hi;
    };
    LONGLONG int64; // ten-thousandths
};

// clang-format off
enum VARENUM : VARTYPE {
    VT_EMPTY = 0, VT_NULL = 1, VT_I2 = 2, VT_I4 = 3, VT_R4 = 4, VT_R8 = 5, VT_CY = 6, VT_DATE = 7, VT_BSTR = 8,
    VT_DISPATCH = 9, VT_ERROR = 10, VT_BOOL = 11, VT_VARIANT = 12, VT_UI1 = 17,
    VT_ARRAY = 0x2000, // with VT_UI1: a row of bytes
    VT_BYREF = 0x4000 // with one of the others: where the value is
};
// clang-format on

struct SAFEARRAY // a row of values: here of bytes
{
    ULONG cbElements, cElements;
    void* pvData;
};

struct IDispatch;
typedef struct tagVARIANT
{
    VARTYPE vt; // says which of the fields below holds
    WORD wReserved1, wReserved2, wReserved3;
    union {
        LONGLONG llVal; // all bits of the others but the pointers'
        SHORT iVal;
        LONG lVal;
        FLOAT fltVal;
        double dblVal;
        CY cyVal;
        DATE date;
        BSTR bstrVal;
        IDispatch* pdispVal;
        SCODE scode;
        VARIANT_BOOL boolVal;
        SAFEARRAY* parray;
        SHORT* piVal;
        LONG* plVal;
        FLOAT* pfltVal;
        double* pdblVal;
        CY* pcyVal;
        DATE* pdate;
        BSTR* pbstrVal;
        IDispatch** ppdispVal;
        SCODE* pscode;
        VARIANT_BOOL* pboolVal;
        tagVARIANT* pvarVal;
        void* byref;
    };
} VARIANT, VARIANTARG, *LPVARIANT;
typedef const VARIANT* LPCVARIANT;

struct DISPPARAMS
{
    VARIANTARG* rgvarg; // the last argument first
    DISPID* rgdispidNamedArgs;
    UINT cArgs, cNamedArgs;
};
constexpr DISPID DISPID_VALUE = 0, DISPID_PROPERTYPUT = -3; // the name of a property's new value
constexpr WORD DISPATCH_METHOD = 1, DISPATCH_PROPERTYGET = 2, DISPATCH_PROPERTYPUT = 4;

struct EXCEPINFO // what went wrong, as the object tells it; the texts are the caller's to free
{
    WORD wCode, wReserved;
    BSTR bstrSource, bstrDescription, bstrHelpFile;
    DWORD dwHelpContext;
    SCODE scode;
};

struct IDispatch : IUnknown
{
    virtual HRESULT Invoke(DISPID member, REFIID, LCID, WORD how, DISPPARAMS*, VARIANT* result, EXCEPINFO*,
                           UINT* badArgument) = 0;
};
typedef IDispatch* LPDISPATCH;
constexpr IID IID_NULL {};
inline constexpr IID IID_IDispatch {0x00020400, 0, 0, {0xC0, 0, 0, 0, 0, 0, 0, 0x46}};

constexpr SCODE DISP_E_MEMBERNOTFOUND = SCODE(0x80020003), DISP_E_PARAMNOTFOUND = SCODE(0x80020004),
                DISP_E_TYPEMISMATCH = SCODE(0x80020005), DISP_E_EXCEPTION = SCODE(0x80020009),
                DISP_E_OVERFLOW = SCODE(0x8002000A), DISP_E_BADINDEX = SCODE(0x8002000B),
                DISP_E_BADPARAMCOUNT = SCODE(0x8002000E), CO_E_NOTINITIALIZED = SCODE(0x800401F0),
                CO_E_CLASSSTRING = SCODE(0x800401F3), RPC_E_CALL_REJECTED = SCODE(0x80010001);

SAFEARRAY* SafeArrayCreateVector(VARTYPE, LONG first, ULONG count); // null: no memory, or not of bytes from 0 on
HRESULT SafeArrayDestroy(SAFEARRAY*);

// A thread may start programs between these two, which count.
HRESULT CoInitialize(void* = nullptr); // S_FALSE when it was up already
void CoUninitialize();

void VariantInit(VARIANT*);
HRESULT VariantClear(VARIANT*); // frees what it owns
HRESULT VariantCopy(VARIANT* to, const VARIANT* from);
// Texts are read and written as the user's locale has them. `to` may be `from`; it stays as it is when this fails.
HRESULT VariantChangeType(VARIANT* to, const VARIANT* from, WORD flags, VARTYPE);
