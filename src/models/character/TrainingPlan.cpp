/*
 * Works out how long a character has to stay in a facility to reach its maximum level, and what
 * level and gauge a chosen number of hours brings. A plan starts with the fewest hours that
 * suffice, SetHour keeps later choices between 1 and that number, and the level and gauge
 * afterwards both rest on the experience those hours add. WhyNot can be asked of an empty plan,
 * but the methods that look ahead read the character without a check and need one.
 */
#include "TrainingPlan.h"

#include <algorithm>

#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/lookups/Characters.h"
#include "models/character/AutoTrainingModel.h"
#include "models/character/LevelGauge.h"

namespace Norwend::Models {

using Zoz::CharacterExpTableHelper;

// The call reads facility_ and character_, so both have to stay declared before hour_ in the
// class.
TrainingPlan::TrainingPlan(Facility facility, const Shared<CharacterInventoryInfo>& character)
    : facility_(facility), character_(character), hour_(ReachMaxLevelMinimumHour()) {}

int TrainingPlan::MaxHour() const {
    if (!facility_)
        return 1;
    // Division rounds down: a limit of 50 with an effect time of 20 gives 2. An effect time of 0
    // gives 0, which WhyNot turns down.
    return facility_->effectTime ? static_cast<int>(facility_->effectStackLimit / facility_->effectTime) : 0;
}
int TrainingPlan::ReachMaxLevelMinimumHour() const {
    if (!facility_ || !character_)
        return 1;
    const auto best = CharacterExpTableHelper::GetCharacterLevelParamByLevel(OrEmpty(character_->Data).expCode,
                                                                             character_->MaxLevel());
    // Taking off the smaller of the two keeps the unsigned difference at 0 when the character
    // already has more than is wanted.
    const std::uint64_t wanted = OrEmpty(best).totalExp, known = character_->Expericence,
                        missing = wanted - std::min(wanted, known), perHour = facility_->effectValue;
    const auto most = static_cast<std::uint64_t>(std::max(MaxHour(), 1));
    // Rounds up: 250 missing at 100 an hour is (250 + 99) / 100 = 3 hours. A facility that gives
    // nothing per hour gets the most hours it takes.
    const std::uint64_t hours = perHour ? (missing + perHour - 1) / perHour : most;
    return static_cast<int>(std::clamp<std::uint64_t>(hours, 1, most));
}
void TrainingPlan::SetHour(int hour) {
    hour_ = std::clamp(hour, 1, ReachMaxLevelMinimumHour());
}
const char* TrainingPlan::WhyNot() const {
    if (!facility_ || MaxHour() <= 0 || !character_)
        return "DIC_WHY_NO_TRAINING_PLACE";
    if (AutoTrainingModel::Get().IsCharacterInTrainingProgress(character_->Serial))
        return "DIC_WHY_IN_TRAINING";
    return character_->Level < character_->MaxLevel() ? nullptr : "DIC_WHY_MAX_LEVEL";
}

std::uint64_t TrainingPlan::ExperienceAfter() const {
    return character_->Expericence +
           static_cast<std::uint64_t>(hour_) * (facility_ ? std::uint64_t{facility_->effectValue} : 0);
}
std::uint32_t TrainingPlan::LevelAfter() const {
    const auto reached = CharacterExpTableHelper::GetCharacterLevelParamByNowTotalExp(OrEmpty(character_->Data).expCode,
                                                                                      ExperienceAfter());
    // The result stays between the present level and the maximum, whatever the table finds for
    // that experience.
    return std::min(std::max(OrEmpty(reached).level, character_->Level), character_->MaxLevel());
}
float TrainingPlan::GaugeAfter() const {
    return LevelAfter() >= character_->MaxLevel() ? 1
                                                  : LevelGauge(OrEmpty(character_->Data).expCode, ExperienceAfter());
}

}  // namespace Norwend::Models
