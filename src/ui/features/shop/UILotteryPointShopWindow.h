#pragma once
#include "protocol/calender_struct.h"
#include "ui/windows/PlainWindow.h"

// Sells things for the points that draws bring.
class UILotteryPointShopWindow : public PlainWindow {
public:
    static void OpenWindow(std::uint32_t shopCode, std::uint32_t shopCategory,
                           const Norwend::Network::mission_protocol::calender_struct& endCalender,
                           const Callback<>& onRecievedPurchaseResult);
};
