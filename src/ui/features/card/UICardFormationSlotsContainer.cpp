/*
 * Fills the cells of a deck with its cards, covers them with a reason while the deck can't be
 * used, and frames the chosen one.
 */
#include "UICardFormationSlotsContainer.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICardFormationSlotCell);
COMPONENT(UICardFormationSlotsContainer);

void UICardFormationSlotsContainer::SetUp(Ptr<const Norwend::Models::BattleFormationCardInfo> info,
                                          const Callback<int>& onTapSlot) {
    // Without a deck, Places() stands in; a cell beyond the end of the list gets null.
    const auto cards = info ? info->CardInfos() : Norwend::Models::BattleFormationCardInfo::Places();
    for (std::size_t i = 0; i < slotCells.size(); ++i) {
        slotCells[i].Index = static_cast<int>(i);
        slotCells[i].onTapSlot = onTapSlot;
        slotCells[i].SetUp(i < cards.size() ? cards[i] : nullptr);
    }
}

void UICardFormationSlotsContainer::SetDisable(bool isDisable, const std::string& description) {
    UIUtility::SetActive(disabledObject, isDisable);
    disabledLabel->text = description;
}

// Index is set in SetUp, so that comes first; -1 matches no cell and clears every frame.
void UICardFormationSlotsContainer::SetFrameActive(int index) {
    for (auto& cell : slotCells)
        cell.SetSelectState(cell.Index == index);
}
