/*
 * Plays the shop, the shop of points and their purchase dialogs against a scripted server with
 * small tables. Opening a window sends a request; the tests wait for it and then send the line-up
 * themselves, since an answer that nobody has asked for is ignored. OnBuy() only records a single
 * purchase and leaves the answer to the test, while OnBuySeveral() answers a package at once,
 * steered by refused and isCutOff. Both add to bought in the order of asking. Shown() turns the
 * cells into a string of item codes for the expectations to compare.
 */
#include <optional>

#include "app/ZodoPurchaseListener.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/Device.h"
#include "engine/ScrollView.h"
#include "engine/Toggle.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Shops.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "protocol/shop_struct.h"
#include "protocol/shopbuylineupitem_result_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/shop/UILotteryPointShopWindow.h"
#include "ui/features/shop/UIPurchaseConfirmDialog.h"
#include "ui/features/shop/UIPurchaseItemListWindow.h"
#include "ui/features/shop/UIShopAnnounceWindow.h"
#include "ui/features/shop/UIShopItemCell.h"
#include "ui/features/shop/UIShopItemList.h"
#include "ui/features/shop/UIShopTabs.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/UICountChooser.h"
#include "ui/windows/ScreenHold.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// Shop 7 has bread and crates, one after the other, on its first page and a third tab on its second; shop 8 is another,
// shop 9 sells the same bread and crates, and parts of the Norwend.
constexpr const char* kTables = R"({
    "GameSettings": {"SHOP_CODE_MENU": ["7"], "FLAG_TUTORIAL_NORWEND_EXTERIOR": ["1", "0"]},
    "StackedItemTable": {"10000000000": {"id": 10000000000, "name": "Gold"}, "2000000001": {"id": 2000000001},
                         "14000000002": {"id": 14000000002, "name": "Horn", "description": "For raids."}},
    "ShopTabLineUpTable": {
        "7": {"30": {"shopCode": 7, "tabCategory": 30, "shoplineupCode": 1, "pageNumber": 1, "priority": 2,
                     "tabPriceItemCode": 10000000000, "showPackagePurchaseButton": true},
              "40": {"shopCode": 7, "tabCategory": 40, "shoplineupCode": 2, "pageNumber": 1, "priority": 1},
              "50": {"shopCode": 7, "tabCategory": 50, "shoplineupCode": 3, "pageNumber": 2, "priority": 3}},
        "8": {"30": {"shopCode": 8, "tabCategory": 30, "shoplineupCode": 4, "pageNumber": 1}},
        "9": {"30": {"shopCode": 9, "tabCategory": 30, "shoplineupCode": 1, "pageNumber": 1},
              "100": {"shopCode": 9, "tabCategory": 100, "shoplineupCode": 5, "pageNumber": 1}}},
    "ShopTabLineUpItemTable": {
        "1": {"tabCode": 1, "shopItemCode": 1, "itemCode": 2000000001, "name": "Bread", "priceCode": 10000000000,
              "priceCount": 1500000000, "sellLimit": 3, "orderInList": 1, "shopHistoryCode": 5},
        "2": {"tabCode": 1, "shopItemCode": 2, "itemCode": 2000000001, "name": "Crate", "priceCode": 10000000000,
              "priceCount": 1, "sellLimit": 1, "orderInList": 2},
        "3": {"tabCode": 1, "shopItemCode": 3, "itemCode": 2000000001, "name": "Next crate", "priceCode": 10000000000,
              "priceCount": 1, "sellLimit": 1, "orderInList": 3, "stepShopCode": 2},
        "4": {"tabCode": 2, "shopItemCode": 4, "itemCode": 2000000001, "priceCode": 14000000002, "priceCount": 40,
              "sellLimit": 5, "shopHistoryCode": 5},
        "5": {"tabCode": 4, "shopItemCode": 5, "itemCode": 2000000001},
        "6": {"tabCode": 5, "shopItemCode": 6, "itemCode": 21000000001, "name": "Lantern", "priceCode": 10000000000,
              "priceCount": 1, "sellLimit": 1},
        "7": {"tabCode": 4, "shopItemCode": 7, "itemCode": 2000000001, "name": "Crumb", "priceCode": 10000000000,
              "priceCount": 1, "sellLimit": 1, "hideIfSoldout": 1}},
    "StringTable": {"DIC_SHOP_BUY_ONE_ITEM_MESSAGE": "One {0}", "DIC_SHOP_PACKAGEBUY_SUCCESS": "All",
                    "DIC_SHOP_PACKAGEBUY_PARTLY": "{0}, not {1}",
                    "DIC_SHOP_PACKAGEBUY_ERROR": "Not {0}", "DIC_SHOP_PACKAGEBUY_ERROR_FORMAT": "{0} x{1}",
                    "DIC_ERROR_SHOP_PRICE_LESS": "Too poor", "DIC_ERROR_SHOP_OPEN_ERROR": "Closed",
                    "DIC_ERROR_SHOP_BUY_ERROR": "No sale"}})";

class ShopWindowTest : public ServerGame {
public:
    void OnAsked() { ++asked; }
    void OnBuy(std::uint32_t, std::uint32_t code, std::uint32_t count) { bought.push_back({code, count}); }
    // Gives one result for each item: an error for the one named by refused and 0 for the others.
    // With kUnnamed the answer has no results at all. It is sent before the device goes offline,
    // so the first package still succeeds and the next one finds no connection.
    void OnBuySeveral(std::uint32_t, const std::vector<shopbuylineupitem_struct>& items) {
        std::vector<shopbuylineupitem_result_struct> results;
        for (const auto& item : items) {
            bought.push_back({item.shopitemcode, item.count});
            // The item codes in the tables start at 1, so the default of 0 refuses nothing.
            const std::uint32_t result = item.shopitemcode == refused ? enum_result_state::error_shop_price_less : 0;
            if (refused != kUnnamed)
                results.push_back({result, item});
        }
        server.sender.A2C_response_buy_shopitems(results);
        if (isCutOff)
            offline.emplace(Device::Facts{.reachability = Device::Reachability::NotReachable});
    }

protected:
    ShopWindowTest() : ServerGame(kTables) {
        server.receiver.C2A_request_open_shop.Add(this, &ShopWindowTest::OnAsked);
        server.receiver.C2A_request_buy_shopitem.Add(this, &ShopWindowTest::OnBuy);
        server.receiver.C2A_request_buy_shopitems.Add(this, &ShopWindowTest::OnBuySeveral);
        inventory_struct gold;
        gold.flag = 0xffffffff;
        // 2,000,000,000 gold pays for one bread at 1,500,000,000, but not for two.
        gold.stackitem.stackitems = {{10'000'000'000, 2'000'000'000}};
        server.sender.A2C_response_inventory(gold);
    }
    // Makes a tab as the server sends it, with zeros behind each code, so nothing counts as bought
    // yet. This puts sold-out goods back on sale when a test opens the shop again.
    static shoplineup_struct Tab(std::uint32_t category, std::initializer_list<std::uint32_t> codes) {
        shoplineup_struct tab{category, {}};
        for (const std::uint32_t code : codes)
            tab.items.push_back({code, 0, 0, 0, 0, 0});
        return tab;
    }
    // Opens shop 7 and hands it the line-up. The first Wait lets the request go out, because an
    // answer that comes before it would be ignored. Tab 30 then shows "12": code 99 isn't in the
    // tables, and item 3 is the step after item 2, so it stays away while item 2 is still to be
    // bought.
    UIShopWindow& Open(std::uint32_t category = 0) {
        UIShopWindow::OpenShopWindow(7, category, {}, {this, &ShopWindowTest::Hear});
        Wait(0.3f);
        server.sender.A2C_response_open_shop(0, {{Tab(30, {1, 2, 3, 99}), Tab(40, {4}), Tab(50, {})}});
        Wait(0.1f);
        return *WindowManager::GetWindow<UIShopWindow>();
    }
    // Joins the codes in the order in which the cells are found, skipping cells without an item.
    // The codes in the tables have one digit, so "12" is item 1 followed by item 2.
    std::string Shown() const {
        std::string codes;
        for (const auto* cell : ui.FindAllBelow<UIShopItemCell>())
            if (cell->CurrentInfo())
                codes += std::to_string(cell->CurrentInfo()->Data->shopItemCode);
        return codes;
    }

    using Counts = std::vector<std::pair<std::uint32_t, std::uint32_t>>;
    // Pairs of item code and count as they were asked for, refused ones included.
    Counts bought;
    // No item in the tables has this code, so it can't be mistaken for one that is refused.
    static constexpr std::uint32_t kUnnamed = ~0u;
    std::uint32_t refused = 0;
    bool isCutOff = false;  // after the first package
    // Once filled by OnBuySeveral() it is kept until the fixture is destroyed, so the device stays
    // offline for the rest of the test.
    std::optional<Device::Fixed> offline;
    int asked = 0;
};

}  // namespace

TEST_F(ShopWindowTest, OpensWhereItIsAskedToAndTellsItsOpenerOnceThatItIsOver) {
    // No category is asked for, so tab 40 opens: its priority of 1 comes before the 2 of tab 30.
    Open();
    EXPECT_EQ(Shown(), "4");
    auto& shop = Open(30);
    EXPECT_EQ(Shown(), "12");
    server.sender.A2C_response_open_shop(0, {{Tab(30, {5})}});  // somebody else has asked for that
    Wait(0.1f);
    EXPECT_EQ(Shown(), "12");
    // Tab 50 is on the second page and has no items, so no cell is left although the tab is there.
    Press("UIShopTabs.OnClickChangePage");
    EXPECT_EQ(Shown(), "");
    EXPECT_TRUE(shop.GetShopCategoryTab(50));
    Press("UIShopWindow.OnClickBuyStone");  // whatever the tab wants
    EXPECT_TRUE(HasShown(WindowIndex::PurchaseWindow));
    Press("UIShopWindow.OnClickClose");
    Wait(0.5f);
    // The button has closed the window already. It was opened twice with a listener and is now
    // closed twice, yet that may be heard only once.
    shop.Close();
    EXPECT_EQ(Heard(), 1);
}

TEST_F(ShopWindowTest, SaysThatNothingIsOnSaleOnceItKnows) {
    const auto isEmpty = [this] { return IsSeen("emptyLabel"); };
    UIShopWindow::OpenShopWindow(9, 30);
    Wait(0.7f);
    // As long as no answer has come, an empty list only means that nothing is known yet, so the
    // label must stay away.
    EXPECT_FALSE(isEmpty());
    server.sender.A2C_response_open_shop(0, {{Tab(30, {1, 2})}});
    Wait(0.1f);
    EXPECT_EQ(Shown(), "12");  // which another shop has, too
    server.sender.A2C_response_open_shop(0, {{Tab(30, {})}});
    Wait(0.1f);
    EXPECT_FALSE(isEmpty());  // nobody has asked
    // The same empty answer counts now, because the window has asked again.
    UIShopWindow::OpenShopWindow(9, 30);
    Wait(0.1f);
    server.sender.A2C_response_open_shop(0, {{Tab(30, {})}});
    Wait(0.1f);
    EXPECT_TRUE(isEmpty());
    Press("UIShopWindow.OnClickClose");
    EXPECT_FALSE(isEmpty());
}

TEST_F(ShopWindowTest, WhoHasPaidForStonesIsBackWhereHeWas) {
    const auto answer = [this] {
        auto tab = Tab(30, {1});
        // Sixty copies of one item make the list longer than its view, so that there is something
        // to scroll.
        tab.items.resize(60, tab.items.front());
        server.sender.A2C_response_open_shop(0, {{tab}});
        Wait(0.1f);
    };
    UIShopWindow::OpenShopWindow(9, 30);
    Wait(0.5f);
    answer();
    auto& list = *ui.FindBelow<UIShopItemList>()->GetObject().FindBelow<ScrollView>();
    list.SetDragAmount(0, 1, true);
    // The paid stones are reported while the list stands at its end. The line-up that follows
    // fills the list again and mustn't throw it back to the start.
    ZodoPurchaseListener::OnUpdatePurchasePoint.Raise(100, 0);
    answer();
    EXPECT_GT(list.DragAmount().y, 0.5f);
}

TEST_F(ShopWindowTest, APartWithoutAPlaceIsJustBought) {
    UserFlagModel::Set(UserFlagKey::CategoryTutorial, UserFlagKey::IndexTutorialNorwendExterior, 1);
    UIShopWindow::OpenShopWindow(9, 100);
    Wait(0.3f);
    server.sender.A2C_response_open_shop(0, {{Tab(100, {6})}});
    Wait(0.1f);
    Press("UIShopItemCell.OnClickBuyItem");
    Wait(0.5f);
    Press("UIPurchaseConfirmButtons.OnClickBuyItemButton");
    Press("CommonDialog.Ok");  // it has no place
    Wait(0.3f);
    // The part reaches the inventory before the purchase is answered, so it is already there when
    // the message tells where it goes. Its code is the itemCode of item 6.
    inventory_struct part;
    part.flag = 1u << enum_inventory_type::norwendparts;
    part.norwendparts.parts.resize(1);
    part.norwendparts.parts[0].serial = 1;
    part.norwendparts.parts[0].code = 21'000'000'001;
    server.sender.A2C_update_inventory(part, {});
    server.sender.A2C_response_buy_shopitems({{0, {6, 1, 1}}});
    EXPECT_TRUE(Told().starts_with("One Lantern\n")) << Told();  // and where it goes
    EXPECT_TRUE(IsOpen(WindowIndex::ShopWindow));
}

TEST_F(ShopWindowTest, WhoFindsAShopClosedReadsSo) {
    // Each way sends a request of its own, and the same refusal must be told in all three.
    const std::function<void()> ways[] = {
        [this] {
            OpenWindow<UIShopAnnounceWindow>().Setup(*Norwend::Zoz::ShopTabLineUpItemTableHelper::Get(1));
            Press("UIShopAnnounceWindow.OnClickOK");
        },
        [] { UILotteryPointShopWindow::OpenWindow(8, 30, {}); }, [] { UIShopWindow::OpenShopWindow(7, 0); }};
    for (const auto& open : ways) {
        open();
        Wait(0.5f);
        server.sender.A2C_response_open_shop(enum_result_state::error_shop_open_error, {});
        EXPECT_EQ(Told(), "Closed");
    }
    EXPECT_FALSE(IsOpen(WindowIndex::ShopWindow));  // there is nothing in it
}

// Another window wished the shop of points away, and no longer does.
TEST_F(ShopWindowTest, TheShopOfPointsAsksOnce) {
    {
        // The block ends this hold before the shop is opened, so it mustn't leave anything behind
        // that makes the window ask twice.
        ScreenHold other;
        other.Want({WindowIndex::LotteryPointShopWindow});
        Wait(0.1f);
    }
    UILotteryPointShopWindow::OpenWindow(8, 30, {});
    Wait(0.5f);
    EXPECT_EQ(asked, 1);
    // This time the window is open when it is held back. Once the hold ends it comes back and asks
    // afresh, which is the second request.
    ScreenHold again;
    again.Want({WindowIndex::LotteryPointShopWindow});
    Wait(0.1f);
    again.End();
    Wait(0.1f);
    EXPECT_EQ(asked, 2);  // it was really hidden
}

TEST_F(ShopWindowTest, WhatHidesOnceItIsSoldOutLeavesTheShopOfPoints) {
    UILotteryPointShopWindow::OpenWindow(8, 30, {});
    Wait(0.5f);
    server.sender.A2C_response_open_shop(0, {{Tab(30, {7, 5})}});
    Wait(0.1f);
    EXPECT_EQ(Shown(), "75");
    Press("UIShopItemCell.OnClickBuyItem");
    Wait(0.5f);
    Press("UIPurchaseConfirmButtons.OnClickBuyItemButton");
    // The answer reports one bought, which is the limit of item 7. As it has hideIfSoldout, its
    // cell goes and only item 5 is left, unlike the sold-out bread in shop 7, which stays.
    server.sender.A2C_response_buy_shopitems({{0, {7, 1, 1}}});
    EXPECT_EQ(Told(), "One Crumb");
    EXPECT_EQ(Shown(), "5");
}

TEST_F(ShopWindowTest, BuysAsManyAsThePlayerWantsAndCountsThemTogether) {
    auto& shop = Open(30);
    Press("UIShopItemCell.OnClickBuyItem");
    Wait(0.5f);
    const auto& most = ui.FindDescendant("maxCountButton")->Get<Button>();
    // Two breads would need 3,000,000,000 gold, so the button for the most can still bring the
    // count back to one. At one it has nothing left to change.
    Press("UICountChooser.OnMore");
    EXPECT_TRUE(most.IsClickable());
    Press("UICountChooser.OnLess");
    EXPECT_FALSE(most.IsClickable());                            // one is all that he can pay for
    server.sender.A2C_response_buy_shopitems({{0, {1, 9, 1}}});  // not this window's
    EXPECT_EQ(Told(), "");
    const auto buy = [this] {
        Press("UIPurchaseConfirmButtons.OnClickBuyItemButton");
        Wait(0.5f);
    };
    buy();
    server.sender.A2C_response_buy_shopitems({{enum_result_state::error_invalid, {}}});  // nor does it say what
    EXPECT_NE(Told(), "");
    Press("UIShopItemCell.OnClickBuyItem");
    Wait(0.5f);
    buy();
    // The first request failed but was sent, so both are recorded.
    EXPECT_EQ(bought, (Counts{{1, 1}, {1, 1}}));
    // The last number is the total bought so far. It reaches the limit of 3, so the bread is sold
    // out and moves behind the crate.
    server.sender.A2C_response_buy_shopitems({{0, {1, 1, 3}}});
    EXPECT_EQ(Told(), "One Bread");
    EXPECT_EQ(Shown(), "21");  // sold out, and still seen
    Tap(shop.GetShopCategoryTab(40)->GetObject());
    Wait(0.1f);
    // Item 4 has the same shopHistoryCode as the bread, so the three breads count against its
    // limit of 5 as well: 5 - 3 = 2.
    EXPECT_EQ(shop.GetShopItemCell(4, false)->CurrentInfo()->CountLeft(), 2u);
}

TEST_F(ShopWindowTest, TellsWhatFewKnowToPayWith) {
    const auto currency = [this](std::uint32_t tab) {
        Open(tab);
        Press("UIShopItemCell.OnClickBuyItem");
        Wait(0.5f);
        const auto* label = ui.FindDescendant("currencyLabel");
        // An inactive label may still hold a text, so it counts only while it can be seen.
        const std::string text = label->IsActiveInHierarchy() ? label->Get<Label>().text.Get() : "";
        // The dialog has to be gone before the next call opens another tab.
        Press("UIPurchaseConfirmButtons.OnClickCancelButton");
        Wait(0.5f);
        return text;
    };
    // Gold is left unexplained. Item 4 is paid for in horns, so their name and description are
    // shown.
    EXPECT_EQ(currency(30), "");
    EXPECT_EQ(currency(40), "Horn: For raids.");
}

// Three cost more than 32 bits hold: that must not come out as less.
TEST_F(ShopWindowTest, KnowsWhatIsTooMuch) {
    Open(30);
    Press("UIShopItemCell.OnClickBuyItem");
    Wait(0.5f);
    // Three breads cost 4,500,000,000. Cut to 32 bits that would be 205,032,704, which the
    // 2,000,000,000 gold of the player could pay.
    Press("UICountChooser.OnMore");
    Press("UICountChooser.OnMore");
    server.sender.A2C_update_inventory({}, {});  // the choice stays
    Press("UIPurchaseConfirmButtons.OnClickBuyItemButton");
    Wait(0.5f);
    // The window for selling things for gold opens, and no request goes out.
    EXPECT_TRUE(IsOpen(WindowIndex::SellGoldItemWindow));
    EXPECT_TRUE(bought.empty());
}

TEST_F(ShopWindowTest, AsksForOneStepAfterTheOther) {
    struct Case {
        std::uint32_t refused;
        bool isCutOff;
        const char* told;
        Counts bought;
    };
    // Each step is a request of its own, and crate 3 is asked for only after crate 2 has
    // succeeded. If crate 2 fails, crate 3 isn't asked for but is named as not bought, too. An
    // answer without results counts as a failure with the general text "No sale". If the
    // connection goes after crate 2, only crate 3 is reported. That case has to stand last,
    // because offline isn't reset between the rounds.
    for (const Case& now : {Case{0, false, "All", {{2, 1}, {3, 1}}},
                            {2, false, "Not Crate x1\nNext crate x1\n\nToo poor", {{2, 1}}},
                            {kUnnamed, false, "Not Crate x1\nNext crate x1\n\nNo sale", {{2, 1}}},
                            {0, true, "Not Next crate x1", {{2, 1}}}}) {
        SCOPED_TRACE(now.told);
        refused = now.refused;
        isCutOff = now.isCutOff;
        bought.clear();
        auto& shop = Open(30);
        // In the tables only tab 30 has showPackagePurchaseButton, so packages are started from
        // there.
        Press("UIShopWindow.OnClickStartPackagePurchaseMode");
        // The order matters, since crate 3 is the step after crate 2. The wait gives the list time
        // to follow the change of mode and the tap before.
        for (const std::uint32_t code : {2, 3}) {
            Wait(0.1f);
            Tap(shop.GetShopItemCell(code, false)->GetObject().FindBelow<Toggle>()->GetObject());
        }
        EXPECT_TRUE(IsTextSeen(ui, "1,500,000,000"));  // what the bread costs
        Press("UIShopWindow.OnClickConfirmPackagePurchase");
        Wait(0.5f);
        Press("UIPurchaseItemListWindow.OnClickPuchaseButton");
        Press("CommonDialog.Yes");
        EXPECT_EQ(Told(), now.told);
        EXPECT_EQ(bought, now.bought);
        shop.Close();
        Wait(0.5f);
        EXPECT_FALSE(IsOpen(WindowIndex::PurchaseItemListWindow));  // whatever has taken the message away
    }
}

TEST_F(ShopWindowTest, WhatIsLeftAtNoneIsntToldAsBought) {
    auto& shop = Open(30);
    Press("UIShopWindow.OnClickStartPackagePurchaseMode");
    for (const std::uint32_t code : {1, 2, 3}) {
        Wait(0.1f);
        Tap(shop.GetShopItemCell(code, false)->GetObject().FindBelow<Toggle>()->GetObject());
    }
    Press("UIShopWindow.OnClickConfirmPackagePurchase");
    Wait(0.5f);
    const auto counts = ui.FindAllBelow<UICountChooser>();
    // Ends the test here if a chooser is missing, since counts[1] would otherwise read past the
    // end.
    ASSERT_EQ(counts.size(), 3u);
    // The first button below a chooser lowers its count, here from one to none.
    Tap(counts[1]->GetObject().FindBelow<Button>()->GetObject());  // none of the first crate
    Press("UIPurchaseItemListWindow.OnClickPuchaseButton");
    Press("CommonDialog.Yes");
    // Without the first crate its next step can't be bought either, so both are named as left out
    // and only the bread is asked for.
    EXPECT_EQ(Told(), "Bread x1, not Crate\nNext crate");
    EXPECT_EQ(bought, (Counts{{1, 1}}));
}
