/*
 * Opens the information window of an event and checks where its pages and buttons lead. The test
 * plays both sides: it presses the window's buttons by name, and the fixture's handlers answer the
 * two requests on bosses and enemies as soon as they arrive. The answer on bosses is whatever
 * `known` holds, so a test decides through that field whether there are rewards to show. The last
 * tests skip the buttons and send answers of their own, or open the reward window directly, to
 * check what is counted and in which order.
 */
#include "masterdata/TextOf.h"
#include "protocol/eventboss_event_detail_struct.h"
#include "protocol/eventenemylibrary_event_detail_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/event/UIEventBossRewardWindow.h"
#include "ui/features/event/UIEventInfoWindow.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Zoz;
using Norwend::Models::EventBossInfo;

// The festival of the sample world, which has a button of each kind.
class EventPagesTest : public ServerGame {
public:
    void OnBosses() {
        // Direct calls count here too, so `bosses` tells the number of requests only as long as no
        // test has called this itself.
        ++bosses;
        server.sender.A2C_response_eventboss_information(known);
    }
    void OnEnemies() { server.sender.A2C_response_eventenemylibrary_information({}); }

protected:
    EventPagesTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_eventboss_information.Add(this, &EventPagesTest::OnBosses);
        server.receiver.C2A_request_eventenemylibrary_information.Add(this, &EventPagesTest::OnEnemies);
        Open(kFestival);
    }
    void Open(std::uint32_t event) {
        UIEventInfoWindow::OpenFor(event);
        Wait(0.5f);
    }
    // `page` is a number of steps to the right from where the window stands, not the number of a
    // page. Zero or less presses nothing, so this can't turn back.
    void TurnTo(int page) {
        for (int i = 0; i < page; ++i)
            Press("UIEventInfoWindow.OnClickRightButton");
    }
    // An object counts as hidden when a parent of it is switched off, which is how the contents of
    // a page that isn't shown are told from those of the one that is. The window has to exist and
    // the name has to be found in it.
    static bool IsShown(const char* name) {
        return WindowManager::GetWindow(WindowIndex::EventInfo)
            ->GetObject()
            .FindDescendant(name)
            ->IsActiveInHierarchy();
    }

    static constexpr std::uint32_t kFestival = 11;
    int bosses = 0;
    // Empty until a test fills it, and read anew at each request.
    std::vector<Norwend::Network::mission_protocol::eventboss_event_detail_struct> known;
};

TEST_F(EventPagesTest, ArrowsLeadToAllPages) {
    EXPECT_EQ(bosses, 1);  // however many pages there are
    EXPECT_FALSE(IsShown("arrowLeftObj"));
    TurnTo(1);
    EXPECT_TRUE(IsShown("arrowLeftObj") && IsShown("arrowRightObj") && IsShown("Enemies"));
    // This goes one further, from page 1 to page 2, which is the last: the right arrow has to
    // disappear there.
    TurnTo(1);
    EXPECT_TRUE(IsShown("arrowLeftObj") && !IsShown("arrowRightObj") && IsShown("Shop"));
    Press("UIEventInfoWindow.OnClickLeftButton");
    EXPECT_TRUE(IsShown("Enemies") && !IsShown("Shop"));
}

TEST_F(EventPagesTest, AnEventWithoutPagesSaysSoAndCloses) {
    Open(99);
    EXPECT_TRUE(IsShown("emptyLabel"));
    Press("UIEventInfoWindow.OnClose");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::EventInfo));
}

TEST_F(EventPagesTest, EachButtonLeadsOnAndBack) {
    const struct {
        int page;
        const char* button;
        WindowIndex window;
    } cases[] = {
        {0, "Quests", WindowIndex::QuestList},       {0, "Missions", WindowIndex::QuestList},
        {0, "Boards", WindowIndex::QuestList},       {0, "Story", WindowIndex::StoryWindow},
        {0, "Raids", WindowIndex::RaidBossListMenu}, {0, "Warp", WindowIndex::EventWarpWindow},
        {2, "Shop", WindowIndex::ShopWindow},        {2, "Box", WindowIndex::BoxLotteryWindow},
        {2, "World", WindowIndex::WorldChallenge},   {2, "Tutorial", WindowIndex::NorwendFacilityDescriptionWindow}};
    int shown = 0;
    for (const auto& [page, button, window] : cases) {
        // The difference is what TurnTo needs: from "Warp" to "Shop" it is 2 - 0 = 2 presses, from
        // "Shop" to "Box" 2 - 2 = 0. The cases must therefore stay sorted by page.
        TurnTo(page - std::exchange(shown, page));  // he comes back to the page that he has left
        Press(std::string("UIEventInfoButton.") + button);
        Wait(0.5f);
        EXPECT_FALSE(IsOpen(WindowIndex::EventInfo)) << button;
        EXPECT_TRUE(HasShown(window)) << button;
        Wait(0.5f);
        // The next round presses buttons of this window, so the test can't go on without it.
        ASSERT_TRUE(IsOpen(WindowIndex::EventInfo)) << button;
        CommunicationWaiting::ForceClose();  // whatever the window has asked for
    }
}

TEST_F(EventPagesTest, ThePageStaysWhereThereIsNothingToTell) {
    TurnTo(1);
    Press("UIEventInfoButton.BossRewards");
    Press("UIEventInfoButton.Enemies");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::EventInfo));
    EXPECT_FALSE(IsOpen(WindowIndex::EventBossRewardWindow));
    // With one entry in the answer, the same button that did nothing before has to lead on.
    known = {{1, {{1002, 10, 10, 3}}}};
    Press("UIEventInfoButton.BossRewards");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::EventInfo));
    EXPECT_TRUE(HasShown(WindowIndex::EventBossRewardWindow));
    // An answer without a press before it must not bring the rewards up.
    OnBosses();  // nobody has asked
    EXPECT_FALSE(HasShown(WindowIndex::EventBossRewardWindow));
}

TEST_F(EventPagesTest, MissionsAreCountedByTheAnswerOnTheirOwnEvent) {
    const auto count = [] {
        const auto& page = WindowManager::GetWindow(WindowIndex::EventInfo)->GetObject();
        return page.FindDescendant("EnemyMissions")->FindDescendant("labelCount")->Get<Label>().text.Get();
    };
    server.sender.A2C_response_eventenemylibrary_information({{1, 0, {{610000002, 0, 5, 0}}}});
    EXPECT_EQ(count(), "1/2");
    // This answer carries the number 2 and no missions, so a count that took it for its own would
    // lose the 1 of "1/2".
    server.sender.A2C_response_eventenemylibrary_information({{2, 0, {}}});
    EXPECT_EQ(count(), "1/2");
}

TEST_F(EventPagesTest, WhatIsStillToBeEarnedStandsFirst) {
    UIEventBossRewardWindow::OpenFor({EventBossInfo(1, {1002, 0, 10, 3}), EventBossInfo(1, {1004, 0, 10, 0})});
    Wait(0.5f);
    // Puts the cells into one string in the order in which they are found, with a "+" behind each
    // reward that is marked as acquired, so one comparison covers both order and marks.
    const auto needed = [&] {
        std::string text;
        for (auto* cell : ui.FindAllBelow<UIEventBossRewardCell>()) {
            const auto find = [&](const char* name) { return cell->GetObject().FindDescendant(name); };
            text += find("requiredDestroyCountLabel")->Get<Label>().text.Get() +
                    (find("acquiredObjRoot")->IsActive() ? "+ " : " ");
        }
        return text;
    };
    // The first boss has been defeated 3 times, which earns the rewards at 1 and 3. Those two go
    // behind 5 and 10, and each half stays in rising order.
    EXPECT_EQ(needed(), "Defeats needed: 5 Defeats needed: 10 Defeats needed: 1+ Defeats needed: 3+ ");
    Tap(ui.FindAllBelow<UIEventBossDestroyInfoCell>()[1]->GetObject());
    Wait(0.2f);
    // The second boss has 0 defeats, so nothing is marked and the order is simply 1, 5.
    EXPECT_EQ(needed(), "Defeats needed: 1 Defeats needed: 5 ");
}
