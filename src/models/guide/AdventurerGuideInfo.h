#pragma once
#include <optional>

#include "engine/Event.h"
#include "masterdata/Rows.h"

namespace Norwend::Models {

// A goal of the adventurer guide. The client judges by itself whether it is met; the server keeps whether the reward
// has been received and whether the player has looked at the goal.
class AdventurerGuideInfo : public Tracked {
public:
    using Row = NorwendData::AdventurerGuideData;
    enum class TabType { Other, Character, Travel };

    explicit AdventurerGuideInfo(const Row& data);

    const Ptr<const Row> Data;
    bool IsRewardRecived = false, IsClear = false, IsAlreadyLooked = false;
    bool IsVisible = true;  // false for goals of a character that the player doesn't have
    Event<> OnUpdateValueAboutBadge;

    bool CanRewardRecived() const { return IsVisible && IsClear && !IsRewardRecived; }
    bool IsShowNewBadge() const { return IsVisible && !IsAlreadyLooked && !IsClear; }
    bool IsShowNotificationBadge() const { return IsClear && !IsRewardRecived; }
    bool NeedsAttention() const {
        return CanRewardRecived() || (IsVisible && !IsAlreadyLooked && !IsClear && !IsRewardRecived);
    }
    TabType GetTabType() const;
    NorwendData::List<NorwendData::QuestRewardData> GetRewardsData() const;

    bool UpdateCleared();
    bool UpdateRewardRecived();
    void RewardRecived();         // here alone, until the server tells it
    void SetAlreadyLookedFlag();  // here and at the server

private:
    // Whether it is met. None when nothing can be said, and for goals that stay met: while they aren't.
    std::optional<bool> Judge() const;
};

}  // namespace Norwend::Models
