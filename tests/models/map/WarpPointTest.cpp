/*
 * Checks the warp points: their order as seen from one of them, which are open, the favourites,
 * and the course of a warp. The order comes from the tables, while the server says which points
 * are active. A warp closes the way for another until it is refused, ends early or the new area is
 * ready. One test runs over the sample world's quests in place of the small tables.
 */
#include "masterdata/QuestData.h"
#include "masterdata/Rows.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Maps.h"
#include "models/login/UserInfoModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/map/WarpPointModel.h"
#include "models/quest/QuestAutoMove.h"
#include "protocol/areamove_candidate_struct.h"
#include "protocol/quest_list_flag.h"
#include "protocol/quest_order_struct.h"
#include "protocol/warppost_favorite_struct.h"
#include "tests/ServerGame.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// From region 1 a road leads to region 2, and from there to region 3; the one from 1 to 4 is closed.
constexpr const char* kTables = R"({
    "GameSettings": {"FAVORITE_NORWEND_WARP_POST_MAX": ["2"]},
    "StringTable": {"DIC_FAVORITE_POST_STACK_FULL": "Full", "DIC_MAP_WARP_NEED_DEVICE": "No facility",
                    "DIC_FIELD_AREA_LEAVE_NOT_ALLOWABLE_MESSAGE": "Stay"},
    "QuestTable": {"3": {"code": 3}},
    "WorldAreaTable": {"70": {"code": 70, "leavePermissionState": 2}, "71": {"code": 71, "leavePermissionState": 2, "limitTime": 5}},
    "WarpPointTable": {
        "1": {"id": 1, "regionCode": 1, "worldAreaCode": 70, "insteadWarpPointId": 3},
        "2": {"id": 2, "regionCode": 1, "mapPosX": 3, "mapPosY": 4},
        "3": {"id": 3, "regionCode": 2, "mapPosX": 1, "mapPosY": 1},
        "4": {"id": 4, "regionCode": 3, "mapPosY": 1},
        "5": {"id": 5, "regionCode": 4}},
    "PartialData": {"RegionChainTable": [
        {"baseRegionCode": 1, "chainRegionCode": 2}, {"baseRegionCode": 2, "chainRegionCode": 3},
        {"baseRegionCode": 1, "chainRegionCode": 4, "flagCategory": 9, "flagIndex": 1, "flagBit": 0}]}})";

class WarpPointTest : public RunningGame {
public:
    void OnWarp(std::uint32_t point) { asked.push_back(point); }
    void OnResult(bool mayGo) { answers.push_back(mayGo); }
    void OnWalk(std::uint32_t quest) { walks.push_back(quest); }

protected:
    WarpPointTest() : RunningGame(kTables) {
        server.receiver.C2A_request_areamove.Add(this, &WarpPointTest::OnWarp);
        server.receiver.C2A_request_start_auto_questtarget_move.Add(this, &WarpPointTest::OnWalk);
        Zoz::NetworkManager::GetInstance()->SetIsInitialized(true);
    }
    WarpPointModel& model = WarpPointModel::Get();
    std::vector<std::uint32_t> asked, walks;
    std::vector<bool> answers;
};

class WorldsPostsTest : public ServerGame {
protected:
    WorldsPostsTest() : ServerGame(kSampleWorld) {}
};

}  // namespace

TEST_F(WarpPointTest, LinkedRegionsComeBeforeDistance) {
    std::vector<std::vector<std::uint32_t>> order;
    // The second number is the squared distance from point 1 at (0, 0): point 3 at (1, 1) has 2,
    // point 2 at (3, 4) has 9 + 16 = 25. The own region and a directly linked one rank alike and
    // go by distance. Point 4 has just 1 but lies two links away, so it comes last. Point 5 is
    // missing because its road is closed.
    for (const auto& point : model.WarpPointsArray().at(1))
        order.push_back({point.data->id, point.needMana});
    EXPECT_EQ(order, (std::vector<std::vector<std::uint32_t>>{{1, 0}, {3, 2}, {2, 25}, {4, 1}}));

    EXPECT_EQ(model.GetNearestActiveWarpPointId(1), 0u);
    // Point 99 has no row and is dropped. From 1 the order above decides, so 2 is chosen before 4
    // despite the distance; from 4 the point itself counts as nearest.
    server.sender.A2C_response_areamove_candidate_list({{4, 10}, {99, 10}, {2, 10}});
    EXPECT_EQ(model.ActiveWarpPoints.size(), 2u);
    EXPECT_EQ(model.GetNearestActiveWarpPointId(1), 2u);
    EXPECT_EQ(model.GetNearestActiveWarpPointId(4), 4u);
    server.sender.A2C_open_warppost(3, 5);
    server.sender.A2C_open_warppost(3, 5);
    EXPECT_EQ(model.ActiveWarpPoints.size(), 3u);
    EXPECT_EQ(model.GetNearestActiveWarpPointId(1), 3u);
    // Area 70 has only point 1, which is not active. Its insteadWarpPointId is 3, which has just
    // been opened.
    EXPECT_TRUE(model.GetActiveWarpPointListByAreaCode(70).empty());
    EXPECT_EQ(model.GetActiveInsteadWarpPointListByAreaCode(70).size(), 1u);
}

// The posts that everybody knows lead at least to the area of a quest, wherever the player stands.
TEST_F(WorldsPostsTest, BringThePlayerNearerToEachQuest) {
    constexpr std::uint32_t kKnown[] = {1011, 1021, 2011, 1101, 1201};
    std::vector<areamove_candidate_struct> known;
    for (const std::uint32_t post : kKnown)
        known.push_back({post, 10});
    server.sender.A2C_response_areamove_candidate_list(known);
    for (const std::uint32_t post : kKnown) {
        const auto from = Zoz::WarpPointTableHelper::Get(post);
        UserInfoModel::Get().SetMasterAreaCode(from->worldAreaCode);
        UserInfoModel::Get().MasterAreaBlock = from->areaBlockId;
        for (const auto& [code, quest] : Zoz::Tables().QuestTable) {
            const auto to = Zoz::WarpPointTableHelper::Get(QuestAutoMove::FindWarpPoint(*quest, false));
            const bool isAway = quest->warp && quest->heatNavigationAreaCode != from->worldAreaCode;
            // For a quest that needs no warp, both sides are 0 and nothing is tested. Otherwise a
            // post that isn't found gives 0 and fails against the area of the quest.
            EXPECT_EQ(isAway ? quest->heatNavigationAreaCode : 0, to && isAway ? to->worldAreaCode : 0)
                << code << " from " << post;
        }
    }
}

TEST_F(WarpPointTest, ARefusedOrEndedWarpLeavesTheWayFree) {
    model.RequestWarp(2);
    EXPECT_TRUE(model.IsWarping);
    server.sender.A2C_response_areamove(5);
    EXPECT_FALSE(model.IsWarping);
    Zoz::NetworkManager::GetInstance()->SetIsInitialized(false);
    // Without an initialised network nothing is sent. IsWarping must not stay set after that, or
    // the request for 4 would be held up and missing from asked.
    model.RequestWarp(3);  // ends early
    Zoz::NetworkManager::GetInstance()->SetIsInitialized(true);
    model.RequestWarp(4);
    EXPECT_EQ(asked, (std::vector<std::uint32_t>{2, 4}));
    model.OnFinishInitializeArea();
    EXPECT_FALSE(model.IsWarping);
}

// Who was on his way to a quest goes on from where he is, and not once more after the next change of the place.
TEST_F(WarpPointTest, ARefusedWarpLetsThePlayerWalkOn) {
    server.sender.A2C_update_order_quest({{3, quest_list_flag::order}});
    AutoMoveModel::Get().SetAutoQuestId(3);
    model.RequestWarp(2);
    EXPECT_TRUE(walks.empty());
    // The refusal takes up the walk to quest 3 at once. That must use up the intention to walk on,
    // or the end of the area's loading would send a second request.
    server.sender.A2C_response_areamove(5);
    EXPECT_EQ(walks, (std::vector<std::uint32_t>{3}));
    model.OnFinishInitializeArea();
    EXPECT_EQ(walks.size(), 1u);
}

TEST_F(WarpPointTest, FavouritesKeepTheirLimit) {
    // Point 99 has no row and takes no place, so two favourites are left in the order they came,
    // which is just the limit.
    server.sender.A2C_response_warppost_favorite({{3, 1}, {99, 2}, {2, 1}});
    EXPECT_EQ(model.FavoriteWarpPointCodeList, (std::vector<std::uint32_t>{3, 2}));
    EXPECT_EQ(model.GetWarpPointLimitCountString(), "2/ 2");
    EXPECT_FALSE(model.RequestFavoriteRegister(4));
    EXPECT_EQ(Told(), "Full");
    // The list changes at once, without waiting for an answer, so there is room for 4, which goes
    // to the end.
    EXPECT_TRUE(model.RequestFavoriteUnRegister(3));
    EXPECT_TRUE(model.RequestFavoriteRegister(4));
    EXPECT_EQ(model.FavoriteWarpPointCodeList, (std::vector<std::uint32_t>{2, 4}));
}

TEST_F(WarpPointTest, SomeAreasLetNobodyGo) {
    EXPECT_EQ(WarpPointModel::IsValidWarpPoint(1), "No facility");
    const Callback<bool> onResult(this, &WarpPointTest::OnResult);
    // Both areas have leavePermissionState 2 and differ in limitTime, which 70 lacks and 71 sets
    // to 5. That alone decides between a yes without any question and the text \"Stay\".
    UserInfoModel::Get().SetMasterAreaCode(70);
    WarpPointModel::ConfirmWarp(onResult);
    UserInfoModel::Get().SetMasterAreaCode(71);
    WarpPointModel::ConfirmWarp(onResult);
    EXPECT_EQ(Told(), "Stay");
    EXPECT_EQ(answers[0], true);
}
