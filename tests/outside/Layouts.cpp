#include "tests/outside/Outside.h"

#include "docking/looks/PaneStyles.h"

static std::string Saved(const std::function<bool(CArchive*)>& save)
{
    CMemFile file;
    CArchive archive(&file, CArchive::store);
    save(&archive);
    archive.Close();
    std::string bytes(file.GetLength(), 0);
    file.SeekToBegin();
    file.Read(bytes.data(), static_cast<UINT>(bytes.size()));
    return bytes;
}

static void Load(const std::string& bytes, const std::function<bool(CArchive*)>& load)
{
    std::string copy = bytes;
    CMemFile file(reinterpret_cast<BYTE*>(copy.data()), static_cast<UINT>(copy.size()));
    CArchive archive(&file, CArchive::load);
    load(&archive);
}

// --- panes ---

namespace {

struct Panes
{
    MultiPaneCtrlComplex control;
    std::vector<std::unique_ptr<CWnd>> pages;
    MultiPaneCtrl::Tabs known;

    Panes()
    {
        control.InstallStyle(&control.m_VS2008_bars_blue);
        control.SetDefaultSystemImageList();
        control.Create(AfxGetMainWnd(), WS_CHILD | WS_VISIBLE, CRect(0, 0, 400, 300), 1);
        control.ConvertToLine(control.GetRoot(), true);
        control.Add(control.GetRoot());
        for (int id = 'a'; id <= 'd'; ++id) {
            pages.push_back(std::make_unique<CWnd>());
            pages.back()->Create(AfxRegisterWndClass(0), "page", WS_CHILD, CRect(), &control, id);
            control.AddTab(control.GetPane(control.GetRoot(), id % 2), *pages.back(), "page", -1);
        }
        control.Update();
        control.SaveTabs(&known);
    }
};

}

static const Reads panes(
    "panes",
    [] {
        return Samples {Saved([all = std::make_shared<Panes>()](CArchive* to) { return all->control.SaveState(to); })};
    },
    [](const std::string& bytes) {
        Panes all;
        Load(bytes, [&](CArchive* from) { return all.control.LoadStateAndUpdate(from, &all.known, bytes.size() % 2); });
        Pump();
        all.control.MoveWindow(0, 0, 300, 200);
        Pump();
    },
    {std::string("a\0\0\0", 4), std::string("\1\0\0\0", 4), std::string("\2\0\0\0\1", 5),
     std::string("\0\0\0\0\0\0\xE0\x3F", 8)});

// --- tabs ---

namespace {

struct Tabs
{
    TabCtrlStyle_base look;
    TabCtrl control;
    std::vector<std::unique_ptr<CWnd>> pages;

    Tabs()
    {
        control.InstallStyle(&look);
        control.SetDefaultSystemImageList();
        control.Create(AfxGetMainWnd(), WS_CHILD | WS_VISIBLE, CRect(0, 0, 400, 300), 1);
        for (int id = 'a'; id <= 'd'; ++id) {
            pages.push_back(std::make_unique<CWnd>());
            pages.back()->Create(AfxRegisterWndClass(0), "page", WS_CHILD, CRect(), &control, id);
            control.Add(*pages.back(), "page", -1);
        }
        control.Update(true);
    }
};

}

static const Reads tabs(
    "tabs",
    [] {
        return Samples {Saved([all = std::make_shared<Tabs>()](CArchive* to) { return all->control.SaveState(to); })};
    },
    [](const std::string& bytes) {
        Tabs all;
        Load(bytes, [&](CArchive* from) { return all.control.LoadState(from); });
        all.control.Update(true);
        Pump();
    },
    {std::string("a\0\0\0", 4), std::string("\1\0\0\0", 4), "\xFF\xFF\xFF\xFF"});
