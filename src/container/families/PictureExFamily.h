// Pictures from files. Still to come.
#pragma once

#include "container/families/MonthCalFamily.h"

class PictureExFamily : public MonthCalFamily
{
public:
    bool PictureEx_AddWnd(int x, int y, int width, int height, int& id) override { return false; }
    bool PictureEx_Load(int id, const std::string& path) override { return false; }
    bool PictureEx_GetReqSize(int id, int& width, int& height) override { return false; }
    bool PictureEx_SetBkColor(int id, COLORREF colour) override { return false; }
    bool PictureEx_UnLoad(int id) override { return false; }

protected:
    PictureExFamily();
};
