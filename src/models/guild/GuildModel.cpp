/*
 * Holds what the client knows of the player's guild and keeps it in step with the server. The
 * constructor binds server messages to handlers, which replace or patch the stored objects and
 * raise events through which windows learn of it. Full sets of data go through UpdateAll, whose
 * order counts; an area initialization, a block change or a change of guild first empties
 * everything with Clear. SelfGuildMemberInfo and GetGuildMember may give null, which the code
 * built on them checks. The guild history and the enigma board come in messages of their own and
 * fill separate dictionaries.
 */
#include "GuildModel.h"

#include <algorithm>

#include "core/GameTime.h"
#include "core/settings/Config.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettings.h"
#include "masterdata/TextOf.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enigma_board_message_struct.h"
#include "protocol/enum_guild_auth_level.h"
#include "protocol/enum_guild_log_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "protocol/guild_history_information_struct.h"
#include "protocol/target_field_player_information_struct.h"
#include "ui/windows/UINotificationPopupMessage.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;

GuildModel::GuildModel() {
    On(&DispatcherClient::A2C_area_initialize, &GuildModel::OnAreaInitialize);
    On(&DispatcherClient::A2C_block_change, &GuildModel::OnBlockChange);
    On(&DispatcherClient::A2C_area_updata_player, &GuildModel::OnPlayerUpdated);
    On(&DispatcherClient::A2C_guild_create_result, &GuildModel::OnCreated);
    On(&DispatcherClient::A2C_get_guild_all_data, &GuildModel::UpdateAll);
    On(&DispatcherClient::A2C_get_guild_data, &GuildModel::UpdateHeader);
    On(&DispatcherClient::A2C_get_guild_member_data, &GuildModel::UpdateMembers);
    On(&DispatcherClient::A2C_get_guild_request_data, &GuildModel::UpdateOwnRequests);
    On(&DispatcherClient::A2C_get_guild_setting_data, &GuildModel::UpdateSetting);
    On(&DispatcherClient::A2C_get_guild_request_all_data, &GuildModel::OnRequests);
    On(&DispatcherClient::A2C_guild_invite_result, &GuildModel::OnInvited);
    On(&DispatcherClient::A2C_guild_invite_receive, &GuildModel::OnInvitationReceived);
    On(&DispatcherClient::A2C_guild_member_leave_result, &GuildModel::OnMemberLeft);
    On(&DispatcherClient::A2C_guild_setting_update, &GuildModel::UpdateSetting);
    On(&DispatcherClient::A2C_guild_agree_result, &GuildModel::OnAgreed);
    On(&DispatcherClient::A2C_guild_approval_result, &GuildModel::OnApproved);
    On(&DispatcherClient::A2C_guild_aplly_result, &GuildModel::OnApplied);
    On(&DispatcherClient::A2C_update_guild_member, &GuildModel::OnMembersUpdated);
    On(&DispatcherClient::A2C_request_guild_dissolution_result, &GuildModel::OnDissolved);
    On(&DispatcherClient::A2C_guild_member_auth_update, &GuildModel::OnAuthUpdated);
    On(&DispatcherClient::A2C_guild_response_daily_stamp, &GuildModel::OnDailyStamp);
    On(&DispatcherClient::A2C_guild_response_master_transfer, &GuildModel::OnMasterTransferred);
    On(&DispatcherClient::A2C_response_search_guild_member, &GuildModel::OnOtherMembers);
    On(&DispatcherClient::A2C_response_guild_item_request_history, &GuildModel::OnItemRequestHistory);
    On(&DispatcherClient::A2C_request_get_guild_history, &GuildModel::OnHistory);
    On(&DispatcherClient::A2C_response_enigma_board, &GuildModel::OnEnigmaBoard);
    On(&DispatcherClient::A2C_response_field_player_information, &GuildModel::OnPlayerInformation);
    On(&DispatcherClient::A2C_response_get_be_kickout_guild_flag, &GuildModel::OnKickoutFlag);
    // SortChange matches against these labels and would ignore every choice without them.
    LoadSortLabels();
}

// ---- The whole guild

void GuildModel::Clear() {
    GuildInfo = nullptr;
    GuildSettingInfo = nullptr;
    // SetItemRequestTime never moves this end back, so an old guild's wait would otherwise carry
    // over.
    itemRequestDate_.reset();
    GuildMemberInfoDict.Clear();
    OtherGuildMemberInfoDict.Clear();
    GuildItemRequestHistoryInfoList.clear();
    for (Requests* requests : {&GuildRequestInfoDict, &GuildInviteRequestInfoDict, &OwnedGuildRequestInfoDict,
                               &OwnedGuildInviteRequestInfoDict})
        requests->Clear();
    for (History* history :
         {&GuildHistoryDict, &GuildCommentHistoryDict, &GuildNotifyHistoryDict, &EnigmaCommentHistoryDict})
        history->Clear();
    // UpdateHeader sets this anew from whether the player belongs to a guild.
    Zoz::Config::GetGameConfig().OpenGuildChat.SetValue(false);
}

void GuildModel::UpdateAll(const Header& guild, const MemberRecords& members, const RequestRecords& requests,
                           const Setting& setting) {
    UpdateSetting(setting);  // first: whoever hears of the guild shows its flag
    UpdateHeader(guild);
    UpdateMembers(members);
    // Last, because UpdateHeader checks the requests known so far to see whether one was accepted.
    UpdateOwnRequests(requests);
}
void GuildModel::UpdateGuild(const SelfPlayer& info) {
    const auto& guild = info.guildinfo;
    UpdateAll(guild.guild, guild.member, guild.request, guild.setting);
}
// What his windows have asked for besides goes with another guild alone.
void GuildModel::OnPlayerUpdated(const SelfPlayer& self) {
    // A player without a guild has id 0 in GuildInfo. Going from 0 to 7 or from 7 to 0 clears,
    // staying at 7 or at 0 doesn't; a null GuildInfo, as after a dissolution, clears again.
    if (!GuildInfo || GuildInfo->GuildId != self.guildinfo.guild.guild_id)
        Clear();
    UpdateGuild(self);
}
void GuildModel::OnAreaInitialize(const field_menu_struct&, const area_data_struct&, const SelfPlayer& self) {
    // Clears even when the guild is the same, so histories, the other guild's members and the end
    // of the wait must be fetched or worked out again.
    Clear();
    UpdateGuild(self);
}
void GuildModel::OnBlockChange(const block_data_struct&, const SelfPlayer& self) {
    Clear();
    UpdateGuild(self);
}
void GuildModel::OnCreated(std::uint32_t result, const GuildRecord& guild) {
    if (result == 0)
        UpdateAll(guild.guild, guild.member, guild.request, guild.setting);
}
void GuildModel::OnDissolved(std::uint32_t result) {
    if (result == 0)
        Clear();
}

void GuildModel::UpdateHeader(const Header& guild) {
    // Worked out before GuildInfo is replaced, since afterwards the player would already belong to
    // the guild. It is true when a player without a guild gets the header of one they applied to;
    // right after Clear there are no requests, so nothing is announced.
    const bool isTakenIn = !IsBelongingGuild() && OwnedGuildRequestInfoDict.Contains(guild.guild_id);
    GuildInfo = Shared<Models::GuildInfo>::Make(guild);
    Zoz::Config::GetGameConfig().OpenGuildChat.SetValue(IsBelongingGuild());  // the chat shows it from the start on
    OnUpdateGuildInfoDict.Raise();
    if (isTakenIn)
        UINotificationPopupMessage::TellOnTheWay(
            FormatText(Zoz::TextOf("DIC_GUILD_APPLICATION_ACCEPTED"), guild.guild_name));
}
void GuildModel::UpdateSetting(const Setting& setting) {
    GuildSettingInfo = Shared<Models::GuildSettingInfo>::Make(setting);
}

// ---- Members

static void Fill(GuildModel::Members& list, const std::vector<guild_member_information_struct>& members) {
    // New objects replace the old ones, so a member fetched earlier with GetGuildMember no longer
    // follows the list. Should an account come twice, the later record stays.
    list.Clear();
    for (const auto& member : members)
        list[member.account_id] = Shared<GuildMemberInfo>::Make(member);
}
void GuildModel::UpdateMembers(const MemberRecords& members) {
    Fill(GuildMemberInfoDict, members);
    // This event stands for a wholly new list; a removal or a change of level raises
    // OnUpdateGuildMemberInfoDict.
    OnUpdateGuildMemberData.Raise();
}
void GuildModel::OnMembersUpdated(std::uint32_t, const MemberRecords& members) {
    UpdateMembers(members);
}
void GuildModel::OnOtherMembers(const MemberRecords& members) {
    Fill(OtherGuildMemberInfoDict, members);
    OnUpdateOtherGuildMemberInfoDict.Raise();
}

void GuildModel::OnMemberLeft(std::uint32_t accountId, std::uint32_t result) {
    // Erase tells whether the member was listed, so a repeated message raises nothing.
    if (result == 0 && GuildMemberInfoDict.Erase(accountId))
        OnUpdateGuildMemberInfoDict.Raise();
}
void GuildModel::OnAuthUpdated(std::uint32_t accountId, std::uint32_t authLevel) {
    const auto member = GetGuildMember(accountId);
    // An unknown member or an unchanged level raises nothing. Otherwise the object is changed in
    // place, so whoever holds it sees the new level.
    if (!member || member->AuthLevel == authLevel)
        return;
    member->AuthLevel = authLevel;
    OnUpdateGuildMemberInfoDict.Raise();
}

void GuildModel::OnDailyStamp(std::uint32_t result, std::uint64_t timestamp) {
    if (result != 0)
        return;
    // Counted here without waiting for a new header. The stamp set below makes CanGuildLogin
    // answer false until the next guild day.
    if (GuildInfo)
        ++GuildInfo->LoginMemberCount;
    if (const auto self = SelfGuildMemberInfo())
        self->DailyTimestamp = MillisecondsToLocalDate(timestamp);
    OnUpdateLoginMemberCount.Raise();
}

// The old master keeps the level until the server sends the members anew.
void GuildModel::OnMasterTransferred(std::uint32_t result, std::uint32_t accountId) {
    if (result != 0)
        return;
    // Looked up in the list held now: when the new master isn't in it, the id is still taken and
    // the name is left empty.
    const auto master = GetGuildMember(accountId);
    if (GuildInfo) {
        GuildInfo->MasterId = accountId;
        GuildInfo->MasterName = master ? master->Name : "";
    }
    if (master)
        master->AuthLevel = enum_guild_auth_level::master;
    OnUpdateGuildMemberTransferDict.Raise();
}

void GuildModel::OnPlayerInformation(std::uint32_t result, const target_field_player_information_struct& target) {
    // IsBelongingGuild is tested before GuildInfo is used, which is null after Clear. Answers
    // about players of other guilds are dropped.
    if (result == enum_result_state::error_player_not_found || !IsBelongingGuild() ||
        GuildInfo->GuildId != target.guild_info.guild_id)
        return;
    const auto member = GetGuildMember(target.member_info.account_id);
    if (!member)
        return;
    // For someone who is online the present moment counts as last seen, not the time sent.
    member->LastGuildLoginDate =
        target.last_login.logined ? GameTime::DateTimeNow() : ToLocalDate(target.last_login.time);
    OnUpdateGuildMemberInfoDict.Raise();
}

void GuildModel::OnKickoutFlag(std::uint32_t, bool isKickedOut) {
    // There may be no own player in the field; the event is raised either way.
    if (const auto self = TheField::Self())
        self->SetBeKickoutFlag(isKickedOut);
    OnUpdateBeKickoutGuildFlag.Raise();
}

Shared<GuildMemberInfo> GuildModel::GetGuildMember(std::uint32_t Id) const {
    const auto* member = GuildMemberInfoDict.Find(Id);
    return member ? *member : nullptr;
}
Shared<GuildMemberInfo> GuildModel::SelfGuildMemberInfo() const {
    // Null also when the player isn't in the list, as before the first members arrive, so callers
    // must check.
    return IsBelongingGuild() ? GetGuildMember(UserInfoModel::Get().AccountId) : nullptr;
}
Shared<GuildMemberInfo> GuildModel::GetGuildMaster(Ptr<const Models::GuildInfo> guildInfo) const {
    if (!guildInfo)
        guildInfo = GuildInfo.get();
    // The search covers the own guild's members, whichever header is given.
    return guildInfo ? GetGuildMember(guildInfo->MasterId) : nullptr;
}
std::vector<std::uint32_t> GuildModel::GetGuildMemberIds() const {
    std::vector<std::uint32_t> ids;
    for (const auto& [id, member] : GuildMemberInfoDict)
        ids.push_back(id);
    return ids;
}
std::uint32_t GuildModel::GetOnlineGuildMemberNum() const {
    return static_cast<std::uint32_t>(std::count_if(GuildMemberInfoDict.begin(), GuildMemberInfoDict.end(),
                                                    [](const auto& entry) { return entry.second->isLogin; }));
}
bool GuildModel::CheckMemberFull() const {
    // Without a header the guild counts as full, and MemberMax isn't read.
    return !GuildInfo || GetGuildMemberNum() >= GuildInfo->MemberMax;
}
std::uint32_t GuildModel::GetGuildPointNum() const {
    constexpr std::uint64_t guildPoint = 14'000'000'000;
    const auto* held = ItemInventoryModel::Get().StackItemInventoryInfoDic.Find(guildPoint);
    return held ? (*held)->Count : 0;
}

// A guild's day begins at the hour of the setting, and a stamp before it belongs to the day before.
bool GuildModel::CanGuildLogin() const {
    const auto self = SelfGuildMemberInfo();
    if (!self)
        return false;
    const std::int64_t beginsAt = Zoz::GameSettings::Get<std::uint8_t>("GUILD_LOGIN_DATE_CHANGE_HOUR", 0, "0") *
                                  std::int64_t{3600} * DateTime::kTicksPerSecond;
    // With a change at 4:00, a stamp at 3:00 on the 10th is shifted to 23:00 on the 9th and
    // belongs to that day, so the next is allowed after 4:00 on the 10th. A stamp at 5:00 on the
    // 10th allows the next after 4:00 on the 11th.
    const DateTime stampedDay = DateTime{self->DailyTimestamp.ticks - beginsAt}.Date();
    return GameTime::DateTimeNow().ticks > stampedDay.ticks + beginsAt + DateTime::kTicksPerDay;
}

// ---- History

void GuildModel::OnHistory(const guild_history_information_struct& history) {
    // One message carries comments and notices, so these three are refilled together; the enigma
    // comments aren't part of it and stay.
    GuildHistoryDict.Clear();
    GuildCommentHistoryDict.Clear();
    GuildNotifyHistoryDict.Clear();
    for (const auto& record : history.history) {
        const auto entry = Shared<GuildHistoryInfo>::Make(record);
        GuildHistoryDict[entry->HistoryId] = entry;
        auto& half = entry->LogType == enum_guild_log_type::comment ? GuildCommentHistoryDict : GuildNotifyHistoryDict;
        // A separate copy, so a change to the entry in one dictionary, such as to IsAddDraw,
        // doesn't reach the other.
        half[entry->HistoryId] = Shared<GuildHistoryInfo>::Make(*entry);
    }
    OnUpdateGuildHistoryDict.Raise();
}

void GuildModel::OnEnigmaBoard(const std::vector<enigma_board_message_struct>& messages) {
    std::vector<const enigma_board_message_struct*> byAge;
    for (const auto& message : messages)
        byAge.push_back(&message);
    // Only pointers are sorted; they stay valid because messages outlives them and isn't changed.
    // Times 30, 10 and 20 are entered as 10, 20, 30, and equal times keep the server's order.
    std::stable_sort(byAge.begin(), byAge.end(),
                     [](const auto* a, const auto* b) { return a->created_at < b->created_at; });
    EnigmaCommentHistoryDict.Clear();
    for (const auto* message : byAge)
        EnigmaCommentHistoryDict[message->id] =
            Shared<GuildHistoryInfo>::Make(*message, GuildInfo ? GuildInfo->GuildId : 0);
    // The same event as in OnHistory, so it doesn't tell listeners which of the histories has
    // changed.
    OnUpdateGuildHistoryDict.Raise();
}

}  // namespace Norwend::Models
