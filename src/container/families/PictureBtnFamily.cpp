#include "container/families/PictureBtnFamily.h"

BEGIN_MESSAGE_MAP(PictureBtnFamily, UpDownStreamFamily)
    ON_MESSAGE(kPictureBtnClicked, OnPictureBtnClick)
END_MESSAGE_MAP()

PictureBtnFamily::PictureBtnFamily() { Of(WT_PictureBtn).add = &IZAMContainer::PictureBtn_AddWnd; }

LRESULT PictureBtnFamily::OnPictureBtnClick(WPARAM id, LPARAM)
{
    return TellOf(static_cast<int>(id), &CContainerListener::OnPictureBtnClick);
}
