/*
 * Sets up three page cases: a rich text editor with toolbar and ruler, a script editor, and a tree
 * with styled items. Each creates its control, fills it with a little text and then gives the page
 * actions to run in any order. These actions choose lines and items only when they run, so they
 * meet whatever state the earlier ones left.
 */
#include "tests/hostile/Hostile.h"

#include "controls/ScintillaWnd.h"
#include "controls/richedit/RulerRichEditCtrl.h"
#include "controls/tree/XHtmlTree.h"

static const Joins editor("rich editor", [](Page& page) {
    auto& editor = page.Add<CRulerRichEditCtrl>();
    editor.Create(kShown, kPlace, &page, kControl, Below(2));
    editor.SetWindowText("浦发银行 600000\r\nnote");
    // The message numbers here and in the next call all differ, so the page can tell the notices
    // apart.
    editor.RegisterNotifyMessage(page, WM_USER + 1, 0, 0, WM_USER + 2, WM_USER + 3, WM_USER + 4);
    editor.RegisterFocusNotifyMessage(page, 0, 0, WM_USER + 5, WM_USER + 6);
    page.May([&] { editor.ShowToolbar(Below(2)); });
    page.May([&] { editor.ShowRuler(Below(2)); });
    page.May([&] { editor.SetReadOnly(Below(2)); });
    page.May([&] { editor.SetLink(); });
    page.May([&] { editor.SetWindowText("news"); });
    page.May([&] { editor.InsertLink("more", "none"); });
    // Feeds the editor its own output; the text is fetched completely before it is set.
    page.May([&] { editor.SetRTF(editor.GetRTF()); });
    page.May([&] { Below(2) ? editor.DoFont() : editor.DoColor(); });
});

static const Joins script("script editor", [](Page& page) {
    auto& editor = page.Add<CScintillaWnd>();
    // Has to come before Create, which needs the window class that the library registers.
    CScintillaWnd::LoadScintillaDll(nullptr);
    editor.Create("", kShown, kPlace, &page, kControl);
    editor.Init();
    Below(3) ? editor.Init_PY() : editor.SetLexer(3);
    // Nested indentation, braces, a comment and an empty line give the different lexers something
    // to fold.
    editor.SetText("def f(a):\n\tif a:\n\t\treturn {\n\t\t\t'价'}\n\n# g\n{\n\tb\n}");
    // Ten numbers for a text of nine lines, so at least one has no line behind it even before the
    // text is edited.
    const auto line = [] { return Below(10); };
    // Takes line by copy because it is local to this setup; editor refers to an object on the
    // page.
    page.May([&editor, line] { editor.DoDefaultFolding(2, line() * 5); });
    page.May([&editor, line] { editor.GotoLine(line()); });
    page.May([&editor, line] { editor.AddBookmark(line()); });
    page.May([&editor, line] { editor.DeleteBookmark(line()); });
    page.May([&editor] { Below(2) ? editor.FindNextBookmark() : editor.FindPreviousBookmark(); });
    page.May([&editor] { Below(2) ? editor.Undo() : editor.Redo(); });
    page.May([&editor] { editor.ReplaceAll(Below(2) ? "a" : "\n", Below(2) ? "\n\t" : "'''", Below(2)); });
    page.May([&editor] { editor.SetLexer(1 + Below(3)); });
    page.May([&editor] { editor.SetBold(Below(12), Below(2)); });
    page.May([&editor] { Below(2) ? editor.SelectAll() : editor.Cut(); });
    page.May([&editor] { editor.Paste(); });
});

static const Joins tree("styled tree", [](Page& page) {
    auto& tree = page.Add<CXHtmlTree>();
    tree.Create(kShown | TVS_HASBUTTONS | TVS_LINESATROOT | TVS_EDITLABELS, kPlace, &page, kControl);
    tree.Initialize(Below(4), Below(2)).SetSmartCheckBox(Below(2));
    // Five branches with five leaves each make 30 items, and about one branch in five starts
    // disabled.
    for (int i = 0; i < 5; ++i) {
        const HTREEITEM branch = tree.InsertItem("银行");
        for (int j = 0; j < 5; ++j)
            tree.SetItemNote(tree.InsertItem("600000 浦发银行", branch), "note");
        tree.EnableItem(branch, Below(5));
    }
    // Walks 0 to 24 steps from the root and returns null if the items run out first or the tree is
    // empty, so the actions also pass null. The walk is done anew each time, as an item remembered
    // from before may have been deleted.
    const auto any = [&tree] {
        HTREEITEM item = tree.GetRootItem();
        for (int steps = Below(25); steps-- && item;)
            item = tree.GetNextItem(item);
        return item;
    };
    page.May([&tree, any] { tree.DeleteItem(any()); });
    page.May([&tree, any] { tree.InsertSeparator(any()); });
    page.May([&tree, any] { tree.SetCheck(any(), Below(2)); });
    page.May([&tree, any] { tree.SelectItem(any()); });
    page.May([&tree] { Below(2) ? tree.ExpandAll() : tree.CollapseAll(); });
    page.May([&tree, any] { tree.EnableBranch(any(), Below(2)); });
    // Swaps between a short and a long text, so an item's width changes while it is shown.
    page.May([&tree, any] { tree.SetItemText(any(), Below(2) ? "600036" : "600036 招商银行股份有限公司"); });
    page.May([&tree] { tree.SetSmartCheckBox(Below(2)); });
    // Runs the initial setup again on a tree that already has items, notes and checks.
    page.May([&tree] { tree.Initialize(Below(2), Below(2)); });
    page.May([&tree] { tree.CheckAll(Below(2)); });
});
