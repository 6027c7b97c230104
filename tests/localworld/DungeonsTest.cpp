/*
 * Leads players into a dungeon, lets them touch monsters and checks who is paid, who is named as
 * winner and where everybody ends up. Handlers copy what the server tells into members, and many
 * also raise `answers`. A fight is begun by touching a monster and choosing a team, and decided by
 * a text command to the world. The player then asks for his data and reports the area as loaded,
 * which is when he is back among the others; several tests depend on what happens before and after
 * that step.
 */
#include <set>

#include "GameServersTest.h"
#include "protocol/area_data_struct.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/drama_struct.h"
#include "protocol/instancedungeon_create_struct.h"
#include "protocol/instancedungeon_event_account_struct.h"
#include "protocol/instancedungeon_information_struct.h"
#include "protocol/itemextend_reward_struct.h"
#include "protocol/stack_item_struct.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Network::mission_protocol;

namespace {

class DungeonsTest : public GameServersTest {
public:
    void OnLastTime(std::uint64_t time) {
        limit = time;
        ++answers;
    }
    void OnCreated(std::uint32_t result) {
        created = result;
        ++answers;
    }
    void OnFight() { ++answers; }
    void OnBeaten(const std::vector<instancedungeon_event_account_struct>& winners) { winner = winners.at(0).name; }
    void OnGone(std::uint32_t object) { gone = object; }
    // Each area replaces the inhabitants of the one before, so the set tells of the last area
    // entered.
    void OnArea(const field_menu_struct&, const area_data_struct& area) {
        inhabitants.clear();
        for (const auto& block : area.blocks)
            for (const auto& one : block.blockobjects)
                inhabitants.insert(one.baseinformatin.objectid);
    }
    void OnTeamWanted() { ++answers; }
    void OnTeams(const battle_initialize_base_struct&, const battle_self_playerinformation_struct& self) {
        heroes = self.characters.size();
        ++answers;
    }
    void OnDrama(const drama_struct& drama) { heard = "drama " + std::to_string(drama.code); }
    void OnInformation(const instancedungeon_information_struct& told) {
        room = told.instancedungeonid;
        bossHp = told.bosshp;
    }
    // Notes where the player is at the moment the message arrives, which can no longer be asked
    // afterwards.
    void OnQuestCleared() { clearedIn = players.Connected().at(0)->area; }

protected:
    DungeonsTest() : data(kSampleWorld) {
        auto& hears = network->GetReceiver();
        hears.A2C_update_instancedungeon_lasttime.Add(this, &DungeonsTest::OnLastTime);
        hears.A2C_response_instancelightdungeon_create.Add(this, &DungeonsTest::OnCreated);
    }
    // Two steps that must keep their order: the dungeon is created, then the client reports the
    // area as loaded, after which the time limit has to be known. The limit is set to 0 first so
    // that one from an earlier dungeon does not count.
    void Enter() {
        limit = 0;
        constexpr std::uint32_t kVault = 1001;
        Ask([](auto& sender) { sender.C2A_request_instancelightdungeon_create({kVault, "Ours", ""}); });
        EXPECT_EQ(created, 0u);
        Ask([](auto& sender) { sender.C2A_end_area_initialize(0); });
        EXPECT_NE(limit, 0u);
    }

    const MasterData data;
    std::string winner;
    std::set<std::uint32_t> inhabitants;
    std::uint32_t gone = 0, clearedIn = 0, room = 0;
    std::uint64_t limit = 0;
    // Not 0, because 0 is what the tests wait for.
    float bossHp = 1;
    // 0 means success, so it starts as something else: without an answer Enter must fail.
    std::uint32_t created = 1;
    std::size_t heroes = 0;
};

TEST_F(DungeonsTest, WhoTravelsAwayHasLeft) {
    constexpr std::uint32_t kVillage = 1011;
    LocalWorld::Player& player = EnterField();
    Enter();
    // He travels to another place without asking to leave the dungeon.
    network->GetSender()->C2A_request_areamove(kVillage);
    network->GetSender()->C2A_end_area_initialize(0);
    ASSERT_TRUE(Until([&] { return player.area == 101; }));
    // This is the real check: whoever still counted as being inside could not be given another
    // dungeon with a new limit.
    Enter();  // the next one
}

TEST_F(DungeonsTest, WhoeverWasLeftOutsideDoesNotFight) {
    constexpr std::uint32_t kVault = 1001, kMossling = 21;
    auto& hears = network->GetReceiver();
    hears.A2C_response_instancedungeon_create.Add(this, &DungeonsTest::OnCreated);
    hears.A2C_battle_initialize.Add(this, &DungeonsTest::OnTeams);
    // A copy, so his own formation keeps its heroes. Unless it has more than two, cutting it down
    // would prove nothing.
    battleformation_struct team = EnterField().belongings.teams.formations.front();
    ASSERT_GT(team.slots.size(), 2u);
    team.slots.resize(2);
    // The shortened team goes along with the request, and the fight that follows must have its two
    // heroes, not those of the full formation.
    Ask([&](auto& sender) { sender.C2A_request_instancedungeon_create({kVault, "Ours", ""}, 0, team); });
    ASSERT_EQ(created, 0u);
    Ask([](auto& sender) { sender.C2A_end_area_initialize(0); });
    Ask([](auto& sender) {
        sender.C2A_block_objecttouch(0, kMossling, true);
        sender.C2A_battle_response_select_team(1);
    });
    EXPECT_EQ(heroes, 2u);
}

TEST_F(DungeonsTest, ItIsClearedOnceAPlayerHasBeatenTheBossItself) {
    constexpr std::uint32_t kMossling = 21, kCrab = 23;
    auto& hears = network->GetReceiver();
    hears.A2C_battle_initialize.Add(this, &DungeonsTest::OnFight);
    hears.A2C_instancedungeon_subjugation_boss.Add(this, &DungeonsTest::OnBeaten);
    hears.A2C_block_remove_object.Add(this, &DungeonsTest::OnGone);
    LocalWorld::Player& player = EnterField();
    Enter();
    // One whole fight: begin it, decide it by command, and come back to the area. Monster 0 stands
    // for a fight begun by command, with no monster touched.
    const auto fight = [&](std::uint32_t monster, const char* end) {
        Ask([=, this](auto& sender) {
            if (!monster)
                return world.Tell("battle start 1001");
            sender.C2A_block_objecttouch(0, monster, true);
            sender.C2A_battle_response_select_team(1);
        });
        world.Tell(end);
        network->GetSender()->C2A_request_initialize_data(0);
        Ask([](auto& sender) { sender.C2A_end_area_initialize(0); });
    };
    // A defeat by the boss, a victory over nobody and four over an ordinary monster: after none of
    // them may a winner be named.
    fight(kCrab, "battle lose");
    fight(0, "battle win");  // against nobody who stands there
    for (int i = 0; i < 4; ++i)
        fight(kMossling, "battle win");
    EXPECT_EQ(winner, "");
    // Added only now, so bossHp tells of this last fight and not of the earlier ones.
    hears.A2C_update_instancedungeon_information.Add(this, &DungeonsTest::OnInformation);
    Ask([=](auto& sender) {
        sender.C2A_block_objecttouch(0, kCrab, true);
        sender.C2A_battle_response_select_team(1);
    });
    world.Tell("battle win");
    EXPECT_TRUE(Until([&] { return bossHp == 0; })) << "the vault opens while they still cheer";
    // The boss is down, but nobody is named before the winner has returned to the area.
    EXPECT_EQ(winner, "");
    network->GetSender()->C2A_request_initialize_data(0);
    Ask([](auto& sender) { sender.C2A_end_area_initialize(0); });
    EXPECT_TRUE(Until([&] { return !winner.empty(); }));
    EXPECT_EQ(winner, players.NameOf(player.id));
    EXPECT_EQ(gone, kCrab);
    // The time noted for the boss lies ahead.
    EXPECT_GT(player.fought[kCrab], LocalWorld::SteadyClock::now()) << "it stays away";
}

TEST_F(DungeonsTest, WhoeverComesWhileTheWinnerCheersIsPaidForHisOwnVictory) {
    constexpr std::uint32_t kVault = 1001, kCrab = 23;
    constexpr std::uint64_t kReward = 8000000091;
    // The handlers are added in here because the guest fights over a connection of his own, which
    // has none of them yet.
    const auto win = [&] {
        auto& hears = network->GetReceiver();
        hears.A2C_battle_initialize.Add(this, &DungeonsTest::OnFight);
        hears.A2C_update_instancedungeon_information.Add(this, &DungeonsTest::OnInformation);
        // The first victory leaves it at 0, and the second would seem won before it began.
        bossHp = 1;
        Ask([](auto& sender) {
            sender.C2A_block_objecttouch(0, kCrab, true);
            sender.C2A_battle_response_select_team(1);
        });
        world.Tell("battle win");
        EXPECT_TRUE(Until([&] { return bossHp == 0; }));
    };
    LocalWorld::Player& host = EnterField();
    const auto before = host.belongings.CountOf(kReward);
    Enter();
    // He wins but does not return to the area, so he is still cheering when the guest comes.
    win();
    const auto paid = host.belongings.CountOf(kReward);
    EXPECT_GT(paid, before);

    AddClient();
    LocalWorld::Player& guest = EnterField();
    const auto hisBefore = guest.belongings.CountOf(kReward);
    // The room number was told during the host's fight, so a guest can join only after that.
    network->GetSender()->C2A_request_instancelightdungeon_join(kVault, room, "");
    ASSERT_TRUE(Until([&] { return guest.area == host.area; }));
    network->GetSender()->C2A_end_area_initialize(0);
    win();
    EXPECT_GT(guest.belongings.CountOf(kReward), hisBefore);
    // The guest's victory must not pay the host a second time.
    EXPECT_EQ(host.belongings.CountOf(kReward), paid);
}

// A lamp, a lantern and a ferry elsewhere have their numbers: these tell stories, and the ferry comes late.
TEST_F(DungeonsTest, ANewcomerFindsAllOfItsMonstersAndOnlyFightsThem) {
    auto& hears = network->GetReceiver();
    hears.A2C_area_initialize.Add(this, &DungeonsTest::OnArea);
    hears.A2C_battle_request_select_team.Add(this, &DungeonsTest::OnTeamWanted);
    hears.A2C_play_drama.Add(this, &DungeonsTest::OnDrama);
    EnterField();
    Enter();
    // The field may have told a story already, which would be taken for one of the monsters'.
    heard.clear();
    // The first monster comes once more at the end: having been touched before must not change
    // what it does.
    for (const std::uint32_t monster : {21u, 22u, 23u, 21u}) {
        EXPECT_TRUE(inhabitants.contains(monster)) << monster;
        // No team is chosen afterwards, so no fight begins and the next monster can be touched.
        Ask([=](auto& sender) { sender.C2A_block_objecttouch(0, monster, true); });
        EXPECT_EQ(heard, "");
    }
}

TEST_F(DungeonsTest, WhoStillFightsWhenTimeIsUpMayWin) {
    constexpr std::uint32_t kCrab = 23;
    auto& hears = network->GetReceiver();
    hears.A2C_battle_initialize.Add(this, &DungeonsTest::OnFight);
    hears.A2C_instancedungeon_subjugation_boss.Add(this, &DungeonsTest::OnBeaten);
    LocalWorld::Player& player = EnterField();
    Enter();
    const std::uint32_t vault = player.area;
    Ask([](auto& sender) {
        sender.C2A_block_objecttouch(0, kCrab, true);
        sender.C2A_battle_response_select_team(1);
    });
    // Time runs out after the fight has begun; the other way round there would be nothing left to
    // win.
    world.Tell("dungeon end");
    for (int i = 0; i < 700; ++i)  // seven seconds: the others have been led out
        Frame();
    EXPECT_EQ(player.area, vault);
    world.Tell("battle win");
    network->GetSender()->C2A_request_initialize_data(0);
    Ask([](auto& sender) { sender.C2A_end_area_initialize(0); });
    EXPECT_TRUE(Until([&] { return !winner.empty(); }));
    // Once his victory has been counted, he too is led out.
    EXPECT_TRUE(Until([&] { return player.area != vault; }));
}

TEST_F(DungeonsTest, WhoHasLostHisConnectionGetsWhatTheOthersDo) {
    LocalWorld::Player& player = EnterField();
    Enter();
    for (int i = 0; i < 1000; ++i)  // until somebody has found the boss
        Frame();
    // A copy of everything he owns, since any change to it will do as proof of a reward.
    const auto before = player.belongings.inventory;
    network->DisconnectServer();
    // The server has to have noticed the loss first, or the reward would go to a player who still
    // counts as connected.
    ASSERT_TRUE(Until([&] { return !player.IsConnected(); }));
    world.Tell("dungeon beaten");
    EXPECT_FALSE(player.belongings.inventory == before);
}

TEST_F(DungeonsTest, QuestsEndOnceThePlayerIsOutside) {
    network->GetReceiver().A2C_response_quest_clear.Add(this, &DungeonsTest::OnQuestCleared);
    EnterField();
    network->GetSender()->C2A_request_quest_list(0);
    Enter();
    // Achieved while he is inside. The message that it is cleared must wait until he has left.
    world.Tell("quest achieve 16");
    network->GetSender()->C2A_request_instancedungeon_exit(0);
    EXPECT_TRUE(Until([&] { return clearedIn != 0; }, std::chrono::seconds(20)));
    // 0 would mean that no message came, and the dungeon's own number that it came too early.
    EXPECT_EQ(clearedIn, 101u);
}

}  // namespace
