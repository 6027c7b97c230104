#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Maths.h"

class HitBox;
class Sprite;
class Toggle;

enum class PageStatus { Active, Inactive, Inoperability };

// One tab of a bar.
class TabData {
public:
    explicit TabData(const Toggle& toggle);
    PageStatus tabType() const { return type_; }
    void SetTabType(PageStatus type);  // only an inactive one is dark and can't be touched

private:
    PageStatus type_ = PageStatus::Active;
    Ref<Sprite> sprite_;
    Ref<HitBox> collider_;
    Color color_ = Color::White();  // that its layout gives it
};

// Hides what the player doesn't want to see of the field's menu.
class UIConfigFieldMenuHideEffect : public NorwendBehaviour {
public:
    BoundList<SceneObject> hideObjectList{"hideObjectList", 1};
    void UpdateHideFieldMenu(bool hide);

private:
    void OnShown() override;
};
