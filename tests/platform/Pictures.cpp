/*
 * Checks that BMP, PNG, GIF and JPEG files load through OleLoadPicture and draw the right pixels,
 * and that broken ones are refused. The usual path starts in Sample, which draws a bitmap, and
 * Saved, which encodes it and returns the file's bytes; load turns these into a picture, show
 * draws it, and Pixel reads the host window back. Other tests spell the bytes out or alter saved
 * ones before loading. GDI+ has to run before a Bitmap is made, so the fixture starts and stops
 * it. A picture that load returns is the caller's to release.
 */
#include "testing/Testing.h"

#include "gdiplus.h"
#include "olectl.h"

#include "kernel/Handles.h"
#include "testing/ScratchFolder.h"

#include <filesystem>
#include <fstream>
#include <random>
#include <thread>

using namespace Gdiplus;
using namespace std::string_literals;

namespace {

constexpr COLORREF kWhite = RGB(255, 255, 255);

// Each char becomes one UTF-16 unit without decoding, which is right for ASCII text such as MIME
// names.
std::u16string wide(const std::string& text) { return {text.begin(), text.end()}; }

// The name must match exactly, case included. An unknown one gives the all-zero CLSID, which Save
// then refuses.
CLSID encoderOf(const char* kind)
{
    UINT count = 0, bytes = 0;
    GetImageEncodersSize(&count, &bytes);
    std::vector<ImageCodecInfo> encoders(count);
    GetImageEncoders(count, bytes, encoders.data());
    for (const ImageCodecInfo& encoder : encoders)
        if (encoder.MimeType == wide(kind))
            return encoder.Clsid;
    return {};
}

// Null means the file was refused, and result then tells why. The cast holds for IPicture alone,
// so another id is of use only where a refusal is expected.
IPicture* load(const std::string& file, HRESULT* result = nullptr, REFIID id = IID_IPicture)
{
    const HGLOBAL memory = GlobalAlloc(GMEM_MOVEABLE, file.size());
    std::copy(file.begin(), file.end(), static_cast<char*>(GlobalLock(memory)));
    GlobalUnlock(memory);
    IStream* stream = nullptr;
    // TRUE hands the block to the stream, which frees it on its last release; a GlobalFree here
    // would free it twice.
    CreateStreamOnHGlobal(memory, TRUE, &stream);
    void* picture = nullptr;
    // FALSE lets the picture keep its original format, so that SaveAsFile can later give back the
    // very bytes that were loaded.
    const HRESULT answer = OleLoadPicture(stream, LONG(file.size()), FALSE, id, &picture);
    stream->Release();
    if (result)
        *result = answer;
    return static_cast<IPicture*>(picture);
}

// In pixels of a usual screen.
CSize sizeOf(IPicture* picture)
{
    LONG width = 0, height = 0;
    picture->get_Width(&width);
    picture->get_Height(&height);
    // OLE measures in hundredths of a millimetre, 2540 to the inch, against 96 pixels. 40 pixels
    // are stored as 1058, and 1058 * 96 / 2540 = 39.99 is rounded back to 40.
    return {MulDiv(width, 96, 2540), MulDiv(height, 96, 2540)};
}

// The whole picture upright, at the context's corner.
HRESULT show(IPicture* picture, HDC dc)
{
    const CSize size = sizeOf(picture);
    LONG width = 0, height = 0;
    picture->get_Width(&width);
    picture->get_Height(&height);
    // The source's y axis runs upwards from the bottom edge, so an upright picture starts at its
    // full height and takes a negative extent.
    return picture->Render(dc, 0, 0, size.cx, size.cy, 0, height, width, -height, nullptr);
}

class PictureFiles : public DesktopTest
{
protected:
    PictureFiles()
    {
        const GdiplusStartupInput input;
        GdiplusStartup(&token, &input, nullptr);
    }
    ~PictureFiles() override { GdiplusShutdown(token); }

    // Each call writes over the same scratch file, but the bytes returned are a copy and outlive
    // the next save. Binary mode keeps line-end bytes as they are.
    std::string Saved(const Bitmap& bitmap, const char* kind)
    {
        const CLSID encoder = encoderOf(kind);
        EXPECT_EQ(bitmap.Save(wide(name).c_str(), &encoder), Ok);
        std::ifstream file(name, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }

    // Eight rows of their own reds; the right half of the last one is clear.
    std::string Sample(const char* kind)
    {
        // A new bitmap is fully transparent, so what the last, shorter rectangle leaves out, x
        // from 20 to 39 in row 7, stays clear.
        Bitmap bitmap(40, 8);
        Graphics graphics(&bitmap);
        for (int row = 0; row < 8; ++row) {
            const SolidBrush red(Color(BYTE(row * 30), 0, 0));
            graphics.FillRectangle(&red, 0, REAL(row), row < 7 ? 40 : 20, 1);
        }
        return Saved(bitmap, kind);
    }

    ULONG_PTR token = 0;
    const ScratchFolder folder;
    // Members are initialized in the order they are declared, so this has to stand below folder.
    const std::string name = LPCSTR(folder / "picture");
    CClientDC dc {&host};
};

}

TEST_F(PictureFiles, EveryKindComesBackAsItWasSaved)
{
    const struct
    {
        const char* kind;
        int tolerance;
        bool keepsClear;
    } kinds[] = {{"image/bmp", 0, false}, {"image/png", 0, true}, {"image/gif", 0, true}, {"image/jpeg", 6, false}};
    for (const auto& k : kinds) {
        SCOPED_TRACE(k.kind);
        const std::string file = Sample(k.kind);
        IPicture* picture = load(file);
        ASSERT_TRUE(picture);
        EXPECT_EQ(sizeOf(picture), CSize(40, 8));
        // Blue occurs nowhere in the sample, so wherever it still shows after drawing, the picture
        // was clear.
        dc.FillSolidRect(0, 0, 100, 100, RGB(0, 0, 255));
        EXPECT_EQ(show(picture, dc), S_OK);
        for (int row = 0; row < 8; ++row)
            EXPECT_NEAR(GetRValue(Pixel(host, 10, row).value), row * 30, k.tolerance) << row;
        // Column 35 of row 7 lies in the clear part. Kinds that cannot keep it must cover the blue
        // with some colour of their own.
        EXPECT_EQ(Pixel(host, 35, 7) == RGB(0, 0, 255), k.keepsClear);

        IStream* copy = nullptr;
        HGLOBAL memory = nullptr;
        LONG bytes = 0;
        CreateStreamOnHGlobal(nullptr, TRUE, &copy);
        EXPECT_EQ(picture->SaveAsFile(copy, TRUE, &bytes), S_OK);
        GetHGlobalFromStream(copy, &memory);
        // The length comes from SaveAsFile, as the block may be larger than what was written. The
        // stream still owns the block, so it is read before the release.
        EXPECT_EQ(std::string(static_cast<char*>(GlobalLock(memory)), bytes), file);
        copy->Release();
        picture->Release();
    }
}

TEST_F(PictureFiles, OnlyTheKnownKindsAreWritten)
{
    const Bitmap bitmap(4, 4);
    for (const char* kind : {"image/jpg", "image/BMP", "image/tiff"})
        EXPECT_EQ(encoderOf(kind), CLSID()) << kind;
    const CLSID none {}, png = encoderOf("image/png");
    EXPECT_EQ(bitmap.Save(wide(name).c_str(), &none), InvalidParameter);
    EXPECT_EQ(bitmap.Save(wide(name + "/there/is/no/such/folder").c_str(), &png), Win32Error);
    // Neither failed save may leave a file behind, not even an empty one.
    EXPECT_FALSE(std::filesystem::exists(name));
}

TEST_F(PictureFiles, ManyColoursFitIntoAGif)
{
    Bitmap bitmap(256, 64);
    Graphics graphics(&bitmap);
    const LinearGradientBrush brush({0, 0}, {256, 64}, Color(255, 0, 0), Color(0, 0, 255));
    graphics.FillRectangle(&brush, 0, 0, 256, 64);
    IPicture* picture = load(Saved(bitmap, "image/gif"));
    ASSERT_TRUE(picture);
    show(picture, dc);
    Color colour;
    // Steps of 15 end exactly on the last column, 255. The gradient has more colours than a GIF
    // palette's 256 entries, hence the tolerance of 8 and the bitmap itself as the measure.
    for (int x = 0; x < 256; x += 15) {
        bitmap.GetPixel(x, 32, &colour);
        EXPECT_NEAR(GetRValue(Pixel(host, x, 32).value), colour.GetRed(), 8);
        EXPECT_NEAR(GetBValue(Pixel(host, x, 32).value), colour.GetBlue(), 8);
    }
    picture->Release();
}

// Layouts that we do not write ourselves: each a red row above two blue ones.
TEST_F(PictureFiles, RareLayoutsAreRead)
{
    const auto packedBmp = [](int bits, const std::string& rows) { // from the lowest one up
        // 14 + 40 + 2 * 4 = 62 bytes stand before the rows. The header gives this as the offset of
        // the pixels and adds the rows to it for the file's size.
        constexpr DWORD kColours = 2, kBefore = sizeof(BITMAPFILEHEADER) + sizeof(BITMAPINFOHEADER) + kColours * 4;
        const BITMAPFILEHEADER file {0x4D42, DWORD(kBefore + rows.size()), 0, 0, kBefore};
        const BITMAPINFOHEADER info {sizeof info,        4, 3, 1,       WORD(bits), DWORD(bits == 8 ? 1 : 2),
                                     DWORD(rows.size()), 0, 0, kColours};
        // The s suffix keeps the zero bytes; a plain literal would end at the first of them.
        return std::string(reinterpret_cast<const char*>(&file), sizeof file)
               + std::string(reinterpret_cast<const char*>(&info), sizeof info) + "\0\0\xFF\0\xFF\0\0\0"s + rows;
    };
    const std::string deepInterlacedPng =
        "\211PNG\015\012\032\012\000\000\000\015IHDR\000\000\000\001\000\000\000\003\020\002\000"
        "\000\001\372(\036\000\000\000\000\021IDAT\010\327c\370\377\237\001\006\240\314\377\377\001"
        ":\332\005\373\322ep\305\000\000\000\000IEND\256B`\202"s;
    const std::string files[] = {deepInterlacedPng,
                                 packedBmp(8, "\4\1\0\0"
                                              "\0\4\1\1\1\1\0\0"
                                              "\4\0\0\1"s),
                                 packedBmp(4, "\4\x11\0\0"
                                              "\0\4\x11\x11\0\0"
                                              "\4\0\0\1"s)};
    for (const std::string& file : files) {
        SCOPED_TRACE(&file - files);
        IPicture* picture = load(file);
        ASSERT_TRUE(picture);
        EXPECT_EQ(sizeOf(picture).cy, 3);
        show(picture, dc);
        // The last column is looked at because a row that was unpacked too short would show there
        // first.
        for (int row = 0; row < 3; ++row)
            EXPECT_EQ(Pixel(host, sizeOf(picture).cx - 1, row), row ? RGB(0, 0, 255) : RGB(255, 0, 0)) << row;
        picture->Release();
        // Tries each shorter beginning, from nothing to one byte less than the whole. A part may
        // load or be refused; what counts is that reading it ends and that a picture is released.
        for (size_t length = 0; length < file.size(); ++length)
            if (IPicture* part = load(file.substr(0, length)))
                part->Release();
    }
}

TEST_F(PictureFiles, AJpegForPrintHasItsColours)
{
    const std::string redPixelOfFourInks =
        "\377\330\377\356\0\16Adobe\0d\0\0\0\0\2\377\333\0C\0\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1"
        "\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\377\333\0C\1\1\1\1\1\1\1\1"
        "\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1\1"
        "\1\1\1\1\1\377\300\0\24\10\0\1\0\1\4\1\21\0\2\21\1\3\21\1\4\21\0\377\304\0\25\0\1\1\0\0\0\0\0\0\0\0\0\0"
        "\0\0\0\0\11\12\377\304\0\24\20\1\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\377\304\0\25\1\1\1\0\0\0\0\0\0\0\0\0\0"
        "\0\0\0\0\11\13\377\304\0\24\21\1\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\377\332\0\16\4\1\0\2\21\3\21\4\0\0\77\0"
        "f\12\302\177\353\370\177\377\331"s;
    IPicture* picture = load(redPixelOfFourInks);
    ASSERT_TRUE(picture);
    show(picture, dc);
    // No tolerance here, unlike for the JPEG that Sample saves: the inks must turn into exactly
    // this red.
    EXPECT_EQ(Pixel(host, 0, 0), RGB(255, 0, 0));
    picture->Release();
}

// Frames of an animated picture come with the size of the whole; they may be interlaced.
TEST_F(PictureFiles, AGifFrameHasItsOwnSize)
{
    std::string file = Sample("image/gif");
    file[6] = 100; // the whole picture's width
    // The frame's header is a comma, left, top, width 40 and height 8, two bytes each with the low
    // one first. It is searched for because the palette before it can vary in length. The 9 keeps
    // the zeros in the string.
    const size_t frame = file.find(std::string(",\0\0\0\0\x28\0\x08\0", 9));
    ASSERT_NE(frame, std::string::npos);
    file[frame + 1] = 50; // where the frame lies on it
    // Sets the interlace flag but leaves the pixels in their saved order, so the reader has to
    // spread the rows out.
    file[frame + 9] |= 0x40;
    IPicture* picture = load(file);
    ASSERT_TRUE(picture);
    EXPECT_EQ(sizeOf(picture), CSize(40, 8));
    show(picture, dc);
    // Interlaced rows are stored as 0, 4, 2, 6, 1, 3, 5, 7. The second one stored, with red 30,
    // therefore appears in row 4, and row 1 shows the fifth, with red 120.
    constexpr int kStoredAs[] = {0, 4, 2, 5, 1, 6, 3, 7};
    for (int row = 0; row < 8; ++row)
        EXPECT_EQ(Pixel(host, 5, row), RGB(kStoredAs[row] * 30, 0, 0)) << row;
    picture->Release();
}

TEST_F(PictureFiles, APictureIsStretchedCutAndTurnedOver)
{
    IPicture* picture = load(Sample("image/bmp"));
    LONG width, height;
    picture->get_Width(&width);
    picture->get_Height(&height);
    const auto rows = [&](LONG fromY, LONG fromHeight) { // the reds of the first and the last row
        // 40 x 8 pixels are doubled to 80 x 16 at (10, 10), so the corners read below are (10, 10)
        // and (89, 25). The second falls in the right half, which is clear in row 7.
        EXPECT_EQ(picture->Render(dc, 10, 10, 80, 16, 0, fromY, width, fromHeight, nullptr), S_OK);
        return std::pair<int, int>(GetRValue(Pixel(host, 10, 10).value), GetRValue(Pixel(host, 89, 25).value));
    };
    EXPECT_EQ(rows(height, -height), std::pair(0, 255)); // what was clear is white
    EXPECT_EQ(rows(0, height), std::pair(210, 0));
    // Half the height from the top covers rows 0 to 3, and row 3 has the red 3 * 30 = 90.
    EXPECT_EQ(rows(height, -height / 2), std::pair(0, 90));
    EXPECT_EQ(Pixel(host, 90, 10), kWhite);
    EXPECT_NE(picture->Render(nullptr, 0, 0, 8, 8, 0, height, width, -height, nullptr), S_OK);
    EXPECT_NE(picture->Render(dc, 0, 0, 8, 8, 0, height, 0, -height, nullptr), S_OK);
    picture->Release();
}

TEST_F(PictureFiles, AnotherThreadMayDrawThemIntoMemory)
{
    IPicture* picture = load(Sample("image/png"));
    CDC memory;
    CBitmap bitmap;
    memory.CreateCompatibleDC(&dc);
    // Made to match the window's context: a new memory context holds a monochrome bitmap, and one
    // matching that would lose the reds.
    bitmap.CreateCompatibleBitmap(&dc, 40, 8);
    CBitmap* const old = memory.SelectObject(&bitmap);
    std::thread([&] { show(picture, memory); }).join();
    EXPECT_EQ(Colour(memory.GetPixel(3, 6)), RGB(180, 0, 0));
    // The bitmap is destroyed before the context, as it was declared later, and must not be
    // selected any more by then.
    memory.SelectObject(old);
    picture->Release();
}

TEST_F(PictureFiles, BrokenFilesAreRefusedAndLeaveNothingBehind)
{
    // Taken before the first load and compared after the last one, so a block that any refusal or
    // release in between forgets shows up.
    const int blocks = kernel::Count(kernel::Kind::Memory);
    HRESULT result;
    EXPECT_EQ(load(Sample("image/png"), &result, IID_IStream), nullptr);
    EXPECT_EQ(result, E_NOINTERFACE);
    EXPECT_EQ(load("", &result), nullptr);
    EXPECT_EQ(result, CTL_E_INVALIDPICTURE);

    const struct
    {
        const char* kind;
        size_t sizeAt; // width and height
        size_t step;   // from one to the other
        const char* huge;
    } kinds[] = {{"image/bmp", 18, 4, "\xFF\xFF\0"},
                 {"image/png", 18, 4, "\xFF\xFF"},
                 {"image/gif", 0, 2, "\xFF\xFF"},
                 {"image/jpeg", 0, 2, "\xFF\xFF"}};
    for (const auto& k : kinds) {
        SCOPED_TRACE(k.kind);
        const std::string whole = Sample(k.kind);
        // The cuts fall in the first bytes, near the headers and further in. Unlike the short
        // files of RareLayoutsAreRead, each of these must be refused.
        for (const size_t length : {size_t(4), size_t(20), whole.size() / 2, whole.size() * 3 / 4}) {
            EXPECT_EQ(load(whole.substr(0, length), &result), nullptr) << length;
            EXPECT_EQ(result, CTL_E_INVALIDPICTURE);
        }
        size_t at = k.sizeAt;
        // The width follows the comma and the two-byte left and top, 1 + 2 + 2 = 5 bytes in.
        if (!strcmp(k.kind, "image/gif"))
            at = whole.find(std::string(",\0\0\0\0\x28\0", 7)) + 5;
        // A JPEG stores the height before the width, high byte first, so here at points to the
        // height and the step leads to the width.
        if (!strcmp(k.kind, "image/jpeg"))
            at = whole.find(std::string("\0\x08\0\x28", 4));
        std::string huge = whole;
        // Both sides become 65535, which reads the same in either byte order.
        huge.replace(at, 2, k.huge, 2).replace(at + k.step, 2, k.huge, 2);
        EXPECT_EQ(load(huge, &result), nullptr);
        EXPECT_EQ(result, CTL_E_INVALIDPICTURE);

        // Whatever stands in a file, reading it ends and stays within it.
        std::mt19937 random(7);
        // The generator starts from the same seed for each kind, so a failing change comes again
        // on the next run.
        for (int i = 0; i < 500; ++i) {
            std::string changed = whole;
            for (int change = 0; change < 4; ++change)
                changed[random() % changed.size()] = char(random());
            if (IPicture* picture = load(changed))
                picture->Release();
        }
    }
    EXPECT_EQ(kernel::Count(kernel::Kind::Memory), blocks);

    // 11000 x 11000 pixels that a long comment seems to explain: no memory is taken for them.
    const std::string png = Sample("image/png"), comment("\0\7\xA1\x20tEXt", 8),
                      size("\0\0\x2A\xF8\0\0\x2A\xF8\10\6\0\0\0\xCE\x2F\x9A\x8A", 17); // with its checksum
    // The fault waits for the next bitmap asked for. Had the large file asked for one, the fault
    // would be used up and the good file after it would load.
    FailNext(Fault::Bitmap);
    // The first 12 bytes are the signature and the header's length; name, data and checksum then
    // reach byte 33, where the old file goes on. The comment declares 0x7A120 = 500000 bytes, and
    // 4 more take the place of its checksum.
    EXPECT_EQ(load(png.substr(0, 12) + "IHDR" + size + comment + std::string(500'004, 'x') + png.substr(33)), nullptr);
    EXPECT_EQ(load(png), nullptr) << "the first that asked for a bitmap";
}
