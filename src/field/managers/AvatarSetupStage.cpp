/*
 * Puts the loaded avatars in their row, colors them by state, and moves camera, gaze and motions
 * as one is chosen. LoadAvatar only asks for a model; OnLoadEnd takes it in later and fills the
 * entry in AvatarList, so the other steps check for Model, Action or Attention before they use
 * them. The camera setup averages the models' positions and therefore has to come after loading.
 * FocusAvatar hides all but the chosen one, and UnfocusCharacter brings the row back. Taps reach
 * OnAvatarSelected through a ray, while long drags renew the gaze.
 */
#include <algorithm>

#include "AvatarSetupBlockManager.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/CharacterAttentionController.h"
#include "characters/looks/CharacterObjectRootController.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/LayerUtility.h"
#include "core/constants/CharacterMaterialColorID.h"
#include "core/input/InputControl.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/PutCharacterInCameraComponent.h"
#include "engine/CharacterController.h"
#include "engine/Physics.h"
#include "masterdata/CharacterData.h"
#include "masterdata/NewAccountSettingData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "sound/SoundManager.h"
#include "ui/features/avatar/UIAvatarSetup.h"
#include "ui/widgets/UIModelLoader.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/NorwendObjectData.h"

// How the avatars stand there, and how the camera looks at them.

namespace Norwend::Zoz {

using Color = Norwend::CharacterMaterialColorID;
// Adding and removing a gaze point use the same priority, so PlaySelectedMotion can withdraw what
// AttentionToCamera has set.
static constexpr std::uint32_t kAttentionPriority = 1;
static constexpr float kFaceMargin = 0.3f, kOverviewDistance = 5;

// ---- Models

void AvatarSetupBlockManager::LoadAvatar(const CharacterAvatar& avatar) {
    constexpr std::uint32_t kBaseObjectId = 0x80000010;
    // Made with the first avatar and kept for later loads, so OnLoadEnd is bound once.
    // fieldObjectRoot_ must be set by then.
    if (!loader_) {
        loader_ = fieldObjectRoot_->Require<UIModelLoader>();
        loader_->Initialize(kBaseObjectId, {this, &AvatarSetupBlockManager::OnLoadEnd});
    }
    UIModelLoader::Look look;
    look.avatar = avatar.Params.GetAvatarIndexArray();
    // An id of 0 means that the row has no such action, and nothing is requested for it.
    for (const std::uint32_t action : {avatar.Setting->idleActionId, avatar.Setting->selectedActionId})
        if (action)
            look.options.additionalActionIds.push_back(action);
    // The index comes back in OnLoadEnd as the key into AvatarList, so each key there must equal
    // its Setting->index.
    loader_->LoadAvatar(avatar.Setting->index, avatar.CharacterCode, avatar.Params.gender, look);
}

// Serves both the first load and a later reload of the same avatar, which differ in where the
// model is placed.
void AvatarSetupBlockManager::OnLoadEnd(std::uint32_t index, SceneObject* model, Component*) {
    const auto found = AvatarList.find(index);
    // The entry may have left the list while its model was loading, or the load may have brought
    // no model; the list then stays as it is.
    if (found == AvatarList.end() || !model)
        return;
    CharacterAvatar& avatar = *found->second;
    const auto& row = *avatar.Setting;
    if (const auto character = CharacterTableHelper::GetCharacterData(avatar.CharacterCode)) {
        auto& body = model->Require<CharacterController>();
        const auto& person = NorwendData::OrEmpty(character->personData);
        const float height = person.modelScale * person.height;
        // The center lies at half the height so that the body starts at the feet: a scale of 1 and
        // a height of 1.6 give a center at 0.8 and a span from 0 to 1.6.
        body.center = Vector3(0, height / 2, 0);
        body.height = height;
        body.radius = character->radiusPhysique * person.modelScale * 1.1f;
        model->Require<NorwendObjectData>().Name = character->name.Str();
    }
    characterRoot_->AddPlayerCharacter(*model);
    // OnScreenTapped casts its ray against this layer only; on another one the avatar could not be
    // tapped.
    model->layer = LayerUtility::Default.Layer();
    // On a reload the new model takes over the old one's place and turn instead of those in the
    // master data.
    if (const auto old = std::exchange(avatar.Model, *model)) {
        model->SetPosition(old->Position());
        model->SetRotation(old->Rotation());
        // Has to happen before the old model is destroyed, or the camera would be left with a
        // target that is gone.
        if (auto* camera = CameraUtil::GetCameraControl(); camera && camera->IsTargetObject(*old))
            camera->SetTargetObject(*model);
        old->Destroy();
    } else {
        model->SetPosition({row.posX, row.posY, row.posZ});
        model->SetLocalAngles({0, row.rotation, 0});
    }
    auto& data = model->Require<NorwendObjectData>();
    // These belong to the model, so a reload must fetch them again; the earlier ones went with the
    // old object.
    avatar.Action = data.ActionCtrl;
    avatar.Attention = model->Require<EventCharacterAttentionController>();
    avatar.Attention->OnResetModel(data.MotionCtrl);
    avatar.Attention->SetOverrideAnimation(true);
    avatar.ColorController = model->Require<CharacterMaterialColorController>();
    if (row.idleActionId && avatar.Action)
        avatar.Action->StartAction(row.idleActionId);
    SetAvatarMaterialColor(avatar);
}

// Each color is either added or deleted, so a repeated call follows changed flags. The modes use
// the first color in opposite ways: Makeover sets it on avatars that the player lacks, Initial on
// those already created. In Makeover an avatar that is neither owned nor unlocked gets both
// colors.
void AvatarSetupBlockManager::SetAvatarMaterialColor(const CharacterAvatar& avatar) const {
    if (!avatar.ColorController)
        return;
    const auto set = [&](std::int32_t color, bool isOn) {
        isOn ? avatar.ColorController->Add(color) : avatar.ColorController->Delete(color);
    };
    if (mode_ == SelectMode::Makeover) {
        set(Color::AvatarSetupCreatedCharacter, !avatar.IsCustomizableAvatar());
        set(Color::FieldFocusedCharacter, !avatar.IsUnlocked);
    } else {
        set(Color::AvatarSetupCreatedCharacter, avatar.IsCreated);
        set(Color::AvatarSetupCanNotSelectCharacter, avatar.IsCanNotSelect);
    }
}

// The parts are read from Params at the time of the call, so a new choice must be stored there
// first. The same holds for the face and the eyes below.
void AvatarSetupBlockManager::ReplaceAvatarHairModel(const CharacterAvatar& avatar) {
    if (avatar.Model)
        UIModelLoader::ReplaceAvatarHairModel(*avatar.Model, avatar.CharacterCode, avatar.Params.gender,
                                              avatar.Params.GetAvatarIndexArray());
}
void AvatarSetupBlockManager::ReplaceAvatarFaceModel(const CharacterAvatar& avatar) {
    if (avatar.Model)
        UIModelLoader::ReplaceAvatarFaceModel(*avatar.Model, avatar.CharacterCode, avatar.Params.gender,
                                              avatar.Params.GetAvatarIndexArray());
}
void AvatarSetupBlockManager::ReplaceAvatarEyeTexture(const CharacterAvatar& avatar) {
    if (avatar.Model)
        UIModelLoader::ReplaceAvatarFaceEyeTexture(*avatar.Model, avatar.CharacterCode, avatar.Params.gender,
                                                   avatar.Params.GetAvatarIndexArray());
}
// Recolors the hair that is there without replacing its model. A color code of 0 leaves it as it
// was.
void AvatarSetupBlockManager::ReflectHairColor(const CharacterAvatar& avatar) {
    const std::uint32_t color = AvatarItemTableHelper::GetColorCode(avatar.Params.hairColor);
    if (auto* model = avatar.Model ? avatar.Model->FindBelow<CharacterBaseModelSetting>(true) : nullptr; model && color)
        model->HairColorRefrect(color);
}

// ---- The camera

static FieldCameraControl* FieldCamera() {
    // Null if there is no camera component or if its control is not a field camera, so callers
    // test the result.
    const auto camera = CameraUtil::FindCameraComponent();
    return camera ? camera->GetCameraControl<FieldCameraControl>() : nullptr;
}

void AvatarSetupBlockManager::InitializeAvatarSetupBlockCamera() {
    Vector3 sum;
    float count = 0;
    // Only loaded models count. With none, the method leaves before centerObject_ is set, which
    // also avoids a division by zero.
    for (const auto& [index, avatar] : AvatarList)
        if (avatar->Model) {
            sum += avatar->Model->Position();
            ++count;
        }
    const auto root = CameraUtil::FindCameraRoot();
    if (!root || !count)
        return;
    centerObject_ = root->GetObject().AddChild("CameraTarget");
    // Models at x = -1, 0 and 4, all with z = 0, put the target at x = 1, z = 0.7.
    centerObject_->SetPosition(sum * (1 / count) + Vector3(0, 0, 0.7f));
    // The first avatar's turn stands for the whole row. The list cannot be empty here, since count
    // is above zero.
    centerObject_->SetRotation(AvatarList.begin()->second->Model ? AvatarList.begin()->second->Model->Rotation()
                                                                 : Quaternion());
    CameraUtil::SetTargetObject(*centerObject_);
    if (auto* camera = FieldCamera())
        camera->InitializeCameraPositionToFace();
    AttentionToCamera();
}

void AvatarSetupBlockManager::AttentionToCamera() {
    const auto camera = CameraUtil::FindMainCameraObject();
    if (!camera)
        return;
    // Hidden avatars are passed over, and so is one that shows its motion, as PlaySelectedMotion
    // has withdrawn its gaze point on purpose.
    for (const auto& [index, avatar] : AvatarList)
        if (avatar->Model && avatar->Model->IsActiveInHierarchy() && !avatar->IsMotioning && avatar->Attention) {
            // The point is a position, not the camera itself, so it grows stale as the camera
            // moves. The old one goes before the new one is added.
            avatar->Attention->RemoveEventPosition(kAttentionPriority);
            avatar->Attention->AddEventPosition(camera->Position(), kAttentionPriority);
        }
}

void AvatarSetupBlockManager::KeepAttentionToCamera(float seconds) {
    // Starts at 0, so the first call acts at once. With 0.25 seconds a frame the next turn is four
    // calls later; time beyond the second is dropped, not carried over.
    untilAttention_ -= seconds;
    if (untilAttention_ > 0)
        return;
    untilAttention_ = 1;
    AttentionToCamera();
}

void AvatarSetupBlockManager::FocusFace() {
    auto* control = FieldCamera();
    const auto* camera = Camera::Main();
    const auto& avatar = CurrentFocusedCharacter;
    if (!control || !camera || !avatar || !avatar->Model)
        return;
    const auto data = CharacterTableHelper::GetCharacterData(avatar->CharacterCode);
    const auto& character = NorwendData::OrEmpty(data);
    control->SetTargetObject(*avatar->Model);
    constexpr float kAboveForms = 0.6f;  // upright they lie below the face, and all of the hair is seen above them
    // A shortest distance of 1.2 becomes 1.5, or 2.1 on an upright display.
    control->MoveCameraToTargetFace(
        PutCharacterInCameraComponent::GetShortestCameraDistance(*camera, character.radiusPhysique,
                                                                 NorwendData::OrEmpty(character.personData).height) +
        kFaceMargin + (Display::IsUpright() ? kAboveForms : 0));
}

// The previous one gets its override back first, while CurrentFocusedCharacter still points to it.
void AvatarSetupBlockManager::FocusAvatar(CharacterAvatar& target) {
    if (CurrentFocusedCharacter && CurrentFocusedCharacter->Attention)
        CurrentFocusedCharacter->Attention->SetOverrideAnimation(true);
    SoundManager::OneShotSE(::Sound::SEID::Selected);
    for (const auto& [index, avatar] : AvatarList) {
        if (!avatar->Model)
            continue;
        const bool isTarget = avatar.get() == &target;
        if (!isTarget) {
            // Stopping the routine below keeps it from reaching its own reset, so the flag is
            // cleared here; otherwise this avatar would no longer look at the camera.
            avatar->IsMotioning = false;
            if (avatar->Action && avatar->Setting->idleActionId)
                avatar->Action->StartAction(avatar->Setting->idleActionId);
        }
        avatar->Model->SetActive(isTarget);
    }
    // FocusFace reads this member, so it must be set before the call.
    CurrentFocusedCharacter = target;
    FocusFace();
    // Only one selected motion may run, or an older routine could still change actions and flags.
    selectedMotion_.Stop();
    if (target.Attention)
        target.Attention->SetOverrideAnimation(false);
    if (loader_)
        selectedMotion_ = loader_->Start(PlaySelectedMotion(target));
    if (const auto window = WindowManager::GetWindow<UIAvatarSetup>())
        window->Initialize(target);
}

// Plays the action once, then returns to idle. Action is checked again after each wait because
// OnLoadEnd may have exchanged it meanwhile.
Routine AvatarSetupBlockManager::PlaySelectedMotion(Ref<CharacterAvatar> target) {
    const std::uint32_t action = target->Setting->selectedActionId;
    if (!target->Action || !action)
        co_return;
    if (target->Attention)
        target->Attention->RemoveEventPosition(kAttentionPriority);
    target->IsMotioning = true;
    target->Action->StartAction(action);
    while (target->Action && target->Action->IsNowPlayingAction(action))
        co_await NextFrame();
    if (target->Action)
        target->Action->StartAction(target->Setting->idleActionId);
    // The gaze stays off for one more frame after idle has been started.
    co_await NextFrame();
    target->IsMotioning = false;
}

void AvatarSetupBlockManager::UnfocusCharacter() {
    if (const auto focused = std::exchange(CurrentFocusedCharacter, nullptr); focused && focused->Attention)
        focused->Attention->SetOverrideAnimation(true);
    for (const auto& [index, avatar] : AvatarList)
        if (avatar->Model)
            avatar->Model->SetActive(true);
    // centerObject_ is null if no model was loaded when the camera was set up; the camera then
    // stays where it is.
    if (auto* camera = FieldCamera(); camera && centerObject_) {
        camera->SetTargetObject(*centerObject_);
        camera->MoveCameraToTargetFace(kOverviewDistance);
    }
}

// ---- One after the other

Shared<AvatarSetupBlockManager::CharacterAvatar> AvatarSetupBlockManager::BesideOf(std::uint32_t index,
                                                                                   bool isNext) const {
    // Goes round at both ends: with keys 1, 3 and 5, after 5 comes 1 and before 1 comes 5. The
    // index itself may be absent, but the list must not be empty.
    if (isNext) {
        const auto next = AvatarList.upper_bound(index);
        return (next == AvatarList.end() ? AvatarList.begin() : next)->second;
    }
    const auto here = AvatarList.lower_bound(index);
    return (here == AvatarList.begin() ? std::prev(AvatarList.end()) : std::prev(here))->second;
}
void AvatarSetupBlockManager::SetFocusBeside(std::uint32_t currentIndex, bool isNext) {
    if (AvatarList.empty())
        return;
    auto avatar = BesideOf(currentIndex, isNext);
    // Takes at most one round. With keys 1, 3 and 5 and only 3 selectable, a step from 3 tries 5
    // and 1, meets 3 again and changes nothing.
    for (std::size_t i = 0; i < AvatarList.size(); ++i, avatar = BesideOf(avatar->Setting->index, isNext))
        if (GetAvatarSelectionResult(*avatar) == AvatarSelectionResult::Success) {
            if (avatar->Setting->index != currentIndex)
                FocusAvatar(*avatar);
            return;
        }
}

// ---- Fingers

void AvatarSetupBlockManager::FollowInput() {
    // The instance has to exist before it is fetched on the next line.
    InputControl::makeInstance();
    const auto input = InputControl::GetInstance();
    Follow(input->ScreenTapped, &AvatarSetupBlockManager::OnScreenTapped);
    Follow(input->ScreenDragged, &AvatarSetupBlockManager::OnDragged);
    Follow(input->ScreenDraggedMouseRightButton, &AvatarSetupBlockManager::OnDragged);
}
void AvatarSetupBlockManager::OnScreenTapped(SceneObject* ui, Vector2 positionOnScreen) {
    constexpr float kLength = 25;
    // A tap on the UI gets no camera and ends here, so it never selects an avatar behind a window.
    const auto* camera = ui ? nullptr : Camera::Main();
    if (!camera)
        return;
    if (const auto hit =
            Physics::Raycast(camera->ScreenPointToRay(positionOnScreen), kLength, LayerUtility::Default.Mask()))
        OnAvatarSelected(hit->GetObject());
}
void AvatarSetupBlockManager::OnDragged(SceneObject*, SceneObject*, Vector2 delta) {
    constexpr float kThreshold = 4000;  // squared pixels
    // Drags add up as vectors, so moving back cancels moving forth. Steps of 40 and 30 pixels the
    // same way give 1600, then 4900, and the second one renews the gaze.
    dragAmount_ += delta;
    if (dragAmount_.x * dragAmount_.x + dragAmount_.y * dragAmount_.y < kThreshold)
        return;
    dragAmount_ = {};
    AttentionToCamera();
}

}  // namespace Norwend::Zoz
