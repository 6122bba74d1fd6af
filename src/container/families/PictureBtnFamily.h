// Picture buttons: small pictures and links that the page shines through.
#pragma once

#include "container/families/UpDownStreamFamily.h"

class CHyperButtonEx;

class PictureBtnFamily : public UpDownStreamFamily
{
public:
    bool PictureBtn_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override;
    bool PictureBtn_SetStyle(int id, int style) override; // 0 an arrow back, 1 a question mark
    bool PictureBtn_IsTransparent(int id, bool transparent) override;
    bool PictureBtn_SetBkColor(int id, COLORREF normalColour, COLORREF hoverColour) override;
    bool PictureBtn_SetTextColor(int id, COLORREF normalColour, COLORREF hoverColour) override;
    bool PictureBtn_SetUnderline(int id, int when) override; // 0 never, 1 under the pointer, 2 always
    bool PictureBtn_SetBoldFont(int id, bool bold) override;
    bool PictureBtn_SetToolTip(int id, const std::string& text, COLORREF backgroundColour,
                               COLORREF textColour) override;

protected:
    PictureBtnFamily();
    void DrawOnPage(CDC*) override;
    LRESULT OnPictureBtnClick(WPARAM id, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    bool ChangeButton(int id, const std::function<void(CHyperButtonEx&)>&);

    std::vector<int> m_vecHyperBtnInfo; // the ids of all of them, the free ones too
};
