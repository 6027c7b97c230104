#pragma once
#include <optional>

#include "ui/windows/PlainWindow.h"

// Offers to travel to a place of an event, as long as that lasts.
class UIEventWarpWindow : public PlainWindow {
public:
    static void OpenEventWarpWindow(std::uint32_t warpPointId, bool isActiveTimeLabel,
                                    std::optional<std::uint32_t> regularEventCode);
};
