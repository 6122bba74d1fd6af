// What the button carries: pictures, a tip, a menu, a link and sounds. And what a click does with them.
#include "buttons/ButtonST.h"

#include "mmsystem.h"
#include "shellapi.h"
#include "windows/WindowHelpers.h"

// --- pictures ---

static Tone ToneOf(HANDLE second)
{
    // The two numbers are compared as they are and never used as handles. Null means that the
    // value is a real handle or none at all.
    const auto number = reinterpret_cast<LONG_PTR>(second);
    return number == CButtonST::kDarker ? Darker : number == CButtonST::kGrey ? Grey : nullptr;
}

// A resource; or a number that stands for a picture to be made, as it is.
static HANDLE LoadPicture(int id, UINT kind, LPCSTR type, int width = 0, int height = 0)
{
    // Widened with its sign, so that ToneOf finds the same -2 or -3 again. An id of 0 becomes a
    // null handle, that is, no picture.
    const auto number = reinterpret_cast<HANDLE>(LONG_PTR(id));
    if (!id || ToneOf(number))
        return number;
    const LPCSTR name = MAKEINTRESOURCE(id);
    // Loaded without LR_SHARED, so the handle belongs to the button, which destroys it later.
    // Width and height 0 mean the size of the resource.
    return LoadImage(AfxFindResourceHandle(name, type), name, kind, width, height, 0);
}

// The caller may hand in again what the button held until now: that goes on, its clear pixels being black already.
template <class Picture, class... Made>
static std::shared_ptr<const Picture> Take(const std::shared_ptr<const Picture> (&held)[2],
                                           const std::shared_ptr<const Picture>& first, HANDLE handle, Made... made)
{
    // Looks among the former pictures and at the new first one, as two owners of one handle would
    // both delete it. While the first picture itself is being taken, that last place is still
    // empty.
    for (const auto* known : {&held[0], &held[1], &first})
        if (*known && (*known)->Handle() == handle)
            return *known;
    return std::make_shared<const Picture>(made...);
}

DWORD CButtonST::SetIcon(HICON in, HICON out)
{
    // Empties icons and bitmaps alike, which is how one kind drives out the other. The former
    // pictures live on in this copy until the function returns, so Take can still pick them up;
    // the rest are deleted then.
    const Pictures held = std::exchange(m_pictures, {});
    Repaint();
    if (!in)
        return kDone;
    auto& [first, second] = m_pictures.icons;
    first = Take(held.icons, first, in, in);
    // Asked before the handle is used, because kGrey and kDarker arrive in its place. If toning
    // fails, the second picture has an empty size and the test below catches it.
    if (const Tone tone = ToneOf(out))
        second = std::make_shared<const IconPicture>(first->Toned(tone));
    else if (out)
        second = Take(held.icons, first, out, out);
    if (first->Size() != CSize() && (!second || second->Size() != CSize()))
        return kDone;
    // Both pictures go, even if just one was bad, and the handles given are deleted with them.
    m_pictures = {};
    return kUnreadable;
}

DWORD CButtonST::SetIcon(int inId, int inWidth, int inHeight, int outId, int outWidth, int outHeight)
{
    const HANDLE in = LoadPicture(inId, IMAGE_ICON, RT_ICON, inWidth, inHeight),
                 out = LoadPicture(outId, IMAGE_ICON, RT_ICON, outWidth, outHeight);
    const DWORD result = SetIcon(static_cast<HICON>(in), static_cast<HICON>(out));
    // A first picture that fails to load arrives above as null, which clears the button and
    // answers kDone; a missing second one just leaves the first alone. Both cases are therefore
    // told apart here by their ids.
    return (inId && !in) || (outId && !out) ? kUnreadable : result;
}

DWORD CButtonST::SetIcon(int inId, int outId) { return SetIcon(inId, 0, 0, outId, 0, 0); }

DWORD CButtonST::SetBitmaps(HBITMAP in, COLORREF inTransparent, HBITMAP out, COLORREF outTransparent)
{
    const Pictures held = std::exchange(m_pictures, {});
    Repaint();
    if (!in)
        return kDone;
    auto& [first, second] = m_pictures.bitmaps;
    first = Take(held.bitmaps, first, in, in, inTransparent);
    if (const Tone tone = ToneOf(out))
        second = std::make_shared<const MaskedPicture>(*first, tone);
    else if (out)
        second = Take(held.bitmaps, first, out, out, outTransparent);
    // The list holds its own shared pointers, so the picture can still be asked for its size after
    // m_pictures has been emptied.
    for (const auto& picture : {first, second}) {
        if (!picture || picture->HasMask())
            continue;
        m_pictures = {};
        // Without a size the bitmap couldn't be read; with one, only its mask is missing.
        return picture->Size() == CSize() ? kUnreadable : kNoMask;
    }
    return kDone;
}

DWORD CButtonST::SetBitmaps(int inId, COLORREF inTransparent, int outId, COLORREF outTransparent)
{
    const HANDLE in = LoadPicture(inId, IMAGE_BITMAP, RT_BITMAP), out = LoadPicture(outId, IMAGE_BITMAP, RT_BITMAP);
    const DWORD result = SetBitmaps(static_cast<HBITMAP>(in), inTransparent, static_cast<HBITMAP>(out), outTransparent);
    return (inId && !in) || (outId && !out) ? kUnreadable : result;
}

void CButtonST::SizeToContent()
{
    const auto& [icons, bitmaps] = m_pictures;
    if (!icons[0] && !bitmaps[0])
        return;
    const CSize size = icons[0] ? icons[0]->Size() : bitmaps[0]->Size();
    // Without the margin the picture fills the button exactly. It stays at 0 afterwards, also for
    // later pictures.
    m_ptImageMargin = CPoint(0, 0);
    SetWindowPos(nullptr, 0, 0, size.cx, size.cy, SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// --- the tip ---

void CButtonST::CreateTip()
{
    // Create is reached only with a window and without a tip, so repeated calls do no harm, and a
    // failed attempt is made again at the next one.
    if (!m_hWnd || m_TipCtrl.m_hWnd || !m_TipCtrl.Create(this, m_dwTipStyle))
        return;
    // Stays silent until ShowTip has a text for it.
    m_TipCtrl.Activate(FALSE);
    m_TipCtrl.SetMaxTipWidth(400);
    ShowTip();
}

void CButtonST::ShowTip()
{
    if (!m_tipText || !m_TipCtrl.m_hWnd)
        return;
    // The tool is added once for each tip window; later calls only change its text.
    if (!m_TipCtrl.GetToolCount()) {
        CRect client;
        GetClientRect(client);
        m_TipCtrl.AddTool(this, *m_tipText, client, kTool);
    }
    m_TipCtrl.UpdateTipText(*m_tipText, this, kTool);
    m_TipCtrl.Activate(m_isTipActive);
}

void CButtonST::SetTooltipText(LPCSTR text, BOOL activate)
{
    if (!text)
        return;
    // Kept here as well as in the tip, so that a tip window made later gets the same text.
    m_tipText = text;
    m_isTipActive = activate;
    CreateTip();
    // CreateTip shows the text only when it makes a new tip; this call serves one that exists
    // already. Without a window both do nothing, and PreTranslateMessage catches up later.
    ShowTip();
}

void CButtonST::SetTooltipText(int stringId, BOOL activate)
{
    CString text;
    // A string that is missing or empty leaves the former text in place.
    if (text.LoadString(stringId) && !text.IsEmpty())
        SetTooltipText(text, activate);
}

void CButtonST::ActivateTooltip(BOOL on)
{
    m_isTipActive = on;
    ShowTip();
}

DWORD CButtonST::EnableBalloonTooltip()
{
    m_dwTipStyle |= TTS_BALLOON;
    // The style counts only when the tip is created. Text and activation are kept in members and
    // outlive this.
    m_TipCtrl.DestroyWindow(); // it is made anew when it is needed
    return kDone;
}

// --- menu, link and sounds ---

DWORD CButtonST::SetMenu(UINT menuId, HWND owner, BOOL repaint)
{
    ::DestroyMenu(std::exchange(m_hDropMenu, nullptr));
    // With the id 0 it ends here: the menu is gone, and a click goes on to the link, if there is
    // one.
    m_hMenuOwner = nullptr;
    if (menuId) {
        const LPCSTR name = MAKEINTRESOURCE(menuId);
        m_hDropMenu = ::LoadMenu(AfxFindResourceHandle(name, RT_MENU), name);
        m_hMenuOwner = owner;
        if (!m_hDropMenu)
            return kUnreadable;
    }
    Repaint(repaint);
    return kDone;
}

DWORD CButtonST::SetMenuCallback(HWND window, UINT message, LPARAM value)
{
    m_MenuNotify = {window, message, value};
    return kDone;
}

DWORD CButtonST::SetURL(LPCSTR link)
{
    char kept[MAX_PATH] = "";
    // Keeps at most MAX_PATH - 1 characters and cuts off the rest. A null link leaves the string
    // empty, which OnClicked takes for none.
    if (link)
        lstrcpyn(kept, link, MAX_PATH);
    m_szLink = kept;
    return kDone;
}

DWORD CButtonST::SetSound(LPCSTR sound, HMODULE module, BOOL onClick, BOOL async)
{
    Sound& place = m_aSounds[onClick != 0];
    // Clears the flags too, so a null sound switches this place off.
    place = {};
    if (!sound)
        return kDone;
    if (module)
        place.resource = sound;
    else
        place.file = sound;
    place.module = module;
    // SND_NODEFAULT is always in, so the flags of a set sound are never 0, and Play can tell by
    // them whether there is one.
    place.flags = SND_NODEFAULT | SND_NOWAIT | (module ? SND_RESOURCE : SND_FILENAME) | (async ? SND_ASYNC : 0);
    return kDone;
}

void CButtonST::Sound::Play() const
{
    if (flags)
        PlaySound(resource ? resource : file.c_str(), module, flags);
}

// --- a click ---

BOOL CButtonST::OnClicked()
{
    const StillThere here(this);
    SetFocus();
    if (!here) // whoever lost the focus ended it
        return FALSE;
    m_aSounds[1].Play();
    // One action at most for each click: a check box opens no menu, and a button with a menu
    // follows no link.
    if (m_bCheckBoxMode) {
        SetCheck(!m_nCheckState);
    } else if (m_hDropMenu) {
        OpenMenu();
    } else if (!m_szLink.empty()) {
        // With this flag the system shows no error box when the link can't be opened.
        SHELLEXECUTEINFO link {sizeof link, SEE_MASK_FLAG_NO_UI, nullptr, "open", m_szLink.c_str()};
        link.nShow = SW_SHOWMAXIMIZED;
        ShellExecuteEx(&link);
    }
    return FALSE; // the parent hears of it too
}

// While the menu is open the host may do anything, also end the button.
void CButtonST::OpenMenu()
{
    const StillThere here(this);
    CRect place;
    GetWindowRect(place);
    m_bMenuShown = TRUE;
    Repaint();
    // Sent and not posted, so the host can change the pop-up's items before it is shown.
    if (m_MenuNotify.window)
        ::SendMessage(m_MenuNotify.window, m_MenuNotify.message, reinterpret_cast<WPARAM>(::GetSubMenu(m_hDropMenu, 0)),
                      m_MenuNotify.value);
    if (!here)
        return;
    // A local copy also because the command is posted at the end, when the button and its members
    // may be gone.
    const HWND owner = m_hMenuOwner; // it may have another menu by now
    const int command =
        ::TrackPopupMenuEx(::GetSubMenu(m_hDropMenu, 0), TPM_LEFTALIGN | TPM_RIGHTBUTTON | TPM_NONOTIFY | TPM_RETURNCMD,
                           place.left, place.bottom, owner, nullptr);
    if (here) {
        m_bMenuShown = FALSE;
        Repaint();
        GetClientRect(place);
        ForgetPress(m_hWnd, place);
    }
    // 0 means that nothing was chosen. Posting lets the click finish before the owner acts on the
    // command.
    if (command)
        ::PostMessage(owner, WM_COMMAND, LOWORD(command), 0);
}
