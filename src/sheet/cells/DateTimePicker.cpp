/*
 * Shows a date as text with a drop button, and opens a calendar from a press on that button, from
 * Return or from Ctrl+Down. Text and date are converted both ways with the user's locale and
 * without the time of day. The button looks pressed while m_press holds it, or while the calendar
 * is open for the cell in m_lastCol and m_lastRow.
 */
#include "sheet/cells/DateTimePicker.h"

#include "sheet/SheetThere.h"

CUGCTDateTimePicker::CUGCTDateTimePicker()
{
    // Registers the window classes of the date controls, which must be done before one of them is
    // created.
    const INITCOMMONCONTROLSEX classes {sizeof classes, ICC_DATE_CLASSES};
    InitCommonControlsEx(&classes);
}

const UGID* CUGCTDateTimePicker::GetUGID()
{
    static const UGID id {0x1667A6A0, 0xF746, 0x11D0, {0x9C, 0x7F, 0x00, 0x80, 0xC8, 0x3F, 0x71, 0x2F}};
    return &id;
}

// --- the cell's text ---
void CUGCTDateTimePicker::ConvertDateToString(COleDateTime& date, CString& text)
{
    text = date.Format(VAR_DATEVALUEONLY, LOCALE_USER_DEFAULT);
}

BOOL CUGCTDateTimePicker::ConvertStringToDate(CString& text, COleDateTime& date)
{
    // FALSE when the text cannot be read as a date.
    return date.ParseDateTime(text, VAR_DATEVALUEONLY, LOCALE_USER_DEFAULT);
}

// --- input ---
int CUGCTDateTimePicker::OnLClicked(int col, long row, int updn, RECT* rect, POINT* point)
{
    const SheetTypeThere there(this);
    if (!updn) {
        // Asked before End, which would make it false.
        const bool wasDown = m_press.IsDown();
        m_press.End();
        if (wasDown)
            m_ctrl->RedrawCell(col, row);
        return wasDown;
    }
    // While the calendar of this cell is closing, a press on its button does not open it again.
    if (!IsOnButton(*rect, *point) || (m_isClosing && col == m_lastCol && row == m_lastRow))
        return 0;
    m_press.Begin(m_ctrl, col, row, ButtonOf(*rect));
    // Drawn before the calendar opens, so that the button already shows as pressed. The redraw may
    // end the type, hence the question after it.
    m_ctrl->RedrawCell(col, row);
    if (there)
        OpenCalendar(col, row);
    return 0;
}

int CUGCTDateTimePicker::OnMouseMove(int, long, POINT* point, UINT flags)
{
    if (!(flags & MK_LBUTTON) || IsOpen())
        return 1;
    m_press.Follow(*point);
    return 0;
}

int CUGCTDateTimePicker::OnKeyDown(int, long, UINT* vcKey)
{
    const bool opens = *vcKey == VK_RETURN || (*vcKey == VK_DOWN && GetKeyState(VK_CONTROL) < 0);
    if (!opens)
        return 0;
    *vcKey = 0;
    DisplayMonthCalendar();
    return 1;
}

// The keys that open the calendar come as characters, too.
int CUGCTDateTimePicker::OnCharDown(int, long, UINT* vcKey) { return *vcKey == VK_RETURN || *vcKey == VK_DOWN; }

// --- looks ---
// A param other than 0 greys the text until the calendar was opened; beside a button only when nobody may change it.
void CUGCTDateTimePicker::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    const bool hasButton = ShowsButton(cell, current);
    const bool isGrey = cell->GetParam() != 0 && (!hasButton || cell->GetReadOnly());
    // The grey is only lent to the cell for this drawing; its own colour is put back at the end.
    const COLORREF colour = cell->GetTextColor();
    if (isGrey)
        cell->SetTextColor(GetSysColor(COLOR_GRAYTEXT));
    if (hasButton) {
        DrawBorder(dc, rect, rect, cell);
        const CRect button = ButtonOf(*rect);
        const bool isThemed = DrawThemedDropButton(dc, button, selected, current);
        if (!isThemed) {
            const bool isDown = m_press.IsDownOn(col, row) || (IsOpen() && col == m_lastCol && row == m_lastRow);
            // DrawFrame runs first, as its answer is the face to fill.
            DrawFace(dc, button, DrawFrame(dc, button, cell, isDown && current));
            DrawDropArrow(dc, button, false);
        }
        DrawTextBeside(dc, *rect, col, row, cell, selected, current, isThemed);
    } else {
        CUGCellType::OnDraw(dc, rect, col, row, cell, selected, current);
    }
    if (isGrey)
        cell->SetTextColor(colour);
}
