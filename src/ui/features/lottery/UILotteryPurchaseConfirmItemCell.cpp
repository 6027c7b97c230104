#include "UILotteryPurchaseConfirmItemCell.h"

#include "UILotteryResultItemCell.h"
#include "engine/ComponentType.h"
#include "masterdata/Records.h"
#include "masterdata/lookups/Characters.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/Enums.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UILotteryPurchaseConfirmItemCell);

using namespace Norwend::Network::mission_protocol;
using Norwend::Models::ItemInventoryModel;
using Norwend::Zoz::CharacterTableHelper;

void UILotteryPurchaseConfirmItemCell::SetUp(const Info& info) {
    itemCode_ = info.Data->itemCode;
    UIUtility::SetActive(newSprite, info.Data->newFlag == 1);
    UIUtility::SetActive(pickupSprite, info.Data->pickupFlag == 1 && info.Data->newFlag == 0);
    UILotteryResultItemCell::ShowItem(*icon, info.ItemData(), info.Data->itemCount);
    SetDisableFilter(false);
}

void UILotteryPurchaseConfirmItemCell::SetUp(std::uint32_t lotteryType, const Info& info) {
    SetUp(info);
    const auto character = CharacterTableHelper::GetCharacterData(itemCode_);
    const bool isOwned =
        character && ItemInventoryModel::Get().GetCharacterFromBase(character->baseCharacterCode) != nullptr;
    SetDisableFilter(lotteryType == enum_lottery_type::WHITELIST_POSSESSED       ? !isOwned
                     : lotteryType == enum_lottery_type::WHITELIST_NOT_POSSESSED ? isOwned
                                                                                 : true);
}

void UILotteryPurchaseConfirmItemCell::SetDisableFilter(bool isDisabled) {
    isDisabled_ = isDisabled;
    UIUtility::SetActive(filter, isDisabled);
}
void UILotteryPurchaseConfirmItemCell::OnClickCell() {
    if (!isDisabled_)
        OnTapCell.Raise(itemCode_);
}
