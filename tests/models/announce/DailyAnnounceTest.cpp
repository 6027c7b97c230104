/*
 * Runs the routines that show daily announcements, converted items, and new lotteries and shop
 * items. A test starts a routine, lets frames pass so that it can send its request and wait, sends
 * the server's reply by hand, and then checks which window is open. StepNextProcess plays the
 * player's part and takes the routine past an open window. Flags and settings decide whether an
 * announcement is made at all.
 */
#include "models/announce/DailyAnnounceModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/daily_announce_info_struct.h"
#include "protocol/item_auto_convert_struct.h"
#include "protocol/preparation_lottery_packs.h"
#include "protocol/shop_struct.h"
#include "tests/ServerGame.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// GameSettings says where a flag lies: category 2 and entry 3 for lotteries, the same place that
// the tests set by hand. Lottery 7 and shop item 8 carry the marks that make them worth
// announcing.
constexpr const char* kTables = R"({
  "DailyAnnounceTable": {
    "1": {"code": 1, "type": 1, "message": "Day {0}"},
    "2": {"code": 2, "type": 1, "message": "Hello"},
    "3": {"code": 3, "type": 10, "typeCode": 5, "message": "For you"},
    "4": {"code": 4, "type": 99910, "typeCode": 5},
    "5": {"code": 5, "type": 10, "typeCode": 99}},
  "StackedItemTable": {"5": {"id": 5, "name": "Ore"}},
  "LotteryTable": {"7": {"lotteryCode": 7, "isFlagGacha": true}},
  "ShopTabLineUpItemTable": {"8": {"shopItemCode": 8, "isFlagShopItem": true}},
  "GameSettings": {"FLAG_CATEGORY_TUTORIAL": ["2", "0"], "FLAG_TUTORIAL_GACHA_FACILITY_ARRANGED": ["3"],
                   "FLAG_CATEGORY_MENU_ITEM": ["4", "0"], "FLAG_MENU_ITEM_FIELD_MENU_BUTTON": ["5"]}
})";

class DailyAnnounceTest : public ServerGame {
public:
    void OnAsked() { ++asked; }

protected:
    DailyAnnounceTest() : ServerGame(kTables) {
        server.receiver.C2A_request_daily_announce.Add(this, &DailyAnnounceTest::OnAsked);
    }
    DailyAnnounceModel& daily = DailyAnnounceModel::GetInstance();
    int asked = 0;
};

}  // namespace

TEST_F(DailyAnnounceTest, RecordsBecomeTextsAndItems) {
    // Record 9 has no row in the table and record 5 points to item 99, which doesn't exist; six
    // records give two texts and two items. A record's parameter fills {0} in a text and becomes
    // the quantity of an item, which is 0 when there is none.
    const DailyAnnounceModel::Records records{{1, false, {5}}, {2, false, {}}, {3, false, {7}},
                                              {4, true, {}},   {5, false, {}}, {9, false, {}}};
    EXPECT_EQ(DailyAnnounceModel::GetMessage(records), "Day 5\nHello\n");
    const auto items = DailyAnnounceModel::GetItemAnnouces(records);
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[0].Name + items[0].Message + std::to_string(items[0].Quantity), "OreFor you7");
    EXPECT_EQ(items[1].Quantity, 0);
}

TEST_F(DailyAnnounceTest, APeriodPassesBetweenTwoAnnouncements) {
    constexpr std::uint64_t kNow = 1'700'000'000'000, kDay = 86'400'000;
    ASSERT_TRUE(daily.IsNextExecuteTimePassed(kNow));
    manager.Start(daily.ShowDailyAnnounceRoutine(kNow));
    Frames();
    EXPECT_EQ(asked, 1);
    // The period comes in seconds and the clock runs in milliseconds: 86,400 seconds are the
    // 86,400,000 of kDay. The moment kNow + kDay itself already counts as passed.
    server.sender.A2C_response_daily_announce(0, {{2, false, {}}}, 86'400);
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::DailyAnnounceWindow));
    daily.StepNextProcess();
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::DailyAnnounceWindow));
    EXPECT_FALSE(daily.IsNextExecuteTimePassed(kNow + kDay - 1));
    EXPECT_TRUE(daily.IsNextExecuteTimePassed(kNow + kDay));
}

TEST_F(DailyAnnounceTest, NobodyWaitsForEverForLotteries) {
    manager.Start(daily.AnnounceFlagGacha());
    // Without any reply the waiting lasts beyond 29 seconds and is over by 31.
    Wait(29);
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    Wait(2);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
}

// Nothing keeps the player from reading what has become of the items, however long that takes.
TEST_F(DailyAnnounceTest, ConvertedItemsAreShownBeforeNewLotteries) {
    UserFlagModel::GetCategory(2)->Flags[3] = 1;
    manager.Start(daily.AnnounceFlagGacha());
    Frames();
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    server.sender.A2C_response_item_auto_convert({{1, {5, 2}, {6, 1}}}, {});
    Wait(0.5f);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_TRUE(IsOpen(WindowIndex::ItemAutoConvertCompleteWindow));
    // This is longer than the time after which waiting for a reply is given up, so reading the
    // window must not use up that time.
    Wait(31);
    WindowManager::Close(WindowIndex::ItemAutoConvertCompleteWindow);
    Wait(0.5f);
    preparation_lottery_pack pack;
    pack.code = 7;
    server.sender.A2C_response_preparation_lottery_packs({{20, {pack}}});
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::FlagGachaAnnounceWindow));
}

TEST_F(DailyAnnounceTest, NewLotteriesAndShopItemsAreAnnouncedOnce) {
    // Runs one routine from start to end and tells whether the window was open. Whatever the
    // outcome, neither the window nor the waiting sign may be left, or the next call would start
    // from a wrong state.
    const auto announces = [this](Routine routine, auto answer, bool isTakenAway = false) {
        manager.Start(std::move(routine));
        Frames();
        answer();
        Wait(0.5f);
        const bool isOpen = IsOpen(WindowIndex::FlagGachaAnnounceWindow);
        // Deleting the field's windows takes the announcement away before the player has stepped
        // on, and the routine has to end even so.
        if (isTakenAway)
            WindowManager::Delete(WindowTag::Field);
        daily.StepNextProcess();
        Wait(0.5f);
        EXPECT_FALSE(IsOpen(WindowIndex::FlagGachaAnnounceWindow) || CommunicationWaiting::IsWaiting());
        return isOpen;
    };
    const auto lottery = [this] {
        preparation_lottery_pack pack;
        pack.code = 7;
        server.sender.A2C_response_preparation_lottery_packs({{20, {pack}}});
    };
    const auto shop = [this] { server.sender.A2C_response_open_shop(0, {{{20, {{8, 0, 0, 0, 0, 0}}}}}); };
    // Neither this call nor the one that is cut short marks lottery 7 as announced, so the third
    // call still shows it. Only after a window that was stepped through does the fourth call stay
    // silent.
    EXPECT_FALSE(announces(daily.AnnounceFlagGacha(), lottery));  // the player doesn't know lotteries yet
    UserFlagModel::GetCategory(2)->Flags[3] = 1;
    EXPECT_TRUE(announces(daily.AnnounceFlagGacha(), lottery, true));  // a battle begins
    EXPECT_TRUE(announces(daily.AnnounceFlagGacha(), lottery));
    EXPECT_FALSE(announces(daily.AnnounceFlagGacha(), lottery));
    EXPECT_TRUE(announces(daily.AnnounceFlagShop(), shop));
    EXPECT_FALSE(announces(daily.AnnounceFlagShop(), shop));
}
