/*
 * Builds a page for each team to look at and hands the pages to the page controller. The window's
 * Setup replaces all earlier cells, and each cell looks up its team's formation to fill its name,
 * level, picture and description. The members themselves are drawn by the team list inside the
 * cell.
 */
#include "UITeamFormationViewWindow.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/TextOf.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "ui/features/formation/UITeamFormationList.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UITeamFormationViewCell);
COMPONENT(UITeamFormationViewWindow);

using namespace Norwend::Zoz;
using Norwend::Models::BattleFormationModel;

void UITeamFormationViewCell::Setup(Team team, const HpData& hpData, std::uint32_t bp, TeamEditMode mode) {
    const auto& formation = DatabaseAsset::GetInstance().GetBattleFormationData(team.FormationCode);
    // An empty list is passed as null, the options' own way of saying that no wounds are carried
    // over.
    teamFormationList->SetUp(team, {.mode = mode, .hpData = hpData.empty() ? nullptr : &hpData});
    formationNameLabel->text = BattleFormationModel::GetBattleFormationDataName(formation);
    formationLevelLabel->text = BattleFormationModel::GetBattleFormationDataLevel(formation);
    UIUtility::SetLabelText(desctriptionLabel, formation.description.Str());
    teamPowerLabel->text = AmountText(bp ? bp : BattlePowerUtility::GetPartyBattlePower(&team));
    iconTexture->Set(formation.iconData);
}

void UITeamFormationViewWindow::Setup(const std::vector<Team>& teams, const HpData& hpData,
                                      const std::vector<std::uint32_t>& bpList) {
    UIUtility::DeleteObjects(cells_);
    std::vector<SceneObject*> pages;
    for (std::size_t i = 0; i < teams.size(); ++i) {
        auto& cell = *UIUtility::Instantiate(uiGrid, cellPrefab);
        UIUtility::SetActive(cell, true);
        // The powers may be fewer than the teams. With three teams and two powers, the third cell
        // gets 0 and works out its own.
        cell.Setup(teams[i], hpData, i < bpList.size() ? bpList[i] : 0);
        cells_.emplace_back(cell);
        pages.push_back(&cell.GetObject());
    }
    // The grid places the cells before the controller receives them, in the order of the teams.
    uiGrid->Reposition();
    pageController->Initialize(pages);
}

void UITeamFormationViewWindow::SetupCharaCountLabel(bool active, std::uint32_t current, std::uint32_t max) {
    UIUtility::SetActive(enemyCharacterRemainingLabel, active);
    // The text is written even while the label is hidden.
    enemyCharacterRemainingLabel->text =
        FormatText(TextOf("DIC_WAR_MEMBER_LIST_REMAINING_PEOPLE_FORMAT"), current, max);
}
