// A cell that shows one message of a mail list in two lines: image, first line and time, then the second line, a flag
// at the upper right and an attachment at the lower right. The message stands in the cell's text.
//
// A press on the flag exchanges its two images. The grid hears 2 afterwards; 0 with the point of a press of the right
// button on the flag, and 1 with the point of all else that the right button does.
#pragma once

#include "sheet/SheetCellType.h"

#include "afxcmn.h"

class AFX_EXT_CLASS CUGCTMail : public CUGCellType
{
public:
    struct mailItem
    {
        int iconIndex = -1; // of the message images
        CString firstLine;  // bold while the message is unread
        CString timeText;   // as shown; set by reading
        CString secondLine;
        int flagIndex = -1; // of the flag images
        int isRead = 0;
        CString seventh;    // this and the number are kept and not shown
        CTime time;         // needed for writing
        int hasNumber = 0;  // set by reading
        CString attachment; // any text: the attachment shows
        int number = 0;
    };
    enum AddToImageList { MessageImages = 0, FlagImages = 1 };

    CUGCTMail();

    // --- a message as a cell's text; an empty field is none when it is read: those after it move up. A space keeps its
    //     place, also in `seventh` ---
    static void SetString(mailItem item, int col, int row, CUGCell* cell, CUGCtrl* ctrl); // and stores the cell
    static mailItem ParseString(CUGCell* cell);

    // --- images ---
    void SetAttachmentImage(HBITMAP bitmap);                           // the type's from now on
    int AddImage(CBitmap* bitmap, AddToImageList list, COLORREF mask); // its index; -1: it was not added
    bool AddImageList(UINT bitmapId, int imageWidth, AddToImageList list,
                      COLORREF mask); // in place of the earlier ones
    int GetDefaultFlagIndex() { return m_defaultFlag; }
    void SetDefaultFlagIndex(int index) { m_defaultFlag = index; }
    void SetCheckIndex(int index) { m_checkFlag = index; } // both set: a press exchanges them

    bool DoesTextFit(mailItem item, int); // the second line, in the first column

    int OnLClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    int OnDClicked(int col, long row, RECT* rect, POINT* point) override
    {
        return OnLClicked(col, row, 1, rect, point);
    }
    int OnRClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;

private:
    CImageList& List(AddToImageList list) { return list == MessageImages ? m_messageImages : m_flagImages; }
    bool IsOnFlag(const RECT& cell, POINT, int flag);
    int DrawAttachment(CDC*, const CRect& cell);

    CFont m_font, m_boldFont;
    CImageList m_messageImages, m_flagImages;
    int m_defaultFlag = -1, m_checkFlag = -1;
    CBitmap m_attachment;
};
