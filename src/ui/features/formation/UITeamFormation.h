#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/ParameterLimit.h"
#include "models/formation/BattleFormation.h"
#include "models/formation/FormationCharacterHpData.h"
#include "models/formation/TeamCandidates.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/formation/TeamFormationKinds.h"
#include "ui/features/formation/UIRegulationTeamFormation.h"

class Button;
class CenterOnChild;
class Grid;
class Label;
class ScrollView;
class UIEnigmaTeamFormation;
class UITeamFormationCharacterList;
class UITeamFormationList;
class UITeamFormationPageButton;
class UITeamformationLeaderSelectWindow;

// The editor of teams, for every kind of battle. The player's characters stand in a list beside it: he taps a place and
// then one of them, or the other way round. What each kind wants of it is in TeamFormationKind.
class UITeamFormation : public NorwendBehaviour {
public:
    using BattleFormation = Norwend::Models::BattleFormation;
    using Team = Norwend::Models::BattleFormationTeam;
    using Character = Norwend::Models::CharacterInventoryInfo;
    using HpData = std::vector<Norwend::Zoz::FormationCharacterHpData>;
    using EntoryStatus = UIRegulationTeamFormation::EntoryStatus;
    using EditMode = TeamEditMode;
    enum class EditStatus { None, FormationTable, CharacterTable, LeftRemove };  // what has been tapped first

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
        std::uint32_t characterLimit = 0;              // how many may have been wounded, all in all; 0: any number
        std::uint64_t regulationId = 0;
        EntoryStatus entoryStatus{};  // with these, somebody else's battle
        std::uint32_t accountId = 0, battleId = 0;
        std::string monsterInfoTitle{};
        Ptr<const NorwendData::RaidData> raid{};
        std::uint32_t raidObjectId = 0;
        bool canBattle = false;  // a raid that may be joined from here
    };

    Shared<Character> SelectedCharacter;  // in an edit

    void Refresh();  // forgets the teams of the last task
    void SetUp(UITeamFormationCharacterList& list, const Task& task);
    void Leave();  // for another tab, or with the window: saves. Who looks at something over it stays.

    // ---- What is edited
    const Task& CurrentTask() const { return task_; }
    EditMode CurrentEditMode() const { return task_.mode; }
    const TeamFormationKind& Kind() const { return TeamFormationKind::Of(task_.mode); }
    std::uint32_t BattleCode() const { return task_.battleId; }
    std::uint64_t RegulationId() const { return task_.regulationId; }
    int SelectedTeamIndex() const { return selectedTeamIndex_; }
    Ptr<Team> SelectedTeam() const;                                                          // null without teams
    Ptr<const Norwend::Zoz::FormationCharacterHpData> WoundsOf(std::uint32_t serial) const;  // null when there are none

    // ---- Who may come (TeamFormationEditing.cpp)
    bool IsForbidden(std::uint32_t serial) const { return forbidden_.contains(serial); }
    bool CanFight(const Character& character) const;  // in this battle
    bool CanJoin(const Character& character) const;   // now: a beast never begins a team
    bool HasRoomInChosenPlace(std::uint32_t serial) const;
    bool CanLeave(std::uint32_t serial) const;  // the leader stays, and so does the last one
    // The list shows only those who keep the rules, and whom else the filter lets through, until the edit is over.
    bool IsNarrowed() const { return isNarrowed_; }
    void NarrowList(const Callback<Norwend::Models::InventoryFilterModel::CharacterFilter&>& setFilter);

    // ---- Taps
    EditStatus Status() const { return status_; }
    std::uint32_t ChosenSerial() const;  // who stands in the place that was tapped first
    void OnClickedFormationSlot(int index);
    void OnClickedCharacterCell(const Shared<Character>& character);  // null: the cell that takes somebody out
    void SelectAndStartEdit(const Shared<Character>& character);
    void EndEdit();

private:
    using Inventory = Norwend::Models::ItemInventoryModel;
    void OnShown() override;
    void OnRemoved() override { Leave(); }
    void OnReceiveInfo(const Shared<BattleFormation>& formation);
    void OnUpdateBattleFormationList();
    void OnUpdateCharacterInventoryInfo(const Inventory::Characters& all, const Inventory::List<Character>& updated,
                                        const Inventory::List<Character>& added);
    Shared<BattleFormation> TeamsOf(const Task& task) const;

    // ---- Pages
    void ShowKind();
    void ShowTeams(bool fromStart);  // of the list beside them
    void ShowPage(int index);
    void ShowChangedTeam();
    void ScrollTo(int index);
    void OnCenter(SceneObject* page);
    void SelectTeam(int index);
    void ShowPageButtons();
    void ShowTeamName();
    void ShowFormation();
    void ShowCards(const Team& team);
    bool IsOpen(int index) const;
    std::string PageTextOf(int index) const;
    int TeamCount() const;

    // ---- Edits
    void UpdateForbidden();
    int PlaceOf(std::uint32_t serial) const;  // -1 for who isn't there
    bool HasRoomFor(std::uint32_t serial, int index) const;
    void TellWhoCanBeReplaced(const Shared<Character>& character);
    bool BreaksBeastRule(const Character& character, int index) const;
    void Begin(EditStatus status);
    void Place(const Shared<Character>& character, int index, const char* sameBeastText);
    void TakeOut(int index);
    void Finish();  // the team has changed
    void StopNarrowing();
    bool GiveFilterBack();  // false: it was the player's own
    void ShowEditing();
    void ShowLeaderSkill();
    void SaveFormation(int index);
    void SaveForBattle();

    // ---- Buttons
    void OnClickChange();
    void OnClickRightButton() { ScrollTo((selectedTeamIndex_ + 1) % std::max(TeamCount(), 1)); }
    void OnClickLeftButton() {
        ScrollTo((selectedTeamIndex_ + std::max(TeamCount(), 1) - 1) % std::max(TeamCount(), 1));
    }
    void OnClickNameEdit();
    void OnChangeLeaderButton();
    void LeaderSelectWindowClosed(const UITeamformationLeaderSelectWindow& window);
    void OnChangeFormationButton();
    void OnChangedFormation(std::uint64_t code);
    void OnClickSelectTeamDeckButton();
    void OnSelectDeck(const Team& deck);
    void OnClickLockedCards();
    void OnClickSelectCardDeckButton();
    void OnCardsChosen(std::uint32_t deckId, std::uint32_t mainSerial, const std::vector<std::uint32_t>& subSerials);
    void OnClickOpenEnemyInformationButton() { task_.onOpenEnemyInformation(); }
    void OnClickCollectiveStaminaRecoveryButton();
    void OnClickAllRemove();
    void RemoveAll();
    void AutoReorganizeTeam();

    BoundList<UITeamFormationList> teamFormationPageList{"teamFormationPageList", 12};
    BoundList<UITeamFormationPageButton> pageButtonArray{"pageButtonArray", 12};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Grid> pageGrid{"pageGrid"};
    Bound<CenterOnChild> centerSnap{"centerSnap"};
    Bound<SceneObject> selectPageContainer{"selectPageContainer", Absent};  // the buttons of all pages
    Bound<SceneObject> pageGroupButton{"pageGroupButton", Absent};          // shows the others of them
    BoundList<SceneObject> turnButtons{"turnButtons", 2};

    Bound<SceneObject> teamNameContainer{"teamNameContainer", Absent}, teamNameEditButton{"teamNameEditButton", Absent};
    Bound<Label> teamNameLabel{"teamNameLabel"}, teamIndexLabel{"teamIndexLabel", Absent};
    Bound<Label> partyBattlePowerLabel{"partyBattlePowerLabel"};
    Bound<Label> cardsLabel{"cardsLabel", Absent};  // what they add, which the power doesn't know
    Bound<SceneObject> towerCharaCountContainer{"towerCharaCountContainer", Absent};
    Bound<Label> charaCountLabel{"charaCountLabel", Absent}, charaTotalCountLabel{"charaTotalCountLabel", Absent};
    Bound<Label> formationNameLabel{"formationNameLabel"}, formationLevelLabel{"formationLevelLabel", Absent};
    Bound<SceneObject> leaderSkillContainer{"leaderSkillContainer", Absent};
    Bound<Label> leaderSkillNameLabel{"leaderSkillNameLabel"};

    Bound<Button> leaderChangeButton{"leaderChangeButton"}, formationChangeButton{"formationChangeButton"},
        teamDeckSelectButton{"teamDeckSelectButton"}, teamDeckRemoveButton{"teamDeckRemoveButton"},
        cardDeckSelectButton{"cardDeckSelectButton"}, enemyInformationButton{"enemyInformationButton"};
    Bound<SceneObject> cardDeckSelectButtonLock{"cardDeckSelectButtonLock"};
    Bound<Label> teamDeckSelectButtonLabel{"teamDeckSelectButtonLabel"};
    Bound<SceneObject> autoteamFormationEditObject{"autoteamFormationEditObject", Absent};
    Bound<SceneObject> unLockedTeamHideObjects{"unLockedTeamHideObjects", Absent};  // all that a locked team can't do
    Bound<SceneObject> battlePowerContainer{"battlePowerContainer", Absent};        // nor has it any power
    Bound<UIRegulationTeamFormation> regulationTeamFormation{"regulationTeamFormation"};
    Bound<UIEnigmaTeamFormation> enigmaTeamFormation{"enigmaTeamFormation"};

    Handler onClickChange_{"OnClickChange", this, &UITeamFormation::OnClickChange, Absent},
        onClickRight_{"OnClickRightButton", this, &UITeamFormation::OnClickRightButton, Absent},
        onClickLeft_{"OnClickLeftButton", this, &UITeamFormation::OnClickLeftButton, Absent},
        onClickNameEdit_{"OnClickNameEdit", this, &UITeamFormation::OnClickNameEdit, Absent},
        onChangeLeader_{"OnChangeLeaderButton", this, &UITeamFormation::OnChangeLeaderButton, Absent},
        onChangeFormation_{"OnChangeFormationButton", this, &UITeamFormation::OnChangeFormationButton, Absent},
        onSelectTeamDeck_{"OnClickSelectTeamDeckButton", this, &UITeamFormation::OnClickSelectTeamDeckButton, Absent},
        onSelectCardDeck_{"OnClickSelectCardDeckButton", this, &UITeamFormation::OnClickSelectCardDeckButton, Absent},
        onLockedCards_{"OnClickLockedCards", this, &UITeamFormation::OnClickLockedCards, Absent},
        onOpenEnemies_{"OnClickOpenEnemyInformationButton", this, &UITeamFormation::OnClickOpenEnemyInformationButton,
                       Absent},
        onRecover_{"OnClickCollectiveStaminaRecoveryButton", this,
                   &UITeamFormation::OnClickCollectiveStaminaRecoveryButton, Absent},
        onClickAllRemove_{"OnClickAllRemove", this, &UITeamFormation::OnClickAllRemove, Absent},
        autoReorganize_{"AutoReorganizeTeam", this, &UITeamFormation::AutoReorganizeTeam, Absent};

    Task task_;
    Shared<BattleFormation> formation_;  // that is edited
    Ref<UITeamFormationCharacterList> characterList_;
    int selectedTeamIndex_ = 0;
    std::optional<int> selectedOpenTeam_;  // the last one that the player may use
    bool showsFrontGroup_ = true;          // of the page buttons
    bool isEntered_ = false;               // and not yet left
    bool isChanged_ = false;               // since it was saved

    EditStatus status_ = EditStatus::None;
    int chosenPlace_ = 0;
    Norwend::Models::TeamCandidates::Serials forbidden_;
    bool isNarrowed_ = false;
};
