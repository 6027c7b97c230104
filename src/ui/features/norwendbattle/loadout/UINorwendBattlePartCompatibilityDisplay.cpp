/*
 * Shows by colour which roles and which of three weapon slots suit a part. OnWake makes one sprite
 * for each role type in the role table and keeps it in roleSprites; Setup then recolours these and
 * the slot sprites for the part it is given.
 */
#include "UINorwendBattlePartCompatibilityDisplay.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattlePartsSlotTransformData.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "masterdata/NorwendDataBasePartialKVB.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "ui/widgets/UIUtility.h"

using Slot = NorwendData::NorwendBattleNorwendPartsSlot;

COMPONENT(UINorwendBattlePartCompatibilityDisplay);

void UINorwendBattlePartCompatibilityDisplay::OnWake() {
    if (!Norwend::Zoz::DatabaseAsset::Initialized())
        return;
    for (const auto& role : Norwend::Zoz::AllRows(Norwend::Zoz::Tables().PartialDataKVB->NorwendBattleRoleTable)) {
        // If rows share a role type, the first one gives the icon and the later ones add no
        // sprite.
        if (roleSprites.contains(role->roleType))
            continue;
        auto& sprite = *UIUtility::Instantiate(roleGrid, roleSpriteTemplate);
        UIUtility::SetActive(sprite, true);
        UIUtility::SetSprite(sprite, role->roleIconName.Str(), true);
        roleSprites[role->roleType] = sprite;
    }
}

void UINorwendBattlePartCompatibilityDisplay::Setup(Ptr<const NorwendData::NorwendBattlePartsData> partsData) {
    for (const auto& [role, sprite] : roleSprites)
        sprite->color = partsData && Contains(partsData->roleList, role) ? compatibleRoleColor : incompatibleRoleColor;
    // Reads partsData unchecked, so the null check has to stay in front of the call below. A part
    // whose places name only Top_Weapon gets that sprite in the compatible colour and the other
    // two in the incompatible one.
    const auto fits = [&](Slot slot) {
        const auto& places = partsData->slotTransformDataList;
        return std::ranges::any_of(places, [slot](const auto& place) { return place.slotId == slot; });
    };
    for (const auto& [sprite, slot] :
         {std::pair(slotSpriteMain.Get(), Slot::Main_Weapon), std::pair(slotSpriteTop.Get(), Slot::Top_Weapon),
          std::pair(slotSpriteSub.Get(), Slot::Sub_Weapon)})
        if (sprite)
            sprite->color = partsData && fits(slot) ? compatibleSlotColor : incompatibleSlotColor;
}
