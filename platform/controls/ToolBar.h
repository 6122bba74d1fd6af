// A row of small buttons with pictures, parted by gaps; other controls may stand on the gaps.
#pragma once

#include "controls/Standard.h"

#include <vector>

namespace controls {

class ToolBar : public StandardControl
{
public:
    using StandardControl::StandardControl;
    ~ToolBar() override;

private:
    static constexpr int kGap = 8;       // the usual separator's width
    static constexpr SIZE kFrame {7, 6}; // what a button is larger than its picture
    struct Item
    {
        int image, command;
        BYTE state, style;
        DWORD_PTR data;
        int width; // 0: as wide as all buttons

        bool IsSeparator() const { return style & TBSTYLE_SEP; }
        bool Is(BYTE which) const { return state & which; }
    };

    LRESULT Handle(UINT message, WPARAM, LPARAM) override;
    Answer OnItems(UINT message, WPARAM, LPARAM);
    Answer OnStates(UINT message, WPARAM, LPARAM);
    Answer OnLook(UINT message, WPARAM, LPARAM);
    Answer OnInput(UINT message, WPARAM, LPARAM);

    // items
    bool Add(int count, const TBBUTTON*);
    int IndexOf(int command) const; // -1
    Item* Find(int command);
    void Describe(const Item&, TBBUTTON&) const;
    void Change(Item&, const TBBUTTONINFO&);
    void SetState(Item&, BYTE state);
    void Check(Item&, bool on); // takes the mark from the others of its group

    // geometry
    int WidthOf(const Item&) const;
    RECT Area(int index) const;
    int ButtonAt(POINT) const; // one that can be pressed; else -1
    SIZE FullSize() const;
    int Top() const { return Has(CCS_NODIVIDER) ? 0 : GetSystemMetrics(SM_CYEDGE); }

    // a press
    void OnDrag(POINT) override;
    void OnDragEnd(POINT, bool letGo) override;
    void SetDown(bool);
    void SetHot(int index);
    void Click(Item&);

    // --- ToolBarPainting.cpp ---
    void Paint(HDC) const override;
    void PaintButton(HDC, int index) const;
    void PaintFrame(HDC, RECT, const Item&, bool isDown, bool isHot) const;
    void PaintPicture(HDC, POINT, const Item&, bool isHot) const;
    void Engrave(HDC, POINT, int image) const;
    bool IsFlat() const { return Has(TBSTYLE_FLAT); }

    void ForgetPictures();
    int AddPictures(int count, const TBADDBITMAP&); // the first one's number

    std::vector<Item> m_items;
    SIZE m_picture {16, 15}, m_button {23, 22};
    enum { Normal, Hot, Disabled, Kinds };
    HIMAGELIST m_images[Kinds] {}; // the owner's
    HIMAGELIST m_own = nullptr;    // of bitmaps that were added; the normal ones until the owner sets a list

    int m_pressed = -1; // while the mouse is held
    bool m_isDown = false;
    int m_hot = -1; // under the pointer
};
}
