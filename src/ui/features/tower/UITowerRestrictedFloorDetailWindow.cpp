/*
 * Fills a window for one floor of a tower: its name and strategy text, its enemies, who keeps full
 * strength under the rules of its battle, and its rewards. SetUp draws all this and keeps the
 * floor, so that a later change of tab has just the reward grid to draw again. Which advantages
 * appear depends on the type of the tower that TowerManager holds as current, not on the floor
 * that is passed in.
 */
#include "UITowerRestrictedFloorDetailWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/managers/TowerManager.h"
#include "masterdata/LibraryTabData.h"
#include "masterdata/TextOf.h"
#include "masterdata/TowerFloorData.h"
#include "masterdata/TowerFloorRewardData.h"
#include "masterdata/lookups/Library.h"
#include "masterdata/lookups/Towers.h"
#include "models/formation/ParameterRegulationHelper.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UITowerRestrictedFloorDetailWindow);

using namespace Norwend::Zoz;
using Rules = Norwend::Helper::ParameterRegulationHelper;

void UITowerRestrictedFloorDetailWindow::SetUp(TowerFloor floor, const std::vector<float>& enemyHpRates,
                                               bool isCleared) {
    // Stored before the check, so that after a null floor OnChangeTab finds nothing to draw
    // either.
    floor_ = floor;
    if (!floor)
        return;
    floorNameLabel->text = FormatText(TextOf("DIC_TOWERMENU_FLOOR_NUMBER_FORMAT"), floor->floor);
    strategyLabel->text = floor->strategyInfo.Str();
    skillLevelLimitLabel->SetActive(Rules::IsSkillLimited(floor->battleCode));
    ShowAdvantages(floor->battleCode);
    mobGrid->SetUp(*floor, enemyHpRates);
    const auto rewards = TowerTableHelper::GetFloorRewardData(floor->towerCode, floor->floor);
    // A cleared floor opens on the second tab if it has rewards for repeating. Without them it
    // stays on the first, and the second tab is hidden.
    const bool canRepeat = rewards && !rewards->retryRewardItems.empty(), isRetry = isCleared && canRepeat;
    ShowTab(rewardTabs, isRetry);
    rewardTabs[1].GetObject().SetActive(canRepeat);
    rewardGrid->SetUp(floor->towerCode, floor->floor, isRetry);
}
void UITowerRestrictedFloorDetailWindow::OnChangeTab() {
    if (const auto tab = ChosenTab<int>(rewardTabs); tab && floor_)
        rewardGrid->SetUp(floor_->towerCode, floor_->floor, *tab == 1);
}

// Whom the rules don't weaken. Which kind they speak of, the kind of tower says.
void UITowerRestrictedFloorDetailWindow::ShowAdvantages(std::uint32_t battleCode) {
    constexpr std::uint32_t kBeasts = 2;
    const auto towers = TowerManager::GetInstance();
    const auto type = towers && towers->Current ? towers->Current->Type : TowerType::Other;
    // The loop below includes attributeNum itself: with the default of 7 it tests 0 to 7, one for
    // each of the eight icons.
    std::vector<std::uint32_t> attributes;
    if (type == TowerType::Elemental)
        for (std::uint32_t one = 0; one <= attributeNum; ++one)
            if (Rules::GetParameterRatioByAttribute(battleCode, one) >= Rules::DefaultRatio)
                attributes.push_back(one);
    auto species = LibraryTableHelper::GetSpeciesTabs(kBeasts);
    // Outside a Beast tower this removes every row, so that the species list at the end is drawn
    // empty.
    std::erase_if(species, [&](const auto& tab) {
        return type != TowerType::Beast ||
               Rules::GetParameterRatioBySpecies(battleCode, tab->species) < Rules::DefaultRatio;
    });
    advantageArea->SetActive(type == TowerType::Elemental || type == TowerType::Beast);
    // Icons fill up from the first. With three attributes, icons 0 to 2 are set and the others
    // hidden.
    for (std::size_t i = 0; i < attributeIcons.size(); ++i) {
        attributeIcons[i].GetObject().SetActive(i < attributes.size());
        if (i < attributes.size())
            attributeIcons[i].SetAttribute(static_cast<int>(attributes[i]));
    }
    speciesIcons.Show(*advantageArea, speciesIcon, species, [](UIIcon& icon, const auto& tab) { icon.Set(tab->icon); });
}
