#include "UIInstanceDungeonEnemyListWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/lookups/Battles.h"
#include "ui/features/character/UICharacterCells.h"
#include "ui/features/formation/UIRegulationInfoWindow.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIInstanceDungeonEnemyListCell);
COMPONENT(UIInstanceDungeonEnemyListWindow);

using namespace Norwend::Zoz;

void UIInstanceDungeonEnemyListCell::SetUp(const NorwendData::BattleTableData& battle) {
    constexpr std::uint32_t kBoss = 1, kLeader = 3;
    battleData = &battle;
    enemyNameLabel->text = "";
    const auto enemies = battle.waveGroups.empty()
                             ? Rows<NorwendData::BattleWaveTableData>()
                             : BattleWaveTableHelper::GetBattleWaveDataEnemyList(battle.waveGroups[0]);
    for (std::size_t i = 0; i < characterCells.size(); ++i) {
        const auto mob = i < enemies.size() ? MobTableHelper::GetMobData(enemies[i]->code) : nullptr;
        characterCells[i].GetObject().SetActive(mob != nullptr);
        if (!mob)
            continue;
        const auto attribute = static_cast<std::uint32_t>(enemies[i]->attribute);
        const bool isLeader = attribute == kBoss || attribute == kLeader;
        characterCells[i].ClearBadge();
        characterCells[i].SetUpEnemy(*mob, isLeader);
        if (isLeader || enemyNameLabel->text->empty())
            enemyNameLabel->text = mob->name.Str();
    }
}
void UIInstanceDungeonEnemyListCell::OnClickBattleInfo() {
    if (battleData)
        UIRegulationInfoWindow::OpenRegulationInfoWindow(battleData, enemyNameLabel->text);
}

void UIInstanceDungeonEnemyListWindow::Setup(const NorwendData::InstanceDungeonData& dungeon) {
    UIUtility::DeleteObjects(cells_);
    for (const std::uint32_t code : dungeon.ValidBossBattleCodeArray()) {
        auto& cell = *UIUtility::Instantiate(enemyListTable, enemyListCellTemplate);
        cell.GetObject().SetActive(true);
        cell.SetUp(DatabaseAsset::GetInstance().GetBattleData(code));
        cells_.emplace_back(cell);
    }
    enemyListScrollView->ResetPosition();
}
