#pragma once
#include "characters/looks/CharacterModelData.h"
#include "engine/Routine.h"
#include "masterdata/Forward.h"
#include "protocol/colosseum_characterinformation_struct.h"
#include "protocol/colosseum_use_team_struct.h"

class ColosseumObjectData;
namespace NorwendData {
struct GimmickData;
}

// Brings those who stand on the map of a battle of cards, each out of the record by which the server tells of him.
// Their models must have been loaded (Preload). Nobody sees them yet; whoever calls puts them somewhere.
namespace Norwend::Zoz {

struct ColosseumCharacter {
    using Record = Network::mission_protocol::colosseum_characterinformation_struct;
    using Slot = Network::mission_protocol::colosseum_use_team_struct;
    static Record ConvertStruct(const Network::mission_protocol::battle_characterinformation_struct& info);
    static PlayerModelData LookOf(const Record& info);
    static PlayerModelData LookOf(const Network::mission_protocol::battle_characterinformation_struct& info);
    static Routine Preload(PlayerModelData look);
    // Null for somebody unknown.
    static ColosseumObjectData* Make(const Record& info, const Slot& slot) { return Make(info, slot, LookOf(info)); }
    static ColosseumObjectData* Make(Record info, const Slot& slot, const PlayerModelData& look);
};

struct ColosseumNorwendCharacter {
    static ColosseumObjectData* Make(const Network::mission_protocol::battle_norwend_struct& info);  // the same
};

struct ColosseumNorwendGimmick {
    static ColosseumObjectData& Make(const NorwendData::GimmickData& row,
                                     const Network::mission_protocol::battle_baseinformation_struct& base);
    static void LetLookThrough(ColosseumObjectData& gimmick);  // where it hides somebody
};

}  // namespace Norwend::Zoz
