#include "ServerTime.h"

#include "NetworkManager.h"
#include "engine/Time.h"
#include "engine/WallClock.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Zoz {

ServerTime::ServerTime() : lastClientTime_(WallClock::UtcNow()) {}

void ServerTime::Initialize() {
    if (NetworkManager::ExistReceiver())
        NetworkManager::GetInstance()->GetReceiver().A2C_pong.Add(this, &ServerTime::OnRecvPongDown);
}

void ServerTime::Reset() {
    lastServerTime_ = 0;
    lastClientTime_ = WallClock::UtcNow();
    pingTimer_ = pingPongTime_ = 0;
    lastSendPingTime_ = lastRecvPongTime_ = 0;
    waiting_ = false;
    receivedBytes_ = 0;
    silence_ = 0;
}

void ServerTime::OnFrame() {
    if (pingTimer_ <= 0)
        SendPing();
    else
        pingTimer_ -= Time::UnscaledDelta();
}

void ServerTime::SendPing() {
    pingTimer_ = PingSendInterval;
    const auto network = NetworkManager::GetInstance();
    if (!network || !network->IsConnect() || !NetworkManager::ExistSender())
        return;
    const double now = WallClock::SecondsSinceStart();
    if (lastRecvPongTime_ == 0)
        lastRecvPongTime_ = now;  // the time without an answer counts from the first ping
    network->GetSender()->C2A_ping(HasInitialized() ? Now() : 0);
    lastSendPingTime_ = now;
    waiting_ = true;
}

void ServerTime::RequestSendPing(const Callback<>& onPong) {
    onPongDown_ += onPong;
    SendPing();
}

void ServerTime::OnRecvPongDown(std::uint64_t, std::uint64_t servertime) {
    lastServerTime_ = servertime;
    lastClientTime_ = WallClock::UtcNow();
    lastRecvPongTime_ = WallClock::SecondsSinceStart();
    waiting_ = false;
    pingPongTime_ = static_cast<float>(lastRecvPongTime_ - lastSendPingTime_);
    CallOnce(onPongDown_);
}

std::uint64_t ServerTime::Now() const {
    constexpr std::int64_t ticksPerMillisecond = DateTime::kTicksPerSecond / 1000;
    return lastServerTime_ + (WallClock::UtcNow().ticks - lastClientTime_.ticks) / ticksPerMillisecond;
}

float ServerTime::NoResponseTime() const {
    return waiting_ ? static_cast<float>(WallClock::SecondsSinceStart() - lastRecvPongTime_) : 0;
}

// Whoever has never answered a ping isn't expected to, and nobody listens while the game stands still.
bool ServerTime::IsServerSilent(std::uint64_t receivedBytes) {
    constexpr float kLimit = 35, kLongestFrame = 1;
    if (std::exchange(receivedBytes_, receivedBytes) != receivedBytes || !HasInitialized())
        silence_ = 0;
    else
        silence_ += std::min(Time::UnscaledDelta(), kLongestFrame);
    return silence_ > kLimit;
}

}  // namespace Norwend::Zoz
