/*
 * Resolves a server's stack of anima to its character and answers questions about that character
 * from the tables and the player's inventory.
 */
#include "AnimaInventoryInfo.h"

#include "masterdata/lookups/Characters.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/stack_item_struct.h"

namespace Norwend::Models {

void AnimaInventoryInfo::Set(const Network::mission_protocol::stack_item_struct& anima, eType type) {
    AnimaCode = ItemCode = anima.itemcode;
    Count = anima.count;
    // Once the character is found, a later call refreshes only code and count; while it is null,
    // each call looks it up again.
    if (Character)
        return;
    Character = Zoz::CharacterTableHelper::GetCharacterDataByAnimaCode(AnimaCode);
    if (Character && type == eType::Anima)
        AnimaData = {Character, AnimaCode};
    if (Character && type == eType::Anima2)
        Anima2Data = {Character, AnimaCode};
}

bool AnimaInventoryInfo::IsMonster() const {
    return Zoz::CharacterTableHelper::IsMonster(Character);
}
bool AnimaInventoryInfo::HasCharacter() const {
    return Character && ItemInventoryModel::Get().HasCharacterByBaseCode(Character->baseCharacterCode);
}

}  // namespace Norwend::Models
