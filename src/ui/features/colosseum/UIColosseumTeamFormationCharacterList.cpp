/*
 * Lists the characters who may join the deck, behind a first cell that takes somebody out. SetUp
 * collects and sorts them for the editor, and ShowCell fills a cell for each. Taps go to the
 * editor, which keeps the state of the edit; it calls Refresh after a change, and ShowTeam then
 * redraws the cells from that state.
 */
#include "UIColosseumTeamFormationCharacterList.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/ScrollView.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "models/inventory/CharacterSorting.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/colosseum/UIColosseumTeamFormation.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using Rules = Norwend::Zoz::ColosseumRegulationUtility;

COMPONENT(UIColosseumTeamFormationCharacterList);

void UIColosseumTeamFormationCharacterList::SetUp(UIColosseumTeamFormation& editor, bool fromStart) {
    editor_ = editor;
    const auto* window = GetObject().FindAbove<CharacterWindow>();
    // Outside a CharacterWindow there is no chosen order, and the default one is used.
    const auto sortKey = window ? window->lists->GetSortKey() : InventorySortKey::Default;
    const auto& lent = editor.Selectable();
    // Null stands for the remove cell, so characters begin at index 1. The editor's automatic
    // choice relies on this when it skips the first entry.
    characters_ = {nullptr};
    // If characters are lent, only they are listed; otherwise the player's own. Whoever breaks the
    // regulation is left out altogether.
    for (const auto& character : lent.empty() ? CharacterSorting::SortedCharacterInventoryInfoDic(sortKey, true)
                                              : CharacterSorting::GetSortedCharacters(
                                                    lent, sortKey, &InventoryFilterModel::Get().Character, true))
        if (Rules::IsSafeRegulation(editor.RegulationId(), character.get()))
            characters_.push_back(character);
    rows_.Show(*tableView, characterCell, characters_,
               std::bind_front(&UIColosseumTeamFormationCharacterList::ShowCell, this), fromStart);
}

void UIColosseumTeamFormationCharacterList::ShowCell(Cell& cell, const Shared<Character>& character) {
    if (character) {
        cell.ResetData();
        cell.Setup(character, false, scrollView.Get(), {.isDeckCostBattle = editor_->ShouldShowDeckCost()});
        cell.UpdateBuffBadge(Rules::IsBuffTake(editor_->RegulationId(), character.get()));
        UIUtility::SetActive(cell.stanimaContainer, false);  // nobody gets tired here
    } else {
        cell.SetupRemoveButton(scrollView.Get());
    }
    cell.CountEveryTap();
    cell.AddOnTap({this, &UIColosseumTeamFormationCharacterList::OnTapCell});
    cell.OnChangeStyle = {this, &UIColosseumTeamFormationCharacterList::OnChangeStyle};
    // Lent characters have no serial and so get no change of style.
    cell.ShowStyleChange(character && character->Serial);
    ShowTeam(cell);
}

// Holds just what depends on the deck and the edit, so that Refresh can repeat it without setting
// up the whole cell.
void UIColosseumTeamFormationCharacterList::ShowTeam(Cell& cell) {
    const auto& character = cell.characterInfo;
    const auto team = editor_->SelectedTeam();
    cell.SetTeamIcon(character && editor_->PlaceOf(*character) >= 0);
    cell.UpdateIconShowStatus(character ? displayIndex_ : eIconDisp::Off);
    if (character && team)
        cell.ChangeCostUpState(editor_->HasDoublesCost() ? Rules::AdditionalCost(character.get(), *team) : 0);
    cell.SetStatus(StatusOf(character));
}

void UIColosseumTeamFormationCharacterList::Refresh() {
    // The editor shows its deck before it calls SetUp here, so the first Refresh may come while
    // editor_ is still null.
    if (editor_)
        for (auto* object : rows_.Cells())
            ShowTeam(object->Get<Cell>());
}
void UIColosseumTeamFormationCharacterList::UpdateCellsShowStatus(eIconDisp iconMode) {
    // Remembered for the cells that ShowCell fills later.
    displayIndex_ = iconMode;
    Refresh();
}

// The last one stays.
UIColosseumTeamFormationCharacterList::Cell::Status UIColosseumTeamFormationCharacterList::StatusOf(
    const Shared<Character>& character) const {
    using Editor = UIColosseumTeamFormation;
    using Edit = Editor::EditStatus;
    using Status = Cell::Status;
    const bool isChosen =
        character && editor_->SelectedCharacter && Editor::IsSame(*character, *editor_->SelectedCharacter);
    switch (editor_->Status()) {
        case Edit::None:
            break;
        case Edit::FormationTable:
            // The remove cell works only if the chosen place has somebody and another would
            // remain.
            if (!character)
                return editor_->SelectedCharacter && editor_->HasSeveral() ? Status::Normal : Status::Disabled;
            if (!isChosen)
                return Status::Replace;
            // On the last one a tap only ends the edit, hence Cancel.
            return editor_->HasSeveral() ? Status::Delete : Status::Cancel;
        case Edit::CharacterTable:
            return isChosen ? Status::Cancel : Status::Disabled;
        case Edit::LeftRemove:
            return character ? Status::Disabled : Status::Cancel;
    }
    return Status::Normal;
}

void UIColosseumTeamFormationCharacterList::OnTapCell(UICharacterCellBase& cell) {
    editor_->OnClickedCharacterCell(cell.characterInfo);
}
void UIColosseumTeamFormationCharacterList::OnChangeStyle(const Shared<Character>& character) {
    // The edit ends first because the list is rebuilt. The character is then searched in the new
    // order, where the index counts the remove cell too: the third character is at 3. If the
    // filter has dropped him, the list doesn't scroll to him.
    editor_->EndEdit();
    SetUp(*editor_);
    const auto place = std::find(characters_.begin(), characters_.end(), character);
    if (place != characters_.end())
        tableView->FocusScrollPosition(scrollView.Get(), static_cast<int>(place - characters_.begin()));
}
