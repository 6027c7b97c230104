#include "UIInventoryWindowBase.h"

#include "engine/ComponentType.h"

COMPONENT(UIInventoryWindowBase);
