#include "windows/WindowClass.h"

bool RegisterControlClass(const char* name, UINT style, LPCSTR cursor, HBRUSH background)
{
    WNDCLASS window;
    if (GetClassInfo(AfxGetInstanceHandle(), name, &window))
        return true;
    window = {};
    window.style = style;
    window.lpfnWndProc = ::DefWindowProc;
    window.hInstance = AfxGetInstanceHandle();
    window.hCursor = LoadCursor(nullptr, cursor);
    window.hbrBackground = background;
    window.lpszClassName = name;
    return AfxRegisterClass(&window);
}
