/*
 * Collects the terminal's pages in one sorted list and gives their windows what they have in
 * common. A Page enters the list in its constructor, and Find and All read it from there.
 * PageWindow paints the ground, colours static controls and offers a table's copy menu; DialogPage
 * adds a dialog's keys, and TextPage guards unsaved text. In TextPage, opening and saving run
 * through the Load and Store of the derived page, and their outcome is told through Say.
 */
#include "Page.h"

#include "drawing/MemDC.h"
#include "drawing/Selected.h"
#include "grid/GridCtrl.h"

namespace {

// The rows give both the order and the headings. Those of one section must stand together, as the
// terminal's list starts a heading wherever the section changes.
constexpr struct
{
    const char *section, *page;
} kOrder[] = {
    {"行情", "Desk"},     {"行情", "Quotes"},   {"行情", "Grid"},      {"行情", "Market"},    {"走势", "Charts"},
    {"走势", "Analysis"}, {"走势", "Diagrams"}, {"走势", "Pictures"},  {"交易", "Cells"},     {"交易", "OrderForm"},
    {"交易", "History"},  {"交易", "Workbook"}, {"研究", "Research"},  {"研究", "RichText"},  {"研究", "Notes"},
    {"研究", "Script"},   {"研究", "Company"},  {"研究", "Reports"},   {"控件", "Gallery"},   {"控件", "Pickers"},
    {"控件", "Buttons"},  {"控件", "Menus"},    {"控件", "LabelBars"}, {"控件", "CellTypes"}, {"控件", "Skins"}};

// A page not named here gets the number of rows, 25, which is behind the last one's 24.
size_t placeOf(const Page& page)
{
    const auto names = [&](const auto& each) { return !strcmp(each.page, page.name); };
    return std::find_if(std::begin(kOrder), std::end(kOrder), names) - std::begin(kOrder);
}

bool isBefore(const Page* a, const Page* b)
{
    const size_t first = placeOf(*a), second = placeOf(*b);
    // Pages that kOrder does not name share a place and go by name, so their order does not hang
    // on which file's objects are constructed first.
    return first == second ? strcmp(a->name, b->name) < 0 : first < second;
}

std::vector<const Page*>& pages()
{
    // Made at the first call, so it is there for Page objects constructed before main, in whatever
    // order their files come.
    static std::vector<const Page*> all;
    return all;
}

}

Page::Page(const char* name_, const char* title_, CWnd* (*create_)(CWnd*), SIZE least_)
    : name(name_), title(title_), create(create_), least(least_)
{
    auto& all = pages();
    // The list keeps the address and nothing takes it out again, so a Page has to last as long as
    // the program.
    all.insert(std::upper_bound(all.begin(), all.end(), this, isBefore), this);
}

const std::vector<const Page*>& Page::All() { return pages(); }

// A page without a row would index 25; the limit of 24 puts it under the last heading.
const char* Page::Section() const { return kOrder[std::min(placeOf(*this), std::size(kOrder) - 1)].section; }

const Page* Page::Find(const std::string& name)
{
    for (const Page* page : All())
        if (page->name == name)
            return page;
    return nullptr;
}

BEGIN_MESSAGE_MAP(PageWindow, CWnd)
    ON_WM_CONTEXTMENU()
    ON_WM_ERASEBKGND()
    ON_WM_CTLCOLOR()
END_MESSAGE_MAP()

// What was clicked, unless it is among what is selected; its frame is there while the menu is open, too.
static void choose(CGridCtrl& table, CCellID cell)
{
    if (!table.IsCellSelected(cell)) {
        table.GetListMode() ? table.SelectRows(cell.row)
                            : table.SetSelectedRange(cell.row, cell.col, cell.row, cell.col);
        table.GetCell(cell.row, cell.col)->SendMessageToParent(cell.row, cell.col, GRIDN_SELCHANGED);
    }
    table.SetFocusCell(cell);
}

void PageWindow::OnContextMenu(CWnd* from, CPoint at)
{
    auto* const table = dynamic_cast<CGridCtrl*>(from);
    if (!table || !table->IsSelectable()) // a cell's editor has a menu of its own
        return CWnd::OnContextMenu(from, at);
    if (at == CPoint(-1, -1)) { // the menu key
        CRect place;
        // Without a rectangle for the focus cell the point stays at (-1, -1) in the table, and the
        // menu opens at its upper left corner.
        if (table->GetCellRect(table->GetFocusCell(), place))
            at = CPoint(place.CenterPoint().x, place.bottom);
        table->ClientToScreen(&at);
    } else {
        table->SetFocus(); // the keys go on where the person has clicked
        CPoint inside(at);
        table->ScreenToClient(&inside);
        // A click on the heading rows leaves the selection alone, but the menu still opens.
        if (const CCellID cell = table->GetCellFromPt(inside); cell.row >= table->GetFixedRowCount())
            choose(*table, cell);
    }
    CMenu menu;
    menu.CreatePopupMenu();
    menu.AppendMenu(table->GetSelectedCount() ? 0 : MF_GRAYED, 1, "复制(&C)\tCtrl+C");
    // Returns the chosen item's id, here 1, or 0 when the menu was left without a choice.
    if (::TrackPopupMenu(menu, TPM_RETURNCMD, at.x, at.y, 0, *table, nullptr))
        table->OnEditCopy();
}

BOOL PageWindow::OnEraseBkgnd(CDC* target)
{
    CRect client;
    GetClientRect(client);
    CMemDC dc(target, nullptr, FALSE);
    dc.FillSolidRect(client, m_ground);
    // Declared after dc, so the font is taken out again before the memory DC ends.
    const Selected font(&dc, &m_font);
    dc.SetBkMode(TRANSPARENT);
    Draw(dc, client);
    return TRUE;
}

HBRUSH PageWindow::OnCtlColor(CDC* dc, CWnd* control, UINT kind)
{
    if (kind != CTLCOLOR_STATIC)
        return CWnd::OnCtlColor(dc, control, kind);
    if (LRESULT own = 0; ReflectLastMsg(*control, &own)) // it colours itself
        return reinterpret_cast<HBRUSH>(own);
    dc->SetBkColor(m_ground);
    // The brush belongs to the page and outlives this call, as Windows paints with it afterwards.
    return m_paper;
}

BOOL DialogPage::PreTranslateMessage(MSG* message)
{
    // The terminal's keys go past IsDialogMessage, which might otherwise use them up.
    return (!IsTerminals(*message) && ::IsDialogMessage(m_hWnd, message)) || PageWindow::PreTranslateMessage(message);
}

bool TextPage::MayGo()
{
    if (!IsChanged())
        return true;
    const int answer = MessageBox("内容已修改, 先保存吗?", m_title, MB_YESNOCANCEL | MB_ICONQUESTION);
    // Yes counts only when the text was really stored: leaving the file dialog or a failed write
    // returns false, as Cancel does, and the text stays.
    return answer == IDNO || (answer == IDYES && Save());
}

void TextPage::OnOpen()
{
    CString path;
    // Asked before Load, which puts another text in place of this one.
    if (!MayGo())
        return;
    if (Load(path)) {
        Say("已打开 " + path);
        Editor().SetFocus();
    } else if (!path.IsEmpty())
        Say("无法打开 " + path);
}

void TextPage::OnSave()
{
    if (Save())
        Editor().SetFocus();
}

bool TextPage::Save()
{
    CString path;
    const bool done = Store(path);
    // An empty path means that no file was chosen; then there is nothing to tell.
    if (!path.IsEmpty())
        Say((done ? "已保存 " : "无法保存 ") + path);
    return done;
}

BOOL TextPage::PreTranslateMessage(MSG* message)
{
    if (message->message != WM_KEYDOWN || message->wParam != 'S' || GetKeyState(VK_CONTROL) >= 0)
        return PageWindow::PreTranslateMessage(message);
    // The key ends here, so the editor does not see it. Unlike OnSave, this leaves the focus
    // alone.
    Save();
    return TRUE;
}

std::string BesideTheProgram(const std::string& file)
{
    char program[MAX_PATH] = "";
    GetModuleFileName(nullptr, program, sizeof program);
    const std::string path = program;
    // Cuts behind the last separator. If there is none, npos + 1 is 0 and the file's name is
    // returned alone.
    return path.substr(0, path.find_last_of("\\/") + 1) + file;
}
