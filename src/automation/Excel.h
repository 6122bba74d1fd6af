// The spreadsheet program as exports drive it: one class for each kind of its objects, with the members that they use.
//
//     CString error;
//     excel::Export(1, path, error, [&](excel::Sheets& sheets) {
//         _Worksheet sheet = sheets.GetItem(1);
//         sheet.SetName("数据分析");
//         excel::PutCell(sheet, 1, 1, {.text = "600000", .colour = RGB(255, 0, 0), .format = "@"});
//     });
//
// A member that fails throws a COleDispatchException when the program refused, else a COleException. Every object is
// let go of when its variable ends; the program ends with the last of them.
#pragma once

#include "ZAMCommon.h"
#include "afxdisp.h"

// Lets go of an object at the end of a block, also when an exception passes.
class AFX_EXT_CLASS COleObjectSafeRelese
{
public:
    explicit COleObjectSafeRelese(COleDispatchDriver* driver) : m_driver(driver) {}
    virtual ~COleObjectSafeRelese() { m_driver->ReleaseDispatch(); }
    COleObjectSafeRelese(const COleObjectSafeRelese&) = delete;
    COleObjectSafeRelese& operator=(const COleObjectSafeRelese&) = delete;

private:
    COleDispatchDriver* m_driver;
};

namespace excel {

constexpr LONG xlCenter = -4108;

inline COleVariant Missing() { return {LONG(DISP_E_PARAMNOTFOUND), VT_ERROR}; } // an argument left out

// What all have in common.
class Object : public COleDispatchDriver
{
public:
    using COleDispatchDriver::COleDispatchDriver;

protected:
    template <class Result> Result Get(DISPID member)
    {
        LPDISPATCH object = nullptr;
        GetProperty(member, VT_DISPATCH, &object);
        return Result(object);
    }
    double GetFigure(DISPID member)
    {
        COleVariant value;
        GetProperty(member, VT_VARIANT, static_cast<LPVARIANT>(&value));
        value.ChangeType(VT_R8);
        return value.dblVal;
    }
    void Put(DISPID member, const VARIANT& value) { SetProperty(member, VT_VARIANT, &value); }
    template <class... Arguments> void Call(DISPID member, const char* types, Arguments... arguments)
    {
        InvokeHelper(member, DISPATCH_METHOD, VT_EMPTY, nullptr, Types(types), arguments...);
    }
    template <class Result, class... Arguments>
    Result Ask(DISPID member, WORD how, const char* types, Arguments... arguments)
    {
        LPDISPATCH object = nullptr;
        InvokeHelper(member, how, VT_DISPATCH, &object, Types(types), arguments...);
        return Result(object);
    }

private:
    static const BYTE* Types(const char* types) { return reinterpret_cast<const BYTE*>(types); }
};

class Font : public Object
{
public:
    using Object::Object;
    void SetBold(const VARIANT& value) { Put(0x60, value); }
    void SetColor(const VARIANT& value) { Put(0x63, value); }
};

class Interior : public Object
{
public:
    using Object::Object;
    void SetColor(const VARIANT& value) { Put(0x63, value); }
};

class Range : public Object
{
public:
    using Object::Object;
    void SetValue2(const VARIANT& value) { Put(0x56C, value); } // a text is taken as if typed; "'" keeps it a text
    void SetNumberFormat(const VARIANT& value) { Put(0xC1, value); }
    void SetColumnWidth(const VARIANT& value) { Put(0xF2, value); } // in characters
    void SetHorizontalAlignment(const VARIANT& value) { Put(0x88, value); }
    void SetMergeCells(const VARIANT& value) { Put(0xD0, value); }
    Font GetFont() { return Get<Font>(0x92); }
    Interior GetInterior() { return Get<Interior>(0x81); }
    void Select()
    {
        COleVariant done;
        InvokeHelper(0xEB, DISPATCH_METHOD, VT_VARIANT, static_cast<LPVARIANT>(&done), nullptr);
    }
    double GetLeft() { return GetFigure(0x7F); } // in points, as the next three
    double GetTop() { return GetFigure(0x7E); }
    double GetWidth() { return GetFigure(0x7A); }
    double GetHeight() { return GetFigure(0x7B); }
};

class ShapeRange : public Object
{
public:
    using Object::Object;
    void SetHeight(FLOAT points) { SetProperty(0x7B, VT_R4, points); }
    void SetWidth(FLOAT points) { SetProperty(0x7A, VT_R4, points); }
};

class Shapes : public Object
{
public:
    using Object::Object;
    // The file may go afterwards when the picture is saved with the document. Answers the new shape.
    Object AddPicture(LPCSTR file, LONG linkToFile, LONG saveWithDocument, FLOAT left, FLOAT top, FLOAT width,
                      FLOAT height)
    {
        return Ask<Object>(0x6BB, DISPATCH_METHOD, VTS_BSTR VTS_I4 VTS_I4 VTS_R4 VTS_R4 VTS_R4 VTS_R4, file, linkToFile,
                           saveWithDocument, left, top, width, height);
    }
    ShapeRange GetRange(const VARIANT& index)
    {
        return Ask<ShapeRange>(0xC5, DISPATCH_PROPERTYGET, VTS_VARIANT, &index);
    }
};

class Window : public Object
{
public:
    using Object::Object;
    void SetFreezePanes(BOOL on) { SetProperty(0x28A, VT_BOOL, on); } // above and left of what is selected
};
}

// A worksheet.
class _Worksheet : public excel::Object
{
public:
    using Object::Object;
    void SetName(LPCSTR name) { SetProperty(0x6E, VT_BSTR, name); }
    void Activate() { Call(0x130, VTS_NONE); }
    excel::Range GetRange(const VARIANT& from, const VARIANT& to) // "B2", "M22"
    {
        return Ask<excel::Range>(0xC5, DISPATCH_PROPERTYGET, VTS_VARIANT VTS_VARIANT, &from, &to);
    }
    excel::Shapes GetShapes() { return Get<excel::Shapes>(0x561); }
};

namespace excel {

class Sheets : public Object
{
public:
    using Object::Object;
    _Worksheet GetItem(SHORT index) // from 1
    {
        const COleVariant number(index);
        return Ask<_Worksheet>(0xAA, DISPATCH_PROPERTYGET, VTS_VARIANT, static_cast<LPCVARIANT>(&number));
    }
};

class Workbook : public Object
{
public:
    using Object::Object;
    Sheets GetSheets() { return Get<Sheets>(0x1E5); }
    void SetSaved(BOOL saved) { SetProperty(0x12A, VT_BOOL, saved); }
    void SaveCopyAs(const COleVariant& file) { Call(0xAF, VTS_VARIANT, static_cast<LPCVARIANT>(&file)); }
    void Close()
    {
        const COleVariant missing = Missing();
        const VARIANT* const none = &missing;
        Call(0x115, VTS_VARIANT VTS_VARIANT VTS_VARIANT, none, none, none);
    }
};

class Workbooks : public Object
{
public:
    using Object::Object;
    Workbook Add()
    {
        const COleVariant missing = Missing();
        return Ask<Workbook>(0xB5, DISPATCH_METHOD, VTS_VARIANT, static_cast<LPCVARIANT>(&missing));
    }
    void Close() { Call(0x115, VTS_NONE); }
};

class Application : public Object
{
public:
    using Object::Object;
    Workbooks GetWorkbooks() { return Get<Workbooks>(0x23C); }
    Window GetActiveWindow() { return Get<Window>(0x2F7); }
    void SetSheetsInNewWorkbook(LONG count) { SetProperty(0x3E1, VT_I4, count); }
    void SetDisplayAlerts(BOOL on) { SetProperty(0x157, VT_BOOL, on); }
    void Quit() { Call(0x12E, VTS_NONE); }
};

// --- what exports share; rows and columns count from 1 ---

Range CellsOf(_Worksheet&, int row, int column, int lastRow, int lastColumn);
inline Range CellOf(_Worksheet& sheet, int row, int column) { return CellsOf(sheet, row, column, row, column); }

struct Cell // what is left out stays as the sheet has it
{
    CString text; // taken as if typed, unless the format is "@" or it begins with "'"
    COLORREF colour = CLR_DEFAULT;
    bool bold = false;
    FLOAT columnWidth = -1; // in characters; 0 hides it
    LPCSTR format = nullptr;
};
void PutCell(_Worksheet&, int row, int column, const Cell&);

// A text as it reads, for a cell without a format: codes keep their zeros, and nothing becomes a formula.
CString AsRead(const CString&);

// A name that a sheet takes, with the number behind the title. Empty when nothing is left: then leave the sheet its
// own.
CString SheetName(const CString& title, const CString& number = "");

constexpr char kFilter[] = "Excel文件 (*.xls)|*.xls||"; // of dialogs

// Starts the program, works with it and ends it. The user is told of a program that is not installed, and of what it
// refused; the error has the same for the caller. Ask whether your window is still there when this returns.
BOOL Run(CString& error, const std::function<void(Application&)>& work);

// Fills a new workbook and saves it in place of any such file, as above.
BOOL Export(int sheetCount, const CString& file, CString& error, const std::function<void(Sheets&)>& fill);
}
