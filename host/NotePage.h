// A page with a text that a person writes, formats, links, and keeps as RTF.
#pragma once

#include "Page.h"

#include "controls/richedit/RulerRichEditCtrl.h"

class NotePage : public TextPage
{
public:
    using TextPage::TextPage;

protected:
    static constexpr int kMargin = 12, kRow = 24, kTop = kMargin + kRow + 8; // of the text

    virtual CRulerRichEditCtrl& Editor() = 0;
    CRichEditCtrl& Text() { return Editor().GetRichEditCtrl(); }
    void AddBar(int x);
    void AddButton(int& x, UINT id, const char* text, int width = 64);
    void Say(const CString& news) { m_said.SetWindowText(news); }

    bool IsChanged() override { return Text().GetModify(); }
    bool Save() override;
    BOOL PreTranslateMessage(MSG*) override;
    DECLARE_MESSAGE_MAP()

private:
    enum : UINT { kLink = 100, kOpen, kSave, kSaid };
    void OnLink();
    void OnOpen();
    void OnSave();

    CStatic m_said;
};
