// A rich text editor: a tool bar with what formats the text, a ruler with its tab stops, and the text.
//
//     note.Create(WS_CHILD | WS_VISIBLE, rect, this, kNote);
//     note.SetRTF(text);
//     note.RegisterNotifyMessage(m_hWnd, kLinkClicked, kNote, 0, 0, 0, kTextChanged);
//
// Tool bar and ruler can be hidden. The class "ZAMRichEdit" with CreateEx makes the same editor in other windows, as in
// a pop-up one.
#pragma once

#include "controls/richedit/RichEditFormats.h"
#include "controls/richedit/RichEditRuler.h"
#include "controls/richedit/RichEditToolbar.h"
#include "controls/richedit/RulerRichEdit.h"

class AFX_EXT_CLASS CRulerRichEditCtrl : public CWnd
{
    DECLARE_DYNAMIC(CRulerRichEditCtrl)
public:
    CRulerRichEditCtrl();
    ~CRulerRichEditCtrl() override;
    void SetRichEidtFixedStyle(BOOL fixed) { m_fixedStyle = fixed; } // without a border; before it is created
    using CWnd::Create;
    virtual BOOL Create(DWORD style, const RECT& rect, CWnd* parent, UINT id, BOOL autoHScroll = FALSE);

    // --- Commands: for what is selected, and the focus then goes to the text ---
    virtual void DoFont(); // asks with the system's dialog, as does the next one
    virtual void DoColor();
    virtual void DoBold();
    virtual void DoItalic();
    virtual void DoUnderline();
    virtual void DoLeftAlign();
    virtual void DoCenterAlign();
    virtual void DoRightAlign();
    virtual void DoIndent(); // to the next tab stop
    virtual void DoOutdent();
    virtual void DoBullet();

    CRichEditCtrl& GetRichEditCtrl() { return m_edit; }
    CRRECToolbar* GetToolbar() { return &m_toolbar; }
    void ShowToolbar(BOOL);
    void ShowRuler(BOOL);
    BOOL IsToolbarVisible() const { return m_showToolbar; }
    BOOL IsRulerVisible() const { return m_showRuler; }
    void SetMode(int mode) { m_ruler.SetMode(mode); } // 0: the ruler shows inches, else centimetres
    int GetMode() const { return m_ruler.GetMode(); }
    void SetReadOnly(BOOL);
    BOOL GetReadOnly() const { return m_readOnly; }

    // --- Formats: of the selection, or with `all` of the whole text; the focus stays where it is ---
    void SetCurrentFontName(const CString& face, BOOL all);
    void SetCurrentFontSize(int points, BOOL all);
    void SetCurrentFontColor(COLORREF, BOOL all); // CLR_DEFAULT: the system's
    void SetLineSpacing(UINT doublePoints);       // of the whole text; nothing is selected afterwards
    void SetLink();                               // or no longer, when all that is selected is one
    void SetProtected();                          // likewise

    // In place of the selection, and looking like it. The address goes with the text: through edits, the clipboard and
    // RTF.
    CHARRANGE InsertLink(const CString& text, const CString& address);
    const CString& GetClickedAddress() const { return m_clickedAddress; } // of SetLink's: the text

    // CFM_..., CFE_...; and the focus to the text.
    void Warp_SetEffect(int mask, int effects) { SetEffect(mask, effects); }
    void ResetFormats(); // of an empty text: as after it was created

    // --- The text as RTF. FALSE: nothing was chosen, or it cannot be read or written; text and file are as before ---
    CString GetRTF();
    void SetRTF(const CString&);
    BOOL Save(CString& path); // an empty path is asked for, and comes back filled
    BOOL Load(CString& path);

    // As large as the text wants to be; without a width, as narrow as it can be without more lines than on half a
    // screen.
    void GetReqSize(int& width, int& height);

    // --- Messages that are posted to a window, each with this wParam; 0: not wanted ---
    void RegisterNotifyMessage(HWND, UINT linkMessage, // lParam: the CHARRANGE of the clicked link, good until the next
                               UINT wParam, LPARAM,
                               UINT changeMessage, // lParam: the letter or digit whose key is pressed
                               UINT enterMessage, UINT changeTwoMessage); // the last: the text is another one
    void RegisterFocusNotifyMessage(HWND, UINT wParam, LPARAM, UINT setFocusMessage, UINT killFocusMessage);

    void UpdateRuler(); // to where the text is scrolled, and its tab stops

protected:
    int OnCreate(LPCREATESTRUCT);
    void OnSize(UINT type, int width, int height);
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // its parts cover it
    void OnSetFocus(CWnd*);
    BOOL OnNotify(WPARAM, LPARAM, LRESULT*) override;
    LRESULT OnSetText(WPARAM w, LPARAM text) { return m_edit.SendMessage(WM_SETTEXT, w, text); }
    LRESULT OnGetText(WPARAM size, LPARAM text) { return m_edit.SendMessage(WM_GETTEXT, size, text); }
    LRESULT OnGetTextLength(WPARAM, LPARAM) { return m_edit.SendMessage(WM_GETTEXTLENGTH); }
    void OnBoxClosed(UINT);
    void OnBoxLeft(UINT) { UpdateToolbarButtons(); } // what was typed there means nothing
    LRESULT OnReturnToText(WPARAM, LPARAM);
    void OnRequestResize(NMHDR*, LRESULT*);
    void OnLinkRichEdit(NMHDR*, LRESULT*);
    LRESULT OnRichEditChangeTwo(WPARAM, LPARAM);
    LRESULT OnRichEditChange(WPARAM, LPARAM);
    LRESULT OnRichEditEnterKey(WPARAM, LPARAM);
    LRESULT OnRichEditSetfocus(WPARAM, LPARAM);
    LRESULT OnRichEditKillfocus(WPARAM, LPARAM);
    LRESULT OnSetCurrentFontName(WPARAM, LPARAM);
    LRESULT OnSetCurrentFontSize(WPARAM, LPARAM);
    LRESULT OnSetCurrentFontColor(WPARAM, LPARAM);
    LRESULT OnTrackRuler(WPARAM, LPARAM);
    LRESULT OnGetScrollPos(WPARAM, LPARAM) { return ScrollPosition(); }
    DECLARE_MESSAGE_MAP()

private:
    static constexpr UINT kReturnToText =
        WM_USER + 100; // posted: the focus, once a box of the tool bar is done with it

    BOOL CreateRTFControl();
    void CreateMargins();
    void LayoutControls(int width, int height);
    void LayOut();
    int ToolbarHeight() const { return m_showToolbar ? 28 : 0; }
    int RulerHeight() const { return m_showRuler ? 26 : 0; }

    void Format(const CRRECCharFormat&, BOOL all = FALSE);
    void Format(const PARAFORMAT&);
    void Toggle(DWORD effect); // off when all that is selected has it
    void SetEffect(DWORD mask, DWORD effects);
    void SwitchEffect(UINT command, DWORD effect);
    void Align(UINT command, WORD alignment);
    void SetIndent(LONG twips);
    bool IsOn(UINT command) const; // as the tool bar shows it, or without one as the text is
    void UpdateToolbarButtons();
    void FocusText();
    bool ReadRTF(const CString&, UINT part = 0); // SFF_SELECTION: in place of what is selected
    CString SelectedAddress();

    int ScrollPosition() const;
    void SetTabStops(const PARAFORMAT&);
    int TabX(int tab) const { return static_cast<int>(m_tabStops[tab]) + m_margin - ScrollPosition(); }
    void GraspTab(CPoint);
    void MoveTab(int x);
    void DropTab();
    CRect GuideRect() const;
    void DrawGuide();
    void RemoveGuide();

    struct Posted // messages to a window of the host's
    {
        HWND window = nullptr;
        UINT wParam = 0;
        LRESULT Post(UINT message, LPARAM lParam) const;
    };
    HMODULE m_library; // has the class of the text's window
    CRulerRichEdit m_edit;
    CRRECToolbar m_toolbar;
    CRRECRuler m_ruler;
    BOOL m_showToolbar = TRUE, m_showRuler = TRUE, m_readOnly = FALSE, m_fixedStyle = FALSE, m_autoHScroll = FALSE;

    CDWordArray m_tabStops; // pixels from the beginning of the text
    int m_margin = 0;       // from the editor's left edge to there
    int m_pixelsPerInch = 0;
    int m_rulerScroll = 0; // as the ruler shows it
    CPen m_guidePen {PS_DOT, 0, RGB(0, 0, 0)};
    int m_movingTab = -1, m_grabOffset = 0, m_guide = 0; // while one is dragged: x of the line across the text

    CSize m_requested {0, 0};
    Posted m_notify, m_focus;
    UINT m_linkMessage = 0, m_changeMessage = 0, m_enterMessage = 0, m_changeTwoMessage = 0;
    UINT m_setFocusMessage = 0, m_killFocusMessage = 0;
    CHARRANGE m_clickedLink {0, 0};
    CString m_clickedAddress;
};
