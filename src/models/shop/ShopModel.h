#pragma once
#include <deque>
#include <map>
#include <optional>

#include "masterdata/Forward.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "protocol/shopbuylineupitem_result_struct.h"

class WindowBase;

namespace Norwend::Models {

// Something that a shop sells, and how many of it the player has bought.
struct ShopTabLineUpItemInfo {
    Ptr<const NorwendData::ShopTabLineUpItemData> Data;
    std::uint32_t BuyCount = 0;
    bool IsDeactivated = false;  // another step of its chain is the one on sale

    std::optional<std::uint32_t> CountLeft() const;  // none: there is no limit
    bool IsSoldOut() const { return CountLeft() == 0u; }
    bool IsVisible() const;  // some hide once they are sold out
    bool CanBoughtItem() const;
};

// The special shop that opens for a while, with a line-up of the server's.
struct ListingShopInfo {
    std::uint32_t Code = 0;
    std::uint64_t ClosedAt = 0;  // Unix seconds
    std::vector<ShopTabLineUpItemInfo> LineUpList;

    std::uint64_t ClosedAtMillisec() const { return ClosedAt * 1000; }
    Ptr<const NorwendData::ListingShopData> MasterData() const;
};

// The shops of the game: it opens them, buys, and presents what has been bought or is worth buying.
// What opens windows stands in ui/features/shop/ShopModelWindows.cpp.
class ShopModel : public Model<ShopModel> {
public:
    using Item = NorwendData::ShopTabLineUpItemData;
    using Shop = Network::mission_protocol::shop_struct;
    using Result = Network::mission_protocol::shopbuylineupitem_result_struct;
    using Results = std::vector<Result>;
    using Goods = OrderedMap<std::uint32_t, std::vector<Shared<ShopTabLineUpItemInfo>>>;  // by category

    ShopModel();

    std::uint32_t CurrentShopCode = 0;  // the one that was asked for last
    Event<const Shop&> OnResponcedOpen;
    Event<std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t>
        OnResponcedBuyItem;  // result, item, count, and how many were bought so far
    Event<const Results&> OnResponcedPackageBuyItem;
    Event<std::uint32_t, std::uint64_t, std::uint32_t> OnResponcedBuyLinstingShopItem;  // result, item, count

    // ---- Shops. Who buys is told what has come of it, refusals included, after new characters have joined; all others
    // hear of it by the events.
    using Buyer = Callback<const Results&>;
    void RequestOpenShop(std::uint32_t shopCode);
    static void RequestPurchasePoint();                            // how many stones were paid for
    void SyncShop(std::uint32_t shopCode);                         // opens it unless it is the current one
    static bool IsOf(const Shop& lineup, std::uint32_t shopCode);  // nothing in it belongs to another one
    static Goods GoodsOf(const Shop& lineup);                      // without those that the tables don't know
    // How often the player has bought an item, and whatever else is counted with it.
    static void NoteBought(const std::vector<Shared<ShopTabLineUpItemInfo>>& goods, const Item& item,
                           std::uint32_t buyCount);
    std::uint32_t ExpiredAt(const Item& item) const;  // Unix seconds, as told last; 0: never
    bool IsOnSale(const Item& item) const;            // its sale has begun and isn't over
    static void BuyItem(std::uint32_t shopCode, std::uint32_t shopItemCode, std::int32_t count,
                        const Buyer& buyer = {});
    // False: it wasn't asked for.
    static bool PackagePurchaseItems(std::uint32_t shopCode,
                                     const std::vector<Network::mission_protocol::shopbuylineupitem_struct>& itemList,
                                     const Buyer& buyer = {});
    // Not everything can be paid for by the package.
    static bool PackagePurchasePaymentValidation(const Item& item);
    static bool PackagePurchasePaymentValidation(std::uint64_t priceItemCode);

    // Items that shops announce day by day. What the first counts in with `ignoreAnnounced`, the second leaves out:
    // those that were announced before. The second changes nothing when there is none.
    static bool HasFlagShopItem(const Shop& shop, bool ignoreAnnounced);
    static void SetFlagShopItemData(const Shop& shop, Ptr<const Item>& itemData, std::uint32_t& tabCategory,
                                    bool ignoreAnnounced);

    // ---- The listing shop
    std::optional<ListingShopInfo> listingShopInfo;
    Ptr<const NorwendData::ListingShopData> OpendShopData() const;
    std::uint64_t ListingShopClosedAt() const;  // Unix milliseconds; 0 without one
    bool IsOpeningListingShop() const;          // it still has something to sell
    static void RequestIsOpenedListingShop();
    static void RequestBuyListingShopItem(std::uint32_t shopCode, std::uint32_t lineUpCode, std::int32_t count,
                                          const Buyer& buyer = {});

    // ---- Announcements: once for each account, when the screen shows the field again
    void SchedulePopupIfNeeded(std::uint64_t baseCharacterCode);  // goods for a character that is new to the player
    void OnScreenFadeInFromAreaInitialize() { RequestPopup(); }
    void OnScreenFadeInFromAreaBlockMove() { RequestPopup(); }

    // ---- Looks at what is on sale
    static void OpenDetailWindow(Ptr<const Item> item, bool isPurchasable);
    static void OpenCharacterOutfitView(const Item& item, WindowBase& window);  // which closes

private:
    void OnOpened(std::uint32_t result, const Shop& lineup);
    void OnBought(const Results& told);
    void OnBuyRefused(std::uint32_t result, std::uint32_t item, std::uint32_t count, std::uint32_t buyCount);
    void NoteEnd(const Network::mission_protocol::shopitem_struct& item);
    void OnListingShop(std::uint32_t code, std::uint64_t limitTime,
                       const std::vector<Network::mission_protocol::shopitem_struct>& items);
    void OnBoughtFromListingShop(std::uint32_t result, std::uint32_t code, std::uint64_t lineUpCode,
                                 std::uint32_t count);
    static bool TellIfBattleWaits();  // nothing can be bought before
    static void Announce(const Item& item);

    struct Purchase {
        bool isSingle = true;
        Buyer buyer;
        std::vector<std::uint64_t> newCharacters;  // who joins the player with it
    };
    static std::vector<std::uint64_t> NewCharacters(std::uint32_t shopItemCode);
    Routine RoutineGetNewCharacter(Results results, Purchase purchase);
    void TellBuyers(const Results& results, const Purchase& purchase);
    void RequestPopup();

    std::map<std::uint32_t, std::uint32_t> ends_;  // of sales, by item
    Purchase purchase_;                            // the last one

    std::deque<Ptr<const Item>> popupItemQueue_;
    Ptr<const Item> announceShopItemData_;  // the next open shop announces it
};

}  // namespace Norwend::Models
