#pragma once
#include "masterdata/Forward.h"
#include "protocol/characterinformation_struct.h"

namespace NorwendData {
struct ColosseumSelectableTeamData;
}

namespace Norwend::Models {

// Somebody whom no server has told of: at level 1, with what he has at first.
Network::mission_protocol::characterinformation_struct MakeDummyCharacter(std::uint64_t code, std::uint32_t gender);
// The same as a match lends him.
Network::mission_protocol::characterinformation_struct MakeLentCharacter(
    const NorwendData::ColosseumSelectableTeamData& row);

}  // namespace Norwend::Models
