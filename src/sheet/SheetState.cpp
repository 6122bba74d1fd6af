#include "sheet/SheetState.h"

CUGGridInfo::CUGGridInfo()
    : m_vScrollWidth(GetSystemMetrics(SM_CXVSCROLL)), m_hScrollHeight(GetSystemMetrics(SM_CYHSCROLL)),
      m_multiSelect(std::make_unique<CUGMultiSelect>()), m_arrowCursor(LoadCursor(nullptr, IDC_ARROW)),
      m_WEResizeCursor(LoadCursor(nullptr, IDC_SIZEWE)), m_NSResizeCursor(LoadCursor(nullptr, IDC_SIZENS)),
      m_defBorderPen(PS_SOLID, 1, RGB(0xDC, 0xDC, 0xDC))
{
    m_headingDefault.SetBackColor(GetSysColor(COLOR_BTNFACE));
    m_headingDefault.SetBorder(ugbRaised);
    m_headingDefault.SetAlignment(ugaCenter | ugaVCenter);
    m_headingDefault.SetXPStyle(ugxpHeading);
}

CUGGridInfo::~CUGGridInfo() = default;
