#pragma once

// What a team is made for.
enum class TeamEditMode {
    Normal,
    DailyBoss,
    LegendaryBoss,
    AreaBoss,
    Tower,
    ElementTower,
    Regulation,
    InstanceDungeon,
    InstanceDungeonField,
    RegulationInstanceDungeon,
    WarDefense,
    WarAtk,
    ArenaAtk,
    ArenaDefense,
    EnemyView,
    Enigma,
    Raid
};

// How the editor of teams looks and works for each of them.
struct TeamFormationKind {
    enum Part : unsigned {
        Leader = 1,         // the player chooses who leads; without it nobody does
        TeamDecks = 2,      // he may look through his own teams
        Cards = 4,          // the team has a deck of cards
        LeaderSkill = 8,    // it counts there
        Name = 16,          // the team has one
        Rename = 32,        // of the player's own
        Enemies = 64,       // he can learn who waits there
        Pages = 128,        // there is more than one team
        Reorganize = 256,   // the game can fill it for him
        Wounds = 512,       // last from battle to battle
        FromActive = 1024,  // it begins with the active team, not with the first one
    };
    enum class Deck { Nothing, Show, Load };  // what choosing one of the player's own teams does
    enum class Rules { None, Tower, Regulation, WarDefense, ArenaDefense };  // that keep characters out
    enum class Panel { None, Regulation, RegulationInstance, Enigma };       // beside the team

    TeamEditMode mode;
    unsigned parts;
    Deck deck = Deck::Nothing;
    const char* deckText = "DIC_FORMATION_DECK_SELECT";
    Rules rules = Rules::None;
    Panel panel = Panel::None;

    bool Has(Part part) const { return parts & part; }
    static const TeamFormationKind& Of(TeamEditMode mode);
};
