/*
 * Plays a newcomer's first hours against a test world and checks which question, lesson, gift or
 * menu entry reaches him at which moment. A test first hangs the handlers it needs on the
 * receiver, then brings the player in with EnterField, puts his flags where the scene begins, and
 * moves things on with client requests, world.Tell commands or events raised directly. Replies
 * come back through the handlers, which overwrite `heard` or a field of the fixture, so a test has
 * to wait before it reads them. That something did not happen is checked by letting HearOut run
 * and looking at a counter or flag afterwards.
 */
#include <algorithm>

#include "GameServersTest.h"
#include "localworld/FirstSteps.h"
#include "localworld/OwnFlags.h"
#include "protocol/contents_reward_status.h"
#include "protocol/contents_reward_status_struct.h"
#include "protocol/contents_reward_type.h"
#include "protocol/drama_struct.h"
#include "protocol/event_bonus_info.h"
#include "protocol/field_self_norwend_information_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"
#include "protocol/quest_order_struct.h"

using namespace LocalWorld;
using namespace Norwend::Network::mission_protocol;

// Handlers do nothing until a test has added them to the receiver, so a counter that stays at zero
// proves something only where its handler was added. GoogleTest builds a new fixture for each
// test, which is why nothing here is reset by hand.
class FirstStepsTopicTest : public GameServersTest {
public:
    // `heard` keeps only the latest message and HearOut clears it, whereas `asked` goes on
    // counting. Tests that expect silence therefore compare `asked`.
    void OnDrama(const drama_struct& drama) {
        heard = "asked " + std::to_string(drama.code);
        ++asked;
    }
    // ASSERT_NE returns from this handler when the list has no entry for duels, so `answers`
    // doesn't rise and the old `ofDuels` stays. The assertion also needs the handler to return
    // void.
    void OnSeasons(std::uint32_t, const std::vector<contents_reward_status_struct>& rewards) {
        const auto duels = std::ranges::find(rewards, contents_reward_type::duel, &contents_reward_status_struct::type);
        ASSERT_NE(duels, rewards.end());
        ofDuels = duels->status;
        ++answers;
    }
    void OnLesson(std::uint32_t code) { heard = "taught " + std::to_string(code); }
    // Whatever the world wanted to say by now has been heard.
    void HearOut() {
        // `heard` is emptied before each request, so the answer to the first can't pass for the
        // answer to the second. The second leaves only after the first was answered, which gives
        // the world one more full round trip to speak up. A failed assertion here ends only this
        // method, not the test that called it.
        for (int i = 0; i < 2; ++i) {
            heard.clear();
            network->GetSender()->C2A_request_change_battleformation(1, {});
            ASSERT_TRUE(Until([this] { return heard.starts_with("teams"); }));
        }
    }
    // Holds the size of the last answer, not a sum: two answers with one gift each leave 1 here.
    void OnGifts(std::uint32_t, std::uint64_t, const std::vector<event_bonus_info>& events) {
        gifts = events.size();
        ++answers;
    }
    void OnWagon(std::uint32_t, const field_self_norwend_information_struct&) { heard = "wagon"; }
    int asked = 0;
    std::size_t gifts = 0;
    std::uint32_t ofDuels = 0;
};

TEST_F(FirstStepsTopicTest, WhoSaysLaterIsAskedOfTheNextLessonOnceHeHasPlayedForAWhile) {
    network->GetReceiver().A2C_play_drama.Add(this, &FirstStepsTopicTest::OnDrama);
    network->GetReceiver().tutorial_start.Add(this, &FirstStepsTopicTest::OnLesson);
    // Sets all bits from 0 up to and including kMenu. Were kMenu 3, 2 << 3 is 16, and less one
    // that is 15, the bits 0 to 3. A shift of 1 instead of 2 would leave out the bit of kMenu
    // itself.
    constexpr std::int64_t kUpToTheMenu = (std::int64_t{2} << FirstSteps::kMenu) - 1;
    constexpr std::uint32_t kYes = 2, kLater = 3;
    LocalWorld::Player& player = EnterField();
    player.SetFlag(FirstSteps::kTutorials, FirstSteps::kState, kUpToTheMenu);
    // Makes 100106 the first question due; without this command the same state leads to 100107, as
    // the next test shows.
    world.Tell("tutorial unfurnished");
    auto& sender = *network->GetSender();
    sender.C2A_end_area_initialize(0);
    HearOut();
    EXPECT_EQ(asked, 0);  // he has just come
    world.Tell("tutorial rested");
    world.Tell("field move");
    sender.C2A_end_block_change(0);
    HearOut();
    EXPECT_EQ(asked, 0);  // nobody follows him into the next field
    // The same move as before, with no further "tutorial rested": the rest told before the first
    // move still counts on the second.
    world.Tell("field move");
    sender.C2A_end_block_change(0);
    EXPECT_TRUE(Hears("asked 100106")) << heard;
    // Putting the question off doesn't bring the next one at once. The area that follows stays
    // quiet because he hasn't been told to have rested again.
    sender.C2A_end_play_drama(kLater);
    sender.C2A_end_area_initialize(0);
    HearOut();
    EXPECT_EQ(asked, 1);
    world.Tell("tutorial rested");
    // The battle's result has to arrive before the area is ready, since it is what silences that
    // one arrival. The next arrival after a rest is asked as usual.
    sender.C2T_norwendbattle_end_result(0);
    sender.C2A_end_area_initialize(0);
    HearOut();
    EXPECT_EQ(asked, 1);  // whoever comes from a battle of wagons goes on with those
    world.Tell("tutorial rested");
    sender.C2A_end_area_initialize(0);
    // 100106 was put off and is passed over, so the turn goes to 100107. A yes to it starts lesson
    // 7.
    EXPECT_TRUE(Hears("asked 100107")) << heard;
    sender.C2A_end_play_drama(kYes);
    EXPECT_TRUE(Hears("taught 7")) << heard;
    world.Tell("tutorial rested");  // he has put off what was left of it
    sender.C2A_end_area_initialize(0);
    EXPECT_TRUE(Hears("asked 100108")) << heard;
    // Login forgets what was put off, so the round starts again at 100106 rather than going on
    // after 100108.
    players.OnLogin.Raise(players.Find(player.id));  // the next time that he plays he hears of both
    world.Tell("tutorial rested");
    sender.C2A_end_area_initialize(0);
    EXPECT_TRUE(Hears("asked 100106")) << heard;
}

TEST_F(FirstStepsTopicTest, WhoeverHasFurnishedHisWagonIsntAskedWhatItLacks) {
    network->GetReceiver().A2C_play_drama.Add(this, &FirstStepsTopicTest::OnDrama);
    constexpr std::int64_t kUpToTheMenu = (std::int64_t{2} << FirstSteps::kMenu) - 1;
    // Starts from the same flags as the test above but without "tutorial unfurnished", so 100106
    // falls away and 100107 comes first.
    EnterField().SetFlag(FirstSteps::kTutorials, FirstSteps::kState, kUpToTheMenu);
    world.Tell("tutorial rested");
    network->GetSender()->C2A_end_area_initialize(0);
    EXPECT_TRUE(Hears("asked 100107")) << heard;
}

TEST_F(FirstStepsTopicTest, WhoeverHasBoughtSomethingIsntLedToTheShop) {
    network->GetReceiver().A2C_play_drama.Add(this, &FirstStepsTopicTest::OnDrama);
    constexpr std::int64_t kUpToTheQuest = (std::int64_t{2} << FirstSteps::kQuest) - 1;
    constexpr std::uint32_t kShop = 1, kBread = 1;
    EnterField().SetFlag(FirstSteps::kTutorials, FirstSteps::kState, kUpToTheQuest);
    world.Tell("tutorial rested");
    // The purchase is sent before the area is reported ready, because that report is what brings
    // the question. Sent the other way round, the choice could be made before he has bought
    // anything.
    network->GetSender()->C2A_request_buy_shopitem(kShop, kBread, 1);
    network->GetSender()->C2A_end_area_initialize(0);
    EXPECT_TRUE(Hears("asked 100109")) << heard;
}

TEST_F(FirstStepsTopicTest, WhoeverLeftBeforeHisFirstFightIsLedToTheMonsterAgain) {
    network->GetReceiver().tutorial_start.Add(this, &FirstStepsTopicTest::OnLesson);
    // Subtracting 2 rather than 1 leaves bit 0 clear as well. Were kMonster 3, this would be 16 -
    // 2 = 14, the bits 1 to 3. The bit of kMonster itself is set, and still he is to be taught
    // again.
    constexpr std::int64_t kUpToTheMonster = (std::int64_t{2} << FirstSteps::kMonster) - 2;
    LocalWorld::Player& player = EnterField();
    player.SetFlag(FirstSteps::kTutorials, FirstSteps::kState, kUpToTheMonster);
    // Moves his home away from the starting spot, so that the check below can only pass if login
    // puts it back. The check doesn't wait, so the handler has to do this before Raise returns.
    player.home.position.x = 20;
    players.OnLogin.Raise(player);
    EXPECT_EQ(player.home.position.x, Spot().position.x);
    network->GetSender()->C2A_end_area_initialize(0);
    EXPECT_TRUE(Hears("taught 4")) << heard;
}

TEST_F(FirstStepsTopicTest, TheFirstDuelIsTaughtOnce) {
    network->GetReceiver().A2C_play_drama.Add(this, &FirstStepsTopicTest::OnDrama);
    // Set before EnterField, so that it already holds when the player comes in.
    players.teachesNewcomers = true;
    EnterField();
    auto& sender = *network->GetSender();
    sender.C2A_request_new_colosseum_open_season_info(0);
    EXPECT_TRUE(Hears("asked 411")) << heard;
    sender.C2A_request_new_colosseum_open_season_info(0);
    // A second question would arrive late, if at all, so the count is read only after the world
    // had time to send it.
    HearOut();
    EXPECT_EQ(asked, 1);
}

// Accounts of an earlier version neither say which signposts somebody has found nor since when he plays.
TEST_F(FirstStepsTopicTest, WhatIsNewlyNotedIsTrueForOldAccounts) {
    constexpr std::uint32_t kHollow = 1012, kSprings = 2012;
    LocalWorld::Player& player = EnterField();
    // Both passes use the same player, so the two groups of flags are erased each time; otherwise
    // the second pass would find what the first had noted.
    for (const bool isNew : {false, true}) {
        // The keys match the signposts below: 101 and 2 stand for 1012, 201 and 2 for 2012. Only
        // the first has a square uncovered, so only that post may count as found; an entry with
        // nothing uncovered isn't enough.
        player.seen = {{{101, 2}, {.squares = 1}}, {{201, 2}, {}}};
        player.belongings.flags.erase(OwnFlags::kPosts);
        player.belongings.flags.erase(OwnFlags::kFirstSeason);
        // This flag alone tells the two passes apart: where it is set he counts as new and gets a
        // first season, where it is 0 that season stays 0.
        player.belongings.flags[FirstSteps::kMenuItems][FirstSteps::kParties] = isNew;
        player.TellChanges();
        player.Store();
        // Reads the account back through a new Player, since the one in memory wouldn't show what
        // loading adds. The flags are copied because that Player is gone at the end of the line,
        // and looking up a missing flag in the copy merely yields 0.
        auto flags = LocalWorld::Player(player.id, players.accounts).belongings.flags;
        EXPECT_TRUE(flags[OwnFlags::kPosts][kHollow]);
        EXPECT_FALSE(flags[OwnFlags::kPosts][kSprings]);
        EXPECT_EQ(flags[OwnFlags::kFirstSeason][0] > 0, isNew);
    }
}

// Accounts of an earlier version don't say whether they know duels.
TEST_F(FirstStepsTopicTest, WhoHasLearntAllElseIsntTaughtDuels) {
    const std::uint32_t id = EnterField().id;
    for (const std::int64_t state : {FirstSteps::kAll, FirstSteps::kHasFought}) {
        // The saved profile holds the lesson state and no entry for duels, so whatever is found
        // there afterwards was worked out on loading. The flag must be exactly 1 for kAll and 0
        // for kHasFought, as it is compared with a bool.
        players.accounts.SaveProfile(id, {.flags = {{FirstSteps::kTutorials, {{FirstSteps::kState, state}}}}});
        LocalWorld::Player returned(id, players.accounts);
        EXPECT_EQ(returned.belongings.flags[FirstSteps::kTutorials][FirstSteps::kDuels], state == FirstSteps::kAll);
    }
}

TEST_F(FirstStepsTopicTest, AfterHisFirstEveningThereIsNothingToSkip) {
    players.teachesNewcomers = true;
    LocalWorld::Player& player = EnterField();
    // A reference, not a copy: the lambda at the end watches the same entry change. Looking it up
    // also creates it with 0 if it was missing.
    const auto& hasNothingToSkip = player.belongings.flags[FirstSteps::kTutorials][FirstSteps::kNothingToSkip];
    EXPECT_FALSE(hasNothingToSkip);
    // Orders are handled some time after they are sent, so the test waits until the quest is in
    // his list before it has the quest achieved.
    network->GetSender()->C2A_request_order_quest(FirstSteps::kSoup);
    ASSERT_TRUE(
        Until([&] { return std::ranges::count(player.quests, FirstSteps::kSoup, &quest_order_struct::code) != 0; }));
    world.Tell("quest achieve " + std::to_string(FirstSteps::kSoup));
    EXPECT_TRUE(Until([&] { return hasNothingToSkip == 1; }));
}

TEST_F(FirstStepsTopicTest, WhoeverSkipsTheLessonsIsntTaughtByLaterPages) {
    constexpr std::uint32_t kSkip = 973;
    constexpr std::uint64_t kFormation = 3, kGear = 68;
    players.teachesNewcomers = true;
    LocalWorld::Player& player = EnterField();
    auto& seen = player.belongings.flags[FirstSteps::kTutorials];
    EXPECT_FALSE(seen[kFormation] || seen[kGear]);
    // Here the client reports the drama, not the world. That one report has to mark both pages as
    // seen, so the wait asks for the two together.
    network->GetSender()->C2A_play_drama({.code = kSkip});
    EXPECT_TRUE(Until([&] { return seen[kFormation] && seen[kGear]; }));
}

TEST_F(FirstStepsTopicTest, WhatHeHasFoundOutByHimselfIsDone) {
    constexpr std::uint32_t kFish = 9, kDuel = 8;
    const LocalWorld::Player& player = EnterField();
    network->GetSender()->C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return !player.quests.empty(); }));
    // The catch is counted before the quest is ordered. The fishing quest must therefore be ready
    // for its bounty as soon as he takes it, while the duel, for which he has done nothing, is
    // merely ordered.
    world.Tell("achievement deed " + std::to_string(quest_clear_type::fishing_count) + " 0 1");
    network->GetSender()->C2A_request_order_quest(kFish);
    network->GetSender()->C2A_request_order_quest(kDuel);
    // Gives -1 for a quest that isn't in the list, which keeps "not there yet" apart from any real
    // state and lets Until poll it.
    const auto stateOf = [&](std::uint32_t code) {
        const auto quest = std::ranges::find(player.quests, code, &quest_order_struct::code);
        return quest == player.quests.end() ? -1 : static_cast<int>(quest->stateflag);
    };
    // Waits for the duel alone because it was ordered last; by then the fishing quest has had its
    // turn.
    ASSERT_TRUE(Until([&] { return stateOf(kDuel) >= 0; }));
    EXPECT_EQ(stateOf(kDuel), quest_list_flag::order);
    EXPECT_EQ(stateOf(kFish), quest_list_flag::get_bounty);
}

TEST_F(FirstStepsTopicTest, WhoeverFindsTheGuildsByHimselfMayJoinOne) {
    world.Tell("tutorial on");
    LocalWorld::Player& player = EnterField();
    // Looks with at and find instead of [], so that polling never adds the flag it is looking for.
    // A flag that is there but 0 counts as not known, which the reset further down relies on.
    const auto knows = [&] {
        const auto& flags = player.belongings.flags.at(LocalWorld::FirstSteps::kTutorials);
        const auto flag = flags.find(LocalWorld::FirstSteps::kGuilds);
        return flag != flags.end() && flag->second;
    };
    EXPECT_FALSE(knows());
    network->GetSender()->C2A_request_search_guild(0);
    EXPECT_TRUE(Until(knows));
    // Takes the knowledge away again to try the second way to it: opening a single guild must
    // count just as searching for one does, even while a lesson is marked as running.
    player.SetFlag(FirstSteps::kTutorials, FirstSteps::kGuilds, 0);
    player.isTaught = true;                             // a lesson that he has put off
    network->GetSender()->C2A_get_guild_data_by_id(1);  // from somebody's profile
    EXPECT_TRUE(Until(knows));
}

TEST_F(FirstStepsTopicTest, TheMenuGrowsWithTheFirstEvening) {
    constexpr std::uint64_t kDuelsButton = 9, kMissions = 14;
    constexpr std::uint32_t kToTheHarbour = 1, kFirstDuel = 8, kFish = 9;
    players.newcomersArePoor = true;
    LocalWorld::Player& player = EnterField();
    // Returns the value afresh at each call, so the same lambda shows the menu before and after a
    // step. Not all entries go from 1 to 0: the banners and the missions go from 0 to 1.
    const auto flag = [&](std::uint64_t index) { return player.belongings.flags[FirstSteps::kMenuItems][index]; };
    EXPECT_EQ(flag(kDuelsButton), 1);  // hidden
    EXPECT_EQ(flag(FirstSteps::kGuildButton), 1);
    EXPECT_EQ(flag(kMissions), 0);
    EXPECT_TRUE(player.boosts.empty());  // he has yet to buy a pass
    network->GetReceiver().A2C_update_self_norwend.Add(this, &FirstStepsTopicTest::OnWagon);
    players.OnQuestEnded.Raise(player, kToTheHarbour);
    EXPECT_TRUE(Until([this] { return heard == "wagon"; }));  // which comes to him at once
    EXPECT_EQ(flag(kDuelsButton), 0);
    EXPECT_EQ(flag(FirstSteps::kEventBanners), 0);
    players.OnQuestEnded.Raise(player, kFirstDuel);
    EXPECT_EQ(flag(FirstSteps::kEventBanners), 1);
    world.Tell("tutorial " + std::to_string(FirstSteps::kGuild));  // which points at it
    EXPECT_TRUE(Until([&] { return flag(FirstSteps::kGuildButton) == 0; }));
    EXPECT_EQ(flag(kMissions), 0);
    players.OnQuestEnded.Raise(player, kFish);
    EXPECT_EQ(flag(kMissions), 1);
}

TEST_F(FirstStepsTopicTest, GiftsOfAnotherDayInterruptNobodyWhoLearns) {
    network->GetReceiver().A2C_response_get_event_bonus.Add(this, &FirstStepsTopicTest::OnGifts);
    // The count is that of the answer to this very request; calling it again asks again and may
    // hand out the next gift.
    const auto giftsNow = [&] {
        Ask([](SenderClient& sender) { sender.C2A_request_get_event_bonus(0); });
        return gifts;
    };
    players.teachesNewcomers = true;
    LocalWorld::Player& player = EnterField();
    EXPECT_EQ(giftsNow(), 0u);
    world.Tell("event tomorrow");
    EXPECT_EQ(giftsNow(), 0u);
    constexpr std::int64_t kUpToTheMenu = (std::int64_t{2} << FirstSteps::kMenu) - 1;
    player.SetFlag(FirstSteps::kTutorials, FirstSteps::kState, kUpToTheMenu);
    EXPECT_EQ(giftsNow(), 0u);  // it is still his first evening
    // Having the lessons behind him isn't enough: only with hasBegun set and a new login is the
    // first evening over. The lesson started next then holds the gifts back until its end is
    // reported.
    player.hasBegun = true;
    players.OnLogin.Raise(player);
    world.Tell("tutorial " + std::to_string(FirstSteps::kWagon));
    EXPECT_EQ(giftsNow(), 0u);
    network->GetSender()->tutorial_end(FirstSteps::kWagon);
    EXPECT_EQ(giftsNow(), 1u);  // one at a time
    EXPECT_EQ(giftsNow(), 1u);
}

// They stay his, however often he leaves before he sees them, and no lesson comes between them. Old friends bring
// nothing on the first day.
TEST_F(FirstStepsTopicTest, AllGiftsOfADayReachWhoeverStillLearns) {
    network->GetReceiver().A2C_response_get_event_bonus.Add(this, &FirstStepsTopicTest::OnGifts);
    network->GetReceiver().A2C_play_drama.Add(this, &FirstStepsTopicTest::OnDrama);
    constexpr std::int64_t kUpToTheMenu = (std::int64_t{2} << FirstSteps::kMenu) - 1;
    constexpr double kNoon = 12 * 3600;
    constexpr std::uint64_t kOfTheRoad = 2'000'000'002;
    // Noon leaves 12 * 3600 = 43200 seconds on either side before the date changes.
    clock.Set(WallClock::UtcNow().Date().AddDays(1).AddSeconds(kNoon));  // no other day begins meanwhile
    LocalWorld::Player& player = EnterField();
    player.SetFlag(FirstSteps::kTutorials, FirstSteps::kState, kUpToTheMenu);
    world.Tell("tutorial unfurnished");
    world.Tell("event tomorrow");
    // Views the gifts without claiming one, unlike the request in the loop, so it can be asked
    // freely between claims.
    const auto seenAgain = [&] {
        Ask([](SenderClient& sender) { sender.C2A_request_view_event_bonus(0); });
        return gifts;
    };
    constexpr std::size_t kCountsAllDays = 1;  // an event that goes on for ever
    const std::uint64_t before = player.belongings.CountOf(kOfTheRoad);
    // Two gifts are due and each pass claims one. The list he can view grows from 1 + 1 = 2 to 1 +
    // 2 = 3 entries, and the 20 pieces come only with the second gift.
    for (std::size_t event = 1; event <= 2; ++event) {
        network->GetSender()->C2A_end_area_initialize(0);
        HearOut();
        EXPECT_EQ(asked, 0) << event;
        Ask([](SenderClient& sender) { sender.C2A_request_get_event_bonus(0); });
        EXPECT_EQ(gifts, 1u) << event;
        EXPECT_EQ(player.belongings.CountOf(kOfTheRoad), before + (event >= 2 ? 20 : 0));
        EXPECT_EQ(seenAgain(), kCountsAllDays + event);  // none that he has yet to get
        // Loaded from the account to show that what is still due was saved: 2 - 1 = 1 after the
        // first pass, 2 - 2 = 0 after the second. The subtraction is unsigned, so the loop mustn't
        // run past 2.
        LocalWorld::Player returned(player.id, players.accounts);
        EXPECT_EQ(returned.belongings.flags[OwnFlags::kGiftsDue].size(), 2u - event);
    }
    world.Tell("tutorial rested");
    network->GetSender()->C2A_end_area_initialize(0);
    EXPECT_TRUE(Hears("asked 100106")) << heard;
}

TEST_F(FirstStepsTopicTest, NobodyIsRewardedForSeasonsInWhichHeDidNothing) {
    constexpr std::uint32_t kFirstDuel = 8, kDuels = 2;
    // 21 days, or 1814400 seconds; advancing the clock by this much moves him on to the next
    // season.
    constexpr double kSeason = 21 * 24 * 3600;
    network->GetReceiver().A2C_response_contents_reward_list.Add(this, &FirstStepsTopicTest::OnSeasons);
    players.newcomersArePoor = true;
    LocalWorld::Player& player = EnterField();
    players.OnQuestEnded.Raise(player, kFirstDuel);  // he knows duels by now
    const auto expectDuels = [this](std::uint32_t expected) {
        Ask([](auto& sender) { sender.C2A_request_contents_reward_list(0); });
        EXPECT_EQ(ofDuels, expected);
    };
    expectDuels(contents_reward_status::nojoin);
    // One win is written straight into the standings before the clock moves, so it belongs to the
    // season that then ends. The status goes from nojoin to norecieve, to join once the reward is
    // fetched, and back to nojoin after a season without a win.
    player.colosseum.standings[kDuels].won = 1;
    clock.Advance(kSeason);
    expectDuels(contents_reward_status::norecieve);
    network->GetSender()->C2A_request_new_colosseum_get_reward(kDuels);
    expectDuels(contents_reward_status::join);
    clock.Advance(kSeason);
    expectDuels(contents_reward_status::nojoin);
}

TEST_F(FirstStepsTopicTest, WhoeverFightsForLongNeedsNoCardsForWhatOthersHave) {
    players.newcomersArePoor = true;
    LocalWorld::Player& player = EnterField();
    const auto sees = [&](std::uint64_t index) { return player.belongings.flags[FirstSteps::kMenuItems][index] == 0; };
    // A reference into his first character, so the assignment in the loop changes the player
    // himself.
    auto& level = player.belongings.inventory.character.characters.front().level.level;
    // Tries both sides of the limit, the lower first: one level short, both entries must still be
    // hidden. Nothing announces that they stay hidden, hence HearOut before the checks.
    for (const std::uint32_t reached : {FirstSteps::kExperienced - 1, FirstSteps::kExperienced}) {
        level = reached;
        network->GetSender()->C2A_end_area_initialize(0);
        HearOut();
        const bool isExperienced = reached == FirstSteps::kExperienced;
        EXPECT_EQ(sees(FirstSteps::kParties), isExperienced);
        EXPECT_EQ(sees(FirstSteps::kGuildButton), isExperienced);
    }
}
