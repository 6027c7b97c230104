#include "CharacterFaceController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(CharacterFaceController);

void CharacterFaceController::Add(std::int32_t, float, std::uint64_t, std::uint64_t) {
    NOT_BUILT("CharacterFaceController::Add");
}
void CharacterFaceController::Remove(std::int32_t) {
    NOT_BUILT("CharacterFaceController::Remove");
}
void CharacterFaceController::RemoveAll() {
    NOT_BUILT("CharacterFaceController::RemoveAll");
}
void CharacterFaceController::Restart() {
    NOT_BUILT("CharacterFaceController::Restart");
}
void CharacterFaceController::SetTalkMouth(bool, std::optional<float>) {
    NOT_BUILT("CharacterFaceController::SetTalkMouth");
}
void CharacterFaceController::StartEyeAnimation() {
    NOT_BUILT("CharacterFaceController::StartEyeAnimation");
}
void CharacterFaceController::StopEyeAnimation() {
    NOT_BUILT("CharacterFaceController::StopEyeAnimation");
}
void CharacterFaceController::OnModelSwitch(Ref<MotionController> motionCtrl) {
    OnResetModel(motionCtrl);
}
void CharacterFaceController::OnResetModel(Ref<MotionController>) {
    NOT_BUILT("CharacterFaceController::OnResetModel");
}
void CharacterFaceController::SetSettingFromSceneObject(SceneObject&) {
    NOT_BUILT("CharacterFaceController::SetSettingFromSceneObject");
}
bool CharacterFaceController::IsValidReflectionParam() const {
    return false;
}
Ptr<const NorwendData::CharacterFacePatternData> CharacterFaceController::GetPatternData(std::int32_t, std::uint64_t,
                                                                                         std::uint64_t) {
    return NOT_BUILT("CharacterFaceController::GetPatternData");
}
