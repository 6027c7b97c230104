/*
 * Touches people and things as a client does, and checks which drama or scene answers, depending
 * on the quests that the player has and those he has ended. The listeners keep only the latest
 * answer in `heard`. A test first waits until the quests it orders are in the player's list, then
 * touches, hears, ends what it has heard, and checks how the list has changed. The end has to be
 * sent, because the quests move on with it and not with the touch.
 */
#include <set>

#include "GameServersTest.h"
#include "localworld/FirstSteps.h"
#include "localworld/Rewards.h"
#include "protocol/drama_struct.h"
#include "protocol/quest_clear_type.h"

using namespace Norwend::Network::mission_protocol;

class CrateStoryTest : public GameServersTest {
public:
    CrateStoryTest() {
        network->GetReceiver().A2C_play_drama.Add(this, &CrateStoryTest::OnDrama);
        network->GetReceiver().A2C_play_eventscene.Add(this, &CrateStoryTest::OnScene);
    }
    void OnDrama(const drama_struct& drama) { heard = "drama " + std::to_string(drama.code); }
    void OnScene(std::uint64_t code) { heard = "scene " + std::to_string(code); }

protected:
    // Tells whether the quest is in his list now. An ended one isn't, so tests that need to know
    // that it has ended ask LocalWorld::HasEnded.
    static bool Has(const LocalWorld::Player& player, std::uint32_t quest) {
        return std::ranges::count(player.quests, quest, &quest_order_struct::code) != 0;
    }
};

// Once: afterwards it is taken.
TEST_F(CrateStoryTest, TheCrateOpensForWhomItsQuestHasSent) {
    constexpr std::uint32_t kCrate = 8, kToTheCrate = 62, kToItsTenants = 63;
    const LocalWorld::Player& player = EnterField();
    auto& sender = *network->GetSender();
    const auto has = [&](std::uint32_t code) { return Has(player, code); };
    sender.C2A_request_order_quest(kToTheCrate);
    ASSERT_TRUE(Until([&] { return has(kToTheCrate); }));
    // The first touch plays the scene, and its end puts quest 63 in the place of quest 62. The
    // same touch then brings only a drama, as the quest that opened the crate is gone.
    sender.C2A_block_objecttouch(player.ObjectId(), kCrate, false);
    EXPECT_TRUE(Hears("scene 1006")) << heard;
    sender.C2A_end_eventscene(1006);
    EXPECT_TRUE(Until([&] { return has(kToItsTenants) && !has(kToTheCrate); }));
    sender.C2A_block_objecttouch(player.ObjectId(), kCrate, false);
    EXPECT_TRUE(Hears("drama 93")) << heard;
}

// Also to whoever knows her from before there was anything to tell.
TEST_F(CrateStoryTest, OrlaTellsOfItUntilThePlayerLooksForIt) {
    constexpr std::uint32_t kOrla = 1, kStory = 10, kToOrla = 1;
    LocalWorld::Player& player = EnterField();
    // Sets all 64 bits of this entry, so the quests noted there count as ended before he first
    // touches her.
    player.belongings.flags[LocalWorld::kEndedQuests][201] = ~std::int64_t{0};
    auto& sender = *network->GetSender();
    sender.C2A_block_objecttouch(player.ObjectId(), kOrla, false);
    EXPECT_TRUE(Hears("drama 137")) << heard;  // it is about a light of which he hasn't heard
    sender.C2A_end_play_drama(0);
    sender.C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return Has(player, 11); }));
    world.Tell("quest achieve 11");
    // Her scene depends on quest 11 having ended, so the touch has to wait until that is noted.
    ASSERT_TRUE(Until([&] { return LocalWorld::HasEnded(player, 11); }));
    sender.C2A_block_objecttouch(player.ObjectId(), kOrla, false);
    EXPECT_TRUE(Hears("scene 1001")) << heard;
    sender.C2A_end_eventscene(1001);
    ASSERT_TRUE(Until([&] { return Has(player, kStory); }));
    // With quest 10 in his list she has a drama for him instead of the scene, and quest 1 ends
    // with it.
    sender.C2A_block_objecttouch(player.ObjectId(), kOrla, false);
    EXPECT_TRUE(Hears("drama 94")) << heard;
    EXPECT_TRUE(Until([&] { return LocalWorld::HasEnded(player, kToOrla); }));  // nobody is sent to her again
}

// Whoever is on his way to duels with him isn't stopped by him there.
TEST_F(CrateStoryTest, IvoLeadsToDuelsOnce) {
    constexpr std::uint32_t kIvo = 4, kCards = 8;
    LocalWorld::Player& player = EnterField();
    player.SetFlag(LocalWorld::FirstSteps::kTutorials, LocalWorld::FirstSteps::kDuels, 0);
    auto& sender = *network->GetSender();
    sender.C2A_request_order_quest(kCards);
    ASSERT_TRUE(Until([&] { return Has(player, kCards); }));
    sender.C2A_block_objecttouch(player.ObjectId(), kIvo, false);
    EXPECT_TRUE(Hears("drama 10008")) << heard;
    // The second touch is expected to bring the same drama, so the old text has to go first.
    heard.clear();
    sender.C2A_end_play_drama(1);
    sender.C2A_request_new_colosseum_open_season_info(0);
    sender.C2A_block_objecttouch(player.ObjectId(), kIvo, false);
    // Waits for whatever comes and compares it afterwards, so a wrong answer is named in the
    // failure.
    EXPECT_TRUE(Until([&] { return !heard.empty(); }));
    EXPECT_EQ(heard, "drama 10008");
    // Takes the place of a fought duel: the deed is raised on the server, and the quest has to
    // leave his list.
    players.OnDeed.Raise(player, quest_clear_type::npc_colosseum, 0, 1);
    EXPECT_TRUE(Until([&] { return !Has(player, kCards); }, std::chrono::seconds(20)));
}

// Whose quest lasts until a duel has been fought.
TEST_F(CrateStoryTest, IvoTakesHisLetterBeforeHeSpeaksOfDuels) {
    constexpr std::uint32_t kIvo = 4, kCards = 8, kLetter = 13;
    const LocalWorld::Player& player = EnterField();
    auto& sender = *network->GetSender();
    for (const std::uint32_t quest : {kLetter, kCards}) {  // the newer one is the first
        sender.C2A_request_order_quest(quest);
        ASSERT_TRUE(Until([&] { return Has(player, quest); }));
    }
    // The letter comes first, although the quest about duels is in front. The wait at the end of
    // the first round sees to it that the letter's quest is gone before Ivo is touched again;
    // otherwise he might speak of the letter twice.
    for (const char* words : {"drama 10013", "drama 10008"}) {
        sender.C2A_block_objecttouch(player.ObjectId(), kIvo, false);
        ASSERT_TRUE(Hears(words)) << heard;
        sender.C2A_end_play_drama(1);
        EXPECT_TRUE(Until([&] { return !Has(player, kLetter); }));
    }
}

TEST_F(CrateStoryTest, IvoSpeaksOfWhatThePlayerHasComeFor) {
    constexpr std::uint32_t kIvo = 4, kCards = 8, kLetter = 13;
    LocalWorld::Player& player = EnterField();
    auto& sender = *network->GetSender();
    for (const std::uint32_t quest : {kLetter, kCards}) {
        sender.C2A_request_order_quest(quest);
        ASSERT_TRUE(Until([&] { return Has(player, quest); }));
    }
    player.area = 102;
    // The same two quests as in the test before, but now the player asks to be led to quest 8.
    // That decides what Ivo speaks of, though the letter hasn't been handed over.
    sender.C2A_request_start_auto_questtarget_move(kCards);
    sender.C2A_block_objecttouch(player.ObjectId(), kIvo, false);
    EXPECT_TRUE(Hears("drama 10008")) << heard;
}

TEST_F(CrateStoryTest, WhoHasTwoThingsToTellTellsOneAtATime) {
    constexpr std::uint32_t kIvo = 4, kLetter = 13, kKree = 61;
    const LocalWorld::Player& player = EnterField();
    auto& sender = *network->GetSender();
    for (const std::uint32_t quest : {kLetter, kKree}) {
        sender.C2A_request_order_quest(quest);
        ASSERT_TRUE(Until([&] { return Has(player, quest); }));
    }
    std::set<std::string> told;
    // How many of the two quests may remain after each touch: one, then none.
    for (const std::size_t left : {1u, 0u}) {
        sender.C2A_block_objecttouch(player.ObjectId(), kIvo, false);
        // insert succeeds only for a text that isn't in `told` yet, so the drama of the first
        // round, still in `heard`, doesn't end the second wait.
        EXPECT_TRUE(Until([&] { return heard.starts_with("drama") && told.insert(heard).second; })) << heard;
        sender.C2A_end_play_drama(1);
        const auto count = [&] { return std::size_t{Has(player, kLetter)} + Has(player, kKree); };
        // The wait accepts fewer than `left`, the check after it doesn't: a first touch that ended
        // both quests would pass here with 0 and fail there, where 1 is expected.
        EXPECT_TRUE(Until([&] { return count() <= left; }));
        EXPECT_EQ(count(), left);
    }
    // A set, since either of the two may be told first.
    EXPECT_EQ(told, (std::set<std::string>{"drama 10013", "drama 10061"}));
}
