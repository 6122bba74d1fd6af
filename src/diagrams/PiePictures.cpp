// A pie as a file or on the clipboard.
#include "diagrams/PieChartWnd.h"

#include "drawing/ClipboardPicture.h"
#include "text/WideText.h"

using namespace Gdiplus;

// The writer of a kind of file, "image/png"; null when there is none.
static const CLSID* findEncoder(const std::u16string& kind)
{
    static const std::vector<ImageCodecInfo> encoders = [] {
        UINT count = 0, bytes = 0;
        GetImageEncodersSize(&count, &bytes);
        std::vector<ImageCodecInfo> all(count);
        GetImageEncoders(count, bytes, all.data());
        return all;
    }();
    for (const ImageCodecInfo& encoder : encoders)
        if (encoder.MimeType == kind)
            return &encoder.Clsid;
    return nullptr;
}

bool CPieChartWnd::Save(const PieView& view, const CString& path) const
{
    const CLSID* encoder = findEncoder(u"image/" + WideText(path.Mid(path.ReverseFind('.') + 1)));
    return encoder && Draw(view)->Save(WideText(path).c_str(), encoder) == Ok;
}

// The picture has no scroll bar that the labels would make way for.
static PieView withoutBar(PieView view)
{
    view.labelRight = view.size.cx;
    return view;
}

int CPieChartWnd::SaveImage(CString path) { return Save(withoutBar(View()), path); }

int CPieChartWnd::SaveImage(int width, int height, CString path, CString caption)
{
    if (width < 1 || height < 1)
        return 0;
    PieView view = View(CSize(width, height));
    view.firstLabel = 0;
    view.caption = caption;
    return Save(view, path);
}

void CPieChartWnd::SaveClipBoard()
{
    HBITMAP picture = nullptr;
    if (Draw(withoutBar(View()))->GetHBITMAP(Color(0, 0, 0), &picture) == Ok)
        PutOnClipboard(m_hWnd, picture);
}
