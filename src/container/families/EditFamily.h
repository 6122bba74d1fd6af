// Text editors, and pop-up ones. Still to come.
#pragma once

#include "container/families/WebFamily.h"

class EditFamily : public WebFamily
{
public:
    bool Edit_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override { return false; }
    bool Edit_EnableMessageNotify(int id, bool change, bool enter, bool changeTwo) override { return false; }
    bool Edit_EnableFocusMessageNotify(int id, bool setFocus, bool killFocus) override { return false; }
    bool Edit_ShowBorder(int id, bool show) override { return false; }
    bool Edit_SetAutoWrap(int id, bool wrap) override { return false; }
    bool Edit_ShowClientEdge(int id, bool show) override { return false; }
    bool Edit_SetSingleLine(int id, bool single) override { return false; }
    bool Edit_SetLimitText(int id, int limit) override { return false; }
    bool Edit_GetWindowText(int id, std::string& text) override { return false; }
    bool Edit_AddAsTooltip(int& id) override { return false; }
    bool Edit_SetPosTooltip(int id, int x, int y, int width, int height, bool hide) override { return false; }
    bool Edit_ShowToolbar(int id, bool show) override { return false; }
    bool Edit_ShowRuler(int id, bool show) override { return false; }
    bool Edit_SetReadOnly(int id, bool readOnly) override { return false; }
    bool Edit_EnableWindow(int id, bool enable) override { return false; }
    bool Edit_DoExtraAttribute(int id, int align, bool bullet, bool indent) override { return false; }
    bool Edit_AddText(int id, const std::string& text, COLORREF colour, int points, const std::string& faceName,
                      bool bold, bool italic, bool underline) override
    {
        return false;
    }
    bool Edit_SetVScollPos(int id, const std::string& text) override { return false; }
    bool Edit_AddLink(int id, const std::string& text, const std::string& url, COLORREF colour, int points,
                      const std::string& faceName, bool bold, bool italic, bool underline) override
    {
        return false;
    }
    bool Edit_SetWindowText(int id, const std::string& text, COLORREF colour, int points,
                            const std::string& faceName) override
    {
        return false;
    }
    bool Edit_ClearText(int id) override { return false; }
    bool Edit_SetLineSpacing(int id, unsigned int spacing) override { return false; }
    bool Edit_SetBkColor(int id, COLORREF colour) override { return false; }
    bool Edit_GetReqSize(int id, int& width, int& height) override { return false; }
    bool Edit_SetDigitalOnly(int id, bool digitsOnly) override { return false; }
    bool Edit_SetVScrollToTextPos(int id, int pos) override { return false; }

protected:
    EditFamily();
    LRESULT OnRichEditLinkNotify(WPARAM, LPARAM);
    LRESULT OnRichEditTextChanged(WPARAM, LPARAM);
    LRESULT OnRichEditEnterKeyDown(WPARAM, LPARAM);
    LRESULT OnRichEditSetfocus(WPARAM, LPARAM);
    LRESULT OnRichEditKillfocus(WPARAM, LPARAM);
    LRESULT OnRichEditTextChangedTwo(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()
};
