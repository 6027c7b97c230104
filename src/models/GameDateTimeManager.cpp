/*
 * Keeps the clock of the game's world as milliseconds since its calendar began. The server's
 * answers set both the time and the length of a game minute; between them OnFrame adds the frame
 * time. The dates are computed from these two values at each call. OnFrame stands still until a
 * first sync, so that one must be started from elsewhere.
 */
#include "GameDateTimeManager.h"

#include "app/GameMainObject.h"
#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "engine/Time.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/gametime_struct.h"

namespace Norwend::Zoz {

using Network::mission_protocol::gametime_struct;

void GameDateTimeManager::InitializeManager() {
    if (NetworkManager::ExistReceiver())
        NetworkManager::GetInstance()->GetReceiver().A2C_response_gametime.Add(this,
                                                                               &GameDateTimeManager::OnRecvGametime);
}
void GameDateTimeManager::FinalizeManager() {
    // The handler was added with this object, so it is removed before the instance is.
    if (NetworkManager::ExistReceiver())
        NetworkManager::GetInstance()->GetReceiver().A2C_response_gametime.Remove(this,
                                                                                  &GameDateTimeManager::OnRecvGametime);
    RemoveInstance();
}

void GameDateTimeManager::OnFrame() {
    constexpr float SyncTimeInterval = 10;
    if (Pause)
        syncTimer_ = 0;  // a story has its own time: the player comes back to the one that it is
    if (Pause || !HasInitialized)
        return;
    gameTime_ += static_cast<std::uint64_t>(Time::Delta() * 1000);
    // The timer starts at 0, so the first running frame, also after a pause, asks at once.
    if (syncTimer_ <= 0) {
        SendRequestGametime();
        syncTimer_ = SyncTimeInterval;
    } else {
        syncTimer_ -= Time::Delta();
    }
}

void GameDateTimeManager::SendRequestGametime() {
    if (!GameMainObject::IsOfflineMode())
        NetworkManager::SenderCL([](auto& sender) { sender.C2A_request_gametime(0); });
}

void GameDateTimeManager::OnRecvGametime(const gametime_struct& gamecalender) {
    // The first answer is taken even during a pause, as there is no calendar yet.
    if (!Pause || !HasInitialized)  // else a story keeps its own time
        SyncServerDateTime(gamecalender, NetworkManager::GetInstance()->ServerTime()->Now());
}

// A calendar that begins later than now, by what the client knows, has just begun.
void GameDateTimeManager::SyncServerDateTime(const gametime_struct& gametime, std::uint64_t serverTime) {
    HasInitialized = true;
    // A calendar begun at 1,000 and a server time of 61,000 give 60,000.
    gameTime_ = serverTime - std::min(serverTime, gametime.servertime);
    oneMinute_ = gametime.minuterate;
}

void GameDateTimeManager::Set(std::uint32_t hour, std::uint32_t minute) {
    // With 2,500 ms to a game minute, 1:30 is 90 * 2,500 = 225,000.
    gameTime_ = (hour * kHour + minute) * oneMinute_;
}

int GameDateTimeManager::Count(std::uint64_t minutes, int inWhole) const {
    // At 2,500 ms a minute, an hour is 150,000 ms. A gameTime_ of 3,750,000 holds 25 of them, so
    // NowHour gives 25 % 24 = 1. A minute rate of 0 gives a length of 0, which must not be divided
    // by.
    const std::uint64_t length = minutes * oneMinute_;
    return length ? static_cast<int>(gameTime_ / length % static_cast<std::uint64_t>(inWhole)) : 0;
}

}  // namespace Norwend::Zoz
