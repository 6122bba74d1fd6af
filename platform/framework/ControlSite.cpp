// Where another program's control meets the window object that hosts it.
#include "framework/WindowObjects.h"

#include "afxdisp.h"
#include "kernel/Counted.h"
#include "kernel/HostedControl.h"
#include "ole/Programs.h"

class ControlSite : public kernel::Counted<IDispatch, IID_IDispatch>
{
public:
    static ControlSite* Open(CWnd*, REFCLSID); // null: there is no such control
    void End();                                // the window goes
    kernel::HostedControl* Control() const { return m_control; }

    // An event, which may end the window, its object and this site.
    HRESULT Invoke(DISPID event, REFIID, LCID, WORD, DISPPARAMS*, VARIANT*, EXCEPINFO*, UINT*) override;

private:
    explicit ControlSite(CWnd* window) : m_window(window) {}
    ~ControlSite() override = default;

    CWnd* m_window; // null once it has gone
    kernel::HostedControl* m_control = nullptr;
};

ControlSite* ControlSite::Open(CWnd* window, REFCLSID id)
{
    CoInitialize();
    IDispatch* object = nullptr;
    void* control = nullptr;
    if (SUCCEEDED(ole::Start(kernel::Program::Find(id), &object))) {
        object->QueryInterface(kernel::IID_HostedControl, &control);
        object->Release();
    }
    if (!control) {
        CoUninitialize();
        return nullptr;
    }
    auto* const site = new ControlSite(window);
    site->m_control = static_cast<kernel::HostedControl*>(control);
    site->m_control->ReportTo(site);
    return site;
}

void ControlSite::End()
{
    m_window = nullptr;
    m_control->ReportTo(nullptr);
    std::exchange(m_control, nullptr)->Release();
    Release();
    CoUninitialize();
}

void WindowObjects::EndControl(CWnd* window)
{
    if (ControlSite* const site = std::exchange(window->m_pCtrlSite, nullptr))
        site->End();
}

HRESULT ControlSite::Invoke(DISPID event, REFIID, LCID, WORD, DISPPARAMS* parameters, VARIANT*, EXCEPINFO*, UINT*)
{
    if (!m_window)
        return DISP_E_MEMBERNOTFOUND;
    const UINT id = UINT(m_window->GetDlgCtrlID());
    for (const AFX_EVENTSINKMAP* map = m_window->GetEventSinkMap(); map; map = map->base())
        for (const AFX_EVENTSINKMAP_ENTRY* entry = map->entries; entry->call; ++entry)
            if (entry->event == event && entry->first <= id && id <= entry->last) {
                if (parameters->cArgs != entry->count)
                    return DISP_E_BADPARAMCOUNT;
                entry->call(m_window, id, parameters->rgvarg);
                return S_OK;
            }
    return DISP_E_MEMBERNOTFOUND;
}

BOOL CWnd::CreateControl(REFCLSID control, LPCSTR title, DWORD style, const RECT& rect, CWnd* parent, UINT id, CFile*,
                         BOOL, BSTR)
{
    ControlSite* const site = ControlSite::Open(this, control);
    if (!site)
        return FALSE;
    CreateEx(0, site->Control()->WindowClass(), title, style | WS_CHILD, rect, parent, id, site->Control());
    const HWND window = site->Control()->Window();
    if (!window || FromHandlePermanent(window) != this) { // also this object may be gone
        site->End();
        return FALSE;
    }
    m_pCtrlSite = site;
    return TRUE;
}

IUnknown* CWnd::GetControlUnknown() const { return m_pCtrlSite ? m_pCtrlSite->Control() : nullptr; }
