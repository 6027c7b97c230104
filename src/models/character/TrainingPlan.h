#pragma once
#include "models/character/CharacterInventoryInfo.h"

namespace Norwend::Models {

// How long a character trains in a facility, and how far that brings it.
class TrainingPlan {
public:
    using Facility = Ptr<const NorwendData::NorwendFacilityData>;
    TrainingPlan() = default;
    TrainingPlan(Facility facility, const Shared<CharacterInventoryInfo>& character);  // until nothing is left to learn

    int MaxHour() const;                   // that the facility takes; 0: it can't be used
    int ReachMaxLevelMinimumHour() const;  // as far as the facility takes them
    void SetHour(int hour);
    int Hour() const { return hour_; }
    const char* WhyNot() const;  // the key of a text; null: they can begin

    std::uint32_t LevelAfter() const;
    float GaugeAfter() const;  // from that level to the next

private:
    std::uint64_t ExperienceAfter() const;
    Facility facility_;
    Shared<CharacterInventoryInfo> character_;
    int hour_ = 1;
};

}  // namespace Norwend::Models
