#pragma once
#include <vector>

#include "masterdata/Views.h"
#include "protocol/Forward.h"
#include "ui/windows/PlainWindow.h"

// What the player has drawn with tickets.
class UILotteryItemWindow : public PlainWindow {
public:
    void Setup(const NorwendData::INorwendItemData& ticket,
               const std::vector<Norwend::Network::mission_protocol::bought_lottery_pack_item>& items,
               std::uint32_t count);
};
