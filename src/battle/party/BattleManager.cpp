#include "BattleManager.h"

#include "masterdata/GameSettingsHelper.h"
#include "masterdata/Records.h"

static Ptr<const NorwendData::BattleTableData> CurrentBattle() {
    const auto manager = BattleManager::GetInstance();
    return manager ? manager->TableData : nullptr;
}

bool BattleManager::IsNoNeedStaminaBattle() {
    return OrEmpty(CurrentBattle()).isNoNeedStamina;
}
std::uint32_t BattleManager::CostBattleStamina() {
    const auto battle = CurrentBattle();
    return battle ? battle->costStamina : Norwend::Zoz::GameSettingsHelper::DefaultBattleStaminaConsumption();
}

void BattleManager::OnClearGameCaches() {
    ObjectPoolControl.ClearPool();
    ObjectCache.ClearCache();
}
