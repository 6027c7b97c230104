/*
 * Puts the possible prizes in order and lays them out on pages of cells. SetUp() writes the
 * heading, switches the empty label, and passes the ordered list on; taps on the cells go to the
 * list's own callback.
 */
#include "UILotteryPurchaseConfirmItemList.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/TextOf.h"

COMPONENT(UILotteryPurchaseConfirmItemList);

using namespace Norwend::Zoz;
using Infos = UILotteryPurchaseConfirmItemList::Infos;

std::string UILotteryPurchaseConfirmItemList::AddRarityText(std::int32_t rarity, const std::string& baseText) {
    return rarity ? TextOf("DIC_LOTTERY_CONFIRM_LIST_RARITY_" + std::to_string(rarity)) + baseText : baseText;
}

// Those that the lottery is for come first, then what is new; all of one thing stand together.
static Infos Ordered(Infos infos) {
    const auto rank = [](const LotteryItemInfo& info) {
        // False sorts before true, so a flag that is set comes first: a pickup that isn't new,
        // (false, true), stands before a new one that isn't a pickup, (true, false). The stable
        // sort keeps the given order among equals.
        return std::pair(info.Data->pickupFlag == 0, info.Data->newFlag == 0);
    };
    std::stable_sort(infos.begin(), infos.end(), [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
    Infos grouped;
    for (const LotteryItemInfo& info : infos) {
        const auto same = std::find_if(grouped.rbegin(), grouped.rend(), [&](const LotteryItemInfo& other) {
            return other.Data->itemCode == info.Data->itemCode;
        });
        // The search runs from the back, and base() of the match is the place just behind it. So
        // A, B, A becomes A, A, B, and a group stands where its best-ranked member was.
        grouped.insert(same == grouped.rend() ? grouped.end() : same.base(), info);
    }
    return grouped;
}

void UILotteryPurchaseConfirmItemList::SetUp(Infos infoList, std::int32_t token, std::int32_t rarity) {
    headerLabel->text =
        token ? AddRarityText(rarity, TextOf("DIC_LOTTERY_CONFIRM_LIST_TOKEN_" + std::to_string(token))) : "";
    // This has to be read before the list is moved from below.
    UIUtility::SetActive(emptyLabel, infoList.empty());
    cells_.Fill(*pages, page, itemCell, Ordered(std::move(infoList)), cellCount,
                [this](UILotteryPurchaseConfirmItemCell& cell, const LotteryItemInfo& info) {
                    cell.SetUp(info);
                    cell.OnTapCell = OnTapCell;
                });
}
