/*
 * Moves a fixed clock across the ends of days, weeks and seasons and checks what is forgotten,
 * kept for a reward or paid anew. The first tests ask Days and the generated tables alone;
 * PlayerSeasonsTest adds a player without a server, whose NoteToday compares the day he last noted
 * with the present one; SeasonsInWorldTest asks a running server through a client. What a player
 * has reached moves from his current scores to ended or endedDuels when its time is over, and
 * stays there until it is paid. Nothing happens by setting the clock alone: something must look at
 * the day afterwards.
 */
#include "GameServersTest.h"
#include "core/GameTime.h"
#include "localworld/Days.h"
#include "localworld/OwnFlags.h"
#include "localworld/Packing.h"
#include "localworld/Rewards.h"
#include "localworld/WorldTables.h"
#include "masterdata/GuildMissionData.h"
#include "masterdata/LegendaryBossScheduleData.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/TowerScheduleData.h"
#include "masterdata/lookups/Bosses.h"
#include "masterdata/lookups/Colosseum.h"
#include "masterdata/lookups/Guilds.h"
#include "masterdata/lookups/Towers.h"
#include "protocol/contents_reward_status.h"
#include "protocol/contents_reward_status_struct.h"
#include "protocol/contents_reward_type.h"
#include "protocol/dailyboss_playerdata_struct.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/enum_guild_auth_level.h"
#include "tests/core/ServerClock.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace LocalWorld;
using namespace Norwend::Network::mission_protocol;

// A season ends on Monday, 28 December, at midnight; a week before Thursday the 24th.
static DateTime December(int day, int hour = 0, int minute = 0) {
    // Days are counted on from the 1st, so they may go past 31: 48 is 17 January, 49 the 18th and
    // 60 the 29th.
    return DateTime::Of(2026, 12, 1, hour, minute).AddDays(day - 1);
}

TEST(Seasons, WhatIsNotedCountsUntilItsWeekOrSeasonEnds) {
    // Weeks turn on Thursday, seasons on a Monday every three weeks. From the 7th to the 27th is
    // still one season, and so is the 28th to day 48, while day 49 begins the next. Both ends can
    // also come apart: 23 to 24 ends just the week, 27 to 28 just the season.
    const struct {
        int noted, now;
        bool isWeekOver, isSeasonOver;
    } cases[] = {{22, 23, false, false}, {23, 24, true, false}, {24, 27, false, false}, {27, 28, false, true},
                 {7, 27, true, false},   {28, 48, true, false}, {28, 49, true, true}};
    for (const auto& one : cases) {
        SCOPED_TRACE(std::to_string(one.noted) + " to " + std::to_string(one.now));
        WallClock::Fixed clock(December(one.noted, 23, 59));
        // 0 stands for no day noted yet. NoteToday tells whether the term of the noted day is over
        // and writes today over it, which is why the same question gets a false right afterwards.
        std::int64_t ofWeek = 0, ofSeason = 0;
        EXPECT_FALSE(Days().NoteToday(ofWeek, Term::Week));  // nothing is known of before
        EXPECT_FALSE(Days().NoteToday(ofSeason, Term::Season));
        clock.Set(December(one.now));
        EXPECT_EQ(Days().NoteToday(ofWeek, Term::Week), one.isWeekOver);
        EXPECT_EQ(Days().NoteToday(ofSeason, Term::Season), one.isSeasonOver);
        EXPECT_FALSE(Days().NoteToday(ofSeason, Term::Season));  // only once
    }
}

// Whoever plays on for months finds the same seasons as the world, one after the other.
TEST(Seasons, TablesOfPlayersGoOnThroughSeveral) {
    using namespace Norwend::Zoz;
    // Starts one minute before a season ends and goes on in whole weeks, so that every third round
    // stands in the last minute of a season, where a table that ends too early would have no row
    // left. The 24 weeks run through eight seasons.
    ServerClock clock(static_cast<std::uint64_t>(December(27, 23, 59).ToUnixMilliseconds()));
    const MasterData clears("{}");
    const auto files = TablesForPlayers();
    DatabaseAsset::GetInstance().Deserialize(files.norwendData, files.norwendData2);
    for (int week = 0; week < 24; ++week, clock.Advance(7 * 24 * 3600)) {
        SCOPED_TRACE(week);
        const auto now = static_cast<std::uint32_t>(NowInSeconds());
        const auto end = static_cast<std::int64_t>(EndOfSeason() / 1000);
        const auto tower = TowerTableHelper::GetTowerScheduleData(1, now);
        const auto legend = LegendaryBossTableHelper::GetCurrentScheduleData(now, 1);
        const auto duels = NewDuelSeasonTableHelper::GetNowSeason(WallClock::UtcNow(), enum_colosseum_type::duel);
        ASSERT_TRUE(tower && legend && duels);
        // The tables name the last second that still belongs to a season, EndOfSeason the first
        // that doesn't, hence the 1. The missions of guilds further down name that end itself, in
        // the time of Japan.
        EXPECT_EQ(tower->endAt + 1, end);
        EXPECT_EQ(legend->endAt + 1, end);
        EXPECT_EQ(NewDuelSeasonTableHelper::EndOf(*duels).ToUnix() + 1, end);
        EXPECT_EQ(duels->seasonId, 2u);
        const auto missions = GuildMissionSeasonTableHelper::GetOpenMissions();
        ASSERT_EQ(missions.size(), 2u);
        EXPECT_EQ(Norwend::UnixTime::ConvertJapanTime(missions[0]->endTime).ToUnix(), end);
    }
}

class PlayerSeasonsTest : public testing::Test {
protected:
    // Members are built in this order: the clock stands still before the player is made, and the
    // store and accounts exist before he refers to them. It is two hours before both the day and
    // the season end.
    WallClock::Fixed clock{December(27, 22)};
    TestFolder folder;
    Store store{AppFolders::Data()};
    Accounts accounts{AppFolders::Data(), "", store};
    Player player{0, accounts};
};

TEST_F(PlayerSeasonsTest, APlayerBeginsAnewWithEachDayAndSeason) {
    // These references are used across several calls of NoteToday, so it must reset the values in
    // place; replacing the list of characters would leave stamina dangling.
    auto& stamina = player.belongings.inventory.character.characters.front().stamina;
    auto& mana = player.belongings.wagon.mana;
    // Notes the day before changing anything, so that what follows belongs to the day the clock
    // shows. The first four things last for a season, the counts of recovery and the favourites
    // for a day.
    const auto play = [&] {
        player.NoteToday();
        player.towers[4] = {.floor = 2, .highest = 1, .fighters = {{7, 0}}};
        player.colosseum.standings[2].won = 10;
        player.enigmaTeam.characters = {{7, 1, 3, 1, 3}};
        player.longest.fish_code = 1;
        stamina.stamina_recoverycount = mana.mana_recovery_count = 10;
        player.colosseum.favourites = {5};
    };
    const auto isOfSeasonThere = [&] {
        const bool is[] = {!player.towers.empty(), player.colosseum.standings[2].won != 0,
                           !player.enigmaTeam.characters.empty(), player.longest.fish_code != 0};
        // All four have to agree, or the one bool returned would hide that a season had cleared
        // only some of them.
        EXPECT_EQ(std::ranges::count(is, is[0]), std::ssize(is));
        return is[0];
    };
    play();
    clock.Set(December(27, 23, 59));
    player.NoteToday();
    EXPECT_TRUE(isOfSeasonThere());
    EXPECT_EQ(stamina.stamina_recoverycount, 10u);
    EXPECT_FALSE(player.colosseum.favourites.empty());
    clock.Set(December(28));
    player.NoteToday();
    EXPECT_FALSE(isOfSeasonThere());
    EXPECT_EQ(stamina.stamina_recoverycount, 0u);
    EXPECT_EQ(mana.mana_recovery_count, 0u);
    EXPECT_TRUE(player.colosseum.favourites.empty());
    play();
    // An ordinary midnight within the season: the daily counts go, what belongs to the season
    // stays.
    clock.Set(December(29));
    player.NoteToday();
    EXPECT_TRUE(isOfSeasonThere());
    EXPECT_EQ(stamina.stamina_recoverycount, 0u);
}

// Several seasons may end until he takes what they have left for him.
TEST_F(PlayerSeasonsTest, WhatHasEndedIsKeptUntilItIsRewarded) {
    constexpr std::uint32_t kOfTheDay = 2, kOfTheWeek = 1'000'000, kLegend = 1;
    // NoteToday comes first, as it moves the points of a season that is over to ended; setting the
    // new ones before it would overwrite the old.
    const auto play = [&](std::uint64_t points) {
        player.NoteToday();
        const auto today = static_cast<std::uint64_t>(Days().Today());
        player.towers[4].score = points;
        player.towers[1].highest = 3;  // where no points count
        player.colosseum.standings[2].won = static_cast<std::uint32_t>(points);
        player.colosseum.standings[1];  // he has only looked at it
        player.longest = {.fish_code = 1, .fish_size = static_cast<float>(points)};
        for (const std::uint32_t boss : {kOfTheDay, kOfTheWeek, kLegend})
            player.bosses[boss] = {.best = points, .day = today};
    };
    // Keeps the order of ended, so the checks below also demand that the older season comes first.
    const auto pointsOf = [&](std::uint32_t type, std::uint32_t code) {
        std::vector<std::uint64_t> all;
        for (const Ended& ended : player.ended)
            if (ended.type == type && ended.code == code)
                all.push_back(ended.points);
        return all;
    };
    using Type = contents_reward_type;
    using All = std::vector<std::uint64_t>;
    play(10);
    clock.Set(December(28));
    // By now the season's 10 are put away and 20 takes their place. The boss of the week hasn't
    // ended, so there the 20 simply replaces the 10, and just one entry follows later.
    play(20);
    EXPECT_EQ(pointsOf(Type::dailyboss, kOfTheDay), All{10});
    EXPECT_EQ(pointsOf(Type::dailyboss, kOfTheWeek), All());  // that one goes on until Thursday
    clock.Set(December(60));
    player.NoteToday();
    EXPECT_EQ(pointsOf(Type::tower, 4), (All{10, 20}));
    // Sizes of fish are kept as thousandths: 10 becomes 10,000 points.
    EXPECT_EQ(pointsOf(Ended::kFish, 0), (All{10'000, 20'000}));
    EXPECT_EQ(pointsOf(Type::dailyboss, kOfTheDay), (All{10, 20}));
    EXPECT_EQ(pointsOf(Type::dailyboss, kOfTheWeek), All{20});
    // Two each for tower 4, the fish and the boss of the day, and one for the boss of the week. So
    // neither tower 1, which has no score, nor kLegend leaves anything here. The standing he only
    // looked at is missing from endedDuels in the same way.
    EXPECT_EQ(player.ended.size(), 7u);
    ASSERT_EQ(player.endedDuels.size(), 2u);
    EXPECT_EQ(player.endedDuels[0].second.won, 10u);
    EXPECT_EQ(player.endedDuels[1].second.won, 20u);
}

TEST_F(PlayerSeasonsTest, PointsOfGuildsFromAnEarlierVersionEndWithTheirSeason) {
    constexpr std::uint32_t kPlace = 0xffffffff, kAccount = 7, kGuild = 1, kResident = 507;
    Guild guild;
    guild.head.guild_id = kGuild;
    guild.head.guild_contribute = 300;
    // Only the first member has a time that shows when his points were earned. The other has none,
    // so his 1360 count for no season and his points are 0 on both days.
    guild.members = {{.account_id = kAccount, .daily_timestamp = Now(), .contribute = 300},
                     {.account_id = kResident, .contribute = 1360}};  // more than the guild has
    std::map<std::uint32_t, Guild> all{{kGuild, guild}};
    std::uint32_t founded = kGuild;
    Packer pack;
    // Players reads the guilds in the order in which they are packed here, first the map and then
    // the number.
    pack(all, founded);
    for (const auto& [day, points] : {std::pair(27, 300u), {28, 0u}}) {
        // Saved again for each day, before Players is built from it, so that both rounds start
        // from the same state. On the 27th the 300 still count; on the 28th they are only the
        // points of the last season.
        accounts.SaveGame(kPlace, pack.Bytes());
        clock.Set(December(day, 23));
        Players players(accounts);
        const Guild& known = *players.guilds.Find(kGuild);
        EXPECT_EQ(players.guilds.PointsOf(known), points);
        EXPECT_EQ(players.guilds.PointsOf(known.members.front()), points);
        EXPECT_EQ(players.guilds.PointsOf(known.members.back()), 0u);
        EXPECT_EQ(players.guilds.LastPointsOf(known), 300u);
    }
}

TEST_F(PlayerSeasonsTest, ScoresAreRewardedAnewInEachWeekOrSeason) {
    const struct {
        ScoreList list;
        // The days are chosen at the edges: the week from Thursday the 17th lasts through the 23rd
        // and the season through day 48, each followed by the first day of the next. The clock
        // never goes back, as both lists share one player.
        int noted, same, next;
    } cases[] = {{ScoreList::BossOfTheWeek, 17, 23, 24}, {ScoreList::Season, 29, 48, 49}};
    for (const auto& one : cases) {
        const auto isPaidOn = [&](int day) {
            clock.Set(December(day));
            player.company.presents.clear();
            // The score and its single step stay the same on each day, so only a new term can
            // bring a second present.
            SendReached(player, one.list, 1, 100, {{100, {{kGold, 1}}}}, "For your points");
            return !player.company.presents.empty();
        };
        EXPECT_TRUE(isPaidOn(one.noted));
        EXPECT_FALSE(isPaidOn(one.same));
        EXPECT_TRUE(isPaidOn(one.next));
    }
}

// By the player's own clock or by that of Japan, as the menu promises.
TEST_F(PlayerSeasonsTest, WhoeverIsTiredOfCardsIsFreshOnTheNextDay) {
    using Match = enum_colosseum_type;
    // The clock is set in UTC. The first midnight is that of the player's own zone, turned into
    // UTC; the second is 15:00 on the 28th, which is midnight of the 29th in Japan.
    const std::pair<std::uint32_t, DateTime> midnights[] = {{Match::colosseum, WallClock::ToUtc(December(29))},
                                                            {Match::duel, December(28, 15)}};
    for (const auto& [match, midnight] : midnights) {
        clock.Set(midnight.AddSeconds(-3600));
        // CardStaminaOf gives a reference, so he can be tired out directly. It must be called
        // again after each change of the clock, as the call itself is what refreshes him.
        player.CardStaminaOf(match) = 0;
        clock.Set(midnight.AddSeconds(-1));
        EXPECT_EQ(player.CardStaminaOf(match), 0u);
        clock.Set(midnight);
        EXPECT_EQ(player.CardStaminaOf(match), CardDecks::kStamina);
    }
}

class SeasonsInWorldTest : public GameServersTest {
public:
    // Raises no count of answers, unlike the others: its test sends without Ask and waits for the
    // text in heard.
    void OnBoss(std::uint32_t, const dailyboss_playerdata_struct& told) {
        heard = "boss " + std::to_string(told.damagepoint);
    }
    void OnRewards(std::uint32_t, const std::vector<contents_reward_status_struct>& told) {
        // Statuses of an earlier list must not remain, or a type missing from the new one would
        // seem to be answered.
        rewards.clear();
        for (const auto& reward : told)
            rewards[reward.type] = reward.status;
        ++answers;
    }
    void OnClaimed(std::uint32_t told) {
        result = told;
        ++answers;
    }
    void OnDuelsPaid() { ++answers; }
    std::map<std::uint32_t, std::uint32_t> rewards;
    std::uint32_t result = 0;

protected:
    // One minute before Thursday, so that a small step of the clock changes the boss of the week
    // while the season goes on.
    SeasonsInWorldTest() { clock.Set(December(23, 23, 59)); }
};

TEST_F(SeasonsInWorldTest, TheBossOfTheWeekIsAnotherOneEachWeek) {
    constexpr std::uint32_t kSchedule = 1'000'000, kWeekly = 1;
    network->GetReceiver().A2C_response_dailyboss_playerdata.Add(this, &SeasonsInWorldTest::OnBoss);
    Player& player = EnterField();
    // The best of the player carries its day. Two minutes later that day lies in the week before,
    // and the same request must be answered with 0 though nobody has removed the entry.
    player.bosses[kSchedule] = {.best = 19000, .day = static_cast<std::uint64_t>(Days().Today())};
    network->GetSender()->C2A_request_dailyboss_playerdata(kWeekly);
    EXPECT_TRUE(Hears("boss 19000")) << heard;
    clock.Set(December(24, 0, 1));
    network->GetSender()->C2A_request_dailyboss_playerdata(kWeekly);
    EXPECT_TRUE(Hears("boss 0")) << heard;
}

TEST_F(SeasonsInWorldTest, AnEndedSeasonOfDuelsPaysForClassAndPlace) {
    constexpr std::uint64_t kStone = 13'000'000'000;
    constexpr std::uint32_t kForTheThirdClass = 20, kForTheSecondPlace = 60;
    Player& player = EnterField();
    player.endedDuels = {{2, {.score = 1330, .highest = 1410, .won = 60, .lost = 5}}};
    player.company.presents.clear();
    network->GetSender()->C2A_request_new_colosseum_get_reward(2);
    // No handler is added for the answer, so the test watches the server's player instead. Both
    // parts arrive as one present: 20 + 60 = 80 stones.
    EXPECT_TRUE(Until([&] { return !player.company.presents.empty(); }));
    EXPECT_EQ(player.company.presents.front().itemcode, kStone);
    EXPECT_EQ(player.company.presents.front().count, kForTheThirdClass + kForTheSecondPlace);
    EXPECT_TRUE(player.endedDuels.empty());
}

TEST_F(SeasonsInWorldTest, MissionsOfGuildsCountWhatIsEarnedMeanwhile) {
    clock.Set(December(27, 23, 59));
    Player& player = EnterField();
    Guilds& guilds = players.guilds;
    Guild& guild = guilds.Found("Teapot");
    guilds.Enter(guild, player.id, enum_guild_auth_level::master);
    guilds.Earn(guild, player.id, 300);
    const std::uint32_t others = guilds.PointsOf(*guilds.Of(501));
    EXPECT_EQ(guilds.PointsOf(guild), 300u);
    clock.Set(December(28));
    // Earning is the first thing that happens to the guild after midnight, so Earn itself has to
    // notice the new season. The 20 must not be added to the 300, which stay readable as the last
    // points, while guild_contribute keeps growing to 320.
    guilds.Earn(guild, player.id, 20);
    EXPECT_EQ(guilds.PointsOf(guild), 20u);
    EXPECT_EQ(guilds.PointsOf(*guild.Find(player.id)), 20u);
    EXPECT_EQ(guilds.LastPointsOf(guild), 300u);
    EXPECT_EQ(guild.head.guild_contribute, 320u);  // its level comes from all of them
    EXPECT_GT(others, 0u);
    EXPECT_GT(guilds.PointsOf(*guilds.Of(501)), 0u);
    // Holds for every guild of the world and not just his own: the points of a guild are the sum
    // of those of its members, also right after a season has changed.
    for (const auto& [id, any] : guilds.All()) {
        std::uint32_t ofMembers = 0;
        for (const Guild::Member& member : any.members)
            ofMembers += guilds.PointsOf(member);
        EXPECT_EQ(ofMembers, guilds.PointsOf(any)) << any.head.guild_name;
    }
}

// Also the day of scores that have been rewarded: an earlier version didn't note it.
TEST_F(SeasonsInWorldTest, WhatHeHadReachedIsKnownWhenHeReturns) {
    const auto isPaid = [](Player& one) {
        one.company.presents.clear();
        SendReached(one, ScoreList::Season, 1, 100, {{100, {{kGold, 1}}}}, "For your points");
        return !one.company.presents.empty();
    };
    Player& player = EnterField();
    EXPECT_TRUE(isPaid(player));
    // Takes away the day on which the score was rewarded but not the note that it was. What is
    // loaded must still tell the 27th, where nothing more is due, from the 28th, where the step is
    // paid again; lastHere is set as the day he was last seen.
    player.belongings.flags.erase(OwnFlags::kDayOfReached);
    player.lastHere = Now();
    player.endedDuels = {{2, {.won = 1}}};
    player.ended = {{.points = 1}};
    player.TellChanges();
    // Must come after all the changes above, since the players made in the loop are read from what
    // is stored.
    player.Store();
    for (const bool isNext : {false, true}) {
        clock.Set(December(isNext ? 28 : 27));
        Player returned(player.id, players.accounts);
        EXPECT_EQ(isPaid(returned), isNext);
        EXPECT_EQ(returned.endedDuels.at(0).second.won, 1u);
        EXPECT_EQ(returned.ended.at(0).points, 1u);
    }
}

TEST_F(SeasonsInWorldTest, WhatASeasonHasLeftForHimIsOfferedUntilHeHasIt) {
    using Type = contents_reward_type;
    using Status = contents_reward_status;
    constexpr std::uint64_t kStone = 13'000'000'000;
    constexpr std::uint32_t kTower = 1, kBoss = 2, kDuels = 2;
    auto& receiver = network->GetReceiver();
    receiver.A2C_response_contents_reward_list.Add(this, &SeasonsInWorldTest::OnRewards);
    receiver.A2C_response_get_contents_reward.Add(this, &SeasonsInWorldTest::OnClaimed);
    receiver.A2C_response_new_colosseum_get_reward.Add(this, &SeasonsInWorldTest::OnDuelsPaid);
    Player& player = EnterField();
    // Asks anew each time, so the status reflects claims made since. A type that the list leaves
    // out makes at() throw.
    const auto statusOf = [&](std::uint32_t type) {
        Ask([](auto& sender) { sender.C2A_request_contents_reward_list(0); });
        return rewards.at(type);
    };
    // Presents are emptied before the claim, so what is found was sent by it. The check ties both
    // sides together: a result of 0 comes with a present, any other with none.
    const auto stonesFor = [&](std::uint32_t type) {
        player.company.presents.clear();
        Ask([=](auto& sender) { sender.C2A_request_get_contents_reward(type); });
        const auto found =
            std::ranges::find(player.company.presents, kStone, [](const auto& present) { return present.itemcode; });
        EXPECT_EQ(result != 0, player.company.presents.empty());
        return found == player.company.presents.end() ? 0 : found->count;
    };
    EXPECT_EQ(statusOf(Type::dailyboss), Status::nojoin);
    EXPECT_EQ(stonesFor(Type::dailyboss), 0u);
    EXPECT_EQ(stonesFor(Type::tower), 0u);

    constexpr std::uint64_t kMost = 1'000'000, kSecond = 40 * 620;  // only one of this world has more
    // Two seasons of the same boss are waiting, 1,000,000 points for the first place and 24,800
    // for the second. A single claim pays both, 20 + 10 = 30, and leaves the tower's entry for its
    // own claim.
    player.ended = {{Type::dailyboss, kBoss, kMost}, {Type::dailyboss, kBoss, kSecond}, {Type::tower, kTower, 1}};
    EXPECT_EQ(statusOf(Type::dailyboss), Status::norecieve);
    EXPECT_EQ(stonesFor(Type::dailyboss), 20u + 10);
    EXPECT_EQ(statusOf(Type::dailyboss), Status::join);
    EXPECT_EQ(stonesFor(Type::dailyboss), 0u);
    EXPECT_EQ(stonesFor(Type::tower), 10u);

    EXPECT_EQ(statusOf(Type::duel), Status::nojoin);
    player.endedDuels = {{kDuels, {.won = 1}}, {kDuels, {.won = 2}}};
    // Duels differ from the bosses: each claim pays one ended season. With two waiting, the status
    // is still norecieve after the first and turns to join only after the second.
    for (const std::uint32_t after : {Status::norecieve, Status::join}) {
        EXPECT_EQ(statusOf(Type::duel), Status::norecieve);
        Ask([](auto& sender) { sender.C2A_request_new_colosseum_get_reward(kDuels); });
        EXPECT_EQ(statusOf(Type::duel), after);
    }
    EXPECT_EQ(statusOf(Type::colosseum), Status::nojoin);

    player.company.presents.clear();
    // Neither type nor code is given, so the defaults of Ended apply. Such an entry isn't claimed
    // at all: the login pays it with 100 stones and removes it. The event is raised by hand
    // instead of connecting again.
    player.ended = {{.points = kMost}};
    players.OnLogin.Raise(player);
    EXPECT_TRUE(std::ranges::any_of(player.company.presents, [](const auto& present) {
        return present.itemcode == kStone && present.count == 100;
    }));
    EXPECT_TRUE(player.ended.empty());
}
