// Number fields. Still to come.
#pragma once

#include "container/families/ButtonFamily.h"

class SpinFamily : public ButtonFamily
{
public:
    bool Spin_AddWnd(int x, int y, int width, int height, int& id) override { return false; }
    int Spin_GetValue(int id) override { return -1; }
    bool Spin_SetValue(int id, int value, bool notify) override { return false; }
    bool Spin_GetRange(int id, int& min, int& max) override { return false; }
    bool Spin_SetRange(int id, int min, int max) override { return false; }
    bool Spin_GetReadOnly(int id) override { return false; }
    bool Spin_SetReadOnly(int id, bool readOnly) override { return false; }
    bool Spin_ShowPopUp(int id, bool on) override { return false; }
    bool Spin_ShowSpin(int id, bool on) override { return false; }
    bool Spin_ShowMeter(int id, bool on) override { return false; }
    bool Spin_NotifyLiveupdate(int id, bool on) override { return false; }

protected:
    SpinFamily();
    LRESULT OnSpinPosChanged(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()
};
