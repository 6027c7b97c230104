/*
 * Checks the window that hands out a festival's daily gifts line by line, and the one that sums up
 * what was received. Days are counted from 0, as indices into the list from the master data.
 */
#include "core/settings/Config.h"
#include "masterdata/EventBonusItemData.h"
#include "masterdata/lookups/Events.h"
#include "tests/ServerGame.h"
#include "ui/features/event/UIEventBonusWindow.h"
#include "ui/features/event/UIGotEventBonusWindow.h"

using namespace Norwend::Zoz;

// The festival's ten days.
class EventBonusTest : public ServerGame {
protected:
    EventBonusTest() : ServerGame(kSampleWorld) {}

    // The wait outlasts what the window itself waits for before its first line, so the tests can
    // read that line right after the call.
    void Play(std::uint32_t day, bool isGive) {
        window->Play(event, days, day, isGive);
        constexpr float kPatience = 5.5f;  // there are no bodies here
        Wait(kPatience);
    }
    std::string Line() const { return Find("messageLabel")->Get<Label>().text; }
    SceneObject* Find(const char* name) const { return window->GetObject().FindDescendant(name); }
    void Tap() {
        Press("UIEventBonusWindow.OnScreenTapped");
        Wait(0.2f);
    }

    // Members are set up after the base constructor, so the sample world is there when the window
    // opens and the tables are read.
    Ref<UIEventBonusWindow> window = OpenWindow<UIEventBonusWindow>();
    Ptr<const NorwendData::EventBonusData> event = EventBonusTableHelper::GetEventBonusData(1);
    UIEventBonusWindow::Items days = EventBonusTableHelper::GetEventBonusItemList(1);
};

TEST_F(EventBonusTest, EachDayHasThreeLinesBeforeTheNextOneComes) {
    Play(6, true);
    EXPECT_EQ(Line(), days[6].message1.Str());
    // A second call while a day is still playing must not replace it, so the lines go on with
    // index 6.
    window->Play(event, days, 2, true);    // one after the other
    GameTest::Tap(*Find("objTabRoots0"));  // a tap like any other, for now
    Wait(0.2f);
    EXPECT_EQ(Line(), days[6].message2.Str());
    EXPECT_TRUE(Find("resultItemCells6")->IsActive());
    Tap();
    // Index 6 is the seventh day and the last on its page. With the third line the window turns to
    // where index 7 stands, which hides this cell.
    EXPECT_EQ(Line(), days[6].message3.Str());
    EXPECT_FALSE(Find("resultItemCells6")->IsActive());  // the eighth day stands on the next page
    // Now that the lines are over, the tab really turns the page instead of counting as a tap.
    Press("UIEventBonusWindow.objTabRoots0");
    Wait(0.2f);
    EXPECT_TRUE(Find("resultItemCells6")->IsActive());
    EXPECT_TRUE(window->IsOpen());
    Tap();
    Wait(2);
    EXPECT_FALSE(window->IsOpen());
}

TEST_F(EventBonusTest, SkippedOrUnknownDaysEnd) {
    Play(9, true);  // the last one
    window->OnClickSkip();
    Wait(1.5f);
    EXPECT_FALSE(window->IsOpen());
    // A day without a gift goes straight to its last line.
    Play(9, false);  // once more, without a gift
    EXPECT_EQ(Line(), days[9].message3.Str());
    window->Close();
    Wait(0.5f);
    // Index 20 lies beyond the ten days, so the window closes by itself.
    window->Play(event, days, 20, true);
    Wait(0.5f);
    EXPECT_FALSE(window->IsOpen());
}

TEST_F(EventBonusTest, WhoeverHasSeenEnoughIsAskedNoMore) {
    auto& setting = Config::GetGameConfig().IsShowGotAllEventBonus;
    setting.SetValue(true);
    auto& all = OpenWindow<UIGotEventBonusWindow>();
    // Only the first entry can be shown, as the second has no days and the third no event. Its
    // index 2 stands for the days 0 to 2, which gives three cells, the last labelled as day 3.
    all.Setup({{2, event, days}, {1, event, {}}, {1, nullptr, days}});
    Wait(0.2f);
    EXPECT_EQ(ui.FindAllBelow<UIGotEventBonusInfoPart>().size(), 1u);
    const auto cells = ui.FindAllBelow<UIGotEventBonusItemCell>();
    ASSERT_EQ(cells.size(), 3u);
    EXPECT_EQ(cells[2]->GetObject().FindDescendant("arrivelNumberLabel")->Get<Label>().text, "Day 3");
    // Going on without touching the toggle leaves the setting as it was.
    all.StepNextProcess();
    EXPECT_TRUE(setting.value());
    OpenWindow(WindowIndex::GotEventBonusWindow);
    Press("UIGotEventBonusWindow.toggle");
    Press("UIGotEventBonusWindow.OnClick");
    EXPECT_FALSE(setting.value());
    // The configuration is shared, so the setting is put back.
    setting.SetValue(true);
}
