/*
 * Checks the automation layer from single values up to whole objects: changing variants from one
 * type to another, reading and writing currency, deciding what a text means in a spreadsheet cell,
 * and starting and sharing automation objects. The value tests run through tables in which
 * refusals stand beside successes, since a refused value must also be left in a known state. The
 * driver test depends on its order, because CoInitialize calls and object references are counted
 * and have to balance at the end.
 */
#include "testing/Testing.h"

#include "afxdisp.h"

#include "kernel/Text.h"
#include "outside/spreadsheet/Workbook.h"

namespace {

// The value is taken by copy, so the change to text does not touch the caller's.
std::string textOf(COleVariant value)
{
    value.ChangeType(VT_BSTR);
    return static_cast<LPCSTR>(CString(value.bstrVal));
}

TEST(Variants, TurnIntoOneAnother)
{
    // Halves go to the even neighbour, so 2.5 gives 2 and 3.5 gives 4. 70000 is beyond the 32767
    // of VT_I2, and 1e20 beyond what a currency holds. True is -1, an empty variant counts as 0,
    // and an argument marked as left out has no value at all.
    const struct
    {
        COleVariant from;
        VARTYPE type;
        const char* text; // null: it cannot be
    } cases[] = {
        {"1,234.5", VT_R8, "1234.5"},
        {"￥12", VT_I4, "12"},
        {"(3)", VT_I2, "-3"},
        {"2.5", VT_I4, "2"},
        {"3.5", VT_I4, "4"},
        {"70000", VT_I2, nullptr},
        {"12,34", VT_R8, nullptr},
        {"nan", VT_R8, nullptr},
        {"0x10", VT_I4, nullptr},
        {"", VT_R8, nullptr},
        {"true", VT_BOOL, "-1"},
        {SHORT(1), VT_BOOL, "-1"},
        {0.1, VT_CY, "0.1"},
        {1e20, VT_CY, nullptr},
        {"2008-1-5 13:04", VT_DATE, "2008-1-5 13:04:00"},
        {"2008-2-30", VT_DATE, nullptr},
        {"浦发银行", VT_BSTR, "浦发银行"},
        {COleVariant(), VT_I4, "0"},
        {COleVariant(LONG(DISP_E_PARAMNOTFOUND), VT_ERROR), VT_I4, nullptr},
    };
    for (const auto& c : cases) {
        COleVariant value = c.from;
        // Source and target are the same variant, so a failure halfway must not have cleared it
        // already.
        const HRESULT result = VariantChangeType(&value, &value, 0, c.type);
        if (!c.text) {
            EXPECT_TRUE(FAILED(result)) << textOf(value);
            EXPECT_TRUE(value == c.from) << "A value that cannot be changed stays.";
        } else {
            ASSERT_EQ(result, S_OK) << c.text;
            EXPECT_EQ(value.vt, c.type);
            EXPECT_EQ(textOf(value), c.text);
        }
    }
}

TEST(Variants, ChangeTypeThrowsWhatItCannotDo)
{
    COleVariant value("浦发银行");
    try {
        value.ChangeType(VT_DATE);
        FAIL();
    } catch (COleException* e) {
        EXPECT_EQ(e->m_sc, DISP_E_TYPEMISMATCH);
        // MFC throws exceptions by pointer, and whoever catches one has to free it with Delete.
        e->Delete();
    }
}

TEST(Currency, ReadsTheLocalesAmounts)
{
    // 12.34 is held as 123400. Brackets mean a negative amount, and half a unit is rounded away
    // from zero, so -0.00005 becomes -1, written -0.0001. The last row is the largest amount that
    // fits.
    const struct
    {
        const char* text;
        LONGLONG amount; // in ten-thousandths
        const char* written;
    } cases[] = {{"12.34", 123400, "12.34"},
                 {"￥1,234.50", 12345000, "1234.5"},
                 {"-￥0.00005", -1, "-0.0001"},
                 {" (12) ", -120000, "-12"},
                 {"100", 1000000, "100"},
                 {".5", 5000, "0.5"},
                 {"922337203685477.5807", INT64_MAX, "922337203685477.5807"}};
    for (const auto& c : cases) {
        COleCurrency amount;
        EXPECT_TRUE(amount.ParseCurrency(c.text)) << c.text;
        EXPECT_EQ(amount.m_cur.int64, c.amount) << c.text;
        EXPECT_STREQ(amount.Format(), c.written);
    }
    for (const char* text : {"", "12元", "1,23", "1e3", "5%", "922337203685477.5808", "99999999999999999999"}) {
        // Starting from 1 shows that a failed parse sets the amount to 0.
        COleCurrency amount(1, 0);
        EXPECT_FALSE(amount.ParseCurrency(text)) << text;
        EXPECT_EQ(amount.GetStatus(), COleCurrency::invalid);
        EXPECT_EQ(amount.m_cur.int64, 0);
    }
}

// --- what a text means in a cell of the spreadsheet ---

TEST(SpreadsheetTyping, FiguresAddUpAndLookAsTyped)
{
    using namespace outside::spreadsheet;
    // Dates are day numbers, so 2008-1-5 is 39452, and times are parts of a day, so 12:00 is 0.5.
    // A percentage is stored as its fraction.
    const struct
    {
        const char* text;
        double number;
        const char* format;
    } figures[] = {{"000001", 1, ""},         {"12.50", 12.5, ""},         {"-1,234.50", -1234.5, "#,##0.00"},
                   {"12.3%", 0.123, "0.00%"}, {"￥12", 12, "\"￥\"#,##0"}, {"2008-1-5", 39452, "yyyy\\-m\\-d"},
                   {"12:00", 0.5, "h:mm"}};
    for (const auto& f : figures) {
        std::string format;
        // Typed works in UTF-8 while the table is in GBK, so the text is converted on the way in
        // and the format on the way back.
        const Value value = Typed(kernel::Convert(f.text, kernel::kGbk, CP_UTF8), format);
        EXPECT_EQ(value.kind, Kind::Number) << f.text;
        EXPECT_EQ(value.number, f.number) << f.text;
        EXPECT_EQ(kernel::Convert(format, CP_UTF8, kernel::kGbk), f.format) << f.text;
    }
    // An order's number would lose digits, a ratio or a formula its meaning.
    for (const char* text : {"1234567890123456", "3:1", "1-5", "=1+1", "1,2", "--", "12手", "1e999"}) {
        std::string format;
        const Value value = Typed(text, format);
        EXPECT_EQ(value.kind, Kind::Text) << text;
        // These texts go in without conversion and must come back byte for byte.
        EXPECT_EQ(value.text, text);
    }
}

// --- driving a program ---

TEST(Driver, StartsProgramsByNameOrClass)
{
    COleDispatchDriver driver;
    COleException why;
    EXPECT_FALSE(driver.CreateDispatch("Excel.Application", &why)) << "before CoInitialize";
    EXPECT_EQ(why.m_sc, CO_E_NOTINITIALIZED);
    EXPECT_EQ(CoInitialize(), S_OK);
    // S_FALSE says that it was initialized already, yet the call counts and needs its own
    // CoUninitialize.
    EXPECT_EQ(CoInitialize(), S_FALSE);
    CoUninitialize();
    EXPECT_TRUE(driver.CreateDispatch("excel.application"));
    EXPECT_TRUE(driver.CreateDispatch("{00024500-0000-0000-C000-000000000046}"));
    EXPECT_FALSE(driver.CreateDispatch("Nothing.Application", &why));
    EXPECT_EQ(why.m_sc, CO_E_CLASSSTRING);
    EXPECT_TRUE(driver) << "What it held stays.";

    // The driver gives up its reference here without releasing it, so the test now owns one.
    const LPDISPATCH object = driver.DetachDispatch();
    {
        // FALSE keeps this driver from releasing what it holds.
        COleDispatchDriver borrowed(object, FALSE), user;
        // AttachDispatch takes over a reference, so one is added for user to release.
        object->AddRef();
        user.AttachDispatch(object);
        const COleDispatchDriver copy = user;
    }
    // The copy and user have each released their own reference by now, so only the detached one is
    // left and its release gives 0.
    EXPECT_EQ(object->Release(), 0u);
    CoUninitialize();
}
}
