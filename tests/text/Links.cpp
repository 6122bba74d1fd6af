// Which links open, and that none starts a program.
#include "outside/Opener.h"
#include "testing/ScratchFolder.h"
#include "testing/Testing.h"

#include "text/Links.h"

namespace {

struct LinkTest : DesktopTest
{
    std::vector<std::string> opened;

    LinkTest()
    {
        outside::SetOpener([this](const std::string& target) { return opened.push_back(target), true; });
    }
    ~LinkTest() override { outside::SetOpener(nullptr); }
};

}

TEST_F(LinkTest, OnlyLinksOpenAndNoPrograms)
{
    for (const char* refused :
         {"c:\\www.exe", "(www.a.cn)", "WWW.A.CN", "file:c:/calc.exe", "file:c:/calc%2eEXE", "file:c:/calc.exe?x",
          "file:c:/a.bat#x", "url:file:c:/a.cmd.", "calc", "FILE:c:/calc.exe", "File://c:/www.pdf",
          "Url:file:///www.exe", "Url:FILE://c:/www.pdf", "smb://www.a.cn/a.exe", "mms://a.cn", "c://www.a.cn"})
        EXPECT_FALSE(OpenLink(refused)) << refused;
    EXPECT_TRUE(opened.empty());
    const char* const links[] = {"mailto:a@b.cn",      "file:c:/notice.pdf", "http://a.cn/setup.exe", "Http://www.a.cn",
                                 "HTTPS://a.cn/a.com", "mms://www.a.cn",     "Url:HTTP://www.a.cn"};
    for (const char* link : links)
        EXPECT_TRUE(OpenLink(link)) << link;
    EXPECT_EQ(opened.size(), std::size(links));
}

TEST_F(LinkTest, FilesThatTheDesktopWouldRunDoNotOpen)
{
    const ScratchFolder folder;
    const std::string place = LPCSTR(folder / "");
    const char tool[] = "\xE5\xB7\xA5"; // 工 as the machine writes it
    folder.Write(tool, "#!/bin/sh\n");
    std::filesystem::permissions(place + tool, std::filesystem::perms::owner_all);
    folder.Write("notes", "");
    for (const std::string& refused : {"file:" + place + "工", "file://" + place + "%E5%B7%A5",
                                       "url:file://localhost" + place + "工#x", "file:" + place + "a.desktop"})
        EXPECT_FALSE(OpenLink(refused.c_str())) << refused;
    EXPECT_TRUE(opened.empty());
    for (const std::string& link : {"file:" + place + "notes", "file://" + place})
        EXPECT_TRUE(OpenLink(link.c_str())) << link;
}
