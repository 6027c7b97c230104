#include "engine/Label.h"
#include "engine/Slider.h"
#include "tests/ServerGame.h"
#include "ui/widgets/UIOptionSettingSlider.h"
#include "ui/widgets/UIOptionSettingToggleGroup.h"
#include "ui/widgets/UIRemainingTime.h"

using Format = UIRemainingTime::FormatType;

class RemainingTimeTest : public ServerGame {
public:
    void End() { ++ended; }

protected:
    RemainingTimeTest()
        : ServerGame(R"({"StringTable": {
        "DIC_CMN_TIME_FORMAT": "{0}:{1}", "DIC_CMN_TIME_HMS_FORMAT": "{0}:{1}:{2}",
        "DIC_REMAINING_EVENT_TIME_DHM_FORMAT": "{0}d{1}h{2}m", "DIC_REMAINING_EVENT_TIME_HM_FORMAT": "{0}h{1}m",
        "DIC_REMAINING_EVENT_END_TIME_M_FORMAT": "{0}m", "DIC_CMN_TIME_REMAIN_FORMAT_DAYS": "{0} days",
        "DIC_CMN_TIME_REMAIN_FORMAT_HOURS_MINUTUS": "{0} h {1} m", "DIC_REGULAR_EVENT_TIME_FORMAT_COMPLETE": "over",
        "DIC_REGULAR_EVENT_TIME_FORMAT_REMAINING_DAY": "{0} d", "DIC_REGULAR_EVENT_TIME_FORMAT_REMAINING_HOUR": "{0} h",
        "DIC_REGULAR_EVENT_TIME_FORMAT_REMAINING_MINUTE": "{0} m", "DIC_EVOLUTION_COMPLETE": "built",
        "DIC_EVOLUTION_REMAINING_TIME_FORMAT2": "{0}m{1}s", "DIC_EVOLUTION_REMAINING_TIME_FORMAT3": "{0}s"}})") {}
    std::uint64_t In(int seconds) {
        return Norwend::GameTime::Now().ConvertToServerTime() + static_cast<std::uint64_t>(seconds * 1000);
    }
    int ended = 0;
};

TEST_F(RemainingTimeTest, EachKindHasItsWords) {
    constexpr int kMinute = 60, kHour = 3600, kDay = 86400;
    const struct {
        Format format;
        int seconds;
        const char* text;
    } cases[] = {{Format::Common, 0, "0:0"},
                 {Format::Common, kHour - 1, "59:59"},
                 {Format::Common, 47 * kHour + 5, "47:0:5"},
                 {Format::Common, 3 * kDay - 1, "2d"},
                 {Format::PerPlayerEventEndTime, 45 * kMinute, "45m"},
                 {Format::PerPlayerEventEndTime, 3 * kHour, "3h0m"},
                 {Format::PerPlayerEventEndTime, 2 * kDay + 3 * kHour, "2d3h0m"},
                 {Format::WeeklyMissionLimitTime, kDay - 1, "23 h 59 m"},
                 {Format::WeeklyMissionLimitTime, kDay, "1 days"},
                 {Format::RegularEventMap, 30 * kMinute, "30 m"},
                 {Format::RegularEventMap, 5 * kHour, "5 h"},
                 {Format::RegularEventMap, -1, "over"},
                 {Format::Common, -1, "--:--"}};
    auto& time = Open<UIRemainingTime>();
    for (const auto& one : cases) {
        time.Set(In(one.seconds), one.format);
        EXPECT_EQ(time.TimeLabel->text, one.text);
        EXPECT_EQ(time.InProgress, one.seconds >= 0);
    }
    time.Set(9'000'000'000'000'000'000);  // servers may send anything
    EXPECT_TRUE(time.InProgress);
}

TEST_F(RemainingTimeTest, TheEndIsToldOnce) {
    auto& time = Open<UIRemainingTime>();
    time.OnExpired = {this, &RemainingTimeTest::End};
    time.Set(In(2));
    clock.Advance(3);
    Wait(3);
    EXPECT_TRUE(ended == 1 && !time.InProgress && time.IsComplete());

    auto& building = Open<UIEvolutionRemainingTime>();
    EXPECT_EQ(building.evolutionTimeLabel->text, "built");
    building.evolutionComplete = {this, &RemainingTimeTest::End};
    building.Set(In(1800), 3600);
    EXPECT_EQ(building.evolutionTimeLabel->text, "30m0s");
    clock.Advance(1800 - 45);
    Wait(1.1f);
    EXPECT_EQ(building.evolutionTimeLabel->text, "45s");
    clock.Advance(60);
    Wait(1.1f);
    EXPECT_TRUE(ended == 2 && building.evolutionTimeLabel->text == "built");
}

TEST_F(RemainingTimeTest, OptionsAreWholeNumbers) {
    using Points = UIOptionSettingSlider;
    EXPECT_EQ(Points::SliderValueToPoint(0.125f, 0, 100), 12);  // halves to even
    EXPECT_EQ(Points::SliderValueToPoint(0.375f, 0, 100), 38);
    EXPECT_EQ(Points::SliderValueToPoint(7, 20, 50), 50);
    EXPECT_EQ(Points::PointToSliderValue(5, 3, 3), 0);

    auto& points = Open<Points>();
    points.SetPointValue(300);
    EXPECT_EQ(points.PointValue(), 100);

    auto& choice = Open<UIOptionSettingToggleGroup>();
    choice.toggles[0].GroupValue = 3;
    choice.toggles[1].GroupValue = 7;
    Frames(2);
    choice.SetValue(7);
    EXPECT_EQ(choice.Value(), 7);
    choice.toggles[0].OnClick();
    EXPECT_EQ(choice.Value(), 3);
    choice.SetValue(4);  // nobody stands for it
    EXPECT_EQ(choice.Value(), 0);
}
