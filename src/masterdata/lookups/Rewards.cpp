/*
 * Turns a reward's item code and count into the items received, opening a pack through the lottery
 * tables.
 */
#include "Rewards.h"

#include "masterdata/AddCounted.h"
#include "masterdata/DataUtility.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotteryItemData.h"
#include "protocol/enum_item_code_token.h"

namespace Norwend::Zoz {

std::vector<NorwendData::ItemCountData> RewardItems(std::uint64_t itemCode, std::uint32_t count,
                                                    const NorwendData::NorwendDatabase& tables) {
    std::vector<NorwendData::ItemCountData> items;
    // Drops empty codes and zero counts before they reach the list.
    const auto add = [&](std::uint64_t code, std::uint32_t number) {
        if (code && number)
            AddCounted(items, {code, number}, &NorwendData::ItemCountData::code);
    };
    // Pack contents are multiplied by count: two packs with 3 of an item add 6. A pack inside a
    // pack is added as an item, not opened.
    if (DataUtility::ToCodeToken(itemCode) != Network::mission_protocol::enum_item_code_token::packitem)
        add(itemCode, count);
    else
        for (const auto& draw : OrEmpty(tables.LotteryTable.Find(itemCode)).lotteryDrawList)
            for (const auto& item : tables.LotteryItemTable.Find(draw.lotteryItemDataCode))
                add(item.itemCode, item.itemCount * count);
    return items;
}

}  // namespace Norwend::Zoz
