#include "afxdlgs.h"

#include "afxext.h"

#include <algorithm>

IMPLEMENT_DYNAMIC(CCommonDialog, CDialog)
IMPLEMENT_DYNAMIC(CFileDialog, CCommonDialog)
IMPLEMENT_DYNAMIC(CColorDialog, CCommonDialog)
IMPLEMENT_DYNAMIC(CFontDialog, CCommonDialog)
IMPLEMENT_DYNAMIC(CPrintDialog, CCommonDialog)
IMPLEMENT_DYNAMIC(CFindReplaceDialog, CCommonDialog)

HWND CCommonDialog::Owner() const
{
    const CWnd* owner = m_pParentWnd ? m_pParentWnd : AfxGetMainWnd();
    return owner && owner->m_hWnd ? ::GetAncestor(owner->m_hWnd, GA_ROOT) : nullptr;
}

// --- files ---

CFileDialog::CFileDialog(BOOL open, LPCSTR extension, LPCSTR name, DWORD flags, LPCSTR filter, CWnd* parent)
    : CCommonDialog(parent), m_bOpenFileDialog(open), m_filter(filter ? filter : ""), m_strExtension(extension)
{
    if (name)
        lstrcpyn(m_szFileName, name, sizeof m_szFileName);
    std::replace(m_filter.begin(), m_filter.end(), '|', '\0');
    m_filter += '\0';
    m_ofn.lStructSize = sizeof m_ofn;
    m_ofn.Flags = flags;
    m_ofn.lpstrFilter = filter && *filter ? m_filter.c_str() : nullptr;
    m_ofn.nFilterIndex = 1;
    m_ofn.lpstrFile = m_szFileName;
    m_ofn.nMaxFile = sizeof m_szFileName;
    m_ofn.lpstrDefExt = m_strExtension.IsEmpty() ? nullptr : static_cast<LPCSTR>(m_strExtension);
}

INT_PTR CFileDialog::DoModal()
{
    m_ofn.hwndOwner = Owner();
    return (m_bOpenFileDialog ? ::GetOpenFileName(&m_ofn) : ::GetSaveFileName(&m_ofn)) ? IDOK : IDCANCEL;
}

CString CFileDialog::GetFileName() const
{
    const CString path = GetPathName();
    const int folder = std::max(path.ReverseFind('\\'), path.ReverseFind('/'));
    return path.Mid(folder + 1);
}

CString CFileDialog::GetFileTitle() const
{
    const CString name = GetFileName();
    const int dot = name.ReverseFind('.');
    return dot < 0 ? name : name.Left(dot);
}

CString CFileDialog::GetFileExt() const
{
    const CString name = GetFileName();
    const int dot = name.ReverseFind('.');
    return dot < 0 ? CString() : name.Mid(dot + 1);
}

// --- colours ---

CColorDialog::CColorDialog(COLORREF initial, DWORD flags, CWnd* parent) : CCommonDialog(parent)
{
    m_cc.lStructSize = sizeof m_cc;
    m_cc.rgbResult = initial;
    m_cc.lpCustColors = GetSavedCustomColors();
    m_cc.Flags = flags | CC_RGBINIT;
}

INT_PTR CColorDialog::DoModal()
{
    m_cc.hwndOwner = Owner();
    return ::ChooseColor(&m_cc) ? IDOK : IDCANCEL;
}

COLORREF* CColorDialog::GetSavedCustomColors()
{
    static COLORREF colours[16] = {RGB(255, 255, 255), RGB(255, 255, 255), RGB(255, 255, 255), RGB(255, 255, 255),
                                   RGB(255, 255, 255), RGB(255, 255, 255), RGB(255, 255, 255), RGB(255, 255, 255),
                                   RGB(255, 255, 255), RGB(255, 255, 255), RGB(255, 255, 255), RGB(255, 255, 255),
                                   RGB(255, 255, 255), RGB(255, 255, 255), RGB(255, 255, 255), RGB(255, 255, 255)};
    return colours;
}

// --- fonts ---

CFontDialog::CFontDialog(LPLOGFONT initial, DWORD flags, CDC*, CWnd* parent) : CCommonDialog(parent)
{
    if (initial)
        m_lf = *initial;
    m_cf.lStructSize = sizeof m_cf;
    m_cf.lpLogFont = &m_lf;
    m_cf.Flags = flags | (initial ? CF_INITTOLOGFONTSTRUCT : 0);
}

INT_PTR CFontDialog::DoModal()
{
    m_cf.hwndOwner = Owner();
    return ::ChooseFont(&m_cf) ? IDOK : IDCANCEL;
}

// --- the printer ---

CPrintDialog::CPrintDialog(BOOL, DWORD flags, CWnd* parent) : CCommonDialog(parent)
{
    m_pd.lStructSize = sizeof m_pd;
    m_pd.Flags = flags | PD_RETURNDC;
    m_pd.nFromPage = m_pd.nToPage = m_pd.nMinPage = m_pd.nCopies = 1;
    m_pd.nMaxPage = 0xFFFF;
}

INT_PTR CPrintDialog::DoModal()
{
    m_pd.hwndOwner = Owner();
    return ::PrintDlg(&m_pd) ? IDOK : IDCANCEL;
}

CPrintInfo::CPrintInfo() : m_pPD(new CPrintDialog(FALSE, PD_ALLPAGES | PD_USEDEVMODECOPIES | PD_NOSELECTION)) {}
CPrintInfo::~CPrintInfo() { delete m_pPD; }
void CPrintInfo::SetMaxPage(UINT page) { m_pPD->m_pd.nMaxPage = static_cast<WORD>(page); }
UINT CPrintInfo::GetMinPage() const { return m_pPD->m_pd.nMinPage; }
UINT CPrintInfo::GetMaxPage() const { return m_pPD->m_pd.nMaxPage; }
UINT CPrintInfo::GetFromPage() const { return m_pPD->m_pd.nFromPage; }
UINT CPrintInfo::GetToPage() const { return m_pPD->m_pd.nToPage; }

// --- finding and replacing ---

BOOL CFindReplaceDialog::Create(BOOL findOnly, LPCSTR find, LPCSTR replace, DWORD flags, CWnd* parent)
{
    m_pParentWnd = parent;
    if (find)
        lstrcpyn(m_szFindWhat, find, sizeof m_szFindWhat);
    if (replace)
        lstrcpyn(m_szReplaceWith, replace, sizeof m_szReplaceWith);
    m_fr = {sizeof m_fr,
            parent ? parent->m_hWnd : Owner(),
            flags,
            m_szFindWhat,
            m_szReplaceWith,
            sizeof m_szFindWhat,
            sizeof m_szReplaceWith,
            reinterpret_cast<LPARAM>(this)};
    const HWND window = findOnly ? ::FindText(&m_fr) : ::ReplaceText(&m_fr);
    return window && SubclassWindow(window);
}

CFindReplaceDialog* CFindReplaceDialog::GetNotifier(LPARAM lParam)
{
    return reinterpret_cast<CFindReplaceDialog*>(reinterpret_cast<FINDREPLACE*>(lParam)->lCustData);
}
