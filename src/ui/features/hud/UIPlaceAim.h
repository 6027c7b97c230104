#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class Sprite;
class TextureWidget;
namespace Norwend::Zoz {
class FieldObjectData;
}

// What there is to do in a place that the player has entered for one thing: the boss of a dungeon, the other side's
// defenders in the war, the boss of a raid. A tap leads there. Elsewhere it isn't seen.
class UIPlaceAim : public NorwendBehaviour {
private:
    void OnShown() override;
    void OnFrame() override;
    void Look();
    void ShowSign(bool isOnTheWay);
    void OnClickGo();

    Bound<SceneObject> root{"root"};
    Bound<Label> aimLabel{"aimLabel"};
    Bound<Sprite> signSprite{"signSprite"};
    Bound<TextureWidget> goSign{"goSign"};
    Handler onClickGo_{"OnClickGo", this, &UIPlaceAim::OnClickGo};
    Ref<Norwend::Zoz::FieldObjectData> target_;  // null: the aim is the way out
    std::string sign_;
    double nextLook_ = 0;
};
