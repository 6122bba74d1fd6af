// A colour as red, green and blue, as hue, luminance and saturation, and as text.
#pragma once

#include "ZAMCommon.h"

struct COLOR_RGB
{
    BYTE red, green, blue;
};
struct COLOR_HSL
{
    float hue;                   // degrees, 0 to 360
    float saturation, luminance; // 0 to 100
};

// Keeps both forms and computes the missing one when it is asked for.
class AFX_EXT_CLASS CColor
{
public:
    CColor(COLORREF colour = 0) : m_colour(colour) {}

    operator COLORREF() const;
    int GetRed() const { return GetRValue(COLORREF(*this)); }
    int GetGreen() const { return GetGValue(COLORREF(*this)); }
    int GetBlue() const { return GetBValue(COLORREF(*this)); }
    void SetRed(int);
    void SetGreen(int);
    void SetBlue(int);
    void SetRGB(int red, int green, int blue);

    float GetHue() const;        // degrees; 0 for a grey, 360 for pure red
    float GetLuminance() const;  // 0 to 1
    float GetSaturation() const; // 0 to 1
    void SetHue(float);
    void SetLuminance(float);
    void SetSaturation(float);
    void SetHLS(float hue, float luminance, float saturation);

    CString GetString() const;   // "0A0B0C"
    bool SetString(const char*); // the same; any other text leaves black and answers false
    CString GetName() const;     // "cyan"; "#0A0B0C" for a colour without a name
    static CColor FromString(const char*);
    static const char* GetNameFromIndex(int); // 0 to 139, by name; null beyond
    static CColor GetColorFromIndex(int);     // black beyond

    static void RGBtoHSL(const COLOR_RGB*, COLOR_HSL*);
    static void HSLtoRGB(const COLOR_HSL*, COLOR_RGB*);

    void ToHLS() const; // makes the second form valid
    void ToRGB() const; // makes the first form valid

private:
    mutable COLORREF m_colour;
    mutable float m_hue = 0, m_saturation = 0, m_luminance = 0;
    mutable bool m_rgbValid = true, m_hlsValid = false;
};
