// One item of a tree list: its text, looks and place in the tree, and how it paints itself.
#pragma once

#include "reports/ITListTree.h"

class TListTree;
class TListTreeMgr;

class AFX_EXT_CLASS TListTreeItem : public ITListTreeItem
{
public:
    explicit TListTreeItem(TListTree*);
    ~TListTreeItem() override;

    void SetText(const char*) override;
    void SetHight(int) override;
    void SetImage(int open, int closed) override;
    void SetUnFocusTextClr(COLORREF colour) override { Look(m_unfocusedText, colour); }
    void SetUnFocusBackClr(COLORREF colour) override { Look(m_unfocusedBack, colour); }
    void SetFont(const LOGFONT*) override;
    void SetData(long data) override { m_data = data; }
    CString GetText() const override { return m_text; }
    int GetOpen() const override { return m_open; }
    int GetHight() const override { return m_height; }
    int GetSelect() const override { return m_selected; }
    int GetFocus() const override { return m_focused; }
    int GetHide() const override { return m_parent && !m_parent->m_open; }
    int GetImage(bool open) const override { return open ? m_openImage : m_closedImage; }
    TListTreeItem* GetChild() const override { return m_child; }
    TListTreeItem* GetParent() const override { return m_parent; }
    TListTreeItem* GetSibling() const override { return m_sibling; }
    COLORREF GetUnFocusTextClr() const override { return m_unfocusedText; }
    COLORREF GetUnFocusBackClr() const override { return m_unfocusedBack; }
    LOGFONT* GetFont() override { return m_font.get(); } // to read: others share it
    CFont* GetFontObject() override;
    HWND GetMessageHandle() const override { return m_messageWindow; }
    long GetData() const override { return m_data; }
    int GetDepth() const override { return m_depth; }
    int GetWidth(CDC* = nullptr) override;
    CRect GetCurRect() const override;
    int InImageRect(CPoint) const override;
    void SetTextClr(COLORREF, int selected = 0) override;
    void SetBackClr(COLORREF, int selected = 0) override;
    COLORREF GetTextClr(int selected = 0) const override { return selected ? m_selectedText : m_textColour; }
    COLORREF GetBackClr(int selected = 0) const override { return selected ? m_selectedBack : m_backColour; }
    int SetBold(int) override;
    int IsParent() const override { return m_child != nullptr; }
    int IsRoot() const override { return m_parent == nullptr; }

    // Holds an item while the host is told something: null once it has been deleted.
    class Watch
    {
    public:
        explicit Watch(TListTreeItem* item) : m_item(item), m_next(std::exchange(s_first, this)) {}
        ~Watch() { s_first = m_next; }
        Watch(const Watch&) = delete;
        Watch& operator=(const Watch&) = delete;
        TListTreeItem* operator->() const { return m_item; }
        operator TListTreeItem*() const { return m_item; }

    private:
        friend class TListTreeItem;
        TListTreeItem* m_item;
        Watch* const m_next;
        static inline Watch* s_first = nullptr; // the latest one
    };

protected:
    friend class TListTree;
    friend class TListTreeMgr;

    // --- what the tree tells ---
    virtual void OnMouseMove(UINT, CPoint) {}
    virtual void OnLClickUp(UINT, CPoint) {}
    virtual void OnLClickDown(UINT, CPoint); // sends the tree's message
    virtual void OnLblClick(UINT, CPoint);
    virtual void OnRClickUp(UINT, CPoint) {}
    virtual void OnRClickDown(UINT, CPoint) {}
    virtual void OnRblClick(UINT, CPoint) {}
    virtual void Reset();
    virtual int Draw(CDC*, int left, int top, int right, int fill); // right: of the row; fill: also when selected

private:
    static constexpr int kStep = 9, kMarker = 9, kMarkerGap = 3, kTextGap = 12, kImageGap = 3;
    CPoint MarkerAt(int left, int top) const
    {
        return {left + m_depth * kStep + kMarkerGap, top + (m_height - kMarker) / 2};
    }
    int TextStart() const; // from the row's left
    void ForgetWidth();    // another text, font or picture
    void Show();
    void Look(COLORREF& setting, COLORREF colour)
    {
        if (std::exchange(setting, colour) != colour)
            Show();
    }
    void Mark(bool selected, bool focused) { m_selected = selected, m_focused = focused; }
    void DrawLines(CDC*, int top, int textStart) const;
    void DrawImage(CDC*, CPoint) const;

    CString m_text;
    bool m_open, m_selected, m_focused;
    int m_height;
    int m_openImage, m_closedImage;
    COLORREF m_textColour, m_backColour, m_selectedText, m_selectedBack, m_unfocusedText, m_unfocusedBack;
    std::shared_ptr<LOGFONT> m_font; // of all that look alike
    HWND m_messageWindow;
    long m_data;
    int m_depth;
    int m_width;       // below 0: to be measured
    size_t m_root = 0; // of a root: its place among all there ever were
    int m_row;         // among the shown ones, as long as TListTreeMgr says so
    TListTreeItem *m_parent, *m_child, *m_lastChild, *m_sibling, *m_before; // m_before: the sibling
    TListTree* const m_tree;
};
