#pragma once
#include "field/managers/DailyBossManager.h"

class Label;
class UIIcon;

// A place in the ranking of a boss: a player's or a guild's.
class UIDailyBossScoreCell : public NorwendBehaviour {
public:
    void Set(const Norwend::Zoz::DailyBossRankingInventory& rankData, const Color& labelColor);
    void SetNoneRankData(const Color& labelColor);  // the player, as long as he has none

private:
    void Show(const std::string& name, const std::string& guild, std::uint64_t flag, const Color& color);

    Bound<Label> rankLabel{"rankLabel"}, nameLabel{"nameLabel"}, guildLabel{"guildLabel"}, pointLabel{"pointLabel"};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
};

// Somebody who was in a party that has a place.
class UILegendaryBossAllPlayerScoreMemberCell : public NorwendBehaviour {
public:
    void Set(const std::string& guildName, const std::string& playerName);

private:
    Bound<Label> guildNameLabel{"guildNameLabel"}, playerNameLabel{"playerNameLabel"};
};

// The place of a party against a legendary boss.
class UILegendaryBossAllPlayerScoreCell : public NorwendBehaviour {
public:
    void Set(Ptr<const Norwend::Zoz::LegendaryBossAllPlayerRankingInventory> rankData);  // nothing: it has none

private:
    Bound<Label> rankLabel{"rankLabel"}, clearTimeLabel{"clearTimeLabel"}, scoreLabel{"scoreLabel"};
    BoundList<UILegendaryBossAllPlayerScoreMemberCell> memberCells{"memberCells", 4};
};
