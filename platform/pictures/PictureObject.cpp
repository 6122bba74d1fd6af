/*
 * Offers picture files to clients as IPicture objects. OleLoadPicture collects the bytes of the
 * stream, has them decoded and puts pixels and bytes together into one object. Sizes are told in
 * hundredths of a millimetre by the screen's resolution, and Render takes the part to draw in the
 * same unit, turns it into pixels and scales it onto the device. SaveAsFile writes the bytes that
 * were loaded, so nothing is encoded anew.
 */
#include "gdi/Sampler.h"
#include "kernel/Counted.h"
#include "kernel/SystemFacts.h"
#include "olectl.h"
#include "pictures/Formats.h"
#include "win/kernel.h"

namespace pictures {
namespace {

constexpr int kPerInch = 2540; // hundredths of a millimetre

class PictureObject : public kernel::Counted<IPicture, IID_IPicture>
{
public:
    PictureObject(PicturePtr picture, std::vector<BYTE> file) : m_picture(std::move(picture)), m_file(std::move(file))
    {
    }

    HRESULT get_Width(OLE_XSIZE_HIMETRIC* width) override { return Answer(Size().cx, width); }
    HRESULT get_Height(OLE_YSIZE_HIMETRIC* height) override { return Answer(Size().cy, height); }

    HRESULT Render(HDC handle, LONG x, LONG y, LONG width, LONG height, OLE_XPOS_HIMETRIC fromX,
                   OLE_YPOS_HIMETRIC fromY, OLE_XSIZE_HIMETRIC fromWidth, OLE_YSIZE_HIMETRIC fromHeight,
                   const RECT*) override
    {
        gdi::Context* dc = gdi::Context::Find(handle);
        const SIZE whole = Size(), pixels = m_picture->pixels.size;
        // Half the divisor is added to round to the nearest pixel; the product is made in 64 bits,
        // as it may outgrow a LONG.
        const auto column = [&](int64_t v) { return gdi::Near((v * pixels.cx + whole.cx / 2) / whole.cx); };
        // Heights of the source count from the bottom up, so they are turned here: a fromY of the
        // whole height gives row 0, and 0 gives the row after the last.
        const auto row = [&](int64_t v) { return gdi::Near(((whole.cy - v) * pixels.cy + whole.cy / 2) / whole.cy); };
        const int left = column(fromX), right = column(int64_t(fromX) + fromWidth), top = row(fromY),
                  bottom = row(int64_t(fromY) + fromHeight);
        // A part that rounds to no pixels at all is refused as well.
        if (!dc || left == right || top == bottom)
            return E_INVALIDARG;
        // Both corners go through the mapping of the device context, which may swap them as a
        // negative width does.
        const POINT a = dc->ToTarget(POINT {x, y}),
                    b = dc->ToTarget(POINT {gdi::Near(int64_t(x) + width), gdi::Near(int64_t(y) + height)});
        // The rectangles are put in order, and the flags keep what that loses: the picture is
        // mirrored when just one of source and target runs backwards, as two turns cancel out.
        const gdi::Stretch stretch {
            {std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x), std::max(a.y, b.y)},
            {std::min(left, right), std::min(top, bottom), std::max(left, right), std::max(top, bottom)},
            (a.x > b.x) != (left > right),
            (a.y > b.y) != (top > bottom)};
        // Nothing to paint counts as success.
        if (gdi::IsEmpty(stretch.to))
            return S_OK;
        gdi::Sampler sampler(m_picture->pixels, stretch, true);
        const gdi::Canvas canvas(*dc, sampler.Covered());
        if (canvas)
            canvas.EachPart([&](const RECT& part) { sampler.LayOver(canvas.Target(), part, m_picture->isOpaque); });
        return S_OK;
    }

    HRESULT SaveAsFile(IStream* stream, BOOL, LONG* bytes) override
    {
        ULONG written = 0;
        const HRESULT result = stream ? stream->Write(m_file.data(), ULONG(m_file.size()), &written) : E_POINTER;
        // Told after a failure too; without a stream it is 0.
        if (bytes)
            *bytes = LONG(written);
        return result;
    }

private:
    // A picture of 96 pixels is an inch wide on a usual screen.
    SIZE Size() const
    {
        const int dots = kernel::Facts().dotsPerInch;
        const SIZE pixels = m_picture->pixels.size;
        // MulDiv rounds to the nearest: 100 pixels at 96 dots are 2645.8, so 2646.
        return {MulDiv(pixels.cx, kPerInch, dots), MulDiv(pixels.cy, kPerInch, dots)};
    }
    static HRESULT Answer(LONG value, LONG* to)
    {
        if (!to)
            return E_POINTER;
        *to = value;
        return S_OK;
    }

    const PicturePtr m_picture;
    const std::vector<BYTE> m_file;
};

// The next `count` bytes, 0 for all that is left.
bool readAll(IStream& stream, size_t count, std::vector<BYTE>& file)
{
    constexpr ULONG kPiece = 1 << 16;
    // `read` starts above 0 just to enter the loop, and a read of 0 bytes ends it. With a count of
    // 100000 the pieces are 65536 and 34464. A stream that ends sooner is no error here; the
    // readers judge the shorter file.
    for (ULONG read = kPiece; read && (!count || file.size() < count);) {
        const size_t before = file.size();
        file.resize(before + (count ? std::min<size_t>(kPiece, count - before) : kPiece));
        if (FAILED(stream.Read(&file[before], ULONG(file.size() - before), &read)))
            return false;
        // A stream may give less than asked for; the unused end is cut off, and the next piece
        // goes on from there.
        file.resize(before + read);
    }
    return true;
}

}
}

HRESULT OleLoadPicture(IStream* stream, LONG bytes, BOOL, REFIID id, void** object)
{
    if (!object)
        return E_POINTER;
    *object = nullptr;
    // From here on each failure leaves the client a null object.
    if (!stream || bytes < 0)
        return E_INVALIDARG;
    // Asked before reading, so that a refusal leaves the stream where it was.
    if (id != IID_IPicture && id != IID_IUnknown)
        return E_NOINTERFACE;
    std::vector<BYTE> file;
    if (!pictures::readAll(*stream, size_t(bytes), file))
        return E_FAIL;
    // Reads from the vector's memory, which may therefore be moved into the object only
    // afterwards.
    pictures::PicturePtr picture = pictures::Read(file);
    if (!picture)
        return CTL_E_INVALIDPICTURE;
    *object = static_cast<IPicture*>(new pictures::PictureObject(std::move(picture), std::move(file)));
    return S_OK;
}
