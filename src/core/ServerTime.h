#pragma once
#include "engine/Callback.h"
#include "engine/DateTime.h"

namespace Norwend::Zoz {

// The client's estimate of the game server's clock: the time of the last pong, and the device's clock from there on.
// Times are milliseconds since 1970 in UTC. Game code asks Norwend::GameTime.
class ServerTime : public Tracked {
public:
    static constexpr float PingSendInterval = 10;

    ServerTime();
    void Initialize();  // listens to the pongs that the network manager receives
    void Reset();       // at a new connection
    void OnFrame();

    void SendPing();
    void RequestSendPing(const Callback<>& onPong);  // which runs once, when the next pong arrives
    void OnRecvPongDown(std::uint64_t value, std::uint64_t servertime);

    std::uint64_t Now() const;  // since the last reset, while the server's time isn't known
    bool HasInitialized() const { return lastServerTime_ != 0; }
    float PingPongTime() const { return pingPongTime_; }
    float NoResponseTime() const;  // since the last pong, while a ping waits for the next
    // Asked each frame, with what has come in all: nothing, or no answer, for so long that the server or the way to it
    // is gone, though the connection may stay open, as when a phone has left its network.
    bool IsServerSilent(std::uint64_t receivedBytes);

private:
    std::uint64_t lastServerTime_ = 0;
    DateTime lastClientTime_;
    float pingTimer_ = 0, pingPongTime_ = 0;
    double lastSendPingTime_ = 0, lastRecvPongTime_ = 0;
    bool waiting_ = false;  // for a pong
    std::uint64_t receivedBytes_ = 0;
    float silence_ = 0, unanswered_ = 0;  // seconds since more of them came, and since the last pong
    Callback<> onPongDown_;
};

}  // namespace Norwend::Zoz
