/*
 * Lists the characters that have stories, one race at a time, with marks for news, progress and
 * treasure chests. Setup gathers the heroes that pass the filter into heroes_, and ShowRace picks
 * those of the chosen race and hands them to the rows. List and cells share the same hero objects,
 * so a click that clears isNew in a cell also counts when the race tabs work out their news. When
 * a story reward arrives, only the chests are drawn again.
 */
#include "UIQuestStories.h"

#include <algorithm>

#include "core/ComponentExtensions.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "masterdata/CharacterData.h"
#include "masterdata/IconData.h"
#include "masterdata/StoryType.h"
#include "masterdata/lookups/Characters.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/quest/QuestFilterModel.h"
#include "ui/features/story/UIStoryWindow.h"
#include "ui/widgets/RaceTabs.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIQuestStoryCell);
COMPONENT(UIQuestStories);

// ---- A hero

void UIQuestStoryCell::SetUp(const Shared<StoryQuestData>& hero, const Callback<>& action) {
    hero_ = hero;
    action_ = action;
    icon->SetupOnlyIcon(OrEmpty(NorwendData::INorwendItemData(*hero->character).Icon));
    UIUtility::SetLabelText(nameLabel, ItemInventoryModel::NameOf(*hero->character));
    UIUtility::SetActive(newMark, hero->isNew);
    ShowChest();
    const bool isBegun = std::any_of(hero->stories.begin(), hero->stories.end(),
                                     [](const CharacterStoryInfo& story) { return story.IsProgress; });
    UIUtility::SetActive(progressIcon, isBegun);
    // An icon that isn't shown keeps its old sprite, so the sprite is chosen only for a story in
    // progress.
    if (isBegun)
        progressIcon->spriteName = StoryModel::CanAdvanceStory(hero->character->baseCharacterCode)
                                       ? progressSpriteCanAdvance
                                       : progressSpriteNormal;
}
// One that waits counts more than those that are locked until their battles are won, too.
void UIQuestStoryCell::ShowChest() {
    bool isLocked = false, isWaiting = false;
    // All chapters are looked at before anything is shown. With one chest waiting and two locked
    // ones, only the waiting chest appears; a closed chest of a chapter that isn't cleared counts
    // for neither.
    for (const CharacterStoryInfo& story : hero_->stories) {
        const Chest chest = StoryModel::ChestOf(story);
        isWaiting |= chest == Chest::Waiting;
        isLocked |= chest == Chest::Closed && story.IsCleared;
    }
    UIUtility::SetActive(treasureChestSprite, isWaiting);
    UIUtility::SetActive(treasureLockedChestSprite, isLocked && !isWaiting);
}
void UIQuestStoryCell::OnClickIcon() {
    UIUtility::SetActive(newMark, false);
    // Has to happen before action_, which recounts the news of the races and would otherwise still
    // find this hero.
    hero_->isNew = false;
    UIStoryWindow::OpenStoryWindow(*hero_->character);
    action_();
}

// ---- All of them

void UIQuestStories::OnShown() {
    Follow(StoryModel::Get().OnReceiveCharacterStoryRewardInfo, &UIQuestStories::ShowChests);
}
void UIQuestStories::ShowChests() {
    // Works on the cells that exist, without building the list again or searching for the heroes.
    for (auto* cell : rows_.Cells())
        cell->Get<UIQuestStoryCell>().ShowChest();
}

static const auto& Filter() {
    return QuestFilterModel::Get().GetFilterInfo(QuestFilterModel::FilterType::StoryHeroView);
}
static bool IsPassing(const StoryQuestData& hero) {
    using State = QuestFilterModel::StoryState;
    // The last chapter decides between the two story states: with three chapters and two cleared a
    // hero has a story left, with all three cleared he has none. Calling back() needs at least one
    // chapter, which FindHeroes ensures before it asks.
    switch (static_cast<State>(Filter().questStateFilter)) {
        case State::CanAdvance:
            return StoryModel::CanAdvanceStory(hero.character->baseCharacterCode);
        case State::HaveStory:
            return !hero.stories.back().IsCleared;
        case State::NoStory:
            return hero.stories.back().IsCleared;
        default:
            return true;
    }
}
void UIQuestStories::FindHeroes() {
    heroes_.clear();
    for (const auto& [code, rows] : Tables().CharacterStoryTable) {
        // A hero that the player owns is shown with his own data, any other with the base row, so
        // heroes he doesn't have are listed too.
        const auto owned = ItemInventoryModel::Get().GetCharacterFromBase(code);
        const auto character = owned ? owned->Data : CharacterTableHelper::GetBaseCharacterData(code);
        auto stories = StoryModel::GetStoriesByCharacterBaseCode(code, NorwendData::StoryType::NORMAL);
        if (!character || stories.empty())
            continue;
        // Must be worked out before the chapters are moved into the hero below, since the list is
        // not to be read after that.
        const bool isNew = std::any_of(stories.begin(), stories.end(),
                                       [](const CharacterStoryInfo& story) { return !story.IsAlreadyRead(); });
        const auto hero = Hero::Make(StoryQuestData{character, std::move(stories), isNew});
        if (IsPassing(*hero))
            heroes_.push_back(hero);
    }
}
std::vector<UIQuestStories::Hero> UIQuestStories::HeroesOf(std::uint32_t species) const {
    std::vector<Hero> heroes;
    // Compares by value across signed and unsigned types: a species of -1 matches no race, where a
    // plain comparison could turn it into a large unsigned number.
    std::copy_if(heroes_.begin(), heroes_.end(), std::back_inserter(heroes),
                 [=](const Hero& hero) { return std::cmp_equal(hero->character->species, species); });
    return heroes;
}

static bool HasNews(const std::vector<UIQuestStories::Hero>& heroes) {
    return std::any_of(heroes.begin(), heroes.end(), [](const auto& hero) { return hero->isNew; });
}
void UIQuestStories::Setup(bool focusNewIcon) {
    // Comes first, because the tabs, the news and the rows are all drawn from heroes_.
    FindHeroes();
    races->onChange = {this, [this] { ShowRace(false); }};
    const auto& all = RaceTabs::kSpecies;
    // Follows the order of kSpecies, so with news in several races the earliest of them is chosen.
    // Without any news the tab stays as it is.
    const auto first =
        std::find_if(all.begin(), all.end(), [this](std::uint32_t race) { return HasNews(HeroesOf(race)); });
    if (focusNewIcon && first != all.end())
        races->Choose(*first);
    ShowNews();
    // Drawn here in any case, since a choice through the tabs calls ShowRace without the focus on
    // news.
    ShowRace(focusNewIcon);
}
void UIQuestStories::ShowNews() {
    races->ShowNews([this](std::uint32_t race) { return HasNews(HeroesOf(race)); });
}
void UIQuestStories::ShowRace(bool focusNewIcon) {
    const auto heroes = HeroesOf(races->Species());
    UIUtility::SetActive(noItem, heroes.empty());
    noItem->text = Filter().IsFiltering() ? UIFilterButton::kNothingLeft : "None of them has a story to tell.";
    // Points into the local list, which is gone when the delayed callback runs. That is why the
    // callback captures the position as a number: if the first two heroes have no news and the
    // third has, it is 2.
    const auto first = std::find_if(heroes.begin(), heroes.end(), [](const Hero& hero) { return hero->isNew; });
    rows_.Show(
        *storyTable, storyCell, heroes,
        [this](UIQuestStoryCell& cell, const Hero& hero) {
            cell.SetUp(hero, {this, &UIQuestStories::ShowNews});
        },
        ListOf(races->Species(), Filter().questStateFilter));
    if (!focusNewIcon || first == heroes.end())
        return;
    constexpr int kUntilLaidOut = 3;  // frames: before that the list begins at its top again
    ComponentExtensions::DelayFrame(*this, kUntilLaidOut,
                                    {this, [this, index = static_cast<int>(first - heroes.begin())] {
                                         storyTable->FocusScrollPosition(storyScrollView.Get(), index);
                                     }});
}
