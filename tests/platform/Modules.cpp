/*
 * Checks how libraries are loaded, searched and released, what their resources yield, and how
 * addresses and sounds are handed on. Most tests load one sample library, and those that do free
 * it again, because the count of loads decides when it is told of its end. The table of system
 * modules is shared by the whole program, so the fixture resets it after each test. The opener and
 * the player are replaced by functions that write into local variables, so they must be taken away
 * before the test returns.
 */
#include "SamplePath.h"

#include "kernel/Modules.h"
#include "kernel/ResourceText.h"
#include "kernel/Text.h"
#include "mmsystem.h"
#include "outside/Opener.h"
#include "outside/Sound.h"
#include "shellapi.h"
#include "testing/ScratchFolder.h"

#include <gtest/gtest.h>

namespace {

// Filled through a plain function pointer that the sample library calls, which is why it is
// global.
std::string g_heard;
void hear(const char* what) { g_heard += std::string(what) + " "; }

struct Modules : testing::Test
{
    const CString sample = SamplePath();
    ~Modules() override { kernel::ResetSystemModules(); }
};

}

TEST_F(Modules, TheEntryFunctionRunsWhileStaticObjectsStand)
{
    // The second round expects the same texts as the first, so the static objects of the library
    // must be made anew after it has gone.
    for (int round = 0; round < 2; ++round) { // a library can come again
        const HMODULE module = LoadLibrary(sample);
        ASSERT_NE(module, nullptr);
        // The same handle comes back, but the load counts. That is why two calls of FreeLibrary
        // follow, and only the second one ends the library.
        EXPECT_EQ(LoadLibrary(sample), module);
        EXPECT_EQ(GetModuleHandle("LibSample_Module.so"), module);
        const auto listen = reinterpret_cast<const char* (*)(void (*)(const char*))>(GetProcAddress(module, "Listen"));
        ASSERT_NE(listen, nullptr);
        // Listen returns what happened before anyone could listen and takes the function for what
        // comes later. "made" stands before "start", and "stop" before "gone" further down: the
        // entry function runs within the life of the static objects.
        EXPECT_STREQ(listen(&hear), "made start ");
        EXPECT_EQ(GetProcAddress(module, "GetTickCount"), nullptr); // only what is its own
        g_heard.clear();
        FreeLibrary(module);
        EXPECT_EQ(g_heard, "");
        FreeLibrary(module);
        EXPECT_EQ(g_heard, "stop gone ");
        EXPECT_EQ(GetModuleHandle("libsample_module.so"), nullptr);
    }
    // With this variable set the sample refuses to start, and the load must fail with an error of
    // its own. It is unset again for the tests that load the sample later.
    setenv("REFUSE_THE_SAMPLE", "", 1);
    EXPECT_EQ(LoadLibrary(sample), nullptr);
    EXPECT_EQ(GetLastError(), ERROR_DLL_INIT_FAILED);
    unsetenv("REFUSE_THE_SAMPLE");
    EXPECT_EQ(LoadLibrary("nothing.so"), nullptr);
}

// Else whoever can put a file into the folder that a program is started in has it run.
TEST_F(Modules, APlainNameIsNoFileOfTheCurrentFolder)
{
    const ScratchFolder folder;
    const auto before = std::filesystem::current_path();
    // A real library is copied, so that the failure below can only come from the way a plain name
    // is searched. Loading it as "./planted.so" proves that the file is good.
    std::filesystem::copy_file(kernel::ToMachinePath(sample), std::string(folder / "planted.so"));
    std::filesystem::current_path(std::string(folder / ""));
    EXPECT_EQ(LoadLibrary("planted.so"), nullptr);
    const HMODULE named = LoadLibrary("./planted.so");
    EXPECT_NE(named, nullptr);
    FreeLibrary(named);
    // The current folder belongs to the whole process. The checks above do not stop the test when
    // they fail, so this line is still reached.
    std::filesystem::current_path(before);
}

TEST_F(Modules, ASystemModuleStartsWhenItIsFirstLoaded)
{
    kernel::ProvideSystemModule("started.dll", {{}, [] { hear("started"); }});
    // A provided module outlives the reset, as the next lookup shows.
    kernel::ResetSystemModules();
    g_heard.clear();
    // Asking for the handle finds the module without starting it.
    EXPECT_NE(GetModuleHandle("started.dll"), nullptr);
    EXPECT_EQ(g_heard, "");
    EXPECT_NE(LoadLibrary("Started.dll"), nullptr);
    // Case and a left-out ".dll" make no difference, and the second load does not start it again.
    EXPECT_NE(LoadLibrary("started"), nullptr);
    EXPECT_EQ(g_heard, "started ");
}

TEST_F(Modules, TheSystemsOwnAreFoundByNameAndCanBeReplaced)
{
    const auto find = [](const char* file, const char* function) {
        return GetProcAddress(LoadLibrary(file), function);
    };
    EXPECT_NE(find("MSIMG32", "GradientFill"), nullptr);
    EXPECT_EQ(find("msimg32.dll", "Nothing"), nullptr);
    EXPECT_EQ(LoadLibrary("uxtheme.dll"), nullptr);
    // The first number tells the function the size of the structure, 20 bytes. It fills in the
    // rest, beginning with the major version.
    DWORD version[5] = {sizeof version};
    const auto ask = reinterpret_cast<HRESULT (*)(DWORD*)>(find("comctl32.dll", "DllGetVersion"));
    EXPECT_EQ(ask(version), 0);
    EXPECT_EQ(version[1], 5u);

    // The plus turns the lambda into a plain function pointer.
    kernel::SetSystemModule("uxtheme.dll", {{"IsThemeActive", +[] { return TRUE; }}});
    EXPECT_NE(find("UxTheme.dll", "IsThemeActive"), nullptr);
    kernel::RemoveSystemModule("msimg32.dll");
    EXPECT_EQ(LoadLibrary("msimg32.dll"), nullptr);
}

TEST_F(Modules, ResourcesAreTextsInGbkAndFiles)
{
    const HMODULE module = LoadLibrary(sample);
    char text[64];
    // The length counts bytes of GBK, two for each Chinese character: 4 + 1 + 4 + 1 + 1 + 1 + 8 =
    // 20.
    EXPECT_EQ(LoadString(module, 100, text, sizeof text), 20);
    EXPECT_STREQ(text, "合计 \"%d\"\t# 不是注释");
    EXPECT_EQ(LoadString(module, 101, text, sizeof text), 0);

    const auto dialog = kernel::LoadDialogTemplate(module, MAKEINTRESOURCE(200));
    // Stops the test here if the items are not there, since they are indexed below.
    ASSERT_TRUE(dialog && dialog->items.size() == 2);
    EXPECT_EQ(dialog->font, "宋体");
    EXPECT_EQ(dialog->style, WS_CHILD | WS_VISIBLE | DS_SETFONT);
    EXPECT_EQ(dialog->items[0].text, "卖五");
    EXPECT_EQ(dialog->items[0].style, WS_CHILD | SS_RIGHT);
    EXPECT_EQ(dialog->items[1].className, "SysMonthCal32");
    EXPECT_EQ(dialog->items[1].exStyle, WS_EX_CLIENTEDGE);

    const auto menu = kernel::LoadMenuTemplate(module, MAKEINTRESOURCE(300));
    ASSERT_TRUE(menu && menu->size() == 2 && (*menu)[0].items.size() == 3);
    EXPECT_EQ((*menu)[0].items[0].text, "跟买盘\tF5");
    EXPECT_EQ((*menu)[0].items[2].flags, MF_GRAYED);
    EXPECT_EQ((*menu)[1].id, 1u);

    const HRSRC bitmap = FindResource(module, MAKEINTRESOURCE(400), RT_BITMAP);
    // A bitmap resource has no file header. The 40 bytes of the description leave 4 for the
    // pixels.
    EXPECT_EQ(SizeofResource(module, bitmap), 44u);
    EXPECT_EQ(*static_cast<DWORD*>(LockResource(LoadResource(module, bitmap))), 40u); // its description comes first
    // "#500" is another way to write the number 500; the type is a name of its own.
    EXPECT_STREQ(static_cast<char*>(LockResource(LoadResource(module, FindResource(module, "#500", "text")))),
                 "plain text");
    EXPECT_EQ(FindResource(nullptr, MAKEINTRESOURCE(400), RT_BITMAP), nullptr); // the program has none
    FreeLibrary(module);
}

TEST(Opening, HandsTheWholeAddressToTheOpener)
{
    std::vector<std::string> opened;
    // Notes each target and reports failure for those that begin with "!", so that both outcomes
    // can be tried.
    outside::SetOpener([&](const std::string& target) { return opened.push_back(target), target[0] != '!'; });
    // Quotes, a semicolon, an ampersand and blanks must arrive as one unbroken target.
    const char* const address = "http://a.cn/?q=1&b=\"; rm x\" 中";
    // ShellExecute reports success by a value above 32.
    EXPECT_GT(reinterpret_cast<INT_PTR>(ShellExecute(nullptr, "open", address, nullptr, nullptr, SW_SHOW)), 32);
    SHELLEXECUTEINFO info {sizeof info, SEE_MASK_FLAG_NO_UI, nullptr, "open", "!none"};
    EXPECT_FALSE(ShellExecuteEx(&info));
    EXPECT_EQ(opened, (std::vector<std::string> {address, "!none"}));
    outside::SetOpener(nullptr);
}

TEST_F(Modules, SoundsComeFromFilesAndResources)
{
    std::string heard;
    outside::SetPlayer([&](const outside::Sound& sound) {
        // A "!" marks a sound that the caller waits for.
        heard += sound.name + ":" + std::string(sound.wave) + (sound.waits ? "! " : " ");
        return true;
    });
    const ScratchFolder folder;
    folder.Write("tick.wav", "tick");
    const HMODULE module = LoadLibrary(sample);
    EXPECT_TRUE(PlaySound(folder / "tick.wav", nullptr, SND_FILENAME | SND_NODEFAULT));
    EXPECT_TRUE(PlaySound(MAKEINTRESOURCE(501), module, SND_RESOURCE | SND_ASYNC));
    EXPECT_FALSE(PlaySound(MAKEINTRESOURCE(500), module, SND_RESOURCE));
    EXPECT_FALSE(PlaySound(folder / "none.wav", nullptr, SND_FILENAME));
    EXPECT_FALSE(PlaySound(folder / "", nullptr, SND_FILENAME));
    EXPECT_TRUE(PlaySound(nullptr, nullptr, 0));
    // The file is waited for, the resource with SND_ASYNC is not. The call without a name reaches
    // the player as an empty sound, ":! ", and the three that failed do not reach it.
    EXPECT_EQ(heard, std::string(folder / "tick.wav") + ":tick! #501:plain text :! ");
    FreeLibrary(module);
    outside::SetPlayer(nullptr);
}
