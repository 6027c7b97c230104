/*
 * Works out which user flags a character's story chapter depends on and sends them as commands.
 * Choosing a character fills the story list; the two buttons then walk the normal stories up to
 * the chosen one and gather their conditions in a WantedFlags. One button also marks the chosen
 * chapter and its quests as done, while the other follows prerequisites into further stories and
 * leaves the chapter itself to be played. Nothing is sent until all flags are gathered, so several
 * demands on one flag end up as a single value.
 */
#include <algorithm>
#include <map>
#include <set>

#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryCondition.h"
#include "masterdata/CharacterStoryConditionData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/QuestData.h"
#include "masterdata/StoryType.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Quests.h"
#include "models/login/UserFlagModel.h"
#include "models/story/StoryModel.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// Flags that are to be set, by category and index, all of them collected before the first one goes out.
class WantedFlags {
public:
    // Replaces whatever was collected for this flag, unlike the two methods below, which build on
    // it.
    void Set(std::uint64_t category, std::uint64_t index, std::int64_t value) { values_[{category, index}] = value; }
    // Keeps the highest value asked for: 3, then 5, then 4 leaves 5. It compares with collected
    // values alone and does not look at what the player has now.
    void AtLeast(std::uint64_t category, std::uint64_t index, std::int64_t value) {
        auto& wanted = values_.try_emplace({category, index}, value).first->second;
        wanted = std::max(wanted, value);
    }
    void AddBit(std::uint64_t category, std::uint64_t index, std::uint32_t bit) {
        // The command sets the whole value, so the bits the player already has must be part of it
        // or they would be lost.
        const auto now = UserFlagModel::GetCategory(category)->GetValue(index);
        // The player's value is used only if nothing was collected for this flag yet; otherwise
        // the bit joins the collected one. Starting from 1, bits 3 and 5 give 1 + 8 + 32 = 41. The
        // mask keeps the shift within 0 to 63, since a shift by 64 or more is undefined.
        values_.try_emplace({category, index}, now).first->second |= std::int64_t{1} << (bit & 63);
    }
    // One command for each flag, in rising order of category and then index, as the map keeps
    // them. Category 7, index 2 and value 41 become "flag set 7 2 41".
    std::vector<std::string> Commands() const {
        std::vector<std::string> commands;
        for (const auto& [where, value] : values_)
            commands.push_back(FormatText("flag set {0} {1} {2}", where.first, where.second, value));
        return commands;
    }

private:
    std::map<std::pair<std::uint64_t, std::uint64_t>, std::int64_t> values_;
};

// Leads the player to any chapter of a character's story: behind it, or to where it can begin.
class UIDebugCharacterStory : public UIDebugPageBase {
private:
    using Story = NorwendData::CharacterStoryData;
    void OnWake() override;
    void OnCharacterSelected(const UIDebugList::Row& character);
    void OnClickSelect();
    void OnClickSetupStory();
    static Rows<Story> StoriesUpTo(const Story& last);

    Bound<UIDebugList> characterList{"characterList"}, storyList{"storyList"};
    Handler onSelect_{"OnClickSelect", this, &UIDebugCharacterStory::OnClickSelect},
        onSetup_{"OnClickSetupStory", this, &UIDebugCharacterStory::OnClickSetupStory};
};
COMPONENT(UIDebugCharacterStory);

void UIDebugCharacterStory::OnWake() {
    std::set<std::uint64_t> known;
    std::vector<UIDebugList::Row> rows;
    // Several rows can share a base character, and the first that is no monster gives the name.
    // The insert stands last in the condition so that a skipped row does not use up the code.
    for (const auto& [code, row] : Tables().CharacterTable)
        if (row && !CharacterTableHelper::IsMonster(row) && known.insert(row->baseCharacterCode).second)
            rows.push_back({row->name.Str(), row->baseCharacterCode});
    characterList->Show(rows);
    characterList->onChosen = {this, &UIDebugCharacterStory::OnCharacterSelected};
}
void UIDebugCharacterStory::OnCharacterSelected(const UIDebugList::Row& character) {
    std::vector<UIDebugList::Row> rows;
    // Fixes the order of the list: all normal stories first, then the cross stories.
    for (const auto type : {NorwendData::StoryType::NORMAL, NorwendData::StoryType::CROSS})
        for (const auto& story : CharacterStoryTableHelper::GetCharacterStories(character.code, type))
            rows.push_back({story->title.Str(), story->code});
    storyList->Show(rows);
}

// ---- What a chapter needs

static std::uint64_t CategoryOf(const char* key) {
    return UserFlagModel::KeyToCategory(key);
}
// A value that the table row does not have reads as 0. AddStoryCondition relies on this when it
// skips a flag condition whose category is 0.
static std::uint64_t ValueOf(const NorwendData::CharacterStoryConditionData& condition, std::size_t index) {
    return index < condition.conditionValues.size() ? condition.conditionValues[index] : 0;
}
static auto ConditionsOf(const NorwendData::CharacterStoryData& story) {
    return CharacterStoryCondtionTableHelper::GetCharacterStoryCondtions(story.characterStoryConditionCode);
}
static constexpr const char *kProgress = UserFlagKey::StoryProgressCategory, *kReward = UserFlagKey::CategoryStoryClear;

Rows<NorwendData::CharacterStoryData> UIDebugCharacterStory::StoriesUpTo(const Story& last) {
    auto stories =
        CharacterStoryTableHelper::GetCharacterStories(last.baseCharacterCode, NorwendData::StoryType::NORMAL);
    // Goes by code, so it counts on codes rising with the chapters: of 101, 102 and 103, a last of
    // 102 keeps the first two. Only normal stories come back, even if the last one is a cross
    // story.
    std::erase_if(stories, [&](const auto& story) { return story->code > last.code; });
    return stories;
}

// `seen`: also what the stories need that it names, each of them once; null: those alone.
static void AddStoryCondition(WantedFlags& flags, const NorwendData::CharacterStoryConditionData& condition,
                              std::set<std::uint64_t>* seen) {
    using Kind = NorwendData::CharacterStoryCondition;
    const auto kind = condition.conditionType;
    const bool isStory = kind == Kind::ACHIEVED_STORY || kind == Kind::ACHIEVED_CROSS_STORY;
    // Null for the other kinds of condition and for a story that is not found; the branches below
    // test for it.
    const auto story = isStory ? CharacterStoryTableHelper::GetCharacterStory(ValueOf(condition, 0)) : nullptr;
    // The insert succeeds once per story, which ends the recursion even if two stories name each
    // other. It runs before the check for achieved conditions, so what lies behind a condition
    // already met is still looked at.
    if (story && seen && seen->insert(story->code).second)
        for (const auto& before : ConditionsOf(*story))
            AddStoryCondition(flags, before, seen);
    // What the player already fulfils needs no flag, and so is not overwritten.
    if (StoryModel::GetAchievedStatus(condition))
        return;
    // The values are category, index and two candidates for the flag's value. With 12, 4, 1, 5 the
    // flag 12/4 becomes 5 when prerequisites are followed, and 1, the smaller, when they are not.
    if (kind == Kind::ACHIEVED_FLAG && ValueOf(condition, 0))
        flags.Set(ValueOf(condition, 0), ValueOf(condition, 1),
                  static_cast<std::int64_t>(seen ? ValueOf(condition, 3)
                                                 : std::min(ValueOf(condition, 2), ValueOf(condition, 3))));
    else if (story && kind == Kind::ACHIEVED_CROSS_STORY)
        flags.AddBit(CategoryOf(kReward), story->rewardIndex, story->rewardBitPotion);
    else if (story && !StoryModel::IsCleardStory(story->code))
        flags.AtLeast(CategoryOf(kProgress), story->index, story->value);
}

// ---- The buttons

void UIDebugCharacterStory::OnClickSelect() {
    const auto last =
        storyList->chosen ? CharacterStoryTableHelper::GetCharacterStory(storyList->chosen->code) : nullptr;
    if (!last)
        return;
    WantedFlags flags;
    // Passing null keeps this to the conditions of the stories themselves; the stories those name
    // are not followed further.
    for (const auto& story : StoriesUpTo(*last))
        for (const auto& condition : ConditionsOf(*story))
            AddStoryCondition(flags, condition, nullptr);
    const std::uint64_t clear = CategoryOf(UserFlagKey::CategoryQuestClear);
    // Not only the chosen story counts: all normal stories of this character with the same
    // progress value have their quests marked as cleared.
    for (const auto& story :
         CharacterStoryTableHelper::GetCharacterStories(last->baseCharacterCode, NorwendData::StoryType::NORMAL))
        if (story->value == last->value)
            for (const std::uint32_t code :
                 CharacterStoryActiveQuestTableHelper::GetQuestCodeListByStoryCode(story->code))
                if (const auto quest = QuestTableHelper::GetQuest(code)) {
                    const auto bit = static_cast<std::uint32_t>(quest->clearBitPosition);
                    // Quests that share an index add their bits to one collected value, so none of
                    // them undoes another.
                    flags.AddBit(clear, quest->clearIndex, bit);
                    UserFlagModel::GetCategory(clear)->UpdateBit(quest->clearIndex, bit, true);  // seen at once
                }
    // This is what puts the chapter behind the player; OnClickSetupStory has no such step. A
    // higher value already collected for the same index stays.
    flags.AtLeast(CategoryOf(kProgress), last->index, last->value);
    SendCommands(flags.Commands(),
                 FormatText("flag set {0} {1} {2}を送信しました。", CategoryOf(kProgress), last->index, last->value));
}
void UIDebugCharacterStory::OnClickSetupStory() {
    const auto last =
        storyList->chosen ? CharacterStoryTableHelper::GetCharacterStory(storyList->chosen->code) : nullptr;
    if (!last)
        return;
    WantedFlags flags;
    // Shared by all stories of the loop, so a prerequisite that several of them name is walked
    // through once.
    std::set<std::uint64_t> seen;
    for (const auto& story : StoriesUpTo(*last))
        for (const auto& condition : ConditionsOf(*story))
            AddStoryCondition(flags, condition, &seen);
    SendCommands(flags.Commands(), last->title.Str() + "\n開始可能にしました。");
}
