/*
 * Plays the subscription window against a scripted server. The fixture answers buy requests as
 * result and isAnswering tell it to and counts them in asked; Open() shows the passes,
 * ChooseSecond() turns to the one not yet bought, and Buy() presses through to the confirmation.
 * Buy() needs an open window, and result and isAnswering have to be set before it. The tests cover
 * the labels, a refused and a granted purchase, a reply that doesn't come and a lost connection.
 */
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/inventory_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/shop/UISubscriptionInfoWindow.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::TextOf;

// Somebody who has the first pass since two days, and could buy the second.
class PassesTest : public ServerGame {
public:
    // Counts a request even when it stays unanswered. The reply carries pass 2 with an end of kNow
    // + 10 days, also when result is an error.
    void OnBuy(std::uint64_t offer) {
        ++asked;
        if (isAnswering)
            server.sender.A2C_response_buy_subscription(result, offer, {2, kNow, kNow + 10 * kDay, 0, kNow + kDay, 0});
    }

protected:
    static constexpr std::uint64_t kNow = 1'700'000'000, kDay = 24 * 3600;

    PassesTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_buy_subscription.Add(this, &PassesTest::OnBuy);
        inventory_struct rich;
        rich.flag = 1u << enum_inventory_type::stack;
        rich.stackitem.stackitems = {{13000000000, 5000}};
        server.sender.A2C_response_inventory(rich);
        Open();
    }
    void Open() {
        Open({{1, kNow - 2 * kDay, kNow + 400 * kDay, 2, kNow + 400 * kDay, 3},
              {2, 0, 0, 0, 0, 0},
              {99, 0, 0, 0, 0, 0}});
    }
    void Open(const SubscriptionModel::List& passes) {
        // The list is captured by value, so the setup has a copy of its own, however short the
        // life of the caller's temporary.
        WindowManager::CreateAndOpen<UISubscriptionInfoWindow>([=](UISubscriptionInfoWindow& window) {
            const auto& offers = Norwend::Zoz::Tables().ShopTabLineUpItemTable;
            window.Setup(passes, {offers.Find(201), offers.Find(202)});
        });
        Wait(0.6f);
    }
    std::vector<std::string> Texts(const char* name) const {
        return ListTexts(WindowManager::GetWindow(WindowIndex::SubscriptionInformation)->GetObject(), name);
    }
    void ChooseSecond() {
        const auto tabs = WindowManager::GetWindow(WindowIndex::SubscriptionInformation)
                              ->GetObject()
                              .FindAllBelow<UISubscriptionInfoTab>();
        // at() throws if there are fewer than two tabs, which fails the test instead of reading
        // past the end.
        ByName::Call(tabs.at(1)->GetObject(), "UISubscriptionInfoTab.OnClickCell");
        Frames(2);
    }
    void Buy() {
        Press("UISubscriptionInfoWindow.OnClickBuyButton");
        Wait(0.6f);
        Call("UIPurchaseConfirmButtons.OnClickBuyItemButton");
        Wait(0.3f);
    }
    std::uint32_t result = 0;
    bool isAnswering = true;
    int asked = 0;
};

TEST_F(PassesTest, WhatIsToComeStandsFirst) {
    EXPECT_EQ(Texts("timeLabel"), std::vector<std::string>{"400d left"});
    // The first pass has 3 as its last number and starts at day 4; the second has only zeros,
    // starts at day 1 and has no time left to show.
    EXPECT_EQ(Texts("dayLabel").at(0), "Day 4");
    ChooseSecond();
    EXPECT_EQ(Texts("dayLabel").at(0), "Day 1");
    EXPECT_TRUE(Texts("timeLabel").empty());
}

TEST_F(PassesTest, ABoughtPassRunsAtOnce) {
    ChooseSecond();
    result = enum_result_state::error_less_item;
    Buy();
    EXPECT_TRUE(IsTextSeen(ui, TextOf("DIC_SUBSCRIPTION_BUY_ERROR_1")));
    Press("CommonDialog.Ok");
    Wait(0.6f);
    EXPECT_FALSE(IsOpen(WindowIndex::SubscriptionInformation));
    // The refusal has closed the window, so it must be opened and the second pass chosen again
    // before the next try.
    Open();
    ChooseSecond();
    EXPECT_TRUE(Texts("timeLabel").empty());
    result = 0;
    Buy();
    EXPECT_NE(Told().find("Scholar's Pass"), std::string::npos);
    // The reply ends the pass at kNow + 10 days, and the window that is still open shows it
    // without being opened anew.
    EXPECT_EQ(Texts("timeLabel"), std::vector<std::string>{"10d 0h left"});
    EXPECT_EQ(asked, 2);
}

TEST_F(PassesTest, NobodyWaitsForAClosedWindow) {
    ChooseSecond();
    // The request goes out but gets no reply, so the waiting can end only because the window is
    // closed.
    isAnswering = false;
    Buy();
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    WindowManager::Close(WindowIndex::SubscriptionInformation);
    Wait(0.5f);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    Open({});
    EXPECT_EQ(Told(), TextOf("DIC_ERROR_NOT_PURCHASABLE_SUBSCRIPTION_PACK"));
}

TEST_F(PassesTest, WithoutAConnectionTheWindowStays) {
    ChooseSecond();
    Norwend::Zoz::NetworkManager::GetInstance()->DisconnectServer();
    Buy();
    EXPECT_EQ(Told(), "");
    EXPECT_TRUE(IsOpen(WindowIndex::SubscriptionInformation));
}
