/*
 * Checks how the instance dungeon model follows a visit, from the request to join, through arrival
 * and the news about other members, to leaving. The waiting screen, the clock and the spectate
 * mode outlast single messages, so the tests vary the order of server answers and area changes.
 * The fixture records requests and events in plain members, which the expectations then read.
 */
#include "core/settings/Config.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_instancedungeon_member_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/instancedungeon_create_struct.h"
#include "protocol/instancedungeon_information_struct.h"
#include "tests/ServerGame.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using MemberStatus = enum_instancedungeon_member_status;

namespace {

// Area 500 belongs to a dungeon without a dungeonType and area 600 to one of type 1, the light
// kind; areas 700 and 101 are in no row and count as outside. An error without a text of its own
// falls back on the general one, so 133 gives "error 133".
constexpr const char* kTables = R"({
    "InstanceDungeonTable": {"3": {"code": 3, "dungeonId": 30, "areaCode": 500, "bossCode": 9},
                             "4": {"code": 4, "dungeonId": 40, "areaCode": 600, "dungeonType": 1}},
    "StringTable": {"DIC_INSTANCE_DUNGEON_ERROR_5": "wrong keyword", "DIC_INSTANCE_DUNGEON_ERROR_CODE": "error {0}"}})";

instancedungeon_account_data_struct Visitor(std::uint32_t id, std::uint32_t status,
                                            std::vector<instancedungeon_account_character_struct> characters = {}) {
    instancedungeon_account_data_struct member;
    member.account_id = id;
    member.status = status;
    member.characters = std::move(characters);
    return member;
}

class InstanceDungeonTest : public ServerGame {
public:
    void OnDetail(std::uint32_t room) { details.push_back(room); }
    void OnList(std::uint32_t, std::uint32_t, std::uint32_t mode) { passwordMode = mode; }
    void OnJoin(const InstanceDungeonModel::Account& account) {
        story += "join" + std::to_string(account.account_id) + " ";
    }
    void OnDead(const InstanceDungeonModel::Account& account) {
        story += "dead" + std::to_string(account.account_id) + " ";
    }
    void OnBack(const InstanceDungeonModel::Account& account) {
        story += "back" + std::to_string(account.account_id) + " ";
    }

protected:
    InstanceDungeonTest() : ServerGame(kTables) {
        // Makes member 1 the player himself, whose death is handled differently from that of the
        // others.
        UserInfoModel::Get().AccountId = 1;
        server.receiver.C2A_request_instancedungeon_room_detail.Add(this, &InstanceDungeonTest::OnDetail);
        server.receiver.C2A_request_instancedungeon_list.Add(this, &InstanceDungeonTest::OnList);
        dungeon.OnPlayerJoin.Add(this, &InstanceDungeonTest::OnJoin);
        dungeon.OnPlayerDead.Add(this, &InstanceDungeonTest::OnDead);
        dungeon.OnPlayerRespawn.Add(this, &InstanceDungeonTest::OnBack);
    }
    void Update(const InstanceDungeonModel::Accounts& members) {
        server.sender.A2C_update_instancedungeon_account_data(members);
    }
    InstanceDungeonModel& dungeon = InstanceDungeonModel::Get();
    std::vector<std::uint32_t> details;
    // Starts at a value that none of the requests here sends, so an expected 0 proves that a
    // request was heard.
    std::uint32_t passwordMode = 99;
    std::string story;
};

}  // namespace

TEST_F(InstanceDungeonTest, WaitsUntilItIsInsideOrRefused) {
    dungeon.RequestJoinInstanceDungeon(3, 7, "secret", false, {});
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    server.sender.A2C_response_instancedungeon_join(enum_result_state::error_instancedungeon_password, 3, 0, {}, 7, "");
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_EQ(Told(), "wrong keyword");
    server.sender.A2C_response_instancelightdungeon_create(133, {});
    EXPECT_EQ(Told(), "error 133");

    dungeon.RequestJoinInstanceDungeon(3, 7, "", false, {});
    // An accepted join goes on waiting until the area is initialized, whereas the refusal above
    // ended the wait at once.
    server.sender.A2C_response_instancedungeon_join(0, 3, 0, {}, 7, "");
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    dungeon.OnInitializeAreaImmediatelyFollowing(500);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_TRUE(dungeon.IsNowInstanceDungeonMonster());
    server.sender.A2C_response_instancedungeon_information({7, "secret", 0, 0.5f});
    server.sender.A2C_update_instancedungeon_information({7, "secret", 0, 0.4f});
    EXPECT_EQ(details, std::vector<std::uint32_t>{7});  // asked for once

    dungeon.OnInitializeAreaImmediatelyFollowing(600);
    EXPECT_TRUE(dungeon.IsNowInstanceLightDungeon());
    server.sender.A2C_update_instancedungeon_lasttime(900);
    EXPECT_EQ(dungeon.CurrentLimitTime, 900u);
    // Area 700 is in no dungeon, so the clock goes back to 0 although no message said that the
    // dungeon was over.
    dungeon.OnInitializeAreaImmediatelyFollowing(700);  // by the map
    EXPECT_EQ(dungeon.CurrentLimitTime, 0u);
    dungeon.OnInitializeAreaImmediatelyFollowing(600);
    dungeon.OnRemoveReceiver();
    EXPECT_FALSE(dungeon.IsNowInstanceLightDungeon());
}

TEST_F(InstanceDungeonTest, ItsClockEndsElsewhere) {
    constexpr std::uint32_t kDungeon = 500, kVillage = 101;
    // The time can arrive before the area does, so entering a dungeon must keep it. Arriving
    // outside clears it.
    server.sender.A2C_update_instancedungeon_lasttime(1000);
    dungeon.OnInitializeAreaImmediatelyFollowing(kDungeon);
    EXPECT_EQ(dungeon.CurrentLimitTime, 1000u);
    dungeon.OnInitializeAreaImmediatelyFollowing(kVillage);
    EXPECT_EQ(dungeon.CurrentLimitTime, 0u);
}

TEST_F(InstanceDungeonTest, TellsWhatHappensToTheOthers) {
    // The first list is what later ones are compared with, so nobody is reported as joining. Two
    // of the player's three characters are at 0, but his status says living, and that decides.
    Update({Visitor(1, MemberStatus::living, {{1, 0}, {2, 0}, {3, 0.2f}}), Visitor(2, MemberStatus::living)});
    EXPECT_EQ(story, "");
    EXPECT_FALSE(dungeon.IsSpectateMode);
    // The player's own death switches to spectate mode without OnPlayerDead, so the story has
    // dead2 and no dead1. His return does raise OnPlayerRespawn, and member 3 leaving raises none
    // of the three events.
    Update({Visitor(1, MemberStatus::dead, {{1, 0}, {2, 0}}), Visitor(2, MemberStatus::dead),
            Visitor(3, MemberStatus::living)});
    EXPECT_TRUE(dungeon.IsSpectateMode);
    Update({Visitor(1, MemberStatus::living), Visitor(2, MemberStatus::living), Visitor(3, MemberStatus::exitroom)});
    EXPECT_FALSE(dungeon.IsSpectateMode);
    EXPECT_EQ(story, "dead2 join3 back1 back2 ");
}

TEST_F(InstanceDungeonTest, RoomsWithKeywordsCanBeHidden) {
    dungeon.RequestInstanceDungeonList(3, 10, false);
    EXPECT_EQ(passwordMode, 0u);
    Norwend::Zoz::Config::GetGameConfig().InstanceDungeonHidePasswordRooms.SetValue(true);
    dungeon.RequestInstanceDungeonList(3, 10, false);
    EXPECT_EQ(passwordMode, 2u);
    // The setting is still on, yet this request, with true as its last argument, goes out with
    // mode 0.
    dungeon.RequestInstanceDungeonList(4, 10, true);
    EXPECT_EQ(passwordMode, 0u);
}
