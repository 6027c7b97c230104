/*
 * Checks where a quest leads the player: which window opens for its goal, from the quest list, the
 * weekly missions or the summary, and which quests are offered to be followed. The small tables
 * below give each kind of goal one quest, and the fixture has the server report all five as taken.
 * Tests then start a transition and ask whether the expected window has been shown, or look in
 * `followed` for the quests the client has asked the server to follow.
 */
#include "field/scene/FieldManager.h"
#include "models/map/AutoMoveModel.h"
#include "models/quest/QuestActiveFeedModel.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTransitions.h"
#include "protocol/quest_list_flag.h"
#include "tests/ServerGame.h"
#include "ui/features/quest/UIQuestListCell.h"
#include "ui/features/quest/UIQuestSummary.h"
#include "ui/features/quest/UIQuestWindow.h"
#include "ui/features/quest/UIWeeklyMissionWindow.h"

using namespace Norwend;
using namespace Norwend::Models;
using State = Norwend::Network::mission_protocol::quest_list_flag;

namespace {

// Quests: 1 asks for ore, 2 for a higher level, 3 for something to be sold, as 4 does this week, 5 for a purchase.
constexpr const char* kTables = R"({
    "StackedItemTable": {"2000000001": {"id": 2000000001}},
    "LibraryTable": [{"code": 2000000001}],
    "QuestTable": {"1": {"code": 1, "category": 1, "clearType": 2, "clearParam1": 2000000001},
                   "2": {"code": 2, "category": 1, "clearType": 5}, "3": {"code": 3, "category": 1, "clearType": 17},
                   "4": {"code": 4, "category": 3, "clearType": 17}, "5": {"code": 5, "category": 2, "clearType": 16}}})";

class QuestWindowsTest : public RunningGame {
protected:
    QuestWindowsTest() : RunningGame(kTables) {
        Zoz::FieldManager::SetInstance(std::make_shared<Zoz::FieldManager>());
        server.receiver.C2A_request_active_quest.Add(this, &QuestWindowsTest::OnFollow);
        // The model has to be listening before the list is sent in the next statement, as the
        // tests take their quests from it.
        quests.OnSetupReceiver();
        server.sender.A2C_response_quest_list(
            1, 0, 0, {{1, State::order}, {2, State::order}, {3, State::order}, {4, State::order}, {5, State::order}});
    }
    bool IsOffered(std::optional<std::uint32_t> quest) {
        QuestActiveFeedModel::PushQueueIfNeed(quest, 0.1f);
        return HasShown(WindowIndex::QuestActiveFeedWindow);
    }
    void OnFollow(std::uint32_t quest) { followed.push_back(quest); }
    std::vector<std::uint32_t> followed;
    QuestModel& quests = QuestModel::Get();
};

}  // namespace

TEST_F(QuestWindowsTest, OnlyAQuestThatIsNotFollowedIsOffered) {
    // Quest 2 is taken but not followed. Quest 1 is the one already followed, 9 stands neither in
    // the table nor in the list, and the last call names no quest at all.
    EXPECT_TRUE(IsOffered(2));
    EXPECT_FALSE(IsOffered(1));
    EXPECT_FALSE(IsOffered(9));
    EXPECT_FALSE(IsOffered({}));
}

TEST_F(QuestWindowsTest, TheButtonOpensTheWindowOfTheGoal) {
    // The window depends on the quest's `clearType`: 5 leads to the characters, 17 to the
    // inventory and 16 to the shop.
    for (const auto& [code, index] : std::map<std::uint32_t, WindowIndex>{
             {2, WindowIndex::CharacterWindow}, {3, WindowIndex::InventoryWindow}, {5, WindowIndex::ShopWindow}}) {
        const auto quest = quests.GetQuestInfo(code);
        QuestTransitions::ExcuteQuestTransitionProcess(QuestTransitions::GetQuestTransitionType(*quest), *quest);
        EXPECT_TRUE(HasShown(index));
    }
}

TEST_F(QuestWindowsTest, TheListLeadsToWhereAQuestIsDone) {
    UIQuestWindow::OpenFor({1});
    Wait(1);
    // Five quests are taken, but the list was opened for category 1, which holds quests 1, 2 and
    // 3.
    EXPECT_EQ(scene.Root().FindAllBelow<UIQuestListCell>().size(), 3u);
    const auto window = WindowManager::GetWindow<UIQuestWindow>();
    window->CloseToStateFromQuestInfo(quests.GetQuestInfo(3));
    EXPECT_TRUE(HasShown(WindowIndex::InventoryWindow));
    EXPECT_FALSE(window->IsOpen());
}

TEST_F(QuestWindowsTest, AMissionOfTheWeekLeadsToItsGoalAlsoAfterTheList) {
    // The list is opened and closed first, so that the mission has to find its way without a quest
    // window to lean on.
    UIQuestWindow::OpenFor({1});
    Wait(1);
    WindowManager::Close(WindowIndex::QuestList);
    Wait(0.5f);
    WindowManager::CreateAndOpen<UIWeeklyMissionWindow>([](UIWeeklyMissionWindow& window) { window.Setup(); });
    Wait(1);
    Press("UIWeeklyMissionWindow.activeButton");
    EXPECT_TRUE(HasShown(WindowIndex::InventoryWindow));
}

// He is on his way for another one, which no mission takes from him.
TEST_F(QuestWindowsTest, WhoGoesOnWithAMissionStillFollowsHisQuest) {
    server.sender.A2C_response_active_daily(0, 4);
    AutoMoveModel::Get().SetAutoQuestId(1);
    // Forgets what the setup may have sent, so that just the two calls below are counted.
    followed.clear();
    UIQuestSummary::GoOn(quests.GetQuestInfo(4));
    EXPECT_TRUE(followed.empty());
    UIQuestSummary::GoOn(quests.GetQuestInfo(1));
    // Going on with quest 1 sends a single request, and it carries 0 rather than the quest's own
    // number.
    EXPECT_EQ(followed, std::vector{0u});
}

TEST_F(QuestWindowsTest, TheCollectionTellsItsEndOnce) {
    int closed = 0;
    // Two rounds show that a callback is gone once it has been called. Were the first one still
    // attached, the second closing would count twice and `closed` would be 3.
    for (int i = 0; i < 2; ++i) {
        QuestTransitions::OpenLibraryWindow(*quests.GetQuestInfo(1), nullptr, {this, [&] { ++closed; }});
        EXPECT_TRUE(HasShown(WindowIndex::MaterialLibraryDetailWindow));
    }
    EXPECT_EQ(closed, 2);
    // Quest 2 has no `clearParam1`, so there is no entry of the collection to show and no window
    // may come up.
    QuestTransitions::OpenLibraryWindow(*quests.GetQuestInfo(2), nullptr, {});
    EXPECT_FALSE(HasShown(WindowIndex::MaterialLibraryDetailWindow));
}
