/*
 * Works out which badges a player owns and whether an achievement has a reward waiting, from the
 * counts and codes that the caller passes in.
 */
#include "NorwendBattleAchievementInfos.h"

#include <algorithm>

#include "engine/Contains.h"
#include "masterdata/KVBAchievementRewardData.h"

namespace Norwend::Models {

void NorwendBattleBadgeInfo::UpdateUnLock(const std::vector<std::uint64_t>& ownedCodes) {
    IsUnLocked = Contains(ownedCodes, Code);
}

NorwendBattleAchievementInfo::NorwendBattleAchievementInfo(const NorwendData::KVBAchievementData& data,
                                                           const Rewards& rewards, std::uint64_t currentCount,
                                                           std::uint64_t receivedCount)
    : AchievementData(&data),
      CurrentCount(currentCount),
      ExistReceiveReward(std::any_of(rewards.begin(), rewards.end(), [=](const auto& reward) {
          // With 10 received and a count of 30, the steps at 20 and 30 are waiting: 10 was fetched
          // already, 50 isn't reached.
          return receivedCount < reward.clearValue && reward.clearValue <= currentCount;
      })) {
    for (const auto& reward : rewards)
        RewardDataList.push_back(&reward);
    // Steps with the same clearValue keep their table order.
    std::stable_sort(RewardDataList.begin(), RewardDataList.end(),
                     [](const auto& a, const auto& b) { return a->clearValue < b->clearValue; });
}

}  // namespace Norwend::Models
