#pragma once
#include "Signal.h"
#include "Widget.h"

class Font;
struct TextLayout;
struct TextLine;
struct TextStyle;

// Text, with inline markup: [FF0000]red[-], [b] [i] [u] [s] and [/b]..., [c] leaves out the label's own colour,
// [url=address]...[/url].
class Label : public Widget {
public:
    enum class Effect { None, Shadow, Outline };
    enum class Overflow {
        Shrink,        // the text gets smaller until it fits
        Clamp,         // what doesn't fit is cut off
        ResizeFreely,  // the label becomes as large as the text
        ResizeHeight,  // the label keeps its width and grows downwards
    };
    enum class Alignment { Automatic, Left, Center, Right };  // automatic: as the pivot says

    Setting<std::string> text{"text"};
    Setting<int> fontSize{"fontSize", 24};
    Bound<Font> font{"font", Absent};  // else that of the interface
    Setting<Effect> effect{"effect"};
    Setting<Color> effectColor{"effectColor", Color::Black()};
    Setting<Vector2> effectDistance{"effectDistance", {1, 1}};
    Setting<Overflow> overflow{"overflow"};
    Setting<Alignment> alignment{"alignment"};
    Setting<Vector2> spacing{"spacing"};  // added between characters and between lines
    Setting<int> maxLines{"maxLines"};    // 0: any number
    Setting<bool> markup{"markup", true};
    Func<std::string, const std::string&> onRequestChangeText;  // makes what is shown out of each new text
    // How many characters are shown, for texts that appear letter by letter; negative: all.
    int visibleCharacters = -1;
    enum class Caret { None, Before, Behind };
    Caret caret = Caret::None;  // a bar beside the text: the player writes there

    int Width() const override;  // up to date for labels that resize themselves, too
    int Height() const override;
    const TextLayout& GetLayout() const;    // the text as it is broken into lines
    Vector2 PrintedSize() const;            // of the text as it is broken into lines
    Vector2 SizeWithin(float width) const;  // that the text wants; only one that grows in height has more lines then
    int LineCount() const;
    std::string PlainText() const;                   // without markup
    int CharacterCount() const;                      // of the plain text
    std::string UrlAt(Vector2 worldPosition) const;  // empty where no link is
    void MakeNativeSize() override;
    void Paint(Painter& painter) const override;

private:
    void OnDefaultBuild() override { SetSize(240, 30); }
    Vector2 StartOf(const TextLine& line, std::size_t index) const;  // its top left corner
    void PaintCaret(Painter& painter) const;
    void PaintRun(Painter& painter, Vector2 topLeft, std::string_view line, const TextStyle& style) const;
    mutable std::string requested_, changed_;
    mutable std::shared_ptr<const TextLayout> layout_;
};

// Lets the text of the label on the same object appear letter by letter.
class Typewriter : public Component {
public:
    Setting<int> charactersPerSecond{"charactersPerSecond", 20};
    Signal onFinished{"onFinished"};
    static inline Ref<Typewriter> current;

    void ResetToBeginning();
    void Finish();  // shows the whole text at once
    bool IsRunning() const { return running_; }

private:
    void OnShown() override;
    void OnFrame() override;
    bool running_ = false;
    float shown_ = 0;
};
