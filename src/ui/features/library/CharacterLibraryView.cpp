#include "CharacterLibraryView.h"

#include "UICharacterLibraryDetailWindow.h"
#include "characters/actions/LibraryDetailRandomMotionChanger.h"
#include "characters/looks/CharacterModelData.h"
#include "core/ScreenUtility.h"
#include "core/Utility.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/CharacterData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/GENDER.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/StyleFixTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Voices.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_avatar_index.h"
#include "ui/features/character/CharacterFraming.h"
#include "ui/features/character/EquipmentSlotsController.h"
#include "ui/features/character/UIPlayVoiceWindow.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/NorwendObjectData.h"

COMPONENT(CharacterLibraryView);

using namespace Norwend::Zoz;
using Norwend::Utility;
using Norwend::Models::InventoryRequests;
using Norwend::Models::ItemInventoryModel;
using Norwend::Network::mission_protocol::enum_avatar_index;

void CharacterLibraryView::OnShown() {
    UpdateViewport();
    UIUtility::SetToggleValue(motionToggle, Utility::GetLibraryPlayMotionState(), false);
    if (NetworkManager::ExistReceiver())
        Follow(NetworkManager::GetInstance()->GetReceiver().A2C_response_update_avatar,
               &CharacterLibraryView::OnAvatarAnswer);
}
void CharacterLibraryView::OnAvatarAnswer(std::uint32_t result) {
    if (result)
        ShowAccessoryToggle();  // as he still is
}
void CharacterLibraryView::OnHidden() {
    if (avatarLoader)  // or all ends
        SwitchPreviewMode(false);
}

// ---- Who stands there

void CharacterLibraryView::Begin(Person person, float radius) {
    person_ = person;
    radius_ = radius;
    if (equipmentSlotsController)
        equipmentSlotsController->Leave();
    UIUtility::SetActive(motionToggle, true);
    UIUtility::SetActive(avatarLoader, person != nullptr);
    UIUtility::EnableButton(previewButton, person != nullptr);
    avatarLoader->OnAvatarLoaded = {this, &CharacterLibraryView::OnAvatarLoaded};
}

// Who gets his gender from the player can't be shown before.
void CharacterLibraryView::ShowCharacter(const Shared<Character>& character, bool resetCam) {
    character_ = character;
    const auto& data = OrEmpty(character ? character->Data : nullptr);
    ShowVoice(data.personData);
    ShowAccessoryToggle();
    const bool hasLooks = data.code && (data.gender != NorwendData::GENDER::UNDECIDED || character->Serial);
    if (!hasLooks)
        return Begin(nullptr, 0);
    const std::uint64_t costume = character->CostumeCode();
    const auto dressed = costume ? PersonTableHelper::GetPersonDataByCostumeCode(costume) : nullptr;
    Begin(dressed ? dressed : data.personData, data.radiusPhysique);
    const auto library = CharacterLibraryManager::GetInstance();
    const HiddenWeapons hidden(character->Avatars, character->EquipmentIds);
    const UIAvatarModel model{.Index = 1,
                              .CharacterCode = data.code,
                              .Avatar = character->Avatars,
                              .Weapons = character->EquipmentIds,
                              .PersonData = person_,
                              .IsSilhouette = !(library && library->IsOpenedRarity(data))};
    avatarLoader->BuildLibraryAvatar(model, &GetObject().Get<UICharacterLibraryDetailWindow>(),
                                     {costume, hidden.left, hidden.right}, resetCam);
}

void CharacterLibraryView::ShowBoss(const Character& boss) {
    const auto& data = OrEmpty(boss.Data);
    character_ = nullptr;
    ShowVoice(data.personData);
    ShowAccessoryToggle();
    Begin(data.personData, data.radiusPhysique);
    avatarLoader->BuildLibraryBossCharacter({.Index = 1, .CharacterCode = data.code, .PersonData = data.personData},
                                            &GetObject().Get<UICharacterLibraryDetailWindow>());
}

void CharacterLibraryView::ShowNpc(const NorwendData::FieldNpcData& npc) {
    character_ = nullptr;
    ShowVoice(npc.personData);
    ShowAccessoryToggle();
    Begin(npc.personData, npc.bodyRadius);
    UIUtility::SetActive(motionToggle, false);
    avatarLoader->BuildNpcCharacter({.Index = 1, .CharacterCode = npc.code, .PersonData = npc.personData});
}

void CharacterLibraryView::OnAvatarLoaded() {
    Place();
    PlayMotions();
    const auto& built = avatarLoader->BuildedAvatarModel;
    auto* object = built && built->Model ? built->Model->FindAbove<NorwendObjectData>() : nullptr;
    if (equipmentSlotsController && object && character_)
        equipmentSlotsController->Initialize(character_, *object);
}

// The layout has no room beside him.
static bool IsNarrow() {
    constexpr float kNarrow = 1.1f;  // width by height
    return ScreenUtility::ScreenAspect() < kNarrow;
}
void CharacterLibraryView::UpdateViewport() {
    const Rect& rect = isPreviewMode_ ? previewCharacterViewportRect
                       : IsNarrow()   ? narrowCharacterViewportRect
                                      : defaultCharacterViewportRect;
    if (avatarLoader->cameraViewportRect == rect)
        return;
    avatarLoader->UpdateViewportRect(rect);
    Place();
}
void CharacterLibraryView::Place() {
    if (!person_)
        return;
    avatarLoader->SetFovToDefault();
    FrameCharacter(*avatarLoader, *person_, radius_, person_, isPreviewMode_ ? 0 : person_->modelViewSide);
    if (!avatarLoader->View)
        return;
    const bool isBig = isPreviewMode_ && !IsNarrow();
    const float room = isBig ? 1.15f : 1.3f;  // over his head: he jumps and raises his sword
    SceneObject& root = *avatarLoader->View->ModelRoot;
    root.SetLocalPosition(root.LocalPosition() + Vector3{0, 0, root.LocalPosition().z * (room - 1)});
}

// ---- How the player looks at it

void CharacterLibraryView::SwitchPreviewMode(bool isPreview) {
    if (std::exchange(isPreviewMode_, isPreview) == isPreview)
        return;
    UpdateViewport();
    UIUtility::SetActive(FrontUIRoot, !isPreview);
    if (isPreview)
        preview_.Want({WindowIndex::FieldMenu, WindowIndex::ChatWindow});
    else
        preview_.End();
}

void CharacterLibraryView::OnClickMotion() {
    if (motionToggle->IsOn() == Utility::GetLibraryPlayMotionState())
        return;
    Utility::SetLibraryPlayMotionState(motionToggle->IsOn());
    PlayMotions();
}
void CharacterLibraryView::PlayMotions() {
    const auto& built = avatarLoader->BuildedAvatarModel;
    auto* motions = built && built->Model ? built->Model->FindBelow<LibraryDetailRandomMotionChanger>(true) : nullptr;
    if (motions)
        motions->SwitchRandomMotionRoutine(Utility::GetLibraryPlayMotionState());
}

// ---- What belongs to the player's own character

void CharacterLibraryView::ShowAccessoryToggle() {
    const auto& data = OrEmpty(character_ ? character_->Data : nullptr);
    const auto style =
        character_ ? StyleFixTableHelper::GetStyleFixData(data.personCode, character_->ModelCode()) : nullptr;
    const bool isOwned = character_ && ItemInventoryModel::Get().IsOwnedCharacter(character_->Serial);
    UIUtility::SetActive(commonAccessoryToggle, isOwned && style && style->accessoryModelID);
    if (character_)
        UIUtility::SetToggleValue(commonAccessoryToggle, !character_->IsInvisibleAccessoryModel(), false);
}

// He keeps all else that he wears: the outfit that is looked at here isn't his.
void CharacterLibraryView::OnClickCommonAccessory() {
    const auto owned = character_ ? ItemInventoryModel::Get().GetCharacterFromSerial(character_->Serial) : nullptr;
    const bool isHidden = !commonAccessoryToggle->IsOn();
    if (owned && owned->IsInvisibleAccessoryModel() != isHidden)
        Start(TellIfRefused(
            InventoryRequests::RequestHideAvatarPart(*owned, enum_avatar_index::option_invisible, isHidden)));
}

// ---- The voice

void CharacterLibraryView::ShowVoice(Person person) {
    const auto& speaker = OrEmpty(person);
    const std::string actor = speaker.cvName.Str();
    voiceOf_ = speaker.code;
    const bool hasVoice = PlayVoiceTableHelper::HasPlayVoiceData(voiceOf_);
    cvLabel->text = !actor.empty() ? FormatText(TextOf("DIC_CMN_CV_FORMAT"), actor)
                    : hasVoice     ? TextOf("DIC_LIBRARY_CHARACTER_MENU_VOICE_LISTEN")
                                   : TextOf("DIC_LIBRARY_CHARACTER_MENU_VOICE_NONE");
    UIUtility::EnableButton(voiceButton, hasVoice);
}
void CharacterLibraryView::OnClickTestVoice() {
    if (voiceOf_)
        WindowManager::CreateAndOpen<UIPlayVoiceWindow>(
            [person = voiceOf_](UIPlayVoiceWindow& window) { window.Setup(person); });
}
