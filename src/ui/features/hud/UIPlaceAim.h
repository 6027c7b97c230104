#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"

class Label;
class Sprite;
class TextureWidget;
namespace Norwend::Zoz {
class FieldObjectData;
}

// What there is to do in a place that the player has entered for one thing: the boss of a dungeon, of a raid or of an
// Enigma, the other side's defenders in the war, what an elite tower hides. A tap leads there, the next one stops him.
// Elsewhere it isn't seen.
class UIPlaceAim : public NorwendBehaviour {
private:
    void OnShown() override;
    void OnFrame() override;
    void Look();
    bool IsOnTheWay() const;
    void ShowSign(bool isOnTheWay);
    void OnBlockChange();
    void OnClickGo();

    Bound<SceneObject> root{"root"};
    Bound<Label> aimLabel{"aimLabel"};
    Bound<Sprite> signSprite{"signSprite"};
    Bound<TextureWidget> goSign{"goSign"};
    Handler onClickGo_{"OnClickGo", this, &UIPlaceAim::OnClickGo};
    Ref<Norwend::Zoz::FieldObjectData> target_;
    Ref<SceneObject> place_;             // without either of them the aim is the way out
    std::optional<Vector3> wayToPlace_;  // where it ends, once it has begun
    std::string sign_;
    double nextLook_ = 0;
};
