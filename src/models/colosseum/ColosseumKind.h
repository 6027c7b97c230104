#pragma once
#include <cstdint>

// What the kinds of matches have of their own, in one table: those of enum_colosseum_type, which the menus' types are
// too.
struct ColosseumKind {
    enum Part : unsigned {
        Duel = 1,       // has the hours, the points and the sales of duels
        Event = 2,      // in place of a season's ranking it has rules to tell
        Score = 4,      // counts up over a season
        Room = 8,       // is fought with friends as well
        Menu = 16,      // has a menu of its own
        Recorded = 32,  // leaves a replay
        Friends = 64,   // a room's: told in the words of duels
        Guild = 128,
    };
    unsigned parts = 0;
    const char* staminaSetting = "COLOSSEUM_STAMINA_MAX";

    static const ColosseumKind& Of(std::uint32_t type);
    bool Has(Part part) const { return (parts & part) != 0; }
    std::uint32_t MaxStamina() const;
    std::uint64_t PointItem() const;

    // Keys of texts.
    bool IsToldAsDuel() const { return (parts & (Duel | Friends)) != 0; }
    const char* ScoreName() const;
    const char* ResultName() const;  // of the score that a match has brought
    const char* HighScoreName() const;
    const char* PointName() const;
    const char* RankedBy() const;  // the matches whose score lets players in
};
