#pragma once

namespace Norwend::Models {

class BattleFormationTeam;

// After members have left a team: when its leader has, a hero who is still there leads.
void PassLeadershipOn(BattleFormationTeam& team);

}  // namespace Norwend::Models
