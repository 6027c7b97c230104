#include "UIAchievementScrollViewItem.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "masterdata/AchievementTable.h"
#include "masterdata/QuestRewardData.h"
#include "masterdata/lookups/Quests.h"

COMPONENT(UIAchievementScrollViewItem);

using namespace Norwend::Zoz;
using Norwend::Models::AchievementModel;
using Status = AchievementModel::AchievementItemStatus;

static const NorwendData::AchievementTable& AchievementOf(const UIAchievementScrollViewItem::Entity& entity) {
    return OrEmpty(Tables().AchievementTable.Find(entity->Code));
}

void UIAchievementScrollViewItem::Initialize(const Entity& entity,
                                             const Callback<UIAchievementScrollViewItem&>& onReceipt) {
    entity_ = entity;
    onReceipt_ = onReceipt;
    const auto& row = AchievementOf(entity);
    const auto rewards = QuestRewardTableHelper::GetRewards(row.reward_code);
    Show(row.description.Str(), rewards.empty() ? Reward() : Reward{rewards[0].itemCode, rewards[0].count});
    UpdateStatus();
}
void UIAchievementScrollViewItem::UpdateStatus() {
    const State state = entity_->Status == Status::UnReceipt ? State::UnReceipt
                        : entity_->Status == Status::Receipt ? State::Receipt
                                                             : State::Running;
    ShowState(state, static_cast<std::uint64_t>(std::max<std::int64_t>(entity_->Progress, 0)),
              AchievementOf(entity_).index_1_value);
}

bool UIAchievementScrollViewItem::RequestReward() {
    if (!AchievementModel::Get().RequestReward(entity_->Code))
        return false;
    UpdateStatus();
    PlayReceipt();
    return true;
}
void UIAchievementScrollViewItem::OnClickReward() {
    if (RequestReward())
        onReceipt_(*this);
}
