#include "UIRegulationTeamFormation.h"

#include "engine/ComponentType.h"

COMPONENT(UIRegulationTeamFormation);
