#pragma once
#include "protocol/item_auto_convert_struct.h"
#include "ui/framework/WindowBase.h"

// Items that have turned into others by themselves.
class UIItemAutoConvertCompleteWindow : public WindowBase {
public:
    void Setup(const std::vector<Norwend::Network::mission_protocol::item_auto_convert_struct>& infos);
};
