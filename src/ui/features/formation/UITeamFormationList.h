#pragma once
#include "TeamFormationKinds.h"
#include "masterdata/ParameterLimit.h"
#include "models/formation/FormationCharacterHpData.h"
#include "ui/features/formation/UITeamFormationCell.h"

class Label;

// A word that rises from a place and fades: what the place gives to whoever has come there.
class UITeamFormationEffectCell : public NorwendBehaviour {
public:
    Bound<Label> formationEffectLabel{"formationEffectLabel"};
    void SetUp(const std::string& text);

private:
    Routine Rise();
};

// One team: its members stand as its formation says.
class UITeamFormationList : public NorwendBehaviour {
public:
    using Team = Norwend::Models::BattleFormationTeam;
    using HpData = std::vector<Norwend::Zoz::FormationCharacterHpData>;
    using Status = UITeamFormationCell::Status;

    struct Options {
        TeamEditMode mode = TeamEditMode::EnemyView;
        std::uint32_t battleCode = 0;  // whose rules change what somebody is worth; 0: none do
        NorwendData::ParameterLimit parameterLimit{};
        const HpData* hpData = nullptr;  // what they have left, where wounds last
        Callback<int> onClickSlot{};     // without it nobody can be tapped
    };
    void SetUp(Team& team, const Options& options);  // whose news is told then
    void CleanUp();
    // What a tap on each place would do. The function gets the slot.
    template <class F>
    void ShowStatus(F statusOf) {
        for (const auto& cell : cells_)
            cell->SetStatus(statusOf(cell->SlotInfo));
    }
    // What stands over each of them; empty: nothing.
    template <class F>
    void ShowFront(F textOf) {
        for (const auto& cell : cells_)
            cell->SetupFrontLabel(textOf(cell->SlotInfo));
    }
    void ShowLocked(bool isLocked, const std::string& description);  // the player can't use this team yet

private:
    struct Effect {
        Ref<UITeamFormationCell> cell;
        std::string text;
    };
    void ShowWounds(UITeamFormationCell& cell, const Options& options);
    void ShowUse(UITeamFormationCell& cell, TeamEditMode mode);
    Routine PlayEffects(std::vector<Effect> effects);
    void StopEffects();
    void OnHidden() override { StopEffects(); }
    void OnRemoved() override { CleanUp(); }

    Bound<SceneObject> cellRoot{"cellRoot"};
    Template<UITeamFormationCell> formationCellBase{"formationCellBase"};
    Template<UITeamFormationEffectCell> formationEffectCellBase{"formationEffectCellBase"};
    Setting<float> formationEffectDelayTimeAddValue{"formationEffectDelayTimeAddValue", 1};  // between two of them
    Bound<Label> diabledLabel{"diabledLabel", Absent};

    std::vector<Ref<UITeamFormationCell>> cells_;
    std::vector<Ref<UITeamFormationEffectCell>> effects_;
    RoutineHandle effectRoutine_;
};
