#include "UIBannerManager.h"

#include "engine/ComponentType.h"

COMPONENT(UIBannerManager);
