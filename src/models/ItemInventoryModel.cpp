#include "ItemInventoryModel.h"

#include "engine/NotBuilt.h"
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

std::vector<Shared<CharacterInventoryInfo>> ItemInventoryModel::GetCharactersFromBase(
    std::uint64_t baseCharacterCode) const {
    std::vector<Shared<CharacterInventoryInfo>> characters;
    for (const auto& [serial, character] : CharacterInventoryInfoDic)
        if (character->Data && character->Data->baseCharacterCode == baseCharacterCode)
            characters.push_back(character);
    return characters;
}

std::int32_t ItemInventoryModel::GetPossessionCount(std::uint64_t) const {
    return NOT_BUILT("ItemInventoryModel::GetPossessionCount");
}

bool ItemInventoryModel::IsPossenssion(std::int32_t, std::uint64_t, std::int32_t) const {
    return NOT_BUILT("ItemInventoryModel::IsPossenssion");
}
std::uint32_t ItemInventoryModel::GetGoldCount() const {
    return NOT_BUILT("ItemInventoryModel::GetGoldCount");
}
bool ItemInventoryModel::IsSellable(std::uint64_t) const {
    return NOT_BUILT("ItemInventoryModel::IsSellable");
}
bool ItemInventoryModel::HasEnoughGold(std::uint64_t) const {
    return NOT_BUILT("ItemInventoryModel::HasEnoughGold");
}
bool ItemInventoryModel::HasEnoughItem(std::uint64_t, std::uint32_t) const {
    return NOT_BUILT("ItemInventoryModel::HasEnoughItem");
}
std::uint32_t ItemInventoryModel::GetCurrentStyleCharacterSerial(std::uint64_t) const {
    return NOT_BUILT("ItemInventoryModel::GetCurrentStyleCharacterSerial");
}

}  // namespace Norwend::Models
