/*
 * Puts buttons with a picture and a text on the page, with the page's own painting showing through
 * them. m_vecHyperBtnInfo lists their ids: PictureBtn_AddWnd enters an id, DrawOnPage renews the
 * background of each button listed, and the forget step takes the id out. A click comes to the
 * page as kPictureBtnClicked with the button's id and goes on to the listener. Changes to a button
 * run through ChangeButton.
 */
#include "container/families/PictureBtnFamily.h"

#include "buttons/HyperButtonEx.h"

static constexpr UINT kArrowBack = 4014, kQuestionMark = 10012;
// A COLORREF has blue in its high byte, so both are dark blues: 0x8C0000 is RGB(0, 0, 140).
static constexpr COLORREF kLink = 0x8C0000, kHotLink = 0x7F0000;

BEGIN_MESSAGE_MAP(PictureBtnFamily, UpDownStreamFamily)
    ON_MESSAGE(kPictureBtnClicked, OnPictureBtnClick)
END_MESSAGE_MAP()

PictureBtnFamily::PictureBtnFamily()
{
    Kind& button = Of(WT_PictureBtn);
    // This kind uses the text, so the method itself fits and no lambda has to drop an argument.
    button.add = &IZAMContainer::PictureBtn_AddWnd;
    button.isTabStop = false;
    button.move = [this](int id, const CRect& client, bool repaint) {
        With<CHyperButtonEx>(id, WT_PictureBtn, [&](CHyperButtonEx& button) {
            button.MoveWindow(client, repaint);
            // Moving the window alone would keep the background of the old place. Repainting the
            // page brings DrawOnPage, which gives the button the new one.
            if (repaint)
                InvalidateRect(client, FALSE); // another part of the page shines through
        });
    };
    button.flush = [this](int id) { ChangeButton(id, Pass(&CHyperButtonEx::SetToolTip, "", 0, 0)); };
    button.forget = [this](int id) { std::erase(m_vecHyperBtnInfo, id); };
}

// Takes changes that return nothing; the bool tells the caller whether the change reached a
// button.
bool PictureBtnFamily::ChangeButton(int id, const std::function<void(CHyperButtonEx&)>& change)
{
    return With<CHyperButtonEx>(id, WT_PictureBtn, change);
}

static void SetPicture(CHyperButtonEx& button, UINT picture) { button.SetBitmap(picture, picture, TRUE, 0xC0C0C0, 0); }

// One from the pool is set up like a new one.
bool PictureBtnFamily::PictureBtn_AddWnd(int x, int y, int width, int height, int& id, const std::string& text)
{
    const auto make = [this](const CRect& rect, UINT control) {
        auto button = std::make_unique<CHyperButtonEx>();
        return button->Create("", WS_CHILD | WS_VISIBLE, rect, this, control) ? std::move(button) : nullptr;
    };
    CHyperButtonEx* const button = Add<CHyperButtonEx>(WT_PictureBtn, x, y, width, height, id, make);
    if (!button)
        return false;
    // A button from the pool may bring an id that is already listed; entering it once keeps
    // DrawOnPage from doing the same button twice.
    if (std::find(m_vecHyperBtnInfo.begin(), m_vecHyperBtnInfo.end(), id) == m_vecHyperBtnInfo.end())
        m_vecHyperBtnInfo.push_back(id);
    // The id given here comes back as the WPARAM of OnPictureBtnClick.
    button->RegisterLBDownMsg(m_hWnd, kPictureBtnClicked, id, 0);
    button->IsTransparent(TRUE);
    SetPicture(*button, kArrowBack);
    button->SetButtonText(text.c_str());
    // Sets colours, underline and weight anew, so that nothing stays from an earlier use of the
    // button. The chain stops at the first step that fails.
    return PictureBtn_SetTextColor(id, kLink, kHotLink) && PictureBtn_SetBkColor(id, 0xFFFFFF, 0xFFFFFF)
           && PictureBtn_SetUnderline(id, 0) && PictureBtn_SetBoldFont(id, false);
}

// What the page has painted beneath them shines through: it may have changed, or the button has moved.
void PictureBtnFamily::DrawOnPage(CDC* dc)
{
    // The base draws first, because the buttons take their background from what is already in dc.
    UpDownStreamFamily::DrawOnPage(dc);
    for (const int id : m_vecHyperBtnInfo)
        if (auto* button = Window<CHyperButtonEx>(id, WT_PictureBtn))
            button->ResetBackgroundDC(dc, TRUE, TRUE);
}

LRESULT PictureBtnFamily::OnPictureBtnClick(WPARAM id, LPARAM)
{
    return TellPostedOf(static_cast<int>(id), &CContainerListener::OnPictureBtnClick);
}

bool PictureBtnFamily::PictureBtn_SetStyle(int id, int style)
{
    return ChangeButton(id, [&](CHyperButtonEx& button) {
        // 0 is the arrow and 1 the question mark; with another number the button keeps its
        // picture.
        if (style == 0 || style == 1)
            SetPicture(button, style ? kQuestionMark : kArrowBack);
    });
}

bool PictureBtnFamily::PictureBtn_IsTransparent(int id, bool transparent)
{
    return ChangeButton(id, Pass(&CHyperButtonEx::IsTransparent, transparent));
}

bool PictureBtnFamily::PictureBtn_SetBkColor(int id, COLORREF normal, COLORREF hover)
{
    return ChangeButton(id, [&](CHyperButtonEx& button) {
        button.SetNormalBackground(normal);
        button.SetHoverBackground(hover);
    });
}

bool PictureBtnFamily::PictureBtn_SetTextColor(int id, COLORREF normal, COLORREF hover)
{
    return ChangeButton(id, [&](CHyperButtonEx& button) {
        button.SetNormalText(normal);
        button.SetHoverText(hover);
    });
}

bool PictureBtnFamily::PictureBtn_SetUnderline(int id, int when)
{
    return ChangeButton(id, Pass(&CHyperButtonEx::SetUnderline, when));
}

bool PictureBtnFamily::PictureBtn_SetBoldFont(int id, bool bold)
{
    return ChangeButton(id, Pass(&CHyperButtonEx::SetBoldFont, bold));
}

bool PictureBtnFamily::PictureBtn_SetToolTip(int id, const std::string& text, COLORREF back, COLORREF colour)
{
    return ChangeButton(id, [&](CHyperButtonEx& button) {
        // With an empty text the button keeps the tooltip it has.
        if (!text.empty())
            button.SetToolTip(text.c_str(), back, colour);
    });
}
