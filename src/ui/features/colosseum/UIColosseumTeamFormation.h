#pragma once
#include "core/NorwendBehaviour.h"
#include "models/colosseum/ColosseumFormation.h"
#include "ui/features/colosseum/UIColosseumMenu.h"

class Button;
class Label;
class UIColosseumTeamFormationCharacterList;
class UIColosseumTeamFormationList;
class UITeamFormationTab;

namespace NorwendData {
struct ColosseumNpcData;
struct ColosseumNpcTeamData;
}  // namespace NorwendData

// The editor of decks for the colosseum, beside a list of characters: a tap on a place and one on a character, in any
// order. Some duels lend everybody the same characters, out of whom one deck is put together.
class UIColosseumTeamFormation : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Formation = Norwend::Models::ColosseumFormation;
    using Team = Norwend::Models::ColosseumFormationTeam;
    enum class Mode { Nomal, NpcColosseum, SelectDuel };
    enum class EditStatus { None, FormationTable, CharacterTable, LeftRemove };  // what has been tapped first
    using MenuType = UIColosseumMenu::MenuType;
    using Characters = std::vector<Shared<Character>>;

    std::uint32_t DefaultSelectCharacter = 0;  // a serial
    Shared<Character> SelectedCharacter;       // in an edit
    void Setup(UIColosseumTeamFormationCharacterList& list, std::uint64_t regulationId, MenuType menuType, Mode mode,
               const Characters& selectable);  // only of these, if there are any
    void SetupColosseumNpcId(std::uint32_t id);
    void Leave();  // for another tab, or with the window: saves

    // ---- What is edited
    Ptr<Team> SelectedTeam() const;  // null until the decks have come
    const Characters& Selectable() const { return selectable_; }
    std::uint64_t RegulationId() const;  // 0 as well where everybody is lent
    bool ShouldShowDeckCost() const;
    bool HasDoublesCost() const { return menuType_ != MenuType::Tutorial; }
    int PlaceOf(const Character& character) const;  // -1 for who isn't there
    bool HasSeveral() const;
    static bool IsSame(const Character& one, const Character& other);  // those who are lent have no serial

    // ---- Taps
    EditStatus Status() const { return status_; }
    void OnClickedFormationSlot(int index);
    void OnClickedCharacterCell(const Shared<Character>& character);  // null: the cell that takes somebody out
    void EndEdit();

private:
    void OnShown() override;
    void OnRemoved() override { Leave(); }
    void OnReceiveInfo(const Formation& formation);
    void ShowTeams();
    void SelectTeam(int index);
    void OnClickTab(int index);
    void UpdateUIDisplay();
    void ShowCost();
    void SaveFormation();

    void Begin(EditStatus status);
    void Put(const Shared<Character>& character, int index);
    void Finish();  // the deck has changed
    void ShowEditing();
    void OnClickAutoSetTeam();
    void OnClickClearTeam();
    void OnClickNameInputButton();

    void OnClickSally();
    void OnClickEscapeButton();
    void OnClickEnemyInfo();

    BoundList<UITeamFormationTab> formationTabs{"formationTabs", 5};
    Bound<UIColosseumTeamFormationList> teamFormationList{"teamFormationList"};
    Bound<Label> costValueLabel{"costValueLabel"}, costLabel{"costLabel"};
    Bound<Label> teamNameLabel{"teamNameLabel"}, teamNumberLabel{"teamNumberLabel", Absent};
    Bound<SceneObject> fixedDecklabelObject{"fixedDecklabelObject", Absent};
    Bound<SceneObject> normalContainer{"normalContainer", Absent}, regulationContainer{"regulationContainer", Absent};
    Bound<Label> regulationLabel{"regulationLabel", Absent}, bpLabel{"bpLabel", Absent},
        colosseumNpcTeamnameLabel{"colosseumNpcTeamnameLabel", Absent};
    Bound<Button> enemyInfoButton{"enemyInfoButton", Absent};
    Bound<Button> autoSetTeamButton{"autoSetTeamButton"}, clearTeamButton{"clearTeamButton"};
    Handler onClickAuto_{"OnClickAutoSetTeam", this, &UIColosseumTeamFormation::OnClickAutoSetTeam},
        onClickClear_{"OnClickClearTeam", this, &UIColosseumTeamFormation::OnClickClearTeam},
        onClickName_{"OnClickNameInputButton", this, &UIColosseumTeamFormation::OnClickNameInputButton, Absent},
        onClickSally_{"OnClickSally", this, &UIColosseumTeamFormation::OnClickSally, Absent},
        onClickEscape_{"OnClickEscapeButton", this, &UIColosseumTeamFormation::OnClickEscapeButton, Absent},
        onClickEnemy_{"OnClickEnemyInfo", this, &UIColosseumTeamFormation::OnClickEnemyInfo, Absent};

    Ref<UIColosseumTeamFormationCharacterList> characterList_;
    Mode mode_ = Mode::Nomal;
    MenuType menuType_ = MenuType::Colosseum;
    std::uint64_t regulationId_ = 0;
    Characters selectable_;
    Shared<Formation> formation_;
    int selectedTeamIndex_ = 0;
    std::uint32_t activeBefore_ = 1;  // the deck for other fights
    bool isEntered_ = false;          // and not yet left
    bool isChanged_ = false;          // since it was saved
    EditStatus status_ = EditStatus::None;
    int chosenPlace_ = 0;
    std::uint32_t npcId_ = 0;
    Ptr<const NorwendData::ColosseumNpcData> npc_;
    Ptr<const NorwendData::ColosseumNpcTeamData> npcTeam_;
};
