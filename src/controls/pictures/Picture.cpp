/*
 * Loads a picture from a file, a resource or a buffer, and draws or saves it. The first two
 * loaders end in LoadFromBuffer, which creates m_picture and sets its size. Every loader releases
 * the old picture first, so a failed load leaves none. The picture knows its size in hundredths of
 * a millimetre; pixels are worked out for a usual screen when loading, and for the given context
 * in RenderScaled and UpdateSizeForDC.
 */
#include "controls/pictures/Picture.h"

#include "drawing/Selected.h"

#include "afxpriv.h"

static constexpr int kUsualDots = 96; // an inch
static constexpr WORD kEnglish = 9;

static void tell(const char* text)
{
    const CWnd* const owner = AfxGetMainWnd();
    MessageBoxEx(owner ? owner->m_hWnd : nullptr, text, "CPicture Error", MB_OK | MB_ICONERROR, kEnglish);
}

static void tell(CFileException& error)
{
    char text[255] = "";
    error.GetErrorMessage(text, sizeof text);
    tell(text);
}

void CPicture::ReleasePicture()
{
    m_picture.reset();
    m_height = m_bytes = m_width = 0;
}

BOOL CPicture::LoadFromFile(const CString& path)
{
    ReleasePicture();
    std::vector<BYTE> bytes;
    CFileException failure;
    CFile file;
    // Open reports through `failure` and does not throw it, while reading throws a pointer that
    // has to be deleted below.
    if (!file.Open(path, CFile::modeRead | CFile::typeBinary, &failure))
        return tell(failure), FALSE;
    try {
        bytes = ReadBytes(file);
    } catch (CFileException* error) {
        tell(*error);
        error->Delete();
        return FALSE;
    }
    return LoadFromBuffer(bytes.data(), int(bytes.size()));
}

BOOL CPicture::LoadFromResource(UINT id, const char* type)
{
    ReleasePicture();
    const LPCSTR name = MAKEINTRESOURCE(id);
    // The resource may be in an extension DLL; the calls that follow must use the module found
    // here.
    const HINSTANCE module = AfxFindResourceHandle(name, type);
    const HRSRC resource = FindResource(module, name, type);
    if (!resource)
        return tell("FindResource() Failed\t"), FALSE;
    const HGLOBAL loaded = LoadResource(module, resource);
    if (!loaded)
        return tell("LoadResource() Failed\t"), FALSE;
    // This memory belongs to the module and is not freed.
    void* const bytes = LockResource(loaded);
    if (!bytes)
        return tell("LockResource() Failed\t"), FALSE;
    return LoadFromBuffer(static_cast<BYTE*>(bytes), int(SizeofResource(module, resource)));
}

BOOL CPicture::LoadFromBuffer(BYTE* file, int size)
{
    ReleasePicture();
    HRESULT result;
    // A size below 0 counts as empty.
    m_picture = ReadPicture({file, size_t(std::max(size, 0))}, &result);
    // Two failures have a message of their own; any other ends in the plain FALSE below.
    if (result == E_OUTOFMEMORY)
        return tell("Can not allocate enough memory\t"), FALSE;
    if (result == E_NOINTERFACE)
        return tell("IPicture interface is not supported\t"), FALSE;
    if (!m_picture)
        return FALSE;
    const CSize whole = SizeInHimetric(*m_picture);
    m_bytes = size;
    // 2540 units are an inch, and so 96 pixels here.
    m_width = ToPixels(whole.cx, kUsualDots);
    m_height = ToPixels(whole.cy, kUsualDots);
    return TRUE;
}

BOOL CPicture::SaveToFile(const CString& path)
{
    if (!m_picture)
        return FALSE;
    IStream* stream = nullptr;
    LONG bytes = 0;
    HGLOBAL memory = nullptr;
    // TRUE lets the stream free its memory with its last release. `memory` is therefore good only
    // while `owner` lives, and must not be freed here.
    if (CreateStreamOnHGlobal(nullptr, TRUE, &stream) != S_OK)
        return tell("Can not allocate enough memory\t"), FALSE;
    const std::unique_ptr<IStream, ReleaseObject> owner(stream);
    if (FAILED(m_picture->SaveAsFile(stream, TRUE, &bytes)) || GetHGlobalFromStream(stream, &memory) != S_OK)
        return tell("Can not allocate enough memory\t"), FALSE;
    // CMirrorFile can write to a temporary file and put it in the old one's place on Close, which
    // is why Close stands within the try.
    CMirrorFile file;
    CFileException refusal;
    if (!file.Open(path, CFile::modeCreate | CFile::modeWrite | CFile::typeBinary, &refusal))
        return tell(refusal), FALSE;
    try {
        // Writes the count that SaveAsFile gave, as the memory block can be larger than the
        // picture.
        file.Write(GlobalLock(memory), UINT(bytes));
        GlobalUnlock(memory);
        file.Close();
    } catch (CFileException* error) {
        tell(*error);
        error->Delete();
        return FALSE;
    }
    return TRUE;
}

BOOL CPicture::RenderToRect(CDC* dc, CRect rect) const
{
    return dc && m_picture && DrawWhole(*m_picture, dc->m_hDC, rect);
}

BOOL CPicture::RenderScaled(CDC* dc, CPoint origin, CPoint extra, int scaleX, int scaleY) const
{
    if (!dc || !m_picture)
        return FALSE;
    const CSize whole = SizeInHimetric(*m_picture);
    // An inch at 96 dots and a scale of 2 gives 192 pixels; an `extra` of 10 widens only the first
    // rectangle, to 202.
    const CSize size(ToPixels(whole.cx, dc->GetDeviceCaps(LOGPIXELSX)) * scaleX,
                     ToPixels(whole.cy, dc->GetDeviceCaps(LOGPIXELSY)) * scaleY);
    return DrawWhole(*m_picture, dc->m_hDC, CRect(origin, size + CSize(extra)), CRect(origin, size));
}

BOOL CPicture::DrawBitmapResource(CDC* dc, UINT id, int x, int y)
{
    CBitmap bitmap;
    BITMAP facts;
    if (!dc || !bitmap.LoadBitmap(id) || !bitmap.GetBitmap(&facts))
        return FALSE;
    // Made after the bitmap, and so gone before it.
    PictureDC picture(dc, bitmap);
    return dc->BitBlt(x, y, facts.bmWidth, facts.bmHeight, &picture, 0, 0, SRCCOPY);
}

BOOL CPicture::UpdateSizeForDC(CDC* dc)
{
    // Cleared first, so that FALSE leaves 0 and not the size for an earlier context.
    m_width = m_height = 0;
    if (!dc || !m_picture)
        return FALSE;
    const CSize whole = SizeInHimetric(*m_picture);
    // When printing, an inch counts 96 pixels whatever the printer's resolution; on a screen the
    // context's own value is used.
    m_width = ToPixels(whole.cx, dc->IsPrinting() ? kUsualDots : dc->GetDeviceCaps(LOGPIXELSX));
    m_height = ToPixels(whole.cy, dc->IsPrinting() ? kUsualDots : dc->GetDeviceCaps(LOGPIXELSY));
    return TRUE;
}
