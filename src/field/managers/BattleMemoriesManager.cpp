/*
 * Keeps a team for each past battle under the battle's code and turns it back into a battle
 * formation when that battle is fought again.
 */
#include "BattleMemoriesManager.h"

#include "models/formation/BattleFormationModel.h"

namespace Norwend::Zoz {

Models::BattleFormation BattleMemoriesManager::GetFormationData(std::uint32_t memoriesCode) {
    if (const auto kept = SavedFormations::GetFormationData(memoriesCode); kept && kept->IsValid())
        return PlayerPrefsFormationToBattleFormation(*kept);
    // An invalid kept team ends up here too; without usual teams the result is a default
    // BattleFormation.
    const auto usual = Models::BattleFormationModel::Get().BattleFormationInfo;
    return usual ? *usual : Models::BattleFormation();
}
void BattleMemoriesManager::SaveFormationData(std::uint32_t memoriesCode,
                                              const Models::BattleFormationTeam& formationTeam) {
    SavedFormations::SaveFormationData({memoriesCode, "memories_" + std::to_string(memoriesCode), formationTeam});
}

}  // namespace Norwend::Zoz
