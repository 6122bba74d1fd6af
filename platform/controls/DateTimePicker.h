// The date-time picker: a field of a date or time that is typed or stepped piece by piece, with arrows or a
// month calendar that drops down.
#pragma once

#include "controls/DateFields.h"
#include "controls/Standard.h"

namespace controls {

class DateTimePicker : public StandardControl
{
public:
    explicit DateTimePicker(HWND);

private:
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;
    LRESULT HandlePickerMessage(UINT message, WPARAM, LPARAM);
    void Create();

    // --- the value ---
    SYSTEMTIME NearestAllowed(const SYSTEMTIME&) const;
    bool IsAllowed(const SYSTEMTIME& time) const { return Seconds(NearestAllowed(time)) == Seconds(time); }
    BOOL SetTime(WPARAM kind, const SYSTEMTIME*);
    BOOL SetRange(UINT which, const SYSTEMTIME* limits);
    void SetPicture(LPCSTR);        // null: the style's own
    bool Change(const SYSTEMTIME&); // by the person; false when the window is gone
    bool Report();                  // that it changed
    std::string WholeText() const;

    // --- editing by fields (DateTimePickerEditing.cpp) ---
    bool IsEditable(int piece) const;
    void SelectField(int piece);
    void MoveToField(int direction);
    void Type(const std::string& character);
    // The time with another value in a field; the parts behind it give way to the range. None: nothing is allowed
    // there.
    std::optional<SYSTEMTIME> Changed(char field, int value) const;
    std::optional<SYSTEMTIME> Typed() const;     // the time with what was typed so far
    bool Take(const std::optional<SYSTEMTIME>&); // with a sound when there is none; false when the window is gone
    bool Finish();                               // takes what was typed so far
    void Step(int by);
    bool Key(int key);

    // --- the calendar; it lives only while it is dropped (DateTimePickerCalendar.cpp) ---
    bool IsDropped() const { return m_calendar != nullptr; }
    void Drop();
    void CloseUp(); // without a choice
    POINT CalendarPlace(SIZE) const;
    void PickFromCalendar();
    bool PassToCalendar(UINT message, WPARAM, POINT); // false: the pointer is elsewhere
    void CalendarNotice(UINT code);

    // --- looks ---
    RECT ButtonRect() const;
    RECT FieldRect(int piece) const;
    int FieldAt(POINT) const;
    std::string Shown(int piece) const;
    void Press(POINT);
    void Paint(HDC) const override;

    SYSTEMTIME m_time;
    SYSTEMTIME m_minimum = TimeOf(kFirstDay), m_maximum;
    UINT m_limits = 0; // GDTR_ bits that were set
    std::vector<PicturePiece> m_pieces;
    int m_field = -1;    // the piece being edited
    std::string m_typed; // digits that may still become more
    TypedCharacter m_character;
    HWND m_arrows = nullptr, m_calendar = nullptr;
};
}
