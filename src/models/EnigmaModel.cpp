/*
 * The three lookups return NOT_BUILT as a pointer or a count. They read neither isNowEnigmaMode
 * nor CharacterHpList, and the serial and sort direction are unused.
 */
#include "EnigmaModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

Ptr<const BattleFormation> EnigmaModel::GetFormation() const {
    return NOT_BUILT("EnigmaModel::GetFormation");
}
Ptr<const NorwendData::EnigmaSeasonData> EnigmaModel::CurrentSeasonData() const {
    return NOT_BUILT("EnigmaModel::CurrentSeasonData");
}
std::int32_t EnigmaModel::GetRemainingUseCountForSort(std::uint64_t, bool) const {
    return NOT_BUILT("EnigmaModel::GetRemainingUseCountForSort");
}

}  // namespace Norwend::Models
