#include "MobFieldData.h"

#include "engine/ComponentType.h"

COMPONENT(Norwend::Zoz::MobFieldData);
