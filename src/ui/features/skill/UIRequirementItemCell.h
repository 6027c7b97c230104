#pragma once
#include "ui/features/character/UIMaterialCell.h"

// A material that something else costs, such as a skill: "3/5" below its picture.
class UIRequirementItemCell : public UIMaterialCell {
    std::string RequiredText(std::uint32_t count) const override;
    bool IsUnique(std::uint64_t itemCode) const override;
};
