#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Forward.h"

class Label;
class Sprite;

// What a story asks for, by its kind: bright once it is met.
class UIStoryConditionIcon : public NorwendBehaviour {
public:
    void Show(const NorwendData::CharacterStoryConditionData& condition);

private:
    Bound<Sprite> sprite{"sprite"};
};

// The same in words, with a way to the story that comes first.
class UIStoryCondition : public NorwendBehaviour {
public:
    using Condition = NorwendData::CharacterStoryConditionData;
    void Setup(const Condition& condition, const Callback<>& onLeave);  // the player goes to that other story
    void SetupFree();                                                   // there is none
    static std::string GetDescription(const Condition& condition);

private:
    void OnClickStoryZodoButton();

    Bound<Label> descriptionLabel{"descriptionLabel"}, conditionLabel{"conditionLabel"};
    Bound<UIStoryConditionIcon> icon{"icon"};
    Bound<SceneObject> storyZodoButton{"storyZodoButton"};
    Handler onClickStory_{"OnClickStoryZodoButton", this, &UIStoryCondition::OnClickStoryZodoButton, Absent};
    Ptr<const NorwendData::CharacterStoryData> before_;  // the story that comes first; null: none
    Callback<> onLeave_;
};
