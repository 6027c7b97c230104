/*
 * Finds shop tabs, the items on sale in them and the lotteries. A shop code and a tab category
 * lead to a line-up row, whose line-up code in turn selects the items sold under that tab. Lottery
 * steps form a chain in which each row names only its predecessor, so going back follows a field
 * and going forward searches for the row that points here. Nothing is kept here between calls, but
 * the sales lookups that go through CurrentSale depend on the clock.
 */
#include "Shops.h"

#include <algorithm>
#include <set>

#include "masterdata/DataUtility.h"
#include "masterdata/LotteryAnimaConvRateData.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/LotterySaleSettingData.h"
#include "masterdata/LotteryWhiteCharacterTableData.h"
#include "masterdata/LotteryWishListData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/ShopData.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/TableTime.h"

namespace Norwend::Zoz {

using namespace NorwendData;

// Leaves out rows whose shop item code is not in ShopItemTable, so each row returned has an entry
// for GetShopItemList to find.
Rows<ShopData> ShopTableHelper::GetShop(std::uint32_t shopCode) {
    return AllRows(Tables().ShopTable.Find(shopCode),
                   [](const ShopData& row) { return Tables().ShopItemTable.Contains(row.shopItemCode); });
}
List<ShopItemData> ShopTableHelper::GetShopItemList(std::uint32_t shopItemCode) {
    return Tables().ShopItemTable.Find(shopItemCode);
}
Ptr<const ShopTabLineUpData> ShopTableHelper::GetShopTabLineUpData(std::uint32_t shopCode, std::uint32_t tabCategory) {
    return Tables().ShopTabLineUpTable.Find(shopCode).Find(tabCategory);
}
Rows<ShopTabLineUpData> ShopTableHelper::GetShopTabLineUpDataByLibraryToShop() {
    return AllRows(Tables().ShopTabLineUpTable, &ShopTabLineUpData::isLibraryToShop, true);
}
// Searches the tabs of all shops, since the line-up code is not a key of this table.
Ptr<const ShopTabLineUpData> ShopTableHelper::GetShopTabLineUpDataByLineupCode(std::uint32_t lineupCode) {
    return FirstRow(Tables().ShopTabLineUpTable, &ShopTabLineUpData::shoplineupCode, lineupCode);
}
// A tab without a row counts as being on page 1.
std::uint32_t ShopTableHelper::GetPageNumber(std::uint32_t shopCode, std::uint32_t tabCategory) {
    const auto row = GetShopTabLineUpData(shopCode, tabCategory);
    return row ? row->pageNumber : 1;
}
// Gives 0 for a shop without tabs, whereas GetPageNumber falls back to 1.
std::uint32_t ShopTableHelper::GetMaxPageNumber(std::uint32_t shopCode) {
    std::uint32_t last = 0;
    for (const auto& row : AllRows(Tables().ShopTabLineUpTable.Find(shopCode)))
        last = std::max(last, row->pageNumber);
    return last;
}

// Picks the flagged tab with the lowest priority number on the page. With priorities 3, 1 and 2,
// of which only 3 and 2 are flagged, the tab with 2 is chosen.
std::optional<SHOP_CATEGORY> ShopTableHelper::GetCategoryShowOnChangePage(std::uint32_t shopCode,
                                                                          std::uint32_t pageNumber) {
    auto page = AllRows(Tables().ShopTabLineUpTable.Find(shopCode), &ShopTabLineUpData::pageNumber, pageNumber);
    // Sorts a list of row pointers, so the table keeps its order. Being stable, the sort leaves
    // tabs of equal priority in table order.
    std::stable_sort(page.begin(), page.end(), [](const auto& a, const auto& b) { return a->priority < b->priority; });
    for (const auto& row : page)
        if (row->shouldShowOnChangePage)
            return static_cast<SHOP_CATEGORY>(row->tabCategory);
    return std::nullopt;
}

std::int32_t ShopTableHelper::CompareByPriority(std::uint32_t shopCode, std::int32_t left, std::int32_t right) {
    const auto a = GetShopTabLineUpData(shopCode, static_cast<std::uint32_t>(left));
    const auto b = GetShopTabLineUpData(shopCode, static_cast<std::uint32_t>(right));
    // Negative when the left tab comes first: priorities 2 and 5 give -3. A tab without a row also
    // gives 0, so 0 does not prove equal priorities.
    return a && b ? static_cast<std::int32_t>(a->priority - b->priority) : 0;
}

Rows<ShopTabLineUpData> ShopTabLineUpTableHelper::ShopTabLineUpDatas() {
    return AllRows(Tables().ShopTabLineUpTable);
}
// Searches the tabs of one shop only, while GetShopTabLineUpData below goes through all shops.
Ptr<const ShopTabLineUpData> ShopTabLineUpTableHelper::GetShopTabLineUpDataByShopCode(std::uint32_t shopCode,
                                                                                      std::uint32_t lineupCode) {
    return FirstRow(Tables().ShopTabLineUpTable.Find(shopCode), &ShopTabLineUpData::shoplineupCode, lineupCode);
}
Ptr<const ShopTabLineUpData> ShopTabLineUpTableHelper::GetShopTabLineUpData(std::uint32_t lineupCode) {
    return ShopTableHelper::GetShopTabLineUpDataByLineupCode(lineupCode);
}

Ptr<const ShopTabLineUpItemData> ShopTabLineUpItemTableHelper::Get(std::uint32_t code) {
    return Tables().ShopTabLineUpItemTable.Find(code);
}
// The first of several sales that is running, else the first.
static Ptr<const ShopTabLineUpItemData> CurrentSale(const Rows<ShopTabLineUpItemData>& sales) {
    // Both front() and the fallback below need at least one row.
    if (sales.empty())
        return nullptr;
    const std::int64_t now = FromTableTime(TableTimeNow()).ToUnix();
    // Both ends belong to the sale, and an expiredAt of 0 means that it has no end. A sale from
    // 100 to 200 runs at 100 and at 200 but not at 201; with expiredAt 0 it still runs at 201.
    const auto running = std::find_if(sales.begin(), sales.end(), [=](const auto& row) {
        return row->activateAt <= now && (!row->expiredAt || now <= row->expiredAt);
    });
    // If none is running, the first row is returned all the same, so a result that is not null
    // does not prove that the item can be bought now.
    return running == sales.end() ? sales.front() : *running;
}
Ptr<const ShopTabLineUpItemData> ShopTabLineUpItemTableHelper::GetByItemCode(std::uint64_t itemCode) {
    return CurrentSale(RowsBy<&ShopTabLineUpItemData::itemCode>(Tables().ShopTabLineUpItemTable, itemCode));
}
Ptr<const ShopTabLineUpItemData> ShopTabLineUpItemTableHelper::GetPointShopData(std::uint64_t shopItemCode,
                                                                                std::uint64_t priceCode) {
    constexpr std::uint64_t kStone = 13'000'000'000;
    // A priceCode of 0 or 1 does not name a price: any row for the item then fits unless its price
    // is kStone. From 2 on the price must match exactly, and kStone itself can be asked for that
    // way.
    return FirstRow(Tables().ShopTabLineUpItemTable, [&](const ShopTabLineUpItemData& row) {
        return row.shopItemCode == shopItemCode &&
               (priceCode >= 2 ? row.priceCode == priceCode : row.priceCode != kStone);
    });
}
Rows<ShopTabLineUpItemData> ShopTabLineUpItemTableHelper::GetListByToken(std::int32_t token) {
    return AllRows(Tables().ShopTabLineUpItemTable,
                   [&](const ShopTabLineUpItemData& row) { return DataUtility::ToCodeToken(row.itemCode) == token; });
}
Rows<ShopTabLineUpItemData> ShopTabLineUpItemTableHelper::GetByTabLineupCode(std::uint32_t lineupCode) {
    return RowsBy<&ShopTabLineUpItemData::tabCode>(Tables().ShopTabLineUpItemTable, lineupCode);
}
// A character fits if it is among the releaseValues of a row with this release condition. Other
// conditions are passed over even when they hold the same number.
Ptr<const ShopTabLineUpItemData> ShopTabLineUpItemTableHelper::GetByAcquiredCharacterBaseCode(
    std::uint64_t baseCharacterCode) {
    constexpr std::uint32_t kGetCharacter = 5;
    return CurrentSale(AllRows(Tables().ShopTabLineUpItemTable, [&](const ShopTabLineUpItemData& row) {
        return row.releaseCondition == kGetCharacter && row.releaseValues.Contains(baseCharacterCode);
    }));
}

// Shop code 0 stands for no shop and is answered without a look at the table.
Ptr<const ShopCategoryData> ShopCategoryTableHelper::Get(std::uint32_t shopCode) {
    return shopCode ? Tables().ShopCategoryTable.Find(shopCode) : nullptr;
}
Ptr<const ListingShopData> ListingShopTableHelper::GetShopData(std::uint32_t code) {
    return Tables().PartialData->ListingShopTable.Find(code);
}

// ---- Lotteries

Ptr<const LotteryData> LotteryTableHelper::GetLotteryData(std::uint64_t lotteryCode) {
    return Tables().LotteryTable.Find(lotteryCode);
}
List<LotteryItemData> LotteryTableHelper::GetLotteryItemList(std::uint32_t code) {
    return Tables().LotteryItemTable.Find(code);
}
// The test for an empty table must come first, because begin() then points at no entry.
std::uint64_t LotteryTableHelper::GetDebugLotteryCode() {
    return Tables().LotteryTable.empty() ? 0 : Tables().LotteryTable.begin()->key;
}
Ptr<const LotteryCategoryData> LotteryTableHelper::GetLotteryCategoryData(std::uint64_t code) {
    return Tables().LotteryCategoryTable.Find(code);
}
List<LotterySaleSettingData> LotteryTableHelper::GetLotterySaleSettingDataList() {
    return Tables().LotterySaleSettingTable;
}
// A sale setting joins two packs, and either of them leads to the same row.
Ptr<const LotterySaleSettingData> LotteryTableHelper::GetLotterySaleSettingData(std::uint64_t packCode) {
    return FirstRow(GetLotterySaleSettingDataList(), [&](const LotterySaleSettingData& row) {
        return row.leftPackCode == packCode || row.rightPackCode == packCode;
    });
}

// An empty optional means an unknown lottery, an empty list one without pick-ups. Codes are not
// made unique: an item picked up in two draws appears twice.
std::optional<std::vector<std::uint64_t>> LotteryTableHelper::GetPickUpItemCodeList(std::uint64_t lotteryCode) {
    const auto lottery = GetLotteryData(lotteryCode);
    if (!lottery)
        return std::nullopt;
    std::vector<std::uint64_t> codes;
    for (const auto& draw : lottery->lotteryDrawList)
        for (const auto& item : GetLotteryItemList(draw.lotteryItemDataCode))
            if (item.pickupFlag == 1)
                codes.push_back(item.itemCode);
    return codes;
}

bool LotteryTableHelper::IsStepUpGacha(std::uint64_t lotteryCode) {
    const auto lottery = GetLotteryData(lotteryCode);
    // The cast turns a missing row into false and a marked one into true.
    if (!lottery || lottery->isStepUpGacha)
        return static_cast<bool>(lottery);
    // The first step of a chain may be unmarked.
    const auto& next = RowsBy<&LotteryData::prevStepLotteryCode>(Tables().LotteryTable, lotteryCode);
    // One marked successor is enough. An unmarked lottery without successors is not a step-up.
    return std::any_of(next.begin(), next.end(), [](const auto& row) { return row->isStepUpGacha; });
}
// Code 0 must be stopped here: prevStepLotteryCode is 0 where a chain begins, so a search for 0
// would return the start of some unrelated chain.
Ptr<const LotteryData> LotteryTableHelper::GetNextStepUpGacha(std::uint64_t lotteryCode) {
    return lotteryCode ? FirstRowBy<&LotteryData::prevStepLotteryCode>(Tables().LotteryTable, lotteryCode) : nullptr;
}

// Adds up purchases, not steps, and includes the given lottery itself. To count only what comes
// before a step, pass its predecessor, as GetTotalStepCount does.
std::uint32_t LotteryTableHelper::GetTotalPrevStepCount(std::uint64_t lotteryCode) {
    std::uint32_t sum = 0;
    std::set<std::uint64_t> seen;
    // Ends at code 0 or at a code already visited, so rows that point at each other in a circle
    // cannot loop forever.
    for (std::uint64_t code = lotteryCode; code && seen.insert(code).second;) {
        const LotteryData& row = OrEmpty(GetLotteryData(code));
        sum += row.canBuy;
        code = row.prevStepLotteryCode;
    }
    return sum;
}

// Every later step, in order.
static Rows<LotteryData> NextSteps(std::uint64_t lotteryCode) {
    Rows<LotteryData> steps;
    // Starts with the given code, so a chain that leads back to it ends there and the lottery is
    // not listed among its own later steps.
    std::set<std::uint64_t> seen{lotteryCode};
    for (auto row = LotteryTableHelper::GetNextStepUpGacha(lotteryCode); row && seen.insert(row->lotteryCode).second;
         row = LotteryTableHelper::GetNextStepUpGacha(row->lotteryCode))
        steps.push_back(row);
    return steps;
}

// Unlike the count of earlier steps, this one leaves out the given lottery.
std::uint32_t LotteryTableHelper::GetTotalNextStepCount(std::uint64_t lotteryCode) {
    std::uint32_t sum = 0;
    for (const auto& step : NextSteps(lotteryCode))
        sum += step->canBuy;
    return sum;
}
std::uint32_t LotteryTableHelper::GetTotalStepCount(std::uint64_t lotteryCode) {
    const auto row = GetLotteryData(lotteryCode);
    // The three parts do not overlap: for the middle of three steps with canBuy 1, 2 and 3 the sum
    // is 2 + 1 + 3 = 6. A step with canBuy 0 adds nothing.
    return row ? row->canBuy + GetTotalPrevStepCount(row->prevStepLotteryCode) + GetTotalNextStepCount(row->lotteryCode)
               : 0;
}
// A last step with canBuy 0 has no limit on purchases, and that is what is tested here.
bool LotteryTableHelper::IsLastStepInfinity(std::uint64_t lotteryCode) {
    if (!IsStepUpGacha(lotteryCode))
        return false;
    const auto steps = NextSteps(lotteryCode);
    // Without later steps the lottery is itself the last one. Its row exists at this point,
    // because IsStepUpGacha is false for an unknown code.
    return (steps.empty() ? GetLotteryData(lotteryCode) : steps.back())->canBuy == 0;
}

std::vector<std::uint64_t> LotteryTableHelper::GetLotteryWhiteCharacterCodeList(std::uint32_t code) {
    std::vector<std::uint64_t> codes;
    for (const auto& row : Tables2().LotteryWhiteCharacterTable.Find(code))
        codes.push_back(row.characterCode);
    return codes;
}
std::optional<std::vector<LotteryItemData>> LotteryTableHelper::GetLotteryWhiteCharacterList(std::uint32_t code) {
    // Asked separately because the plain code list cannot tell an unknown code from an entry
    // without characters.
    if (!Tables2().LotteryWhiteCharacterTable.Contains(code))
        return std::nullopt;
    std::vector<LotteryItemData> items;
    for (const std::uint64_t character : GetLotteryWhiteCharacterCodeList(code)) {
        // Builds new rows instead of reading them from LotteryItemTable: only itemCode and
        // itemCount are filled in, so the other fields carry no information.
        items.emplace_back();
        items.back().itemCode = character;
        items.back().itemCount = 1;
    }
    return items;
}
Ptr<const LotteryWishListData> LotteryTableHelper::GetWishlistData(std::uint32_t code) {
    return FirstRow(Tables2().LotteryWishlistTable, &LotteryWishListData::code, code);
}

Ptr<const LotteryAnimaConvRateData> LotteryAnimaConvRateTableHelper::GetLotteryAnimaConvRateData(std::uint32_t rarity) {
    return Tables().LotteryAnimaConvRateTable.Find(rarity);
}
std::optional<std::uint32_t> LotteryAnimaConvRateTableHelper::LeastNeedAnimaToCharacterCount() {
    std::optional<std::uint32_t> least;
    // On the first row value_or supplies that row's own number, so no made-up starting value can
    // win the comparison. An empty table leaves the optional empty.
    for (const auto& row : AllRows(Tables().LotteryAnimaConvRateTable))
        least = std::min(least.value_or(row->animaToCharacterCount), row->animaToCharacterCount);
    return least;
}

}  // namespace Norwend::Zoz
