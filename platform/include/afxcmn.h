// The common controls as classes.
#pragma once

#include "afxwin.h"
#include "richedit.h"

// Gives image lists and the common controls a C++ face, with inline methods that pack their
// arguments into an ImageList_ call or a window message and cast the answer back. CImageList owns
// its handle and destroys it with the object, while the control classes derive from CWnd and leave
// the state in the control itself. Each Create of a control names its window class and hands over
// to CWnd, and the other messages need that window to exist. The toolbar and the tree borrow image
// lists: they receive the bare handle, so a list has to outlive its use there.
class CImageList : public CObject
{
    DECLARE_DYNCREATE(CImageList)
public:
    HIMAGELIST m_hImageList = nullptr;
    CImageList() = default;
    // Destroying the object destroys the list, so a control that still draws from this handle must
    // be given another list first.
    ~CImageList() override { DeleteImageList(); }
    // Copying is ruled out because two objects holding one handle would both destroy it.
    CImageList(const CImageList&) = delete;
    CImageList& operator=(const CImageList&) = delete;
    operator HIMAGELIST() const { return m_hImageList; }
    HIMAGELIST GetSafeHandle() const { return m_hImageList; }
    static CImageList* FromHandle(HIMAGELIST);
    static void DeleteTempMap();
    BOOL Attach(HIMAGELIST);
    HIMAGELIST Detach();
    BOOL DeleteImageList();

    // A failed creation hands Attach a null handle, and the answer of Attach is the result here.
    BOOL Create(int width, int height, UINT flags, int count, int grow)
    {
        return Attach(ImageList_Create(width, height, flags, count, grow));
    }
    BOOL Create(UINT bitmapId, int width, int grow, COLORREF mask);
    // The duplicate is a list of its own with its own images, so the two objects can be changed
    // and destroyed independently. copyOf must not be null.
    BOOL Create(CImageList* copyOf) { return Attach(ImageList_Duplicate(copyOf->m_hImageList)); }
    int GetImageCount() const { return ImageList_GetImageCount(m_hImageList); }
    // Raising the count makes room without drawing anything into it, so the new places have to be
    // filled with Replace before they are shown.
    BOOL SetImageCount(UINT count) { return ImageList_SetImageCount(m_hImageList, count); }
    // The bitmap's width decides how many images are added: a strip 64 pixels wide adds four to a
    // list of 16-pixel images. The answer is the index of the first new one, or -1 on failure. The
    // pixels are copied, so the bitmaps stay the caller's.
    int Add(CBitmap* image, CBitmap* mask)
    {
        return ImageList_Add(m_hImageList, *image, mask ? HBITMAP(*mask) : nullptr);
    }
    // The mask is derived from a colour here: pixels of that colour become the transparent part,
    // which matters only if the list was created with a mask.
    int Add(CBitmap* image, COLORREF mask) { return ImageList_AddMasked(m_hImageList, *image, mask); }
    // The list copies the icon, so the caller still has to destroy its own.
    int Add(HICON icon) { return ImageList_AddIcon(m_hImageList, icon); }
    // Later images move down by one, so stored indexes go stale: after removing 1, the former
    // image 2 answers to 1. An index of -1 empties the list.
    BOOL Remove(int image) { return ImageList_Remove(m_hImageList, image); }
    BOOL Replace(int image, CBitmap* bitmap, CBitmap* mask)
    {
        return ImageList_Replace(m_hImageList, image, *bitmap, mask ? HBITMAP(*mask) : nullptr);
    }
    // An index of -1 appends the icon instead of replacing one, and the answer is the index used.
    int Replace(int image, HICON icon) { return ImageList_ReplaceIcon(m_hImageList, image, icon); }
    // Builds a new icon at each call, which the caller must release with DestroyIcon.
    HICON ExtractIcon(int image) { return ImageList_GetIcon(m_hImageList, image, ILD_NORMAL); }
    BOOL Draw(CDC* dc, int image, POINT p, UINT style)
    {
        return ImageList_Draw(m_hImageList, image, *dc, p.x, p.y, style);
    }
    // Draws a part of the image at p. A zero in s.cx or s.cy stands for the full width or height
    // of the image, and back and fore accept CLR_NONE and CLR_DEFAULT besides real colours.
    BOOL DrawEx(CDC* dc, int image, POINT p, SIZE s, COLORREF back, COLORREF fore, UINT style)
    {
        return ImageList_DrawEx(m_hImageList, image, *dc, p.x, p.y, s.cx, s.cy, back, fore, style);
    }
    // The bitmaps named in info still belong to the list and must not be deleted by the caller.
    BOOL GetImageInfo(int image, IMAGEINFO* info) const { return ImageList_GetImageInfo(m_hImageList, image, info); }
    // CLR_NONE makes the images draw transparently through their mask. The previous colour is the
    // answer.
    COLORREF SetBkColor(COLORREF colour) { return ImageList_SetBkColor(m_hImageList, colour); }
    COLORREF GetBkColor() const { return ImageList_GetBkColor(m_hImageList); }
};

// A tool is known to the control by its window together with an id, so the pair given to AddTool
// has to be repeated to DelTool, SetToolRect and UpdateTipText.
class CToolTipCtrl : public CWnd
{
    DECLARE_DYNAMIC(CToolTipCtrl)
public:
    virtual BOOL Create(CWnd* parent, DWORD style = 0);
    // With the default text nothing is stored: the control asks for the words by a notification
    // when the tip is about to appear, which suits text that changes.
    BOOL AddTool(CWnd*, LPCSTR text = LPSTR_TEXTCALLBACK, LPCRECT rect = nullptr, UINT_PTR id = 0);
    BOOL AddTool(CWnd*, UINT textId, LPCRECT rect = nullptr, UINT_PTR id = 0);
    void DelTool(CWnd*, UINT_PTR id = 0);
    void SetToolRect(CWnd*, UINT_PTR id, LPCRECT);
    void UpdateTipText(LPCSTR text, CWnd*, UINT_PTR id = 0);
    // The control notices the mouse only through the messages it is shown, so a tool whose window
    // it does not subclass must have its mouse messages passed on here before they are dispatched.
    void RelayEvent(MSG* message) { SendMessage(TTM_RELAYEVENT, 0, (LPARAM)message); }
    void Activate(BOOL on) { SendMessage(TTM_ACTIVATE, on); }
    int GetToolCount() const { return static_cast<int>(SendMessage(TTM_GETTOOLCOUNT)); }
    // The time travels in the low word alone, so it has to stay within 32767 milliseconds.
    void SetDelayTime(UINT which, int milliseconds)
    {
        SendMessage(TTM_SETDELAYTIME, which, MAKELPARAM(milliseconds, 0));
    }
    // TTDT_AUTOMATIC lets the control work out all its delays from one number: 500 gives 500
    // before the tip appears, 5000 for how long it stays and 100 between neighbouring tools.
    void SetDelayTime(UINT milliseconds) { SetDelayTime(TTDT_AUTOMATIC, milliseconds); }
    // Setting a width also lets the tip break into several lines, and -1 lifts the limit again.
    // The width before is the answer.
    int SetMaxTipWidth(int width) { return static_cast<int>(SendMessage(TTM_SETMAXTIPWIDTH, 0, width)); }
    void SetMargin(LPCRECT margin) { SendMessage(TTM_SETMARGIN, 0, (LPARAM)margin); }
    void SetTipBkColor(COLORREF colour) { SendMessage(TTM_SETTIPBKCOLOR, colour); }
    void SetTipTextColor(COLORREF colour) { SendMessage(TTM_SETTIPTEXTCOLOR, colour); }
    void Pop() { SendMessage(TTM_POP); }
    void Update() { SendMessage(TTM_UPDATE); }

private:
    void FillTool(TOOLINFO&, CWnd*, UINT_PTR id) const;
};

class CSpinButtonCtrl : public CWnd
{
    DECLARE_DYNAMIC(CSpinButtonCtrl)
public:
    virtual BOOL Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
    {
        return CWnd::Create(UPDOWN_CLASS, nullptr, style, rect, parent, id);
    }
    // The message wants the upper limit in the low word, hence the swapped order: SetRange(0, 100)
    // sends 100 low and 0 high. Both limits must fit in 16 signed bits. If low is the greater one,
    // the up arrow counts downwards.
    void SetRange(int low, int high) { SendMessage(UDM_SETRANGE, 0, MAKELPARAM(high, low)); }
    // Takes full 32-bit limits, for ranges that the packed words of SetRange can't hold.
    void SetRange32(int low, int high) { SendMessage(UDM_SETRANGE32, low, high); }
    void GetRange(int& low, int& high) const { SendMessage(UDM_GETRANGE32, (WPARAM)&low, (LPARAM)&high); }
    // Only 16 bits of the position are sent. The position before is the answer.
    int SetPos(int position) { return static_cast<int>(SendMessage(UDM_SETPOS, 0, MAKELPARAM(position, 0))); }
    int GetPos() const { return static_cast<int>(SendMessage(UDM_GETPOS)); }
    // The buddy is the window whose text follows the position. It must not be null, as its handle
    // is read here; the previous buddy is the answer.
    CWnd* SetBuddy(CWnd* buddy) { return FromHandle((HWND)SendMessage(UDM_SETBUDDY, (WPARAM)buddy->m_hWnd)); }
    CWnd* GetBuddy() const { return FromHandle((HWND)SendMessage(UDM_GETBUDDY)); }
};

// Setting up runs in a fixed order: SetButtonStructSize, then SetBitmapSize, then AddBitmap, then
// AddButtons, whose entries refer to pictures by number.
class CToolBarCtrl : public CWnd
{
    DECLARE_DYNAMIC(CToolBarCtrl)
public:
    virtual BOOL Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
    {
        return CWnd::Create(TOOLBARCLASSNAME, nullptr, style, rect, parent, id);
    }
    // The control tells from this size which layout of TBBUTTON the program was built with, so it
    // must be known before buttons are read from memory.
    void SetButtonStructSize(int size) { SendMessage(TB_BUTTONSTRUCTSIZE, size); }
    // Width goes in the low word and height in the high one. The control accepts this only before
    // the first bitmap is added.
    BOOL SetBitmapSize(CSize size) { return Ask(TB_SETBITMAPSIZE, 0, MAKELPARAM(size.cx, size.cy)); }
    BOOL SetButtonSize(CSize size) { return Ask(TB_SETBUTTONSIZE, 0, MAKELPARAM(size.cx, size.cy)); }
    int AddBitmap(int pictures, CBitmap* bitmap) // the first one's number
    {
        // A null instance tells the control that the second member is a bitmap handle and not a
        // resource id. With three pictures present, adding two more answers 3, and the new ones
        // are numbers 3 and 4.
        const TBADDBITMAP added {nullptr, (UINT_PTR)HBITMAP(*bitmap)};
        return Ask(TB_ADDBITMAP, pictures, (LPARAM)&added);
    }
    BOOL AddButtons(int count, const TBBUTTON* buttons) { return Ask(TB_ADDBUTTONS, count, (LPARAM)buttons); }
    BOOL DeleteButton(int index) { return Ask(TB_DELETEBUTTON, index); }
    int GetButtonCount() const { return Ask(TB_BUTTONCOUNT); }
    BOOL GetButton(int index, LPTBBUTTON button) const { return Ask(TB_GETBUTTON, index, (LPARAM)button); }
    // Fails for a hidden button, so rect must not be used unless the answer is TRUE.
    BOOL GetItemRect(int index, LPRECT rect) const { return Ask(TB_GETITEMRECT, index, (LPARAM)rect); }
    BOOL GetMaxSize(LPSIZE size) const { return Ask(TB_GETMAXSIZE, 0, (LPARAM)size); } // of all buttons together
    // Bridges the two ways of naming a button: DeleteButton, GetButton and GetItemRect count
    // positions from 0, while SetState, EnableButton and CheckButton take the command id. It
    // answers -1 if no button has the id.
    int CommandToIndex(UINT id) const { return Ask(TB_COMMANDTOINDEX, id); }

    // Replaces all state flags at once, so a flag left out of state is cleared. EnableButton and
    // CheckButton change just their own flag.
    BOOL SetState(int id, UINT state) { return Ask(TB_SETSTATE, id, state); }
    BOOL EnableButton(int id, BOOL on = TRUE) { return Ask(TB_ENABLEBUTTON, id, on); }
    BOOL CheckButton(int id, BOOL on = TRUE) { return Ask(TB_CHECKBUTTON, id, on); }
    BOOL IsButtonChecked(int id) const { return Ask(TB_ISBUTTONCHECKED, id); }

    // The lists stay the caller's; each call answers the one before.
    CImageList* SetImageList(CImageList* images) { return Exchange(TB_SETIMAGELIST, images); }
    CImageList* SetHotImageList(CImageList* images) { return Exchange(TB_SETHOTIMAGELIST, images); }
    CImageList* SetDisabledImageList(CImageList* images) { return Exchange(TB_SETDISABLEDIMAGELIST, images); }
    CImageList* GetImageList() const { return CImageList::FromHandle((HIMAGELIST)SendMessage(TB_GETIMAGELIST)); }

private:
    int Ask(UINT message, WPARAM w = 0, LPARAM l = 0) const { return static_cast<int>(SendMessage(message, w, l)); }
    // A null images sends a zero handle, which takes the list away from the control. The control
    // destroys neither the old list nor the new one.
    CImageList* Exchange(UINT message, CImageList* images)
    {
        return CImageList::FromHandle((HIMAGELIST)SendMessage(message, 0, images ? (LPARAM)images->m_hImageList : 0));
    }
};

// Rich text. Its window class exists once "Riched20.dll" has been loaded.
class CRichEditCtrl : public CWnd
{
    DECLARE_DYNAMIC(CRichEditCtrl)
public:
    virtual BOOL Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
    {
        return CWnd::Create(RICHEDIT_CLASS, nullptr, style, rect, parent, id);
    }

    // --- selection and text; positions count characters ---
    void GetSel(CHARRANGE& range) const { SendMessage(EM_EXGETSEL, 0, (LPARAM)&range); }
    void GetSel(long& start, long& end) const
    {
        // Goes through the CHARRANGE overload because the message fills a structure, and then
        // unpacks it. Equal values mean a bare caret.
        CHARRANGE range;
        GetSel(range);
        start = range.cpMin;
        end = range.cpMax;
    }
    void SetSel(CHARRANGE& range) { SendMessage(EM_EXSETSEL, 0, (LPARAM)&range); }
    // SetSel(0, -1) selects the whole text.
    void SetSel(long start, long end)
    {
        CHARRANGE range {static_cast<LONG>(start), static_cast<LONG>(end)};
        SetSel(range);
    }
    // With an empty selection the text is inserted at the caret. Unless canUndo is set, Undo can't
    // take the change back.
    void ReplaceSel(LPCSTR text, BOOL canUndo = FALSE) { SendMessage(EM_REPLACESEL, canUndo, (LPARAM)text); }
    long GetTextLength() const { return SendMessage(WM_GETTEXTLENGTH); } // in bytes
    // Zero does not mean unlimited: it restores the control's default of 64K characters.
    void LimitText(long characters = 0) { SendMessage(EM_EXLIMITTEXT, 0, characters); }
    long GetLimitText() const { return SendMessage(EM_GETLIMITTEXT); }
    BOOL GetModify() const { return Ask(EM_GETMODIFY); }
    void SetModify(BOOL on = TRUE) { SendMessage(EM_SETMODIFY, on); }
    BOOL SetReadOnly(BOOL on = TRUE) { return Ask(EM_SETREADONLY, on); }

    // --- lines ---
    int GetLineCount() const { return Ask(EM_GETLINECOUNT); }
    // The buffer carries its own capacity in: its first two bytes hold size until the control
    // overwrites them with text. It therefore needs room for at least a WORD, and size must fit in
    // one. The caller has to end the text using the returned count.
    int GetLine(int line, LPSTR text, int size) const // without a zero behind it; the number of bytes
    {
        *reinterpret_cast<WORD*>(text) = static_cast<WORD>(size);
        return Ask(EM_GETLINE, line, (LPARAM)text);
    }
    // Gives the position of a line's first character, with -1 standing for the line that holds the
    // caret. A line past the end answers -1.
    int LineIndex(int line = -1) const { return Ask(EM_LINEINDEX, line); }
    int LineLength(int at = -1) const { return Ask(EM_LINELENGTH, at); }
    long LineFromChar(long at) const { return SendMessage(EM_EXLINEFROMCHAR, 0, at); }
    int GetFirstVisibleLine() const { return Ask(EM_GETFIRSTVISIBLELINE); }
    // The message takes the horizontal amount first, so the two arguments change places. Negative
    // numbers scroll back.
    void LineScroll(int lines, int characters = 0) { SendMessage(EM_LINESCROLL, characters, lines); }
    CPoint GetCharPos(long at) const { return CPoint(static_cast<DWORD>(SendMessage(EM_POSFROMCHAR, at))); }

    // --- formats; each answers the mask of what is the same all over the selection ---
    DWORD GetDefaultCharFormat(CHARFORMAT& format) const { return Ask(EM_GETCHARFORMAT, SCF_DEFAULT, (LPARAM)&format); }
    // The caller must set format.cbSize before this and the other format calls, because the
    // control tells from it which version of the structure it was given.
    DWORD GetSelectionCharFormat(CHARFORMAT& format) const
    {
        return Ask(EM_GETCHARFORMAT, SCF_SELECTION, (LPARAM)&format);
    }
    DWORD GetParaFormat(PARAFORMAT& format) const { return Ask(EM_GETPARAFORMAT, 0, (LPARAM)&format); }
    BOOL SetDefaultCharFormat(CHARFORMAT& format) { return Ask(EM_SETCHARFORMAT, SCF_DEFAULT, (LPARAM)&format); }
    BOOL SetSelectionCharFormat(CHARFORMAT& format) { return Ask(EM_SETCHARFORMAT, SCF_SELECTION, (LPARAM)&format); }
    BOOL SetParaFormat(PARAFORMAT& format) { return Ask(EM_SETPARAFORMAT, 0, (LPARAM)&format); }
    // If systemsOwn is set, colour is ignored and the system's window colour is used. The previous
    // colour is the answer.
    COLORREF SetBackgroundColor(BOOL systemsOwn, COLORREF colour)
    {
        return static_cast<COLORREF>(SendMessage(EM_SETBKGNDCOLOR, systemsOwn, colour));
    }

    // --- size and events ---
    void GetRect(LPRECT rect) const { SendMessage(EM_GETRECT, 0, (LPARAM)rect); }
    void SetRect(LPCRECT rect) { SendMessage(EM_SETRECT, 0, (LPARAM)rect); }
    // Makes the control report its ideal size through EN_REQUESTRESIZE, which reaches the parent
    // only while ENM_REQUESTRESIZE is in the event mask.
    void RequestResize() { SendMessage(EM_REQUESTRESIZE); }
    long GetEventMask() const { return SendMessage(EM_GETEVENTMASK); }
    // Replaces the mask as a whole, so one more event is added by combining its flag with
    // GetEventMask first. The mask before is the answer.
    DWORD SetEventMask(DWORD mask) { return Ask(EM_SETEVENTMASK, 0, mask); }

    // --- text in and out; each answers the number of bytes that went through ---
    long StreamIn(int kind, EDITSTREAM& stream) { return SendMessage(EM_STREAMIN, kind, (LPARAM)&stream); }
    // The control calls the callback in stream repeatedly before this returns, so stream and what
    // its cookie refers to need to live just for the call. Afterwards stream.dwError tells whether
    // the callback stopped it.
    long StreamOut(int kind, EDITSTREAM& stream) { return SendMessage(EM_STREAMOUT, kind, (LPARAM)&stream); }

    BOOL CanUndo() const { return Ask(EM_CANUNDO); }
    BOOL Undo() { return Ask(EM_UNDO); }
    void EmptyUndoBuffer() { SendMessage(EM_EMPTYUNDOBUFFER); }
    void Clear() { SendMessage(WM_CLEAR); }
    void Copy() { SendMessage(WM_COPY); }
    void Cut() { SendMessage(WM_CUT); }
    void Paste() { SendMessage(WM_PASTE); }

private:
    int Ask(UINT message, WPARAM w = 0, LPARAM l = 0) const { return static_cast<int>(SendMessage(message, w, l)); }
};

// Three private helpers carry the messages: Ask for numbers and flags, Item for answers that are
// item handles, and Get for reading single attributes of an item. Item handles become invalid once
// the item or one of its parents is deleted.
class CTreeCtrl : public CWnd
{
    DECLARE_DYNAMIC(CTreeCtrl)
public:
    virtual BOOL Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
    {
        return CWnd::Create(WC_TREEVIEW, nullptr, style, rect, parent, id);
    }

    // --- items ---
    HTREEITEM InsertItem(LPTVINSERTSTRUCT insert) { return Item(TVM_INSERTITEM, 0, insert); }
    // The mask says which of the arguments count; the shorter overloads pass zeros for the rest
    // and leave their flags out.
    HTREEITEM InsertItem(UINT mask, LPCSTR text, int image, int selectedImage, UINT state, UINT stateMask, LPARAM data,
                         HTREEITEM parent, HTREEITEM after);
    HTREEITEM InsertItem(LPCSTR text, HTREEITEM parent = TVI_ROOT, HTREEITEM after = TVI_LAST)
    {
        return InsertItem(TVIF_TEXT, text, 0, 0, 0, 0, 0, parent, after);
    }
    HTREEITEM InsertItem(LPCSTR text, int image, int selectedImage, HTREEITEM parent = TVI_ROOT,
                         HTREEITEM after = TVI_LAST)
    {
        return InsertItem(TVIF_TEXT | TVIF_IMAGE | TVIF_SELECTEDIMAGE, text, image, selectedImage, 0, 0, 0, parent,
                          after);
    }
    // The item's children go with it.
    BOOL DeleteItem(HTREEITEM item) { return Ask(TVM_DELETEITEM, 0, item); }
    BOOL DeleteAllItems() { return Ask(TVM_DELETEITEM, 0, TVI_ROOT); }
    UINT GetCount() const { return Ask(TVM_GETCOUNT); }

    // The caller fills in hItem and mask first, and for text also a buffer and its size.
    BOOL GetItem(TVITEM* item) const { return Ask(TVM_GETITEM, 0, item); }
    BOOL SetItem(TVITEM* item) { return Ask(TVM_SETITEM, 0, item); }
    BOOL SetItem(HTREEITEM, UINT mask, LPCSTR text, int image, int selectedImage, UINT state, UINT stateMask,
                 LPARAM data);
    CString GetItemText(HTREEITEM) const;
    BOOL SetItemText(HTREEITEM item, LPCSTR text) { return SetItem(item, TVIF_TEXT, text, 0, 0, 0, 0, 0); }
    BOOL GetItemImage(HTREEITEM, int& image, int& selectedImage) const;
    BOOL SetItemImage(HTREEITEM item, int image, int selectedImage)
    {
        return SetItem(item, TVIF_IMAGE | TVIF_SELECTEDIMAGE, nullptr, image, selectedImage, 0, 0, 0);
    }
    // The control may report more bits than were asked for, so the answer is masked again: a state
    // of 0x22 under the mask 0x20 gives 0x20.
    UINT GetItemState(HTREEITEM item, UINT mask) const { return Get(item, TVIF_STATE, mask).state & mask; }
    // Only bits in mask change, so a state of 0 with TVIS_BOLD as mask clears bold and leaves the
    // rest.
    BOOL SetItemState(HTREEITEM item, UINT state, UINT mask)
    {
        return SetItem(item, TVIF_STATE, nullptr, 0, 0, state, mask, 0);
    }
    // The value comes back in the structure and not through Ask, which would cut a pointer to 32
    // bits in a 64-bit program.
    DWORD_PTR GetItemData(HTREEITEM item) const { return static_cast<DWORD_PTR>(Get(item, TVIF_PARAM).lParam); }
    BOOL SetItemData(HTREEITEM item, DWORD_PTR data)
    {
        return SetItem(item, TVIF_PARAM, nullptr, 0, 0, 0, 0, static_cast<LPARAM>(data));
    }
    BOOL ItemHasChildren(HTREEITEM item) const { return Get(item, TVIF_CHILDREN).cChildren != 0; }

    // --- from one item to another; null at the end ---
    HTREEITEM GetNextItem(HTREEITEM item, UINT relation) const { return Item(TVM_GETNEXTITEM, relation, item); }
    HTREEITEM GetRootItem() const { return GetNextItem(nullptr, TVGN_ROOT); }
    HTREEITEM GetChildItem(HTREEITEM item) const { return GetNextItem(item, TVGN_CHILD); }
    HTREEITEM GetNextSiblingItem(HTREEITEM item) const { return GetNextItem(item, TVGN_NEXT); }
    HTREEITEM GetPrevSiblingItem(HTREEITEM item) const { return GetNextItem(item, TVGN_PREVIOUS); }
    HTREEITEM GetParentItem(HTREEITEM item) const { return GetNextItem(item, TVGN_PARENT); }
    HTREEITEM GetFirstVisibleItem() const { return GetNextItem(nullptr, TVGN_FIRSTVISIBLE); }
    // The item handed in must itself be visible, here and in GetPrevVisibleItem.
    HTREEITEM GetNextVisibleItem(HTREEITEM item) const { return GetNextItem(item, TVGN_NEXTVISIBLE); }
    HTREEITEM GetPrevVisibleItem(HTREEITEM item) const { return GetNextItem(item, TVGN_PREVIOUSVISIBLE); }
    HTREEITEM GetSelectedItem() const { return GetNextItem(nullptr, TVGN_CARET); }
    HTREEITEM GetDropHilightItem() const { return GetNextItem(nullptr, TVGN_DROPHILITE); }

    // --- selection and what is open ---
    BOOL Select(HTREEITEM item, UINT which) { return Ask(TVM_SELECTITEM, which, item); }
    // Null takes the selection away, just as it removes the highlight in SelectDropTarget.
    BOOL SelectItem(HTREEITEM item) { return Select(item, TVGN_CARET); }
    BOOL SelectDropTarget(HTREEITEM item) { return Select(item, TVGN_DROPHILITE); }
    BOOL SelectSetFirstVisible(HTREEITEM item) { return Select(item, TVGN_FIRSTVISIBLE); }
    // TVE_COLLAPSERESET works only together with TVE_COLLAPSE, and it deletes the children as well
    // as closing the item.
    BOOL Expand(HTREEITEM item, UINT how) { return Ask(TVM_EXPAND, how, item); } // TVE_...
    // FALSE is no sign of failure: TRUE means that the control scrolled without opening a parent.
    BOOL EnsureVisible(HTREEITEM item) { return Ask(TVM_ENSUREVISIBLE, 0, item); }

    // --- places ---
    BOOL GetItemRect(HTREEITEM item, LPRECT rect, BOOL textOnly) const; // FALSE while a parent is closed
    HTREEITEM HitTest(CPoint, UINT* flags = nullptr) const;
    // The caller sets hit->pt in client coordinates. The control fills in the flags and the item,
    // which is also the answer and is null away from any item.
    HTREEITEM HitTest(TVHITTESTINFO* hit) const { return Item(TVM_HITTEST, 0, hit); }
    UINT GetVisibleCount() const { return Ask(TVM_GETVISIBLECOUNT); } // of rows that are seen whole

    // --- a label's edit ---
    CEdit* EditLabel(HTREEITEM item) { return static_cast<CEdit*>(FromHandle((HWND)Item(TVM_EDITLABEL, 0, item))); }
    // Null while no label is being edited. The edit control vanishes when editing ends, so the
    // pointer must not be kept.
    CEdit* GetEditControl() const { return static_cast<CEdit*>(FromHandle((HWND)SendMessage(TVM_GETEDITCONTROL))); }
    BOOL EndEditLabelNow(BOOL cancel) { return Ask(TVM_ENDEDITLABELNOW, cancel); }

    // --- look; each setter answers the value before, colours -1 for the system's ---
    UINT GetIndent() const { return Ask(TVM_GETINDENT); }
    void SetIndent(UINT pixels) { Ask(TVM_SETINDENT, pixels); }
    CImageList* GetImageList(UINT which) const { return Images(SendMessage(TVM_GETIMAGELIST, which)); }
    CImageList* SetImageList(CImageList* images, int which) // they stay the caller's
    {
        // A null images removes the list. The one before is handed back and not destroyed.
        return Images(SendMessage(TVM_SETIMAGELIST, which, images ? (LPARAM)images->m_hImageList : 0));
    }
    int GetItemHeight() const { return Ask(TVM_GETITEMHEIGHT); }
    int SetItemHeight(int height) { return Ask(TVM_SETITEMHEIGHT, height); } // -1: as the font and the images want it
    COLORREF GetBkColor() const { return Ask(TVM_GETBKCOLOR); }
    COLORREF SetBkColor(COLORREF colour) { return Ask(TVM_SETBKCOLOR, 0, (LPARAM)colour); }
    COLORREF GetTextColor() const { return Ask(TVM_GETTEXTCOLOR); }
    COLORREF SetTextColor(COLORREF colour) { return Ask(TVM_SETTEXTCOLOR, 0, (LPARAM)colour); }
    COLORREF GetInsertMarkColor() const { return Ask(TVM_GETINSERTMARKCOLOR); }
    COLORREF SetInsertMarkColor(COLORREF colour) { return Ask(TVM_SETINSERTMARKCOLOR, 0, (LPARAM)colour); }

private:
    // The last parameter is a template so that handles, pointers and numbers can be passed without
    // a cast at each call. The answer is cut to an int, which is why handles go through Item.
    template <class T = LPARAM> int Ask(UINT message, WPARAM w = 0, T l = {}) const
    {
        return static_cast<int>(SendMessage(message, w, (LPARAM)l));
    }
    // Keeps the full width of the answer, as an HTREEITEM is a pointer.
    template <class T> HTREEITEM Item(UINT message, WPARAM w, T l) const
    {
        return (HTREEITEM)SendMessage(message, w, (LPARAM)l);
    }
    TVITEM Get(HTREEITEM, UINT mask, UINT stateMask = 0) const;
    static CImageList* Images(LRESULT list) { return CImageList::FromHandle((HIMAGELIST)list); }
};

class CProgressCtrl : public CWnd
{
    DECLARE_DYNAMIC(CProgressCtrl)
public:
    virtual BOOL Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
    {
        return CWnd::Create(PROGRESS_CLASS, nullptr, style, rect, parent, id);
    }
    // Takes 32-bit limits, and SetPos values outside them are pulled to the nearer one.
    void SetRange32(int low, int high) { SendMessage(PBM_SETRANGE32, low, high); }
    int SetPos(int position) { return static_cast<int>(SendMessage(PBM_SETPOS, position)); } // answers the one before
};
