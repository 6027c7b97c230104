#pragma once

// How pages look that say nothing of it.
inline constexpr char kPageStyle[] = R"(
html, body, div, p, h1, h2, h3, h4, h5, h6, ul, ol, dl, dt, dd, blockquote, pre, hr, form, fieldset, header, footer,
section, article, nav, aside, main, figure, figcaption, address, center, details, summary { display: block }
head, style, script, title, meta, link, template, input, select, textarea, iframe, object, audio, svg, canvas
{ display: none }
body { margin: 8px; line-height: 1.45; color: #43342a }
p, ul, ol, dl, blockquote, figure, pre { margin-top: 0.8em; margin-bottom: 0.8em }
h1, h2, h3, h4, h5, h6 { font-weight: bold; line-height: 1.2 }
h1 { font-size: 1.9em; margin-top: 0.5em; margin-bottom: 0.5em }
h2 { font-size: 1.4em; margin-top: 0.9em; margin-bottom: 0.4em }
h3 { font-size: 1.15em; margin-top: 0.9em; margin-bottom: 0.4em }
h4, h5, h6 { margin-top: 0.9em; margin-bottom: 0.4em }
a { color: #2f5fa8; text-decoration: underline }
b, strong, th { font-weight: bold }
i, em, cite, var, dfn { font-style: italic }
u, ins { text-decoration: underline }
s, del, strike { text-decoration: line-through }
small, sub, sup { font-size: 0.82em }
big { font-size: 1.2em }
sub { vertical-align: sub }
sup { vertical-align: super }
mark { background-color: #ffe98a }
center { text-align: center }
pre { white-space: pre }
ul, ol { padding-left: 1.6em }
ul { list-style-type: disc }
ol { list-style-type: decimal }
li { display: list-item }
dd, blockquote { margin-left: 1.6em }
hr { border-top: 1px solid #c9b48f; margin-top: 1em; margin-bottom: 1em }
img, video { display: inline-block; max-width: 100% }
br { display: inline-block }
table { display: table; border-collapse: separate; border-spacing: 2px }
caption { display: table-caption; text-align: center }
thead { display: table-header-group }
tbody { display: table-row-group }
tfoot { display: table-footer-group }
tr { display: table-row }
td, th { display: table-cell; padding: 2px 6px; vertical-align: middle }
th { text-align: center }
)";
