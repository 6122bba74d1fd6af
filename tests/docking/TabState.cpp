/*
 * Saves the order and selection of four tabs as a row of numbers and loads it back, also from
 * records that are stale or damaged.
 */
#include "Records.h"
#include "TabFixture.h"

TEST_F(TabTest, TheOrderAndTheSelectedTabComeBack)
{
    Add({"a", "b", "c", "d"});
    tabs->SetSel(Tab("b"));
    // The count comes first, then the index of the selected tab, then the page numbers in tab
    // order.
    EXPECT_EQ(RecordOf(*tabs), (std::vector {4, 1, 101, 102, 103, 104}));
    const struct
    {
        const char* what;
        std::vector<int> record;
        bool loaded;
        const char* order;
    } cases[] = {
        {"another order", {4, 3, 103, 101, 104, 102}, true, "c a d [b]"},
        {"tabs that came since", {2, 1, 104, 103}, true, "d a b [c]"},
        {"a single one", {1, 102}, true, "a [b] c d"},
        {"an index that names nothing", {4, 9, 102, 101, 103, 104}, true, "b [a] c d"},
        {"a page that is missing", {3, 0, 103, 777, 101}, false, "c [a] b d"},
        {"more than there are", {6, 0, 104, 104, 104, 104, 104, 104}, false, "d [a] b c"},
        {"a record that is cut off", {4, 1, 103}, false, "c [a] b d"},
        {"nothing", {}, false, "[a] b c d"},
    };
    const auto load = [&](CArchive* archive) { return tabs->LoadState(archive); };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // Each case starts from a b c d with a selected, whatever the one before left.
        ASSERT_TRUE(LoadFrom({4, 0, 101, 102, 103, 104}, load));
        // The reset selects a, so only with b chosen beforehand can the expected [b] show.
        if (each.record.size() == 2)
            tabs->SetSel(Tab("b"));
        EXPECT_EQ(LoadFrom(each.record, load), each.loaded);
        EXPECT_EQ(Order(), each.order);
    }
}
