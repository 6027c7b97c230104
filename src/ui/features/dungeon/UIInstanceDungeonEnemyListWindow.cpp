/*
 * Lists the boss battles of a dungeon, one cell for each valid battle code. The window looks up
 * the battle of a code and hands it to the cell, which shows the enemies and remembers the battle
 * for a later touch.
 */
#include "UIInstanceDungeonEnemyListWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/MobData.h"
#include "ui/features/character/BattleEnemies.h"
#include "ui/features/character/UICharacterCells.h"
#include "ui/features/formation/UIRegulationInfoWindow.h"

COMPONENT(UIInstanceDungeonEnemyListCell);
COMPONENT(UIInstanceDungeonEnemyListWindow);

using namespace Norwend::Zoz;

void UIInstanceDungeonEnemyListCell::SetUp(const NorwendData::BattleTableData& battle) {
    // A pointer to the row and no copy, so the row must stay loaded as long as the cell can be
    // touched.
    battleData = &battle;
    const auto leader = BattleEnemies::Show(battle, characterCells);
    // A battle may have no leader to show; the name is then blank, and a touch passes that blank
    // on as the title.
    enemyNameLabel->text = leader ? leader->name.Str() : "";
}
void UIInstanceDungeonEnemyListCell::OnClickBattleInfo() {
    if (battleData)
        UIRegulationInfoWindow::OpenRegulationInfoWindow(battleData, enemyNameLabel->text);
}

void UIInstanceDungeonEnemyListWindow::Setup(const NorwendData::InstanceDungeonData& dungeon) {
    cells_.Show(enemyListTable, enemyListCellTemplate, dungeon.ValidBossBattleCodeArray(),
                [](UIInstanceDungeonEnemyListCell& cell, std::uint32_t code) {
                    cell.SetUp(DatabaseAsset::GetInstance().GetBattleData(code));
                });
    enemyListScrollView->ResetPosition();
}
