#pragma once
#include "ui/features/inventory/ItemDetailWindow.h"

// A reward, and how many of it the player has.
class UIQuestRewardDetailWindow : public ItemDetailWindow {
public:
    void Setup(const NorwendData::INorwendItemData& item, int possessionCount, bool showsCount);
};
