/*
 * Shows and hides scenery by scaling it to one or to nothing, depending on the game's hour or on
 * the light level of the weather. The controller checks when it is shown and then at intervals,
 * and touches its targets only if the answer has changed. A target that starts later makes a
 * controller above it apply the state once more, whether or not it has changed.
 */
#include "DisplayTimeController.h"

#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Time.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/WeatherData.h"
#include "models/GameDateTimeManager.h"

COMPONENT(Norwend::Zoz::DisplayTimeController);
COMPONENT(Norwend::Zoz::DisplayTimeTargetController);

namespace Norwend::Zoz {

bool DisplayTimeController::IsDisplayed() const {
    if (!useWeatherLightLevel)
        return IsDisplaiedByTime();
    const auto weather = WeatherManager::GetInstance();
    const auto& levels = displayedWeatherLightLevel.Get();
    return levels.empty() || !weather || !weather->nowWeatherData ||
           Contains(levels, weather->nowWeatherData->weatherLightingLevel);
}
bool DisplayTimeController::IsDisplaiedByTime() const {
    const auto clock = GameDateTimeManager::GetInstance();
    if (startHour == endHour || !clock)
        return true;
    const int hour = clock->NowHour();
    // A span over midnight needs only one of the tests: with 18 and 6, hour 23 passes the first
    // and hour 3 the second, while 6 itself is out.
    return startHour < endHour ? hour >= startHour && hour < endHour : hour >= startHour || hour < endHour;
}

void DisplayTimeController::OnFrame() {
    timeElapsed_ += Time::Delta();
    if (timeElapsed_ < updateDurationSecond)
        return;
    timeElapsed_ = 0;
    SetDisplayed(IsDisplayed());
}

void DisplayTimeController::SetDisplayed(bool isDisplayed) {
    if (displayed_ != isDisplayed)
        Show(isDisplayed);
}
void DisplayTimeController::Reflesh() {
    Show(IsDisplayed());
}
void DisplayTimeController::Show(bool isDisplayed) {
    displayed_ = isDisplayed;
    for (auto* target : GetObject().FindAllBelow<DisplayTimeTargetController>(true))
        if (&target->GetObject() != &GetObject())
            target->GetObject().SetLocalScale(isDisplayed ? Vector3::One() : Vector3());
}

void DisplayTimeTargetController::OnFirstFrame() {
    if (auto* controller = GetObject().FindAbove<DisplayTimeController>())
        controller->Reflesh();
}

}  // namespace Norwend::Zoz
