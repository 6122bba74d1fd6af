#include "drawing/ColorBlend.h"

template <class Change> static Gdiplus::Color EachChannel(Gdiplus::Color colour, Change change)
{
    const auto channel = [&](float value) { return static_cast<BYTE>(std::clamp(change(value), 0.0f, 255.0f)); };
    return {channel(colour.GetRed()), channel(colour.GetGreen()), channel(colour.GetBlue())};
}

Gdiplus::Color zam_lighten_color(Gdiplus::Color colour, float amount)
{
    return EachChannel(colour, [=](float x) { return x + (255.0f - x) / 255.0f * amount; });
}

Gdiplus::Color zam_darken_color(Gdiplus::Color colour, float amount)
{
    return EachChannel(colour, [=](float x) { return x - x / 255.0f * amount; });
}

COLORREF zam_blend_color(COLORREF first, COLORREF second, BYTE weight)
{
    const float f = weight / 255.0f;
    const auto mix = [f](BYTE a, BYTE b) { return static_cast<BYTE>((1.0f - f) * a + f * b); };
    return RGB(mix(GetRValue(first), GetRValue(second)), mix(GetGValue(first), GetGValue(second)),
               mix(GetBValue(first), GetBValue(second)));
}

bool IsDark(COLORREF ground) // to the eye
{
    return 299 * GetRValue(ground) + 587 * GetGValue(ground) + 114 * GetBValue(ground) < 128 * 1000;
}
