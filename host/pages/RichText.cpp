// A morning note in the library's editor, read from a file. Its links open.
#include "NotePage.h"

#include "shellapi.h"

namespace {

// Shows a rich text document read from disk and opens the links clicked in it. OnCreate builds the
// base page first, then the tool bar, the editor and the note, and registers for the link message
// last; that message comes back to this window and ends in OnLinkClicked. The base class reaches
// the control through Editor().
class RichText : public NotePage
{
public:
    RichText() : NotePage("晨会纪要") {}

private:
    static constexpr UINT kLinkClicked = WM_APP;

    int OnCreate(LPCREATESTRUCT create)
    {
        if (NotePage::OnCreate(create) == -1)
            return -1;
        AddBar(kMargin);
        if (!m_editor.Create(WS_CHILD | WS_VISIBLE | WS_TABSTOP, CRect(0, 0, 900, 600), this, 1))
            return -1;
        CString note = BesideTheProgram("research/morning.rtf").c_str();
        m_editor.Load(note);
        // The note just read must not count as an edit.
        Text().SetModify(FALSE);
        m_editor.RegisterNotifyMessage(m_hWnd, kLinkClicked, 0, 0, 0, 0, 0);
        Say("选中文字后用工具栏改变格式; Ctrl+Z 撤销, Ctrl+C 带格式复制到别的程序。");
        return 0;
    }
    CRulerRichEditCtrl& Editor() override { return m_editor; }

    void OnSize(UINT, int width, int height)
    {
        // WM_SIZE can arrive before the editor exists.
        if (m_editor.m_hWnd)
            m_editor.MoveWindow(kMargin, kTop, std::max(0, width - 2 * kMargin), std::max(0, height - kTop - kMargin));
    }
    void OnSetFocus(CWnd*) { m_editor.SetFocus(); }
    LRESULT OnLinkClicked(WPARAM, LPARAM)
    {
        const CString& address = m_editor.GetClickedAddress();
        // Other addresses, a file path for example, are ignored and never reach the shell.
        if (address.Left(4) == "http" || address.Left(7) == "mailto:")
            ::ShellExecute(m_hWnd, "open", address, nullptr, nullptr, SW_SHOWNORMAL);
        return 0;
    }
    DECLARE_MESSAGE_MAP()

    CRulerRichEditCtrl m_editor;
};

BEGIN_MESSAGE_MAP(RichText, NotePage)
    ON_WM_CREATE()
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
    ON_MESSAGE(kLinkClicked, OnLinkClicked)
END_MESSAGE_MAP()

const Page page("RichText", "晨会纪要", OpenPage<RichText>, {760, 300});
}
