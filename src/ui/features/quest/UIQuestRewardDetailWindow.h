#pragma once
#include "masterdata/Views.h"
#include "ui/framework/PlainWindow.h"

// A reward, and how many of it the player has.
class UIQuestRewardDetailWindow : public PlainWindow {
public:
    void Setup(const NorwendData::INorwendItemData& item, int possessionCount, bool showsCount);
};
