/*
 * Lists the picture formats that can be written and saves a bitmap in one of them. A caller asks
 * for the size of the list, fetches it into memory of its own, picks an entry and hands its class
 * id to Bitmap::Save, which finds the same row again and calls its writer. The three functions
 * read one constant table, so a new row shows up in each.
 */
#include "gdiplus/Startup.h"
#include "kernel/StoredFiles.h"
#include "kernel/Text.h"
#include "pictures/Formats.h"

namespace Gdiplus {
namespace {

struct Encoder
{
    ImageCodecInfo info;
    std::string (*write)(const gdi::Picture&);
};

constexpr CLSID idOf(DWORD first) { return {first, 0x1A04, 0x11D3, {0x9A, 0x73, 0x00, 0x00, 0xF8, 0x1E, 0xF3, 0x2E}}; }

constexpr Encoder kEncoders[] = {{{idOf(0x557CF400), u"image/bmp"}, pictures::ToBmp},
                                 {{idOf(0x557CF401), u"image/jpeg"}, pictures::ToJpeg},
                                 {{idOf(0x557CF402), u"image/gif"}, pictures::ToGif},
                                 {{idOf(0x557CF406), u"image/png"}, pictures::ToPng}};

}

Status GetImageEncodersSize(UINT* count, UINT* bytes)
{
    if (!count || !bytes)
        return InvalidParameter;
    *count = std::size(kEncoders);
    *bytes = *count * sizeof(ImageCodecInfo);
    // Both numbers are filled in even before startup; only the status tells the difference.
    return IsStarted() ? Ok : GdiplusNotInitialized;
}

Status GetImageEncoders(UINT count, UINT bytes, ImageCodecInfo* list)
{
    // The count must match the table exactly, while the memory may be larger than needed.
    if (!list || count != std::size(kEncoders) || bytes < count * sizeof *list)
        return InvalidParameter;
    std::transform(kEncoders, std::end(kEncoders), list, [](const Encoder& encoder) { return encoder.info; });
    return IsStarted() ? Ok : GdiplusNotInitialized;
}

Status Bitmap::Save(const WCHAR* file, const CLSID* id) const
{
    if (!IsStarted())
        return GdiplusNotInitialized;
    // A null id matches no row, so it ends as InvalidParameter below and is not dereferenced.
    const auto encoder =
        std::find_if(kEncoders, std::end(kEncoders), [id](const Encoder& e) { return id && e.info.Clsid == *id; });
    if (!file || !m_surface || encoder == std::end(kEncoders))
        return InvalidParameter;
    const std::string bytes = encoder->write(*m_surface);
    if (bytes.empty())
        return GenericError;
    // Any result of StoreFile other than zero counts as a failure.
    return kernel::StoreFile(kernel::ToMachinePath(kernel::Narrow(file).c_str()), bytes) ? Win32Error : Ok;
}
}
