/*
 * Turns a picture file into a list of frames and composes them on an off-screen canvas, from which
 * the window is painted. Loading ends any animation, reads the frames, fits the window and makes
 * the canvas; Draw then shows a single frame or starts a thread that composes one frame after
 * another and invalidates the window. OnPaint only copies what the canvas holds. m_drawing keeps
 * the two threads apart on the canvases, while the frame list has no lock: it may change only
 * after Stop has ended the thread.
 */
#include "controls/pictures/PictureEx.h"

#include "windows/StillThere.h"
#include "windows/WindowHelpers.h"

BEGIN_MESSAGE_MAP(CPictureEx, CStatic)
    ON_WM_PAINT()
    ON_WM_DESTROY()
END_MESSAGE_MAP()

// Either thread may draw on it: it is none of the framework's objects, which belong to the thread that made them.
class CPictureEx::Canvas
{
public:
    static std::unique_ptr<Canvas> Make(HDC like, SIZE size)
    {
        auto canvas = std::make_unique<Canvas>();
        canvas->m_dc = CreateCompatibleDC(like);
        // Made to match `like`, not m_dc: a new memory context holds a monochrome bitmap, and one
        // made to match that would be monochrome too.
        canvas->m_bitmap = canvas->m_dc ? CreateCompatibleBitmap(like, size.cx, size.cy) : nullptr;
        if (!canvas->m_bitmap)
            return nullptr;
        canvas->m_previous = SelectObject(canvas->m_dc, canvas->m_bitmap);
        return canvas;
    }
    ~Canvas()
    {
        // A bitmap cannot be deleted while a context holds it, so the earlier one goes back in
        // first.
        if (m_previous)
            SelectObject(m_dc, m_previous);
        if (m_bitmap)
            DeleteObject(m_bitmap);
        if (m_dc)
            DeleteDC(m_dc);
    }
    operator HDC() const { return m_dc; }

    void Fill(const RECT& area, COLORREF colour)
    {
        const HBRUSH brush = CreateSolidBrush(colour);
        FillRect(m_dc, &area, brush);
        DeleteObject(brush);
    }
    void Take(const Canvas& from, const CRect& area)
    {
        BitBlt(m_dc, area.left, area.top, area.Width(), area.Height(), from, area.left, area.top, SRCCOPY);
    }

private:
    HDC m_dc = nullptr;
    HBITMAP m_bitmap = nullptr;
    HGDIOBJ m_previous = nullptr;
};

enum Disposal : UINT { kStays = 0, kClears = 2, kRestores = 3 }; // other values: it stays

// Files without a delay, or with hardly any, were made for programs that could not play them faster than this.
DWORD CPictureEx::tagAnimFrame::Milliseconds() const
{
    // Delays of 0 to 4 and kNoDelay count as 10, which gives 100 ms; 5 gives 50 ms and 12 gives
    // 120 ms.
    constexpr UINT kShortest = 5, kUsual = 10;
    return 10 * (delay < kShortest || delay == kNoDelay ? kUsual : delay);
}

CPictureEx::CPictureEx() : m_exit(CreateEvent(nullptr, TRUE, FALSE, nullptr)) {}

CPictureEx::~CPictureEx()
{
    UnLoad();
    CloseHandle(m_exit);
}

// --- loading ---

BOOL CPictureEx::Load(HGLOBAL file, DWORD size)
{
    const auto bytes = static_cast<const BYTE*>(GlobalLock(file));
    // A size beyond the block would have LoadFile read past its end. That case still unloads, so
    // that FALSE leaves no earlier picture behind.
    const BOOL isLoaded = bytes && size <= GlobalSize(file) ? LoadFile({bytes, size}) : (UnLoad(), FALSE);
    if (bytes)
        GlobalUnlock(file);
    return isLoaded;
}

BOOL CPictureEx::Load(const char* fileName)
{
    CFile file;
    std::vector<BYTE> bytes;
    try {
        // When opening or reading fails `bytes` stays empty, and LoadFile then drops the old
        // picture and returns FALSE.
        if (file.Open(fileName, CFile::modeRead | CFile::shareDenyWrite))
            bytes = ReadBytes(file);
    } catch (CFileException* error) {
        error->Delete();
    }
    return LoadFile(bytes);
}

BOOL CPictureEx::Load(const char* resourceName, const char* resourceType)
{
    return LoadFile(ResourceBytes(resourceName, resourceType));
}

BOOL CPictureEx::LoadFile(std::span<const BYTE> file)
{
    UnLoad();
    if (!m_hWnd)
        return FALSE;
    m_isGif = OpenGif(file);
    if (m_isGif)
        ReadFrames();
    else
        ReadStill(file);
    CloseGif();
    // PrepareDC resizes the window, and a handler that runs meanwhile may destroy this control;
    // its members may be touched afterwards only if it is still there.
    const StillThere here(this);
    if (!m_frames.empty() && PrepareDC(m_size.cx, m_size.cy))
        return TRUE;
    if (here)
        UnLoad();
    return FALSE;
}

void CPictureEx::ReadStill(std::span<const BYTE> file)
{
    SystemPicture picture = ReadPicture(file);
    if (!picture)
        return;
    const CSize whole = SizeInHimetric(*picture);
    CClientDC dc(this);
    m_size = {ToPixels(whole.cx, dc.GetDeviceCaps(LOGPIXELSX)), ToPixels(whole.cy, dc.GetDeviceCaps(LOGPIXELSY))};
    m_frames.push_back({std::move(picture), m_size, {0, 0}, kNoDelay, kStays});
}

// What the system cannot read is left out, and so is what follows when all of them would fill the memory.
void CPictureEx::ReadFrames()
{
    constexpr int64_t kMostPixels = int64_t(1) << 28;
    m_size = ScreenSize();
    int64_t pixels = 0;
    UINT length = 0;
    tagAnimFrame frame {};
    while (const HGLOBAL file =
               GetNextGraphicBlock(&length, &frame.delay, &frame.size, &frame.position, &frame.disposal)) {
        // Each block is freed at the end of its turn. The handle serves as the address of the
        // bytes, which holds for fixed memory only.
        const std::unique_ptr<void, HGLOBAL (*)(HGLOBAL)> owned(file, &GlobalFree);
        pixels += int64_t(frame.size.cx) * frame.size.cy;
        if (pixels <= kMostPixels)
            frame.picture = ReadPicture({static_cast<const BYTE*>(file), length});
        // The exchange leaves an empty frame, so a block skipped for the pixel limit has no
        // picture and is not added.
        if (frame.picture)
            m_frames.push_back(std::exchange(frame, {}));
    }
}

BOOL CPictureEx::PrepareDC(int width, int height)
{
    constexpr int64_t kMostPixels = int64_t(1) << 27;
    // Multiplied in 64 bits: 65536 by 65536 would come out as 0 in 32.
    if (width <= 0 || height <= 0 || int64_t(width) * height > kMostPixels)
        return FALSE;
    CRect window, client;
    GetWindowRect(window);
    GetClientRect(client);
    // With a client area of 200 by 100 and a picture of 150 by 120 the window loses 50 in width
    // and keeps its height.
    const CSize tooLarge(std::max(client.Width() - width, 0), std::max(client.Height() - height, 0));
    const StillThere here(this);
    SetWindowPos(nullptr, 0, 0, window.Width() - tooLarge.cx, window.Height() - tooLarge.cy, SWP_NOMOVE | SWP_NOZORDER);
    if (!here)
        return FALSE;

    CClientDC dc(this);
    const auto restores = [](const tagAnimFrame& frame) { return frame.disposal == kRestores; };
    const bool needsBeneath = std::ranges::any_of(m_frames, restores);
    m_canvas = Canvas::Make(dc, {width, height});
    m_beneath = needsBeneath ? Canvas::Make(dc, {width, height}) : nullptr;
    if (!m_canvas || (needsBeneath && !m_beneath))
        return FALSE;
    m_back = GetSysColor(COLOR_BTNFACE);
    m_canvas->Fill({0, 0, width, height}, GetSysColor(COLOR_MENU));
    return TRUE;
}

void CPictureEx::UnLoad()
{
    Stop();
    m_frames.clear();
    m_canvas.reset();
    m_beneath.reset();
    m_part = {};
    m_back = RGB(255, 255, 255);
    m_current = 0;
    m_isGif = m_isShown = false;
    Repaint(*this);
}

// --- playing ---

BOOL CPictureEx::Draw()
{
    Stop();
    if (!m_canvas || !m_hWnd)
        return FALSE;
    m_window = m_hWnd;
    if (IsAnimatedGIF()) {
        m_thread = reinterpret_cast<HANDLE>(_beginthreadex(nullptr, 0, _ThreadAnimation, this, 0, nullptr));
        return m_thread != nullptr;
    }
    if (!ShowFrame(false))
        return FALSE;
    Repaint(*this);
    return TRUE;
}

// The thread never waits for the window's, and looks up from every wait at once.
void CPictureEx::Stop()
{
    if (!m_thread)
        return;
    // The event stays set until it is reset, which must wait for the thread's end; left set, it
    // would end the next animation after one frame. A caller must not hold m_drawing, or the
    // thread could wait for it in ShowFrame for ever.
    SetEvent(m_exit);
    WaitForSingleObject(m_thread, INFINITE);
    CloseHandle(std::exchange(m_thread, nullptr));
    ResetEvent(m_exit);
}

UINT CPictureEx::_ThreadAnimation(void* control)
{
    static_cast<CPictureEx*>(control)->ThreadAnimation();
    return 0;
}

void CPictureEx::ThreadAnimation()
{
    for (bool next = false;; next = true) {
        const DWORD begun = GetTickCount();
        ShowFrame(next);
        ::InvalidateRect(m_window, nullptr, FALSE);
        // Drawing counts towards the delay: a frame of 100 ms that took 30 to draw waits 70, and a
        // slow one waits 0 but still looks at the event.
        const DWORD lasts = m_frames[m_current].Milliseconds(), passed = GetTickCount() - begun;
        if (WaitForSingleObject(m_exit, lasts > passed ? lasts - passed : 0) != WAIT_TIMEOUT)
            return;
    }
}

// In one go: a paint in between would show the picture half done.
BOOL CPictureEx::ShowFrame(bool next)
{
    const std::lock_guard guard(m_drawing);
    // The old frame is disposed of before m_current moves on. After a wipe or a failed drawing
    // there is none to dispose of.
    if (m_isShown)
        Dispose(m_frames[m_current]);
    // After the last of three frames m_current becomes 3, so the round starts again at 0 on a
    // cleared canvas.
    if (next && ++m_current == m_frames.size()) {
        m_current = 0;
        m_canvas->Fill({0, 0, m_size.cx, m_size.cy}, m_back);
    }
    const tagAnimFrame& frame = m_frames[m_current];
    // Saved before the frame covers it; Dispose copies it back on the next call.
    if (frame.disposal == kRestores)
        m_beneath->Take(*m_canvas, frame.Place());
    return m_isShown = DrawWhole(*frame.picture, *m_canvas, frame.Place());
}

void CPictureEx::Dispose(const tagAnimFrame& frame)
{
    if (frame.disposal == kClears)
        m_canvas->Fill(frame.Place(), m_back);
    if (frame.disposal == kRestores)
        m_canvas->Take(*m_beneath, frame.Place());
}

void CPictureEx::SetBkColor(COLORREF colour)
{
    const std::lock_guard guard(m_drawing);
    if (!m_canvas)
        return;
    m_back = colour;
    m_canvas->Fill({0, 0, m_size.cx, m_size.cy}, colour);
    // Otherwise Dispose could bring back pixels from before the wipe. A playing animation goes on
    // over the new colour; a still picture needs Draw again.
    m_isShown = false;
    Repaint(*this);
}

BOOL CPictureEx::SetPaintRect(const RECT* part)
{
    Repaint(*this);
    return CopyRect(&m_part, part);
}

// --- the window ---

// Where there is no picture it looks like any text of its parent.
void CPictureEx::OnPaint()
{
    CPaintDC dc(this);
    CRect client;
    GetClientRect(client);
    // Asked before the lock is taken: the parent's handler may call SetBkColor, and m_drawing
    // cannot be locked twice by one thread.
    const LRESULT ground = ::SendMessage(::GetParent(m_hWnd), WM_CTLCOLORSTATIC, reinterpret_cast<WPARAM>(dc.m_hDC),
                                         reinterpret_cast<LPARAM>(m_hWnd));
    const std::lock_guard guard(m_drawing);
    CRect part = m_part.right > m_part.left ? m_part : CRect(CPoint(0, 0), CSize(m_size));
    // For a picture 100 wide, a part from 60 to 140 is cut to 60 to 100. Without a canvas nothing
    // remains, and the ground fills the whole window.
    part &= CRect(CPoint(0, 0), m_canvas ? CSize(m_size) : CSize(0, 0));
    if (m_canvas)
        BitBlt(dc, 0, 0, part.Width(), part.Height(), *m_canvas, part.left, part.top, SRCCOPY);
    dc.ExcludeClipRect(0, 0, part.Width(), part.Height());
    ::FillRect(dc, client, reinterpret_cast<HBRUSH>(ground));
}

void CPictureEx::OnDestroy()
{
    Stop();
    CStatic::OnDestroy();
}
