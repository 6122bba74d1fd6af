// Arrays, lists and maps.
#pragma once

#include "afx.h"

#include <algorithm>
#include <new>
#include <vector>

// Supplies the growing array, the linked list and the hash map, as templates and under names for
// common element types. CArray keeps its elements in a std::vector, while CList and CMap own
// separately allocated nodes. A POSITION is the address of such a node in disguise: null marks the
// end, and it stays valid until that node is removed. Walks move the POSITION on before they hand
// out an element. The typed wrappers at the end store nothing and just cast what the base
// collection returns.
typedef struct __POSITION* POSITION;

template <class T> void ConstructElements(T*, int) {}
template <class T> void DestructElements(T*, int) {}
// Drops the low four bits, which tend to be equal in the addresses of allocated blocks. Integer
// keys that differ only there share a bucket: 0x20 and 0x2F both give 2. Lookups stay right
// because the map compares the keys too.
template <class K> UINT HashKey(K key)
{
    return static_cast<UINT>(reinterpret_cast<UINT_PTR>((void*)(UINT_PTR)key) >> 4);
}
// Hashes the characters instead of the address, so equal texts in different places meet in one
// bucket. "ab" gives 97 * 33 + 98 = 3299, and overflow simply wraps. The key must not be null. The
// cast to BYTE keeps characters above 127 from counting as negative.
template <> inline UINT HashKey<LPCSTR>(LPCSTR key)
{
    UINT hash = 0;
    while (*key)
        hash = hash * 33 + static_cast<BYTE>(*key++);
    return hash;
}
// Forwards to the text version, so a stored CString and a plain string used for the lookup hash
// alike.
template <> inline UINT HashKey<const CString&>(const CString& key) { return HashKey<LPCSTR>(key); }
template <> inline UINT HashKey<CString>(CString key) { return HashKey<LPCSTR>(key); }
template <class T, class A> BOOL CompareElements(const T* a, const A* b) { return *a == *b; }

// Indexes are not checked: reading and writing need 0 to GetSize() - 1. References and data
// pointers last only until the array grows or is rearranged.
template <class T, class Argument = const T&> class CArray : public CObject
{
public:
    int GetSize() const { return static_cast<int>(m_items.size()); }
    int GetCount() const { return GetSize(); }
    // Gives -1 for an empty array, so a loop that counts up to it does not run.
    int GetUpperBound() const { return GetSize() - 1; }
    BOOL IsEmpty() const { return m_items.empty(); }
    // New elements start out as zero or default constructed, and shrinking destroys those at the
    // end. The growth hint has no effect.
    void SetSize(int size, int /*growBy*/ = -1) { m_items.resize(size); }
    void FreeExtra() { m_items.shrink_to_fit(); }
    void RemoveAll() { m_items.clear(); }

    T GetAt(int i) const { return m_items[i]; }
    void SetAt(int i, Argument value) { m_items[i] = value; }
    T& ElementAt(int i) { return m_items[i]; }
    const T* GetData() const { return m_items.data(); }
    T* GetData() { return m_items.data(); }
    const T& operator[](int i) const { return m_items[i]; }
    T& operator[](int i) { return m_items[i]; }

    // Fills the gap when i lies beyond the end: with two elements, setting index 5 makes the size
    // 6 and leaves 2 to 4 at their default.
    void SetAtGrow(int i, Argument value)
    {
        if (i >= GetSize())
            m_items.resize(i + 1);
        m_items[i] = value;
    }
    int Add(Argument value)
    {
        m_items.push_back(value);
        return GetUpperBound();
    }
    int Append(const CArray& other)
    {
        const int first = GetSize();
        // The copy lets an array be appended to itself, since a vector can't insert a range of its
        // own elements.
        const std::vector<T> copy = other.m_items;
        m_items.insert(m_items.end(), copy.begin(), copy.end());
        return first;
    }
    void Copy(const CArray& other) { m_items = other.m_items; }
    void InsertAt(int i, Argument value, int count = 1)
    {
        // value may refer to an element of this very array, which the resize or the insertion
        // would move, so it is copied first.
        const T copy = value;
        if (i > GetSize())
            m_items.resize(i);
        m_items.insert(m_items.begin() + i, count, copy);
    }
    void InsertAt(int start, CArray* other)
    {
        for (int i = 0; i < other->GetSize(); ++i)
            InsertAt(start + i, other->GetAt(i));
    }
    // The whole range from i to i + count must lie within the array.
    void RemoveAt(int i, int count = 1) { m_items.erase(m_items.begin() + i, m_items.begin() + i + count); }

    void Serialize(CArchive& ar) override
    {
        // Element types that an archive can't both write and read still compile: for them nothing
        // is stored, not even the count.
        if constexpr (requires(T item) {
                          ar << item;
                          ar >> item;
                      }) {
            if (ar.IsLoading())
                m_items.resize(ar.ReadCount());
            else
                ar.WriteCount(m_items.size());
            // One loop serves both directions. When loading, the array has already been resized to
            // the stored count, so each element is read into its place.
            for (T& item : m_items)
                ar.IsLoading() ? ar >> item : ar << item;
        }
    }

private:
    std::vector<T> m_items;
};

// The list owns its nodes but not what pointer elements point to. Heads and tails may be asked for
// only while it is not empty.
template <class T, class Argument = const T&> class CList : public CObject
{
public:
    explicit CList(int = 10) {}
    ~CList() override { RemoveAll(); }
    CList(const CList&) = delete;
    CList& operator=(const CList&) = delete;

    int GetCount() const { return m_count; }
    int GetSize() const { return m_count; }
    BOOL IsEmpty() const { return !m_count; }
    T& GetHead() { return m_head->value; }
    const T& GetHead() const { return m_head->value; }
    T& GetTail() { return m_tail->value; }
    const T& GetTail() const { return m_tail->value; }
    POSITION GetHeadPosition() const { return At(m_head); }
    POSITION GetTailPosition() const { return At(m_tail); }
    // at has moved on before the element is returned, so that element may be removed during the
    // walk. At the last node at becomes null.
    T& GetNext(POSITION& at)
    {
        Node* node = Of(at);
        at = At(node->next);
        return node->value;
    }
    // The cast is harmless because the shared body changes at and leaves the list alone.
    const T& GetNext(POSITION& at) const { return const_cast<CList*>(this)->GetNext(at); }
    T& GetPrev(POSITION& at)
    {
        Node* node = Of(at);
        at = At(node->previous);
        return node->value;
    }
    const T& GetPrev(POSITION& at) const { return const_cast<CList*>(this)->GetPrev(at); }
    T& GetAt(POSITION at) { return Of(at)->value; }
    const T& GetAt(POSITION at) const { return Of(at)->value; }
    void SetAt(POSITION at, Argument value) { Of(at)->value = value; }

    POSITION AddHead(Argument value) { return Link(new Node {value}, nullptr, m_head); }
    POSITION AddTail(Argument value) { return Link(new Node {value}, m_tail, nullptr); }
    void AddTail(CList* other)
    {
        for (POSITION at = other->GetHeadPosition(); at;)
            AddTail(other->GetNext(at));
    }
    // at must name a node, since its neighbours are read; null is not taken as an end of the list.
    POSITION InsertBefore(POSITION at, Argument value) { return Link(new Node {value}, Of(at)->previous, Of(at)); }
    POSITION InsertAfter(POSITION at, Argument value) { return Link(new Node {value}, Of(at), Of(at)->next); }
    T RemoveHead() { return Take(m_head); }
    T RemoveTail() { return Take(m_tail); }
    void RemoveAt(POSITION at) { Take(Of(at)); }
    void RemoveAll()
    {
        while (m_head)
            Take(m_head);
    }
    // The search starts behind after, so passing in the last hit finds the next one. Null searches
    // from the head.
    POSITION Find(Argument value, POSITION after = nullptr) const
    {
        for (Node* node = after ? Of(after)->next : m_head; node; node = node->next)
            if (node->value == value)
                return At(node);
        return nullptr;
    }
    // Walks from the head, so the cost grows with the index. An index out of range gives null.
    POSITION FindIndex(int index) const
    {
        if (index < 0 || index >= m_count)
            return nullptr;
        Node* node = m_head;
        while (index--)
            node = node->next;
        return At(node);
    }

private:
    struct Node
    {
        T value;
        Node *previous = nullptr, *next = nullptr;
    };
    static POSITION At(Node* node) { return reinterpret_cast<POSITION>(node); }
    static Node* Of(POSITION at) { return reinterpret_cast<Node*>(at); }
    // A null neighbour means that the node becomes an end of the list, so m_head or m_tail is set
    // in place of the neighbour's pointer. In an empty list both are null and the node becomes
    // head and tail.
    POSITION Link(Node* node, Node* previous, Node* next)
    {
        node->previous = previous;
        node->next = next;
        (previous ? previous->next : m_head) = node;
        (next ? next->previous : m_tail) = node;
        ++m_count;
        return At(node);
    }
    // The node arrives by value, so Take(m_head) still holds the right one after m_head has been
    // changed.
    T Take(Node* node)
    {
        (node->previous ? node->previous->next : m_head) = node->next;
        (node->next ? node->next->previous : m_tail) = node->previous;
        --m_count;
        // The value has to be moved out before the node that holds it is deleted.
        T value = std::move(node->value);
        delete node;
        return value;
    }

    Node *m_head = nullptr, *m_tail = nullptr;
    int m_count = 0;
};

// A table of buckets, each a chain of nodes. The order of a walk follows the hash and not the
// insertion.
template <class Key, class KeyArgument, class Value, class ValueArgument> class CMap : public CObject
{
public:
    explicit CMap(int = 10) {}
    ~CMap() override { RemoveAll(); }
    CMap(const CMap&) = delete;
    CMap& operator=(const CMap&) = delete;

    void InitHashTable(UINT size, BOOL = TRUE)
    {
        // Works only on an empty map, because a node's bucket depends on the table size and
        // existing nodes would no longer be found.
        if (!m_count)
            m_buckets.assign(size, nullptr);
    }
    int GetCount() const { return m_count; }
    int GetSize() const { return m_count; }
    BOOL IsEmpty() const { return !m_count; }
    // value is left untouched if the key is missing.
    BOOL Lookup(KeyArgument key, Value& value) const
    {
        const Node* node = Find(key);
        if (node)
            value = node->value;
        return node != nullptr;
    }
    // Adds the key with a default value if it is missing, so Lookup is the way to ask without
    // changing the map.
    Value& operator[](KeyArgument key)
    {
        if (Node* node = Find(key))
            return node->value;
        // Keeps at least one bucket per entry: the first key creates 17, and the eighteenth raises
        // them to 35. This has to come before the bucket is chosen, as the remainder depends on
        // the table size.
        if (m_buckets.size() < static_cast<size_t>(m_count) + 1)
            Spread();
        Node*& bucket = m_buckets[HashKey<KeyArgument>(key) % m_buckets.size()];
        bucket = new Node {key, {}, bucket};
        ++m_count;
        return bucket->value;
    }
    void SetAt(KeyArgument key, ValueArgument value) { (*this)[key] = value; }
    BOOL RemoveKey(KeyArgument key)
    {
        if (m_buckets.empty())
            return FALSE;
        // Walks the links rather than the nodes, so the first node of a chain is unhooked in the
        // same way as a later one.
        for (Node** at = &m_buckets[HashKey<KeyArgument>(key) % m_buckets.size()]; *at; at = &(*at)->next) {
            if ((*at)->key == key) {
                Node* node = *at;
                *at = node->next;
                delete node;
                --m_count;
                return TRUE;
            }
        }
        return FALSE;
    }
    void RemoveAll()
    {
        // The exchange moves node to its successor before the old one is deleted, as next can't be
        // read afterwards.
        for (Node* node : m_buckets)
            while (node)
                delete std::exchange(node, node->next);
        m_buckets.clear();
        m_count = 0;
    }
    POSITION GetStartPosition() const { return At(FirstFrom(0)); }
    // Because at moves on first, the returned key may be removed during a walk. Adding keys may
    // redistribute the nodes, after which a walk can skip or repeat entries. at must not be null.
    void GetNextAssoc(POSITION& at, Key& key, Value& value) const
    {
        const Node* node = reinterpret_cast<const Node*>(at);
        key = node->key;
        value = node->value;
        // At the end of a chain the search goes on in the following bucket: after the last node of
        // bucket 3 it starts at 4.
        at = At(node->next ? node->next : FirstFrom(HashKey<KeyArgument>(node->key) % m_buckets.size() + 1));
    }

private:
    struct Node
    {
        Key key;
        Value value;
        Node* next;
    };
    static POSITION At(const Node* node) { return reinterpret_cast<POSITION>(const_cast<Node*>(node)); }
    const Node* FirstFrom(size_t bucket) const
    {
        while (bucket < m_buckets.size() && !m_buckets[bucket])
            ++bucket;
        return bucket < m_buckets.size() ? m_buckets[bucket] : nullptr;
    }
    Node* Find(KeyArgument key) const
    {
        // Without buckets the remainder below would divide by zero.
        if (m_buckets.empty())
            return nullptr;
        Node* node = m_buckets[HashKey<KeyArgument>(key) % m_buckets.size()];
        while (node && !(node->key == key))
            node = node->next;
        return node;
    }
    void Spread()
    {
        std::vector<Node*> old(std::max<size_t>(17, m_buckets.size() * 2 + 1));
        // After the swap m_buckets is the larger, empty table and old holds the chains. The nodes
        // themselves are relinked and not copied, so references to values stay valid.
        old.swap(m_buckets);
        for (Node* node : old) {
            while (node) {
                Node* next = node->next;
                // The stored key is hashed as KeyArgument, the same type that lookups use, so both
                // arrive at the same bucket.
                Node*& bucket = m_buckets[HashKey<KeyArgument>(node->key) % m_buckets.size()];
                node->next = bucket;
                bucket = node;
                node = next;
            }
        }
    }

    std::vector<Node*> m_buckets;
    int m_count = 0;
};

typedef CArray<BYTE, BYTE> CByteArray;
typedef CArray<WORD, WORD> CWordArray;
typedef CArray<DWORD, DWORD> CDWordArray;
typedef CArray<UINT, UINT> CUIntArray;
typedef CArray<void*, void*> CPtrArray;
typedef CArray<CObject*, CObject*> CObArray;
// Takes plain strings but keeps a CString of each, so the caller's buffer need not last. The
// string lists and maps below do the same.
typedef CArray<CString, LPCSTR> CStringArray;
typedef CList<void*, void*> CPtrList;
typedef CList<CObject*, CObject*> CObList;
typedef CList<CString, LPCSTR> CStringList;
typedef CMap<void*, void*, void*, void*> CMapPtrToPtr;
typedef CMap<WORD, WORD, void*, void*> CMapWordToPtr;
typedef CMap<void*, void*, WORD, WORD> CMapPtrToWord;
// The map owns its keys, while the pointers stored as values are dropped and never deleted.
typedef CMap<CString, LPCSTR, void*, void*> CMapStringToPtr;
typedef CMap<CString, LPCSTR, CObject*, CObject*> CMapStringToOb;
typedef CMap<CString, LPCSTR, CString, LPCSTR> CMapStringToString;

// A collection of void or object pointers seen as one of a certain pointer.
template <class Base, class T> class CTypedPtrArray : public Base
{
public:
    T GetAt(int i) const { return static_cast<T>(Base::GetAt(i)); }
    // Views the stored slot itself as a T, so that assigning to the result changes the array. A
    // static_cast would yield only a temporary pointer.
    T& ElementAt(int i) { return reinterpret_cast<T&>(Base::ElementAt(i)); }
    T operator[](int i) const { return GetAt(i); }
    T& operator[](int i) { return ElementAt(i); }
};
// The casts are unchecked, and adding still goes through the base, which accepts other pointers
// too. The caller has to put in nothing but T.
template <class Base, class T> class CTypedPtrList : public Base
{
public:
    T GetHead() const { return static_cast<T>(Base::GetHead()); }
    T GetTail() const { return static_cast<T>(Base::GetTail()); }
    T RemoveHead() { return static_cast<T>(Base::RemoveHead()); }
    T RemoveTail() { return static_cast<T>(Base::RemoveTail()); }
    T GetNext(POSITION& at) const { return static_cast<T>(Base::GetNext(at)); }
    T GetPrev(POSITION& at) const { return static_cast<T>(Base::GetPrev(at)); }
    T GetAt(POSITION at) const { return static_cast<T>(Base::GetAt(at)); }
};
