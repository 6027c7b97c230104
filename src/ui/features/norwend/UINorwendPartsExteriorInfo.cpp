#include "UINorwendPartsExteriorInfo.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UINorwendPartsExteriorInfo);

void UINorwendPartsExteriorInfo::SetReinforce(std::uint32_t, bool) {
    NOT_BUILT("UINorwendPartsExteriorInfo::SetReinforce");
}
void UINorwendPartsExteriorInfo::Set(std::uint64_t, bool) {
    NOT_BUILT("UINorwendPartsExteriorInfo::Set");
}
