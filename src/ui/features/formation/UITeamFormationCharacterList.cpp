/*
 * Lists the characters that may be put into the edited team, behind a first entry that is null and
 * takes somebody out. SetUp gathers and filters them, and the rows have ShowCell fill their cells.
 * Refresh only renews the marks that depend on the team and the edit. The list decides nothing
 * about the team: it asks the editor what is allowed, shows by StatusOf what a tap would do, and
 * hands the tap back to the editor. SetUp has to come first, since it sets the editor that the
 * rest relies on.
 */
#include "UITeamFormationCharacterList.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/arena/ArenaModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/ParameterRegulationHelper.h"
#include "models/formation/RegulationUtility.h"
#include "models/inventory/CharacterSorting.h"
#include "models/war/WarModel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/formation/UITeamFormation.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using Norwend::Helper::ParameterRegulationHelper;
using Norwend::Zoz::OrEmpty;
using Norwend::Zoz::TextOf;
using Mode = TeamEditMode;

COMPONENT(UITeamFormationCharacterList);

// ---- Who is listed

void UITeamFormationCharacterList::SetUp(UITeamFormation& editor, bool fromStart) {
    // Stored before anything else, because IsListed and ShowCell go through editor_.
    editor_ = editor;
    displayIndex_ = InventoryFilterModel::Get().Character.IconDisp;
    const Mode mode = editor.CurrentEditMode();
    const auto sortType = mode == Mode::ArenaAtk       ? InventorySortType::ArenaAtk
                          : mode == Mode::ArenaDefense ? InventorySortType::ArenaDefense
                          : mode == Mode::ElementTower ? InventorySortType::RegulationBattle
                                                       : InventorySortType::Default;
    // Inside a CharacterWindow the order chosen there holds; anywhere else the default one.
    const auto* window = GetObject().FindAbove<CharacterWindow>();
    const auto sortKey = window ? window->lists->GetSortKey() : InventorySortKey::Default;
    // The null entry passes no filter, so the cell that takes somebody out is there even when
    // nobody is listed.
    characters_ = {nullptr};
    for (const auto& character :
         CharacterSorting::SortedCharacterInventoryInfoDic(sortKey, true, sortType, editor.BattleCode()))
        if (IsListed(*character))
            characters_.push_back(character);
    rows_.Show(*tableView, characterCell, characters_, std::bind_front(&UITeamFormationCharacterList::ShowCell, this),
               fromStart);
}

bool UITeamFormationCharacterList::IsListed(const Character& character) const {
    // The tests run one after the other, and the first that fails hides the character. The dungeon
    // field and the battle's flag come last, and the former answers without asking the latter.
    const auto rules = editor_->Kind().rules;
    // In these two kinds the forbidden stay in sight; whether they can be tapped is left to
    // StatusOf, which asks CanJoin.
    const bool showsForbidden = rules == TeamFormationKind::Rules::WarDefense ||
                                rules == TeamFormationKind::Rules::ArenaDefense;  // who defends in another team
    if (!showsForbidden && editor_->IsForbidden(character.Serial))
        return false;
    // Counts only while the list is narrowed and the task has a regulation; an id of 0 means none.
    if (editor_->IsNarrowed() && editor_->RegulationId() &&
        !Norwend::Zoz::RegulationUtility::IsSafeRegulation(editor_->RegulationId(), &character, nullptr))
        return false;
    // Having a record is enough, whatever it says: the fallen are listed too and get their mask in
    // ShowCharacter.
    if (editor_->CurrentEditMode() == Mode::InstanceDungeonField)
        return editor_->WoundsOf(character.Serial) != nullptr;  // who has come along
    // Without a battle code there is nothing to look up. With one, only a battle that has
    // cantTeamFlag set limits the list to the serials in TeamFlagSerials.
    const std::uint32_t battle = editor_->BattleCode();
    if (!battle || !Norwend::Zoz::DatabaseAsset::GetInstance().GetBattleData(battle).cantTeamFlag)
        return true;
    const auto& flagged = BattleFormationModel::Get().TeamFlagSerials;
    return Contains(flagged, character.Serial);
}

void UITeamFormationCharacterList::ScrollToSelectedCharacter(const Shared<Character>& character) {
    // Null would be found as well, at place 0, hence the test of character below. The index counts
    // that first entry, so the first real character is at 1.
    const auto place = std::find(characters_.begin(), characters_.end(), character);
    if (character && place != characters_.end())
        tableView->FocusScrollPosition(scrollView.Get(), static_cast<int>(place - characters_.begin()));
}

// ---- Cells

void UITeamFormationCharacterList::ShowCell(Cell& cell, const Shared<Character>& character) {
    if (character) {
        // The same cell may be filled again, as UpdateCharacterInfo does, so what it held is
        // dropped before the new data comes.
        cell.ResetData();
        cell.Setup(character, editor_->SelectedTeam()->IsCharacterInParty(character->Serial), scrollView.Get(),
                   {.parameterLimit = editor_->CurrentTask().parameterLimit});
        ShowCharacter(cell);
        ShowUse(cell);
    } else {
        cell.SetupRemoveButton(scrollView.Get());
    }
    // From here on both sorts of cell are treated alike. The one that takes somebody out needs its
    // tap and its status too.
    cell.CountEveryTap();
    cell.AddOnTap({this, &UITeamFormationCharacterList::OnTapCell});
    cell.OnChangeStyle = {this, &UITeamFormationCharacterList::OnChangeStyle};
    cell.ShowStyleChange(true);
    ShowTeam(cell);
}

void UITeamFormationCharacterList::ShowCharacter(Cell& cell) {
    const Mode mode = editor_->CurrentEditMode();
    const auto& character = *cell.characterInfo;
    const bool hasWounds = editor_->Kind().Has(TeamFormationKind::Wounds), isTower = mode == Mode::ElementTower;
    const bool isWar = editor_->Kind().Has(TeamFormationKind::Reorganize);
    const auto wounds = editor_->WoundsOf(character.Serial);
    cell.ClearBadge();
    cell.ShowArrow(ParameterRegulationHelper::GetRegulationInfo(&character, editor_->BattleCode()).RestrictionState());
    cell.ShowLowStaminaObject(!isWar && !isTower);
    // Stamina makes room where wounds are shown, and the tower shows neither stamina nor its low
    // mark.
    UIUtility::SetActive(cell.stanimaContainer, !hasWounds && !isTower);
    // Somebody without a record is unhurt and gets a full bar.
    if (hasWounds)
        cell.SetupHp(wounds ? wounds->HunderedFloorHPRate() : 1);
    else
        cell.HideHp();
    // Three cases outside an Enigma: no record gives no mask, a record of somebody alive the
    // joined mask, a record of somebody dead the one for no HP. In an Enigma both stay off.
    const bool isFallen = wounds && wounds->IsDead();
    cell.ShowNoHpMask(isFallen && mode != Mode::Enigma);
    cell.ShowJoinTowerMask(wounds && !isFallen && mode != Mode::Enigma);
}

// Where nobody may go as often as he likes.
void UITeamFormationCharacterList::ShowUse(Cell& cell) {
    // Emptied first, because only an Enigma with a use count writes it again below.
    cell.ShowEventStamina("");
    const auto& character = *cell.characterInfo;
    const auto& data = OrEmpty(character.Data);
    switch (editor_->CurrentEditMode()) {
        case Mode::WarAtk:
            return cell.ActiveAbstentionEffectObject(WarModel::Get().IsCharacterUsed(character.Serial),
                                                     TextOf("DIC_CMN_USED"));
        case Mode::ArenaAtk:
            cell.ActiveAbstentionEffectObject(ArenaModel::Get().IsCharacterUsed(character.Serial),
                                              TextOf("DIC_CMN_USED"));
            return cell.UpdateBuffBadge(ArenaModel::Get().IsBonusChara(character.Data));
        case Mode::ArenaDefense:
            return cell.UpdateBuffBadge(ArenaModel::Get().IsBonusChara(character.Data));
        case Mode::Enigma: {
            const auto& enigma = EnigmaModel::Get();
            const bool isAvailable = enigma.IsAvailableCharacter(character.Serial);
            // A character without a count keeps the empty text. The numbers go in as left, then
            // max: 1 of 3 passes 1 and 3.
            if (const auto uses = enigma.GetUseCount(character))
                cell.ShowEventStamina(
                    FormatText(TextOf("DIC_ENIGMA_FORMATION_JOIN_LIMIT_COUNT_FORMAT"), uses->left, uses->max));
            cell.ActiveAbstentionEffectObject(!isAvailable, TextOf("DIC_ENIGMA_FORMATION_CAN_NOT_USE"));
            // Who can't be used gets no badge, even when the buff is meant for him.
            return cell.UpdateBuffBadge(isAvailable &&
                                        Norwend::Zoz::EnigmaCharacterBuffTableHelper::IsBuffTargetCharacter(
                                            enigma.CurrentEnigmaCode, data.baseCharacterCode));
        }
        default:
            return;
    }
}

// ---- The team and its edit

void UITeamFormationCharacterList::ShowTeam(Cell& cell) {
    // The team is read without a test, so the editor must have one by the time cells are shown.
    const auto team = editor_->SelectedTeam();
    // 0 stands for the cell without a character. Testing it first keeps a team whose LeaderSerial
    // is 0 from marking that cell as leader.
    const std::uint32_t serial = cell.characterInfo ? cell.characterInfo->Serial : 0;
    cell.SetTeamIcon(serial && team->IsCharacterInParty(serial));
    cell.UpdateIconShowStatus(serial ? displayIndex_ : eIconDisp::Off);
    cell.SetLeaderIcon(serial && team->LeaderSerial == serial);
    cell.SetStatus(StatusOf(cell.characterInfo));
}

void UITeamFormationCharacterList::Refresh() {
    // May be called before SetUp or while there are no teams; then nothing happens.
    if (!editor_ || !editor_->SelectedTeam())
        return;
    for (auto* object : rows_.Cells())
        ShowTeam(object->Get<Cell>());
}
void UITeamFormationCharacterList::UpdateCharacterInfo(const std::vector<Shared<Character>>& updated) {
    // Only cells that exist now are drawn again. Order and filter stay as they are until the next
    // SetUp.
    for (auto* object : rows_.Cells())
        if (const auto character = object->Get<Cell>().characterInfo;  // which the cell lets go on the way
            Contains(updated, character))
            ShowCell(object->Get<Cell>(), character);
}
void UITeamFormationCharacterList::UpdateCellsShowStatus(eIconDisp iconMode) {
    // Holds until the next SetUp, which reads the mode from the filter again.
    displayIndex_ = iconMode;
    Refresh();
}

UITeamFormationCharacterList::Cell::Status UITeamFormationCharacterList::StatusOf(
    const Shared<Character>& character) const {
    using Edit = UITeamFormation::EditStatus;
    using Status = Cell::Status;
    // Nobody can always "join", so outside an edit the cell that takes somebody out is Normal.
    const bool canJoin = !character || editor_->CanJoin(*character);
    switch (editor_->Status()) {
        case Edit::None:
            break;
        case Edit::FormationTable: {
            // A place was tapped first, and chosen is 0 if it is empty. Say 7 stands there and all
            // are allowed: the cell of 7 shows Delete, 9 from the same team Swap, 12 from outside
            // Replace. Had the place been empty, 9 would show Move.
            const std::uint32_t chosen = editor_->ChosenSerial();
            if (!character)
                return chosen && editor_->CanLeave(chosen) ? Status::Normal : Status::Disabled;
            // Asked before canJoin, so that the chosen one can still be tapped to call the edit
            // off when the rules would refuse him.
            if (character->Serial == chosen)
                return editor_->CanLeave(chosen) ? Status::Delete : Status::Cancel;
            if (!canJoin || !editor_->HasRoomInChosenPlace(character->Serial))
                return Status::Disabled;
            return !editor_->SelectedTeam()->IsCharacterInParty(character->Serial) ? Status::Replace
                   : chosen                                                        ? Status::Swap
                                                                                   : Status::Move;
        }
        case Edit::CharacterTable:
            // A character was tapped first: tapping him again cancels, and the other cells wait
            // for a place to be chosen. The test for null keeps the first cell from matching an
            // empty selection.
            return character && character == editor_->SelectedCharacter ? Status::Cancel : Status::Disabled;
        // The cell that takes somebody out was tapped first, so it alone can cancel.
        case Edit::LeftRemove:
            return character ? Status::Disabled : Status::Cancel;
    }
    return canJoin ? Status::Normal : Status::Disabled;
}

void UITeamFormationCharacterList::OnTapCell(UICharacterCellBase& cell) {
    editor_->OnClickedCharacterCell(cell.characterInfo);
}
void UITeamFormationCharacterList::OnChangeStyle(const Shared<Character>& character) {
    // The edit ends first, so that the new cells don't take their status from it. Scrolling comes
    // last, since SetUp goes back to the start and the index has to be that of the new list.
    editor_->EndEdit();
    SetUp(*editor_);
    ScrollToSelectedCharacter(character);
}
