#include "UIPurchaseNorwendPartsInfo.h"

#include "engine/ComponentType.h"

COMPONENT(UIPurchaseNorwendPartsInfo);
