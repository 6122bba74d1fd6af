// The system's own icons and small bitmaps, drawn when first asked for.
#include "gdi/Icons.h"

#include "gdi/Context.h"

namespace gdi {
namespace {

constexpr int kSide = 32, kBox = 13;
// Whatever is drawn in exactly this colour turns clear too, so no sign may use it.
constexpr COLORREF kOutside = RGB(255, 0, 255); // stands for clear while an icon is drawn

// A memory context with a bitmap of its own.
class Drawing
{
public:
    Drawing(int width, int height)
        : dc(CreateCompatibleDC(nullptr)), m_bitmap(CreateBitmap(width, height, 1, 32, nullptr))
    {
        // Selecting a null bitmap returns null, which is how a failed creation shows in m_old.
        m_old = SelectObject(dc, m_bitmap);
    }
    ~Drawing()
    {
        // The bitmap has to leave the context before it can be deleted. After Take there is none
        // left to delete.
        SelectObject(dc, m_old);
        DeleteObject(m_bitmap);
        DeleteDC(dc);
    }
    // A copy would free the same handles a second time.
    Drawing(const Drawing&) = delete;
    Drawing& operator=(const Drawing&) = delete;

    // False when no bitmap could be had.
    explicit operator bool() const { return m_old; }
    // Passes the bitmap to the caller, who must delete it. It is deselected first, since a bitmap
    // can be in only one context at a time; what is drawn on dc afterwards no longer reaches it.
    HBITMAP Take()
    {
        SelectObject(dc, m_old);
        return std::exchange(m_bitmap, nullptr);
    }
    const HDC dc;

private:
    HBITMAP m_bitmap;
    HGDIOBJ m_old;
};

struct Sign
{
    LPCSTR name;
    COLORREF ground, ink;
    const char* letter;
};
constexpr COLORREF kRed = RGB(208, 32, 32), kBlue = RGB(32, 80, 176), kYellow = RGB(255, 216, 0);

void drawSign(HDC dc, const Sign& sign)
{
    const HPEN pen = CreatePen(PS_SOLID, 1, RGB(64, 64, 64));
    const HBRUSH brush = CreateSolidBrush(sign.ground);
    const HFONT font = CreateFont(-22, 0, 0, 0, FW_BOLD, 0, 0, 0, 0, 0, 0, 0, 0, "Arial");
    // Restoring this state takes pen, brush and font out of the context again, and only then may
    // they be deleted.
    const int saved = SaveDC(dc);
    SelectObject(dc, pen);
    SelectObject(dc, brush);
    SelectObject(dc, font);
    SetTextColor(dc, sign.ink);
    SetBkMode(dc, TRANSPARENT);
    RECT place {0, 0, kSide, kSide};
    // The yellow ground also selects the shape: a triangle instead of a disc.
    if (sign.ground == kYellow) {
        const POINT corners[] = {{15, 1}, {16, 1}, {31, 29}, {30, 30}, {1, 30}, {0, 29}};
        Polygon(dc, corners, int(std::size(corners)));
        // Moves the centre of the text from 16 down to about 18, where the triangle is wider.
        place.top = 5;
    } else {
        Ellipse(dc, 1, 1, kSide - 1, kSide - 1);
    }
    DrawText(dc, sign.letter, -1, &place, DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
    RestoreDC(dc, saved);
    DeleteObject(pen);
    DeleteObject(brush);
    DeleteObject(font);
}

void drawApplication(HDC dc)
{
    RECT window {2, 4, 30, 28}, title {4, 6, 28, 11}, inside {4, 11, 28, 26};
    DrawEdge(dc, &window, EDGE_RAISED, BF_RECT | BF_MIDDLE);
    FillRect(dc, &title, GetSysColorBrush(COLOR_ACTIVECAPTION));
    FillRect(dc, &inside, GetSysColorBrush(COLOR_WINDOW));
}

}

std::unique_ptr<Icon> SystemIcon(WORD number)
{
    static const Sign kSigns[] = {{IDI_HAND, kRed, RGB(255, 255, 255), "×"},
                                  {IDI_QUESTION, kBlue, RGB(255, 255, 255), "?"},
                                  {IDI_EXCLAMATION, kYellow, RGB(0, 0, 0), "!"},
                                  {IDI_ASTERISK, kBlue, RGB(255, 255, 255), "i"}};
    const Drawing drawing(kSide, kSide);
    if (!drawing)
        return nullptr;
    RECT all {0, 0, kSide, kSide};
    SetBkColor(drawing.dc, kOutside);
    // Without text, the opaque option just fills the rectangle with the background colour. This
    // must come before the sign, as what stays in this colour becomes clear.
    ExtTextOut(drawing.dc, 0, 0, ETO_OPAQUE, &all, nullptr, 0, nullptr);
    const auto* sign = std::find_if(std::begin(kSigns), std::end(kSigns),
                                    [&](const Sign& s) { return s.name == MAKEINTRESOURCE(number); });
    if (sign != std::end(kSigns))
        drawSign(drawing.dc, *sign);
    else if (MAKEINTRESOURCE(number) == IDI_APPLICATION)
        drawApplication(drawing.dc);
    else
        return nullptr;

    auto icon = std::make_unique<Icon>();
    icon->size = {kSide, kSide};
    icon->hotSpot = {kSide / 2, kSide / 2};
    const Pixels pixels = Context::Find(drawing.dc)->Readable(all);
    for (int y = 0; y < kSide; ++y) {
        for (int x = 0; x < kSide; ++x) {
            // Compared in the pixel format, not as COLORREF, whose red and blue are the other way
            // round.
            const bool isClear = pixels.At(x, y) == ToPixel(kOutside);
            icon->clear.push_back(isClear);
            icon->colours.push_back(isClear ? kBlack : pixels.At(x, y));
        }
    }
    return icon;
}

HBITMAP SystemBitmap(WORD number)
{
    if (number
        == OBM_CHECKBOXES) { // boxes, radio buttons and boxes between yes and no; each off, on, pressed off and on
        Drawing sheet(4 * kBox, 3 * kBox);
        for (int i = 0; i < 12; ++i) {
            static constexpr UINT kKinds[] = {DFCS_BUTTONCHECK, DFCS_BUTTONRADIO, DFCS_BUTTON3STATE};
            // Rows are kinds and columns states: i = 6 is row 1, column 2, a radio button pressed
            // and off, at {26, 13, 39, 26}.
            RECT cell {i % 4 * kBox, i / 4 * kBox, (i % 4 + 1) * kBox, (i / 4 + 1) * kBox};
            // Gives the corners around the round buttons a defined colour.
            FillRect(sheet.dc, &cell, GetSysColorBrush(COLOR_3DFACE));
            DrawFrameControl(sheet.dc, &cell, DFC_BUTTON,
                             kKinds[i / 4] | (i % 2 ? DFCS_CHECKED : 0) | (i % 4 > 1 ? DFCS_PUSHED : 0));
        }
        return sheet.Take();
    }
    if (number != OBM_CHECK && number != OBM_MNARROW)
        return nullptr;
    Drawing sign(kBox, kBox);
    RECT cell {0, 0, kBox, kBox};
    DrawFrameControl(sign.dc, &cell, DFC_MENU, number == OBM_CHECK ? DFCS_MENUCHECK : DFCS_MENUARROW);
    return sign.Take();
}
}
