#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/Ptr.h"
#include "engine/SceneGuard.h"
#include "masterdata/Forward.h"

class HitBox;
class Sprite;
class UIIcon;

namespace NorwendData {
struct AnimaEnhanceData;
}  // namespace NorwendData

// Joins a checkpoint with the one before it. Both stand beside each other below one parent, and the line below its own
// checkpoint.
class RelationLine : public NorwendBehaviour {
public:
    void Setup(const SceneObject& target, bool isOpen);
    void SetOpenState(bool isOpen);

private:
    Bound<Sprite> lineSprite{"lineSprite"};
};

// A checkpoint of the board: a small one, or a large one with the skill that the player has chosen for it. Whoever
// drags it drags the board.
class UIAnimaEnhanceCheckPoint : public NorwendBehaviour {
public:
    using Data = NorwendData::AnimaEnhanceData;
    Callback<UIAnimaEnhanceCheckPoint&> OnClickEvent;
    Ref<SceneObject> parentAnimaBoard;  // gets all touches but the clicks

    // `skill`: that it has; none while it is closed. `isNext`: it can be opened.
    void Setup(const Data& checkPointData, std::optional<std::uint32_t> skill, bool isNext, const SceneObject& before);
    void SetSkillData(std::uint32_t skillCode);
    void SetOpenState(bool isOpen, bool playAnimation);
    void SetNextEffect(bool isNext);

    Ptr<const Data> CheckPointData() const { return data_; }
    bool IsOpened() const { return isOpened_; }
    bool IsLarge() const;

private:
    struct Look {
        Bound<SceneObject> root{"root"}, marker{"marker"};
        Bound<Sprite> closed{"closed"}, opened{"opened"};
    };
    const Look& Shown() const { return IsLarge() ? large : small; }

    template <class... Args>
    void Forward(const char* name, void (Component::*callback)(Args...), std::type_identity_t<Args>... args) {
        GuardAll(name, parentAnimaBoard, [&](Component& component) { (component.*callback)(args...); });
    }
    void OnClick() override { OnClickEvent(*this); }
    void OnPress(bool isDown) override { Forward("OnPress", &Component::OnPress, isDown); }
    void OnDragStart() override { Forward("OnDragStart", &Component::OnDragStart); }
    void OnDrag(Vector2 delta) override { Forward("OnDrag", &Component::OnDrag, delta); }
    void OnDragEnd() override { Forward("OnDragEnd", &Component::OnDragEnd); }
    void OnScroll(float delta) override { Forward("OnScroll", &Component::OnScroll, delta); }

    Group<Look> small{"small"}, large{"large"};
    Bound<UIIcon> skillIcon{"skillIcon"};  // of a large one
    Bound<RelationLine> relationLine{"relationLine"};
    Bound<HitBox> boxCollider{"boxCollider"};

    Ptr<const Data> data_;
    bool isOpened_ = false;
};
