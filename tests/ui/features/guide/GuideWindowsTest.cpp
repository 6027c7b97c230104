/*
 * Tests the adventurer guide: the page it opens on, claiming rewards one by one or for a whole
 * hero, and the way from a goal to its next step. The fixture fills a sample world and opens the
 * guide, so each test begins with the window on screen. Claims and quest moves sent by the client
 * are kept in two fields, while the test answers as the server and then checks cells, tabs and the
 * goals in the model.
 */
#include "devtools/GalleryWorld.h"
#include "engine/Button.h"
#include "engine/Toggle.h"
#include "masterdata/AdventurerGuideData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Quests.h"
#include "models/guide/AdventurerGuideModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "protocol/flag_struct.h"
#include "protocol/stack_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/guide/UIAdventureGuideCharacter.h"
#include "ui/features/guide/UIAdventurerGuideDetailWindow.h"
#include "ui/features/guide/UIAdventurerGuideWindow.h"
#include "ui/widgets/RaceTabs.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

class GuideWindowsTest : public ServerGame {
public:
    void OnBounty(const std::vector<std::uint32_t>& codes) { asked.push_back(codes); }
    void OnQuestMove(std::uint32_t quest) { ledTo = quest; }

protected:
    static constexpr std::uint32_t kOres = 11, kRowansLevel = 101, kStrongRowan = 103, kHollow = 2;  // goals
    // The category of flags for cleared quests; it has to match the "9" in the game settings that
    // the navigation test supplies.
    static constexpr std::uint32_t kClearedQuests = 9;

    // The world, the library and the listeners are all in place before the window opens, so it is
    // built from complete data and nothing it sends is missed.
    GuideWindowsTest() : ServerGame(kSampleWorld) {
        GalleryWorld::GiveSomeOfAll();
        CharacterLibraryManager::SetInstance(Shared<CharacterLibraryManager>::Make());
        auto& library = *CharacterLibraryManager::GetInstance();
        library.InitializeManager();
        for (const auto& hero : CharacterLibraryManager::HeroesOf(1))
            hero->Status = CharacterLibraryData::LibraryDataStatus::Open;
        server.receiver.C2A_request_adventurer_guide_bounty.Add(this, &GuideWindowsTest::OnBounty);
        server.receiver.C2A_request_start_auto_questtarget_move.Add(this, &GuideWindowsTest::OnQuestMove);
        UIAdventurerGuideWindow::OpenAdventureGuideWindow();
        Wait(0.5f);
    }
    // Answers a claim with success and closes the reward window that follows, so that it does not
    // lie over the guide at the next press. It can be used only where that window really opens,
    // because its close button is pressed.
    void Reward(const std::vector<std::uint32_t>& codes) {
        server.sender.A2C_response_adventurer_guide_bounty(0, codes, {{10'000'000'000, 500}}, {});
        Wait(0.5f);
        Press("UIAdventurerGuideRewardWindow.OnClickClose");
        Wait(0.5f);
    }
    // Counts only shown cells, since hidden ones can remain below the same parent and would make
    // the list look longer than it is.
    std::size_t Cells() {
        const auto cells = ui.FindAllBelow<UIAdventurerGuideCell>();
        return static_cast<std::size_t>(
            std::count_if(cells.begin(), cells.end(), [](const auto* cell) { return cell->IsShown(); }));
    }
    // Gives null for a code that is not in the list. The tests use the result directly, so their
    // codes must exist in the guide's data.
    static Shared<AdventurerGuideInfo> Goal(std::uint64_t code) {
        for (const auto& goal : AdventurerGuideModel::Get().adventurerGuideInfoList)
            if (goal->Data->code == code)
                return goal;
        return nullptr;
    }

    // One inner list for each request: the outer size tells how often the client asked, the inner
    // list which goals it claimed together.
    std::vector<std::vector<std::uint32_t>> asked;
    // Zero means that no move to a quest was asked for.
    std::uint32_t ledTo = 0;
};

TEST_F(GuideWindowsTest, ATouchTakesTheRewardOnceAndTheGoalLeavesTheList) {
    Press("UIAdventurerGuideWindow.otherPageTab");
    Wait(0.3f);
    const std::size_t all = Cells();
    Press("UIAdventurerGuideCell.OnClickCell");
    // A second touch before the server has answered; the single entry expected below shows that it
    // sent nothing.
    Call("UIAdventurerGuideCell.OnClickCell");
    Wait(0.1f);
    ASSERT_EQ(asked, (std::vector<std::vector<std::uint32_t>>{{kOres}}));
    // Any result other than 0 is a failure here. The goal must stay in the list and be claimable
    // again, which the next press proves with a second request.
    server.sender.A2C_response_adventurer_guide_bounty(99, {}, {}, {});
    EXPECT_NE(Told(), "");
    EXPECT_EQ(Cells(), all);

    Press("UIAdventurerGuideCell.OnClickCell");
    Wait(0.1f);
    EXPECT_EQ(asked.size(), 2u);
    Reward({kOres});
    EXPECT_EQ(Cells(), all - 1);
    EXPECT_TRUE(Goal(kOres)->IsRewardRecived);
}

TEST_F(GuideWindowsTest, ItOpensWhereSomethingIsToBeClaimedOrDone) {
    constexpr std::uint32_t kRewarded = 19;
    const auto& window = *WindowManager::GetWindow<UIAdventurerGuideWindow>();
    EXPECT_TRUE(window.otherPageTab->IsOn());  // ten ores
    // The page is chosen on opening, so the flags are sent first and the window is then closed and
    // opened again.
    const auto openWith = [&](std::int64_t rewarded) {
        server.sender.A2C_request_flag(kRewarded, {{1, rewarded}});
        WindowManager::Close(WindowIndex::AdventurerGuideWindow);
        Wait(0.5f);
        UIAdventurerGuideWindow::OpenAdventureGuideWindow();
        Wait(0.5f);
    };
    // Each bit marks one goal as rewarded: bits 20 to 24 for the others, 10 to 12 for the travels
    // and 1 to 5 for the heroes.
    constexpr std::int64_t kOthers = 0b11111 << 20, kTravels = 0b111 << 10, kHeroes = 0b11111 << 1;
    openWith(kOthers);
    EXPECT_TRUE(window.topPageTab->IsOn());  // Rowan is ready for the road
    // With the others and the heroes rewarded, only the travels are left, and their three goals
    // are the three cells counted.
    openWith(kOthers | kHeroes);
    EXPECT_TRUE(window.travelPageTab->IsOn());
    EXPECT_EQ(Cells(), 3u);
    openWith(kOthers | kTravels);
    EXPECT_TRUE(window.topPageTab->IsOn());
}

TEST_F(GuideWindowsTest, GoalsOfAHeroAreRewardedTogether) {
    Press("UIAdventurerGuideWindow.topPageTab");
    Wait(0.3f);
    Tap(ui.FindAllBelow<UIAdventureGuideCharacterCell>()[1]->GetObject());
    Wait(0.3f);
    EXPECT_EQ(Cells(), 3u);
    const auto& claim = ui.FindDescendant("claimButton")->Get<Button>();
    EXPECT_EQ(claim.GetState(), Button::State::Normal);
    Press("UIAdventureGuideCharacter.OnClickCollectiveReceiptButton");
    Wait(0.1f);
    // The hero has three goals on show, but the common button claims only the one that is met.
    ASSERT_EQ(asked, (std::vector<std::vector<std::uint32_t>>{{kStrongRowan}}));
    EXPECT_TRUE(Goal(kRowansLevel)->IsAlreadyLooked);
    Reward(asked[0]);
    EXPECT_EQ(claim.GetState(), Button::State::Disabled);
    // The disabled button still reacts to a press: it explains itself with a message, and the
    // number of requests stays at one.
    Press("UIAdventureGuideCharacter.OnClickCollectiveReceiptButton");
    EXPECT_EQ(Told(), TextOf("DIC_ADVENTURE_GUIDE_UNRECEIVABLE_MESSAGE"));
    EXPECT_EQ(asked.size(), 1u);
}

TEST_F(GuideWindowsTest, EachLookBeginsWithTheFirstPeople) {
    Press("UIAdventurerGuideWindow.topPageTab");
    Wait(0.3f);
    const auto& races = *ui.FindBelow<RaceTabs>();
    // Checks that the second people are really chosen; otherwise finding the first ones later
    // would prove nothing about a reset.
    const auto choose = [&] {
        Tap(races.TabOf(2));
        Wait(0.2f);
        EXPECT_EQ(races.Species(), 2u);
    };
    choose();
    // The choice is forgotten in two ways, by changing the page here and by closing the window
    // further down.
    Press("UIAdventurerGuideWindow.travelPageTab");
    Press("UIAdventurerGuideWindow.topPageTab");
    EXPECT_EQ(races.Species(), 1u);
    choose();
    WindowManager::Close(WindowIndex::AdventurerGuideWindow);
    Wait(0.5f);
    UIAdventurerGuideWindow::OpenAdventureGuideWindow();
    Wait(0.5f);
    Press("UIAdventurerGuideWindow.topPageTab");
    Wait(0.3f);
    EXPECT_EQ(races.Species(), 1u);
}

TEST_F(GuideWindowsTest, GoalsOfAHeroAreKnownOnceHeIsLeft) {
    Press("UIAdventurerGuideWindow.topPageTab");
    Wait(0.3f);
    Tap(ui.FindAllBelow<UIAdventureGuideCharacterCell>()[1]->GetObject());
    Wait(0.3f);
    // Opening the hero is not enough to mark his goals as looked at; that happens when the player
    // leaves for another page.
    EXPECT_FALSE(Goal(kRowansLevel)->IsAlreadyLooked);
    Press("UIAdventurerGuideWindow.travelPageTab");
    Wait(0.3f);
    EXPECT_TRUE(Goal(kRowansLevel)->IsAlreadyLooked);
}

TEST_F(GuideWindowsTest, TheFirstStepThatIsStillToBeDoneIsWhereAGoalLeadsTo) {
    const auto goal = Goal(kHollow);
    // Goal 2 gets two steps in order: clear quest 5, then story 7. Quest 5 counts as cleared when
    // bit 3 of flag 1 is set, which is the value 1 << 3 = 8 sent below.
    const MasterData steps(R"({
        "GameSettings": {"FLAG_CATEGORY_QUEST_CLEAR": ["9"]},
        "QuestTable": {"5": {"code": 5, "clearIndex": 1, "clearBitPosition": 3}},
        "CharacterStoryTable": {"600000002": [{"code": 7, "baseCharacterCode": 600000002, "value": 10}]},
        "CharacterTable": {"60000000203": {"code": 60000000203, "baseCharacterCode": 600000002}},
        "PartialData": {"AdventurerGuideNavigationTable": {"1": [
            {"condType": "QuestClear", "condParam": 5, "adventurerGuideCode": 2},
            {"condType": "StoryClear", "condParam": 7, "adventurerGuideCode": 2}]}}})");
    const auto go = [&] {
        UIAdventurerGuideDetailWindow::OpenAdventurerGuideDetailWindow(goal);
        Wait(0.5f);
        Press("UIAdventurerGuideDetailWindow.transitionButton");
        Wait(0.5f);
        EXPECT_FALSE(IsOpen(WindowIndex::AdventurerGuideDetailWindow));
    };
    go();
    EXPECT_EQ(ledTo, 5u);
    server.sender.A2C_request_flag(kClearedQuests, {{1, 1 << 3}});
    // Reset so that the old 5 cannot hide the result: with the quest cleared, the button must open
    // the story and ask for no move.
    ledTo = 0;
    go();
    EXPECT_EQ(ledTo, 0u);
    EXPECT_TRUE(IsOpen(WindowIndex::StoryWindow));
}

TEST_F(GuideWindowsTest, AnOpenPageShowsThatItsGoalIsMet) {
    UIAdventurerGuideDetailWindow::OpenAdventurerGuideDetailWindow(Goal(kRowansLevel));
    Wait(0.5f);
    EXPECT_FALSE(IsSeen("bountyButton"));
    // The level is changed in the model without any message from the server, so the open page has
    // to notice it by itself within the wait that follows.
    ItemInventoryModel::Get().GetCharacterFromBase(600'000'002)->Level = 10;
    Wait(1.2f);
    EXPECT_TRUE(IsSeen("bountyButton"));
}
