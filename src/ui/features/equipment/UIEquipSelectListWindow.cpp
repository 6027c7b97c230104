/*
 * Shows pieces to choose from, or merely to look at, sorted by rarity and compared with what is
 * worn. SetUp takes the whole choice, fills a cell for each piece and passes a tap on to the
 * caller's callback. SetupSelectCell builds on the common cell and replaces its values with those
 * for the comparison. Cancelling has a callback of its own.
 */
#include "UIEquipSelectListWindow.h"

#include <algorithm>

#include "core/constants/SEID.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/ItemData.h"
#include "masterdata/lookups/Items.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using NorwendData::ArmorParam;

COMPONENT(UIEquipmentSelectCell);
COMPONENT(UIEquipSelectListWindow);

void UIEquipmentSelectCell::SetupSelectCell(const Equipment& equipmentInfo, const ArmorParam& param,
                                            const ArmorParam* current) {
    // Has to come first, because it writes the piece's own values into both columns, which the
    // calls below replace.
    SetUp(equipmentInfo, nullptr, 0);
    SetCharacterParameterLabel(param);
    UIUtility::SetLabelText(countLabel, AmountText(equipmentInfo->Count));
    UIUtility::SetActive(setEquipmentButton, current != nullptr);
    // No current values means that the cell only informs: no button and no differences. Otherwise
    // 120 against a worn 150 gives -30, shown as 30 with the down arrow.
    if (current)
        SetEquipmentParameterLabel(ItemTableHelper::SubtractArmorParam(param, *current));
    else
        HideEquipmentParameterLabel();
    // The worn values count as well, so a row that the new piece lacks stays visible as a loss.
    HideRowsWithout({param, current ? *current : ArmorParam()});
}

void UIEquipSelectListWindow::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}
void UIEquipSelectListWindow::Close() {
    PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
}

void UIEquipSelectListWindow::SetUp(Choice choice, const Callback<const Equipment&>& onSelectEquipment,
                                    const Callback<>& onClickClose) {
    onSelectEquipment_ = onSelectEquipment;
    onClickClose_ = onClickClose;
    title->text = choice.isOnlyShowEquipmentInfo ? titleShowListKey : titleChoiceKey;
    // Removing is offered just for auxiliary equipment, and only if there is something to compare
    // with.
    UIUtility::SetActive(RemoveButtonRoot, choice.isAuxiliary && choice.current);
    UIUtility::SetActive(descriptionLabel, choice.equipments.empty());
    const bool isCompared = !choice.isOnlyShowEquipmentInfo && !choice.equipments.empty();
    // The hint at index 0 is for pieces without runes, the one at 1 for those with them. Both are
    // hidden if the list is empty or only informs.
    for (std::size_t i = 0; i < comparisonHints.size(); ++i)
        UIUtility::SetActive(comparisonHints.Get(i), isCompared && choice.hasRunes == (i == 1));
    const auto rarityOf = [](const Equipment& piece) { return OrEmpty(piece->Data).rarity; };
    // Lowest rarity first; pieces of equal rarity keep the caller's order. The choice was passed
    // by value, so the caller's list isn't rearranged.
    std::stable_sort(choice.equipments.begin(), choice.equipments.end(),
                     [&](const Equipment& a, const Equipment& b) { return rarityOf(a) < rarityOf(b); });
    // With nothing worn the zeros make the full values appear as gains. Cells get a pointer to
    // this local, so they may use it only during their setup.
    const ArmorParam current = choice.current.value_or(ArmorParam());
    cells_.Show(table, cellBase, choice.equipments, [&](UIEquipmentSelectCell& cell, const Equipment& piece) {
        cell.SetupSelectCell(
            piece,
            choice.isAuxiliary ? ItemTableHelper::GetAuxiliaryArmorParam(OrEmpty(piece->Data)) : piece->NowArmorParam,
            choice.isOnlyShowEquipmentInfo ? nullptr : &current);
        // A tap doesn't close the window; the receiver can do that through CloseOpen.
        cell.onTapChangeEquipment = {
            this, [this](const Equipment& chosen, int, std::uint8_t) { onSelectEquipment_(chosen); }};
    });
    table->Reposition();
    scrollView->ResetPosition();
}

UIEquipmentSelectCell* UIEquipSelectListWindow::GetCell(std::size_t index) const {
    // The index follows the sorted order and not the caller's; beyond the last cell the result is
    // null.
    return index < cells_.size() ? &cells_[index] : nullptr;
}

void UIEquipSelectListWindow::OnClickCancel() {
    // The caller hears of the cancelling before the window closes.
    onClickClose_();
    Close();
}
void UIEquipSelectListWindow::CloseOpen() {
    // Does nothing unless this window is the active one, so a caller needn't check first.
    if (WindowManager::IsActiveWindow(WindowIndex::UIEquipSelectListWindow))
        WindowManager::Close(WindowIndex::UIEquipSelectListWindow);
}
