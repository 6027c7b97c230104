/*
 * Shows how the server answers as a row of bars. Initialize hooks Sample and AntennaCheck to a
 * timer that OnFrame drives; Sample notes the silence, AntennaCheck turns it into bars and starts
 * afresh from 0.
 */
#include "UIColosseumAntenna.h"

#include <algorithm>

#include "battle/colosseum/ColosseumManager.h"
#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "engine/ComponentType.h"

COMPONENT(UIColosseumAntenna);

using namespace Norwend::Zoz;

static constexpr float kLong = 10, kVeryLong = 20;  // seconds

void UIColosseumAntenna::Initialize() {
    constexpr int kCheck = 3;
    constexpr float kSample = 0.5f;
    const bool isLive = ColosseumManager::GetInstance()->Role() != ColosseumManager::Viewer::Replay;
    // Handlers from an earlier Initialize would otherwise run twice.
    timer_.AddIntervalExcute.Clear();
    timer_.Excute.Clear();
    SetBarActive(isLive ? bars.size() : 0);
    if (!isLive)
        return;
    timer_.SetInterval(kCheck, kSample, true);
    timer_.AddIntervalExcute.Add(this, &UIColosseumAntenna::Sample);
    timer_.Excute.Add(this, &UIColosseumAntenna::AntennaCheck);
}

void UIColosseumAntenna::Sample() {
    const auto network = NetworkManager::GetInstance();
    const auto time = network ? network->ServerTime() : nullptr;
    // A silence over 10 s is held until the next check.
    if (time && noResponseTime_ <= kLong)
        noResponseTime_ = time->NoResponseTime();
}
void UIColosseumAntenna::AntennaCheck() {
    const float silence = std::exchange(noResponseTime_, 0.0f);
    // With four bars, 12 s leave 3 and 25 s leave 2.
    const std::size_t lost = silence > kVeryLong ? 2 : silence > kLong ? 1 : 0;
    SetBarActive(bars.size() - std::min(lost, bars.size()));
}
void UIColosseumAntenna::SetBarActive(std::size_t count) {
    for (std::size_t i = 0; i < bars.size(); ++i)
        bars[i].SetActive(i < count);
}
