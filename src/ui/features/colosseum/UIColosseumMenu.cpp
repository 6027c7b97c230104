#include "UIColosseumMenu.h"

#include "engine/ComponentType.h"

COMPONENT(UIColosseumMenu);
