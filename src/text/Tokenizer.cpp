#include "text/Tokenizer.h"

// True when the text begins with a whole number.
static bool readNumber(LPCTSTR text, long& number)
{
    char* end;
    const long read = strtol(text, &end, 10);
    if (end == text)
        return false;
    number = read;
    return true;
}

CString CTokenizer::Until(LPCTSTR set)
{
    const LPCTSTR start = LPCTSTR(m_text) + m_position;
    const int length = static_cast<int>(strcspn(start, set));
    m_position = std::min(m_position + length + 1, m_text.GetLength());
    return {start, length};
}

CString CTokenizer::Next() { return Until(m_delimiters); }

CString CTokenizer::NextString(BOOL quoted, CString fallback)
{
    if (!HasMoreTokens())
        return fallback;
    if (!quoted)
        return Until(m_delimiters);
    Until("\"");
    const CString token = Until("\"");
    Until(m_delimiters);
    return token;
}

int CTokenizer::NextInt(int fallback) { return static_cast<int>(CTokenizer::NextLong(fallback)); }

long CTokenizer::NextLong(long fallback)
{
    readNumber(Until(m_delimiters), fallback);
    return fallback;
}

float CTokenizer::NextFloat(float fallback) { return static_cast<float>(CTokenizer::NextDouble(fallback)); }

double CTokenizer::NextDouble(double fallback)
{
    CString token = Until(m_delimiters);
    token.Replace(',', '.');
    char* end;
    const double number = ReadNumber(token, &end);
    return end == token ? fallback : number;
}

BOOL CTokenizer::NextBool(BOOL fallback)
{
    const CString token = Until(m_delimiters);
    long number = 0;
    if (readNumber(token, number))
        return number != 0;
    if (!token.CompareNoCase("true"))
        return TRUE;
    return token.CompareNoCase("false") ? fallback : FALSE;
}

void CTokenizer::SetText(CString text)
{
    m_text = std::move(text);
    m_position = 0;
}
