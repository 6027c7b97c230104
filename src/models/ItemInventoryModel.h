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
    bool IsPossenssion(std::int32_t token, std::uint64_t flagIndex, std::int32_t flagBitCount) const;
    bool HasEnoughGold(std::uint64_t gold) const;
    bool HasEnoughItem(std::uint64_t itemCode, std::uint32_t count) const;
    std::uint32_t GetCurrentStyleCharacterSerial(std::uint64_t originalBaseCode) const;  // 0: none is chosen
    Shared<CharacterInventoryInfo> GetAvatar(std::optional<std::int32_t> species = {}) const;
};

}  // namespace Norwend::Models
