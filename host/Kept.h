// What a trader has written, kept in the program's profile. A profile's own texts have one line; these may have any.
#pragma once

#include "framework.h"

#include <map>
#include <memory>
#include <sstream>
#include <string>

inline std::string Kept(const char* page, const char* entry, const std::string& first)
{
    BYTE* data;
    UINT bytes;
    if (!AfxGetApp()->GetProfileBinary(page, entry, &data, &bytes))
        return first; // nothing was written yet
    const std::unique_ptr<BYTE[]> owned(data);
    const std::string text(reinterpret_cast<char*>(data), bytes);
    return text.substr(0, text.find('\0'));
}

inline void Keep(const char* page, const char* entry, std::string text)
{
    text += '\0'; // also an empty one counts
    AfxGetApp()->WriteProfileBinary(page, entry, reinterpret_cast<BYTE*>(text.data()), static_cast<UINT>(text.size()));
}

// Texts beside securities: for each code one in each column.
class KeptNotes
{
public:
    KeptNotes(const char* page, const char* first) : m_page(page), m_first(first), m_notes(Read()) {}
    std::string Get(const std::string& code, size_t column) const
    {
        const auto note = m_notes.find({code, column});
        return note == m_notes.end() ? "" : note->second;
    }
    void Set(const std::string& code, size_t column, const std::string& text)
    {
        if (Get(code, column) != text)
            m_notes[{code, column}] = m_changed[{code, column}] = text;
    }
    void Save() // what was set; what another terminal has saved meanwhile stays
    {
        if (m_changed.empty())
            return;
        Notes notes = std::exchange(m_changed, {});
        notes.merge(Read());
        std::string all, code;
        size_t tabs = 0;
        for (const auto& [place, text] : notes) {
            if (std::exchange(code, place.first) != place.first)
                all += '\n' + code, tabs = 0;
            for (; tabs <= place.second; ++tabs)
                all += '\t';
            all += Swapped(text);
        }
        Keep(m_page, "Notes", all);
    }

private:
    using Notes = std::map<std::pair<std::string, size_t>, std::string>; // by code and column

    Notes Read() const // a line has a code, and a text for each column
    {
        Notes notes;
        std::istringstream lines(Kept(m_page, "Notes", m_first));
        for (std::string line, code, text; std::getline(lines, line);) {
            std::istringstream cells(line);
            std::getline(cells, code, '\t');
            for (size_t column = 0; std::getline(cells, text, '\t'); ++column)
                notes[{code, column}] = Swapped(text);
        }
        return notes;
    }
    static std::string Swapped(std::string text) // the tabs and line ends of a note itself part nothing
    {
        for (char& c : text)
            c = c == '\t' ? '\x1F' : c == '\x1F' ? '\t' : c == '\n' ? '\x1E' : c == '\x1E' ? '\n' : c;
        return text;
    }

    const char *m_page, *m_first;
    Notes m_notes, m_changed;
};
