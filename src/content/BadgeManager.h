#pragma once
#include "core/CharacterStats.h"

namespace Norwend::Zoz {

// Decides where the interface shows that something is new or can be done.
class BadgeManager {
public:
    static bool CanLimitBreak(const Models::CharacterInventoryInfo& character);
    static bool HasUpperRankEquipment(const Models::CharacterInventoryInfo& character,
                                      CharacterStats::EquipmentType slot);
};

}  // namespace Norwend::Zoz
