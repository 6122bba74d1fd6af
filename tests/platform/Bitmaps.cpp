/*
 * Checks how bitmaps, icons and cursors are created, loaded, drawn and read back. Headers and
 * whole files are put together in memory; a test then either draws the result and compares pixels,
 * or spoils or shortens the data and expects it to be refused. Files pass through a scratch folder
 * because LoadImage takes a path. The system colours and the planned faults outlive a test, so the
 * test that sets them has to reset them.
 */
#include "SamplePath.h"
#include "Sheet.h"

#include "kernel/Faults.h"
#include "kernel/SystemFacts.h"
#include "testing/ScratchFolder.h"

namespace {

// The colour table follows the header directly, which is the layout of a BITMAPINFO with room for
// 256 colours. The casts in Info rest on this, so no member may come between the two.
struct Dib : BITMAPINFOHEADER
{
    RGBQUAD colours[256] {};
    explicit Dib(int width, int height, int bits)
        : BITMAPINFOHEADER {sizeof(BITMAPINFOHEADER), width, height, 1, WORD(bits)}
    {
        // The table runs evenly from black to white: 4 bits give steps of 17, and the last index
        // is white at each depth. The test for zero bits also prevents a division by (1 << 0) - 1
        // = 0.
        for (int i = 0; bits && bits <= 8 && i < 1 << bits; ++i) {
            const BYTE grey = BYTE(i * 255 / ((1 << bits) - 1));
            colours[i] = {grey, grey, grey};
        }
    }
    const BITMAPINFO* Info() const { return reinterpret_cast<const BITMAPINFO*>(this); }
    BITMAPINFO* Info() { return reinterpret_cast<BITMAPINFO*>(this); }
};

// What is drawn lies in the section's own bits at once, and what is written there is seen at once.
TEST(Bitmaps, SectionsShareTheirPixels)
{
    // Rows are padded to four bytes, so three pixels of 24 bits take 9 bytes and fill 12. At one
    // bit 0xC0 is 11000000, two white pixels and a black one. At 16 bits white is 0x7FFF, low byte
    // first.
    struct
    {
        int bits;
        std::vector<BYTE> white; // the lower row of two white pixels and a black one, padded
    } cases[] = {{1, {0xC0, 0, 0, 0}},
                 {4, {0xFF, 0, 0, 0}},
                 {8, {255, 255, 0, 0}},
                 {16, {0xFF, 0x7F, 0xFF, 0x7F, 0, 0, 0, 0}},
                 {24, {255, 255, 255, 255, 255, 255, 0, 0, 0, 0, 0, 0}},
                 {32, {255, 255, 255, 0, 255, 255, 255, 0, 0, 0, 0, 0}}};
    for (const auto& c : cases) {
        void* bits = nullptr;
        const Dib dib(3, 2, c.bits);
        CBitmap bitmap;
        bitmap.Attach(CreateDIBSection(nullptr, dib.Info(), DIB_RGB_COLORS, &bits, nullptr, 0));
        ASSERT_TRUE(bits) << c.bits;
        CDC dc;
        dc.CreateCompatibleDC(nullptr);
        CBitmap* const old = dc.SelectObject(&bitmap);
        // A positive height stores the picture from the bottom up, so row 1 of two is the one at
        // the start of the memory.
        dc.FillSolidRect(0, 1, 2, 1, RGB(255, 255, 255)); // the first rows in memory are the lowest
        EXPECT_FALSE(memcmp(bits, c.white.data(), c.white.size())) << c.bits;
        memset(bits, 0, c.white.size());
        EXPECT_EQ(dc.GetPixel(0, 1), RGB(0, 0, 0)) << c.bits;
        dc.SelectObject(old);
    }
}

TEST(Bitmaps, DrawnForGreyButtonsFollowTheSystemsColours)
{
    const HMODULE module = LoadLibrary(SamplePath());
    ASSERT_TRUE(module);
    // Set before the load, because the colours are replaced while the bitmap is being loaded.
    kernel::Facts().colours[COLOR_BTNFACE] = RGB(1, 2, 3);
    CBitmap bitmap;
    bitmap.Attach(AfxLoadSysColorBitmap(module, FindResource(module, MAKEINTRESOURCE(600), RT_BITMAP)));
    CDC dc;
    dc.CreateCompatibleDC(nullptr);
    CBitmap* const old = dc.SelectObject(&bitmap);
    // Four of the points take system colours; the red one is none of the replaced colours and
    // stays as drawn.
    const std::pair<CPoint, COLORREF> expected[] = {{{0, 0}, RGB(1, 2, 3)},
                                                    {{3, 3}, GetSysColor(COLOR_BTNTEXT)},
                                                    {{7, 7}, GetSysColor(COLOR_BTNHIGHLIGHT)},
                                                    {{12, 12}, GetSysColor(COLOR_BTNSHADOW)},
                                                    {{19, 3}, RGB(255, 0, 0)}};
    for (const auto& [at, colour] : expected)
        EXPECT_EQ(dc.GetPixel(at), colour) << at.x << "," << at.y;
    dc.SelectObject(old);
    // Later tests must not see the changed button colour.
    kernel::Facts() = {};
    FreeLibrary(module);
    EXPECT_EQ(AfxLoadSysColorBitmap(nullptr, nullptr), nullptr);
}

TEST(Bitmaps, GiveTheirBitsWhileSelected)
{
    Sheet sheet(3, 2);
    sheet.SetPixel(0, 0, RGB(1, 2, 3));
    CBitmap* const bitmap = sheet.GetCurrentBitmap();
    // A depth of 0 together with a null buffer asks GetDIBits to fill in the header only.
    Dib dib(0, 0, 0);
    EXPECT_TRUE(GetDIBits(sheet, *bitmap, 0, 0, nullptr, dib.Info(), DIB_RGB_COLORS)); // only asks
    EXPECT_EQ(CSize(dib.biWidth, dib.biHeight), CSize(3, 2));
    EXPECT_EQ(dib.biBitCount, 32);
    dib.biBitCount = 24;
    // At 24 bits three pixels take 9 bytes, padded to 12, so two rows need 24.
    BYTE rows[24];
    EXPECT_EQ(GetDIBits(sheet, *bitmap, 0, 2, rows, dib.Info(), DIB_RGB_COLORS), 2);
    // The upper row comes second in memory and begins at byte 12. Pixels are stored blue, green,
    // red, so RGB(1, 2, 3) puts 3 at byte 12 and 1 at byte 14.
    EXPECT_EQ(rows[12], 3);
    EXPECT_EQ(rows[14], 1);
    memset(rows, 0x11, sizeof rows);
    // Rows are counted from the bottom, so row 1 is the upper one. It is written to the start of
    // the buffer, and the bytes from 12 on keep their 0x11.
    EXPECT_EQ(GetDIBits(sheet, *bitmap, 1, 1, rows, dib.Info(), DIB_RGB_COLORS), 1); // the upper one alone
    EXPECT_EQ(rows[0], 3);
    EXPECT_EQ(rows[12], 0x11);
}

TEST(Bitmaps, OfNoSizeAreTheSmallest)
{
    Sheet sheet(1, 1);
    CBitmap bitmap;
    EXPECT_TRUE(bitmap.CreateCompatibleBitmap(&sheet, 0, 0));
    BITMAP record;
    bitmap.GetBitmap(&record);
    EXPECT_EQ(CSize(record.bmWidth, record.bmHeight), CSize(1, 1));
    EXPECT_FALSE(CreateCompatibleBitmap(sheet, -1, 5));
    EXPECT_FALSE(CreateCompatibleBitmap(sheet, INT32_MAX, INT32_MAX));
}

TEST(Bitmaps, RefuseHeadersThatMakeNoSense)
{
    // Each case spoils a sound header of 4 by 4 at 8 bits. A side of 65536 needs 65536 * 65536 =
    // 4294967296 bytes, just more than 32 bits can count, and the lowest height has no positive
    // counterpart.
    struct
    {
        const char* what;
        void (*spoil)(Dib&);
    } cases[] = {{"no width", [](Dib& d) { d.biWidth = 0; }},
                 {"a negative width", [](Dib& d) { d.biWidth = -4; }},
                 {"the lowest height", [](Dib& d) { d.biHeight = INT32_MIN; }},
                 {"too many bytes", [](Dib& d) { d.biWidth = d.biHeight = 65536; }},
                 {"a size that overflows", [](Dib& d) { d.biWidth = d.biHeight = INT32_MAX; }},
                 {"an odd depth", [](Dib& d) { d.biBitCount = 7; }},
                 {"packed rows", [](Dib& d) { d.biCompression = 1; }},
                 {"too many colours", [](Dib& d) { d.biClrUsed = 300; }},
                 {"more colours than fit a pixel", [](Dib& d) { d.biBitCount = 1, d.biClrUsed = 3; }},
                 {"a short header", [](Dib& d) { d.biSize = 20; }}};
    for (const auto& c : cases) {
        Dib dib(4, 4, 8);
        c.spoil(dib);
        void* bits;
        EXPECT_FALSE(CreateDIBSection(nullptr, dib.Info(), DIB_RGB_COLORS, &bits, nullptr, 0)) << c.what;
        Sheet sheet(4, 4);
        const BYTE rows[64] = {};
        EXPECT_FALSE(StretchDIBits(sheet, 0, 0, 4, 4, 0, 0, 4, 4, rows, dib.Info(), DIB_RGB_COLORS, SRCCOPY)) << c.what;
        // No ink means that the refused call drew nothing, not even a part.
        EXPECT_EQ(sheet.Ink(), CRect()) << c.what;
    }
}

class BitmapFiles : public ::testing::Test
{
protected:
    const ScratchFolder folder;
    // Built from folder, which must therefore be declared first.
    const CString name = folder / "picture.bmp";
    std::string Make()
    {
        const Dib dib(5, 3, 8);
        // A row of five pixels at 8 bits is padded to 8 bytes, and there are three rows.
        const std::string rows(3 * 8, '\x80');
        // The pixels follow the 14 bytes of the file header, the 40 of the info header and 1024 of
        // colours, so they begin at 1078.
        const DWORD offset = sizeof(BITMAPFILEHEADER) + sizeof dib;
        const BITMAPFILEHEADER header {0x4D42, DWORD(offset + rows.size()), 0, 0, offset};
        return std::string(reinterpret_cast<const char*>(&header), sizeof header)
               + std::string(reinterpret_cast<const char*>(&dib), sizeof dib) + rows;
    }
    CSize Load(const std::string& content, UINT flags = 0)
    {
        folder.Write("picture.bmp", content);
        CBitmap bitmap;
        // Zeroed, so that a refused file gives the size 0 by 0.
        BITMAP record {};
        if (bitmap.Attach(LoadImage(nullptr, name, IMAGE_BITMAP, 0, 0, LR_LOADFROMFILE | flags)))
            bitmap.GetBitmap(&record);
        return {record.bmWidth, record.bmHeight};
    }
};

TEST_F(BitmapFiles, AreLoadedWhole)
{
    EXPECT_EQ(Load(Make()), CSize(5, 3));
    EXPECT_EQ(Load(Make(), LR_CREATEDIBSECTION), CSize(5, 3));
    remove(name);
    EXPECT_FALSE(LoadImage(nullptr, name, IMAGE_BITMAP, 0, 0, LR_LOADFROMFILE));
}

// Each shorter file is refused, and none makes the reader look beyond its end.
TEST_F(BitmapFiles, AreRefusedWhenCutOrWrong)
{
    const std::string file = Make();
    // The first 60 lengths are tried one by one, as they cut through the two headers, which end at
    // 54. Beyond that steps of 37 are enough.
    for (size_t length = 0; length < file.size(); length += length < 60 ? 1 : 37)
        ASSERT_EQ(Load(file.substr(0, length)), CSize()) << length;
    // These are the starts of fields: the first bytes, the pixel offset, the header size, width,
    // height, planes, depth, compression and colours used.
    for (size_t at : {0, 10, 14, 18, 22, 26, 28, 30, 46}) {
        std::string wrong = file;
        // Read low byte first this is 0x7FFFFFF0, large but still positive, so a check for
        // negative values alone would not catch it.
        wrong.replace(at, 4, "\xF0\xFF\xFF\x7F");
        EXPECT_EQ(Load(wrong), CSize()) << at;
    }
}

// An icon file of two pictures: 2 x 2 red, and 4 x 4 green with its right half clear.
std::string iconFile()
{
    std::string pictures, list("\0\0\1\0\2\0", 6);
    for (int side : {2, 4}) {
        // The height in an icon's header covers the colour rows and the mask rows below them,
        // hence twice the side.
        const BITMAPINFOHEADER header {sizeof header, side, 2 * side, 1, 32};
        std::string picture(reinterpret_cast<const char*>(&header), sizeof header);
        for (int i = 0; i < side * side; ++i)
            picture += side == 2 ? std::string("\0\0\xFF\0", 4) : std::string(i % 4 < 2 ? "\0\xFF\0\0" : "\0\0\0\0", 4);
        // A mask row also fills four bytes. 0x30 is 00110000, which leaves the third and fourth
        // pixel clear.
        for (int y = 0; y < side; ++y)
            picture += std::string(side == 2 ? "\0\0\0\0" : "\x30\0\0\0", 4);
        // Size and position of the picture in the file. The first begins at 6 + 2 * 16 = 38 and
        // has 40 + 16 + 8 = 64 bytes, so the second begins at 102.
        const DWORD place[] = {DWORD(picture.size()), DWORD(6 + 2 * 16 + pictures.size())};
        list += std::string({char(side), char(side), 0, 0, 1, 0, 32, 0})
                + std::string(reinterpret_cast<const char*>(place), 8);
        pictures += picture;
    }
    return list + pictures;
}

TEST(Icons, ComeFromFilesInTheSizeThatFits)
{
    const ScratchFolder folder;
    const std::string file = iconFile();
    const auto load = [&](const std::string& content, int side) {
        folder.Write("picture.ico", content);
        return static_cast<HICON>(LoadImage(nullptr, folder / "picture.ico", IMAGE_ICON, side, side, LR_LOADFROMFILE));
    };
    struct
    {
        int side;
        const char* art;
    } cases[] = {{1, "r...\n....\n....\n...."}, {2, "rr..\nrr..\n....\n...."}, {4, "gg..\ngg..\ngg..\ngg.."}};
    for (const auto& c : cases) {
        const HICON icon = load(file, c.side);
        Sheet sheet(4, 4);
        // With a width and height of 0 and no DI_DEFAULTSIZE the icon is drawn in its own size, so
        // the art shows which size was loaded.
        EXPECT_TRUE(DrawIconEx(sheet, 0, 0, icon, 0, 0, 0, nullptr, DI_NORMAL));
        EXPECT_EQ(sheet.Art({{RGB(255, 0, 0), 'r'}, {RGB(0, 255, 0), 'g'}}), c.art);
        DestroyIcon(icon);
    }
    // The limit is 102, where the first picture ends. Below it neither picture is complete, so
    // there is nothing to fall back on.
    for (size_t length = 0; length < 6 + 2 * 16 + 40 + 16 + 8; ++length) // the first picture is not whole yet
        ASSERT_FALSE(load(file.substr(0, length), 4)) << length;

    // Many entries that all name the same large picture: reading each would take minutes.
    constexpr int kSide = 1000, kEntries = 60000;
    const BITMAPINFOHEADER header {sizeof header, kSide, 2 * kSide, 1, 1};
    // Two colours take 8 bytes, and 2000 rows of colour and mask take 32 * 4 = 128 bytes each,
    // which makes 256048 bytes with the header. Reading that for 60000 entries would come to about
    // 15 GB.
    const std::string picture = std::string(reinterpret_cast<const char*>(&header), sizeof header)
                                + std::string(8 + 2 * kSide * (kSide / 32 + 1) * 4, 0);
    const DWORD place[] = {DWORD(picture.size()), 6 + kEntries * 16};
    const std::string entry = std::string("\0\0\0\0\1\0\1\0", 8) + std::string(reinterpret_cast<const char*>(place), 8);
    // The last two bytes are the number of entries, low byte first: 0xEA60 is 60000.
    std::string many("\0\0\1\0\x60\xEA", 6);
    for (int i = 0; i < kEntries; ++i)
        many += entry;
    const HICON icon = load(many + picture, 32);
    EXPECT_TRUE(icon);
    DestroyIcon(icon);
}

TEST(Icons, KeepWhatTheirMaskKeeps)
{
    // Rows given to CreateBitmap are padded to two bytes. 0x40 is 01000000, so the second pixel
    // leaves the target as it is.
    const BYTE clear[2] = {0x40, 0}; // of three pixels the second
    const uint32_t colours[] = {0xFF0000, 0, 0x0000FF};
    CBitmap mask, picture;
    mask.CreateBitmap(3, 1, 1, 1, clear);
    picture.CreateBitmap(3, 1, 1, 32, colours);
    // FALSE makes it a cursor, which is why the hot spot at 2, 0 is kept and can be read back
    // below.
    const ICONINFO info {FALSE, 2, 0, mask, picture};
    const HICON icon = CreateIconIndirect(&info);
    Sheet sheet(5, 1);
    EXPECT_TRUE(DrawIconEx(sheet, 1, 0, icon, 0, 0, 0, nullptr, DI_NORMAL));
    EXPECT_EQ(sheet.Art({{RGB(255, 0, 0), 'r'}, {RGB(0, 0, 255), 'b'}}), ".r.b.");
    ICONINFO again {};
    EXPECT_TRUE(GetIconInfo(icon, &again));
    EXPECT_EQ(again.xHotspot, 2u);
    // GetIconInfo hands out new bitmaps, which the caller has to delete.
    DeleteObject(again.hbmColor);
    DeleteObject(again.hbmMask);
    EXPECT_TRUE(DestroyIcon(icon));
    EXPECT_FALSE(DrawIcon(sheet, 0, 0, icon));
    EXPECT_TRUE(DestroyCursor(LoadCursor(nullptr, IDC_ARROW))); // shared: still there
    EXPECT_TRUE(GetIconInfo(LoadCursor(nullptr, IDC_ARROW), &again));
    DeleteObject(again.hbmColor);
    DeleteObject(again.hbmMask);
}

// On a machine that runs out of them a picture may be missing, but everything goes on.
TEST(Bitmaps, AndTheirContextsMayFailToBeMadeAtAnyCall)
{
    Sheet sheet(40, 40);
    // Goes through many calls that need bitmaps or memory contexts of their own and ignores their
    // results, as each of them may fail here.
    const auto drawAll = [&] {
        for (const LPCSTR name : {IDI_HAND, IDI_QUESTION, IDI_APPLICATION, IDC_ARROW, IDC_WAIT}) {
            const HICON icon = CopyIcon(LoadIcon(nullptr, name));
            sheet.DrawState(CPoint(0, 0), CSize(0, 0), icon, DSS_DISABLED);
            // Zeroed, so that the calls below get null handles when GetIconInfo fails.
            ICONINFO info {};
            GetIconInfo(icon, &info);
            sheet.DrawState(CPoint(0, 0), CSize(0, 0), info.hbmColor, DSS_MONO);
            DeleteObject(CopyImage(info.hbmColor, IMAGE_BITMAP, 9, 9, 0));
            DeleteObject(info.hbmColor);
            DeleteObject(info.hbmMask);
            DestroyIcon(icon);
        }
        for (const int number : {OBM_CHECK, OBM_CHECKBOXES})
            DeleteObject(LoadBitmap(nullptr, MAKEINTRESOURCE(number)));
        for (const UINT kind : {DFC_CAPTION, DFC_MENU, DFC_SCROLL, DFC_BUTTON})
            for (UINT state = 0; state < 0x800; state += state & 0xF ? 1 : 0x100 - 15)
                sheet.DrawFrameControl(CRect(0, 0, 20, 20), kind, state);
        sheet.DrawState(CPoint(0, 0), CSize(0, 0), "text", DSS_DISABLED);
        CImageList images;
        CBitmap strip;
        // The strip is 16 by 8 and so holds two pictures of 8 by 8. They are drawn only if both
        // list and strip could be made.
        if (images.Create(8, 8, ILC_COLOR32 | ILC_MASK, 1, 1) && strip.CreateBitmap(16, 8, 1, 32, nullptr)) {
            images.Add(&strip, RGB(1, 1, 1));
            images.Draw(&sheet, 0, CPoint(0, 0), ILD_NORMAL);
            images.Draw(&sheet, 1, CPoint(0, 0), ILD_TRANSPARENT);
            DestroyIcon(images.ExtractIcon(1));
        }
    };
    for (const auto fault : {kernel::Fault::Bitmap, kernel::Fault::MemoryContext}) {
        // Each round lets a later request fail, so in turn the various steps of drawAll are the
        // ones that go without.
        for (int call = 1; call < 80; ++call) {
            kernel::FailAt(fault, call);
            drawAll();
        }
        // Ends the planned failures before the next kind is tried.
        kernel::FailAt(fault, 0);
    }
    // An icon that could not be made during the faults must load again afterwards.
    EXPECT_NE(LoadIcon(nullptr, IDI_HAND), nullptr);
}

}
