#pragma once
#include "AchievementRow.h"
#include "models/achievement/AchievementModel.h"

// One of the player's achievements.
class UIAchievementScrollViewItem : public AchievementRow {
public:
    using Entity = Shared<Norwend::Models::AchievementModel::AchievementEntity>;
    void Initialize(const Entity& entity, const Callback<UIAchievementScrollViewItem&>& onReceipt);
    const Entity& GetEntity() const { return entity_; }
    bool RequestReward();  // false, and nothing is seen, when it can't be sent

private:
    void UpdateStatus();
    void OnClickReward() override;

    Entity entity_;
    Callback<UIAchievementScrollViewItem&> onReceipt_;
};
