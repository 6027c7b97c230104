/*
 * Drives the story windows over the sample world: a test sends flags or server answers, opens a
 * window for one hero, presses handlers by name and reads labels or visible parts. Progress,
 * retries and shared stories are kept in flags, so changing one is enough to move a chapter on.
 * Several tests change a flag or send an answer while a window is open and then look at that same
 * window, so it has to follow without being opened again. The waits after an opening give a window
 * time to appear before it is searched.
 */
#include "engine/Label.h"
#include "masterdata/CharacterStoryConditionData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/SoundPlayerData.h"
#include "masterdata/lookups/Characters.h"
#include "models/login/UserFlagModel.h"
#include "models/quest/QuestModel.h"
#include "models/story/SoundPlayerModel.h"
#include "models/story/StoryModel.h"
#include "protocol/flag_struct.h"
#include "protocol/quest_list_flag.h"
#include "protocol/stack_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/quest/UIQuestWindow.h"
#include "ui/features/story/UICrossStory.h"
#include "ui/features/story/UIMainStoryContent.h"
#include "ui/features/story/UISoundPlayerWindow.h"
#include "ui/features/story/UIStoryCondition.h"
#include "ui/features/story/UIStoryLogWindow.h"
#include "ui/features/story/UIStoryStartEndWindow.h"
#include "ui/features/story/UIStoryWindow.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/windows/WayBack.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

namespace {

// Rowan has three chapters, the second one with a battle that may be left, and a story with others; Torvik has no such.
constexpr std::uint64_t kRowan = 600'000'002, kTorvik = 600'000'004;
// Unscoped, so that the names pass as the plain category number that SetFlag takes.
enum : std::uint32_t { kShared = 17, kRetries = 21, kProgress = 26 };

class StoryWindowsTest : public ServerGame {
protected:
    StoryWindowsTest() : ServerGame(kSampleWorld) {}
    // Goes in as a server message instead of being written into a model, so that whatever listens
    // for flags hears of it.
    void SetFlag(std::uint32_t category, std::uint64_t index, std::int64_t value) {
        server.sender.A2C_request_flag(category, {{index, value}});
    }
    // Gives no way back ({}); a test that needs one opens the window itself.
    void Open(std::uint64_t hero, UIStoryWindow::Tab tab = UIStoryWindow::Tab::MainStory) {
        UIStoryWindow::OpenStoryWindow(*CharacterTableHelper::GetBaseCharacterData(hero), tab, {});
        Wait(0.5f);
    }
    // The label has to exist: what the search finds is used without a check.
    std::string Shown(const char* label) { return ui.FindDescendant(label)->Get<Label>().text; }
};

}  // namespace

TEST_F(StoryWindowsTest, ARewardWaitsForItsBattlesAndIsToldOnce) {
    // Progress 20 would finish more than one story, but the retry value 2 still holds one back.
    // Story 2001 therefore comes first, and a second reward appears only when that value drops to
    // 0.
    SetFlag(kProgress, 1, 20);
    SetFlag(kRetries, 1, 2);
    Open(kRowan);
    EXPECT_EQ(Shown("selectedStoryTitle"), "What the Smith Remembered");
    const auto window = WindowManager::GetWindow<UIStoryWindow>();
    const auto* first = window->mainStoryContent->GetClearCell();
    ASSERT_TRUE(first);
    EXPECT_EQ(first->CharacterStory().StoryData->code, 2001u);
    UIStoryLogWindow::OpenStoryLogWindow(first->CharacterStory());
    Wait(0.5f);
    EXPECT_TRUE(IsSeen("readLogButton"));

    // A result other than 0, here 83, has to leave the player a message; the 0 after it brings the
    // reward.
    server.sender.A2C_response_story_quest_bounty(83, 2001, {}, {}, 0);
    EXPECT_NE(Told(), "");
    server.sender.A2C_response_story_quest_bounty(0, 2001, {{10'000'000'000, 500}}, {}, 0);
    EXPECT_TRUE(HasShown(WindowIndex::QuestReward));
    // The same question again with nothing sent in between: the reward window must not turn up a
    // second time.
    EXPECT_FALSE(HasShown(WindowIndex::QuestReward));
    EXPECT_FALSE(window->mainStoryContent->GetClearCell());  // the other one has a battle left
    // No reopening here: the flag alone has to make the second reward ready.
    SetFlag(kRetries, 1, 0);
    EXPECT_TRUE(window->mainStoryContent->GetClearCell());
}

TEST_F(StoryWindowsTest, AChapterSaysWhatOpensItAndLeadsThere) {
    using State = Norwend::Network::mission_protocol::quest_list_flag;
    QuestModel::Get().OnSetupReceiver();
    Open(kRowan);  // elsewhere than where it begins
    EXPECT_FALSE(IsSeen("doneMark"));
    // This chapter is still closed, so pressing it brings up its conditions, and the button there
    // moves the selection to The Borrowed Sword.
    Press("UIMainStoryCell[Two Roads to the Ridge].OnClickStory");
    Press("UIStoryCondition.storyZodoButton");
    Wait(0.5f);
    EXPECT_EQ(Shown("selectedStoryTitle"), "The Borrowed Sword");
    EXPECT_FALSE(IsSeen("OnClickActiveQuest"));
    // The button for going on depends on the quest list: it is missing until quest 16 arrives as
    // ordered.
    server.sender.A2C_response_quest_list(0, 0, 0, {{16, State::order}});
    EXPECT_TRUE(IsSeen("OnClickActiveQuest"));

    SetFlag(kProgress, 1, 10);
    Press("UIMainStoryCell[The Borrowed Sword].OnClickStory");
    EXPECT_TRUE(IsSeen("doneMark"));
}

// He has come from an event to the story, say, and to his characters from fishing.
TEST_F(StoryWindowsTest, WhoeverGoesOnWithAChapterIsNotLedBack) {
    using State = Norwend::Network::mission_protocol::quest_list_flag;
    ui.Add<UIModelViewManager>();
    QuestModel::Get().OnSetupReceiver();
    server.sender.A2C_response_quest_list(0, 0, 0, {{16, State::order}});
    // One counter hangs on both windows, on the closing of the character window and on the way
    // back of the story window, so whichever leads back raises it above 0.
    int ledBack = 0;
    const Callback<> wayBack(this, [&] { ++ledBack; });
    OpenWindow(WindowIndex::CharacterWindow).ActionOnClose = WayBack::To(wayBack);
    UIStoryWindow::OpenStoryWindow(*CharacterTableHelper::GetBaseCharacterData(kRowan), UIStoryWindow::Tab::MainStory,
                                   wayBack);
    Wait(0.5f);
    Press("UIMainStoryContent.OnClickActiveQuest");
    Wait(1);
    EXPECT_FALSE(IsOpen(WindowIndex::StoryWindow) || IsOpen(WindowIndex::CharacterWindow));
    EXPECT_EQ(ledBack, 0);
}

TEST_F(StoryWindowsTest, TheListBehindAStoryKnowsThatItsChestIsEmpty) {
    SetFlag(kProgress, 1, 10);
    // The list is opened first and the story over it, so the reward is handed out while the list
    // lies behind.
    UIQuestWindow::OpenFor(UIQuestWindow::CategoriesStory, UIQuestWindow::QuestViewType::STORY);
    Wait(0.5f);
    EXPECT_TRUE(IsSeen("treasureChestSprite"));
    Open(kRowan);
    server.sender.A2C_response_story_quest_bounty(0, 2001, {{10'000'000'000, 500}}, {}, 0);
    EXPECT_TRUE(HasShown(WindowIndex::QuestReward));
    Press("UIStoryWindow.OnClickClose");
    Wait(0.5f);
    // The cell is asked for as well, since a list that shows nothing would have no chest either.
    EXPECT_TRUE(IsSeen("UIQuestStoryCell"));
    EXPECT_FALSE(IsSeen("treasureChestSprite"));
}

TEST_F(StoryWindowsTest, WhoeverHasNoStoryOfThatKindClosesTheWindow) {
    Open(kTorvik);
    EXPECT_TRUE(IsOpen(WindowIndex::StoryWindow));
    // The window is still open from the call before, so it has to be closed here, not merely kept
    // from opening.
    Open(kTorvik, UIStoryWindow::Tab::ClossStory);
    EXPECT_FALSE(IsOpen(WindowIndex::StoryWindow));
    Open(kRowan, UIStoryWindow::Tab::ClossStory);
    EXPECT_TRUE(IsOpen(WindowIndex::StoryWindow));
}

TEST_F(StoryWindowsTest, AStoryThatIsToldForOthersTooBeginsOnce) {
    // A copy, so that the row in the table stays as it is for everyone else.
    NorwendData::CharacterStoryData told = *CharacterStoryTableHelper::GetCharacterStory(2003);
    told.synchronousFlagIndex = told.synchronousBitPosition = 1;
    const Ptr<const NorwendData::CharacterStoryData> shared(&told);
    const auto own = CharacterStoryTableHelper::GetCharacterStory(2001);
    using Status = UIStoryStartEndWindow::OPEN_STATUS;
    // Sets the window up afresh for each question; whether the start button is seen is the answer.
    const auto canBegin = [&](const auto& story) {
        WindowManager::CreateAndOpen<UIStoryStartEndWindow>(
            [=](UIStoryStartEndWindow& window) { window.SetupStart(*story, Status::YESNO); });
        Wait(0.5f);
        return IsSeen("startButton");
    };
    EXPECT_TRUE(canBegin(shared));
    // The value 2 is 1 << 1, which sets bit 1 under index 1, the very place that the copied story
    // names. The story from row 2001 must not be held back by it.
    SetFlag(kShared, 1, 2);
    EXPECT_FALSE(canBegin(shared));
    EXPECT_TRUE(canBegin(own));
}

TEST_F(StoryWindowsTest, ConditionsAreToldInWords) {
    // Several conditions can share a code; place picks one of them, as code 3 shows with a story
    // at 0 and the Music Box at 1.
    const auto words = [](std::uint32_t code, std::size_t place = 0) {
        return UIStoryCondition::GetDescription(
            CharacterStoryCondtionTableHelper::GetCharacterStoryCondtions(code)[place]);
    };
    EXPECT_EQ(words(1), "Clear the quest \"A Way to the Harbour\" (Old Harbour).");
    EXPECT_EQ(words(3), "Clear Rowan's story \"Two Roads to the Ridge\".");
    EXPECT_EQ(words(3, 1), "Upgrade your Music Box to Lv. 1.");
    EXPECT_EQ(words(5), "Go to Village in the Meadow: it begins there.");
    // This condition exists but has no words, and gives an empty text.
    EXPECT_EQ(words(2), "");
}

TEST_F(StoryWindowsTest, TheMusicBoxHasEachAlbumOnce) {
    using Window = UISoundPlayerWindow;
    const auto cells = [this] { return ui.FindAllBelow<UISoundPlayerCell>().size(); };
    // Opened twice on purpose: if the second opening added its cells to the first ones, there
    // would be 4 instead of 2.
    for (int i = 0; i < 2; ++i) {
        Window::OpenSoundPlayerWindow(Window::OPEN_VIEW_MODE::TRACK);  // nothing plays: the albums
        Wait(0.5f);
        EXPECT_EQ(cells(), 2u);
    }
    // With a track playing, the same call shows another set of cells, 3 instead of the 2 albums.
    SoundPlayerModel::Get().PlaySoundTrack(&SoundPlayerModel::GetSoundPlayerData().Find(1)[0]);
    Window::OpenSoundPlayerWindow(Window::OPEN_VIEW_MODE::TRACK);
    Wait(0.5f);
    EXPECT_EQ(cells(), 3u);
}
