/*
 * Two yes-or-no questions about a character, one put by number and the other by master data row.
 */
#include "ArenaModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

bool ArenaModel::IsCharacterUsed(std::uint32_t) const {
    return NOT_BUILT("ArenaModel::IsCharacterUsed");
}
bool ArenaModel::IsBonusChara(Ptr<const NorwendData::CharacterData>) const {
    return NOT_BUILT("ArenaModel::IsBonusChara");
}

}  // namespace Norwend::Models
