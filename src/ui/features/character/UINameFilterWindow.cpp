#include "UINameFilterWindow.h"

#include "engine/ComponentType.h"

COMPONENT(UINameFilterWindow);
