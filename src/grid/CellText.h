// A cell's text. A short one, as nearly all are, stands in the cell itself.
#pragma once

#include "ZAMCommon.h"

class CellText
{
public:
    CellText() = default;
    ~CellText() { free(Long()); }
    CellText(const CellText&) = delete;
    CellText& operator=(const CellText&) = delete;

    operator LPCSTR() const { return IsLong() ? Long() : m_short; }
    void operator=(LPCSTR text) // null: empty; may be a part of what stands here
    {
        text = text ? text : "";
        char* const old = Long();
        const size_t bytes = strlen(text) + 1;
        if (bytes > sizeof m_short) {
            char* const copy = static_cast<char*>(malloc(bytes));
            if (!copy)
                AfxThrowMemoryException();
            memcpy(copy, text, bytes);
            memcpy(m_short, &copy, sizeof copy);
            m_short[kLast] = 1;
        } else {
            memmove(m_short, text, bytes);
            m_short[kLast] = 0;
        }
        free(old);
    }

private:
    static constexpr size_t kLast = 15; // byte: the end of a short text, or the sign of a long one

    bool IsLong() const { return m_short[kLast]; }
    char* Long() const
    {
        char* text = nullptr;
        if (IsLong())
            memcpy(&text, m_short, sizeof text);
        return text;
    }

    alignas(char*) char m_short[kLast + 1] = {}; // or the address of a long one
};
