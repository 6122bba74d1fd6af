/*
 * Makes a picture over one zeroed block of memory, which it owns and into which its `pixels`
 * point.
 */
#include "gdi/Picture.h"

#include "kernel/Faults.h"

namespace gdi {

std::shared_ptr<Picture> Picture::Make(SIZE size)
{
    // Negative sizes must be refused before the multiplication below, where they would turn into
    // huge unsigned numbers.
    if (size.cx < 0 || size.cy < 0 || size.cx > kFar || size.cy > kFar || kernel::Fails(kernel::Fault::Bitmap))
        return nullptr;
    auto picture = std::make_shared<Picture>();
    if (!picture->memory.Allocate(size_t(size.cx) * size.cy * sizeof(uint32_t)))
        return nullptr;
    picture->pixels = {reinterpret_cast<uint32_t*>(picture->memory.Bytes()), size.cx, size};
    return picture;
}

void Picture::NoteOpacity()
{
    uint32_t all = 0xFF000000;
    for (const uint32_t pixel : *this)
        all &= pixel;
    isOpaque = all;
}
}
