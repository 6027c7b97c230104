#include "UITutorialContentsBase.h"

#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Panel.h"
#include "field/scene/FieldScene.h"
#include "models/TheField.h"
#include "models/story/StoryMode.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/features/tutorial/UITutorialControl.h"
#include "ui/windows/InTheWay.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using Norwend::Zoz::InputControl;

COMPONENT(UITutorialContentsBase);

void UITutorialContentsBase::Begin() {
    Dim(0);
    CloseChat();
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

// A lesson lies over the field, too, but leads him there.
static bool IsPageOpen() {
    return WindowManager::IsActiveWindow([](WindowIndex index) {
        const auto window = WindowManager::GetWindow(index);
        return IsInTheWay(index) && !dynamic_cast<const TutorialWindow*>(window.Get()) &&
               !dynamic_cast<const UITutorialControl*>(window.Get());
    });
}
bool UITutorialContentsBase::IsElsewhere() {
    const auto scene = Norwend::Zoz::FieldScene::GetInstance();
    const auto self = Norwend::Models::TheField::Self();
    const bool isThere = !scene || scene->InternalState() == Norwend::Zoz::FieldScene::InternalStateType::AreaScene;
    return !isThere || StoryMode::IsDramaMode || (scene && scene->IsPlayingEventScene()) ||
           WindowManager::IsEffectBlurEnabled() || IsPageOpen() ||
           WindowManager::IsActiveWindow(WindowIndex::ChatWindow) || (self && !self->GetObject().IsActiveInHierarchy());
}
