/*
 * Keeps the history of each Enigma in EnigmaHistoryDict and steps through it, and remembers in the
 * player prefs which entry was last seen. A step whose neighbour is held is answered at once
 * through OnUpdateEnigmaHistory; otherwise it waits in historyRequest_ while a page is asked for.
 * An arriving page is merged into the dictionary first, and the waiting step is then answered from
 * there. The const getters read the same dictionary through HistoriesOf.
 */
#include <algorithm>
#include <limits>

#include "core/settings/NorwendPlayerPrefs.h"
#include "core/settings/StoredJson.h"
#include "masterdata/EnigmaData.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/enigma/EnigmaModel.h"
#include "protocol/SenderClient.h"

// The history of each Enigma comes in pages. Whoever steps through it is answered from what is there, else by the next
// page.

namespace Norwend::Models {

using History = EnigmaModel::History;

// ---- Pages

void EnigmaModel::RequestEnigmaHistory(std::uint32_t enigmaCode, std::uint32_t accountId, std::uint32_t startIndex,
                                       std::uint32_t rangeBefore, std::uint32_t rangeAfter) {
    Send([=](SenderClient& sender) {
        sender.C2A_request_enigma_history_information(enigmaCode, accountId, startIndex, rangeBefore, rangeAfter);
    });
}
// Leaves historyRequest_ alone, so on their own these pages fill EnigmaHistoryDict without raising
// an event.
void EnigmaModel::RequestDefaultHistory() {
    if (CurrentEnigmaSeasonCode == 0)
        return;
    for (const auto& enigma : Zoz::EnigmaTableHelper::GetEnigmaDataListMatchSeasonCode(CurrentEnigmaSeasonCode))
        RequestEnigmaHistory(enigma->code, 0, 0, OnceHistoryRequestNum, 0);
}

void EnigmaModel::OnReceiveEnigmaHistories(const std::vector<History>& histories,
                                           const std::vector<HistoryAccount>& accounts) {
    // Entries are keyed by their index, so pages that overlap overwrite entries instead of
    // doubling them.
    for (const History& history : histories)
        EnigmaHistoryDict[history.enigma_code].UpdateHistory(history);
    // Accounts are filed under the Enigma of the last entry, so a page has to concern a single
    // Enigma. back() needs an element, hence the check.
    if (!histories.empty())
        for (const HistoryAccount& account : accounts)
            EnigmaHistoryDict[histories.back().enigma_code].UpdateAccount(account);

    // An empty page may be the end of any history.
    if (!historyRequest_ || (!histories.empty() && histories.back().enigma_code != historyRequest_->EnigmaCode))
        return;
    // Cleared before the event is raised: a listener that steps on at once may store a new
    // request, which must not be wiped afterwards.
    const auto request = *std::exchange(historyRequest_, std::nullopt);
    // The page need not contain the wanted entry. After a step forward from 12 with nothing newer,
    // the search starts at 13, finds nothing and falls back to the latest entry, so 12 is shown
    // again.
    OnUpdateEnigmaHistory.Raise(
        GetNeareastHistory(request.EnigmaCode, request.Index, request.IsRequestPrev, request.AccountId));
}

// ---- Steps

void EnigmaModel::StepHistory(std::uint32_t enigmaCode, std::uint32_t accountId, std::uint32_t currentIndex,
                              bool isPrev) {
    // Only the direct neighbour counts here. If account 7 steps on from 5 and entry 6 belongs to
    // account 8, a page is requested even if 7 is held for that account, because entries in
    // between may not have been fetched.
    if (const auto next = GetHistory(enigmaCode, isPrev ? currentIndex - 1 : currentIndex + 1, accountId)) {
        OnUpdateEnigmaHistory.Raise(*next);
        return;
    }
    // There is room for one waiting step; a later one replaces it. It keeps the index that the
    // player is at, not the wanted one, since GetNeareastHistory does the moving.
    historyRequest_ = {enigmaCode, currentIndex, accountId, isPrev};
    RequestEnigmaHistory(enigmaCode, accountId, currentIndex, isPrev ? OnceHistoryRequestNum : 0,
                         isPrev ? 0 : OnceHistoryRequestNum);
}
void EnigmaModel::RequestNextHistory(std::uint32_t enigmaCode, std::uint32_t accountId, std::uint32_t currentIndex) {
    StepHistory(enigmaCode, accountId, currentIndex, false);
}
void EnigmaModel::RequestPrevHistory(std::uint32_t enigmaCode, std::uint32_t accountId, std::uint32_t currentIndex) {
    StepHistory(enigmaCode, accountId, currentIndex, true);
}
void EnigmaModel::RequestOldestHistory(std::uint32_t enigmaCode, std::uint32_t accountId) {
    RequestNextHistory(enigmaCode, accountId, 1);
}
void EnigmaModel::RequestLatestHistory(std::uint32_t enigmaCode, std::uint32_t accountId) {
    const History latest = GetLatestHistory(enigmaCode, accountId);
    // Without an account the event is raised even with an empty entry and nothing is requested.
    // With an account, an empty result may just mean that its entries have not been fetched.
    if (!accountId || !(latest == History())) {
        OnUpdateEnigmaHistory.Raise(latest);
        return;
    }
    // The largest index with a step back makes the search start above every real entry, so the
    // answer is the newest one of this account.
    historyRequest_ = {enigmaCode, std::numeric_limits<std::uint32_t>::max(), accountId, true};
    RequestEnigmaHistory(enigmaCode, accountId, 0, OnceHistoryRequestNum, 0);
}

// ---- What is there

const EnigmaHistoryData& EnigmaModel::HistoriesOf(std::uint32_t enigmaCode) const {
    // One shared empty history lets the getters return a reference for an unknown Enigma, without
    // adding it to the dictionary as operator[] would.
    static const EnigmaHistoryData none;
    const auto found = EnigmaHistoryDict.find(enigmaCode);
    return found == EnigmaHistoryDict.end() ? none : found->second;
}
History EnigmaModel::GetLatestHistory(std::uint32_t enigmaCode, std::uint32_t accountId) const {
    return HistoriesOf(enigmaCode).GetLatestHistory(accountId);
}
std::optional<History> EnigmaModel::GetHistory(std::uint32_t enigmaCode, std::uint32_t index,
                                               std::uint32_t accountId) const {
    return HistoriesOf(enigmaCode).GetHistory(index, accountId);
}
History EnigmaModel::GetNeareastHistory(std::uint32_t enigmaCode, std::uint32_t index, bool isPrev,
                                        std::uint32_t accountId) const {
    // Turns the current index into the first candidate: 5 gives 4 backwards and 6 forwards. The
    // max keeps 0 from wrapping round to the largest number, so both 0 and 1 give 0.
    const std::uint32_t from = isPrev ? std::max(index, 1u) - 1 : index + 1;
    return HistoriesOf(enigmaCode).GetNearestHistory(from, isPrev, accountId);
}
std::vector<EnigmaHistoryLogData> EnigmaModel::GetAllPrevHistoryLogs(std::uint32_t enigmaCode, std::uint32_t index,
                                                                     std::uint32_t accountId) const {
    return HistoriesOf(enigmaCode).GetAllPrevHistoryLogs(index, accountId);
}
std::map<std::uint32_t, EnigmaModel::HistoryAccount> EnigmaModel::GetJoinedAccounts(std::uint32_t enigmaCode) const {
    return HistoriesOf(enigmaCode).HistoryAccountDict;
}
EnigmaModel::HistoryAccount EnigmaModel::GetJoinedAccout(std::uint32_t enigmaCode, std::uint32_t accountId) const {
    const auto& accounts = HistoriesOf(enigmaCode).HistoryAccountDict;
    const auto found = accounts.find(accountId);
    return found == accounts.end() ? HistoryAccount() : found->second;
}

// ---- What the player has seen, for each account of the device

namespace {

struct EnigmaSawHistoryIndex {
    std::uint32_t EnigmaCode = 0, HistoryIndex = 0;
};
struct SeenHistories {
    std::vector<EnigmaSawHistoryIndex> target;

    // The pointer leads into target and is invalid once an element is added; null means that
    // nothing is stored for this Enigma.
    EnigmaSawHistoryIndex* Find(std::uint32_t enigmaCode) {
        const auto found =
            std::find_if(target.begin(), target.end(), [=](const auto& seen) { return seen.EnigmaCode == enigmaCode; });
        return found == target.end() ? nullptr : &*found;
    }
};
STORED_MEMBERS(EnigmaSawHistoryIndex, EnigmaCode, HistoryIndex)
STORED_RECORD(SeenHistories, target)

SeenHistories LoadSawHistoryIndex() {
    // If reading fails, a fresh record is returned, so nothing half filled gets out.
    SeenHistories seen;
    return ReadRecord(Zoz::NorwendPlayerPrefs::GetString(EnigmaModel::SawHistoryPrefsKey), seen) ? seen
                                                                                                 : SeenHistories();
}

}  // namespace

void EnigmaModel::SaveSawHistoryIndex(std::uint32_t enigmaCode, std::uint32_t index) {
    SeenHistories seen = LoadSawHistoryIndex();
    // One index is kept per Enigma. It is overwritten even by a lower one, as happens when the
    // count starts again.
    if (auto* known = seen.Find(enigmaCode))
        known->HistoryIndex = index;
    else
        seen.target.push_back({enigmaCode, index});
    Zoz::NorwendPlayerPrefs::SetString(SawHistoryPrefsKey, WriteRecord(seen));
}
bool EnigmaModel::IsSawHistory(std::uint32_t enigmaCode, std::uint32_t index) const {
    // An Enigma without entries has nothing new to show, even if no index was ever saved for it.
    if (IsEmptyHistory(enigmaCode))
        return false;
    SeenHistories seen = LoadSawHistoryIndex();
    const auto* known = seen.Find(enigmaCode);
    // Compared for difference, not for a higher index: with 40 saved and a new season at 3, the
    // entry still counts as new.
    return !known || known->HistoryIndex != index;  // each season counts from 1
}

}  // namespace Norwend::Models
