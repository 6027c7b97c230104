#pragma once
#include "models/event/AutoSearchResultModel.h"
#include "ui/windows/PlainWindow.h"

// What the player's team has found while he was away.
class UIAutoSearchResult : public PlainWindow {
public:
    void Setup(const Norwend::Models::AutoSearchResultModel& result);
};
