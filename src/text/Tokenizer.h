// Cuts a text at single delimiter bytes, one token a call. Two delimiters in a row hold an empty token
// between them; one at the very end has none behind it.
#pragma once

#include "ZAMCommon.h"

class CTokenizer
{
public:
    CTokenizer() = default;
    CTokenizer(CString text, CString delimiters) : m_text(std::move(text)), m_delimiters(std::move(delimiters)) {}
    virtual ~CTokenizer() = default;

    virtual CString Next(); // empty at the end

    // Quoted: what stands between the next two double quotes; all up to the delimiter behind them is dropped.
    virtual CString NextString(BOOL quoted = FALSE, CString fallback = "");

    // The fallback stands for a token that is no number, or no truth value (a number, "true" or "false").
    virtual int NextInt(int fallback = 0);
    virtual long NextLong(long fallback = 0);
    virtual float NextFloat(float fallback = 0); // a comma counts as the decimal point
    virtual double NextDouble(double fallback = 0);
    virtual BOOL NextBool(BOOL fallback = FALSE);

    virtual BOOL HasMoreTokens() { return m_position != m_text.GetLength(); }
    virtual void SetDelimiters(CString delimiters) { m_delimiters = std::move(delimiters); }
    virtual void SetText(CString text);

private:
    CString Until(LPCTSTR set); // steps over the byte that ends it

    CString m_text, m_delimiters;
    int m_position = 0;
};
