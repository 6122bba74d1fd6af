// One picture out of a file: BMP, GIF, JPEG or PNG.
//
//     CPicture picture;
//     if (picture.LoadFromFile("chart.png"))
//         picture.RenderToRect(&dc, CRect(0, 0, picture.GetWidth(), picture.GetHeight()));
//
// Whoever loads gets TRUE or FALSE, and FALSE leaves no picture. A message box tells the user when a file cannot be
// read; a file that is no picture fails without one.
#pragma once

#include "controls/pictures/SystemPicture.h"

class CPicture
{
public:
    CPicture() = default;
    virtual ~CPicture() = default;
    CPicture(const CPicture&) = delete;
    CPicture& operator=(const CPicture&) = delete;

    BOOL LoadFromFile(const CString& path);
    BOOL LoadFromBuffer(BYTE* file, int size);
    BOOL LoadFromResource(UINT id, const char* type);
    void ReleasePicture();
    BOOL SaveToFile(const CString& path); // the file that it came from, byte for byte

    BOOL RenderToRect(CDC*, CRect) const; // stretched
    // At its size on this context, times the scale, and larger by `extra`.
    BOOL RenderScaled(CDC*, CPoint origin, CPoint extra, int scaleX, int scaleY) const;
    static BOOL DrawBitmapResource(CDC*, UINT id, int x, int y);

    bool IsLoaded() const { return m_picture != nullptr; }
    LONG GetWidth() const { return m_width; } // in pixels of a usual screen, whatever this one's are
    LONG GetHeight() const { return m_height; }
    LONG GetDataSize() const { return m_bytes; } // of the file
    BOOL UpdateSizeForDC(CDC*); // width and height become those on this context; a printer counts as a usual screen

private:
    SystemPicture m_picture;
    LONG m_height = 0, m_bytes = 0, m_width = 0;
};
