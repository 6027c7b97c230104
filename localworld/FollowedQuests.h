#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "protocol/feed_struct.h"

namespace LocalWorld {

class Player;

// What a player's client knows of the quests that he follows (QuestKinds.h): it has a feed for each, beside other news,
// and its map leads to some of them.
class FollowedQuests {
public:
    using Feed = Norwend::Network::mission_protocol::feed_struct;
    using Marks = std::array<std::uint32_t, 3>;  // to which the map leads: a quest, a mission and one of the week
    static Feed MakeFeed(std::int32_t category, std::int32_t type, std::uint64_t code);
    static Marks MarksOf(const Player& player);

    void Begin(const Player& player);  // his client is about to ask for the feeds
    const std::vector<Feed>& Feeds() const { return feeds_; }
    void Add(Player& player, const Feed& feed);  // in place of the last one of its type
    void Remove(Player& player, std::uint32_t feedId);

    void TellList(Player& player);  // all of his quests
    void TellChanges(Player& player);
    void ForgetMarks() { marks_ = {}; }  // he is told again of all

private:
    std::vector<Feed> feeds_;
    Marks marks_{};
};

}  // namespace LocalWorld
