/*
 * Decides which parties fit the player's filter and gathers the players who could be invited. The
 * filter is two bit masks, purpose and mood, kept in the game config, so it is shared by whatever
 * reads those settings. Candidates come from the players in view, the guild or the friends,
 * without those already in the party, and are all turned into FieldPartyMemberInfo.
 */
#include "core/settings/Config.h"
#include "masterdata/StringTableHelper.h"
#include "models/TheField.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "models/party/FieldPartyModel.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/objects/FieldObjectData.h"

// Parties that suit the player, and players who may suit a party.

namespace Norwend::Models {

using Zoz::Config;

// ---- Parties

void FieldPartyModel::UpdateFilterOptions(std::uint64_t purpose, std::uint64_t mood) {
    Config::GetGameConfig().FieldPartyPurposeTypeFilter.SetValue(static_cast<std::int64_t>(purpose));
    Config::GetGameConfig().FieldPartyMoodTypeFilter.SetValue(static_cast<std::int64_t>(mood));
    // Raised after both values are stored, so that listeners don't read a half-changed filter.
    onPartySearchFilterChanged.Raise();
}

static std::int64_t PurposeFilter() {
    return Config::GetGameConfig().FieldPartyPurposeTypeFilter.value();
}
static std::int64_t MoodFilter() {
    return Config::GetGameConfig().FieldPartyMoodTypeFilter.value();
}
bool FieldPartyModel::IsContainsPurpose(std::uint32_t type) {
    // One common bit is enough. Filter 6 accepts type 2, since 6 & 2 is 2, but not type 1, since 6
    // & 1 is 0; filter 0 accepts any type.
    return !PurposeFilter() || PurposeFilter() & type;
}
bool FieldPartyModel::IsContainsMood(std::uint32_t type) {
    return !MoodFilter() || MoodFilter() & type;
}

// A party that is open to everything suits everybody; what a party leaves open isn't asked about.
bool FieldPartyModel::IsMatchFilter(std::uint32_t purpose, std::uint32_t mood) const {
    // One of the two is enough, and the other is then not checked: a party for all purposes with
    // mood 2 passes a mood filter of 4.
    if (purpose == purposes_.All() || mood == moods_.All())
        return true;
    if (!purpose && mood)
        return IsContainsMood(mood);
    if (purpose && !mood)
        return IsContainsPurpose(purpose);
    return IsContainsPurpose(purpose) && IsContainsMood(mood);
}
bool FieldPartyModel::HasAppliedFilter() const {
    // Both masks at 0, or both at All(), count as no filter.
    return (PurposeFilter() || MoodFilter()) &&
           (static_cast<std::uint32_t>(PurposeFilter()) != purposes_.All() || MoodFilter() != moods_.All());
}

std::int32_t FieldPartyModel::GetPartyAnounceTimeSetting() {
    return Config::GetGameConfig().AutoPartyAnounceTimeType.value();
}
bool FieldPartyModel::SetPartyAnounceTimeSetting(std::int32_t level) {
    if (level < 0 || level > 4)
        return false;
    Config::GetGameConfig().AutoPartyAnounceTimeType.SetValue(level);
    return true;
}

// ---- Players

std::vector<Ref<Zoz::FieldObjectData>> FieldPartyModel::GetPlayersInView(bool areMembers) const {
    std::vector<Ref<Zoz::FieldObjectData>> players;
    // Characters without an account id or character data are left out, whichever group is asked
    // for.
    for (const auto& player : TheField::Characters())
        if (!player->IsSelf() && player->AccountID() && player->charaData() &&
            IsInSameParty(player->AccountID()) == areMembers)
            players.push_back(player);
    return players;
}
bool FieldPartyModel::ExistAllPartyMembersInSameArea() const {
    // The 1 is the player, whom GetPlayersInView leaves out: a party of 4 needs 3 others in view.
    // Without a party this compares 0 with 1 and gives false.
    return GetFieldPartyMemberCount() == GetPlayersInView(true).size() + 1;
}

static FieldPartyModel::Candidates Nobody(const char* key) {
    // The getters that end here open a dialog, so they shouldn't be called just to look.
    CommonDialogManager::Open_Ok(Zoz::StringTableHelper::Get(key));
    return std::nullopt;
}

FieldPartyModel::Candidates FieldPartyModel::GetAreaPlayerInfoAsPartyMemberInfo() const {
    std::vector<FieldPartyMemberInfo> candidates;
    for (const auto& player : GetPlayersInView(false))
        candidates.emplace_back(*player);
    return candidates.empty() ? Nobody("DIC_FIELD_PARTY_DIALOG_SEARCH_NOTH_IN_NEAR") : candidates;
}

FieldPartyModel::Candidates FieldPartyModel::GetPalyerFromGuildAsPartyMemberInfo() const {
    const auto& guild = GuildModel::Get();
    const std::string name = guild.GuildInfo ? guild.GuildInfo->GuildName : "";
    const std::uint64_t flag = guild.GuildSettingInfo ? guild.GuildSettingInfo->FlagID : 0;
    std::vector<FieldPartyMemberInfo> candidates;
    // The player's own id needs its own test, because without a party IsInSameParty is false for
    // everybody.
    for (const auto& [id, member] : guild.GuildMemberInfoDict)
        if (id != UserInfoModel::Get().AccountId && !IsInSameParty(id))
            candidates.emplace_back(*member, name, flag);
    return candidates.empty() ? Nobody("DIC_FIELD_PARTY_DIALOG_SEARCH_NOTH_IN_GUILD") : candidates;
}

// Empty, without a word, when all friends are in the party already.
FieldPartyModel::Candidates FieldPartyModel::GetPalyerFromFriendAsPartyMemberInfo() const {
    const auto& friends = FriendModel::Get().FriendInfoDict;
    if (friends.empty())
        return Nobody("DIC_FIELD_PARTY_DIALOG_SEARCH_NOTH_IN_FRIEND");
    std::vector<FieldPartyMemberInfo> candidates;
    for (const auto& [id, player] : friends)
        if (!IsInSameParty(id))
            candidates.emplace_back(*player);
    return candidates;
}

}  // namespace Norwend::Models
