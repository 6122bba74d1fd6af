// Pictures from files.
#pragma once

#include "container/families/MonthCalFamily.h"

class CXPictureEx;

class PictureExFamily : public MonthCalFamily
{
public:
    bool PictureEx_AddWnd(int x, int y, int width, int height, int& id) override;
    bool PictureEx_Load(int id, const std::string& path) override; // false: it shows none now
    bool PictureEx_GetReqSize(int id, int& width, int& height) override;
    bool PictureEx_SetBkColor(int id, COLORREF colour) override;
    bool PictureEx_UnLoad(int id) override;

protected:
    PictureExFamily();

private:
    template <class Call> bool WithPicture(int id, Call call) const
    {
        return With<CXPictureEx>(id, WT_PictureEx, call);
    }
};
