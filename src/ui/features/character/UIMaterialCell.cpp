/*
 * Shows an item with its required and owned counts, and marks a shortage. Setup does the common
 * work: icon, label visibility, texts, colour and badge. The variants for evolution and equipment
 * boards call it first, then set the depth, and some replace the plain count texts with their own
 * form.
 */
#include "UIMaterialCell.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/DataUtility.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_item_code_token.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UIMaterialCell);

void UIMaterialCell::Setup(const Item& itemInfo, Count requiredCount, Count ownedCount, bool isAcquirable) {
    // Short only if both counts are given and fewer are owned than required: 3 of 5 is short, 5 of
    // 5 is not. With either count left out there is nothing to compare, and the owned label keeps
    // its normal colour.
    const bool isShort = requiredCount && ownedCount && *ownedCount < *requiredCount;
    itemIcon->Setup(itemInfo, isAcquirable);
    UIUtility::SetActive(requiredMaterialCountLabel, requiredCount.has_value());
    UIUtility::SetActive(ownedMaterialCountLabel, ownedCount.has_value());
    requiredMaterialCountLabel->text = requiredCount ? RequiredText(*requiredCount) : "";
    ownedMaterialCountLabel->text = ownedCount ? AmountText(*ownedCount) : "";
    ownedMaterialCountLabel->color = isShort ? Color{1, 0, 0, 1} : normalTextColor.Get();
    // Where nothing is missing, the counts have its room.
    UIUtility::SetActive(badgeController, isAcquirable && isShort && !IsUnique(itemInfo.Code));
}
// Both anima tokens are excluded before the stacked item table is asked, so they never count as
// unique here.
bool UIMaterialCell::IsUnique(std::uint64_t itemCode) const {
    const auto token = DataUtility::ToCodeToken(itemCode);
    return token != Token::anima && token != Token::anima2 && StackedItemTableHelper::IsUniqueItem(itemCode);
}

// Icon and both labels move together, so that the cell keeps one depth within its window.
void UIMaterialCell::SetDepth(int depth) {
    itemIcon->startDepth = depth;
    requiredMaterialCountLabel->depth = depth;
    ownedMaterialCountLabel->depth = depth;
}

void UIMaterialCell::SetUpEvolutionCostCell(const Item& itemInfo, std::uint32_t requiredCount, std::uint32_t ownedCount,
                                            bool isAcquirable) {
    constexpr int kDepth = 7;
    Setup(itemInfo, requiredCount, ownedCount, isAcquirable);
    SetDepth(kDepth);
    // Must follow Setup, which has already written RequiredText into this label. With 3 owned of 5
    // the two labels read "3" and "/5".
    requiredMaterialCountLabel->text = "/" + AmountText(requiredCount);
}
void UIMaterialCell::SetUpEquipmentBoardCostCell(const Item& itemInfo, std::uint32_t requiredCount,
                                                 std::uint32_t ownedCount, int depth) {
    Setup(itemInfo, requiredCount, ownedCount, false);
    SetDepth(depth);
    // Both texts replace those from Setup; the shortage colour that Setup chose stays.
    requiredMaterialCountLabel->text = "×" + AmountText(requiredCount);
    ownedMaterialCountLabel->text = TextOf("DIC_EQUIP_BOARD_OWNERD_MSG") + AmountText(ownedCount);
}
void UIMaterialCell::SetUpEquipmentBoardRequiredMaterialItem(const Item& itemInfo, std::uint32_t requiredCount,
                                                             int depth) {
    // An empty owned count hides that label and rules out a shortage.
    Setup(itemInfo, requiredCount, {}, false);
    SetDepth(depth);
}
void UIMaterialCell::SetUpEquipmentBoardOwnerdItem(const Item& itemInfo, std::uint32_t ownedCount, int depth) {
    Setup(itemInfo, {}, ownedCount, false);
    SetDepth(depth);
}

void UIMaterialCell::OnClickSource() {
    itemIcon->onClick();
}
