#pragma once
#include <cstdint>
#include <string>
#include <vector>

enum class NorwendBattleSystemNotifyType : std::uint32_t {
    FrontMessage,
    DefenseBattleWaveInfo,
    PvPTeamBuffInfo,
    CompleteConquest,
    DefenseBattleCompleteConquest,
    ClearTopTeamInfo = 99
};

// One message of the system to the players of a battle between Norwends.
class NorwendBattleSystemNotifyInfo {
public:
    // The arguments look like "[wave_now]:2". Nothing is said when one doesn't.
    NorwendBattleSystemNotifyInfo(NorwendBattleSystemNotifyType type, const std::string& textKey,
                                  const std::vector<std::string>& args);
    explicit NorwendBattleSystemNotifyInfo(const std::string& text) : msg(text) {}

    NorwendBattleSystemNotifyType NotifyType = NorwendBattleSystemNotifyType::FrontMessage;
    std::uint32_t TeamId = 0, WaveNow = 0, WaveTotal = 0;
    std::string msg;  // empty for none
    std::vector<std::string> objs;

private:
    bool ReadArguments();
    std::string MakeText(const std::string& textKey) const;
};
