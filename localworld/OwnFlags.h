#pragma once
#include <cstdint>

namespace LocalWorld {

// Categories of a player's flags that only this world knows: clients can't change them.
namespace OwnFlags {
enum : std::uint64_t {
    kFirst = 1'000,
    kKitchen = kFirst,
    kEvents,
    kAnimaConverter,
    kEventEnemies,          // which rewards he has had of them, a bit each
    kEventEnemiesDefeated,  // how often, where a developer has changed that
    kSeasonRewards,         // when the season ends in which he had that of the last one, by contents_reward_type
    kDeeds = 1'010,         // how often he has done what achievements count
    kClaimed,               // when he was rewarded, by achievement
    kClaimedOfEvents,
    kDailyPresents = 1'020,  // the day, by who has given one
    kDone,                   // how often he has done what quests may ask for, by quest_clear_type
    kReached = 1'023,        // 1022 is in older games; the score up to which he has had rewards, by the list of them
    kWeek,                   // when the missions that he has had last end, in seconds
    kPosts,                  // which signposts he has found, by their number
    kTakenUp,                // the main quest that he has chosen himself
    kGiftsDue,               // of events, which he has yet to be shown: by day and event
    kFirstSeason,            // when the season ends in which he came, in milliseconds; 0: he has always been here
    kGuildSeason,            // when the season ends in which he was here last, in milliseconds
    kSalesman,               // when the travelling salesman leaves him, in seconds
    kRoadWagons,             // which of his wagons for battles is the one on the road, by preset
    kWonOfChapters,          // which battles of heroes' chapters he has won, by the one that repeats them
    kDayOfReached,           // on which kReached was noted, by the same lists
    kDayOfMatches,           // on which he was last asked how fresh he is for cards, by enum_colosseum_type
    kNamed = 1'036,          // whom he has named for battles that only those may fight: serials, by their place
    kHour,                   // when the game's calendar began for him, in milliseconds
    kSmallTalk,              // how many lines people have said to him in passing
    kAiMode,                 // whether his people use skills by themselves, as he has chosen in a battle
    kGathered,               // when he has gathered something in the field, in milliseconds, by its place
    kEnigmaOfDeeds,          // in which one he has done what follows
    kInBattle,               // what he would miss if he closed the game now
    kDrawn,                  // who has joined him from a chest that he may not have opened yet
    kChallenges,             // what he has added to what all worlds do together, by its code
    kEventBosses,            // how many enemies and bosses of events he has defeated: see Events.cpp
    kSynthesisLuck,          // percent that no success has used yet, by kind: see Syntheses.cpp
    kForged,                 // what comes of each order of his forge
    kMemories,               // what he has done this week in battles of the past: see Memories.cpp
    kTeamPower,              // how strong his team was when he was last here
    kDeedsToCount = 2'000,   // from here on by quest_clear_type: what Deeds.h keeps. Nothing comes behind them
};
enum Missed : std::int64_t { kNothing, kFight, kResults, kShare };  // in kInBattle; the last one is that of a raid
enum EventNote : std::uint64_t { kLastDay = 1, kDays };  // in kEvents: when he last had a gift, and on how many days
}  // namespace OwnFlags

}  // namespace LocalWorld
