#include "DebugOverlays.h"

#include "app/FPSCounter.h"
#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/NotBuilt.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"

COMPONENT(FPSDisplay);

void AllocationStats::SetActive(bool active) {
    if (active)
        NOT_BUILT("AllocationStats::SetActive");
}
void DebugConsole::SetActive(bool active) {
    if (active)
        NOT_BUILT("DebugConsole::SetActive");
}

void FPSDisplay::OnFrame() {
    constexpr double kInterval = 0.5;
    const auto counter = FPSCounter::GetInstance();
    if (!counter || Time::UnscaledNow() < nextUpdateTime_)
        return;
    nextUpdateTime_ = Time::UnscaledNow() + kInterval;
    fpsLabel->text = FormatText("FPS:{0:0.00}", counter->CurrentFps);
    fpsStatsLabel->text =
        FormatText("Max:{0:0.00} Min:{1:0.00} Avg:{2:0.00}", counter->MaxFps, counter->MinFps, counter->AverageFps());
    UpdatePingTime();
}

void FPSDisplay::UpdatePingTime() {
    const auto network = Norwend::Zoz::NetworkManager::GetInstance();
    if (!network)
        return;
    pingLabel->text = FormatText("Ping(ms):{0}", static_cast<int>(network->ServerTime()->PingPongTime()));
    pingLabel->color = network->IsConnect() ? Color{0, 1, 0, 1} : Color{1, 0, 0, 1};
}
