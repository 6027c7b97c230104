#include "ItemInventoryModel.h"

namespace Norwend::Models {

Shared<CharacterInventoryInfo> ItemInventoryModel::GetCharacterFromBase(std::uint64_t baseCharacterCode) const {
    for (const auto& [serial, character] : CharacterInventoryInfoDic)
        if (character->Data && character->Data->baseCharacterCode == baseCharacterCode)
            return character;
    return nullptr;
}

}  // namespace Norwend::Models
