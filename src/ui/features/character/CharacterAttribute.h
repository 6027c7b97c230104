/*
 * Shows the story of one collection entry; either widget may be missing from the scene, so each is
 * checked before use.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "models/library/CharacterLibraryModel.h"

class Label;
class ScrollView;

// What the collection tells of an entry.
class CharacterAttribute : public NorwendBehaviour {
public:
    Bound<ScrollView> storyScrollView{"storyScrollView", Absent};
    Bound<Label> storyLabel{"storyLabel", Absent};

    void SetUp(const Norwend::Models::CharacterLibraryModel::Entry& lib);

private:
    void SetStoryText(const std::string& text);
};
