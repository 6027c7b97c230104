/*
 * Declares the shop and lottery lookups as stateless groups of static functions, so no helper
 * object has to be made or kept. Calls take plain codes and hand back a single read-only row as
 * Ptr<const ...>, several rows as Rows or List, or a bare number. Where a result is a
 * std::optional, having no answer is kept apart from an empty or zero one. Lottery calls cover
 * both single draws and step-up chains.
 */
#pragma once
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

struct ShopTableHelper {
    static Rows<NorwendData::ShopData> GetShop(std::uint32_t shopCode);  // offers that have items
    static NorwendData::List<NorwendData::ShopItemData> GetShopItemList(std::uint32_t shopItemCode);
    // Both arguments are 32-bit integers, so swapping shop and category compiles without a
    // complaint; keep the order shop first.
    static Ptr<const NorwendData::ShopTabLineUpData> GetShopTabLineUpData(std::uint32_t shopCode,
                                                                          std::uint32_t tabCategory);
    static Rows<NorwendData::ShopTabLineUpData> GetShopTabLineUpDataByLibraryToShop();
    // Starts from a lineup code alone, unlike GetShopTabLineUpData above, which starts from a shop
    // and a tab category.
    static Ptr<const NorwendData::ShopTabLineUpData> GetShopTabLineUpDataByLineupCode(std::uint32_t lineupCode);
    static std::uint32_t GetPageNumber(std::uint32_t shopCode, std::uint32_t tabCategory);
    static std::uint32_t GetMaxPageNumber(std::uint32_t shopCode);
    static std::optional<NorwendData::SHOP_CATEGORY> GetCategoryShowOnChangePage(std::uint32_t shopCode,
                                                                                 std::uint32_t pageNumber);
    // The two compared values are signed while the shop code is not; the sign of the result
    // carries the order, as in a three-way comparison.
    static std::int32_t CompareByPriority(std::uint32_t shopCode, std::int32_t left,
                                          std::int32_t right);  // smaller first
};

struct ShopTabLineUpTableHelper {
    static Rows<NorwendData::ShopTabLineUpData> ShopTabLineUpDatas();
    // Shop code first, lineup code second; the types are the same, so the compiler can't tell them
    // apart.
    static Ptr<const NorwendData::ShopTabLineUpData> GetShopTabLineUpDataByShopCode(std::uint32_t shopCode,
                                                                                    std::uint32_t lineupCode);
    static Ptr<const NorwendData::ShopTabLineUpData> GetShopTabLineUpData(std::uint32_t lineupCode);
};

struct ShopTabLineUpItemTableHelper {
    static Ptr<const NorwendData::ShopTabLineUpItemData> Get(std::uint32_t code);
    static Ptr<const NorwendData::ShopTabLineUpItemData> GetByItemCode(std::uint64_t itemCode);
    // Both codes are 64-bit, so only the order of the arguments separates the item from its price.
    static Ptr<const NorwendData::ShopTabLineUpItemData> GetPointShopData(std::uint64_t shopItemCode,
                                                                          std::uint64_t priceCode);
    static Rows<NorwendData::ShopTabLineUpItemData> GetListByToken(std::int32_t token);
    static Rows<NorwendData::ShopTabLineUpItemData> GetByTabLineupCode(std::uint32_t lineupCode);
    static Ptr<const NorwendData::ShopTabLineUpItemData> GetByAcquiredCharacterBaseCode(
        std::uint64_t baseCharacterCode);
};

struct ShopCategoryTableHelper {
    static Ptr<const NorwendData::ShopCategoryData> Get(std::uint32_t shopCode);
};

struct ListingShopTableHelper {
    static Ptr<const NorwendData::ListingShopData> GetShopData(std::uint32_t code);
};

struct LotteryTableHelper {
    static Ptr<const NorwendData::LotteryData> GetLotteryData(std::uint64_t lotteryCode);
    // Takes a 32-bit code while the lottery lookups take 64-bit ones; a larger value would be
    // narrowed without an error.
    static NorwendData::List<NorwendData::LotteryItemData> GetLotteryItemList(std::uint32_t code);
    static std::uint64_t GetDebugLotteryCode();
    static Ptr<const NorwendData::LotteryCategoryData> GetLotteryCategoryData(std::uint64_t code);
    static NorwendData::List<NorwendData::LotterySaleSettingData> GetLotterySaleSettingDataList();
    static Ptr<const NorwendData::LotterySaleSettingData> GetLotterySaleSettingData(std::uint64_t packCode);
    // Test the optional before reading it: an empty vector and no vector are different answers.
    static std::optional<std::vector<std::uint64_t>> GetPickUpItemCodeList(std::uint64_t lotteryCode);

    // Step-up lotteries are chains. A chain that leads back into itself ends where it would repeat.
    static bool IsStepUpGacha(std::uint64_t lotteryCode);
    static Ptr<const NorwendData::LotteryData> GetNextStepUpGacha(std::uint64_t lotteryCode);
    static std::uint32_t GetTotalStepCount(std::uint64_t lotteryCode);
    static std::uint32_t GetTotalPrevStepCount(std::uint64_t lotteryCode);
    static std::uint32_t GetTotalNextStepCount(std::uint64_t lotteryCode);
    static bool IsLastStepInfinity(std::uint64_t lotteryCode);

    static std::vector<std::uint64_t> GetLotteryWhiteCharacterCodeList(std::uint32_t code);
    // Gives copies of the item rows, where the function above gives bare codes; here too the
    // optional must be tested first.
    static std::optional<std::vector<NorwendData::LotteryItemData>> GetLotteryWhiteCharacterList(std::uint32_t code);
    static Ptr<const NorwendData::LotteryWishListData> GetWishlistData(std::uint32_t code);
};

struct LotteryAnimaConvRateTableHelper {
    static Ptr<const NorwendData::LotteryAnimaConvRateData> GetLotteryAnimaConvRateData(std::uint32_t rarity);
    // No argument is needed; the optional leaves room for having no count to give, which 0 would
    // not show.
    static std::optional<std::uint32_t> LeastNeedAnimaToCharacterCount();
};

}  // namespace Norwend::Zoz
