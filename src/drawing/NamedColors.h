// A colour read from and written as text: a name, "#rrggbb" or "r,g,b". A name may stand for a colour of the
// system, which is looked up whenever the colour is asked for.
#pragma once

#include "ZAMCommon.h"

class AFX_EXT_CLASS CXNamedColors
{
public:
    static constexpr COLORREF kSystemColour = 0x80000000; // marks a COLOR_ number

    CXNamedColors() = default;
    explicit CXNamedColors(COLORREF colour) : m_colour(colour) {}
    explicit CXNamedColors(int systemColour) { SetSysColor(systemColour); }
    explicit CXNamedColors(const char* text) { SetFromText(text); }
    virtual ~CXNamedColors() = default;

    // What cannot be read gives black.
    void SetFromText(const char*);
    void SetFromHash(const char*); // "#rrggbb" only
    void SetFromName(const char*); // in any case of letters
    void SetRGB(int red, int green, int blue);
    void SetSysColor(int index); // a COLOR_ number, 0 to 30; nothing for others

    COLORREF GetRGB() const;
    BYTE GetR() const { return GetRValue(GetRGB()); }
    BYTE GetG() const { return GetGValue(GetRGB()); }
    BYTE GetB() const { return GetBValue(GetRGB()); }

    // As texts of at most size - 1 bytes.
    void GetHash(char* text, int size) const;    // "#0A0B0C"
    void GetDecimal(char* text, int size) const; // "10,11,12"
    void GetName(char* text, int size) const;    // empty for a colour without a name

    // The table: 0 to 178, the colours of the system last.
    static constexpr int kCount = 179;
    int GetIndex() const; // -1 for a colour without a name
    static COLORREF GetColor(int index);
    static const char* GetName(int index); // null beyond the table

private:
    COLORREF m_colour = 0;
};
