// How an edit's text lies in lines, and where its characters stand. x counts from the left edge of the area
// that the text is set in, before any scrolling.
#pragma once

#include "controls/EditText.h"

#include "commctrl.h"

#include <vector>

namespace controls {

struct EditManner
{
    HFONT font = nullptr;
    int width = 0; // of the area
    bool multiline = false;
    bool wraps = false;
    DWORD alignment = ES_LEFT;
    char mask = 0; // shown in place of every character
    bool operator==(const EditManner&) const = default;
};

class EditLayout
{
public:
    void Arrange(const EditText&, const EditManner&);

    int Lines() const { return static_cast<int>(m_starts.size()); }
    TextRange Line(int line) const; // without its break
    int LineAt(int position) const;
    int LineHeight() const { return m_lineHeight; }
    int AverageWidth() const { return m_averageWidth; } // of a character
    int WidestLine() const { return m_widest; }         // 0 when lines wrap

    int X(int position) const { return X(LineAt(position), position); }
    int X(int line, int position) const;
    int PositionAt(int line, int x) const; // the nearest edge between two characters

    // Draws what lies in the range, which is part of the line, with the context's colours.
    void Draw(HDC, int x, int y, int line, TextRange) const;

private:
    using Edges = std::vector<int>; // x before each byte of a stretch of text, and after the last
    Edges Measure(HDC, TextRange) const;
    const Edges& EdgesOf(int line) const;
    int Indent(int line) const; // what centring and right alignment leave free
    int WrapAt(HDC, TextRange rest) const;
    std::string Shown(TextRange) const;

    const EditText* m_text = nullptr;
    EditManner m_manner;
    std::vector<int> m_starts {0};
    int m_lineHeight = 1, m_averageWidth = 1, m_widest = 0;
    mutable int m_measuredLine = -1; // whose edges are at hand
    mutable Edges m_edges;
};
}
