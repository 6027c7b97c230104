#pragma once
#include "ui/features/formation/UICharacterCellTeamFormation.h"
#include "ui/widgets/TableRows.h"

class ScrollView;
class UITeamFormation;

// Whom the player may put into a team, and first of all nobody.
class UITeamFormationCharacterList : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using eIconDisp = Norwend::Models::InventoryFilterModel::eIconDisp;
    void SetUp(UITeamFormation& editor, bool fromStart = true);  // again after each change of order or filter
    void Refresh();  // somebody has come or gone, or an edit goes on
    void UpdateCharacterInfo(const std::vector<Shared<Character>>& updated);
    void UpdateCellsShowStatus(eIconDisp iconMode);
    void ScrollToSelectedCharacter(const Shared<Character>& character);

private:
    using Cell = UICharacterCellTeamFormation;
    bool IsListed(const Character& character) const;
    void ShowCell(Cell& cell, const Shared<Character>& character);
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
    TableRows<Shared<Character>, Cell> rows_;
    std::vector<Shared<Character>> characters_;  // the first one is null
    eIconDisp displayIndex_ = eIconDisp::Attribute;
};
