/*
 * Moves the sun or moon over the sky by the game's clock and colours it by the weather. Once
 * shown, a routine waits for the weather manager, follows its light event and asks for an update.
 * From then on the event writes intensity and colour, while the frame step sets the rotation and
 * the power that shaders read as _LightPower.
 */
#include "LightController.h"

#include <algorithm>
#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "field/weather/WeatherManager.h"
#include "models/GameDateTimeManager.h"

COMPONENT(Norwend::Zoz::LightController);

namespace Norwend::Zoz {

void LightController::OnShown() {
    Start(FollowWeather());
}
Routine LightController::FollowWeather() {
    co_await WeatherManager::Arrival();
    const auto weather = WeatherManager::GetInstance();
    Follow(weather->OnUpdateLight, &LightController::OnUpdateLight);
    weather->ForceUpdate();
}
void LightController::OnUpdateLight(float intensity, Color color) {
    auto& light = GetObject().Get<Light>();
    light.intensity = intensity;
    light.color = color;
}

// ---- Its way over the sky

// From one horizon to the other, once by day and once by night.
static float DegreeAt(float minute) {
    constexpr float kIn = 240, kOut = 1140, kDay = 900, kNight = 540, kWholeDay = 1440;  // minutes
    const bool isDay = minute >= kIn && minute <= kOut;
    const float way = isDay ? (minute - kIn) / kDay : ((minute < kOut ? minute + kWholeDay : minute) - kOut) / kNight;
    // Minute 690 is (690 - 240) / 900 = 0.5 of the day, so 90 degrees. Minute 60 counts as 1500:
    // (1500 - 1140) / 540 = 0.67 of the night, about 112 degrees.
    return way * 130 + 25;
}
// It fades near the horizon.
static float GetBlendRate(float degree) {
    // Rises from 0 at 28 degrees to 1 at 33 and falls again from 147 to 152; 30 degrees give 0.4.
    if (degree < 33)
        return std::max(degree - 28, 0.0f) / 5;
    return degree > 147 ? 1 - std::min(degree - 147, 5.0f) / 5 : 1;
}

// Steps of three degrees, in between as fast as it took for the last one.
void LightController::Turn(float minute) {
    constexpr float kStep = 3, kJump = 10;
    targetTime_ += Time::Delta();
    const float target = DegreeAt(minute);
    // The time since the last step is the divisor below, so it must be above 0.
    if (targetTime_ > 0 && std::floor(degreeTarget_ / kStep) != std::floor(target / kStep)) {
        rotateSpeed_ = (target - degreeTarget_) / targetTime_;
        targetTime_ = 0;
        degreeTarget_ = target;
    }
    // A wide gap is jumped, not swept: the first frame starts from 0, and nightfall goes from 155
    // back to 25.
    if (std::abs(degreeTarget_ - degree_) > kJump) {
        rotateSpeed_ = targetTime_ = 0;
        degree_ = degreeTarget_;
    } else {
        degree_ += rotateSpeed_ * Time::Delta();
    }
    GetObject().SetRotation(Quaternion::Euler(degree_, 80, 0));
    constexpr float kNearer = 0.02f;
    // The lower of both rates counts, and each frame closes 2 % of the gap, so a jump doesn't make
    // the light flash.
    power_ += (std::min(GetBlendRate(degreeTarget_), GetBlendRate(degree_)) - power_) * kNearer;
}

void LightController::OnFrame() {
    if (EnableLightControl) {
        const auto clock = GameDateTimeManager::GetInstance();
        Turn(clock ? static_cast<float>(clock->NowHour() * GameDateTimeManager::MINUTES_IN_HOUR + clock->NowMinute())
                   : 0.0f);
    } else {
        power_ = 1;
    }
    GetRenderSettings().globals.Set("_LightPower", power_);
}

}  // namespace Norwend::Zoz
