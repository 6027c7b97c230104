/*
 * Keeps the guilds of this world: who is in them, what they earn, what is told of them, and how
 * they are stored. The first lookup loads the kept bytes, or founds sample guilds when there are
 * none; Store writes them back if they have changed. Earned points add up, and a season's points
 * are the difference from a baseline that NoteToday sets when a new season begins, so Earn and the
 * questions for points call NoteToday first. Names, leaders and the like are fetched from the
 * players when a guild is told.
 */
#include "Guilds.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <tuple>

#include "Days.h"
#include "ExplorerRanks.h"
#include "OtherRows.h"
#include "Packing.h"
#include "Players.h"
#include "Residents.h"
#include "Rewards.h"
#include "WorldTables.h"
#include "engine/Log.h"
#include "engine/WallClock.h"
#include "masterdata/GuildMissionAchievedRewardData.h"
#include "masterdata/GuildMissionConditionAchievedTotalPoint.h"
#include "masterdata/GuildMissionConditionTotalPoint.h"
#include "masterdata/GuildMissionData.h"
#include "masterdata/GuildMissionPersonalRewardData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "protocol/enum_guild_auth_level.h"
#include "protocol/enum_guild_log_type.h"
#include "protocol/enum_guild_permit.h"
#include "protocol/guild_history_information_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Rank = enum_guild_auth_level;

// ---- One of them

Guild::Member* Guild::Find(std::uint32_t account) {
    const auto member = std::find_if(members.begin(), members.end(),
                                     [=](const Member& candidate) { return candidate.account_id == account; });
    return member == members.end() ? nullptr : &*member;
}

Guild::Entry& Guild::Write(std::uint32_t type, std::uint32_t account, std::vector<std::string> keywords) {
    constexpr std::size_t kLongest = 1000;
    // The oldest entry goes first. The reference that is returned lasts until the next Write,
    // which may move the entries.
    if (history.size() >= kLongest)
        history.erase(history.begin());
    // Ids come from a counter and not from the size, so they go on rising when old entries are
    // dropped.
    return history.emplace_back(Entry{++written, Id(), account, std::move(keywords), {}, type, NowInSeconds()});
}

// ---- All of them

Guilds::Guilds(Players& players) : players_(players) {}
Guilds::~Guilds() = default;

std::map<std::uint32_t, Guild>& Guilds::All() {
    if (!isLoaded_)
        Load();
    return guilds_;
}
Guild* Guilds::Find(std::uint32_t id) {
    const auto found = All().find(id);
    return found == guilds_.end() ? nullptr : &found->second;
}
Guild* Guilds::Of(std::uint32_t account) {
    for (auto& [id, guild] : All())
        if (guild.Find(account))
            return &guild;
    return nullptr;
}

Guild& Guilds::Found(const std::string& name) {
    // All runs before the increment, so a first call loads the kept founded_ and then raises it;
    // the other way round Load would overwrite the new number.
    Guild& guild = All()[++founded_];
    guild.head.guild_id = founded_;
    guild.head.guild_name = name;
    guild.head.guild_level = 1;
    guild.head.member_max = 30;
    guild.head.created_at = NowInSeconds();
    return guild;
}
void Guilds::Enter(Guild& guild, std::uint32_t account, std::uint32_t rank) {
    auto& member = guild.members.emplace_back();
    member.account_id = account;
    member.guild_id = guild.Id();
    member.authlevel = rank;
    member.establish_at = NowInSeconds();
    // Leave has kept these, so the daily stamp and its count survive a change of guild.
    if (const auto stamp = stamps_.find(account); stamp != stamps_.end())
        std::tie(member.daily_timestamp, member.daily_continue) = stamp->second;
    // His contribute starts at 0 again. With an old baseline of 300, PointsOf would compute 0 -
    // 300, which wraps round to 4294966996.
    season_.members.erase(account);
    if (rank == Rank::master)
        guild.head.master_id = account;
    for (auto& [id, any] : guilds_)  // he looks for no other one any more
        std::erase_if(any.requests, [=](const auto& request) { return request.accept_account_id == account; });
}
void Guilds::Leave(Guild& guild, std::uint32_t account) {
    // This has to come before the erasing, which ends the member. The guild keeps the points he
    // has brought in.
    if (const auto* member = guild.Find(account))
        stamps_[account] = {member->daily_timestamp, member->daily_continue};
    std::erase_if(guild.members, [=](const auto& member) { return member.account_id == account; });
}

void Guilds::Earn(Guild& guild, std::uint32_t account, std::uint32_t points) {
    constexpr std::uint32_t kForALevel = 500, kHighest = 20;
    auto* member = guild.Find(account);
    if (!member)
        return;
    // Comes before the adding, so that if a season begins just now, these points fall into it and
    // not into its baseline.
    NoteToday();
    member->contribute += points;
    guild.head.guild_contribute += points;
    // A level takes 500 points, from level 1 up to 20: 1240 points give 1240 / 500 + 1 = 3.
    const std::uint32_t level = std::min(guild.head.guild_contribute / kForALevel + 1, kHighest);
    // Runs once for each level gained, so that each gets its entry; a guild that is already higher
    // keeps its level.
    for (; guild.head.guild_level < level; ++guild.head.guild_level)
        guild.Write(enum_guild_log_type::level_up, account, {std::to_string(guild.head.guild_level + 1)});
    SendReached(guild, account);
}

// Whoever earns nothing while a season lasts has no points in it.
void Guilds::NoteToday() {
    if (!Days().NoteToday(season_.day, Term::Season))
        return;
    season_.last.clear();
    for (const auto& [id, guild] : All()) {
        // The old baseline is still needed here, before it is replaced at the end of the loop.
        season_.last[id] = guild.head.guild_contribute - season_.guilds[id];
        // Residents get no new baseline, so their points count in the new season too, and the
        // guild's baseline is lowered by them. With 2380 in all, 1000 of them from residents, it
        // becomes 1380, and the guild starts the season at 1000 instead of 0.
        std::uint32_t always = 0;
        for (const Guild::Member& member : guild.members)
            if (FindResident(member.account_id))
                always += member.contribute;
            else
                season_.members[member.account_id] = member.contribute;
        // The min keeps the subtraction from wrapping when residents hold more than the guild.
        season_.guilds[id] = guild.head.guild_contribute - std::min(always, guild.head.guild_contribute);
    }
}
std::uint32_t Guilds::PointsOf(const Guild& guild) {
    NoteToday();
    // A guild founded since the season began has no baseline; the lookup makes one of 0, so all
    // its points count.
    return guild.head.guild_contribute - season_.guilds[guild.Id()];
}
std::uint32_t Guilds::PointsOf(const Guild::Member& member) {
    NoteToday();
    return member.contribute - season_.members[member.account_id];
}
std::uint32_t Guilds::LastPointsOf(const Guild& guild) {
    NoteToday();
    return season_.last[guild.Id()];
}

template <class Rows>
static std::vector<ScoreStep> StepsOf(const Rows& rows) {
    std::vector<ScoreStep> steps;
    for (const auto& row : rows) {
        steps.push_back({OrEmpty(row.condition).totalPoint});
        for (const auto& item : row.items)
            AddTo(steps.back().rewards, item.code, item.count);
    }
    return steps;
}
void Guilds::SendReached(Guild& guild, std::uint32_t account) {
    const auto& tables = WorldTables();
    for (const auto& [season, mission] : tables.GuildMissionSeasonTable) {
        const auto own = StepsOf(tables.GuildMissionPersonalRewardTable.Find(mission->rewardCodePerson));
        const auto all = StepsOf(tables.PartialData->GuildMissionAchievedRewardTable.Find(mission->rewardCodeAchieved));
        for (const Guild::Member& member : guild.members) {
            if (FindResident(member.account_id))
                continue;
            Player& player = players_.Find(member.account_id);
            // Earn has changed the points of this one member and those of the guild, so the
            // personal steps go to him alone and the common ones to each player in it.
            if (player.id == account)
                LocalWorld::SendReached(player, ScoreList::GuildMission, season, PointsOf(member), own,
                                        "For what you have done: " + mission->name.Str());
            // LocalWorld:: reaches the free function, which this method's own name would hide.
            LocalWorld::SendReached(player, ScoreList::GuildMissionOfAll, season, PointsOf(guild), all,
                                    "For what your guild has done: " + mission->name.Str());
        }
    }
}

// ---- What is told

std::int64_t Guilds::DaysSince(std::uint64_t stamp) {
    // A day begins at the set hour, not at midnight. With 5, a stamp at 04:30 counts as 23:30 of
    // the day before and one at 05:10 as 00:10 of the day itself, so these 40 minutes make a
    // difference of 1.
    const auto hour = static_cast<double>(WorldSetting("GUILD_LOGIN_DATE_CHANGE_HOUR"));
    const auto dayOf = [=](std::uint64_t time) {
        const DateTime local = WallClock::ToLocal(DateTime::FromUnixMilliseconds(static_cast<std::int64_t>(time)));
        return local.AddSeconds(-hour * 3600).ticks / DateTime::kTicksPerDay;
    };
    return dayOf(Now()) - dayOf(stamp);
}
guild_data_information_struct Guilds::HeadOf(const Guild& guild) {
    // A copy: what depends on the players is filled in for the telling, and the kept head stays as
    // it is.
    auto head = guild.head;
    head.master_name = players_.NameOf(head.master_id);
    head.leader_character = players_.LeaderOf(head.master_id);
    head.member_num = static_cast<std::uint32_t>(guild.members.size());
    head.member_daily_count = static_cast<std::uint32_t>(
        std::count_if(guild.members.begin(), guild.members.end(),
                      [](const Guild::Member& member) { return !DaysSince(member.daily_timestamp); }));
    return head;
}
std::vector<Guild::Member> Guilds::MembersOf(Guild& guild) {
    // Unlike in HeadOf, the kept members themselves are updated, and the caller gets a copy of
    // them.
    for (auto& member : guild.members) {
        member.name = players_.NameOf(member.account_id);
        member.leader_character = players_.LeaderOf(member.account_id);
        member.explorer_rank = ExplorerRankOf(players_, member.account_id).rank;
        member.last_login = LastLoginOf(players_, member.account_id);
        member.stateflag = StateOf(players_, member.account_id);
        // A stamp of yesterday can still be continued today; from two days on the series is
        // broken.
        if (DaysSince(member.daily_timestamp) > 1)
            member.daily_continue = 0;
    }
    return guild.members;
}
std::vector<Guild::Request> Guilds::RequestsOf(std::uint32_t account) {
    std::vector<Guild::Request> requests;
    for (const auto& [id, guild] : All())
        for (Guild::Request request : guild.requests)
            if (request.accept_account_id == account) {
                request.guild_data = {HeadOf(guild), guild.setting};
                requests.push_back(std::move(request));
            }
    return requests;
}
guild_information_struct Guilds::Tell(std::uint32_t account) {
    guild_information_struct told;
    if (Guild* guild = Of(account))
        told = {HeadOf(*guild), MembersOf(*guild), {}, guild->setting};
    told.request = RequestsOf(account);
    return told;
}

void Guilds::TellHistory(const Guild& guild, std::uint32_t but) {
    // Guilds are compared by address, so the caller has to pass the kept guild; a copy would reach
    // nobody.
    for (Player* player : players_.Connected())
        if (player->id != but && Of(player->id) == &guild)
            player->sender.A2C_request_get_guild_history({guild.history});
}

std::string Guilds::TextOf(const Duel& duel) {
    const auto sideOf = [this](const colosseum_history_result_struct& side) {
        Guild* guild = Of(side.account_id);
        const auto* member = guild ? guild->Find(side.account_id) : nullptr;
        const auto leader = players_.LeaderOf(side.account_id);
        return nlohmann::json{{"account_id", side.account_id},
                              {"authlevel", member ? member->authlevel : 0},
                              {"name", side.name},
                              {"result", side.state},
                              {"leader_character", {leader.code, leader.gender, leader.level}}};
    };
    return nlohmann::json{{"history_id", duel.id},
                          {"startdate", duel.starttime},
                          {"team1data", sideOf(duel.team1result)},
                          {"team2data", sideOf(duel.team2result)}}
        .dump();
}
std::string Guilds::TextOf(const Duel& duel, const std::string& comment) {
    const auto sideOf = [](const colosseum_history_result_struct& side) {
        // An array, so the order of the values is what tells them apart. The guild is the one
        // noted in the duel, not the one he is in now.
        return nlohmann::json{side.account_id, side.name, side.guild.guild_name, side.guild.flag_id, side.break_count};
    };
    return nlohmann::json{{"comment", comment},
                          {"historyid", duel.id},
                          {"replayrank", duel.replay_rank},
                          {"seasonid", duel.season_id},
                          {"starttime", duel.starttime},
                          {"team1", sideOf(duel.team1result)},
                          {"team2", sideOf(duel.team2result)}}
        .dump();
}

// ---- Those of this world

// What a guild has but no player has earned comes from the others in it, by their levels.
static void ShareAmongResidents(Guild& guild) {
    std::uint32_t left = guild.head.guild_contribute, levels = 0;
    for (const Guild::Member& member : guild.members)
        if (const Resident* resident = FindResident(member.account_id))
            levels += resident->level;
        else
            left -= std::min(left, member.contribute);
    for (Guild::Member& member : guild.members)
        if (const Resident* resident = FindResident(member.account_id)) {
            // Dividing what is left by the levels that are left loses nothing to rounding, since
            // the last resident takes the rest. 100 points among levels 10, 20 and 30: 100 * 10 /
            // 60 = 16, then 84 * 20 / 50 = 33, then 51 * 30 / 30 = 51.
            member.contribute = left * resident->level / levels;
            left -= member.contribute;
            levels -= resident->level;
        }
}

void Guilds::AddSamples() {
    struct Sample {
        const char *name, *comment;
        std::uint32_t permit, style, level, places;
        std::vector<std::uint32_t> members;  // in their order of ranks
    };
    using Permit = enum_guild_permit;
    const Sample samples[] = {
        {"Lantern Keepers",
         "We light the harbour, and each other's way.",
         Permit::able,
         1,
         5,
         30,
         {501, 502, 503, 505, 506}},
        {"The Open Gate", "Come in, put your boots anywhere.", Permit::disable, 0, 3, 20, {507, 508}},
        {"Quiet Oars", "Don't call us. We'll call you.", Permit::invite, 2, 11, 20, {509, 510}},
        {"Full Kettle", "There isn't a chair left, and we love it.", Permit::able, 3, 2, 2, {511, 512}}};
    constexpr std::uint32_t kRanks[] = {Rank::master, Rank::sub_master, Rank::ace, Rank::rank2, Rank::rank1};
    for (const Sample& sample : samples) {
        Guild& guild = Found(sample.name);
        guild.setting = {sample.permit, sample.style, 1, sample.level > 10 ? 2u : 0u, sample.comment, guild.Id()};
        guild.head.member_max = sample.places;
        guild.head.guild_level = sample.level;
        // Lies within the range that Earn gives this level: for level 5 it is 2380, and 2380 / 500
        // + 1 = 5.
        guild.head.guild_contribute = sample.level * 500 - 120;
        for (std::size_t i = 0; i < sample.members.size(); ++i) {
            const Resident& resident = *FindResident(sample.members[i]);
            if (hasOtherRows && resident.id == kResidents[2].id)
                continue;
            // The rank goes by the place in the list, so a resident who is left out leaves a gap
            // instead of moving the others up. kRanks has five ranks, the most members that a
            // sample may list.
            Enter(guild, resident.id, kRanks[i]);
            auto& member = guild.members.back();
            member.request_contribute = resident.level * 6;
            member.help_count = resident.level * 9;
            member.duel_count = resident.level * 2;
        }
        // Comes after the last Enter, since the shares depend on the levels of all residents in
        // the guild.
        ShareAmongResidents(guild);
        guild.Write(enum_guild_log_type::create, guild.head.master_id, {sample.name});
        guild.Write(enum_guild_log_type::comment, guild.head.master_id, {sample.comment});
        constexpr std::uint64_t kMonth = 30 * 24 * 3600;
        // Thirty days for each level: level 5 makes the guild 150 days old. The members and the
        // entries so far take over that time; the duel below is written afterwards and keeps the
        // present one.
        guild.head.created_at -= sample.level * kMonth;
        for (auto& member : guild.members)
            member.establish_at = guild.head.created_at;
        for (auto& entry : guild.history)
            entry.created_at = guild.head.created_at;
        guild.Write(enum_guild_log_type::duel, sample.members[1], {"Who crosses cards with me?<[_-_]>0"});
    }
}

// ---- Kept as the game of an account that nobody has

static constexpr std::uint32_t kPlace = 0xffffffff;

void Guilds::Load() {
    // Set first, since AddSamples calls Found, and that calls All, which would otherwise load
    // again without end.
    isLoaded_ = true;
    kept_ = players_.accounts.LoadGame(kPlace);
    try {
        // The order of the fields has to match the one in which Store packs them.
        if (Unpacker unpack(kept_); !kept_.empty())
            unpack(guilds_, founded_, gifts, expelled, season_, stamps_);
    } catch (const Norwend::Network::DecodeException& error) {
        Log::Warning(std::string("Guilds begin anew, since another version kept them: ") + error.what());
        // Guilds that were read before the failure go as well, so that the samples are added
        // below.
        guilds_.clear();
    }
    if (guilds_.empty())
        AddSamples();
    for (auto& [id, guild] : guilds_) {
        std::uint32_t earned = 0;
        for (const Guild::Member& member : guild.members)
            earned += member.contribute;
        if (earned > guild.head.guild_contribute)  // so an earlier version had it
            ShareAmongResidents(guild);
    }
    if (season_.day)
        return;
    // An earlier version counted all points, and didn't note when: somebody has had his stamp there on most days.
    season_.day = static_cast<std::uint64_t>(Days().Today());
    std::uint64_t lastStamp = 0;
    for (const auto& [id, guild] : guilds_) {
        season_.last[id] = guild.head.guild_contribute;
        for (const Guild::Member& member : guild.members)
            lastStamp = std::max(lastStamp, member.daily_timestamp);
    }
    // With the last stamp as its day, the next NoteToday can tell whether a season has begun
    // since; without any stamp, today stands.
    if (lastStamp)
        season_.day = Days::Of(lastStamp);
}
void Guilds::Store() {
    // Before loading, guilds_ is empty, and packing it would overwrite the kept guilds.
    if (!isLoaded_)
        return;
    Packer pack;
    pack(guilds_, founded_, gifts, expelled, season_, stamps_);
    // Equal bytes cost no write. kept_ changes after SaveGame, so if that throws, the next Store
    // tries again.
    if (std::string bytes = pack.Bytes(); bytes != kept_) {
        players_.accounts.SaveGame(kPlace, bytes);
        kept_ = std::move(bytes);
    }
}

}  // namespace LocalWorld
