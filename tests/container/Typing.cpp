// Somebody types into a field of a page while its host goes on working.
#include "ContainerFixture.h"
#include "grid/GridCtrl.h"

namespace {

using Events = std::vector<std::pair<const char*, std::function<void()>>>;

class TypingTest : public ContainerTest
{
protected:
    int id = -1, other = -1;

    struct Field
    {
        const char* kind;
        std::function<void()> make;
        std::function<std::string()> read;
        const char *typed, *more, *then;
        Events own; // beside what may happen to any
    };
    std::string Text(bool (IZAMContainer::*read)(int, std::string&))
    {
        std::string text;
        (page->*read)(id, text);
        return text;
    }
    std::string Date()
    {
        std::string date, time;
        page->DateTime_GetDateTime(id, date, time);
        return date;
    }
    CPoint CellMiddle(int row, int col)
    {
        CRect rect;
        dynamic_cast<CGridCtrl*>(Child(id))->GetCellRect(row, col, rect);
        return rect.CenterPoint();
    }
    void MakeBox()
    {
        page->Combo_AddWnd(10, 50, 120, 20, id, false);
        page->Combo_AddString(id, "10.00");
        page->Combo_AddString(id, "市价");
        page->Combo_SetCurSel(id, 0);
    }
};

TEST_F(TypingTest, AFigureStaysWholeWhateverHappensMeanwhile)
{
    const auto boxText = [&] { return Text(&IZAMContainer::Combo_GetWindowText); };
    const auto editText = [&] { return Text(&IZAMContainer::Edit_GetWindowText); };
    const Events any = {
        {"nothing", [] {}},
        {"a window comes", [&] { AddGrid(300, 10); }},
        {"it moves", [&] { page->MoveWndRect(id, 20, 60, 150, 24, true); }},
        {"the page shrinks", [&] { container->MoveWindow(0, 0, 100, 100); }},
        {"the page scrolls", [&] { page->SetScrollPos32(0, 5); }},
        {"another field changes", [&] { page->Spin_SetValue(other, 7, true); }},
        {"the wheel turns", [&] { Wheel(Child(id), 5, 5, -1); }},
    };
    const Field fields[] = {
        {"box",
         [&] { MakeBox(); },
         boxText,
         "17",
         "02.5",
         "1702.5",
         {{"an option comes", [&] { page->Combo_InsertString(id, 0, "对手价"); }},
          {"one goes", [&] { page->Combo_DeleteString(id, 0); }},
          {"there are others", [&] { page->Combo_ResetContent(id), page->Combo_AddString(id, "对手价"); }},
          {"its list opens", [] { Press(VK_F4); }},
          {"its looks", [&] { page->Combo_SetItemHeight(id, -1, 24), page->Combo_SetFont(id, 110, "宋体"); }}}},
        {"number",
         [&] { page->Spin_AddWnd(10, 50, 120, 24, id), page->Spin_SetRange(id, 100, 9000); },
         [&] { return std::to_string(page->Spin_GetValue(id)); },
         "17",
         "02",
         "1702",
         {{"there is more money", [&] { page->Spin_SetRange(id, 100, 50000); }},
          {"there is less", [&] { page->Spin_SetRange(id, 0, 1800); }},
          {"its parts", [&] { page->Spin_ShowMeter(id, false), page->Spin_ShowPopUp(id, false); }}}},
        {"text",
         [&] { page->Edit_AddWnd(10, 50, 120, 24, id, ""), page->Edit_SetReadOnly(id, false); },
         editText,
         "17",
         "02",
         "1702",
         {{"it is written anew", [&] { page->Edit_SetWindowText(id, editText(), 0, 9, "宋体"); }},
          {"its manner", [&] { page->Edit_SetSingleLine(id, true), page->Edit_SetLimitText(id, 6); }},
          {"its looks", [&] { page->Edit_ShowBorder(id, true), page->Edit_SetLineSpacing(id, 0); }}}},
        {"date",
         [&] { page->DateTime_AddWnd(10, 50, 120, 24, id, 0, false); },
         [&] { return Date(); },
         "20",
         "23-12-05",
         "20231205",
         {{"its range", [&] { page->DateTime_SetRange32(id, "20230101", "", "20240310", ""); }}}},
        {"cell",
         [&] {
             id = AddGrid(10, 50);
             page->Grid_SetEditable(id, true);
             page->Grid_SetItemText(id, 2, 1, "600");
             const CPoint at = CellMiddle(2, 1);
             Click(Child(id), at.x, at.y);
         },
         [&] { return page->Grid_GetItemText(id, 2, 1); },
         "17",
         "02",
         "1702",
         {{"a row comes", [&] { page->Grid_SetRowCount(id, 11); }},
          {"it gets another type", [&] { page->Grid_SetCellType(id, 2, 1, 1); }},
          {"its column fits its texts", [&] { page->Grid_AutoSizeColumn(id, 1, 0, true); }}}},
    };
    for (const Field& field : fields) {
        Events events = any;
        events.insert(events.end(), field.own.begin(), field.own.end());
        for (const auto& [what, happen] : events)
            for (const int leave : {VK_TAB, VK_RETURN, VK_LBUTTON}) {
                SCOPED_TRACE(std::string(field.kind) + ", " + what + ", left by " + std::to_string(leave));
                field.make();
                page->Spin_AddWnd(10, 10, 60, 24, other);
                page->SetFocusWnd(id);
                Press(VK_CONTROL, 'A');
                Type(field.typed);
                happen();
                Pump();
                Type(field.more);
                leave == VK_LBUTTON ? Click(Child(other), 20, 8) : Press(leave);
                EXPECT_EQ(field.read(), field.then);
                for (const int each : page->GetAllWndID())
                    page->DeleteWnd(each);
                container->MoveWindow(0, 0, 700, 500);
            }
    }
}
}
