/*
 * Fills a quest's head from its table row: texts, category icon and, where there is one, the
 * character it belongs to. HeroOf makes that link in two steps, from quest to story and from story
 * to base character. It is static, so others can ask for the character without a head on screen.
 */
#include "UIQuestHead.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/QuestData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Quests.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTexts.h"
#include "models/story/StoryModel.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIQuestHead);

void UIQuestHead::Setup(const NorwendData::QuestData& quest) {
    titleLabel->text = QuestTexts::Name(quest);
    categoryLabel->text = QuestModel::GetQuestClearString(quest.category);
    difficultyLabel->text = QuestTexts::Difficulty(quest);
    UIUtility::SetActive(power, QuestTableHelper::GetDifficulty(quest) != 0);
    UIUtility::SetSprite(categoryIcon, quest.useIconSpriteName.Str());
    const auto hero = HeroOf(quest);
    // Without a character the icon is only hidden and keeps its last picture, so it must be
    // switched off here each time.
    UIUtility::SetActive(characterIcon, static_cast<bool>(hero));
    if (hero)
        characterIcon->Set(hero->personData->icon);
}

Ptr<const NorwendData::CharacterData> UIQuestHead::HeroOf(const NorwendData::QuestData& quest) {
    const auto story = StoryModel::GetStoryDataByQuestData(quest);
    return story ? CharacterTableHelper::GetBaseCharacterData(story->baseCharacterCode) : nullptr;
}
