/*
 * Feeds gauges, condition icons and a sale band with values and times and reads the sprites,
 * labels and fills they end up with. The widgets are put together by hand, so each part a test
 * reads is first built and set on its field. Time comes from a fixed server clock, from the frames
 * a test runs or from a replay, and the expected numbers follow from these.
 */
#include "battle/colosseum/ColosseumManager.h"
#include "battle/colosseum/ColosseumReplayController.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/WallClock.h"
#include "masterdata/CampaignType.h"
#include "masterdata/ConditionEffectData.h"
#include "masterdata/IconData.h"
#include "tests/core/ServerClock.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/widgets/ConditionIcons.h"
#include "ui/widgets/GaugeBase.h"

using Norwend::GameTime;
using Norwend::Zoz::StackedCondition;

class GaugeAndIconsTest : public WindowGame {};

TEST_F(GaugeAndIconsTest, AGaugeShowsWhatIsAboveItsMaximumAsLayers) {
    // The count label is written through this format, so two layers read x2.
    const MasterData data(R"({"StringTable": {"DIC_CMN_NUMBER_FORMAT3": "x{0}"}})");
    auto& gauge = ui.AddChild("Gauge").Add<GaugeBase>();
    for (auto* part : {&gauge.m_gaugeSprite, &gauge.m_backSprite})
        part->Set(&Build<Sprite>(gauge.GetObject(), "Bar").GetObject());
    gauge.m_gaugeCountLabel.Set(&Build<Label>(gauge.GetObject(), "Count").GetObject());
    gauge.m_gaugeProgress.Set(&Build<ProgressBar>(gauge.GetObject(), "Progress").GetObject());
    gauge.m_gaugeSprite->spriteName = "own";
    const Color colors[] = {{1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1}};
    gauge.m_gaugeColors = std::vector<Color>(std::begin(colors), std::end(colors));
    gauge.SetMaxValue(100);

    // Each 100 is one layer. The front bar shows the topmost layer and the back bar the one below
    // it, each in the colour of its layer: 250 is two full layers behind and half of the third, so
    // colours 1 and 2. An exact multiple stays a full bar, so 200 is one behind and a fill of 1,
    // not two behind and an empty bar. Only the lowest layer keeps the gauge's own sprite. With
    // 900 there are more layers than colours.
    struct Case {
        float value, fill;
        int behind, backColor, frontColor;
        const char *back, *front;
    };
    for (const Case& c : {Case{250, 0.5f, 2, 1, 2, "btl_hp_pc", "btl_hp_pc"},
                          {150, 0.5f, 1, 0, 1, "own", "btl_hp_pc"},
                          {200, 1, 1, 0, 1, "own", "btl_hp_pc"},
                          {900, 1, 8, 1, 2, "btl_hp_pc", "btl_hp_pc"}}) {
        gauge.SetNextValue(c.value);
        Frames();
        EXPECT_FLOAT_EQ(gauge.m_gaugeProgress->Value(), c.fill) << c.value;
        EXPECT_EQ(gauge.m_gaugeCountLabel->text, "x" + std::to_string(c.behind));
        EXPECT_EQ(gauge.m_backSprite->color, colors[c.backColor]) << c.value;
        EXPECT_EQ(gauge.m_gaugeSprite->color, colors[c.frontColor]) << c.value;
        EXPECT_EQ(gauge.m_backSprite->spriteName, c.back) << c.value;
        EXPECT_EQ(gauge.m_gaugeSprite->spriteName, c.front) << c.value;
    }
    gauge.SetNextValue(50);
    Frames();
    EXPECT_FALSE(gauge.m_backSprite->GetObject().IsActive());
    EXPECT_EQ(gauge.m_gaugeSprite->spriteName, "own");
    gauge.m_isLerpMove = true;  // a full bar a second
    gauge.SetNextValue(100);
    Wait(0.25f);
    // From 0.5 a quarter of a second at one bar a second leads to 0.75. Another 0.3 would pass the
    // end, but the bar stops at 1 and the gauge no longer updates.
    EXPECT_NEAR(gauge.m_gaugeProgress->Value(), 0.75f, 0.03f);
    Wait(0.3f);
    EXPECT_EQ(gauge.m_gaugeProgress->Value(), 1);
    EXPECT_FALSE(gauge.IsUpdate());
}

TEST_F(GaugeAndIconsTest, ConditionsShowTheirTimeAndGiveBackTheirPlace) {
    const ServerClock clock(1'000'000);
    NorwendData::IconData picture;
    picture.type = 7;
    picture.code = 12;
    NorwendData::ConditionEffectData shown, hidden;
    shown.icon = &picture;
    shown.isDebuf = shown.isDisplayIconInBattle = true;
    auto& list = Build<UIConditionIconList>(ui, "Conditions");
    // The list comes with a template of its own, which makes way for the one whose ring and stack
    // label the test has built.
    list.iconTemplate.Original().GetObject().Destroy();
    auto& source = Build<UIBattleConditionIcon>(ui, "Icon", false);
    source.timeSprite.Set(&Build<Sprite>(source.GetObject(), "Ring").GetObject());
    source.stackLabel.Set(&Build<Label>(source.GetObject(), "Stack").GetObject());
    list.iconTemplate.Set(&source.GetObject());

    // It lasts 10 seconds, and at 1,000,000 on the clock 4 of them are left: a fill of 0.4.
    const StackedCondition running{3, GameTime(994'000), GameTime(1'004'000), &shown};
    list.Set({{1, nullptr, nullptr, &hidden}, running, {1, GameTime(994'000), GameTime(1'004'000), &shown}});
    const auto icons = list.grid->GetObject().FindAllBelow<UIBattleConditionIcon>();
    // Three conditions were given, but the first isn't marked to be displayed in battle and gets
    // no icon.
    ASSERT_EQ(icons.size(), 2u);
    EXPECT_EQ(icons[0]->iconSprite->spriteName, "7_12");
    EXPECT_EQ(icons[0]->timeSprite->spriteName, "statusAilmentsGuageB");
    EXPECT_NEAR(icons[0]->timeSprite->fillAmount, 0.4f, 0.001f);
    EXPECT_EQ(icons[0]->stackLabel->text, "3");
    // A single stack shows no number.
    EXPECT_EQ(icons[1]->stackLabel->text, "");
    list.Set({{2, nullptr, nullptr, &shown}});  // until it is taken away
    // Without a start and an end there is nothing to count down, so the ring stays full.
    EXPECT_EQ(icons[0]->timeSprite->fillAmount, 1);
    EXPECT_EQ(icons[0]->stackLabel->text, "2");

    shown.iconOverwriteColorcode = NorwendData::ConditionEffectData::eOverwriteColorType::Purple;
    Norwend::Zoz::ColosseumManager::SetInstance(Shared<Norwend::Zoz::ColosseumManager>::Make());
    auto& replay = *Norwend::Zoz::ColosseumManager::GetInstance()->RootReplayController;
    replay.IsReplay = true;
    replay.ReplayTime = 996'000;  // a replay has its own time
    list.Set({running});
    EXPECT_EQ(icons[0]->timeSprite->spriteName, "statusAilmentsGuageC");
    // At 996,000 of the replay 8 of the 10 seconds are left, though the server clock still stands
    // where 4 were.
    EXPECT_NEAR(icons[0]->timeSprite->fillAmount, 0.8f, 0.001f);
    // The icons are kept from list to list. One that has no condition now is hidden and loses its
    // sprite name, so the old picture can't show up again.
    EXPECT_FALSE(icons[1]->GetObject().IsActive());
    EXPECT_EQ(icons[1]->iconSprite->spriteName, "");
}

TEST_F(GaugeAndIconsTest, ASaleCountsDownAndEnds) {
    const WallClock::Fixed day(DateTime::Of(2026, 1, 10));
    ServerClock clock(DateTime::Of(2026, 1, 10).ToUnixMilliseconds());
    const MasterData data(
        R"({"StringTable": {"DIC_COLOSSEUMMENU_MINUTES": "{0} min"}, "CampaignTable": [{"Code": 1, "Type": "Skill", "Rate": 50, "Value": 7}],
        "CampaignScheduleTable": [{"Code": 1, "ActivateAt": "2026-01-09", "ExpiredAt": "2026-01-10 09:02:00"}]})");
    using NorwendData::CampaignType;
    auto& band = Build<UICampaignBand>(ui, "Sale");
    band.saleTimeLimitLabel.Set(&Build<Label>(band.GetObject(), "Time").GetObject());
    band.saleAfterLabel.Set(&Build<Label>(band.GetObject(), "After").GetObject());
    band.ActivateAndSetUp(CampaignType::Skill, 8);
    // The campaign is for value 7 only, so with 8 there is no sale and the band hides itself.
    EXPECT_FALSE(band.GetObject().IsActive());
    band.ActivateAndSetUp(CampaignType::Skill, 7);
    EXPECT_TRUE(band.GetObject().IsActive());
    const std::string before = band.saleTimeLimitLabel->text;
    scene.Frame(30);
    scene.Frame(30);
    EXPECT_NE(band.saleTimeLimitLabel->text, before);
    EXPECT_FALSE(band.IsTimeLimitOver());
    for (int second = 0; second < 125; ++second)
        scene.Frame(1);
    // 60 seconds were not enough, 185 are: the expiry in the table lies between the two, counted
    // from the start of the clock.
    EXPECT_TRUE(band.IsTimeLimitOver());
    EXPECT_FALSE(band.saleAfterLabel->GetObject().IsActive());

    // The same while another window lies above it. It is told once.
    band.ActivateAndSetUp(CampaignType::Skill, 7);
    ui.SetActive(false);
    clock.Advance(180);
    // The band got no frames while its parent was off, so the end is first noticed by TellEnd,
    // which answers true once and false afterwards.
    ui.SetActive(true);
    EXPECT_TRUE(UICampaignBand::TellEnd(band));
    EXPECT_FALSE(UICampaignBand::TellEnd(band));
}
