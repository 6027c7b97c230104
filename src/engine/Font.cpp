#include "Font.h"

#include "ComponentType.h"

COMPONENT(Font);
