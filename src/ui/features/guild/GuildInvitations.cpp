/*
 * Reads duel and battle invitations out of message texts, and writes those for duels. A duel is
 * its words, a mark, the map and perhaps a season; a battle is a JSON object. Parts that are
 * missing or malformed keep their defaults.
 */
#include "GuildInvitations.h"

#include <nlohmann/json.hpp>

#include "engine/ParseText.h"

// ---- Duels

static constexpr std::string_view kMark = "<[_-_]>";

GuildDuelInvitation GuildDuelInvitation::Read(const std::string& text) {
    const auto mark = text.find(kMark);
    // Without a mark the position is npos, and substr then takes the whole text as words.
    GuildDuelInvitation read{text.substr(0, mark)};
    if (mark == text.npos)
        return read;
    const std::string numbers = text.substr(mark + kMark.size());
    const auto comma = numbers.find(',');
    read.mapId = ParseNumber<std::uint32_t>(numbers.substr(0, comma)).value_or(0);
    if (comma != numbers.npos)
        read.seasonId = ParseNumber<std::uint32_t>(numbers.substr(comma + 1)).value_or(0);
    return read;
}
std::string GuildDuelInvitation::Text() const {
    std::string text = WithoutMark(words);
    text.append(kMark).append(std::to_string(mapId));
    // Map 3 with season 2 ends the text in "3,2", and with season 0 in "3", which Read turns back
    // into 0.
    return seasonId ? text + "," + std::to_string(seasonId) : text;
}
std::string GuildDuelInvitation::WithoutMark(std::string words) {
    // Searches from the start each time, because removing one mark can join the pieces around it
    // into another.
    for (auto mark = words.find(kMark); mark != words.npos; mark = words.find(kMark))
        words.erase(mark, kMark.size());
    return words;
}

// ---- Norwend battles

GuildBattleInvitation GuildBattleInvitation::Read(const std::string& text) {
    GuildBattleInvitation read;
    // The false makes broken JSON a discarded value instead of an exception, and that is no
    // object.
    const auto json = nlohmann::json::parse(text, nullptr, false);
    if (!json.is_object())
        return read;
    if (const auto key = json.find("roomkey"); key != json.end() && key->is_string())
        read.roomKey = *key;
    if (const auto code = json.find("gamecode"); code != json.end() && code->is_number_unsigned())
        read.gameCode = *code;
    return read;
}
