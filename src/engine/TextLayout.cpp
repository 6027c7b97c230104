#include "TextLayout.h"

#include <algorithm>

#include "Members.h"
#include "Utf8.h"

namespace {

struct Character {
    char32_t code;
    std::string_view bytes;
    int style;
};

class MarkupReader {
public:
    explicit MarkupReader(std::string_view text) : text_(text) {}

    void Read(bool markup) {
        styles.push_back({});
        for (std::size_t at = 0; at < text_.size();) {
            if (markup && text_[at] == '[')
                if (const std::size_t used = ReadTag(text_.substr(at))) {
                    at += used;
                    continue;
                }
            const std::size_t start = at;
            const char32_t code = Utf8::Next(text_, at);
            if (code != '\r')
                characters.push_back({code, text_.substr(start, at - start), static_cast<int>(styles.size()) - 1});
        }
    }

    std::vector<Character> characters;
    std::vector<TextStyle> styles;
    std::vector<std::string> links;

private:
    // How long the tag at the start of the text is; 0 when it is none.
    std::size_t ReadTag(std::string_view text) {
        const auto end = text.find(']');
        if (end == text.npos || !Apply(text.substr(1, end - 1)))
            return 0;
        return end + 1;
    }

    bool Apply(std::string_view tag) {
        TextStyle style = styles.back();
        static constexpr std::pair<char, bool TextStyle::*> kSwitches[] = {{'b', &TextStyle::bold},
                                                                           {'i', &TextStyle::italic},
                                                                           {'u', &TextStyle::underline},
                                                                           {'s', &TextStyle::strike}};
        const bool ends = tag.starts_with('/');
        const std::string_view name = tag.substr(ends);
        if (tag == "-") {
            if (colors_.size() > 1)
                colors_.pop_back();
            style.color = colors_.back();
        } else if (name == "c") {
            style.tinted = ends;
        } else if (tag.starts_with("url=")) {
            links.emplace_back(tag.substr(4));
            style.link = static_cast<int>(links.size()) - 1;
        } else if (tag == "/url") {
            style.link = -1;
        } else if (const auto* found =
                       std::find_if(std::begin(kSwitches), std::end(kSwitches),
                                    [&](const auto& s) { return name.size() == 1 && name[0] == s.first; });
                   found != std::end(kSwitches)) {
            style.*found->second = !ends;
        } else if (Color color; ParseSetting(color, tag)) {
            colors_.push_back(color);
            style.color = color;
        } else {
            return false;
        }
        styles.push_back(style);
        return true;
    }

    std::string_view text_;
    std::vector<Color> colors_{Color::White()};
};

bool IsHalfWide(char32_t code) {
    return code < 0x250 || (code >= 0xff61 && code <= 0xff9f);
}

bool IsIdeographic(char32_t code) {
    return code >= 0x2e80 && !IsHalfWide(code);
}

bool MayStartLine(char32_t code) {
    return std::u32string_view(U"、。，．・：；？！ー」』）］｝】〉》,.:;?!)]}").find(code) ==
           std::u32string_view::npos;
}

class LineBreaker {
public:
    LineBreaker(const std::vector<Character>& characters, const TextRequest& request, int fontSize)
        : characters_(characters), request_(request), fontSize_(fontSize) {}

    // Where each line starts and ends.
    std::vector<std::pair<std::size_t, std::size_t>> Break() const {
        std::vector<std::pair<std::size_t, std::size_t>> lines;
        for (std::size_t start = 0; start <= characters_.size();) {
            const std::size_t end = EndOfLine(start);
            std::size_t last = end;
            while (end < characters_.size() && last > start && characters_[last - 1].code == ' ')
                --last;
            lines.emplace_back(start, last);
            if (end == characters_.size())
                break;
            start = end;
            if (IsBlank(characters_[start].code))  // the break takes its place
                ++start;
        }
        return lines;
    }

    float WidthOf(const Character& c) const { return AdvanceOf(c.code, fontSize_) + request_.spacing.x; }

private:
    static bool IsBlank(char32_t code) { return code == ' ' || code == '\n'; }

    std::size_t EndOfLine(std::size_t start) const {
        float width = 0;
        std::size_t lastBreak = start;
        for (std::size_t i = start; i < characters_.size(); ++i) {
            const char32_t code = characters_[i].code;
            if (code == '\n')
                return i;
            if (i > start && CanBreakBefore(i))
                lastBreak = i;
            width += WidthOf(characters_[i]);
            if (request_.maxWidth > 0 && width - request_.spacing.x > request_.maxWidth + 0.01f && code != ' ')
                return lastBreak > start ? lastBreak : std::max(i, start + 1);
        }
        return characters_.size();
    }

    bool CanBreakBefore(std::size_t i) const {
        const char32_t before = characters_[i - 1].code, code = characters_[i].code;
        if (code == ' ' || before == ' ')
            return code == ' ' || before == ' ';
        return (IsIdeographic(code) || IsIdeographic(before)) && MayStartLine(code);
    }

    const std::vector<Character>& characters_;
    const TextRequest& request_;
    const int fontSize_;
};

TextLine MakeLine(const MarkupReader& text, const LineBreaker& breaker, std::size_t start, std::size_t end) {
    TextLine line;
    for (std::size_t i = start; i < end; ++i) {
        const Character& c = text.characters[i];
        const TextStyle& style = text.styles[static_cast<std::size_t>(c.style)];
        if (line.runs.empty() || line.runs.back().style != style)
            line.runs.push_back({.text = {}, .style = style, .x = line.width, .width = 0, .characters = 0});
        TextRun& run = line.runs.back();
        run.text += c.bytes;
        run.width += breaker.WidthOf(c);
        ++run.characters;
        line.width += breaker.WidthOf(c);
    }
    return line;
}

void Fill(TextLayout& layout, const MarkupReader& text, int fontSize) {
    const TextRequest& request = layout.request;
    const LineBreaker breaker(text.characters, request, fontSize);
    auto places = breaker.Break();
    if (request.maxLines > 0 && places.size() > static_cast<std::size_t>(request.maxLines))
        places.resize(static_cast<std::size_t>(request.maxLines));
    layout.lines.clear();
    layout.size = {};
    for (const auto& [start, end] : places) {
        layout.lines.push_back(MakeLine(text, breaker, start, end));
        layout.size.x = std::max(layout.size.x, layout.lines.back().width - request.spacing.x);
    }
    layout.fontSize = fontSize;
    layout.lineHeight = static_cast<float>(fontSize) + request.spacing.y;
    layout.size.y = layout.lineHeight * static_cast<float>(layout.lines.size()) - request.spacing.y;
}

bool Fits(const TextLayout& layout) {
    const TextRequest& request = layout.request;
    return (request.maxWidth <= 0 || layout.size.x <= request.maxWidth + 0.01f) &&
           (request.maxHeight <= 0 || layout.size.y <= request.maxHeight + 0.01f);
}

}  // namespace

// Letters are as wide as the typeface of the interface has them, a little closer together; f, i, l and t have less room
// than there. A table serves tests and screens alike, and the fonts of other languages differ little.
static float WidthOf(char32_t character) {
    static constexpr std::uint8_t kLetters[] = {
        // in hundredths, from the space on
        27, 33, 40, 68, 57, 82, 72, 24, 39, 39, 53, 74, 31, 47, 29, 51, 63, 63, 63, 63, 63, 63, 63, 63,
        63, 63, 37, 39, 67, 76, 67, 63, 83, 67, 60, 62, 66, 59, 57, 69, 68, 32, 53, 62, 58, 82, 69, 72,
        60, 75, 62, 56, 64, 66, 67, 88, 65, 65, 62, 47, 51, 47, 64, 57, 28, 54, 58, 50, 58, 53, 48, 57,
        57, 27, 36, 56, 27, 79, 57, 56, 58, 58, 45, 50, 48, 56, 55, 79, 55, 55, 54, 52, 35, 52, 70,
    };
    static constexpr std::uint8_t kMoreLetters[] = {
        // from the hard space on
        39, 33, 55, 65, 68, 66, 35, 52, 45, 83, 65, 72, 66, 47, 83, 47, 40, 76, 39, 39, 27, 57, 63, 29,
        42, 39, 65, 72, 83, 83, 83, 62, 70, 70, 70, 70, 70, 70, 86, 70, 59, 59, 59, 59, 32, 32, 32, 32,
        75, 72, 80, 80, 80, 80, 80, 61, 81, 69, 69, 69, 69, 67, 61, 60, 55, 55, 55, 55, 55, 55, 89, 52,
        56, 56, 56, 56, 32, 32, 31, 31, 56, 57, 57, 57, 57, 57, 57, 74, 58, 56, 56, 56, 56, 56, 58, 56,
    };
    constexpr float kCloser = 0.04f;
    const auto found = [&](const auto& table, char32_t first) {
        return static_cast<float>(table[character - first]) / 100 - kCloser;
    };
    if (character >= 0x20 && character < 0x7F)
        return found(kLetters, 0x20);
    if (character >= 0xA0 && character < 0x100)
        return found(kMoreLetters, 0xA0);
    if (character >= 0x2018 && character <= 0x201F)  // quotation marks
        return character < 0x201C ? 0.28f : 0.44f;
    return IsHalfWide(character) ? 0.5f : 1;
}

float WidthOf(char32_t character, int fontSize) {
    return static_cast<float>(fontSize) * WidthOf(character);
}

float AdvanceOf(char32_t character, int fontSize) {
    const bool isOpen = character == 'f' || character == 'r' || character == 't' || character == 'F';  // on their right
    return static_cast<float>(fontSize) * (WidthOf(character) - (isOpen ? 0.05f : 0));
}

TextLayout LayOutText(const TextRequest& request) {
    TextLayout layout;
    layout.request = request;
    MarkupReader text(layout.request.text);
    text.Read(request.markup);
    layout.links = text.links;
    for (const Character& c : text.characters)
        layout.plainText += c.bytes;
    if (text.characters.empty())
        return layout;

    int fontSize = std::max(1, request.fontSize);
    Fill(layout, text, fontSize);
    if (request.shrinks && !Fits(layout)) {  // the largest that fits
        int fits = 1, tooLarge = fontSize;
        while (tooLarge - fits > 1) {
            const int middle = (fits + tooLarge) / 2;
            Fill(layout, text, middle);
            (Fits(layout) ? fits : tooLarge) = middle;
        }
        Fill(layout, text, fits > 2 ? fits & ~1 : fits);  // an even size, so that half of it is whole pixels
    }
    return layout;
}
