#include "container/families/PictureExFamily.h"

#include "controls/pictures/XPictureEx.h"

PictureExFamily::PictureExFamily()
{
    Kind& picture = Of(WT_PictureEx);
    picture.add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->PictureEx_AddWnd(x, y, width, height, id);
    };
    picture.isTabStop = false;
    picture.flush = [this](int id) {
        PictureEx_SetBkColor(id, RGB(255, 255, 255));
        PictureEx_UnLoad(id);
    };
}

bool PictureExFamily::PictureEx_AddWnd(int x, int y, int width, int height, int& id)
{
    const auto make = [this](const CRect& rect, UINT control) {
        auto picture = std::make_unique<CXPictureEx>();
        return picture->Create(this, rect, control, WS_CHILD | WS_VISIBLE | WS_TABSTOP) ? std::move(picture) : nullptr;
    };
    return Add<CXPictureEx>(WT_PictureEx, x, y, width, height, id, make);
}

bool PictureExFamily::PictureEx_Load(int id, const std::string& path)
{
    return WithPicture(id, [&](CXPictureEx& picture) { return picture.Load(path.c_str()) != FALSE; });
}

bool PictureExFamily::PictureEx_GetReqSize(int id, int& width, int& height)
{
    return WithPicture(id, [&](CXPictureEx& picture) {
        width = picture.GetReqSize().cx;
        height = picture.GetReqSize().cy;
    });
}

bool PictureExFamily::PictureEx_SetBkColor(int id, COLORREF colour)
{
    return WithPicture(id, Pass(&CXPictureEx::SetBkColor, colour));
}

bool PictureExFamily::PictureEx_UnLoad(int id) { return WithPicture(id, Pass(&CXPictureEx::UnLoad)); }
