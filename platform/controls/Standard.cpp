#include "controls/Standard.h"

namespace controls {

LRESULT StandardControl::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_SETFONT:
        m_font = reinterpret_cast<HFONT>(wParam);
        if (lParam)
            Repaint();
        return 0;
    case WM_GETFONT:
        return reinterpret_cast<LRESULT>(m_font);
    case WM_ENABLE:
        Repaint();
        return 0;
    default:
        return Default(message, wParam, lParam);
    }
}

bool StandardControl::Command(UINT code) const
{
    if (Lives())
        SendMessage(GetParent(m_window), WM_COMMAND, MAKEWPARAM(GetDlgCtrlID(m_window), code),
                    reinterpret_cast<LPARAM>(m_window));
    return Lives();
}

HBRUSH StandardControl::Colours(HDC dc, UINT message) const
{
    const HWND parent = GetParent(m_window);
    const auto ask = [&](auto procedure) {
        return reinterpret_cast<HBRUSH>(
            procedure(parent, message, reinterpret_cast<WPARAM>(dc), reinterpret_cast<LPARAM>(m_window)));
    };
    const HBRUSH brush = ask(SendMessage);
    return brush ? brush : ask(DefWindowProc);
}

std::string StandardControl::Text() const
{
    std::string text(GetWindowTextLength(m_window) + 1, '\0');
    text.resize(GetWindowText(m_window, text.data(), static_cast<int>(text.size())));
    return text;
}

std::string TypedCharacter::Take(WPARAM character)
{
    const char byte = static_cast<char>(character);
    if (m_lead) {
        const char lead = std::exchange(m_lead, '\0');
        if (static_cast<BYTE>(byte) >= 0x40)
            return {lead, byte};
    }
    if (IsDBCSLeadByte(static_cast<BYTE>(byte))) {
        m_lead = byte;
        return {};
    }
    return {byte};
}
}
