#include "tests/outside/Outside.h"

#include "controls/pictures/PictureEx.h"
#include "controls/pictures/SystemPicture.h"
#include "gdi/Icons.h"
#include "pictures/Formats.h"
#include "testing/GifFile.h"

using namespace std::string_literals;

static std::span<const BYTE> Bytes(const std::string& text)
{
    return {reinterpret_cast<const BYTE*>(text.data()), text.size()};
}

// A few colours, some of them clear.
static Samples SavedBy(std::string (*save)(const gdi::Picture&))
{
    const auto picture = gdi::Picture::Make({40, 30});
    for (int y = 0; y < 30; ++y)
        for (int x = 0; x < 40; ++x)
            picture->pixels.Row(y)[x] = x < 10 ? 0 : 0xFF000000 | (x / 10 * 60) << 16 | y * 8;
    return {save(*picture)};
}

// Reads it and draws it, as a window does.
static void Show(const std::string& file)
{
    if (const SystemPicture picture = ReadPicture(Bytes(file))) {
        CClientDC dc(AfxGetMainWnd());
        DrawWhole(*picture, dc, CRect(0, 0, 50, 50));
    }
}

// A changed PNG file would be refused for its checksums, before anybody looks into it.
static std::string WithChecksums(std::string png)
{
    const auto word = [&](size_t at) {
        unsigned value = 0;
        for (int i = 0; i < 4; ++i)
            value = value << 8 | static_cast<BYTE>(png[at + i]);
        return value;
    };
    constexpr size_t kSignature = 8, kAround = 12; // length, kind and sum
    for (size_t at = kSignature; at + kAround <= png.size() && word(at) <= png.size() - at - kAround;) {
        const size_t end = at + 8 + word(at);
        unsigned sum = ~0u;
        for (size_t i = at + 4; i < end; ++i) {
            sum ^= static_cast<BYTE>(png[i]);
            for (int bit = 0; bit < 8; ++bit)
                sum = sum >> 1 ^ (sum & 1 ? 0xEDB88320 : 0);
        }
        for (int i = 0; i < 4; ++i)
            png[end + i] = static_cast<char>(~sum >> (24 - 8 * i));
        at = end + 4;
    }
    return png;
}

static const Reads png(
    "png", [] { return SavedBy(&pictures::ToPng); }, [](const std::string& f) { Show(WithChecksums(f)); },
    {"IHDR", "PLTE", "IDAT", "tRNS", "gAMA", "iCCP", "zTXt", "IEND"});
static const Reads jpeg("jpeg", [] { return SavedBy(&pictures::ToJpeg); }, &Show,
                        {"\xFF\xC0", "\xFF\xC2", "\xFF\xC4", "\xFF\xDB", "\xFF\xDA", "\xFF\xDD", "\xFF\xD9",
                         "\xFF\xEE"});
static const Reads gifs("gif", [] { return SavedBy(&pictures::ToGif); }, &Show,
                        {"!\xF9\x04", "!\xFF", "!\x01", ",", ";"});

static const Reads bmp(
    "bmp",
    [] {
        Samples files = SavedBy(&pictures::ToBmp);
        // The same in other depths, and packed.
        const auto head = [](int bits, int packing, const std::string& palette, const std::string& rows) {
            const auto number = [](int value) { return gif::Word(value) + gif::Word(value >> 16); };
            const int before = static_cast<int>(54 + palette.size());
            return "BM" + number(before + static_cast<int>(rows.size())) + number(0) + number(before) + number(40)
                   + number(4) + number(2) + gif::Word(1) + gif::Word(bits) + number(packing) + number(0) + number(0)
                   + number(0) + number(static_cast<int>(palette.size() / 4)) + number(0) + palette + rows;
        };
        const std::string two = "\0\0\xFF\0\0\xFF\0\0"s;
        files.push_back(head(1, 0, two, "\xA0\0\0\0\x50\0\0\0"s));
        files.push_back(head(4, 0, two, "\x10\x10\0\0\x01\x01\0\0"s));
        files.push_back(head(8, 1, two, "\4\1\0\0\0\4\1\0\1\0\0\1"s));
        files.push_back(head(4, 2, two, "\4\x10\0\0\0\2\1\0\2\1\0\1"s));
        files.push_back(head(16, 3, "\0\xF8\0\0\xE0\7\0\0\x1F\0\0\0"s, "12345678abcdefgh"));
        return files;
    },
    &Show);

// --- icons and cursors ---

static std::string IconFile()
{
    const std::string picture =
        "\x28\0\0\0\x10\0\0\0\x20\0\0\0\1\0\1\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0"s
        + "\0\0\0\0\xFF\xFF\xFF\0"s + std::string(128, '\x5A');
    const std::string size = gif::Word(static_cast<int>(picture.size())) + "\0\0"s;
    return "\0\0\1\0\2\0"s + "\x10\x10\2\0\1\0\1\0"s + size + "\x26\0\0\0"s + "\x20\x20\2\0\1\0\1\0"s + size
           + "\x26\0\0\0"s + picture;
}

static const Reads icons("icon", {IconFile()}, [](const std::string& file) {
    const UINT flags = LR_LOADFROMFILE;
    if (const auto icon = static_cast<HICON>(::LoadImage(nullptr, FileOf(file), IMAGE_ICON, 16, 16, flags))) {
        CClientDC dc(AfxGetMainWnd());
        ::DrawIconEx(dc, 0, 0, icon, 32, 32, 0, nullptr, DI_NORMAL);
        ::DestroyIcon(icon);
    }
});

// --- moving pictures ---

static const Reads animation("animation",
                             {gif::File({40, 40}, {{{0, 0, 40, 40}, GifFrame::Red, 5, 2},
                                                   {{5, 5, 20, 20}, GifFrame::Blue, 5, 3},
                                                   {{0, 0, 9, 9}, GifFrame::Clear}})},
                             [](const std::string& file) {
                                 CPictureEx picture;
                                 picture.Create("", WS_CHILD | WS_VISIBLE, CRect(0, 0, 50, 50), AfxGetMainWnd(), 1);
                                 if (picture.Load(FileOf(file)))
                                     picture.Draw();
                                 Advance(100);
                                 picture.Stop();
                             },
                             {"!\xF9\x04", "!\xFF\x0BNETSCAPE2.0\3\1", "!\x01", ",", ";"});
