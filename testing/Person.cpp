// What a person does: pointer, keys and answers.
#include "testing/Testing.h"

#include "kernel/Clock.h"

namespace input = user::input;

namespace levers {
namespace {

// Input goes to screen points, so client points are mapped here; without a window they are passed
// on unchanged.
POINT onScreen(Target target, int x, int y)
{
    POINT point {x, y};
    if (target.window)
        ::ClientToScreen(target.window, &point);
    return point;
}

}

void MoveTo(Target target, int x, int y)
{
    input::MovePointer(onScreen(target, x, y));
    Pump();
}

void Hold(Target target, int x, int y, Button button)
{
    input::ForgetClick(); // time stands still, so the click before would make this one a double click
    HoldAgain(target, x, y, button);
}

// Does not forget the click before, which is what lets this press complete a double click.
void HoldAgain(Target target, int x, int y, Button button)
{
    MoveTo(target, x, y);
    input::Press(button);
    Pump();
}

void LetGo(Button button)
{
    input::Release(button);
    Pump();
}

void Click(Target target, int x, int y, Button button)
{
    Hold(target, x, y, button);
    LetGo(button);
}

void Click(Target target)
{
    RECT client;
    ::GetClientRect(target.window, &client);
    // A client area begins at 0,0, so half its right and bottom is its middle: 200 x 100 gives
    // 100,50.
    Click(target, client.right / 2, client.bottom / 2);
}

void DoubleClick(Target target, int x, int y, Button button)
{
    // Click forgets whatever was clicked earlier, so the pair begins here; the second press must
    // be HoldAgain to count with it.
    Click(target, x, y, button);
    HoldAgain(target, x, y, button);
    LetGo(button);
}

void RightClick(Target target, int x, int y) { Click(target, x, y, Button::Right); }

void Drag(Target target, POINT from, POINT to, Button button)
{
    constexpr int kSteps = 5;
    // Both ends are fixed on the screen before the press, for the window itself may move while it
    // is dragged. That is why the steps below have no target.
    const POINT start = onScreen(target, from.x, from.y), end = onScreen(target, to.x, to.y);
    Hold({}, start.x, start.y, button);
    // Multiplying before dividing makes the last step land exactly on the end: from 0 to 12 the
    // pointer goes to 2, 4, 7, 9 and 12.
    for (int step = 1; step <= kSteps; ++step)
        MoveTo({}, start.x + (end.x - start.x) * step / kSteps, start.y + (end.y - start.y) * step / kSteps);
    LetGo(button);
}

void Wheel(Target target, int x, int y, int notches)
{
    MoveTo(target, x, y);
    // Whole notches become wheel units of 120: -2 turns by -240.
    input::TurnWheel(notches * WHEEL_DELTA);
    Pump();
}

void HoldKey(int key)
{
    input::PressKey(key);
    Pump();
}

void LetKeyGo(int key)
{
    input::ReleaseKey(key);
    Pump();
}

void Press(int key)
{
    HoldKey(key);
    LetKeyGo(key);
}

void Type(const char* text)
{
    input::Type(text);
    Pump();
}

// --- answers ---
void Answer(int button)
{
    // Each kind of answer sets its own field and leaves the others at their defaults.
    user::answers::Answer answer;
    answer.button = button;
    LayReady(answer);
}

void AnswerFile(const char* name)
{
    user::answers::Answer answer;
    answer.file = name;
    LayReady(answer);
}

void AnswerColour(COLORREF colour)
{
    user::answers::Answer answer;
    answer.colour = colour;
    LayReady(answer);
}

void AnswerFont(const LOGFONT& font)
{
    user::answers::Answer answer;
    answer.font = font;
    LayReady(answer);
}

int Questions() { return static_cast<int>(user::answers::Asked().size()); }

Question Asked(int fromLast)
{
    // Counts back from the newest: of three questions 0 is at index 2, and 2 at index 0. Asking
    // for 3 fails the test, which goes on with an empty question.
    if (fromLast < Questions())
        return user::answers::Asked()[Questions() - 1 - fromLast];
    ADD_FAILURE() << "Only " << Questions() << " questions were asked.";
    return {};
}
}
