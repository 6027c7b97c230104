#pragma once
#include "core/NorwendBehaviour.h"
#include "models/formation/BattleFormation.h"
#include "models/formation/TeamRegulation.h"
#include "ui/windows/ScreenHold.h"

class Button;
class Label;
class UIRegulationTeamFormationIcon;
class UITeamFormation;

// What a battle demands of the team beside it. It goes only when it has all of that; where it is sent depends on how
// the player has come here.
class UIRegulationTeamFormation : public NorwendBehaviour {
public:
    enum class EntoryStatus { None, Host, Guest, Memories, Raid, TeamFlag, Retry, Instance };

    void Setup(UITeamFormation& editor);
    bool UpdateRegulationStatus();  // of the editor's team; true: it may go
    void UpdateBpColor(std::uint32_t teamBp);
    void SaveFormation();  // where the device keeps it
    void Leave();          // whoever still waits is told

private:
    void OnRemoved() override { Leave(); }
    using Team = Norwend::Models::BattleFormationTeam;
    using Demand = Norwend::Zoz::TeamRegulation::Demand;
    Routine CountDown();
    void ShowBattle();
    void ShowDemands();
    void ShowButtons();
    void CloseWindow();
    void SendTeam(const Team& team);
    void SendHostAnswer(const Team& team, bool goes);
    void SendGuestAnswer(const Team& team, bool goes);
    void OnClickSally();
    void OnClickEscape();
    void RunAway();
    void OnOpenRegulationInfo();
    void OnClickBuffCharacterInfo();
    void OnClickRegulationCell(const Demand& demand);
    void FindPerson(std::uint64_t baseCharacterCode);

    BoundList<UIRegulationTeamFormationIcon> regulationMembers{"regulationMembers", 6};
    Bound<Button> sallyButton{"sallyButton"}, escapeButton{"escapeButton"};
    Bound<Label> goButtonLabel{"goButtonLabel"}, escapeButtonLabel{"escapeButtonLabel"};
    Bound<SceneObject> timeCountArea{"timeCountArea", Absent};
    Bound<Label> timeCountLabel{"timeCountLabel"};
    Bound<Label> enemyBattlePowerLabel{"enemyBattlePowerLabel"}, totalWaveLabel{"totalWaveLabel"},
        regulationGeassLabel{"regulationGeassLabel"};
    Setting<Color> exceededDifficultyColor{"exceededDifficultyColor"},
        notExceededDifficultyColor{"notExceededDifficultyColor"};
    Bound<SceneObject> requiredMemberGo{"requiredMemberGo", Absent}, noRegulationGo{"noRegulationGo", Absent},
        dupulicateDescriptionObject{"dupulicateDescriptionObject", Absent},
        multiDisplayObject{"multiDisplayObject", Absent}, infoAreaObject{"infoAreaObject", Absent},
        buffCharactersInfoButton{"buffCharactersInfoButton", Absent}, arrowsNote{"arrowsNote", Absent};
    Handler onClickSally_{"OnClickSally", this, &UIRegulationTeamFormation::OnClickSally, Absent},
        onClickEscape_{"OnClickEscape", this, &UIRegulationTeamFormation::OnClickEscape, Absent},
        onOpenInfo_{"OnOpenRegulationInfo", this, &UIRegulationTeamFormation::OnOpenRegulationInfo, Absent},
        onClickBuffs_{"OnClickBuffCharacterInfo", this, &UIRegulationTeamFormation::OnClickBuffCharacterInfo, Absent};

    Ref<UITeamFormation> editor_;
    Norwend::Zoz::TeamRegulation regulation_;
    std::vector<std::uint32_t> teamFlagSerials_;  // of whom the team must be made
    std::uint32_t battleInstanceId_ = 0;
    double decidesUntil_ = 0;  // a guest, by the time of the scene
    double mayGoFrom_ = 0;     // again, by the same time
    bool isAnswered_ = true;   // whoever waits for this player knows
    RoutineHandle countDown_;
    ScreenHold screen_;
};
