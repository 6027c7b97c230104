#pragma once
#include "ui/features/formation/UICharacterCellTeamFormation.h"
#include "ui/widgets/TableRows.h"

class ScrollView;
class UIColosseumTeamFormation;

// Whom the player may send into the colosseum, and first of all nobody.
class UIColosseumTeamFormationCharacterList : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Characters = std::vector<Shared<Character>>;
    using eIconDisp = Norwend::Models::InventoryFilterModel::eIconDisp;
    // Again after each change of order or filter.
    void SetUp(UIColosseumTeamFormation& editor, bool fromStart = true);
    void Refresh();  // somebody has come or gone, or an edit goes on
    void UpdateCellsShowStatus(eIconDisp iconMode);
    const Characters& Listed() const { return characters_; }  // the first one is null

private:
    using Cell = UICharacterCellTeamFormation;
    void ShowCell(Cell& cell, const Shared<Character>& character);
    void ShowTeam(Cell& cell);
    Cell::Status StatusOf(const Shared<Character>& character) const;
    void OnTapCell(UICharacterCellBase& cell);
    void OnChangeStyle(const Shared<Character>& character);

    Bound<ScrollView> scrollView{"scrollView"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<Cell> characterCell{"characterCell"};

    Ref<UIColosseumTeamFormation> editor_;
    TableRows<Shared<Character>, Cell> rows_;
    Characters characters_;
    eIconDisp displayIndex_ = eIconDisp::Party;  // costs are seen anyway
};
