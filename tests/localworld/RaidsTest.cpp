/*
 * Calls up raid bosses by commands to the world and checks what clients hear of them, how fights
 * are joined and left, and which share a player keeps. The handlers hold the latest news in raid
 * and gather blows, strikers and rankings, which tests compare with the server's own player.hunts.
 * A fight goes through Join, HitOnce and GoBack in this order; Win does it without waiting for a
 * blow. Some tests move the clock, edit the player or raise a login by hand instead of playing
 * through hours. A small fixture at the end asks for the history.
 */
#include <algorithm>
#include <map>
#include <set>

#include "GameServersTest.h"
#include "engine/Contains.h"
#include "localworld/Clock.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/blockobject_struct.h"
#include "protocol/directory_bitfield_struct.h"
#include "protocol/enum_raid_history_reward_status.h"
#include "protocol/enum_raid_history_status.h"
#include "protocol/enum_raid_phase_status.h"
#include "protocol/raid_history_detail_struct.h"
#include "protocol/raid_history_part_struct.h"
#include "protocol/raid_history_struct.h"
#include "protocol/raid_information_struct.h"
#include "protocol/raid_ranking_struct.h"

using namespace Norwend::Network::mission_protocol;

class RaidsTest : public GameServersTest {
public:
    RaidsTest() { HearOfFights(); }
    // Apart from the constructor, because a second client has a receiver of its own and has to be
    // registered again after AddClient.
    void HearOfFights() {
        network->GetReceiver().A2C_battle_raid_initialize.Add(this, &RaidsTest::OnFight);
        network->GetReceiver().A2C_battle_damage.Add(this, &RaidsTest::OnDamage);
        network->GetReceiver().A2C_response_raid_history_detail.Add(this, &RaidsTest::OnDetail);
    }
    // Not registered by the constructor: until a test adds it, raid keeps its initial state,
    // whatever the server tells.
    void OnRaid(std::uint32_t, const raid_information_struct& told) {
        raid = told;
        ++answers;
    }
    // Remembers which battle objects belong to the boss and which hero belongs to which player, so
    // that OnDamage can name the striker. Both collections grow over several fights and are never
    // emptied.
    void OnFight(const battle_initialize_base_struct& battle, const battle_self_playerinformation_struct& self) {
        isFighting = true;
        others = battle.objects.players.size();
        for (const auto& monster : battle.objects.monsters)
            boss.insert(monster.baseinformation.battleobjectid);
        for (const auto& hero : self.characters)
            heroes[hero.baseinformation.battleobjectid] = self.playerinformation.playerid;
    }
    // Keeps two records of the same blows: strikers has the accounts that have hit a known part of
    // the boss, while hits and struck count by the number of the target. Blows of 120 and 80 on
    // monsters make hits 2 and struck 200.
    void OnDamage(const std::vector<battle_damage_struct>& told) {
        constexpr std::uint32_t kFirstMonster = 106;  // after six heroes
        for (const auto& damage : told)
            if (boss.contains(damage.targetobjectid))
                strikers.insert(heroes[damage.fromobjectid]);
        for (const auto& damage : told)
            if (damage.targetobjectid >= kFirstMonster) {
                ++hits;
                struck += static_cast<std::uint32_t>(damage.damage.value);
            }
    }
    // Keeps just accounts and points of the list. It is emptied first, so ranking is what the last
    // answer said and not a sum of several.
    void OnDetail(std::uint32_t, const raid_history_detail_struct&, std::uint32_t, std::uint64_t, std::uint32_t,
                  std::uint32_t, std::uint32_t, const std::vector<raid_history_part_struct>&,
                  const std::vector<raid_ranking_struct>& all) {
        ranking.clear();
        for (const auto& one : all)
            ranking.emplace_back(one.account_id, one.score);
        ++answers;
    }
    void OnBurning() { isBurning = true; }
    void OnObjects() { ++seen; }
    void OnCollection(const std::vector<directory_bitfield_struct>& told) { collection = told; }

protected:
    using Status = enum_raid_history_status;
    using Reward = enum_raid_history_reward_status;
    static constexpr std::uint32_t kHarbour = 102;
    // Looks at the latest news alone: a phase that has come and gone between two looks is missed.
    bool HasPhase(std::uint32_t phase) {
        return Until([=, this] { return raid.phase == phase; }, std::chrono::seconds(20));
    }
    void ComeToHarbour() { ComeTo(1021); }
    // Moving takes both messages: the request to leave, and the word that the client has built the
    // new area.
    void ComeTo(std::uint32_t post) {
        network->GetSender()->C2A_request_areamove(post);
        network->GetSender()->C2A_end_area_initialize(0);
    }
    // The order matters: he has to ask for the news before he comes, since nobody meets a raid at
    // a post that he hasn't heard of.
    void MeetOneAtHarbour() {
        network->GetReceiver().A2C_notify_raid_information.Add(this, &RaidsTest::OnRaid);
        EnterField();
        network->GetSender()->C2A_request_raid_feed_information(0);
        ComeToHarbour();
        ASSERT_TRUE(HasPhase(enum_raid_phase_status::battle));
    }
    // Against the boss that has come.
    void Join(const LocalWorld::Player& player) {
        constexpr std::uint32_t kBoss = 900;
        // Reset here, or the wait would be over at once for somebody who joins a second time.
        isFighting = false;
        network->GetSender()->C2A_request_join_raidbattle(kBoss, player.belongings.teams.formations.front());
        ASSERT_TRUE(Until([&] { return isFighting; }));
    }
    // Blows begin after the client says that the battle is built, so this needs a fight that was
    // joined before. It compares with the earlier number, as hits goes on counting from fight to
    // fight.
    void HitOnce() {
        const int before = hits;
        network->GetSender()->C2A_end_battle_initialize(0);
        ASSERT_TRUE(Until([&] { return hits > before; }));
    }
    // Waits for the server's isFighting on the player, not for the member of the same name here,
    // which tells what the client has heard of joining.
    void GoBack(const LocalWorld::Player& player) {
        network->GetSender()->C2A_request_initialize_data(0);
        network->GetSender()->C2A_end_area_initialize(0);
        ASSERT_TRUE(Until([&] { return !player.isFighting; }));
    }
    void Win(const LocalWorld::Player& player) {
        Join(player);
        world.Tell("battle win");
        GoBack(player);
    }
    // Whether the collection, as it was last told, has Mossback.
    bool HasMossback() const {
        // Each value holds 32 entries of two bits. Entry 521 is in value 16 (521 / 32) at place 9
        // (521 % 32), so its bits are found by shifting 18 to the right; they have to be 2.
        constexpr std::uint64_t kSerial = 521, kEntries = 32, kOpen = 2;
        return std::any_of(collection.begin(), collection.end(), [=](const auto& part) {
            return part.index == kSerial / kEntries && (part.value >> kSerial % kEntries * 2 & 3) == kOpen;
        });
    }

    raid_information_struct raid;
    std::vector<directory_bitfield_struct> collection;
    std::vector<std::pair<std::uint32_t, std::uint32_t>> ranking;  // accounts with their points
    std::set<std::uint32_t> boss, strikers;                        // its parts, and the accounts that have hit it
    std::map<std::uint32_t, std::uint32_t> heroes;                 // whose they are
    std::size_t others = 0;                                        // in the fight that somebody has just joined
    int seen = 0, hits = 0;
    std::uint32_t struck = 0;
    bool isFighting = false, isBurning = false;
};

TEST_F(RaidsTest, TheCollectionHasWhomThePlayerHasFelledBeforeHeLooksAtHisRaids) {
    network->GetReceiver().A2C_response_dictionaries.Add(this, &RaidsTest::OnCollection);
    EnterField();
    network->GetSender()->C2A_request_dictionaries(0);
    EXPECT_TRUE(Until([&] { return HasMossback(); }));
}

TEST_F(RaidsTest, WhoeverWasToldOfOneFindsItThere) {
    MeetOneAtHarbour();
    EXPECT_EQ(raid.raid_base.areacode, kHarbour);
    network->GetSender()->debugcommand("raid delete 50");  // as it was told of
    EXPECT_TRUE(HasPhase(enum_raid_phase_status::retreat));
}

TEST_F(RaidsTest, AfterOneAtTheHarbourTheNextOneTakesSomeHours) {
    constexpr double kHours = 6 * 3600;
    MeetOneAtHarbour();
    world.Tell("raid end");
    ASSERT_TRUE(HasPhase(enum_raid_phase_status::finish));
    // Needs the finish from before: raid.phase is no longer battle, so a battle seen here is a new
    // one.
    const auto comes = [&] {
        ComeToHarbour();
        return Until([&] { return raid.phase == enum_raid_phase_status::battle; }, std::chrono::seconds(5));
    };
    // Sent there again at once, he waits five seconds in vain; after six hours on the clock the
    // same walk succeeds.
    EXPECT_FALSE(comes());
    clock.Advance(kHours);
    EXPECT_TRUE(comes());
}

// Until then he may look for another one, which nobody meets who hasn't heard of it.
TEST_F(RaidsTest, AfterOneAtTheHarbourThereIsOneInTheMeadow) {
    constexpr std::uint32_t kMeadow = 101, kPostInMeadow = 1011;
    MeetOneAtHarbour();
    world.Tell("raid end");
    ASSERT_TRUE(HasPhase(enum_raid_phase_status::finish));
    ComeTo(kPostInMeadow);
    EXPECT_FALSE(Until([&] { return raid.phase == enum_raid_phase_status::battle; }, std::chrono::seconds(5)));
    network->GetSender()->C2A_request_raid_feed_information(0);
    // The same post, without another step: what was lacking is the question for the news.
    ASSERT_TRUE(HasPhase(enum_raid_phase_status::battle));
    EXPECT_EQ(raid.raid_base.areacode, kMeadow);
}

// He would see its effects over bare ground.
TEST_F(RaidsTest, WhoIsInAnotherPlaceHearsNothingOfIt) {
    const auto& there = EnterField();
    AddClient();
    network->GetReceiver().A2C_notify_raid_information.Add(this, &RaidsTest::OnRaid);
    auto& player = EnterField();
    // First another area with the same block number, then the same area with the next block, so
    // both parts of a place are checked by themselves.
    for (const auto& [area, block] : {std::pair{kHarbour, there.block}, {there.area, there.block + 1}}) {
        player.area = area;
        player.block = block;
        world.Tell("raid boss");
        // Asking makes the silence certain: he gets an answer, and its phase is 0.
        Ask([](auto& sender) { sender.C2A_request_raid_information(0); });
        EXPECT_EQ(raid.phase, 0u) << area << ", " << block;
    }
}

// His client asks while it still builds the block.
TEST_F(RaidsTest, WhoWalksThereHearsOfItAtOnce) {
    network->GetReceiver().A2C_notify_raid_information.Add(this, &RaidsTest::OnRaid);
    EnterField();
    world.Tell("raid boss");
    ASSERT_TRUE(HasPhase(enum_raid_phase_status::battle));
    // After the first move the answer is 0, after the second it is the battle again. Each question
    // follows its move directly, with no word that the area is built.
    for (const std::uint32_t phase : {0u, std::uint32_t{enum_raid_phase_status::battle}}) {
        world.Tell("field move");
        Ask([](auto& sender) { sender.C2A_request_raid_information(0); });
        EXPECT_EQ(raid.phase, phase);
    }
}

// ---- Shares

// Stored players know the numbers of all raids that they have been in.
TEST_F(RaidsTest, ANewOneLeavesEarlierSharesAsTheyAre) {
    constexpr std::uint32_t kFirstOfAnEarlierStart = 100;
    network->GetReceiver().A2C_notify_raid_information.Add(this, &RaidsTest::OnRaid);
    auto& player = EnterField();
    auto& hunts = player.hunts.raids;
    // An old share that is settled in both respects. If the new raid were taken for this one,
    // there would be one share instead of two below, or its states would have changed.
    hunts = {{.id = kFirstOfAnEarlierStart, .code = 1, .status = Status::subjugate}};
    hunts[0].player_status = Reward::completed;
    world.Tell("raid boss");
    Win(player);
    world.Tell("raid end");
    EXPECT_TRUE(HasPhase(enum_raid_phase_status::retreat));
    ASSERT_EQ(hunts.size(), 2u);
    EXPECT_EQ(hunts[0].status, Status::subjugate);
    EXPECT_EQ(hunts[0].player_status, Reward::completed);
}

// And side by side, when they come at the same time.
TEST_F(RaidsTest, AllWhoHitItAreInOneList) {
    std::vector<LocalWorld::Player*> hunters;
    // The first hunter enters and the boss is called up for him; the second one is then put into
    // the same area and block and joins the same fight. So others is 0 for the first and 1 for the
    // second.
    for (const std::size_t one : {0, 1}) {
        if (one) {
            AddClient();
            HearOfFights();
        }
        hunters.push_back(&EnterField());
        hunters[one]->area = hunters[0]->area;
        hunters[one]->block = hunters[0]->block;
        if (!one)
            world.Tell("raid boss");
        Join(*hunters[one]);
        EXPECT_EQ(others, one);
        network->GetSender()->C2A_end_battle_initialize(0);
    }
    // Either client may tell of a blow, as both feed the same sets; what counts is that each
    // hunter has struck at least once.
    ASSERT_TRUE(Until([&] { return strikers.contains(hunters[0]->id) && strikers.contains(hunters[1]->id); }));
    // Both leave before anybody reads the list, so that no score changes between the two
    // questions.
    for (const std::size_t one : {0, 1}) {
        UseClient(one);
        GoBack(*hunters[one]);
    }
    std::vector<decltype(ranking)> lists;
    for (const std::size_t one : {0, 1}) {
        UseClient(one);
        const auto& hunt = hunters[one]->hunts.raids.back();
        Ask([&](auto& sender) { sender.C2A_request_raid_history_detail(hunt.id); });
        EXPECT_TRUE(Contains(ranking, std::pair(hunters[one]->id, hunt.user_score)));
        lists.push_back(ranking);
    }
    EXPECT_EQ(lists[0], lists[1]);
    // Without this, a server that gave both of them the same share would pass, too.
    EXPECT_NE(hunters[0]->hunts.raids.back().user_score, hunters[1]->hunts.raids.back().user_score);
}

TEST_F(RaidsTest, WhoeverFightsTakesASpot) {
    network->GetReceiver().A2C_notify_raid_information.Add(this, &RaidsTest::OnRaid);
    auto& player = EnterField();
    world.Tell("raid boss");
    ASSERT_TRUE(HasPhase(enum_raid_phase_status::battle));
    // Read before he joins; the news doesn't have to come by itself afterwards, so he asks for it
    // once more.
    const auto spots = raid.join_last_num;
    Join(player);
    Ask([](auto& sender) { sender.C2A_request_raid_information(0); });
    EXPECT_EQ(raid.join_last_num, spots - 1);
}

TEST_F(RaidsTest, WhoAsksTwicePaysOnce) {
    auto& player = EnterField();
    world.Tell("raid boss");
    Join(player);
    const auto joins = player.hunts.JoinsToday();
    isFighting = false;
    constexpr std::uint32_t kBoss = 900;
    // Not through Join, which would also insist on a new fight beginning.
    network->GetSender()->C2A_request_join_raidbattle(kBoss, player.belongings.teams.formations.front());
    EXPECT_FALSE(HappensSoon([&] { return player.hunts.JoinsToday() != joins; }));
}

TEST_F(RaidsTest, WhoHasLeftFindsHisShareOnceTheTimeIsOver) {
    constexpr double kItsTime = 1800;
    auto& player = EnterField();
    world.Tell("raid boss");
    Win(player);
    network->SetIsChangingConnection(true);
    network->GetSender()->request_disconnect(0);
    // The clock may move only after the server has noticed that he has gone; otherwise he would be
    // there when the time is over.
    ASSERT_TRUE(Until([&] { return !player.IsConnected(); }));
    // A reference, so the checks below see what the server changes while he is away.
    const auto& hunt = player.hunts.raids.back();
    EXPECT_EQ(hunt.status, Status::progress);
    clock.Advance(kItsTime);
    EXPECT_TRUE(Until([&] { return hunt.player_status == Reward::get_bounty; }, std::chrono::seconds(5)));
    EXPECT_EQ(hunt.status, Status::retreat);
    EXPECT_GT(hunt.user_ranking, 0u);
}

TEST_F(RaidsTest, WhoIsStillFightingWhenItEndsHasHisShare) {
    network->GetReceiver().A2C_notify_raid_information.Add(this, &RaidsTest::OnRaid);
    auto& player = EnterField();
    player.hunts.raids.clear();
    world.Tell("raid boss");
    Join(player);
    HitOnce();
    world.Tell("raid end");
    // The raid is over while he is still in his fight, so the victory that follows comes too late
    // to end it.
    ASSERT_TRUE(HasPhase(enum_raid_phase_status::finish));
    world.Tell("battle win");
    ASSERT_EQ(player.hunts.raids.size(), 1u);
    const auto& hunt = player.hunts.raids[0];
    EXPECT_EQ(hunt.player_status, Reward::get_bounty);
    EXPECT_GT(hunt.user_score, 0u);
    EXPECT_GT(hunt.user_ranking, 0u);
}

// Whoever flees, or loses his connection.
TEST_F(RaidsTest, WhoLeavesEarlyHasAShareForWhatHeHasDone) {
    auto& player = EnterField();
    auto& hunts = player.hunts.raids;
    hunts.clear();
    const auto begin = LocalWorld::SteadyClock::now();
    world.Tell("raid boss");
    Join(player);
    GoBack(player);
    // He joined and left without a blow, and that makes no share.
    EXPECT_TRUE(hunts.empty());
    Join(player);
    HitOnce();
    GoBack(player);
    ASSERT_EQ(hunts.size(), 1u);
    EXPECT_GT(hunts[0].user_score, 0u);

    constexpr std::uint32_t kBefore = 30'000, kByOthersInASecond = 100;
    const std::chrono::duration<double> passed = LocalWorld::SteadyClock::now() - begin;
    network->GetReceiver().A2C_notify_raid_information.Add(this, &RaidsTest::OnRaid);
    Ask([](auto& sender) { sender.C2A_request_raid_information(0); });
    // His own score is given back to what is left of the boss, so at most the blows of others may
    // be missing: after 4 seconds the sum has to be at least 29,600. It would fall short if his
    // damage were taken off twice. The time runs from before the boss came, which makes the limit
    // a little milder.
    EXPECT_GE(raid.raid_base.hp + hunts[0].user_score, kBefore - kByOthersInASecond * passed.count());
}

// The client adds up his blows, and no conditions.
TEST_F(RaidsTest, HisShareIsWhatTheResultHasShown) {
    constexpr const char* kBurn = "battle condition 65";
    network->GetReceiver().A2C_battle_condition_damage.Add(this, &RaidsTest::OnBurning);
    auto& player = EnterField();
    // Makes his share in this raid the first one, which at(0) relies on.
    player.hunts.raids.clear();
    world.Tell("raid boss");
    Join(player);
    HitOnce();
    world.Tell(kBurn);
    // Without waiting for the burning to hurt, there would be nothing that the score could wrongly
    // include.
    ASSERT_TRUE(Until([&] { return isBurning; }));
    GoBack(player);
    EXPECT_EQ(player.hunts.raids.at(0).user_score, struck);
}

TEST_F(RaidsTest, WhoClosesTheGameAfterTheLastBlowHasFelledIt) {
    auto& player = EnterField();
    world.Tell("raid boss");
    // Has to come before he joins, so that his one victory is enough to fell it.
    world.Tell("raid weak");
    Join(player);
    world.Tell("battle win");
    // There is no GoBack: the share has to be settled by the victory itself, as he may never send
    // another message.
    const auto& hunt = player.hunts.raids.back();
    EXPECT_EQ(hunt.status, Status::subjugate);
    EXPECT_EQ(hunt.player_status, Reward::get_bounty);
}

// The program was closed meanwhile.
TEST_F(RaidsTest, AShareInARaidThatIsNoMoreIsThereAtTheNextLogin) {
    auto& player = EnterField();
    player.hunts.raids = {{.id = 100, .code = 1, .status = Status::progress, .user_score = 4000}};
    // A login raised by hand for somebody who is in the game already. The server has no raid for
    // this share, so it is closed as a retreat, with the reward left to claim.
    players.OnLogin.Raise(player);
    const auto& hunt = player.hunts.raids.front();
    EXPECT_EQ(hunt.status, Status::retreat);
    EXPECT_EQ(hunt.player_status, Reward::get_bounty);
}

TEST_F(RaidsTest, ItPaysToHuntForAGuild) {
    constexpr std::uint64_t kHonor = 14'000'000'002;
    constexpr std::uint32_t kAlone = 100, kForGuild = 101;
    auto& player = EnterField();
    // Puts the same share of 400 points under a new number, lets a login close it, claims it and
    // gives back how much honor that has brought. The count is taken after the login, so it holds
    // the reward alone.
    const auto hunt = [&](std::uint32_t id) {
        player.hunts.raids = {{.id = id, .code = 1, .status = Status::progress, .user_score = 400}};
        players.OnLogin.Raise(player);
        const std::uint32_t before = player.belongings.CountOf(kHonor);
        network->GetSender()->C2A_request_raid_reward(id);
        EXPECT_TRUE(Until([&] { return player.hunts.raids.front().player_status == Reward::completed; }));
        return player.belongings.CountOf(kHonor) - before;
    };
    const std::uint32_t alone = hunt(kAlone);
    EXPECT_EQ(player.hunts.raids.front().guild_ranking, 0u);
    auto& guild = players.guilds.Found("Teapot");
    players.guilds.Enter(guild, player.id, 0);
    const std::uint32_t forGuild = hunt(kForGuild);
    EXPECT_EQ(player.hunts.raids.front().guild_ranking, 5u);
    // His 400 points are the guild's whole score, as no other member has a share in this raid.
    EXPECT_EQ(player.hunts.raids.front().guild_score, 400u);
    EXPECT_GT(forGuild, alone);
}

// Whose place is there still, while he is at cards.
TEST_F(RaidsTest, WhoIsOnAnotherServerSeesNothingOfItsBoss) {
    network->GetReceiver().A2C_notify_raid_information.Add(this, &RaidsTest::OnRaid);
    network->GetReceiver().A2C_block_pop_object.Add(this, &RaidsTest::OnObjects);
    auto& player = EnterField();
    AddClient();
    // The handlers were added before the second client, so they go on listening to the first one;
    // the other player is there to call up the boss.
    auto& other = EnterField();
    other.area = player.area;
    other.block = player.block;
    // Starts from nothing each time, so neither an earlier battle nor an earlier object can count
    // for the new boss.
    const auto appear = [&] {
        raid = {};
        seen = 0;
        world.Tell("raid boss");
        EXPECT_TRUE(Until([&] { return raid.phase == enum_raid_phase_status::battle; }));  // told after it
        return seen;
    };
    EXPECT_EQ(appear(), 1);
    player.isInField = false;
    // The news of the raid still reaches him, as appear has waited for it; just the boss itself
    // isn't shown.
    EXPECT_EQ(appear(), 0);
}

TEST_F(RaidsTest, ABeatenOneFallsOnceWhoeverHasBeatenItIsBack) {
    network->GetReceiver().A2C_notify_raid_information.Add(this, &RaidsTest::OnRaid);
    network->GetReceiver().A2C_response_dictionaries.Add(this, &RaidsTest::OnCollection);
    auto& player = EnterField();
    world.Tell("raid boss");
    ASSERT_TRUE(Until([&] { return raid.phase == enum_raid_phase_status::battle; }));
    // Weak first, then beaten: the victory takes what is left, and the fall is told after Win has
    // brought him back.
    world.Tell("raid weak");
    Win(player);
    EXPECT_TRUE(Until([&] { return raid.phase == enum_raid_phase_status::destroy; }));
    EXPECT_TRUE(HasMossback());  // told at once: his client has asked on the way back, before it fell
}

class RaidHistoryTest : public GameServersTest {
public:
    // Turns the length of the list into a text that Hears can wait for, such as "4 raids".
    void OnHistory(std::uint32_t, const std::vector<raid_history_struct>& raids) {
        heard = std::to_string(raids.size()) + " raids";
    }
};

TEST_F(RaidHistoryTest, ANewcomerHasBeenInNone) {
    network->GetReceiver().A2C_response_raid_history.Add(this, &RaidHistoryTest::OnHistory);
    EnterField();
    network->GetSender()->C2A_request_raid_history(0);
    EXPECT_TRUE(Hears("4 raids")) << heard;  // of whoever owns some of everything
    // Changed after he has entered: the same player asks the same question and now gets an empty
    // list.
    players.newcomersArePoor = true;
    network->GetSender()->C2A_request_raid_history(0);
    EXPECT_TRUE(Hears("0 raids")) << heard;
}
