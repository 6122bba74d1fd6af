// Windows that go while one of them reports to the host.
//
// A host that rebuilds its page on a click deletes the very window whose code is still running. Such a window vanishes
// at once and is deleted from the message loop, when no report is under way any more.
#pragma once

#include "ZAMCommon.h"

class EventReport // lives as long as the host is being told
{
public:
    EventReport() { ++s_underWay; }
    ~EventReport() { --s_underWay; }
    EventReport(const EventReport&) = delete;
    EventReport& operator=(const EventReport&) = delete;
    static bool IsUnderWay() { return s_underWay > 0; }

private:
    static int s_underWay;
};

// Destroys the window and deletes its object, now or after the report. In that order: a grid before its frame.
void DiscardWindow(CWnd*);
void DiscardLater(std::function<void()>); // the same for what is not a CWnd
