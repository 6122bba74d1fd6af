/*
 * Gives CRichEditCtrl its runtime class, with CWnd as base.
 */
#include "afxcmn.h"

IMPLEMENT_DYNAMIC(CRichEditCtrl, CWnd)
