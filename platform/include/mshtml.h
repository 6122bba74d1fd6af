// What a browser's page tells of itself. Its objects can be asked also when the page has gone; then they fail.
#pragma once

#include "oaidl.h"

struct IHTMLElement : IUnknown
{
    virtual HRESULT getAttribute(BSTR name, LONG flags, VARIANT* value) = 0; // VT_NULL: it has none
};
constexpr IID IID_IHTMLElement {0x3050F1FF, 0x98B5, 0x11CF, {0xBB, 0x82, 0x00, 0xAA, 0x00, 0xBD, 0xCE, 0x0B}};

struct IHTMLDocument2 : IUnknown
{
    virtual HRESULT get_activeElement(IHTMLElement**) = 0; // the link that was used last; null: none
};
constexpr IID IID_IHTMLDocument2 {0x332C4425, 0x26CB, 0x11D0, {0xB4, 0x83, 0x00, 0xC0, 0x4F, 0xD9, 0x01, 0x19}};
