/*
 * Tests lotteries from the client's models through to the local world and back. Draw and Offers
 * send a request through LotteryModel and run frames until its answer has come; the handlers keep
 * what was drawn and count answers. Tests that need a certain character tell the world beforehand
 * who comes next, and others move the clock to see offers end and return. The last test needs no
 * client: it reads the page of odds for each lottery on sale.
 */
#include <sstream>

#include "GameServersTest.h"
#include "localworld/LotteryPage.h"
#include "localworld/OwnFlags.h"
#include "localworld/WorldTables.h"
#include "masterdata/LOTTERY_CATEGORY.h"
#include "masterdata/LotterySaleSettingData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Shops.h"
#include "models/Listeners.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/lottery/LotteryModel.h"
#include "protocol/lottery_wishlist_struct.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Models;

namespace {

class LotteriesTest : public GameServersTest {
public:
    // Adds to the same counter as refusals and wishes, so whoever waits for it to grow must have
    // only one request under way.
    void OnDrawn(std::uint64_t, const LotteryModel::Items& items) {
        drawn = items;
        ++answers;
    }
    // Leaves drawn as Draw has emptied it, so an empty drawn after Draw means a refusal.
    void OnRefused() { ++answers; }
    void OnMessage(const std::string& text) { heard = text; }
    void OnWish(std::uint32_t result) {
        wishResult = result;
        ++answers;
    }

protected:
    // Waits for the characters to arrive, since tests compare what is owned before and after a
    // draw.
    LotteriesTest() : data(kSampleWorld) {
        EnterGame();
        Listeners::AttachField();
        owned.InitializeData();
        EXPECT_TRUE(Until([&] { return !owned.CharacterInventoryInfoDic.empty(); }));
        lotteries.OnBuyResult.Add(this, &LotteriesTest::OnDrawn);
        lotteries.OnBuyResultError.Add(this, &LotteriesTest::OnRefused);
        lotteries.OnSetWishlist.Add(this, &LotteriesTest::OnWish);
    }
    // The models are shared through Get and would otherwise carry one test's state into the next.
    ~LotteriesTest() override { Database::DeleteModelAll(); }

    // Empties the model's list first, else the wait would end with the old one. Returns the codes
    // of the special category alone; AWeeksOfferEndsAndThenBeginsAnew looks through the other
    // categories itself.
    std::vector<std::uint64_t> Offers() {
        lotteries.LotteryCategoryDict.clear();
        lotteries.RequestPreparationLotteryPacks();
        EXPECT_TRUE(Until([&] { return !lotteries.LotteryCategoryDict.empty(); }));
        std::vector<std::uint64_t> codes;
        for (const auto& info : lotteries.GetLotteryInfoList(LotteryModel::Category::SPECIAL))
            codes.push_back(info.code);
        return codes;
    }
    // Builds the lottery from the master data rather than from the offers, so a test can also ask
    // for one that isn't on offer. Refusals end the wait too.
    void Draw(std::uint64_t lottery) {
        drawn.clear();
        const int before = answers;
        lotteries.RequestBuyLotteryPack(LotteryInfo(Norwend::Zoz::LotteryTableHelper::GetLotteryData(lottery)));
        EXPECT_TRUE(Until([&] { return answers > before; }));
    }

    // Stands before the models, so that the tables are loaded when these are first fetched.
    const MasterData data;
    ItemInventoryModel& owned = ItemInventoryModel::Get();
    LotteryModel& lotteries = LotteryModel::Get();
    LotteryModel::Items drawn;
    // Neither success, which is 0, nor an answer: a wish that was never answered can't pass for
    // one that was kept.
    std::uint32_t wishResult = 9;
};

}  // namespace

TEST_F(LotteriesTest, WhoIsDrawnJoinsOnceAndThenBringsAnima) {
    constexpr std::uint64_t kPia = 60000001203, kPiasAnima = 62600000012;
    const std::uint32_t stones = owned.GetStoneCount();
    world.Tell("lottery next 60000001203");
    Draw(1);
    ASSERT_EQ(drawn.size(), 1u);
    EXPECT_TRUE(drawn[0].convertitems.empty());
    EXPECT_EQ(owned.GetPossessionCount(kPia), 1);  // when the answer comes
    EXPECT_EQ(owned.GetStoneCount(), stones - 50);

    // The same character again: instead of a second one there are 15 anima, and the count of her
    // stays 1.
    world.Tell("lottery next 60000001203");
    Draw(1);
    ASSERT_EQ(drawn[0].convertitems.size(), 1u);
    EXPECT_EQ(drawn[0].convertitems[0].item_code, kPiasAnima);
    EXPECT_EQ(owned.GetPossessionCount(kPiasAnima), 15);
    EXPECT_EQ(owned.GetPossessionCount(kPia), 1);
}

TEST_F(LotteriesTest, WhoLeftBeforeHisChestWasOpenLearnsWhoWasInIt) {
    auto& player = *players.Connected().at(0);
    const auto comeBack = [&] {
        heard.clear();
        players.OnLogin.Raise(player);
        lotteries.RequestPreparationLotteryPacks();  // clients ask at once
        network->GetSender()->C2A_end_area_initialize(0);
    };
    network->GetReceiver().A2C_field_message.Add(this, &LotteriesTest::OnMessage);
    world.Tell("lottery next 60000001203");
    Draw(1);
    comeBack();
    const auto isTold = [&] { return heard.find("Pia") != heard.npos; };
    // Gives it 60 frames to go wrong, as the message must not come yet.
    EXPECT_FALSE(HappensSoon(isTold)) << "the gifts of the day lie over it";
    network->GetSender()->C2A_request_battle_team_get_flag(0);
    EXPECT_TRUE(Until(isTold)) << heard;
    network->GetSender()->C2A_block_update_position({3, 1, 3, 0});
    EXPECT_TRUE(Until([&] { return heard.empty(); }, std::chrono::seconds(20))) << heard;
    world.Tell("lottery next 60000001303");
    Draw(1);
    // To ask for the offers after a draw counts as having seen it, so the next login finds nothing
    // left to tell. In comeBack the same request comes after the login, and there the news must
    // outlive it.
    Offers();  // he has seen her, and looks what else there is
    players.OnLogin.Raise(player);
    EXPECT_FALSE(player.belongings.flags.contains(LocalWorld::OwnFlags::kDrawn));
}

TEST_F(LotteriesTest, AChainHasOneStepAfterTheOther) {
    // Gives the first special offer with a code from 11 to 19, or 0 if there is none.
    const auto step = [&] {
        for (const std::uint64_t code : Offers())
            if (code > 10 && code < 20)
                return code;
        return std::uint64_t{0};
    };
    EXPECT_EQ(step(), 11u);
    Draw(12);  // not yet
    EXPECT_TRUE(drawn.empty());
    Draw(11);
    // One draw is enough to pass the first step, but the second takes two. The third stays on show
    // after its only draw, though another is refused.
    EXPECT_EQ(step(), 12u);
    Draw(12);
    EXPECT_EQ(step(), 12u);
    Draw(12);
    EXPECT_EQ(step(), 13u);
    Draw(13);
    EXPECT_EQ(step(), 13u);  // sold out
    Draw(13);
    EXPECT_TRUE(drawn.empty());
}

TEST_F(LotteriesTest, AWeeksOfferEndsAndThenBeginsAnew) {
    constexpr std::uint64_t kThisWeek = 3;
    constexpr double kHour = 3600, kWeek = 7 * 24 * kHour;
    // Looks through all categories, for this offer needn't be a special one. Lottery 1 stands in
    // if it isn't listed, so there is something to return.
    const auto offer = [&] {
        Offers();
        for (const auto& [category, offers] : lotteries.LotteryCategoryDict)
            for (const auto& info : offers)
                if (info.code == kThisWeek)
                    return info;
        return Norwend::Zoz::LotteryInfo(Norwend::Zoz::LotteryTableHelper::GetLotteryData(1));
    };
    const auto begin = offer();
    ASSERT_TRUE(begin.EndsAt() && begin.CanBuy());
    Draw(kThisWeek);
    clock.Advance(kHour);
    EXPECT_FALSE(offer().CanBuy());
    // Compared with the end seen before the draw: neither buying nor an hour's passing may push it
    // back by more than a minute.
    EXPECT_NEAR(offer().EndsAt()->SecondsSince(*begin.EndsAt()), 0, 60);
    clock.Advance(kWeek);
    EXPECT_TRUE(offer().CanBuy());
}

TEST_F(LotteriesTest, WishesAreKeptAndOthersRefused) {
    constexpr std::uint64_t kWishes = 21, kYrsa = 60000001005;
    const auto wish = [&](std::uint32_t slot) {
        const int before = answers;
        lotteries.SetWishListInfo(kWishes, slot, Norwend::Zoz::CharacterTableHelper::GetCharacterData(kYrsa));
        lotteries.SendReqestSetLotteryWishlist(kWishes);
        EXPECT_TRUE(Until([&] { return answers > before; }));
    };
    wish(1);
    EXPECT_EQ(wishResult, 0u);
    wish(0);  // no place for wishes
    EXPECT_NE(wishResult, 0u);
    EXPECT_FALSE(lotteries.GetWishListInfo(kWishes, 0));
    // Forgets the client's own copy. What is found after Offers must have come from the world, so
    // the wish was kept there.
    lotteries.WishlistDict.clear();
    Offers();
    ASSERT_TRUE(lotteries.GetWishListInfo(kWishes, 1));
    EXPECT_EQ(lotteries.GetWishListInfo(kWishes, 1)->charcterCode, kYrsa);
}

// Whatever can be drawn has a name there, and all odds of a draw are a whole.
TEST(LotteryPage, TellsTheOddsOfEachLottery) {
    int draws = 0;
    for (const auto& offer : LocalWorld::WorldTables().LotterySaleSettingTable) {
        std::istringstream page(LocalWorld::LotteryPage(offer.webZodo));
        double sum = 0;
        for (std::string line; std::getline(page, line);) {
            // Two cells opening one after the other would mean that something has no name.
            EXPECT_EQ(line.find("<td><td"), std::string::npos) << line;
            // Takes the number after the last bracket: a line ending in 2.5% adds 2.5, as stod
            // stops at the sign.
            if (line.ends_with('%'))
                sum += std::stod(line.substr(line.rfind('>') + 1));
            // A page may hold several draws, each a table of its own. The sum is checked at the
            // end of each and starts again from 0.
            if (line != "</table>")
                continue;
            // Printed odds are rounded, so their sum may miss 100 by a little.
            EXPECT_NEAR(sum, 100, 0.1) << offer.name.Str();
            sum = 0;
            ++draws;
        }
    }
    // Without this the test would also pass if no page had a table at all.
    EXPECT_GT(draws, 8);
}
