/*
 * Keeps the list of history entries whose reward still waits, and turns table rows into entries
 * that a cell can show. The server's answer fills the list, and each reward received takes its
 * code out again; both raise the same event. An unset list means that nothing is known yet, while
 * an empty one means that nothing waits, and the questions below depend on that difference.
 * Entries carry a flag, against which IsLocked compares the player's own flags.
 */
#include "BookshelfModel.h"

#include <algorithm>

#include "engine/Contains.h"
#include "masterdata/BookshelfDiaryData.h"
#include "masterdata/BookshelfHistoryData.h"
#include "masterdata/BookshelfHollowbardsData.h"
#include "masterdata/BookshelfMovieData.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Stories.h"
#include "models/ResultTexts.h"
#include "models/UITextAnalysis.h"
#include "models/login/UserFlagModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_result_state.h"

namespace Norwend::Models {

BookshelfModel::BookshelfModel() {
    On(&DispatcherClient::A2C_response_get_bookshelf_list, &BookshelfModel::OnList);
    On(&DispatcherClient::A2C_response_receive_reward_bookshelf, &BookshelfModel::OnReward);
}

// ---- Requests

void BookshelfModel::SendRequestGetRewardEventListInfo() {
    // The old list is dropped only when the request went out. Until OnList answers, the list then
    // counts as unknown.
    if (Send([](SenderClient& sender) { sender.C2A_request_get_bookshelf_list(1); }))
        UnreceivedHistoryIdList.reset();
}
void BookshelfModel::SendRequestStartPlay(std::uint64_t code) {
    Send([=](SenderClient& sender) { sender.C2A_request_play_begin_bookshelf(code); });
}
void BookshelfModel::SendRequestEndPlay(std::uint64_t code) {
    Send([=](SenderClient& sender) { sender.C2A_request_play_end_bookshelf(code); });
}
void BookshelfModel::SendRequstGetPlayReward(std::uint64_t historyCode, const Callback<const Items&>& onReward) {
    // The callback is stored only if AskOnce takes the request. Otherwise a second tap would
    // replace the callback of the reward still under way.
    if (AskOnce([=](SenderClient& sender) { sender.C2A_request_receive_reward_bookshelf(historyCode); }))
        onReward_ = onReward ? onReward : Callback<const Items&>(this, &BookshelfModel::ShowItems);
}

// ---- Answers

void BookshelfModel::OnList(std::uint32_t /*result*/, const Network::mission_protocol::history_book_struct& books) {
    // Creates the list even if nothing follows, so that "none waiting" differs from "not told
    // yet".
    UnreceivedHistoryIdList.emplace();
    // Each pair covers 64 codes, one per bit, counted from firstCode. With firstCode 128 and bits
    // 5 (binary 101), codes 128 and 130 are added.
    for (const auto& [firstCode, bits] : books.unreceived_comp_list)
        for (std::uint64_t i = 0; i < 64; ++i)
            if (bits >> i & 1)
                UnreceivedHistoryIdList->push_back(firstCode + i);
    onUpdateHistoryRewardList.Raise();
}

void BookshelfModel::OnReward(std::uint32_t result, std::uint64_t code, const Items& items) {
    Answered();
    // Taken out before anything else happens, so a refusal leaves no old callback behind and a
    // callback may ask for the next reward without its own being overwritten.
    const auto onReward = std::exchange(onReward_, {});
    if (TellRefusal(result, {{Network::mission_protocol::enum_result_state::error_inventory_limit_over,
                              "DIC_PRESENT_BOX_STACK_LIMIT_MESSAGE"}}))
        return;
    // The list may have been reset while the answer was on its way; it then stays unknown. The
    // code is removed before the event, so listeners already see the reward as taken.
    if (UnreceivedHistoryIdList)
        std::erase(*UnreceivedHistoryIdList, code);
    onUpdateHistoryRewardList.Raise();
    onReward(items);
}

// ---- Questions

bool BookshelfModel::ExistNewHistory() const {
    const auto histories = Zoz::BookShelfTablesHelper::GetHistoryDatas();
    // Only codes that the history table knows are counted; a waiting code without a row there does
    // not make this true.
    return UnreceivedHistoryIdList && std::any_of(histories.begin(), histories.end(), [this](const auto& history) {
               return Contains(*UnreceivedHistoryIdList, history.code);
           });
}
bool BookshelfModel::HasReward(const AdvancedBookshelfData& entry) const {
    // Codes are compared only for entries made from a history row, so a diary or film that shares
    // a number with a history shows no reward.
    return entry.historyData && UnreceivedHistoryIdList && Contains(*UnreceivedHistoryIdList, entry.Code);
}
bool BookshelfModel::IsEventRewardGot(std::uint64_t code) const {
    return !UnreceivedHistoryIdList || Contains(*UnreceivedHistoryIdList, code);
}

// ---- Entries

template <class Row>
void AdvancedBookshelfData::TakeEntry(const Row& row) {
    Code = row.code;
    PlayType = row.playDataType;
    PlayDataCode = row.playDataCode;
    icon.type = row.iconType;
    icon.code = static_cast<std::uint32_t>(row.iconCode);
    // This replaces the whole flag, setting isBit and isOptional back to false. Constructors that
    // need either must set it after TakeEntry.
    flag_ = {row.flagCategory, row.flagIndex, row.flagValue};
}
template <class Row>
void AdvancedBookshelfData::TakeArticle(const Row& row) {
    TakeEntry(row);
    DisabledText = row.disabledText.Str();
    EnabledText = row.enabledText.Str();
    DescriptionText = row.dispDataText.Str();
    PlayDataImageZodo = row.imageUrl.Str();
}

AdvancedBookshelfData::AdvancedBookshelfData(const NorwendData::BookshelfDiaryData& row) : diaryData(&row) {
    TakeEntry(row);
    DisabledText = row.disabledText.Str();
    EnabledText = row.enabledText.Str();
    DescriptionText = row.discriptionText.Str();
    PlayDataMovieZodo = row.playMovieName.Str();
}
AdvancedBookshelfData::AdvancedBookshelfData(const NorwendData::BookshelfHistoryData& row) : historyData(&row) {
    TakeArticle(row);
}
AdvancedBookshelfData::AdvancedBookshelfData(const NorwendData::BookshelfMovieData& row) {
    TakeEntry(row);
    // The film's row has one description, which serves for both the locked and the open state;
    // DescriptionText stays empty.
    EnabledText = DisabledText = row.description.Str();
    PlayDataMovieZodo = row.playMoiveName.Str();
    flag_.isBit = row.useBit;
    flag_.isOptional = true;
}
AdvancedBookshelfData::AdvancedBookshelfData(const NorwendData::BookshelfHollowbardsData& row) {
    TakeArticle(row);
    flag_.isOptional = true;
}

void AdvancedBookshelfData::TextAnalyis() {
    // Works in place, so a second call would analyse text that has already been expanded.
    EnabledText = UITextAnalysis::Analysis(EnabledText);
    DescriptionText = UITextAnalysis::Analysis(DescriptionText);
}
bool AdvancedBookshelfData::IsLocked() const {
    // An optional flag without a category or index sets no condition, and the entry is open. Other
    // entries are always checked against the player's flags.
    if (flag_.isOptional && (!flag_.category || !flag_.index))
        return false;
    const auto flags = UserFlagModel::GetCategory(flag_.category);
    // Here the value names a bit and not an amount; 70 asks for bit 6, as 70 % 64 is 6.
    if (flag_.isBit)
        return !flags->GetFlag(flag_.index, static_cast<std::uint32_t>(flag_.value % 64));
    // Here the value is a threshold: with a value of 5, a stored 3 keeps the entry locked and a
    // stored 5 opens it.
    return static_cast<std::uint64_t>(flags->GetValue(flag_.index)) < flag_.value;
}

}  // namespace Norwend::Models
