// The system's scroll-bar functions answer for skinned windows from their skin, whoever calls them: the
// framework, the system's own controls, the host.
#include "scrolling/SkinnedBars.h"
#include "StartUp.h"

#include "interception.h"

namespace {
// One of them, and the skin's member that takes its place.
template <auto member, class Signature> struct Intercepted;
template <auto member, class Result, class... Arguments> struct Intercepted<member, Result(HWND, Arguments...)>
{
    static void Install(const char* name) { s_system = ReplaceFunction(name, &Answer); }
    static void Remove(const char* name) { RestoreFunction(name, &Answer); }

private:
    static Result Answer(HWND window, Arguments... arguments)
    {
        if (SkinnedBars* skin = SkinnedBars::Of(window))
            return (skin->*member)(arguments...);
        return s_system(window, arguments...);
    }
    static inline Result (*s_system)(HWND, Arguments...);
};
}
#define INTERCEPTED(name) Intercepted<&SkinnedBars::name, decltype(::name)>
#define INSTALL(name) INTERCEPTED(name)::Install(#name)
#define REMOVE(name) INTERCEPTED(name)::Remove(#name)

void InstallScrollBarFunctions()
{
    INSTALL(SetScrollInfo);
    INSTALL(GetScrollInfo);
    INSTALL(SetScrollPos);
    INSTALL(GetScrollPos);
    INSTALL(SetScrollRange);
    INSTALL(GetScrollRange);
    INSTALL(ShowScrollBar);
    INSTALL(EnableScrollBar);
}

void RemoveScrollBarFunctions()
{
    REMOVE(SetScrollInfo);
    REMOVE(SetScrollPos);
    REMOVE(GetScrollInfo);
    REMOVE(GetScrollPos);
    REMOVE(SetScrollRange);
    REMOVE(GetScrollRange);
    REMOVE(ShowScrollBar);
    REMOVE(EnableScrollBar);
}
