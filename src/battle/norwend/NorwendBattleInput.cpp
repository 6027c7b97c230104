/*
 * Turns fingers, keys and the mouse into what the player's own Norwend and the camera do, and
 * carries positions to and from the server. Screen events note which finger drives, turns or
 * fires; each frame OnUpdateInteractive reads that state, falls back to the keys, and moves either
 * the free camera or the own character. Turning doesn't wait for that: a drag goes at once through
 * AdjustCameraRotateVelocity to RequestRotateMulti. Fingers are heard only after
 * InitializeInteractive, and presses count only with a display attached. A pause target stops
 * presses, drags and keys, while releases still count.
 */
#include "NorwendBattleInput.h"

#include <algorithm>
#include <cmath>

#include "battle/norwend/NorwendBattleInputController.h"
#include "battle/norwend/NorwendBattleTuning.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "battle/norwend/characters/NorwendBattleFighters.h"
#include "core/input/InputControl.h"
#include "core/settings/Config.h"
#include "engine/Input.h"
#include "engine/Time.h"
#include "engine/Widget.h"
#include "masterdata/NorwendBattleBulletType.h"
#include "masterdata/NorwendBattlePartActionType.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_norwendbattle_object_update_type.h"
#include "protocol/norwendbattle_object_position_sturct.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using Norwend::Models::DispatcherClient;
using Norwend::Models::SenderClient;
using UpdateType = enum_norwendbattle_object_update_type;
using enum NorwendBattleCameraMode;
using Action = NorwendBattleActionType;

NorwendBattleInput::NorwendBattleInput(NorwendBattleManager& battle) : battle_(battle) {
    On(&DispatcherClient::T2C_norwendbattle_update_position, &NorwendBattleInput::OnRecvPositions);
}

// The display may have chosen a weapon before.
void NorwendBattleInput::InitializeInteractive() {
    // Ends what an earlier call began, so that no handler is connected twice. It leaves
    // CurrentSelectingSkill and CurrentSelectingPart alone, which UnInitializeInteractive would
    // clear.
    EndInteractive();
    if (const auto input = InputControl::GetInstance()) {
        fingers_.Add(input->ScreenPressed, this, &NorwendBattleInput::OnScreenPressed);
        fingers_.Add(input->ScreenDragged, this, &NorwendBattleInput::OnScreenDragged);
        fingers_.Add(input->ScreenDragEnd, this, &NorwendBattleInput::OnScreenDragEnd);
    }
    // The sight handlers use the character without a check of their own, so they may be connected
    // only here, where both it and its controller are known to exist.
    if (const auto self = battle_.SelfBattleCharacter; self && self->BattleCharacterController) {
        auto& controller = *self->BattleCharacterController;
        sights_.Add(controller.onAdsModeStart, this, &NorwendBattleInput::OnSelfNorwendAdsModeStart);
        sights_.Add(controller.onADSModeOn, this, &NorwendBattleInput::OnSelfNorwendAdsModeOn);
        sights_.Add(controller.onADSModeOff, this, &NorwendBattleInput::OnSelfNorwendAdsModeOff);
    }
}
// The round's end calls this before the manager lets go of SelfBattleCharacter, so that no sight
// handler is left to run without it.
void NorwendBattleInput::UnInitializeInteractive() {
    EndInteractive();
    CurrentSelectingSkill = nullptr;
    CurrentSelectingPart = nullptr;
}
void NorwendBattleInput::EndInteractive() {
    fingers_.End();
    sights_.End();
    pausedBy_.clear();
    firingFinger_.reset();
    ResetMoveDragging();
    ResetRotationDragging();
}
// A set rather than a count: adding Drama twice takes one removal, while FieldMenu and Drama
// together pause until both are gone.
void NorwendBattleInput::AddInteractivePauseTargets(NorwendBattleSpecialSysTarget target, bool add) {
    if (add)
        pausedBy_.insert(target);
    else
        pausedBy_.erase(target);
}

// ---- A frame

void NorwendBattleInput::OnUpdateInteractive() {
    constexpr float keyboardCameraMove = 0.5f, kUsualFrames = 60;  // metres in each of them, a second
    // Returns before the display is told of the fire button, so during a pause onPressingFire
    // isn't called at all, not even with false.
    if (IsInteracitvePaused())
        return;
    TurnByKeys();
    const auto pad = InputOfMovePad();
    const auto [forward, horizonal] = pad == std::array{0, 0} ? InputOfKeys() : pad;
    // 30 metres a second: 0.5 in a frame of 1/60 s, 1 in one of 1/30 s.
    const float step = keyboardCameraMove * kUsualFrames * Time::Delta();
    display_.onPressingFire(firingFinger_.has_value());
    if (battle_.CurrentCameraMode() == FreeWatch)
        OnUpdateCameraPosition.Raise(step * static_cast<float>(forward), step * static_cast<float>(horizonal));
    else if (battle_.IsPlayingCameraMode() && battle_.SelfBattleCharacter && (forward || horizonal))
        battle_.SelfBattleCharacter->OnUpdateHorizonalInputMove(forward, horizonal);
}

std::array<int, 2> NorwendBattleInput::InputOfMovePad() const {
    // The square of 30 virtual pixels, compared without a root. A knob pulled by (20, 20) has 800
    // and counts as at rest, one at (30, 0) has 900 and drives.
    constexpr float invalid_move_pad_distance_sqr = 900;
    return movePad_.SquaredLength() < invalid_move_pad_distance_sqr ? std::array{0, 0} : AxesOf(movePad_);
}
// Of two that are held back and right count, and of the camera's left and up.
std::array<int, 2> NorwendBattleInput::InputOfKeys() const {
    const auto& keys = NorwendBattleInputController::GetInstance();
    // GoRight is the second key and gives -1, so the sign is turned to make it 1 to the right.
    return {keys.InputAxis(Action::GoForward, Action::GoBack), -keys.InputAxis(Action::GoLeft, Action::GoRight)};
}
// Keys turn like a drag of so many pixels a second; a mouse that is held fast needs no button.
void NorwendBattleInput::TurnByKeys() {
    constexpr float kKeyDrag = 240;
    const auto& keys = NorwendBattleInputController::GetInstance();
    const Vector2 held{static_cast<float>(keys.InputAxis(Action::CameraRotateRight, Action::CameraRotateLeft)),
                       static_cast<float>(-keys.InputAxis(Action::CameraRotateDown, Action::CameraRotateUp))};
    // The mouse axes aren't multiplied by the frame time, unlike the keys, which give 4 pixels in
    // a frame of 1/60 s. While the cursor is locked the camera keys are not used.
    const Vector2 drag = Cursor::IsLocked() ? Vector2{Input::Axis("Mouse X"), Input::Axis("Mouse Y")}
                                            : held * (kKeyDrag * Time::Delta());
    if (drag != Vector2{})
        RequestRotateMulti(AdjustCameraRotateVelocity(drag));
}
// Within 15 degrees of an axis only that one counts.
std::array<int, 2> NorwendBattleInput::AxesOf(Vector2 push) {
    constexpr float tan_15_degree = 0.267f;
    const auto [x, y] = push;
    const auto side = [](float value, float other) {
        // For a push of (10, 100) the sideways part is below 0.267 * 100 and gives 0, so only
        // forward remains: {1, 0}. (50, 100) gives {1, 1}. The test for 0 is needed for a push of
        // (0, 0), where 0 < 0 fails and the result would be -1.
        return std::abs(value) < tan_15_degree * std::abs(other) || value == 0 ? 0 : value > 0 ? 1 : -1;
    };
    return {side(y, x), side(x, y)};
}

// ---- Fingers

void NorwendBattleInput::AtachUIInputUI(const Display& display) {
    // The old display's knob and base are put back while display_ still points to them; touches
    // that began on it don't carry over to the new one.
    DettachInputUI();
    display_ = display;
}
void NorwendBattleInput::DettachInputUI() {
    firingFinger_.reset();
    ResetMoveDragging();
    ResetRotationDragging();
    // Last, because ResetMoveDragging reaches the knob and the base through display_.
    display_ = {};
}
void NorwendBattleInput::ResetRotationDragging() {
    rotationTouch_.reset();
}
void NorwendBattleInput::ResetMoveDragging() {
    movementTouch_.reset();
    movePad_ = {};
    if (display_.movePadTransform)
        display_.movePadTransform->SetLocalPosition({});
    if (display_.movePadRootWidget && Config::GetGameConfig().NorwendBattleAlternateJoystickMode.value())
        display_.movePadRootWidget->GetObject().SetActive(false);
}

static bool IsPartOf(SceneObject* ui, const Ref<SceneObject>& whole) {
    return ui && whole && (ui == whole.Get() || ui->IsBelow(*whole));
}

// Three separate checks, because one finger can both fire and turn, and lifting it has to end
// both. Other fingers keep what they hold.
void NorwendBattleInput::Release(int finger) {
    if (firingFinger_ == finger)
        firingFinger_.reset();
    if (movementTouch_ && movementTouch_->finger == finger)
        ResetMoveDragging();
    if (rotationTouch_ && rotationTouch_->finger == finger)
        ResetRotationDragging();
}
void NorwendBattleInput::OnScreenDragEnd() {
    Release(Interface::pointer.finger);
}
void NorwendBattleInput::OnScreenPressed(SceneObject* ui, bool pressed, Vector2 position) {
    const int finger = Interface::pointer.finger;
    // Releases are taken before the pause check; otherwise a finger lifted during a pause would go
    // on firing or driving after it.
    if (!pressed)
        return Release(finger);
    if (IsInteracitvePaused() || !display_.movePadRootWidget)
        return;
    // Doesn't return: the same finger goes on to the checks below and may become the turning one,
    // so the player can aim while firing.
    if (IsPartOf(ui, display_.fireButtonObj))
        firingFinger_ = finger;
    auto& pad = display_.movePadRootWidget->GetObject();
    const bool isFloating = Config::GetGameConfig().NorwendBattleAlternateJoystickMode.value();
    const Touch touch{finger, ui};
    // A floating pad starts anywhere in the left half where no UI was hit, on a screen 1920 wide
    // at x below 960; a fixed one only on itself or its children.
    if (isFloating ? !ui && position.x < ::Display::Size().x / 2 : IsPartOf(ui, pad)) {
        movementTouch_ = touch;
        if (isFloating) {
            // Moves the base under the finger before UpdateMovePadTrasform measures the pull from
            // that base; the other way round the pull would be measured from the old place.
            pad.SetLocalPosition(Interface::FromScreen(*pad.GetParent(), position));
            pad.SetActive(true);
        }
        UpdateMovePadTrasform(position);
    } else if (!rotationTouch_ || (rotationTouch_->ui && display_.isSkillButton(*rotationTouch_->ui))) {
        // The first finger keeps the turn until it is lifted or reaches the edge. One that began
        // on a skill button gives way to the next finger, so holding a skill doesn't block the
        // camera.
        rotationTouch_ = touch;
    }
}

void NorwendBattleInput::OnScreenDragged(SceneObject*, SceneObject*, Vector2 delta, Vector2 position) {
    constexpr float INVALID_MARGIN_FOR_DRAGGING = 10, min_mouse_sensitibity = 0.001f;
    const int finger = Interface::pointer.finger;
    const Vector2 size = ::Display::Size();
    const bool isAtEdge =
        std::min({position.x, position.y, size.x - position.x, size.y - position.y}) < INVALID_MARGIN_FOR_DRAGGING;
    if (IsInteracitvePaused())
        return;
    if (movementTouch_ && movementTouch_->finger == finger) {
        // The touch ends here: dragging back inside doesn't drive again until a new press.
        if (isAtEdge)
            ResetMoveDragging();
        else
            UpdateMovePadTrasform(position);
    } else if (rotationTouch_ && rotationTouch_->finger == finger) {
        if (isAtEdge)
            return ResetRotationDragging();
        const auto felt = [](float way) { return std::abs(way) < min_mouse_sensitibity ? 0 : way; };
        RequestRotateMulti(AdjustCameraRotateVelocity({felt(delta.x), felt(delta.y)}));
    }
}

void NorwendBattleInput::UpdateMovePadTrasform(Vector2 position) {
    const auto& pad = *display_.movePadRootWidget;
    const float radius = std::floor(static_cast<float>(pad.Width()) / 2);
    movePad_ = Vector2(Interface::FromScreen(pad.GetObject(), position));
    // Keeps the direction and cuts only the length: with a base 200 wide the radius is 100, and a
    // pull of (120, 160), 200 long, becomes (60, 80).
    if (const float length = movePad_.Length(); length > radius)
        movePad_ = movePad_ * (radius / length);
    if (display_.movePadTransform)
        display_.movePadTransform->SetLocalPosition({movePad_.x, movePad_.y, 0});
}

// ---- Turning

void NorwendBattleInput::RequestRotateMulti(Vector2 rotatePower) {
    // A dead player turns neither the character nor the camera. Without a character of one's own
    // IsSelfDead is false, so whoever only watches can still look around.
    if (battle_.IsSelfDead())
        return;
    constexpr float kUsualFrame = 1.0f / 60;  // a drag turns as far in slow frames as in quick ones
    // The character gets the power scaled by the usual frame over the real one: 6 becomes 3 in a
    // frame of 1/30 s. The check for time above 0 keeps a stopped clock from dividing by zero. The
    // camera below gets the unscaled power.
    if (battle_.SelfBattleCharacter && battle_.IsPlayingCameraMode() && Time::Delta() > 0)
        battle_.SelfBattleCharacter->OnRotate(rotatePower.x * kUsualFrame / Time::Delta());
    OnUpdateCameraAngles.Raise(rotatePower);
}

Vector2 NorwendBattleInput::UsualRotationSpeed(NorwendBattleCameraMode mode) {
    constexpr Vector2 kPlaying{15, 2}, kAiming{5, 0.03f}, kFlying{0.5f, 0.2f}, kWatching{-0.5f, 0.5f};
    return mode == SniperPlay                                       ? kAiming
           : mode == FreeWatch                                      ? kFlying
           : mode == FollowWatch || mode == FollowWatchFixedHorizon ? kWatching
                                                                    : kPlaying;
}
Vector2 NorwendBattleInput::AdjustCameraRotateVelocity(Vector2 drag) const {
    auto& config = Config::GetGameConfig();
    const auto mode = battle_.CurrentCameraMode();
    const Vector2 speed = NorwendBattleTuning::rotationSpeed.value_or(UsualRotationSpeed(mode));
    const auto [right, up] = mode == SniperPlay
                                 ? std::pair(config.NorwendBattleSniperCameraHorizontalSensitibity.value(),
                                             config.NorwendBattleSniperCameraVerticalSensitibity.value())
                                 : std::pair(config.NorwendBattleNormalCameraHorizontalSensitibity.value(),
                                             config.NorwendBattleNormalCameraVerticalSensitibity.value());
    // Sensitivities are in hundredths: a drag of 10 to the right in NormalPlay, with the usual
    // speed and a sensitivity of 50, gives 10 * 15 * 50 * 0.01 = 75, or -75 when reversed.
    const float signX = config.NorwendBattleCameraHorizontalReverse.value() ? -0.01f : 0.01f;
    const float signY = config.NorwendBattleCameraVerticalReverse.value() ? -0.01f : 0.01f;
    return {drag.x * speed.x * static_cast<float>(right) * signX, drag.y * speed.y * static_cast<float>(up) * signY};
}

// ---- The sights

void NorwendBattleInput::SetupCurrentSkill(Ptr<const NorwendData::NorwendBattleSkillData> skill,
                                           Ptr<const NorwendData::NorwendBattlePartsData> part) {
    CurrentSelectingSkill = skill;
    CurrentSelectingPart = part;
}
NorwendData::NorwendBattlePartActionType NorwendBattleInput::UsablePartActionMode() const {
    return OrEmpty(CurrentSelectingPart).actionMode;
}
// Passes no wish, so each call switches: out of the sights when in them, into them otherwise.
void NorwendBattleInput::RequestActivePartActionMode() {
    if (UsablePartActionMode() == NorwendData::NorwendBattlePartActionType::AdsMode)
        RequestChangeAdsMode();
}
bool NorwendBattleInput::IsSelfCharaAdsMode() const {
    const auto self = battle_.SelfBattleCharacter;
    return self && self->BattleCharacterController && self->BattleCharacterController->IsAdsMode();
}
bool NorwendBattleInput::IsSelfChangingToAction() const {
    const auto self = battle_.SelfBattleCharacter;
    return self && self->BattleCharacterController && self->BattleCharacterController->IsChangingToAdsMode();
}
void NorwendBattleInput::RequestChangeAdsMode(std::optional<bool> active) {
    if (!battle_.SelfBattleCharacter)
        return;
    battle_.SelfBattleCharacter->RequestChangeToAdsMode(active.value_or(!IsSelfCharaAdsMode()));
    display_.setSniperBulletTargetCache();
}
bool NorwendBattleInput::RequestJump() {
    return battle_.SelfBattleCharacter && battle_.SelfBattleCharacter->OnRequestJump(false);
}
bool NorwendBattleInput::CanRequestRush() const {
    return battle_.SelfBattleCharacter && battle_.SelfBattleCharacter->OnCheckCanRush(false);
}

// The server hears of the sights when they start, with state 1, not once they are on; the matching
// 0 follows in OnSelfNorwendAdsModeOff.
void NorwendBattleInput::OnSelfNorwendAdsModeStart() {
    SendPosition(*battle_.SelfBattleCharacter->BattleCharacterController, UpdateType::shootingmode, {}, 1);
}
void NorwendBattleInput::OnSelfNorwendAdsModeOn() {
    if (CurrentSelectingSkill && CurrentSelectingSkill->bulletType == NorwendData::NorwendBattleBulletType::Sniper)
        battle_.SetCurrentCameraMode(SniperPlay);
}
void NorwendBattleInput::OnSelfNorwendAdsModeOff() {
    // Set whatever the bullet type, so a weapon changed meanwhile can't leave the camera in
    // SniperPlay.
    battle_.SetCurrentCameraMode(NormalPlay);
    SendPosition(*battle_.SelfBattleCharacter->BattleCharacterController, UpdateType::shootingmode);
}

// ---- Reports

void NorwendBattleInput::SendPosition(const NorwendBattleFieldCharacterController& character, std::uint32_t type,
                                      Vector3 speed, std::uint32_t state) {
    const auto& object = character.GetObject();
    norwendbattle_object_position_sturct report;
    report.objectid = character.BattleData->ObjectID;
    report.position = NetworkManager::c3sVector4(object.Position());
    // The fourth number carries the heading. It has to be set after the conversion, which writes
    // the whole vector.
    report.position.w = object.LocalAngles().y;
    report.vec = NetworkManager::c3sVector4(speed);
    report.type = type;
    report.state = state;
    Send([&](SenderClient& sender) { sender.C2T_norwendbattle_update_position(report); });
}
void NorwendBattleInput::OnRecvPositions(const Positions& positions) {
    for (const auto& position : positions) {
        const auto one = battle_.GetFieldCharacter(position.objectid);
        // A position of someone who isn't on the field goes to Fighters instead of being dropped.
        // The character that this client drives is skipped, as the player's own input decides
        // where it is.
        if (!one)
            battle_.Fighters->KeepPlace(position);
        else if (!one->IsLocalCharacter && one->BattleCharacterController)
            one->BattleCharacterController->OnRecvRemotePositionUpdate(position);
    }
}
