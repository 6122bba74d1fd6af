// A page with a text that a person writes, formats, links, and keeps as RTF.
#pragma once

#include "Page.h"

#include "controls/richedit/RulerRichEditCtrl.h"

// A derived page supplies the editor; the bar, the change flag, loading and saving all work
// through Editor().
class NotePage : public TextPage
{
public:
    using TextPage::TextPage;

protected:
    // The text starts at 12 + 24 + 8 = 44, below the row of buttons.
    static constexpr int kMargin = 12, kRow = 24, kTop = kMargin + kRow + 8; // of the text

    CRulerRichEditCtrl& Editor() override = 0;
    CRichEditCtrl& Text() { return Editor().GetRichEditCtrl(); }
    void AddBar(int x);
    void AddButton(int& x, UINT id, const char* text, int width = 64);
    void Say(const CString& news) override { m_said.SetWindowText(news); }

    bool IsChanged() override { return Text().GetModify(); }
    bool Load(CString& path) override { return IsDone(Editor().Load(path)); }
    bool Store(CString& path) override { return IsDone(Editor().Save(path)); }
    BOOL PreTranslateMessage(MSG*) override;
    DECLARE_MESSAGE_MAP()

private:
    enum : UINT { kLink = 100, kOpen, kSave, kSaid };
    void OnLink();
    // The changed mark goes only after success, so a text whose saving failed still counts as
    // changed. Loading clears it too, since a text just read has no changes.
    bool IsDone(bool done)
    {
        if (done)
            Text().SetModify(FALSE);
        return done;
    }

    CStatic m_said;
};
