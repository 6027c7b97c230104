/*
 * Plays the server's side of the lottery and checks what LotteryModel makes of it. The tests send
 * answers through server.sender or call the model as a window would, while the fixture's handlers
 * note the requests that go out and the draws that are reported back. The last tests call static
 * functions that work on packs, table rows and saved settings, and need no answer from the server.
 */
#include "core/GameTime.h"
#include "core/settings/Config.h"
#include "masterdata/CharacterData.h"
#include "masterdata/LOTTERY_CATEGORY.h"
#include "masterdata/LotteryData.h"
#include "models/lottery/LotteryModel.h"
#include "protocol/enum_result_state.h"
#include "tests/ServerGame.h"
#include "ui/features/lottery/UILotteryResult.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

constexpr const char* kTables = R"({
    "StringTable": {"DIC_LOTTERY_FAILED_ERROR_MESSAGE": "Back to the menu",
                    "DIC_LOTTERY_FAILED_ERROR_MESSAGE_2": "Not drawn"},
    "ItemTable": {"1000000004": {"code": 1000000004, "rarity": 4}},
    "LibraryTable": [{"code": 2000000001}],
    "LotteryTable": {"1": {"lotteryCode": 1}, "2": {"lotteryCode": 2, "isFlagGacha": true},
                     "3": {"lotteryCode": 3, "isFlagGacha": true}}})";

class LotteryTest : public RunningGame {
public:
    void OnBuy(std::uint64_t code) { asked.push_back(code); }
    void OnWishes(const LotteryModel::WishListRecords& records) { wishes = records; }
    void OnDailyDraw() { ++dailyDraws; }
    void OnResult(std::uint64_t code) { drawn.push_back(code); }

protected:
    LotteryTest() : RunningGame(kTables) {
        server.receiver.C2A_request_buy_lottery_pack.Add(this, &LotteryTest::OnBuy);
        server.receiver.C2A_request_set_lottery_wishlist.Add(this, &LotteryTest::OnWishes);
        server.receiver.C2A_request_get_login_bonus.Add(this, &LotteryTest::OnDailyDraw);
        lotteries.OnBuyResult.Add(this, &LotteryTest::OnResult);
    }
    static preparation_lottery_pack Pack(std::uint64_t code, const LotteryModel::WishListRecords& wishlist = {}) {
        preparation_lottery_pack pack;
        pack.code = code;
        pack.can_buy = -1;
        pack.wishlist = wishlist;
        return pack;
    }
    static std::string NextDraw() { return Zoz::Config::GetGameConfig().NextDailyLotteryDate.value(); }

    LotteryModel& lotteries = LotteryModel::Get();
    std::vector<std::uint64_t> asked, drawn;
    LotteryModel::WishListRecords wishes;
    int dailyDraws = 0;
};

}  // namespace

TEST_F(LotteryTest, OffersReplaceEachOtherAndWishesOnlyTheirOwnLottery) {
    // Category 20 comes twice in one answer. Its packs are joined in the order they come, so the
    // list holds lottery 1 and then 2.
    server.sender.A2C_response_preparation_lottery_packs(
        {{20, {Pack(1, {{1, 0, {601}}, {1, 1, {}}})}}, {30, {Pack(3)}}, {20, {Pack(2)}}});
    const auto& stones = lotteries.GetLotteryInfoList(LotteryModel::Category::STONE);
    ASSERT_EQ(stones.size(), 2u);
    EXPECT_EQ(stones[1].code, 2u);
    // An answer replaces the offers of every category, so the gold list, which it lacks, is empty
    // afterwards. Wishes are kept per lottery: those of 1 outlive an answer that names only 2.
    server.sender.A2C_response_preparation_lottery_packs({{20, {Pack(2, {{2, 0, {602}}})}}});
    EXPECT_TRUE(lotteries.GetLotteryInfoList(LotteryModel::Category::GOLD).empty());
    EXPECT_EQ(lotteries.GetWishListInfo(1, 0)->charcterCode, 601u);

    NorwendData::CharacterData mira;
    mira.code = 603;
    // Null empties a slot. The request carries the slots known for lottery 1, with 0 for an empty
    // one: slot 0 was 601, slot 1 came empty, slot 4 is new, and 2 and 3 are not filled in.
    lotteries.SetWishListInfo(1, 0, nullptr);
    lotteries.SetWishListInfo(1, 4, &mira);
    lotteries.SendReqestSetLotteryWishlist(1);
    EXPECT_EQ(wishes, (LotteryModel::WishListRecords{{1, 0, {0}}, {1, 1, {0}}, {1, 4, {603}}}));
}

TEST_F(LotteryTest, OnlyTheWishThatIsRefusedIsTakenBack) {
    server.sender.A2C_response_preparation_lottery_packs({{20, {Pack(1, {{1, 0, {601}}, {1, 1, {602}}})}}});
    NorwendData::CharacterData mira, rowan;
    mira.code = 603;
    rowan.code = 604;
    lotteries.SetWishListInfo(1, 0, &mira);
    // Two requests are under way before the first answer. Answers are taken in the order of the
    // requests, so the error undoes just the second change, from 604 back to 602. Going back to
    // the server's first list would lose 603 too.
    lotteries.SendReqestSetLotteryWishlist(1);
    lotteries.SetWishListInfo(1, 1, &rowan);
    lotteries.SendReqestSetLotteryWishlist(1);
    server.sender.A2C_response_set_lottery_wishlist(0, {});
    server.sender.A2C_response_set_lottery_wishlist(enum_result_state::error_invalid, {});
    EXPECT_EQ(lotteries.GetWishListInfo(1, 0)->charcterCode, 603u);
    EXPECT_EQ(lotteries.GetWishListInfo(1, 1)->charcterCode, 602u);
}

TEST_F(LotteryTest, APurchaseIsRepeatedAfterAConversionButNeverOnceItIsOver) {
    const Zoz::LotteryInfo info(Pack(1));
    EXPECT_TRUE(lotteries.RequestBuyLotteryPack(info));
    // A conversion during an open purchase makes the model ask again for the same lottery, hence
    // {1, 1}. Once the answer is in, another conversion must send nothing, or the player would buy
    // twice.
    server.sender.A2C_response_item_auto_convert({}, {});
    EXPECT_EQ(asked, (std::vector<std::uint64_t>{1, 1}));
    server.sender.A2C_response_buy_lottery_pack(0, 1, {}, {}, true);
    EXPECT_EQ(drawn, (std::vector<std::uint64_t>{1}));
    server.sender.A2C_response_item_auto_convert({}, {});
    EXPECT_EQ(asked.size(), 2u);

    lotteries.RequestBuyLotteryPack(info);
    // Removing the receiver has to forget the open purchase, so the count stays at 3 after the
    // conversion. The next request makes it 4: the lost one doesn't block it.
    lotteries.OnRemoveReceiver();  // its answer is lost
    lotteries.OnSetupReceiver();
    server.sender.A2C_response_item_auto_convert({}, {});
    EXPECT_EQ(asked.size(), 3u);
    lotteries.RequestBuyLotteryPack(info);
    Wait(31);  // until the player has given up
    server.sender.A2C_response_item_auto_convert({}, {});
    EXPECT_EQ(asked.size(), 4u);

    server.sender.A2C_response_buy_lottery_pack(6, 1, {}, {}, true);
    EXPECT_EQ(Told(), "Not drawn");
    // With the result window open a refusal gives another text. Neither refusal reaches
    // OnBuyResult, so drawn keeps its one entry.
    OpenWindow(WindowIndex::LotteryResult);
    server.sender.A2C_response_buy_lottery_pack(6, 1, {}, {}, true);
    EXPECT_EQ(Told(), "Back to the menu");
    EXPECT_EQ(drawn.size(), 1u);
}

TEST_F(LotteryTest, TheFreeDrawComesOnceADay) {
    const auto draw = [this] { GameMainObject::StartRoutineFromOutside(lotteries.DrawDailyLottery()); };
    draw();
    server.sender.A2C_response_get_login_bonus(3, 86'400, 1, {}, {}, 0);  // refused
    Wait(0.1f);
    EXPECT_EQ(NextDraw(), "0");
    draw();
    server.sender.A2C_response_get_login_bonus(0, 86'400, 1, {}, {}, 0);
    Wait(0.5f);
    // The saved date is in milliseconds: 1,700,000,000 plus the 86,400 seconds of the answer,
    // times 1000. Before that time draw() sends nothing, which keeps dailyDraws at 2.
    EXPECT_EQ(NextDraw(), "1700086400000");
    EXPECT_TRUE(HasShown(WindowIndex::LotteryResult));
    draw();
    EXPECT_EQ(dailyDraws, 2);
    clock.Advance(86'400);
    draw();
    EXPECT_EQ(dailyDraws, 3);
}

TEST_F(LotteryTest, UnknownLotteriesHideNoFlaggedOnes) {
    const LotteryModel::Packs packs{{20, {Pack(99), Pack(1)}}, {30, {Pack(2), Pack(3)}}};
    EXPECT_TRUE(LotteryModel::HaveFlagGacha(packs));
    EXPECT_FALSE(LotteryModel::HaveFlagGacha({packs[0]}));
    auto& config = Zoz::Config::GetGameConfig();
    config.FlagGachaAnnouncedDatas.SetValue({2});
    // With true an announced lottery counts too, so 2 is found; with false it is skipped and 3 is
    // next. If both are announced, false gives an empty result with code 0.
    EXPECT_EQ(LotteryModel::GetFlagGachaData(packs, true).code, 2u);
    EXPECT_EQ(LotteryModel::GetFlagGachaData(packs, false).code, 3u);
    config.FlagGachaAnnouncedDatas.SetValue({2, 3});
    EXPECT_EQ(LotteryModel::GetFlagGachaData(packs, false).code, 0u);

    // Confirming is kept apart from announcing: 2 and 3 are both announced, but only 3 is
    // confirmed here, so 2 is left.
    LotteryModel::UpdateConfirmedFlagGachaBadge({Zoz::LotteryInfo(Pack(1)), Zoz::LotteryInfo(Pack(3))});
    const auto unconfirmed = LotteryModel::GetAllUnconfirmedFlagGachaData(packs);
    ASSERT_EQ(unconfirmed.size(), 1u);
    EXPECT_EQ(unconfirmed[0]->lotteryCode, 2u);
}

TEST_F(LotteryTest, ForcedSalesNeedBothEnds) {
    NorwendData::LotteryData row;
    const DateTime end = GameTime::UnixToLocalDate(2000);
    // A start without an end is not enough. With both set, the end itself still belongs to the
    // sale: 2000 is inside, 2001 is not.
    row.forceActivateAt = 1000;
    EXPECT_FALSE(LotteryModel::ShouldForceActivate(row, end));
    row.forceExpiredAt = 2000;
    EXPECT_TRUE(LotteryModel::ShouldForceActivate(row, end));
    EXPECT_FALSE(LotteryModel::ShouldForceActivate(row, end.AddSeconds(1)));
}

TEST_F(LotteryTest, ShowsWhatIsDrawnByItsKind) {
    LotteryModel::OpenDetailInfoWindow(1000000004);
    EXPECT_TRUE(HasShown(WindowIndex::QuestRewardDetailWindow));
    // HasShown reports a showing only once, so the check below doesn't see the window from above.
    LotteryModel::OpenDetailInfoWindow(1000000009);  // unknown
    EXPECT_FALSE(HasShown(WindowIndex::QuestRewardDetailWindow));
    LotteryModel::OpenDetailInfoWindow(2000000001);
    EXPECT_TRUE(HasShown(WindowIndex::MaterialLibraryDetailWindow));
    OpenWindow(WindowIndex::LotteryWindow);
    LotteryModel::OpenDetailInfoWindow(2000000001);
    EXPECT_FALSE(HasShown(WindowIndex::MaterialLibraryDetailWindow));
}
