// Carrying values between a dialog's members and its controls.
#include "framework.h"

#include <cerrno>

HWND CDataExchange::PrepareCtrl(int id)
{
    m_bEditLastControl = FALSE;
    m_hWndLastControl = ::GetDlgItem(m_pDlgWnd->m_hWnd, id);
    if (!m_hWndLastControl)
        AfxThrowNotSupportedException();
    return m_hWndLastControl;
}

HWND CDataExchange::PrepareEditCtrl(int id)
{
    PrepareCtrl(id);
    m_bEditLastControl = TRUE;
    return m_hWndLastControl;
}

void CDataExchange::Fail()
{
    if (m_bSaveAndValidate && m_hWndLastControl) {
        ::SetFocus(m_hWndLastControl);
        if (m_bEditLastControl)
            ::SendMessage(m_hWndLastControl, EM_SETSEL, 0, -1);
    }
    AfxThrowUserException();
}

void DDX_Text(CDataExchange* exchange, int id, CString& value)
{
    const HWND control = exchange->PrepareEditCtrl(id);
    if (exchange->m_bSaveAndValidate)
        exchange->m_pDlgWnd->GetDlgItemText(id, value);
    else
        ::SetWindowText(control, value);
}

[[noreturn]] static void refuse(CDataExchange* exchange, LPCSTR request)
{
    AfxMessageBox(request, MB_OK | MB_ICONEXCLAMATION);
    exchange->Fail();
}

// The number must fill the text, but for blanks around it.
template <class Number, class Read>
static void readNumber(CDataExchange* exchange, int id, Number& value, LPCSTR request, Read read)
{
    CString text;
    exchange->m_pDlgWnd->GetDlgItemText(id, text);
    text.TrimLeft();
    text.TrimRight();
    const bool plain = !text.IsEmpty() && text.SpanIncluding("0123456789+-.eE") == text;
    char* end = nullptr;
    errno = 0;
    const auto number = read(text, &end);
    if (!plain || *end || errno == ERANGE || static_cast<Number>(number) != number)
        refuse(exchange, request);
    value = static_cast<Number>(number);
}

template <class Number>
static void exchangeInteger(CDataExchange* exchange, int id, Number& value, bool isSigned, LPCSTR request)
{
    exchange->PrepareEditCtrl(id);
    if (exchange->m_bSaveAndValidate)
        readNumber(exchange, id, value, request, [](LPCSTR text, char** end) { return strtoll(text, end, 10); });
    else
        ::SetDlgItemInt(exchange->m_pDlgWnd->m_hWnd, id, static_cast<UINT>(value), isSigned);
}

void DDX_Text(CDataExchange* exchange, int id, int& value)
{
    exchangeInteger(exchange, id, value, true, "请键入一个整数。");
}

void DDX_Text(CDataExchange* exchange, int id, UINT& value)
{
    exchangeInteger(exchange, id, value, false, "请键入一个正整数。");
}

void DDX_Text(CDataExchange* exchange, int id, double& value)
{
    const HWND control = exchange->PrepareEditCtrl(id);
    if (exchange->m_bSaveAndValidate) {
        readNumber(exchange, id, value, "请键入一个数字。", ReadNumber);
        return;
    }
    char text[32];
    snprintf(text, sizeof text, "%.15g", value);
    ::SetWindowText(control, text);
}

// A value that one message reads and another sets.
static void exchangeChoice(CDataExchange* exchange, int id, int& value, UINT read, UINT set)
{
    const HWND control = exchange->PrepareCtrl(id);
    if (exchange->m_bSaveAndValidate)
        value = static_cast<int>(::SendMessage(control, read, 0, 0));
    else
        ::SendMessage(control, set, value, 0);
}

void DDX_Check(CDataExchange* exchange, int id, int& value)
{
    exchangeChoice(exchange, id, value, BM_GETCHECK, BM_SETCHECK);
}

// The group begins with control `id` and ends before the next one with WS_GROUP; the value counts its radio buttons.
void DDX_Radio(CDataExchange* exchange, int id, int& value)
{
    HWND control = exchange->PrepareCtrl(id);
    if (exchange->m_bSaveAndValidate)
        value = -1;
    int radio = 0;
    do {
        if (::SendMessage(control, WM_GETDLGCODE, 0, 0) & DLGC_RADIOBUTTON) {
            if (!exchange->m_bSaveAndValidate)
                ::SendMessage(control, BM_SETCHECK, radio == value, 0);
            else if (::SendMessage(control, BM_GETCHECK, 0, 0))
                value = radio;
            ++radio;
        }
        control = ::GetWindow(control, GW_HWNDNEXT);
    } while (control && !(::GetWindowLong(control, GWL_STYLE) & WS_GROUP));
}

void DDV_MinMaxInt(CDataExchange* exchange, int value, int minimum, int maximum)
{
    if (!exchange->m_bSaveAndValidate || (value >= minimum && value <= maximum))
        return;
    CString request;
    request.Format("请键入在 %d 和 %d 之间的整数。", minimum, maximum);
    refuse(exchange, request);
}

void DDV_MaxChars(CDataExchange* exchange, const CString& value, int bytes)
{
    if (!exchange->m_bSaveAndValidate) {
        if (exchange->m_hWndLastControl && exchange->m_bEditLastControl)
            ::SendMessage(exchange->m_hWndLastControl, EM_LIMITTEXT, bytes, 0);
        return;
    }
    if (value.GetLength() <= bytes)
        return;
    CString request;
    request.Format("请键入不超过 %d 个的字符。", bytes);
    refuse(exchange, request);
}
