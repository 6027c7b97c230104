/*
 * Filters, keeps and shows the text of a field. Keys enter through Type, which passes them to
 * Insert, DeleteBack, Mark or Submit; edits go on through Write to SetValue, which filters and
 * stores the text and raises the signals. ShowText then derives the label's text, colour and caret
 * from the value, the selection, the lock and the mark. From Write until Finish the field counts
 * as being written, and SetValue refuses callers from outside its own callbacks.
 */
#include "InputField.h"

#include "Button.h"
#include "ComponentType.h"
#include "DefaultLook.h"
#include "FlagHold.h"
#include "Input.h"
#include "Label.h"
#include "Painter.h"
#include "SceneGuard.h"
#include "ScreenOrder.h"
#include "TextLayout.h"
#include "Utf8.h"

// Whether a character may follow the text before it.
static bool Accepts(InputField::Validation validation, std::string_view before, char32_t c) {
    const bool digit = c >= '0' && c <= '9';
    const bool small = c >= 'a' && c <= 'z', capital = c >= 'A' && c <= 'Z';
    switch (validation) {
        case InputField::Validation::None:
            return true;
        case InputField::Validation::Integer:
            // A minus is accepted only as the first character: "5-3" becomes "53".
            return digit || (c == '-' && before.empty());
        case InputField::Validation::Float:
            // One point at most: "1.2.3" becomes "1.23".
            return digit || (c == '-' && before.empty()) || (c == '.' && before.find('.') == before.npos);
        case InputField::Validation::Alphanumeric:
            return digit || small || capital;
        case InputField::Validation::Username:
            return digit || small;
        case InputField::Validation::Name:
            // Everything beyond ASCII passes as a letter, so accented names work; a space or
            // apostrophe may not come first.
            return small || capital || c > 0x7f || ((c == ' ' || c == '\'') && !before.empty());
        case InputField::Validation::Filename:
            return c >= ' ' && std::u32string_view(U"/\\:*?\"<>|").find(c) == std::u32string_view::npos;
    }
    return true;
}

void InputField::OnDefaultBuild() {
    DefaultLook::AddPlate(GetObject(), GetObject().name);
    label.Set(GetObject().FindChild("Label"));
    defaultText = GetObject().name;
}

// Each character is judged against the result so far, so a refused one is left out and the rest
// still gets its chance. `before` itself is taken over without a check.
std::string InputField::Accepted(std::string_view before, std::string_view text) const {
    std::string result(before);
    const std::string sound = Utf8::Repair(text);
    for (std::size_t at = 0; at < sound.size();) {
        const char32_t c = Utf8::Next(sound, at);
        if ((c >= ' ' || (c == '\n' && multiLine)) && Accepts(validation, result, c))
            Utf8::Append(result, c);
    }
    // The limit cuts the end, also of `before`; a character above U+FFFF counts as two.
    if (characterLimit > 0)
        result = Utf8::Utf16Prefix(result, static_cast<std::size_t>(characterLimit));
    return result;
}

void InputField::SetValue(std::string_view text, bool notify) {
    // While the player writes, a change from elsewhere is dropped without a word. Handlers of this
    // field's own signals get through, except during onCount, where isCounting_ shuts them out
    // too.
    if (isWriting_ && (current != this || isCounting_))
        return;
    // A text put right within the field's own delivery remains the player's; one set from
    // elsewhere does not.
    isOfPlayer_ = isOfPlayer_ && current == this;
    std::string accepted = Accepted({}, text);
    if (accepted == value_.Get())
        return ShowText();  // the placeholder may be another one
    value_ = std::move(accepted);
    ShowText();
    if (!notify)
        return;
    const Delivering<InputField> marker(*this);
    onChange();
    // Without the selection no Finish will follow, so the change is final at once.
    if (!IsSelected())
        onFinish();
}

// ---- Writing

void InputField::Write(std::string_view text) {
    isMarked_ = false;
    // Set before SetValue, which therefore needs the marker below to let this call through.
    isWriting_ = isOfPlayer_ = true;
    const Delivering<InputField> marker(*this);
    SetValue(text);
    // Only number fields count, and only once there is a digit: a lone "-" or an empty field
    // raises nothing.
    if (!TakesLetters() && value_->find_first_of("0123456789") != std::string::npos) {
        const FlagHold counting(isCounting_);
        onCount();
    }
    ShowText();
}

void InputField::Type(std::string_view text) {
    if (isLocked)
        return;
    // These keys are compared before anything is inserted, because Accepted would drop them as
    // control characters. For the same reason return becomes "\n" in a field of several lines.
    if (text == Input::kDeleteBack)
        DeleteBack();
    else if (text == Input::kSelectAll)
        Mark(!value_->empty());
    else if (text == Input::kReturn && !multiLine)
        Submit();
    else
        Insert(text == Input::kReturn ? "\n" : text);
}

void InputField::Insert(std::string_view text) {
    // The old text goes in as `before`, so the rules see the whole: a minus after "12" is refused.
    // When marked, writing starts from nothing instead.
    Write(Accepted(isMarked_ ? std::string() : value_.Get(), text));
}

void InputField::DeleteBack() {
    std::string text = isMarked_ ? std::string() : value_.Get();
    // Drops the trailing bytes of a UTF-8 character, then its first byte: for "é" (C3 A9) the loop
    // takes A9 and the line after it C3.
    while (!text.empty() && (text.back() & 0xc0) == 0x80)
        text.pop_back();
    if (!text.empty())
        text.pop_back();
    Write(text);
}

void InputField::Finish() {
    isMarked_ = false;
    // Clearing the flag first lets handlers of onFinish call SetValue, and makes a second Finish
    // do nothing, as when Submit goes on to SetSelected(false).
    if (!std::exchange(isWriting_, false))
        return;
    const Delivering<InputField> marker(*this);
    onFinish();
}

// Not below a dialog, nor where a lesson keeps the player from it.
static bool IsWithinReach(const Button& button) {
    const auto* box = button.GetObject().Find<HitBox>();
    if (!box)
        return true;
    // The middle of the button stands for all of it: what is hit there must be the button or
    // something below it. With no hit box, or nothing hit, it counts as within reach.
    const Rect place = box->LocalRect();
    const Vector3 middle{place.x + place.width / 2, place.y + place.height / 2};
    const auto* touched = HitBoxAt(button.GetScene().Root(), button.GetObject().ToWorld(middle));
    return !touched || touched->GetObject().IsBelow(button.GetObject());
}

void InputField::Submit() {
    if (!IsShown())
        return;
    // onFinish comes before onSubmit, so that whoever submits reads a number already put right.
    Finish();
    {
        const Delivering<InputField> marker(*this);
        onSubmit();
    }
    // Without a button to press, the field stays selected and the player can write on.
    if (!enterButton || !enterButton->IsClickable())
        return;
    SetSelected(false);  // the keys are free for the answer, or for what lies over it
    if (IsWithinReach(*enterButton))
        enterButton->OnClick();
}

void InputField::SetSelected(bool selected) {
    if (IsSelected() == selected || (selected && !IsShown()))
        return;
    // The other field finishes before this one takes the keys.
    if (auto* other = selection.Get(); other && other != this)
        other->SetSelected(false);
    // Changed before Finish, so handlers of onFinish find the field no longer selected. If one of
    // them alters the text, SetValue raises onFinish again; setting the same text ends the round.
    selection = selected ? this : nullptr;
    if (!selected)
        Finish();
    Mark(selected && startsAnew);
    GuardAll("OnSelect", GetObject(), [selected](Component& component) { component.OnSelect(selected); });
}

void InputField::Mark(bool marked) {
    isMarked_ = marked;
    ShowText();
}

// A field already selected returns early from SetSelected, so the mark of a double click or of
// select-all is taken off here.
void InputField::OnClick() {
    SetSelected(true);
    if (!startsAnew)
        Mark(false);
}

void InputField::OnDoubleClick() {
    Mark(!multiLine);
}

// ---- What is seen of it

// What stands in a field, on a ground of its own while the next key replaces it.
class FieldText : public Label {
public:
    // Set by InputField::ShowText; a field whose label is a plain Label works too, but shows no
    // ground.
    bool isMarked = false;
    void Paint(Painter& painter) const override;

private:
    Setting<Color> markColor{"markColor", {0.7f, 0.8f, 0.95f, 1}};
};
COMPONENT(FieldText);

void FieldText::Paint(Painter& painter) const {
    if (isMarked) {
        const Rect room = LocalRect();
        const Vector2 size = PrintedSize(), part = FractionOf(pivot);
        // The ground has the size of the printed text and sits where the pivot puts it: 80 wide in
        // a room of 200 with a fraction of 0.5, it starts 60 in. It is painted first, so the
        // letters lie on it.
        painter.FillRect(
            {room.x + (room.width - size.x) * part.x, room.y + (room.height - size.y) * (1 - part.y), size.x, size.y},
            markColor);
    }
    Label::Paint(painter);
}

static std::string JoinLines(const std::vector<TextLine>& lines, std::size_t from, std::size_t to) {
    std::string text;
    for (std::size_t i = from; i < to; ++i) {
        if (i > from)
            text += '\n';
        for (const TextRun& run : lines[i].runs)
            text += run.text;
    }
    return text;
}

// As many characters of its start or end as are no wider than that.
static std::string PartOfLine(const std::string& text, const Label& label, bool isEnd) {
    std::vector<std::size_t> starts;
    std::vector<float> widths;
    for (std::size_t at = 0; at < text.size();) {
        starts.push_back(at);
        widths.push_back(AdvanceOf(Utf8::Next(text, at), label.fontSize) + label.spacing->x);
    }
    // Each width includes a gap, though the last character needs none, hence one more gap of room.
    // With width 100, spacing 2 and letters of 15, 102 holds six times 17.
    float room = static_cast<float>(label.Width()) + label.spacing->x;
    std::size_t count = 0;
    while (count < widths.size() && (room -= widths[isEnd ? widths.size() - 1 - count : count]) >= 0)
        ++count;
    if (count == widths.size())
        return text;
    // With a count of 0 the end is empty; `starts` has no entry for that.
    return isEnd ? text.substr(count ? starts[starts.size() - count] : text.size()) : text.substr(0, starts[count]);
}

std::string InputField::Seen(const std::string& text) const {
    const bool takesAll =
        label->overflow == Label::Overflow::ResizeFreely || label->overflow == Label::Overflow::ResizeHeight;
    if (!TakesLetters() || takesAll || label->Width() <= 0)
        return text;
    const float line = static_cast<float>(label->fontSize) + label->spacing->y;
    // Again one gap fewer than lines: height 92, font size 20 and spacing 4 give 96 / 24 = 4
    // lines.
    const auto most = static_cast<std::size_t>((static_cast<float>(label->Height()) + label->spacing->y) / line);
    if (most <= 1)
        return PartOfLine(text, *label, IsSelected());
    const auto lines = LayOutText({.text = text,
                                   .fontSize = label->fontSize,
                                   .maxWidth = static_cast<float>(label->Width()),
                                   .spacing = label->spacing,
                                   .markup = false})
                           .lines;
    if (lines.size() <= most)
        return text;
    return IsSelected() ? JoinLines(lines, lines.size() - most, lines.size()) : JoinLines(lines, 0, most);
}

void InputField::OnLateFrame() {
    // The layout can change the label's room without a new text. ShowText notes the room it cut
    // for, so this cuts again only after a change.
    if (label && seenIn_ != Vector2{static_cast<float>(label->Width()), static_cast<float>(label->Height())})
        ShowText();
}

void InputField::ShowText() {
    if (!label)
        return;
    seenIn_ = {static_cast<float>(label->Width()), static_cast<float>(label->Height())};
    // A locked field is treated as empty here, though its value is kept. A selected empty field
    // shows its placeholder only with takesKeysAtOnce, and then the caret stands before it.
    const bool empty = value_->empty() || isLocked, isWritten = IsSelected() && !isLocked;
    const bool isHinting = empty && (takesKeysAtOnce || !isWritten);
    label->markup = false;  // what the player writes is never markup
    label->caret = !isWritten ? Label::Caret::None : isHinting ? Label::Caret::Before : Label::Caret::Behind;
    label->color = isHinting ? defaultTextColor : activeTextColor;
    if (auto* written = label->GetObject().Find<FieldText>())
        written->isMarked = isMarked_ && !empty;
    // Stars replace the password before Seen cuts it, so that their width is what gets measured.
    if (empty)
        label->text = isHinting ? defaultText.Get() : std::string();
    else
        label->text = Seen(password ? std::string(Utf8::Utf16Length(value_.Get()), '*') : value_.Get());
}

COMPONENT(InputField);
