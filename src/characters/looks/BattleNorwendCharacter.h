#pragma once
#include "engine/Ref.h"
#include "engine/Routine.h"
#include "protocol/Forward.h"

class BattleObjectData;
class NorwendBattleData;
class NorwendPartsBattleData;
class SceneObject;

// Brings a player's Norwend into a battle, with all that is mounted on it. Their models must have been loaded.
namespace Norwend::Zoz {

struct NorwendModelData;

struct BattleNorwendCharacter {
    using Record = Network::mission_protocol::battle_norwend_struct;
    static bool CanMakeNorwend(const Record& info);
    static Routine Preload(Record info);
    static NorwendBattleData* MakeCharacter(const Record& info);  // null for an unknown body
};

struct BattleNorwendParts {
    using Records = std::vector<Network::mission_protocol::battle_norwend_part_struct>;
    using Parts = std::vector<Ref<NorwendPartsBattleData>>;
    static Parts MakeNorwendParts(BattleObjectData& norwend, const Records& infos);  // on any kind of it
    // What lets a Norwend fight, in any kind of battle: its motions, what can be hit, and its parts.
    static Parts Equip(BattleObjectData& norwend, SceneObject& model, const NorwendModelData& look,
                       const Records& infos);
};

}  // namespace Norwend::Zoz
