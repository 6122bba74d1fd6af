// Device contexts and drawing objects as classes. Each member is the function of its name with the handle put in.
#pragma once

#include "afx.h"

// Ties GDI handles to C++ objects and forwards drawing calls to the system. A Create function
// hands its new handle to Attach, whose answer becomes its own, and the destructor deletes what
// the object still holds. Drawing runs through a CDC: select an object, draw, then select the
// former one back before the new one is destroyed, because a selected object must not be deleted.
// Handles that come from the system are turned into objects by FromHandle. Three further contexts
// belong to a window.
class CWnd;
class CDC;

// Gives a derived class its typed FromHandle and the conversion that lets its objects stand where
// the system wants a handle. The cast down is unchecked, so the caller must know that the handle
// is of this kind.
#define AFX_FROM_HANDLE(class_name, handle) \
    static class_name* FromHandle(handle h) { return static_cast<class_name*>(CGdiObject::FromHandle(h)); } \
    operator handle() const { return static_cast<handle>(m_hObject); }

class CGdiObject : public CObject
{
    DECLARE_DYNCREATE(CGdiObject)
public:
    CGdiObject() = default;
    // Runs for derived classes too, so a pen or brush on the stack has to be out of its context
    // before its scope ends.
    ~CGdiObject() override { DeleteObject(); }
    // A copy would hold the same handle, and both destructors would delete it.
    CGdiObject(const CGdiObject&) = delete;
    CGdiObject& operator=(const CGdiObject&) = delete;

    // Null while the object has nothing; the Create functions fill it through Attach.
    HGDIOBJ m_hObject = nullptr;
    operator HGDIOBJ() const { return m_hObject; }
    HGDIOBJ GetSafeHandle() const { return m_hObject; }
    // The object of a handle; a passing one when nobody made one, gone when the message loop idles.
    static CGdiObject* FromHandle(HGDIOBJ);
    static void DeleteTempMap();
    BOOL Attach(HGDIOBJ);
    HGDIOBJ Detach();
    BOOL DeleteObject();
    // The record must suit the kind of handle, such as LOGFONT for a font. The answer is the
    // number of bytes written, 0 on failure. The leading colons reach the system's function
    // instead of this one.
    int GetObject(int size, void* record) const { return ::GetObject(m_hObject, size, record); }
    UINT GetObjectType() const { return ::GetObjectType(m_hObject); }
    // Stock objects belong to the system, and deleting one does no harm, so the destructor needs
    // no special case.
    BOOL CreateStockObject(int which) { return Attach(GetStockObject(which)); }
    BOOL UnrealizeObject() { return TRUE; }
    // Compares handles, not looks: two pens made with the same colour and width differ, while two
    // empty objects are equal.
    bool operator==(const CGdiObject& other) const { return m_hObject == other.m_hObject; }
};

class CPen : public CGdiObject
{
    DECLARE_DYNAMIC(CPen)
public:
    CPen() = default;
    CPen(int style, int width, COLORREF colour); // throws
    CPen(int style, int width, const LOGBRUSH*, int dashes = 0, const DWORD* = nullptr);
    AFX_FROM_HANDLE(CPen, HPEN)
    BOOL CreatePen(int style, int width, COLORREF colour) { return Attach(::CreatePen(style, width, colour)); }
    // The style combines PS_GEOMETRIC or PS_COSMETIC with the line's look; a cosmetic pen must
    // have width 1. Dash lengths go with PS_USERSTYLE, and other styles take the defaults 0 and
    // null.
    BOOL CreatePen(int style, int width, const LOGBRUSH* brush, int dashes = 0, const DWORD* lengths = nullptr)
    {
        return Attach(::ExtCreatePen(style, width, brush, dashes, lengths));
    }
    int GetLogPen(LOGPEN* pen) { return GetObject(sizeof *pen, pen); }
};

class CBitmap;
class CBrush : public CGdiObject
{
    DECLARE_DYNAMIC(CBrush)
public:
    CBrush() = default;
    explicit CBrush(COLORREF); // throws
    CBrush(int hatch, COLORREF);
    explicit CBrush(CBitmap*);
    AFX_FROM_HANDLE(CBrush, HBRUSH)
    BOOL CreateSolidBrush(COLORREF colour) { return Attach(::CreateSolidBrush(colour)); }
    BOOL CreateHatchBrush(int hatch, COLORREF colour) { return Attach(::CreateHatchBrush(hatch, colour)); }
    BOOL CreatePatternBrush(CBitmap*);
    // The system owns and shares these brushes, so deleting one has no effect.
    BOOL CreateSysColorBrush(int colour) { return Attach(GetSysColorBrush(colour)); }
    int GetLogBrush(LOGBRUSH* brush) { return GetObject(sizeof *brush, brush); }
};

class CFont : public CGdiObject
{
    DECLARE_DYNAMIC(CFont)
public:
    AFX_FROM_HANDLE(CFont, HFONT)
    BOOL CreateFontIndirect(const LOGFONT* font) { return Attach(::CreateFontIndirect(font)); }
    // A negative height is that of the characters, a positive one that of the whole cell with its
    // internal leading. A width of 0 lets the system choose one to match. Angles are in tenths of
    // a degree, so 900 is a quarter turn.
    BOOL CreateFont(int height, int width, int escapement, int orientation, int weight, BYTE italic, BYTE underline,
                    BYTE strikeOut, BYTE charSet, BYTE outPrecision, BYTE clipPrecision, BYTE quality,
                    BYTE pitchAndFamily, LPCSTR face)
    {
        return Attach(::CreateFont(height, width, escapement, orientation, weight, italic, underline, strikeOut,
                                   charSet, outPrecision, clipPrecision, quality, pitchAndFamily, face));
    }
    // 120 asks for 12 points, which at 96 dots per inch are 12 * 96 / 72 = 16 pixels.
    BOOL CreatePointFont(int tenthsOfPoint, LPCSTR face, CDC* = nullptr);
    BOOL CreatePointFontIndirect(const LOGFONT*, CDC* = nullptr); // its height in tenths of a point
    int GetLogFont(LOGFONT* font) { return GetObject(sizeof *font, font); }
};

class CBitmap : public CGdiObject
{
    DECLARE_DYNAMIC(CBitmap)
public:
    AFX_FROM_HANDLE(CBitmap, HBITMAP)
    BOOL LoadBitmap(LPCSTR name); // found through the chain of modules
    BOOL LoadBitmap(UINT id) { return LoadBitmap(MAKEINTRESOURCE(id)); }
    // The null module means the system's own bitmaps, so the program's modules are not searched.
    BOOL LoadOEMBitmap(UINT id) { return Attach(::LoadBitmap(nullptr, MAKEINTRESOURCE(id))); }
    // Rows of `data` are padded to 16 bits: a row of 20 pixels at one bit each needs 3 bytes and
    // takes 4. With null the pixels start undefined.
    BOOL CreateBitmap(int width, int height, UINT planes, UINT bits, const void* data)
    {
        return Attach(::CreateBitmap(width, height, planes, bits, data));
    }
    // Pass the window's or screen's context here, not a fresh memory one: that still holds a
    // monochrome bitmap, and the result would be monochrome too.
    BOOL CreateCompatibleBitmap(CDC*, int width, int height);
    int GetBitmap(BITMAP* bitmap) const { return GetObject(sizeof *bitmap, bitmap); }
    DWORD SetBitmapBits(DWORD size, const void* bits) { return ::SetBitmapBits(*this, size, bits); }
};

class CRgn : public CGdiObject
{
    DECLARE_DYNAMIC(CRgn)
public:
    AFX_FROM_HANDLE(CRgn, HRGN)
    BOOL CreateRectRgn(int l, int t, int r, int b) { return Attach(::CreateRectRgn(l, t, r, b)); }
    BOOL CreateRectRgnIndirect(LPCRECT rect) { return Attach(::CreateRectRgnIndirect(rect)); }
    BOOL CreateRoundRectRgn(int l, int t, int r, int b, int width, int height)
    {
        return Attach(::CreateRoundRectRgn(l, t, r, b, width, height));
    }
    BOOL CreateEllipticRgn(int l, int t, int r, int b) { return Attach(::CreateEllipticRgn(l, t, r, b)); }
    BOOL CreatePolygonRgn(const POINT* points, int count, int mode)
    {
        return Attach(::CreatePolygonRgn(points, count, mode));
    }
    // Reshapes a region that exists already; it makes no handle, so one of the Create functions
    // must come first. The right and bottom edges lie outside.
    void SetRectRgn(int l, int t, int r, int b) { ::SetRectRgn(*this, l, t, r, b); }
    void SetRectRgn(LPCRECT r) { SetRectRgn(r->left, r->top, r->right, r->bottom); }
    // This region receives the result and must exist beforehand. The answer is the kind of region,
    // where an empty one is NULLREGION, 1, and failure is ERROR, 0. A null `b` is for RGN_COPY,
    // which reads `a` alone.
    int CombineRgn(const CRgn* a, const CRgn* b, int how)
    {
        return ::CombineRgn(*this, a ? HRGN(*a) : nullptr, b ? HRGN(*b) : nullptr, how);
    }
    int CopyRgn(const CRgn* from) { return CombineRgn(from, nullptr, RGN_COPY); }
    int OffsetRgn(int x, int y) { return ::OffsetRgn(*this, x, y); }
    int OffsetRgn(POINT by) { return OffsetRgn(by.x, by.y); }
    // Call it with null data first to learn the size in bytes, then again with a buffer that
    // large.
    int GetRegionData(RGNDATA* data, int size) const { return static_cast<int>(::GetRegionData(*this, size, data)); }
    BOOL PtInRegion(int x, int y) const { return ::PtInRegion(*this, x, y); }
    BOOL PtInRegion(POINT p) const { return PtInRegion(p.x, p.y); }
};

// Drawing goes to m_hDC; what is asked of the context is asked of m_hAttribDC, nearly always the same one.
class CDC : public CObject
{
    DECLARE_DYNCREATE(CDC)
public:
    // Setters write to m_hDC and most getters read m_hAttribDC. A class that keeps the two apart
    // must override the virtual setters to change both, else text would be measured with one font
    // and drawn with another.
    HDC m_hDC = nullptr, m_hAttribDC = nullptr;
    BOOL m_bPrinting = FALSE;

    CDC() = default;
    ~CDC() override;
    CDC(const CDC&) = delete;
    CDC& operator=(const CDC&) = delete;

    operator HDC() const { return m_hDC; }
    HDC GetSafeHdc() const { return m_hDC; }
    static CDC* FromHandle(HDC);
    static void DeleteTempMap();
    BOOL Attach(HDC);
    HDC Detach();
    virtual void SetAttribDC(HDC dc) { m_hAttribDC = dc; }
    virtual void SetOutputDC(HDC dc) { m_hDC = dc; }
    // Forgets the handle without freeing it; whoever made the context still has to.
    virtual void ReleaseAttribDC() { m_hAttribDC = nullptr; }
    virtual void ReleaseOutputDC() { m_hDC = nullptr; }
    BOOL IsPrinting() const { return m_bPrinting; }
    CWnd* GetWindow() const;

    BOOL CreateDC(LPCSTR driver, LPCSTR device, LPCSTR output, const void* mode)
    {
        return Attach(::CreateDC(driver, device, output, mode));
    }
    // Null gives a context like the screen's. A new memory context holds a bitmap of a single
    // monochrome pixel, so select a larger one before drawing.
    BOOL CreateCompatibleDC(CDC* dc) { return Attach(::CreateCompatibleDC(dc ? dc->m_hDC : nullptr)); }
    BOOL DeleteDC();
    virtual int SaveDC() { return ::SaveDC(m_hDC); }
    // Takes the number that SaveDC gave, or -1 for the latest state. Going back to an earlier
    // state drops those saved after it.
    virtual BOOL RestoreDC(int saved) { return ::RestoreDC(m_hDC, saved); }
    int GetDeviceCaps(int what) const { return ::GetDeviceCaps(m_hAttribDC, what); }

    // objects: each answers the one selected before
    CPen* SelectObject(CPen* pen)
    {
        // The former pen may be a passing object of FromHandle, so select it back within the same
        // handler rather than keeping the pointer.
        return CPen::FromHandle((HPEN)::SelectObject(m_hDC, pen ? pen->m_hObject : nullptr));
    }
    CBrush* SelectObject(CBrush* brush)
    {
        return CBrush::FromHandle((HBRUSH)::SelectObject(m_hDC, brush ? brush->m_hObject : nullptr));
    }
    // Virtual for fonts, unlike its neighbours. An override hides the other overloads of the name
    // in its class, which then needs a using declaration for them.
    virtual CFont* SelectObject(CFont* font)
    {
        return CFont::FromHandle((HFONT)::SelectObject(m_hDC, font ? font->m_hObject : nullptr));
    }
    // A bitmap goes into memory contexts, and into one at a time; the system refuses it while
    // another holds it.
    CBitmap* SelectObject(CBitmap* bitmap)
    {
        return CBitmap::FromHandle((HBITMAP)::SelectObject(m_hDC, bitmap ? bitmap->m_hObject : nullptr));
    }
    // The odd one out: the system copies the region and answers its kind, not the former object.
    // The caller may destroy the region at once and has nothing to select back.
    int SelectObject(CRgn* region) { return SelectClipRgn(region); }
    // Not for a region behind a base pointer: the system then answers a number for the region's
    // kind, which is no handle for FromHandle.
    CGdiObject* SelectObject(CGdiObject* object)
    {
        return CGdiObject::FromHandle(::SelectObject(m_hDC, object ? object->m_hObject : nullptr));
    }
    // Also a way to free one's own pen or brush for deletion when the former object was not kept.
    virtual CGdiObject* SelectStockObject(int which)
    {
        return CGdiObject::FromHandle(::SelectObject(m_hDC, GetStockObject(which)));
    }
    CPen* GetCurrentPen() const { return CPen::FromHandle((HPEN)::GetCurrentObject(m_hAttribDC, OBJ_PEN)); }
    CBrush* GetCurrentBrush() const { return CBrush::FromHandle((HBRUSH)::GetCurrentObject(m_hAttribDC, OBJ_BRUSH)); }
    CFont* GetCurrentFont() const { return CFont::FromHandle((HFONT)::GetCurrentObject(m_hAttribDC, OBJ_FONT)); }
    CBitmap* GetCurrentBitmap() const
    {
        return CBitmap::FromHandle((HBITMAP)::GetCurrentObject(m_hAttribDC, OBJ_BITMAP));
    }

    // attributes: each answers the one before
    virtual COLORREF SetBkColor(COLORREF colour) { return ::SetBkColor(m_hDC, colour); }
    COLORREF GetBkColor() const { return ::GetBkColor(m_hAttribDC); }
    virtual COLORREF SetTextColor(COLORREF colour) { return ::SetTextColor(m_hDC, colour); }
    COLORREF GetTextColor() const { return ::GetTextColor(m_hAttribDC); }
    int SetBkMode(int mode) { return ::SetBkMode(m_hDC, mode); }
    int GetBkMode() const { return ::GetBkMode(m_hAttribDC); }
    int SetPolyFillMode(int mode) { return ::SetPolyFillMode(m_hDC, mode); }
    int SetROP2(int mode) { return ::SetROP2(m_hDC, mode); }
    int GetROP2() const { return ::GetROP2(m_hAttribDC); }
    // After HALFTONE call SetBrushOrg, or the brush pattern may be misaligned.
    int SetStretchBltMode(int mode) { return ::SetStretchBltMode(m_hDC, mode); }
    UINT SetTextAlign(UINT how) { return ::SetTextAlign(m_hDC, how); }
    UINT GetTextAlign() const { return ::GetTextAlign(m_hAttribDC); }
    CPoint SetBrushOrg(int x, int y)
    {
        CPoint old;
        ::SetBrushOrgEx(m_hDC, x, y, &old);
        return old;
    }
    CPoint SetBrushOrg(POINT p) { return SetBrushOrg(p.x, p.y); }
    // Read from m_hDC, where SetBrushOrg sets it, and not from m_hAttribDC like most getters.
    CPoint GetBrushOrg() const
    {
        CPoint org;
        ::GetBrushOrgEx(m_hDC, &org);
        return org;
    }
    COLORREF GetNearestColor(COLORREF colour) const { return ::GetNearestColor(m_hAttribDC, colour); }

    // mapping
    virtual int SetMapMode(int mode) { return ::SetMapMode(m_hDC, mode); }
    int GetMapMode() const { return ::GetMapMode(m_hAttribDC); }
    virtual CPoint SetViewportOrg(int x, int y)
    {
        CPoint old;
        ::SetViewportOrgEx(m_hDC, x, y, &old);
        return old;
    }
    CPoint SetViewportOrg(POINT p) { return SetViewportOrg(p.x, p.y); }
    CPoint GetViewportOrg() const
    {
        CPoint org;
        ::GetViewportOrgEx(m_hAttribDC, &org);
        return org;
    }
    // Moves the origin from where it is, while SetViewportOrg puts it at a given place; both
    // answer the place before.
    virtual CPoint OffsetViewportOrg(int x, int y)
    {
        CPoint old;
        ::OffsetViewportOrgEx(m_hDC, x, y, &old);
        return old;
    }
    // Extents take effect in the map modes MM_ISOTROPIC and MM_ANISOTROPIC. In the isotropic mode
    // set the window's extent first, because the system trims the viewport's to keep both axes in
    // scale.
    virtual CSize SetViewportExt(int x, int y)
    {
        CSize old;
        ::SetViewportExtEx(m_hDC, x, y, &old);
        return old;
    }
    CSize SetViewportExt(SIZE s) { return SetViewportExt(s.cx, s.cy); }
    CSize GetViewportExt() const
    {
        CSize extent;
        ::GetViewportExtEx(m_hAttribDC, &extent);
        return extent;
    }
    CPoint SetWindowOrg(int x, int y)
    {
        CPoint old;
        ::SetWindowOrgEx(m_hDC, x, y, &old);
        return old;
    }
    CPoint SetWindowOrg(POINT p) { return SetWindowOrg(p.x, p.y); }
    CPoint GetWindowOrg() const
    {
        CPoint org;
        ::GetWindowOrgEx(m_hAttribDC, &org);
        return org;
    }
    virtual CSize SetWindowExt(int x, int y)
    {
        CSize old;
        ::SetWindowExtEx(m_hDC, x, y, &old);
        return old;
    }
    CSize SetWindowExt(SIZE s) { return SetWindowExt(s.cx, s.cy); }
    CSize GetWindowExt() const
    {
        CSize extent;
        ::GetWindowExtEx(m_hAttribDC, &extent);
        return extent;
    }
    void DPtoLP(LPPOINT points, int count = 1) const { ::DPtoLP(m_hAttribDC, points, count); }
    // A RECT is laid out as two points, so its corners convert in one call. In a map mode whose y
    // axis points up, top comes out greater than bottom.
    void DPtoLP(LPRECT rect) const { ::DPtoLP(m_hAttribDC, reinterpret_cast<POINT*>(rect), 2); }
    void DPtoLP(LPSIZE) const;
    // A logical x becomes (x - window origin) * viewport extent / window extent + viewport origin.
    // With x 150, origins 100 and 10, and extents 200 and 400, that is 50 * 400 / 200 + 10 = 110.
    void LPtoDP(LPPOINT points, int count = 1) const { ::LPtoDP(m_hAttribDC, points, count); }
    void LPtoDP(LPRECT rect) const { ::LPtoDP(m_hAttribDC, reinterpret_cast<POINT*>(rect), 2); }
    void LPtoDP(LPSIZE) const;

    // clipping
    virtual int GetClipBox(LPRECT box) const { return ::GetClipBox(m_hAttribDC, box); }
    // Null removes the clipping. The region is in device units, unlike the rectangles of
    // IntersectClipRect, and is copied, so it may be destroyed afterwards.
    virtual int SelectClipRgn(CRgn* region) { return ::SelectClipRgn(m_hDC, region ? HRGN(*region) : nullptr); }
    // A null region is allowed with RGN_COPY, where it removes the clipping.
    int SelectClipRgn(CRgn* region, int how)
    {
        return ::ExtSelectClipRgn(m_hDC, region ? HRGN(*region) : nullptr, how);
    }
    // Can narrow the clipping but not widen it again; put SaveDC and RestoreDC around a passing
    // limit.
    int IntersectClipRect(int l, int t, int r, int b) { return ::IntersectClipRect(m_hDC, l, t, r, b); }
    int IntersectClipRect(LPCRECT r) { return IntersectClipRect(r->left, r->top, r->right, r->bottom); }
    int ExcludeClipRect(int l, int t, int r, int b) { return ::ExcludeClipRect(m_hDC, l, t, r, b); }
    int ExcludeClipRect(LPCRECT r) { return ExcludeClipRect(r->left, r->top, r->right, r->bottom); }
    UINT SetBoundsRect(LPCRECT null, UINT flags) { return ::SetBoundsRect(m_hDC, null, flags); }
    UINT GetBoundsRect(LPRECT bounds, UINT flags) { return ::GetBoundsRect(m_hAttribDC, bounds, flags); }
    BOOL RectVisible(LPCRECT r) const { return ::RectVisible(m_hDC, r); }

    // lines and shapes
    CPoint MoveTo(int x, int y)
    {
        CPoint old;
        ::MoveToEx(m_hDC, x, y, &old);
        return old;
    }
    CPoint MoveTo(POINT p) { return MoveTo(p.x, p.y); }
    // The last point is left out: from (0, 0) to (10, 0) the pixels 0 to 9 are drawn. The current
    // position still moves to the end, so lines join without drawing a corner twice.
    BOOL LineTo(int x, int y) { return ::LineTo(m_hDC, x, y); }
    BOOL LineTo(POINT p) { return LineTo(p.x, p.y); }
    CPoint GetCurrentPosition() const
    {
        CPoint p;
        ::GetCurrentPositionEx(m_hDC, &p);
        return p;
    }
    BOOL Polyline(const POINT* points, int count) { return ::Polyline(m_hDC, points, count); }
    BOOL Polygon(const POINT* points, int count) { return ::Polygon(m_hDC, points, count); }
    // `counts` has one number of points for each polygon, and `points` holds their corners one
    // after another.
    BOOL PolyPolygon(const POINT* points, const int* counts, int polygons)
    {
        return ::PolyPolygon(m_hDC, points, counts, polygons);
    }
    // The first curve takes four points and each further one three, starting where the last ended:
    // two curves need 7.
    BOOL PolyBezier(const POINT* points, int count) { return ::PolyBezier(m_hDC, points, count); }
    // Outlined with the selected pen and filled with the selected brush. Right and bottom are
    // outside: 0, 0, 10, 10 covers the pixels 0 to 9.
    BOOL Rectangle(int l, int t, int r, int b) { return ::Rectangle(m_hDC, l, t, r, b); }
    BOOL Rectangle(LPCRECT r) { return Rectangle(r->left, r->top, r->right, r->bottom); }
    BOOL RoundRect(int l, int t, int r, int b, int width, int height)
    {
        return ::RoundRect(m_hDC, l, t, r, b, width, height);
    }
    BOOL RoundRect(LPCRECT r, POINT corner)
    {
        return RoundRect(r->left, r->top, r->right, r->bottom, corner.x, corner.y);
    }
    BOOL Ellipse(int l, int t, int r, int b) { return ::Ellipse(m_hDC, l, t, r, b); }
    BOOL Ellipse(LPCRECT r) { return Ellipse(r->left, r->top, r->right, r->bottom); }
    // The two points need not lie on the curve: they set the directions from the centre in which
    // the arc starts and ends. It runs counterclockwise unless the context says otherwise.
    BOOL Arc(int l, int t, int r, int b, int x1, int y1, int x2, int y2)
    {
        return ::Arc(m_hDC, l, t, r, b, x1, y1, x2, y2);
    }
    BOOL Arc(LPCRECT r, POINT from, POINT to)
    {
        return Arc(r->left, r->top, r->right, r->bottom, from.x, from.y, to.x, to.y);
    }
    BOOL Pie(int l, int t, int r, int b, int x1, int y1, int x2, int y2)
    {
        return ::Pie(m_hDC, l, t, r, b, x1, y1, x2, y2);
    }
    BOOL Pie(LPCRECT r, POINT from, POINT to)
    {
        return Pie(r->left, r->top, r->right, r->bottom, from.x, from.y, to.x, to.y);
    }

    // fills and frames
    void FillRect(LPCRECT rect, CBrush* brush) { ::FillRect(m_hDC, rect, *brush); }
    // Draws a border one unit wide with the brush; the pen plays no part. The brush is
    // dereferenced, so it may not be null.
    void FrameRect(LPCRECT rect, CBrush* brush) { ::FrameRect(m_hDC, rect, *brush); }
    // A second call with the same rectangle restores the picture.
    void InvertRect(LPCRECT rect) { ::InvertRect(m_hDC, rect); }
    // Writes an empty text whose opaque background fills the rectangle, so no brush has to be
    // made, selected or deleted.
    void FillSolidRect(LPCRECT rect, COLORREF colour) // also leaves it as the back colour
    {
        ::SetBkColor(m_hDC, colour);
        ::ExtTextOut(m_hDC, 0, 0, ETO_OPAQUE, rect, nullptr, 0, nullptr);
    }
    void FillSolidRect(int x, int y, int width, int height, COLORREF colour)
    {
        // The system wants edges, not sizes: 10, 20, 30, 40 becomes the rectangle 10, 20, 40, 60.
        FillSolidRect(CRect(x, y, x + width, y + height), colour);
    }
    void Draw3dRect(LPCRECT r, COLORREF topLeft, COLORREF bottomRight)
    {
        Draw3dRect(r->left, r->top, r->right - r->left, r->bottom - r->top, topLeft, bottomRight);
    }
    void Draw3dRect(int x, int y, int width, int height, COLORREF topLeft, COLORREF bottomRight);
    BOOL FillRgn(CRgn* region, CBrush* brush) { return ::FillRgn(m_hDC, *region, *brush); }
    BOOL FrameRgn(CRgn* region, CBrush* brush, int width, int height)
    {
        return ::FrameRgn(m_hDC, *region, *brush, width, height);
    }
    // The rectangle is not const because BF_ADJUST shrinks it to the room inside the edge.
    BOOL DrawEdge(LPRECT rect, UINT edge, UINT flags) { return ::DrawEdge(m_hDC, rect, edge, flags); }
    BOOL DrawFrameControl(LPRECT rect, UINT kind, UINT state) { return ::DrawFrameControl(m_hDC, rect, kind, state); }
    // Drawn by inverting, so the same call again removes it. Paint over it in between and the
    // second call leaves a trace.
    void DrawFocusRect(LPCRECT rect) { ::DrawFocusRect(m_hDC, rect); }
    static CBrush* GetHalftoneBrush();
    BOOL DrawIcon(int x, int y, HICON icon) { return ::DrawIcon(m_hDC, x, y, icon); }
    BOOL DrawIcon(POINT p, HICON icon) { return DrawIcon(p.x, p.y, icon); }
    // The brush matters with DSS_MONO, which paints the picture's shape in its colour.
    BOOL DrawState(POINT p, SIZE s, HBITMAP bitmap, UINT flags, HBRUSH brush = nullptr)
    {
        return ::DrawState(m_hDC, brush, nullptr, (LPARAM)bitmap, 0, p.x, p.y, s.cx, s.cy, flags | DST_BITMAP);
    }
    BOOL DrawState(POINT p, SIZE s, CBitmap* bitmap, UINT flags, CBrush* brush = nullptr)
    {
        return DrawState(p, s, HBITMAP(*bitmap), flags, brush ? HBRUSH(*brush) : nullptr);
    }
    BOOL DrawState(POINT p, SIZE s, HICON icon, UINT flags, HBRUSH brush = nullptr)
    {
        return ::DrawState(m_hDC, brush, nullptr, (LPARAM)icon, 0, p.x, p.y, s.cx, s.cy, flags | DST_ICON);
    }
    // A length of 0 means that the text ends at its zero byte. With `prefix` an ampersand
    // underlines the character behind it.
    BOOL DrawState(POINT p, SIZE s, LPCSTR text, UINT flags, BOOL prefix = TRUE, int length = 0, HBRUSH brush = nullptr)
    {
        return ::DrawState(m_hDC, brush, nullptr, (LPARAM)text, length, p.x, p.y, s.cx, s.cy,
                           flags | (prefix ? DST_PREFIXTEXT : DST_TEXT));
    }

    // pixels
    BOOL PatBlt(int x, int y, int width, int height, DWORD rop) { return ::PatBlt(m_hDC, x, y, width, height, rop); }
    // A null source suits operations that read none, such as BLACKNESS or PATCOPY.
    BOOL BitBlt(int x, int y, int width, int height, CDC* from, int fromX, int fromY, DWORD rop)
    {
        return ::BitBlt(m_hDC, x, y, width, height, from ? from->m_hDC : nullptr, fromX, fromY, rop);
    }
    // When the source and target widths differ in sign the picture is mirrored, and likewise for
    // the heights.
    BOOL StretchBlt(int x, int y, int width, int height, CDC* from, int fromX, int fromY, int fromWidth, int fromHeight,
                    DWORD rop)
    {
        return ::StretchBlt(m_hDC, x, y, width, height, from ? from->m_hDC : nullptr, fromX, fromY, fromWidth,
                            fromHeight, rop);
    }
    // CLR_INVALID when the point lies outside the clipping.
    COLORREF GetPixel(int x, int y) const { return ::GetPixel(m_hDC, x, y); }
    COLORREF GetPixel(POINT p) const { return GetPixel(p.x, p.y); }
    COLORREF SetPixel(int x, int y, COLORREF colour) { return ::SetPixel(m_hDC, x, y, colour); }
    COLORREF SetPixel(POINT p, COLORREF colour) { return SetPixel(p.x, p.y, colour); }
    // Answers success alone, not the colour that the device really set as SetPixel does, which
    // spares reading it back.
    BOOL SetPixelV(int x, int y, COLORREF colour) { return ::SetPixelV(m_hDC, x, y, colour); }
    // Moves pixels but does not invalidate what it uncovers: the caller paints that from `update`
    // or `box`. The region must exist already, as its shape is replaced.
    BOOL ScrollDC(int dx, int dy, LPCRECT scroll, LPCRECT clip, CRgn* update, LPRECT box)
    {
        return ::ScrollDC(m_hDC, dx, dy, scroll, clip, update ? HRGN(*update) : nullptr, box);
    }

    // text
    virtual BOOL TextOut(int x, int y, LPCSTR text, int bytes) { return ::TextOut(m_hDC, x, y, text, bytes); }
    // Goes through the virtual overload, so an override of that one sees these calls too.
    BOOL TextOut(int x, int y, const CString& text) { return TextOut(x, y, text, text.GetLength()); }
    // Null widths take the font's own spacing; otherwise there is one advance for each character
    // cell. The rectangle counts with ETO_OPAQUE or ETO_CLIPPED.
    virtual BOOL ExtTextOut(int x, int y, UINT options, LPCRECT rect, LPCSTR text, UINT bytes, int* widths)
    {
        return ::ExtTextOut(m_hDC, x, y, options, rect, text, bytes, widths);
    }
    BOOL ExtTextOut(int x, int y, UINT options, LPCRECT rect, const CString& text, int* widths)
    {
        return ExtTextOut(x, y, options, rect, text, text.GetLength(), widths);
    }
    // -1 bytes means text that ends with a zero. With DT_CALCRECT nothing is drawn and the
    // rectangle is fitted to the text. The answer is the text's height.
    virtual int DrawText(LPCSTR text, int bytes, LPRECT rect, UINT format)
    {
        return ::DrawText(m_hDC, text, bytes, rect, format);
    }
    int DrawText(const CString& text, LPRECT rect, UINT format)
    {
        return DrawText(text, text.GetLength(), rect, format);
    }
    // Measures a single line with the font of m_hAttribDC; line breaks do not add height.
    CSize GetTextExtent(LPCSTR text, int bytes) const
    {
        CSize size;
        ::GetTextExtentPoint32(m_hAttribDC, text, bytes, &size);
        return size;
    }
    CSize GetTextExtent(const CString& text) const { return GetTextExtent(text, text.GetLength()); }
    // Measured on m_hAttribDC like GetTextExtent, in spite of the name.
    CSize GetOutputTextExtent(const CString& text) const { return GetTextExtent(text); }
    CSize GetTabbedTextExtent(LPCSTR text, int bytes, int tabs, LPINT stops) const
    {
        // The system packs the size into one number, the width in the low word: 0x00100040 is 64
        // wide and 16 high.
        return CSize(::GetTabbedTextExtent(m_hAttribDC, text, bytes, tabs, stops));
    }
    BOOL GetTextMetrics(TEXTMETRIC* metrics) const { return ::GetTextMetrics(m_hAttribDC, metrics); }
    BOOL GetOutputTextMetrics(TEXTMETRIC* metrics) const { return GetTextMetrics(metrics); }

    // a printer's pages
    int StartDoc(const DOCINFO* document) { return ::StartDoc(m_hDC, document); }
    int StartDoc(LPCSTR name)
    {
        // The record starts with its own size. A null output sends the document to the context's
        // device instead of a file.
        const DOCINFO document {sizeof document, name, nullptr, nullptr, 0};
        return StartDoc(&document);
    }
    // Pages lie between StartDoc and EndDoc, each enclosed by StartPage and EndPage. A result of 0
    // or less means failure.
    int StartPage() { return ::StartPage(m_hDC); }
    int EndPage() { return ::EndPage(m_hDC); }
    int EndDoc() { return ::EndDoc(m_hDC); }
    // Ends the document in place of EndDoc and drops what is not yet printed.
    int AbortDoc() { return ::AbortDoc(m_hDC); }
};

// For handlers of WM_PAINT: it validates the area to be painted, without which the message would
// keep coming.
class CPaintDC : public CDC
{
    DECLARE_DYNAMIC(CPaintDC)
public:
    explicit CPaintDC(CWnd*); // throws
    ~CPaintDC() override;
    // Has the rectangle that needs painting; ending the paint takes the same record, so it stays
    // for the object's life.
    PAINTSTRUCT m_ps;

protected:
    HWND m_hWnd;
};
class CClientDC : public CDC
{
    DECLARE_DYNAMIC(CClientDC)
public:
    explicit CClientDC(CWnd*);
    ~CClientDC() override;

protected:
    // Kept because the system wants the window along with the context when it is released.
    HWND m_hWnd;
};
// Covers the frame and caption too, with its origin at the window's corner and not the client
// area's.
class CWindowDC : public CDC
{
    DECLARE_DYNAMIC(CWindowDC)
public:
    explicit CWindowDC(CWnd*);
    ~CWindowDC() override;

protected:
    HWND m_hWnd;
};
