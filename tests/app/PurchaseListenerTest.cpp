/*
 * Plays purchases through the game's listener against a local store and account service, and
 * checks that stones are credited and that a new attempt is possible afterwards. The fixture
 * stands in for the game server: it counts the listener's requests for the new balance and answers
 * with the stones the account service holds, unless a test tells it to keep quiet. Most tests
 * break one link of this chain, the store, the account service, the session or the game server,
 * and then look at the stones, at whether a dialog is shown and at whether the game still waits.
 * Where the credit is missing, a second PurchaseIntitialize() has to fetch it.
 */
#include "account/ZodoAuth.h"
#include "app/ZodoPurchaseListener.h"
#include "tests/TestServer.h"
#include "tests/account/AccountServiceTest.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommunicationWaiting.h"

using QuorveZodo::ZodoPurchase;

// The game's part of a purchase, beside the local world's store and account service.
class PurchaseListenerTest : public AccountServiceTest {
protected:
    PurchaseListenerTest() {
        server.receiver.C2A_request_update_purchase_point.Add(this, &PurchaseListenerTest::OnRequest);
        ZodoPurchaseListener::OnUpdatePurchasePoint.Add(this, &PurchaseListenerTest::OnStones);
        ZodoPurchaseListener::OnBought.Add(this, &PurchaseListenerTest::OnBought);
        SignIn();
        // Has to be in place before the listener starts below, so that a question for the age
        // finds its answer.
        Answer<ZodoPurchase::InputAgeCallback>([](const auto& callback) { ZodoPurchase::InputAge(1980, 3, callback); },
                                               [](const auto&, bool) { return "asked"; });
        listener.PurchaseIntitialize();
    }
    ~PurchaseListenerTest() override {
        // These events are static and outlive the fixture; without the removal they would call a
        // destroyed object in the next test. The server's event goes with the server.
        ZodoPurchaseListener::OnUpdatePurchasePoint.Remove(this, &PurchaseListenerTest::OnStones);
        ZodoPurchaseListener::OnBought.Remove(this, &PurchaseListenerTest::OnBought);
    }
    void OnRequest() {
        ++requests;
        // Without an answer the purchase stays open, and the test can send the answer itself or
        // cut the connection.
        if (isAnswering)
            server.sender.A2C_response_update_purchase_point(world.accounts.Stones(1), 3);
    }
    void OnStones(std::uint32_t paid) { stones = paid; }
    // Appends, so a product that is reported twice shows up as a doubled name.
    void OnBought(const std::string& product) { bought += product; }
    void Buy(const char* product) {
        listener.TryPurchase(product);
        EXPECT_FALSE(listener.CanRequestPurchase());
        // With `isAnswering` off the listener could stay busy for good, so the wait ends at its
        // first check and the test has to wait for what it needs.
        EXPECT_TRUE(Until([&] { return listener.CanRequestPurchase() || !isAnswering; }));
    }
    void Frame() override {
        AccountServiceTest::Frame();
        // After the game's own frame, so that what it has just sent can be delivered in the same
        // round.
        server.Deliver();
    }

    TestServer server;
    // Made before the constructor's body runs, which already uses it.
    ZodoPurchaseListener& listener = scene.Root().AddChild("Main").Add<ZodoPurchaseListener>();
    CommonDialogManager& dialogs = scene.Root().AddChild("Dialogs").Add<CommonDialogManager>();
    int requests = 0;
    std::uint32_t stones = 0;
    std::string bought;
    bool isAnswering = true;
};

TEST_F(PurchaseListenerTest, APurchaseEndsWithItsCredit) {
    Buy("zodo0002g");
    EXPECT_EQ(stones, 5u);
    EXPECT_EQ(bought, "zodo0002g");
    EXPECT_EQ(requests, 1);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
}

TEST_F(PurchaseListenerTest, WhatBrokeOffIsCreditedAtTheNextVisit) {
    world.Tell("account refuse /purchase/orders");
    Buy("zodo0002g");
    // The attempt broke off at the account service, before the game server was asked for anything.
    EXPECT_EQ(requests, 0);
    EXPECT_TRUE(CommonDialogManager::IsCommonDialogOpened());
    world.Tell("account behave");
    isAnswering = false;
    listener.PurchaseIntitialize();
    EXPECT_TRUE(Until([&] { return requests == 1; }));
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());  // until the stones are there
    server.sender.A2C_response_update_purchase_point(world.accounts.Stones(1), 3);
    EXPECT_TRUE(Until([&] { return stones == 5; }));
    EXPECT_EQ(bought, "");  // nobody waits for it any more, or for something else
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
}

// Whoever has the stones isn't told to try again.
TEST_F(PurchaseListenerTest, AStoreThatKeepsAPurchaseDoesNotKeepItsStones) {
    world.Tell("store break /purchases/consume");
    Buy("zodo0001g");
    EXPECT_EQ(stones, 1u);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
}

TEST_F(PurchaseListenerTest, StonesThatFollowAreAskedForAtTheNextVisit) {
    world.accounts.ReachGameServer(false);
    Buy("zodo0001g");
    EXPECT_TRUE(CommonDialogManager::IsCommonDialogOpened());
    EXPECT_EQ(stones, 0u);
    world.accounts.ReachGameServer(true);
    listener.PurchaseIntitialize();
    EXPECT_TRUE(Until([&] { return stones == 1; }));
}

// The account service forgets sessions whenever it likes, such as in the middle of an evening.
TEST_F(PurchaseListenerTest, AnExpiredSessionCostsNothing) {
    // The fixture's own start has to be over first, or the loss of the sessions would hit that and
    // not the purchase.
    EXPECT_TRUE(Until([&] { return !CommunicationWaiting::IsWaiting(); }));
    world.accounts.ForgetSessions();
    Buy("zodo0002g");
    EXPECT_EQ(stones, 5u);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
}

TEST_F(PurchaseListenerTest, WithoutASessionTheAttemptEnds) {
    EXPECT_TRUE(Until([&] { return !CommunicationWaiting::IsWaiting(); }));
    QuorveZodo::ZodoAuth::ClearZodoSessionToken();
    Buy("zodo0001g");
    EXPECT_TRUE(CommonDialogManager::IsCommonDialogOpened());
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
}

// He looks into the shop again while the store still works.
TEST_F(PurchaseListenerTest, APaymentCountsForWhoeverHasGoneOn) {
    EXPECT_TRUE(Until([&] { return !CommunicationWaiting::IsWaiting(); }));
    // The start may have asked the store already, so only a higher count shows that this payment
    // has arrived.
    const int asked = world.storeSite.Asked("/purchases");
    world.Tell("store slow 200");
    listener.TryPurchase("zodo0002g");
    EXPECT_TRUE(Until([&] { return world.storeSite.Asked("/purchases") > asked; }));
    // Drops the attempt while the slow store still works on it; the stones have to come all the
    // same.
    listener.Reset();
    EXPECT_TRUE(Until([&] { return stones == 5; }));
    EXPECT_TRUE(listener.CanRequestPurchase());
}

// The stones are there; only their credit is missing.
TEST_F(PurchaseListenerTest, ALostConnectionEndsTheAttemptAndKeepsTheCredit) {
    isAnswering = false;
    Buy("zodo0001g");
    EXPECT_TRUE(Until([&] { return requests == 1; }));
    // No frame runs between this and the next check: the listener has to be free as soon as the
    // event is raised.
    Norwend::Zoz::NetworkManager::GetInstance()->OnDisconnectedActionServer.Raise("Connection");
    EXPECT_TRUE(listener.CanRequestPurchase());
    isAnswering = true;
    listener.PurchaseIntitialize();
    EXPECT_TRUE(Until([&] { return stones == 1; }));
}
