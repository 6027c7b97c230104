#pragma once
#include <cstdint>
#include <vector>

namespace Norwend::Zoz {

enum class BlessingType : std::uint32_t { NONE, TYPE_SPECIES, TYPE_ATTRIBUTE, TYPE_ROLE };

// One condition of a card's blessing: a property has this value, or any but this one.
struct BlessingCheck {
    std::uint32_t Value = 0;
    bool IsReverse = false;
    bool Holds(std::uint32_t value) const { return (value == Value) != IsReverse; }
};

// What a character is tested against, by property.
struct BlessingChecklist {
    std::vector<BlessingCheck> SpeciesList, AttributeList, RoleList;

    void Add(std::uint32_t type, std::uint32_t value, std::uint32_t reverse) {
        std::vector<BlessingCheck>* const lists[] = {nullptr, &SpeciesList, &AttributeList, &RoleList};
        if (type && type < std::size(lists))
            lists[type]->push_back({value, reverse != 0});
    }
    bool IsNotNeedCheck() const { return SpeciesList.empty() && AttributeList.empty() && RoleList.empty(); }
};

}  // namespace Norwend::Zoz
