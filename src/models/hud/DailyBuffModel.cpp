/*
 * Keeps the buffs and presents that the server names by code, as pointers to their rows in the
 * master data. UpdateDailyBuffDataProcessor sends both requests, and the answers come in through
 * the handlers that the constructor registers. The buffs are rebuilt only when their end time
 * changes, while each answer about presents replaces the present lists. The end time is also
 * compared with the one in the game config, to decide whether the player still has something new
 * to see.
 */
#include "DailyBuffModel.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "engine/Contains.h"
#include "engine/ParseText.h"
#include "engine/Until.h"
#include "masterdata/DailyBuffData.h"
#include "masterdata/DailyPresentData.h"
#include "masterdata/QuestRewardData.h"
#include "masterdata/lookups/Campaigns.h"
#include "masterdata/lookups/Quests.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Models {

using Zoz::DailyBuffTableHelper;

DailyBuffModel::DailyBuffModel() {
    On(&DispatcherClient::A2C_response_dailybuff_data, &DailyBuffModel::OnBuffs);
    On(&DispatcherClient::A2C_response_hasntgotten_dailypresent_characters, &DailyBuffModel::OnPresentCharacters);
    On(&DispatcherClient::A2C_response_get_dailypresent, &DailyBuffModel::OnPresent);
    Zoz::DatabaseAsset::OnDatabaseUpdated().Add(this, &DailyBuffModel::OnDatabaseUpdated);
}

// The next answer finds its rows anew, also when it tells of the same day.
void DailyBuffModel::OnDatabaseUpdated() {
    // Both lists point at rows of the tables, so they can't be kept across a change of the
    // database.
    TodayBuffDataList.clear();
    TodayPresentDataList.clear();
    BuffEndTime = 0;
}

static std::uint64_t SeenEndTime() {
    // The config holds the time as text. Text that isn't a number counts as 0, so any other end
    // time is new to the player.
    return ParseNumber<std::uint64_t>(Zoz::Config::GetGameConfig().DailyBuffEndTime.value()).value_or(0);
}
void DailyBuffModel::SaveDateToGameConfig() {
    Zoz::Config::GetGameConfig().DailyBuffEndTime.SetValue(std::to_string(BuffEndTime));
}
void DailyBuffModel::ChangeShowSate(bool isShow) {
    IsShow = isShow;
    OnChangeShowState.Raise(isShow);
}

// ---- Requests

Routine DailyBuffModel::UpdateDailyBuffDataProcessor(Callback<> onResult) {
    // Sent without waiting for it: only the answer about the buffs is awaited below, so the
    // present lists may still be old when onResult runs.
    RequestHasntGottenDailypresentCharacters();
    if (!Ask([](SenderClient& sender) { sender.C2A_request_dailybuff_data(0); }))
        co_return;
    co_await Until([&] { return !IsAwaitingAnswer(); });
    onResult();
}
void DailyBuffModel::RequestHasntGottenDailypresentCharacters() {
    Send([](SenderClient& sender) { sender.C2A_request_hasntgotten_dailypresent_characters(0); });
}
void DailyBuffModel::RequestDailyPresentData(const Present& present) {
    AskOnce(
        [&](SenderClient& sender) { sender.C2A_request_get_dailypresent(present.BaseCharacter, present.RewardCode); });
}

// ---- Answers

void DailyBuffModel::OnBuffs(std::uint32_t result, const std::vector<std::uint32_t>& codes, std::uint64_t endAt) {
    if (result != 0) {
        TodayBuffDataList.clear();
        TodayPresentDataList.clear();
        BuffEndTime = 0;  // the next one tells of the same day
        ChangeShowSate(false);
    } else if (endAt != BuffEndTime) {
        // An answer with the end time already held changes nothing, so a display that was closed
        // in the meantime stays closed.
        BuffEndTime = endAt;
        TodayBuffDataList.clear();
        // Going through the table rather than the codes gives the table's order, adds a repeated
        // code only once and passes over codes without a row.
        for (const Buff& buff : DailyBuffTableHelper::DailyBuffTable())
            if (Contains(codes, buff.Code))
                TodayBuffDataList.push_back(&buff);
        // With 1000 stored by SaveDateToGameConfig, buffs that end at 1000 stay hidden and those
        // that end at 2000 are shown.
        ChangeShowSate(!TodayBuffDataList.empty() && SeenEndTime() != BuffEndTime);  // not all days are somebody's
    }
    Answered();
}

void DailyBuffModel::OnPresentCharacters(std::uint32_t result, const std::vector<std::uint32_t>& baseCodes) {
    // Cleared before the result is checked, so a refusal leaves no character to tap.
    AnniversaryTapEventAbleCharacters.clear();
    TodayPresentDataList.clear();
    if (result != 0)
        return;
    for (const std::uint32_t baseCode : baseCodes)
        for (const Present& present : DailyBuffTableHelper::DailyPresentTable())
            if (present.BaseCharacter == baseCode) {
                AnniversaryTapEventAbleCharacters.push_back(baseCode);
                TodayPresentDataList.push_back(&present);
                // Only the first present of a character counts; a second row would list the
                // character twice.
                break;
            }
}

void DailyBuffModel::OnPresent(std::uint32_t result, std::uint32_t baseCode, std::uint32_t rewardCode) {
    // Comes before the check for a refusal, since a refused request has been answered too.
    Answered();
    if (TellRefusal(result))
        return;
    std::vector<StackItemInventoryInfo> items;
    for (const auto& reward : Zoz::QuestRewardTableHelper::GetRewards(rewardCode))
        items.emplace_back(reward.itemCode, reward.count);
    // Done before the event, so its listeners already find that the character can't be tapped
    // again. The row in TodayPresentDataList stays.
    std::erase(AnniversaryTapEventAbleCharacters, baseCode);
    OnReceiveGetDailyPresent.Raise(GetDailyBuffData(baseCode), items);
}

// ---- Questions

Ptr<const DailyBuffModel::Buff> DailyBuffModel::GetDailyBuffData(std::uint32_t characterBaseCode) {
    return DailyBuffTableHelper::GetDailyBuffData(characterBaseCode);
}
Ptr<const DailyBuffModel::Present> DailyBuffModel::GetDailyPresentData(std::uint32_t characterBaseCode) const {
    const auto found = std::find_if(TodayPresentDataList.begin(), TodayPresentDataList.end(),
                                    [=](const auto& present) { return present->BaseCharacter == characterBaseCode; });
    return found == TodayPresentDataList.end() ? nullptr : *found;
}
bool DailyBuffModel::CheckCanAnniversaryTapEvent(std::uint32_t characterBaseCode) const {
    const auto& able = AnniversaryTapEventAbleCharacters;
    return Contains(able, characterBaseCode);
}

}  // namespace Norwend::Models
