#pragma once
#include "protocol/item_auto_convert_struct.h"
#include "ui/windows/PlainWindow.h"

// Items that will turn into others by themselves.
class UIItemAutoConvertWarningWindow : public PlainWindow {
public:
    void Setup(const std::vector<Norwend::Network::mission_protocol::item_auto_convert_struct>& infos);
};
