#pragma once
#include "models/ServerListener.h"
#include "protocol/Forward.h"

class BattleManager;

// What a battle brings beside the fighting: waves and bosses, dramas in the middle of it, steps of a tutorial, and what
// others say.
class BattleCourse : public Norwend::Models::ServerListener {
public:
    explicit BattleCourse(BattleManager& battle);
    void Clear();

    void UpdateWave(std::uint32_t now, std::uint32_t max);
    void UpdateBattleWaveInfomation(const std::string& text);
    // The gauge over the screen shows the leader, or else a boss, or the last part of a giant.
    void CreateBossHpBar();
    void StartBoss(bool isBossChallenge, bool isDaily);
    static void SendSetSequenceIndex(std::uint32_t index);
    void SendGetSequenceIndex(std::uint32_t index);

private:
    void OnRecvBattleUpdateInformation(const std::string& text) { UpdateBattleWaveInfomation(text); }
    void OnRecvBattleUpdateWaveInformation(std::uint32_t now, std::uint32_t max) { UpdateWave(now, max); }
    void OnRecvBattlePlayerReturn(const Norwend::Network::mission_protocol::battle_player_return_struct& state);
    Routine ShowInformation(std::string text);
    Routine ShowWave(std::uint32_t now, std::uint32_t max);
    Routine OnStartBossRoutine();

    void OnRecvPlayDrama(const Norwend::Network::mission_protocol::drama_struct& drama);
    void OnRecvEndDrama();
    void SendEndDrama(std::uint32_t index);
    Routine TellWhenBrokenOff(std::uint32_t drama, std::uint32_t index);
    void OnRecvUpdateSequenceIndex(std::uint32_t index);
    void OnRecvBattleBoostItemUse(std::uint32_t result, std::uint64_t itemCode, std::uint32_t effectType,
                                  std::uint32_t value);
    Routine ShowBoostItem(std::uint32_t result, std::uint32_t value);
    void OnRecvChat(const std::vector<Norwend::Network::mission_protocol::chatmessagedata_struct>& messages);
    void OnRecvWisperError(std::uint32_t result, std::uint32_t accountId);

    BattleManager& battle_;
    bool isStartingBoss_ = false;
    std::optional<std::uint32_t> playingDrama_;  // its code, until the server knows how it ended
    std::uint32_t played_ = 0;                   // the number of the last one
};
