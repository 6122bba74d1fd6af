// The records in which a host describes the columns and values of a quote grid. Their fields and order are fixed.
#pragma once

#include "text/ValueText.h"

struct hq_head // a column
{
    char title[101]; // "group|name" puts columns side by side under one heading; "&" makes a heading of two lines
    short width;     // pixels; 0 or less: 10, at most 400
    int decimals;    // 0 to 9
    int align;       // of the values: 0 left, 1 right, 2 centre
    int head_align;  // of the heading
    int value_type;  // which field of a value counts: a ValueKind
    int format;      // a ValueCode
    int zero_show;   // a zero shows 1: a blank, 2: "--", else its figure
    int reserved1;
    int invalid_show; // no value shows 1: "--", else a blank
    int color_mode;   // of the text; 0 the value's, 1 fixed_color, 2 by volume, 3 and 4 against a reference
    COLORREF fixed_color;
    double ref_value; // of mode 4
    int mine_cell;    // the cells carry marks, and light up when their value changes
    int reserved2;
};
static_assert(sizeof(hq_head) == 160);

struct hq_cell // a value
{
    ValueNumber value;
    CString text;
    COLORREF color = 0; // black, also on a black grid: set it, or a colour mode in the head
};

// What stands beside a value: nothing, "×", "※", "T", "①" to "⑥".
typedef int HQ_SIGN_TYPE;

struct tag_OP_Scheme_Color
{
    // The places of those that a quote grid reads.
    enum { Back = 0, Text = 2, Up = 5, Down = 7, Level = 9, GridLine = 13, FixedText = 15, Arrow = 16, Sign = 17 };
    COLORREF colors[40];
};
static_assert(sizeof(tag_OP_Scheme_Color) == 160);

struct tag_OP_Scheme_Font
{
    char szFaceName[40];
    short nSize; // the font's height
    char reserved[84];
};
static_assert(sizeof(tag_OP_Scheme_Font) == 126);
