#include "Label.h"

#include "ComponentType.h"
#include "NotBuilt.h"
#include "Time.h"

int Label::Width() const {
    return width_;
}

int Label::Height() const {
    return height_;
}

Vector2 Label::PrintedSize() const {
    return NOT_BUILT("Label::PrintedSize");
}

int Label::LineCount() const {
    return NOT_BUILT("Label::LineCount");
}

std::string Label::PlainText() const {
    return NOT_BUILT("Label::PlainText");
}

int Label::CharacterCount() const {
    return NOT_BUILT("Label::CharacterCount");
}

std::string Label::UrlAt(Vector2) const {
    return NOT_BUILT("Label::UrlAt");
}

void Label::MakeNativeSize() {
    NOT_BUILT("Label::MakeNativeSize");
}

void Label::Paint(Painter&) const {
    NOT_BUILT("Label::Paint");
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
