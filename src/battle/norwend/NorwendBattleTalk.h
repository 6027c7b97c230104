#pragma once
#include "engine/Maths.h"
#include "engine/Routine.h"
#include "models/ServerListener.h"

class NorwendBattleManager;

// What is said in the battle between Norwends, by players and by the system, and what its script orders.
class NorwendBattleTalk : public Norwend::Models::ServerListener {
public:
    explicit NorwendBattleTalk(NorwendBattleManager& battle);
    bool SendChat(const std::string& message);  // false when nothing is left of it
    void SendStamp(std::uint64_t stampCode);
    void SendMarker(std::uint64_t stampCode, Vector3 position);
    void SendRepopPoint(std::uint32_t eventLocationId);  // where the player wants to return

private:
    void OnRecvSystemMessage(std::uint32_t teamId, std::uint32_t iconId, const std::string& textKey,
                             const std::vector<std::string>& args);
    void OnRecvStamp(std::uint32_t mode, std::uint32_t accountId, std::uint64_t stampCode);
    void OnRecvChat(std::uint32_t mode, std::uint32_t accountId, const std::string& message);
    void OnRecvMarker(std::uint32_t accountId, std::uint64_t stampCode,
                      const Norwend::Network::mission_protocol::vector3_struct& position);
    void OnRecvOrder(const std::string& order);
    void OnPlayDrama(const Norwend::Network::mission_protocol::drama_struct& drama);
    Routine DriveOnAfter(std::uint32_t drama);
    class Script;

    NorwendBattleManager& battle_;
    std::uint32_t lastDrama_ = 0;
};
