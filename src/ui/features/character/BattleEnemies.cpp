/*
 * Puts the enemies of a battle's first wave group into the cells by index and hides the cells left
 * over. A battle without wave groups yields no enemies, so every cell is hidden and the result is
 * null.
 */
#include "BattleEnemies.h"

#include "UICharacterCells.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BattleWaveTableData.h"
#include "masterdata/lookups/Battles.h"

using namespace Norwend::Zoz;

Ptr<const NorwendData::MobData> BattleEnemies::Show(const NorwendData::BattleTableData& battle,
                                                    const BoundList<UICharacterCellSmall>& cells) {
    constexpr std::uint32_t kBoss = 1, kLeader = 3;
    const auto enemies = battle.waveGroups.empty()
                             ? Rows<NorwendData::BattleWaveTableData>()
                             : BattleWaveTableHelper::GetBattleWaveDataEnemyList(battle.waveGroups[0]);
    Ptr<const NorwendData::MobData> first;
    for (std::size_t i = 0; i < cells.size(); ++i) {
        const auto mob = i < enemies.size() ? MobTableHelper::GetMobData(enemies[i]->code) : nullptr;
        cells[i].GetObject().SetActive(mob != nullptr);
        if (!mob)
            continue;
        const auto attribute = static_cast<std::uint32_t>(enemies[i]->attribute);
        const bool isLeader = attribute == kBoss || attribute == kLeader;
        cells[i].ClearBadge();
        cells[i].SetUpEnemy(*mob, isLeader);
        // A leader replaces an earlier choice, so the last leader among the cells wins: attributes
        // 0, 3, 1 return the third mob, and 0, 0 the first.
        if (isLeader || !first)
            first = mob;
    }
    return first;
}
