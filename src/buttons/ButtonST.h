// A button with a picture beside its text, colours for each state, and a flat look that stands out under the pointer.
// A click can open a menu or a link. Made as a check box, it stays down until the next click.
#pragma once

#include "buttons/ButtonPictures.h"
#include "buttons/ParentBackground.h"
#include "windows/StillThere.h"

#include <optional>

class AFX_EXT_CLASS CButtonST : public CButton
{
public:
    // What the setters answer.
    enum : DWORD { kDone, kUnreadable, kNoMask, kNoSuchColour, kNoSuchAlignment, kBadArgument, kNoSuchStyle };
    // The colours by their number: under the pointer or pressed, at rest, and with the focus.
    enum : BYTE { kBackHot, kTextHot, kBack, kText, kBackFocus, kTextFocus, kColours };
    // The picture beside the text: the only one there can be is kOver, all over the button.
    enum : BYTE { kLeft, kAbove, kRight, kOver };
    // In place of a second picture: it is made from the first one.
    enum : int { kNone = 0, kGrey = -2, kDarker = -3 };

    CButtonST();
    ~CButtonST() override;
    static short GetVersionI() { return 39; }
    static const char* GetVersionC() { return "3.9"; }

    // --- look ---
    DWORD SetFlat(BOOL flat = TRUE, BOOL repaint = TRUE);
    DWORD DrawBorder(BOOL draw = TRUE, BOOL repaint = TRUE);    // of a flat button under the pointer
    DWORD DrawFlatFocus(BOOL draw = TRUE, BOOL repaint = TRUE); // the dotted frame, on a flat button too
    DWORD SetAlign(BYTE alignment, BOOL repaint = TRUE);
    DWORD SetPressedStyle(BYTE style, BOOL repaint = TRUE); // what lies on it moves: 0 to the lower right, 1 down
    DWORD SetDefaultColors(BOOL repaint = TRUE);
    DWORD SetColor(BYTE index, COLORREF, BOOL repaint = TRUE);
    DWORD GetColor(BYTE index, COLORREF*);
    DWORD OffsetColor(BYTE index, short offset, BOOL repaint = TRUE); // brighter or darker, in all channels alike
    DWORD SetAlwaysTrack(BOOL always = TRUE);                         // also while another program is in use
    DWORD SetBtnCursor(int cursorId = 0, BOOL repaint = TRUE);
    DWORD DrawTransparent(BOOL repaint = FALSE); // the parent shines through
    DWORD SetBk(CDC* parent);                    // told by a parent that has just painted something else there

    // --- pictures: the first is shown under the pointer, pressed and checked, the second otherwise. Setting one kind
    // takes the other away. The button deletes what it was given, with itself or when others come in its place: an icon
    // or bitmap that somebody else draws too needs a copy ---
    DWORD SetIcon(HICON in, HICON out = nullptr);
    DWORD SetIcon(int inId, int outId = kNone);
    DWORD SetIcon(int inId, int inWidth, int inHeight, int outId, int outWidth, int outHeight);
    DWORD SetBitmaps(HBITMAP in, COLORREF inTransparent, HBITMAP out = nullptr, COLORREF outTransparent = 0);
    DWORD SetBitmaps(int inId, COLORREF inTransparent, int outId = kNone, COLORREF outTransparent = 0);
    void SizeToContent(); // as large as the first picture

    // --- state ---
    DWORD SetCheck(int check, BOOL repaint = TRUE); // of a check box
    int GetCheck() { return m_nCheckState; }
    BOOL GetDefault() { return m_bDefaultButton; }

    // --- what it says and does ---
    void SetTooltipText(LPCSTR text, BOOL activate = TRUE);
    void SetTooltipText(int stringId, BOOL activate = TRUE);
    void ActivateTooltip(BOOL on = TRUE);
    DWORD EnableBalloonTooltip();
    DWORD SetMenu(UINT menuId, HWND owner, BOOL repaint = TRUE); // its first pop-up; the command goes to the owner
    DWORD SetMenuCallback(HWND, UINT message, LPARAM value);     // sent before it opens, with the pop-up in wParam
    DWORD SetURL(LPCSTR link = nullptr);
    // A file; with a module, a resource of it. Heard when the pointer comes, or at a click.
    DWORD SetSound(LPCSTR sound, HMODULE module = nullptr, BOOL onClick = FALSE, BOOL async = TRUE);

    BOOL PreTranslateMessage(MSG*) override;
    void DrawItem(LPDRAWITEMSTRUCT) override;

protected:
    // --- drawing, in this order. The caption's area is what the picture leaves ---
    virtual DWORD OnDrawBackground(CDC*, CRect*);
    virtual DWORD OnDrawBorder(CDC*, CRect*);
    virtual void DrawTheIcon(CDC*, BOOL hasTitle, RECT* item, CRect* caption, BOOL isPressed, BOOL isDisabled);
    virtual void DrawTheBitmap(CDC*, BOOL hasTitle, RECT* item, CRect* caption, BOOL isPressed, BOOL isDisabled);
    virtual void DrawTheText(CDC*, LPCSTR title, RECT* item, CRect* caption, BOOL isPressed, BOOL isDisabled);

    BOOL IsHot() const { return m_bMouseOver || m_bPressedState; }
    bool ShowsSecond(BOOL isPressed) const { return !isPressed && (m_bCheckBoxMode || !m_bMouseOver); }
    const MaskedPicture& ShownBitmap(BOOL isPressed) const
    {
        return *m_pictures.bitmaps[m_pictures.bitmaps[1] && ShowsSecond(isPressed)];
    }
    // Where a picture goes; the caption's area loses what it takes.
    CRect PrepareImageRect(BOOL hasTitle, const CRect& item, CRect* caption, BOOL isPressed, CSize picture) const;
    void Repaint(BOOL when = TRUE);

    BOOL m_bEmbossDisabledBitmap = TRUE; // else it is drawn as ever
    BOOL m_bFlatLook = TRUE, m_bFlatBorder = TRUE, m_bFlatFocus = FALSE;
    BOOL m_bMouseOver = FALSE;                                                     // of a flat button
    BOOL m_bPressedState = FALSE, m_bFocusState = FALSE, m_bDisabledState = FALSE; // as it was last drawn
    BOOL m_bDefaultButton = FALSE, m_bCheckBoxMode = FALSE;
    COLORREF m_aColors[kColours];

    void PreSubclassWindow() override;
    BOOL OnSetCursor(CWnd*, UINT hit, UINT message);
    void OnKillFocus(CWnd*);
    void OnMouseMove(UINT keys, CPoint);
    void OnSysColorChange();
    BOOL OnClicked();
    void OnActivate(UINT state, CWnd*, BOOL isMinimized);
    void OnEnable(BOOL);
    void OnCancelMode();
    UINT OnGetDlgCode();
    void OnMove(int, int);
    void OnSize(UINT, int, int);
    HBRUSH CtlColor(CDC*, UINT);
    LRESULT OnSetStyle(WPARAM style, LPARAM redraw);
    LRESULT OnMouseLeave(WPARAM, LPARAM);
    LRESULT OnSetCheck(WPARAM check, LPARAM);
    LRESULT OnGetCheck(WPARAM, LPARAM) { return m_nCheckState; }
    DECLARE_MESSAGE_MAP()

private:
    struct Sound
    {
        std::string file;
        LPCSTR resource = nullptr; // the caller's
        HMODULE module = nullptr;
        DWORD flags = 0; // 0: none
        void Play() const;
    };
    void CancelHover();
    void CreateTip(); // also for a window that was made anew
    void ShowTip();
    void OpenMenu();

    CPoint m_ptImageMargin {3, 3}, m_ptPressShift {1, 1};
    int m_nImageAlign = kLeft;
    int m_nCheckState = 0;
    BOOL m_bTrackAlways = TRUE;
    bool m_hadFocus = false; // when it began to be disabled
    struct Pictures
    {
        std::shared_ptr<const IconPicture> icons[2];
        std::shared_ptr<const MaskedPicture> bitmaps[2];
    } m_pictures;

    BOOL m_bTransparentBack = FALSE;
    ParentBackground m_back;
    bool m_isBackGiven = false; // the parent tells when there is a new one

    HCURSOR m_hBtnCursor = nullptr;
    CToolTipCtrl m_TipCtrl;
    static constexpr UINT_PTR kTool = 1; // the tip's, over all of the button
    DWORD m_dwTipStyle = 0;
    std::optional<CString> m_tipText;
    BOOL m_isTipActive = FALSE;
    HMENU m_hDropMenu = nullptr;
    HWND m_hMenuOwner = nullptr;
    BOOL m_bMenuShown = FALSE;
    struct
    {
        HWND window = nullptr;
        UINT message = 0;
        LPARAM value = 0;
    } m_MenuNotify;
    std::string m_szLink;
    Sound m_aSounds[2]; // the pointer comes, a click
};
