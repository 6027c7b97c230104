#include "engine/Camera.h"
#include "field/weather/LightController.h"
#include "field/weather/SkydomeController.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/WeatherData.h"
#include "models/GameDateTimeManager.h"
#include "protocol/gametime_struct.h"
#include "tests/GameTest.h"
#include "tests/masterdata/MasterDataTest.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

using Norwend::Zoz::GameDateTimeManager;

namespace {

class DayTest : public GameTest {
protected:
    DayTest() { GameDateTimeManager::SetInstance(Shared<GameDateTimeManager>::Make()); }
    GameDateTimeManager& Clock() { return *GameDateTimeManager::GetInstance(); }
};

}  // namespace

TEST_F(DayTest, TheCalendarIsCountedInMinutesOfTheServer) {
    const auto now = [this](std::uint64_t server, std::uint64_t begin, std::uint64_t rate) {
        Clock().SyncServerDateTime({.servertime = begin, .minuterate = rate}, server);
        return std::array{Clock().NowYear(), Clock().NowMonth(), Clock().NowDay(), Clock().NowHour(),
                          Clock().NowMinute()};
    };
    EXPECT_EQ(now(3'600'000, 0, 2500), (std::array{1, 1, 2, 0, 0}));
    EXPECT_EQ(now(3'597'500, 0, 2500), (std::array{1, 1, 1, 23, 59}));
    EXPECT_EQ(now(518'400 * 5 + 43'200 * 7, 0, 1), (std::array{6, 8, 1, 0, 0}));
    EXPECT_EQ(now(100, 500, 2500), (std::array{1, 1, 1, 0, 0}));  // it begins later
    EXPECT_EQ(now(518'400ull * 9'000 + 61, 0, 1), (std::array{9001, 1, 1, 1, 1}));
    EXPECT_EQ(now(100, 0, 0), (std::array{1, 1, 1, 0, 0}));
    Clock().SyncServerDateTime({.minuterate = 100}, 0);
    Clock().Set(6, 30);
    Clock().SubtractHour(7);
    EXPECT_EQ(Clock().NowHour(), 0);
}

TEST_F(DayTest, TheSunRisesAndJumpsAtTheChange) {
    auto& sun = scene.Root().AddChild("Sun");
    sun.Add<Light>();
    sun.Add<Norwend::Zoz::LightController>().EnableLightControl = true;
    const auto height = [&] { return Angle(sun.Rotation(), Quaternion::Euler(0, 80, 0)); };
    const auto power = [] { return GetRenderSettings().globals.Number("_LightPower"); };
    Clock().SyncServerDateTime({.minuterate = 1000}, 0);
    Clock().Set(5, 30);
    scene.Frame(0);  // a frame that takes no time
    Wait(4);
    EXPECT_NEAR(height(), 38, 3);
    EXPECT_GT(power(), 0.9f);
    Clock().Set(19, 1);
    Wait(4);
    EXPECT_NEAR(height(), 25, 3);
    EXPECT_LT(power(), 0.1f);
}

TEST_F(DayTest, AStoryMaySetTheClockToTheSameMinuteOfAnotherHour) {
    using Norwend::Zoz::WeatherManager;
    const MasterData data(R"({"MapTable": [{"id": 1, "weatherId": 1}], "WeatherTable": {"1": [
        {"code": 1, "hour": 0, "sightInvisibleDistance": 10}, {"code": 1, "hour": 12, "sightInvisibleDistance": 90}]}})");
    WeatherManager::SetInstance(Shared<WeatherManager>::Make());
    auto& weather = *WeatherManager::GetInstance();
    weather.ReloadWeatherData(1, 0, 0);
    Clock().Set(0, 0);
    weather.OnUpdate();
    EXPECT_FLOAT_EQ(weather.nowWeatherData->sightInvisibleDistance, 10);
    Clock().Set(12, 0);
    weather.OnUpdate();
    EXPECT_FLOAT_EQ(weather.nowWeatherData->sightInvisibleDistance, 90);
}

TEST_F(DayTest, RainAndSkyDontWaitForTheNextMinute) {
    using Norwend::Zoz::WeatherManager;
    const MasterData data(R"({"MapTable": [{"id": 1, "weatherId": 1}], "WeatherTable": {"1": [
        {"code": 1, "hour": 0, "rainOverallEffectId": 10002001, "skydomeBaseColorRed": 255, "skydomeBaseIntensity": 1}]}})");
    WeatherManager::SetInstance(Shared<WeatherManager>::Make());
    auto& weather = *WeatherManager::GetInstance();
    scene.Root().AddChild("Eye").Add<Camera>();
    auto& effects = scene.Root().AddChild("Effects").Add<EffectRootController>();
    const auto rain = [&] {
        int drops = 0;
        for (int i = 0; i < 60; ++i, Frames())
            weather.OnUpdate();
        for (const auto* effect : effects.GetObject().FindAllBelow<EffectController>())
            drops += effect->IsPlaying();
        return drops;
    };
    weather.ReloadWeatherData(1, 0, 0);
    EXPECT_EQ(rain(), 1);
    effects.EndEffectsOfWorld();  // as the result of a battle does
    EXPECT_EQ(rain(), 0);
    auto& dome = scene.Root().AddChild("Dome");
    dome.SetActive(false);
    dome.Add<MeshRenderer>().sharedMaterials = {Shared<Material>::Make()};
    dome.Add<Norwend::Zoz::SkydomeController>();
    dome.SetActive(true);
    EXPECT_EQ(rain(), 1);
    EXPECT_TRUE(dome.Get<MeshRenderer>().GetMaterial()->Has("_base_color"));
}

TEST_F(DayTest, TheSunHearsOfAWeatherThatComesAfterIt) {
    using Norwend::Zoz::WeatherManager;
    auto& sun = scene.Root().AddChild("Sun");
    sun.Add<Light>();
    sun.Add<Norwend::Zoz::LightController>();
    Frames(3);
    WeatherManager::SetInstance(Shared<WeatherManager>::Make());
    Frames(2);
    WeatherManager::GetInstance()->OnUpdateLight.Raise(0.25f, {0, 0, 1, 1});
    EXPECT_EQ(sun.Get<Light>().intensity, 0.25f);
}
