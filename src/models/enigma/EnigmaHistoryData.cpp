/*
 * Turns the parts of a history entry into lines of text and searches the entries of one Enigma by
 * index and account. The searches rely on HistoryDict being sorted by index: FirstOf walks it in
 * either direction, and IsOf decides which entries belong to the wanted account. Their results are
 * copies, so they stay valid when later pages change the dictionary.
 */
#include "EnigmaHistoryData.h"

#include "engine/TextFormat.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/lookups/Skills.h"
#include "models/UITextAnalysis.h"
#include "protocol/enum_enigma_history_icon.h"

namespace Norwend::Models {

using Icon = Network::mission_protocol::enum_enigma_history_icon;
using History = EnigmaHistoryData::History;

// ---- Lines

EnigmaHistoryLogData::EnigmaHistoryLogData(const Network::mission_protocol::enigma_history_action_struct& action,
                                           std::uint64_t timeStamp)
    : Text(GetAnalyzedText(action)),
      AccountId(action.account_id),
      IconType(action.icon),
      Score(action.score),
      Timestamp(timeStamp) {}
// Keeps the icon even if the text is empty; account, score and time stay 0.
EnigmaHistoryLogData::EnigmaHistoryLogData(const Object& object) : Text(GetText(object)), IconType(object.icon) {}
EnigmaHistoryLogData::EnigmaHistoryLogData(const Network::mission_protocol::enigma_history_passive_struct& passive)
    : Text(NorwendData::OrEmpty(Zoz::PassiveSkillTableHelper::GetPassiveSkillData(passive.passive_code)).name.Str()),
      IconType(Icon::passive_invoked_player) {}
EnigmaHistoryLogData::EnigmaHistoryLogData(const Network::mission_protocol::enigma_history_order_struct& order)
    : Text(UITextAnalysis::Analysis(order.description)), IconType(Icon::order_occured) {}

// The text says that the named one has died: the name "A" gives "Aが死亡".
std::string EnigmaHistoryLogData::GetText(const Object& object) {
    return IsConvertableObject(object.icon) ? FormatText("{0}が死亡", object.name) : "";
}
bool EnigmaHistoryLogData::IsConvertableObject(std::uint32_t icon) {
    return icon == Icon::character_dead;
}
std::string EnigmaHistoryLogData::GetAnalyzedText(
    const Network::mission_protocol::enigma_history_action_struct& action) {
    return UITextAnalysis::Analysis(action.text);
}

// ---- Entries

static bool IsOf(const History& history, std::uint32_t accountId) {
    return accountId == 0 || history.account_id == accountId;
}
// The iterator sets the direction: forward iterators find the lowest matching index, reverse ones
// the highest.
template <class Iterator>
static std::optional<History> FirstOf(Iterator from, Iterator end, std::uint32_t accountId) {
    for (; from != end; ++from)
        if (IsOf(from->second, accountId))
            return from->second;
    return std::nullopt;
}

History EnigmaHistoryData::GetLatestHistory(std::uint32_t accountId) const {
    return FirstOf(HistoryDict.rbegin(), HistoryDict.rend(), accountId).value_or(History());
}
// An entry of another account counts as missing, which is what makes EnigmaModel::StepHistory ask
// for a page.
std::optional<History> EnigmaHistoryData::GetHistory(std::uint32_t index, std::uint32_t accountId) const {
    const auto found = HistoryDict.find(index);
    return found != HistoryDict.end() && IsOf(found->second, accountId) ? std::optional(found->second) : std::nullopt;
}

History EnigmaHistoryData::GetNearestHistory(std::uint32_t index, bool isPrev, std::uint32_t accountId) const {
    if (isPrev) {
        // upper_bound gives the first entry above the index, and the reverse iterator made from it
        // starts one before that. With entries 2, 5 and 9, index 5 starts at 5 and index 4 at 2.
        // Index 1 leaves nothing to walk, so the oldest match is taken, here 2.
        const auto before = std::make_reverse_iterator(HistoryDict.upper_bound(index));
        const auto found = FirstOf(before, HistoryDict.rend(), accountId);
        return found ? *found : FirstOf(HistoryDict.begin(), HistoryDict.end(), accountId).value_or(History());
    }
    // With the same entries, index 6 finds 9, and index 10 finds nothing and falls back to the
    // latest, again 9.
    const auto found = FirstOf(HistoryDict.lower_bound(index), HistoryDict.end(), accountId);
    return found ? *found : GetLatestHistory(accountId);
}

std::vector<EnigmaHistoryLogData> EnigmaHistoryData::GetAllPrevHistoryLogs(std::uint32_t index,
                                                                           std::uint32_t accountId) const {
    std::vector<EnigmaHistoryLogData> logs;
    // The index itself is included and the lines run from old to new. Only the action of an entry
    // becomes a line here, not its other parts.
    for (const auto& [number, history] : HistoryDict)
        if (number <= index && IsOf(history, accountId))
            logs.emplace_back(history.action, history.time_stamp);
    return logs;
}

}  // namespace Norwend::Models
