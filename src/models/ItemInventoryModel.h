#pragma once
#include <map>
#include <optional>

#include "core/Instances.h"
#include "models/CharacterInventoryInfo.h"

namespace Norwend::Models {

// Everything that the player owns.
class ItemInventoryModel : public SingletonClass<ItemInventoryModel> {
public:
    static ItemInventoryModel& Get() { return GetInstance(); }

    std::map<std::uint32_t, Shared<CharacterInventoryInfo>> CharacterInventoryInfoDic;  // by serial
    Shared<CharacterInventoryInfo> GetCharacterFromBase(std::uint64_t baseCharacterCode) const;
    std::vector<Shared<CharacterInventoryInfo>> GetCharactersFromBase(std::uint64_t baseCharacterCode) const;
    std::int32_t GetPossessionCount(std::uint64_t itemCode) const;
    Shared<CharacterInventoryInfo> GetAvatar(std::optional<std::int32_t> species = {}) const;
};

}  // namespace Norwend::Models
