/*
 * Checks the purchases, announcements and opening hours of shops against a test server. A purchase
 * goes out through a static call of ShopModel, the test plays the server's answer by hand, and the
 * fixture's handlers write down what the model reports. Windows count as evidence too: HasShown
 * looks whether one is open and closes it, which lets the next one come. The model is a shared
 * instance, so the order of requests, answers and closed windows within a test matters.
 */
#include "core/settings/Config.h"
#include "engine/Device.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/lookups/Shops.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/shop/AskShop.h"
#include "models/shop/ShopModel.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/shop_struct.h"
#include "tests/ServerGame.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// Items: 1 Rowan, 2 a pack with Rowan, Mira and ore, 3 ore; 4 to 6 are announced when Rowan, Mira or Tam join.
constexpr const char* kTables = R"({
    "StringTable": {"DIC_ERROR_COMMUNICATION": "No connection"},
    "CharacterTable": {"60000000103": {"code": 60000000103, "baseCharacterCode": 600000001},
                       "60000000203": {"code": 60000000203, "baseCharacterCode": 600000002}},
    "LotteryTable": {"7000000001": {"lotteryCode": 7000000001,
                                    "lotteryDrawList": [{"lotteryItemDataCode": 71}, {"lotteryItemDataCode": 72}]}},
    "LotteryItemTable": {"71": [{"itemCode": 60000000103, "itemCount": 1}, {"itemCode": 2000000001, "itemCount": 1}],
                         "72": [{"itemCode": 60000000203, "itemCount": 1}]},
    "ShopTabLineUpTable": {"8": {"1": {"shopCode": 8, "shoplineupCode": 81}}},
    "ShopTabLineUpItemTable": {
        "1": {"shopItemCode": 1, "itemCode": 60000000103, "sellLimit": 2},
        "2": {"shopItemCode": 2, "itemCode": 7000000001, "isFlagShopItem": true},
        "3": {"shopItemCode": 3, "itemCode": 2000000001, "isFlagShopItem": true},
        "4": {"shopItemCode": 4, "tabCode": 81, "isAnnounceShopItem": true, "announceIcon": {"type": 1, "code": 5},
              "releaseCondition": 5, "releaseValues": [600000001]},
        "5": {"shopItemCode": 5, "tabCode": 81, "isAnnounceShopItem": true, "announceIcon": {"type": 1, "code": 5},
              "releaseCondition": 5, "releaseValues": [600000002]},
        "6": {"shopItemCode": 6, "tabCode": 81, "isAnnounceShopItem": true, "announceIcon": {"type": 1, "code": 6},
              "releaseCondition": 5, "releaseValues": [600000003]},
        "7": {"shopItemCode": 7, "tabCode": 81, "isAnnounceShopItem": true, "announceIcon": {"type": 1, "code": 7},
              "releaseCondition": 5, "releaseValues": [600000009], "expiredAt": 1000}}})";

class ShopTest : public RunningGame {
public:
    // Keeps each report as one row of result, item and count, so a single comparison covers
    // number, order and content.
    void OnBought(std::uint32_t result, std::uint32_t item, std::uint32_t count) {
        bought.push_back({result, item, count});
    }
    // Keeps only how many results a package had: {2} is one package with two results.
    void OnPackage(const ShopModel::Results& results) { packages.push_back(results.size()); }
    void OnOpen(std::uint32_t shop) { opened.push_back(shop); }

protected:
    // The handlers are added before a test sends anything, so that no report or request is missed.
    ShopTest() : RunningGame(kTables) {
        shops.OnResponcedBuyItem.Add(this, &ShopTest::OnBought);
        shops.OnResponcedPackageBuyItem.Add(this, &ShopTest::OnPackage);
        server.receiver.C2A_request_open_shop.Add(this, &ShopTest::OnOpen);
    }
    // Plays the server's answer to a purchase of one item; a result of 0 accepts it, others
    // refuse.
    void Answer(std::uint32_t result, std::uint32_t item) {
        server.sender.A2C_response_buy_shopitems({{result, {item, 1, 1}}});
    }

    ShopModel& shops = ShopModel::Get();
    std::vector<std::vector<std::uint32_t>> bought;
    std::vector<std::size_t> packages;
    std::vector<std::uint32_t> opened;
};

}  // namespace

TEST_F(ShopTest, NewCharactersJoinOneByOneBeforeTheBuyerHears) {
    // Item 2 is a lottery whose draws hold Rowan, ore and Mira, so two characters are new and two
    // windows are due.
    ShopModel::BuyItem(8, 2, 1);
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    Answer(0, 2);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_TRUE(HasShown(WindowIndex::CharacterJoinDetailWindow));
    // One character is still waiting to be shown, so the buyer must not have heard yet.
    EXPECT_TRUE(bought.empty());
    EXPECT_TRUE(HasShown(WindowIndex::CharacterJoinDetailWindow));
    EXPECT_EQ(bought, (std::vector<std::vector<std::uint32_t>>{{0, 2, 1}}));
    EXPECT_FALSE(HasShown(WindowIndex::CharacterJoinDetailWindow));
}

TEST_F(ShopTest, NobodyJoinsWhoIsThereOrWasRefused) {
    ShopModel::BuyItem(8, 1, 1);
    Answer(5, 1);
    EXPECT_FALSE(HasShown(WindowIndex::CharacterJoinDetailWindow));
    characterinformation_struct rowan;
    rowan.code = 60000000103;
    // With Rowan's code in the inventory, the next accepted purchase of item 1 brings nobody new.
    ItemInventoryModel::Get().CharacterInventoryInfoDic[9] = std::make_shared<CharacterInventoryInfo>(rowan);
    ShopModel::BuyItem(8, 1, 1);
    Answer(0, 1);
    EXPECT_EQ(bought, (std::vector<std::vector<std::uint32_t>>{{5, 1, 1}, {0, 1, 1}}));
    // No purchase is open at this point, so an empty answer is not taken for a refusal.
    server.sender.A2C_response_buy_shopitems({});
    EXPECT_EQ(bought.size(), 2u);
    ShopModel::PackagePurchaseItems(8, {{3, 1, 0}, {1, 1, 0}});
    // One item is accepted and one refused, but the package is reported once with both results and
    // never through OnBought.
    server.sender.A2C_response_buy_shopitems({{0, {3, 1, 1}}, {4, {1, 1, 2}}});
    EXPECT_EQ(packages, (std::vector<std::size_t>{2}));
    EXPECT_EQ(bought.size(), 2u);
}

TEST_F(ShopTest, ARefusalEndsTheWaitWhateverItNames) {
    // The first refusal comes through the answer for a single item, the second names neither an
    // item nor a result. Both must end the wait, or the player would be stuck behind the waiting
    // window.
    const std::function<void()> refusals[] = {[this] { server.sender.A2C_response_buy_shopitem(5, 1, 1, 0); },
                                              [this] { server.sender.A2C_response_buy_shopitems({}); }};
    for (const auto& refuse : refusals) {
        ShopModel::BuyItem(8, 1, 1);
        refuse();
        EXPECT_FALSE(CommunicationWaiting::IsWaiting());
        ASSERT_EQ(bought.size(), 1u);
        // The empty answer brings no result code of its own, so the test asks only that it isn't
        // 0, which would mean success.
        EXPECT_NE(bought[0][0], 0u);
        bought.clear();
    }
}

TEST_F(ShopTest, WithoutANetworkNothingIsBoughtAndThePlayerReadsSo) {
    // Hear is added to all three kinds of purchase request, so a count of 0 at the end proves that
    // none of them went out.
    server.receiver.C2A_request_buy_shopitem.Add(this, &ShopTest::Hear);
    server.receiver.C2A_request_buy_shopitems.Add(this, &ShopTest::Hear);
    server.receiver.C2A_request_buy_listingshop.Add(this, &ShopTest::Hear);
    const std::function<void()> purchases[] = {[] { ShopModel::BuyItem(8, 1, 1); },
                                               [] {
                                                   ShopModel::PackagePurchaseItems(8, {{3, 1, 0}});
                                               },
                                               [] { ShopModel::RequestBuyListingShopItem(4, 1, 1); }};
    const auto tryAll = [&] {
        for (const auto& buy : purchases) {
            buy();
            EXPECT_FALSE(CommunicationWaiting::IsWaiting());
            EXPECT_EQ(Told(), "No connection");
        }
    };
    {
        // The block ends the life of phone before the second round, which is about a closed
        // connection and not about the device.
        const Device::Fixed phone({.reachability = Device::Reachability::NotReachable});
        tryAll();
    }
    Zoz::NetworkManager::GetInstance()->DisconnectServer();
    tryAll();
    EXPECT_EQ(Heard(), 0);
}

// Whoever else buys meanwhile.
TEST_F(ShopTest, ABuyerHearsOfHisOwnPurchaseOnce) {
    std::string told;
    const auto buyer = [&](const char* name) {
        // The name is captured by value because the callback runs after buyer has returned; told
        // is a reference to the test's own string.
        return ShopModel::Buyer(this, [&told, name](const ShopModel::Results& results) {
            told += name + std::to_string(results.front().shopitem.shopitemcode) + " ";
        });
    };
    ShopModel::BuyItem(8, 3, 1, buyer("first "));
    ShopModel::BuyItem(8, 1, 1, buyer("second "));  // too early
    // The purchase of item 3 is still the open one, so its buyer hears and the second buyer never
    // does. The same answer again finds nobody waiting.
    Answer(0, 3);
    Answer(0, 3);
    ShopModel::RequestBuyListingShopItem(4, 2, 1, buyer("third "));
    // The listing shop has its own request and answer, but its buyer gets the same kind of
    // results.
    server.sender.A2C_response_buy_listingshop(0, 4, 2, 1);
    EXPECT_EQ(told, "first 3 third 2 ");
}

TEST_F(ShopTest, TheListingShopSellsUntilItsLimitsOrItsEnd) {
    EXPECT_EQ(shops.ListingShopClosedAt(), 0u);
    // The server speaks in seconds while ListingShopClosedAt gives milliseconds, so 1'700'000'060
    // becomes 1'700'000'060'000. ExpiredAt stays in seconds.
    server.sender.A2C_response_open_listingshop(4, 1'700'000'060,
                                                {{1, 0, 1, 0, 0, 1'700'000'050}, {99, 0, 0, 0, 0, 0}});
    EXPECT_EQ(shops.ListingShopClosedAt(), 1'700'000'060'000u);
    EXPECT_TRUE(shops.IsOpeningListingShop());
    EXPECT_EQ(shops.ExpiredAt(*Zoz::ShopTabLineUpItemTableHelper::Get(1)), 1'700'000'050u);
    // The clock starts at 1'700'000'000, so this is exactly the closing time, and that moment
    // already counts as closed.
    clock.Advance(60);
    EXPECT_FALSE(shops.IsOpeningListingShop());
    // The time goes back so that the checks below depend on the purchases and not on the hour.
    clock.Advance(-60);
    // A refused purchase uses up nothing, so the shop stays open.
    server.sender.A2C_response_buy_listingshop(7, 4, 1, 1);
    EXPECT_TRUE(shops.IsOpeningListingShop());
    // One accepted purchase of item 1 closes the shop before its time. Item 99 is in no table and
    // doesn't keep it open.
    server.sender.A2C_response_buy_listingshop(0, 4, 1, 1);
    EXPECT_FALSE(shops.IsOpeningListingShop());
    // Asking again drops the old closing time at once, before an answer has come.
    ShopModel::RequestIsOpenedListingShop();
    EXPECT_EQ(shops.ListingShopClosedAt(), 0u);
}

TEST_F(ShopTest, AnnouncesEachItemOnceAndThoseOfOnePictureTogether) {
    // Telling of the same characters twice must not schedule their items twice.
    for (int server = 0; server < 2; ++server)  // each new one tells of all characters
        for (const std::uint64_t character : {600000001, 600000002, 600000003, 600000009})
            shops.SchedulePopupIfNeeded(character);
    // There are two pictures to show: items 4 and 5 share icon code 5, item 6 has 6. Item 7
    // expired at 1000, long before the clock's time, and is left out.
    for (int i = 0; i < 2; ++i) {
        shops.OnScreenFadeInFromAreaInitialize();
        // Even an answer that refuses the shop lets the announcement appear.
        server.sender.A2C_response_open_shop(1, {});
        EXPECT_TRUE(HasShown(WindowIndex::ShopAnnounceWindow));
    }
    shops.OnScreenFadeInFromAreaBlockMove();
    shops.SchedulePopupIfNeeded(600000001);
    shops.OnScreenFadeInFromAreaBlockMove();
    // The two fades in the loop asked for shop 8 once each. Those after it ask nothing, although
    // Rowan was named again.
    EXPECT_EQ(opened, (std::vector<std::uint32_t>{8, 8}));
    server.sender.A2C_response_open_shop(0, {});
    EXPECT_FALSE(HasShown(WindowIndex::ShopAnnounceWindow));
}

// It doesn't say which shop it is.
TEST_F(ShopTest, AShopAnswersOnlyWhoeverHasAskedIt) {
    const auto other = AskShop(9), own = AskShop(8);
    // Item 4 has tabCode 81, which the table gives to shop 8, so the answer can be matched by its
    // goods.
    server.sender.A2C_response_open_shop(0, {{{1, {{4, 0, 0, 0, 0, 0}}}}});
    EXPECT_TRUE(own);
    EXPECT_FALSE(other);
}

TEST_F(ShopTest, FindsFlaggedItemsThatWereNotAnnounced) {
    // Item 1 in tab 20 carries no flag and must be passed over; 2 and 3 in tab 30 are flagged.
    const shop_struct shop{{{20, {{1, 0, 0, 0, 0, 0}}}, {30, {{2, 0, 0, 0, 0, 0}, {3, 0, 0, 0, 0, 0}}}}};
    Zoz::Config::GetGameConfig().FlagShopItemAnnouncedDatas.SetValue({2});
    Ptr<const ShopModel::Item> item;
    std::uint32_t tab = 0;
    // With true, item 2 is skipped because it was announced. With false, the first flagged item is
    // taken either way.
    ShopModel::SetFlagShopItemData(shop, item, tab, true);
    EXPECT_EQ(item->shopItemCode, 3u);
    ShopModel::SetFlagShopItemData(shop, item, tab, false);
    EXPECT_EQ(item->shopItemCode, 2u);
    EXPECT_EQ(tab, 30u);
    Zoz::Config::GetGameConfig().FlagShopItemAnnouncedDatas.SetValue({2, 3});
    // Here true counts announced items as well, the reverse of its sense in SetFlagShopItemData.
    EXPECT_TRUE(ShopModel::HasFlagShopItem(shop, true));
    EXPECT_FALSE(ShopModel::HasFlagShopItem(shop, false));
}
