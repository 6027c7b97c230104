/*
 * Keeps the server's last report on event enemies and compares it with the missions in the tables.
 * OnInformation replaces the whole report and the questions are worked out from it at each call,
 * so there is no derived state to keep in step. They build on one another: the counts of an enemy
 * are summed, held against a mission's target, and that test is then run over the missions of an
 * enemy or an event. ReceiveReward asks for a reward, then for a new report, and refreshes the
 * windows last.
 */
#include "EventEnemyLibraryModel.h"

#include <algorithm>

#include "masterdata/EventEnemyLibraryData.h"
#include "masterdata/lookups/Events.h"
#include "models/ResultTexts.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_result_state.h"

namespace Norwend::Models {

using Library = Zoz::EventEnemyLibraryTableHelper;
using Network::mission_protocol::enum_result_state;

EventEnemyLibraryModel::EventEnemyLibraryModel() {
    On(&DispatcherClient::A2C_response_eventenemylibrary_information, &EventEnemyLibraryModel::OnInformation);
    On(&DispatcherClient::A2C_response_eventenemylibrary_get_reward, &EventEnemyLibraryModel::OnReward);
    On(&DispatcherClient::A2C_response_eventenemylibrary_get_extra_reward, &EventEnemyLibraryModel::OnExtraReward);
}

// ---- Requests and answers

void EventEnemyLibraryModel::RequestEventEnemyLibraryInformation(std::uint32_t eventCode) {
    Ask([=](SenderClient& sender) { sender.C2A_request_eventenemylibrary_information(eventCode); });
}
Routine EventEnemyLibraryModel::ReceiveReward(std::uint32_t eventCode, std::uint64_t baseCharacterCode,
                                              std::uint32_t rarity, std::uint32_t missionCode, Callback<> onReceived) {
    const auto reward =
        AskFor<kNoResult>(&DispatcherClient::A2C_response_eventenemylibrary_get_reward, [=](SenderClient& sender) {
            sender.C2A_request_eventenemylibrary_get_reward(eventCode, baseCharacterCode, rarity, missionCode);
        });
    co_await reward;
    // A question that didn't work ends everything here: no callback, no new report, no refresh of
    // the windows.
    if (!reward.Worked())
        co_return;
    // The fourth value of the answer is the list of rewarded missions, the same that OnReward
    // passes on. When it is empty onReceived isn't called, but the report below is still asked
    // for.
    if (std::get<3>(*reward).empty())  // he has it by now, or never will: the windows show it in a moment
        TellRefusal(enum_result_state::error_not_award);
    else
        onReceived();
    // Asked after the reward, so that the report can already contain it when the windows are drawn
    // again. The outcome isn't tested: the windows are refreshed either way.
    const auto progress =
        AskFor(&DispatcherClient::A2C_response_eventenemylibrary_information,
               [=](SenderClient& sender) { sender.C2A_request_eventenemylibrary_information(eventCode); });
    co_await progress;
    UpdateWindowsSoon(eventCode, baseCharacterCode, rarity);
}
void EventEnemyLibraryModel::RequestEventEnemyLibraryGetExtraReward(std::uint32_t eventCode) {
    AskOnce([=](SenderClient& sender) { sender.C2A_request_eventenemylibrary_get_extra_reward(eventCode); });
}

void EventEnemyLibraryModel::OnInformation(const std::vector<EventDetail>& events) {
    // Stored before the event is raised, so that listeners who question the model get the new
    // report.
    eventEnemtLibraryDetails = events;
    OnReceiveEventEnemyLibraryInformation.Raise(events);
    Answered();
}
void EventEnemyLibraryModel::OnReward(std::uint32_t, std::uint64_t, std::uint32_t,
                                      const std::vector<std::uint32_t>& missions) {
    OnReceiveEventEnemyLibraryReward.Raise(missions);
}
void EventEnemyLibraryModel::OnExtraReward(std::uint32_t eventCode, std::uint32_t result) {
    // Comes before the test of the result, so a refusal counts as an answer too.
    Answered();
    if (!TellRefusal(result))
        OnReceiveEventEnemyLibraryExtraReward.Raise(eventCode);
}

// ---- What the server has told

const EventEnemyLibraryModel::EventDetail& EventEnemyLibraryModel::GetEventEnemtLibraryDetail(
    std::uint32_t eventCode) const {
    // Lives on as a static, because a reference to it is returned. A reference to a found event,
    // in contrast, lasts only until the next report replaces the list.
    static const EventDetail unknown;
    const auto found = std::find_if(eventEnemtLibraryDetails.begin(), eventEnemtLibraryDetails.end(),
                                    [=](const EventDetail& event) { return event.eventcode == eventCode; });
    return found == eventEnemtLibraryDetails.end() ? unknown : *found;
}

EventEnemyLibraryModel::EnemyDetail EventEnemyLibraryModel::GetEventEnemtLibraryEnemyDetail(
    std::uint32_t eventCode, std::uint64_t baseCharacterCode, std::uint32_t rarity) const {
    const EventDetail& event = GetEventEnemtLibraryDetail(eventCode);
    EnemyDetail found;
    // With rarity 0 and a known event the result differs from an empty record even if no enemy
    // matches: nothing defeated is then an answer, not a gap.
    if (event != EventDetail() && !rarity)
        found.code = baseCharacterCode;  // the sum of what there is, be it nothing
    // Rarity 0 adds up all rarities of the enemy. Counts of 3 at rarity 2 and 4 at rarity 3 give
    // 7, and reward bits 01 and 10 together give 11. Any other rarity takes only its own records.
    for (const EnemyDetail& enemy : event.eventenemies)
        if (enemy.code == baseCharacterCode && (!rarity || enemy.rarity == rarity)) {
            found.code = baseCharacterCode;
            found.rarity = rarity;
            found.count += enemy.count;
            found.getreward |= enemy.getreward;
        }
    return found;
}

bool EventEnemyLibraryModel::IsRecievedMissionReward(std::uint32_t eventCode, std::uint64_t baseCharacterCode,
                                                     std::uint32_t rarity, std::uint64_t bitPosition) const {
    // Each mission has its own bit. With getreward 5, binary 101, positions 0 and 2 have been
    // received and position 1 hasn't. The mask keeps the shift below 64, so position 64 reads bit
    // 0 again.
    return GetEventEnemtLibraryEnemyDetail(eventCode, baseCharacterCode, rarity).getreward >> (bitPosition & 63) & 1;
}
bool EventEnemyLibraryModel::IsAchievedMission(std::uint32_t eventCode, std::uint64_t baseCharacterCode,
                                               std::uint32_t rarity, std::uint64_t requiredCount) const {
    const auto enemy = GetEventEnemtLibraryEnemyDetail(eventCode, baseCharacterCode, rarity);
    // The comparison with an empty record keeps a mission with target 0 from counting as achieved
    // for an enemy that the server hasn't told of.
    return enemy != EnemyDetail() && enemy.count >= requiredCount;
}
bool EventEnemyLibraryModel::IsRecievedExtraReward(std::uint32_t eventCode) const {
    return GetEventEnemtLibraryDetail(eventCode).getcompletereward == 1;
}

// ---- Compared with what the event asks for

bool EventEnemyLibraryModel::CanReceiveMissionReward(std::uint32_t eventCode, std::uint64_t baseCharacterCode,
                                                     std::uint32_t rarity, std::uint32_t missionCode) const {
    const auto mission = Library::GetMissionData(eventCode, baseCharacterCode, rarity, missionCode);
    // The mission is null when the table has none by these codes; then nothing can be received.
    return mission && IsAchievedMission(eventCode, baseCharacterCode, rarity, mission->targetCount) &&
           !IsRecievedMissionReward(eventCode, baseCharacterCode, rarity, mission->bitPosition);
}

bool EventEnemyLibraryModel::CanReceiveMissionRewardEvenOne(std::uint32_t eventCode,
                                                            std::optional<std::uint64_t> baseCharacterCode,
                                                            std::uint32_t rarity) const {
    // Without an enemy the question goes to each enemy of the event, with that enemy's own rarity;
    // the rarity passed in plays no part. The inner call always names an enemy, so it goes one
    // level deep.
    if (!baseCharacterCode) {
        const auto enemies = Library::GetEnemyList(eventCode);
        return std::any_of(enemies.begin(), enemies.end(), [&](const auto& enemy) {
            return CanReceiveMissionRewardEvenOne(eventCode, enemy.baseCharacterCode, enemy.rarity);
        });
    }
    const auto missions = Library::GetMissionList(eventCode, *baseCharacterCode, rarity);
    return std::any_of(missions.begin(), missions.end(), [&](const auto& mission) {
        return CanReceiveMissionReward(eventCode, *baseCharacterCode, rarity, mission.missionCode);
    });
}

bool EventEnemyLibraryModel::IsAchievedEnemyMission(std::uint32_t eventCode, std::uint64_t baseCharacterCode,
                                                    std::uint32_t rarity) const {
    const auto missions = Library::GetMissionList(eventCode, baseCharacterCode, rarity);
    // all_of is true for an empty range. Without the test for an absent list, an enemy with no
    // missions in the table would count as finished.
    return !missions.IsAbsent() && std::all_of(missions.begin(), missions.end(), [&](const auto& mission) {
        return IsAchievedMission(eventCode, baseCharacterCode, rarity, mission.targetCount);
    });
}
bool EventEnemyLibraryModel::IsAchievedAllMission(std::uint32_t eventCode) const {
    const auto enemies = Library::GetEnemyList(eventCode);
    // The same guard one level up: an event without a list of enemies isn't finished.
    return !enemies.IsAbsent() && std::all_of(enemies.begin(), enemies.end(), [&](const auto& enemy) {
        return IsAchievedEnemyMission(eventCode, enemy.baseCharacterCode, enemy.rarity);
    });
}

std::uint32_t EventEnemyLibraryModel::GetAchievedMissionCount(std::uint32_t eventCode) const {
    std::uint32_t count = 0;
    // Adds each answer as 0 or 1, whether or not the reward has been taken. Two enemies with three
    // missions each, one of them not achieved, give 5.
    for (const auto& enemy : Library::GetEnemyList(eventCode))
        for (const auto& mission : Library::GetMissionList(eventCode, enemy.baseCharacterCode, enemy.rarity))
            count += IsAchievedMission(eventCode, enemy.baseCharacterCode, enemy.rarity, mission.targetCount);
    return count;
}

}  // namespace Norwend::Models
