#include "UIStorySummary.h"

#include "UIStoryCondition.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "masterdata/CharacterStoryConditionData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Quests.h"
#include "models/UITextAnalysis.h"
#include "ui/features/quest/UIQuestRewards.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UIStorySummary);

void UIStorySummary::Setup(const NorwendData::CharacterStoryData& story, const Callback<>& onLeave) {
    titleLabel->text = UITextAnalysis::Analysis(story.title.Str());
    storyDescription->text = UITextAnalysis::Analysis(story.description.Str());
    rewards->Setup(QuestRewardTableHelper::GetRewards(story.storyRewardCode));
    UIUtility::DeleteObjects(conditions_);
    const auto add = [this]() -> UIStoryCondition& {
        return *conditions_.emplace_back(UIUtility::Instantiate(conditionTable, storyCondition));
    };
    const auto conditions =
        CharacterStoryCondtionTableHelper::GetCharacterStoryCondtions(story.characterStoryConditionCode);
    for (const auto& condition : conditions)
        add().Setup(condition, onLeave);
    if (conditions.empty())
        add().SetupFree();
    conditionTable->Reposition();
}
