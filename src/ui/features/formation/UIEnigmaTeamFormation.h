#pragma once
#include "core/NorwendBehaviour.h"
#include "models/formation/BattleFormation.h"
#include "ui/windows/ScreenHold.h"

class Label;
class UIRegulationTeamFormationIcon;

// The team for an Enigma. A season allows a number of characters, all in all.
class UIEnigmaTeamFormation : public NorwendBehaviour {
public:
    using BattleFormation = Norwend::Models::BattleFormation;
    using Team = Norwend::Models::BattleFormationTeam;
    void Setup(const Shared<BattleFormation>& formation);
    void SavaFormation();  // unless the player has changed his mind

private:
    void OnShown() override;
    void OnHidden() override { screen_.End(); }
    bool UpdateRegulationStatus() const;  // false: it has told the player why
    void CloseWindow();
    void OnClickSally();
    void OnClickBack();

    BoundList<UIRegulationTeamFormationIcon> regulationMembers{"regulationMembers", 3};
    Bound<Label> maxSallyMemberNumLabel{"maxSallyMemberNumLabel"},
        alreadySallyMemberNumLabel{"alreadySallyMemberNumLabel"},
        enigmaRecommendBattlePowerLabel{"enigmaRecommendBattlePowerLabel"},
        maxFormationMemberLabel{"maxFormationMemberLabel"};
    Handler onClickSally_{"OnClickSally", this, &UIEnigmaTeamFormation::OnClickSally, Absent},
        onClickBack_{"OnClickBack", this, &UIEnigmaTeamFormation::OnClickBack, Absent};

    Shared<BattleFormation> formation_;
    bool isEditCancel_ = false;
    ScreenHold screen_;
};
