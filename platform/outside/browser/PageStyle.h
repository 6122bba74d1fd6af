// How elements look before a page says otherwise.
#pragma once

namespace outside {

// Gives each element its look by CSS alone, so the order of the rules counts: of two equally
// specific ones the later wins. Borders for table[border] therefore stand before border="0", which
// takes them away. The shared font of the form fields would undo the monospace of a textarea, so
// that is set again below it. More specific rules win wherever they stand: options are hidden, but
// shown as blocks in a select[multiple]. PageSelection treats sub and sup, inline blocks here, as
// part of the running text; a change of their display does not alter that.
constexpr char kPageStyle[] = R"(
html, address, article, aside, blockquote, body, center, dd, details, dir, div, dl, dt, fieldset, figcaption, figure,
footer, form, frameset, h1, h2, h3, h4, h5, h6, header, hr, legend, main, menu, nav, noframes, ol, p, pre, section,
summary, ul { display: block }
head, link, meta, script, style, title, area, base, datalist, noembed, param, template, option, iframe, embed, video,
audio, canvas, dialog, rp, svg, col, colgroup { display: none }
br { display: inline-block }
li { display: list-item }
table { display: table; border-collapse: separate; border-spacing: 2px; text-indent: 0; font-size: inherit }
thead, tbody, tfoot { display: table-row-group; vertical-align: middle }
tr { display: table-row; vertical-align: inherit }
td, th { display: table-cell; vertical-align: inherit; padding: 1px }
th { font-weight: bold; text-align: center }
caption { display: table-caption; text-align: center }
table[border] { border: 1px solid #808080 }
table[border] > thead > tr > td, table[border] > tbody > tr > td, table[border] > tfoot > tr > td,
table[border] > thead > tr > th, table[border] > tbody > tr > th, table[border] > tfoot > tr > th {
border: 1px solid #808080 }
table[border="0"], table[border="0"] > thead > tr > td, table[border="0"] > tbody > tr > td,
table[border="0"] > tfoot > tr > td, table[border="0"] > thead > tr > th, table[border="0"] > tbody > tr > th,
table[border="0"] > tfoot > tr > th { border: none }
table[align=center] { margin-left: auto; margin-right: auto }
table[align=left], img[align=left] { float: left }
table[align=right], img[align=right] { float: right }
td[nowrap], th[nowrap] { white-space: nowrap }
body { margin: 8px; color: #000000 }
h1 { font-size: 2em; margin: 0.67em 0; font-weight: bold }
h2 { font-size: 1.5em; margin: 0.83em 0; font-weight: bold }
h3 { font-size: 1.17em; margin: 1em 0; font-weight: bold }
h4 { margin: 1.33em 0; font-weight: bold }
h5 { font-size: 0.83em; margin: 1.67em 0; font-weight: bold }
h6 { font-size: 0.67em; margin: 2.33em 0; font-weight: bold }
p, dl, pre { margin: 1em 0 }
blockquote, figure { margin: 1em 40px }
ul, ol, menu, dir { margin: 1em 0; padding-left: 40px }
ul ul, ol ul, ul ol, ol ol { margin: 0 }
ul { list-style-type: disc }
ul ul { list-style-type: circle }
ul ul ul { list-style-type: square }
ol { list-style-type: decimal }
ul[type=square] { list-style-type: square }
dd { margin-left: 40px }
center { text-align: center }
center > table, div[align=center] > table { margin-left: auto; margin-right: auto }
hr { margin: 0.5em auto; border: 1px solid #a0a0a0; height: 0 }
b, strong { font-weight: bold }
i, em, cite, dfn, var, address { font-style: italic }
u, ins { text-decoration: underline }
s, strike, del { text-decoration: line-through }
big { font-size: 1.2em }
small { font-size: 0.83em }
sub, sup { display: inline-block; font-size: 0.75em; line-height: 1 }
sub { position: relative; top: 0.25em }
sup { position: relative; top: -0.5em }
pre { white-space: pre }
pre, code, tt, kbd, samp, textarea { font-family: monospace; font-size: 13px }
nobr { white-space: nowrap }
mark { background: #ffff00 }
a:link { text-decoration: underline; color: #0000ee; cursor: pointer }
a { cursor: pointer }
img { display: inline-block }
input, select, textarea, button { display: inline-block; font: 13px Arial; color: #000000; text-align: left;
border: 1px solid #767676; padding: 1px 4px; background: #ffffff; vertical-align: middle }
input { width: 150px; height: 16px; white-space: pre }
input[type=hidden] { display: none }
button, input[type=submit], input[type=reset], input[type=button] { width: auto; background: #efefef; padding: 1px 6px }
input[type=checkbox], input[type=radio] { width: 12px; height: 12px; font-size: 12px; line-height: 12px; padding: 0;
margin: 3px 3px 3px 4px }
input[type=radio] { border-radius: 7px }
textarea { font-family: monospace; white-space: pre-wrap; width: 180px; height: 32px }
select[multiple] option { display: block }
fieldset { border: 1px solid #c0c0c0; margin: 0 2px; padding: 6px 12px 10px }
[hidden] { display: none }
)";
}
