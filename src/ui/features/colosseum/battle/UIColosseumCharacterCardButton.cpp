/*
 * Sends the camera after a character when his icon is released. Initialize brings the camera, Set
 * the icon and the character; until both are there, a touch does nothing.
 */
#include "UIColosseumCharacterCardButton.h"

#include "battle/colosseum/ColosseumCameraControl.h"
#include "engine/ComponentType.h"
#include "ui/features/colosseum/battle/UIDragAndDrop.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UIColosseumCharacterCardButton);

void UIColosseumCharacterCardButton::Initialize(ColosseumCameraControl& camera) {
    // Only the first camera adds the handler; a later call just exchanges it.
    if (!std::exchange(camera_, camera))
        DragAndDrop->OnPressUpExecute.Add(this, &UIColosseumCharacterCardButton::OnPressUp);
}
void UIColosseumCharacterCardButton::Set(const NorwendData::INorwendItemData& characterData,
                                         SceneObject& characterObject) {
    myIcon->Setup(characterData);
    character_ = characterObject;
}
void UIColosseumCharacterCardButton::OnPressUp() {
    if (camera_ && character_)
        camera_->AutoTrackingTarget = character_;
}
