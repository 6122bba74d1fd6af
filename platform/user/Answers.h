// Answers laid ready for the questions that the system asks a person: message boxes, choosing a file, a font,
// a colour, a printer. Each such dialog asks here first, and only shows a window when nothing lies ready.
#pragma once

#include "win/gdi.h"

#include <optional>
#include <string>
#include <vector>

namespace user::answers {

enum class Kind { Message, OpenFile, SaveFile, Font, Colour, Print };

struct Question
{
    Kind kind;
    HWND owner;
    std::string caption;
    std::string text;   // a message box's text, a file dialog's suggested name
    std::string filter; // "Texts (*.txt)|*.txt|..." of a file dialog
    UINT flags;         // as the caller gave them
};

// What the person would have done; each kind reads the members that concern it.
struct Answer
{
    int button = 1; // IDOK; IDCANCEL refuses
    std::string file;
    COLORREF colour = 0;
    LOGFONT font {};
};

void LayReady(const Answer&);               // for the next question of any kind
int Left();                                 // answers that no question took yet
void Reset();                               // forgets answers and questions
std::optional<Answer> Ask(const Question&); // notes the question; nothing: show the real dialog
const std::vector<Question>& Asked();       // every question since the last Reset
}
