// Image lists, fonts and cursors that a control either copies or borrows from its host, which then keeps them alive.
#pragma once

#include "ZAMCommon.h"

namespace docking {

class HostImageList
{
public:
    bool Copy(CImageList*); // null: none
    void Borrow(CImageList*);
    CImageList* Get() const { return m_used; }
    CSize ImageSize() const { return m_size; }
    bool HasImages() const { return m_used && m_used->m_hImageList; }

private:
    bool Use(CImageList*);
    CImageList m_own;
    CImageList* m_used = nullptr;
    CSize m_size;
};

// The glyphs of the tab buttons as the library brings them; null when they cannot be made.
std::unique_ptr<CImageList> MakeButtonGlyphs();

class HostFont
{
public:
    bool Copy(CFont*);
    bool Copy(const LOGFONT*);
    void Borrow(CFont*); // null: the system's font
    CFont* Get() const { return m_used; }
    void SelectInto(CDC*) const;

private:
    CFont m_own;
    CFont* m_used = nullptr;
};

class HostCursor
{
public:
    HostCursor() = default;
    ~HostCursor() { Destroy(); }
    HostCursor(const HostCursor&) = delete;
    HostCursor& operator=(const HostCursor&) = delete;

    bool Load(HINSTANCE module, UINT id); // no module: the system's; no id: none
    bool Copy(HCURSOR);
    void Borrow(HCURSOR*);
    void Destroy();
    HCURSOR Get() const { return m_used ? *m_used : nullptr; }
    HCURSOR* Used() const { return m_used; }

private:
    bool Own(HCURSOR);
    HCURSOR m_own = nullptr;
    HCURSOR* m_used = nullptr;
};
}
