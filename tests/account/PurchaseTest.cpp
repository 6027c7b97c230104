/*
 * Runs purchases and restores of ZodoPurchase against the test world's store and account service,
 * and checks result codes, credited stones and what stays unconsumed. The fixture signs in,
 * initializes the store and enters an age; its helpers then wait for one callback and flatten it
 * into a short text that a test can compare. Faults are set for a path on either site, so that a
 * purchase breaks off at a chosen step and a later restore can be watched. Tests on the plain base
 * fixture do the store's initialization themselves, because that is what they check.
 */
#include "AccountServiceTest.h"
#include "account/DummyBridges.h"
#include "account/ZodoException.h"
#include "account/ZodoPurchase.h"
#include "account/phone/PhoneThread.h"
#include "engine/Java.h"
#include "engine/WallClock.h"

using namespace QuorveZodo;

namespace {

constexpr const char* kStone = "zodo0001g";
constexpr const char* kFiveStones = "zodo0002g";
constexpr const char* kFiftyStones = "zodo0004g";

class PurchaseTest : public AccountServiceTest {
protected:
    // Leaves an adult player who is signed in, with the store initialized. GiftTest passes true,
    // which skips AskForAge and nothing else: the age is entered in both cases.
    explicit PurchaseTest(bool isGivenAll = false) {
        SignIn();
        EXPECT_EQ(Initialize(), "Success");
        if (!isGivenAll)
            world.accounts.AskForAge();
        EXPECT_EQ(EnterAge(1980), "Success adult");
    }
    std::string Initialize() {
        return Answer<ZodoPurchase::PurchaseInitializeCallback>(
            [](const auto& callback) { ZodoPurchase::PurchaseInitialize(callback); },
            [](const auto& result) { return result.CodeName(); });
    }
    std::string EnterAge(int year) {
        // The month is always 3, which is why AgeSetsALimit reads back "2015/3".
        return Answer<ZodoPurchase::InputAgeCallback>(
            [&](const auto& callback) { ZodoPurchase::InputAge(year, 3, callback); },
            [](const auto& result, bool isChild) { return result.CodeName() + (isChild ? " child" : " adult"); });
    }
    std::string Buy(const char* product) {
        return Answer<ZodoPurchase::BuyProductCallback>(
            [&](const auto& callback) { ZodoPurchase::BuyProduct(product, "", "1001", callback); },
            [&](const auto& result, const ZodoPurchase::Bought& bought) {
                // Kept aside after a refused purchase as well as a successful one, so that a test
                // can look at the limit once the text has been compared. The next purchase
                // overwrites it.
                restrictions = bought.restrictions;
                return result.CodeName() + " " + std::to_string(bought.purchasedPoints);
            });
    }
    // The text is the code of the whole restore, then one code per restored purchase, then
    // succeeded/failed counts. "Success DeliverFailed 1/0" means that the restore went through and
    // its one purchase counts as succeeded, although its delivery failed.
    std::string Restore() {
        return Answer<ZodoPurchase::RestoreProductsCallback>(
            [](const auto& callback) { ZodoPurchase::RestoreProducts(callback); },
            [](const auto& result, const ZodoPurchase::Restored& restored) {
                std::string text = result.CodeName();
                for (const auto& [product, detail] : restored.restoreDetails)
                    text += " " + detail.CodeName();
                return text + " " + std::to_string(restored.restoreSucceededPurchases.size()) + "/" +
                       std::to_string(restored.restoreFailedPurchase.size());
            });
    }
    std::uint32_t Stones() { return world.accounts.Stones(1); }

    PurchaseRestriction restrictions;
};

// Where nobody is asked for his age, all is a gift: also for whoever has told it once.
class GiftTest : public PurchaseTest {
protected:
    GiftTest() : PurchaseTest(true) {}
    std::string Offered() {
        return Answer<ZodoPurchase::FetchProductsCallback>(
            [](const auto& callback) {
                ZodoPurchase::FetchProducts({kStone, kFiveStones}, callback);
            },
            [](const auto&, const std::vector<ProductInfo>& products) {
                // A blank follows each id, so the expected texts end in one.
                std::string text;
                for (const ProductInfo& product : products)
                    text += product.ProductId + " ";
                return text;
            });
    }
};

}  // namespace

// As gateways send it.
TEST_F(PurchaseTest, ARefusalInAnyFormIsAnAnswer) {
    // The error is an object and its description null, where plain texts might be expected. The
    // purchase still has to end in a result code.
    world.storeSite.Lie("/purchases", {R"({"error": {"code": 503}, "error_description": null})", 503});
    EXPECT_EQ(Buy(kStone), "LaunchStorePurchaseFailed 0");
}

TEST_F(PurchaseTest, APurchaseIsPaidCreditedAndConsumedOnce) {
    EXPECT_EQ(Buy(kFiveStones), "Success 5");
    EXPECT_EQ(Stones(), 5u);
    EXPECT_EQ(world.accounts.TakeProducts(1), std::vector<std::string>{kFiveStones});
    // Taking the products empties the list, so an entry here would be a second credit.
    EXPECT_TRUE(world.accounts.TakeProducts(1).empty());
    EXPECT_EQ(world.store.UnconsumedPurchases(), 0);
    EXPECT_EQ(Restore(), "Success 0/0");
    // Turned away before the store is asked, as the count of requests below shows.
    EXPECT_EQ(Buy("nothing"), "NotFound 0");
    EXPECT_EQ(world.storeSite.Asked("/purchases"), 2);  // the one that was bought, and the restore
}

// Wherever it breaks off, the next restore ends it, and the player gets the stones once.
TEST_F(PurchaseTest, WhatBreaksOffIsNeitherLostNorPaidTwice) {
    struct Case {
        const char* fault;
        const char* bought;
        const char* restored;
    };
    std::uint32_t stones = 0;
    // The two consume rows tell "break" from "refuse". After a break nothing is left to restore,
    // so the store has consumed the purchase and just the answer was lost. After a refusal the
    // purchase is still there and the restore finishes it. Both report 1 point, because the credit
    // comes before consuming.
    for (const Case& row : {Case{"store break /purchases", "LaunchStorePurchaseFailed 0", "Success Success 1/0"},
                            {"account refuse /purchase/orders", "SendReceiptFailed 0", "Success Success 1/0"},
                            {"account break /purchase/orders", "SendReceiptFailed 0", "Success Success 1/0"},
                            {"store break /purchases/consume", "ConsumeFailed 1", "Success 0/0"},
                            {"store refuse /purchases/consume", "ConsumeFailed 1", "Success Success 1/0"}}) {
        world.Tell(row.fault);
        EXPECT_EQ(Buy(kStone), row.bought) << row.fault;
        // Both sites are mended, whichever had the fault, so that the restore runs undisturbed and
        // no fault reaches the next row.
        world.Tell("store behave");
        world.Tell("account behave");
        EXPECT_EQ(Restore(), row.restored) << row.fault;
        // One kStone is worth one stone, so the total goes 1, 2, 3, 4, 5 over the rows. A bigger
        // step would mean that a purchase was credited twice, a smaller one that it was lost.
        EXPECT_EQ(Stones(), ++stones) << row.fault;
        EXPECT_EQ(world.store.UnconsumedPurchases(), 0) << row.fault;
    }
}

TEST_F(PurchaseTest, AnUnfinishedPurchaseIsNotSoldAgain) {
    world.accountSite.Refuse("/purchase/orders", 1);
    EXPECT_EQ(Buy(kStone), "SendReceiptFailed 0");
    // The fault was for one request and is used up. This refusal comes from the purchase that is
    // still open, and it concerns the same product alone, as the next line shows.
    EXPECT_EQ(Buy(kStone), "MultipleBuyRequestRefused 0");
    EXPECT_EQ(Buy(kFiveStones), "Success 5");  // without touching the older one
    EXPECT_EQ(world.store.UnconsumedPurchases(), 1);
}

TEST_F(PurchaseTest, WhatTheGameServerHasNotGotYetIsNoSuccess) {
    world.accounts.ReachGameServer(false);
    // Finished as far as the store is concerned: the same product can be bought again below
    // without MultipleBuyRequestRefused, and the restore finds one purchase, not two. What is
    // missing is the delivery to the game server.
    EXPECT_EQ(Buy(kStone), "DeliverFailed 0");
    world.accountSite.Refuse("/purchase/orders", 1);
    EXPECT_EQ(Buy(kStone), "SendReceiptFailed 0");
    EXPECT_EQ(Restore(), "Success DeliverFailed 1/0");
    EXPECT_EQ(Stones(), 0u);
    world.accounts.ReachGameServer(true);
    // Both purchases arrive without another restore, 1 + 1 stones, as soon as the game server can
    // be reached.
    EXPECT_EQ(Stones(), 2u);
}

TEST_F(PurchaseTest, AForgedReceiptBringsNothing) {
    // The reply names the very product that was asked for, and is given once. The purchase has to
    // end with the code of a failed store call, before anything is credited.
    world.storeSite.Lie("/purchases", {R"({"order_id": "o", "product_id": "zodo0001g", "store_type": "google_play",
                                          "receipt": "{}", "purchase_token": "t", "signature": "c2lnbmVk"})"},
                        1);
    EXPECT_EQ(Buy(kStone), "LaunchStorePurchaseFailed 0");
    EXPECT_EQ(Stones(), 0u);
}

TEST_F(PurchaseTest, AForgedReceiptHoldsUpNoOther) {
    // Leaves one genuine purchase open, for the restore to find beside the forged one.
    world.accountSite.Refuse("/purchase/orders", 1);
    EXPECT_EQ(Buy(kStone), "SendReceiptFailed 0");
    // Starts from the store's own answer for this buyer, so that the genuine entry keeps its valid
    // signature.
    std::string purchases =
        world.store.Answer({.path = "/purchases", .parameters = {{"buyer", Phone::VendorId()}}}).body;
    const std::string start = R"({"purchases":[)";
    // The position of the insertion below is the length of this prefix, so the answer has to begin
    // with exactly that.
    ASSERT_TRUE(purchases.starts_with(start));
    // The forged entry goes first: a restore that gave up at the first bad receipt would never get
    // to the genuine one. Its trailing comma needs another entry behind it.
    purchases.insert(start.size(), R"({"receipt": "{}", "signature": "c2lnbmVk"},)");
    world.storeSite.Lie("/purchases", {purchases}, 1);
    // The forged entry is counted neither as succeeded nor as failed.
    EXPECT_EQ(Restore(), "Success Success 1/0");
    EXPECT_EQ(Stones(), 1u);
}

TEST_F(PurchaseTest, AgeSetsALimit) {
    // Replaces the age from 1980 that the fixture has entered.
    EXPECT_EQ(EnterAge(2015), "Success child");
    EXPECT_EQ(Buy(kFiftyStones), "PurchaseLimitExceeded 0");
    // Filled although the purchase was refused, since Buy stores the restrictions whatever the
    // result.
    EXPECT_EQ(restrictions.Limit(), 5000);
    EXPECT_GT(restrictions.ResetAt(), WallClock::LocalNow());
    EXPECT_EQ(Answer<ZodoPurchase::RequestBirthDateCallback>(
                  [](const auto& callback) { ZodoPurchase::RequestBirthDate(callback); },
                  [](const auto&, int year, int month) { return std::to_string(year) + "/" + std::to_string(month); }),
              "2015/3");
}

TEST_F(GiftTest, EachOneIsThereOnceADay) {
    EXPECT_EQ(Offered(), "zodo0001g zodo0002g ");
    EXPECT_EQ(Buy(kStone), "Success 1");
    EXPECT_EQ(Offered(), "zodo0002g ");
    EXPECT_EQ(Buy(kStone), "PurchaseLimitExceeded 0");
    EXPECT_EQ(Buy(kFiveStones), "Success 5");
    // A full day, 86400 seconds, so that the date has changed whatever the hour at which the test
    // began.
    clock.Advance(24 * 60 * 60);
    EXPECT_EQ(Offered(), "zodo0001g zodo0002g ");
    EXPECT_EQ(Buy(kStone), "Success 1");
}

TEST_F(GiftTest, WhoeverElsePlaysOnTheDeviceHasHisOwn) {
    EXPECT_EQ(Buy(kStone), "Success 1");
    // With both tokens gone, SignIn yields another player on the same device, and the gift taken
    // above is on offer again.
    ZodoAuth::ClearZodoDeviceToken();
    ZodoAuth::ClearZodoSessionToken();
    SignIn();
    EXPECT_EQ(Offered(), "zodo0001g zodo0002g ");
    EXPECT_EQ(Buy(kStone), "Success 1");
}

TEST_F(PurchaseTest, OneAtATime) {
    std::string answers;
    // The second parameter is generic, so the same lambda serves the restore and the purchase,
    // whose callbacks carry different details.
    const auto note = [&](const auto& result, const auto&) { answers += result.CodeName() + " "; };
    ZodoPurchase::RestoreProducts({this, note});
    ZodoPurchase::BuyProduct(kStone, "", "", {this, note});
    // The purchase is turned away within its own call, while the restore is still waiting for its
    // answer.
    EXPECT_EQ(answers, "ProcessConflicted ");
    EXPECT_TRUE(Until([&] { return answers == "ProcessConflicted Success "; }));
    // The finished restore has made room, so a purchase goes through again.
    EXPECT_EQ(Buy(kStone), "Success 1");
}

TEST_F(PurchaseTest, APhoneThatFailsEndsThePurchaseAlone) {
    struct BrokenStore : Impl::ZodoPurchaseDummyBridge {
        // Claims to be connected, so that purchases and restores get as far as the methods that
        // throw.
        bool IsConnected() const override { return true; }
        void StorePurchase(const std::string&, const std::string&, const Impl::StoreCallback&) override { Break(); }
        void StoreRestore(const Impl::StoreCallback&) override { Break(); }
        static void Break() { throw JavaException("gone"); }
    };
    // The broken store is the fifth part of the context and the others stay at their defaults. The
    // new context replaces the one the fixture signed in to, hence another SignIn.
    ZodoSystem::Initialize(
        Impl::ZodoContext::Create({Config(), {}, {}, {}, std::make_shared<BrokenStore>(), {}, {}, {}}));
    SignIn();
    for (int i = 0; i < 2; ++i) {  // the second isn't refused for the first
        EXPECT_EQ(Buy(kStone), "LaunchStorePurchaseFailed 0");
        EXPECT_EQ(Restore(), "LaunchStoreRestoreFailed 0/0");
    }
}

TEST_F(PurchaseTest, TheStoreTellsPricesAndWhetherItSells) {
    EXPECT_EQ(Answer<ZodoPurchase::FetchProductsCallback>(
                  [](const auto& callback) {
                      ZodoPurchase::FetchProducts({kFiveStones, "nothing", kStone}, callback);
                  },
                  [](const auto&, const std::vector<ProductInfo>& products) {
                      // The unknown id is left out and the order of the request kept: index 0 is
                      // kFiveStones, index 1 is kStone. at() throws if fewer have come.
                      return products.at(0).Price() + " " + products.at(1).Title;
                  }),
              "600 1 stones");
    const auto check = [&] {
        return Answer<ZodoPurchase::CheckSettingAvailableCallback>(
            [](const auto& callback) { ZodoPurchase::CheckSettingAvailable(callback); },
            [](const auto& result) { return result.CodeName(); });
    };
    EXPECT_EQ(check(), "Success");
    world.accounts.EnablePurchases(false);
    EXPECT_EQ(check(), "ServerDisabled");
    // Purchases stay switched off at the server here, yet the answer changes to ClientDisabled: a
    // client without a store address is judged before the server's switch.
    Deployment withoutStore = world.ForClients();
    withoutStore.storeServer.clear();
    Deployment::Use(withoutStore);
    EXPECT_EQ(check(), "ClientDisabled");
}

TEST_F(PurchaseTest, AnotherWorldKeepsTheStore) {
    // No PurchaseInitialize follows, and still the restore below works instead of throwing: the
    // store outlives the change of world.
    ZodoSystem::Initialize(Config());
    SignIn();
    EXPECT_EQ(Restore(), "Success 0/0");
    EXPECT_EQ(Buy(kStone), "Success 1");
}

// The player has gone to another world while the store was still being set up.
TEST_F(AccountServiceTest, AStoreThatIsSetUpMeanwhileServesTheNextWorld) {
    std::string answers;
    const ZodoPurchase::PurchaseInitializeCallback note(
        this, [&](const auto& result) { answers += result.CodeName() + " "; });
    ZodoPurchase::PurchaseInitialize(note);
    // The callback was registered under the previous world and is answered all the same.
    ZodoSystem::Initialize(Config());
    EXPECT_TRUE(Until([&] { return answers == "Success "; }));
    ZodoPurchase::PurchaseInitialize(note);
    // Compared without running a frame: a store that is already set up answers within the call.
    EXPECT_EQ(answers, "Success Success ");

    Instances::ForgetAll();  // and once more, with the next world asking before the store has answered
    ZodoSystem::Initialize(Config());
    ZodoPurchase::PurchaseInitialize(note);
    ZodoSystem::Initialize(Config());
    ZodoPurchase::PurchaseInitialize(note);
    // Two answers are from above. The other two belong to the two requests that waited for the
    // same set-up, and neither may be dropped.
    EXPECT_TRUE(Until([&] { return answers == "Success Success Success Success "; }));
}

TEST_F(AccountServiceTest, AStoreThatComesLaterServes) {
    const ZodoPurchase::RestoreProductsCallback none(this, [](const auto&, const auto&) {});
    // Without initialization the call throws at once and does not report through its callback.
    EXPECT_THROW(ZodoPurchase::RestoreProducts(none), ZodoPurchaseNotInitializedException);
    const auto initialize = [&] {
        return Answer<ZodoPurchase::PurchaseInitializeCallback>(
            [](const auto& callback) { ZodoPurchase::PurchaseInitialize(callback); },
            [](const auto& result) { return result.CodeName(); });
    };
    world.storeSite.Refuse("", 1);
    // A failed set-up is not remembered: asking again starts a new one, which succeeds.
    EXPECT_EQ(initialize(), "Failure");
    EXPECT_EQ(initialize(), "Success");
}
