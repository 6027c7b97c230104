/*
 * Sorts the members of the own or the other guild by the key chosen for that list, and turns
 * levels, ranks and flags into what windows show. One table ties each pair of sort keys to its
 * label and to the number compared. SortChange finds a row by the position of its label and joins
 * it with the direction that both lists share; GuildMemberSortList later builds a new list from
 * the stored key and leaves the dictionaries as they are.
 */
#include <algorithm>

#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/GuildFlagData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "models/guild/GuildModel.h"
#include "protocol/enum_guild_auth_level.h"
#include "sound/ChoiceSounds.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

// In which order members are listed, and how windows show members and guilds.

namespace Norwend::Models {

using Key = GuildModel::MemberSortKey;
using Zoz::StringTableHelper;
using Zoz::TextOf;
using Zoz::UIUtility;

struct MemberSort {
    Key ascending;  // the descending one follows it
    const char* label;
    std::int64_t (*value)(const GuildMemberInfo& member);
};
// Values are widened to 64 bits so that one function type serves dates and counters without loss.
// The row order counts: LoadSortLabels copies it and SortChange indexes with it.
static constexpr MemberSort kSorts[] = {
    {Key::Default, "DIC_SORTKEY_DEFAULT", nullptr},  // as the server lists them
    {Key::LastLogin, "DIC_FRIEND_CELL_LAST_LOGIN", [](const auto& member) { return member.LastGuildLoginDate.ticks; }},
    {Key::TotalHelp, "DIC_GUILD_MEMBER_CELL_TOTAL_HELP",
     [](const auto& member) { return std::int64_t{member.TotalHelpLabel}; }},
    {Key::TotalGuildDuel, "DIC_GUILD_MEMBER_CELL_TOTAL_GUILD_DUEL",
     [](const auto& member) { return std::int64_t{member.TotalGuildDuel}; }},
    {Key::TotalPresent, "DIC_GUILD_MEMBER_CELL_TOTAL_PRESENT",
     [](const auto& member) { return std::int64_t{member.TotalPresent}; }},
    {Key::TotalContribute, "DIC_GUILD_MEMBER_CELL_TOTAL_ONTRIBUTE",
     [](const auto& member) { return std::int64_t{member.TotalContribute}; }},
};

// Holds only while the enum puts each descending key right after its ascending one; a key inserted
// between them would be taken for the wrong direction.
static Key Descending(Key ascending) {
    return Key(static_cast<std::int32_t>(ascending) + 1);
}
// Finds the row for either direction, or gives null for a key that has no row.
static const MemberSort* FindSort(Key key) {
    const auto* sort = std::find_if(std::begin(kSorts), std::end(kSorts), [key](const MemberSort& candidate) {
        return key == candidate.ascending || key == Descending(candidate.ascending);
    });
    return sort == std::end(kSorts) ? nullptr : sort;
}

// Appends to the labels, so it is meant to run once, as the constructor does.
void GuildModel::LoadSortLabels() {
    for (const MemberSort& sort : kSorts)
        sortKeyLabel_.push_back(StringTableHelper::Get(sort.label));
}

Key GuildModel::GetSortDictKey(MemberSortKey sortTypeKey) {
    const auto* sort = FindSort(sortTypeKey);
    return sort ? sort->ascending : Key::None;
}

void GuildModel::SortChange(const std::string& sortName, bool myGuild) {
    PlayChoiceSounds();
    const auto label = std::find(sortKeyLabel_.begin(), sortKeyLabel_.end(), sortName);
    // An unknown label leaves the sort as it was, though the sound has been played.
    if (label == sortKeyLabel_.end())
        return;
    // The label at index 2 belongs to row 2, TotalHelp; with isDesc_ set, the key right after it
    // is stored.
    const Key ascending = kSorts[label - sortKeyLabel_.begin()].ascending;
    (myGuild ? MyMemberSort : OtherMemberSort) = isDesc_ ? Descending(ascending) : ascending;
}

void GuildModel::SetIsDesc(bool isDesc) {
    if (isDesc == isDesc_)
        return;
    isDesc_ = isDesc;
    // One direction serves both lists, so both keys move to the other key of their row; a key
    // without a row stays.
    for (Key* key : {&MyMemberSort, &OtherMemberSort})
        if (const Key ascending = GetSortDictKey(*key); ascending != Key::None)
            *key = isDesc ? Descending(ascending) : ascending;
}

std::vector<Shared<GuildMemberInfo>> GuildModel::GuildMemberSortList(bool myGuild) const {
    std::vector<Shared<GuildMemberInfo>> members;
    for (const auto& [id, member] : myGuild ? GuildMemberInfoDict : OtherGuildMemberInfoDict)
        members.push_back(member);
    const Key key = myGuild ? MyMemberSort : OtherMemberSort;
    const auto* sort = FindSort(key);
    const bool isDescending = sort && key != sort->ascending;
    // The stable sort keeps the dictionary's order among equals in both directions: 5, 9, 5
    // becomes 5, 5, 9 ascending and 9, 5, 5 descending. Default has no value to compare, so its
    // descending form just reverses the list.
    if (sort && sort->value)
        std::stable_sort(members.begin(), members.end(), [&](const auto& a, const auto& b) {
            return isDescending ? sort->value(*a) > sort->value(*b) : sort->value(*a) < sort->value(*b);
        });
    else if (isDescending)
        std::reverse(members.begin(), members.end());
    return members;
}

// ---- Looks

static const char* RankKey(std::uint32_t authLevel) {
    using Level = Network::mission_protocol::enum_guild_auth_level;
    // Null tells both callers that the level has no rank to show.
    switch (authLevel) {
        case Level::master:
            return "DIC_GUILD_MEMBER_RANK_ICON_MASTER";
        case Level::sub_master:
            return "DIC_GUILD_MEMBER_RANK_ICON_SUBMASTER";
        case Level::ace:
            return "DIC_GUILD_MEMBER_RANK_ICON_ACE";
        case Level::rank1:
            return "DIC_GUILD_MEMBER_RANK_ICON_1";
        case Level::rank2:
            return "DIC_GUILD_MEMBER_RANK_ICON_2";
        default:
            return nullptr;
    }
}
std::string GuildModel::GetRankName(std::uint32_t authLevel) {
    const char* key = RankKey(authLevel);
    return key ? TextOf(key) : std::string();
}
void GuildModel::SetRankIcon(std::uint32_t authLevel, OrNull<Sprite> memberRankIcon, OrNull<Label> memberRankLabel) {
    const bool isMaster = authLevel == Network::mission_protocol::enum_guild_auth_level::master;
    UIUtility::SetLabelText(memberRankLabel, GetRankName(authLevel));
    // A level without a key hides the icon; its label has just been given an empty text.
    UIUtility::SetActive(memberRankIcon.Get(), RankKey(authLevel));
    if (RankKey(authLevel))
        UIUtility::SetSprite(memberRankIcon, isMaster ? "member_class_icon01" : "member_class_icon02");
}

std::string GuildModel::GetRankingText(bool empty, std::uint32_t rankingNum) {
    return empty ? StringTableHelper::Get("DIC_GUILD_MISSION_EMPTY_RANKING_FORMAT")
                 : FormatText(StringTableHelper::Get("DIC_GUILD_MISSION_RANKING_FORMAT"), rankingNum);
}
std::string GuildModel::GetPointText(bool empty, std::uint32_t point) {
    return empty ? StringTableHelper::Get("DIC_GUILD_MISSION_EMPTY_POINT_FORMAT")
                 : FormatText(StringTableHelper::Get("DIC_GUILD_MISSION_POINT_FORMAT"), point);
}

void GuildModel::SetupGuildFlagAndName(OrNull<UIIcon> flagIcon, OrNull<Label> guildNameLabel,
                                       Ptr<const NorwendData::GuildFlagData> flagData, const std::string& guildName) {
    // Without flag data the icon is hidden rather than left with an earlier guild's flag; the name
    // is set all the same.
    UIUtility::SetActive(flagIcon.Get(), static_cast<bool>(flagData));
    if (flagIcon && flagData)
        flagIcon->Set(flagData->icon);
    UIUtility::SetLabelText(guildNameLabel, guildName);
}

}  // namespace Norwend::Models
