#pragma once
#include "ui/features/inventory/ItemDetailWindow.h"

// Explains one thing of a list: what it is good for, and how many of it the player has, or gets.
class UIQuestRewardDetailWindow : public ItemDetailWindow {
public:
    void Setup(const NorwendData::INorwendItemData& item, int count, bool isPossesionCount);

private:
    Bound<Label> useLabel{"useLabel"}, valuesLabel{"valuesLabel"};
};
