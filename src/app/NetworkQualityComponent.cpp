/*
 * Each frame counts down to the next rating, compares the ping time with three limits and raises
 * onStateChange if the result differs from the last one. Without subscribers nothing is rated.
 */
#include "NetworkQualityComponent.h"

#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Time.h"

COMPONENT(NetworkQualityComponent);

float NetworkQualityComponent::GetPingpongInterval() {
    const auto network = Norwend::Zoz::NetworkManager::GetInstance();
    if (network)
        return network->ServerTime()->PingPongTime();
    Log::Error("NetworkManager is null.");
    return -1;
}

NetworkQuality NetworkQualityComponent::GetQuality() const {
    const float time = GetPingpongInterval() * debugTimeScale;
    // The limits are exclusive and tested from the strictest on. By the defaults 0.7 seconds gives
    // Normal, and exactly 2 gives None.
    return time < timeHigh     ? NetworkQuality::High
           : time < timeNormal ? NetworkQuality::Normal
           : time < timeLow    ? NetworkQuality::Low
                               : NetworkQuality::None;
}

void NetworkQualityComponent::UpdateNetworkQuality() {
    if (onStateChange.IsEmpty())
        return;
    if (nextUpdateTime_ > 0) {
        nextUpdateTime_ -= Time::Delta();
        return;
    }
    nextUpdateTime_ = updateInterval;
    const NetworkQuality quality = GetQuality();
    // Stored before the event goes out. As it starts at None, a first rating of None isn't told.
    if (std::exchange(lastQuality_, quality) != quality)
        onStateChange.Raise(quality);
}

bool NetworkQualityComponent::CheckNetworkReachability() {
    return Device::Now().reachability != Device::Reachability::NotReachable;
}
