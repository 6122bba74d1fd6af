// A static control that shows a picture and plays animated GIFs.
//
//     CPictureEx picture;
//     picture.Create("", WS_CHILD | WS_VISIBLE, rect, this);
//     if (picture.Load("market.gif"))
//         picture.Draw();
//
// The control shrinks to its picture and never grows. The animation goes on by itself, whatever the window's thread is
// busy with.
#pragma once

#include "controls/pictures/GifReader.h"
#include "controls/pictures/SystemPicture.h"

#include <mutex>

class AFX_EXT_CLASS CPictureEx : public CStatic, protected GifReader
{
public:
    CPictureEx();
    ~CPictureEx() override;

    // The window must be there. FALSE leaves the control empty.
    BOOL Load(HGLOBAL file, DWORD size); // stays the caller's
    BOOL Load(const char* fileName);
    BOOL Load(const char* resourceName, const char* resourceType);
    void UnLoad();

    BOOL Draw(); // shows the picture, or plays from where Stop left it
    void Stop();

    SIZE GetSize() const { return m_size; } // of the last picture, also when it has gone
    BOOL IsGIF() const { return m_isGif; }
    BOOL IsAnimatedGIF() const { return m_isGif && m_frames.size() > 1; }
    BOOL IsPlaying() const { return m_thread != nullptr; }
    int GetFrameCount() const { return IsAnimatedGIF() ? int(m_frames.size()) : 0; }
    COLORREF GetBkColor() const { return m_back; } // of what an animation leaves clear
    void SetBkColor(COLORREF);                     // needs a picture, and wipes it
    BOOL SetPaintRect(const RECT* part);           // what to show of the picture; empty: all
    BOOL GetPaintRect(RECT* part) const { return CopyRect(part, &m_part); }

protected:
    BOOL PrepareDC(int width, int height); // the canvas, and the window's size
    static UINT _ThreadAnimation(void* control);
    void ThreadAnimation();

    void OnPaint();
    void OnDestroy();
    DECLARE_MESSAGE_MAP()

private:
    struct tagAnimFrame
    {
        SystemPicture picture;
        SIZE size, position;
        UINT delay;    // in hundredths of a second
        UINT disposal; // what becomes of it afterwards
        CRect Place() const { return {CPoint(position.cx, position.cy), CSize(size)}; }
        DWORD Milliseconds() const;
    };
    class Canvas; // a picture in memory to draw on

    BOOL LoadFile(std::span<const BYTE>);
    void ReadFrames();
    void ReadStill(std::span<const BYTE>);
    BOOL ShowFrame(bool next); // the current one anew, or the next
    void Dispose(const tagAnimFrame&);

    RECT m_part {};
    SIZE m_size {};
    COLORREF m_back = RGB(255, 255, 255);
    std::vector<tagAnimFrame> m_frames; // one for a picture that stands still
    size_t m_current = 0;
    BOOL m_isGif = FALSE;

    // While it plays the thread draws, and the window copies what is there.
    std::mutex m_drawing;              // of the canvases, the current frame and the colour
    std::unique_ptr<Canvas> m_canvas;  // the composed picture
    std::unique_ptr<Canvas> m_beneath; // what stood where the current frame is, if it shall return
    bool m_isShown = false;            // the current frame is on the canvas
    HANDLE m_thread = nullptr, m_exit;
    HWND m_window = nullptr; // the thread's way to ask for a paint
};
