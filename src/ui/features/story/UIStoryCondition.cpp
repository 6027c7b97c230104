/*
 * Shows what a story demands before it can be told, and whether each demand is met.
 * UIStoryConditionList::Show is the way in: it fetches the conditions, judges them and hands each
 * to a cell, which puts together sign, description and wording. The wording is a text chosen by
 * the condition's type and filled from master data; an empty result means that there is nothing to
 * say, and its label is hidden. A cell whose condition is an earlier story still to be told also
 * offers a button that leads there.
 */
#include "UIStoryCondition.h"

#include <algorithm>

#include "UIStoryWindow.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryCondition.h"
#include "masterdata/CharacterStoryConditionData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/StoryType.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/Quests.h"
#include "models/UITextAnalysis.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/quest/QuestTexts.h"
#include "models/story/StoryModel.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Type = NorwendData::CharacterStoryCondition;

COMPONENT(UIStoryConditionIcon);
COMPONENT(UIStoryCondition);
COMPONENT(UIStoryConditionList);

// ---- Its sign

static const char* ThingOf(Type type) {
    switch (type) {
        case Type::ACHIEVED_STORY:
            return "book";
        case Type::ACHIEVED_CROSS_STORY:
            return "letter";
        case Type::IS_EVENT:
            return "calendar";
        case Type::CHARACTER_RARITY:
        case Type::CHARACTER_CHARA_RARITY:
            return "crystal";
        case Type::CHARACTER_CHARA_LEVEL:
            return "laurel";
        case Type::CHARACTER_CHARA_EQUIPMENT:
            return "swords";
        case Type::NORWEND_FACILITY:
            return "house";
        case Type::IN_AREA:
            return "compass";
        // Takes in ACHIEVED_QUEST and ORDERED_QUEST, and also a type that is added without a case
        // of its own.
        default:
            return "scroll";
    }
}
void UIStoryConditionIcon::Show(const NorwendData::CharacterStoryConditionData& condition, bool isMet) {
    constexpr Color kOpen{0.45f, 0.45f, 0.45f, 1};
    UIUtility::SetSprite(sprite, ThingOf(condition.conditionType), true);
    // White leaves the sprite in its own colours; an open condition is dimmed to 45 % by the grey.
    sprite->color = isMet ? Color::White() : kOpen;
}

// ---- Its words

static std::string WordsOf(const std::string& format, const UIStoryCondition::Condition& condition) {
    const auto& values = condition.conditionValues;
    // Narrows a value to the 32 bits that most lookups here take. Story codes are read with
    // values.Get(0) directly and so keep their full width.
    const auto number = [&](std::size_t place) { return static_cast<std::uint32_t>(values.Get(place)); };
    // What a value stands for depends on the type: place 0 is a quest, a story, a facility or a
    // warp point. A new type that uses the values needs its own case, or only conditionString is
    // filled in.
    switch (condition.conditionType) {
        case Type::ACHIEVED_QUEST:
        case Type::ORDERED_QUEST: {
            const auto quest = QuestTableHelper::GetQuest(number(0));
            const auto place = WarpPointTableHelper::Get(number(1));
            // The quest is indispensable, the place isn't: without a quest there are no words at
            // all, without a place just a gap in them.
            return quest ? FormatText(format, QuestTexts::Name(*quest), place ? place->name.Str() : "") : "";
        }
        case Type::ACHIEVED_STORY:
        case Type::ACHIEVED_CROSS_STORY: {
            const auto story = CharacterStoryTableHelper::GetCharacterStory(values.Get(0));
            const auto hero = story ? CharacterTableHelper::GetBaseCharacterData(story->baseCharacterCode) : nullptr;
            // A missing story leaves hero null as well, so this one test covers both lookups.
            return hero ? FormatText(format, ItemInventoryModel::NameOf(*hero),
                                     UITextAnalysis::Analysis(story->title.Str()))
                        : "";
        }
        case Type::CHARACTER_RARITY:
            return FormatText(format, values.Get(0), values.Get(1));
        case Type::NORWEND_FACILITY:
            return FormatText(format, NorwendFacilityTableHelper::GetNameByType(number(0)), values.Get(1));
        case Type::IN_AREA: {
            const auto place = WarpPointTableHelper::Get(number(0));
            return place ? FormatText(format, place->name.Str()) : "";
        }
        default:
            return FormatText(format, condition.conditionString.Str());
    }
}
std::string UIStoryCondition::GetDescription(const Condition& condition) {
    // The number of the type is part of the key: a type with the value 3 takes the text that ends
    // in "_3". Renumbering the enum would therefore attach the wrong texts.
    const auto kind = std::to_string(static_cast<int>(condition.conditionType));
    return WordsOf(TextOf("DIC_STORY_CONDITION_TYPE_DESCRIPTION_" + kind), condition);
}

void UIStoryCondition::Setup(const Condition& condition, bool isMet, const Callback<>& onLeave) {
    onLeave_ = onLeave;
    // Set only for an ACHIEVED_STORY that isn't met, and null otherwise, which also clears what an
    // earlier Setup left. ACHIEVED_CROSS_STORY names a story too but gets no button.
    before_ = condition.conditionType == Type::ACHIEVED_STORY && !isMet
                  ? CharacterStoryTableHelper::GetCharacterStory(condition.conditionValues.Get(0))
                  : nullptr;
    const std::string words = GetDescription(condition);
    icon->Show(condition, isMet);
    doneMark->SetActive(isMet);
    descriptionLabel->text = UITextAnalysis::Analysis(condition.description.Str());
    conditionLabel->text = words;
    UIUtility::SetActive(conditionLabel, !words.empty());
    UIUtility::SetActive(storyZodoButton, static_cast<bool>(before_));
}
void UIStoryCondition::OnClickStoryZodoButton() {
    const auto hero = before_ ? CharacterTableHelper::GetBaseCharacterData(before_->baseCharacterCode) : nullptr;
    // If the hero can't be found, nothing opens, and onLeave_ isn't used up either.
    if (!hero)
        return;
    UIStoryWindow::OpenStoryWindow(*hero);
    // Comes after the opening, since the callback may close whatever holds this cell. CallOnce
    // keeps a second click from running it again.
    CallOnce(onLeave_);
}

// ---- All of them

// Who has been told a story may be elsewhere by now.
void UIStoryConditionList::Show(const NorwendData::CharacterStoryData& story, const Callback<>& onLeave) {
    const auto conditions =
        CharacterStoryCondtionTableHelper::GetCharacterStoryCondtions(story.characterStoryConditionCode);
    // Covers only stories of type NORMAL; for other types the conditions are judged by their
    // present state even after the telling.
    const bool isTold = story.storyType() == NorwendData::StoryType::NORMAL && StoryModel::IsCleardStory(story.code);
    // A told story counts as having met everything. A condition such as IN_AREA would otherwise
    // look open again as soon as its state changed.
    const auto isMet = [=](const auto& condition) { return isTold || StoryModel::GetAchievedStatus(condition); };
    conditions_.Show(conditionTable, storyCondition, conditions, [&](UIStoryCondition& cell, const auto& condition) {
        cell.Setup(condition, isMet(condition), onLeave);
    });
    UIUtility::SetActive(conditionList, !conditions.empty());
    // isOver is the narrower question, whether the story is done with, and isOpen whether it may
    // be told. A told story is both and reads "Unlocked"; one that can be told but hasn't been
    // reads "Ready to be told"; one that is neither shows lockedTitle.
    const bool isOver = isTold || StoryModel::IsReceivedReward(story), isOpen = isTold || StoryModel::CanBeTold(story);
    // An empty list alone isn't enough: once the story is over, the note that nothing is demanded
    // is left out.
    UIUtility::SetActive(noCondition, conditions.empty() && !isOver);
    UIUtility::SetActive(lockedTitle, !isOpen);
    UIUtility::SetActive(unlockedTitle, isOpen);
    unlockedTitle->text = isOver ? "Unlocked" : "Ready to be told";
}
