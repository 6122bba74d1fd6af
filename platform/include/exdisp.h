// The web browser as a control: its class, and the numbers of its members and events.
#pragma once

#include "oaidl.h"

constexpr CLSID CLSID_WebBrowser {0x8856F961, 0x340A, 0x11D0, {0xA9, 0x6B, 0x00, 0xC0, 0x4F, 0xD7, 0x05, 0xA2}};

// Whoever calls a member and the browser itself go by this one table.
// clang-format off
enum BrowserMember : DISPID {
    kBrowserName = 0, kBrowserGoBack = 100, kBrowserGoForward, kBrowserGoHome, kBrowserGoSearch, kBrowserNavigate,
    kBrowserRefresh2, kBrowserStop, kBrowserApplication = 200, kBrowserParent, kBrowserContainer, kBrowserDocument,
    kBrowserTopLevelContainer, kBrowserType, kBrowserLeft, kBrowserTop, kBrowserWidth, kBrowserHeight,
    kBrowserLocationName, kBrowserLocationURL, kBrowserBusy, kBrowserQuit = 300, kBrowserClientToWindow,
    kBrowserPutProperty, kBrowserGetProperty, kBrowserFullName = 400, kBrowserPath, kBrowserVisible, kBrowserStatusBar,
    kBrowserStatusText, kBrowserToolBar, kBrowserMenuBar, kBrowserFullScreen, kBrowserNavigate2 = 500,
    kBrowserQueryStatusWB, kBrowserExecWB, kBrowserShowBrowserBar, kBrowserOffline = 550, kBrowserSilent,
    kBrowserRegisterAsBrowser, kBrowserRegisterAsDropTarget, kBrowserTheaterMode, kBrowserAddressBar,
    kBrowserResizable, kBrowserHwnd = -515, kBrowserReadyState = -525, kBrowserRefresh = -550
};
// clang-format on

constexpr DISPID DISPID_BEFORENAVIGATE2 =
                     250,       // VTS_DISPATCH VTS_PVARIANT (address, flags, frame, data, headers) VTS_PBOOL
    DISPID_NEWWINDOW2 = 251,    // VTS_PDISPATCH VTS_PBOOL
    DISPID_WINDOWCLOSING = 263; // VTS_BOOL VTS_PBOOL

// Commands by number, and whether they are there and can be given now.
constexpr LONG OLECMDID_COPY = 12, OLECMDID_SELECTALL = 17, OLECMDID_REFRESH = 22, OLECMDID_STOP = 23,
               OLECMDF_SUPPORTED = 1, OLECMDF_ENABLED = 2;
constexpr SCODE OLECMDERR_E_NOTSUPPORTED = SCODE(0x80040100);

// clang-format off
enum READYSTATE : LONG { READYSTATE_UNINITIALIZED, READYSTATE_LOADING, READYSTATE_LOADED, READYSTATE_INTERACTIVE,
                         READYSTATE_COMPLETE };
// clang-format on
