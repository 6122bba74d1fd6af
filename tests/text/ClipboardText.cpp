#include "testing/Testing.h"

#include "text/ClipboardText.h"

namespace {

class ClipboardTextTest : public DesktopTest
{
protected:
    static std::string Cells(std::string_view rest) // as a grid would place them
    {
        std::string cells;
        int row = 0, col = 0;
        for (CutCell cell {"", '\n'}; cell.end == '\t' || !rest.empty();) {
            cell = CutCellOff(rest);
            cells += std::to_string(row) + std::to_string(col) + "=" + std::string(cell.text) + " ";
            cell.end == '\t' ? ++col : (++row, col = 0);
        }
        return cells;
    }
};
}

TEST_F(ClipboardTextTest, CellsComeInTheirRowsAndColumns)
{
    EXPECT_EQ(Cells("a\tb\r\nc\t\n\n\td"), "00=a 01=b 10=c 11= 20= 30= 31=d ");
    EXPECT_EQ(Cells("a\r\n"), "00=a "); // spreadsheets end their last line
    EXPECT_EQ(Cells("a\t"), "00=a 01= ");
    EXPECT_EQ(Cells(""), "");
}

TEST_F(ClipboardTextTest, TextsGoToTheClipboardAndComeBack)
{
    EXPECT_TRUE(PutOnClipboard(host, "贵州茅台\t1500"));
    EXPECT_EQ(ClipboardText(host), "贵州茅台\t1500");
    COleDataObject data;
    ASSERT_TRUE(data.AttachClipboard());
    EXPECT_EQ(TextOf(data), "贵州茅台\t1500");

    ASSERT_TRUE(OpenClipboard(host)); // and holds no text
    EmptyClipboard();
    CloseClipboard();
    EXPECT_EQ(ClipboardText(host), std::nullopt);
}
