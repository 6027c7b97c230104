/*
 * Turns presses and drags into orders for the player's heroes. A press on a hero's button selects
 * him, a drag pulls guide lines to the finger, and lifting it, or a tap on the field, sends a move
 * request for each selected hero who can take the target. A skill in preparation comes before
 * orders while it has an owner. A drag suspends the camera's auto positioning and ResetTarget
 * gives it back, so an order that ends has to pass through there. OnUpdate keeps guides, timers
 * and the selection current.
 */
#include "BattleOrders.h"

#include "app/GameMainObject.h"
#include "battle/party/BattleManager.h"
#include "battle/party/BattleMarkers.h"
#include "battle/party/BattlePointer.h"
#include "battle/party/PreparationSkill.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/GameTime.h"
#include "core/LayerUtility.h"
#include "core/NetworkManager.h"
#include "core/constants/CharacterMaterialColorID.h"
#include "core/constants/EffectID.h"
#include "core/settings/Config.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Interface.h"
#include "engine/Time.h"
#include "protocol/SenderClient.h"
#include "protocol/battle_move_speed_struct.h"
#include "protocol/enum_battle_condition_type.h"
#include "protocol/enum_select_target_type.h"
#include "ui/features/battle/UIActionSkillButton.h"
#include "ui/features/battle/UIActionTargetButton.h"
#include "ui/features/battle/UIBattleCharacterHP.h"
#include "ui/features/battle/UIBattleMain.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/RemoteObjectController.h"
#include "world/states/ConditionController.h"

using namespace Norwend;
using namespace Norwend::Zoz;
namespace Layers = Norwend::Zoz::LayerUtility;
using Norwend::Network::mission_protocol::battle_move_speed_struct;

static BattleCameraControl* Camera() {
    return CameraUtil::Control<BattleCameraControl>();
}

void BattleOrders::InitializeInteractive() {
    const auto input = InputControl::GetInstance();
    ReleaseFinger();
    // The flag is exchanged after the check for input, so a call without input leaves it false and
    // a later one can still subscribe. A repeated call drops the current gesture but adds no
    // second set of handlers.
    if (!input || std::exchange(isInteractive_, true))
        return;
    screen_.Add(input->ScreenPressed, this, &BattleOrders::OnScreenPressed);
    screen_.Add(input->ScreenDragged, this, &BattleOrders::OnScreenDragged);
    screen_.Add(input->ScreenDraggedMouseRightButton, this, &BattleOrders::OnScreenDragged);
    screen_.Add(input->ScreenDragEnd, this, &BattleOrders::OffScreenDragEnd);
}
void BattleOrders::FinalizeInteractive() {
    if (!std::exchange(isInteractive_, false))
        return;
    screen_.End();
    ResetTarget(true);
    UnfocusCharacter();
    lines_.clear();
}

// ---- Who is chosen

BattleOrders::Characters BattleOrders::OwnCharacters() const {
    return battle_.CharacterList.Select(
        [](const auto& one) { return one && one->IsSelf() && one->IsOperationPossible() && !one->IsSummon; });
}
// Goes through StateOf instead of reading selected_ directly, so a hero who has just fallen is
// left out even before ForgetTheFallen removes him.
BattleOrders::Characters BattleOrders::SelectedCharacters() const {
    return battle_.CharacterList.Select([&](const auto& one) { return one && StateOf(*one) == TargetState::Select; });
}
BattleOrders::TargetState BattleOrders::StateOf(const BattleObjectData& hero) const {
    // The order of the tests is the order of rank. Death also stands for a living hero who may
    // take no orders, and a selected hero counts as Select even while an older order is under way.
    return !hero.CanSetTarget || hero.IsDead() ? TargetState::Death
           : selected_.contains(hero.ObjectID) ? TargetState::Select
           : hero.IsActiveTarget               ? TargetState::Targeting
                                               : TargetState::None;
}
void BattleOrders::Select(BattleObjectData& hero) {
    // The insertion fails for a hero who is already selected, so pressing him again sends no
    // second stop.
    if (StateOf(hero) == TargetState::Death || !selected_.insert(hero.ObjectID).second)
        return;
    // A move to his own position is how a stop is told; a hero without an order needs none.
    if (hero.IsActiveTarget)  // he stops where he is
        SendObjectMoveRequest(hero, hero.GetObject().Position());
    hero.IsActiveTarget = false;
    hero.Target = nullptr;
}
void BattleOrders::Cancel(BattleObjectData& hero) {
    selected_.erase(hero.ObjectID);
    // The exchange clears the flag and tells whether he was under way, so cancelling twice sends
    // one stop.
    if (std::exchange(hero.IsActiveTarget, false))
        SendObjectMoveRequest(hero, hero.GetObject().Position());
    hero.Target = nullptr;
}
void BattleOrders::RequestSelectAllCharacter() {
    // Heroes who can take no orders are turned away by Select itself.
    for (const auto& hero : OwnCharacters())
        Select(*hero);
}
void BattleOrders::RequestDeselectAllCharacter() {
    for (const auto& hero : OwnCharacters())
        if (StateOf(*hero) != TargetState::Death)
            Cancel(*hero);
    ResetTarget(false);
}

void BattleOrders::ResetTarget(bool forceDeleteLine) {
    // Without force the selection survives, so heroes stay chosen for the next tap after a drag is
    // broken off. Guides and drag position go in both cases.
    if (forceDeleteLine)
        selected_.clear();
    guides_.clear();
    dragPosition_.reset();
    auto* camera = Camera();
    // Without a camera the saved setting is kept, and a later reset can still give it back.
    if (!camera)
        return;
    camera->IsAnimationDisabledFromTarget = false;
    // Empty means that no drag has changed the camera, so its settings are left as they are. A
    // saved false is a value too, hence the optional.
    if (!wasAutoPositioning_)
        return;
    camera->EnableInteractive = true;
    camera->IsUseSkillRangeMove = false;
    camera->IsAutoPositioning = *std::exchange(wasAutoPositioning_, std::nullopt);
    // The drag took the tracking target away; the focused character gets it back.
    LookAtFocused();
}

// Who falls, or may take no orders for a while, isn't chosen any more when that is over.
void BattleOrders::ForgetTheFallen() {
    std::erase_if(selected_, [this](std::uint32_t id) {
        const auto hero = battle_.GetBattleData(id);
        return !hero || StateOf(*hero) == TargetState::Death;
    });
}

void BattleOrders::OnUpdate() {
    // First, so that the guides below aren't drawn for heroes who have dropped out.
    ForgetTheFallen();
    // One timer serves the lines of all heroes and each order restarts it. After an order at 0 s
    // and another at 0.3 s, both sets vanish at about 0.8 s. The first test keeps a timer that has
    // run out from clearing again in later frames.
    if (drawLineDeleteTime_ > 0 && (drawLineDeleteTime_ -= Time::Delta()) <= 0)
        lines_.clear();
    // Done each update, not just when the finger moves: a finger resting at the edge goes on
    // moving the camera, and the heroes walk on beneath their guides.
    if (dragPosition_) {
        MoveTargetWithViewportPointEdge(*dragPosition_);
        DrawGuides();
    }
    if (auto* camera = Camera())
        camera->IsAnimationDisabledFromTarget = CanTargeting();
}

// ---- Fingers

// What it was doing is over.
void BattleOrders::ReleaseFinger() {
    isDragging_ = isOrdering_ = false;
    hoverUi_ = nullptr;
}

void BattleOrders::OnScreenPressed(SceneObject* ui, bool pressed, Vector2 position) {
    if (battle_.IsBattleResult)
        return ReleaseFinger();
    if (pressed)
        OnScreenPressedDown(ui, position);
    else if (Interface::pointer.finger == finger_)
        OnScreenPressedUp(ui, position);
}

void BattleOrders::OnScreenPressedDown(SceneObject* ui, Vector2 position) {
    auto& skill = *battle_.Preparation;
    auto* button = ui ? ui->FindAbove<UIActionSkillButton>() : nullptr;
    auto* target = ui ? ui->FindAbove<UIActionTargetButton>() : nullptr;
    // While an order or a skill is held, a press on unrelated UI must not take over finger_, or
    // the lift of the first finger would be lost.
    if (ui && !button && !target && (isOrdering_ || skill.Owner()))
        return;  // it disturbs no other finger
    // An unfinished drag is closed before the new press, so that the camera settings are restored
    // and the heroes stay selected.
    if (dragPosition_)
        ResetTarget(false);
    ReleaseFinger();
    finger_ = Interface::pointer.finger;
    selectedBefore_ = 0;
    wasAwayFromSides_ = wasAwayFromEnds_ = false;
    if (button) {
        // A button that is blocked or cooling down starts no skill, but the press still counts as
        // the current finger.
        if (const auto hero = button->Owner();
            hero && button->Skill() && !button->IsBlocked && !button->Skill()->NormalSkill->IsCooldown())
            skill.OnSkillButtonPressedDown(*hero, *button->Skill());
    } else if (target) {
        if (const auto hero = target->Owner(); hero && StateOf(*hero) != TargetState::Death) {
            // Has to be read before Select, after which he is always in the set. With hero 7
            // unselected, the first press stores 0 and lifting keeps him; the second stores 7 and
            // TapButton cancels him.
            selectedBefore_ = selected_.contains(hero->ObjectID) ? hero->ObjectID : 0;
            isOrdering_ = true;
            Select(*hero);
        }
    }
    // Asked after the button was handled, so a skill that was just started is seen too.
    const auto user = skill.Owner();
    using Condition = Network::mission_protocol::enum_battle_condition_type;
    if (user && user->ConditionCtrl && user->ConditionCtrl->IsCondition(Condition::provocation))
        OnScreenPressedUp(ui, position);  // he can't wait
    else if (user && !ui)
        skill.Aim(position);
}

void BattleOrders::OnScreenPressedUp(SceneObject* ui, Vector2 position) {
    const auto* camera = CameraUtil::GetCameraControl();
    // The element passed in is replaced by the one last dragged over, which is null above the
    // field.
    if (isDragging_)
        ui = hoverUi_.Get();  // where the finger has come to
    if (battle_.Preparation->Owner()) {
        battle_.Preparation->OnScreenPressedUp(ui, position);
    } else if (isOrdering_ && dragPosition_) {
        // The order is worked out while the drag still stands; then the guides go and the camera
        // gets its settings back.
        SetTargetting(position);
        ResetTarget(false);
    } else if ((!isDragging_ || isOrdering_) && camera && !camera->IsPinched()) {
        Tap(ui, position);  // it may have slipped on the button
    }
    // Cleared last, because the order above takes its target from the hovered character.
    battle_.Pointer->SetHoverCharacter(nullptr);
    ReleaseFinger();
}

// Asks from the top down: target button, health gauge, other UI, then the field. Each UI case
// returns, so a touch on the interface doesn't reach the fighters behind it.
void BattleOrders::Tap(SceneObject* ui, Vector2 position) {
    if (auto* target = ui ? ui->FindAbove<UIActionTargetButton>() : nullptr) {
        if (const auto hero = target->Owner())
            TapButton(*hero);
        return;
    }
    if (auto* gauge = ui ? ui->FindAbove<UIBattleCharacterHP>() : nullptr) {
        if (const auto one = gauge->Target())
            OnMoveTeamOrder(*one);
        return;
    }
    if (ui)
        return;
    if (CanTargeting()) {
        // The hovered character must be brought up to date first, since SetTargetting takes its
        // target from there and not from the position.
        battle_.Pointer->UpdateHoverCharacter(position, TargetLayers());
        SetTargetting(position);
        ResetTarget(false);
        return;
    }
    const auto* camera = Camera();
    const int friends = battle_.IsClRaidBattle() ? 0 : Layers::Friend.Mask();
    const auto one = BattlePointer::GetPressedBattleObjectData(position, Layers::Enemy.Mask() | friends);
    // A tap that hits nobody leaves the present focus alone.
    if (one && !battle_.IsClRaidBattle() && camera && !camera->IsAutoPositioning)
        FocusCharacter(one);
}
// The second tap takes back the first one.
void BattleOrders::TapButton(BattleObjectData& hero) {
    if (selectedBefore_ != hero.ObjectID)
        return;
    Cancel(hero);
    // Once nobody is left to give orders to, the guides and the camera change have no use either.
    if (!CanTargeting())
        ResetTarget(false);
}
// Everybody goes to the one whose health was tapped.
void BattleOrders::OnMoveTeamOrder(BattleObjectData& target) {
    RequestSelectAllCharacter();
    battle_.Pointer->SetHoverCharacter(target);
    // The position may be empty here, because with a hovered target SetTargetting takes the point
    // from the target.
    if (battle_.Pointer->HoverCharacterIsTarget())
        SetTargetting({});
    // SetTargetting empties the selection when it gets through; this covers a target it wasn't
    // called for, so that the whole team doesn't stay selected.
    selected_.clear();
    ResetTarget(false);
}

void BattleOrders::OnScreenDragged(SceneObject* startUi, SceneObject* hoverUi, Vector2, Vector2 position) {
    const auto* camera = CameraUtil::GetCameraControl();
    if (battle_.IsBattleResult || Interface::pointer.finger != finger_ || (camera && camera->IsPinched()))
        return;
    if (hoverUi && hoverUi->FindAbove<UIBattleCharacterHP>())
        hoverUi = nullptr;  // what floats over the fighters is no obstacle
    isDragging_ = true;
    hoverUi_ = hoverUi;
    // True above the field or above an element other than the one where the drag began.
    const bool hasLeftButton = !hoverUi || hoverUi != startUi;
    if (battle_.Preparation->Owner())
        battle_.Preparation->OnScreenDragged(hoverUi, hasLeftButton, position);
    else if (isOrdering_ && !hoverUi)
        OnDragTargetBtn(position);
}
// Nobody is told of a finger that is lifted outside.
void BattleOrders::OffScreenDragEnd() {
    // A lift inside the screen is left to OnScreenPressedUp.
    if (InputControl::IsInScreen(Interface::touchPosition) || Interface::pointer.finger != finger_)
        return;
    battle_.StopAiming();
    ReleaseFinger();
}

// ---- An order that is dragged

void BattleOrders::OnDragTargetBtn(Vector2 position) {
    auto* camera = Camera();
    if (!camera)
        return;
    // Saved at the first step of a drag alone. The next line switches the setting off, so saving
    // again would store false and the camera would not get its own value back.
    if (!wasAutoPositioning_)
        wasAutoPositioning_ = camera->IsAutoPositioning;
    // Interaction is off as well, so that the finger pulling the order doesn't also steer the
    // camera.
    camera->EnableInteractive = camera->IsAutoPositioning = false;
    camera->AutoTrackingTarget = nullptr;
    dragPosition_ = position;
}
void BattleOrders::MoveTargetWithViewportPointEdge(Vector2 position) {
    const Vector2 size = Display::Size();
    auto* camera = Camera();
    if (!camera)
        return;
    camera->IsUseSkillRangeMove = true;
    const Vector2 part{position.x / size.x, position.y / size.y};
    // Each axis waits until the finger has once been away from its edges. A drag from a button at
    // the bottom passes 0.5 for the height, the middle, and so doesn't scroll at once; after the
    // finger has been further in, going back to that edge passes the real value. The press resets
    // both flags.
    wasAwayFromSides_ |= !BattleCameraControl::IsAtEdge(part.x);
    wasAwayFromEnds_ |= !BattleCameraControl::IsAtEdge(part.y);
    constexpr float kMiddle = 0.5f;
    camera->MoveTargetWithViewportPointEdge(
        {wasAwayFromSides_ ? part.x : kMiddle, wasAwayFromEnds_ ? part.y : kMiddle});
}

int BattleOrders::TargetLayers() const {
    int layers = 0;
    // The layers of all selected heroes are joined, so one of them may be unable to take what is
    // found; SetTargetting asks each again. With nobody selected the mask is 0.
    for (const auto& hero : SelectedCharacters())
        layers |= hero->GetTargetableLayerMask();
    return layers;
}

static bool IsHelper(const BattleObjectData& hero) {
    using Type = Network::mission_protocol::enum_select_target_type;
    return hero.DefaultSkillTargetType == Type::ally || hero.DefaultSkillTargetType == Type::ally_without_self;
}

// On the ground under his button, out of which the finger has come; where he stands if he has none.
static Vector3 StartOfGuide(const BattleObjectData& hero) {
    const auto display = UIBattleMain::GetInstance();
    const auto buttons =
        display ? display->GetObject().FindAllBelow<UIActionTargetButton>() : std::vector<UIActionTargetButton*>();
    for (const auto* button : buttons)
        if (const auto* root = InterfaceRoot::Above(button->GetObject()); root && button->Owner() == &hero) {
            // The button's position goes into the space of its interface root, from there to the
            // screen and then to the ground. If no ground is found there, the search goes on and
            // ends at the hero's own position.
            const Vector2 place(root->GetObject().ToLocal(button->GetObject().Position()));
            if (const auto ground = BattlePointer::GetGround(root->ToScreen(place)))
                return *ground;
        }
    return hero.GetObject().Position();
}

void BattleOrders::DrawGuides() {
    const auto point = battle_.Pointer->GetDraggingPoint(*dragPosition_);
    // Updated before the point is checked, because lifting the finger reads this character as the
    // target.
    battle_.Pointer->UpdateHoverCharacter(*dragPosition_, TargetLayers());
    if (!point || !battle_.Pointer->IsInField(*dragPosition_)) {
        // Outside the field the lines are dropped altogether and made anew when the finger
        // returns. Inside it each hero keeps his holder, so DrawLine just moves the existing line.
        guides_.clear();
        return;
    }
    for (const auto& hero : SelectedCharacters())
        BattleMarkers::DrawLine(
            guides_[hero->ObjectID],
            IsHelper(*hero) ? EffectID::BattleDrag2DLineToPlayer : EffectID::BattleDrag2DLineToEnemy,
            StartOfGuide(*hero), *point);
}

// ---- It is given

void BattleOrders::SetTargetting(Vector2 position) {
    auto& pointer = *battle_.Pointer;
    const auto target = pointer.HoverCharacterIsTarget() ? pointer.HoverCharacter() : nullptr;
    // A target gives the position of its collision root, wherever on it the finger was; without
    // one the ground under the finger counts.
    const auto point =
        target ? std::optional(target->CollisionRootTransform().Position()) : pointer.GetDraggingPoint(position);
    // Nothing is sent and the selection stays, so the player can try another place.
    if (!point)
        return;
    for (const auto& hero : SelectedCharacters())
        if (!target || hero->CanTarget(*target))
            Send(*hero, target.Get(), *point);
    // Heroes who were passed over are released too.
    selected_.clear();
    if (!target)
        BattleMarkers::PlayOnce(EffectID::BattleMoveTargetInstance, *point);
    else if (target->ColorCtrl)
        target->ColorCtrl->Add(CharacterMaterialColorID::BattleRaidBossTouch);
}
void BattleOrders::Send(BattleObjectData& hero, OrNull<BattleObjectData> target, Vector3 point) {
    constexpr float DRAW_LINE_DELETE_TIME = 0.5f;
    hero.Target = target.Get();
    // Once the selection is emptied, StateOf reports him as Targeting, and selecting or cancelling
    // him then sends a stop.
    hero.IsActiveTarget = true;
    // Height comes from the hero when there is a target, otherwise it is 0. For a hero at height
    // 1, a target point (5, 1.7, 6) becomes (5, 1, 6), and a ground point (5, 0.4, 6) becomes (5,
    // 0, 6).
    SendObjectMoveRequest(hero, {point.x, target ? hero.GetObject().Position().y : 0, point.z}, target.Get());
    if (!Config::GetGameConfig().EnableDragEffect.value())
        return;
    const bool isHarmless = !target || target->IsPlayer();
    BattleMarkers::DrawLine(lines_[hero.ObjectID] = HeldEffect(),  // the last one may have another colour
                            isHarmless ? EffectID::BattleDragLineToPlayer : EffectID::BattleDragLineToEnemy,
                            hero.GetObject().Position(), point);
    drawLineDeleteTime_ = DRAW_LINE_DELETE_TIME;
}

// Serves stops as well as orders: a stop has the same start and end and no target, which is sent
// as ID 0.
void BattleOrders::SendObjectMoveRequest(BattleObjectData& hero, Vector3 point, OrNull<const BattleObjectData> target) {
    const Vector3 here = hero.GetObject().Position();
    const float speed = hero.ActualMoveSpeed();
    battle_move_speed_struct move{.objectid = hero.ObjectID, .speed = speed};
    move.positions = {NetworkManager::c3sVector(here), NetworkManager::c3sVector(point)};
    move.subtagetobjectid = target ? target->ObjectID : 0;
    // With a server the request is just sent, and the hero's position isn't changed here.
    if (!GameMainObject::IsOfflineMode()) {
        // The speed must be above 0 because the travel time is divided by it.
        NetworkManager::SenderCL([&](auto& sender) { sender.C2A_battle_move_speed({move}); });
    } else if (hero.RemoteCtrl && speed > 0) {  // without a server he goes at once
        // 6 units at a speed of 4 take 1500 milliseconds, which are added to the present time as
        // the moment of arrival.
        const auto milliseconds = static_cast<std::uint64_t>((point - here).Length() / speed * 1000);
        hero.RemoteCtrl->OnRecvMoveNotify(hero.NowTime().ConvertToServerTime() + milliseconds, {}, move.positions, true,
                                          false);
    }
}

// ---- Who is looked at

void BattleOrders::FocusCharacter(Ref<BattleObjectData> character) {
    // The old focus goes first, so its colour and ring don't stay behind. With null this is all
    // that happens.
    UnfocusCharacter();
    const auto display = UIBattleMain::GetInstance();
    auto* camera = Camera();
    if (!character || !camera)
        return;
    focused_ = character;
    LookAtFocused();
    // A visitor's camera follows the character, but he gets no colour or ring.
    if (!display || display->IsVisitor())
        return;
    if (character->ColorCtrl)
        character->ColorCtrl->Add(CharacterMaterialColorID::BattleFocusedCharacter);
    focusRing_.PlayOn({.id = EffectID::BattleFocusedCharacter, .loop = true, .targetObjectData = character.Get()});
}
void BattleOrders::LookAtFocused() const {
    // Reads focused_ afresh, so it has to be called after each change of it. Null ends the
    // tracking.
    if (auto* camera = Camera())
        camera->AutoTrackingTarget = focused_ ? &focused_->CollisionRootTransform() : nullptr;
}
void BattleOrders::UnfocusCharacter() {
    // The colour must be taken off while focused_ still names the character; the camera is told
    // after it has been cleared.
    if (focused_ && focused_->ColorCtrl)
        focused_->ColorCtrl->Delete(CharacterMaterialColorID::BattleFocusedCharacter);
    focusRing_.End();
    focused_ = nullptr;
    LookAtFocused();
}
