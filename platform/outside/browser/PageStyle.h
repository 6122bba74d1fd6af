// How elements look before a page says otherwise.
#pragma once

namespace outside {

constexpr char kPageStyle[] = R"(
html, address, article, aside, blockquote, body, center, dd, details, dir, div, dl, dt, fieldset, figcaption, figure,
footer, form, frameset, h1, h2, h3, h4, h5, h6, header, hr, legend, main, menu, nav, noframes, ol, p, pre, section,
summary, ul { display: block }
head, link, meta, script, style, title, area, base, datalist, noembed, param, template, option, select, textarea, button,
input, iframe, object, embed, video, audio, canvas { display: none }
li { display: list-item }
table { display: table; border-collapse: separate; border-spacing: 2px; text-indent: 0; font-size: inherit }
thead { display: table-header-group; vertical-align: middle }
tbody { display: table-row-group; vertical-align: middle }
tfoot { display: table-footer-group; vertical-align: middle }
tr { display: table-row; vertical-align: inherit }
col { display: table-column }
colgroup { display: table-column-group }
td, th { display: table-cell; vertical-align: inherit; padding: 1px }
th { font-weight: bold; text-align: center }
caption { display: table-caption; text-align: center }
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
dd { margin-left: 40px }
center { text-align: center }
hr { margin: 0.5em 0; border: 1px solid #a0a0a0; height: 0 }
b, strong { font-weight: bold }
i, em, cite, dfn, var, address { font-style: italic }
u, ins { text-decoration: underline }
s, strike, del { text-decoration: line-through }
big { font-size: larger }
small, sub, sup { font-size: smaller }
sub { vertical-align: sub }
sup { vertical-align: super }
pre { white-space: pre }
nobr { white-space: nowrap }
mark { background: #ffff00 }
a:link { text-decoration: underline; color: #0000ee; cursor: pointer }
a { cursor: pointer }
img { display: inline-block }
)";
}
