#include "tests/outside/Outside.h"

#include "afxcmn.h"
#include "afxext.h"
#include "controls/web/WebBrowser2.h"
#include "grid/GridCtrl.h"
#include "win/module.h"
#include "sheet/SheetControl.h"
#include "text/Blowfish.h"
#include "text/ClipboardText.h"
#include "text/Figures.h"
#include "text/SecXmlDocument.h"
#include "text/TextFile.h"

using namespace std::string_literals;

constexpr DWORD kShown = WS_CHILD | WS_VISIBLE;
static const CRect kPlace(0, 0, 400, 300);

// --- settings ---

static const Samples kSettings {
    "<?xml version='1.0' encoding='UTF-8'?>\r\n<page><!-- \xE4\xB8\xAD --><a b='\xE4\xB8\xAD'>&lt; &#x4E2D;</a></page>",
    R"(<?xml version="1.0" encoding="GB2312"?><grid name="报价" cols='3'><col/>text<![CDATA[ <x> ]]></grid>)"};
static const Samples kXmlWords = Words("<a> </a> <a/> <!-- --> <![CDATA[ ]]> <?xml ?> &#x &amp; \xE4 \xF0");

static void Walk(const TiXmlNode& node)
{
    for (const TiXmlNode* child = node.FirstChild(); child; child = child->NextSibling())
        Walk(*child);
}

static void LoadSettings(const std::string& bytes, const char* name)
{
    TiSecXmlDocument document;
    if (document.LoadSecFile(FileOf(bytes, name)))
        Walk(document);
}

static std::string Enciphered(std::string text)
{
    char key[] = "qwkpm@lanternup@setwin@data@htm@";
    CZamBlowfish(reinterpret_cast<unsigned char*>(key), 32)
        .Encrypt(reinterpret_cast<unsigned char*>(text.data()), static_cast<unsigned>(text.size() / 8 * 8));
    return text;
}

static const Reads settings(
    "settings", kSettings, [](const std::string&text) { LoadSettings(text, "a.xml"); }, kXmlWords),
    secrets(
        "enciphered settings", kSettings, [](const std::string&text) { LoadSettings(Enciphered(text), "a.dat"); },
        kXmlWords);

static void ReadProfile(const std::string& text)
{
    const CString file = FileOf(text, "a.ini");
    char value[20];
    GetPrivateProfileString("window", "name", "none", value, sizeof value, file);
    GetPrivateProfileString("window", nullptr, "", value, sizeof value, file);
    GetPrivateProfileInt("window", "width", 1, file);
    WritePrivateProfileString("columns", "a", "2", file);
}
static const Reads profile("profile", {"[window]\r\nwidth = 300\r\nname=\"a b\"\r\n\r\n[columns]\r\na=1\r\n"},
                           &ReadProfile, {"[window]", "name=", "=", "\n"});

// --- text files and what stands in them ---

static void ReadTextFile(const std::string& text)
{
    CString path = FileOf(text), whole;
    CStringArray all;
    CTextFile file("txt", "\r\n");
    file.ReadLines(path, all);
    file.ReadText(path, whole);
}
static const Reads lines("text file", {"第一行\r\nsecond\r\n\r\nlast", "\xFF\xFE\x2D\x4E\r\0\n\0a\0b\0"s},
                         &ReadTextFile, {"\xFF\xFE", "\r\n", "\r\0\n\0"s});

static void ReadValue(const std::string& text)
{
    COleDateTime time;
    time.ParseDateTime(text.c_str());
    if (time.GetStatus() == COleDateTime::valid)
        time.Format("%Y-%m-%d %H:%M:%S");
    ReadFigure(text.c_str());
    COleVariant value(text.c_str());
    VARIANT number {};
    for (const VARTYPE type : {VT_I4, VT_R8, VT_DATE, VT_BOOL})
        VariantChangeType(&number, &value, 0, type);
}
static const Reads values("values", {"2024-02-29 13:05:59", "12,345.67万", "-1.5e300", "下午 3:04", "29/2/2024"},
                          &ReadValue, Words("亿 万 % - : / . e 上午"));

static void LoadGrid(const std::string& text)
{
    CGridCtrl grid;
    grid.Create(kPlace, AfxGetMainWnd(), 1, kShown);
    grid.Load(FileOf(text), ',');
    Pump();
}
static const Reads gridFile("grid file", {"代码,名称,现价\n600000,浦发银行,10.05\n600036,招商银行,33.1\n"}, &LoadGrid,
                            {",", "\n", ",,,,,,,,"});

// --- the clipboard ---

static const Samples kCells {"600000\t10.05\r\n600036\t33.1\r\n", "招商银行\t=1+1\n\t\n"};
static const Samples kCellWords {"\t", "\r\n", "\n", "\r", "\xB0", "\0"s};

static void PasteIntoGrid(const std::string& text)
{
    CGridCtrl grid;
    grid.Create(kPlace, AfxGetMainWnd(), 1, kShown);
    grid.SetEditable(TRUE);
    grid.SetRowCount(5);
    grid.SetColumnCount(4);
    grid.SetFixedRowCount(1);
    grid.SetFocusCell(1, 1);
    grid.SetFocus();
    PutOnClipboard(grid, text);
    Press(VK_CONTROL, 'V');
}

static void PasteIntoSheet(const std::string& text)
{
    CUGCtrl sheet;
    sheet.CreateGrid(kShown, kPlace, AfxGetMainWnd(), 1);
    sheet.SetNumberCols(4);
    sheet.SetNumberRows(5);
    CString cells(text.data(), static_cast<int>(text.size()));
    sheet.Paste(cells);
    Pump();
}

static const Reads gridCells("cells for a grid", kCells, &PasteIntoGrid, kCellWords),
    sheetCells("cells for a sheet", kCells, &PasteIntoSheet, kCellWords);

// --- formatted texts ---

static const Samples kRtf {R"({\rtf1\ansi\ansicpg936\deff0{\fonttbl{\f0\fnil\fcharset134 SimSun;}{\f1 Arial;}}
{\colortbl ;\red255\green0\blue0;}\pard\qc\tx720\b\cf1\fs28 \'b1\'a8\'bc\'db\b0\par
\pard{\pntext\f1\'B7\tab}{\*\pn\pnlvlblt}\li360 one {\i two} \u20013?\par})",
                           R"({\rtf1{\field{\*\fldinst HYPERLINK "http://a/"}{\fldrslt link}}
{\pict\pngblip 89504e}{\bin4 abcd}\trowd\cellx900\cellx1800\qr \u8722?1\cell\cell\row})"};
static const Samples kRtfWords = Words(R"({ } \ \par \' \u-1? \u55357?\u56832? \bin {\*\ \uc2 \fs \li-99999 \tab \f
                                          \sl-9999999 \tx \plain 99999999999 \trowd \cellx \cell \row)");

static DWORD CALLBACK TakeFrom(DWORD_PTR rest, LPBYTE to, LONG size, LONG* taken)
{
    auto& text = *reinterpret_cast<std::string_view*>(rest);
    *taken = static_cast<LONG>(text.copy(reinterpret_cast<char*>(to), size));
    text.remove_prefix(*taken);
    return 0;
}

static void ReadFormattedText(const std::string& text)
{
    [[maybe_unused]] static const HMODULE library = ::LoadLibrary("Riched20.dll");
    CRichEditCtrl edit;
    edit.Create(kShown | ES_MULTILINE | WS_VSCROLL, kPlace, AfxGetMainWnd(), 1);
    std::string_view rest = text;
    EDITSTREAM stream {reinterpret_cast<DWORD_PTR>(&rest), 0, &TakeFrom};
    edit.StreamIn(SF_RTF, stream);
    Pump();
    edit.SetSel(0, -1);
    edit.Copy();
    edit.Paste();
    Pump();
}
static const Reads rtf("rtf", kRtf, &ReadFormattedText, kRtfWords);

// --- web pages ---

static const Samples kPages {
    R"(<html><head><title>公告</title><style>a:hover{color:red}p{margin:1em;float:left}</style></head>
<body><h1>One</h1><table border=1 width=50%><tr><td rowspan=2>a<td>b<tr><td colspan=3>c</table>
<p style='position:absolute;top:10px'>x</p><a href='#m'>go</a><ul><li>1<li>2</ul><a name=m></a>
<img src='none.png' width=10></body></html>)",
    R"(<div style='display:flex;border:1px dotted #123456;border-radius:5px;background:linear-gradient(red,blue)'>
<span>a</span>&nbsp;&#20013;<br><pre>  a  b</pre><input><select><option>1</select></div>)",
    R"(<base target=_blank><style media=screen>/**/@import url(page.htm);@media screen{b>i:not(u),b i{--a:1px;width:var(--a)}}
</style><b style='overflow:auto;height:9px'><i>a<sup>2</sup></i></b><ol type=i start=3><li value=5>x</ol><hr size=3>
<input type=checkbox checked size=5><textarea rows=2>t</textarea><img src='data:image/gif;base64,R0lGODlhAQABAA=='>
<table border cellpadding=3><thead><tr><th>a<tfoot><tr><td>b</table><q>c</q><font face=Arial color=hsl(9,9%,9%)>)",
    R"(<style>@media (width <= 600px), (hover:hover) and (min-width:1px){.n td#m{height:9px}}.other{}</style>
<table width=80% style='table-layout:fixed'><colgroup><col span=2 width=40><col width=30%></colgroup><tr><td colspan=2>
1.5<td class=n id=m><div style='float:right;width:50%'>2</div></table><div align=right style='overflow:hidden;width:9px;
border-radius:99px'>1,234<br>5.6亿<span style='float:right'>x</span></div>)"};
static const Samples kPageWords =
    Words("<table> <tr> <td> </table> <div> </div> <style> </style> <li> <svg> <iframe> &# colspan=99999 rowspan=99999 "
          "width: 99999999px -1px 1e9em % calc( url( float:right; position:fixed; content:'a'; :before{ "
          ":nth-child(2n+1) display:inline-block; display:table; display:flex; flex-wrap:wrap; display:table-cell; "
          "display:table-row; overflow:auto; position:sticky; --a:var(--a) var(--a) :not( @media @import { } , /* "
          "data:, <select> <input <ol> <colgroup> <col span=99999 width=99% table-layout:fixed float:left "
          "overflow:hidden text-align:right class=n .n{ (width<9px) (hover) 12,345.6 <br>");

static void ShowPage(const std::string& text)
{
    CWebBrowser2 browser;
    browser.Create("", kShown, kPlace, AfxGetMainWnd(), 1);
    browser.Navigate(FileOf(text, "page.htm"));
    Advance(20);
    MoveTo(browser, 20, 20);
    Wheel(browser, 50, 50, -2);
}
static const Reads page("web page", kPages, &ShowPage, kPageWords);

// --- resources as texts ---

static const Samples kResources {R"(size 150 75
font 8 "SimSun"
style WS_POPUP WS_CAPTION
caption "Buy"
edit 1001 4 2 60 12 "" ES_NUMBER
button 1 4 30 30 14 "OK" BS_DEFPUSHBUTTON WS_GROUP
)",
                                 R"(popup "Follow"
    32771 "Bids"
    separator
    32772 "Cancel" MF_GRAYED
end
)",
                                 "size 16 15\n57600\nseparator\n57601\n"};

static void LoadResources(const std::string& text)
{
    constexpr WORD kId = 4711;
    static EmbeddedResource made[] = {{"dialog", kId}, {"menu", kId}, {"toolbar", kId}};
    static std::string current; // stays while it is registered
    current = text + "\n";
    for (EmbeddedResource& each : made)
        each.data = current.data(), each.end = current.data() + current.size();
    RegisterResources(made, std::size(made));
    CMenu menu;
    menu.LoadMenu(kId);
    CToolBar tools;
    tools.Create(AfxGetMainWnd());
    tools.LoadToolBar(kId);
    CDialog dialog;
    if (dialog.Create(kId, AfxGetMainWnd()))
        dialog.DestroyWindow();
}
static const Reads resources("resource", kResources, &LoadResources,
                             {"size", "style", "WS_VISIBLE", "WS_CHILD", "hidden", "popup \"a\"\n", "end\n",
                              "separator\n", "\"", "#", "static", "combobox", "-99999", "2147483647", "\n"});
