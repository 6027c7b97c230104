/*
 * Leads a player through chains of quests and missions of the week, and checks which quests he
 * then has, which one is in sight and what he is told. Commands to the world end a quest at will,
 * while orders, choices and claims of rewards go through the client. Most checks read the server's
 * own list through Find, or ask QuestKinds::Followed what is in sight; the handlers keep what the
 * client has heard. The weekly tests fix the clock before the player enters and then move it on,
 * as a week is noticed when he comes into an area.
 */
#include <set>

#include "GameServersTest.h"
#include "localworld/Clock.h"
#include "localworld/OwnFlags.h"
#include "localworld/QuestKinds.h"
#include "localworld/Rewards.h"
#include "localworld/WorldTables.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/QuestData.h"
#include "protocol/cooking_make_struct.h"
#include "protocol/enum_feed_type.h"
#include "protocol/itemextend_reward_struct.h"
#include "protocol/mail_present_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"
#include "protocol/setting_norwend_facility_struct.h"
#include "protocol/stack_item_struct.h"

using namespace Norwend::Network::mission_protocol;

// The handlers are public because tests register some of them by themselves: a test is a derived
// class, and it couldn't take the address of a protected member through the name of its base.
class QuestChainTest : public GameServersTest {
public:
    QuestChainTest() {
        network->GetReceiver().A2C_response_quest_clear.Add(this, &QuestChainTest::OnCleared);
        network->GetReceiver().A2C_response_quest_list.Add(this, &QuestChainTest::OnList);
        network->GetReceiver().A2C_response_active_quest.Add(this, &QuestChainTest::OnActive);
    }
    void OnCleared(std::uint32_t, std::uint32_t code) { told.push_back(code); }
    void OnList(std::uint32_t main) { followed = main; }
    // Counts the answer even if it names the same quest as before, so a reply that changes nothing
    // can still be noticed.
    void OnActive(std::uint32_t, std::uint32_t code) {
        followed = code;
        ++answers;
    }
    // Adds the number of presents, so an empty update doesn't count as an answer.
    void OnPresents(const std::vector<mail_present_struct>& presents) { answers += static_cast<int>(presents.size()); }
    void OnWaitingPresents(std::uint32_t count) { waiting = count; }

protected:
    // The hunters are three steps of one ladder, each of which comes when the reward of the one
    // before is claimed; the angler is a mission beside them.
    static constexpr std::uint32_t kHunter = 41, kNextHunter = 42, kLastHunter = 43, kAngler = 44;
    // Null if he hasn't got the quest. The pointer leads into player.quests and may dangle once a
    // quest comes or goes, so tests look it up again instead of keeping it.
    static quest_order_struct* Find(LocalWorld::Player& player, std::uint32_t code) {
        const auto quest = std::ranges::find(player.quests, code, &quest_order_struct::code);
        return quest == player.quests.end() ? nullptr : &*quest;
    }
    // Comes on a Wednesday: no week ends meanwhile.
    LocalWorld::Player& EnterInTheMiddleOfAWeek() {
        // Set before he enters, so that his missions belong to this week from the beginning. Seven
        // days later it is Wednesday again, with just one Sunday in between.
        clock.Set(DateTime::Of(2030, 1, 2));
        return EnterField();
    }
    std::vector<std::uint32_t> told;
    std::uint32_t followed = 0;
    std::size_t waiting = 0;
};

// Nobody reads of the reward for something that he was never asked for, until he looks at his presents.
TEST_F(QuestChainTest, OneThatWasDoneBeforeItCameIsPassedOver) {
    constexpr std::uint32_t kToOrla = 1, kCards = 8, kFish = 9;
    auto& player = EnterField();
    network->GetSender()->C2A_request_order_quest(kToOrla);
    ASSERT_TRUE(Until([&] { return Find(player, kToOrla); }));
    // The deed of the cards quest is there before the quest is, so the cards are done the moment
    // the first quest leads to them.
    player.belongings.flags[LocalWorld::OwnFlags::kDone][quest_clear_type::play_duel] = 1;
    world.Tell("quest achieve " + std::to_string(kToOrla));
    EXPECT_TRUE(Until([&] { return Find(player, kFish) && !told.empty(); }));
    EXPECT_FALSE(Find(player, kCards));
    // The cards have ended as well, but the client hears of the first quest alone; the present
    // below is what tells him of the other.
    EXPECT_EQ(told, std::vector{kToOrla});
    EXPECT_EQ(player.company.presents.back().text, "For what you'd already done: Cards on the Pier");
}

// His first lessons have him fight and change a weapon, before he has heard any news.
TEST_F(QuestChainTest, WhatANewcomerLearnsCountsForHisFirstSteps) {
    constexpr std::uint32_t kPractice = 7, kBlade = 6, kNews = 11, kToOrla = 1;
    world.game.players.newcomersArePoor = true;
    auto& player = EnterField();
    const auto inSight = [&] { return LocalWorld::QuestKinds::Followed(player, enum_feed_type::active_main); };
    network->GetSender()->C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return !player.quests.empty(); }));
    EXPECT_EQ(inSight(), kPractice);
    for (const auto deed : {quest_clear_type::characterequipchange, quest_clear_type::destory_enemy})
        world.Tell("achievement deed " + std::to_string(deed) + " 0 1");
    EXPECT_TRUE(Until([&] { return told.size() == 2; }));
    // Compared as sets, since the two may be told in either order; the wait above has made sure
    // that there are no more and no fewer than two.
    EXPECT_EQ(std::set(told.begin(), told.end()), (std::set{kPractice, kBlade}));
    EXPECT_EQ(inSight(), kNews);
    world.Tell("quest achieve " + std::to_string(kNews));
    EXPECT_TRUE(Until([&] { return inSight() == kToOrla; }));
}

// Cards aren't for everybody: the story goes on without them, and each next step is in sight.
TEST_F(QuestChainTest, WhoeverEndsAStepOfTheStorySeesTheNextOneBeforeCards) {
    constexpr std::uint32_t kToOrla = 1, kCards = 8, kFish = 9, kCrate = 10, kSoup = 21, kFerry = 80;
    auto& player = EnterField();
    const auto inSight = [&] { return LocalWorld::QuestKinds::Followed(player, enum_feed_type::active_main); };
    network->GetSender()->C2A_request_order_quest(kToOrla);
    ASSERT_TRUE(Until([&] { return Find(player, kToOrla); }));
    // Gives back whether the quest has gone instead of asserting it here: ASSERT_TRUE returns
    // without a value, which a lambda that returns a bool can't do.
    const auto end = [&](std::uint32_t code) {
        world.Tell("quest achieve " + std::to_string(code));
        return Until([&] { return !Find(player, code); });
    };
    ASSERT_TRUE(end(kToOrla));
    EXPECT_EQ(inSight(), kCrate);
    // Taken straight out of the server's list, without ending it, so that nothing but the cards is
    // left to be in sight before the story goes on.
    std::erase_if(player.quests, [](const auto& quest) { return quest.code == kCrate; });
    ASSERT_EQ(inSight(), kCards);
    // The cards stay in his list all the while. Ending the fish (9) has to show the soup (21), and
    // ending the soup has to show the ferry (80), not the cards (8).
    for (const auto& [ended, next] : {std::pair{kFish, kSoup}, {kSoup, kFerry}}) {
        ASSERT_TRUE(end(ended)) << ended;
        EXPECT_EQ(inSight(), next) << ended;
    }
    network->GetSender()->C2A_request_active_quest(kCards);  // he'd rather play
    ASSERT_TRUE(Until([&] { return inSight() == kCards; }));
    ASSERT_TRUE(end(kFerry));
    // The ferry was part of the story, too, but now the cards are his own choice, and that
    // outlasts the end of another quest.
    EXPECT_EQ(inSight(), kCards);
}

// He has caught his fish before anybody asked for one: its quest ends just when Orla has told him of her crate.
TEST_F(QuestChainTest, WhatHeWasNeverAskedForDoesntTakeTheStoryOutOfSight) {
    constexpr std::uint32_t kToOrla = 1, kCrate = 10, kSoup = 21;
    auto& player = EnterField();
    network->GetSender()->C2A_request_order_quest(kToOrla);
    ASSERT_TRUE(Until([&] { return Find(player, kToOrla); }));
    // With one fish caught already, the quest for it ends as soon as it comes and brings the soup.
    // The crate comes from the same first quest, and the soup must not push it aside.
    player.belongings.flags[LocalWorld::OwnFlags::kDone][quest_clear_type::fishing_count] = 1;
    world.Tell("quest achieve " + std::to_string(kToOrla));
    ASSERT_TRUE(Until([&] { return Find(player, kSoup); }));
    EXPECT_EQ(LocalWorld::QuestKinds::Followed(player, enum_feed_type::active_main), kCrate);
}

// A game of cards or a fish on the way doesn't make him forget what he was about.
TEST_F(QuestChainTest, WhatHeFollowsStaysInSightUntilItHasEnded) {
    constexpr std::uint32_t kToOrla = 1, kCards = 8, kFish = 9, kCrate = 10, kIvo = 61;
    auto& player = EnterField();
    network->GetSender()->C2A_request_order_quest(kToOrla);
    for (const std::uint32_t ended : {kToOrla, kCards, kFish, kCrate}) {
        // A quest comes some time after the one before it has ended, so its arrival is awaited
        // first; otherwise the command could be sent for a quest that he hasn't got.
        ASSERT_TRUE(Until([&] { return Find(player, ended); })) << ended;
        world.Tell("quest achieve " + std::to_string(ended));
        ASSERT_TRUE(Until([&] { return !Find(player, ended); })) << ended;
        // The crate is in sight after the first three have ended, though cards and fish came and
        // went meanwhile. Its own end is what moves the sight on, to 61.
        EXPECT_EQ(LocalWorld::QuestKinds::Followed(player, enum_feed_type::active_main),
                  ended == kCrate ? kIvo : kCrate)
            << ended;
    }
}

// The cards lead to the fish, too: whoever is at it already goes on with it.
TEST_F(QuestChainTest, WhatHeHasChosenStaysInSightWhenAnotherQuestLeadsToIt) {
    constexpr std::uint32_t kToOrla = 1, kCards = 8, kFish = 9;
    auto& player = EnterField();
    auto& sender = *network->GetSender();
    const auto inSight = [&] { return LocalWorld::QuestKinds::Followed(player, enum_feed_type::active_main); };
    sender.C2A_request_order_quest(kToOrla);
    ASSERT_TRUE(Until([&] { return Find(player, kToOrla); }));
    world.Tell("quest achieve " + std::to_string(kToOrla));
    // Both conditions matter: the fish has to be there to be chosen, and the first quest has to be
    // gone so that its end can't change the choice later.
    ASSERT_TRUE(Until([&] { return Find(player, kFish) && !Find(player, kToOrla); }));
    sender.C2A_request_active_quest(kFish);
    ASSERT_TRUE(Until([&] { return inSight() == kFish; }));
    world.Tell("quest achieve " + std::to_string(kCards));
    ASSERT_TRUE(Until([&] { return !Find(player, kCards); }));
    EXPECT_EQ(inSight(), kFish);
}

// The list beside the field has one place for both.
TEST_F(QuestChainTest, AStoryThatHeHasTakenUpStaysInSightWhenTheNextQuestComes) {
    // Number 61 is the same quest that the test of what he follows calls kIvo.
    constexpr std::uint32_t kFish = 9, kSoup = 21, kCrate = 10, kGull = 61;
    auto& player = EnterField();
    auto& sender = *network->GetSender();
    const auto has = [&](std::uint32_t code) {
        return std::ranges::count(player.quests, code, &quest_order_struct::code) != 0;
    };
    // The crate is ordered last and so is the one he is about when the fish ends.
    for (const std::uint32_t code : {kFish, kCrate}) {
        sender.C2A_request_order_quest(code);
        ASSERT_TRUE(Until([&] { return has(code); }));
    }
    world.Tell("quest achieve " + std::to_string(kFish));
    ASSERT_TRUE(Until([&] { return has(kSoup); }));
    sender.C2A_request_quest_list(0);
    EXPECT_TRUE(Until([&] { return followed != 0; }));
    EXPECT_EQ(followed, kCrate);
    world.Tell("quest achieve " + std::to_string(kCrate));  // its own next step comes before the soup
    ASSERT_TRUE(Until([&] { return has(kGull) && !has(kCrate); }));
    EXPECT_EQ(LocalWorld::QuestKinds::Followed(player, enum_feed_type::active_main), kGull);
}

TEST_F(QuestChainTest, WhatEndsOnTheWayLeavesTheMapToTheMainQuest) {
    constexpr std::uint32_t kNews = 11, kMoss = 5, kRowan = 16;
    auto& player = EnterField();
    auto& sender = *network->GetSender();
    sender.C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return followed == kNews; }));
    world.Tell("quest achieve " + std::to_string(kMoss));
    sender.C2A_request_quest_clear(kMoss);
    ASSERT_TRUE(Until([&] { return !Find(player, kMoss); }));
    // Each kind has a place of its own: the end of the moss moves active_quest on to the next one,
    // while the main quest is asked for separately below.
    EXPECT_EQ(LocalWorld::QuestKinds::Followed(player, enum_feed_type::active_quest), kRowan);
    // Forgets the answer from the beginning, or the wait would end before the new list has come.
    followed = 0;
    sender.C2A_request_quest_list(0);
    EXPECT_TRUE(Until([&] { return followed != 0; }));
    EXPECT_EQ(followed, kNews);
}

// A mission that is followed no longer, or a quest that he hasn't got, takes the marks of the map from no other one.
TEST_F(QuestChainTest, TheMapLeadsToWhatIsFollowedWhateverElseIsAskedFor) {
    constexpr std::uint32_t kUnknown = 9999;
    EnterField();
    network->GetSender()->C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return followed != 0; }));
    const std::uint32_t before = followed;
    for (const std::uint32_t code : {0u, kUnknown}) {
        Ask([=](auto& sender) { sender.C2A_request_active_quest(code); });
        // OnActive keeps whatever code the answer names, so a server that merely repeated 0 or
        // 9999 would be found out here.
        EXPECT_EQ(followed, before) << code;
    }
}

// ---- Missions of the week

TEST_F(QuestChainTest, AMealBringsFlowersForTheWagonAndTheseAMissionOfTheirOwn) {
    constexpr std::uint32_t kPot = 25, kHome = 26, kHoneyBread = 2, kTopFloor = 3;
    constexpr std::uint64_t kTraveller = 60'000'000'103, kApple = 2'000'000'306, kFlowers = 22'000'000'061;
    auto& player = EnterField();
    auto& sender = *network->GetSender();
    // Done, but with its reward not yet claimed; a claimed quest has left the list and gives
    // false.
    const auto hasDone = [&](std::uint32_t code) {
        const auto* quest = Find(player, code);
        return quest && quest->stateflag == quest_list_flag::get_bounty;
    };
    sender.C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return Find(player, kPot); }));
    const auto& heroes = player.belongings.inventory.character.characters;
    const auto guest = std::ranges::find(heroes, kTraveller, &characterinformation_struct::code);
    sender.C2A_request_cooking({{guest->serial, kHoneyBread, {{1, {{kApple, 2}}}}}});
    ASSERT_TRUE(Until([&] { return hasDone(kPot); }));
    // Counted after the meal and before the claim, so the one flower more can come from nothing
    // but the reward.
    const std::uint32_t before = player.belongings.CountOf(kFlowers);
    sender.C2A_request_quest_clear(kPot);
    ASSERT_TRUE(Until([&] { return Find(player, kHome); }));
    EXPECT_EQ(player.belongings.CountOf(kFlowers), before + 1);
    player.belongings.wagon.facilities.clear();  // there is room
    // The flowers have just been given, so they are the last item; this has to follow the claim.
    sender.C2A_request_set_norwend_facility(
        {{1, player.belongings.inventory.another.items.back().serial, {kTopFloor}}});
    EXPECT_TRUE(Until([&] { return hasDone(kHome); }));
}

TEST_F(QuestChainTest, MissionsOfTheWeekBeginAnewAfterSunday) {
    constexpr double kWeek = 7 * 24 * 3600;
    auto& player = EnterInTheMiddleOfAWeek();
    auto& sender = *network->GetSender();
    sender.C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return Find(player, kAngler); }));
    // Raised on the server itself, without any fishing. It gives the angler a count of 2, so that
    // the 0 after Sunday shows a real reset.
    players.OnDeed.Raise(player, quest_clear_type::fishing_count, 0, 2);
    world.Tell("quest achieve " + std::to_string(kHunter));
    sender.C2A_request_quest_clear(kHunter);
    ASSERT_TRUE(Until([&] { return Find(player, kNextHunter); }));
    sender.C2A_end_area_initialize(0);
    // Coming into an area mustn't renew the missions by itself; without this check a server that
    // did so each time would pass as well.
    EXPECT_FALSE(HappensSoon([&] { return Find(player, kHunter); })) << "in the same week";

    clock.Advance(kWeek);
    sender.C2A_end_area_initialize(0);
    ASSERT_TRUE(Until([&] { return Find(player, kHunter); }, std::chrono::seconds(20)));
    // The ladder is back at its first step, and the later one is gone, not kept beside it.
    EXPECT_FALSE(Find(player, kNextHunter));
    ASSERT_TRUE(Find(player, kAngler));
    EXPECT_EQ(Find(player, kAngler)->param, std::vector{0u});
    EXPECT_GT(Find(player, kAngler)->limit_time, LocalWorld::NowInSeconds());
    // The counts are stored apart from the quests. If they stayed, the steps of the new week would
    // begin with the deeds of the old one.
    for (const auto& [ladder, count] : player.belongings.flags[LocalWorld::WorldSetting("FLAG_WEEKLYMISSION_COUNT")])
        EXPECT_EQ(count, 0) << ladder;
}

TEST_F(QuestChainTest, WhatWasEarnedInTheLastWeekWaitsInThePresentBox) {
    constexpr double kWeek = 7 * 24 * 3600;
    network->GetReceiver().A2C_update_presentbox.Add(this, &QuestChainTest::OnPresents);
    network->GetReceiver().A2C_response_presentbox_get_size.Add(this, &QuestChainTest::OnWaitingPresents);
    auto& player = EnterInTheMiddleOfAWeek();
    network->GetSender()->C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return Find(player, kHunter); }));
    // Done but not claimed, which is what the end of the week has to turn into a present.
    world.Tell("quest achieve " + std::to_string(kHunter));
    const std::size_t before = player.company.presents.size();
    clock.Advance(kWeek);
    Ask([](auto& sender) { sender.C2A_end_area_initialize(0); });
    EXPECT_GT(player.company.presents.size(), before);
    EXPECT_TRUE(Until([&] { return waiting == player.company.presents.size(); })) << "his menu doesn't mark them";
}

// Also what is done before he claims the reward of a step.
TEST_F(QuestChainTest, EachStepOfALadderCountsTheWholeWeek) {
    auto& player = EnterInTheMiddleOfAWeek();
    auto& sender = *network->GetSender();
    sender.C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return Find(player, kHunter); }));
    const auto beat = [&](std::uint32_t monsters) {
        players.OnDeed.Raise(player, quest_clear_type::destory_enemy, 1, monsters);
    };
    // Together 7 monsters, which is enough for the first step. The state is read right afterwards
    // without a wait, so a deed has to be counted before Raise returns.
    beat(3);
    beat(3);
    beat(1);
    EXPECT_EQ(Find(player, kHunter)->stateflag, quest_list_flag::get_bounty);
    sender.C2A_request_quest_clear(kHunter);
    ASSERT_TRUE(Until([&] { return Find(player, kNextHunter); }));
    // The second step begins with the 7 from before it came, not with 0.
    EXPECT_EQ(Find(player, kNextHunter)->param, std::vector{7u});
    // Makes 37 in the week. The second step needs fewer, and the third one, which comes after the
    // claim, is done at once with the same 37.
    beat(30);
    sender.C2A_request_quest_clear(kNextHunter);
    ASSERT_TRUE(Until([&] { return Find(player, kLastHunter); }));
    EXPECT_TRUE(Until([&] { return Find(player, kLastHunter)->stateflag == quest_list_flag::get_bounty; }));
}

// An update can't read his game, but his flags are still there.
TEST_F(QuestChainTest, WhoeverBeginsAnewHasTheMissionsOfThisWeek) {
    auto& player = EnterInTheMiddleOfAWeek();
    const auto hunter = LocalWorld::WorldTables().QuestTable.Find(kHunter);
    // Marks the hunters' first step as ended: each quest has one bit in one of the words, so
    // position 3 would store 8. The 1 is made 64 bits wide before the shift, as a plain int would
    // be too narrow for higher positions.
    player.belongings.flags[LocalWorld::kEndedQuests][hunter->clearIndex] = std::int64_t{1} << hunter->clearBitPosition;
    player.quests.clear();
    // Together with the empty list this makes him a beginner again, while the mark above stays.
    player.hasBegun = false;
    network->GetSender()->C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return Find(player, kAngler); }));
    // He has it in spite of its mark, as he can't go on from a step that has left his list.
    EXPECT_TRUE(Find(player, kHunter));
    EXPECT_FALSE(Find(player, kNextHunter));
}
