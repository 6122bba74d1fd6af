// Choosing a font.

#include "commdlg.h"
#include "controls/dialogs/CommonDialog.h"
#include "user/Answers.h"
#include "user/LentContext.h"

#include <algorithm>

namespace {

constexpr int kFaces = 1000, kStyles = 1001, kSizes = 1002, kSize = 1003, kStrikeOut = 1040, kUnderline = 1041,
              kColour = 1139, kSample = 1092;
// The row is a pair of bits: 1 is italic, 2 is bold, so row 3 is both. Begin and Take rely on this
// order.
constexpr LPCSTR kStyleNames[] = {"常规", "倾斜", "粗体", "粗体 倾斜"};
constexpr int kPointSizes[] = {8, 9, 10, 11, 12, 14, 16, 18, 20, 22, 24, 26, 28, 36, 48, 72};

// The colour box is filled in the order of kColours, so a row's index finds its colour again.
struct NamedColour
{
    LPCSTR name;
    COLORREF colour;
};
// clang-format off
constexpr NamedColour kColours[] = {
    {"黑色", RGB(0, 0, 0)},       {"褐紫红色", RGB(128, 0, 0)}, {"绿色", RGB(0, 128, 0)},     {"橄榄色", RGB(128, 128, 0)},
    {"藏青", RGB(0, 0, 128)},     {"紫色", RGB(128, 0, 128)},   {"青色", RGB(0, 128, 128)},   {"灰色", RGB(128, 128, 128)},
    {"银白", RGB(192, 192, 192)}, {"红色", RGB(255, 0, 0)},     {"鲜绿", RGB(0, 255, 0)},     {"黄色", RGB(255, 255, 0)},
    {"蓝色", RGB(0, 0, 255)},     {"粉红", RGB(255, 0, 255)},   {"浅绿", RGB(0, 255, 255)},   {"白色", RGB(255, 255, 255)}};
// clang-format on

int DotsPerInch() { return GetDeviceCaps(user::LentContext(GetDC(nullptr)), LOGPIXELSY); }

// Tenths of a point, of a font's height without the leading.
int HeightOf(int tenths) { return -MulDiv(tenths, DotsPerInch(), 720); }
// At 96 dots to the inch, a height of -12 gives 12 * 720 / 96 = 90, nine points, and HeightOf(90)
// gives -12 again. Rounding can leave a size between points: -13 gives 98.
int TenthsOf(int height) { return MulDiv(abs(height), 720, DotsPerInch()); }

// Works on a copy of the caller's font and writes it back only on OK. m_font follows the controls
// through Take; m_tenths holds the size more finely than the whole points of the field; m_sample
// is the font the sample is drawn with, owned here and deleted with the object.
class FontDialog : dialogs::CommonDialog
{
public:
    explicit FontDialog(CHOOSEFONT& record) : m_record(record), m_font(*record.lpLogFont) {}
    ~FontDialog() override { DeleteObject(m_sample); }
    bool Ask();

private:
    void Begin() override;
    void Command(int id, int code) override;
    void Take();
    void ShowSize();
    void ShowSample();

    CHOOSEFONT& m_record;
    LOGFONT m_font;
    int m_tenths = 90;
    HFONT m_sample = nullptr;
};

bool FontDialog::Ask()
{
    using namespace dialogs;
    const bool effects = (m_record.Flags & CF_EFFECTS) != 0;
    // The right edge stays at 330: 170 + 160 beside the effects, 10 + 320 without them.
    const int sample = effects ? 170 : 10; // its left
    std::vector<kernel::DialogItem> items = {Label("字体(&F):", 10, 10, 120),
                                             List(kFaces, 10, 26, 150, 116, LBS_SORT),
                                             Label("字形(&Y):", 170, 10, 80),
                                             List(kStyles, 170, 26, 90, 116),
                                             Label("大小(&S):", 270, 10, 60),
                                             Field(kSize, 270, 26, 60, ES_NUMBER),
                                             List(kSizes, 270, 50, 60, 92),
                                             Group("示例", sample, 150, 330 - sample, 84),
                                             Button(IDOK, "确定", 342, 26, 75, BS_DEFPUSHBUTTON),
                                             Button(IDCANCEL, "取消", 342, 55, 75)};
    // Not a Label, because ShowSample has to find it by its id.
    items.push_back({"STATIC", "中文 AaBb", kSample, sample + 8, 168, 314 - sample, 58,
                     WS_VISIBLE | SS_CENTER | SS_CENTERIMAGE | SS_NOPREFIX, 0});
    if (effects) {
        items.push_back(Group("效果", 10, 150, 150, 84));
        items.push_back(Button(kStrikeOut, "删除线(&K)", 20, 168, 90, BS_AUTOCHECKBOX));
        items.push_back(Button(kUnderline, "下划线(&U)", 20, 188, 90, BS_AUTOCHECKBOX));
        items.push_back(Label("颜色(&C):", 20, 211, 54));
        items.push_back(Choice(kColour, 74, 207, 78));
    }
    return Run(DialogOf("字体", 428, 244, std::move(items)), m_record.hwndOwner) == IDOK;
}

void FontDialog::Begin()
{
    const user::LentContext screen(GetDC(nullptr));
    EnumFontFamilies(
        screen, nullptr,
        [](const LOGFONT* font, const TEXTMETRIC*, DWORD, LPARAM list) -> int {
            const auto box = reinterpret_cast<HWND>(list);
            // Names with '@' are the variants for vertical writing. The search keeps a family that
            // is reported more than once from being added again.
            if (font->lfFaceName[0] != '@'
                && SendMessage(box, LB_FINDSTRINGEXACT, -1, reinterpret_cast<LPARAM>(font->lfFaceName)) < 0)
                SendMessage(box, LB_ADDSTRING, 0, reinterpret_cast<LPARAM>(font->lfFaceName));
            return 1;
        },
        reinterpret_cast<LPARAM>(Item(kFaces)));
    for (const LPCSTR style : kStyleNames)
        Tell(kStyles, LB_ADDSTRING, 0, std::string(style));
    for (const int size : kPointSizes)
        Tell(kSizes, LB_ADDSTRING, 0, std::to_string(size));
    for (const NamedColour& colour : kColours)
        Tell(kColour, CB_ADDSTRING, 0, std::string(colour.name));

    // With a height of 0, m_tenths stays at 90, nine points.
    if (m_font.lfHeight)
        m_tenths = TenthsOf(m_font.lfHeight);
    // A face that is not found leaves nothing chosen, and Take then keeps its name.
    Tell(kFaces, LB_SELECTSTRING, -1, std::string(m_font.lfFaceName[0] ? m_font.lfFaceName : "宋体"));
    // A weight of 700 with italic gives 2 + 1, row 3.
    Tell(kStyles, LB_SETCURSEL, (m_font.lfWeight >= FW_BOLD ? 2 : 0) + (m_font.lfItalic ? 1 : 0));
    SetDlgItemInt(m_window, kSize, (m_tenths + 5) / 10, FALSE);
    ShowSize();
    // A colour outside the table leaves the box without a choice, and OK then keeps rgbColors.
    const auto colour = std::find_if(std::begin(kColours), std::end(kColours),
                                     [&](const NamedColour& c) { return c.colour == m_record.rgbColors; });
    Tell(kColour, CB_SETCURSEL, colour == std::end(kColours) ? -1 : colour - kColours);
    CheckDlgButton(m_window, kStrikeOut, m_font.lfStrikeOut != 0);
    CheckDlgButton(m_window, kUnderline, m_font.lfUnderline != 0);
    Take();
    ShowSample();
}

void FontDialog::Command(int id, int code)
{
    if (id == IDCANCEL)
        return End(IDCANCEL);
    // Take reads the size from the field, so a size chosen in the list must be written there
    // first.
    if (id == kSizes && code == LBN_SELCHANGE)
        SetText(kSize, ChosenIn(kSizes));
    if (id == kSize && code == EN_CHANGE)
        ShowSize();
    if (id == IDOK) {
        Take();
        *m_record.lpLogFont = m_font;
        m_record.iPointSize = m_tenths;
        const LRESULT colour = Tell(kColour, CB_GETCURSEL);
        // Without CF_EFFECTS there is no colour box, and a message to a null window returns 0,
        // which would pass for the first colour.
        if (Item(kColour) && colour >= 0)
            m_record.rgbColors = kColours[colour].colour;
        return End(IDOK);
    }
    if (code == LBN_SELCHANGE || code == BN_CLICKED || code == EN_CHANGE) {
        Take();
        ShowSample();
    }
}

void FontDialog::Take()
{
    const std::string face = ChosenIn(kFaces);
    if (!face.empty())
        lstrcpyn(m_font.lfFaceName, face.c_str(), LF_FACESIZE);
    const LRESULT style = std::max<LRESULT>(0, Tell(kStyles, LB_GETCURSEL));
    m_font.lfWeight = style >= 2 ? FW_BOLD : FW_NORMAL;
    m_font.lfItalic = style % 2 != 0;
    const int points = static_cast<int>(GetDlgItemInt(m_window, kSize, nullptr, FALSE));
    // 98 tenths are shown as 10; while the field says 10, 98 stays, and typing 12 makes it 120. An
    // empty field reads as 0 and changes nothing.
    if (points > 0 && points <= 1000 && points != (m_tenths + 5) / 10) // a size between two points stays as it was
        m_tenths = points * 10;
    m_font.lfHeight = HeightOf(m_tenths);
    // Zero lets the width follow from the height; an old width would distort the face at a new
    // size.
    m_font.lfWidth = 0;
    // Without those boxes the caller's strikeout and underline pass through unchanged.
    if (m_record.Flags & CF_EFFECTS) {
        m_font.lfStrikeOut = IsDlgButtonChecked(m_window, kStrikeOut) != 0;
        m_font.lfUnderline = IsDlgButtonChecked(m_window, kUnderline) != 0;
    }
}

// In the list, too, if it is there.
void FontDialog::ShowSize()
{
    // 12 selects row 4; 13 is not in the table, and -1 clears the selection. LB_SETCURSEL sends no
    // LBN_SELCHANGE, so this does not write back to the field.
    const UINT points = GetDlgItemInt(m_window, kSize, nullptr, FALSE);
    const auto item = std::find(std::begin(kPointSizes), std::end(kPointSizes), static_cast<int>(points));
    Tell(kSizes, LB_SETCURSEL, item == std::end(kPointSizes) ? -1 : item - kPointSizes);
}

void FontDialog::ShowSample()
{
    // The sample draws with the old font until WM_SETFONT gives it the new one, so the old one is
    // deleted last.
    const HFONT previous = std::exchange(m_sample, CreateFontIndirect(&m_font));
    Tell(kSample, WM_SETFONT, reinterpret_cast<WPARAM>(m_sample), TRUE);
    DeleteObject(previous);
}
}

BOOL ChooseFont(CHOOSEFONT* record)
{
    using namespace user::answers;
    if (!record || !record->lpLogFont)
        return FALSE;
    const auto answer = Ask({Kind::Font, record->hwndOwner, "字体", "", "", record->Flags});
    if (!answer)
        return FontDialog(*record).Ask();
    if (answer->button != IDOK)
        return FALSE;
    *record->lpLogFont = answer->font;
    // Worked out from the height, so that iPointSize agrees with the font; rgbColors is left as it
    // was.
    record->iPointSize = TenthsOf(answer->font.lfHeight);
    return TRUE;
}
