#include "LotteryResultItem.h"

#include "protocol/enum_bought_lottery_pack_item_bonustype.h"

using BonusType = Norwend::Network::mission_protocol::enum_bought_lottery_pack_item_bonustype;

LotteryResultItem::LotteryResultItem(const Record& record)
    : itemCode(record.item_code),
      itemCount(record.item_count),
      isBouns(record.bonustype == BonusType::bonus),
      isExtraBouns(record.bonustype == BonusType::extrabonus),
      hasExtraBouns(record.bonustype == BonusType::withbonus) {
    if (record.convertitems.empty())
        return;
    convertedCode = itemCode;
    itemCode = record.convertitems.front().item_code;
    itemCount = record.convertitems.front().item_count;
}
