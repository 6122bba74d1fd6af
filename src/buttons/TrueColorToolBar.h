// A tool bar whose pictures come from a bitmap of any depth, its background being the buttons' face. One button can
// show a colour of the user's choice.
//
//     m_bar.CreateEx(this);
//     m_bar.LoadToolBar(IDR_TOOLS); // the commands
//     m_bar.AttachToolbarImages(IDB_TOOLS, 8);
//
// A frame places it by its style. In any other window its host does so, best in OnSize: m_bar.MoveWindow(0, 0, width,
// 30).
#pragma once

#include "ZAMCommon.h"

#include "afxext.h"

class AFX_EXT_CLASS CXTrueColorToolBar : public CToolBar
{
public:
    enum { kNormal, kHot, kDisabled, kKinds };

    ~CXTrueColorToolBar() override;

    // Before the pictures are attached.
    void SetImageDimensions(int width, int height) { m_imageSize = CSize(width, height); }
    void GetImageDimensions(int& width, int& height) const { width = m_imageSize.cx, height = m_imageSize.cy; }
    void SetBackgroundColor(COLORREF colour) { m_clrBackground = colour; } // what becomes the face
    COLORREF GetBackgroundColor() const { return m_clrBackground; }
    void AttachToolbarImages(UINT bitmapId, int imageCount, int kind = kNormal);

    // The colour button: what has the mask colour in the template takes the user's.
    BOOL CreateTemplate(COLORREF mask); // of the pictures as they are now
    void SetColorButton(UINT commandId, COLORREF);
    COLORREF GetColorButton() const { return m_clrColorButton; }
    void SetMaskColor(COLORREF colour) { m_clrMask = colour; }
    COLORREF GetMaskColor() const { return m_clrMask; }

private:
    CImageList m_ilImages[kKinds], m_ilTemplate;
    CSize m_imageSize {16, 16};
    COLORREF m_clrColorButton = 0, m_clrMask = 0x010000, m_clrBackground = 0xC0C0C0;
};
