/*
 * Decides whether anima can be turned into their character and whether they can go into an item
 * conversion. The overloads that take an AnimaInventoryInfo unpack it for the ones that take
 * codes, and the checks build on each other: the amount needed, then whether conversion is open at
 * all, then whether enough are held. Ownership is asked of ItemInventoryModel on every call, so
 * nothing is stored here.
 */
#include "OwnedAnima.h"

#include "masterdata/CharacterData.h"
#include "masterdata/LotteryAnimaConvRateData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/ItemConversions.h"
#include "masterdata/lookups/Shops.h"
#include "models/anima/AnimaInventoryInfo.h"

namespace Norwend::Models {

using Zoz::CharacterTableHelper;
using Zoz::DataUtility;
using Zoz::OrEmpty;

// Returns 0 for a missing base or a monster, which the callers read as "can't be converted", not
// as "free".
static std::uint32_t NeededAnima(Ptr<const NorwendData::CharacterData> base, std::uint32_t rarity) {
    if (!base || CharacterTableHelper::IsMonster(base))
        return 0;
    return OrEmpty(Zoz::LotteryAnimaConvRateTableHelper::GetLotteryAnimaConvRateData(rarity)).animaToCharacterCount;
}
std::uint32_t OwnedAnima::NeedConvertAnimaToCharacter(std::uint64_t animaCode, std::uint32_t rarity) {
    return NeededAnima(CharacterTableHelper::GetCharacterDataByAnimaCode(animaCode), rarity);
}
std::uint32_t OwnedAnima::NeedConvertAnimaToCharacter(const AnimaInventoryInfo& anima) {
    // The rarity comes from the base character's row here, not from the anima. A base that isn't
    // found is caught by the guard in NeededAnima.
    const auto base = CharacterTableHelper::GetBaseCharacterData(OrEmpty(anima.Character).baseCharacterCode);
    return NeededAnima(base, static_cast<std::uint32_t>(OrEmpty(base).rarity));
}

bool OwnedAnima::CanConvertingAnima(std::uint64_t animaCode, std::uint32_t rarity,
                                    Ptr<const NorwendData::CharacterData> character) {
    // A need of 0 ends the check at once. The anima code without its token serves as the base
    // character code for the ownership test.
    return NeedConvertAnimaToCharacter(animaCode, rarity) && OrEmpty(character).canAnimaToChara &&
           !ItemInventoryModel::Get().HasCharacterByBaseCode(DataUtility::CutToken(animaCode));
}
bool OwnedAnima::CanConvertingAnima(const AnimaInventoryInfo& anima) {
    return CanConvertingAnima(anima.AnimaCode, static_cast<std::uint32_t>(anima.Rarity()), anima.Character);
}
bool OwnedAnima::CanConvertAnimaToCharacter(std::uint64_t animaCode, std::uint32_t rarity,
                                            Ptr<const NorwendData::CharacterData> character, std::uint32_t count) {
    // CanConvertingAnima has to come along: with a need of 0, the count test alone would pass for
    // a count of 0.
    return CanConvertingAnima(animaCode, rarity, character) && count >= NeedConvertAnimaToCharacter(animaCode, rarity);
}
bool OwnedAnima::CanConvertAnimaToCharacter(const AnimaInventoryInfo& anima) {
    return anima.AnimaData && CanConvertAnimaToCharacter(anima.AnimaCode, static_cast<std::uint32_t>(anima.Rarity()),
                                                         anima.Character, anima.Count);
}

bool OwnedAnima::CanAnimaSynthesis(const AnimaInventoryInfo& anima,
                                   std::optional<NorwendData::ItemConvertData::eUIType> uiType,
                                   std::uint64_t destinationCode) {
    // An empty uiType compares unequal to Convert, so it goes with AnimaCode.
    const bool isSecondKind = uiType == NorwendData::ItemConvertData::eUIType::Convert;
    return Zoz::ItemConvertTableHelper::CanConvertItem(uiType, isSecondKind ? anima.Anima2Code() : anima.AnimaCode,
                                                       destinationCode, anima.Count);
}

}  // namespace Norwend::Models
