#include "UIQuestStories.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/quest/QuestFilterModel.h"
#include "ui/features/story/UIStoryWindow.h"
#include "ui/widgets/Badges.h"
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
    icon->SetupOnlyIcon(*NorwendData::INorwendItemData(*hero->character).Icon);
    UIUtility::SetLabelText(nameLabel, hero->character->name.Str());
    UIUtility::SetActive(newMark, hero->isNew);
    ShowChest();
    const bool isBegun = std::any_of(hero->stories.begin(), hero->stories.end(),
                                     [](const CharacterStoryInfo& story) { return story.IsProgress; });
    UIUtility::SetActive(progressIcon, isBegun);
    if (isBegun)
        progressIcon->spriteName = StoryModel::CanAdvanceStory(hero->character->baseCharacterCode)
                                       ? progressSpriteCanAdvance
                                       : progressSpriteNormal;
}
// A chapter's chest stays locked until its battles are won, too.
void UIQuestStoryCell::ShowChest() {
    bool isLocked = false, isWaiting = false;
    for (const CharacterStoryInfo& story : hero_->stories)
        if (story.IsCleared && !StoryModel::IsReceivedReward(*story.StoryData))
            (StoryModel::IsBattleComplete(story.StoryData->code) ? isWaiting : isLocked) = true;
    UIUtility::SetActive(treasureChestSprite, isWaiting);
    UIUtility::SetActive(treasureLockedChestSprite, isLocked && !isWaiting);
}
void UIQuestStoryCell::OnClickIcon() {
    UIUtility::SetActive(newMark, false);
    hero_->isNew = false;
    UIStoryWindow::OpenStoryWindow(*hero_->character, UIStoryWindow::Tab::MainStory, {});
    action_();
}

// ---- All of them

static constexpr std::uint32_t kRaces[] = {1, 2, 3, 4, 6, 5, 7, 8};  // species, by toggle

static bool IsPassing(const StoryQuestData& hero) {
    using State = QuestFilterModel::StoryState;
    const auto& filter = QuestFilterModel::Get().GetFilterInfo(QuestFilterModel::FilterType::StoryHeroView);
    switch (static_cast<State>(filter.questStateFilter)) {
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
        const auto owned = ItemInventoryModel::Get().GetCharacterFromBase(code);
        const auto character = owned ? owned->Data : CharacterTableHelper::GetBaseCharacterData(code);
        auto stories = StoryModel::GetStoriesByCharacterBaseCode(code, NorwendData::StoryType::NORMAL);
        if (!character || stories.empty())
            continue;
        const bool isNew = std::any_of(stories.begin(), stories.end(),
                                       [](const CharacterStoryInfo& story) { return !story.IsAlreadyRead(); });
        const auto hero = Hero::Make(StoryQuestData{character, std::move(stories), isNew});
        if (IsPassing(*hero))
            heroes_.push_back(hero);
    }
}
std::vector<UIQuestStories::Hero> UIQuestStories::HeroesOf(std::uint32_t species) const {
    std::vector<Hero> heroes;
    std::copy_if(heroes_.begin(), heroes_.end(), std::back_inserter(heroes),
                 [=](const Hero& hero) { return std::cmp_equal(hero->character->species, species); });
    return heroes;
}

static bool HasNews(const std::vector<UIQuestStories::Hero>& heroes) {
    return std::any_of(heroes.begin(), heroes.end(), [](const auto& hero) { return hero->isNew; });
}
void UIQuestStories::Setup(bool focusNewIcon) {
    FindHeroes();
    for (std::size_t i = 0; focusNewIcon && i < std::size(kRaces); ++i)
        if (HasNews(HeroesOf(kRaces[i]))) {
            race_ = i;
            break;
        }
    raceToggles[race_].Set(true, false);
    ShowNews();
    ShowRace(focusNewIcon);
}
void UIQuestStories::ShowNews() {
    for (std::size_t i = 0; i < raceToggles.size(); ++i)
        if (auto* badge = raceToggles[i].GetObject().FindBelow<UIStringBadgeController>())
            badge->SetText(HasNews(HeroesOf(kRaces[i])) ? TextOf("DIC_CMN_NEW") : "");
}
void UIQuestStories::ShowRace(bool focusNewIcon) {
    const auto heroes = HeroesOf(kRaces[race_]);
    UIUtility::SetActive(noItem, heroes.empty());
    const auto first = std::find_if(heroes.begin(), heroes.end(), [](const Hero& hero) { return hero->isNew; });
    rows_.Show(*storyTable, storyCell, heroes, [this](UIQuestStoryCell& cell, const Hero& hero) {
        cell.SetUp(hero, {this, &UIQuestStories::ShowNews});
    });
    if (focusNewIcon && first != heroes.end())
        storyTable->FocusScrollPosition(storyScrollView.Get(), static_cast<int>(first - heroes.begin()));
}
void UIQuestStories::OnChangeRace() {
    for (std::size_t i = 0; i < raceToggles.size(); ++i)
        if (raceToggles.Get(i) == Toggle::current.Get() && raceToggles[i].IsOn()) {
            race_ = i;
            ShowRace(false);
        }
}
