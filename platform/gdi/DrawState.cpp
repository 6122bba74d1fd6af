// Texts and pictures that show a state: engraved when disabled, in one colour, dithered.
#include "gdi/Context.h"

#include "win/user.h"

using namespace gdi;

namespace {

constexpr DWORD kBrushWhereBlack = 0x00B8074A; // the brush where the source is black, the target where it is white

// What a state is shown of, and how large that is.
struct Content
{
    HDC target;
    UINT kind; // DST_ value
    DRAWSTATEPROC draw;
    // Points to the text, or is the handle of the bitmap or icon, or whatever `draw` expects.
    LPARAM data;
    // Length of a text, 0 if it ends with a zero; a callback gets it as it is.
    WPARAM extra;

    int TextLength() const { return extra ? int(extra) : int(strlen(reinterpret_cast<const char*>(data))); }
    bool IsText() const { return kind == DST_TEXT || kind == DST_PREFIXTEXT; }
    SIZE Size() const;
    void Draw(HDC, int x, int y, SIZE, bool isRight) const;
};

SIZE Content::Size() const
{
    if (IsText()) {
        // DT_CALCRECT grows the empty rectangle from (0, 0), so its right and bottom are the size.
        RECT r {};
        DrawText(target, reinterpret_cast<const char*>(data), TextLength(), &r,
                 DT_SINGLELINE | DT_CALCRECT | (kind == DST_TEXT ? DT_NOPREFIX : 0));
        return {r.right, r.bottom};
    }
    if (kind == DST_BITMAP) {
        const Bitmap* bitmap = Find<Bitmap>(reinterpret_cast<HANDLE>(data));
        return bitmap ? bitmap->pixels.size : SIZE {};
    }
    ICONINFO icon {};
    // What a callback draws has no size of its own, so DrawState fails unless it was given both
    // sides.
    if (kind != DST_ICON || !GetIconInfo(reinterpret_cast<HICON>(data), &icon))
        return {};
    BITMAP record {};
    GetObject(icon.hbmColor ? icon.hbmColor : icon.hbmMask, sizeof record, &record);
    DeleteObject(icon.hbmColor);
    DeleteObject(icon.hbmMask);
    // An icon without colours keeps two masks one above the other: a record 64 high is an icon of
    // 32.
    return {record.bmWidth, icon.hbmColor ? record.bmHeight : record.bmHeight / 2};
}

void Content::Draw(HDC dc, int x, int y, SIZE size, bool isRight) const
{
    if (IsText()) {
        RECT r {x, y, x + size.cx, y + size.cy};
        DrawText(dc, reinterpret_cast<const char*>(data), TextLength(), &r,
                 DT_SINGLELINE | DT_NOCLIP | (kind == DST_TEXT ? DT_NOPREFIX : 0) | (isRight ? DT_RIGHT : 0));
    } else if (kind == DST_BITMAP) {
        const HDC picture = CreateCompatibleDC(dc);
        const HGDIOBJ old = SelectObject(picture, reinterpret_cast<HGDIOBJ>(data));
        BitBlt(dc, x, y, size.cx, size.cy, picture, 0, 0, SRCCOPY);
        SelectObject(picture, old);
        DeleteDC(picture);
    } else if (kind == DST_ICON) {
        DrawIconEx(dc, x, y, reinterpret_cast<HICON>(data), size.cx, size.cy, 0, nullptr, DI_NORMAL);
    } else if (draw) {
        // The callback draws from (0, 0); restoring takes back the shift and whatever it selected.
        const int saved = SaveDC(dc);
        OffsetViewportOrgEx(dc, x, y, nullptr);
        draw(dc, data, extra, size.cx, size.cy);
        RestoreDC(dc, saved);
    }
}

// The content in black on white, to lay brushes through.
class Stencil
{
public:
    Stencil(const Content& content, SIZE size, bool isRight, bool isDithered) : m_size(size)
    {
        m_dc = CreateCompatibleDC(nullptr);
        m_bitmap = CreateBitmap(size.cx, size.cy, 1, 1, nullptr);
        m_old = SelectObject(m_dc, m_bitmap);
        // Content::Size measures with this font, so the text has to be drawn with it too.
        SelectObject(m_dc, GetCurrentObject(content.target, OBJ_FONT));
        PatBlt(m_dc, 0, 0, size.cx, size.cy, WHITENESS);
        SetBkMode(m_dc, TRANSPARENT);
        if (content.IsText())
            content.Draw(m_dc, 0, 0, size, isRight);
        else
            TakeColours(content);
        // Whitens every other pixel like a chessboard: columns 0, 2, 4 in row 0 and 1, 3, 5 in row
        // 1.
        for (int y = 0; isDithered && y < size.cy; ++y)
            for (int x = y % 2; x < size.cx; x += 2)
                SetPixel(m_dc, x, y, RGB(255, 255, 255));
    }
    ~Stencil()
    {
        SelectObject(m_dc, m_old);
        DeleteObject(m_bitmap);
        DeleteDC(m_dc);
    }
    Stencil(const Stencil&) = delete;
    Stencil& operator=(const Stencil&) = delete;

    void Paint(HDC dc, int x, int y, HBRUSH brush) const
    {
        const int saved = SaveDC(dc);
        SelectObject(dc, brush);
        // A monochrome source takes its black and white from these two colours of the target, and
        // the raster operation works only with true black and white.
        SetTextColor(dc, RGB(0, 0, 0));
        SetBkColor(dc, RGB(255, 255, 255));
        BitBlt(dc, x, y, m_size.cx, m_size.cy, m_dc, 0, 0, kBrushWhereBlack);
        RestoreDC(dc, saved);
    }

private:
    // All but white counts as black, however bright it is.
    void TakeColours(const Content& content) const
    {
        const HDC colours = CreateCompatibleDC(content.target);
        // Made like the target: a bitmap like the fresh memory context would be monochrome.
        const HBITMAP picture = CreateCompatibleBitmap(content.target, m_size.cx, m_size.cy);
        const HGDIOBJ before = SelectObject(colours, picture);
        PatBlt(colours, 0, 0, m_size.cx, m_size.cy, WHITENESS);
        content.Draw(colours, 0, 0, m_size, false);
        // On the way to one bit a pixel, the source's background colour turns white and all else
        // black; a new context has a white background.
        BitBlt(m_dc, 0, 0, m_size.cx, m_size.cy, colours, 0, 0, SRCCOPY);
        SelectObject(colours, before);
        DeleteObject(picture);
        DeleteDC(colours);
    }

    SIZE m_size;
    HDC m_dc;
    HBITMAP m_bitmap;
    HGDIOBJ m_old;
};

}

BOOL DrawState(HDC dc, HBRUSH brush, DRAWSTATEPROC draw, LPARAM data, WPARAM extra, int x, int y, int width, int height,
               UINT flags)
{
    // The low four bits hold the kind, the rest the state.
    const Content content {dc, flags & 0xF, draw, data, extra};
    if (!Context::Find(dc) || content.kind > DST_BITMAP || (content.IsText() && !data))
        return FALSE;
    SIZE size {width, height};
    // A side of 0 is taken from the content: 100 by 0 for an icon 32 high becomes 100 by 32.
    if (!width || !height) {
        const SIZE own = content.Size();
        size = {width ? width : own.cx, height ? height : own.cy};
    }
    if (size.cx <= 0 || size.cy <= 0)
        return FALSE;

    const bool isRight = flags & DSS_RIGHT;
    if (!(flags & (DSS_DISABLED | DSS_MONO | DSS_UNION))) {
        const int mode = SetBkMode(dc, TRANSPARENT);
        content.Draw(dc, x, y, size, isRight);
        SetBkMode(dc, mode);
        return TRUE;
    }
    const Stencil stencil(content, size, isRight, flags & DSS_UNION);
    // The light copy lies one unit right and below, and the dark one must follow to cover it where
    // they overlap.
    if (flags & DSS_DISABLED) {
        stencil.Paint(dc, x + 1, y + 1, GetSysColorBrush(COLOR_3DHIGHLIGHT));
        stencil.Paint(dc, x, y, GetSysColorBrush(COLOR_3DSHADOW));
    } else {
        // The caller's brush counts only with DSS_MONO.
        stencil.Paint(dc, x, y, flags & DSS_MONO && brush ? brush : GetSysColorBrush(COLOR_WINDOWTEXT));
    }
    return TRUE;
}
