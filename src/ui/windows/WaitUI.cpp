#include "WaitUI.h"

#include "engine/ComponentType.h"

COMPONENT(WaitUI);
