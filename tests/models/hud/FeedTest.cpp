/*
 * Checks the list of running feeds and the order in which the player wants them shown. Feeds
 * arrive as a full list and then as updates, and FeedModel keeps those that count, turning each
 * into an info with labels and a timer. The order is read from the player prefs when the model is
 * made, and written back there in a corrected form.
 */
#include "core/settings/NorwendPlayerPrefs.h"
#include "masterdata/DataUtility.h"
#include "models/hud/FeedModel.h"
#include "models/quest/QuestModel.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "tests/ServerGame.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::NorwendPlayerPrefs;
using Type = enum_feed_type;

namespace {

constexpr const char* kTables = R"({
    "QuestTable": {"5": {"code": 5, "category": 1}},
    "NorwendFacilityTable": {"22000000001": {"code": 22000000001, "name": "Pump", "evolutionCode": 22000000002,
                                             "evolutionTime": 600, "level": 1},
                             "22000000002": {"code": 22000000002, "name": "Pump", "level": 2}},
    "StringTable": {"DIC_CMN_TIME_HMS_FORMAT": "{0:d2}:{1:d2}:{2:d2}", "DIC_CMN_TIME_FORMAT": "{0}m {1}s",
                    "DIC_FEED_ENHANCEMENT": "Upgrading {0}", "DIC_FEED_ENHANCEMENT_LV": "to {0}"}})";

// The id is made from the type with the number 0, so two feeds of one type share an id and the
// later one updates the earlier. Times are in milliseconds.
feed_struct Feed(std::int32_t type, std::uint64_t code, std::uint32_t status = enum_feed_status::running,
                 std::uint64_t expiredAt = 10'000'000) {
    feed_struct feed;
    feed.feed_base = {Norwend::Zoz::DataUtility::GenerateFeedId(enum_feed_category::timer, type, 0), status};
    feed.code = code;
    feed.started_at = 9'000'000;
    feed.expired_at = expiredAt;
    return feed;
}

class FeedTest : public ServerGame {
protected:
    FeedTest() : ServerGame(kTables) {}
};

}  // namespace

TEST_F(FeedTest, KeepsWhatRuns) {
    auto& feeds = FeedModel::Get();
    feeds.OnSetupReceiver();
    server.sender.A2C_send_feed_info(
        {Feed(Type::strength_norwend_facility, 22'000'000'001), Feed(Type::equip_product, 1),
         Feed(Type::educate_character, 0, enum_feed_status::complete), Feed(Type::active_quest, 5),
         Feed(Type::event_guild, 0)},
        77);
    // Five feeds came in and two stay, the pump's among them.
    EXPECT_EQ(feeds.FeedBaseInfos.size(), 2u);  // nobody has taken the quest
    EXPECT_EQ(feeds.AutoFeedId, 77u);
    const auto pump = feeds.GetFeedInfo(Type::strength_norwend_facility);
    ASSERT_TRUE(pump);
    EXPECT_EQ(pump->GetFeedLabel(), (std::vector<std::string>{"Upgrading Pump", "to 2"}));
    auto& timer = dynamic_cast<FeedTimeFacilityInfo&>(*pump).FeedTimerInfo;
    // The start is reckoned back from the end by the evolution time: 10,000,000 less 600 seconds
    // is 9,400,000, and not the 9,000,000 that was sent. Halfway, at 9,700,000, 300 seconds are
    // left.
    EXPECT_EQ(timer.StartedAt, 9'400'000u);
    EXPECT_EQ(timer.LerpTime(9'700'000), 0.5f);
    EXPECT_EQ(timer.CreateComplateTimeLabel(9'700'000), "5m 0s");

    // The quest has to be known before its feed comes, or the feed would be dropped as above. It
    // is then found as active_main, not as the active_quest that was sent.
    QuestModel::Get().InfoDict[5] =
        Shared<QuestInfo>::Make(QuestInfo::Record{}, *Norwend::Zoz::Tables().QuestTable.Find(5));
    server.sender.A2C_update_feed({Feed(Type::strength_norwend_facility, 22'000'000'001, 1, 13'600'000),
                                   Feed(Type::equip_product, 1, enum_feed_status::deleted)},
                                  {Feed(Type::active_quest, 5)});
    // The update changes the info in place, which also keeps the timer reference taken above
    // valid.
    EXPECT_EQ(feeds.GetFeedInfo(Type::strength_norwend_facility), pump);
    // 13,600,000 less 10,000,000 leaves 3,600 seconds, and a full hour switches to the longer
    // format.
    EXPECT_EQ(timer.CreateComplateTimeLabel(10'000'000), "01:00:00");
    EXPECT_FALSE(feeds.GetFeedInfo(Type::equip_product));
    EXPECT_TRUE(feeds.GetFeedInfo(Type::active_main));

    // Past the end the label stays at zero instead of going negative.
    EXPECT_EQ(timer.CreateComplateTimeLabel(14'000'000), "0m 0s");
    EXPECT_TRUE(timer.IsCompleted);
    // Start and end are equal, so there is no length to divide by, and the result is 1.
    EXPECT_EQ(FeedTimerInfo(5, 5, 0).LerpTime(5), 1);
}

TEST_F(FeedTest, RemembersThePlayersOrder) {
    using Types = FeedModel::Types;
    const Types normal{5, 7, 8};
    // An empty, mistyped or broken text gives the normal order. A shorter list such as 8, 5 is
    // respected and not filled up, while in the older one the unknown 9 and 6 go and 5 comes in.
    const struct {
        const char* stored;
        Types order;
        const char* then;
    } cases[] = {{"", normal, R"({"target":[5,7,8]})"},
                 {R"({"target":[8,5]})", {8, 5}, R"({"target":[8,5]})"},
                 {R"({"target":[9,6,8,7]})", {8, 5, 7}, R"({"target":[8,5,7]})"},  // from an older program
                 {R"({"target":3})", normal, R"({"target":[5,7,8]})"},
                 {"{", normal, R"({"target":[5,7,8]})"}};
    for (const auto& [stored, order, then] : cases) {
        NorwendPlayerPrefs::SetString(FeedModel::FeedOrderKey, stored);
        // The order is read when the model is made, so it must be dropped before each case.
        FeedModel::DeleteModel();
        EXPECT_EQ(FeedModel::Get().DisplayOrderList, order) << stored;
        EXPECT_EQ(NorwendPlayerPrefs::GetString(FeedModel::FeedOrderKey), then);
    }
    auto& feeds = FeedModel::Get();
    // The unknown 6 and the second 8 are left out. Positions count from 1, and 0 means that the
    // type is not shown.
    EXPECT_TRUE(feeds.UpdateFeedDisplayOrderList({8, 6, 5, 8}));
    EXPECT_EQ(feeds.DisplayOrderList, (Types{8, 5}));
    EXPECT_EQ(feeds.GetFeedOrderIndex(5), 2);
    EXPECT_EQ(feeds.GetFeedOrderIndex(7), 0);
}
