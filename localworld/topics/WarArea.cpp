/*
 * Shows players the war field: Enter fills in the area and the opening message, and ShowChanges
 * sends much of the same again when the war reports a change. Both use the same helpers, which
 * work everything out from war_ on each call, so there is no second copy to keep in step. The flag
 * isInWar decides who is told and who is sent home. A player goes through Leave, either at his own
 * request or some time after the round has ended.
 */
#include <algorithm>
#include <utility>

#include "localworld/FieldBlocks.h"
#include "localworld/Topic.h"
#include "localworld/War.h"
#include "masterdata/WarTableData.h"
#include "protocol/area_data_struct.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_blockobjectstate_type.h"
#include "protocol/enum_war_ally_status.h"
#include "protocol/enum_war_situation.h"
#include "protocol/war_area_initialize_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The other side's field, where its guards stand: who comes, who goes, and what all who are there see of the round.
class WarArea : public Topic {
public:
    explicit WarArea(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_war_exit_area, &WarArea::Leave);
        players.OnEnterWar.Add(this, &WarArea::Enter);
        war_.OnRoundEnded.Add(this, &WarArea::SendAllHome);
        war_.OnAreaChanged.Add(this, &WarArea::ShowChanges);
    }

private:
    void Leave(Player& player) {
        // The exchange lets just the first call through. A player who leaves by himself before the
        // delayed call of SendAllHome is therefore not led out a second time.
        if (std::exchange(player.isInWar, false))
            players.OnLead.Raise(player, 0);
    }
    // Also those whose connection is gone: they would come back to a round that is over.
    void SendAllHome() {
        constexpr double kTimeToRead = 5;
        for (const auto& [account, soldier] : war_.Season().soldiers)
            if (Player& player = players.Find(account); player.isInWar) {
                player.sender.A2C_notify_war_round_end(0);
                // Keeps the id and looks the player up again later, so no reference has to last
                // through the delay.
                After(kTimeToRead, [this, id = player.id] { Leave(players.Find(id)); });
            }
    }

    // ---- What a client builds

    void Enter(Player& player, area_data_struct& area, war_area_initialize_struct& told) {
        // The area must come with at least one block, and the guards are put into the first.
        auto& block = area.blocks.front();
        block.blockobjects.clear();
        // A guard without a living team isn't placed, though Enemies still lists him.
        for (const WarGuard& guard : kWarGuards)
            if (war_.CountOf(guard).live_count)
                block.block_avatar_objects.push_back(AvatarOf(guard));
        // Assigns the whole struct and resets what isn't named here, so the single fields have to
        // be filled in afterwards.
        told = {.war_code = War::kCode,
                .round = war_.Season().round,
                .ally_group_info = war_.Ours(),
                .enemy_group_info = war_.Theirs()};
        told.self_record = war_.RecordOf(player.id);
        told.war_self = SelfOf(player);
        told.field_effect = Effects();
        told.field_ally_info = Allies();
        told.field_enemy_count = CountEnemies();
        told.field_enemy_info = Enemies();
        told.round_situation.situation = Situation();
    }
    // He falls back with each team that he has lost, so that the player doesn't stand on him after a battle.
    block_avatar_object_struct AvatarOf(const WarGuard& guard) {
        const auto count = war_.CountOf(guard);
        // Three units along x for each lost team: with 1 of 3 left he stands 3 * 2 = 6 further on.
        const float back = 3 * static_cast<float>(count.total_count - count.live_count);
        constexpr std::uint32_t kOnceHeComes = 1;
        block_avatar_object_struct one;
        one.base_info.state = enum_blockobjectstate_type::normal;
        one.base_info.tapmode = kOnceHeComes;
        auto& base = one.base_info.baseinformatin;
        base = ObjectAt({War::kArea, 1, {guard.x + back, 1, guard.z, guard.direction}}, guard.ObjectId(),
                        enum_baseobject_type::player, guard.CharacterAt(0, 0).code, players.NameOf(guard.account));
        // Set after ObjectAt, whose result replaces the whole of base.
        base.level = players.LeaderOf(guard.account).level;
        return one;
    }

    // ---- What changes there

    // Whoever comes out of a battle sees it then.
    void ShowChanges(const Player* but) {
        // Those on the field get complete lists and not differences, so a client that missed an
        // earlier change is right again after the next.
        for (Player* player : war_.Soldiers()) {
            if (!player->isInWar || player == but)
                continue;
            auto& client = player->sender;
            client.A2C_war_update_field_enemy_count(CountEnemies());
            client.A2C_war_update_field_enemy_information(Enemies());
            client.A2C_war_update_field_ally_information(Allies());
            client.A2C_war_update_field_effect(Effects());
            client.A2C_war_update_self_information(SelfOf(*player));
            client.A2C_war_update_round_situation({Situation()});
        }
    }
    war_self_information_struct SelfOf(const Player& player) {
        const WarSoldier* soldier = war_.Find(player.id);
        // Someone who isn't among the round's soldiers gets an empty record.
        if (!soldier)
            return {};
        const auto here = std::ranges::count_if(players.Connected(), &Player::isInWar);
        // The allies in kAllies have no connection and are added as a fixed number: two players on
        // the field and three allies would make 5.
        return {soldier->used,
                soldier->score,
                {soldier->attacks, War::Row().attackCount},
                {},
                static_cast<std::uint32_t>(here + std::ssize(War::kAllies))};
    }
    std::vector<war_field_effect_struct> Effects() {
        std::vector<war_field_effect_struct> effects;
        for (const WarGuard& guard : kWarGuards)
            effects.push_back(war_.EffectOf(guard));
        return effects;
    }
    std::vector<war_field_ally_information_struct> Allies() {
        using State = enum_war_ally_status;
        const std::uint32_t attacks = War::Row().attackCount;
        std::vector<war_field_ally_information_struct> allies;
        const auto add = [&](std::uint32_t account, const std::string& name, std::uint32_t state, std::uint32_t done) {
            allies.push_back({account, Player::ObjectIdOf(account), name, state, {done, attacks}});
        };
        // Soldiers outside the field are listed too, as having left the room, with the attacks
        // they have made.
        for (const Player* player : war_.Soldiers())
            add(player->id, player->ShownName(), player->isInWar ? State::field : State::exitroom,
                war_.Find(player->id)->attacks);
        // These allies show one attack done whatever happens, and the first of them is in battle
        // for as long as war_.besieged is set.
        for (const std::uint32_t ally : War::kAllies)
            add(ally, players.NameOf(ally), war_.besieged && ally == War::kAllies[0] ? State::battle : State::field, 1);
        return allies;
    }
    war_field_enemy_count_struct CountEnemies() {
        // Counts guards and not teams, so one with a single living team still counts in full. If 2
        // of 5 stand, the result is 2 and 5.
        const auto standing =
            std::ranges::count_if(kWarGuards, [this](const WarGuard& guard) { return war_.CountOf(guard).live_count; });
        return {static_cast<std::uint32_t>(standing), static_cast<std::uint32_t>(std::size(kWarGuards))};
    }
    std::vector<war_field_enemy_information_struct> Enemies() {
        std::vector<war_field_enemy_information_struct> enemies;
        // Beaten guards stay in the list, with their count showing that none of their teams lives.
        for (const WarGuard& guard : kWarGuards)
            enemies.push_back({guard.id, guard.ObjectId(), guard.account, war_.CountOf(guard), guard.Power(),
                               war_.RecordOf(guard.account), FaceOf(players.LeaderOf(guard.account).code),
                               guard.number});
        return enemies;
    }
    std::uint32_t Situation() {
        // Living characters decide, not scores: 12 against 9 is leading, and equal numbers are
        // balanced.
        const auto ours = war_.Ours().live_character_count, theirs = war_.Theirs().live_character_count;
        return ours > theirs   ? enum_war_situation::leading
               : ours < theirs ? enum_war_situation::behind
                               : enum_war_situation::balanced;
    }

    // Bound before the constructor's body runs, which already subscribes to the war's events
    // through it.
    War& war_ = *players.war;
};
TOPIC(WarArea);

}  // namespace LocalWorld
