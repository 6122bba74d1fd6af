/*
 * Tests dragging with OLE data between two child windows. Carry puts a text into a COleDataSource,
 * presses the pointer's button in left and queues the steps; DoDragDrop then blocks while they run
 * and calls Target, which is registered on right. Target notes the calls in told, so a test can
 * compare their order as well as the effect that comes back.
 */
#include "testing/Testing.h"

#include "afxole.h"

namespace {

// Notes what it is asked, and takes what it is told to take.
class Target : public COleDropTarget
{
public:
    std::string told;
    DROPEFFECT wants = DROPEFFECT_MOVE;
    BOOL takes = TRUE;
    std::string text;

    // The left 10 pixels scroll. While this returns a scroll effect, OnDragEnter and OnDragOver
    // are not called; DROPEFFECT_NONE lets the drag go on to them.
    DROPEFFECT OnDragScroll(CWnd*, DWORD, CPoint point) override
    {
        if (point.x >= 10)
            return DROPEFFECT_NONE;
        told += "scroll ";
        return DROPEFFECT_SCROLL | DROPEFFECT_MOVE;
    }
    DROPEFFECT OnDragEnter(CWnd*, COleDataObject* data, DWORD keys, CPoint) override
    {
        told += data->IsDataAvailable(CF_TEXT) ? "enter " : "enter without text ";
        return Wanted(keys);
    }
    DROPEFFECT OnDragOver(CWnd*, COleDataObject*, DWORD keys, CPoint point) override
    {
        told += "over " + std::to_string(point.x) + " ";
        return Wanted(keys);
    }
    void OnDragLeave(CWnd*) override { told += "leave "; }
    BOOL OnDrop(CWnd*, COleDataObject* data, DROPEFFECT, CPoint) override
    {
        told += "drop ";
        // A handle of its own for the receiver, who has to free it.
        const HGLOBAL memory = data->GetGlobalData(CF_TEXT);
        text = static_cast<const char*>(GlobalLock(memory));
        GlobalFree(memory);
        return takes;
    }

private:
    // Ctrl turns a wanted move into a copy, but a target that wants nothing still refuses.
    DROPEFFECT Wanted(DWORD keys) const { return wants && keys & MK_CONTROL ? DROPEFFECT_COPY : wants; }
};

class DragTest : public DesktopTest
{
protected:
    CWnd left, right;
    CStatic child;
    Target target;

    DragTest()
    {
        left.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 100, 100), &host, 1);
        right.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(200, 0, 400, 100), &host, 2);
        child.Create("", WS_CHILD | WS_VISIBLE | SS_NOTIFY, CRect(150, 0, 200, 100), &right, 3);
        target.Register(&right);
        Pump();
    }

    // Carries a text from the left window; the steps say where it goes. The last one must let go or give up.
    DROPEFFECT Carry(std::vector<std::function<void()>> steps, DROPEFFECT allowed = DROPEFFECT_COPY | DROPEFFECT_MOVE)
    {
        COleDataSource source;
        const HGLOBAL memory = GlobalAlloc(GMEM_MOVEABLE, 5);
        lstrcpy(static_cast<LPSTR>(GlobalLock(memory)), "text");
        GlobalUnlock(memory);
        // Gives the memory to source, which frees it; freeing it here as well would free it twice.
        source.CacheGlobalData(CF_TEXT, memory);
        Hold(left, 50, 50);
        for (auto& step : steps)
            Meanwhile(step);
        const DROPEFFECT effect = source.DoDragDrop(allowed);
        EXPECT_EQ(GetCapture(), nullptr);
        return effect;
    }
    std::string Told() { return std::exchange(target.told, {}); }
};

TEST_F(DragTest, DropsOnTheWindowUnderThePointer)
{
    const auto overTarget = [&] { MoveTo(right, 50, 20); };
    EXPECT_EQ(Carry({overTarget, [&] { MoveTo(right, 60, 20); }, [] { LetGo(); }}), DROPEFFECT_MOVE);
    // The first move over the window gives only enter; the second gives over, and letting go asks
    // once more before the drop.
    EXPECT_EQ(Told(), "enter over 60 over 60 drop ");
    EXPECT_EQ(target.text, "text");

    EXPECT_EQ(Carry({overTarget, [] { HoldKey(VK_CONTROL); }, [] { LetGo(); }}), DROPEFFECT_COPY);
    LetKeyGo(VK_CONTROL);
    Told();
    EXPECT_EQ(Carry({[&] { MoveTo(child, 10, 10); }, [] { LetGo(); }}), DROPEFFECT_MOVE)
        << "a child without a target of its own";
    // The point is in the coordinates of right: the child begins at 150, plus 10.
    EXPECT_EQ(Told(), "enter over 160 drop ");
    EXPECT_EQ(Carry({overTarget, [] { LetGo(); }}, DROPEFFECT_COPY), DROPEFFECT_COPY)
        << "what may not be moved is copied";
}

TEST_F(DragTest, WhatNobodyTakesIsNeverMoved)
{
    const auto overTarget = [&] { MoveTo(right, 50, 20); };
    target.takes = FALSE;
    // A refused drop has to come back as no effect, or a source would delete what it believes
    // moved.
    EXPECT_EQ(Carry({overTarget, [] { LetGo(); }}), DROPEFFECT_NONE);
    target.takes = TRUE;
    Told();
    EXPECT_EQ(Carry({overTarget, [] { Press(VK_ESCAPE); }}), DROPEFFECT_NONE);
    // Escape ended the drag with the button still down.
    LetGo();
    EXPECT_EQ(Told(), "enter leave ");
    EXPECT_EQ(Carry({overTarget, [&] { MoveTo(left, 10, 10); }, [] { LetGo(); }}), DROPEFFECT_NONE);
    EXPECT_EQ(Told(), "enter leave ");
    target.wants = DROPEFFECT_NONE;
    EXPECT_EQ(Carry({overTarget, [] { LetGo(); }}), DROPEFFECT_NONE);
    EXPECT_EQ(Told(), "enter over 50 leave ");
}

TEST_F(DragTest, ARestingPointerKeepsScrolling)
{
    const auto wait = [] { Advance(100); };
    EXPECT_EQ(Carry({[&] { MoveTo(right, 5, 20); }, wait, wait, [&] { MoveTo(right, 50, 20); }, [] { LetGo(); }}),
              DROPEFFECT_MOVE);
    // One scroll for the move to x 5 and one for each wait of 100; no enter follows when the
    // pointer leaves the edge.
    EXPECT_EQ(Told(), "scroll scroll scroll over 50 over 50 drop ");
}

TEST_F(DragTest, AWindowHasOneTarget)
{
    Target second;
    EXPECT_FALSE(second.Register(&right));
    EXPECT_FALSE(target.Register(&left)) << "and a target one window";
    target.Revoke();
    EXPECT_TRUE(second.Register(&right));
    EXPECT_EQ(Carry({[&] { MoveTo(right, 50, 20); }, [&] { right.DestroyWindow(); }, [] { LetGo(); }}),
              DROPEFFECT_NONE);
    // right is destroyed in mid-drag, so second hears neither leave nor drop.
    EXPECT_EQ(second.told, "enter ");
}
}
