#pragma once
#include "ui/features/character/CharacterTable.h"
#include "ui/features/formation/UICharacterCellTeamFormation.h"

class ScrollView;
class UITeamFormation;

// Whom the player may put into a team, and first of all nobody.
class UITeamFormationCharacterList : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using eIconDisp = Norwend::Models::InventoryFilterModel::eIconDisp;
    void SetUp(UITeamFormation& editor);  // again after each change of order or filter
    void Refresh();                       // somebody has come or gone, or an edit goes on
    void UpdateCharacterInfo(const std::vector<Shared<Character>>& updated);
    void UpdateCellsShowStatus(eIconDisp iconMode);
    void ScrollToSelectedCharacter(const Shared<Character>& character);

private:
    using Cell = UICharacterCellTeamFormation;
    void OnLateFrame() override { table_.OnLateFrame(); }
    void OnRemoved() override { table_.Detach(); }
    bool IsListed(const Character& character) const;
    std::vector<Cell*> Cells() const;
    void OnRefreshCell(const Shared<Character>& character, SceneObject* object);
    void ShowCharacter(Cell& cell);
    void ShowUse(Cell& cell);
    void ShowTeam(Cell& cell);
    Cell::Status StatusOf(const Shared<Character>& character) const;
    void OnTapCell(UICharacterCellBase& cell);
    void OnChangeStyle(const Shared<Character>& character);

    Bound<ScrollView> scrollView{"scrollView"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<Cell> characterCell{"characterCell"};

    Ref<UITeamFormation> editor_;
    CharacterTable table_;
    std::vector<Shared<Character>> characters_;  // the first one is null
    eIconDisp displayIndex_ = eIconDisp::Attribute;
};
