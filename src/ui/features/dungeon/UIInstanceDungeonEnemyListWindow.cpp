#include "UIInstanceDungeonEnemyListWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/DatabaseAsset.h"
#include "ui/features/character/BattleEnemies.h"
#include "ui/features/character/UICharacterCells.h"
#include "ui/features/formation/UIRegulationInfoWindow.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIInstanceDungeonEnemyListCell);
COMPONENT(UIInstanceDungeonEnemyListWindow);

using namespace Norwend::Zoz;

void UIInstanceDungeonEnemyListCell::SetUp(const NorwendData::BattleTableData& battle) {
    battleData = &battle;
    const auto leader = BattleEnemies::Show(battle, characterCells);
    enemyNameLabel->text = leader ? leader->name.Str() : "";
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
