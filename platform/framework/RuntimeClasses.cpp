/*
 * Keeps the runtime classes in one linked list, which constructors join at the head and
 * destructors leave. Lookup by name walks that list, while the test for kinship follows the base
 * pointers instead.
 */
#include "afxwin.h"

static CRuntimeClass* g_firstClass; // set before any constructor runs

CRuntimeClass CObject::classCObject("CObject", sizeof(CObject), 0xFFFF, nullptr, nullptr);

CRuntimeClass::CRuntimeClass(LPCSTR name, int size, UINT schema, CObject* (*create)(), CRuntimeClass* base)
    : m_lpszClassName(name), m_nObjectSize(size), m_wSchema(schema), m_pfnCreateObject(create), m_pBaseClass(base),
      m_pNextClass(g_firstClass)
{
    g_firstClass = this;
}

// The classes of a library go with it.
CRuntimeClass::~CRuntimeClass()
{
    CRuntimeClass** at = &g_firstClass;
    while (*at && *at != this)
        at = &(*at)->m_pNextClass;
    if (*at)
        *at = m_pNextClass;
}

CObject* CRuntimeClass::CreateObject() { return m_pfnCreateObject ? m_pfnCreateObject() : nullptr; }

// A class counts as derived from itself.
BOOL CRuntimeClass::IsDerivedFrom(const CRuntimeClass* base) const
{
    const CRuntimeClass* own = this;
    while (own && own != base)
        own = own->m_pBaseClass;
    return own != nullptr;
}

// Of two classes with the same name, the one constructed last is found.
CRuntimeClass* CRuntimeClass::FromName(LPCSTR name)
{
    CRuntimeClass* found = g_firstClass;
    while (found && strcmp(found->m_lpszClassName, name))
        found = found->m_pNextClass;
    return found;
}

CObject* AfxDynamicDownCast(CRuntimeClass* wanted, CObject* object)
{
    // A null object gives null, not a failure.
    return object && object->IsKindOf(wanted) ? object : nullptr;
}
