/*
 * Declares the model that holds the achievement state of events and tells listeners about its
 * changes. An EventAchievementEntity joins one table row with its server record, its progress and
 * its rewards; GetEntities builds it as a copy. Claims go out through RequestEAReward and come
 * back as events: OnReceivedReward first, then the single or multiple one if the claim succeeded.
 */
#pragma once
#include "masterdata/EAAchievementData.h"
#include "masterdata/EARewardData.h"
#include "masterdata/EAScheduleData.h"
#include "models/Model.h"
#include "protocol/eventachievement_achievement_struct.h"
#include "protocol/eventachievement_achievementbase_struct.h"
#include "protocol/eventachievement_eventinformation_struct.h"

namespace Norwend::Models {

// The achievements of events that run for some time, and the claims of their rewards.
class EventAchievementModel : public Model<EventAchievementModel> {
public:
    using Information = Network::mission_protocol::eventachievement_eventinformation_struct;

    struct EventAchievementEntity {
        Network::mission_protocol::eventachievement_achievement_struct achiveStruct;
        Network::mission_protocol::eventachievement_achievementbase_struct baseStruct;  // its progress
        NorwendData::EAAchievementData achivement;
        std::vector<NorwendData::EARewardData> rewards;

        // A time of 0 means that it hasn't happened: an unlocked_at of 5 with a recived_at of 0
        // can be claimed.
        bool CanRecipt() const { return !achiveStruct.recived_at && achiveStruct.unlocked_at; }
        bool NowChallenging() const { return !achiveStruct.recived_at && !achiveStruct.unlocked_at; }
        // Ascending order puts claimable rewards (0) first, then achievements still in progress
        // (1), then those already received (2).
        int SortOrder() const { return achiveStruct.recived_at ? 2 : achiveStruct.unlocked_at ? 0 : 1; }
    };

    EventAchievementModel();

    Event<std::uint32_t, std::vector<std::uint64_t>> OnReceivedRewardMulti;
    Event<std::uint32_t, std::uint64_t> OnReceivedRewardSingle;
    Event<> OnRequestReceiveReward, OnReceivedReward;  // a claim waits, and has its answer, whatever that is
    // Follows a full answer, an update or a granted claim, once the cache holds the change.
    Event<> OnUpdatedReceivableReward;

    static bool IsOpen() { return !GetNowOpenSchdule().empty(); }
    static std::vector<NorwendData::EAScheduleData> GetNowOpenSchdule();
    bool HasRecipt(std::uint32_t eventCode) const;  // a reward waits; 0: of any event that is open
    std::vector<EventAchievementEntity> GetEntities(std::uint32_t eventCode) const;

    void RequestEAInfo();
    // isMultiRecipt changes nothing in the request; it chooses which of the two reward events the
    // answer raises.
    void RequestEAReward(std::uint32_t eventCode, const std::vector<std::uint64_t>& codes, bool isMultiRecipt);

private:
    void OnAreaInitialize() { RequestEAInfo(); }
    void OnInformation(const std::vector<Information>& events);
    void OnUpdate(const std::vector<Information>& events);
    void OnReward(std::uint32_t result, std::uint32_t eventCode, const std::vector<std::uint64_t>& codes);

    std::vector<Information> infoCaches_;
    bool isMultiReceipt_ = true;
};

}  // namespace Norwend::Models
