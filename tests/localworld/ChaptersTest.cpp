/*
 * Plays the quests that tell a hero's story through a connected client, and checks both what the
 * client hears and what the world notes of the player. The listeners put the latest answer into
 * `heard` as a short text, so a test sends a request, waits for its effect and only then goes on.
 * A chapter has a fixed order: its quest is in the player's list, he follows it, touches its
 * person, and is told a scene. Where the chapter has a battle, a closing scene comes after it. The
 * end of the last scene moves the progress flag to the chapter's value.
 */
#include "GameServersTest.h"
#include "localworld/Blocks.h"
#include "localworld/Chapters.h"
#include "localworld/OwnFlags.h"
#include "localworld/WorldTables.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/QuestData.h"
#include "protocol/drama_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"
#include "protocol/quest_order_struct.h"
#include "protocol/stack_item_struct.h"

using namespace Norwend::Network::mission_protocol;
using LocalWorld::Chapters;
using LocalWorld::WorldTables;

class ChaptersTest : public GameServersTest {
public:
    // Only scenes are heard from the start. A test that needs dramas, their ends or a result adds
    // that listener itself, because OnDrama and OnSceneOfDrama write different texts for the same
    // message.
    ChaptersTest() { network->GetReceiver().A2C_play_eventscene.Add(this, &ChaptersTest::OnScene); }
    void OnScene(std::uint64_t code) { heard = "scene " + std::to_string(code); }
    void OnDrama() { heard = "drama"; }
    // Code 3 with index 1 is heard as "drama 3 1". If a drama is played where a scene is expected,
    // the failure message thus says which one it was.
    void OnSceneOfDrama(const drama_struct& drama) {
        heard = "drama " + std::to_string(drama.code) + " " + std::to_string(drama.index);
    }
    void OnDramaEnd() { heard = "end"; }
    void OnActive(std::uint32_t, std::uint32_t code) { heard = "active " + std::to_string(code); }
    // Zero means that the request was granted; every other result is heard as a refusal, whatever
    // its number. OnBounty reads its result in the same way.
    void OnRetry(std::uint32_t result) { heard = result ? "no retry" : "retry"; }
    void OnBounty(std::uint32_t result) { heard = result ? "no bounty" : "bounty"; }

protected:
    // Ends the battle in which the player is, or is about to be, with `how` as "win" or "lose". It
    // waits for the battle first, since the command needs one to end. A failed ASSERT leaves only
    // this helper, and the test that called it goes on.
    void EndBattle(const LocalWorld::Player& player, const std::string& how) {
        ASSERT_TRUE(Until([&] { return player.isFighting; }));
        world.Tell("battle " + how);
        // The client reports its return to the area before the test waits for the fight to be
        // over. The closing scene is expected only after that.
        network->GetSender()->C2A_request_initialize_data(0);
        network->GetSender()->C2A_end_area_initialize(0);
        EXPECT_TRUE(Until([&] { return !player.isFighting; }));
    }
    // Brings the player to the end of scene 2002, where the battle of the chapter begins, so
    // callers go on with EndBattle. The quest has to be in his list before he can follow it, and
    // he has to follow it before he touches Ivo, or no scene would come.
    void TakeTheShortRoad(const LocalWorld::Player& player) {
        network->GetReceiver().A2C_play_drama.Add(this, &ChaptersTest::OnSceneOfDrama);
        auto& sender = *network->GetSender();
        sender.C2A_request_order_quest(kTwoRoads);
        ASSERT_TRUE(Until([&] { return Has(player, kTwoRoads); }));
        sender.C2A_request_active_quest(kTwoRoads);
        sender.C2A_block_objecttouch(player.ObjectId(), kIvo, false);
        ASSERT_TRUE(Hears("scene " + std::to_string(kTwoRoadsScene))) << heard;
        sender.C2A_end_eventscene(kTwoRoadsScene);
    }
    // 2002 is the code of the scene and also that of the chapter, which is why Chapters::Find
    // takes it as well.
    static constexpr std::uint32_t kIvo = 4, kTwoRoadsScene = 2002;
    // The first is told after a victory in that battle, the second after a defeat.
    static constexpr std::uint32_t kAtNoon = 2012, kInTheEvening = 2022;  // on the ridge, where they lead
    static constexpr std::uint32_t kSword = 16, kTwoRoads = 20;           // Rowan's first ones
    // True as soon as the quest is in his list, whether he follows it or not.
    static bool Has(const LocalWorld::Player& player, std::uint32_t quest) {
        return std::ranges::count(player.quests, quest, &quest_order_struct::code) != 0;
    }
    static bool Stands(std::uint32_t person, const NorwendData::QuestData& where) {
        return std::ranges::any_of(LocalWorld::Blocks::In(where.areaCode, where.blockid), [=](const auto& unit) {
            return static_cast<std::uint32_t>(unit.UniqueID) == person;
        });
    }
};

// One player goes through the chapters of all heroes in the order of the table. Nothing in the
// loop orders a quest: apart from the one request for the list, the end of a chapter has to bring
// what comes next.
TEST_F(ChaptersTest, EachOfAHerosStoryIsToldToWhoeverFollowsIt) {
    network->GetReceiver().A2C_play_drama.Add(this, &ChaptersTest::OnSceneOfDrama);
    auto& player = EnterField();
    auto& sender = *network->GetSender();
    sender.C2A_request_quest_list(0);
    for (const auto& [hero, chapters] : WorldTables().CharacterStoryTable)
        for (const auto& chapter : chapters) {
            if (chapter.type)
                continue;  // told aboard
            SCOPED_TRACE(chapter.title.Str());
            // The chapter's code leads to its quest, and the quest's clearParam1 is the person
            // whom the player has to touch.
            const std::uint32_t code = WorldTables().CharacterStoryActiveQuestTable.Find(chapter.code).Get(0);
            const auto quest = WorldTables().QuestTable.Find(code);
            ASSERT_TRUE(quest);
            const auto person = static_cast<std::uint32_t>(quest->clearParam1);
            // If the person stood in another block than the quest names, the player would be led
            // to nobody.
            EXPECT_TRUE(Stands(person, *quest));
            ASSERT_TRUE(Until([&] { return Has(player, code); }));
            sender.C2A_request_active_quest(code);
            sender.C2A_block_objecttouch(player.ObjectId(), person, false);
            ASSERT_TRUE(Hears("scene " + std::to_string(chapter.code))) << heard;
            sender.C2A_end_eventscene(chapter.code);
            // A row in this table means that a battle follows the scene. The same closing scene,
            // 2012, is expected after each of them, so a chapter whose battle closes with another
            // scene needs a case of its own here.
            if (!WorldTables().PartialData2->CharacterStoryBattleTable.Find(chapter.code).empty()) {
                EndBattle(player, "win");
                ASSERT_TRUE(Hears("scene " + std::to_string(kAtNoon))) << heard;
                sender.C2A_end_eventscene(kAtNoon);
            }
            EXPECT_TRUE(
                Until([&] { return player.belongings.flags[Chapters::kProgress][chapter.index] == chapter.value; }));
            EXPECT_TRUE(Has(player, code)) << "its page has to know before he reads that the quest has ended";
        }
}

// And its battle is left for later.
TEST_F(ChaptersTest, WhoLosesTheBattleOfAChapterHearsHowItGoesOnAllTheSame) {
    constexpr std::uint64_t kRetries = 21;
    auto& player = EnterField();
    TakeTheShortRoad(player);
    EndBattle(player, "lose");
    ASSERT_TRUE(Hears("scene " + std::to_string(kInTheEvening))) << heard;
    // The closing scene has begun but not ended, so the chapter isn't over and its quest must
    // still be there.
    EXPECT_TRUE(Has(player, kTwoRoads));
    network->GetSender()->C2A_end_eventscene(kInTheEvening);
    const auto chapter = Chapters::Find(kTwoRoadsScene);
    EXPECT_TRUE(Until([&] { return player.belongings.flags[Chapters::kProgress][chapter->index] == chapter->value; }));
    // The chapter counts as told, yet the flag at the retryIndex of battle 1108 stays set: that is
    // the battle left for later.
    EXPECT_NE(player.belongings.flags[kRetries][WorldTables().BattleTable.Find(1108)->retryIndex], 0);
}

// As after a lost connection.
TEST_F(ChaptersTest, WhoHasWonButMissedTheLastWordsHearsThoseAlone) {
    auto& player = EnterField();
    TakeTheShortRoad(player);
    EndBattle(player, "win");
    ASSERT_TRUE(Hears("scene " + std::to_string(kAtNoon))) << heard;
    // The same scene is expected twice. Without this the text of the first one would satisfy the
    // wait before the second touch had been answered.
    heard.clear();
    network->GetSender()->C2A_block_objecttouch(player.ObjectId(), kIvo, false);
    ASSERT_TRUE(Hears("scene " + std::to_string(kAtNoon))) << heard;
    network->GetSender()->C2A_end_eventscene(kAtNoon);
    const auto chapter = Chapters::Find(kTwoRoadsScene);
    EXPECT_TRUE(Until([&] { return player.belongings.flags[Chapters::kProgress][chapter->index] == chapter->value; }));
}

// Who only wants to talk to somebody isn't surprised by a story, and misses none.
TEST_F(ChaptersTest, NoneBeginsOrEndsBeforeThePlayerFollowsIt) {
    constexpr std::uint32_t kSunniva = 5, kArrow = 5001;
    const auto& player = EnterField();
    network->GetSender()->C2A_request_quest_list(0);
    network->GetReceiver().A2C_play_drama.Add(this, &ChaptersTest::OnDrama);
    network->GetReceiver().A2C_end_drama.Add(this, &ChaptersTest::OnDramaEnd);
    network->GetSender()->C2A_block_objecttouch(player.ObjectId(), kSunniva, false);
    EXPECT_TRUE(Hears("drama")) << heard;
    network->GetSender()->C2A_end_play_drama(1);
    EXPECT_TRUE(Hears("end")) << heard;
    // Read only after the drama has ended, when the touch has surely been handled. The quest must
    // still be in the list and still be merely ordered: neither begun nor gone.
    const auto chapter = std::ranges::find(player.quests, kArrow, &quest_order_struct::code);
    ASSERT_NE(chapter, player.quests.end());
    EXPECT_EQ(chapter->stateflag, quest_list_flag::order);
}

TEST_F(ChaptersTest, TheNextOneOfAHeroIsFollowedAtOnce) {
    constexpr std::uint32_t kLastResort = 23;
    network->GetReceiver().A2C_response_active_quest.Add(this, &ChaptersTest::OnActive);
    auto& player = EnterField();
    network->GetSender()->C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return Has(player, kSword); }));
    network->GetSender()->C2A_request_active_quest(kSword);
    // The quest that the player follows stands at the front of the list.
    ASSERT_TRUE(Until([&] { return player.quests.front().code == kSword; }));
    // Only the followed quest is kept, so quest 20 can come from nothing but the end of quest 16,
    // and the absence of quest 23 at the end means something.
    player.quests.resize(1);
    world.Tell("quest achieve " + std::to_string(kSword));
    ASSERT_TRUE(Until([&] { return Has(player, kTwoRoads); }));
    EXPECT_EQ(player.quests.front().code, kTwoRoads);
    EXPECT_TRUE(Hears("active " + std::to_string(kTwoRoads))) << heard;
    EXPECT_FALSE(Has(player, kLastResort));
}

TEST_F(ChaptersTest, ItIsFollowedEvenIfThePlayerTravelsBeforeTheLastOneEnds) {
    auto& player = EnterField();
    network->GetSender()->C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return Has(player, kSword); }));
    network->GetSender()->C2A_request_active_quest(kSword);
    ASSERT_TRUE(Until([&] { return player.quests.front().code == kSword; }));
    world.Tell("quest achieve " + std::to_string(kSword));
    // Sent without waiting for the command to take effect, so the arrival may be handled while
    // quest 16 is still there. In either order quest 20 has to end up in front.
    network->GetSender()->C2A_end_area_initialize(0);
    ASSERT_TRUE(Until([&] { return !Has(player, kSword); }));
    EXPECT_EQ(player.quests.front().code, kTwoRoads);
}

// Whatever else he wins after he has lost it. Only then its chapter gives its reward, and there is nothing more to win.
TEST_F(ChaptersTest, ABattleIsLeftUntilThatOneIsWon) {
    constexpr std::uint32_t kShortRoad = 1108, kItsChapter = 2002;
    network->GetReceiver().A2C_response_story_battle_retry_create.Add(this, &ChaptersTest::OnRetry);
    network->GetReceiver().A2C_response_story_quest_bounty.Add(this, &ChaptersTest::OnBounty);
    constexpr std::uint64_t kRetries = 21;
    auto& player = EnterField();
    auto& sender = *network->GetSender();
    const auto battle = WorldTables().BattleTable.Find(kShortRoad);
    // A reference into the player's flags, so the checks below read what the world has made of it
    // in the meantime.
    auto& left = player.belongings.flags[kRetries][battle->retryIndex];
    const auto retry = [&] {
        sender.C2A_request_story_battle_retry_create(kShortRoad, player.belongings.teams.formations.front());
    };
    // Nothing has been lost yet, so there is nothing to try again.
    retry();
    EXPECT_TRUE(Hears("no retry")) << heard;
    const auto chapter = Chapters::Find(kItsChapter);
    // Notes by hand that the chapter has been told and its battle lost. The battle has one bit of
    // the flag: a retryBitPotion of 3, for example, would make `left` 8. As long as it is set, the
    // chapter's reward is refused.
    player.belongings.flags[Chapters::kProgress][chapter->index] = chapter->value;
    left = std::int64_t{1} << battle->retryBitPotion;
    sender.C2A_request_story_quest_bounty(kItsChapter);
    EXPECT_TRUE(Hears("no bounty")) << heard;
    const auto end = [&](const std::string& how) { EndBattle(player, how); };
    retry();
    end("lose");
    // Another battle is won in between. `left` is read only after that victory has been counted,
    // so a flag cleared by the wrong battle would be noticed.
    world.Tell("battle start 1001");
    end("win");
    const auto& victories = player.belongings.flags[LocalWorld::OwnFlags::kDone][quest_clear_type::battle_count_win];
    EXPECT_TRUE(Until([&] { return victories == 1; }));
    EXPECT_NE(left, 0);
    retry();
    end("win");
    EXPECT_TRUE(Until([&] { return left == 0; }));
    sender.C2A_request_story_quest_bounty(kItsChapter);
    EXPECT_TRUE(Hears("bounty")) << heard;
}
