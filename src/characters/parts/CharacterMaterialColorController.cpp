#include "CharacterMaterialColorController.h"

#include "characters/parts/CharaMaterialControl.h"
#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(CharacterMaterialColorController);

void CharacterMaterialColorController::Add(std::int32_t, std::optional<float>) {
    NOT_BUILT("CharacterMaterialColorController::Add");
}
void CharacterMaterialColorController::Delete(std::int32_t) {
    NOT_BUILT("CharacterMaterialColorController::Delete");
}
void CharacterMaterialColorController::SetDefaultColor() {
    NOT_BUILT("CharacterMaterialColorController::SetDefaultColor");
}
void CharacterMaterialColorController::SetSilhouette() {
    NOT_BUILT("CharacterMaterialColorController::SetSilhouette");
}
void CharacterMaterialColorController::SetAlpha(float, float) {
    NOT_BUILT("CharacterMaterialColorController::SetAlpha");
}
void CharacterMaterialColorController::Restart() {
    NOT_BUILT("CharacterMaterialColorController::Restart");
}
void CharacterMaterialColorController::OnModelSwitch() {
    NOT_BUILT("CharacterMaterialColorController::OnModelSwitch");
}
void CharacterMaterialColorController::OnResetModel() {
    NOT_BUILT("CharacterMaterialColorController::OnResetModel");
}
Ref<CharaMaterialControl> CharacterMaterialColorController::Ctrl() {
    return GetObject().FindBelow<CharaMaterialControl>(true);
}
