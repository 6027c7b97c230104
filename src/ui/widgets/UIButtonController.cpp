/*
 * Sets a button's label, selected effect and state for its owner, passing over optional parts that
 * are not bound.
 */
#include "UIButtonController.h"

#include "StrTableAcquisition.h"
#include "UIUtility.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Widget.h"

COMPONENT(UIButtonController);

// It goes once it has given its text, which stays.
void UIButtonController::OnWake() {
    // Looked up on waking, while the component that supplies the fixed text can still be found;
    // SetupButtonLabel then leaves that text alone.
    const auto* fixed = buttonLabel ? buttonLabel->GetObject().Find<StrTableAcquisition>() : nullptr;
    isLabelFixed_ = fixed && fixed->IsEnabled();
}
void UIButtonController::SetupButtonLabel(const std::string& text) {
    if (buttonLabel && !isLabelFixed_)
        buttonLabel->text = text;
}
void UIButtonController::SetupButtonAsSelected(bool selected) {
    UIUtility::SetActive(buttonSelectedEffect, selected);
}
void UIButtonController::SetupButtonEnable(bool enable) {
    // The collider follows the state, so both are switched here together.
    button->SetState(enable ? Button::State::Normal : Button::State::Disabled, true);
    if (buttonCollider)
        buttonCollider->SetEnabled(enable);
}
