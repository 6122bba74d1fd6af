#include "container/families/SpinFamily.h"

#include "RegisteredMessages.h"
#include "controls/numeric/NumericEdit.h"

BEGIN_MESSAGE_MAP(SpinFamily, ButtonFamily)
    ON_REGISTERED_MESSAGE(NEN_CHANGED, OnSpinPosChanged)
END_MESSAGE_MAP()

SpinFamily::SpinFamily()
{
    Of(WT_Spin).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->Spin_AddWnd(x, y, width, height, id);
    };
    Of(WT_Spin).hearsInside = true;
    Of(WT_Spin).flush = [this](int id) {
        WithSpin(id, [this](CNumericEdit& spin) {
            spin.SetFont(&m_font);
            spin.Reset();
        });
    };
}

LRESULT SpinFamily::OnSpinPosChanged(WPARAM value, LPARAM window)
{
    return TellOf(GetWndIDByHwnd(window), &CContainerListener::OnSpinPosChanged, static_cast<int>(value));
}

bool SpinFamily::Spin_AddWnd(int x, int y, int width, int height, int& id)
{
    const auto make = [this](const CRect& rect, UINT control) {
        auto spin = std::make_unique<CNumericEdit>();
        if (!spin->Create(WS_VISIBLE | WS_TABSTOP, rect, this, control))
            return std::unique_ptr<CNumericEdit>();
        spin->SetFont(&m_font);
        spin->Reset();
        return spin;
    };
    return Add<CNumericEdit>(WT_Spin, x, y, width, height, id, make);
}

int SpinFamily::Spin_GetValue(int id) { return WithSpin(id, Pass(&CNumericEdit::GetPos), -1); }

bool SpinFamily::Spin_SetValue(int id, int value, bool notify)
{
    return WithSpin(id, Pass(&CNumericEdit::SetPos, value, notify));
}

bool SpinFamily::Spin_GetRange(int id, int& min, int& max)
{
    return WithSpin(id, Pass(&CNumericEdit::GetRange, min, max));
}

bool SpinFamily::Spin_SetRange(int id, int min, int max)
{
    return WithSpin(id, Pass(&CNumericEdit::SetRange, min, max));
}

bool SpinFamily::Spin_GetReadOnly(int id)
{
    return WithSpin(id, [](CNumericEdit& spin) { return spin.GetReadOnly() != FALSE; });
}

bool SpinFamily::Spin_SetReadOnly(int id, bool readOnly)
{
    return WithSpin(id, Pass(&CNumericEdit::SetReadOnly, readOnly));
}

bool SpinFamily::ShowPart(int id, DWORD style, bool on)
{
    return WithSpin(id, [&](CNumericEdit& spin) { spin.ModifyStyle(on ? 0 : style, on ? style : 0); });
}

bool SpinFamily::Spin_ShowSpin(int id, bool on) { return ShowPart(id, NUMEDIT_SPIN, on); }
bool SpinFamily::Spin_ShowPopUp(int id, bool on) { return ShowPart(id, NUMEDIT_POPUP, on); }
bool SpinFamily::Spin_ShowMeter(int id, bool on) { return ShowPart(id, NUMEDIT_METER, on); }
bool SpinFamily::Spin_NotifyLiveupdate(int id, bool on) { return ShowPart(id, NUMEDIT_LIVEUPDATE, on); }
