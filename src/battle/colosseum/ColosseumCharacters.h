#pragma once
#include "engine/Ptr.h"
#include "engine/Routine.h"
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
    static Routine Preload(Record info);
    static ColosseumObjectData* Make(Record info, const Slot& slot);  // null for somebody unknown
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
