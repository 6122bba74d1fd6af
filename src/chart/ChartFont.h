// A font by its face and its size in tenths of a point. It fits itself to the context that it is selected into.
#pragma once

#include "ZAMCommon.h"

class AFX_EXT_CLASS CChartFont
{
public:
    CChartFont() = default; // Microsoft Sans Serif, 10 points
    CChartFont(const std::string& face, int size) : m_face(face), m_size(size) {}
    CChartFont(const CChartFont& other) { *this = other; }
    CChartFont& operator=(const CChartFont&);

    void SetFont(const std::string& face, int size, bool italic, bool bold, bool underline);
    void SetVertical(bool vertical) { SetEscapement(vertical ? 900 : 0); } // runs upwards
    void SetEscapement(int tenthsOfDegree);

    void SelectFont(CDC*) const;
    void UnselectFont(CDC*) const; // selects back what was there

private:
    std::string m_face = "Microsoft Sans Serif";
    int m_size = 100;
    int m_escapement = 0;
    bool m_italic = false, m_bold = false, m_underline = false;

    mutable CFont m_font;
    mutable int m_height = 0; // of that font, in the units of the context that it was made for; 0: make it anew
    mutable CFont* m_before = nullptr;
};
