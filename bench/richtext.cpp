// What long and much-changed formatted texts cost.
#include "afxcmn.h"

#include <benchmark/benchmark.h>

namespace {

class Desk
{
public:
    CWnd host;
    CRichEditCtrl edit;
    // The DLL registers the window classes of rich edit controls as it loads, so it comes before
    // the control is created. Sizes are in twips, twentieths of a point: 180 is 9 points.
    Desk()
    {
        ::LoadLibrary("Riched20.dll");
        host.Create(nullptr, "", WS_POPUP | WS_VISIBLE | WS_CLIPCHILDREN, CRect(0, 0, 800, 600), nullptr, 0);
        edit.Create(WS_CHILD | WS_VISIBLE | WS_VSCROLL | ES_MULTILINE | ES_NOHIDESEL, CRect(0, 0, 600, 400), &host, 1);
        Format(SCF_SELECTION, CFM_SIZE | CFM_FACE, 0, 180, 0, "宋体");
    }
    ~Desk() { host.DestroyWindow(); }

    // Only the attributes named in mask are applied, so callers can leave the others at their
    // defaults. The face must fit the 32 characters of szFaceName, closing zero included.
    void Format(UINT which, DWORD mask, DWORD effects, int size = 0, COLORREF colour = 0, const char* face = "")
    {
        CHARFORMAT format {sizeof format, mask, effects, size, 0, colour};
        lstrcpy(format.szFaceName, face);
        edit.SendMessage(EM_SETCHARFORMAT, which, (LPARAM)&format);
    }
    void ShowAll()
    {
        MSG message;
        while (PeekMessage(&message, nullptr, 0, 0, PM_REMOVE))
            DispatchMessage(&message);
    }
};

// As a host appends news: about ten messages a piece, the view back at the top, and now and then a picture.
void AppendPieces(benchmark::State& state, DWORD events)
{
    for (auto _ : state) {
        Desk desk;
        desk.edit.SetEventMask(events);
        for (int i = 0; i < 10000; ++i) {
            const long length = desk.edit.GetTextLength();
            // Puts an empty selection at the end of the text; the formats set next then apply to
            // the piece that ReplaceSel inserts there.
            desk.edit.SetSel(length, -1);
            // The remainders vary the look from piece to piece. For i = 5 the size is 180 + 40 =
            // 220 twips or 11 points, the face 宋体, the colour blue, not bold, and the text is the
            // one without a line break.
            desk.Format(SCF_SELECTION, CFM_SIZE, 0, 180 + 20 * (i % 3));
            desk.Format(SCF_SELECTION, CFM_FACE, 0, 0, 0, i % 2 ? "宋体" : "Arial");
            desk.Format(SCF_SELECTION, CFM_COLOR, 0, 0, i % 5 ? RGB(200, 0, 0) : RGB(0, 0, 200));
            desk.Format(SCF_SELECTION, CFM_BOLD, i % 7 ? 0 : CFE_BOLD);
            desk.Format(SCF_SELECTION, CFM_ITALIC, 0);
            desk.Format(SCF_SELECTION, CFM_UNDERLINE, 0);
            desk.edit.ReplaceSel(i % 4 ? "成交 10.25 " : "浦发银行 600000\r\n");
            // Posted and not sent, so the scrolling waits in the queue until ShowAll runs, once
            // for every hundred pieces.
            desk.edit.PostMessage(WM_VSCROLL, SB_TOP);
            if (i % 100 == 0)
                desk.ShowAll();
        }
        desk.ShowAll();
    }
}
// The same work twice: without notifications, and with the control telling its parent of every
// change of text and selection.
BENCHMARK_CAPTURE(AppendPieces, Quiet, ENM_NONE)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(AppendPieces, WithEvents, ENM_CHANGE | ENM_SELCHANGE)->Unit(benchmark::kMillisecond);

// Adds whole sentences until the length is reached, so the result may be longer by part of one
// sentence but never ends in the middle of one. For 0 it is empty.
CString Text(int bytes)
{
    CString text;
    while (text.GetLength() < bytes)
        text +=
            "两市成交额突破万亿元, and the index rose again, 大盘蓝筹股领涨; 银行、保险和券商普遍走强。 The close was firm.\r\n";
    return text;
}

// The search for the narrowest width, as a tip's editor does.
void AskForSize(benchmark::State& state)
{
    Desk desk;
    desk.edit.SetWindowText(Text(3000));
    // Without this mask the control would not send its parent the size that RequestResize asks
    // for.
    desk.edit.SetEventMask(ENM_REQUESTRESIZE);
    desk.ShowAll();
    // Eleven widths in each pass, from 700 down to 200.
    for (auto _ : state)
        for (int width = 700; width >= 200; width -= 50) {
            desk.edit.MoveWindow(0, 0, width, 1);
            desk.edit.RequestResize();
        }
}
BENCHMARK(AskForSize)->Unit(benchmark::kMillisecond);

struct Reading
{
    std::string text;
    size_t at = 0;
};
// The control calls this again and again until it reports 0 bytes. With 10,000 bytes of text and
// room for 4096 the calls give 4096, 4096, 1808 and 0. The position never passes the end of the
// text, where copy would throw. Returning 0 means no error.
DWORD Read(DWORD_PTR cookie, LPBYTE bytes, LONG size, LONG* done)
{
    auto& from = *reinterpret_cast<Reading*>(cookie);
    *done = static_cast<LONG>(from.text.copy(reinterpret_cast<char*>(bytes), size, from.at));
    from.at += *done;
    return 0;
}
DWORD Write(DWORD_PTR cookie, LPBYTE bytes, LONG size, LONG* done)
{
    // Setting done to the full size tells the control that everything was taken.
    reinterpret_cast<std::string*>(cookie)->append(reinterpret_cast<char*>(bytes), *done = size);
    return 0;
}

// The length asked for is only a rough guide to that of the result. For 1 << 20 the text has at
// least 349,525 bytes, and 5243 stretches of 12 characters, 40 apart, are made bold in five shades
// of red, so the reader meets many changes of format.
std::string Rtf(int bytes)
{
    Desk desk;
    desk.edit.SetWindowText(Text(bytes / 3));
    for (int at = 0; at < bytes / 5; at += 40) {
        desk.edit.SetSel(at, at + 12);
        desk.Format(SCF_SELECTION, CFM_BOLD | CFM_COLOR, CFE_BOLD, 0, RGB(at % 200, 0, 0));
    }
    std::string rtf;
    EDITSTREAM stream {(DWORD_PTR)&rtf, 0, Write};
    desk.edit.StreamOut(SF_RTF, stream);
    return rtf;
}

void ReadRtf(benchmark::State& state)
{
    Desk desk;
    const std::string rtf = Rtf(1 << 20);
    for (auto _ : state) {
        // A new Reading in every pass starts again at position 0. StreamIn replaces the whole
        // content, so the document does not grow from pass to pass.
        Reading from {rtf};
        EDITSTREAM stream {(DWORD_PTR)&from, 0, Read};
        desk.edit.StreamIn(SF_RTF, stream);
        desk.ShowAll();
    }
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * rtf.size()));
}
BENCHMARK(ReadRtf)->Unit(benchmark::kMillisecond);

// A character typed in the middle and taken back, the picture included.
void Type(benchmark::State& state, int bytes, const char* ends)
{
    Desk desk;
    CString text = Text(bytes);
    text.Replace("\r\n", ends);
    desk.edit.SetWindowText(text);
    desk.edit.SetFocus();
    desk.edit.SetSel(bytes / 3, bytes / 3);
    for (auto _ : state) {
        desk.edit.SendMessage(WM_CHAR, 'a');
        desk.ShowAll();
        // Takes the letter back, so every pass starts with the same text and caret. The two
        // keystrokes are the two items counted for each pass below.
        desk.edit.SendMessage(WM_CHAR, VK_BACK);
        desk.ShowAll();
    }
    state.SetItemsProcessed(state.iterations() * 2);
}
BENCHMARK_CAPTURE(Type, Page, 3000, "\r\n")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Type, Megabyte, 1 << 20, "\r\n")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Type, MegabyteInOneParagraph, 1 << 20, " ")->Unit(benchmark::kMicrosecond);
}

BENCHMARK_MAIN();
