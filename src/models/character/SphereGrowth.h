#pragma once
#include <array>
#include <optional>

#include "models/character/CharacterInventoryInfo.h"

namespace Norwend::Models {

// What a growth sphere makes of a character, value by value. It raises them to what it says, and lowers none.
class SphereGrowth {
public:
    using Effect = NorwendData::ZuzeRevovaEffectData;
    using Number = std::optional<std::uint32_t>;  // none: there is no such skill
    static constexpr std::size_t kTargets = 14;   // of enum_zuzerevova_effect_target

    struct Change {
        Number before, after;
        bool isTargeted = false;  // the sphere says something of it
        bool rises = false;
    };

    SphereGrowth(const CharacterInventoryInfo& character, Ptr<const Effect> effect);  // none: as it is
    bool CanGrow() const;
    // A copy of the character with all of that, some levels higher or lower.
    Shared<CharacterInventoryInfo> Grown(const CharacterInventoryInfo& character, int moreLevels) const;

    std::array<Change, kTargets> changes;        // by target
    Ptr<const NorwendData::CharacterData> data;  // its form afterwards
    int extraLevels = 0;                         // that its saved experience adds

private:
    void SetLevel(const CharacterInventoryInfo& character);
    void SetPassiveSkills(const CharacterInventoryInfo& character);
    void Raise(std::int32_t target, Number before, Number after);
    void Raise(std::int32_t target, std::uint32_t before);

    Ptr<const Effect> effect_;
    CharacterInventoryInfo::PassiveSkills passiveSkills_;  // afterwards
};

}  // namespace Norwend::Models
