// The objects that clients reach, from the application down to a picture, with the numbers of their members.
#include "outside/spreadsheet/Object.h"
#include "outside/spreadsheet/Workbook.h"

#include "kernel/Programs.h"
#include "kernel/Text.h"
#include "kernel/WholeFiles.h"

namespace outside::spreadsheet {
namespace {

constexpr WORD kDo = DISPATCH_METHOD, kGet = DISPATCH_PROPERTYGET, kPut = DISPATCH_PROPERTYPUT;
// Counted in UTF-16 units, not in the UTF-8 bytes in which Call::Text gives the text.
constexpr size_t kLongestText = 32767;

typedef std::shared_ptr<Workbook> BookPtr;
typedef std::shared_ptr<Sheet> SheetPtr; // keeps its workbook

// The value is still converted, so an argument that makes no sense throws here as it does for any
// other switch.
void ignoreSwitch(Object&, Call& call) { call.Switch(0); } // nobody is ever asked anything here

// --- cells ---

// What all parts of a worksheet have in common.
class SheetPart : public Object
{
protected:
    SheetPart(const char* kind, std::span<const Member> members, SheetPtr sheet)
        : Object(kind, members), m_sheet(std::move(sheet))
    {
    }
    // Closing only turns the workbook's flag and frees nothing. A client may go on holding a range
    // or a font of a closed workbook, and m_sheet keeps the memory behind it, so this can be asked
    // at any time.
    bool IsOpen() const override { return m_sheet->book.isOpen; }

    const SheetPtr m_sheet;
};

class CellPart : public SheetPart
{
protected:
    CellPart(const char* kind, std::span<const Member> members, SheetPtr sheet, const Area& area)
        : SheetPart(kind, members, std::move(sheet)), m_area(area)
    {
    }
    // Passes on a change of one field of the style and leaves the others alone, so that bold and a
    // colour can be set one after the other. Field is deduced twice, from the member pointer and
    // from the value, and both must give the same type: an int for a LONG field does not compile.
    template <class Field> void Set(Field Style::*field, Field value)
    {
        m_sheet->SetStyle(m_area, [&](Style& style) { style.*field = value; });
    }

    // Zero-based, with the last row and column included. It never changes: for other cells the
    // client asks the worksheet for another range.
    const Area m_area;
};

class FontObject : public CellPart
{
public:
    FontObject(SheetPtr sheet, const Area& area) : CellPart("Font", kMembers, std::move(sheet), area) {}
    void SetBold(Call& call) { Set(&Style::bold, call.Switch(0)); }
    void SetColor(Call& call) { Set(&Style::colour, call.Colour(0)); }

    // The bound has to be written here, because the constructor above makes a span of the array
    // and needs its length before the definition is seen. It must match the number of rows in the
    // table below, or the definition does not compile.
    static const Member kMembers[2];
};
const Object::Member FontObject::kMembers[] = {{0x60, kPut, "Bold", 1, Run<&FontObject::SetBold>},
                                               {0x63, kPut, "Color", 1, Run<&FontObject::SetColor>}};

class InteriorObject : public CellPart
{
public:
    InteriorObject(SheetPtr sheet, const Area& area) : CellPart("Interior", kMembers, std::move(sheet), area) {}
    void SetColor(Call& call) { Set(&Style::fill, call.Colour(0)); }

    static const Member kMembers[1];
};
const Object::Member InteriorObject::kMembers[] = {{0x63, kPut, "Color", 1, Run<&InteriorObject::SetColor>}};

class RangeObject : public CellPart
{
public:
    RangeObject(SheetPtr sheet, const Area& area) : CellPart("Range", kMembers, std::move(sheet), area) {}

    // The type of the argument decides. A string is handled as if it had been typed, so "12%" may
    // become a number and bring a format with it; other values go straight into the cells and
    // leave their format alone.
    void SetValue(Call& call)
    {
        const VARTYPE type = call.Argument(0).vt;
        if (type == VT_BSTR) {
            std::string text = call.Text(0);
            // A text never has more UTF-16 units than UTF-8 bytes, so the conversion is needed
            // only when the bytes exceed the limit. 12000 Chinese characters take 36000 bytes and
            // fail the first test, but widen to 12000 units and are accepted.
            if (text.size() > kLongestText && kernel::Widen(text, CP_UTF8).size() > kLongestText)
                throw Refusal {"单元格中的文字太长"};
            m_sheet->Type(m_area, std::move(text));
        } else if (type == VT_EMPTY) {
            m_sheet->Put(m_area, {});
        } else {
            // A truth value is stored as a figure too; writeCell takes whatever is not 0 as true.
            m_sheet->Put(m_area, {type == VT_BOOL ? Kind::Truth : Kind::Number, call.Figure(0), {}});
        }
    }
    void SetNumberFormat(Call& call)
    {
        const std::string format = call.Text(0);
        // An empty format means that none was chosen. Typed supplies formats such as #,##0 only
        // where it finds an empty one, so "General" must not be stored under its name.
        Set(&Style::format, format == "General" ? std::string() : format);
    }
    // The number is kept as given and gets its meaning only on saving; one that kAlignments does
    // not list sets no alignment.
    void SetAlignment(Call& call) { Set(&Style::alignment, call.Whole(0)); }
    void SetColumnWidth(Call& call) { m_sheet->SetColumnWidth(m_area, call.Figure(0)); }
    // Either way the merged areas that meet this one are dropped first, even if they overlap it
    // only in part.
    void SetMergeCells(Call& call) { call.Switch(0) ? m_sheet->Merge(m_area) : m_sheet->Split(m_area); }
    void Select(Call& call)
    {
        if (m_sheet->book.sheets[m_sheet->book.active].get() != m_sheet.get())
            throw Refusal {"类 Range 的 Select 方法无效"}; // only the active sheet's cells can be selected
        // More than a display setting: WindowObject::SetFreezePanes reads it later. A client
        // therefore activates the sheet, selects a cell and then freezes, in this order.
        m_sheet->selected = m_area;
    }
    void GetFont(Call& call) { call.Answer(new FontObject(m_sheet, m_area)); }
    void GetInterior(Call& call) { call.Answer(new InteriorObject(m_sheet, m_area)); }
    // This and the next three answer in points and measure afresh at each call, so a column
    // widened in between shifts the result. With default widths C3 lies 96 points from the left,
    // two columns of 48, and 30 from the top, two rows of 15.
    void GetLeft(Call& call) { call.Answer(m_sheet->BoxOf(m_area).left); }
    void GetTop(Call& call) { call.Answer(m_sheet->BoxOf(m_area).top); }
    void GetWidth(Call& call) { call.Answer(m_sheet->BoxOf(m_area).width); }
    void GetHeight(Call& call) { call.Answer(m_sheet->BoxOf(m_area).height); }

    static const Member kMembers[12];
};
const Object::Member RangeObject::kMembers[] = {{0x56C, kPut, "Value2", 1, Run<&RangeObject::SetValue>},
                                                {0xC1, kPut, "NumberFormat", 1, Run<&RangeObject::SetNumberFormat>},
                                                {0x92, kGet, "Font", 0, Run<&RangeObject::GetFont>},
                                                {0xF2, kPut, "ColumnWidth", 1, Run<&RangeObject::SetColumnWidth>},
                                                {0x81, kGet, "Interior", 0, Run<&RangeObject::GetInterior>},
                                                {0x88, kPut, "HorizontalAlignment", 1, Run<&RangeObject::SetAlignment>},
                                                {0xD0, kPut, "MergeCells", 1, Run<&RangeObject::SetMergeCells>},
                                                {0xEB, kDo, "Select", 0, Run<&RangeObject::Select>},
                                                {0x7F, kGet, "Left", 0, Run<&RangeObject::GetLeft>},
                                                {0x7E, kGet, "Top", 0, Run<&RangeObject::GetTop>},
                                                {0x7A, kGet, "Width", 0, Run<&RangeObject::GetWidth>},
                                                {0x7B, kGet, "Height", 0, Run<&RangeObject::GetHeight>}};

// --- pictures ---

class ShapeObject : public SheetPart
{
public:
    // The body of the list reads m_sheet, since the parameter has been moved from by then. The
    // index is not checked here; both callers pass a valid one. The reference stays good while
    // pictures are added, because the sheet's list holds pointers and only these move when it
    // grows.
    ShapeObject(const char* kind, SheetPtr sheet, size_t index)
        : SheetPart(kind, kMembers, std::move(sheet)), m_picture(*m_sheet->pictures[index])
    {
    }
    // In points, and each side by itself: a new height does not pull the width along. The pixels
    // stay untouched, and writePicture works out the scale from the place when the workbook is
    // saved.
    void SetHeight(Call& call) { m_picture.place.height = Size(call); }
    void SetWidth(Call& call) { m_picture.place.width = Size(call); }

    static const Member kMembers[2];

private:
    static double Size(const Call& call)
    {
        // Written as a negation so that a NaN, which fails every such comparison, is refused along
        // with zero and negative sizes.
        if (!(call.Figure(0) > 0))
            throw Refusal {"指定的值超出范围"};
        return call.Figure(0);
    }
    Picture& m_picture;
};
const Object::Member ShapeObject::kMembers[] = {{0x7B, kPut, "Height", 1, Run<&ShapeObject::SetHeight>},
                                                {0x7A, kPut, "Width", 1, Run<&ShapeObject::SetWidth>}};

class ShapesObject : public SheetPart
{
public:
    explicit ShapesObject(SheetPtr sheet) : SheetPart("Shapes", kMembers, std::move(sheet)) {}

    // The picture always becomes part of the workbook: its file may be gone a moment later.
    void AddPicture(Call& call)
    {
        const std::string name = kernel::Convert(call.Text(0), CP_UTF8, kernel::kGbk);
        // Left, top, width and height, in points. Arguments 1 and 2 are accepted by the table but
        // not read.
        const Box place {call.Figure(3), call.Figure(4), call.Figure(5), call.Figure(6)};
        m_sheet->AddPicture(kernel::ReadWholeFile(name.c_str()), place);
        // Sheet::AddPicture appends or throws, so at this point the last picture is the new one.
        call.Answer(new ShapeObject("Shape", m_sheet, m_sheet->pictures.size() - 1));
    }
    void GetRange(Call& call)
    {
        const LONG index = call.Whole(0);
        // Clients count pictures from 1, in the order in which they were added.
        if (index < 1 || size_t(index) > m_sheet->pictures.size())
            throw Refusal {"指定集合的索引超出界限"};
        call.Answer(new ShapeObject("ShapeRange", m_sheet, index - 1));
    }

    static const Member kMembers[2];
};
const Object::Member ShapesObject::kMembers[] = {{0x6BB, kDo, "AddPicture", 7, Run<&ShapesObject::AddPicture>},
                                                 {0xC5, kGet, "Range", 1, Run<&ShapesObject::GetRange>}};

// --- sheets ---

// "AB12"; false for anything else, and for what lies beyond IV65536.
bool readCell(std::u16string_view name, int& row, int& column)
{
    // Letters are digits of base 26 that run from 1 to 26, and setting bit 0x20 makes capitals
    // small. "AB12" gives column 1 * 26 + 2 = 28 and row 12, and leaves as column 27 and row 11.
    // The limits of 3 letters and 6 digits keep both sums far from overflowing.
    size_t i = 0;
    column = row = 0;
    for (; i < name.size() && i < 3 && (name[i] | 0x20) >= 'a' && (name[i] | 0x20) <= 'z'; ++i)
        column = column * 26 + (name[i] | 0x20) - 'a' + 1;
    const size_t letters = i;
    for (; i < name.size() && i - letters < 6 && name[i] >= '0' && name[i] <= '9'; ++i)
        row = row * 10 + name[i] - '0';
    // Characters left over fail the first test. Each decrement tests the old value and makes it
    // zero-based: a missing letter or digit, or row 0 as in "A0", is still 0 here and fails. The
    // outputs are therefore only of use when the result is true.
    return i == name.size() && column-- && row-- && column < kColumns && row < kRows;
}

class WorksheetObject : public SheetPart
{
public:
    explicit WorksheetObject(SheetPtr sheet) : SheetPart("Worksheet", kMembers, std::move(sheet)) {}

    void SetName(Call& call) { m_sheet->book.Rename(*m_sheet, call.Text(0)); }
    void Activate(Call&)
    {
        // The workbook keeps its active sheet as an index, so the sheet has to be looked up by its
        // address. Select, FreezePanes and the saving of the workbook go by this index.
        auto& sheets = m_sheet->book.sheets;
        m_sheet->book.active =
            std::find_if(sheets.begin(), sheets.end(), [&](auto& sheet) { return sheet.get() == m_sheet.get(); })
            - sheets.begin();
    }
    void GetRange(Call& call)
    {
        int row, column, otherRow, otherColumn;
        // Has(1) serves as the index: without a second argument it is 0, the first name is read
        // twice, and the range is a single cell.
        if (!Find(call, 0, row, column) || !Find(call, call.Has(1), otherRow, otherColumn))
            throw Refusal {"类 Worksheet 的 Range 方法无效"};
        // The two names may be any opposite corners. "C1" and "A3" give rows 0 to 2 and columns 0
        // to 2, so that top never exceeds bottom, nor left right, which the loops over an area
        // rely on.
        call.Answer(new RangeObject(m_sheet, {std::min(row, otherRow), std::min(column, otherColumn),
                                              std::max(row, otherRow), std::max(column, otherColumn)}));
    }
    void GetShapes(Call& call) { call.Answer(new ShapesObject(m_sheet)); }

    static const Member kMembers[4];

private:
    static bool Find(const Call& call, UINT index, int& row, int& column)
    {
        const VARIANT& name = call.Argument(index);
        // In Automation a null BSTR is an empty string. It is turned away before a view is built
        // on it.
        return name.vt == VT_BSTR && name.bstrVal && readCell({name.bstrVal, SysStringLen(name.bstrVal)}, row, column);
    }
};
const Object::Member WorksheetObject::kMembers[] = {{0xC5, kGet, "Range", 2, Run<&WorksheetObject::GetRange>},
                                                    {0x6E, kPut, "Name", 1, Run<&WorksheetObject::SetName>},
                                                    {0x130, kDo, "Activate", 0, Run<&WorksheetObject::Activate>},
                                                    {0x561, kGet, "Shapes", 0, Run<&WorksheetObject::GetShapes>}};

// --- workbooks ---

class BookPart : public Object
{
protected:
    BookPart(const char* kind, std::span<const Member> members, BookPtr book)
        : Object(kind, members), m_book(std::move(book))
    {
    }
    bool IsOpen() const override { return m_book->isOpen; }

    const BookPtr m_book;
};

class SheetsObject : public BookPart
{
public:
    explicit SheetsObject(BookPtr book) : BookPart("Sheets", kMembers, std::move(book)) {}
    void GetItem(Call& call)
    {
        const LONG index = call.Whole(0);
        // Sheets are counted from 1 as well, but a wrong number is a Failure with a status here
        // and not a Refusal with a message.
        if (index < 1 || size_t(index) > m_book->sheets.size())
            throw Failure {DISP_E_BADINDEX};
        // This pointer points to the sheet but counts as a user of the workbook. Whoever holds
        // only a cell's font thus keeps the whole workbook in memory, and Sheet::book stays valid.
        call.Answer(new WorksheetObject(SheetPtr(m_book, m_book->sheets[index - 1].get())));
    }

    static const Member kMembers[1];
};
const Object::Member SheetsObject::kMembers[] = {{0xAA, kGet, "Item", 1, Run<&SheetsObject::GetItem>}};

class WorkbookObject : public BookPart
{
public:
    explicit WorkbookObject(BookPtr book) : BookPart("Workbook", kMembers, std::move(book)) {}
    void GetSheets(Call& call) { call.Answer(new SheetsObject(m_book)); }
    void SaveCopyAs(Call& call) { Save(call.Text(0)); }
    void Close(Call& call)
    {
        // Saving comes first: if it throws, the workbook stays open and nothing is lost. A file
        // name counts only together with a true first argument.
        if (call.Has(0) && call.Switch(0) && call.Has(1))
            Save(call.Text(1));
        m_book->isOpen = false;
    }

    static const Member kMembers[4];

private:
    void Save(const std::string& file) const
    {
        const std::string name = kernel::Convert(file, CP_UTF8, kernel::kGbk);
        m_book->SaveAs(kernel::ToMachinePath(name.c_str()));
        // Reached only if SaveAs did not throw. The watcher gets the name as the client gave it,
        // in GBK, and not the machine path.
        if (Watching().onSaved)
            Watching().onSaved(*m_book, name);
    }
};
const Object::Member WorkbookObject::kMembers[] = {{0x1E5, kGet, "Sheets", 0, Run<&WorkbookObject::GetSheets>},
                                                   {0x12A, kPut, "Saved", 1, ignoreSwitch},
                                                   {0xAF, kDo, "SaveCopyAs", 1, Run<&WorkbookObject::SaveCopyAs>},
                                                   {0x115, kDo, "Close", 3, Run<&WorkbookObject::Close>}};

// --- the program ---

struct Session
{
    // May hold closed workbooks too: Workbook.Close only turns the flag and leaves the entry here,
    // which is why Active looks at isOpen.
    std::vector<BookPtr> books;
    LONG sheetsInNew = 3;

    void Close()
    {
        // The flags must be turned before the list is emptied. Clients may hold some of these
        // workbooks beyond this point, and the flag is what tells their objects that the workbook
        // is closed.
        for (const BookPtr& book : books)
            book->isOpen = false;
        books.clear();
    }
    BookPtr Active() const // the last one that is open
    {
        // Searched from the back. Of the workbooks A, B and C, opened in this order, B becomes the
        // active one once C is closed.
        const auto open = std::find_if(books.rbegin(), books.rend(), [](const BookPtr& book) { return book->isOpen; });
        return open == books.rend() ? nullptr : *open;
    }
};
typedef std::shared_ptr<Session> SessionPtr;

class WorkbooksObject : public Object
{
public:
    explicit WorkbooksObject(SessionPtr session) : Object("Workbooks", kMembers), m_session(std::move(session)) {}
    void Add(Call& call)
    {
        // Refused before anything is made, so the session is unchanged.
        if (call.Has(0))
            throw Refusal {"找不到模板"};
        // The number of sheets is read now; a later SheetsInNewWorkbook leaves existing workbooks
        // as they are.
        m_session->books.push_back(std::make_shared<Workbook>(m_session->sheetsInNew));
        call.Answer(new WorkbookObject(m_session->books.back()));
    }
    void Close(Call&) { m_session->Close(); }

    static const Member kMembers[2];

private:
    const SessionPtr m_session;
};
const Object::Member WorkbooksObject::kMembers[] = {{0xB5, kDo, "Add", 1, Run<&WorkbooksObject::Add>},
                                                    {0x115, kDo, "Close", 0, Run<&WorkbooksObject::Close>}};

// Bound to one workbook when it is made: it does not follow when another workbook is opened and
// becomes the active one.
class WindowObject : public BookPart
{
public:
    explicit WindowObject(BookPtr book) : BookPart("Window", kMembers, std::move(book)) {}
    void SetFreezePanes(Call& call) // what stands above and left of the selection stays in sight
    {
        Sheet& sheet = *m_book->sheets[m_book->active];
        // The selection's zero-based left and top equal the numbers of columns and rows before it:
        // with B3 selected, 1 column and 2 rows are frozen. It is read once, so selecting other
        // cells afterwards moves nothing.
        sheet.frozen = call.Switch(0) ? SIZE {sheet.selected.left, sheet.selected.top} : SIZE {};
    }

    static const Member kMembers[1];
};
const Object::Member WindowObject::kMembers[] = {{0x28A, kPut, "FreezePanes", 1, Run<&WindowObject::SetFreezePanes>}};

class ApplicationObject : public Object
{
public:
    ApplicationObject() : Object("Application", kMembers) {}
    void GetWorkbooks(Call& call) { call.Answer(new WorkbooksObject(m_session)); }
    void GetActiveWindow(Call& call)
    {
        // Null, and so an answer of no object, when each workbook has been closed or none was ever
        // added.
        const BookPtr book = m_session->Active();
        call.Answer(book ? new WindowObject(book) : nullptr);
    }
    void SetSheetsInNewWorkbook(Call& call)
    {
        const LONG count = call.Whole(0);
        if (count < 1 || size_t(count) > kMostSheets)
            throw Refusal {"不能设置类 Application 的 SheetsInNewWorkbook 属性"};
        m_session->sheetsInNew = count;
    }
    // Ends the workbooks but not the session, which can take new ones afterwards.
    void Quit(Call&) { m_session->Close(); }

    static const Member kMembers[5];

private:
    // Shared with the Workbooks objects, which may outlive the application object and still need
    // it.
    const SessionPtr m_session = std::make_shared<Session>();
};
const Object::Member ApplicationObject::kMembers[] = {
    {0x23C, kGet, "Workbooks", 0, Run<&ApplicationObject::GetWorkbooks>},
    {0x2F7, kGet, "ActiveWindow", 0, Run<&ApplicationObject::GetActiveWindow>},
    {0x157, kPut, "DisplayAlerts", 1, ignoreSwitch},
    {0x3E1, kPut, "SheetsInNewWorkbook", 1, Run<&ApplicationObject::SetSheetsInNewWorkbook>},
    {0x12E, kDo, "Quit", 0, Run<&ApplicationObject::Quit>}};

// Each request makes an application with a session of its own, so two clients that ask separately
// do not see each other's workbooks.
kernel::Program g_program("Excel.Application", {0x00024500, 0, 0, {0xC0, 0, 0, 0, 0, 0, 0, 0x46}},
                          [](IDispatch** object) -> HRESULT {
                              *object = new ApplicationObject;
                              return S_OK;
                          });

}
}
