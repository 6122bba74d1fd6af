#include "controls/DateTimePicker.h"

#include <cstring>

namespace controls {

bool DateTimePicker::IsEditable(int piece) const
{
    const PicturePiece& field = m_pieces[piece];
    return field.field && !(field.field == 'd' && field.letters > 2); // the day of the week follows the date
}

void DateTimePicker::SelectField(int piece)
{
    if (!Finish())
        return;
    m_field = piece;
    Repaint();
}

void DateTimePicker::MoveToField(int direction)
{
    const int pieces = static_cast<int>(m_pieces.size());
    int next = m_field;
    for (int i = 0; i < pieces; ++i) {
        next = next < 0 && direction < 0 ? pieces - 1 : (next + direction + pieces) % pieces;
        if (IsEditable(next))
            return SelectField(next);
    }
}

// An input method writes digits and points also in full width. Its other signs, as 年, stand between fields.
static char PlainOf(const std::string& character)
{
    if (character.size() == 1)
        return character[0];
    return character[0] == '\xA3' ? character[1] & 0x7F : ' ';
}

// Digits gather until the field can take no more; a separator ends it sooner, Backspace and Escape take them back.
void DateTimePicker::Type(const std::string& character)
{
    if (m_field < 0)
        return;
    const char c = PlainOf(character);
    const PicturePiece& field = m_pieces[m_field];
    if (c && strchr("-/:., ", c))
        return MoveToField(1);
    if (c == VK_BACK || c == VK_ESCAPE) {
        m_typed.resize(c == VK_BACK && !m_typed.empty() ? m_typed.size() - 1 : 0);
        return Repaint();
    }
    if (c < '0' || c > '9' || field.field == 't')
        return;
    m_typed += c;
    Repaint();
    const bool full = static_cast<int>(m_typed.size()) == MostDigits(field);
    if (full || (field.field != 'y' && atoi(m_typed.c_str()) * 10 > LimitsOf(field.field, m_time).highest))
        Finish();
}

std::optional<SYSTEMTIME> DateTimePicker::Changed(char field, int value) const
{
    const FieldLimits limits = LimitsOf(field, m_time);
    if (value < limits.lowest || value > limits.highest)
        return {};
    const SYSTEMTIME nearest = NearestAllowed(With(field, value, m_time));
    return ValueOf(field, nearest) == value ? std::optional(nearest) : std::nullopt;
}

std::optional<SYSTEMTIME> DateTimePicker::Typed() const
{
    if (m_typed.empty())
        return m_time;
    const PicturePiece& field = m_pieces[m_field];
    return Changed(field.field, Meant(field, atoi(m_typed.c_str()), m_time));
}

bool DateTimePicker::Take(const std::optional<SYSTEMTIME>& time)
{
    if (time)
        return Change(*time);
    MessageBeep(MB_OK);
    Repaint();
    return true;
}

bool DateTimePicker::Finish()
{
    const auto typed = Typed();
    m_typed.clear();
    return Take(typed);
}

// Past its end a field begins anew and leaves the others alone.
void DateTimePicker::Step(int by)
{
    if (m_field < 0 || !Finish())
        return;
    const char field = m_pieces[m_field].field;
    const FieldLimits limits = LimitsOf(field, m_time);
    int value = ValueOf(field, m_time) + by;
    if (value > limits.highest)
        value = limits.lowest;
    if (value < limits.lowest)
        value = limits.highest;
    Take(Changed(field, value));
}

bool DateTimePicker::Key(int key)
{
    if (IsDropped()) {
        if (key == VK_ESCAPE)
            CloseUp();
        else if (key == VK_TAB)
            PickFromCalendar(); // the next one moves on
        else
            SendMessage(m_calendar, WM_KEYDOWN, static_cast<WPARAM>(key), 0);
        return true;
    }
    switch (key) {
    case VK_LEFT: MoveToField(-1); return true;
    case VK_RIGHT: MoveToField(1); return true;
    case VK_UP: Step(1); return true;
    case VK_DOWN: Step(-1); return true;
    case VK_RETURN: Finish(); return false;
    default: return false;
    }
}
}
