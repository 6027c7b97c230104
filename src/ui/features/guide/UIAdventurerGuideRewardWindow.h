#pragma once
#include "models/inventory/StackItemInventoryInfo.h"
#include "ui/windows/PlainWindow.h"

// What a goal of the adventurer guide, or several at once, have brought.
class UIAdventurerGuideRewardWindow : public PlainWindow {
public:
    using Items = std::vector<Norwend::Models::StackItemInventoryInfo>;
    void SetupIndividualWindow(const std::string& title, const Items& items, bool isRecivedPresentBox,
                               const Callback<>& onCloseAction);
    void SetupBulkWindow(const Items& items, bool isRecivedPresentBox, const Callback<>& onCloseAction);
};
