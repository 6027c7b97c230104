#pragma once
#include "ui/features/character/UIMaterialCell.h"

// A material that something else costs, such as a skill: "3/5" below its picture.
class UIRequirementItemCell : public UIMaterialCell {
public:
    void SetUp(const Item& itemInfo, std::uint32_t ownedCount, std::uint32_t requiredCount, bool isAcquirable);
};
