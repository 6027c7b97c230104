/*
 * Follows how far a new player has come in the beginner quests and queues a notice for a step when
 * it is done. The table gives the quests of the first species in order, each with the percentage
 * that remains after it, and the last row ends the series. Progress is worked out from the cleared
 * quests on each call; CheckBeginnerMissionAchieved alone adds to NotificationQueue and has the
 * end of the display time set.
 */
#include "BeginnerMissionProgressModel.h"

#include <algorithm>

#include "core/GameTime.h"
#include "core/constants/UserFlagKey.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Quests.h"
#include "models/login/UserFlagModel.h"
#include "models/quest/QuestModel.h"

namespace Norwend::Models {

using Data = BeginnerMissionProgressModel::Data;

bool BeginnerMissionProgressModel::IsCleared(std::uint32_t questCode) {
    return QuestModel::Get().IsClearedQuest(questCode, false);
}

NorwendData::List<Data> BeginnerMissionProgressModel::GetFirstSpeciesBeginnerMissionList() {
    const auto species =
        UserFlagModel::GetCategory(UserFlagKey::CategorySnario)->GetValue("FLAG_SINARIO_SPECIES_FIRST");
    return Zoz::BeginnerMissionProgressTableHelper::GetBeginnerMissionPregressList(static_cast<std::uint32_t>(species));
}

bool BeginnerMissionProgressModel::IsClearedLastMission() {
    const auto missions = GetFirstSpeciesBeginnerMissionList();
    // The last row decides, even with earlier ones still open; an empty list counts as not
    // finished.
    return !missions.empty() && IsCleared(missions[missions.size() - 1].questCode);
}

std::vector<Data> BeginnerMissionProgressModel::GetSortedBeginnerMissionList() {
    const auto missions = GetFirstSpeciesBeginnerMissionList();
    std::vector<Data> sorted(missions.begin(), missions.end());
    std::stable_sort(sorted.begin(), sorted.end(), [](const Data& a, const Data& b) {
        // Both halves sort downwards: open before cleared, then the larger remainder first.
        // Cleared 80, open 60 and open 40 become 60, 40, 80.
        return std::pair(!IsCleared(a.questCode), a.remainingProgressRate) >
               std::pair(!IsCleared(b.questCode), b.remainingProgressRate);
    });
    return sorted;
}

// Whoever does them in another order is as far as somebody who has done as many of them one after the other. The last
// one ends them all.
template <class F>
static std::uint32_t RemainingRate(F isDone) {
    const auto missions = BeginnerMissionProgressModel::GetFirstSpeciesBeginnerMissionList();
    const auto test = [&](const Data& mission) { return isDone(mission.questCode); };
    // With rates 80, 60, 30, 0 and the first and third quest done, the count is 2 and the second
    // row gives 60. Once the last is done, the result is 0. Testing count first also keeps an
    // empty list from being indexed.
    const std::size_t count = std::count_if(missions.begin(), missions.end(), test),
                      done = count && test(missions[missions.size() - 1]) ? missions.size() : count;
    return done ? missions[done - 1].remainingProgressRate : 100;
}
std::uint32_t BeginnerMissionProgressModel::CurrentRemainingProgressRate() {
    return RemainingRate(&IsCleared);
}

std::string BeginnerMissionProgressModel::DoneText(std::uint32_t remainingRate) {
    const auto missions = GetFirstSpeciesBeginnerMissionList();
    const auto done = std::count_if(missions.begin(), missions.end(), [=](const Data& mission) {
        // Needs rates that fall along the table: with 80, 60, 30, 0, a remainder of 60 gives 2 of
        // 4.
        return mission.remainingProgressRate >= remainingRate;
    });
    return FormatText(Zoz::TextOf("DIC_CMN_FRACTION_FORMAT2"), done, missions.size());
}

// 0 until the last one has been announced.
static auto DisplayEndTime() {
    return UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial)
        ->GetValue(UserFlagKey::IndexTutoriaBeginnerMissionDisplayEndTime);
}
bool BeginnerMissionProgressModel::IsDisplayableTerm() {
    const auto until = DisplayEndTime();
    return until != 0 && GameTime::UnixTimeNow() < until;
}

void BeginnerMissionProgressModel::CheckBeginnerMissionAchieved(std::uint32_t questCode) {
    const auto missions = GetFirstSpeciesBeginnerMissionList();
    const auto done =
        std::find_if(missions.begin(), missions.end(), [=](const Data& m) { return m.questCode == questCode; });
    const bool isLast = done != missions.end() && done + 1 == missions.end();  // perhaps known as cleared already
    // The last quest may count as cleared before this runs, so for it the end time tells whether
    // it was announced; for the others, a cleared last quest ends the notices. Quests outside the
    // list are ignored.
    if (done == missions.end() || (isLast ? DisplayEndTime() != 0 : IsClearedLastMission()))
        return;
    Data step = *done;
    // Both rates are worked out with this quest forced to open and then to done, whatever
    // QuestModel knows yet. With 80, 60, 30, 0, the first done earlier and the third now, the step
    // goes from 80 to 60.
    step.beforeRemainingProgressRate =
        RemainingRate([=](std::uint32_t quest) { return quest != questCode && IsCleared(quest); });
    step.remainingProgressRate =
        RemainingRate([=](std::uint32_t quest) { return quest == questCode || IsCleared(quest); });
    // Queued before the event, so that listeners find it.
    NotificationQueue.push_back(step);
    if (isLast)
        UserFlagModel::Get().SetBeginnerMissionDisplayEndTime();
    OnAchievedBeginnerMission.Raise();
}

}  // namespace Norwend::Models
