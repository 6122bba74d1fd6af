// A library that tests load: it says what happens to it, in order.
#include "win/module.h"
#include "windows.h"

typedef void (*Listener)(const char*);
static Listener g_listener;
static char g_history[64];

static void say(const char* what)
{
    if (g_listener)
        g_listener(what);
    else
        strcat(strcat(g_history, what), " ");
}

struct Static
{
    Static() { say("made"); }
    ~Static() { say("gone"); }
};
static Static g_static;

BOOL DllMain(HINSTANCE, DWORD reason, void*)
{
    say(reason == DLL_PROCESS_ATTACH ? "start" : "stop");
    return !getenv("REFUSE_THE_SAMPLE");
}

extern "C" const char* Listen(Listener listener)
{
    g_listener = listener;
    return g_history;
}
