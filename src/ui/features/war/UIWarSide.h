#pragma once
#include "core/NorwendBehaviour.h"
#include "models/war/WarModel.h"

class Label;
class Sprite;

// One of the two groups in a war: the banner of its species, its name and, where there is room, who is left of it.
class UIWarSide : public NorwendBehaviour {
public:
    using WarModel = Norwend::Models::WarModel;
    void Show(WarModel::Species species, const std::string& name);
    void Show(const WarModel::Group& group);  // with its world
    void ShowRemaining(std::uint64_t living, std::uint64_t all);
    void ShowResult(bool isWinner, bool isLoser);  // neither: no result
    void Clear();

private:
    Bound<Sprite> speciesBannerSprite{"speciesBannerSprite"};
    Bound<Label> groupNameLabel{"groupNameLabel"}, remainingLabel{"remainingLabel", Absent};
    Bound<SceneObject> winObject{"winObject", Absent}, loseObject{"loseObject", Absent};
};
