#include "UIStorySummary.h"

#include "UIStoryCondition.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/lookups/Quests.h"
#include "models/UITextAnalysis.h"
#include "ui/features/quest/UIQuestRewards.h"

using namespace Norwend::Zoz;

COMPONENT(UIStorySummary);

void UIStorySummary::Setup(const NorwendData::CharacterStoryData& story, const Callback<>& onLeave) {
    titleLabel->text = UITextAnalysis::Analysis(story.title.Str());
    storyDescription->text = UITextAnalysis::Analysis(story.description.Str());
    rewards->Setup(QuestRewardTableHelper::GetRewards(story.storyRewardCode));
    conditions->Show(story, onLeave);
}
