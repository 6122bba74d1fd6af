// Research notes: a watch list that the host fills, and beside it the container's editor. What is checked in the list
// goes into the note, which is formatted, linked and saved as RTF.
#include "NotePage.h"

#include "RegisteredMessages.h"
#include "container/Container.h"
#include "controls/tree/XHtmlTree.h"

namespace {

// The tree on the left keeps pointers into kSectors as item data, and the editor on the right
// lives in a container window reached through m_page and the id m_note. OnCreate fills the tree,
// then makes the container, then the editor, and only then writes text, since each step uses what
// the one before has made. On the button, OnInsert collects the pointers with Checked, looks each
// code up at the exchange with SecurityOf and writes a line with Add. Names therefore come from
// the exchange and remarks from the table.
constexpr COLORREF kDeep = RGB(24, 64, 128);
constexpr int kSide = 260;
enum : UINT { kTree = 1, kInsert };

struct Watched
{
    // An empty note is allowed, a null one is not: OnInsert makes a std::string of it.
    const char *code, *note;
};
struct Sector
{
    const char* name;
    std::vector<Watched> securities;
};
// Tree items point into this table, so it must stay unchanged for as long as a page is open. Every
// code has to be one the exchange lists, because SecurityOf uses the result of Find as an index at
// once.
const Sector kSectors[] = {
    {"银行", {{"600000", "年度业绩预告好于预期, 关注息差"}, {"600036", ""}, {"601398", ""}}},
    {"钢铁", {{"600005", "矿石价格回落, 等待检修计划"}, {"600019", ""}}},
    {"券商", {{"600030", "成交额连续三日过万亿"}, {"600837", ""}}},
};

class Notes : public NotePage
{
public:
    Notes() : NotePage("研究笔记") {}

private:
    int OnCreate(LPCREATESTRUCT create)
    {
        if (NotePage::OnCreate(create) == -1)
            return -1;
        m_tree.Create(WS_CHILD | WS_VISIBLE | WS_BORDER | WS_TABSTOP | TVS_HASBUTTONS | TVS_HASLINES | TVS_LINESATROOT
                          | TVS_EDITLABELS | TVS_SHOWSELALWAYS,
                      CRect(0, 0, kSide, 600), this, kTree);
        m_tree.SetFont(&m_font);
        FillTree();

        int x = 2 * kMargin + kSide;
        AddButton(x, kInsert, "加入所选证券", 100);
        AddBar(x);

        // These sizes are provisional; OnSize gives the tree and the note their real places.
        m_page = CreateZAMContainerInstance(this, CRect(0, 0, 700, 600), 0);
        if (!m_page)
            return -1;
        dynamic_cast<CWnd*>(m_page)->ModifyStyle(0, WS_TABSTOP);
        m_page->SetBkClr(kPaper);
        m_page->Edit_AddWnd(0, 0, 700, 600, m_note, "");
        m_page->Edit_ShowToolbar(m_note, true);
        m_page->Edit_ShowRuler(m_note, true);
        m_page->Edit_ShowBorder(m_note, true);
        m_page->Edit_SetSingleLine(m_note, false);
        m_page->Edit_SetReadOnly(m_note, false);
        // The text must be there before SpaceLines, which formats what it can select. The modified
        // flag is cleared last, so that this opening text does not count as the user's own change.
        WriteNote();
        SpaceLines();
        Text().SetModify(FALSE);
        return 0;
    }
    void OnDestroy()
    {
        // m_page becomes null before the container goes, so a size message that arrives meanwhile
        // finds nothing to move.
        if (m_page)
            DeleteZAMContainerInstance(std::exchange(m_page, nullptr));
        NotePage::OnDestroy();
    }
    void OnSize(UINT, int width, int height)
    {
        if (!m_page)
            return;
        const int left = 2 * kMargin + kSide;
        const CSize note(std::max(100, width - left - kMargin), std::max(100, height - kTop - kMargin));
        m_tree.MoveWindow(kMargin, kMargin, kSide, std::max(0, height - 2 * kMargin));
        dynamic_cast<CWnd*>(m_page)->MoveWindow(left, kTop, note.cx, note.cy);
        m_page->MoveWndRect(m_note, 0, 0, note.cx, note.cy, true);
    }
    void OnSetFocus(CWnd*) { m_tree.SetFocus(); }

    // --- the watch list ---

    void FillTree()
    {
        m_tree.Initialize(TRUE, TRUE).SetSmartCheckBox(TRUE);
        for (const Sector& sector : kSectors) {
            const HTREEITEM branch = m_tree.InsertItem(sector.name);
            m_tree.SetItemBold(branch, TRUE);
            for (const Watched& each : sector.securities) {
                const Security& s = SecurityOf(each);
                const HTREEITEM item = m_tree.InsertItem((s.code + "  " + s.name).c_str(), branch);
                // Only securities get item data. A branch keeps none, and that is how Checked
                // tells the two apart.
                m_tree.SetItemData(item, (DWORD_PTR)&each);
                m_tree.SetItemNote(item, each.note);
            }
        }
        m_tree.ExpandAll();
    }
    LRESULT OnChecked(WPARAM, LPARAM)
    {
        CString said;
        said.Format("已选 %d 项", static_cast<int>(Checked().size()));
        Say(said);
        return 0;
    }
    // The text is null when editing was cancelled; that and an empty name are refused. An accepted
    // name changes the label only, not what OnInsert writes.
    void OnRenamed(NMHDR* header, LRESULT* result) // unless it was given up
    {
        const char* const name = reinterpret_cast<const NMTVDISPINFO*>(header)->item.pszText;
        *result = name && *name;
    }
    const Security& SecurityOf(const Watched& each) { return (*m_exchange)[m_exchange->Find(each.code)]; }
    // Checked branches are passed over: a sector ticked together with its two securities yields
    // two entries, not three.
    std::vector<const Watched*> Checked()
    {
        std::vector<const Watched*> checked;
        for (HTREEITEM item = m_tree.GetFirstCheckedItem(); item; item = m_tree.GetNextCheckedItem(item))
            if (const auto security = (const Watched*)m_tree.GetItemData(item))
                checked.push_back(security);
        return checked;
    }

    // --- the note ---

    void Add(const std::string& text, int points, COLORREF colour, bool bold = false)
    {
        m_page->Edit_AddText(m_note, text, colour, points, "宋体", bold, false, false);
    }
    void WriteNote()
    {
        Add("研究笔记\r\n", 18, kDeep, true);
        Add("在左边勾选证券, 再把它们加入笔记。选中文字后用工具栏改变格式。\r\n", 10, kQuiet);
        m_page->Edit_AddLink(m_note, "www.example.com/research", "http://www.example.com/research", RGB(0, 0, 255), 10,
                             "宋体", false, false, true);
        Add("\r\n\r\n", 10, 0);
    }
    // The spacing is in twips, 20 to a point, so 400 gives lines of at least 20 points under the
    // 10 point text. The format applies to the selection, hence everything is selected first and
    // the selection dropped afterwards.
    void SpaceLines() // larger letters have their room
    {
        constexpr BYTE kAtLeast = 3;
        PARAFORMAT2 format {};
        format.cbSize = sizeof format;
        format.dwMask = PFM_LINESPACING;
        format.bLineSpacingRule = kAtLeast;
        format.dyLineSpacing = 400;
        Text().SetSel(0, -1);
        Text().SetParaFormat(format);
        Text().SetSel(-1, -1);
    }
    void OnInsert()
    {
        for (const Watched* each : Checked()) {
            const Security& s = SecurityOf(*each);
            Add(s.name + " " + s.code + "  ", 10, 0, true);
            // The line break is added even if the remark is empty, so that the next security
            // starts on its own line.
            Add(std::string(each->note) + "\r\n", 10, 0);
        }
    }
    // The result is dereferenced unchecked, so this may be called only once Edit_AddWnd has made
    // the editor.
    CRulerRichEditCtrl& Editor() override { return *FindInside<CRulerRichEditCtrl>(*this); }
    DECLARE_MESSAGE_MAP()

    Feed m_exchange {*this};
    CXHtmlTree m_tree;
    IZAMContainer* m_page = nullptr;
    int m_note = -1;
};

BEGIN_MESSAGE_MAP(Notes, NotePage)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
    ON_COMMAND(kInsert, OnInsert)
    ON_NOTIFY(TVN_ENDLABELEDIT, kTree, OnRenamed)
    ON_REGISTERED_MESSAGE(WM_XHTMLTREE_CHECKBOX_CLICKED, OnChecked)
END_MESSAGE_MAP()

const Page page("Notes", "研究笔记", OpenPage<Notes>, {840, 300});
}
