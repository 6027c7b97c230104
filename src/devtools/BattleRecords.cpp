/*
 * Fills the records of a battle with made-up fighters, heroes in team 1 and monsters in team 2,
 * numbered upwards from their first ids. Both sides get their common part from Base, and their
 * rows start at z -5 and 5.
 */
#include "BattleRecords.h"

using namespace Norwend::Network::mission_protocol;

static battle_baseinformation_struct Base(std::uint32_t id, std::uint32_t team, int place, float z) {
    battle_baseinformation_struct base{.battleobjectid = id, .teamid = team, .hp = 1000, .maxhp = 1000, .level = 5};
    // Ten stand in a row, 2 apart, from x -9 to 9, and the next row is 2 further along z. Place 12
    // gives x = 2 * 2 - 9 = -5 and z + 2.
    base.position = {static_cast<float>(place % 10 * 2 - 9), 0, z + static_cast<float>(place / 10 * 2), 0};
    base.scale = 1;
    return base;
}

BattleRecords::BattleRecords(int heroes, int monsters) {
    battle.battlecode = 1001;
    battle.self_team_id = 1;
    battle.time_scale.scale = 1;
    self.playerinformation.playerid = kPlayer;
    self.playerinformation.inbattle = true;
    for (int i = 0; i < heroes; ++i) {
        auto& hero = battle.objects.characters.emplace_back();
        hero.baseinformation = Base(kHero + static_cast<std::uint32_t>(i), 1, i, -5);
        hero.baseinformation.ownerid = kPlayer;
        hero.characterinfo.code = 60'000'000'203;
        hero.defaultskill.skillcode = 101;
        hero.activeskill = {{201, 0, 0, 0}};
        hero.stamina = 100;
        hero.aiselectmode = 1;
        hero.player_order = {.battleobjectid = hero.baseinformation.battleobjectid, .can_set_target = true};
    }
    for (int i = 0; i < monsters; ++i) {
        auto& monster = battle.objects.monsters.emplace_back();
        monster.code = 1001;
        monster.baseinformation = Base(kMonster + static_cast<std::uint32_t>(i), 2, i, 5);
    }
}
