#pragma once
#include "models/Answer.h"
#include "models/Model.h"
#include "protocol/eventenemylibrary_event_detail_struct.h"

namespace Norwend::Models {

// The enemies that an event wants to see defeated, each in missions with a reward. The tables tell what is asked for,
// the server how far the player is; rarity 0 stands for all rarities of an enemy.
// What opens windows stands in ui/features/library/LibraryModelWindows.cpp.
class EventEnemyLibraryModel : public Model<EventEnemyLibraryModel> {
public:
    using EventDetail = Network::mission_protocol::eventenemylibrary_event_detail_struct;
    using EnemyDetail = Network::mission_protocol::eventenemylibrary_detail_struct;

    EventEnemyLibraryModel();

    std::vector<EventDetail> eventEnemtLibraryDetails;  // as last told
    Event<const std::vector<EventDetail>&> OnReceiveEventEnemyLibraryInformation;
    Event<const std::vector<std::uint32_t>&> OnReceiveEventEnemyLibraryReward;  // missions
    Event<std::uint32_t> OnReceiveEventEnemyLibraryExtraReward;                 // an event

    void RequestEventEnemyLibraryInformation(std::uint32_t eventCode);
    void RequestEventEnemyLibraryGetExtraReward(std::uint32_t eventCode);

    // Of a mission, or with 0 of all that are achieved. Open lists then show how far the player is now.
    Routine ReceiveReward(std::uint32_t eventCode, std::uint64_t baseCharacterCode, std::uint32_t rarity,
                          std::uint32_t missionCode, Callback<> onReceived);

    static void UpdateEnemyListWindow(std::uint32_t eventCode);
    static void UpdateMissionListWindow(std::uint32_t eventCode, std::uint64_t baseCharacterCode, std::uint32_t rarity);

    // Once the player has seen what he got.
    static void UpdateWindowsSoon(std::uint32_t eventCode, std::uint64_t baseCharacterCode, std::uint32_t rarity);

    // Empty records for what hasn't been told.
    const EventDetail& GetEventEnemtLibraryDetail(std::uint32_t eventCode) const;
    EnemyDetail GetEventEnemtLibraryEnemyDetail(std::uint32_t eventCode, std::uint64_t baseCharacterCode,
                                                std::uint32_t rarity) const;

    bool IsRecievedMissionReward(std::uint32_t eventCode, std::uint64_t baseCharacterCode, std::uint32_t rarity,
                                 std::uint64_t bitPosition) const;
    bool IsAchievedMission(std::uint32_t eventCode, std::uint64_t baseCharacterCode, std::uint32_t rarity,
                           std::uint64_t requiredCount) const;
    bool CanReceiveMissionReward(std::uint32_t eventCode, std::uint64_t baseCharacterCode, std::uint32_t rarity,
                                 std::uint32_t missionCode) const;
    // Of any mission of the enemy, or of the event.
    bool CanReceiveMissionRewardEvenOne(std::uint32_t eventCode, std::optional<std::uint64_t> baseCharacterCode,
                                        std::uint32_t rarity) const;
    bool IsAchievedEnemyMission(std::uint32_t eventCode, std::uint64_t baseCharacterCode, std::uint32_t rarity) const;
    bool IsAchievedAllMission(std::uint32_t eventCode) const;
    bool IsRecievedExtraReward(std::uint32_t eventCode) const;
    std::uint32_t GetAchievedMissionCount(std::uint32_t eventCode) const;

private:
    void OnInformation(const std::vector<EventDetail>& events);
    void OnReward(std::uint32_t eventCode, std::uint64_t baseCode, std::uint32_t rarity,
                  const std::vector<std::uint32_t>& missions);
    void OnExtraReward(std::uint32_t eventCode, std::uint32_t result);
};

}  // namespace Norwend::Models
