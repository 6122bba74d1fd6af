// A pop-up that holds the mouse for as long as it is open and deletes itself afterwards: a palette, a slider.
//
//     auto slider = std::make_unique<Slider>(); // the caller's until it is open
//     if (slider->Create(owner))                // makes the window, and ends with "return HoldMouse(owner);"
//         slider.release();
//
// It closes with the page that its owner stands on. What ends it otherwise is its own business: a release, a key. It
// then calls Close.
#pragma once

#include "windows/PageWatch.h"

class CapturingPopup : public CWnd
{
public:
    ~CapturingPopup() override;

protected:
    CapturingPopup();

    // The window is made. False: whoever heard of that, or lost the mouse, has ended it; the object is the caller's
    // then.
    bool HoldMouse(HWND owner);

    // Lets the mouse go, tells the owner, who may end the pop-up and himself, and ends what is left. The object is gone
    // afterwards. Once is enough: what the telling brings about closes it no second time.
    void Close(std::function<void()> tell = {});

    // Another window has the mouse now and will get the release: a message box, another application. A pop-up that
    // stays open all the same does nothing here, and may take the mouse back later.
    virtual void OnMouseTaken() { Close(); }
    virtual void OnPageHidden() { OnMouseTaken(); } // and the owner with it
    void LeaveMouse();                              // for a dialog of its own: it is not taken then
    void TakeMouseBack();

    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override;
    void PostNcDestroy() override;

private:
    std::unique_ptr<PageWatch> m_page; // that the owner stands on
    enum { NotYetOpen, Open, LeavingMouse, Closing } m_state = NotYetOpen;
    bool m_ownsItself = false;
};
