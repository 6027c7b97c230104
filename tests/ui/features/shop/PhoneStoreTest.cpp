/*
 * Checks what can be bought when the phone's store answers late. SlowStore keeps the callback of
 * each product question, and the tests call Answer() with the number of a question to pick the
 * moment, the order and the one product on sale. The fixture puts this store into ZodoSystem and
 * adds a ZodoPurchaseListener to the scene. The dialog, the shop list and the purchase window must
 * then switch off what the answer to their own question doesn't list.
 */
#include "account/DummyBridges.h"
#include "account/ZodoSystem.h"
#include "account/ZodoWebAPI.h"
#include "app/ZodoPurchaseListener.h"
#include "engine/Button.h"
#include "masterdata/Rows.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "tests/ServerGame.h"
#include "ui/features/shop/UIPurchaseConfirmDialog.h"
#include "ui/features/shop/UIPurchaseWindow.h"
#include "ui/features/shop/UIShopItemList.h"
#include "ui/features/shop/UIShopWindow.h"

using namespace QuorveZodo;

namespace {

// Says what it sells when the test wants it to.
struct SlowStore : Impl::ZodoPurchaseDummyBridge {
    bool IsConnected() const override { return true; }
    void FetchProducts(const std::vector<std::string>&, const Impl::FetchProductsCallback& callback) override {
        questions.push_back(callback);
    }
    // Replies to the question with that number, counted from 0 in the order of asking. at() throws
    // if it hasn't been asked yet, which fails the test.
    void Answer(std::size_t question, const std::string& product) const {
        ProductInfo sold;
        sold.ProductId = product;
        questions.at(question)(ZodoResult::Success(), {sold});
    }
    std::vector<Impl::FetchProductsCallback> questions;
};

class PhoneStoreTest : public ServerGame {
protected:
    // Both offers give the same item, so an answer of the store can tell them apart only by the
    // product id.
    PhoneStoreTest()
        : ServerGame(R"({"ShopTabLineUpItemTable": {
              "1": {"shopItemCode": 1, "itemCode": 2000000001, "productIdAndroid": "old"},
              "2": {"shopItemCode": 2, "itemCode": 2000000001, "productIdAndroid": "new"}}})") {
        // Member initialisers run before this body, so store exists already, and ZodoSystem gets
        // the same object that the tests answer through.
        ZodoSystem::Initialize(Impl::ZodoContext::Create({{}, {}, {}, {}, store, {}, {}, {}}));
        scene.Root().AddChild("Store").Add<ZodoPurchaseListener>();
    }
    std::shared_ptr<SlowStore> store = std::make_shared<SlowStore>();
};

}  // namespace

TEST_F(PhoneStoreTest, ALateAnswerIsAboutTheOfferThatWasAskedFor) {
    auto& dialog = OpenWindow<UIPurchaseConfirmDialog>(WindowIndex::PurchaseConfirmDialog1);
    const auto& button = dialog.GetObject().FindDescendant("OnClickProductConfirm")->Get<Button>();
    for (const std::uint32_t code : {1, 2})
        dialog.SetUp(Norwend::Zoz::Tables().ShopTabLineUpItemTable.Find(code), 0);
    // Question 0 was about offer 1, which offer 2 has since replaced in the dialog, so its answer
    // must leave the button alone. Question 1 is about the offer shown and switches it off.
    store->Answer(0, "");
    EXPECT_TRUE(button.IsClickable());
    store->Answer(1, "");
    EXPECT_FALSE(button.IsClickable());
}

TEST_F(PhoneStoreTest, WhatTheStoreNoLongerSellsLooksSoInTheShop) {
    using Info = Norwend::Models::ShopTabLineUpItemInfo;
    auto& goods = *OpenWindow<UIShopWindow>().GetObject().FindBelow<UIShopItemList>(true);
    const auto& rows = Norwend::Zoz::Tables().ShopTabLineUpItemTable;
    goods.Show({Shared<Info>::Make(Info{rows.Find(1)}), Shared<Info>::Make(Info{rows.Find(2)})});
    Wait(0.1f);
    const auto canBuy = [&](std::uint32_t code) {
        return goods.FindCell(code, false)->GetObject().FindDescendant("buyItemButton")->IsActive();
    };
    EXPECT_TRUE(canBuy(1) && canBuy(2));
    // One question was asked for both offers. Only "new" is on sale, so offer 1 with "old" loses
    // its button and offer 2 keeps it.
    store->Answer(0, "new");
    EXPECT_FALSE(canBuy(1));
    EXPECT_TRUE(canBuy(2));
    for (const std::uint32_t code : {1, 2})  // on pages of their own
        goods.Show({Shared<Info>::Make(Info{rows.Find(code)})});
    Wait(0.1f);
    // The answers come in the opposite order: the older one, about offer 1, arrives last and
    // mustn't bring back the button of offer 2.
    store->Answer(2, "");
    store->Answer(1, "");
    EXPECT_FALSE(canBuy(2));
}

TEST_F(PhoneStoreTest, OneProductMayStandInSeveralRegions) {
    auto& window = OpenWindow<UIPurchaseWindow>();
    const auto products = window.GetObject().FindAllBelow<UIPurchaseCode>(true);
    const auto canBuy = [&](std::size_t i) { return products.at(i)->GetObject().Get<Button>().IsClickable(); };
    // Products 0 and 1 now share a code, and the store lists only that of product 2. Both sharers
    // must go off, not just the first one found.
    products.at(1)->AndroidPurchaseCode = products[0]->AndroidPurchaseCode;
    window.SetUp(UIPurchaseWindow::PurchaseLineupType::Stone, {});
    store->Answer(0, products.at(2)->AndroidPurchaseCode);
    EXPECT_FALSE(canBuy(0) || canBuy(1));
    EXPECT_TRUE(canBuy(2));
}
