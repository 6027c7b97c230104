#include "TowerFloorParts.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "field/managers/TowerManager.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BattleWaveTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/IconData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/MobData.h"
#include "masterdata/TowerData.h"
#include "masterdata/TowerFloorData.h"
#include "masterdata/TowerFloorRewardData.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Towers.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/formation/ParameterRegulationHelper.h"
#include "ui/features/character/UIConditionResistWindow.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UITowerFloorDetailCharacterCell);
COMPONENT(UITowerMobGrid);
COMPONENT(UITowerPlayerGrid);
COMPONENT(UITowerRewardGrid);

using namespace Norwend::Zoz;
using Norwend::Helper::ParameterRegulationHelper;

const TowerStructData* CurrentTower() {
    const auto towers = TowerManager::GetInstance();
    return towers && towers->Current ? &*towers->Current : nullptr;
}

std::vector<TowerEnemy> TowerEnemiesOf(const NorwendData::TowerFloorData& floor,
                                       const std::vector<float>& currentEnemyHp) {
    const auto* tower = CurrentTower();
    const bool isNext = tower && tower->TowerCode == floor.towerCode && tower->FloorCode == floor.floor;
    std::vector<TowerEnemy> enemies;
    for (std::size_t i = 0; i < floor.enemyCodes.size(); ++i)
        if (const auto mob = MobTableHelper::GetMobData(floor.enemyCodes[i]))
            enemies.push_back({mob, isNext && i < currentEnemyHp.size() ? currentEnemyHp[i] / 100 : 1});
    return enemies;
}

// ---- Somebody

void UITowerFloorDetailCharacterCell::SetUp(const TowerEnemy& enemy, bool displayHp, std::uint32_t level) {
    mob_ = enemy.mob;
    level_ = level;
    icon->ShowLevel = false;
    icon->SetupOnlyIcon(NorwendData::OrEmpty(mob_->Icon()));
    icon->SetArrowState(0);
    resistButton->SetActive(true);
    Show(mob_->name.Str(), mob_->attribute, displayHp, enemy.hp);
}
void UITowerFloorDetailCharacterCell::SetUp(const Shared<Norwend::Models::CharacterInventoryInfo>& character,
                                            bool displayHp, float hp, std::uint32_t battleCode) {
    mob_ = nullptr;
    icon->ShowLevel = true;
    icon->SetupWithLevel(*character->Data, static_cast<int>(character->Level));
    icon->SetArrowState(ParameterRegulationHelper::GetRegulationInfo(character.get(), battleCode).RestrictionState());
    resistButton->SetActive(false);
    Show(character->Name, static_cast<std::uint32_t>(character->Data->attribute), displayHp, hp);
}
void UITowerFloorDetailCharacterCell::Show(const std::string& name, std::uint32_t attribute, bool displayHp, float hp) {
    nameLabel->text = name;
    elementIcon->SetAttribute(static_cast<int>(attribute));
    hpPart->SetActive(displayHp);
    hpBar->SetValue(hp);
    fallenObject->SetActive(hp <= 0);
}
void UITowerFloorDetailCharacterCell::OnClickConditionResistInfo() {
    using Window = UIConditionResistWindow;
    if (mob_)
        WindowManager::CreateAndOpen<Window>([mob = mob_, level = level_](Window& w) { w.SetUp(mob, true, level); });
}

// ---- All who fight

void UITowerMobGrid::SetUp(const NorwendData::TowerFloorData& floor, const std::vector<float>& currentEnemyHp) {
    const auto towers = TowerManager::GetInstance();
    const auto* tower = CurrentTower();
    const auto battle = Tables().BattleTable.Find(floor.battleCode);
    std::vector<std::uint64_t> waves;
    if (battle)
        waves.assign(battle->waveGroups.begin(), battle->waveGroups.end());
    const bool isBeaten = tower && floor.floor < tower->FloorCode &&
                          floor.floor != towers->SelectedFloor();  // whom the player fights once more is well again
    const bool displayHp = OrEmpty(TowerTableHelper::GetTowerData(floor.towerCode)).saveEnemy;
    const auto draw = [&](UITowerFloorDetailCharacterCell& cell, TowerEnemy enemy) {
        if (isBeaten)
            enemy.hp = 0;
        cell.SetUp(enemy, displayHp,
                   OrEmpty(BattleWaveTableHelper::GetBattleWaveDataEnemy(waves, enemy.mob->code)).level);
    };
    cells_.Show(*grid, cellTemplate, TowerEnemiesOf(floor, currentEnemyHp), draw);
}

void UITowerPlayerGrid::SetUp(const PlayerPrefsFormationData& formation, std::uint32_t battleCode) {
    const auto towers = TowerManager::GetInstance();
    const auto* tower = CurrentTower();
    const bool displayHp = tower && OrEmpty(tower->TowerData).saveCharacter;
    std::vector<Shared<Norwend::Models::CharacterInventoryInfo>> team;
    for (const auto& slot : formation.Slots)
        if (const auto character = slot.InventoryInfo())
            team.push_back(character);
    cells_.Show(*grid, cellTemplate, team, [&](UITowerFloorDetailCharacterCell& cell, const auto& character) {
        const auto wounds = towers ? towers->GetTowerCharacterData(character->Serial) : nullptr;
        cell.SetUp(character, displayHp, wounds ? wounds->HunderedFloorHPRate() : 1, battleCode);
    });
}

// ---- Rewards

void UITowerRewardGrid::SetUp(std::uint32_t towerCode, std::uint32_t floor, bool isRetryReward) {
    std::vector<NorwendData::ItemCountData> rewards;
    if (const auto row = TowerTableHelper::GetFloorRewardData(towerCode, floor))
        for (const auto& item : isRetryReward ? row->retryRewardItems : row->rewardItems)
            if (ItemTableHelper::ExistItemData(item.code))
                rewards.push_back(item);
    UIUtility::SetActive(emptyLabel, rewards.empty());
    cells_.Show(*grid, cellTemplate, rewards, [](UIItemDataIcon& icon, const NorwendData::ItemCountData& item) {
        ItemDetails::ShowReward(icon, item.code, item.count);
    });
}
