#pragma once
#include "engine/Callback.h"
#include "ui/windows/PlainWindow.h"

// Offers to travel to a place at once, for some of the Norwend's mana.
class UINorwendWarpWindow : public PlainWindow {
public:
    enum class eTitleType { Normal, Auto };  // Auto: on the way to a quest
    static void OpenNorwendWarpWindow(std::uint32_t warpPointId, eTitleType titleType, bool onShowFavoriteButton,
                                      const Callback<>& onWarpRequest = {});
};
