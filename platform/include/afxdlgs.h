// The system's ready-made dialogs as classes.
#pragma once

#include "afxwin.h"
#include "commdlg.h"

class CCommonDialog : public CDialog
{
    DECLARE_DYNAMIC(CCommonDialog)
public:
    explicit CCommonDialog(CWnd* parent) { m_pParentWnd = parent; }

protected:
    HWND Owner() const;                 // the given one, else the application's main window
    void OnOK() override { Default(); } // the system's own window decides
    void OnCancel() override { Default(); }
};

class CFileDialog : public CCommonDialog
{
    DECLARE_DYNAMIC(CFileDialog)
public:
    // filter: "Texts (*.txt)|*.txt|All (*.*)|*.*||"
    explicit CFileDialog(BOOL open, LPCSTR extension = nullptr, LPCSTR name = nullptr,
                         DWORD flags = OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT, LPCSTR filter = nullptr,
                         CWnd* parent = nullptr);
    INT_PTR DoModal() override;
    CString GetPathName() const { return m_szFileName; }
    CString GetFileName() const;  // without the folder
    CString GetFileTitle() const; // and without the extension
    CString GetFileExt() const;

    OPENFILENAME m_ofn {};

protected:
    BOOL m_bOpenFileDialog;
    std::string m_filter; // as the record wants it
    CString m_strExtension;
    char m_szFileName[MAX_PATH] = "";
};

class CColorDialog : public CCommonDialog
{
    DECLARE_DYNAMIC(CColorDialog)
public:
    explicit CColorDialog(COLORREF initial = 0, DWORD flags = 0, CWnd* parent = nullptr);
    INT_PTR DoModal() override;
    COLORREF GetColor() const { return m_cc.rgbResult; }
    static COLORREF* GetSavedCustomColors(); // 16, for all dialogs

    CHOOSECOLOR m_cc {};
};

class CFontDialog : public CCommonDialog
{
    DECLARE_DYNAMIC(CFontDialog)
public:
    explicit CFontDialog(LPLOGFONT initial = nullptr, DWORD flags = CF_EFFECTS | CF_SCREENFONTS, CDC* printer = nullptr,
                         CWnd* parent = nullptr);
    INT_PTR DoModal() override;
    void GetCurrentFont(LPLOGFONT font) const { *font = m_lf; }
    CString GetFaceName() const { return m_lf.lfFaceName; }
    int GetSize() const { return m_cf.iPointSize; } // in tenths of a point
    COLORREF GetColor() const { return m_cf.rgbColors; }
    int GetWeight() const { return m_lf.lfWeight; }
    BOOL IsStrikeOut() const { return m_lf.lfStrikeOut != 0; }
    BOOL IsUnderline() const { return m_lf.lfUnderline != 0; }
    BOOL IsBold() const { return m_lf.lfWeight >= FW_BOLD; }
    BOOL IsItalic() const { return m_lf.lfItalic != 0; }

    CHOOSEFONT m_cf {};
    LOGFONT m_lf {};
};

class CPrintDialog : public CCommonDialog
{
    DECLARE_DYNAMIC(CPrintDialog)
public:
    explicit CPrintDialog(BOOL setupOnly, // the printer has nothing to set up, so it makes no difference
                          DWORD flags = PD_ALLPAGES | PD_USEDEVMODECOPIES | PD_NOPAGENUMS | PD_HIDEPRINTTOFILE
                                        | PD_NOSELECTION,
                          CWnd* parent = nullptr);
    INT_PTR DoModal() override;
    HDC GetPrinterDC() const { return m_pd.hDC; } // the caller's to delete
    BOOL PrintAll() const { return !PrintRange() && !PrintSelection(); }
    BOOL PrintRange() const { return (m_pd.Flags & PD_PAGENUMS) != 0; }
    BOOL PrintSelection() const { return (m_pd.Flags & PD_SELECTION) != 0; }
    int GetFromPage() const { return PrintRange() ? m_pd.nFromPage : -1; }
    int GetToPage() const { return PrintRange() ? m_pd.nToPage : -1; }
    int GetCopies() const { return m_pd.nCopies; }

    PRINTDLG m_pd {};
};

// Stays open beside its owner, which hears of each button by the registered message FINDMSGSTRING. Made with
// new; it deletes itself when its window goes.
class CFindReplaceDialog : public CCommonDialog
{
    DECLARE_DYNAMIC(CFindReplaceDialog)
public:
    CFindReplaceDialog() : CCommonDialog(nullptr) {}
    using CDialog::Create;
    BOOL Create(BOOL findOnly, LPCSTR find, LPCSTR replace = nullptr, DWORD flags = FR_DOWN, CWnd* parent = nullptr);
    static CFindReplaceDialog* GetNotifier(LPARAM lParam); // whose message it is

    CString GetFindString() const { return m_szFindWhat; }
    CString GetReplaceString() const { return m_szReplaceWith; }
    BOOL SearchDown() const { return (m_fr.Flags & FR_DOWN) != 0; }
    BOOL MatchCase() const { return (m_fr.Flags & FR_MATCHCASE) != 0; }
    BOOL MatchWholeWord() const { return (m_fr.Flags & FR_WHOLEWORD) != 0; }
    BOOL FindNext() const { return (m_fr.Flags & FR_FINDNEXT) != 0; }
    BOOL ReplaceCurrent() const { return (m_fr.Flags & FR_REPLACE) != 0; }
    BOOL ReplaceAll() const { return (m_fr.Flags & FR_REPLACEALL) != 0; }
    BOOL IsTerminating() const { return (m_fr.Flags & FR_DIALOGTERM) != 0; }

    FINDREPLACE m_fr {};

protected:
    void PostNcDestroy() override { delete this; }
    char m_szFindWhat[128] = "", m_szReplaceWith[128] = "";
};
