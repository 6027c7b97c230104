#pragma once
#include "core/NorwendBehaviour.h"

namespace Norwend::Zoz {

// Shows the scenery below it at certain hours only, or under certain lights: lamps at night.
class DisplayTimeController : public NorwendBehaviour {
public:
    Setting<int> startHour{"startHour", 18}, endHour{"endHour", 6};                      // the same: always
    Setting<bool> useWeatherLightLevel{"useWeatherLightLevel"};                          // in place of the hours
    Setting<std::vector<int>> displayedWeatherLightLevel{"displayedWeatherLightLevel"};  // none: under all
    Setting<float> updateDurationSecond{"updateDurationSecond", 10};

    void SetDisplayed(bool isDisplayed);
    void Reflesh();  // for what has come since

private:
    void OnShown() override { SetDisplayed(IsDisplayed()); }
    void OnFrame() override;
    bool IsDisplayed() const;
    bool IsDisplaiedByTime() const;
    void Show(bool isDisplayed);
    bool displayed_ = true;
    float timeElapsed_ = 0;
};

// What such a controller shows and hides.
class DisplayTimeTargetController : public NorwendBehaviour {
private:
    void OnFirstFrame() override;
};

}  // namespace Norwend::Zoz
