// How the docking markers look, and the shape that shows where a dragged tab would go; and the arrangements that the
// markers come in.
#pragma once

#include "docking/DockingMarkers.h"

class AFX_EXT_CLASS DockingMarkersDrawBase : public DockingMarkersDraw
{
public:
    void DrawMarker(DockingMarkers*, CDC*, const CRect*, DOCKMARKER, CImageList* images, bool highlight,
                    bool disable) override;
    void DrawSelectWindow(DockingMarkers*, CDC*, const CRect*, bool tab, bool top, int tabHeight) override;
    void DrawSelectFrame(DockingMarkers*, CDC*, const CRect* now, const CRect* before, bool tab, bool top,
                         int tabHeight) override;

protected:
    virtual void DrawSelectFrame(DockingMarkers*, CDC*, const CRect*); // inverts what the clip region leaves
    virtual int GetSelectBarBorderWidth(DockingMarkers*);
    virtual int GetSelectFrameWidth(DockingMarkers*);
    virtual COLORREF GetSelectBarInsideColor(DockingMarkers*);
    virtual COLORREF GetSelectBarBorderColor(DockingMarkers*);
    virtual void DrawSelectBarInside(DockingMarkers*, CDC*, const CRect*);
    virtual void DrawSelectBarBorder(DockingMarkers*, CDC*, const CRect*);
    // The corners of a page with one tab, outside and inside of a border of that width.
    virtual void GetOuterOutline(DockingMarkers*, const CRect*, bool top, int tabHeight, int width, POINT points[8]);
    virtual void GetInnerOutline(DockingMarkers*, const CRect*, bool top, int tabHeight, int width, POINT points[8]);

private:
    bool ClipBorder(DockingMarkers*, CDC*, const CRect&, bool tab, bool top, int tabHeight, int width, CRgn& inside);
};

class AFX_EXT_CLASS DockingMarkersDraw_custom1 : public DockingMarkersDrawBase // hatched
{
protected:
    using DockingMarkersDrawBase::DrawSelectFrame;
    void DrawSelectFrame(DockingMarkers*, CDC*, const CRect*) override;
    int GetSelectBarBorderWidth(DockingMarkers*) override { return 1; }
    int GetSelectFrameWidth(DockingMarkers*) override { return 2; }
    COLORREF GetSelectBarBorderColor(DockingMarkers*) override { return RGB(60, 60, 60); }
    void DrawSelectBarInside(DockingMarkers*, CDC*, const CRect*) override;
};

class AFX_EXT_CLASS DockingMarkersDraw_VS2003 : public DockingMarkersDrawBase
{
protected:
    int GetSelectFrameWidth(DockingMarkers*) override { return 8; }
};

class AFX_EXT_CLASS DockingMarkersDraw_VS2005 : public DockingMarkersDrawBase
{
protected:
    int GetSelectBarBorderWidth(DockingMarkers*) override { return 2; }
};

class AFX_EXT_CLASS DockingMarkersDraw_VS2008 : public DockingMarkersDrawBase
{
};

class AFX_EXT_CLASS DockingMarkersDraw_VS2010 : public DockingMarkersDrawBase // the tab begins at the left edge
{
protected:
    int GetSelectBarBorderWidth(DockingMarkers*) override { return 5; }
    COLORREF GetSelectBarInsideColor(DockingMarkers*) override;
    void GetOuterOutline(DockingMarkers*, const CRect*, bool top, int tabHeight, int width, POINT points[8]) override;
    void GetInnerOutline(DockingMarkers*, const CRect*, bool top, int tabHeight, int width, POINT points[8]) override;
};

// --- arrangements ---

struct AFX_EXT_CLASS MarkersLayoutA : DockingMarkers::LayoutPane // separate buttons
{
    MarkersLayoutA();
};
struct AFX_EXT_CLASS MarkersLayoutB : DockingMarkers::LayoutPane // arrows on a cross
{
    MarkersLayoutB();
};
struct AFX_EXT_CLASS MarkersLayoutC : DockingMarkers::LayoutPane // the same, larger
{
    MarkersLayoutC();
};
