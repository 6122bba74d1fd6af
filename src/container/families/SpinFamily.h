// Number fields.
#pragma once

#include "container/families/ButtonFamily.h"

class CNumericEdit;

class SpinFamily : public ButtonFamily
{
public:
    bool Spin_AddWnd(int x, int y, int width, int height, int& id) override;
    int Spin_GetValue(int id) override;
    bool Spin_SetValue(int id, int value, bool notify) override;
    bool Spin_GetRange(int id, int& min, int& max) override;
    bool Spin_SetRange(int id, int min, int max) override;
    bool Spin_GetReadOnly(int id) override;
    bool Spin_SetReadOnly(int id, bool readOnly) override;
    bool Spin_ShowPopUp(int id, bool on) override;
    bool Spin_ShowSpin(int id, bool on) override;
    bool Spin_ShowMeter(int id, bool on) override;
    bool Spin_NotifyLiveupdate(int id, bool on) override;

protected:
    SpinFamily();
    LRESULT OnSpinPosChanged(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    template <class Call, class Answer = bool> Answer WithSpin(int id, Call call, Answer otherwise = false) const
    {
        return With<CNumericEdit>(id, WT_Spin, call, otherwise);
    }
    bool ShowPart(int id, DWORD style, bool on);
};
