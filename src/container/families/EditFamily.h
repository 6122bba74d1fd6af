// Text editors, and pop-up ones. What the host does with them leaves the focus where it is: news may arrive while
// somebody types an order.
#pragma once

#include "container/families/WebFamily.h"

class CRulerRichEditCtrl;

class EditFamily : public WebFamily
{
public:
    bool Edit_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override;
    bool Edit_AddAsTooltip(int& id) override;
    bool Edit_SetPosTooltip(int id, int x, int y, int width, int height, bool hide) override;
    bool Edit_EnableMessageNotify(int id, bool change, bool enter, bool changeTwo) override;
    bool Edit_EnableFocusMessageNotify(int id, bool setFocus, bool killFocus) override;

    // --- the window ---
    bool Edit_ShowBorder(int id, bool show) override;
    bool Edit_ShowClientEdge(int id, bool show) override;
    bool Edit_ShowToolbar(int id, bool show) override;
    bool Edit_ShowRuler(int id, bool show) override;
    bool Edit_SetSingleLine(int id, bool single) override;      // whether Enter is dropped; the text wraps in any case
    bool Edit_SetAutoWrap(int, bool) override { return false; } // it always does
    bool Edit_SetLimitText(int id, int limit) override;
    bool Edit_SetReadOnly(int id, bool readOnly) override;
    bool Edit_SetDigitalOnly(int id, bool digitsOnly) override;
    bool Edit_EnableWindow(int id, bool enable) override;
    bool Edit_SetBkColor(int id, COLORREF colour) override;
    bool Edit_GetReqSize(int id, int& width, int& height) override;

    // --- the text; what is added comes at its end, and the view returns to its beginning ---
    bool Edit_GetWindowText(int id, std::string& text) override;
    bool Edit_SetWindowText(int id, const std::string& text, COLORREF colour, int points,
                            const std::string& faceName) override;
    bool Edit_ClearText(int id) override;
    bool Edit_AddText(int id, const std::string& text, COLORREF colour, int points, const std::string& faceName,
                      bool bold, bool italic, bool underline) override;
    bool Edit_AddLink(int id, const std::string& text, const std::string& url, COLORREF colour, int points,
                      const std::string& faceName, bool bold, bool italic, bool underline) override;
    bool Edit_DoExtraAttribute(int id, int align, bool bullet, bool indent) override; // of the selected paragraphs
    bool Edit_SetLineSpacing(int id, unsigned int spacing) override;
    bool Edit_SetVScollPos(int id, const std::string& text) override; // to the first line that has the text
    bool Edit_SetVScrollToTextPos(int id, int pos) override;          // to the line of a character

protected:
    EditFamily();
    LRESULT OnRichEditLinkNotify(WPARAM, LPARAM);
    LRESULT OnRichEditTextChanged(WPARAM, LPARAM);
    LRESULT OnRichEditEnterKeyDown(WPARAM, LPARAM);
    LRESULT OnRichEditSetfocus(WPARAM, LPARAM);
    LRESULT OnRichEditKillfocus(WPARAM, LPARAM);
    LRESULT OnRichEditTextChangedTwo(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    template <class Call> bool WithEditor(int id, Call call) const;
    template <class Call> bool WithText(int id, Call call) const; // false also when it has no window
    void Flush(int id);
};
