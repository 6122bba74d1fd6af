/*
 * Gives a COM caller the address of the link that was used last on a page. MakeDocument hands out
 * an IDispatch; asking that for IHTMLDocument2 leads to an inner object with the same reference
 * count, whose active element is a new Element with its own copy of the address. The page is held
 * weakly, so a caller that keeps the document doesn't keep the page's state alive.
 */
#include "outside/browser/Document.h"

#include "kernel/Counted.h"
#include "kernel/Text.h"

namespace outside {
namespace {

class Element : public kernel::Counted<IHTMLElement, IID_IHTMLElement>
{
public:
    explicit Element(const std::string& address) : m_address(kernel::Widen(address, CP_UTF8)) {}

    HRESULT getAttribute(BSTR name, LONG, VARIANT* value) override
    {
        if (!name || !value)
            return E_POINTER;
        VariantInit(value);
        value->vt = VT_NULL;
        // Compared letter by letter, case included. For other names the answer is success with
        // VT_NULL.
        if (std::u16string_view(name) != u"href")
            return S_OK;
        value->bstrVal = SysAllocString(m_address.c_str());
        // Set only after the allocation, so a failed one leaves VT_NULL and nothing to free.
        value->vt = value->bstrVal ? VT_BSTR : VT_NULL;
        return value->bstrVal ? S_OK : E_OUTOFMEMORY;
    }

private:
    const std::u16string m_address;
};

class Document : public kernel::Counted<IDispatch, IID_IDispatch>
{
    // A member, not a base, so its three IUnknown methods go to the outer object: both pointers
    // share one count and one life.
    struct Asked : IHTMLDocument2 // the same object
    {
        Document& document;
        explicit Asked(Document& d) : document(d) {}
        HRESULT QueryInterface(REFIID id, void** object) override { return document.QueryInterface(id, object); }
        ULONG AddRef() override { return document.AddRef(); }
        ULONG Release() override { return document.Release(); }
        HRESULT get_activeElement(IHTMLElement** element) override { return document.ActiveElement(element); }
    };

public:
    explicit Document(const DocumentState& page) : m_page(page) {}

    HRESULT QueryInterface(REFIID id, void** object) override
    {
        if (id != IID_IHTMLDocument2)
            return Counted::QueryInterface(id, object);
        *object = static_cast<IHTMLDocument2*>(&m_asked);
        AddRef();
        return S_OK;
    }
    HRESULT Invoke(DISPID, REFIID, LCID, WORD, DISPPARAMS*, VARIANT*, EXCEPINFO*, UINT*) override
    {
        // Nothing can be reached through IDispatch itself; callers have to ask for IHTMLDocument2.
        return DISP_E_MEMBERNOTFOUND;
    }

private:
    HRESULT ActiveElement(IHTMLElement** element)
    {
        if (!element)
            return E_POINTER;
        *element = nullptr;
        // Held until the return, so that the link can't go while it is copied.
        const DocumentState page = m_page.lock();
        if (!page)
            return E_FAIL;
        // Success with a null element: no link was used yet.
        if (page->usedLink.empty())
            return S_OK;
        try {
            *element = new Element(page->usedLink);
        } catch (const std::bad_alloc&) { // the caller is another program
            return E_OUTOFMEMORY;
        }
        return S_OK;
    }

    const std::weak_ptr<PageState> m_page;
    Asked m_asked {*this};
};

}

IDispatch* MakeDocument(const DocumentState& page) { return new Document(page); }
}
