/*
 * Works out how long the player must wait between item requests and which presents and requests of
 * others are still news. OnItemRequestHistory fills the list that TakeNewPresents reads;
 * SetItemRequestTime finds the end of the wait from the member list and the guild history, and
 * MayAskAgain calls it before it answers. The Take methods move a time in the settings forward, so
 * calling them has an effect.
 */
#include <algorithm>

#include "core/GameTime.h"
#include "core/settings/Config.h"
#include "engine/ParseText.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringTableHelper.h"
#include "models/guild/GuildModel.h"
#include "protocol/enum_guild_log_type.h"
#include "protocol/guild_item_request_history_struct.h"

// Items that members ask the guild for and give to each other.

namespace Norwend::Models {

using Zoz::StringTableHelper;

GuildItemRequestHistoryInfo::GuildItemRequestHistoryInfo(
    const Network::mission_protocol::guild_item_request_history_struct& item)
    : FromAccountId(item.from_account_id),
      Name(item.name),
      ItemCode(item.item_code),
      Count(item.count),
      RequestDateRoot(item.request_date),
      RequestDate(ToLocalDate(item.request_date)),
      LeaderCharacterData(FindLeaderCharacter(item.leader_character)),
      LeaderCharacterLevel(item.leader_character.level) {}

void GuildModel::OnItemRequestHistory(
    const std::vector<Network::mission_protocol::guild_item_request_history_struct>& history) {
    GuildItemRequestHistoryInfoList.clear();
    for (const auto& item : history)
        GuildItemRequestHistoryInfoList.emplace_back(item);
    OnUpdateGuildItemRequestHistoryInfoList.Raise();
}

// ---- How long a request runs

static DateTime AfterWaiting(DateTime requested) {
    constexpr std::uint32_t longest = 1'000'000;  // hours, so that no setting leaves the calendar
    // Held in 64 bits before the product: the cap of 1,000,000 hours makes 3,600,000,000 seconds,
    // too many for a signed 32-bit number.
    const std::int64_t hours = std::min(Zoz::GameSettingsHelper::GuildItemRequestWaitHour(), longest);
    return {requested.ticks + hours * 3600 * DateTime::kTicksPerSecond};
}

void GuildModel::SetItemRequestTime() {
    const auto self = SelfGuildMemberInfo();
    if (!self)
        return;
    // The member record and the history arrive apart, so the later request counts. With a wait of
    // 8 hours, 10:00 in the record and 12:00 in the history give 20:00.
    DateTime last = self->RequestDate;
    for (const auto& [id, entry] : GuildHistoryDict)
        if (entry->LogType == Network::mission_protocol::enum_guild_log_type::item_request &&
            entry->AccountId == self->AccountId)
            last = std::max(last, entry->CreatedAt);
    const DateTime end = AfterWaiting(last);
    // The end never moves back here, so an older record can't shorten a running wait; Clear drops
    // it.
    itemRequestDate_ = std::max(itemRequestDate_.value_or(end), end);
}

// Without a given time the player's own end is used, and without either the answer is 0. Both
// callers here take less than 1 second as over.
double GuildModel::GetRemainingItemRequestTime(std::optional<DateTime> time) const {
    const auto end = time ? time : itemRequestDate_;
    return end ? end->SecondsSince(GameTime::DateTimeNow()) : 0;
}

// ---- Notices. What is taken counts as told: the settings keep the time of the latest one.

using SavedTime = Zoz::ConfigData<std::string>;

// An empty or unreadable setting counts as 0, so any time above 0 is news.
static std::uint64_t Read(SavedTime& saved) {
    return ParseNumber<std::uint64_t>(saved.value()).value_or(0);
}

bool GuildModel::TakeNewPresents() {
    SavedTime& saved = Zoz::Config::GetGameConfig().ItemRequestMemberPresentDate;
    const std::uint64_t told = Read(saved);
    // With 100 told and presents at 90, 120 and 110, 120 is saved and the answer is true; a second
    // call without newer presents answers false.
    std::uint64_t latest = told;
    for (const auto& present : GuildItemRequestHistoryInfoList)
        latest = std::max(latest, present.RequestDateRoot);
    if (latest > told)
        saved.SetValue(std::to_string(latest));
    return latest > told;
}

std::vector<std::string> GuildModel::TakeMemberRequests() {
    std::vector<std::string> notices;
    const auto self = SelfGuildMemberInfo();
    if (!self)
        return notices;
    SavedTime& saved = Zoz::Config::GetGameConfig().ItemRequestMemberRequestDate;
    const std::uint64_t told = Read(saved);
    std::uint64_t latest = told;
    for (const auto& [id, member] : GuildMemberInfoDict) {
        // Compared with what was told before the loop, not with latest, so two new requests both
        // get a notice in whichever order they come. A request whose wait is over is skipped and
        // doesn't move the saved time.
        if (id == self->AccountId || member->RequestDateRoot <= told ||
            GetRemainingItemRequestTime(AfterWaiting(member->RequestDate)) < 1)
            continue;
        latest = std::max(latest, member->RequestDateRoot);
        notices.push_back(
            FormatText(StringTableHelper::Get("DIC_GUILD_ITEM_REQUEST_NOTIFICATION_MEMBER_REQUEST"), member->Name));
    }
    if (latest > told)
        saved.SetValue(std::to_string(latest));
    return notices;
}

// True once for each request, and once after the login for a player who has none.
bool GuildModel::MayAskAgain() {
    SetItemRequestTime();
    if (GetRemainingItemRequestTime() >= 1) {
        IsInItemRequest = true;
        return false;
    }
    // After a running wait IsInItemRequest is still set, which lets one call through; without one,
    // only the first call passes.
    if (!IsInItemRequest && isCanItemRequestNotification_)
        return false;
    IsInItemRequest = false;
    isCanItemRequestNotification_ = true;
    return true;
}

}  // namespace Norwend::Models
