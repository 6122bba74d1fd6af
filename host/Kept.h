// What a trader has written, kept in the program's profile. A profile's own texts have one line; these may have any.
#pragma once

#include "framework.h"

#include <map>
#include <memory>
#include <sstream>
#include <string>
#include <vector>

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
    KeptNotes(const char* page, const char* first = "") : m_page(page)
    {
        std::istringstream lines(Kept(page, "Notes", first)); // a code, and a text for each column
        for (std::string line, text; std::getline(lines, line);) {
            std::istringstream cells(line);
            std::getline(cells, text, '\t');
            for (std::vector<std::string>& texts = m_notes[text]; std::getline(cells, text, '\t');)
                texts.push_back(text);
        }
    }
    std::string Get(const std::string& code, size_t column) const
    {
        const auto notes = m_notes.find(code);
        return notes == m_notes.end() || column >= notes->second.size() ? "" : notes->second[column];
    }
    void Set(const std::string& code, size_t column, const std::string& text)
    {
        if (Get(code, column) == text)
            return;
        std::vector<std::string>& texts = m_notes[code];
        texts.resize(std::max(texts.size(), column + 1));
        texts[column] = text;
        m_isChanged = true;
    }
    void Save() // after what was set
    {
        if (!std::exchange(m_isChanged, false))
            return;
        std::string all;
        for (const auto& [each, itsTexts] : m_notes) {
            all += each;
            for (const std::string& note : itsTexts)
                all += '\t' + note;
            all += '\n';
        }
        Keep(m_page, "Notes", all);
    }

private:
    const char* m_page;
    bool m_isChanged = false;
    std::map<std::string, std::vector<std::string>> m_notes;
};
