#pragma once
#include "engine/Members.h"
#include "protocol/stack_item_struct.h"

class UIItemDataIcon;

// Each reward has the icon at its place; one without a code or a number leaves it out.
void ShowRewardIcons(const BoundList<UIItemDataIcon>& icons,
                     const std::vector<Norwend::Network::mission_protocol::stack_item_struct>& rewards);
