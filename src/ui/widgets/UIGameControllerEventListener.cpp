/*
 * Lets a game pad press objects on the screen. Listeners put themselves in a shared list, and on
 * each frame find the one button that counts, release what other buttons held and press the
 * frontmost bound target unless something covers it. A shared map remembers what is held, so a
 * press is told once and not on every frame.
 */
#include "UIGameControllerEventListener.h"

#include <algorithm>
#include <map>

#include "GameButton.h"
#include "UILineUp.h"
#include "core/LayerUtility.h"
#include "core/input/InputWrapper.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Scene.h"
#include "engine/ScreenOrder.h"

COMPONENT(UIGameControllerEventListener);

using Pad = UIGameControllerEventListener::GameControllerButton;

static std::map<Pad, Ref<SceneObject>> buttonState;  // what each button of the pad holds down
static std::vector<UIGameControllerEventListener*> gameControllerEventListenerList;

// Only one counts: of the buttons the last one here, and any of them before the directions.
static Pad HeldButton() {
    // The order is the priority, as the first held entry is returned: with Pause and ButtonA both
    // down, PauseButton counts.
    static constexpr std::pair<const char*, Pad> kButtons[] = {{"Pause", Pad::PauseButton},
                                                               {"RightShoulder", Pad::RightShoulder},
                                                               {"LeftShoulder", Pad::LeftShoulder},
                                                               {"ButtonB", Pad::ButtonB},
                                                               {"ButtonX", Pad::ButtonX},
                                                               {"ButtonA", Pad::ButtonA},
                                                               {"ButtonY", Pad::ButtonY}};
    for (const auto& [name, button] : kButtons)
        if (InputWrapper::GetButton(name))
            return button;
    // The horizontal axis is asked first, so a diagonal push counts as Left or Right.
    if (const float x = InputWrapper::GetAxis("Horizontal"); x != 0)
        return x > 0 ? Pad::Right : Pad::Left;
    const float y = InputWrapper::GetAxis("Vertical");
    return y > 0 ? Pad::Up : y < 0 ? Pad::Down : Pad::None;
}

static void TellMessages(SceneObject& target, bool down) {
    // A handler may destroy the target; this reference is then empty, and the remaining calls are
    // skipped.
    const Ref<SceneObject> alive = target;
    // Loops over a copy, because a handler may add or remove components.
    for (auto* component : std::vector(target.Components()))
        if (auto* message = alive ? dynamic_cast<CustomButtonMessage*>(component) : nullptr) {
            message->OnPress(down);
            if (down)
                message->OnClick();
        }
    // The click comes with the press; a release only reaches OnPress.
    if (auto* button = alive && down ? target.Find<Button>() : nullptr)
        button->OnClick();
}

void UIGameControllerEventListener::OnFirstFrame() {
    if (isSupported)
        gameControllerEventListenerList.push_back(this);
    else
        Destroy();
}

void UIGameControllerEventListener::OnRemoved() {
    // The list holds bare pointers, so a listener has to leave it before it is gone. For one that
    // never joined this does nothing.
    std::erase(gameControllerEventListenerList, this);
}

bool UIGameControllerEventListener::Owns(const GameControllerObject& bound) const {
    // Compares addresses, not contents, since two listeners may bind the same button to the same
    // target.
    for (std::size_t i = 0; i < gameControllerObject.size(); ++i)
        if (&gameControllerObject[i] == &bound)
            return true;
    return false;
}

void UIGameControllerEventListener::OnFrame() {
    const Pad held = HeldButton();
    // Targets are taken out of the map first and told afterwards, so handlers run outside the loop
    // over the map and no release is told twice.
    std::vector<Ref<SceneObject>> released;
    for (auto& [button, target] : buttonState)
        if (button != held && target)
            released.push_back(std::exchange(target, nullptr));
    for (const auto& target : released)
        if (target)
            TellMessages(*target, false);

    // A target still in the map has had its press already.
    if (held == Pad::None || buttonState[held])
        return;
    const auto* bound = GetTopBoundButton(held);
    // Each listener gets this far, but only the owner of the top binding goes on.
    if (!bound || !Owns(*bound) || !isClearRaycastFromCamera(bound->target.Get()))
        return;
    // Copied, because the binding belongs to a listener that a handler may destroy.
    const Ref<SceneObject> target = bound->target;
    // Noted before any handler runs, so that the release will find it.
    buttonState[held] = target;
    if (auto* button = target->Find<GameButton>())
        button->OnGameControllerEvent();
    // The event above may have removed the target.
    if (target)
        TellMessages(*target, true);
}

const UIGameControllerEventListener::GameControllerObject* UIGameControllerEventListener::GetTopBoundButton(
    GameControllerButton button) {
    const GameControllerObject* top = nullptr;
    for (const auto* listener : gameControllerEventListenerList)
        for (std::size_t i = 0; i < listener->gameControllerObject.size(); ++i) {
            const auto& bound = listener->gameControllerObject[i];
            // A binding to All answers whatever button is asked for.
            const bool answers = bound.button == Pad::All || (bound.button == button && button != Pad::None);
            // The smaller z wins: of targets at 2 and -1, the one at -1. On a tie the one found
            // first stays.
            if (answers && bound.target && bound.target->IsActiveInHierarchy() &&
                (!top || bound.target->Position().z < top->target->Position().z))
                top = &bound;
        }
    return top;
}

bool UIGameControllerEventListener::isClearRaycastFromCamera(const SceneObject* target) {
    const auto* collider = target ? target->Find<HitBox>() : nullptr;
    if (!collider)
        return false;
    // Goes through the hit boxes in the order given: reaching the target's own box means a clear
    // way, while another that can't be ignored blocks it.
    for (const auto* hit : HitBoxesAt(target->GetScene().Root(), target->Position())) {
        if (hit == collider)
            return true;
        if (!IsIgnoreObject(hit->GetObject()))
            return false;
    }
    return true;
}

bool UIGameControllerEventListener::IsIgnoreObject(const SceneObject& object) {
    // Parents count as well, so one match above an object exempts all that lies below. The shift
    // binds before the mask: layer 5 tests the bit of value 32.
    for (const auto* above = &object; above; above = above->GetParent())
        if (above->Find<UILineUpItem>() || above->name == "CameraGroundCollision" ||
            !(Norwend::Zoz::LayerUtility::UICollision & 1 << above->layer))
            return true;
    return false;
}
