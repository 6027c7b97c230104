/*
 * Declares the story list and its cells. UIQuestStories keeps the heroes and chooses the race, and
 * each UIQuestStoryCell draws one of them and handles the click on it. They are tied together by
 * the shared StoryQuestData and by the callback that a cell calls after a click.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/story/StoryModel.h"
#include "ui/widgets/TableRows.h"

class Label;
class ScrollView;
class RaceTabs;
class Sprite;
class UIItemDataIcon;

// A character with stories, as far as the player has come.
struct StoryQuestData {
    Ptr<const NorwendData::CharacterData> character;
    // Not empty for any hero in the list, and the filter relies on that when it reads the last
    // chapter.
    std::vector<Norwend::Models::CharacterStoryInfo> stories;
    bool isNew = false;  // there is a chapter that he hasn't looked at
};

class UIQuestStoryCell : public NorwendBehaviour {
public:
    void SetUp(const Shared<StoryQuestData>& hero, const Callback<>& action);
    // Public because the list calls it on its own when a story reward has come in.
    void ShowChest();

private:
    void OnClickIcon();

    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<Sprite> progressIcon{"progressIcon"};
    Bound<SceneObject> newMark{"newMark"}, treasureChestSprite{"treasureChestSprite"},
        treasureLockedChestSprite{"treasureLockedChestSprite"};
    Setting<std::string> progressSpriteNormal{"progressSpriteNormal", "continueicon"},
        progressSpriteCanAdvance{"progressSpriteCanAdvance", "continueicon2"};
    Handler onClickIcon_{"OnClickIcon", this, &UIQuestStoryCell::OnClickIcon, Absent};
    // The same object that the list holds, not a copy, so clearing isNew here is seen there.
    Shared<StoryQuestData> hero_;
    Callback<> action_;
};

// The characters with stories, race by race.
class UIQuestStories : public NorwendBehaviour {
public:
    using Hero = Shared<StoryQuestData>;
    void Setup(bool focusNewIcon);  // begins with the first race that has news

private:
    void OnShown() override;
    void ShowChests();
    void FindHeroes();
    void ShowRace(bool focusNewIcon);
    void ShowNews();
    std::vector<Hero> HeroesOf(std::uint32_t species) const;

    Bound<RaceTabs> races{"races"};
    Template<UIQuestStoryCell> storyCell{"storyCell"};
    Bound<ScrollView> storyScrollView{"storyScrollView"};
    Bound<CarouselTableView> storyTable{"storyTable"};
    Bound<Label> noItem{"noItem"};
    TableRows<Hero, UIQuestStoryCell> rows_;
    // The heroes of all races that passed the filter at the last Setup; a change of race picks
    // from them without a new search.
    std::vector<Hero> heroes_;
};
