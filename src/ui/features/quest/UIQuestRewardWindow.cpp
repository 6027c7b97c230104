#include "UIQuestRewardWindow.h"

#include "engine/ComponentType.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTexts.h"

COMPONENT(UIQuestRewardWindow);

void UIQuestRewardWindow::Setup(const NorwendData::QuestData& quest, const Rewards& rewards) {
    Counts counts;
    for (const auto& reward : rewards)
        counts[reward.itemCode] += reward.count;
    Play(counts, Norwend::Models::QuestModel::GetQuestClearString(quest.category),
         Norwend::Zoz::QuestTexts::Name(quest), "");
}
