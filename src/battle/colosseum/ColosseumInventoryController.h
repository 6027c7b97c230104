#pragma once
#include <map>
#include <optional>
#include <set>

#include "battle/colosseum/ColosseumObjectData.h"
#include "battle/party/FighterNews.h"
#include "field/scene/CreationQueue.h"
#include "models/ServerListener.h"
#include "protocol/battle_move_cancel_struct.h"
#include "protocol/battle_move_struct.h"

namespace Norwend::Zoz {

struct PlayerModelData;

// The cards of both sides of one battle, all that stands on its map, and the elixir. The server decides all of it.
// Elixir alone is spent here, until the server tells it anew. Teams are 1 and 2, slots those of a team.
class ColosseumInventoryController : public Models::ServerListener {
public:
    using Objects = std::vector<Ref<ColosseumObjectData>>;
    using NorwendRecord = Network::mission_protocol::battle_norwend_struct;

    ColosseumInventoryController();
    void OnUpdate();  // each frame

    // ---- Cards. Each has a character of its own, whom nobody sees.
    using Character = Network::mission_protocol::colosseum_characterinformation_struct;
    using Slot = Network::mission_protocol::colosseum_use_team_struct;
    Objects CharacterDataInventory, EnemyCharacterDataInventory;
    Ref<ColosseumObjectData> GetCharacterInfo(std::uint32_t slotId) const;  // null without one
    Ref<ColosseumObjectData> GetEnemeyCharacterInfo(std::uint32_t slotId) const;
    Routine CreateAll(std::vector<Character> characters, std::vector<Slot> team);
    Routine CreateAllEnemy(std::vector<Character> characters);

    // ---- What stands on the map, with both Norwends
    Objects CreatedCharacterInventory;
    void AddCreatedCharacter(ColosseumObjectData& one);
    void RemoveCreatedCharacter(std::uint32_t objectId);
    Ref<BattleObjectData> Find(std::uint32_t objectId) const;  // also a part of a Norwend
    Objects GetAllNorwendData() const;
    Routine CreateNorvend(std::vector<NorwendRecord> norwends);

    // Somebody to put on the map, whom nobody sees there yet: null without such a card. The server has to accept him.
    ColosseumObjectData* CreateCharacter(std::uint32_t slotId);

    // ---- Elixir
    float MaxElixir = 0;
    std::uint32_t Team1Elixir = 0, Team2Elixir = 0;
    std::uint32_t& Elixir(std::uint32_t team) { return team == 2 ? Team2Elixir : Team1Elixir; }
    float ElixirRange(std::uint32_t team);  // of the most, 0 to 1
    void UseElixir(std::uint32_t team, std::uint32_t cost);

private:
    // ---- What the server tells (ColosseumNotices.cpp)
    template <class Record>
    using List = std::vector<Record>;
    using Created = Network::mission_protocol::colosseum_create_character_struct;
    using Move = Network::mission_protocol::battle_move_struct;
    using MoveCancel = Network::mission_protocol::battle_move_cancel_struct;
    using Damage = Network::mission_protocol::battle_damage_struct;
    void SetObjectIDMatchingCardSlotNumber(const List<Created>& all);
    void StartCharacter(std::uint32_t objectId);
    void PopBattleCharacter(const List<Network::mission_protocol::battle_characterinformation_struct>& infos);
    void PopBattleGimmicks(const List<Network::mission_protocol::battle_gimmick_struct>& infos);
    void MoveCharacterMatchingObjectID(const List<Move>& moves);
    void CancelMoveCharacterMatchingObjectID(const List<MoveCancel>& stops);
    void UseSkillMoveMatchingObjectID(const List<Move>& moves);
    void UseSkillCharacterMatchingObjectID(const List<Network::mission_protocol::battle_skill_struct>& skills);
    void UseSkillActionMatchingObjectID(const List<Network::mission_protocol::battle_skillaction_struct>& actions);
    void UpdateSkillTarget(const List<Network::mission_protocol::battle_skill_retarget_struct>& changes);
    void CancelSkillActionMatchingObjectID(const List<Network::mission_protocol::battle_cancel_skill_struct>& skills);
    void UpdateSkillMatchingObjectID(const List<Network::mission_protocol::battle_object_skill_struct>& skills);
    void DamageMatchingObjectID(const List<Damage>& damages);
    void ConditionDamageMatchingObjectID(
        const List<Network::mission_protocol::battle_condition_damage_struct>& damages);
    void UpdateCondition(const List<Network::mission_protocol::battle_condition_notify_struct>& updates);
    void StackFluctuation(const List<Network::mission_protocol::battle_stack_fluctuation_struct>& changes);
    void DeadObjects(const List<std::uint32_t>& objectIds);

    FighterNews<> news_;  // for whoever has a RemoteCtrl, which is ready

    // ---- Who comes
    using Base = Network::mission_protocol::battle_baseinformation_struct;
    using Place = Network::mission_protocol::vector3_direction_struct;
    void Confirm(ColosseumObjectData& one, const Created& record);  // somebody whom the player has put there
    // `card`: the slot that brings him, 0 without one; none: he has been in the battle before.
    Routine BringCharacter(Character character, PlayerModelData look, Base base, std::optional<std::uint32_t> card);
    Routine BringGimmick(std::uint64_t code, Base base, bool isSpecial);
    void Enter(ColosseumObjectData& one, const Base& base);
    void ShowArrival(ColosseumObjectData& one);
    void InitializeElixir();

    CreationQueue coming_;
    // Of those who aren't there yet.
    std::map<std::uint32_t, Move> moveDictionary_;
    std::map<std::uint32_t, MoveCancel> cancelDictionary_;
    std::set<std::uint32_t> started_, dead_;
};

}  // namespace Norwend::Zoz
