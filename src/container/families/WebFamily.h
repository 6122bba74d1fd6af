// Web pages. Still to come.
#pragma once

#include "container/families/PieFamily.h"

class WebFamily : public PieFamily
{
public:
    bool Web_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override { return false; }
    bool Web_Navigate(int id, const std::string& url) override { return false; }
    bool Web_EnablePopNoIEWindow(int id, bool enable) override { return false; }
    bool Web_GetSilent(int id) override { return false; }
    bool Web_SetSilent(int id, bool silent) override { return false; }

protected:
    WebFamily();
    LRESULT OnWebWindowClosing(WPARAM, LPARAM);
    LRESULT OnWebNavigate(WPARAM, LPARAM);
    LRESULT OnWebNewWindow2Explorer(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()
};
