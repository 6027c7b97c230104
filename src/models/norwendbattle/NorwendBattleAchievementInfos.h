#pragma once
#include "masterdata/NorwendBattleBadgeData.h"
#include "protocol/norwendbattle_achievement_recieve_struct.h"
#include "protocol/quest_order_struct.h"

// What a player collects in the battles between Norwends.

namespace Norwend::Models {

class NorwendBattleBadgeInfo {
public:
    explicit NorwendBattleBadgeInfo(const NorwendData::NorwendBattleBadgeData& data) : Code(data.code), Data(&data) {}

    std::uint64_t Code;
    Ptr<const NorwendData::NorwendBattleBadgeData> Data;
    bool IsUnLocked = false;
    void UpdateUnLock(const std::vector<std::uint64_t>& ownedCodes);
};

// An achievement with its steps, and how far the player has come.
class NorwendBattleAchievementInfo {
public:
    using Rewards = NorwendData::List<NorwendData::KVBAchievementRewardData>;

    NorwendBattleAchievementInfo(const NorwendData::KVBAchievementData& data, const Rewards& rewards,
                                 std::uint64_t currentCount, std::uint64_t receivedCount);

    Ptr<const NorwendData::KVBAchievementData> AchievementData;
    std::vector<Ptr<const NorwendData::KVBAchievementRewardData>> RewardDataList;  // the lowest step first
    std::uint64_t CurrentCount;
    bool ExistReceiveReward;  // a step is reached whose reward wasn't fetched yet
};

// Something that was completed in a battle and is still to be shown.
class NorwendBattleAchievedNotificationInfo {
public:
    enum class AchievedType { None, Achievement, Quest };
    using Achievement = Network::mission_protocol::norwendbattle_achievement_recieve_struct;
    using Quest = Network::mission_protocol::quest_order_struct;

    explicit NorwendBattleAchievedNotificationInfo(const Achievement& reached)
        : achievedtype(AchievedType::Achievement), achievement(reached) {}
    explicit NorwendBattleAchievedNotificationInfo(const Quest& completed)
        : achievedtype(AchievedType::Quest), quest(completed) {}

    AchievedType achievedtype = AchievedType::None;
    Achievement achievement;
    Quest quest;
};

}  // namespace Norwend::Models
