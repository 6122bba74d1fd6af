// The editor's text as RTF, in files and out, and the room that it needs.
#include "controls/richedit/RulerRichEditCtrl.h"

#include "text/TextFile.h"
#include "windows/StillThere.h"

namespace {

struct Reading
{
    const CString& text;
    int done;
};

DWORD CALLBACK StreamOut(DWORD_PTR text, LPBYTE bytes, LONG size, LONG* done)
{
    reinterpret_cast<std::string*>(text)->append(reinterpret_cast<const char*>(bytes), size);
    *done = size;
    return 0;
}

DWORD CALLBACK StreamIn(DWORD_PTR source, LPBYTE bytes, LONG size, LONG* done)
{
    auto& reading = *reinterpret_cast<Reading*>(source);
    *done = std::min<LONG>(size, reading.text.GetLength() - reading.done);
    memcpy(bytes, LPCSTR(reading.text) + reading.done, *done);
    reading.done += *done;
    return 0;
}

}

CString CRulerRichEditCtrl::GetRTF()
{
    std::string text;
    EDITSTREAM stream {reinterpret_cast<DWORD_PTR>(&text), 0, StreamOut};
    m_edit.StreamOut(SF_RTF, stream);
    return text.c_str();
}

bool CRulerRichEditCtrl::ReadRTF(const CString& text)
{
    Reading reading {text, 0};
    EDITSTREAM stream {reinterpret_cast<DWORD_PTR>(&reading), 0, StreamIn};
    m_edit.StreamIn(SF_RTF, stream);
    return !stream.dwError;
}

void CRulerRichEditCtrl::SetRTF(const CString& text) { ReadRTF(text); }

BOOL CRulerRichEditCtrl::Save(CString& path)
{
    const CString text = GetRTF(); // the dialog that asks for a path lets the host work on
    return CTextFile("rtf", "\r\n").WriteText(path, text);
}

BOOL CRulerRichEditCtrl::Load(CString& path)
{
    const StillThere here(this);
    CString text;
    return CTextFile("rtf", "\r\n").ReadText(path, text) && here && ReadRTF(text);
}

void CRulerRichEditCtrl::GetReqSize(int& width, int& height)
{
    CRect client(0, 0, 0, 0);
    if (m_edit.m_hWnd) {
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
    int low = 1, high = GetSystemMetrics(SM_CXSCREEN) / 2;
    const int lowest = m_edit.m_hWnd ? heightAt(high) : 0;
    while (m_edit.m_hWnd && low < high) {
        const int middle = (low + high) / 2;
        if (heightAt(middle) > lowest)
            low = middle + 1;
        else
            high = middle;
    }
    if (m_edit.m_hWnd)
        heightAt(high);
    width = m_requested.cx + 2;
    height = m_requested.cy;
}
