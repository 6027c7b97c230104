/*
 * Declares the window that offers the swap and the smaller one that asks for confirmation. Both
 * report by flags that are read after closing, and both flags start as a no. The first opens the
 * second and copies its yes into isCanceled_.
 */
#pragma once
#include "ui/features/character/UICharacterCells.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Button;
class CharacterSortButton;
class Label;
class ScrollView;
class UICharacterStats;
class UIItemDataIcon;

// A monster wants to join, but the player has no room for it: he may let one of his others go.
class UIBattleResultMonsterSelectWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    // Writes to the object it is given: the monster's Serial becomes 1.
    void SetUp(const Shared<Character>& monster);
    bool IsCanceled() const { return isCanceled_; }
    // Follows the current choice even if the swap was never confirmed, so IsCanceled has to be
    // asked as well.
    std::uint32_t SwapedMonsterSerialId() const { return leaving_ ? leaving_->Serial : 0; }  // who goes; 0: nobody

private:
    std::vector<Shared<Character>> SortedMonsters() const;
    void ShowMonsters(const std::vector<Shared<Character>>& monsters);
    void ShowCell(UICharacterCellLarge& cell, const Shared<Character>& character);
    void OnSelectDischargeMonster(UICharacterCellBase& cell) { Choose(cell.characterInfo); }
    // Choosing the newcomer means that nobody leaves, which Choose disables the swap button for.
    void OnSelectNewMonster(UICharacterCellBase&) { Choose(nullptr); }
    void Choose(const Shared<Character>& leaving);
    void OnClickSwapButton();
    void OnSwapAnswered(WindowBase& window);
    void OnCloseButton() { Close(); }
    void OnSortButtonChange();
    void OnChangeSortOrder();

    Bound<ScrollView> scrollView{"scrollView"};
    Bound<CarouselTableView> tableView{"tableView"};
    Bound<UICharacterCellLarge> newMonsterCell{"newMonsterCell"};
    Template<UICharacterCellLarge> largeCharacterCellBase{"largeCharacterCellBase"};
    Bound<Button> swapButton{"swapButton"};
    Bound<Label> inventoryCountLabel{"inventoryCountLabel"};
    Bound<CharacterSortButton> sortButton{"sortButton"};
    Bound<UICharacterStats> characterStatsUI{"characterStatsUI"};
    using Me = UIBattleResultMonsterSelectWindow;
    // The two sorting handlers are marked Absent, unlike the swap handler.
    Handler onSort_{"OnSortButtonChange", this, &Me::OnSortButtonChange, Absent},
        onOrder_{"OnChangeSortOrder", this, &Me::OnChangeSortOrder, Absent},
        onSwap_{"OnClickSwapButton", this, &Me::OnClickSwapButton};
    BackHandler onClose_{"OnCloseButton", this, &Me::OnCloseButton};

    TableRows<Shared<Character>, UICharacterCellLarge> rows_;
    // newMonster_ must be set before Choose runs, since its stats are shown whenever leaving_ is
    // null.
    Shared<Character> newMonster_, leaving_;
    bool isCanceled_ = true;
};

// The last question before one monster goes for another.
class UIMonsterSwapConfirmWindow : public WindowBase {
public:
    // The data is used during the call to fill icons and labels; no reference to it is kept in the
    // window.
    void SetUp(const NorwendData::CharacterData& fromData, std::uint32_t fromLevel,
               const NorwendData::CharacterData& toData, std::uint32_t toLevel);
    bool IsConfirmed() const { return isConfirmed_; }

private:
    void OnCancel() { Close(); }
    void OnConfirm();
    Bound<UIItemDataIcon> fromIcon{"fromIcon"}, toIcon{"toIcon"};
    Bound<Label> fromLabel{"fromLabel"}, toLabel{"toLabel"};
    // Going back is a cancel: it closes without setting isConfirmed_.
    BackHandler onCancel_{"OnCancel", this, &UIMonsterSwapConfirmWindow::OnCancel};
    Handler onConfirm_{"OnConfirm", this, &UIMonsterSwapConfirmWindow::OnConfirm};
    bool isConfirmed_ = false;
};
