#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"

class Label;
class Sprite;
class Table;

// What a story asks for, by its kind: bright once it is met.
class UIStoryConditionIcon : public NorwendBehaviour {
public:
    void Show(const NorwendData::CharacterStoryConditionData& condition, bool isMet);

private:
    Bound<Sprite> sprite{"sprite"};
};

// The same in words, with a way to the story that comes first.
class UIStoryCondition : public NorwendBehaviour {
public:
    using Condition = NorwendData::CharacterStoryConditionData;
    void Setup(const Condition& condition, bool isMet, const Callback<>& onLeave);  // to that other story
    static std::string GetDescription(const Condition& condition);

private:
    void OnClickStoryZodoButton();

    Bound<Label> descriptionLabel{"descriptionLabel"}, conditionLabel{"conditionLabel"};
    Bound<UIStoryConditionIcon> icon{"icon"};
    Bound<SceneObject> storyZodoButton{"storyZodoButton"}, doneMark{"doneMark"};
    Handler onClickStory_{"OnClickStoryZodoButton", this, &UIStoryCondition::OnClickStoryZodoButton, Absent};
    Ptr<const NorwendData::CharacterStoryData> before_;  // the story that comes first; null: none
    Callback<> onLeave_;
};

// All that opens a story, and whether it is open by now.
class UIStoryConditionList : public NorwendBehaviour {
public:
    void Show(const NorwendData::CharacterStoryData& story, const Callback<>& onLeave);

private:
    Bound<SceneObject> lockedTitle{"lockedTitle"}, conditionList{"conditionList"}, noCondition{"noCondition"};
    Bound<Label> unlockedTitle{"unlockedTitle"};
    Bound<Table> conditionTable{"conditionTable"};
    Template<UIStoryCondition> storyCondition{"storyCondition"};
    CellList<UIStoryCondition> conditions_;
};
