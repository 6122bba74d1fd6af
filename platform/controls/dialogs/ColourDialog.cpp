// Choosing a colour: from the basic ones, from sixteen of the person's own, or mixed.

#include "commdlg.h"
#include "controls/Control.h"
#include "controls/dialogs/CommonDialog.h"
#include "user/Answers.h"

#include <algorithm>
#include <cmath>

namespace {

using controls::Control;
using controls::Fill;

// Shows a colour dialog and gives the chosen colour back in the caller's record. The palettes and
// the mixer are small controls that tell the dialog of a choice by WM_COMMAND; the dialog then
// fetches the value with a private message. Its state is one colour held twice, as m_colour and as
// m_mixture, and whichever changes, the other is derived from it. Show then passes both to the
// number fields, the mixer and the preview. The record is written on OK, so cancelling leaves it
// untouched.
constexpr int kBasic = 720, kOwn = 721, kMix = 719, kAdd = 712, kField = 710, kStrip = 702, kPreview = 709, kHue = 703,
              kSaturation = 704, kLightness = 705, kRed = 706, kGreen = 707, kBlue = 708;
// Saturation and lightness run from 0 to 240, but hue ends at 239, because it is a circle and 240
// would be 0 again.
constexpr int kMost = 240; // of hue, saturation and lightness

// Turns the usual red-green-blue order into a COLORREF, which has red in the lowest byte: 0xFF8040
// becomes 0x004080FF. RGB cuts each argument down to a byte.
constexpr COLORREF Hex(uint32_t rgb) { return RGB(rgb >> 16, rgb >> 8, rgb); }
COLORREF g_basic[48] = {Hex(0xFF8080), Hex(0xFFFF80), Hex(0x80FF80), Hex(0x00FF80), Hex(0x80FFFF), Hex(0x0080FF),
                        Hex(0xFF80C0), Hex(0xFF80FF), Hex(0xFF0000), Hex(0xFFFF00), Hex(0x80FF00), Hex(0x00FF40),
                        Hex(0x00FFFF), Hex(0x0080C0), Hex(0x8080C0), Hex(0xFF00FF), Hex(0x804040), Hex(0xFF8040),
                        Hex(0x00FF00), Hex(0x008080), Hex(0x004080), Hex(0x8080FF), Hex(0x800040), Hex(0xFF0080),
                        Hex(0x800000), Hex(0xFF8000), Hex(0x008000), Hex(0x008040), Hex(0x0000FF), Hex(0x0000A0),
                        Hex(0x800080), Hex(0x8000FF), Hex(0x400000), Hex(0x804000), Hex(0x004000), Hex(0x004040),
                        Hex(0x000080), Hex(0x000040), Hex(0x400040), Hex(0x400080), Hex(0x000000), Hex(0x808000),
                        Hex(0x808040), Hex(0x808080), Hex(0x408080), Hex(0xC0C0C0), Hex(0x404040), Hex(0xFFFFFF)};

struct Mixture
{
    int hue, saturation, lightness;
};

COLORREF ColourOf(const Mixture& mixture)
{
    const double l = static_cast<double>(mixture.lightness) / kMost,
                 s = static_cast<double>(mixture.saturation) / kMost;
    // Chroma is the distance between the largest and the smallest part, greatest at half lightness
    // and 0 at black and white. The hue circle is cut into six sections of 40.
    const double chroma = (1 - std::abs(2 * l - 1)) * s, sixth = mixture.hue * 6.0 / kMost;
    const auto part = [&](double shift) { // 1 within a third of the circle around the part's own hue, 0 opposite
        const double away = std::abs(std::fmod(sixth + shift, 6.0) - 3);
        // Parts lie half the chroma above or below the lightness. Hue 40 at saturation 240 and
        // lightness 120 has sixth 1: red and green are 2 away and give 255, blue is 0 away and
        // gives 0, which is yellow.
        return static_cast<BYTE>(std::lround(255 * (l + chroma * (std::clamp(away - 1, 0.0, 1.0) - 0.5))));
    };
    return RGB(part(0), part(4), part(2));
}

Mixture MixtureOf(COLORREF colour)
{
    const double r = GetRValue(colour) / 255.0, g = GetGValue(colour) / 255.0, b = GetBValue(colour) / 255.0;
    const double high = std::max({r, g, b}), low = std::min({r, g, b}), chroma = high - low, l = (high + low) / 2;
    // A grey has no hue, and dividing by its chroma would be dividing by 0. It gets hue 160 and
    // saturation 0.
    if (chroma == 0)
        return {kMost * 2 / 3, 0, static_cast<int>(std::lround(l * kMost))};
    // Each branch starts from the hue of the largest part: red 0, green 2, blue 4. Adding 6 keeps
    // reds that lean to blue from going negative.
    const double sixth = high == r   ? std::fmod((g - b) / chroma + 6, 6.0)
                         : high == g ? (b - r) / chroma + 2
                                     : (r - g) / chroma + 4;
    // RGB(255, 128, 64) gives hue 13, saturation 240 and lightness 150. The remainder matters for
    // reds just short of the full circle: RGB(255, 0, 1) rounds to 240 and must become 0. The
    // divisor below is not 0, since black and white have already returned.
    return {static_cast<int>(std::lround(sixth * kMost / 6)) % kMost,
            static_cast<int>(std::lround(chroma / (1 - std::abs(2 * l - 1)) * kMost)),
            static_cast<int>(std::lround(l * kMost))};
}

// --- small squares of colours, eight in a row ---

struct Palette
{
    // Not owned. Copying a Palette copies this pointer, so the array must outlive the control's
    // use of it, and a change in the array shows at the next repaint.
    const COLORREF* colours;
    int count;
};
constexpr UINT PM_SETCOLOURS = WM_USER, PM_SETCHOSEN = WM_USER + 1, PM_GETCHOSEN = WM_USER + 2; // -1: none
constexpr int kColumns = 8;

class ColourSquares : public Control
{
public:
    explicit ColourSquares(HWND window) : Control(window) {}

private:
    LRESULT Handle(UINT message, WPARAM wParam, LPARAM lParam) override;
    void Paint(HDC) const override;
    void Choose(int);
    RECT Square(int) const;

    Palette m_palette {};
    int m_chosen = -1;
};

LRESULT ColourSquares::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case PM_SETCOLOURS:
        // Copies the structure while the message is handled, so the sender may keep it on its
        // stack.
        m_palette = *reinterpret_cast<Palette*>(lParam);
        Repaint();
        return 0;
    // Unlike a click or a key, this sends no WM_COMMAND, so the dialog can clear a palette without
    // being called back.
    case PM_SETCHOSEN:
        m_chosen = static_cast<int>(wParam);
        Repaint();
        return 0;
    case PM_GETCHOSEN: return m_chosen;
    // Without this the dialog would use the arrow keys to move the focus between controls.
    case WM_GETDLGCODE: return DLGC_WANTARROWS;
    case WM_SETFOCUS:
    case WM_KILLFOCUS: Repaint(); return 0;
    case WM_LBUTTONDOWN:
        SetFocus(m_window);
        for (int i = 0; i < m_palette.count; ++i) {
            const RECT square = Square(i);
            if (PtInRect(&square, {GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)}))
                Choose(i);
        }
        return 0;
    case WM_KEYDOWN: {
        const int by = wParam == VK_LEFT    ? -1
                       : wParam == VK_RIGHT ? 1
                       : wParam == VK_UP    ? -kColumns
                       : wParam == VK_DOWN  ? kColumns
                                            : 0;
        // With nothing chosen, any arrow key picks the first square. Otherwise moves past either
        // end are dropped: from 3, up would be -5 and does nothing, down gives 11. Left from 8
        // goes to 7, the end of the row above.
        const int to = m_chosen < 0 ? 0 : m_chosen + by;
        if (by && to >= 0 && to < m_palette.count)
            Choose(to);
        return 0;
    }
    default: return Control::Handle(message, wParam, lParam);
    }
}

void ColourSquares::Choose(int square)
{
    // Set before the parent is told, because it asks for the choice with PM_GETCHOSEN while
    // handling the command.
    m_chosen = square;
    Repaint();
    SendMessage(GetParent(m_window), WM_COMMAND, MAKEWPARAM(GetDlgCtrlID(m_window), BN_CLICKED),
                reinterpret_cast<LPARAM>(m_window));
}

RECT ColourSquares::Square(int i) const
{
    // The count must be a multiple of eight for all rows to fit, and at least eight for the
    // division. An empty palette does not get here, as both callers loop over its count. A client
    // area of 208 by 132 with 48 colours has cells of 26 by 22, so square 9 runs from 29, 25 to
    // 49, 41.
    const int width = controls::Width(Client()) / kColumns,
              height = controls::Height(Client()) / (m_palette.count / kColumns);
    const int x = i % kColumns * width, y = i / kColumns * height;
    return {x + 3, y + 3, x + width - 3, y + height - 3};
}

void ColourSquares::Paint(HDC dc) const
{
    Fill(dc, Client(), GetSysColor(COLOR_BTNFACE));
    for (int i = 0; i < m_palette.count; ++i) {
        // The frame keeps the outer bounds, as BF_ADJUST shrinks the square to the inside of its
        // edge.
        RECT square = Square(i), frame = square;
        DrawEdge(dc, &square, EDGE_SUNKEN, BF_RECT | BF_ADJUST);
        Fill(dc, square, m_palette.colours[i]);
        if (i != m_chosen)
            continue;
        InflateRect(&frame, 1, 1);
        FrameRect(dc, &frame, static_cast<HBRUSH>(GetStockObject(BLACK_BRUSH)));
        // Now 3 beyond the square, which is the margin Square leaves, so the focus mark stays
        // within its own cell.
        InflateRect(&frame, 2, 2);
        if (GetFocus() == m_window)
            DrawFocusRect(dc, &frame);
    }
}

// --- mixing: a field of hue and saturation, and a strip of lightness beside it ---

constexpr UINT XM_SETMIXTURE = WM_USER, XM_GETMIXTURE = WM_USER + 1;

// One class for both parts of the mixer; the control's id tells whether it is the strip or the
// field. Each holds a whole mixture, though the strip changes just the lightness, and the field
// just the hue and saturation.
class ColourMixer : public Control
{
public:
    explicit ColourMixer(HWND window) : Control(window) {}

private:
    LRESULT Handle(UINT message, WPARAM wParam, LPARAM lParam) override;
    bool IsStrip() const { return GetDlgCtrlID(m_window) == kStrip; }
    Mixture At(POINT) const;
    void Drag(POINT);
    void Paint(HDC) const override;
    void PaintMark(HDC) const;

    Mixture m_mixture {};
};

LRESULT ColourMixer::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    const POINT at = {GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)};
    switch (message) {
    case XM_SETMIXTURE:
        m_mixture = *reinterpret_cast<Mixture*>(lParam);
        Repaint();
        return 0;
    case XM_GETMIXTURE: *reinterpret_cast<Mixture*>(lParam) = m_mixture; return 0;
    case WM_LBUTTONDOWN:
        // Capture keeps the moves coming when the pointer leaves the control, and also marks that
        // a drag is going on.
        SetCapture(m_window);
        Drag(at);
        return 0;
    case WM_MOUSEMOVE:
        if (GetCapture() == m_window)
            Drag(at);
        return 0;
    case WM_LBUTTONUP:
        if (GetCapture() == m_window)
            ReleaseCapture();
        return 0;
    default: return Control::Handle(message, wParam, lParam);
    }
}

Mixture ColourMixer::At(POINT at) const
{
    const int width = controls::Width(Client()), height = controls::Height(Client());
    // The top row is 240 and the bottom row 0. Clamping holds a drag outside the control at its
    // edge. The height, and for the field the width, must be more than 1 for the divisions.
    const int up = kMost - std::clamp<int>(at.y, 0, height - 1) * kMost / (height - 1);
    if (IsStrip())
        return {m_mixture.hue, m_mixture.saturation, up};
    // Scaled to 239, so the right edge is the last hue and not the first one again.
    return {std::clamp<int>(at.x, 0, width - 1) * (kMost - 1) / (width - 1), up, m_mixture.lightness};
}

void ColourMixer::Drag(POINT at)
{
    // Stored first, since the parent fetches it with XM_GETMIXTURE in answer to the command. It
    // then sends the mixture to both mixers, which is how the strip follows the field.
    m_mixture = At(at);
    Repaint();
    SendMessage(GetParent(m_window), WM_COMMAND, MAKEWPARAM(GetDlgCtrlID(m_window), BN_CLICKED),
                reinterpret_cast<LPARAM>(m_window));
}

void ColourMixer::Paint(HDC dc) const
{
    const int width = controls::Width(Client()), height = controls::Height(Client());
    std::vector<uint32_t> pixels;
    pixels.reserve(static_cast<size_t>(width) * height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            Mixture mixture = At({x, y});
            // The field is drawn at half lightness whatever the mixture's own, or it would be all
            // black at 0 and all white at 240. Only this local copy changes.
            if (!IsStrip())
                mixture.lightness = kMost / 2;
            const COLORREF colour = ColourOf(mixture);
            // A 32-bit DIB pixel has blue in its lowest byte, the reverse of a COLORREF.
            pixels.push_back(GetRValue(colour) << 16 | GetGValue(colour) << 8 | GetBValue(colour));
        }
    BITMAPINFO info {};
    // A negative height means that the first row is the top one, the order in which the loop fills
    // them.
    info.bmiHeader = {sizeof info.bmiHeader, width, -height, 1, 32, BI_RGB};
    SetDIBitsToDevice(dc, 0, 0, width, height, 0, 0, 0, height, pixels.data(), &info, DIB_RGB_COLORS);
    PaintMark(dc);
}

// A cross where the mixture lies; a line on the strip.
void ColourMixer::PaintMark(HDC dc) const
{
    const int width = controls::Width(Client()), height = controls::Height(Client());
    // The reverse of At: 240 lands on the top row, 0 on the bottom one.
    const int y = (kMost - (IsStrip() ? m_mixture.lightness : m_mixture.saturation)) * (height - 1) / kMost;
    const int x = m_mixture.hue * (width - 1) / (kMost - 1);
    // Black would be lost on the dark end of the strip, so below a lightness of 80 the line is
    // white.
    const COLORREF colour = IsStrip() && m_mixture.lightness < kMost / 3 ? RGB(255, 255, 255) : RGB(0, 0, 0);
    if (IsStrip())
        return Fill(dc, {0, y, width, y + 1}, colour);
    for (const int side : {-1, 1}) {
        // Each arm is 5 long and starts 3 from the centre, leaving the chosen colour visible in
        // the gap.
        const int from = side < 0 ? -8 : 3, to = side < 0 ? -3 : 8;
        Fill(dc, {x + from, y - 1, x + to, y + 1}, colour);
        Fill(dc, {x - 1, y + from, x + 1, y + to}, colour);
    }
}

// Both names must match the class names that Ask puts in its template, or the dialog's controls
// can't be created.
[[maybe_unused]] const ATOM g_squares = Control::RegisterAs<ColourSquares>("ColourSquares", 0);
[[maybe_unused]] const ATOM g_mixer = Control::RegisterAs<ColourMixer>("ColourMixer", 0);

// --- the dialog ---

class ColourDialog : dialogs::CommonDialog
{
public:
    explicit ColourDialog(CHOOSECOLOR& record)
        : m_record(record), m_colour(record.Flags & CC_RGBINIT ? record.rgbResult : 0)
    {
        // A working copy, white where the caller gives no array. The caller's sixteen are replaced
        // on OK.
        std::fill(std::begin(m_own), std::end(m_own), RGB(255, 255, 255));
        if (record.lpCustColors)
            std::copy_n(record.lpCustColors, 16, m_own);
    }
    bool Ask();

private:
    void Begin() override;
    void Command(int id, int code) override;
    void Draw(const DRAWITEMSTRUCT& preview) override { Fill(preview.hDC, preview.rcItem, m_colour); }
    void ShowMixing();
    void Choose(int palette);
    void Take(const Mixture&);
    void ReadNumbers(bool parts);
    void Show(int typing = 0); // all but the field that is being typed in
    void AddOwn();

    // The caller's own record, which must outlive the dialog.
    CHOOSECOLOR& m_record;
    COLORREF m_colour;
    Mixture m_mixture {};
    COLORREF m_own[16];
    // Where AddOwn puts the next colour, from 0 to 15.
    int m_nextOwn = 0;
    bool m_showing = false; // what changes now was not typed
};

constexpr int kNarrow = 226, kWide = 482, kDialogHeight = 326;

bool ColourDialog::Ask()
{
    using namespace dialogs;
    const auto special = [](LPCSTR name, int id, int x, int y, int width, int height, DWORD style = 0,
                            DWORD exStyle = 0) {
        return kernel::DialogItem {name, "", static_cast<UINT>(id), x, y, width, height, style | WS_VISIBLE, exStyle};
    };
    const auto number = [](int id, int x, int y) { return Field(id, x, y, 32, ES_NUMBER); };
    kernel::DialogTemplate box = DialogOf("颜色", kNarrow, kDialogHeight,
                                          {Label("基本颜色(&B):", 9, 8, 200),
                                           special("ColourSquares", kBasic, 6, 24, 208, 132, WS_TABSTOP),
                                           Label("自定义颜色(&C):", 9, 166, 200),
                                           special("ColourSquares", kOwn, 6, 182, 208, 44, WS_TABSTOP),
                                           Button(kMix, "规定自定义颜色(&D) >>", 9, 264, 206),
                                           Button(IDOK, "确定", 9, 294, 75, BS_DEFPUSHBUTTON),
                                           Button(IDCANCEL, "取消", 90, 294, 75),
                                           special("ColourMixer", kField, 232, 10, 204, 190, WS_BORDER),
                                           special("ColourMixer", kStrip, 448, 10, 24, 190, WS_BORDER),
                                           special("STATIC", kPreview, 232, 208, 54, 50, SS_OWNERDRAW | WS_BORDER),
                                           Label("颜色", 232, 264, 54),
                                           Label("色调(&E):", 296, 211, 62),
                                           number(kHue, 360, 207),
                                           Label("饱和度(&S):", 296, 236, 62),
                                           number(kSaturation, 360, 232),
                                           Label("亮度(&L):", 296, 261, 62),
                                           number(kLightness, 360, 257),
                                           Label("红(&R):", 400, 211, 38),
                                           number(kRed, 440, 207),
                                           Label("绿(&G):", 400, 236, 38),
                                           number(kGreen, 440, 232),
                                           Label("蓝(&U):", 400, 261, 38),
                                           number(kBlue, 440, 257),
                                           Button(kAdd, "添加到自定义颜色(&A)", 232, 294, 240)});
    // The mixing controls start at 232, past the narrow width of 226. ShowMixing makes them
    // visible again.
    for (kernel::DialogItem& item : box.items)
        if (item.x >= kNarrow) // beside the dialog; keys must not get there
            item.style &= ~WS_VISIBLE;
    return Run(box, m_record.hwndOwner) == IDOK;
}

void ColourDialog::Begin()
{
    // The two structures may be locals, because the squares copy them; the arrays they point to
    // live on.
    Palette basic {g_basic, 48}, own {m_own, 16};
    Tell(kBasic, PM_SETCOLOURS, 0, reinterpret_cast<LPARAM>(&basic));
    Tell(kOwn, PM_SETCOLOURS, 0, reinterpret_cast<LPARAM>(&own));
    const auto found = std::find(std::begin(g_basic), std::end(g_basic), m_colour);
    Tell(kBasic, PM_SETCHOSEN, found == std::end(g_basic) ? -1 : found - g_basic);
    m_mixture = MixtureOf(m_colour);
    Show();
    if (m_record.Flags & CC_FULLOPEN)
        ShowMixing();
    // Disabled when the dialog is already at its full width or the caller forbids widening.
    EnableWindow(Item(kMix), !(m_record.Flags & (CC_FULLOPEN | CC_PREVENTFULLOPEN)));
}

void ColourDialog::ShowMixing()
{
    RECT window;
    GetWindowRect(m_window, &window);
    const int wider = kWide - kNarrow;
    // Moves left by half of what it gains, to stay centred, but not past 0: a left edge at 300
    // goes to 172, one at 50 goes to 0.
    SetWindowPos(m_window, nullptr, std::max(0, static_cast<int>(window.left) - wider / 2), window.top,
                 controls::Width(window) + wider, controls::Height(window), SWP_NOZORDER | SWP_NOACTIVATE);
    for (HWND item = GetWindow(m_window, GW_CHILD); item; item = GetWindow(item, GW_HWNDNEXT))
        ShowWindow(item, SW_SHOW);
    // A second press would widen the dialog again.
    EnableWindow(Item(kMix), FALSE);
}

void ColourDialog::Command(int id, int code)
{
    // Show sets the number fields too, and each change comes back as EN_CHANGE. Taking those for
    // typing would call Show again from within itself.
    const bool typed = code == EN_CHANGE && !m_showing;
    switch (id) {
    case IDCANCEL: return End(IDCANCEL);
    case IDOK:
        m_record.rgbResult = m_colour;
        if (m_record.lpCustColors)
            std::copy_n(m_own, 16, m_record.lpCustColors);
        return End(IDOK);
    case kMix: return ShowMixing();
    case kBasic:
    case kOwn: return Choose(id);
    case kField:
    case kStrip: {
        Mixture mixture;
        Tell(id, XM_GETMIXTURE, 0, reinterpret_cast<LPARAM>(&mixture));
        return Take(mixture);
    }
    case kAdd: return AddOwn();
    case kHue:
    case kSaturation:
    case kLightness:
    case kRed:
    case kGreen:
    case kBlue:
        if (typed) {
            // Relies on the ids: hue, saturation and lightness come before kRed, the three colour
            // parts from it on.
            ReadNumbers(id >= kRed);
            Show(id);
        }
    }
}

void ColourDialog::Choose(int palette)
{
    // Clears the other palette, so that at most one square is framed across both.
    Tell(palette == kBasic ? kOwn : kBasic, PM_SETCHOSEN, -1);
    const LRESULT chosen = Tell(palette, PM_GETCHOSEN);
    if (palette == kOwn)
        m_nextOwn = static_cast<int>(chosen);
    m_colour = palette == kBasic ? g_basic[chosen] : m_own[chosen];
    m_mixture = MixtureOf(m_colour);
    Show();
}

void ColourDialog::Take(const Mixture& mixture)
{
    // Keeps the mixture as given and does not work it out again from the colour. Black and greys
    // have lost their hue there, so dragging the strip to 0 and back would otherwise change the
    // colour.
    m_mixture = mixture;
    m_colour = ColourOf(mixture);
    Show();
}

void ColourDialog::ReadNumbers(bool parts)
{
    const auto number = [&](int id, int most) {
        // An empty field reads as 0, and too large a number as the limit: 300 typed for red counts
        // as 255.
        return std::min<int>(most, static_cast<int>(GetDlgItemInt(m_window, id, nullptr, FALSE)));
    };
    if (parts) {
        m_colour = RGB(number(kRed, 255), number(kGreen, 255), number(kBlue, 255));
        m_mixture = MixtureOf(m_colour);
    } else {
        m_mixture = {number(kHue, kMost - 1), number(kSaturation, kMost), number(kLightness, kMost)};
        m_colour = ColourOf(m_mixture);
    }
}

void ColourDialog::Show(int typing)
{
    m_showing = true;
    const std::pair<int, int> numbers[] = {
        {kHue, m_mixture.hue},       {kSaturation, m_mixture.saturation}, {kLightness, m_mixture.lightness},
        {kRed, GetRValue(m_colour)}, {kGreen, GetGValue(m_colour)},       {kBlue, GetBValue(m_colour)}};
    for (const auto& [id, value] : numbers)
        if (id != typing)
            SetDlgItemInt(m_window, id, static_cast<UINT>(value), FALSE);
    for (const int id : {kField, kStrip})
        Tell(id, XM_SETMIXTURE, 0, reinterpret_cast<LPARAM>(&m_mixture));
    // The preview is owner-drawn, so repainting it calls Draw, which fills it with m_colour.
    InvalidateRect(Item(kPreview), nullptr, TRUE);
    m_showing = false;
}

void ColourDialog::AddOwn()
{
    // The squares read this same array, so a repaint is enough to show the new colour. After the
    // sixteenth square the first is next.
    m_own[m_nextOwn] = m_colour;
    m_nextOwn = (m_nextOwn + 1) % 16;
    InvalidateRect(Item(kOwn), nullptr, TRUE);
}
}

BOOL ChooseColor(CHOOSECOLOR* record)
{
    using namespace user::answers;
    if (!record)
        return FALSE;
    // An answer from Ask takes the place of the dialog: IDOK stores its colour, any other button
    // counts as cancelling, and the caller's own colours are left alone. Without one, the dialog
    // is shown.
    const auto answer = Ask({Kind::Colour, record->hwndOwner, "颜色", "", "", record->Flags});
    if (!answer)
        return ColourDialog(*record).Ask();
    if (answer->button != IDOK)
        return FALSE;
    record->rgbResult = answer->colour;
    return TRUE;
}
