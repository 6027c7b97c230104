/*
 * Turns guild log entries and board messages into one kind of history entry. For two log types the
 * first keyword is a JSON text that holds a replay; the readers throw at the first thing they
 * can't use, and Attempt turns that into an empty optional. A broken replay thus costs the entry
 * its replay but not the entry itself, and an unreadable team costs the replay just that team.
 */
#include "GuildHistoryInfo.h"

#include <nlohmann/json.hpp>

#include "engine/ParseText.h"
#include "protocol/enigma_board_message_struct.h"
#include "protocol/enum_guild_log_type.h"
#include "protocol/guild_history_data_struct.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Json = nlohmann::json;

// ---- Replays. Numbers come as such or as texts of digits.

static std::string TextOf(const Json& value) {
    // A string comes back without its quotes and other plain values are dumped, so the number 12
    // and the string "12" both give the digits 12. Arrays, objects and null throw.
    if (value.is_string())
        return value.get<std::string>();
    if (value.is_structured() || value.is_null())
        throw std::invalid_argument("no plain value");
    return value.dump();
}
template <class T>
static T NumberOf(const Json& value) {
    if (const auto number = ParseNumber<T>(TextOf(value)))
        return *number;
    throw std::invalid_argument("no number");
}

// Nothing for what can't be read.
template <class F>
static auto Attempt(F read) -> std::optional<decltype(read())> {
    try {
        // The JSON library's errors derive from std::exception, so bad syntax or a missing key
        // ends here just as the throws above do.
        return read();
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

static GuildHistoryInfo::ReplayTeamData ReadTeam(const Json& json) {
    GuildHistoryInfo::ReplayTeamData team;
    // On a constant object, at throws for a missing key, while operator[] would be undefined
    // there.
    team.AccountId = NumberOf<std::uint32_t>(json.at("account_id"));
    team.AuthLevel = NumberOf<std::uint32_t>(json.at("authlevel"));
    team.Name = TextOf(json.at("name"));
    team.Result = NumberOf<std::uint32_t>(json.at("result"));
    const Json& leader = json.at("leader_character");
    // The leader is an array read by position, and fewer than three numbers make the team
    // unreadable.
    team.LeaderCharacter = {NumberOf<std::uint64_t>(leader.at(0)), NumberOf<std::uint32_t>(leader.at(1)),
                            NumberOf<std::uint32_t>(leader.at(2))};
    team.LeaderCharacterData = FindLeaderCharacter(team.LeaderCharacter);
    return team;
}
static GuildHistoryInfo::ReplayData ReadReplay(const std::string& text) {
    const Json json = Json::parse(text);
    const auto readTeam = [&](const char* key) {
        // The key is looked up outside Attempt: a missing team fails the whole replay, an
        // unreadable one leaves just that team empty.
        const Json& team = json.at(key);
        return Attempt([&] { return ReadTeam(team); });
    };
    return {NumberOf<std::uint32_t>(json.at("history_id")), NumberOf<std::uint64_t>(json.at("startdate")),
            readTeam("team1data"), readTeam("team2data")};
}

static GuildHistoryInfo::ShareReplayTeamData ReadSharedTeam(const Json& json) {
    // A shared team is an array read by position and no object; the fifth number alone may be
    // negative.
    return {NumberOf<std::uint32_t>(json.at(0)), TextOf(json.at(1)), TextOf(json.at(2)),
            NumberOf<std::uint32_t>(json.at(3)), NumberOf<std::int32_t>(json.at(4))};
}
static GuildHistoryInfo::ShareReplayData ReadSharedReplay(const std::string& text) {
    const Json json = Json::parse(text);
    const auto readTeam = [&](const char* key) {
        const Json& team = json.at(key);
        return Attempt([&] { return ReadSharedTeam(team); });
    };
    // The keys differ from those of a duel's replay, such as historyid for history_id, so one
    // reader can't stand in for the other.
    return {TextOf(json.at("comment")),
            NumberOf<std::uint32_t>(json.at("historyid")),
            NumberOf<std::uint32_t>(json.at("replayrank")),
            NumberOf<std::uint32_t>(json.at("seasonid")),
            NumberOf<std::uint64_t>(json.at("starttime")),
            readTeam("team1"),
            readTeam("team2")};
}

// ---- Entries

GuildHistoryInfo::GuildHistoryInfo(const guild_history_data_struct& entry)
    : HistoryId(entry.history_id),
      GuildId(entry.guild_id),
      AccountId(entry.account_id),
      Keywords(entry.keyword),
      LogType(entry.type),
      ItemRequest(entry.item_request),
      CreatedAtRoot(entry.created_at),
      CreatedAt(ToLocalDate(entry.created_at)) {
    // Both readers below take the first keyword, so an entry without any must leave before them.
    if (Keywords.empty())
        return;
    if (LogType == enum_guild_log_type::duel_battle_end)
        Replay = Attempt([&] { return ReadReplay(Keywords[0]); });
    if (LogType == enum_guild_log_type::replay_share)
        ShareReplay = Attempt([&] { return ReadSharedReplay(Keywords[0]); });
}

// A board message becomes a comment whose text is its one keyword; the guild comes from the
// caller. No replay is read for it.
GuildHistoryInfo::GuildHistoryInfo(const enigma_board_message_struct& message, std::uint32_t guildId)
    : HistoryId(message.id),
      GuildId(guildId),
      AccountId(message.account_id),
      Keywords{message.message},
      LogType(enum_guild_log_type::comment),
      CreatedAtRoot(message.created_at),
      CreatedAt(ToLocalDate(message.created_at)) {}

}  // namespace Norwend::Models
