#pragma once
#include <string>
#include <vector>

#include "Maths.h"

// A text with inline markup, broken into lines. A table knows how wide characters are, so that a text takes the same
// place with and without a screen.

float WidthOf(char32_t character, int fontSize);    // of its room, in whose middle it stands
float AdvanceOf(char32_t character, int fontSize);  // to the next one, which may come closer

struct TextRequest {
    std::string text;
    int fontSize = 24;
    float maxWidth = 0, maxHeight = 0;  // 0: no limit
    bool shrinks = false;               // takes a smaller font until it fits
    int maxLines = 0;                   // 0: any number
    Vector2 spacing;
    bool markup = true;
    bool operator==(const TextRequest&) const = default;
};

struct TextStyle {
    Color color;
    bool tinted = true;  // by the label's own colour
    bool bold = false, italic = false, underline = false, strike = false;
    int link = -1;  // place in TextLayout::links
    bool operator==(const TextStyle&) const = default;
};

struct TextRun {  // neighbours on a line with one style
    std::string text;
    TextStyle style;
    float x = 0, width = 0;  // from the start of the line
    int characters = 0;
};

struct TextLine {
    std::vector<TextRun> runs;
    float width = 0;
};

struct TextLayout {
    TextRequest request;
    std::vector<TextLine> lines;
    std::vector<std::string> links;  // their addresses
    std::string plainText;
    int fontSize = 0;           // the one that fits
    bool isCut = false;         // there are more lines than it may have
    bool hasSplitWord = false;  // no line is long enough for it
    float lineHeight = 0;
    Vector2 size;
};

TextLayout LayOutText(const TextRequest& request);
