// The progress bar: a sunken strip that fills from the left. Classes built on it paint what they like.
#include "controls/Control.h"

namespace controls {
namespace {

class Progress : public Control
{
public:
    using Control::Control;

private:
    LRESULT Handle(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        switch (message) {
        case PBM_SETRANGE32:
            m_low = static_cast<int>(wParam);
            m_high = static_cast<int>(lParam);
            // Moving to the present position brings it into the new range: 80 becomes 50 when the
            // range becomes 0 to 50.
            return MoveTo(m_position);
        case PBM_SETPOS: return MoveTo(static_cast<int>(wParam));
        default: return Control::Handle(message, wParam, lParam);
        }
    }

    int MoveTo(int position) // answers the one before
    {
        const RECT before = Filled();
        // std::clamp needs its bounds in order, while the message may bring a low end above the
        // high one.
        const int from =
            std::exchange(m_position, std::clamp(position, std::min(m_low, m_high), std::max(m_low, m_high)));
        // Steps too small to move the edge by a pixel paint nothing: at 100 pixels for 0 to 1000,
        // going from 500 to 504 stays at 50.
        if (const RECT now = Filled(); now.right != before.right)
            Repaint();
        return from;
    }

    RECT Bar() const
    {
        RECT bar = Client();
        InflateRect(&bar, -GetSystemMetrics(SM_CXBORDER), -GetSystemMetrics(SM_CYBORDER));
        return bar;
    }
    RECT Filled() const
    {
        // A width of 200 and position 25 of 0 to 100 fill 50 pixels. An empty or reversed range
        // fills nothing, which also avoids dividing by zero.
        RECT filled = Bar();
        filled.right =
            filled.left + (m_high > m_low ? MulDiv(std::max(0, Width(filled)), m_position - m_low, m_high - m_low) : 0);
        return filled;
    }
    void Paint(HDC dc) const override
    {
        RECT client = Client();
        Fill(dc, client, GetSysColor(COLOR_BTNFACE));
        DrawEdge(dc, &client, BDR_SUNKENOUTER, BF_RECT);
        Fill(dc, Filled(), GetSysColor(COLOR_HIGHLIGHT));
    }

    int m_low = 0, m_high = 100, m_position = 0;
};

const ATOM g_class = Control::RegisterAs<Progress>(PROGRESS_CLASS, CS_HREDRAW | CS_VREDRAW);
}
}
