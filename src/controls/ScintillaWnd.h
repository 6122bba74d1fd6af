// A window for source code: the plain-text editor of "scilexer.dll", which must be loaded first.
//
//     CScintillaWnd::LoadScintillaDll(nullptr);
//     editor.Create("", WS_CHILD | WS_VISIBLE, rect, this, id);
//     editor.Init();
//     editor.LoadFile("strategy.py");
//
// Lines and columns count from 1, positions are bytes. Styles are the editor's numbers: 0 is text, 32 what has no style
// of its own, 33 the line numbers, 34 a pair of braces. Which words have which style follows from the file's extension;
// "texteditor.h" lists them. Folds close and open by a click beside their first line.
#pragma once

#include "ZAMCommon.h"

class AFX_EXT_CLASS CScintillaWnd : public CWnd
{
public:
    CScintillaWnd();
    ~CScintillaWnd() override;
    static HINSTANCE LoadScintillaDll(LPCSTR name); // null: the usual one. Answers null when it cannot be loaded

    // The editor's: 2 whole words, 4 small and capital letters differ, 0x200000 expressions.
    virtual void SetSearchflags(int flags) { m_searchFlags = flags; }
    virtual BOOL Create(LPCSTR title, DWORD style, const RECT& rect, CWnd* parent, UINT id);
    virtual void SetText(LPCSTR); // and the focus to the editor
    virtual CString GetText();
    virtual void GetText(CString& text);

    // Files hold lines that end with CR LF, the editor's with LF. FALSE: nothing has changed, neither the text nor the
    // file. A file with zeros in it is no text.
    virtual BOOL LoadFile(LPCSTR path);
    virtual BOOL SaveFile(LPCSTR path);
    virtual int GetFormatFromExtension(LPCSTR extension); // its syntax by number; 1: plain text

    virtual int GetLinenumberChars();
    virtual int GetLinenumberWidth(); // pixels
    virtual void SetDisplayLinenumbers(BOOL);
    virtual void SetDisplaySelection(BOOL); // the margin for bookmarks
    virtual void SetDisplayFolding(BOOL);
    BOOL GetDisplayLinenumbers() const { return m_showsNumbers; }
    BOOL GetDisplaySelection() const { return m_showsSelection; }
    BOOL GetDisplayFolding() const { return m_showsFolding; }

    virtual void Cut();
    virtual void Copy();
    virtual void Paste();
    virtual void Clear();
    virtual void Undo();
    virtual void Redo();
    virtual BOOL CanUndo();
    virtual BOOL CanRedo();
    virtual BOOL CanPaste();
    virtual void SelectAll();

    // --- where the caret is ---
    virtual long GetCurrentLine();
    virtual long GetCurrentColumn();
    virtual long GetCurrentPosition();
    virtual int GetCurrentStyle();
    virtual int GetCurrentFoldinglevel(); // 0: outside of all folds

    // --- styles ---
    virtual void SetFontname(int style, LPCSTR face);
    virtual void SetFontheight(int style, int points);
    virtual void SetForeground(int style, COLORREF);
    virtual void SetBackground(int style, COLORREF);
    virtual void SetBold(int style, BOOL);
    virtual void SetItalic(int style, BOOL);
    virtual void SetUnderline(int style, BOOL);

    virtual BOOL GetOverstrike();
    virtual void SetOverstrike(BOOL);
    virtual void Init();     // for source code of any kind
    virtual void Init_PY();  // for Python
    virtual void UpdateUI(); // marks the brace before the caret, and the one that belongs to it
    virtual void DoDefaultFolding(int margin, long position);
    virtual void Refresh();

    virtual void AddBookmark(long line);
    virtual void DeleteBookmark(long line);
    virtual BOOL HasBookmark(long line);
    virtual void FindNextBookmark();
    virtual void FindPreviousBookmark();
    virtual void GotoLine(long line);
    virtual void GotoPosition(long position);

    // --- searching: from the caret, and what is found is selected ---
    virtual BOOL SearchForward(char* text);
    virtual BOOL SearchBackward(char* text);
    virtual void ReplaceSearchedText(LPCSTR text);
    virtual void SetLexer(int syntax);
    virtual long GetSelectionStart();
    virtual long GetSelectionEnd();
    virtual CString GetSelectedText();
    virtual int ReplaceAll(LPCSTR find, LPCSTR replace, BOOL selectionOnly); // answers how many; undone at once

    BOOL PreTranslateMessage(MSG*) override;

protected:
    void OnKeyDown(UINT key, UINT repeat, UINT flags) { CWnd::OnKeyDown(key, repeat, flags); }
    void OnLButtonDown(UINT keys, CPoint point) { CWnd::OnLButtonDown(keys, point); }
    DECLARE_MESSAGE_MAP()

private:
    long Send(UINT message, WPARAM wParam = 0, LPARAM lParam = 0) { return SendMessage(message, wParam, lParam); }
    long SendText(UINT message, WPARAM wParam, LPCSTR text)
    {
        return SendMessage(message, wParam, reinterpret_cast<LPARAM>(text));
    }
    BOOL Search(LPCSTR text, long from, long to);
    int ReplaceEach(LPCSTR find, LPCSTR replace, const std::function<long()>& end);
    bool OnKey(UINT key); // false: the framework's

    BOOL m_showsNumbers = FALSE, m_showsSelection = TRUE, m_showsFolding = FALSE;
    int m_searchFlags = 0;
    std::string m_path; // of the file loaded last; empty after a failure
};
