#pragma once
#include <deque>

#include "masterdata/BeginnerMissionProgressData.h"
#include "models/Model.h"

namespace Norwend::Models {

// The quests that lead a new player in, by the species of the first character.
class BeginnerMissionProgressModel : public Model<BeginnerMissionProgressModel> {
public:
    using Data = NorwendData::BeginnerMissionProgressData;

    std::deque<Data> NotificationQueue;  // done, and not yet shown
    Event<> OnAchievedBeginnerMission;

    static NorwendData::List<Data> GetFirstSpeciesBeginnerMissionList();
    static bool IsCleared(std::uint32_t questCode);  // also one that could be done again
    static bool IsClearedLastMission();
    static bool IsChallengingBeginnerMission() { return !IsClearedLastMission(); }
    static std::vector<Data> GetSortedBeginnerMissionList();   // what is left first
    static std::uint32_t CurrentRemainingProgressRate();       // percent
    static std::string DoneText(std::uint32_t remainingRate);  // "2/6": so much is left after the second one
    static bool IsDisplayableTerm();                           // a while after the last one
    void CheckBeginnerMissionAchieved(std::uint32_t questCode);
};

}  // namespace Norwend::Models
