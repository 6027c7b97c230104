/*
 * Set and Refresh change no state: each only passes its own name to NOT_BUILT, and Set leaves its
 * arguments unnamed as it does not read them.
 */
#include "UINorwendPartsEvolutionConfirmation.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UINorwendPartsEvolutionConfirmation::Set(std::uint32_t /*serial*/, std::uint64_t /*itemCode*/,
                                              bool /*isEquipped*/) {
    NOT_BUILT("UINorwendPartsEvolutionConfirmation::Set");
}
void UINorwendPartsEvolutionConfirmation::Refresh() {
    NOT_BUILT("UINorwendPartsEvolutionConfirmation::Refresh");
}

COMPONENT(UINorwendPartsEvolutionConfirmation);
