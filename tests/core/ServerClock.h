/*
 * Gives a test a known server time by fixing the device's clock and handing the network manager a
 * pong with the same time, making a manager if there is none. The manager goes when the clock
 * does.
 */
#pragma once
#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "engine/WallClock.h"

// A server's clock that stands still until a test moves it: const ServerClock clock(1'700'000'000'000);
class ServerClock {
public:
    explicit ServerClock(std::uint64_t milliseconds)
        : device_(DateTime::FromUnixMilliseconds(static_cast<std::int64_t>(milliseconds))) {
        using Norwend::Zoz::NetworkManager;
        if (!NetworkManager::GetInstance()) {
            NetworkManager::SetInstance(Shared<NetworkManager>::Make());
            NetworkManager::GetInstance()->InitializeManager();
        }
        // The device's clock is already fixed here, so the pong arrives at a known moment.
        NetworkManager::GetInstance()->ServerTime()->OnRecvPongDown(0, milliseconds);
    }
    ~ServerClock() { Norwend::Zoz::NetworkManager::SetInstance(nullptr); }
    ServerClock(const ServerClock&) = delete;
    void Advance(double seconds) { device_.Advance(seconds); }

private:
    WallClock::Fixed device_;
};
