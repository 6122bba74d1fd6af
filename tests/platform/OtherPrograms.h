// The machine's clipboard, with a program outside that copies and pastes.
#pragma once

#include "ole/HostClipboard.h"

// Stands in for the clipboard of the machine. It connects itself when made and disconnects when it
// ends, so it must live as long as the clipboard is used.
class OtherPrograms : public ole::HostClipboard
{
public:
    OtherPrograms() { ole::ConnectHostClipboard(this); }
    ~OtherPrograms() override { ole::ConnectHostClipboard(nullptr); }

    // Plays a copy made outside, which counts as news. What comes in through Give does not.
    void Copy(const ole::Copied& copied)
    {
        held = copied;
        m_isNew = true;
    }
    ole::Copied held; // what they would paste

private:
    void Give(const ole::Copied& copied) override
    {
        held = copied;
        m_isNew = false;
    }
    // Reports a copy once.
    bool HasNews() override { return std::exchange(m_isNew, false); }
    bool Offers(ole::Form form) override
    {
        return !(form == ole::Form::Text        ? held.text.empty()
                 : form == ole::Form::Formatted ? held.rtf.empty()
                                                : held.pixels.empty());
    }
    ole::Copied Take(ole::Form) override { return held; }

    bool m_isNew = false;
};
