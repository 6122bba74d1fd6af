// Web pages.
#pragma once

#include "container/families/PieFamily.h"

class CWebBrowser2;

class WebFamily : public PieFamily
{
public:
    bool Web_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override;
    bool Web_Navigate(int id, const std::string& url) override;
    bool Web_EnablePopNoIEWindow(int id, bool enable) override; // links to new windows open in the same one
    bool Web_GetSilent(int id) override;
    bool Web_SetSilent(int id, bool silent) override;

protected:
    WebFamily();
    LRESULT OnWebWindowClosing(WPARAM, LPARAM);
    LRESULT OnWebNavigate(WPARAM, LPARAM);
    LRESULT OnWebNewWindow2Explorer(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    template <class Call> bool WithBrowser(int id, Call call) const; // false also when the browser refuses
    int BrowserIn(WPARAM, LPARAM) const; // the id of the one that either value names; -1: none does
};
