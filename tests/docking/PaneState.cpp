// Layouts that come back.
#include "PaneFixture.h"
#include "Records.h"
#include "testing/ScratchFolder.h"

// Saves layouts as bytes, loads them back and feeds the loader damaged ones. Saved() and Record()
// give the same kind of string, so a saved layout can be compared with one written by hand, and
// Load() takes either. A record names its tabs by control id, so `known` must hold the matching
// tabs before a load; Know() or SaveTabs() fills it.
class LayoutTest : public PaneTest
{
protected:
    bool Load(const std::string& record, bool skipMissing = false)
    {
        // The layout is loaded and laid out in one go; what it answers is whether the record was
        // accepted.
        return LoadFrom(record.data(), record.size(),
                        [&](CArchive* archive) { return panes->LoadStateAndUpdate(archive, &known, skipMissing); });
    }
    // The type of each argument decides its bytes: int 4, BYTE 1, double 8. That is why letters
    // are passed as int('a').
    template <class... Numbers> static std::string Record(Numbers... numbers) // each with its own width
    {
        std::string record;
        (record.append(reinterpret_cast<const char*>(&numbers), sizeof numbers), ...);
        return record;
    }
    std::string Saved() const
    {
        CMemFile file;
        CArchive archive(&file, CArchive::store);
        EXPECT_TRUE(panes->SaveState(&archive));
        // Closing writes out what the archive still buffers; before that the file's length may
        // fall short.
        archive.Close();
        std::string record(file.GetLength(), 0);
        file.SeekToBegin();
        file.Read(record.data(), file.GetLength());
        return record;
    }
    void Know(const char* letters)
    {
        for (; *letters; ++letters)
            known.Add(Page(*letters), std::string(1, *letters).c_str(), -1);
    }

    MultiPaneCtrl::Tabs known;
    static constexpr BYTE kBeside = 1, kBelow = 0;
};

TEST_F(LayoutTest, TheRecordIsAsItAlwaysWas)
{
    // A pane is 0 children, then the number of tabs, the index of the selected one if there are
    // two or more, and the ids. A line is the number of children, a byte for its direction, the
    // children, and last their portions. The inner line's 0.5, 0.5 therefore come before the outer
    // 0.25, 0.75.
    EXPECT_EQ(Saved(), Record(0, 0));
    Build("a[b]");
    EXPECT_EQ(Saved(), Record(0, 2, 1, int('a'), int('b')));
    Begin();
    Build("h(a v(b c))");
    panes->SetPortion(PaneOf('a'), 0.25, SPACE_NEXT);
    EXPECT_EQ(Saved(),
              Record(2, kBeside, 0, 1, int('a'), 2, kBelow, 0, 1, int('b'), 0, 1, int('c'), 0.5, 0.5, 0.25, 0.75));
}

TEST_F(LayoutTest, AnArrangementComesBackWhole)
{
    const ScratchFolder folder;
    CWinApp& app = *AfxGetApp();
    app.m_strProfile = folder / "layout.ini";
    Build("h(ab[c] v(d ef[g]) h)");
    const int percents[] = {20, 50, 30};
    panes->SetPortions(nullptr, percents);
    TabsOf('a').Disable(panes->GetTabWithWindowID('a'), true);
    TabsOf('e').SetTabData(panes->GetTabWithWindowID('e'), 77);
    Update();
    const std::string tree = Tree();
    const auto picture = Picture(*panes).pixels;
    // Taken before DeleteAll(), while there are still tabs to collect.
    ASSERT_TRUE(panes->SaveTabs(&known));
    ASSERT_TRUE(panes->SaveState(&app, "Layout", "Panes"));
    panes->DeleteAll();
    Build("v(h a)");
    EXPECT_TRUE(panes->LoadStateAndUpdate(&app, "Layout", "Panes", &known, false));
    Pump();
    EXPECT_EQ(Tree(), tree);
    EXPECT_EQ(Visible(), "cdgh");
    EXPECT_EQ(Picture(*panes).pixels, picture);
    EXPECT_EQ(TabsOf('e').GetTabData(panes->GetTabWithWindowID('e')), 77);
    // A name that was never saved fails before anything is touched.
    EXPECT_FALSE(panes->LoadState(&app, "Layout", "Nothing", &known, false));
    EXPECT_EQ(Tree(), tree);
    // The application object outlives the test, but the folder does not.
    app.m_strProfile.Empty();
}

TEST_F(LayoutTest, MissingPagesAreSkippedOrRefused)
{
    Build("h(ab[c] v(d e))");
    const std::string saved = Saved();
    // 'a' and 'e' are missing. The saved index 2 meant 'c', which is now at 1, and the pane of 'e'
    // goes together with its line.
    Know("bcd");
    EXPECT_TRUE(Load(saved, true));
    EXPECT_EQ(Tree(), "h(b[c] d)") << "the selected tab is still the one that was saved";
    EXPECT_FALSE(Load(saved, false));
    // A refused load leaves one empty pane, not the arrangement from before.
    EXPECT_EQ(Tree(), "-");
    AddTabs(nullptr, "ab");
    Update();
    EXPECT_EQ(Visible(), "a");
}

TEST_F(LayoutTest, ADamagedRecordIsRefusedAndThePanesStayUsable)
{
    Know("ab");
    // A hundred thousand lines, each the only child of the one before: reading them by plain
    // recursion could use up the stack.
    std::string deep;
    for (int i = 0; i < 100000; ++i)
        deep += Record(1, kBeside);
    // Portions can be wrong in several ways: -0.5 and 1.5 add up to 1 but leave the range, and NaN
    // slips through simple comparisons.
    const double nan = std::nan("");
    // clang-format off
    const std::string records[] = {
        "",
        Record(2, kBeside, 0, 1, int('a')),                                // cut off
        Record(2, kBeside, 0, 1, int('a'), 0, 1, int('b'), 0.5, nan),      //
        Record(2, kBeside, 0, 1, int('a'), 0, 1, int('b'), -0.5, 1.5),     //
        Record(2, kBeside, 0, 1, int('a'), 0, 1, int('b'), 1.5, 0.5),      //
        deep,                                                              //
        Record(INT_MAX, kBeside, 0, INT_MAX, int('a')),                    //
    };
    // clang-format on
    for (const std::string& record : records) {
        SCOPED_TRACE(record.size());
        EXPECT_FALSE(Load(record));
        Pump();
        panes->DeleteAll();
        Build("h(a b)");
        EXPECT_EQ(Visible(), "ab");
    }
    // The index 9 is out of range for two tabs; this is forgiven, and the first one is selected.
    EXPECT_TRUE(Load(Record(0, 2, 9, int('a'), int('b'))));
    EXPECT_EQ(Tree(), "[a]b");

    // Without a window both calls fail, and SaveTabs() still empties the list it was given.
    MultiPaneCtrl notMade;
    EXPECT_FALSE(notMade.SaveTabs(&known));
    EXPECT_EQ(known.GetCount(), 0);
    EXPECT_FALSE(LoadFrom({0, 0}, [&](CArchive* archive) { return notMade.LoadState(archive, &known, true); }));
}
