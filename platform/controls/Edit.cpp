/*
 * Answers an edit field's window messages and carries out the changes of text and selection that
 * they ask for. New text passes InCase and Fitting on its way into ReplaceSelection; that method,
 * Erase and Undo change m_text and end in Changed, which lays out, scrolls and notifies. m_anchor
 * and m_caret are byte offsets into m_text, so they must be set before Changed runs, because
 * scrolling reads them. When style, font, mask or margins change, Arrange comes before PlaceCaret,
 * which takes its x and line from the new layout.
 */
#include "controls/Edit.h"

#include "controls/ClipboardText.h"

namespace controls {

static const ATOM g_class = Control::RegisterAs<Edit>("Edit", CS_DBLCLKS);

constexpr int kNoLimit = 0x7FFFFFFE;

LRESULT Edit::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    return AnswerBy<Edit>({&Edit::OnText, &Edit::OnInput, &Edit::OnSelection, &Edit::OnLines, &Edit::OnSetting,
                           &Edit::OnWindow, &Edit::OnField},
                          message, wParam, lParam);
}

Edit::Answer Edit::OnWindow(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_CREATE: {
        const auto& creation = *reinterpret_cast<const CREATESTRUCT*>(lParam);
        // The style gives the mask only here; later EM_SETPASSWORDCHAR alone changes it. It must
        // be set before Arrange, which passes it to the layout.
        m_mask = Has(ES_PASSWORD) ? '*' : 0;
        // Assigned directly rather than by SetText, so creation sends no EN_UPDATE or EN_CHANGE.
        m_text.Assign(creation.lpszName ? InCase(creation.lpszName) : std::string());
        Arrange();
        return 0;
    }
    case WM_SIZE:
    case WM_STYLECHANGED:
        Arrange();
        PlaceCaret();
        Repaint(); // text that is not at the left has moved
        return 0;
    case WM_SETFONT:
        StandardControl::Handle(message, wParam, lParam);
        Arrange();
        // The caret was made with the old line height, and a caret cannot be resized, so a new one
        // is created.
        if (HasFocus())
            SetFocused(true);
        return 0;
    case WM_ERASEBKGND: {
        const HDC dc = reinterpret_cast<HDC>(wParam);
        const RECT client = Client();
        FillRect(dc, &client, EditColours(dc));
        return TRUE;
    }
    case WM_SETCURSOR:
        if (LOWORD(lParam) != HTCLIENT)
            return {};
        SetCursor(LoadCursor(nullptr, IDC_IBEAM));
        return TRUE;
    default: return {};
    }
}

Edit::Answer Edit::OnText(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_SETTEXT: SetText(reinterpret_cast<const char*>(lParam)); return TRUE;
    case WM_GETTEXT: return CopyText(static_cast<int>(wParam), reinterpret_cast<char*>(lParam));
    case WM_GETTEXTLENGTH: return m_text.Length();
    case EM_REPLACESEL:
        if (lParam)
            ReplaceSelection(reinterpret_cast<const char*>(lParam), By::Program);
        // A zero wParam means that the replacement cannot be undone.
        if (!wParam)
            m_text.ForgetChange();
        return 0;
    case WM_CLEAR:
        if (!IsReadOnly())
            Erase(Selection());
        return 0;
    case WM_COPY: Copy(); return 0;
    case WM_CUT:
        Copy();
        // Copy puts nothing on the clipboard from a masked field, so erasing here would lose the
        // text. WM_CLEAR checks for read-only itself, which makes cutting in a read-only field a
        // plain copy.
        if (!m_mask)
            SendMessage(m_window, WM_CLEAR, 0, 0);
        return 0;
    case WM_PASTE: Paste(); return 0;
    case EM_CANUNDO: return m_text.CanUndo() && !IsReadOnly();
    case EM_UNDO:
    case WM_UNDO:
        if (!m_text.CanUndo() || IsReadOnly())
            return FALSE;
        Undo();
        return TRUE;
    case EM_EMPTYUNDOBUFFER: m_text.ForgetChange(); return 0;
    default: return {};
    }
}

Edit::Answer Edit::OnSelection(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case EM_SETSEL: {
        const int start = static_cast<int>(wParam), end = static_cast<int>(lParam);
        // A negative start drops the selection at the caret; a negative end reaches to the end of
        // the text, so 0 and -1 select everything.
        if (start < 0)
            Select(m_caret, m_caret);
        else
            Select(start, end < 0 ? m_text.Length() : end);
        return TRUE;
    }
    default: return {};
    }
}

Edit::Answer Edit::OnSetting(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    // Zero lifts the limit. The minimum is taken before the cast, so a huge wParam cannot turn
    // into a negative int.
    case EM_SETLIMITTEXT: m_limit = wParam ? static_cast<int>(std::min<WPARAM>(wParam, kNoLimit)) : kNoLimit; return 0;
    case EM_GETLIMITTEXT: return m_limit;
    case EM_SETPASSWORDCHAR:
        m_mask = static_cast<char>(wParam);
        Arrange();
        PlaceCaret();
        Repaint();
        return 0;
    case EM_GETPASSWORDCHAR: return static_cast<BYTE>(m_mask);
    case EM_SETMARGINS:
        if (wParam & EC_LEFTMARGIN)
            m_leftMargin = LOWORD(lParam);
        if (wParam & EC_RIGHTMARGIN)
            m_rightMargin = HIWORD(lParam);
        Arrange();
        PlaceCaret();
        Repaint();
        return 0;
    case EM_GETMARGINS: return MAKELRESULT(m_leftMargin, m_rightMargin);
    default: return {};
    }
}

// The length limit is not applied here. The offsets go back to zero before any layout or
// scrolling, since they belonged to the old text.
void Edit::SetText(const char* text)
{
    m_text.Assign(text ? InCase(text) : std::string());
    m_anchor = m_caret = m_topLine = m_scrolled = 0;
    m_modified = false;
    if (!IsMultiline()) {
        Changed();
        return;
    }
    // Many lines set by program are no news to the one who set them.
    Arrange();
    PlaceCaret();
    Repaint();
}

int Edit::CopyText(int size, char* to) const
{
    if (size <= 0)
        return 0;
    // One byte of size is kept for the final zero: with size 5, "abcdef" gives "abcd" and returns
    // 4. Boundary keeps the cut out of the middle of a double-byte character.
    const int length = m_text.Boundary(std::min(size - 1, m_text.Length()));
    memcpy(to, m_text.String().data(), length);
    to[length] = 0;
    return length;
}

void Edit::SetFocused(bool focused)
{
    m_typed.Forget();
    if (focused) {
        CreateCaret(m_window, nullptr, GetSystemMetrics(SM_CXBORDER), m_layout.LineHeight());
        PlaceCaret();
        ShowCaret(m_window);
    } else {
        DestroyCaret();
    }
    // PaintLine may show the selection only while the field has the focus, so a change of focus
    // changes the picture.
    if (!Selection().IsEmpty())
        Repaint();
}

std::string Edit::InCase(std::string text) const
{
    if (Has(ES_UPPERCASE))
        CharUpper(text.data());
    else if (Has(ES_LOWERCASE))
        CharLower(text.data());
    return text;
}

// Tries the replacement on a copy of the text with a layout of its own, so nothing visible
// changes.
bool Edit::HasRoomFor(const std::string& text) const
{
    const EditManner manner = Manner();
    if (manner.width <= 0 || Has(IsMultiline() ? ES_AUTOVSCROLL : ES_AUTOHSCROLL))
        return true;
    EditText trial = m_text;
    trial.Replace(Selection(), text);
    EditLayout layout;
    layout.Arrange(trial, manner);
    // The present number of lines also counts as room, so an overfull field can still be edited:
    // with 3 lines visible and 5 laid out, a result of 5 passes and 6 does not.
    if (IsMultiline())
        return layout.Lines() <= std::max(VisibleLines(), m_layout.Lines());
    return layout.X(trial.Length()) <= std::max(manner.width, m_layout.X(m_text.Length()));
}

std::string Edit::Fitting(std::string text, By by)
{
    EditText rest;
    rest.Assign(text);
    // Selected bytes are about to go, so they count as free: limit 10, length 9 and 3 selected
    // leave room for 4. The inner maximum covers text that is already over the limit.
    int length = std::min(rest.Length(), std::max(0, m_limit - m_text.Length() + Selection().Length()));
    length = rest.Boundary(length);
    if (by == By::Person && !HasRoomFor(text.substr(0, length))) {
        int fits = 0; // the longest beginning, found by halves
        // fits is taken to fit and length is known not to. With 8 single bytes of which 5 fit, the
        // tries are 4, 6 and 5. middle is at least one character beyond fits, so each round
        // narrows the gap.
        while (rest.Next(fits) < length) {
            const int middle = std::max(rest.Next(fits), rest.Boundary((fits + length) / 2, fits));
            (HasRoomFor(text.substr(0, middle)) ? fits : length) = middle;
        }
        length = fits;
    }
    text.resize(length);
    return text;
}

// Does not check for read-only, so EM_REPLACESEL works there too; typing and pasting check before
// they call.
void Edit::ReplaceSelection(std::string text, By by)
{
    const size_t wanted = text.size();
    text = Fitting(InCase(std::move(text)), by);
    if (text.size() < wanted) {
        if (!Command(EN_MAXTEXT))
            return;
        if (by == By::Person)
            MessageBeep(0);
        // When nothing fits, the selection stays. Text that was empty from the start does not come
        // this way and erases the selection.
        if (text.empty())
            return;
    }
    const TextRange selection = Selection();
    m_text.Replace(selection, text);
    m_anchor = m_caret = selection.start + static_cast<int>(text.size());
    m_modified = true;
    Changed();
}

// Callers check for read-only. The caret lands where the erased range began.
void Edit::Erase(TextRange range)
{
    if (range.IsEmpty())
        return;
    m_text.Replace(range, {});
    m_anchor = m_caret = range.start;
    m_modified = true;
    Changed();
}

void Edit::Undo()
{
    const TextRange back = m_text.Undo();
    m_anchor = back.start;
    m_caret = back.end;
    m_modified = true;
    Changed();
}

// The layout must be new before the caret's line can be found. UpdateWindow paints at once, so
// whoever handles EN_CHANGE already sees the new text. A false result from EN_UPDATE ends the work
// there.
void Edit::Changed()
{
    m_column = -1;
    m_isAtLineEnd = false;
    Arrange();
    ScrollCaretIntoView();
    if (!Command(EN_UPDATE))
        return;
    Repaint();
    UpdateWindow(m_window);
    Command(EN_CHANGE);
}

void Edit::Copy() const
{
    const std::string text = m_text.Part(Selection());
    if (!text.empty() && !m_mask)
        PutOnClipboard(m_window, {{CF_TEXT, text}});
}

void Edit::Paste()
{
    if (IsReadOnly() || !OpenClipboard(m_window))
        return;
    std::string text = TextOnClipboard(CF_TEXT);
    // Closed before the text goes in, because the notifications that follow may lead to code that
    // wants the clipboard.
    CloseClipboard();

    // A single line takes only what comes before the first break: "ab\r\ncd" becomes "ab". Without
    // a break the search gives npos and the size wins.
    if (!IsMultiline())
        text.resize(std::min(text.size(), text.find_first_of("\r\n")));
    m_text.EndRun();
    if (!text.empty())
        ReplaceSelection(std::move(text), By::Person);
    m_text.EndRun();
}

bool Edit::Select(int anchor, int caret)
{
    const TextRange before = Selection();
    m_anchor = m_text.Boundary(anchor);
    m_caret = m_text.Boundary(caret);
    m_isAtLineEnd = false;
    m_text.EndRun();
    // Two empty selections look alike wherever they are, so a bare caret move needs no repaint.
    if (Selection() != before && !(Selection().IsEmpty() && before.IsEmpty()))
        Repaint();
    PlaceCaret();
    return true;
}
}
