// The plain-text editor that comes with the library "scilexer.dll": its window class, and the messages that it answers.
//
// Positions count bytes and lines count from 0, margins too: 0 shows line numbers, 1 marks, 2 folds. Text goes with its
// length in wParam, -1 up to its zero, and a pointer in lParam; other arguments stand beside the numbers as (wParam,
// lParam).
//
// Words have styles by the lexer's language; other lexers than these, and none, leave all text in style 0. Letters are
// those of style 0 as long as a style has none of its own, colours those of style 32 unless it says otherwise here.
//     2 Python: 1 comment, 12 one that begins with ##, 2 number, 3 and 4 text in " and in ', 6 and 7 in three ' and in
//       three " (else as 3), 5 keyword, 14 one of the second list, 8 name behind "class", 9 behind "def", 10 operator,
//       11 other names
//     3 C and its family, 7 SQL, 15 Lua: 1 comment over lines (else as 2), 2 comment up to the line's end, 4 number, 5
//       keyword, 6 and 7 text in " and in ' (7 else as 6), 9 preprocessor line, 10 operator, 11 other names
//
// Once the property "fold" is "1", Python folds by indentation and C by braces. A click in a sensitive margin 2 closes
// and opens; so does whatever goes to a hidden line. The marks there: 30 a closed fold, 31 an open one, 25 and 26 the
// same inside another; 29 a line in a fold, 28 its last, 27 the last of an inner one. Symbols: 0 circle, 5 nothing, 7
// minus, 8 plus, 9 upright line, 16 one that ends to the right, 17 one with a branch to the right.
#pragma once

#include "win/types.h"

constexpr char EDITOR_CLASS[] = "Scintilla", EDITOR_LIBRARY[] = "scilexer.dll";

// clang-format off
enum EditorMessage : UINT {
    // --- text ---
    EDITOR_ADDTEXT = 2001,     // as if typed
    EDITOR_CLEARSTYLES = 2005, // of the text
    EDITOR_LENGTH = 2006,
    EDITOR_SETSAVEPOINT = 2014,
    EDITOR_CONVERTLINEENDS = 2029, // (kind): 0 CR LF, 1 CR, 2 LF
    EDITOR_SETLINEENDS = 2031,     // (kind): of a text that has none yet
    EDITOR_LINECOUNT = 2154,
    EDITOR_SETTEXT = 2181, // (0, text)
    EDITOR_GETTEXT = 2182, // (size of the buffer, buffer)
    EDITOR_TEXTLENGTH = 2183,
    EDITOR_SETCODEPAGE = 2037,

    // --- editing ---
    EDITOR_REDO = 2011,
    EDITOR_CANREDO = 2016,
    EDITOR_CANPASTE = 2173,
    EDITOR_CANUNDO,
    EDITOR_UNDO = 2176,
    EDITOR_CUT,
    EDITOR_COPY,
    EDITOR_PASTE,
    EDITOR_CLEAR,
    EDITOR_SETOVERTYPE = 2186, // (switch)
    EDITOR_GETOVERTYPE,
    EDITOR_DELETEBACK = 2326,

    // --- places and the selection ---
    EDITOR_CURRENTPOSITION = 2008,
    EDITOR_STYLEAT = 2010,
    EDITOR_SELECTALL = 2013,
    EDITOR_GOTOLINE = 2024,
    EDITOR_GOTOPOSITION,
    EDITOR_COLUMN = 2129, // of a position
    EDITOR_SELECTIONSTART = 2143,
    EDITOR_SELECTIONEND = 2145,
    EDITOR_SETSELECTION = 2160,    // (from, to)
    EDITOR_GETSELECTEDTEXT = 2161, // (0, buffer)
    EDITOR_LINEFROMPOSITION = 2166,
    EDITOR_BRACEHIGHLIGHT = 2351, // (position, position), -1: none
    EDITOR_BRACEMATCH = 2353,     // the position of the other one; -1: none

    // --- searching: the answers are positions, -1: not found. From a higher to a lower position it goes backwards ---
    EDITOR_FINDTEXT = 2150,       // (flags, EditorSearch*)
    EDITOR_SETTARGETSTART = 2190, // the range for the next four
    EDITOR_SETTARGETEND = 2192,
    EDITOR_REPLACETARGET = 2194, // answers how many bytes are there now; they are the target
    EDITOR_REPLACETARGETEXPRESSION, // "\1" to "\9" stand for the groups that were found last
    EDITOR_SEARCHINTARGET = 2197,   // what it finds is the target
    EDITOR_SETSEARCHFLAGS = 2198,
    EDITOR_TARGETFROMSELECTION = 2287,
    EDITOR_REPLACEALL = 4101, // (0, const EditorReplacement*): what is found in the target; answers how many

    // --- looks ---
    EDITOR_SETTABWIDTH = 2036,    // in characters
    EDITOR_SETCARETPERIOD = 2076, // the system's is kept
    EDITOR_SETSTYLEBITS = 2090,
    EDITOR_SETINDENT = 2122,
    EDITOR_SETINDENTGUIDES = 2132,
    EDITOR_STYLEFOREGROUND = 2051, // (style, colour), and so on
    EDITOR_STYLEBACKGROUND,
    EDITOR_STYLEBOLD,
    EDITOR_STYLEITALIC,
    EDITOR_STYLESIZE, // points
    EDITOR_STYLEFACE,
    EDITOR_STYLEUNDERLINE = 2059,
    EDITOR_SHOWCARETLINE = 2096, // (switch)
    EDITOR_CARETLINECOLOUR = 2098,
    EDITOR_TEXTWIDTH = 2276, // (style, text): pixels

    // --- margins, and the marks that lines carry ---
    EDITOR_DEFINEMARK = 2040, // (mark, symbol)
    EDITOR_MARKBACKGROUND = 2042,
    EDITOR_ADDMARK, // (line, mark)
    EDITOR_DELETEMARK,
    EDITOR_GETMARKS = 2046, // (line): a bit for each
    EDITOR_NEXTMARK,        // (line, bits): the first line from there on that carries one of them; -1: none
    EDITOR_PREVIOUSMARK,
    EDITOR_MARGINTYPE = 2240, // (margin, type)
    EDITOR_MARGINWIDTH = 2242,
    EDITOR_MARGINMASK = 2244,
    EDITOR_MARGINSENSITIVE = 2246,

    // --- syntax and folds ---
    EDITOR_FOLDLEVEL = 2223, // of a line: 0x400, and one more for each fold around it
    EDITOR_TOGGLEFOLD = 2231,   // that this line begins
    EDITOR_SETFOLDFLAGS = 2233, // a line 4: above a closed one, 16: below it
    EDITOR_SETEVENTMASK = 2359,
    EDITOR_SETLEXER = 4001,
    EDITOR_COLOURISE = 4003,
    EDITOR_SETPROPERTY, // (name, value)
    EDITOR_SETKEYWORDS, // (which, words) of the present lexer; else the language's own count

    // (a message of the last three groups, its style, margin, mark, name or which; else 0): what it has set last; 0:
    // nothing yet. Texts come as a pointer, which is good until the next one is set.
    EDITOR_GETSETTING = 4100,
};
// clang-format on

constexpr UINT EDITOR_WHOLEWORD = 2, EDITOR_MATCHCASE = 4, EDITOR_WORDSTART = 0x100000, EDITOR_EXPRESSION = 0x200000;

constexpr int EDITOR_TEXTSTYLE = 0, EDITOR_DEFAULTSTYLE = 32, EDITOR_NUMBERSTYLE = 33, EDITOR_BRACESTYLE = 34;

struct EditorReplacement
{
    LPCSTR find, by;
};

struct EditorSearch
{
    LONG from, to;
    LPCSTR text;
    LONG foundFrom, foundTo;
};
