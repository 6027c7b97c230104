/*
 * Buys, recycles, exhibits and sells through a connected client and checks what the server answers
 * and what is owned afterwards. The handlers turn a response into a short text in answer, and most
 * checks compare that text. Purchases go through Buy, which waits for the response; sales look at
 * the gold of the server's own player instead. The client's models have to be filled before a test
 * reads them, so the constructor waits for that.
 */
#include "GameServersTest.h"
#include "masterdata/lookups/Items.h"
#include "models/Listeners.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/eventtrade_exhibit_information_struct.h"
#include "protocol/shop_struct.h"
#include "protocol/shopbuylineupitem_struct.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// Ore comes after nothing, shells after ore; a book has to be sold out before there are cakes.
constexpr std::uint32_t kShop = 1, kOre = 102, kShells = 103, kBook = 105, kCake = 106, kForMoney = 111;

class PurchasesTest : public GameServersTest {
public:
    // Writes a word and a number for each result: a refusal with nothing bought is "no 0 ", a
    // single purchase "yes 1 ". The expected texts keep the trailing space.
    void OnBought(const std::vector<shopbuylineupitem_result_struct>& results) {
        answer.clear();
        for (const auto& [result, item] : results)
            answer += (result ? "no " : "yes ") + std::to_string(item.buy_count) + " ";
        // Taken while the answer is handled, so a test can tell whether the gold had changed by
        // then.
        goldThen = ItemInventoryModel::Get().GetGoldCount();
    }
    void OnRecycled(std::uint32_t result, const std::vector<stack_item_struct>& anima) {
        answer = std::to_string(result) + " " + std::to_string(anima.empty() ? 0 : anima[0].count);
    }
    void OnOffer(const eventtrade_exhibit_information_struct& offer) { answer = std::to_string(offer.status); }

protected:
    PurchasesTest() : data(kSampleWorld) {
        EnterGame();
        Listeners::AttachField();
        network->GetReceiver().A2C_response_buy_shopitems.Add(this, &PurchasesTest::OnBought);
        network->GetReceiver().A2C_response_recyclemonsters.Add(this, &PurchasesTest::OnRecycled);
        network->GetReceiver().A2C_response_eventtrade_information.Add(this, &PurchasesTest::OnOffer);
        ItemInventoryModel::Get().InitializeData();
        // Gold of 0 means that the models aren't filled yet; a test that read it sooner would
        // compare with a wrong sum.
        EXPECT_TRUE(Until([] { return ItemInventoryModel::Get().GetGoldCount() > 0; }));
    }
    ~PurchasesTest() override { Database::DeleteModelAll(); }

    // Empties answer first, or the wait would end at once with the text of the purchase before.
    std::string Buy(std::uint32_t code, std::uint32_t count = 1) {
        answer.clear();
        network->GetSender()->C2A_request_buy_shopitem(kShop, code, count);
        EXPECT_TRUE(Until([&] { return !answer.empty(); }));
        return answer;
    }

    MasterData data;
    std::string answer;
    std::uint32_t goldThen = 0;
};

}  // namespace

TEST_F(PurchasesTest, NobodyGetsMoreThanThereIsNorSoonerThanHeMay) {
    const std::uint32_t gold = ItemInventoryModel::Get().GetGoldCount();
    EXPECT_EQ(Buy(kShells), "no 0 ");
    EXPECT_EQ(Buy(kOre, 2), "no 0 ");
    EXPECT_EQ(Buy(kForMoney), "no 0 ");
    EXPECT_EQ(Buy(999), "no 0 ");
    // None of the four refusals has cost anything.
    EXPECT_EQ(goldThen, gold);
    EXPECT_EQ(Buy(kOre), "yes 1 ");
    EXPECT_EQ(goldThen, gold - 300);  // known before the answer
    EXPECT_EQ(Buy(kShells), "yes 1 ");
    EXPECT_EQ(Buy(kCake), "no 0 ");
    // One book is the whole stock, so this purchase opens the cakes.
    EXPECT_EQ(Buy(kBook), "yes 1 ");
    EXPECT_EQ(Buy(kCake), "yes 1 ");
}

TEST_F(PurchasesTest, NobodyBuysAFacilityThatCameWithHisWagon) {
    constexpr std::uint32_t kChartTable = 100'004'001;
    // Refused with a count of 1: the table counts as bought already.
    EXPECT_EQ(Buy(kChartTable), "no 1 ");
    world.Tell("tutorial unfurnished");
    EXPECT_EQ(Buy(kChartTable), "yes 1 ");
}

TEST_F(PurchasesTest, BeastsLeaveTheirAnima) {
    const auto beast = ItemInventoryModel::Get().GetMonsters().front();
    const auto hero = ItemInventoryModel::Get().GetCharacterFromBase(600'000'002);
    // One hero among them refuses the whole request with 13, and the beast is still there for the
    // next one.
    network->GetSender()->C2A_request_recyclemonsters({beast->Serial, hero->Serial}, 0);
    EXPECT_TRUE(Until([&] { return answer == "13 0"; }));
    const std::uint32_t before = ItemInventoryModel::Get().GetAnimaCount(beast->AnimaCode());
    network->GetSender()->C2A_request_recyclemonsters({beast->Serial}, 0);
    EXPECT_TRUE(Until([&] { return answer == "0 6"; }));
    EXPECT_FALSE(ItemInventoryModel::Get().IsOwnedCharacter(beast->Serial));
    EXPECT_EQ(ItemInventoryModel::Get().GetAnimaCount(beast->AnimaCode()), before + 6);
}

TEST_F(PurchasesTest, ABeastOnOfferIsTakenWhileItsOwnerIsAway) {
    constexpr std::uint64_t kMossling = 61'000'000'103, kTideCrab = 61'000'000'303;
    const auto count = [](std::uint64_t code) { return ItemInventoryModel::Get().FindCharacters(code).size(); };
    const auto state = [this] {
        answer.clear();
        network->GetSender()->C2A_request_eventtrade_information(0);
        EXPECT_TRUE(Until([this] { return !answer.empty(); }));
        return answer;
    };
    const std::size_t mosslings = count(kMossling), crabs = count(kTideCrab);
    const auto serial = ItemInventoryModel::Get().FindCharacters(kMossling).front()->Serial;
    network->GetSender()->C2A_request_eventtrade_exhibit_character(serial, kTideCrab);
    EXPECT_EQ(state(), "1");
    clock.Advance(3600);
    EXPECT_EQ(state(), "2");
    // The 2 is told once; whoever asks again gets 0.
    EXPECT_EQ(state(), "0");
    EXPECT_EQ(count(kMossling), mosslings - 1);
    EXPECT_EQ(count(kTideCrab), crabs + 1);
}

TEST_F(PurchasesTest, WhateverIsSoldPaysWhatItsOwnerReads) {
    constexpr std::uint64_t kFlag = 21000000005, kOreItself = 2000000001;
    auto& player = *players.Connected().front();
    const auto accessory = player.belongings.inventory.accessory.accessories.back();
    const auto pays = [&](std::uint64_t code, std::uint32_t serial) {
        const auto price = static_cast<std::uint32_t>(ItemTableHelper::GetItemData(code).SalePrice);
        // With a price of 0 the wait below would hold before anything was sold.
        EXPECT_GT(price, 0u) << code;
        const std::uint32_t before = player.belongings.CountOf(LocalWorld::kGold);
        // A piece with a serial goes into the first list, stacked goods with a count of 1 into the
        // second.
        if (serial)
            network->GetSender()->C2A_request_sellitem(0, {{code, serial}}, {});
        else
            network->GetSender()->C2A_request_sellitem(0, {}, {{code, 1}});
        EXPECT_TRUE(Until([&] { return player.belongings.CountOf(LocalWorld::kGold) == before + price; })) << code;
    };
    player.belongings.Give(kFlag);
    player.belongings.Give(kOreItself);
    pays(kOreItself, 0);
    // The flag is the part that was given last, so back() has its serial.
    pays(kFlag, player.belongings.inventory.norwendparts.parts.back().serial);
    pays(accessory.itemcode, accessory.inventoryslotid);
}
