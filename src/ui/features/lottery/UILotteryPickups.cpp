/*
 * Shows what a lottery offer picks out, one page at a time, as an avatar. Show copies the offer's
 * pickups, works out how many page buttons are needed and selects page 0. UpdateEffectPos, called
 * from there and from the page buttons, marks the page and lets LoadAvatar find the character,
 * dress it and build it. pickups_ and selectedPageIndex_ carry the choice between these steps.
 */
#include "UILotteryPickups.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EQUIPPED_POSITION.h"
#include "masterdata/ItemData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_avatar_index.h"
#include "ui/features/character/CharacterFraming.h"
#include "ui/features/formation/UITeamFormationTab.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIUtility.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UILotteryPickups);

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;
using Norwend::Network::mission_protocol::enum_avatar_index;
using Pickup = NorwendData::LotteryCategoryData::LotteryPickupData;

// The order counts: CharacterOf compares with kPlayer as the highest value it knows.
enum PickupCategory { kNone, kPerson, kEquipment, kPlayer };

// ---- Pages

void UILotteryPickups::OnWake() {
    for (auto& button : pageButtonList)
        button.OnClickTabEvent = {this, &UILotteryPickups::UpdateEffectPos};
}

// The first entry without a category ends the list; one without an end fills all pages.
void UILotteryPickups::Show(Ptr<const NorwendData::LotteryCategoryData> offer) {
    pickups_ = OrEmpty(offer).lotteryPickupList;
    const int most = static_cast<int>(pageButtonList.size());
    const auto end = std::find_if(pickups_.begin(), pickups_.end(),
                                  [](const Pickup& pickup) { return pickup.pickupCategory == kNone; });
    const int count = end == pickups_.end() ? most : static_cast<int>(end - pickups_.begin());
    // One page stays even if the list ends at once; 7 entries with 5 buttons give 5. The inner max
    // keeps the upper bound from falling below 1, which std::clamp does not allow.
    currentPickupableCount_ = std::clamp(count, 1, std::max(most, 1));
    UIUtility::SetActive(pageControl, currentPickupableCount_ > 1);
    for (int i = 0; i < most; ++i)
        UIUtility::SetActive(pageButtonList[static_cast<std::size_t>(i)], i < currentPickupableCount_);
    UpdateEffectPos(0);
}
void UILotteryPickups::UpdateEffectPos(int index) {
    selectedPageIndex_ = index;
    for (auto& button : pageButtonList)
        button.SetUp(button.index == index);
    LoadAvatar();
}

// ---- Who stands there

static Ptr<const NorwendData::CharacterData> PlayersCharacter() {
    const auto self = Norwend::Models::TheField::Self();
    return self ? self->charaData() : nullptr;
}
static Ptr<const NorwendData::CharacterData> CharacterOf(const Pickup& pickup,
                                                         Ptr<const NorwendData::ItemData> equipment) {
    // A person without a code falls through to the last line and gets the player's own character,
    // as do kNone and kPlayer; equipment that is not found gives nobody.
    if (pickup.pickupCategory == kPerson && pickup.pickup)
        return CharacterTableHelper::GetCharacterDataByPersonCode(static_cast<std::uint32_t>(pickup.pickup));
    if (pickup.pickupCategory == kEquipment)
        return equipment ? CharacterTableHelper::GetBaseCharacterData(equipment->equipBaseCharacterCode) : nullptr;
    return pickup.pickupCategory <= kPlayer ? PlayersCharacter() : nullptr;
}

void UILotteryPickups::LoadAvatar() {
    const auto index = static_cast<std::size_t>(selectedPageIndex_);
    const Pickup pickup = index < pickups_.size() ? pickups_[index] : Pickup();
    const auto equipment = pickup.pickupCategory == kEquipment ? ItemTableHelper::GetEquipment(pickup.pickup) : nullptr;
    const auto character = CharacterOf(pickup, equipment);
    if (!character)
        return;
    UIAvatarModel model{.Index = 1, .CharacterCode = character->code, .Avatar = {}, .Weapons = {}};
    if (const auto owned = ItemInventoryModel::Get().GetCharacterFromBase(character->baseCharacterCode)) {
        model.Avatar = owned->Avatars;
        model.Weapons = owned->EquipmentIds;
    }
    // For a character the player does not own the list is still empty, so it is brought to full
    // size before slots are written by index.
    model.Avatar.resize(enum_avatar_index::end);
    // Emptied so that nothing the player has equipped there shows. Only picked equipment fills one
    // again: slot1 for the right hand, slot2 for any other position.
    model.Avatar[enum_avatar_index::slot1] = model.Avatar[enum_avatar_index::slot2] = 0;
    if (equipment)
        model.Avatar[equipment->equipPosition == NorwendData::EQUIPPED_POSITION::WEAPON_RIGHT
                         ? enum_avatar_index::slot1
                         : enum_avatar_index::slot2] = equipment->code;
    // Set before BuildAvatar, so it is in place whenever the loading ends.
    avatar->OnAvatarLoaded = {this, [this, character] { FrameCharacter(*avatar, *character, character->personData); }};
    avatar->BuildAvatar(model, {}, true);
}
void UILotteryPickups::UnloadAvatar() {
    // The page and the pickups stay, so LoadAvatar can build the same figure again.
    avatar->UnloadAvatar();
}
