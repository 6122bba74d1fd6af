#include "container/families/PictureExFamily.h"

PictureExFamily::PictureExFamily()
{
    Of(WT_PictureEx).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->PictureEx_AddWnd(x, y, width, height, id);
    };
}
