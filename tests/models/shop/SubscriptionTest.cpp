/*
 * Checks how the player is offered a subscription again after it has ended. The server's list
 * tells the model what has ended, a fade-in makes it ask for the shop, and an accepted answer with
 * the right item opens the promotion window. Whether an offer was made is kept in the player's
 * preferences, which stops further requests. The fixture records the shops asked for, so a test
 * can tell a repeated request from silence.
 */
#include "core/settings/MyPlayerPrefs.h"
#include "models/login/UserFlagModel.h"
#include "models/shop/ShopModel.h"
#include "models/shop/SubscriptionModel.h"
#include "protocol/flag_struct.h"
#include "protocol/shop_struct.h"
#include "tests/ServerGame.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

constexpr const char* kTables = R"({
    "GameSettings": {"SHOP_CODE_SUBSCRIPTION": ["8"], "FLAG_CATEGORY_TUTORIAL": ["2"],
                     "FLAG_TUTORIAL_GACHA_FACILITY_ARRANGED": ["3"]},
    "ShopTabLineUpTable": {"8": {"1": {"shopCode": 8, "shoplineupCode": 81}},
                           "9": {"1": {"shopCode": 9, "shoplineupCode": 91}}},
    "ShopTabLineUpItemTable": {"1": {"shopItemCode": 1, "tabCode": 81}, "2": {"shopItemCode": 2, "tabCode": 91}}})";
constexpr const char* kTables2 = R"({
    "subscriptionTable": {"60": {"code": 60, "shopItem": {"shopItemCode": 3}},
                          "61": {"code": 61, "shopItem": {"shopItemCode": 1, "announceIcon": {"type": 4, "code": 7}}},
                          "62": {"code": 62, "shopItem": {"shopItemCode": 1, "announceIcon": {"type": 4, "code": 7}}}}})";
constexpr std::uint64_t kNow = 1'700'000'000;

class SubscriptionTest : public RunningGame {
public:
    void OnOpen(std::uint32_t shop) { opened.push_back(shop); }

protected:
    SubscriptionTest() : RunningGame(kTables, kTables2) {
        server.sender.A2C_request_flag(2, {{3, 1}});
        server.receiver.C2A_request_open_shop.Add(this, &SubscriptionTest::OnOpen);
    }
    // The times given lie 90 and 10 seconds before kNow, so the subscription is over.
    static subscription_data_struct Ended(std::uint64_t code) { return {code, kNow - 90, kNow - 10, 0, kNow - 10, 0}; }
    // Only the item tells which shop has answered: item 1 belongs to line-up 81 of shop 8, item 2
    // to 91 of shop 9.
    void OpenShop(std::uint64_t item) { server.sender.A2C_response_open_shop(0, {{{1, {{item, 0, 0, 0, 0, 0}}}}}); }

    SubscriptionModel& model = SubscriptionModel::Get();
    std::vector<std::uint32_t> opened;
};

}  // namespace

TEST_F(SubscriptionTest, OffersWhatHasEndedOnceItsShopHasAnswered) {
    server.sender.A2C_response_subscription_list({Ended(60), Ended(61), Ended(62)});
    model.OnScreenFadeInFromAreaInitialize();  // the answer gets lost
    model.OnScreenFadeInFromAreaBlockMove();
    EXPECT_EQ(opened, (std::vector<std::uint32_t>{8, 8}));
    EXPECT_FALSE(SubscriptionModel::IsRePurchasableVisibleBadge());
    OpenShop(2);
    EXPECT_FALSE(HasShown(WindowIndex::PromotionWindow));  // that was another shop
    OpenShop(1);
    Wait(0.3f);
    EXPECT_TRUE(SubscriptionModel::IsRePurchasableVisibleBadge());
    // Bits 1 and 2 are set for 61 and 62, which both sell item 1. 60 sells item 3, which the shop
    // didn't offer.
    EXPECT_EQ(MyPlayerPrefs::GetLong("SUBSCRIPTION_POPUP_FLAGS_2"), 0b110);
    Press("PromotionWindow.OnClickPositive");
    EXPECT_TRUE(HasShown(WindowIndex::SubscriptionInformation));
    EXPECT_FALSE(IsOpen(WindowIndex::PromotionWindow));
    EXPECT_FALSE(SubscriptionModel::IsRePurchasableVisibleBadge());  // he knows now
    model.OnScreenFadeInFromAreaBlockMove();
    // The offer has been made, so this fade asks for no shop.
    EXPECT_EQ(opened.size(), 2u);

    SubscriptionModel::SavePopupPrefs(61, false);  // bought again, and over again
    model.OnScreenFadeInFromAreaBlockMove();
    EXPECT_EQ(opened.size(), 3u);
}

TEST_F(SubscriptionTest, AClosedShopIsAskedOnce) {
    server.sender.A2C_response_subscription_list({Ended(61)});
    model.OnScreenFadeInFromAreaInitialize();
    // Unlike a lost answer, a refusal ends the asking.
    server.sender.A2C_response_open_shop(5, {});
    model.OnScreenFadeInFromAreaBlockMove();
    EXPECT_EQ(opened.size(), 1u);
    OpenShop(1);  // the player himself looks there later
    EXPECT_FALSE(HasShown(WindowIndex::PromotionWindow));
    EXPECT_FALSE(SubscriptionModel::IsRePurchasableVisibleBadge());
}

TEST_F(SubscriptionTest, ARefusedSubscriptionIsNotThePlayers) {
    auto running = Ended(61);
    // The next activation lies 10 seconds ahead, which makes this one a running subscription.
    running.nextactivated_at = kNow + 10;
    server.sender.A2C_response_buy_subscription(4, 1, running);
    EXPECT_TRUE(model.Subscriptions.empty());
    server.sender.A2C_response_subscription_list({Ended(61)});
    server.sender.A2C_response_buy_subscription(0, 1, running);
    // The accepted purchase replaces the ended entry of the same code and isn't added beside it.
    EXPECT_EQ(model.Subscriptions, (SubscriptionModel::List{running}));
    model.OnScreenFadeInFromAreaInitialize();
    // Nothing has ended any more, so there is no reason to ask for the shop.
    EXPECT_TRUE(opened.empty());
}
