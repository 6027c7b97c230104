/*
 * Shows one possible prize and decides whether it can be tapped. SetUp() asks CanBeDrawn(), and
 * the answer drives both the filter over the cell and the check in OnClickCell().
 */
#include "UILotteryPurchaseConfirmItemCell.h"

#include "UILotteryResultItemCell.h"
#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/lookups/Characters.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_lottery_type.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UILotteryPurchaseConfirmItemCell);

using namespace Norwend::Network::mission_protocol;
using Norwend::Models::ItemInventoryModel;
using Norwend::Zoz::CharacterTableHelper;

// Lotteries for those whom the player has, or hasn't, can't give the others.
static bool CanBeDrawn(const NorwendData::LotteryItemData& row) {
    const auto character = CharacterTableHelper::GetCharacterData(row.itemCode);
    // Ownership goes by the base character, so having another character with the same base code
    // counts. An item with no character data counts as not owned: WHITELIST_POSSESSED refuses it
    // and WHITELIST_NOT_POSSESSED lets it through.
    const bool isOwned = character && ItemInventoryModel::Get().GetCharacterFromBase(character->baseCharacterCode);
    switch (row.lotteryType) {
        case enum_lottery_type::WHITELIST_POSSESSED:
            return isOwned;
        case enum_lottery_type::WHITELIST_NOT_POSSESSED:
            return !isOwned;
        case enum_lottery_type::BLACKLIST_POSSESSED:
        case enum_lottery_type::BLACKLIST_NOT_POSSESSED:
            return false;
        default:
            return true;
    }
}

void UILotteryPurchaseConfirmItemCell::SetUp(const Info& info) {
    itemCode_ = info.Data->itemCode;
    UIUtility::SetActive(newSprite, info.Data->newFlag == 1);
    // The new mark wins: with both flags at 1, only newSprite is shown.
    UIUtility::SetActive(pickupSprite, info.Data->pickupFlag == 1 && info.Data->newFlag == 0);
    UILotteryResultItemCell::ShowItem(*icon, info.ItemData(), info.Data->itemCount);
    SetDisableFilter(!CanBeDrawn(*info.Data));
}
void UILotteryPurchaseConfirmItemCell::SetDisableFilter(bool isDisabled) {
    // The flag and the filter change together here, so what looks disabled also ignores taps.
    isDisabled_ = isDisabled;
    UIUtility::SetActive(filter, isDisabled);
}
void UILotteryPurchaseConfirmItemCell::OnClickCell() {
    if (!isDisabled_)
        OnTapCell(itemCode_);
}
