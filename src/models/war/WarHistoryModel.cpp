/*
 * Answers questions about battle logs from a store keyed by filter and round, and asks the server
 * only when the stored entry has run out. Request selects a log and wants the window, while
 * RequestQuietly wants only the event. Both stored entries and new answers end in Tell, which
 * opens the window if it is still wanted and raises the event.
 */
#include "WarHistoryModel.h"

#include "core/GameTime.h"
#include "models/war/WarModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

bool WarHistoryModelInfo::NeedRequestData() const {
    return goodUntil_ < GameTime::DateTimeNowUtc();
}
void WarHistoryModelInfo::SetReceived() {
    goodUntil_ = GameTime::DateTimeNowUtc().AddSeconds(RequestWaitSeconds);
}

WarHistoryModel::WarHistoryModel() {
    On(&DispatcherClient::A2C_response_war_battle_log, &WarHistoryModel::OnRecvResponseWarBattleLog);
}

void WarHistoryModel::Reset() {
    historyDic_.clear();
    quietly_.clear();
    isWindowAsked_ = false;
}

// The wait is fixed when the entry is made, as try_emplace leaves an existing one alone: an entry
// made while its round is running keeps its 60 seconds after the round has ended.
WarHistoryModelInfo& WarHistoryModel::GetHistory(const war_battle_log& log) {
    const bool isRunning = log.round == WarModel::Get().Round;
    return historyDic_
        .try_emplace(log, log, isRunning ? cTodayHistoryRequestWaitSeconds : cYesterHistoryRequestWaitSeconds)
        .first->second;
}

void WarHistoryModel::Request(war_battle_log log) {
    selectedLog_ = log;
    isWindowAsked_ = true;
    // A mark left by an earlier quiet request would keep the answer from becoming the selected
    // log.
    quietly_.erase(log);
    RequestOrTell(log);
}
void WarHistoryModel::RequestQuietly(war_battle_log log) {
    quietly_.insert(log);
    RequestOrTell(log);
}
void WarHistoryModel::RequestOrTell(const war_battle_log& log) {
    const auto& history = GetHistory(log);
    if (history.NeedRequestData())
        Ask([=](SenderClient& sender) { sender.C2A_request_war_battle_log(log.filter, log.round); });
    else
        Tell(history);
}

void WarHistoryModel::OnRecvResponseWarBattleLog(
    std::uint32_t filter, std::uint32_t /*warCode*/, std::uint32_t round, std::uint32_t roundResult,
    const Group& attackers, const Group& defenders,
    const std::vector<Network::mission_protocol::war_battle_log_struct>& logs) {
    Answered();
    WarHistoryModelInfo& history = GetHistory({filter, round});
    history.Result = roundResult;
    history.AttackerGroupInfo = attackers;
    history.DefenderGroupInfo = defenders;
    history.Logs = logs;
    history.SetReceived();
    // Has to be tested before Tell, which removes the quiet mark and opens the window only for the
    // selected log.
    if (isWindowAsked_ && !quietly_.contains(history.Log))
        selectedLog_ = history.Log;  // the server may know better which round is meant
    Tell(history);
}

void WarHistoryModel::Tell(const WarHistoryModelInfo& history) {
    quietly_.erase(history.Log);
    // The flag is cleared only if the log matches, so an answer about another log leaves the
    // window still to come.
    if (history.Log == selectedLog_ && std::exchange(isWindowAsked_, false))
        WindowManager::PerformedToCreateAndWindow<WindowBase>([](WindowBase& window) { WindowBase::OpenWnd(&window); },
                                                              WindowIndex::WarHistoryWindow);
    OnCompleteRcvHistory.Raise(history);
}

}  // namespace Norwend::Models
