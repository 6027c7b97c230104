/*
 * Lets the player trade one of his monsters for a newcomer. leaving_ holds the choice that the
 * list, the stats panel and the swap button all follow; null stands for the newcomer's own cell.
 * SetUp proposes somebody, taps go through Choose, and the swap button opens a second window whose
 * answer comes back in OnSwapAnswered. Nobody is discharged here: the outcome is left in
 * isCanceled_ and leaving_ to be read from outside.
 */
#include "UIBattleResultMonsterSelectWindow.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/TextOf.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/CharacterSorting.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/CharacterSortButton.h"
#include "ui/features/character/UICharacterStats.h"
#include "ui/features/character/WhoLeaves.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;

COMPONENT(UIBattleResultMonsterSelectWindow);
COMPONENT(UIMonsterSwapConfirmWindow);

static constexpr int kToggleGroup = 11;  // of all cells, the newcomer's among them

void UIBattleResultMonsterSelectWindow::SetUp(const Shared<Character>& monster) {
    // Canceled is the starting answer, so closing the window in any way but a confirmed swap
    // leaves it so.
    isCanceled_ = true;
    leaving_ = nullptr;
    newMonster_ = monster;
    newMonster_->Serial = 1;  // it is shown as if it were the player's
    // Comes before SortedMonsters, which reads the sort key from this button.
    sortButton->Initialize();
    inventoryCountLabel->text =
        FormatText("{0}/{1}", ItemInventoryModel::Get().GetMonsters().size(), ItemInventoryModel::MonsterLimit());
    auto monsters = SortedMonsters();
    // Has to be settled before the rows are shown, as ShowCell marks the one that equals leaving_.
    // The code below also allows for nobody being found.
    leaving_ = WhoLeaves(monsters, [](const Character& one) { return one.CanDiscarded(); });
    // The proposed one moves to the front and the others keep their sorted order: A, B, C, D with
    // C leaving becomes C, A, B, D.
    std::stable_partition(monsters.begin(), monsters.end(),
                          [this](const auto& one) { return one == leaving_; });  // so that he is seen
    ShowMonsters(monsters);
    newMonsterCell->GetObject().SetActive(true);
    newMonsterCell->Setup(
        newMonster_, false,
        {.isSelected = !leaving_, .toggleGroup = kToggleGroup, .onTap = {this, &Me::OnSelectNewMonster}});
    // Brings the swap button and the stats in line with the proposal, as a tap would.
    Choose(leaving_);
}

std::vector<Shared<UIBattleResultMonsterSelectWindow::Character>> UIBattleResultMonsterSelectWindow::SortedMonsters()
    const {
    constexpr auto kPurpose = InventorySortType::MonsterDischarge;
    auto monsters = CharacterSorting::SortedCharacterInventoryInfoDic(sortButton->SortKey(kPurpose), false, kPurpose);
    // The sorted inventory can hold characters who aren't monsters; they have no place in this
    // swap.
    std::erase_if(monsters, [](const auto& one) { return !one->IsMonster; });
    return monsters;
}
void UIBattleResultMonsterSelectWindow::ShowMonsters(const std::vector<Shared<Character>>& monsters) {
    rows_.Show(*tableView, largeCharacterCellBase, monsters, std::bind_front(&Me::ShowCell, this), true);
}
void UIBattleResultMonsterSelectWindow::ShowCell(UICharacterCellLarge& cell, const Shared<Character>& character) {
    cell.Setup(character, BattleFormationModel::IsInTeam(character->Serial),
               {.isSelected = character == leaving_,
                .scroll = scrollView.Get(),
                .toggleGroup = kToggleGroup,
                .onTap = {this, &Me::OnSelectDischargeMonster}});
    // One who can't be discharged stays in the list under a mask. Should he become the choice,
    // Choose disables the swap button and gives the reason.
    cell.SetupDisabledMask(!character->CanDiscarded());
}

// The one place where a choice takes effect. With null the newcomer's stats are shown and the
// button is disabled with the hint to choose; with a monster in use it is disabled for that reason
// instead.
void UIBattleResultMonsterSelectWindow::Choose(const Shared<Character>& leaving) {
    using Type = UICharacterStats::AbilityCharacterType;
    leaving_ = leaving;
    WhyGrey::EnableButton(swapButton, leaving_ && leaving_->CanDiscarded(),
                          leaving_ ? "DIC_WHY_BEAST_IN_USE" : "DIC_WHY_CHOOSE_LEAVING");
    characterStatsUI->GetObject().SetActive(true);
    characterStatsUI->SetUp(leaving_ ? leaving_ : newMonster_, leaving_ ? Type::PartyCharacter : Type::NewCharacter,
                            false, false);
}

void UIBattleResultMonsterSelectWindow::OnClickSwapButton() {
    // Both Data pointers are dereferenced for the confirm window, so without either there is
    // nothing to open.
    if (!leaving_ || !leaving_->Data || !newMonster_->Data)
        return;
    if (!leaving_->CanDiscarded()) {
        CommonDialogManager::Open_Ok(TextOf("DIC_NOT_DISCHARGE"));
        return;
    }
    const auto setUp = [this](UIMonsterSwapConfirmWindow& window) {
        window.SetUp(*leaving_->Data, leaving_->Level, *newMonster_->Data, newMonster_->Level);
        window.ActionOnClosed = {this, &Me::OnSwapAnswered};
    };
    WindowManager::CreateAndOpen<UIMonsterSwapConfirmWindow>({this, setUp});
}
void UIBattleResultMonsterSelectWindow::OnSwapAnswered(WindowBase& window) {
    // Runs however the confirm window was closed, so its flag tells a yes from a mere closing.
    if (!window.GetObject().Get<UIMonsterSwapConfirmWindow>().IsConfirmed())
        return;
    // Set before Close, so that whoever reacts to the closing already finds the answer.
    isCanceled_ = false;
    Close();
}

void UIBattleResultMonsterSelectWindow::OnSortButtonChange() {
    sortButton->OnChange();
    // leaving_ isn't touched, so the choice survives the new order, but it is not moved to the
    // front again as in SetUp.
    ShowMonsters(SortedMonsters());
}
void UIBattleResultMonsterSelectWindow::OnChangeSortOrder() {
    // The list is built anew only if the press has really turned the direction.
    const bool before = sortButton->IsDesc();
    sortButton->OnChangeSortOrder();
    if (sortButton->IsDesc() != before)
        ShowMonsters(SortedMonsters());
}

// ---- One for the other

static void Show(UIItemDataIcon& icon, Label& label, const NorwendData::CharacterData& data, std::uint32_t level) {
    icon.SetupWithLevel(data, static_cast<int>(level));
    label.text = FormatText("{0}\nLv{1}", data.name.Str(), level);
}
void UIMonsterSwapConfirmWindow::SetUp(const NorwendData::CharacterData& fromData, std::uint32_t fromLevel,
                                       const NorwendData::CharacterData& toData, std::uint32_t toLevel) {
    // A window that is closed without OnConfirm thus counts as a no.
    isConfirmed_ = false;
    Show(*fromIcon, *fromLabel, fromData, fromLevel);
    Show(*toIcon, *toLabel, toData, toLevel);
}
void UIMonsterSwapConfirmWindow::OnConfirm() {
    isConfirmed_ = true;
    Close();
}
