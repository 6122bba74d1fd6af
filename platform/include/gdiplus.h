// Smooth drawing: surfaces with transparency, and what draws on them.
//
//     Gdiplus::Bitmap picture(width, height);
//     Gdiplus::Graphics graphics(&picture);
//     graphics.SetSmoothingMode(Gdiplus::SmoothingModeHighQuality);
//     const Gdiplus::SolidBrush brush(Gdiplus::Color(255, 0, 0));
//     graphics.FillPie(&brush, {10, 10, 200, 120}, 0, 90);
//
// What is filled reaches from edge to edge of the pixels, while lines run through their middles: one of width 1
// between whole coordinates is a crisp row of pixels. Angles are degrees, clockwise from 3 o'clock, as they are seen
// from the middle of an ellipse. Every call answers what became of it; before GdiplusStartup nothing is drawn.
#pragma once

#include "win/gdi.h"

#include <functional>
#include <memory>
#include <vector>

namespace gdi {
class Outline;
struct Picture;
struct Pixels;
}

namespace Gdiplus {

// clang-format off
enum Status { Ok = 0, GenericError = 1, InvalidParameter = 2, OutOfMemory = 3, NotImplemented = 6,
    Win32Error = 7, GdiplusNotInitialized = 18 };
// clang-format on

struct GdiplusStartupInput
{
    UINT GdiplusVersion = 1;
    void* DebugEventCallback = nullptr;
    BOOL SuppressBackgroundThread = FALSE, SuppressExternalCodecs = FALSE;
};
Status GdiplusStartup(ULONG_PTR* token, const GdiplusStartupInput*, void* output);
void GdiplusShutdown(ULONG_PTR token); // 0, of a start that failed, is let be

typedef float REAL;

struct PointF
{
    PointF() = default;
    PointF(REAL x, REAL y) : X(x), Y(y) {}
    bool operator==(const PointF&) const = default;
    REAL X = 0, Y = 0;
};

struct RectF
{
    RectF() = default;
    RectF(REAL x, REAL y, REAL width, REAL height) : X(x), Y(y), Width(width), Height(height) {}
    REAL X = 0, Y = 0, Width = 0, Height = 0;
};

typedef DWORD ARGB;
class Color
{
public:
    constexpr Color() : Color(0, 0, 0) {}
    constexpr Color(ARGB value) : m_argb(value) {}
    constexpr Color(BYTE r, BYTE g, BYTE b) : Color(255, r, g, b) {}
    constexpr Color(BYTE a, BYTE r, BYTE g, BYTE b) : m_argb(ARGB(a) << 24 | ARGB(r) << 16 | ARGB(g) << 8 | b) {}
    constexpr BYTE GetAlpha() const { return m_argb >> 24; }
    constexpr BYTE GetRed() const { return m_argb >> 16; }
    constexpr BYTE GetGreen() const { return m_argb >> 8; }
    constexpr BYTE GetBlue() const { return m_argb; }
    constexpr ARGB GetValue() const { return m_argb; }
    void SetValue(ARGB value) { m_argb = value; }
    constexpr COLORREF ToCOLORREF() const { return RGB(GetRed(), GetGreen(), GetBlue()); }
    void SetFromCOLORREF(COLORREF c) { *this = Color(GetRValue(c), GetGValue(c), GetBValue(c)); }
    bool operator==(const Color&) const = default;

private:
    ARGB m_argb;
};

// --- surfaces ---

typedef INT PixelFormat;
constexpr PixelFormat PixelFormat32bppARGB = 0x26200A; // the only one that surfaces have

class Bitmap
{
public:
    Bitmap(INT width, INT height, PixelFormat = PixelFormat32bppARGB); // clear all over
    Bitmap(const Bitmap&) = delete;
    Bitmap& operator=(const Bitmap&) = delete;

    Status GetLastStatus() const { return m_status; } // of the constructor
    UINT GetWidth() const;
    UINT GetHeight() const;
    Status GetPixel(INT x, INT y, Color*) const;
    Bitmap* Clone(INT x, INT y, INT width, INT height, PixelFormat) const; // a part; null when it leaves the picture
    Status GetHBITMAP(const Color& background, HBITMAP*) const;            // a DIB section, the caller's
    Status Save(const WCHAR* file, const CLSID* encoder) const;

private:
    friend class Graphics;
    friend class CachedBitmap;
    std::shared_ptr<gdi::Picture> m_surface; // null when it could not be made
    Status m_status = Ok;
};

// A kind of picture file that Save can write.
struct ImageCodecInfo
{
    CLSID Clsid;
    const WCHAR* MimeType;
};
Status GetImageEncodersSize(UINT* count, UINT* bytes);
Status GetImageEncoders(UINT count, UINT bytes, ImageCodecInfo*);

// A picture as it is now, made ready to be shown again and again.
class CachedBitmap
{
public:
    CachedBitmap(const Bitmap*, const class Graphics*);
    CachedBitmap(const CachedBitmap&) = delete;
    CachedBitmap& operator=(const CachedBitmap&) = delete;
    Status GetLastStatus() const { return m_surface ? Ok : InvalidParameter; }

private:
    friend class Graphics;
    std::shared_ptr<gdi::Picture> m_surface;
};

// --- brushes and pens ---

class Brush
{
public:
    // Colours along a line and at right angles to it; beyond its ends they begin anew.
    struct Colours
    {
        Color first, last;
        PointF from, to;
        bool isPlain = true; // the first one everywhere
    };
    const Colours& GetColours() const { return m_colours; }

protected:
    explicit Brush(const Colours& colours) : m_colours(colours) {}
    Colours m_colours;
};

class SolidBrush : public Brush
{
public:
    explicit SolidBrush(const Color& color) : Brush({color}) {}
};

enum LinearGradientMode { LinearGradientModeVertical = 1 };

// A line without length gives no colours: nothing is drawn with it.
class LinearGradientBrush : public Brush
{
public:
    LinearGradientBrush(const PointF& from, const PointF& to, const Color& first, const Color& last)
        : Brush({first, last, from, to, false})
    {
    }
    LinearGradientBrush(const RectF& r, const Color& first, const Color& last, LinearGradientMode)
        : LinearGradientBrush(PointF(r.X, r.Y), PointF(r.X, r.Y + r.Height), first, last)
    {
    }
    Status SetLinearColors(const Color& first, const Color& last)
    {
        m_colours.first = first;
        m_colours.last = last;
        return Ok;
    }
};

class Pen
{
public:
    explicit Pen(const Color& color, REAL width = 1) : m_colours({color}), m_width(width) {}
    explicit Pen(const Brush* brush, REAL width = 1) : m_colours(brush->GetColours()), m_width(width) {}
    Status SetColor(const Color& color)
    {
        m_colours = {color};
        return Ok;
    }
    const Brush::Colours& GetColours() const { return m_colours; }
    REAL GetWidth() const { return m_width; }

private:
    Brush::Colours m_colours;
    REAL m_width;
};

// --- shapes ---

// Areas that lie within one another cut each other out.
class GraphicsPath
{
public:
    // These two go on where the last one ended, with a line to their beginning.
    Status AddLine(REAL x1, REAL y1, REAL x2, REAL y2);
    Status AddLine(const PointF& a, const PointF& b) { return AddLine(a.X, a.Y, b.X, b.Y); }
    Status AddArc(const RectF& ellipse, REAL start, REAL sweep);
    Status CloseFigure(); // what is added next begins another one
    // These are closed.
    Status AddPie(const RectF& ellipse, REAL start, REAL sweep);
    Status AddPolygon(const PointF*, INT count);

    Status GetLastPoint(PointF*) const; // of a pie: where its arc ends
    BOOL IsVisible(REAL x, REAL y) const;
    BOOL IsVisible(const PointF& p) const { return IsVisible(p.X, p.Y); }

private:
    friend class Graphics;
    struct Figure
    {
        std::vector<PointF> points; // curves are cut finely
        bool isClosed = false;
    };
    Status Append(const std::vector<PointF>&, bool asFigure);
    std::vector<Figure> m_figures;
};

// --- texts ---

// clang-format off
enum FontStyle { FontStyleRegular = 0, FontStyleBold = 1, FontStyleItalic = 2, FontStyleUnderline = 4,
    FontStyleStrikeout = 8 };
// clang-format on

class Font
{
public:
    Font(const WCHAR* face, REAL points, INT style = FontStyleRegular); // an unknown face: the nearest there is
    LOGFONT GetLogFont(int dotsPerInch) const;

private:
    LOGFONT m_record {};
    REAL m_points;
};

enum StringAlignment { StringAlignmentNear, StringAlignmentCenter, StringAlignmentFar };
enum StringFormatFlags { StringFormatFlagsDirectionRightToLeft = 1, StringFormatFlagsNoWrap = 0x1000 };

class StringFormat
{
public:
    explicit StringFormat(INT flags = 0) : m_flags(flags) {}
    Status SetAlignment(StringAlignment); // along the line: "far" is its end, the left with texts from right to left
    Status SetLineAlignment(StringAlignment); // downwards
    INT GetFormatFlags() const { return m_flags; }
    StringAlignment GetAlignment() const { return m_alignment; }
    StringAlignment GetLineAlignment() const { return m_lineAlignment; }

private:
    INT m_flags;
    StringAlignment m_alignment = StringAlignmentNear, m_lineAlignment = StringAlignmentNear;
};

// --- drawing ---

// clang-format off
enum SmoothingMode { SmoothingModeDefault, SmoothingModeHighSpeed, SmoothingModeHighQuality, SmoothingModeNone,
    SmoothingModeAntiAlias };
// clang-format on

class Graphics
{
public:
    explicit Graphics(HDC dc) : m_dc(dc) {} // in its logical coordinates
    explicit Graphics(Bitmap*);
    Graphics(const Graphics&) = delete;
    Graphics& operator=(const Graphics&) = delete;

    Status SetSmoothingMode(SmoothingMode);      // edges are hard until it is set
    Status TranslateTransform(REAL dx, REAL dy); // moves what is drawn from now on

    Status FillRectangle(const Brush*, const RectF&);
    Status FillRectangle(const Brush* brush, REAL x, REAL y, REAL width, REAL height)
    {
        return FillRectangle(brush, RectF(x, y, width, height));
    }
    Status FillPolygon(const Brush*, const PointF*, INT count);
    Status FillPie(const Brush*, const RectF& ellipse, REAL start, REAL sweep);
    Status FillPath(const Brush*, const GraphicsPath*);

    Status DrawLine(const Pen*, REAL x1, REAL y1, REAL x2, REAL y2);
    Status DrawLine(const Pen* pen, const PointF& a, const PointF& b) { return DrawLine(pen, a.X, a.Y, b.X, b.Y); }
    Status DrawPie(const Pen*, const RectF& ellipse, REAL start, REAL sweep);
    Status DrawPath(const Pen*, const GraphicsPath*);

    // Stretched over the rectangle, whose edges fall between pixels.
    Status DrawImage(const Bitmap*, INT x, INT y, INT width, INT height);
    Status DrawCachedBitmap(const CachedBitmap*, INT x, INT y);

    // A length of -1 is the whole text. A layout without size has room for any line. A text is cut at its layout's
    // edges.
    Status DrawString(const WCHAR*, INT length, const Font*, const RectF& layout, const StringFormat*, const Brush*);
    Status MeasureString(const WCHAR*, INT length, const Font*, const RectF& layout, RectF* box) const;

private:
    struct Placing;
    Status Ready() const;
    Placing Place() const;
    int DotsPerInch() const;
    Status Fill(const gdi::Outline&, const Brush::Colours&, int fillMode, const Placing&);
    Status Lay(const gdi::Picture&, const RECT& to);
    // Calls draw(pixels, part) for each part of a box that can be painted.
    void EachPart(const RECT& box, const std::function<void(const gdi::Pixels&, const RECT&)>& draw);

    std::shared_ptr<gdi::Picture> m_surface; // null: the context's
    HDC m_dc = nullptr;
    bool m_isSmooth = false;
    REAL m_dx = 0, m_dy = 0;
};
}
