/*
 * Builds the avatar of the player's character whenever the window is shown and unloads it on
 * closing. UpdateAvatar gathers code, looks and person from the player in the field, fills open
 * hands from the owned character's equipment and hands the model to the avatar component, which is
 * framed once loaded.
 */
#include "UINorwendCharacter.h"

#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/CharacterFraming.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;
using Norwend::Models::CharacterInventoryInfo;
using Norwend::Models::ItemInventoryModel;

COMPONENT(UINorwendCharacter);

void UINorwendCharacter::UpdateAvatar() {
    const auto self = Norwend::Models::TheField::Self();
    const auto character = self ? self->charaData() : nullptr;
    if (!avatarComponent || !character)
        return;
    UIAvatarModel model{.Index = 1, .CharacterCode = character->code, .Avatar = self->CharacterAvatar()};
    model.PersonData = character->personData;
    // Without an owned character for this serial, the looks are used as they are.
    if (const auto owned = ItemInventoryModel::Get().GetCharacterFromSerial(self->DisplayCharacterSerial())) {
        constexpr std::size_t kRightHand = 6, kLeftHand = 7;  // of an avatar's codes
        UpdateAvatarEquipment(model, *owned, kRightHand, 0);
        UpdateAvatarEquipment(model, *owned, kLeftHand, 1);
    }
    // Set before BuildAvatar, so that the handler is in place whenever loading ends.
    avatarComponent->OnAvatarLoaded = {
        this, [this, character] { FrameCharacter(*avatarComponent, *character, character->personData); }};
    avatarComponent->BuildAvatar(model, {}, true);
}

void UINorwendCharacter::UpdateAvatarEquipment(UIAvatarModel& avatarModel, const CharacterInventoryInfo& inventoryInfo,
                                               std::size_t avatarSlot, std::size_t equipSlot) {
    // Only an empty slot is filled: if Avatar[6] is 0 and EquipmentIds[0] is 501, slot 6 becomes
    // 501, but a 77 already there stays. An index beyond either list changes nothing.
    if (avatarSlot < avatarModel.Avatar.size() && !avatarModel.Avatar[avatarSlot] &&
        equipSlot < inventoryInfo.EquipmentIds.size())
        avatarModel.Avatar[avatarSlot] = inventoryInfo.EquipmentIds[equipSlot];
}

void UINorwendCharacter::Close() {
    WindowBase::Close();
    if (avatarComponent)
        avatarComponent->UnloadAvatar();
}

void UINorwendCharacter::OnClickClose() {
    Close();
    WindowManager::ShowFieldMenu();
}
