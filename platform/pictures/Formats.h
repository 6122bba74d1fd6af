// Pictures as files hold them.
#pragma once

#include "gdi/Picture.h"

#include <span>
#include <string>

namespace pictures {

typedef std::shared_ptr<gdi::Picture> PicturePtr;
typedef std::span<const BYTE> Bytes;

// A BMP, GIF, JPEG or PNG file; null when it is broken or none of these. Of a GIF its first frame, at that frame's
// own size.
PicturePtr Read(Bytes file);

// Each answers the whole file; empty when it cannot be made. What knows no transparency shows the picture on white.
std::string ToBmp(const gdi::Picture&);
std::string ToGif(const gdi::Picture&);
std::string ToJpeg(const gdi::Picture&);
std::string ToPng(const gdi::Picture&);

inline uint32_t OnWhite(uint32_t pixel) { return gdi::LayOver(pixel, 0xFFFFFFFF); }

// --- for the readers ---
PicturePtr ReadBmp(Bytes);
PicturePtr ReadGif(Bytes);
PicturePtr ReadJpeg(Bytes);
PicturePtr ReadPng(Bytes);

// The picture to fill, once its file has said how large it is. Null when the size makes no sense, or when so many
// pixels cannot come out of the file, of which a byte stands for `densest` at the most.
PicturePtr Begin(int64_t width, int64_t height, Bytes file, int densest);
}
