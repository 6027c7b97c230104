#pragma once
#include <vector>

#include "protocol/Forward.h"
#include "ui/windows/PlainWindow.h"

// What was caught.
class UIFishingResultWindow : public PlainWindow {
public:
    using Fish = Norwend::Network::mission_protocol::fishing_fish_struct;
    void Setup(std::uint32_t result, const Fish& newFish, const Fish& oldFish,
               const std::vector<Norwend::Network::mission_protocol::stack_item_struct>& rewards,
               const std::vector<std::uint32_t>& achievements, std::uint64_t expBefore, std::uint64_t expAfter);
};
