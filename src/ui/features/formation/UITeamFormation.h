#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Records.h"
#include "models/formation/BattleFormation.h"
#include "models/formation/FormationCharacterHpData.h"
#include "ui/features/formation/UIRegulationTeamFormation.h"

class UITeamFormationCharacterList;

// The editor of teams, for every kind of battle. The player's characters stand in a list beside it.
class UITeamFormation : public NorwendBehaviour {
public:
    using BattleFormation = Norwend::Models::BattleFormation;
    using HpData = std::vector<Norwend::Zoz::FormationCharacterHpData>;
    using EntoryStatus = UIRegulationTeamFormation::EntoryStatus;
    enum class EditMode {
        Normal,
        DailyBoss,
        LegendaryBoss,
        AreaBoss,
        Tower,
        ElementTower,
        Regulation,
        InstanceDungeon,
        InstanceDungeonField,
        RegulationInstanceDungeon,
        WarDefense,
        WarAtk,
        ArenaAtk,
        ArenaDefense,
        EnemyView,
        Enigma,
        Raid
    };

    // What is edited, and what for. Each kind of battle names what it needs:
    //
    //     editor.SetUp(list, {.mode = EditMode::DailyBoss, .formation = teams, .deckName = "Old Crab"});
    struct Task {
        EditMode mode = EditMode::Normal;
        Shared<BattleFormation> formation{};  // null: the player's own teams
        std::string deckName{};               // in place of the teams' names
        Callback<> onOpenEnemyInformation{};
        std::optional<int> selectTeamIndex{};          // that is shown first; else the active one
        NorwendData::ParameterLimit parameterLimit{};  // of the battle
        HpData hpData{};                               // where wounds last
        std::uint64_t regulationId = 0;
        EntoryStatus entoryStatus{};  // with these, somebody else's battle
        std::uint32_t accountId = 0, battleId = 0;
        std::string monsterInfoTitle{};
        Ptr<const NorwendData::RaidData> raid{};
        std::uint32_t raidObjectId = 0;
        bool canBattle = false;  // a raid that may be joined from here
    };

    std::uint32_t DefaultSelectCharacter = 0;                           // the serial of whom the window shows
    Shared<Norwend::Models::CharacterInventoryInfo> SelectedCharacter;  // in an edit

    void Refresh();  // forgets the teams of the last task
    void SetUp(UITeamFormationCharacterList& list, const Task& task);
    void EndEdit();
    std::uint32_t RegularTeamFormationBattleId() const;  // 0 without rules
};
