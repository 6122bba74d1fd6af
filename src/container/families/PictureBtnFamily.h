// Picture buttons, drawn over the page. Still to come.
#pragma once

#include "container/families/UpDownStreamFamily.h"

class PictureBtnFamily : public UpDownStreamFamily
{
public:
    bool PictureBtn_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override
    {
        return false;
    }
    bool PictureBtn_SetStyle(int id, int style) override { return false; }
    bool PictureBtn_IsTransparent(int id, bool transparent) override { return false; }
    bool PictureBtn_SetBkColor(int id, COLORREF normalColour, COLORREF hoverColour) override { return false; }
    bool PictureBtn_SetTextColor(int id, COLORREF normalColour, COLORREF hoverColour) override { return false; }
    bool PictureBtn_SetUnderline(int id, int) override { return false; }
    bool PictureBtn_SetBoldFont(int id, bool) override { return false; }
    bool PictureBtn_SetToolTip(int id, const std::string& text, COLORREF backgroundColour, COLORREF textColour) override
    {
        return false;
    }

protected:
    PictureBtnFamily();
    LRESULT OnPictureBtnClick(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()
};
