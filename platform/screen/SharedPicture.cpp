/*
 * Puts a window's pixels into System V shared memory that this process writes and the X server
 * reads, over a connection of its own beside SDL's. For is the way in: it finds the X window
 * behind SDL's, then has Open check the pixel format and set up the memory, and hands out the
 * picture only if all of that worked. After that a caller writes to Pixels and names the changed
 * rectangles to Show.
 */
#include "screen/SharedPicture.h"

#include "screen/ServerAnswer.h"

#include <SDL.h>
#include <SDL_syswm.h>

#include <sys/shm.h>
#include <xcb/shm.h>

namespace screen {
namespace {

class ServersPicture : public SharedPicture
{
public:
    ServersPicture(xcb_window_t window, SIZE size)
        : m_line(xcb_connect(nullptr, nullptr)), m_window(window), m_size(size)
    {
    }
    ~ServersPicture() override
    {
        xcb_disconnect(m_line); // which lets go of the memory and the colours
        if (m_pixels)
            shmdt(m_pixels);
    }

    // The order matters: the window is only asked about over a working line, and memory is only
    // made for a window whose pixels fit.
    bool Open() { return !xcb_connection_has_error(m_line) && HasOurPixels() && Share(); }

    uint32_t* Pixels() const override { return m_pixels; }
    void Show(const gdi::Region& changed) override
    {
        // Source and target position are the same, since the picture covers the window one to one:
        // a rectangle 10,20,110,50 sends 100 by 30 pixels from 10,20 to 10,20.
        for (const RECT& r : changed.Rects())
            xcb_shm_put_image(m_line, m_window, m_colours, Short(m_size.cx), Short(m_size.cy), Short(r.left),
                              Short(r.top), Short(r.right - r.left), Short(r.bottom - r.top),
                              static_cast<int16_t>(r.left), static_cast<int16_t>(r.top), kDepth,
                              XCB_IMAGE_FORMAT_Z_PIXMAP, 0, m_memory, 0);
        // Requests wait in xcb's buffer until then.
        xcb_flush(m_line);
        while (const auto event = Own(xcb_poll_for_queued_event(m_line))) {} // nobody asked for any
    }

private:
    static constexpr uint8_t kDepth = 24; // red, green and blue as in a COLORREF turned round

    static uint16_t Short(LONG length) { return static_cast<uint16_t>(length); }

    // Pixels go over unconverted, so depth and byte order must match; no answer about the window
    // counts as a mismatch.
    bool HasOurPixels() const
    {
        const auto area = Own(xcb_get_geometry_reply(m_line, xcb_get_geometry(m_line, m_window), nullptr));
        return area && area->depth == kDepth && xcb_get_setup(m_line)->image_byte_order == XCB_IMAGE_ORDER_LSB_FIRST;
    }

    bool Share()
    {
        const auto* extension = xcb_get_extension_data(m_line, &xcb_shm_id);
        const int memory = extension && extension->present
                               ? shmget(IPC_PRIVATE, size_t(m_size.cx) * size_t(m_size.cy) * 4, IPC_CREAT | 0600)
                               : -1;
        if (memory < 0)
            return false;
        // shmat reports failure as -1, not as null. m_pixels then stays null, and the destructor
        // detaches nothing.
        void* const pixels = shmat(memory, nullptr, 0);
        const bool isHere = pixels != reinterpret_cast<void*>(-1);
        if (isHere)
            m_pixels = static_cast<uint32_t*>(pixels);
        m_memory = xcb_generate_id(m_line);
        // The checked request waits for the server's verdict, where null means no error. A server
        // that cannot reach this memory is found out here.
        const bool isThere =
            isHere && !Own(xcb_request_check(m_line, xcb_shm_attach_checked(m_line, m_memory, uint32_t(memory), 1)));
        // This also runs when attaching failed, as such a segment would otherwise outlive the
        // program.
        shmctl(memory, IPC_RMID, nullptr); // it goes with the last of the two
        m_colours = xcb_generate_id(m_line);
        xcb_create_gc(m_line, m_colours, m_window, 0, nullptr);
        return isThere;
    }

    xcb_connection_t* const m_line;
    const xcb_window_t m_window;
    const SIZE m_size;
    xcb_shm_seg_t m_memory = 0;
    xcb_gcontext_t m_colours = 0;
    uint32_t* m_pixels = nullptr;
};
}

std::unique_ptr<SharedPicture> SharedPicture::For(SDL_Window* window, SIZE size)
{
    SDL_SysWMinfo system;
    // SDL fills in the rest only when it is told which version of the structure it gets.
    SDL_VERSION(&system.version);
    if (!SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_X11)
        return {};
    auto picture = std::make_unique<ServersPicture>(static_cast<xcb_window_t>(system.info.x11.window), size);
    return picture->Open() ? std::move(picture) : nullptr;
}
}
