/*
 * Builds modal dialogs from prefabs and lays them on one shared overlay canvas. ShowModal raises
 * the canvas's count of dialogs, makes a new dialog below it, fills in the texts and stores the
 * callback. A click goes through OnClick, which reads the inputs, dismisses the dialog and then
 * calls back. Show and Hide have to stay paired, one of each per dialog, or the overlay stays up
 * or goes too early.
 */
#include "ZodoGenericDialogUI.h"

#include "engine/Assets.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Scene.h"

namespace QuorveZodo::UI::Impl {

template <class T>
static T& MakeFrom(const std::string& resource, SceneObject& parent) {
    const auto prefab = std::dynamic_pointer_cast<Prefab>(Assets::Load("QuorveZodo/UI/" + resource + ".prefab"));
    return Shared<Prefab>(prefab)->Make(parent).Get<T>();
}

// ---- The overlay

ZodoOverlayCanvas& ZodoOverlayCanvas::Instance() {
    if (!instance_) {
        auto* interface = currentScene->Find<InterfaceRoot>();
        // The result is dropped because OnWake of the new canvas sets instance_. It has to run
        // within Make, or the return below would find nothing.
        MakeFrom<ZodoOverlayCanvas>("ZodoOverlayCanvas", interface ? interface->GetObject() : currentScene->Root());
    }
    return *instance_;
}

ZodoOverlayCanvas& ZodoOverlayCanvas::Show() {
    ZodoOverlayCanvas& canvas = Instance();
    ++canvas.showCount_;
    canvas.GetObject().SetActive(true);
    return canvas;
}

void ZodoOverlayCanvas::Hide() {
    // With two dialogs open, the first Hide takes the count from 2 to 1 and the overlay stays; the
    // second reaches 0 and switches it off.
    if (instance_ && --instance_->showCount_ <= 0)
        instance_->GetObject().SetActive(false);
}

// ---- The dialog

ZodoGenericDialogUI& ZodoGenericDialogUI::ShowModal(const ZodoGenericDialogCallback& callback, const Texts& texts) {
    auto& dialog = MakeFrom<ZodoGenericDialogUI>("ZodoGenericDialogUI", ZodoOverlayCanvas::Show().GetObject());
    dialog.SetTexts(texts);
    dialog.callback_ = callback;
    return dialog;
}

void ZodoGenericDialogUI::OnWake() {
    yesButton->onClick.Add(this, [this] { OnClick(ButtonCode::Yes); });
    noButton->onClick.Add(this, [this] { OnClick(ButtonCode::No); });
    otherButton->onClick.Add(this, [this] { OnClick(ButtonCode::Other); });
}

void ZodoGenericDialogUI::SetTexts(const Texts& texts) {
    titleText->text = texts.title;
    messageText->text = texts.message;
    noticeText->text = texts.notice;
    const auto showInput = [](InputField& input, const char* placeholder) {
        input.GetObject().SetActive(placeholder != nullptr);
        input.defaultText = placeholder ? placeholder : "";
        input.SetValue("", false);
    };
    showInput(inputs[0], texts.input1);
    showInput(inputs[1], texts.input2);
    const auto showButton = [](Button& button, const char* caption) {
        button.GetObject().SetActive(caption != nullptr);
        button.GetObject().FindBelow<Label>(true)->text = caption ? caption : "";
    };
    showButton(*yesButton, texts.yes);
    showButton(*noButton, texts.no);
    showButton(*otherButton, texts.other);
    // Comes last, as it goes by which buttons the lines above have left active.
    ArrangeButtons();
}

// Side by side in the middle, however many there are.
void ZodoGenericDialogUI::ArrangeButtons() {
    constexpr float kDistance = 300;
    std::vector<SceneObject*> shown;
    for (Button* button : {otherButton.Get(), noButton.Get(), yesButton.Get()})
        if (button->GetObject().IsActive())
            shown.push_back(&button->GetObject());
    // Centres the row around 0: three buttons stand at -300, 0 and 300, two at -150 and 150, a
    // single one at 0.
    float x = -kDistance * static_cast<float>(shown.size() - 1) / 2;
    for (SceneObject* button : shown) {
        button->SetLocalPosition(Vector2{x, button->LocalPosition().y});
        x += kDistance;
    }
}

void ZodoGenericDialogUI::OnClick(ButtonCode code) {
    const bool isYes = code == ButtonCode::Yes;
    const std::string input1 = isYes ? inputs[0].Value() : "", input2 = isYes ? inputs[1].Value() : "";
    // The inputs are read before this and the callback runs after it: a lone dialog takes the
    // count to 0, and one that the callback opens takes it back to 1.
    Dismiss();
    CallOnce(callback_, code, input1, input2);  // which may open the next dialog
}

void ZodoGenericDialogUI::Dismiss() {
    DeleteThisObject();
    ZodoOverlayCanvas::Hide();
}

}  // namespace QuorveZodo::UI::Impl

COMPONENT(QuorveZodo::UI::Impl::ZodoOverlayCanvas);
COMPONENT(QuorveZodo::UI::Impl::ZodoGenericDialogUI);
