#include "Label.h"

#include "Box.h"
#include "ComponentType.h"
#include "Font.h"
#include "Interface.h"
#include "Painter.h"
#include "TextLayout.h"
#include "Time.h"
#include "Utf8.h"

// On a phone in the hand, small texts are larger than elsewhere, unless something of them would be missing then.
static int ReadableSize(int fontSize) {
    constexpr int kSmall = 18, kReadable = 25;
    return Display::IsUpright() && fontSize >= kSmall ? std::max(fontSize, kReadable) : fontSize;
}

const TextLayout& Label::GetLayout() const {
    if (onRequestChangeText && requested_ != text) {
        requested_ = text;
        changed_ = requested_.empty() ? requested_ : onRequestChangeText(requested_);
    }
    TextRequest request{.text = onRequestChangeText ? changed_ : text.Get(),
                        .fontSize = ReadableSize(fontSize),
                        .maxWidth = overflow == Overflow::ResizeFreely ? 0 : static_cast<float>(width_),
                        .maxHeight = overflow == Overflow::Shrink ? static_cast<float>(height_) : 0,
                        .shrinks = overflow == Overflow::Shrink,
                        .maxLines = maxLines,
                        .spacing = spacing,
                        .markup = markup};
    if (!layout_ || layout_->request != request) {
        if (!layout_ || layout_->request.text != request.text)
            Box::ContentChanged(GetObject());
        auto layout = std::make_shared<TextLayout>(LayOutText(request));
        TextRequest smaller = request;
        while ((layout->isCut || layout->hasSplitWord) && smaller.fontSize > fontSize) {
            --smaller.fontSize;
            *layout = LayOutText(smaller);
        }
        layout->request = request;
        layout_ = layout;
    }
    return *layout_;
}

Vector2 Label::SizeWithin(float width) const {
    return LayOutText({.text = text,
                       .fontSize = ReadableSize(fontSize),
                       .maxWidth = overflow == Overflow::ResizeHeight ? width : 0,
                       .maxLines = maxLines,
                       .spacing = spacing,
                       .markup = markup})
        .size;
}

int Label::Width() const {
    return overflow == Overflow::ResizeFreely ? static_cast<int>(std::ceil(PrintedSize().x)) : width_.Get();
}

int Label::Height() const {
    const bool resizes = overflow == Overflow::ResizeFreely || overflow == Overflow::ResizeHeight;
    return resizes ? static_cast<int>(std::ceil(PrintedSize().y)) : height_.Get();
}

Vector2 Label::PrintedSize() const {
    return GetLayout().size;
}

int Label::LineCount() const {
    return static_cast<int>(GetLayout().lines.size());
}

std::string Label::PlainText() const {
    return GetLayout().plainText;
}

int Label::CharacterCount() const {
    int count = 0;
    for (const TextLine& line : GetLayout().lines)
        for (const TextRun& run : line.runs)
            count += run.characters;
    return count;
}

Vector2 Label::StartOf(const TextLine& line, std::size_t index) const {
    const TextLayout& layout = GetLayout();
    const Rect box = LocalRect();
    const Vector2 fraction = FractionOf(pivot);
    const float side = alignment == Alignment::Automatic ? fraction.x : static_cast<float>(alignment.Get()) / 2 - 0.5f;
    return {box.x + (box.width - line.width) * side, box.y + box.height - (box.height - layout.size.y) * fraction.y -
                                                         layout.lineHeight * static_cast<float>(index)};
}

std::string Label::UrlAt(Vector2 worldPosition) const {
    const TextLayout& layout = GetLayout();
    const auto point = Vector2(GetObject().ToLocal(worldPosition));
    for (std::size_t i = 0; i < layout.lines.size(); ++i) {
        const Vector2 start = StartOf(layout.lines[i], i);
        for (const TextRun& run : layout.lines[i].runs)
            if (run.style.link >= 0 &&
                Rect{start.x + run.x, start.y - layout.lineHeight, run.width, layout.lineHeight}.Contains(point))
                return layout.links[static_cast<std::size_t>(run.style.link)];
    }
    return {};
}

void Label::MakeNativeSize() {
    const Vector2 size = SizeWithin(0);
    SetSize(static_cast<int>(std::ceil(size.x)), static_cast<int>(std::ceil(size.y)));
}

static Color Tinted(const TextStyle& style, const Color& tint) {
    if (!style.tinted)
        return {style.color.r, style.color.g, style.color.b, style.color.a * tint.a};
    return {style.color.r * tint.r, style.color.g * tint.g, style.color.b * tint.b, style.color.a * tint.a};
}

void Label::Paint(Painter& painter) const {
    const TextLayout& layout = GetLayout();
    int left = visibleCharacters < 0 ? CharacterCount() : visibleCharacters;
    for (std::size_t i = 0; i < layout.lines.size() && left > 0; ++i) {
        const Vector2 start = StartOf(layout.lines[i], i);
        for (const TextRun& run : layout.lines[i].runs) {
            const std::string_view text =
                Utf8::Prefix(run.text, std::exchange(left, std::max(0, left - run.characters)));
            PaintRun(painter, {start.x + run.x, start.y}, text, run.style);
        }
    }
    if (caret != Caret::None)
        PaintCaret(painter);
}

void Label::PaintCaret(Painter& painter) const {
    constexpr float kWidth = 2, kGap = 1;
    const TextLayout& layout = GetLayout();
    const bool isEmpty = layout.lines.empty();
    const std::size_t index = isEmpty || caret == Caret::Before ? 0 : layout.lines.size() - 1;
    const TextLine line = isEmpty ? TextLine() : layout.lines[index];
    const auto height = static_cast<float>(isEmpty ? layout.request.fontSize : layout.fontSize);
    Vector2 start = StartOf(line, index);
    if (isEmpty)
        start.y += height * FractionOf(pivot).y;  // where the first letter will stand
    start.x += caret == Caret::Before ? -kGap - kWidth : line.width + kGap;
    painter.FillRect({start.x, start.y - height, kWidth, height}, color);
}

void Label::PaintRun(Painter& painter, Vector2 topLeft, std::string_view line, const TextStyle& style) const {
    TextFont textFont{GetLayout().fontSize, GetLayout().request.spacing.x, font ? font->File() : std::string_view()};
    const Vector2 d = effectDistance;
    const Color& behind = effectColor.Get();
    const Color faded{behind.r, behind.g, behind.b, behind.a * color->a};  // with the text
    if (effect == Effect::Shadow)
        painter.DrawText(topLeft + Vector2{d.x, -d.y}, line, textFont, style, faded);
    if (effect == Effect::Outline) {
        textFont.edge = std::max(std::abs(d.x), std::abs(d.y));
        textFont.edgeColor = faded;
    }
    painter.DrawText(topLeft, line, textFont, style, Tinted(style, color));
}

// ---- Typewriter

void Typewriter::OnShown() {
    ResetToBeginning();
}

void Typewriter::ResetToBeginning() {
    running_ = true;
    shown_ = 0;
    GetObject().Get<Label>().visibleCharacters = 0;
}

void Typewriter::Finish() {
    if (!running_)
        return;
    running_ = false;
    GetObject().Get<Label>().visibleCharacters = -1;
    const Delivering<Typewriter> marker(*this);
    onFinished();
}

void Typewriter::OnFrame() {
    if (!running_)
        return;
    auto& label = GetObject().Get<Label>();
    shown_ += Time::Delta() * static_cast<float>(charactersPerSecond);
    label.visibleCharacters = static_cast<int>(shown_);
    if (label.visibleCharacters >= label.CharacterCount())
        Finish();
}

COMPONENT(Label);
COMPONENT(Typewriter);
