#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/library/CharacterLibraryModel.h"

class Button;
class Label;
class ScrollView;

// What the collection tells of an entry, with the ways to its stories, to where it is found and to what others think.
class CharacterAttribute : public NorwendBehaviour {
public:
    Callback<> onTapStory, onTapCrossStory, onTapGetItem, onTapEvolutionInfo, onTapReview;
    Bound<Button> getItemButton{"getItemButton", Absent}, evolutionInfoButton{"evolutionInfoButton", Absent},
        reviewButton{"reviewButton", Absent};
    Bound<ScrollView> storyScrollView{"storyScrollView", Absent};
    Bound<Label> storyLabel{"storyLabel", Absent};

    void SetUp(const Norwend::Models::CharacterLibraryModel::Entry& lib);

private:
    void SetStoryText(const std::string& text);
    void OnClickStory() { onTapStory(); }
    void OnClickCrossStory() { onTapCrossStory(); }
    void OnClickGetItem() { onTapGetItem(); }
    void OnClickEvolution() { onTapEvolutionInfo(); }
    void OnClickReview() { onTapReview(); }
    Handler story_{"OnClickStory", this, &CharacterAttribute::OnClickStory, Absent},
        crossStory_{"OnClickCrossStory", this, &CharacterAttribute::OnClickCrossStory, Absent},
        getItem_{"OnClickGetItem", this, &CharacterAttribute::OnClickGetItem, Absent},
        evolution_{"OnClickEvolution", this, &CharacterAttribute::OnClickEvolution, Absent},
        review_{"OnClickReview", this, &CharacterAttribute::OnClickReview, Absent};
};
