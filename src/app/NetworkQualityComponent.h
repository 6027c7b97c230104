#pragma once
#include "engine/Component.h"
#include "engine/Event.h"

enum class NetworkQuality { None, Low, Normal, High };

// Rates the connection by the time that a ping takes, and tells when it changes.
class NetworkQualityComponent : public Component {
public:
    Setting<float> timeHigh{"timeHigh", 0.5f}, timeNormal{"timeNormal", 1}, timeLow{"timeLow", 2};  // seconds
    Setting<float> updateInterval{"updateInterval", 3}, debugTimeScale{"debugTimeScale", 1};
    Event<NetworkQuality> onStateChange;

    static float GetPingpongInterval();  // -1 without a network
    NetworkQuality GetQuality() const;
    void UpdateNetworkQuality();
    static bool CheckNetworkReachability();  // of any network, before what must not be asked offline

private:
    void OnFrame() override { UpdateNetworkQuality(); }

    float nextUpdateTime_ = 0;
    NetworkQuality lastQuality_ = NetworkQuality::None;
};
