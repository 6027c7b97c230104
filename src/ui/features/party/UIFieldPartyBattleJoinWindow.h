#pragma once
#include "ui/features/battle/UIBattleSelectTeamWindow.h"

// A party member fights: the player may help him with one of his teams.
class UIFieldPartyBattleJoinWindow : public UIBattleSelectTeamWindow {
public:
    using UIBattleSelectTeamWindow::SetUp;
    // `regulationId` 0: any team may come.
    void SetupPartyBattleJoinWindow(std::uint32_t encountedAccountId, std::uint32_t battleId, std::uint32_t battlecode,
                                    std::uint64_t regulationId);
    static Teams TeamsFor(std::uint64_t regulationId);  // those that keep its rules

private:
    static bool IsCanOpenJoinBattle();
    void OnShown() override;
    void SetupIconFromBattleData();
    void RequestEncountPartyMember(bool isAccepted);
    void RequestSelectTeam() override { RequestEncountPartyMember(true); }
    void TimeOutAction() override;
    void OnClickCancelButton();
    void Decline() override { RequestEncountPartyMember(false); }
    void OnClickAutoToggle();

    Bound<UIItemDataIcon> enemyIcon{"enemyIcon"};
    Bound<Label> DescriptionLabel{"DescriptionLabel"};
    Bound<Toggle> autoJoinToggle{"autoJoinToggle"};  // he comes by himself when the time is over
    BackHandler onClickCancel_{"OnClickCancelButton", this, &UIFieldPartyBattleJoinWindow::OnClickCancelButton};
    Handler onAuto_{"OnClickAutoToggle", this, &UIFieldPartyBattleJoinWindow::OnClickAutoToggle, Absent};
    std::uint32_t encountedAccountId = 0, battleId = 0, battleCode = 0;
};
