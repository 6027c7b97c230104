#include "UIFieldTutorials.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/EventLocations.h"
#include "field/scene/FieldManager.h"
#include "ui/features/hud/FieldMenuControls.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/MoveLineEffectController.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;
using LineUse = MoveLineEffectController::UseType;

COMPONENT(UIFieldCameraTutorial);
COMPONENT(UIFieldMoveTutorial);

// ---- The camera

static void SetSwipe(bool on) {
    Config::GetGameConfig().IsSwipeFieldMove.SetValue(on);
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>(WindowIndex::FieldMenu))
        menu->controls->UpdateMovePadStatus();
}

namespace {

struct TapsToWalk {  // afterwards the left side of the screen walks, and the right one turns the camera
    TapsToWalk() { SetSwipe(false); }
    ~TapsToWalk() { SetSwipe(true); }
};

}  // namespace

Routine UIFieldCameraTutorial::Teach() {
    CloseWithField();
    {
        const TapsToWalk story;
        co_await PlayDrama(dramaCode, 0, ScreenWishes());
    }
    Allow({EventType::Pressed, EventType::Dragged});
    if (const auto input = InputControl::GetInstance()) {
        Follow(input->ScreenDragged, &UIFieldCameraTutorial::OnDrag);
        Follow(input->ScreenDraggedMouseRightButton, &UIFieldCameraTutorial::OnDrag);
    }
    const auto side = [](float x) {  // of the screen
        return [x]() -> std::optional<Rect> { return Rect{x, 0, 60, 60}; };
    };
    constexpr float kLeft = 150, kRight = 550;
    target->Show(side(kLeft), side(kRight));
    ShowMenuExplain("DIC_TUTORIAL_FIELD_CAMERA", -300);
    co_await Until([this] { return sumDraggedDistance_ >= FinishDragDistancePixels; });
}
void UIFieldCameraTutorial::OnDrag(SceneObject*, SceneObject*, Vector2 delta, Vector2) {
    sumDraggedDistance_ += delta.Length();
}

// ---- The way

namespace {

struct Line {  // on the ground
    explicit Line(const Vector3& goal) {
        if (auto* line = Find())
            line->Set(LineUse::TutorialMove, {goal}, true);
    }
    ~Line() {
        if (auto* line = Find())
            line->Clear(LineUse::TutorialMove);
    }
    static MoveLineEffectController* Find() {
        const auto field = FieldManager::GetInstance();
        return field && field->Self ? &field->Self->GetObject().Require<MoveLineEffectController>() : nullptr;
    }
};

}  // namespace

Ref<ActiveBlockEventLocation> UIFieldMoveTutorial::FindTarget() const {
    if (const auto blocks = BlockManager::GetInstance())
        for (const auto& location : blocks->ActiveEventLocationList)
            if (location->rectInfo.eventID == targetLocationID)
                return location.get();
    return nullptr;
}

// Who stands there already has found it. Elsewhere there is nothing to find.
Routine UIFieldMoveTutorial::Teach() {
    const auto blocks = BlockManager::GetInstance();
    const auto field = FieldManager::GetInstance();
    if (!blocks || !field)
        co_return;
    CloseWithField();
    hasArrived_ = false;
    Follow(blocks->Locations->OnBlockRectTouch, &UIFieldMoveTutorial::OnBlockRectTouch);
    Ref<ActiveBlockEventLocation> goal;
    constexpr float kUntilPlaces = 5;
    co_await Until([&] { return static_cast<bool>(goal = FindTarget()); }, kUntilPlaces);
    if (!goal)
        GiveUp("there is no such place");
    if (field->SelfObjectID && goal->rectInfo.contains.contains(field->SelfObjectID))
        co_return;
    std::optional<Line> line;
    if (showLine)
        line.emplace(goal->rectInfo.gameObj->Position());
    const bool isSwipe = Config::GetGameConfig().IsSwipeFieldMove.value();
    if (explains) {
        if (!isSwipe)
            target->Show(PlaceInWorld(goal->rectInfo.gameObj, 1));
        ShowMenuExplain(isSwipe ? "DIC_TUTORIAL_SWIPE_FIELD_MOVE" : "DIC_TUTORIAL_TAP_FIELD_MOVE", -300);
    }
    co_await Until([&] { return hasArrived_ || !goal; });
}
void UIFieldMoveTutorial::OnBlockRectTouch(Location& location) {
    hasArrived_ |= location.rectInfo.eventID == targetLocationID;
}
