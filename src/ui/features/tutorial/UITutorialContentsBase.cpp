#include "UITutorialContentsBase.h"

#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Panel.h"
#include "ui/features/battle/WorldPlace.h"

using Norwend::Zoz::InputControl;

COMPONENT(UITutorialContentsBase);

void UITutorialContentsBase::Begin() {
    Dim(0);
    if (const auto input = InputControl::GetInstance())
        Follow(input->Validator, &UITutorialContentsBase::Validate);
}
void UITutorialContentsBase::Validate(EventType type, Vector2, bool& isValid) {
    isValid &= !allowed_ || Contains(*allowed_, type);
}

TutorialTarget::Place UITutorialContentsBase::PlaceInWorld(Ref<SceneObject> thing, float height) const {
    return [this, thing, height] {
        return thing ? PlaceInWorld(thing->Position() + Vector3(0, height, 0)) : std::nullopt;
    };
}
std::optional<Rect> UITutorialContentsBase::PlaceInWorld(Vector3 point) const {
    constexpr float kSize = 60;
    const WorldPlace place(point);
    if (!place.IsSeen())
        return std::nullopt;
    const Vector2 at = place.At(frontObjectsPanel->GetObject());
    return Rect{at.x - kSize / 2, at.y - kSize / 2, kSize, kSize};
}
