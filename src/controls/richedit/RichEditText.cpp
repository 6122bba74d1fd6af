// The editor's text as RTF, in files and out, and the room that it needs.
#include "controls/richedit/RulerRichEditCtrl.h"

#include "text/TextFile.h"
#include "windows/StillThere.h"

namespace {

// A text on its way into the control, with the count of bytes already handed over. It refers to
// the caller's string, which has to outlive the streaming.
struct Reading
{
    const CString& text;
    int done;
};

// The control calls this for one piece after another. The bytes have no terminating zero, so the
// size counts; an answer other than 0 would break off.
DWORD CALLBACK StreamOut(DWORD_PTR text, LPBYTE bytes, LONG size, LONG* done)
{
    reinterpret_cast<std::string*>(text)->append(reinterpret_cast<const char*>(bytes), size);
    *done = size;
    return 0;
}

DWORD CALLBACK StreamIn(DWORD_PTR source, LPBYTE bytes, LONG size, LONG* done)
{
    // A text of 10000 bytes asked for in pieces of 4096 goes as 4096, 4096 and 1808; a piece of 0
    // bytes then tells the control that the text has ended.
    auto& reading = *reinterpret_cast<Reading*>(source);
    *done = std::min<LONG>(size, reading.text.GetLength() - reading.done);
    memcpy(bytes, LPCSTR(reading.text) + reading.done, *done);
    reading.done += *done;
    return 0;
}

}

static std::string RTFOf(CRichEditCtrl& edit, UINT part)
{
    std::string text;
    EDITSTREAM stream {reinterpret_cast<DWORD_PTR>(&text), 0, StreamOut};
    edit.StreamOut(SF_RTF | part, stream);
    return text;
}

CString CRulerRichEditCtrl::GetRTF() { return RTFOf(m_edit, 0).c_str(); }

// Replaces the whole content, or with SFF_SELECTION what is selected.
bool CRulerRichEditCtrl::ReadRTF(const CString& text, UINT part)
{
    Reading reading {text, 0};
    EDITSTREAM stream {reinterpret_cast<DWORD_PTR>(&reading), 0, StreamIn};
    m_edit.StreamIn(SF_RTF | part, stream);
    return !stream.dwError;
}

void CRulerRichEditCtrl::SetRTF(const CString& text) { ReadRTF(text); }

// --- links ---

static CString Escaped(const CString& text) // for RTF: each byte by its number
{
    CString escaped, number;
    // A pair of carriage return and line feed becomes one paragraph end, written for the line
    // feed. Braces and backslashes lose their meaning in RTF because they too go by number: "a{"
    // becomes \'61\'7b.
    for (int i = 0; i < text.GetLength(); ++i) {
        const bool isBeforeLineFeed = text[i] == '\r' && i + 1 < text.GetLength() && text[i + 1] == '\n';
        number.Format("\\'%02x", static_cast<BYTE>(text[i]));
        if (!isBeforeLineFeed)
            escaped += text[i] == '\r' || text[i] == '\n' ? "\\par " : LPCSTR(number);
    }
    return escaped;
}

// In a field a backslash keeps the meaning from what follows it.
static CString Quoted(CString address)
{
    // Backslashes come first; the other way round, the one put before a quotation mark would be
    // doubled as well.
    address.Replace("\\", "\\\\");
    address.Replace("\"", "\\\"");
    return "\"" + Escaped(address) + "\"";
}

// Puts the link in place of the selection, gives it the format found there before, and returns its
// range with the cursor behind it. An empty text changes nothing and gives an empty range.
CHARRANGE CRulerRichEditCtrl::InsertLink(const CString& text, const CString& address)
{
    CRRECCharFormat letters;
    PARAFORMAT2 paragraph {};
    paragraph.cbSize = sizeof paragraph;
    CHARRANGE link, end;
    m_edit.GetSel(link);
    if (text.IsEmpty())
        return {link.cpMin, link.cpMin};
    m_edit.GetSelectionCharFormat(letters);
    m_edit.GetParaFormat(paragraph);
    ReadRTF("{\\rtf1\\ansi\\ansicpg936{\\field{\\*\\fldinst HYPERLINK " + Quoted(address) + "}{\\fldrslt "
                + Escaped(text) + "}}}",
            SFF_SELECTION);
    m_edit.GetSel(end);
    link.cpMax = end.cpMax;
    m_edit.SetSel(link);
    // The old letters' format also says whether they were a link; set over the new text, it could
    // take the link away again.
    letters.dwMask &= ~CFM_LINK;
    m_edit.SetSelectionCharFormat(letters);
    m_edit.SetParaFormat(paragraph);
    m_edit.SetSel(end);
    return link;
}

static std::string Unescaped(const std::string& rtf) // a text without control words
{
    std::string text;
    for (size_t i = 0; i < rtf.size(); ++i) {
        // \'41 gives A, and the two digits are passed over. Behind another backslash the character
        // itself is taken, so a doubled one gives a single one.
        if (rtf[i] == '\\' && ++i < rtf.size() && rtf[i] == '\'') {
            text += static_cast<char>(strtol(rtf.substr(i + 1, 2).c_str(), nullptr, 16));
            i += 2;
        } else if (i < rtf.size()) {
            text += rtf[i];
        }
    }
    return text;
}

CString CRulerRichEditCtrl::SelectedAddress()
{
    constexpr std::string_view kBegins = "HYPERLINK \"", kEnds = "\"}";
    const std::string text = RTFOf(m_edit, SFF_SELECTION);
    // Without a beginning the second search starts at npos and finds nothing either, so one test
    // is enough for both.
    const size_t begins = text.find(kBegins), ends = text.find(kEnds, begins);
    if (ends == std::string::npos)
        return "";
    const size_t first = begins + kBegins.size();
    CString address = Unescaped(text.substr(first, ends - first)).c_str();
    // Undoes Quoted in the opposite order, after Unescaped has taken off the layer that belongs to
    // RTF.
    address.Replace("\\\"", "\"");
    address.Replace("\\\\", "\\");
    return address;
}

// --- files ---

BOOL CRulerRichEditCtrl::Save(CString& path)
{
    const CString text = GetRTF(); // the dialog that asks for a path lets the host work on
    return CTextFile("rtf", "\r\n").WriteText(path, text);
}

BOOL CRulerRichEditCtrl::Load(CString& path)
{
    const StillThere here(this);
    CString text;
    // The window is tested before ReadRTF uses m_edit, as it may have ended while ReadText ran.
    return CTextFile("rtf", "\r\n").ReadText(path, text) && here && ReadRTF(text);
}

void CRulerRichEditCtrl::GetReqSize(int& width, int& height)
{
    CRect client(0, 0, 0, 0);
    if (m_edit.m_hWnd) {
        // RequestResize returns no size; the control answers with a notification, which it sends
        // only with this bit set. The result is read from m_requested.
        m_edit.SetEventMask(m_edit.GetEventMask() | ENM_REQUESTRESIZE);
        m_edit.GetClientRect(client);
    }
    m_requested = {0, 0};
    if (client.Width()) {
        m_edit.RequestResize();
        width = m_requested.cx;
        height = m_requested.cy + 2;
        return;
    }
    const auto heightAt = [this](int wide) {
        m_edit.MoveWindow(0, 0, wide, 1);
        m_edit.RequestResize();
        return m_requested.cy;
    };
    // Halves the range to find the narrowest width at which the text is no taller than at half the
    // screen's. On a screen of 1920 it tries 480 first: if the text is taller there, 481 to 960
    // remain, otherwise 1 to 480.
    int low = 1, high = GetSystemMetrics(SM_CXSCREEN) / 2;
    const int lowest = m_edit.m_hWnd ? heightAt(high) : 0;
    while (m_edit.m_hWnd && low < high) {
        const int middle = (low + high) / 2;
        if (heightAt(middle) > lowest)
            low = middle + 1;
        else
            high = middle;
    }
    // The last width tried may have been too narrow, so the result is measured once more.
    if (m_edit.m_hWnd)
        heightAt(high);
    width = m_requested.cx + 2;
    height = m_requested.cy;
}
