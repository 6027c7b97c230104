#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Forward.h"

class Label;
class UIQuestRewards;
class UIStoryConditionList;

// What a story is about, what opens it, and what it brings.
class UIStorySummary : public NorwendBehaviour {
public:
    void Setup(const NorwendData::CharacterStoryData& story, const Callback<>& onLeave);  // to a story that comes first

private:
    Bound<Label> titleLabel{"titleLabel"}, storyDescription{"storyDescription"};
    Bound<UIStoryConditionList> conditions{"conditions"};
    Bound<UIQuestRewards> rewards{"rewards"};
};
