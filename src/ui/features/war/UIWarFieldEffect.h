#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Rows.h"

class Label;
class Sprite;
class UIIcon;

// What protects a defender of the war, where that comes from, and whether it is in force.
class UIWarFieldEffect : public NorwendBehaviour {
public:
    void Show(std::uint32_t passiveCode, std::uint32_t effectId, bool isEnabled);

private:
    Bound<Label> effectName{"effectName"};
    Bound<UIIcon> passiveDataIcon{"passiveDataIcon"};
    Bound<Sprite> sourceSprite{"sourceSprite"};
    Bound<SceneObject> arrowSprite{"arrowSprite", Absent}, lockSripte{"lockSripte", Absent};
};
