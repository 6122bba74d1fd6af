// Timers that do not wait for the message loop, and sounds.
#pragma once

#include "windows.h"

typedef UINT MMRESULT;
typedef void(CALLBACK* LPTIMECALLBACK)(UINT id, UINT, DWORD_PTR user, DWORD_PTR, DWORD_PTR);
constexpr UINT TIME_ONESHOT = 0, TIME_PERIODIC = 1, TIMERR_NOERROR = 0, TIMERR_NOCANDO = 97;
// Calls back on a thread that all these timers share. One that is late leaves out the calls that it missed.
MMRESULT timeSetEvent(UINT milliseconds, UINT resolution, LPTIMECALLBACK, DWORD_PTR user, UINT flags); // 0: failed
// Waits for no call in progress, which may be sending to the caller's window. So `user` should name something that
// can be found gone, such as a window, not an object that the caller deletes next.
MMRESULT timeKillEvent(UINT id);

constexpr DWORD SND_SYNC = 0, SND_ASYNC = 1, SND_NODEFAULT = 2, SND_NOWAIT = 0x2000, SND_FILENAME = 0x20000,
                SND_RESOURCE = 0x40004;
// A WAV file, or a resource of kind "WAVE". The sound before it ends; null only ends that.
BOOL PlaySound(LPCSTR sound, HMODULE, DWORD flags);
