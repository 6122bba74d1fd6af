#include "sheet/cells/MailType.h"

#include "drawing/Selected.h"
#include "menus/MenuSystem.h"
#include "sheet/SheetThere.h"
#include "sheet/cells/CellParts.h"

namespace {
constexpr long kFlagRightClicked = 0, kRightClicked = 1, kFlagChanged = 2; // what the grid hears
constexpr COLORREF kLitBack = 0xC56A31, kLitImageBack = 0xC56A2E, kWhite = 0xFFFFFF, kLine = 0xE2E1EA;
constexpr char kSeparator = 11;
constexpr int kFlagField = 5;
constexpr UINT kText = DT_END_ELLIPSIS | DT_NOPREFIX;

int WidthOf(CImageList& images, int image)
{
    IMAGEINFO info {};
    if (!images.m_hImageList || !images.GetImageInfo(image, &info))
        return 0;
    return info.rcImage.right - info.rcImage.left;
}

// Only this field of the stored text: reading it all and writing it again would lose the empty ones.
CString WithFlag(const CString& text, int flag)
{
    int start = 0;
    for (int field = 1; field < kFlagField; ++field) {
        const int end = text.Find(kSeparator, start);
        if (end < 0)
            return text;
        start = end + 1;
    }
    const int end = text.Find(kSeparator, start);
    CString digits;
    digits.Format("%d", flag);
    return text.Left(start) + digits + (end < 0 ? CString() : text.Mid(end));
}
}

CUGCTMail::CUGCTMail()
{
    m_canTextEdit = m_canOverLap = 0;
    m_font.CreateFont(14, 0, 0, 0, 500, 0, 0, 0, 0, 0, 0, 0, 0, "Arial");
    m_boldFont.CreateFont(14, 0, 0, 0, 900, 0, 0, 0, 0, 0, 0, 0, 0, "Arial");
    m_messageImages.Create(17, 15, ILC_COLOR24 | ILC_MASK, 0, 10);
}

// --- images ---
void CUGCTMail::SetAttachmentImage(HBITMAP bitmap)
{
    m_attachment.DeleteObject();
    m_attachment.Attach(bitmap);
}

int CUGCTMail::AddImage(CBitmap* bitmap, AddToImageList list, COLORREF mask)
{
    if (list != MessageImages && list != FlagImages)
        return 0;
    return List(list).m_hImageList ? List(list).Add(bitmap, mask) : -1;
}

bool CUGCTMail::AddImageList(UINT bitmapId, int imageWidth, AddToImageList list, COLORREF mask)
{
    CImageList& images = List(list);
    images.DeleteImageList();
    CBitmap strip;
    BITMAP size {};
    if (imageWidth <= 0 || !strip.LoadBitmap(bitmapId) || !strip.GetBitmap(&size))
        return false;
    const int count = size.bmWidth / imageWidth;
    if (!images.Create(imageWidth, size.bmHeight, ILC_COLOR32 | ILC_MASK, count, std::max(1, count)))
        return false;
    CClientDC screen(nullptr);
    PictureDC from(&screen, strip);
    for (int i = 0; i < count; ++i) {
        CBitmap image;
        image.CreateCompatibleBitmap(&screen, imageWidth, size.bmHeight);
        PictureDC(&screen, image).BitBlt(0, 0, imageWidth, size.bmHeight, &from, imageWidth * i, 0, SRCCOPY);
        images.Add(&image, mask);
    }
    return true;
}

bool CUGCTMail::DoesTextFit(mailItem item, int)
{
    CDC memory;
    memory.CreateCompatibleDC(nullptr);
    const Selected font(&memory, &m_font);
    const int taken = 10 + WidthOf(m_messageImages, item.iconIndex) + 12 + WidthOf(m_flagImages, item.flagIndex);
    return m_ctrl->GetColWidth(0) - taken >= memory.GetTextExtent(item.secondLine).cx;
}

// --- input ---
bool CUGCTMail::IsOnFlag(const RECT& cell, POINT point, int flag)
{
    return m_flagImages.m_hImageList && m_defaultFlag >= 0 && m_checkFlag >= 0
           && point.x > cell.right - WidthOf(m_flagImages, flag);
}

int CUGCTMail::OnLClicked(int col, long row, int updn, RECT* rect, POINT* point)
{
    const SheetTypeThere there(this);
    CUGCtrl& grid = *m_ctrl;
    CUGCell cell;
    grid.GetCellIndirect(col, row, &cell);
    const int flag = ParseString(&cell).flagIndex;
    if (!there || !updn || !IsOnFlag(*rect, *point, flag)) // a message that nobody may change can be flagged
        return 0;
    grid.QuickSetText(col, row, WithFlag(cell.GetText(), flag == m_defaultFlag ? m_checkFlag : m_defaultFlag));
    if (there)
        OnCellTypeNotify(m_ID, col, row, kFlagChanged, 0);
    if (there)
        grid.RedrawCell(col, row);
    return 1;
}

int CUGCTMail::OnRClicked(int col, long row, int updn, RECT* rect, POINT* point)
{
    const SheetTypeThere there(this);
    CUGCell cell;
    m_ctrl->GetCellIndirect(col, row, &cell);
    if (!there)
        return 1;
    const bool isOnFlag = updn && IsOnFlag(*rect, *point, ParseString(&cell).flagIndex);
    OnCellTypeNotify(m_ID, col, row, isOnFlag ? kFlagRightClicked : kRightClicked, reinterpret_cast<LPARAM>(point));
    return 1;
}

// --- looks ---
void CUGCTMail::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    const CRect r(*rect);
    const bool isLit = selected || current;
    const mailItem item = ParseString(cell);
    dc->FillSolidRect(r, isLit ? kLitBack : kWhite);
    dc->SetBkMode(TRANSPARENT);
    dc->SetTextColor(isLit ? kWhite : 0);

    m_messageImages.SetBkColor(isLit ? kLitImageBack : kWhite);
    m_messageImages.Draw(dc, item.iconIndex, {r.left + 5, r.top + 5}, ILD_NORMAL);
    const int flagWidth = WidthOf(m_flagImages, item.flagIndex);
    if (flagWidth)
        m_flagImages.Draw(dc, item.flagIndex, {r.right - flagWidth, r.top}, ILD_TRANSPARENT);

    CRect first(r.left + 12 + WidthOf(m_messageImages, item.iconIndex), r.top + 4, r.right - flagWidth, r.bottom);
    CSize time;
    {
        const Selected font(dc, item.isRead ? &m_font : &m_boldFont);
        dc->DrawText(item.firstLine, first, kText);
        time = dc->GetTextExtent(item.timeText);
        const int behind = first.left + 4 + dc->GetTextExtent(item.firstLine).cx;
        CRect place(first);
        place.left = std::max<int>(first.right - time.cx - 4, behind);
        if (place.left < place.right)
            dc->DrawText(item.timeText, place, kText);
    }
    CRect second(first.left, r.bottom - (time.cy + 4), first.right, r.bottom);
    if (!item.attachment.IsEmpty() && m_attachment.m_hObject)
        second.right -= DrawAttachment(dc, CRect(r.left, r.top, second.right, r.bottom));
    {
        const Selected font(dc, &m_font);
        dc->DrawText(item.secondLine, second, kText);
    }
    dc->FillSolidRect(CRect(r.left, r.bottom - 1, r.right - 1, r.bottom), kLine);
    dc->FillSolidRect(CRect(r.right - 1, r.top + 1, r.right, r.bottom), kLine);
}

// At the lower right, without its white. Answers its width.
int CUGCTMail::DrawAttachment(CDC* dc, const CRect& room)
{
    static const CDllProc entry("MSIMG32.DLL", "TransparentBlt");
    BITMAP size {};
    m_attachment.GetBitmap(&size);
    PictureDC memory(dc, m_attachment);
    const int x = room.right - size.bmWidth, y = room.bottom - size.bmHeight;
    const auto blit = entry.As<decltype(TransparentBlt)>();
    if (!blit || !blit(*dc, x, y, size.bmWidth, size.bmHeight, memory, 0, 0, size.bmWidth, size.bmHeight, kWhite))
        dc->BitBlt(x, y, size.bmWidth, size.bmHeight, &memory, 0, 0, SRCCOPY);
    return size.bmWidth;
}
