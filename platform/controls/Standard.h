// What most controls share: a font, the colours that their parent chooses, WM_COMMAND as the way to tell it something,
// and a press that follows the pointer and acts again while it is held.
#pragma once

#include "controls/Control.h"

#include <optional>
#include <string>

namespace controls {

class StandardControl : public Control
{
public:
    // The font is the one that it has while nobody gives it another; null: the system's.
    explicit StandardControl(HWND window, HFONT font = nullptr) : Control(window), m_ownFont(font), m_font(font) {}

protected:
    using Answer = std::optional<LRESULT>; // to a message; nothing: somebody else's

    // What all of them handle alike: font and a press under way; then what all controls do.
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;

    // Asks these members in turn; what none of them answers is handled as above.
    template <class T>
    LRESULT AnswerBy(std::initializer_list<Answer (T::*)(UINT, WPARAM, LPARAM)> parts, UINT message, WPARAM wParam,
                     LPARAM lParam)
    {
        for (const auto part : parts)
            if (const Answer answer = (static_cast<T*>(this)->*part)(message, wParam, lParam))
                return *answer;
        return StandardControl::Handle(message, wParam, lParam);
    }

    virtual HWND Owner() const { return GetParent(m_window); } // gets the notifications

    // False when the owner destroyed the control in answer.
    bool Command(UINT code) const;

    // Where WM_HSCROLL or WM_VSCROLL with this code takes a position of the window's own bar.
    int ScrolledPosition(int bar, int code, int from, int line, int page) const;

    // A press holds the mouse until the button is let go, or somebody else takes it. OnDrag comes with every move,
    // OnHeld again and again: unless a control has better to do, it drags on while the pointer stays outside.
    void BeginDrag(int interval = 50, int firstDelay = 0); // milliseconds
    bool IsDragging() const { return m_dragging; }
    virtual void OnDrag(POINT) {}
    virtual void OnHeld(POINT);
    virtual void OnDragEnd(POINT, bool letGo) {}

    // Lets the parent set the context's colours; returns the brush for the background.
    HBRUSH Colours(HDC, UINT message) const;

    HFONT Font() const { return m_font ? m_font : static_cast<HFONT>(GetStockObject(SYSTEM_FONT)); }
    bool HasFocus() const { return GetFocus() == m_window; }
    bool IsEnabled() const { return IsWindowEnabled(m_window); }
    std::string Text() const;

private:
    void EndDrag(POINT, bool letGo);

    const HFONT m_ownFont;
    HFONT m_font;
    bool m_dragging = false;
};

// What was typed, a character at a time: a double-byte one comes as two WM_CHAR.
class TypedCharacter
{
public:
    std::string Take(WPARAM character); // empty while its second byte is missing
    void Forget() { m_lead = 0; }

private:
    char m_lead = 0;
};

// What was typed to find an item: characters that come quickly are one beginning.
class TypedBeginning
{
public:
    std::string With(const std::string& typed); // behind what came just before
    void Keep(std::string text) { m_text = std::move(text); }

private:
    std::string m_text;
    DWORD m_typedAt = 0;
};

// Where a caret stands. Where a line wraps, one position has two places: behind the line's last character, and before
// the next line's first.
struct CaretPlace
{
    int position = 0;
    bool isAtLineEnd = false;
    CaretPlace(int at, bool atLineEnd = false) : position(at), isAtLineEnd(atLineEnd) {}
};

inline POINT PointOf(LPARAM lParam) { return {GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)}; }
inline bool IsKeyDown(int key) { return GetKeyState(key) < 0; }
}
