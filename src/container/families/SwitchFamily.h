// Label bars.
#pragma once

#include "container/families/EditFamily.h"

class CSwitchEx;

class SwitchFamily : public EditFamily
{
public:
    bool Switch_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override;
    bool Switch_SetStyle(int id, int style) override;
    bool Switch_SetFontColorSchema(int id, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF,
                                   COLORREF, COLORREF, int fontHeight, const std::string& faceName) override;
    bool Switch_SetSpecialTextColor(int id, int index, COLORREF colour) override;
    bool Switch_InsertLabel(int id, int index, const std::string& caption, const std::string& tip) override;
    bool Switch_ModifyLabel(int id, int index, const std::string& caption, const std::string& tip) override;
    bool Switch_EnableMsg(int id, bool enable) override;
    bool Switch_ClearAllLabel(int id) override;
    int Switch_GetTabNum(int id) override;
    bool Switch_SetCurLabel(int id, int label) override;
    int Switch_GetCurLabel(int id) override;

protected:
    SwitchFamily();
    LRESULT OnSwitchChanged(WPARAM id, LPARAM label);
    DECLARE_MESSAGE_MAP()

private:
    template <class Call, class Answer = bool> Answer WithSwitch(int id, Call call, Answer otherwise = false) const
    {
        return With<CSwitchEx>(id, WT_Switch, call, otherwise);
    }
    void Switch_Flush(int id);

    std::map<int, bool> m_mapSwitchMsg; // whether a bar's clicks are told
};
