// One cell of an extended grid: a value, what it looks like and how it behaves. Everything the grid knows of a cell
// travels in one of these; where the cells are kept, they take less room.
//
// Each property is set or not. One that is not reads as a neutral value and is left out when a cell is laid over
// another, so that defaults, the cell itself and its style add up. Setters answer 0 and set their property.
//
// Pens, fonts, pictures, styles and formats stay their owner's. The extra memory and the initial state are shared by
// all copies of a cell and go with the last of them.
#pragma once

#include "ZAMCommon.h"

#include "sheet/SheetThemeKinds.h"

class CUGCell;
class SheetStoredCell;

// Which properties are set: bits.
enum UGProperty : DWORD {
    ugpText = 0x1, // the value, a number too
    ugpMask = 0x2,
    ugpLabelText = 0x4,
    ugpDataType = 0x8,
    ugpParam = 0x10,
    ugpCellType = 0x20,
    ugpCellTypeEx = 0x40,
    ugpTextColor = 0x80,
    ugpBackColor = 0x100,
    ugpHTextColor = 0x200,
    ugpHBackColor = 0x400,
    ugpBorder = 0x800,
    ugpBorderColor = 0x1000,
    ugpFont = 0x2000,
    ugpBitmap = 0x4000,
    ugpAlignment = 0x8000,
    ugpExtraMem = 0x10000,
    ugpJoin = 0x20000,
    ugpFormat = 0x200000,
    ugpCellStyle = 0x800000,
    ugpReadOnly = 0x1000000,
    ugpNumberDecimals = 0x2000000,
    ugpPlainNumber = 0x4000000, // a number's text does not follow the user's locale; set with SetPropertyFlags
    ugpXPStyle = 0x8000000,
};

enum UGDataType : short { ugdText = 1, ugdNumber, ugdBool, ugdTime, ugdCurrency };

// No vertical bit: at the top.
enum UGAlignment : short { ugaLeft = 1, ugaRight = 2, ugaCenter = 4, ugaBottom = 16, ugaVCenter = 32 };

// Lines of 1 pixel; of 2 pixels when shifted left by 4 bits, of 3 by 8.
enum UGBorder : short {
    ugbLeft = 1,
    ugbTop = 2,
    ugbRight = 4,
    ugbBottom = 8,
    ugbRecessed = 0x1000, // frames of the sheet's 3-D height
    ugbRaised = 0x2000,
};

// How a kind of cell shows its value. One object serves any number of cells.
class AFX_EXT_CLASS CUGCellFormat : public CObject
{
public:
    virtual void ApplyDisplayFormat(CUGCell*) {} // whenever the cell is to be shown, before it is; may change it
    virtual int ValidateCellInfo(CUGCell*) { return 0; } // for formats and those who use them: no grid asks
};

class AFX_EXT_CLASS CUGCell : public CObject
{
public:
    CUGCell(); // with the system's colours; after ClearProperty(-1) it has the grid's own
    ~CUGCell() override;
    CUGCell(const CUGCell&) = delete; // the copying members below say what of a cell counts
    CUGCell& operator=(const CUGCell&) = delete;

    // --- value ---
    int SetText(LPCSTR);               // an empty one leaves the cell without a text
    int SetTextAs(short type, LPCSTR); // into a cell of that UGDataType; only a text that is no number stays a text
    int AppendText(LPCSTR);            // 1 without a text
    LPCSTR GetText();                  // as shown; null without one; good until the cell changes
    int GetText(CString*);             // 1 without one
    int GetTextLength();               // bytes; of a number as it was last shown
    int SetNumber(double);
    double GetNumber();  // of a text what it begins with
    int GetNumber(int*); // towards 0; these answer 1 without a value
    int GetNumber(long*);
    int GetNumber(float*);
    int GetNumber(double*);
    int SetNumberDecimals(int);
    int GetNumberDecimals();
    bool IsNumberWithin(int letters) const; // its text surely is, though nobody has written it
    int SetBool(int);
    int GetBool();
    int SetTime(int second, int minute, int hour, int day, int month, int year);
    int GetTime(int* second, int* minute, int* hour, int* day, int* month, int* year);
    int SetDataType(short); // UGDataType; converts the value
    short GetDataType();

    int StringToNumber(CString*, double*); // as the user's locale writes numbers; a text that is none gives 0
    static CString PlainNumber(CString);   // 1234.50 of 1,234.50, as the user's locale writes it
    static bool IsNumber(LPCSTR);          // and nothing else
    int StringToBool(CString*, int*);      // false: begins with 0, F or f
    int StringToTime(CString*, int* second, int* minute, int* hour, int* day, int* month, int* year); // 1: it is none

    // One order for all cells: figures by value, with every digit; dates by time; other texts by their bytes; then
    // cells without any. A text that reads as a figure or a date is one. Below 0: this one comes first.
    int Compare(CUGCell& other);

    // --- looks ---
    int SetTextColor(COLORREF); // colours not set read as the system's
    COLORREF GetTextColor();
    int SetBackColor(COLORREF);
    COLORREF GetBackColor();
    int SetHTextColor(COLORREF); // highlighted
    COLORREF GetHTextColor();
    int SetHBackColor(COLORREF);
    COLORREF GetHBackColor();
    int SetFont(CFont*);
    CFont* GetFont();
    int SetBitmap(CBitmap*); // null: none
    CBitmap* GetBitmap();
    int SetAlignment(short); // UGAlignment bits
    short GetAlignment();
    int SetBorder(short); // UGBorder bits
    short GetBorder();
    int SetBorderColor(CPen*);
    CPen* GetBorderColor();       // null: the sheet's pen
    int SetXPStyle(UGXPCellType); // sets no property: it is set from the start
    UGXPCellType GetXPStyle();
    void UseThemes(bool on) { m_looks.useThemes = on; }
    bool UseThemes() { return m_looks.useThemes; }

    // --- behaviour ---
    int SetCellType(int); // index in the grid's list of cell types
    int GetCellType();
    int SetCellTypeEx(long); // options of that type
    long GetCellTypeEx();
    int SetReadOnly(int);
    int GetReadOnly();
    int SetMask(LPCSTR); // for editing
    LPCSTR GetMask();
    int GetMask(CString*);    // 1 without one
    int SetLabelText(LPCSTR); // for the cell type, such as the choices of a list
    LPCSTR GetLabelText();
    int GetLabelText(CString*); // 1 without one
    int SetParam(long);         // the host's
    long GetParam();
    int SetCellStyle(CUGCell*); // laid over this one when it is shown
    CUGCell* GetCellStyle();
    int SetFormatClass(CUGCellFormat*); // null is refused with 1
    CUGCellFormat* GetFormatClass();

    // The first cell of a join is its origin and knows how far the last one is; the others know how far back it is.
    int SetJoinInfo(int origin, int cols, long rows);
    int GetJoinInfo(int* origin, int* cols, long* rows); // 1 outside of joins

    // Memory of the host's that stays with the cell and its copies. Null when there is not enough.
    void* AllocExtraMem(long bytes); // in place of an earlier one
    void* GetExtraMemPtr();
    long GetExtraMemSize();
    int ClearExtraMem();

    // --- which properties are set; the values stay ---
    int IsPropertySet(long mask) { return (m_properties & mask) != 0; } // any of them
    int SetPropertyFlags(long);
    long GetPropertyFlags() { return m_properties; }
    int ClearProperty(long mask);
    int ClearPropertySetFlag(long mask) { return ClearProperty(mask); }

    // --- copying ---
    int ClearAll();
    int SetDefaultInfo();
    int AddInfoFrom(CUGCell* source); // what is set there, on top of what is set here
    int AddInfoTo(CUGCell* target);
    int CopyInfoFrom(CUGCell* source); // afterwards exactly that is set which is set there
    int CopyInfoTo(CUGCell* target);
    int AddCellInfo(CUGCell* source, CUGCell* target);
    int CopyCellInfo(CUGCell* source, CUGCell* target);

    // A copy to come back to.
    int SetInitialState();
    int LoadInitialState();  // nothing without one
    int ClearInitialState(); // this cell's alone: other copies keep it

protected:
    void ClearMemory(); // extra memory and initial state

private:
    friend class SheetStoredCell;

    struct Value
    {
        CString text;      // of a number: as it was last shown
        double number = 0; // of dates as automation counts them, of currencies whole units
        short type = ugdText;
    };
    // A number with all its decimals, as it was written last: whoever paints such a long one measures it first.
    struct Written
    {
        CString text;
        double number = NAN;
        DWORD plain = 0; // ugpPlainNumber, if it was
    };
    // What many cells have in common.
    struct Looks
    {
        static constexpr DWORD kProperties = ~(ugpText | ugpDataType | ugpParam | ugpExtraMem | ugpPlainNumber);

        COLORREF textColor = 0, backColor = 0, hTextColor = 0, hBackColor = 0;
        CFont* font = nullptr;
        CBitmap* bitmap = nullptr;
        CPen* borderColor = nullptr;
        short border = 0, alignment = ugaLeft;
        UGXPCellType xpStyle = ugxpNormal;
        int cellType = -1;
        long cellTypeEx = -1;
        int readOnly = 0, decimals = 0;
        int joinOrigin = 0, joinCols = -1;
        long joinRows = -1;
        CUGCell* style = nullptr;
        CUGCellFormat* format = nullptr;
        CString mask, label;
        bool useThemes = true;

        bool operator==(const Looks&) const = default;
        size_t Hash() const; // of what tells most cells apart
        void Add(const Looks& source, DWORD properties);
    };
    // What few cells have.
    struct Rare
    {
        long param = -1;
        std::shared_ptr<char[]> extraMem;
        long extraSize = 0;
        std::shared_ptr<const SheetStoredCell> initial;
    };

    template <class Value> int Set(DWORD property, Value& field, Value value)
    {
        field = value;
        m_properties |= property;
        return 0;
    }
    template <class Value> Value Get(DWORD property, const Value& field, Value unset = {}) const
    {
        return m_properties & property ? field : unset;
    }
    template <class Number> int Give(Number* number)
    {
        if (!(m_properties & ugpText))
            return 1;
        *number = static_cast<Number>(GetNumber());
        return 0;
    }
    void Add(DWORD properties, Value, const Looks&, const Rare&);
    static CString NumberText(double number, DWORD properties, int decimals);
    struct SortKey;
    const SortKey& KeyToSort();

    DWORD m_properties = 0;
    Value m_value;
    Written m_written;
    std::shared_ptr<const SortKey> m_sortKey; // of the value that was last compared
    Looks m_looks;
    Rare m_rare;
};
