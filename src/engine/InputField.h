#pragma once
#include "Signal.h"
#include "Widget.h"

class Button;
class Label;

// A line or box of text that the player writes. The screen's keyboard goes to the selected one.
class InputField : public Component {
public:
    enum class Validation { None, Integer, Float, Alphanumeric, Username, Name, Filename };

    // Shows the text, or the placeholder while there is none. Letters keep their size: of what is too long it has as
    // much as fits, the end while the player writes there. A number is never cut, and gets smaller instead.
    Bound<Label> label{"label"};
    Setting<std::string> defaultText{"defaultText"};
    Setting<int> characterLimit{"characterLimit"};  // as the player counts, in UTF-16 units; 0: none
    Setting<Validation> validation{"validation"};
    Setting<bool> password{"password"};
    Setting<bool> multiLine{"multiLine"};  // the return key makes a line instead of submitting
    Setting<Color> activeTextColor{"activeTextColor"}, defaultTextColor{"defaultTextColor", Color::Gray()};
    Setting<bool> takesKeysAtOnce{"takesKeysAtOnce"};  // as soon as it is shown; its placeholder stays until then
    Setting<bool> isSearch{"isSearch"};                // what stands there is no loss
    Setting<bool> startsAnew{"startsAnew"};            // the first key replaces what stood there when it was touched
    Bound<Button> enterButton{"enterButton", Absent};  // which return presses: the player writes no more then
    Signal onChange{"onChange"}, onSubmit{"onSubmit"};
    // What was written is final: the player has pressed return or turned to something else. Whoever puts numbers right
    // does it here, and never while he still writes.
    Signal onFinish{"onFinish"};
    // A number that counts already while the player still writes it. What stands there is his until he has finished:
    // nobody puts it right before.
    Signal onCount{"onCount"};
    // Shows its default text and takes no letters for now. The keys are its all the same, once it is touched.
    bool isLocked = false;

    static inline Ref<InputField> current;    // the one whose change or submission is being delivered
    static inline Ref<InputField> selection;  // the one that takes the keys

    const std::string& Value() const { return value_; }
    // What the player is just writing can only be changed by those who hear of it.
    void SetValue(std::string_view text, bool notify = true);
    // That the player has written, and would miss.
    bool HasWords() const { return isOfPlayer_ && !isSearch && !value_->empty(); }
    bool IsSelected() const { return selection == this; }
    void ShowText();                  // after a change of its default text
    void SetSelected(bool selected);  // tells all components of the object: OnSelect
    void Submit();

    // From the keyboard, at the end of the text.
    void Type(std::string_view text);  // also a key that Input names
    void Insert(std::string_view text);
    void DeleteBack();

    void OnClick() override;
    void OnDoubleClick() override;  // the next key replaces the line

private:
    void OnDefaultBuild() override;
    void OnWake() override { ShowText(); }
    void OnLateFrame() override;
    void OnShown() override { SetSelected(takesKeysAtOnce); }
    void OnHidden() override { SetSelected(false); }
    bool TakesLetters() const { return validation != Validation::Integer && validation != Validation::Float; }
    std::string Seen(const std::string& text) const;
    std::string Accepted(std::string_view before, std::string_view text) const;
    void Write(std::string_view text);
    void Finish();
    void Mark(bool marked);

    Setting<std::string> value_{"value"};
    bool isWriting_ = false, isCounting_ = false;
    bool isMarked_ = false;    // the next key replaces it
    bool isOfPlayer_ = false;  // also when it was put right since
    Vector2 seenIn_;           // the room that the text was last cut for
};
