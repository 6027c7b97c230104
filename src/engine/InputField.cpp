#include "InputField.h"

#include "ComponentType.h"
#include "DefaultLook.h"
#include "Label.h"
#include "SceneGuard.h"
#include "Utf8.h"

// Whether a character may follow the text before it.
static bool Accepts(InputField::Validation validation, std::string_view before, char32_t c) {
    const bool digit = c >= '0' && c <= '9';
    const bool small = c >= 'a' && c <= 'z', capital = c >= 'A' && c <= 'Z';
    switch (validation) {
        case InputField::Validation::None:
            return true;
        case InputField::Validation::Integer:
            return digit || (c == '-' && before.empty());
        case InputField::Validation::Float:
            return digit || (c == '-' && before.empty()) || (c == '.' && before.find('.') == before.npos);
        case InputField::Validation::Alphanumeric:
            return digit || small || capital;
        case InputField::Validation::Username:
            return digit || small;
        case InputField::Validation::Name:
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

std::string InputField::Accepted(std::string_view before, std::string_view text) const {
    std::string result(before);
    const std::string sound = Utf8::Repair(text);
    for (std::size_t at = 0; at < sound.size();) {
        const char32_t c = Utf8::Next(sound, at);
        if ((c >= ' ' || (c == '\n' && multiLine)) && Accepts(validation, result, c))
            Utf8::Append(result, c);
    }
    if (characterLimit > 0)
        result = Utf8::Utf16Prefix(result, static_cast<std::size_t>(characterLimit));
    return result;
}

void InputField::SetValue(std::string_view text, bool notify) {
    if (isWriting_ && current != this)
        return;
    std::string accepted = Accepted({}, text);
    if (accepted == value_.Get())
        return ShowText();  // the placeholder may be another one
    value_ = std::move(accepted);
    ShowText();
    if (!notify)
        return;
    const Delivering<InputField> marker(*this);
    onChange();
    if (!IsSelected())
        onFinish();
}

// ---- Writing

void InputField::Write(std::string_view text) {
    isMarked_ = false;
    isWriting_ = true;
    const Delivering<InputField> marker(*this);
    SetValue(text);
    ShowText();
}

void InputField::Insert(std::string_view text) {
    Write(Accepted(isMarked_ ? std::string() : value_.Get(), text));
}

void InputField::DeleteBack() {
    std::string text = isMarked_ ? std::string() : value_.Get();
    while (!text.empty() && (text.back() & 0xc0) == 0x80)
        text.pop_back();
    if (!text.empty())
        text.pop_back();
    Write(text);
}

void InputField::Finish() {
    isMarked_ = false;
    if (!std::exchange(isWriting_, false))
        return;
    const Delivering<InputField> marker(*this);
    onFinish();
}

void InputField::Submit() {
    if (!IsShown())
        return;
    Finish();
    const Delivering<InputField> marker(*this);
    onSubmit();
}

void InputField::SetSelected(bool selected) {
    if (IsSelected() == selected || (selected && !IsShown()))
        return;
    if (auto* other = selection.Get(); other && other != this)
        other->SetSelected(false);
    selection = selected ? this : nullptr;
    if (!selected)
        Finish();
    isMarked_ = selected && startsAnew;
    ShowText();
    GuardAll("OnSelect", GetObject(), [selected](Component& component) { component.OnSelect(selected); });
}

void InputField::ShowText() {
    if (!label)
        return;
    const bool empty = value_->empty();
    label->markup = false;  // what the player writes is never markup
    label->color = isMarked_ || (empty && !IsSelected()) ? defaultTextColor : activeTextColor;
    if (empty)
        label->text = IsSelected() ? std::string() : defaultText.Get();
    else
        label->text = password ? std::string(Utf8::Utf16Length(value_.Get()), '*') : value_.Get();
}

COMPONENT(InputField);
