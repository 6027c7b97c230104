#include "TemplateArgs.h"

#include "engine/ComponentType.h"

COMPONENT(TemplateArgs);
