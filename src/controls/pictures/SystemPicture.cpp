/*
 * Reads files and resources into memory, has the system make a picture of the bytes and draws it.
 * ReadPicture copies its input into a stream of its own, so the caller's bytes are needed only
 * during the call.
 */
#include "controls/pictures/SystemPicture.h"

SystemPicture ReadPicture(std::span<const BYTE> file, HRESULT* result)
{
    HRESULT ignored;
    HRESULT& why = result ? *result : ignored;
    // Set ahead of each step, so that every early return already has its reason.
    why = E_INVALIDARG;
    if (file.empty() || file.size() > INT_MAX) // the loader takes no bytes for all there are
        return nullptr;
    std::unique_ptr<void, HGLOBAL (*)(HGLOBAL)> memory(GlobalAlloc(GMEM_MOVEABLE, file.size()), &GlobalFree);
    why = E_OUTOFMEMORY;
    if (!memory)
        return nullptr;
    std::copy(file.begin(), file.end(), static_cast<BYTE*>(GlobalLock(memory.get())));
    GlobalUnlock(memory.get());
    IStream* made = nullptr;
    why = CreateStreamOnHGlobal(memory.get(), TRUE, &made);
    if (why != S_OK)
        return nullptr;
    // With TRUE above, the stream frees the memory when it is released; keeping it here as well
    // would free it twice.
    memory.release(); // the stream's by now
    const std::unique_ptr<IStream, ReleaseObject> stream(made);
    void* picture = nullptr;
    why = OleLoadPicture(stream.get(), LONG(file.size()), FALSE, IID_IPicture, &picture);
    return SystemPicture(static_cast<IPicture*>(picture));
}

CSize SizeInHimetric(IPicture& picture)
{
    OLE_XSIZE_HIMETRIC width = 0;
    OLE_YSIZE_HIMETRIC height = 0;
    picture.get_Width(&width);
    picture.get_Height(&height);
    return {width, height};
}

BOOL DrawWhole(IPicture& picture, HDC dc, const CRect& to, const CRect& bounds)
{
    const CSize whole = SizeInHimetric(picture);
    // The picture's vertical axis points upwards, so the source starts at its full height and runs
    // down by a negative one.
    return picture.Render(dc, to.left, to.top, to.Width(), to.Height(), 0, whole.cy, whole.cx, -whole.cy, &bounds)
           == S_OK;
}

std::vector<BYTE> ReadBytes(CFile& file)
{
    std::vector<BYTE> bytes(file.GetLength());
    bytes.resize(file.Read(bytes.data(), UINT(bytes.size())));
    return bytes;
}

std::span<const BYTE> ResourceBytes(const char* name, const char* type)
{
    // Searches the extension libraries too; the calls below need the same module.
    const HINSTANCE module = AfxFindResourceHandle(name, type);
    const HRSRC resource = FindResource(module, name, type);
    const HGLOBAL loaded = resource ? LoadResource(module, resource) : nullptr;
    const void* const bytes = loaded ? LockResource(loaded) : nullptr;
    return bytes ? std::span(static_cast<const BYTE*>(bytes), SizeofResource(module, resource))
                 : std::span<const BYTE>();
}
