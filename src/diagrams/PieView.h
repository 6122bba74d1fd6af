// What a pie shows, and where: all that painting and hit testing need, apart from any window. Two equal views look the
// same.
//
// Angles are degrees, clockwise from 3 o'clock: 90 is the front of a tilted pie.
#pragma once

#include "ZAMCommon.h"

#include "gdiplus.h"

enum pie_chart_style : int { PIE_DOUGHNUT, PIE_FLAT, PIE_TILTED };
enum pie_dock_style : int { PIE_DOCK_TOP_LEFT, PIE_DOCK_TOP, PIE_DOCK_BOTTOM };

struct pie_chart_element // a slice
{
    double value = 0;
    float fraction = 0; // of the pie
    float sweep = 0;
    float lightFactor = 120, darkFactor = 10;
    Gdiplus::Color lightColour, darkColour, baseColour;
    CString label, name;
    float projectedSweep = 0;             // as seen on the tilted pie
    BYTE alpha = 255;                     // of the tilted pie's faces
    Gdiplus::PointF startPoint, endPoint; // on the rim of its upper face
    int id = 0;                           // the order in which slices came
    BOOL isSelected = FALSE;
    int distance = 0; // by which it is pulled out, in pixels

    bool operator==(const pie_chart_element&) const = default;
};

struct PieLook
{
    pie_chart_style style = PIE_TILTED;
    float startAngle = 0;
    float inclineAngle = 0;  // 0 to 89
    float depthFactor = 0.5; // thickness, relative to the greatest
    int horizontalOffset = 0;
    COLORREF parentColour = RGB(255, 255, 255); // in the corners

    Gdiplus::Color backColour {255, 255, 255}, backLight {255, 255, 255}, backDark {255, 255, 255};
    float backLightFactor = 200, backDarkFactor = 10;
    bool hasBackGradient = true;

    CString title, titleFace = "Arial";
    int titlePoints = 10, titleStyle = Gdiplus::FontStyleBold;
    Gdiplus::Color titleColour {255, 255, 0};
    bool hasTitle = true, isTitleDocked = true;
    CPoint titlePlace {0, 0};
    pie_dock_style titleSide = PIE_DOCK_TOP_LEFT;

    bool hasLabels = true, hasPercentages = true;
    CString percentFace = "Arial";
    Gdiplus::Color labelColour {0, 0, 0}, highlight {107, 230, 255};
    Gdiplus::Color labelBox {0, 255, 255, 255}; // behind the labels: nothing until the host wants one

    bool operator==(const PieLook&) const = default;
};

class PieView
{
public:
    PieLook look;
    std::vector<pie_chart_element> elements;
    CSize size {0, 0};
    int firstLabel = 0;
    int labelRight = 0; // where the labels end
    CString caption;    // of a picture in a file

    bool operator==(const PieView&) const = default;

    CRect Bound() const; // what the pie fills, as an ellipse
    int LabelLeft() const { return std::max(2 * size.cx / 3, 130); }

    static constexpr int kLabelHeight = 15, kLabelPitch = 20; // a row, and from row to row
    static int LabelsHeight(int count) { return count * kLabelPitch - (kLabelPitch - kLabelHeight); }

    void Project();              // finds how the slices lie on the tilted pie, once all else is set
    int ElementAt(CPoint) const; // -1: none
    void Draw(Gdiplus::Graphics&) const;

private:
    struct Slice // of a flat pie
    {
        float start, sweep;
        Gdiplus::RectF rect; // of the whole ellipse, pulled out with the slice
    };
    float Start() const { return std::fmod(look.startAngle, 360.0f); } // of the first slice
    std::vector<Slice> Slices() const;
    static CSize PulledOut(const pie_chart_element&, float middle);
    static Gdiplus::RectF Hole(const Gdiplus::RectF& slice); // of a doughnut

    // One face of a tilted pie. They are drawn in the order of their layers, the ones further back first.
    struct Face
    {
        enum Layer { Lower, Upright, Upper } layer;
        int element;
        float nearness; // of an upright one
        bool isTurnedAway;
        Gdiplus::GraphicsPath path;
        float top = 0, bottom = 0; // of its gradient
        bool operator<(const Face& f) const { return layer != f.layer ? layer < f.layer : nearness < f.nearness; }
    };
    struct Disc // the tilted pie's upper and lower face
    {
        CRect upper, lower;
        int Height() const { return lower.top - upper.top; }
    };
    Disc FindDisc() const;
    double Projected(double angle) const; // as seen from the middle of the tilted pie
    std::vector<Face> Faces() const;
    void AddFaces(std::vector<Face>&, int element, float start, const Disc&) const;
    Gdiplus::PointF OnUpperFace(const pie_chart_element&, float start, float part) const;
    Gdiplus::PointF PercentagePlace(const pie_chart_element&, float start, float part) const;

    static constexpr BYTE kGlow = 100; // opacity of the highlight that lies over a selected slice
    static Gdiplus::Color WithAlpha(const Gdiplus::Color& c, BYTE alpha)
    {
        return {alpha, c.GetRed(), c.GetGreen(), c.GetBlue()};
    }

    void DrawBack(Gdiplus::Graphics&) const;
    void DrawTitle(Gdiplus::Graphics&) const;
    CSize Panel() const { return {std::max<int>(size.cx, 200), std::max<int>(size.cy, 100)}; }
    Gdiplus::LinearGradientBrush BackBrush() const;
    void DrawFlat(Gdiplus::Graphics&) const;
    void DrawTilted(Gdiplus::Graphics&) const;
    void DrawLabels(Gdiplus::Graphics&) const;
    void DrawPercentages(Gdiplus::Graphics&) const;
    void DrawPercentage(Gdiplus::Graphics&, const Gdiplus::Font&, const pie_chart_element&, float start,
                        std::vector<CRect>& taken) const;
    void DrawCaption(Gdiplus::Graphics&) const;
};
