#pragma once
#include <cstdint>
#include <string>

// What members invite each other to in their guild's history. Their texts may come from any client.

// A duel: some words, then on which map and in which season it is fought.
struct GuildDuelInvitation {
    std::string words;
    std::uint32_t mapId = 0, seasonId = 0;  // 0: any, and none

    static GuildDuelInvitation Read(const std::string& text);
    std::string Text() const;
    static std::string WithoutMark(std::string words);  // so that they can't be taken for one
};

// A Norwend battle, whose room waits.
struct GuildBattleInvitation {
    std::string roomKey;
    std::uint32_t gameCode = 0;

    static GuildBattleInvitation Read(const std::string& text);
};
