/*
 * Keeps the description of a font and makes the GDI font only when it is selected. A change of the
 * description sets m_height to 0, which makes the next SelectFont build it anew. SelectFont keeps
 * the font that it replaces in m_before and UnselectFont puts it back, so the two go in pairs on
 * one context.
 */
#include "chart/ChartFont.h"

// The GDI font stays behind, as a CFont cannot be copied; the copy makes its own when first
// selected.
CChartFont& CChartFont::operator=(const CChartFont& other)
{
    m_face = other.m_face;
    m_size = other.m_size;
    m_escapement = other.m_escapement;
    m_italic = other.m_italic;
    m_bold = other.m_bold;
    m_underline = other.m_underline;
    m_height = 0;
    return *this;
}

void CChartFont::SetFont(const std::string& face, int size, bool italic, bool bold, bool underline)
{
    m_face = face;
    m_size = size;
    m_italic = italic;
    m_bold = bold;
    m_underline = underline;
    m_height = 0;
}

void CChartFont::SetEscapement(int tenthsOfDegree)
{
    m_escapement = tenthsOfDegree;
    m_height = 0;
}

void CChartFont::SelectFont(CDC* dc) const
{
    constexpr int kTenthsPerInch = 720;
    // 100 tenths of a point at 96 pixels per inch give 100 * 96 / 720, rounded to 13 pixels.
    CSize size(0, MulDiv(dc->GetDeviceCaps(LOGPIXELSY), m_size, kTenthsPerInch));
    dc->DPtoLP(&size);
    if (!m_height || m_height != -size.cy) {
        LOGFONT font {};
        font.lfHeight = m_height = -size.cy;
        font.lfEscapement = font.lfOrientation = m_escapement;
        font.lfWeight = m_bold ? FW_BOLD : FW_NORMAL;
        font.lfItalic = m_italic;
        font.lfUnderline = m_underline;
        font.lfCharSet = DEFAULT_CHARSET;
        lstrcpyn(font.lfFaceName, m_face.c_str(), LF_FACESIZE);
        // A CFont must be empty before it can take a new handle.
        m_font.DeleteObject();
        m_font.CreateFontIndirect(&font);
    }
    m_before = dc->SelectObject(&m_font);
}

void CChartFont::UnselectFont(CDC* dc) const { dc->SelectObject(std::exchange(m_before, nullptr)); }
