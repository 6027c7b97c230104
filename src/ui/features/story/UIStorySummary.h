#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Forward.h"

class Label;
class Table;
class UIQuestRewards;
class UIStoryCondition;

// What a story is about, what opens it, and what it brings.
class UIStorySummary : public NorwendBehaviour {
public:
    void Setup(const NorwendData::CharacterStoryData& story, const Callback<>& onLeave);  // to a story that comes first

private:
    Bound<Label> titleLabel{"titleLabel"}, storyDescription{"storyDescription"};
    Bound<Table> conditionTable{"conditionTable"};
    Template<UIStoryCondition> storyCondition{"storyCondition"};
    Bound<UIQuestRewards> rewards{"rewards"};
    std::vector<Ref<UIStoryCondition>> conditions_;
};
