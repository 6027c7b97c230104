#pragma once
#include "models/shop/ShopModel.h"
#include "protocol/preparation_lottery_pack.h"
#include "ui/windows/WindowBase.h"

// Something that the player has just unlocked: a lottery or an item of the shop.
class UIFlagGachaAnnounceWindow : public WindowBase {
public:
    void SetUp(const Norwend::Network::mission_protocol::preparation_lottery_pack& lottery);
    void SetUp(const Norwend::Models::ShopModel::Item& item, std::uint32_t tabCategory);
};
