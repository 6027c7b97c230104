#pragma once
#include "core/NorwendBehaviour.h"

// Builds a team that keeps the rules of a battle.
class UIRegulationTeamFormation : public NorwendBehaviour {
public:
    enum class EntoryStatus { None, Host, Guest, Memories, Raid, TeamFlag, Retry, Instance };
};
