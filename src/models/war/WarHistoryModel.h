#pragma once
#include <map>
#include <set>

#include "engine/DateTime.h"
#include "models/Model.h"
#include "protocol/war_battle_log_struct.h"
#include "protocol/war_group_information_struct.h"

namespace Norwend::Models {

struct war_battle_log {
    std::uint32_t filter = 0;  // enum_war_battle_log_filter
    std::uint32_t round = 1;
    auto operator<=>(const war_battle_log&) const = default;
};

// The battles of one war round, of one side.
class WarHistoryModelInfo {
public:
    WarHistoryModelInfo(const war_battle_log& log, float requestWaitSeconds)
        : Log(log), RequestWaitSeconds(requestWaitSeconds) {}

    const war_battle_log Log;
    const float RequestWaitSeconds;  // how long the answer is good
    std::vector<Network::mission_protocol::war_battle_log_struct> Logs;
    std::uint32_t Result = 0;  // enum_war_round_result_type
    Network::mission_protocol::war_group_information_struct AttackerGroupInfo, DefenderGroupInfo;

    bool NeedRequestData() const;
    void SetReceived();

private:
    DateTime goodUntil_;  // UTC
};

// The battle logs of the war, kept for a while so that changing between them doesn't ask the server each time.
class WarHistoryModel : public Model<WarHistoryModel> {
public:
    static constexpr float cTodayHistoryRequestWaitSeconds = 60;    // of the running round
    static constexpr float cYesterHistoryRequestWaitSeconds = 300;  // of earlier ones

    using war_battle_log = Models::war_battle_log;

    WarHistoryModel();

    Event<const WarHistoryModelInfo&> OnCompleteRcvHistory;

    void Request(std::uint32_t filter, std::uint32_t round) { Request({filter, round}); }
    void RequestSelected() { Request(selectedLog_); }
    void Request(war_battle_log log);  // selects it and opens the window, with or without a question to the server
    void RequestQuietly(war_battle_log log);  // only tells OnCompleteRcvHistory
    const war_battle_log& SelectedLog() const { return selectedLog_; }
    const WarHistoryModelInfo& GetHistory() { return GetHistory(selectedLog_); }

    void Reset() override;
    bool IsResetOnDelete() const override { return false; }

private:
    using Group = Network::mission_protocol::war_group_information_struct;
    void OnRecvResponseWarBattleLog(std::uint32_t filter, std::uint32_t warCode, std::uint32_t round,
                                    std::uint32_t roundResult, const Group& attackers, const Group& defenders,
                                    const std::vector<Network::mission_protocol::war_battle_log_struct>& logs);
    WarHistoryModelInfo& GetHistory(const war_battle_log& log);
    void RequestOrTell(const war_battle_log& log);
    void Tell(const WarHistoryModelInfo& history);

    std::map<war_battle_log, WarHistoryModelInfo> historyDic_;
    war_battle_log selectedLog_;
    bool isWindowAsked_ = false;        // it opens with the selected history
    std::set<war_battle_log> quietly_;  // asked for without a window
};

}  // namespace Norwend::Models
