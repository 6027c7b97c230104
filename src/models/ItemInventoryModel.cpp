#include "ItemInventoryModel.h"

#include "masterdata/lookups/Characters.h"

namespace Norwend::Models {

Shared<CharacterInventoryInfo> ItemInventoryModel::GetCharacterFromBase(std::uint64_t baseCharacterCode) const {
    for (const auto& [serial, character] : CharacterInventoryInfoDic)
        if (character->Data && character->Data->baseCharacterCode == baseCharacterCode)
            return character;
    return nullptr;
}

Shared<CharacterInventoryInfo> ItemInventoryModel::GetAvatar(std::optional<std::int32_t> species) const {
    for (const auto& [serial, character] : CharacterInventoryInfoDic)
        if (Zoz::CharacterTableHelper::IsAvatar(character->Data) && (!species || character->Data->species == *species))
            return character;
    return nullptr;
}

}  // namespace Norwend::Models
