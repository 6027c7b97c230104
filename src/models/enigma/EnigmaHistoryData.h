#pragma once
#include <map>
#include <optional>
#include <string>

#include "masterdata/IconData.h"
#include "protocol/enigma_history_account_struct.h"
#include "protocol/enigma_history_struct.h"

namespace Norwend::Models {

// One line of the history as the player reads it.
struct EnigmaHistoryLogData {
    using Object = Network::mission_protocol::enigma_history_object_struct;

    EnigmaHistoryLogData(const Network::mission_protocol::enigma_history_action_struct& action,
                         std::uint64_t timeStamp);
    explicit EnigmaHistoryLogData(const Object& object);
    explicit EnigmaHistoryLogData(const Network::mission_protocol::enigma_history_passive_struct& passive);
    explicit EnigmaHistoryLogData(const Network::mission_protocol::enigma_history_order_struct& order);

    std::string Text;
    std::uint32_t AccountId = 0;
    std::uint32_t IconType = 0;  // enum_enigma_history_icon
    std::int32_t Score = 0;
    std::uint64_t Timestamp = 0;  // milliseconds

    static std::string GetText(const Object& object);     // empty for objects that have nothing to tell
    static bool IsConvertableObject(std::uint32_t icon);  // it has
    static std::string GetAnalyzedText(const Network::mission_protocol::enigma_history_action_struct& action);
};

// Somebody whose part in it can be shown alone.
struct EnigmaHistoryAccountData {
    std::uint32_t Id = 0;
    std::string Name;
    NorwendData::IconData Icon;
};

// What has happened in one Enigma, as far as it has been asked for. Account 0 stands for all.
class EnigmaHistoryData {
public:
    using History = Network::mission_protocol::enigma_history_struct;
    using Account = Network::mission_protocol::enigma_history_account_struct;

    std::map<std::uint32_t, History> HistoryDict;         // by index
    std::map<std::uint32_t, Account> HistoryAccountDict;  // who is named in it

    void UpdateHistory(const History& history) { HistoryDict[history.index] = history; }
    void UpdateAccount(const Account& account) { HistoryAccountDict[account.account_id] = account; }

    // Empty entries when there is none.
    History GetLatestHistory(std::uint32_t accountId) const;
    std::optional<History> GetHistory(std::uint32_t index, std::uint32_t accountId) const;
    // The next one in that direction, from the index itself on; at the end, the last one before it.
    History GetNearestHistory(std::uint32_t index, bool isPrev, std::uint32_t accountId) const;
    std::vector<EnigmaHistoryLogData> GetAllPrevHistoryLogs(std::uint32_t index, std::uint32_t accountId) const;
};

}  // namespace Norwend::Models
