#include <algorithm>

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Until.h"
#include "models/map/AutoMoveModel.h"
#include "ui/features/hud/FieldMenuControls.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/tutorial/UITutorialContentsBase.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::AutoMoveModel;

// The first look around. Whoever is on his way somewhere is asked once he is there; a battle has lessons of its own.
class UIFieldCameraTutorial : public UITutorialContentsBase {
private:
    bool HoldsWorld() const override { return isWelcoming_; }
    Routine Teach() override;
    void OnDrag(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta);

    Setting<int> dramaCode{"dramaCode"};
    Setting<float> FinishDragDistancePixels{"FinishDragDistancePixels", 400};
    float sumDraggedDistance_ = 0;
    bool isWelcoming_ = true;
};
COMPONENT(UIFieldCameraTutorial);

static void SetSwipe(bool on) {
    Config::GetGameConfig().IsSwipeFieldMove.SetValue(on);
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>())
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
    isWelcoming_ = true;
    {
        const TapsToWalk story;
        co_await PlayDrama(dramaCode, 0);
    }
    isWelcoming_ = false;
    sumDraggedDistance_ = 0;
    Allow({EventType::Pressed, EventType::Dragged});
    if (const auto input = InputControl::GetInstance()) {
        Follow(input->ScreenDragged, &UIFieldCameraTutorial::OnDrag);
        Follow(input->ScreenDraggedMouseRightButton, &UIFieldCameraTutorial::OnDrag);
    }
    // From the right edge inwards: a narrow screen has room for it, too, and the left side walks.
    constexpr float kWay = 400, kEdge = 90, kFarthest = 550;
    const float start = std::min(InterfaceRoot::Above(GetObject())->Size().x / 2 - kEdge, kFarthest);
    const auto at = [](float x) { return [x]() -> std::optional<Rect> { return Rect{x, 0, 60, 60}; }; };
    const auto hasLooked = [this] { return sumDraggedDistance_ >= FinishDragDistancePixels; };
    const auto isBusy = [] { return IsElsewhere() || AutoMoveModel::Get().IsAutoMoving(); };
    while (!hasLooked()) {
        co_await Until([&] { return !isBusy(); });
        target->Show(at(start), at(start - kWay));
        ShowMenuExplain("DIC_TUTORIAL_FIELD_CAMERA", -300);
        co_await Until([&] { return hasLooked() || isBusy(); });
        target->Leave();
        HideMenuExplain();
    }
}
// Whatever turns the camera.
void UIFieldCameraTutorial::OnDrag(SceneObject* startUi, SceneObject*, Vector2 delta) {
    if (!startUi && !IsElsewhere())
        sumDraggedDistance_ += delta.Length();
}
