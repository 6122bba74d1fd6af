// Titles, and the navigation bar that leads to them: a page of several sections has a label for each title that the
// host wants there, and a click scrolls to it.
#pragma once

#include "container/families/PluginFamily.h"

class CColorTitle;
class CSwitchEx;

class TitleFamily : public PluginFamily
{
public:
    void InitWndPool(int count) override; // makes the bar first; without it there is no pool

    // --- The navigation bar ---
    void EnableNavigate(bool enable) override;
    void Navigate_ShowWnd(int x, int y, int width, int height) override;
    void Navigate_SetFontColorSchema(COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF,
                                     COLORREF, int, const std::string&) override;
    void Navigate_SetStyle(int style) override;

    // --- Titles ---
    bool Title_AddWnd(int x, int y, int cx, int cy, int& id, const std::string& text) override;
    void Title_IsAppendNavigate(int id, bool append, bool) override;
    bool Title_HideGoBack(int id, bool hide) override;
    bool Title_SetBkColor(int id, COLORREF) override;
    bool Title_SetTextColor(int id, COLORREF colour, bool flag) override;
    bool Title_SetTipText(int id, const std::string& text) override;
    bool Title_SetGoBackColor(int id, COLORREF normal, COLORREF hover) override;
    bool Title_SetFont(int id, int height, const std::string& face, bool bold) override;
    bool Title_SetGradient(int id, bool enable, COLORREF colour, int type) override;

protected:
    TitleFamily();
    void ForgetPage() override;
    void EndPage() override;
    LRESULT OnNavChanged(WPARAM message, LPARAM);
    LRESULT OnGoBack(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    struct NavInfo // one a title
    {
        int id;
        int message; // the label sends it; never another title's, also after this one has gone
        bool shown;
        CString text;
        int label = kNoLabel; // its place on the bar
    };
    static constexpr int kNoLabel = -1;
    template <class Call> bool WithTitle(int id, Call call) const { return With<CColorTitle>(id, WT_Title, call); }
    void Title_Flush(int id);
    bool CreateNavigate();
    void Navigate_Refresh();
    void RenumberNavigate();
    NavInfo* FindNavInfo(int id);
    void AddNavInfo(int id, const std::string& text);
    void DeleteNavInfo(int id);
    static CString NavText(const std::string& text); // cut between characters

    CSwitchEx* m_pNavigate = nullptr;
    CRect m_rcNavigate {0, 0, 0, 0}; // in the document
    std::vector<NavInfo> m_vecNavInfo;
    int m_nextNavMessage = 0;
};
