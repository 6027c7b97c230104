#pragma once
#include "engine/Ptr.h"
#include "engine/Routine.h"
#include "masterdata/Forward.h"
#include "protocol/Forward.h"

class GimmickBattleData;
class MobBattleData;
class PlayerBattleData;
namespace NorwendData {
struct GimmickData;
struct MobData;
}  // namespace NorwendData

// Brings those who fight into a battle, each out of the record by which the server tells of it. Bodies of monsters and
// things must have been loaded (Preload); a player's comes by itself. Whoever calls adds what moves them.
namespace Norwend::Zoz {

struct BattlePlayerCharacter {
    using Record = Network::mission_protocol::battle_characterinformation_struct;
    // `isJoin`: into a battle that goes on, where others may be shown in a simpler form, but for beasts.
    static PlayerBattleData& MakePlayerCharacter(const Record& info, bool isJoin, bool isBeastJoin);
};

struct BattleMobCharacter {
    using Record = Network::mission_protocol::battle_monster_struct;
    static Routine Preload(Ptr<const NorwendData::MobData> row);
    static MobBattleData* MakeCharacter(const Record& info);  // null for an unknown monster
};

struct BattleGimmickCharacter {
    static Routine Preload(Ptr<const NorwendData::GimmickData> row);
    static GimmickBattleData& MakeCharacter(const NorwendData::GimmickData& row,
                                            const Network::mission_protocol::battle_gimmick_struct& info);
    static GimmickBattleData& MakeCharacter(const NorwendData::GimmickData& row,  // that an item looks like
                                            const Network::mission_protocol::battle_item_struct& item);
};

}  // namespace Norwend::Zoz
