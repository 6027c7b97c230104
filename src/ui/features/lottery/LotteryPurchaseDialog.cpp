#include "LotteryPurchaseDialog.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/DataUtility.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/lottery/LotteryInfo.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_lottery_type.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(LotteryPurchaseDialog);

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;
using Norwend::Network::mission_protocol::enum_lottery_type;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

static bool MayGiveKnownHero(const NorwendData::LotteryData& lottery) {
    const auto isKnown = [](const NorwendData::LotteryItemData& row) {
        return DataUtility::ToCodeToken(row.itemCode) == Token::character &&
               ItemInventoryModel::Get().HasCharacterByBaseCode(DataUtility::CodeToBaseCode(row.itemCode));
    };
    return std::ranges::any_of(lottery.lotteryDrawList, [&](const auto& draw) {
        return draw.lotteryType == enum_lottery_type::NORMAL &&
               std::ranges::any_of(LotteryTableHelper::GetLotteryItemList(draw.lotteryItemDataCode), isKnown);
    });
}

void LotteryPurchaseDialog::SetUpLotteryPurchase(const LotteryInfo& info) {
    const auto& lottery = *info.Data;
    productIcon->Set(lottery.icon);
    productNameLabel->text = lottery.name.Str();

    const std::int32_t token = DataUtility::ToCodeToken(lottery.priceCode);
    const bool isPaid = DataUtility::IsPaymentStone(lottery.priceCode);
    const auto price = ItemTableHelper::GetItemData(lottery.priceCode, token);
    const auto& inventory = ItemInventoryModel::Get();
    const std::int64_t held =
        isPaid ? inventory.GetPaymentStoneCount() : inventory.GetPossessionCount(lottery.priceCode);
    for (auto& root : paymentRoots)
        root.SetActive(isPaid);
    costItemIcon->Set(price.Icon);
    ownItemIcon->Set(price.Icon);
    costLabel->text = AmountText(lottery.priceCount);
    ownCountLabel->text = AmountText(held);
    const bool isShort = held < static_cast<std::int64_t>(lottery.priceCount);
    costLabel->color = isShort ? shortColor.Get() : normalColor.Get();

    const bool isStone = token == Token::stone;
    warningLabel->text = isStone && isPaid ? TextOf("DIC_LOTTERY_PURCHASE_PAYMENT_STONE_WARNING")
                         : isStone || token == Token::gold
                             ? FormatText(TextOf("DIC_LOTTERY_PURCHASE_WARNING"), price.Name)
                             : "";
    UIUtility::SetActive(knownHeroNote, MayGiveKnownHero(lottery));
    UIUtility::SetActive(classificationLabel, isStone && !isPaid);
    if (isStone && !isPaid)
        classificationLabel->text = inventory.GetStoneClassificationText();
}
