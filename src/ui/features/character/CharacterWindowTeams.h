#pragma once
#include <optional>

#include "ui/features/colosseum/UIColosseumTeamFormation.h"
#include "ui/features/formation/UITeamFormation.h"

class CharacterWindow;
class UIColosseumTeamFormationCharacterList;

namespace NorwendData {
struct BattleTableData;
struct TowerFloorData;
}  // namespace NorwendData

// The tab of teams in the character window: the editor for the kind of battle, with its list of characters beside it.
// Each kind has an operation, which its menu calls in place of choosing a tab.
class CharacterWindowTeams : public NorwendBehaviour {
public:
    using Formation = Shared<Norwend::Models::BattleFormation>;
    using EditMode = UITeamFormation::EditMode;
    using HpData = UITeamFormation::HpData;
    using BattleData = Ptr<const NorwendData::BattleTableData>;
    struct Tower {
        Ptr<const NorwendData::TowerFloorData> floor{};
        std::vector<float> enemyHpRates{};
        bool isCleared = false;
    };

    void ShowPartyFormationTab();  // the player's own teams, or those of wherever he is
    void ShowEnigmaFormation(bool isOpenFirstTime);
    void ShowDailyBossFormation(const Formation& formation, const std::string& bossName, BattleData battle);
    void ShowLegendaryBossFormation(const Formation& formation, const std::string& bossName, BattleData battle);
    void ShowAreaBossFormation(const Formation& formation, const std::string& bossName, BattleData battle);
    void ShowWarAttackFormation(const Formation& formation);
    void ShowWarDefenseFormation(const Formation& formation, int selectTeamIndex);
    void ShowArenaFormation(const Formation& formation, EditMode mode);
    void ShowTowerFormation(const Formation& formation, const HpData& hpData, const Tower& tower);
    void ShowEventTowerFormation(const Formation& formation, const Tower& tower);
    void ShowRegulationTeamFormation(const Formation& formation, std::uint64_t regulationId,
                                     UITeamFormation::EntoryStatus entoryStatus, std::uint32_t accountId,
                                     std::uint32_t battleId, const std::string& monsterInfoTitle);
    void ShowRaidTeamFormation(const Formation& formation, Ptr<const NorwendData::RaidData> raid,
                               std::uint32_t objectId, bool canBattle);
    void ShowInstanceDungeonFormation(const Formation& formation, const std::string& bossName,
                                      std::uint64_t regulationCode);
    void ShowInstanceDungeonFieldFormation(const Formation& formation, const HpData& hpData);
    void SetupNpcColosseumFormation(std::uint32_t id);  // before its tab is shown
    void SetRegulationId(std::uint64_t regulationId) { regulationId_ = regulationId; }

    bool IsTeamFormaitonCharacterListMode() const;  // one of its lists is shown
    std::uint32_t SelectedCharacterSerial() const;  // in an edit; 0 for nobody
    void ResetCharacterList();                      // another order or filter
    void LeaveTab();                                // for another one
    void HideLists();
    const char* TutorialKey() const;  // of what is edited

private:
    using ColosseumMode = UIColosseumTeamFormation::Mode;
    using MenuType = UIColosseumTeamFormation::MenuType;

    void OnShown() override;
    void OnHidden() override;
    CharacterWindow& Window() const;
    void Show(const UITeamFormation::Task& task);
    void ShowForBattle(const UITeamFormation::Task& task);  // and nothing else can be done here
    void ShowBossFormation(EditMode mode, const Formation& formation, const std::string& bossName, BattleData battle,
                           const NorwendData::ParameterLimit& limit);
    void ShowColosseumFormationTab();
    void OnReceiveBattleFormationInfo();

    Template<UITeamFormation> teamFormationBase{"teamFormationBase"};
    Bound<UITeamFormationCharacterList> teamFormaitonCharacterList{"teamFormaitonCharacterList"};
    Template<UIColosseumTeamFormation> colosseumTeamFormationBase{"colosseumTeamFormationBase"};
    Bound<UIColosseumTeamFormationCharacterList> colosseumTeamFormaitonCharacterList{
        "colosseumTeamFormaitonCharacterList"};
    Bound<SceneObject> tabArea{"tabArea"}, tabContainer{"tabContainer"}, closeButton{"closeButton", Absent};

    Ref<UITeamFormation> teamFormationView_;
    Ref<UIColosseumTeamFormation> colosseumTeamFormationView_;
    Formation enigmaTeams_;  // as the player has changed them; null: not yet seen
    ColosseumMode colosseumMode_ = ColosseumMode::Nomal;
    std::uint32_t colosseumNpcId_ = 0;
    std::uint64_t regulationId_ = 0;
};
