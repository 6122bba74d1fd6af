// Drawing objects and their handles.
#include "framework/ThreadState.h"

#include "gdi/Icons.h"

using framework::Thread;

IMPLEMENT_DYNCREATE(CGdiObject, CObject)
IMPLEMENT_DYNAMIC(CPen, CGdiObject)
IMPLEMENT_DYNAMIC(CBrush, CGdiObject)
IMPLEMENT_DYNAMIC(CFont, CGdiObject)
IMPLEMENT_DYNAMIC(CBitmap, CGdiObject)
IMPLEMENT_DYNAMIC(CRgn, CGdiObject)

static CGdiObject* makeFor(HGDIOBJ handle)
{
    // The wrapper's class follows the type of the handle, so that a checked cast to CPen or CFont
    // succeeds. Both kinds of pen share one class, and a handle of another type gets the plain
    // base class.
    switch (::GetObjectType(handle)) {
    case OBJ_PEN:
    case OBJ_EXTPEN: return new CPen;
    case OBJ_BRUSH: return new CBrush;
    case OBJ_FONT: return new CFont;
    case OBJ_BITMAP: return new CBitmap;
    case OBJ_REGION: return new CRgn;
    default: return new CGdiObject;
    }
}

CGdiObject* CGdiObject::FromHandle(HGDIOBJ handle) { return Thread().drawingObjects.Find(handle, makeFor); }
void CGdiObject::DeleteTempMap() { Thread().drawingObjects.DropPassing(); }

BOOL CGdiObject::Attach(HGDIOBJ handle)
{
    if (!handle)
        return FALSE;
    Thread().drawingObjects.Attach(m_hObject = handle, this);
    return TRUE;
}

HGDIOBJ CGdiObject::Detach()
{
    // The map forgets the pair before the member is cleared, because it needs the handle to find
    // it. From then on the caller owns the handle.
    if (m_hObject)
        Thread().drawingObjects.Detach(m_hObject, this);
    return std::exchange(m_hObject, nullptr);
}

// Detaching first keeps the map from holding a deleted handle, whose value the system may use
// again.
BOOL CGdiObject::DeleteObject() { return m_hObject && ::DeleteObject(Detach()); }

CPen::CPen(int style, int width, COLORREF colour)
{
    // A constructor cannot return FALSE, so it throws; callers that want to test the result use
    // the default constructor and the Create method.
    if (!CreatePen(style, width, colour))
        AfxThrowResourceException();
}

CPen::CPen(int style, int width, const LOGBRUSH* brush, int dashes, const DWORD* lengths)
{
    if (!CreatePen(style, width, brush, dashes, lengths))
        AfxThrowResourceException();
}

CBrush::CBrush(COLORREF colour)
{
    if (!CreateSolidBrush(colour))
        AfxThrowResourceException();
}

CBrush::CBrush(int hatch, COLORREF colour)
{
    if (!CreateHatchBrush(hatch, colour))
        AfxThrowResourceException();
}

CBrush::CBrush(CBitmap* bitmap)
{
    if (!CreatePatternBrush(bitmap))
        AfxThrowResourceException();
}

BOOL CBrush::CreatePatternBrush(CBitmap* bitmap) { return bitmap && Attach(::CreatePatternBrush(*bitmap)); }

BOOL CFont::CreatePointFont(int tenthsOfPoint, LPCSTR face, CDC* dc)
{
    LOGFONT font {};
    font.lfCharSet = DEFAULT_CHARSET;
    // The height holds tenths of a point for now; CreatePointFontIndirect turns it into logical
    // units. A face name longer than 31 characters is cut.
    font.lfHeight = tenthsOfPoint;
    lstrcpyn(font.lfFaceName, face, LF_FACESIZE);
    return CreatePointFontIndirect(&font, dc);
}

BOOL CFont::CreatePointFontIndirect(const LOGFONT* wanted, CDC* dc)
{
    constexpr int kTenthsPerInch = 720;
    const HDC device = dc ? dc->m_hAttribDC : ::GetDC(nullptr);
    // An inch has 72 points, so 720 tenths: at 96 pixels per inch, 120 tenths make 96 * 120 / 720
    // = 16 pixels. The origin is converted too, since subtracting it removes any shift of the
    // coordinate system and leaves a pure length.
    POINT height {0, MulDiv(::GetDeviceCaps(device, LOGPIXELSY), wanted->lfHeight, kTenthsPerInch)}, origin {0, 0};
    ::DPtoLP(device, &height, 1);
    ::DPtoLP(device, &origin, 1);
    // Only the screen context borrowed above is given back; a context passed in stays with the
    // caller.
    if (!dc)
        ::ReleaseDC(nullptr, device);
    LOGFONT font = *wanted;
    // A negative height asks for the height of the characters without internal leading, and abs
    // keeps the sign right when the y axis points up.
    font.lfHeight = -abs(height.y - origin.y);
    return CreateFontIndirect(&font);
}

BOOL CBitmap::LoadBitmap(LPCSTR name) { return Attach(::LoadBitmap(AfxFindResourceHandle(name, RT_BITMAP), name)); }

HBITMAP AfxLoadSysColorBitmap(HINSTANCE module, HRSRC bitmap)
{
    // The resource memory belongs to the module, so nothing is freed here.
    return gdi::BitmapInButtonColours(LockResource(LoadResource(module, bitmap)), SizeofResource(module, bitmap));
}

BOOL CBitmap::CreateCompatibleBitmap(CDC* dc, int width, int height)
{
    // The bitmap takes the format of this context. A fresh memory context holds a monochrome
    // bitmap, so pass the context of a window or the screen to get colours.
    return Attach(::CreateCompatibleBitmap(dc->m_hDC, width, height));
}
