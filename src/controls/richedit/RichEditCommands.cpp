// Formats, the commands that the tool bar gives, and dragging tab stops on the ruler.
#include "controls/richedit/RulerRichEditCtrl.h"

#include "windows/StillThere.h"

#include "afxdlgs.h"

using namespace rich_edit;

// --- formats ---

void CRulerRichEditCtrl::Format(const CRRECCharFormat& format, BOOL all)
{
    m_edit.SendMessage(EM_SETCHARFORMAT, all ? SCF_ALL : SCF_SELECTION, reinterpret_cast<LPARAM>(&format));
    UpdateToolbarButtons();
}

void CRulerRichEditCtrl::Format(const PARAFORMAT& format)
{
    // Tab stops are part of a paragraph's format, so the ruler has to follow as well as the
    // buttons.
    m_edit.SendMessage(EM_SETPARAFORMAT, 0, reinterpret_cast<LPARAM>(&format));
    UpdateToolbarButtons();
    UpdateRuler();
}

void CRulerRichEditCtrl::SetCurrentFontName(const CString& face, BOOL all)
{
    CRRECCharFormat format(CFM_FACE);
    format.SetFace(face);
    Format(format, all);
}

void CRulerRichEditCtrl::SetCurrentFontSize(int points, BOOL all)
{
    CRRECCharFormat format(CFM_SIZE);
    format.yHeight = points * CRRECCharFormat::kTwipsAPoint;
    Format(format, all);
}

void CRulerRichEditCtrl::SetCurrentFontColor(COLORREF colour, BOOL all)
{
    // Under CFE_AUTOCOLOR the control uses the system's text colour and ignores crTextColor; with
    // 0 that effect is cleared and the given colour counts.
    CRRECCharFormat format(CFM_COLOR, colour == CLR_DEFAULT ? CFE_AUTOCOLOR : 0);
    format.crTextColor = colour;
    Format(format, all);
}

void CRulerRichEditCtrl::SetLineSpacing(UINT doublePoints)
{
    constexpr BYTE kExactly = 4;
    if (!m_edit.m_hWnd)
        return;
    PARAFORMAT2 format {};
    format.cbSize = sizeof format;
    format.dwMask = PFM_LINESPACING;
    format.bLineSpacingRule = kExactly;
    // The argument counts steps of two points: 6 gives 6 * 2 * 20 = 240 twips, which is 12 points.
    format.dyLineSpacing = static_cast<LONG>(doublePoints) * 2 * CRRECCharFormat::kTwipsAPoint;
    // The whole text is selected for the format and deselected afterwards. Changing the selection
    // can notify the parent, whose handler may destroy this control, hence a check before each
    // further step.
    const StillThere here(this);
    m_edit.SetSel(0, -1);
    if (here)
        m_edit.SetParaFormat(format);
    if (here)
        m_edit.SetSel(-1, -1);
}

void CRulerRichEditCtrl::SetLink()
{
    // The control reports the mouse on links only with ENM_LINK; the events already asked for
    // stay.
    if (m_edit.m_hWnd)
        m_edit.SetEventMask(m_edit.GetEventMask() | ENM_LINK);
    Toggle(CFM_LINK);
}

void CRulerRichEditCtrl::SetProtected() { Toggle(CFM_PROTECTED); }

void CRulerRichEditCtrl::Toggle(DWORD effect)
{
    CRRECCharFormat now;
    const bool isAll = m_edit.m_hWnd && m_edit.GetSelectionCharFormat(now) & now.dwEffects & effect;
    // Link and protected each have the same bit as mask and as effect, so one value serves for
    // both.
    Format(CRRECCharFormat(effect, isAll ? 0 : effect));
}

void CRulerRichEditCtrl::SetEffect(DWORD mask, DWORD effects)
{
    Format(CRRECCharFormat(mask, effects));
    FocusText();
}

// --- the tool bar shows what the text is ---

namespace {

struct TextFormats // what is the same all over the selection
{
    CRRECCharFormat characters;
    CRRECParaFormat paragraphs {0};

    explicit TextFormats(const CRichEditCtrl& edit)
    {
        edit.GetSelectionCharFormat(characters);
        edit.GetParaFormat(paragraphs);
    }
    bool Has(UINT command) const
    {
        // A bit missing from the mask means that the selection is mixed there, so half bold text
        // counts as not bold.
        const DWORD on = characters.dwEffects & characters.dwMask;
        // 0 is none of the three alignments, so with mixed paragraphs none of these buttons is
        // checked.
        const WORD alignment = paragraphs.dwMask & PFM_ALIGNMENT ? paragraphs.wAlignment : 0;
        switch (command) {
        case kBold: return on & CFE_BOLD;
        case kItalic: return on & CFE_ITALIC;
        case kUnderline: return on & CFE_UNDERLINE;
        case kLeft: return alignment == PFA_LEFT;
        case kCentre: return alignment == PFA_CENTER;
        case kRight: return alignment == PFA_RIGHT;
        case kBullet: return paragraphs.dwMask & PFM_NUMBERING && paragraphs.wNumbering;
        default: return false;
        }
    }
};

}

void CRulerRichEditCtrl::UpdateToolbarButtons()
{
    if (!m_showToolbar || !m_toolbar.m_hWnd)
        return;
    const TextFormats formats(m_edit);
    // SetState replaces the whole state, so without TBSTATE_ENABLED a button would be disabled.
    for (const UINT button : {kBold, kItalic, kUnderline, kLeft, kCentre, kRight, kBullet})
        m_toolbar.SetState(static_cast<int>(button), TBSTATE_ENABLED | (formats.Has(button) ? TBSTATE_CHECKED : 0));
    const CRRECCharFormat& characters = formats.characters;
    if (characters.dwMask & CFM_FACE)
        m_toolbar.SetFontName(characters.szFaceName);
    // Whole points only: 240 twips show as 12, and 210, which are 10.5 points, as 10.
    if (characters.dwMask & CFM_SIZE)
        m_toolbar.SetFontSize(characters.yHeight / CRRECCharFormat::kTwipsAPoint);
    if (characters.dwMask & CFM_COLOR)
        m_toolbar.SetFontColor(characters.crTextColor);
}

bool CRulerRichEditCtrl::IsOn(UINT command) const
{
    // The buttons are kept up to date only while the tool bar is shown; otherwise the text itself
    // is asked.
    return m_showToolbar && m_toolbar.m_hWnd ? m_toolbar.IsButtonChecked(static_cast<int>(command))
                                             : TextFormats(m_edit).Has(command);
}

// --- commands ---

static int Rounded(double value) { return static_cast<int>(value + 0.5); }

void CRulerRichEditCtrl::DoFont()
{
    CRRECCharFormat now;
    const DWORD same = m_edit.GetSelectionCharFormat(now), on = same & now.dwEffects;
    // What differs within the selection stays zero or empty here, so the dialog is given no value
    // for it.
    LOGFONT font {};
    if (same & CFM_FACE)
        lstrcpyn(font.lfFaceName, now.szFaceName, LF_FACESIZE);
    if (same & CFM_SIZE)
        font.lfHeight = -Rounded(double(now.yHeight) * m_pixelsPerInch / 1440);
    if (same & CFM_BOLD)
        font.lfWeight = on & CFE_BOLD ? FW_BOLD : FW_NORMAL;
    font.lfItalic = (on & CFE_ITALIC) != 0;
    font.lfUnderline = (on & CFE_UNDERLINE) != 0;

    // The dialog handles messages while it is open, and one of them may destroy this window.
    const StillThere here(this);
    CFontDialog dialog(&font, CF_SCREENFONTS | CF_EFFECTS);
    const bool chosen = dialog.DoModal() == IDOK;
    if (!here)
        return;
    if (chosen) {
        const DWORD effects = (dialog.IsBold() ? CFE_BOLD : 0) | (dialog.IsItalic() ? CFE_ITALIC : 0)
                              | (dialog.IsUnderline() ? CFE_UNDERLINE : 0);
        CRRECCharFormat format(CFM_SIZE | CFM_FACE | CFM_BOLD | CFM_ITALIC | CFM_UNDERLINE, effects);
        // GetSize is in tenths of a point: 105 becomes 105 * 20 / 10 = 210 twips, or 10.5 points.
        format.yHeight = dialog.GetSize() * CRRECCharFormat::kTwipsAPoint / 10;
        format.SetFace(dialog.GetFaceName());
        Format(format);
    }
    FocusText();
}

void CRulerRichEditCtrl::DoColor()
{
    CRRECCharFormat now;
    const bool isOne = m_edit.GetSelectionCharFormat(now) & CFM_COLOR;
    const StillThere here(this);
    CColorDialog dialog(isOne ? now.crTextColor : 0);
    const bool chosen = dialog.DoModal() == IDOK;
    if (!here)
        return;
    if (chosen)
        SetCurrentFontColor(dialog.GetColor(), FALSE);
    FocusText();
}

void CRulerRichEditCtrl::SwitchEffect(UINT command, DWORD effect) { SetEffect(effect, IsOn(command) ? 0 : effect); }
void CRulerRichEditCtrl::DoBold() { SwitchEffect(kBold, CFE_BOLD); }
void CRulerRichEditCtrl::DoItalic() { SwitchEffect(kItalic, CFE_ITALIC); }
void CRulerRichEditCtrl::DoUnderline() { SwitchEffect(kUnderline, CFE_UNDERLINE); }

void CRulerRichEditCtrl::Align(UINT command, WORD alignment)
{
    // A mixed selection counts as not aligned, so it does go on and gets one alignment throughout.
    if (IsOn(command))
        return;
    CRRECParaFormat format(PFM_ALIGNMENT);
    format.wAlignment = alignment;
    Format(format);
    FocusText();
}

void CRulerRichEditCtrl::DoLeftAlign() { Align(kLeft, PFA_LEFT); }
void CRulerRichEditCtrl::DoCenterAlign() { Align(kCentre, PFA_CENTER); }
void CRulerRichEditCtrl::DoRightAlign() { Align(kRight, PFA_RIGHT); }

void CRulerRichEditCtrl::DoIndent()
{
    CRRECParaFormat now(PFM_STARTINDENT | PFM_TABSTOPS);
    m_edit.GetParaFormat(now);
    const LONG *const end = now.rgxTabs + now.cTabCount, start = now.dxStartIndent;
    // Relies on the stops being in ascending order. With stops at 360, 720 and 1440 an indent of
    // 720 goes to 1440; beyond the last one it stays. The type is spelled out because the array
    // and `end` differ in constness.
    const LONG* const next = std::find_if<const LONG*>(now.rgxTabs, end, [=](LONG tab) { return tab > start; });
    if (next != end)
        SetIndent(*next);
    FocusText();
}

void CRulerRichEditCtrl::DoOutdent()
{
    CRRECParaFormat now(PFM_STARTINDENT | PFM_TABSTOPS);
    m_edit.GetParaFormat(now);
    LONG indent = 0;
    // The last stop left of the indent wins: with stops at 360, 720 and 1440 an indent of 1440
    // goes back to 720, and one of 360 to 0.
    for (int i = 0; i < now.cTabCount; ++i)
        if (now.rgxTabs[i] < now.dxStartIndent)
            indent = now.rgxTabs[i];
    SetIndent(indent);
    FocusText();
}

void CRulerRichEditCtrl::SetIndent(LONG twips)
{
    CRRECParaFormat format(PFM_STARTINDENT | PFM_OFFSET);
    // The offset is that of the later lines from the first: at 720 twips the first line starts at
    // 720 and the others at 1440.
    format.dxStartIndent = format.dxOffset = twips;
    Format(format);
}

void CRulerRichEditCtrl::DoBullet()
{
    CRRECParaFormat format(PFM_NUMBERING);
    format.wNumbering = IsOn(kBullet) ? 0 : PFN_BULLET;
    Format(format);
    FocusText();
}

LRESULT CRulerRichEditCtrl::OnSetCurrentFontName(WPARAM face, LPARAM)
{
    // The name comes as a pointer, so the message must be sent, not posted: the string has to live
    // until it is handled.
    SetCurrentFontName(reinterpret_cast<LPCSTR>(face), FALSE);
    return 0;
}

LRESULT CRulerRichEditCtrl::OnSetCurrentFontSize(WPARAM, LPARAM points)
{
    SetCurrentFontSize(static_cast<int>(points), FALSE);
    return 0;
}

LRESULT CRulerRichEditCtrl::OnSetCurrentFontColor(WPARAM, LPARAM colour)
{
    SetCurrentFontColor(static_cast<COLORREF>(colour), FALSE);
    return 0;
}

// --- tab stops ---

int CRulerRichEditCtrl::ScrollPosition() const { return m_edit.m_hWnd ? m_edit.GetScrollPos(SB_HORZ) : 0; }

void CRulerRichEditCtrl::SetTabStops(const PARAFORMAT& format)
{
    m_tabStops.RemoveAll();
    // Kept in pixels from the start of the unscrolled text: 1440 twips are 96 at 96 pixels an
    // inch. DropTab converts back.
    for (int i = 0; i < format.cTabCount; ++i)
        m_tabStops.Add(Rounded(double(format.rgxTabs[i]) * m_pixelsPerInch / 1440));
    m_ruler.SetTabStops(m_tabStops);
}

// Only what is new is painted.
void CRulerRichEditCtrl::UpdateRuler()
{
    // During a drag the list must not change, since m_movingTab is an index into it.
    if (!m_showRuler || !m_ruler.m_hWnd || m_movingTab >= 0)
        return;
    CRRECParaFormat format(PFM_TABSTOPS);
    m_edit.GetParaFormat(format);
    const int scrolled = ScrollPosition();
    const CDWordArray& now = m_tabStops;
    // A copy, because `now` refers to the very array that SetTabStops refills.
    const std::vector<DWORD> before(now.GetData(), now.GetData() + now.GetSize());
    SetTabStops(format);
    const bool isSame = std::equal(before.begin(), before.end(), now.GetData(), now.GetData() + now.GetSize());
    // The exchange stands first so that the new scroll position is stored even when the stops have
    // changed too.
    if (std::exchange(m_rulerScroll, scrolled) != scrolled || !isSame)
        m_ruler.RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
}

LRESULT CRulerRichEditCtrl::OnTrackRuler(WPARAM what, LPARAM lParam)
{
    const CPoint point = *reinterpret_cast<const POINT*>(lParam);
    // Moves and releases count only after a press that hit a mark; until then m_movingTab is -1.
    if (what == CRRECRuler::Pressed)
        GraspTab(point);
    else if (m_movingTab >= 0 && what == CRRECRuler::Moved)
        MoveTab(point.x - m_grabOffset);
    else if (m_movingTab >= 0 && what == CRRECRuler::LetGo)
        DropTab();
    return 0;
}

// Where two marks lie on each other, the later one.
void CRulerRichEditCtrl::GraspTab(CPoint point)
{
    m_movingTab = -1;
    for (int i = 0; i < m_tabStops.GetSize(); ++i) {
        const int x = TabX(i);
        // The right and bottom edges are outside, so a mark takes hits from x - 2 to x + 2 and
        // from 16 to 19 down.
        if (!CRect(x - 2, 16, x + 3, 20).PtInRect(point))
            continue;
        m_movingTab = i;
        // MoveTab's caller subtracts this, so a mark grasped 2 pixels off its middle does not
        // jump.
        m_grabOffset = point.x - x;
    }
    if (m_movingTab < 0)
        return;
    m_guide = TabX(m_movingTab);
    DrawGuide();
}

void CRulerRichEditCtrl::MoveTab(int x)
{
    constexpr int kApart = 3, kEdge = 5;
    CRect client;
    GetClientRect(client);
    const int last = static_cast<int>(m_tabStops.GetSize()) - 1;
    // Stops keep their order, 3 pixels apart: between neighbours at 100 and 200 the guide stays
    // within 103 and 197.
    const int lowest = m_movingTab > 0 ? TabX(m_movingTab - 1) + kApart : m_margin,
              highest = std::min(client.right - kEdge, m_movingTab < last ? TabX(m_movingTab + 1) - kApart : INT_MAX);
    // Has to come before m_guide changes, as GuideRect finds the old line by it.
    RemoveGuide();
    m_guide = std::min(std::max(x, lowest), highest);
    DrawGuide();
}

void CRulerRichEditCtrl::DropTab()
{
    // Reset before Format, whose call to UpdateRuler does nothing while a tab is being moved.
    const int tab = std::exchange(m_movingTab, -1);
    // Back to unscrolled text: a guide at 150 with a margin of 10 and 40 scrolled gives 180, which
    // is 2700 twips at 96 pixels an inch.
    const int position = m_guide - m_margin + ScrollPosition();
    RemoveGuide();
    CRRECParaFormat format(PFM_TABSTOPS);
    m_edit.GetParaFormat(format);
    // A mark let go where it was keeps its exact twips. The paragraph is read anew and may have
    // fewer stops than when the mark was grasped.
    if (position != static_cast<int>(m_tabStops[tab]) && tab < format.cTabCount) {
        // Reading the format filled the mask with all that the paragraphs share; only the stops
        // are to be written.
        format.dwMask = PFM_TABSTOPS;
        format.rgxTabs[tab] = Rounded(position * 1440. / m_pixelsPerInch);
        Format(format);
    }
    FocusText();
}

// Over the text, which knows nothing of it: what lies there is repainted to remove it.
CRect CRulerRichEditCtrl::GuideRect() const
{
    CRect client;
    GetClientRect(client);
    return {m_guide, ToolbarHeight() + 3, m_guide + 1, client.bottom};
}

void CRulerRichEditCtrl::DrawGuide()
{
    const CRect line = GuideRect();
    CClientDC dc(this);
    const int mode = dc.SetROP2(R2_XORPEN);
    CPen* const before = dc.SelectObject(&m_guidePen);
    dc.MoveTo(line.left, line.top);
    dc.LineTo(line.left, line.bottom);
    // The pen belongs to the control and outlives this context, so it must not stay selected.
    dc.SelectObject(before);
    dc.SetROP2(mode);
}

void CRulerRichEditCtrl::RemoveGuide()
{
    // Repainted at once, so that the guide drawn next is not painted over later; the text is a
    // child window and has to be included.
    RedrawWindow(GuideRect(), nullptr, RDW_INVALIDATE | RDW_UPDATENOW | RDW_ALLCHILDREN);
}
