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

bool IsIdeographic(char32_t code) {
    return code >= 0x2e80 && WidthOf(code, 1) == 1;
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
    std::vector<std::pair<std::size_t, std::size_t>> Break() {
        std::vector<std::pair<std::size_t, std::size_t>> lines;
        for (std::size_t start = 0; start <= characters_.size();) {
            const std::size_t end = EndOfLine(start);
            hasSplitWord_ |=
                end > start && end < characters_.size() && !IsBlank(characters_[end].code) && !CanBreakBefore(end);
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
    bool HasSplitWord() const { return hasSplitWord_; }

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
    bool hasSplitWord_ = false;
};

void Append(TextLine& line, const MarkupReader& text, const LineBreaker& breaker, const Character& c) {
    const TextStyle& style = text.styles[static_cast<std::size_t>(c.style)];
    if (line.runs.empty() || line.runs.back().style != style)
        line.runs.push_back({.text = {}, .style = style, .x = line.width, .width = 0, .characters = 0});
    TextRun& run = line.runs.back();
    run.text += c.bytes;
    run.width += breaker.WidthOf(c);
    ++run.characters;
    line.width += breaker.WidthOf(c);
}
TextLine MakeLine(const MarkupReader& text, const LineBreaker& breaker, std::size_t start, std::size_t end) {
    TextLine line;
    for (std::size_t i = start; i < end; ++i)
        Append(line, text, breaker, text.characters[i]);
    return line;
}

// It ends with "..." in place of what doesn't fit.
TextLine MakeCutLine(const MarkupReader& text, const LineBreaker& breaker, std::size_t start, std::size_t end,
                     float maxWidth) {
    static constexpr std::u32string_view kNotBeforeIt = U" ,.:;-";
    constexpr int kDots = 3;
    const Character dot{U'.', ".", end > start ? text.characters[end - 1].style : 0};
    float width = breaker.WidthOf(dot) * kDots;
    for (std::size_t i = start; i < end; ++i)
        width += breaker.WidthOf(text.characters[i]);
    while (end > start && ((maxWidth > 0 && width > maxWidth) ||
                           kNotBeforeIt.find(text.characters[end - 1].code) != kNotBeforeIt.npos))
        width -= breaker.WidthOf(text.characters[--end]);
    TextLine line = MakeLine(text, breaker, start, end);
    for (int i = 0; i < kDots; ++i)
        Append(line, text, breaker, dot);
    return line;
}

void Fill(TextLayout& layout, const MarkupReader& text, int fontSize) {
    const TextRequest& request = layout.request;
    LineBreaker breaker(text.characters, request, fontSize);
    auto places = breaker.Break();
    layout.hasSplitWord = breaker.HasSplitWord();
    const std::size_t most = request.maxLines > 0 ? static_cast<std::size_t>(request.maxLines) : places.size();
    while (places.size() > most && places.back().first == places.back().second)
        places.pop_back();  // nobody misses an empty line at the end
    layout.isCut = places.size() > most;
    if (layout.isCut)
        places.resize(most);
    layout.lines.clear();
    layout.size = {};
    for (std::size_t i = 0; i < places.size(); ++i) {
        const auto [start, end] = places[i];
        layout.lines.push_back(layout.isCut && i + 1 == places.size()
                                   ? MakeCutLine(text, breaker, start, end, request.maxWidth)
                                   : MakeLine(text, breaker, start, end));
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

// To the largest size that will do, since the present one doesn't. Returns that size: an even one is shown, so that
// half of it is whole pixels.
template <class F>
int Shrink(TextLayout& layout, const MarkupReader& text, F willDo) {
    int does = 1, tooLarge = layout.fontSize;
    while (tooLarge - does > 1) {
        const int middle = (does + tooLarge) / 2;
        Fill(layout, text, middle);
        (willDo(layout) ? does : tooLarge) = middle;
    }
    Fill(layout, text, does > 2 ? does & ~1 : does);
    return does;
}

}  // namespace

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

    const int fontSize = std::max(1, request.fontSize);
    Fill(layout, text, fontSize);
    if (request.shrinks && !Fits(layout))
        Shrink(layout, text, Fits);
    // Rather somewhat smaller than with a word in pieces.
    if (const int largest = layout.fontSize; request.shrinks && layout.hasSplitWord) {
        const int whole = Shrink(layout, text, [](const TextLayout& one) { return Fits(one) && !one.hasSplitWord; });
        if (whole * 5 < largest * 4)
            Fill(layout, text, largest);
    }
    return layout;
}
