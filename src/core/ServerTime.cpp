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
    silence_ = unanswered_ = 0;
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
    unanswered_ = 0;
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

// Whoever has never answered a ping isn't expected to, and nobody listens while the game stands still. An answer may
// have to wait behind much else.
bool ServerTime::IsServerSilent(std::uint64_t receivedBytes) {
    constexpr float kLimit = 35, kLimitOfAnswers = 90, kLongestFrame = 1;
    const float passed = HasInitialized() ? std::min(Time::UnscaledDelta(), kLongestFrame) : 0;
    silence_ = std::exchange(receivedBytes_, receivedBytes) == receivedBytes ? silence_ + passed : 0;
    unanswered_ += passed;
    return silence_ > kLimit || unanswered_ > kLimitOfAnswers;
}

}  // namespace Norwend::Zoz
