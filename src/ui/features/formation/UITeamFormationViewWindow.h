/*
 * Declares a window for looking at teams and the cell that fills each of its pages. The caller
 * hands over teams, remaining health and battle powers in one Setup call, and gets no choice back.
 * The label with the number of people left is set by a call of its own, which doesn't touch the
 * pages.
 */
#pragma once
#include <vector>

#include "TeamFormationKinds.h"
#include "core/WindowIndex.h"
#include "models/formation/BattleFormation.h"
#include "models/formation/FormationCharacterHpData.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Grid;
class Label;
class ScrollPageController;
class UIIcon;
class UITeamFormationList;

// A team to look at: who stands where, and what is left of them.
class UITeamFormationViewCell : public NorwendBehaviour {
public:
    using Team = Norwend::Models::BattleFormationTeam;
    using HpData = std::vector<Norwend::Zoz::FormationCharacterHpData>;
    Bound<UITeamFormationList> teamFormationList{"teamFormationList"};
    Bound<UIIcon> iconTexture{"iconTexture"};
    // The description label may be absent, so it is filled through a UIUtility helper, while the
    // others are written directly.
    Bound<Label> formationNameLabel{"formationNameLabel"}, formationLevelLabel{"formationLevelLabel"},
        desctriptionLabel{"desctriptionLabel", Absent}, teamPowerLabel{"teamPowerLabel"};
    void Setup(Team team, const HpData& hpData, std::uint32_t bp,  // 0: worked out here
               TeamEditMode mode = TeamEditMode::EnemyView);
};

// Teams to look at, with a page for each.
class UITeamFormationViewWindow : public WindowBase {
public:
    using Team = Norwend::Models::BattleFormationTeam;
    using HpData = UITeamFormationViewCell::HpData;
    // The powers match the teams by position, while the one health list is given to every cell.
    void Setup(const std::vector<Team>& teams, const HpData& hpData, const std::vector<std::uint32_t>& bpList);
    void SetupCharaCountLabel(bool active, std::uint32_t current, std::uint32_t max);

private:
    void OnClickClose() { Close(); }

    Template<UITeamFormationViewCell> cellPrefab{"cellPrefab"};
    Bound<Grid> uiGrid{"uiGrid"};
    Bound<ScrollPageController> pageController{"pageController"};
    Bound<Label> enemyCharacterRemainingLabel{"enemyCharacterRemainingLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UITeamFormationViewWindow::OnClickClose};
    WhileShown screen_{
        this,
        {WindowIndex::WarFieldEffectListWindow, WindowIndex::WarBattleConfirmationWindow, WindowIndex::ArenaTopMenu,
         WindowIndex::ArenaOpponentWindow, WindowIndex::ArenaBattleConfirmationWindow}};
    // One for each team, kept so that the next Setup can delete them.
    std::vector<Ref<UITeamFormationViewCell>> cells_;
};
