#include "UINorwendPartsSynthesisWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UINorwendPartsSynthesisWindow::Setup(std::uint32_t /*serial*/, const NorwendData::NorwendPartsData& /*parts*/,
                                          std::uint64_t /*itemCode*/, std::uint32_t /*useCount*/) {
    NOT_BUILT("UINorwendPartsSynthesisWindow::Setup");
}
void UINorwendPartsSynthesisWindow::Clear() {
    NOT_BUILT("UINorwendPartsSynthesisWindow::Clear");
}

COMPONENT(UINorwendPartsSynthesisWindow);
