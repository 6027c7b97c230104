/*
 * Keeps one constant row for each team mode, saying which parts its editor has, what choosing a
 * deck does and which rules and panel apply. The rows are built at compile time from shared bit
 * sets. Of uses the mode's number as the index, so the table has to follow the order of
 * TeamEditMode.
 */
#include "TeamFormationKinds.h"

#include <iterator>

using Kind = TeamFormationKind;
using Mode = TeamEditMode;

// Parts are single bits, so sets combine with | and drop a bit with & ~. Leader 1, TeamDecks 2 and
// Cards 4 make 7 here; kBoss adds Name 16 and Enemies 64 for 87.
static constexpr unsigned kBattle = Kind::Leader | Kind::TeamDecks | Kind::Cards;
static constexpr unsigned kBoss = kBattle | Kind::Name | Kind::Enemies;
// Spelled out instead of built on kBattle, because towers have no Leader bit.
static constexpr unsigned kTower = Kind::TeamDecks | Kind::Cards | Kind::Name | Kind::Enemies;
static constexpr unsigned kDungeon = kBattle | Kind::Name | Kind::LeaderSkill;
static constexpr unsigned kWar = Kind::Leader | Kind::Reorganize;
static constexpr const char *kSelect = "DIC_FORMATION_DECK_SELECT", *kLoad = "DIC_FORMATION_DECK_LOAD";

// A row that stops early takes the defaults of the struct: Deck::Nothing, the select text, no
// rules and no panel. A new mode needs its row at the same position as in the enum.
static constexpr Kind kKinds[] = {
    {Mode::Normal, kDungeon | Kind::Rename | Kind::Pages | Kind::FromActive, Kind::Deck::Show},
    {Mode::DailyBoss, kBoss, Kind::Deck::Load, kLoad},
    {Mode::LegendaryBoss, kBoss, Kind::Deck::Load},
    {Mode::AreaBoss, kBoss, Kind::Deck::Load},
    {Mode::Tower, kTower | Kind::Wounds, Kind::Deck::Load, kLoad, Kind::Rules::Tower},
    {Mode::ElementTower, kTower, Kind::Deck::Load, kLoad, Kind::Rules::Tower},
    {Mode::Regulation, kBattle | Kind::FromActive, Kind::Deck::Load, kLoad, Kind::Rules::Regulation,
     Kind::Panel::Regulation},
    {Mode::InstanceDungeon, kDungeon, Kind::Deck::Load},
    {Mode::InstanceDungeonField, (kDungeon & ~Kind::TeamDecks) | Kind::Wounds},  // only who has come along can fight
    {Mode::RegulationInstanceDungeon, kBattle | Kind::Name, Kind::Deck::Load, kSelect, Kind::Rules::Regulation,
     Kind::Panel::RegulationInstance},
    {Mode::WarDefense, kWar | Kind::Pages | Kind::FromActive, Kind::Deck::Nothing, kSelect, Kind::Rules::WarDefense},
    {Mode::WarAtk, kWar},
    {Mode::ArenaAtk, kWar},
    {Mode::ArenaDefense, kWar | Kind::Pages | Kind::FromActive, Kind::Deck::Nothing, kSelect,
     Kind::Rules::ArenaDefense},
    {Mode::EnemyView, kDungeon | Kind::Rename},
    {Mode::Enigma, Kind::Leader | Kind::Cards | Kind::Wounds, Kind::Deck::Nothing, kSelect, Kind::Rules::None,
     Kind::Panel::Enigma},
    {Mode::Raid, kBattle | Kind::FromActive, Kind::Deck::Load, kLoad, Kind::Rules::None, Kind::Panel::Regulation}};

const Kind& Kind::Of(Mode mode) {
    // Checks only the number of rows, and only while Raid is the last mode. Two rows in swapped
    // order would still compile and give each mode the other's settings.
    static_assert(std::size(kKinds) == static_cast<std::size_t>(Mode::Raid) + 1);
    return kKinds[static_cast<std::size_t>(mode)];
}
