#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"

class Label;
class Tween;

// The points that the player has made against a boss, where they count.
class UIBattleScoreCounter : public NorwendBehaviour {
public:
    void SetScore(std::uint64_t score);

private:
    void OnShown() override;
    void OnFrame() override;
    static std::optional<std::uint64_t> Score();

    Bound<SceneObject> scoreContainer{"scoreContainer"};
    Bound<Label> scoreLabel{"scoreLabel"}, scoreLabelBack{"scoreLabelBack"};
    Bound<Tween> scoreCountUpTween{"scoreCountUpTween"}, scoreBackCountUpTween{"scoreBackCountUpTween"};
    std::uint64_t beforeScore = 0;
    float wait_ = 0;
};
