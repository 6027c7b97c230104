/*
 * Declares stateless questions about what anima can be turned into, answered from the master
 * tables and the characters owned at that moment. Each question about characters comes in two
 * forms, one for loose codes and one for an inventory entry.
 */
#pragma once
#include "masterdata/ItemConvertData.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

// What becomes of anima. Enough of them become their character, unless the player owns it.
struct OwnedAnima {
    static std::uint32_t NeedConvertAnimaToCharacter(std::uint64_t animaCode,
                                                     std::uint32_t rarity);  // 0: they never do
    static std::uint32_t NeedConvertAnimaToCharacter(const AnimaInventoryInfo& anima);
    // Leaves the count aside: true means that collecting more can still lead to the character.
    static bool CanConvertingAnima(std::uint64_t animaCode, std::uint32_t rarity,
                                   Ptr<const NorwendData::CharacterData> character);
    static bool CanConvertingAnima(const AnimaInventoryInfo& anima);
    // Adds to CanConvertingAnima that count covers the need.
    static bool CanConvertAnimaToCharacter(std::uint64_t animaCode, std::uint32_t rarity,
                                           Ptr<const NorwendData::CharacterData> character, std::uint32_t count);
    static bool CanConvertAnimaToCharacter(const AnimaInventoryInfo& anima);
    static bool CanAnimaSynthesis(const AnimaInventoryInfo& anima,
                                  std::optional<NorwendData::ItemConvertData::eUIType> uiType,
                                  std::uint64_t destinationCode);
};

}  // namespace Norwend::Models
