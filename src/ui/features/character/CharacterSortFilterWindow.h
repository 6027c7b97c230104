#pragma once
#include "engine/Callback.h"
#include "models/inventory/InventoryFilterModel.h"
#include "ui/windows/PlainWindow.h"

// Narrows a list of characters. Whoever opens it compares the filter when it closes.
class CharacterSortFilterWindow : public PlainWindow {
public:
    using CharacterFilter = Norwend::Models::InventoryFilterModel::CharacterFilter;
    enum class Filter { IconDisp, Attribute, Role, Race, Rarity, LeaderSkill, Condition };  // its groups
    void SetUp();                                                                           // the player's own filter
    void SetUp(const Func<int>& checkSortedCharactersCountFunc);  // the same, for another list: how many pass
    void SetUp(CharacterFilter& characterFilter, const Func<int>& checkSortedCharactersCountFunc,
               const std::vector<Filter>& showFilters);  // none: all groups
};
