#include "GameServersTest.h"
#include "localworld/Blocks.h"
#include "localworld/Chapters.h"
#include "localworld/WorldTables.h"
#include "protocol/drama_struct.h"
#include "protocol/quest_order_struct.h"

using namespace Norwend::Network::mission_protocol;
using LocalWorld::Chapters;
using LocalWorld::WorldTables;

class ChaptersTest : public GameServersTest {
public:
    ChaptersTest() { network->GetReceiver().A2C_play_eventscene.Add(this, &ChaptersTest::OnScene); }
    void OnScene(std::uint64_t code) { heard = "scene " + std::to_string(code); }
    void OnDrama(const drama_struct&) { heard = "drama"; }

protected:
    static bool Stands(std::uint32_t person, const NorwendData::QuestData& where) {
        return std::ranges::any_of(LocalWorld::Blocks::In(where.areaCode, where.blockid), [=](const auto& unit) {
            return static_cast<std::uint32_t>(unit.UniqueID) == person;
        });
    }
};

TEST_F(ChaptersTest, EachOfAHerosStoryIsToldToWhoeverFollowsIt) {
    auto& player = EnterField();
    auto& sender = *network->GetSender();
    sender.C2A_request_quest_list(0);
    for (const auto& [hero, chapters] : WorldTables().CharacterStoryTable)
        for (const auto& chapter : chapters) {
            if (chapter.type)
                continue;  // told aboard
            SCOPED_TRACE(chapter.title.Str());
            const std::uint32_t code = WorldTables().CharacterStoryActiveQuestTable.Find(chapter.code).Get(0);
            const auto quest = WorldTables().QuestTable.Find(code);
            ASSERT_TRUE(quest);
            const auto person = static_cast<std::uint32_t>(quest->clearParam1);
            EXPECT_TRUE(Stands(person, *quest));
            ASSERT_TRUE(Until([&] { return std::ranges::count(player.quests, code, &quest_order_struct::code) != 0; }));
            sender.C2A_request_active_quest(code);
            sender.C2A_block_objecttouch(player.ObjectId(), person, false);
            ASSERT_TRUE(Hears("scene " + std::to_string(chapter.logCutSceneCode))) << heard;
            sender.C2A_end_eventscene(chapter.logCutSceneCode);
            EXPECT_TRUE(
                Until([&] { return player.belongings.flags[Chapters::kProgress][chapter.index] == chapter.value; }));
        }
}

// Who only wants to talk to somebody isn't surprised by a story.
TEST_F(ChaptersTest, NoneBeginsBeforeThePlayerFollowsIt) {
    constexpr std::uint32_t kSunniva = 5;
    const auto& player = EnterField();
    network->GetSender()->C2A_request_quest_list(0);
    network->GetReceiver().A2C_play_drama.Add(this, &ChaptersTest::OnDrama);
    network->GetSender()->C2A_block_objecttouch(player.ObjectId(), kSunniva, false);
    EXPECT_TRUE(Hears("drama")) << heard;
}
