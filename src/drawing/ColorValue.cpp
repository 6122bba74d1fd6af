#include "drawing/ColorValue.h"

#include "drawing/NamedColors.h"

#include <array>
#include <cstdio>

CColor::operator COLORREF() const
{
    ToRGB();
    return m_colour;
}

void CColor::SetRGB(int red, int green, int blue)
{
    m_colour = (m_colour & 0xFF000000) | RGB(red, green, blue);
    m_rgbValid = true;
    m_hlsValid = false;
}
void CColor::SetRed(int red) { SetRGB(red, GetGreen(), GetBlue()); }
void CColor::SetGreen(int green) { SetRGB(GetRed(), green, GetBlue()); }
void CColor::SetBlue(int blue) { SetRGB(GetRed(), GetGreen(), blue); }

void CColor::SetHLS(float hue, float luminance, float saturation)
{
    m_hue = hue;
    m_luminance = luminance;
    m_saturation = saturation;
    m_hlsValid = true;
    m_rgbValid = false;
}
void CColor::SetHue(float hue) { SetHLS(hue, GetLuminance(), GetSaturation()); }
void CColor::SetLuminance(float luminance) { SetHLS(GetHue(), luminance, GetSaturation()); }
void CColor::SetSaturation(float saturation) { SetHLS(GetHue(), GetLuminance(), saturation); }

float CColor::GetHue() const
{
    ToHLS();
    return m_hue;
}
float CColor::GetLuminance() const
{
    ToHLS();
    return m_luminance;
}
float CColor::GetSaturation() const
{
    ToHLS();
    return m_saturation;
}

void CColor::ToHLS() const
{
    if (m_hlsValid)
        return;
    m_hlsValid = true;
    const int r = GetRValue(m_colour), g = GetGValue(m_colour), b = GetBValue(m_colour);
    const int highest = std::max({r, g, b}), lowest = std::min({r, g, b});
    const float sum = highest + lowest, spread = highest - lowest;
    m_luminance = sum / 510;
    m_saturation = m_hue = 0;
    if (highest == lowest)
        return;
    m_saturation = spread / (m_luminance <= 0.5f ? sum : 510 - sum);
    const auto below = [&](int channel) { return (highest - channel) / spread; };
    if (b == highest)
        m_hue = (4 + below(g) - below(r)) * 60;
    else if (g == highest)
        m_hue = (2 + below(r) - below(b)) * 60;
    else
        m_hue = (6 + below(b) - below(g)) * 60;
    if (m_hue > 360)
        m_hue -= 360;
}

static int Channel(float low, float high, float hue)
{
    if (hue > 360)
        hue -= 360;
    else if (hue < 0)
        hue += 360;
    float value = low;
    if (hue < 60)
        value = low + (high - low) * hue / 60;
    else if (hue < 180)
        value = high;
    else if (hue < 240)
        value = low + (high - low) * (240 - hue) / 60;
    return static_cast<int>(value * 255);
}

void CColor::ToRGB() const
{
    if (m_rgbValid)
        return;
    m_rgbValid = true;
    int red, green, blue;
    if (m_saturation == 0) {
        red = green = blue = static_cast<int>(m_luminance * 255);
    } else {
        const float product = m_luminance * m_saturation;
        const float high = m_luminance + (m_luminance <= 0.5f ? product : m_saturation - product);
        const float low = 2 * m_luminance - high;
        red = Channel(low, high, m_hue + 120);
        green = Channel(low, high, m_hue);
        blue = Channel(low, high, m_hue - 120);
    }
    m_colour = (m_colour & 0xFF000000) | RGB(red, green, blue);
}

CString CColor::GetString() const
{
    CString text;
    text.Format("%02X%02X%02X", GetRed(), GetGreen(), GetBlue());
    return text;
}

bool CColor::SetString(const char* text)
{
    UINT red, green, blue;
    if (text && sscanf(text, "%2x%2x%2x", &red, &green, &blue) == 3) {
        SetRGB(red, green, blue);
        return true;
    }
    m_colour &= 0xFF000000;
    return false;
}

CColor CColor::FromString(const char* text)
{
    CColor colour;
    colour.SetString(text);
    return colour;
}

// --- names: those of the web, in small letters ---

static constexpr int kNames = 140;

static const std::array<std::string, kNames>& Names()
{
    static const auto names = [] {
        std::array<std::string, kNames> small;
        for (int i = 0; i < kNames; ++i)
            for (const char* c = CXNamedColors::GetName(i); *c; ++c)
                small[i] += static_cast<char>(*c | 0x20);
        *std::ranges::find(small, "cornflowerblue") = "cornflower";
        return small;
    }();
    return names;
}

const char* CColor::GetNameFromIndex(int index)
{
    return index >= 0 && index < kNames ? Names()[index].c_str() : nullptr;
}
CColor CColor::GetColorFromIndex(int index)
{
    return index >= 0 && index < kNames ? CXNamedColors::GetColor(index) : 0;
}

CString CColor::GetName() const
{
    const COLORREF colour = *this;
    for (int i = kNames - 1; i >= 0; --i) // of two names for one colour, the later
        if (CXNamedColors::GetColor(i) == colour)
            return GetNameFromIndex(i);
    return "#" + GetString();
}

// --- conversions without an object ---

void CColor::RGBtoHSL(const COLOR_RGB* rgb, COLOR_HSL* hsl)
{
    const float r = rgb->red / 255.0f, g = rgb->green / 255.0f, b = rgb->blue / 255.0f;
    const float highest = std::max({r, g, b}), lowest = std::min({r, g, b});
    const float sum = highest + lowest, spread = highest - lowest;
    float hue = 0, saturation = 0;
    if (spread > 0) {
        if (highest == r)
            hue = 60 * (g - b) / spread + (g < b ? 360 : 0);
        else if (highest == g)
            hue = 60 * (b - r) / spread + 120;
        else
            hue = 60 * (r - g) / spread + 240;
        saturation = spread / (sum <= 1 ? sum : 2 - sum);
    }
    hsl->hue = std::clamp(hue, 0.0f, 360.0f);
    hsl->saturation = std::clamp(saturation, 0.0f, 1.0f) * 100;
    hsl->luminance = std::clamp(sum / 2, 0.0f, 1.0f) * 100;
}

void CColor::HSLtoRGB(const COLOR_HSL* hsl, COLOR_RGB* rgb)
{
    const float s = hsl->saturation / 100, l = hsl->luminance / 100;
    const float high = l >= 0.5f ? l + s - l * s : l * (1 + s), low = 2 * l - high;
    const auto channel = [&](float at) {
        if (at < 0)
            at += 1;
        else if (at > 1)
            at -= 1;
        float value = low;
        if (6 * at < 1)
            value = low + (high - low) * 6 * at;
        else if (2 * at < 1)
            value = high;
        else if (3 * at < 2)
            value = low + (high - low) * (2.0f / 3 - at) * 6;
        return static_cast<BYTE>(std::clamp((s == 0 ? l : value) * 255, 0.0f, 255.0f));
    };
    const float turn = hsl->hue / 360;
    rgb->red = channel(turn + 1.0f / 3);
    rgb->green = channel(turn);
    rgb->blue = channel(turn - 1.0f / 3);
}
