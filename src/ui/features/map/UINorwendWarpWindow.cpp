#include "UINorwendWarpWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UINorwendWarpWindow::OpenNorwendWarpWindow(std::uint32_t /*warpPointId*/, eTitleType /*titleType*/,
                                                bool /*onShowFavoriteButton*/, const Callback<>& /*onWarpRequest*/) {
    NOT_BUILT("UINorwendWarpWindow::OpenNorwendWarpWindow");
}

COMPONENT(UINorwendWarpWindow);
