/*
 * Drives a Scintilla-style editor window by sending it messages; the text, the marks and the
 * styles live in the editor, while the object keeps the file's path, the search flags and which
 * margins are shown. Lines and columns count from 1 for callers and from 0 in the editor, so the
 * methods convert between them. Create comes first, then Init or Init_PY for the looks. Messages
 * and focus changes can make the owner end the window, so longer sequences ask StillThere before
 * they touch the object again.
 */
#include "controls/ScintillaWnd.h"

#include "text/StringSplit.h"
#include "text/TextFile.h"
#include "windows/StillThere.h"

#include "texteditor.h"

#include <span>

BEGIN_MESSAGE_MAP(CScintillaWnd, CWnd)
    ON_WM_KEYDOWN()
    ON_WM_LBUTTONDOWN()
END_MESSAGE_MAP()

CScintillaWnd::CScintillaWnd() = default;
CScintillaWnd::~CScintillaWnd() = default;

// Null as a name means the usual library. The handle belongs to the caller, as nothing here frees
// it; null comes back if loading fails.
HINSTANCE CScintillaWnd::LoadScintillaDll(LPCSTR name) { return ::LoadLibrary(name ? name : EDITOR_LIBRARY); }

BOOL CScintillaWnd::Create(LPCSTR title, DWORD style, const RECT& rect, CWnd* parent, UINT id)
{
    // The same object may create a second window. A flag left at TRUE from the first would make
    // SetDisplayLinenumbers return early and leave the new editor without numbers.
    m_showsNumbers = m_showsFolding = FALSE; // a new editor begins so
    m_showsSelection = TRUE;
    return CWnd::CreateEx(WS_EX_CLIENTEDGE, EDITOR_CLASS, title, style, rect, parent, id);
}

// --- text ---

void CScintillaWnd::SetText(LPCSTR text)
{
    const StillThere here(this);
    // Null keeps the old text, but the caret still goes to the start and the editor takes the
    // focus.
    if (text)
        SendText(EDITOR_SETTEXT, 0, text);
    if (here)
        GotoPosition(0);
    if (here)
        SetFocus();
}

CString CScintillaWnd::GetText()
{
    // One byte more than the text for the closing zero, and the size sent includes it: 5
    // characters take a buffer of 6.
    std::vector<char> text(Send(EDITOR_LENGTH) + 1);
    SendText(EDITOR_GETTEXT, text.size(), text.data());
    return text.data();
}

void CScintillaWnd::GetText(CString& text) { text = GetText(); }

// --- files ---

struct Syntax
{
    const char* extensions;
    int number;
};
// The search runs from the top and the first row that fits wins, so the order matters: "cpp" gives
// 3 although a later row has it too, and "e" gives 23.
static constexpr Syntax kSyntaxes[] = {
    {"py", 2},
    {"c|cc|cpp|cxx|cs|h|hh|hpp|hxx|sma|dlg|rc|rc2|idl|odl|mak|js|java", 3},
    {"htm|html|shtml|htt|cfm|tpl|hta", 4},
    {"xml|gcl|xsl|svg|xul|xsd|dtd|xslt|axl", 5},
    {"pl|pm|cgi|pod", 6},
    {"sql|spec|body|sps|spb|sf|sp", 7},
    {"vb|bas|frm|cls|ctl|pag|dsr|dob", 8},
    {"properties", 9},
    {"err", 10},
    {"iface|mak", 11},
    {"bat|cmd|nt", 12},
    {"xcode", 13},
    {"tex|sty", 14},
    {"lua", 15},
    {"diff", 16},
    {"conf", 17},
    {"pas|inc|pp", 18},
    {"ave", 19},
    {"ada|ads|adb", 20},
    {"lsp|lisp|scm|smd|ss", 21},
    {"rb", 22},
    {"e", 23},
    {"e", 24},
    {"tcl", 25},
    {"tab|spf", 26},
    {"ant", 27},
    {"vbs|dsm", 28},
    {"php|php3|php4", 69},
    {"bc|cln", 31},
    {"m", 32},
    {"sol", 33},
    {"asm", 34},
    {"cpp", 35},
    {"f|for|f90|f95", 36},
    {"f77", 37},
    {"css", 38},
    {"pov", 39},
    {"lt|lot", 40},
    {"src|em", 41},
};

int CScintillaWnd::GetFormatFromExtension(LPCSTR extension)
{
    // The extension comes without its dot and must equal a whole entry, in any case of letters:
    // "CPP" gives 3, while "cp" fits none and gives plain text.
    constexpr int kPlain = 1;
    for (const Syntax& syntax : kSyntaxes)
        for (const std::string& known : zam_string_split(syntax.extensions, "|"))
            if (!CString(known.c_str()).CompareNoCase(extension))
                return syntax.number;
    return kPlain;
}

// Its lines end with LF. False: it cannot be read, or is no text.
static bool Read(LPCSTR path, std::string& text)
{
    try {
        CStdioFile file;
        if (!file.Open(path, CFile::modeRead | CFile::shareDenyNone | CFile::typeText))
            return false;
        // Text mode turns each CR LF into LF, so the size on disk is an upper bound for what is
        // read.
        text.reserve(file.GetLength());
        char part[1 << 16];
        while (const UINT size = file.Read(part, sizeof part))
            text.append(part, size);
        // The editor is given the text as a zero-terminated string, so a zero inside would cut it
        // short.
        return text.find('\0') == text.npos;
    } catch (CException* failure) {
        // MFC throws its exceptions as pointers, and whoever catches one has to delete it.
        failure->Delete();
        return false;
    }
}

BOOL CScintillaWnd::LoadFile(LPCSTR path)
{
    if (!path || !*path)
        return TRUE;
    const std::string name = path;
    std::string text;
    // Cleared before reading, so a failed load leaves no path behind. An empty argument has
    // returned above and changes nothing.
    m_path.clear();
    if (!Read(path, text))
        return FALSE; // the old text keeps its colours
    const StillThere here(this);
    // "Main.CPP" gives "CPP" and so 3. Without a dot rfind returns npos, and npos + 1 is 0, so the
    // whole path is compared. The lexer is chosen before the text arrives.
    SetLexer(GetFormatFromExtension(name.substr(name.rfind('.') + 1).c_str()));
    SetText(text.c_str());
    // The file has been read, so this counts as success, but the members may be gone and must not
    // be touched.
    if (!here)
        return TRUE;
    m_path = name;
    // Putting the text in counts as a change; the save point makes the freshly loaded text count
    // as unmodified.
    Send(EDITOR_SETSAVEPOINT);
    GotoPosition(0);
    return TRUE;
}

BOOL CScintillaWnd::SaveFile(LPCSTR path)
{
    CString name = path;
    const std::string text = WithReturns(LPCSTR(GetText()));
    // A null or empty path gives FALSE. Neither m_path nor the save point is changed here, so a
    // caller who wants the text to count as saved must see to that.
    return !name.IsEmpty() && CTextFile("", "").WriteText(name, CString(text.data(), static_cast<int>(text.size())));
}

// --- margins ---

int CScintillaWnd::GetLinenumberChars()
{
    const long lines = Send(EDITOR_LINECOUNT);
    // The digits of the last line's number and one more: 120 lines give 4.
    return lines ? 1 + static_cast<int>(std::to_string(lines).size()) : 1;
}

int CScintillaWnd::GetLinenumberWidth()
{
    // With 120 lines and a 9 that is 7 pixels wide this is (4 + 1) * 7 = 35, to which
    // SetDisplayLinenumbers adds 4.
    return (GetLinenumberChars() + 1) * static_cast<int>(SendText(EDITOR_TEXTWIDTH, EDITOR_NUMBERSTYLE, "9"));
}

void CScintillaWnd::SetDisplayLinenumbers(BOOL show)
{
    // Both sides are negated because a BOOL may hold other values than 1 for true. The width is
    // measured only when the numbers are switched on, so it does not follow a text that grows by a
    // digit.
    if (!show == !m_showsNumbers)
        return;
    Send(EDITOR_MARGINWIDTH, 0, show ? GetLinenumberWidth() + 4 : 0);
    m_showsNumbers = show;
}

static constexpr int kMargin = 16;

void CScintillaWnd::SetDisplaySelection(BOOL show)
{
    m_showsSelection = show;
    Send(EDITOR_MARGINWIDTH, 1, show ? kMargin : 0);
}

void CScintillaWnd::SetDisplayFolding(BOOL show)
{
    m_showsFolding = show;
    Send(EDITOR_MARGINWIDTH, 2, show ? kMargin : 0);
}

// --- editing ---

void CScintillaWnd::Cut() { Send(EDITOR_CUT); }
void CScintillaWnd::Copy() { Send(EDITOR_COPY); }
void CScintillaWnd::Paste() { Send(EDITOR_PASTE); }
void CScintillaWnd::Clear() { Send(EDITOR_CLEAR); }
void CScintillaWnd::Undo() { Send(EDITOR_UNDO); }
void CScintillaWnd::Redo() { Send(EDITOR_REDO); }
BOOL CScintillaWnd::CanUndo() { return Send(EDITOR_CANUNDO) != 0; }
BOOL CScintillaWnd::CanRedo() { return Send(EDITOR_CANREDO) != 0; }
BOOL CScintillaWnd::CanPaste() { return Send(EDITOR_CANPASTE) != 0; }
void CScintillaWnd::SelectAll() { Send(EDITOR_SELECTALL); }
BOOL CScintillaWnd::GetOverstrike() { return Send(EDITOR_GETOVERTYPE) != 0; }
void CScintillaWnd::SetOverstrike(BOOL on) { Send(EDITOR_SETOVERTYPE, on); }

// --- places ---

long CScintillaWnd::GetCurrentPosition() { return Send(EDITOR_CURRENTPOSITION); }
long CScintillaWnd::GetCurrentLine() { return Send(EDITOR_LINEFROMPOSITION, GetCurrentPosition()) + 1; }
long CScintillaWnd::GetCurrentColumn() { return Send(EDITOR_COLUMN, GetCurrentPosition()) + 1; }
int CScintillaWnd::GetCurrentStyle() { return static_cast<int>(Send(EDITOR_STYLEAT, GetCurrentPosition())); }
int CScintillaWnd::GetCurrentFoldinglevel()
{
    // The low 12 bits hold the level and the bits above them are flags; levels start at 0x400. So
    // 0x2401, a fold header, gives 1.
    return static_cast<int>(Send(EDITOR_FOLDLEVEL, GetCurrentLine() - 1) & 0xFFF) - 0x400;
}
void CScintillaWnd::GotoLine(long line) { Send(EDITOR_GOTOLINE, line - 1); }
void CScintillaWnd::GotoPosition(long position) { Send(EDITOR_GOTOPOSITION, position); }

// --- looks ---

void CScintillaWnd::SetFontname(int style, LPCSTR face) { SendText(EDITOR_STYLEFACE, style, face); }
void CScintillaWnd::SetFontheight(int style, int points) { Send(EDITOR_STYLESIZE, style, points); }
void CScintillaWnd::SetForeground(int style, COLORREF colour) { Send(EDITOR_STYLEFOREGROUND, style, colour); }
void CScintillaWnd::SetBackground(int style, COLORREF colour) { Send(EDITOR_STYLEBACKGROUND, style, colour); }
void CScintillaWnd::SetBold(int style, BOOL on) { Send(EDITOR_STYLEBOLD, style, on); }
void CScintillaWnd::SetItalic(int style, BOOL on) { Send(EDITOR_STYLEITALIC, style, on); }
void CScintillaWnd::SetUnderline(int style, BOOL on) { Send(EDITOR_STYLEUNDERLINE, style, on); }

namespace {

struct Setting // one message
{
    UINT message;
    WPARAM wParam;
    LPARAM lParam;
};

constexpr COLORREF kGreen = RGB(0, 255, 0);
// Bits 25 to 31, one for each fold mark defined in the tables below. Bit 0, the bookmark, is left
// out and so does not show in the fold margin.
constexpr LPARAM kFoldMarks = 0xFE000000;

// Clearing the styles copies the default style over all others, so it stands first, and Init sends
// this table before the one with the colours.
constexpr Setting kText[] = {{EDITOR_CLEARSTYLES, 0, 0}, {EDITOR_SETSTYLEBITS, 7, 0}, {EDITOR_SETINDENTGUIDES, 1, 0},
                             {EDITOR_SETTABWIDTH, 3, 0}, {EDITOR_SETINDENT, 3, 0},    {EDITOR_SETCARETPERIOD, 400, 0}};
constexpr const char* kOn[] = {
    "fold",       "fold.html",         "fold.html.preprocessor",      "fold.comment",        "fold.at.else",
    "fold.flags", "fold.preprocessor", "styling.within.preprocessor", "asp.default.language"};
constexpr Setting kLooks[] = {
    {EDITOR_SETFOLDFLAGS, 16, 0},
    {EDITOR_MARGINMASK, 2, kFoldMarks},
    {EDITOR_SETEVENTMASK, 3, 0},
    {EDITOR_MARGINSENSITIVE, 2, 1},
    {EDITOR_DEFINEMARK, 31, 7},
    {EDITOR_DEFINEMARK, 30, 8},
    {EDITOR_DEFINEMARK, 29, 5},
    {EDITOR_DEFINEMARK, 28, 5},
    {EDITOR_DEFINEMARK, 25, 5},
    {EDITOR_DEFINEMARK, 26, 5},
    {EDITOR_DEFINEMARK, 27, 5},
    {EDITOR_STYLEFOREGROUND, 0, RGB(0, 0, 0)},
    {EDITOR_STYLEFOREGROUND, 2, RGB(0, 64, 0)},
    {EDITOR_STYLEFOREGROUND, 5, RGB(0, 0, 255)},
    {EDITOR_STYLEFOREGROUND, 6, RGB(200, 20, 0)},
    {EDITOR_STYLEFOREGROUND, 9, RGB(0, 0, 255)},
    {EDITOR_STYLEFOREGROUND, 10, RGB(255, 0, 64)},
    {EDITOR_STYLEFOREGROUND, 11, RGB(0, 0, 0)},
    {EDITOR_STYLEBACKGROUND, EDITOR_BRACESTYLE, kGreen},
    {EDITOR_CONVERTLINEENDS, 2, 0},
    {EDITOR_SETLINEENDS, 2, 0},
    {EDITOR_DEFINEMARK, 0, 0},
    {EDITOR_SETCODEPAGE, 936, 0},
};

constexpr char kPythonWords[] = "and elif global or yield assert else if pass break except import print class exec in "
                                "raise continue finally is return def for lambda try del from not while";
// clang-format off
constexpr Setting kPythonLooks[] = {
    {EDITOR_STYLEBACKGROUND, EDITOR_BRACESTYLE, kGreen},
    {EDITOR_STYLEFOREGROUND, 2, RGB(255, 0, 0)},
    {EDITOR_STYLEFOREGROUND, 5, RGB(0, 0, 255)},
    {EDITOR_STYLEFOREGROUND, 14, RGB(0, 0, 255)},
    {EDITOR_STYLEFOREGROUND, 10, RGB(255, 0, 0)},
    {EDITOR_STYLEFOREGROUND, 9, RGB(0, 0, 128)},
    {EDITOR_STYLEFOREGROUND, 8, RGB(0, 255, 255)},
    {EDITOR_STYLEFOREGROUND, 3, RGB(128, 128, 128)},
    {EDITOR_STYLEFOREGROUND, 4, RGB(128, 128, 128)},
    {EDITOR_STYLEFOREGROUND, 1, RGB(0, 128, 0)},
    {EDITOR_STYLEFOREGROUND, 12, RGB(0, 128, 0)},
    {EDITOR_SHOWCARETLINE, 1, 0},
    {EDITOR_CARETLINECOLOUR, RGB(255, 255, 176), 0},
    {EDITOR_SETTABWIDTH, 4, 0},
};
// clang-format on
constexpr Setting kPythonFolds[] = {
    {EDITOR_MARGINTYPE, 2, 0},
    {EDITOR_MARGINMASK, 2, kFoldMarks},
    {EDITOR_MARGINWIDTH, 2, 11},
    {EDITOR_MARGINSENSITIVE, 2, 1},
    {EDITOR_DEFINEMARK, 30, 8},
    {EDITOR_DEFINEMARK, 31, 7},
    {EDITOR_DEFINEMARK, 25, 8},
    {EDITOR_DEFINEMARK, 26, 7},
    {EDITOR_DEFINEMARK, 27, 17},
    {EDITOR_DEFINEMARK, 29, 9},
    {EDITOR_DEFINEMARK, 28, 16},
    {EDITOR_MARKBACKGROUND, 29, RGB(160, 160, 160)},
    {EDITOR_MARKBACKGROUND, 27, RGB(160, 160, 160)},
    {EDITOR_MARKBACKGROUND, 28, RGB(160, 160, 160)},
    {EDITOR_SETFOLDFLAGS, 20, 0},
    {EDITOR_SETCODEPAGE, 936, 0},
};

void Apply(CWnd& editor, std::span<const Setting> settings)
{
    // The messages go out in table order, so of two settings for the same thing the later one
    // holds.
    for (const Setting& s : settings)
        editor.SendMessage(s.message, s.wParam, s.lParam);
}

void SwitchOn(CWnd& editor, const char* property)
{
    editor.SendMessage(EDITOR_SETPROPERTY, reinterpret_cast<WPARAM>(property), reinterpret_cast<LPARAM>("1"));
}

}

void CScintillaWnd::Init()
{
    Apply(*this, kText);
    for (const char* property : kOn)
        SwitchOn(*this, property);
    Apply(*this, kLooks);
    SetDisplayLinenumbers(TRUE);
    SetDisplayFolding(TRUE);
    SetDisplaySelection(TRUE);
}

void CScintillaWnd::Init_PY()
{
    constexpr int kPython = 2;
    SetDisplayLinenumbers(TRUE);
    SetDisplayFolding(TRUE);
    // Keywords go to the lexer in use, so it is chosen before they are sent. No styles are cleared
    // here: those not named in kPythonLooks keep what they had.
    SetLexer(kPython);
    SendText(EDITOR_SETKEYWORDS, 0, kPythonWords);
    Apply(*this, kPythonLooks);
    SwitchOn(*this, "fold");
    // This comes after SetDisplayFolding on purpose or not, the last width wins: the fold margin
    // goes from 16 to 11 pixels.
    Apply(*this, kPythonFolds);
}

void CScintillaWnd::SetLexer(int syntax) { Send(EDITOR_SETLEXER, syntax); }
// From 0 to -1 means the whole text.
void CScintillaWnd::Refresh() { Send(EDITOR_COLOURISE, 0, -1); }

void CScintillaWnd::UpdateUI()
{
    // The brace looked at is the one before the caret: with the caret at 5 it is position 4. A
    // result below zero means no partner, and the pair of -1 then takes away an earlier highlight.
    const long brace = GetCurrentPosition() - 1, other = Send(EDITOR_BRACEMATCH, brace);
    if (other >= 0)
        Send(EDITOR_BRACEHIGHLIGHT, brace, other);
    else
        Send(EDITOR_BRACEHIGHLIGHT, static_cast<WPARAM>(-1), -1);
}

void CScintillaWnd::DoDefaultFolding(int margin, long position)
{
    constexpr int kFolds = 2;
    // Margin 2 is the one SetDisplayFolding shows; clicks in the others do nothing here. The line
    // found from the position already counts from 0, as the editor wants it.
    if (margin == kFolds)
        Send(EDITOR_TOGGLEFOLD, Send(EDITOR_LINEFROMPOSITION, position));
}

// --- bookmarks ---

void CScintillaWnd::AddBookmark(long line) { Send(EDITOR_ADDMARK, line - 1); }
// The editor returns a bit for each mark on the line; bookmarks are mark 0, hence bit 0. Fold
// marks do not count.
BOOL CScintillaWnd::HasBookmark(long line) { return Send(EDITOR_GETMARKS, line - 1) & 1; }
void CScintillaWnd::DeleteBookmark(long line)
{
    if (HasBookmark(line))
        Send(EDITOR_DELETEMARK, line - 1);
}

void CScintillaWnd::FindNextBookmark()
{
    if (const long line = Send(EDITOR_NEXTMARK, GetCurrentLine(), 1); line >= 0)
        Send(EDITOR_GOTOLINE, line);
}

void CScintillaWnd::FindPreviousBookmark()
{
    if (const long line = Send(EDITOR_PREVIOUSMARK, GetCurrentLine() - 2, 1); line >= 0)
        Send(EDITOR_GOTOLINE, line);
}

// --- searching ---

long CScintillaWnd::GetSelectionStart() { return Send(EDITOR_SELECTIONSTART); }
long CScintillaWnd::GetSelectionEnd() { return Send(EDITOR_SELECTIONEND); }

CString CScintillaWnd::GetSelectedText()
{
    // A selection from 3 to 7 has 4 characters; size is 5 with the closing zero, and the buffer
    // has a byte to spare. An empty selection gives size 1 and an empty text.
    const long size = GetSelectionEnd() - GetSelectionStart() + 1;
    if (size <= 0)
        return {};
    std::vector<char> text(size + 1);
    SendText(EDITOR_GETSELECTEDTEXT, 0, text.data());
    return text.data();
}

BOOL CScintillaWnd::Search(LPCSTR text, long from, long to)
{
    if (!text)
        return FALSE;
    // The editor fills in the last two fields with the bounds of what it finds. If from lies
    // behind to, it searches backwards.
    EditorSearch search {static_cast<LONG>(from), static_cast<LONG>(to), text, 0, 0};
    const long found = Send(EDITOR_FINDTEXT, m_searchFlags, reinterpret_cast<LPARAM>(&search));
    if (found < 0)
        return FALSE;
    const StillThere here(this);
    SetFocus();
    // Moving the caret drops any selection, so the found text is selected after it.
    if (here)
        GotoPosition(found);
    if (here)
        Send(EDITOR_SETSELECTION, search.foundFrom, search.foundTo);
    return TRUE;
}

BOOL CScintillaWnd::SearchForward(char* text) { return Search(text, GetCurrentPosition() + 1, Send(EDITOR_LENGTH)); }
// Starting before the selection keeps the last find from being found again; the end at 0 makes the
// search run backwards.
BOOL CScintillaWnd::SearchBackward(char* text) { return Search(text, GetSelectionStart() - 1, 0); }

void CScintillaWnd::ReplaceSearchedText(LPCSTR text)
{
    if (!text)
        return;
    // What gets replaced is the current selection, so a successful search should come first. For
    // an expression the editor fills groups into the new text.
    Send(EDITOR_TARGETFROMSELECTION);
    const bool isExpression = m_searchFlags & EDITOR_EXPRESSION;
    SendText(isExpression ? EDITOR_REPLACETARGETEXPRESSION : EDITOR_REPLACETARGET, strlen(text), text);
}

int CScintillaWnd::ReplaceAll(LPCSTR find, LPCSTR replace, BOOL selectionOnly)
{
    if (!find || !*find || !replace)
        return 0;
    // Asked anew at each call, because every replacement may move the end of the text or the
    // selection.
    const auto end = [&] { return selectionOnly ? GetSelectionEnd() : Send(EDITOR_TEXTLENGTH); };
    Send(EDITOR_SETSEARCHFLAGS, m_searchFlags);
    Send(EDITOR_SETTARGETSTART, selectionOnly ? GetSelectionStart() : 0);
    Send(EDITOR_SETTARGETEND, end());
    const EditorReplacement wanted {find, replace};
    // Zero means that nothing fits or that the message is unknown. ReplaceEach then goes on with
    // the flags and target set above, and finds nothing in the first case.
    if (const long count = Send(EDITOR_REPLACEALL, 0, reinterpret_cast<LPARAM>(&wanted)))
        return static_cast<int>(count);
    return ReplaceEach(find, replace, end);
}

// For another editor than ours, which does not know how to replace all at once.
int CScintillaWnd::ReplaceEach(LPCSTR find, LPCSTR replace, const std::function<long()>& end)
{
    const bool isExpression = m_searchFlags & EDITOR_EXPRESSION;
    const auto search = [&] { return SendText(EDITOR_SEARCHINTARGET, strlen(find), find); };
    int count = 0;
    long before = end();
    // The second condition ends the loop when an expression fits the empty place at the very end.
    for (long at = search(); at >= 0 && at < before; at = search()) {
        const long length = SendText(isExpression ? EDITOR_REPLACETARGETEXPRESSION : EDITOR_REPLACETARGET,
                                     strlen(replace), replace),
                   now = end();
        // If the text grew by the full length of the replacement, nothing was removed. Replacing
        // x* by "-" in "ab" grows it from 2 to 3 with length 1, so the next search starts at 0 + 1
        // + 1 = 2, behind the "a"; without the extra step it would fit before the "a" again and
        // again.
        const bool foundNothing =
            isExpression && now - before == length; // an expression that also fits between two letters
        // The search goes on behind the new text, so replacing "a" by "aa" comes to an end.
        Send(EDITOR_SETTARGETSTART, at + length + foundNothing);
        Send(EDITOR_SETTARGETEND, now);
        before = now;
        ++count;
    }
    return count;
}

// --- keys ---

BOOL CScintillaWnd::PreTranslateMessage(MSG* message)
{
    // A key that is taken is neither translated nor dispatched, so no WM_CHAR follows and a minus
    // is not entered twice.
    const bool taken = message->message == WM_KEYDOWN && OnKey(static_cast<UINT>(message->wParam));
    return taken || CWnd::PreTranslateMessage(message);
}

bool CScintillaWnd::OnKey(UINT key)
{
    constexpr UINT kMinus = 0xBD;
    const bool control = GetKeyState(VK_CONTROL) < 0, shift = GetKeyState(VK_SHIFT) < 0;
    if (key == VK_BACK) {
        Send(EDITOR_DELETEBACK);
        return true;
    }
    if (key == kMinus || key == VK_SUBTRACT) {
        // Both minus keys come here, so with Shift the one on the number pad gives an underscore
        // too.
        SendText(EDITOR_ADDTEXT, 1, shift ? "_" : "-");
        return true;
    }
    // strchr also finds the closing zero of its string, so a key of 0 has to be ruled out
    // separately.
    if (!control || !strchr("VXYZ", static_cast<int>(key)) || !key)
        return false;
    if (key == 'X')
        Cut();
    else if (key == 'V' && CanPaste())
        Paste();
    else if (key == 'Y' && CanRedo())
        Redo();
    else if (key == 'Z' && CanUndo())
        Undo();
    // The key is used up even if there was nothing to paste, undo or redo.
    return true;
}
