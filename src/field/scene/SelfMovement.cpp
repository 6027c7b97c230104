#include "SelfMovement.h"

#include <algorithm>
#include <cmath>

#include "app/GameMainObject.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/NetworkManager.h"
#include "core/constants/EffectID.h"
#include "core/input/InputControl.h"
#include "core/input/KeyInputTransfer.h"
#include "core/settings/Config.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/FieldCameraControl.h"
#include "engine/Camera.h"
#include "engine/CharacterController.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/Physics.h"
#include "engine/Time.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldArrival.h"
#include "field/scene/FieldFishing.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "field/scene/FieldNotices.h"
#include "field/scene/FieldPeople.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldSelf.h"
#include "field/scene/FieldTouch.h"
#include "field/scene/FieldWarps.h"
#include "field/scene/ObjectsInView.h"
#include "field/scenery/MapCameraFade.h"
#include "field/scenery/Stall.h"
#include "field/ways/AutopilotManager.h"
#include "field/ways/WayPointSystem.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/LeaderSkillData.h"
#include "models/map/AutoMoveModel.h"
#include "models/story/StoryMode.h"
#include "protocol/SenderClient.h"
#include "protocol/blockobject_struct.h"
#include "protocol/enum_blockobjectstate_type.h"
#include "protocol/enum_boost_effect_type.h"
#include "protocol/enum_event_type.h"
#include "ui/features/hud/UIFieldMarks.h"
#include "ui/features/sharing/UISnsPhotoModeWindow.h"
#include "ui/windows/WaitOverlay.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/AnotherPlayerFieldData.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/Places.h"
#include "world/objects/RemoteObjectController.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

using Models::AutoMoveModel;

static void PlayOnce(const EffectRequest& request) {
    if (const auto effects = EffectRootController::FindEffectRoot())
        effects->CreateEffectToController(request, {});
}

void SelfMovement::InitializeInteractive() {
    const auto input = InputControl::GetInstance();
    if (!input)
        return;
    FinalizeInteractive();
    screen_.Add(input->ScreenTapped, this, &SelfMovement::OnScreenTapped);
    screen_.Add(input->ScreenPressed, this, &SelfMovement::OnScreenPressed);
    screen_.Add(input->ScreenDragged, this, &SelfMovement::OnScreenDragged);
    screen_.Add(input->ScreenDragOut, this, &SelfMovement::OnScreenDragOut);
    screen_.Add(input->ScreenPinched, this, &SelfMovement::OnPinched);
}
void SelfMovement::FinalizeInteractive() {
    screen_.End();
    ResetDraggedMoveInfo(false);
}

// ---- Taps

static FieldObjectData* OwnerOf(SceneObject& touched) {
    auto* one = touched.Find<FieldObjectData>();
    auto* holder = touched.GetParent() ? touched.GetParent()->GetParent() : nullptr;
    return one || !holder ? one : holder->Find<FieldObjectData>();
}

static constexpr int kPeople = LayerUtility::Enemy.Mask() | LayerUtility::Friend.Mask();
static bool IsFaded(const RaycastHit& hit) {
    const auto* owner = OwnerOf(hit.GetObject());
    const auto* player = dynamic_cast<const AnotherPlayerFieldData*>(owner);
    if ((player && player->IsLeftOut) || (owner && owner->ColorCtrl && owner->ColorCtrl->TargetAlpha() < 1))
        return true;
    const SceneObject& object = owner ? owner->GetObject() : hit.GetObject();
    const auto parts = object.FindAllBelow<MapCamFadeAnimation>();
    return std::any_of(parts.begin(), parts.end(), [](const auto* part) { return part->IsFaded(); });
}
std::optional<RaycastHit> SelfMovement::FirstSeen(const Ray& ray, int layers) {
    std::optional<RaycastHit> nearest;
    for (const RaycastHit& hit : Physics::RaycastAll(ray, Physics::kEndless, layers))
        if ((!nearest || hit.distance < nearest->distance) && !IsFaded(hit))
            nearest = hit;
    return nearest;
}
// The player looks through a wagon or somebody: his finger means whoever is behind, or else the ground.
static bool IsBehindFaded(const Ray& ray) {
    const auto first = Physics::Raycast(ray, Physics::kEndless, LayerUtility::MapCollision | kPeople);
    return first && IsFaded(*first);
}
// A tree or a house that he looks through isn't there for his finger.
static Ray BehindFadedScenery(const Ray& ray) {
    constexpr float kStep = 0.05f;
    const auto first = Physics::Raycast(ray, Physics::kEndless, LayerUtility::MapCollision | kPeople);
    if (!first || OwnerOf(first->GetObject()) || !IsFaded(*first))
        return ray;
    const auto seen = SelfMovement::FirstSeen(ray, LayerUtility::MapCollision | kPeople);
    return seen ? Ray{seen->point - ray.direction * kStep, ray.direction} : ray;
}

// Who rests on his way and goes elsewhere isn't led on any more.
static void EndRest() {
    if (const auto scene = FieldScene::GetInstance())
        scene->Warps->StopAutoMoveDelayRequest();
}
// What has led him so far is no goal of the next walk.
static AutoMoveModel& NewWalk() {
    EndRest();
    auto& way = AutoMoveModel::Get();
    if (!way.IsAutoMoving())
        way.DropReserved();
    return way;
}

// The lights of a passage have no bodies: behind them the finger would only find water or the sky. Who looks out of the
// passage means what lies beyond it.
static std::optional<Vector3> TouchedPassage(const Ray& ray, const SceneObject& self) {
    const auto solid = Physics::Raycast(ray, Physics::kEndless, LayerUtility::MapCollision | kPeople);
    for (const RaycastHit& hit : Physics::RaycastAll(ray, Physics::kEndless, LayerUtility::Default.Mask())) {
        if ((solid && hit.distance > solid->distance) || hit.distance < Distance(ray.origin, self.Position()))
            continue;
        for (const auto& location : BlockManager::GetInstance()->ActiveEventLocationList)
            if (location->IsOpen(Network::mission_protocol::enum_event_type::effect) &&
                EffectID::IsWarpEffectID(location->Argument(0)) && location->rectInfo.gameObj == &hit.GetObject()) {
                const auto ground = Places::Below(hit.GetObject().Position());
                return ground ? ground->point : hit.GetObject().Position();
            }
    }
    return std::nullopt;
}

// Whoever is led somewhere means that place by its ring, even if a villager stands before it.
static std::optional<Vector3> TouchedGoal(const Ray& ray) {
    constexpr float kRing = 1.2f, kAbove = 0.5f;
    const auto marks = UIFieldMarks::GetInstance();
    const auto goal = marks ? marks->Goal() : nullptr;
    if (!goal || ray.direction.y >= 0)
        return std::nullopt;
    const Vector3 place = goal->Position();
    const float way = (place.y - ray.origin.y) / ray.direction.y;
    const auto covers = [](const RaycastHit& hit) {
        const auto* owner = OwnerOf(hit.GetObject());
        return !owner || owner->IsEnemy() || owner->IsNorwend();
    };
    const bool isMeant = way > kAbove && Distance(ray.origin + ray.direction * way, place) <= kRing;
    return isMeant && std::ranges::none_of(Physics::RaycastAll(ray, way - kAbove, LayerUtility::MapCollision | kPeople),
                                           covers)
               ? std::optional(place)
               : std::nullopt;
}

// A bridge's railings are drawn with gaps: through them the finger means its planks.
static std::optional<Vector3> TouchedGround(Ray ray) {
    constexpr float kThin = 0.4f, kBehind = 0.01f, kSteepest = 0.7f;
    constexpr int kMostRailings = 4;
    Ref<Collider> railing;
    for (int i = 0; i <= kMostRailings; ++i) {
        const auto hit = Physics::Raycast(ray, Physics::kEndless, LayerUtility::MapCollision);
        if (!hit || (railing && hit->collider != railing))
            return std::nullopt;
        if (hit->normal.y >= kSteepest)
            return hit->point;
        railing = hit->collider;
        const auto back =
            Physics::Raycast({hit->point + ray.direction * kBehind, ray.direction}, kThin, LayerUtility::MapCollision);
        if (!back)
            return std::nullopt;
        ray.origin = back->point + ray.direction * kBehind;
    }
    return std::nullopt;
}

// Whether he gets there who goes straight on, past whatever he can slide along. His body tries it, and is put back.
static bool IsStraightOn(const FieldObjectData& self, Vector3 place) {
    constexpr float kStep = 0.4f, kUp = 0.2f, kThere = 0.2f, kBeside = 0.8f, kLevel = 0.5f;
    constexpr int kPatience = 5, kShort = 4;  // steps
    if (!self.CharacterCtrl)
        return true;
    auto& body = self.GetObject();
    const Vector3 here = body.Position();
    // A long step begins where a beach is still higher than at the side of a pier, which only it climbs then.
    const auto step = [&](float length) {
        const Vector3 way = (place - body.Position()).Flat();
        self.CharacterCtrl->Move(way.Normalized() * std::min(length, way.Length()) + Vector3(0, -length, 0));
    };
    float left = Distance(here.Flat(), place.Flat());
    for (int idle = 0; left > kThere && idle < kPatience;) {
        const Vector3 before = body.Position();
        step(kStep);
        if (body.Position().y - before.y > kUp) {
            body.SetPosition(before);
            for (int i = 0; i < kShort; ++i)
                step(kStep / kShort);
        }
        const float now = Distance(body.Position().Flat(), place.Flat());
        idle = now < left - kStep / 10 ? 0 : idle + 1;
        left = std::min(left, now);
    }
    const Vector3 end = body.Position();
    body.SetPosition(here);
    if (left > kBeside || std::abs(end.y - place.y) > kLevel)
        return false;
    const Vector3 middle(0, self.Height / 2, 0);  // a place at a wall is reached beside it, one behind a railing isn't
    return left <= kThere || !Physics::Raycast({end + middle, Places::Direction(end, place)}, Distance(end, place),
                                               LayerUtility::MapCollisionForPhoto);
}

bool SelfMovement::LeadsThroughGate(const FieldObjectData& self, const std::vector<Vector3>& way) {
    using Type = Network::mission_protocol::enum_event_type;
    const auto isGate = [&](const RaycastHit& hit) {
        return std::ranges::any_of(BlockManager::GetInstance()->ActiveEventLocationList, [&](const auto& location) {
            return (location->IsOpen(Type::blockmove) || location->IsOpen(Type::areamove)) &&
                   location->rectInfo.collider == hit.collider && !location->rectInfo.contains.contains(self.ObjectID);
        });
    };
    const Vector3 middle(0, self.Height / 2, 0);
    Vector3 before = self.GetObject().Position();
    for (const Vector3 next : way) {
        const Ray back{next + middle, Places::Direction(next, before)};
        if (std::ranges::any_of(Physics::RaycastAll(back, Distance(next, before), LayerUtility::Default.Mask()),
                                isGate))
            return true;
        before = next;
    }
    return false;
}

// Somebody else's name that the finger meets, or who sells at the stall behind it.
static Ref<FieldObjectData> MeantBy(const Ray& ray, const Ref<FieldObjectData>& named, const FieldManager& field) {
    if (named && named != field.Self)
        return named;
    const auto hit = Physics::Raycast(ray, Physics::kEndless, LayerUtility::MapCollision | kPeople);
    if (!hit || !hit->GetObject().Find<Stall>())
        return nullptr;
    Ref<FieldObjectData> seller;
    const auto way = [&](const FieldObjectData& one) { return Distance(one.GetObject().Position(), hit->point); };
    for (const auto& [id, one] : field.CharacterList)
        if (const auto row = one && one->IsFieldNpc() ? one->npcData() : nullptr;
            row && row->mapIcon == "shop" && (!seller || way(*one) < way(*seller)))
            seller = one;
    return seller;
}

// A sign at the border of the screen brings whoever it leads to into its middle: phones see little beside that.
static bool LookWhereSignLeads(Vector2 position) {
    const auto marks = UIFieldMarks::GetInstance();
    const auto there = marks ? marks->OutOfSightAt(position) : std::nullopt;
    auto* camera = CameraUtil::Control<FieldCameraControl>();
    if (there && camera)
        camera->MoveCameraWithTargetPosition(*there, 0, false, false);
    return there.has_value();
}

SelfMovement::Aim SelfMovement::AimAt(const Camera& camera, Vector2 position) {
    const auto marks = UIFieldMarks::GetInstance();
    return {Interface::pointer.finger, camera.ScreenPointToRay(position), marks ? marks->NamedAt(position) : nullptr};
}

void SelfMovement::OnScreenTapped(SceneObject* ui, Vector2 position) {
    if (!field_.Self || !field_.Self->IsSendMoveEnable())
        return;
    if (field_.IsInFishingMode) {
        if (!ui)
            field_.Fishing->OnTapInFishMode(position);
        return;
    }
    if (IsDirectMove() || UISnsPhotoModeWindow::IsPhotoMode() || WindowManager::IsActivedMenu())
        return;
    field_.Touches->ResetIdleTime();
    const auto camera = ui ? nullptr : CameraUtil::FindMainCameraObject();
    if (!camera || LookWhereSignLeads(position))
        return;
    const auto pressed = std::exchange(aim_, {});
    const Aim aim =
        pressed && pressed->finger == Interface::pointer.finger ? *pressed : AimAt(camera->Get<Camera>(), position);
    const Ray ray = BehindFadedScenery(aim.ray);
    const bool isBehindFaded = IsBehindFaded(ray);
    if (const auto meant = MeantBy(ray, aim.named, field_))
        TouchSomebody(*meant);
    else if (const auto goal = TouchedGoal(ray))
        WalkAlong(WayTo(*goal).value_or(std::vector{*goal}));
    else if (const auto passage = TouchedPassage(ray, field_.Self->GetObject()))
        WalkAlong(WayTo(*passage).value_or(std::vector{*passage}));  // no walk that would go on behind it
    else if (const auto behind = isBehindFaded ? FirstSeen(ray, kPeople) : std::nullopt)
        Touch(behind->GetObject(), behind->point);
    else
        InputMove(ray, isBehindFaded ? 0 : kPeople, true);
}

// Whether the character has a place to go to.
bool SelfMovement::InputMove(const Ray& ray, int addMask, bool isTouch) {
    auto& self = *field_.Self;
    Vector3 first;
    const auto hit =
        BlockManager::MoveRaycast(self, self.GetObject().Position(), ray, Physics::kEndless, addMask, &first);
    if (!hit)
        return false;
    const int layer = hit->GetObject().layer;
    if (isTouch && (layer == LayerUtility::Enemy.Layer() || layer == LayerUtility::Friend.Layer())) {
        Touch(hit->GetObject(), hit->point);
        return false;
    }
    if (!isTouch) {
        if (AutoMoveModel::Get().IsAutoMoving())
            SelfMoveStop(false);
        SendObjectMoveRequest(self, {hit->point}, kSpeed);
        return true;
    }
    if (!Config::GetGameConfig().IsPcTapMove.value())
        return false;
    const auto ground = TouchedGround(ray);
    if (const auto way = ground ? WayTo(*ground) : std::nullopt) {
        WalkAlong(*way);
        return true;
    }
    if (first != hit->point)
        PlayOnce({.id = EffectID::FieldMoveRayGuard, .position = first});
    WalkAlong({hit->point});
    return true;
}

// Straight on, or else by the way points: onto a bridge from its end.
std::optional<std::vector<Vector3>> SelfMovement::WayTo(Vector3 place) const {
    const auto& self = *field_.Self;
    if (IsStraightOn(self, place))
        return std::vector{place};
    const auto ways = BlockManager::GetInstance()->WayPoint;
    const auto way = ways ? ways->FindRoute(place, field_.Self) : std::vector<Vector3>();
    return way.empty() || LeadsThroughGate(self, way) ? std::nullopt : std::optional(way);
}

bool SelfMovement::RescueFromTrap() {
    const auto ways = BlockManager::GetInstance()->WayPoint;
    const auto near = ways && field_.Self ? ways->UnseenPointNear(field_.Self->GetObject().Position()) : std::nullopt;
    const bool wasTrapped = std::exchange(isTrapped_, near && !IsStraightOn(*field_.Self, *near));
    if (!isTrapped_ || wasTrapped)
        return false;
    isTrapped_ = ObjectsInView::SendRescue();
    return isTrapped_;
}

void SelfMovement::WalkAlong(const std::vector<Vector3>& way) {
    auto& self = *field_.Self;
    const auto points = NewWalk().IsAutoMoving() ? ChangeRoute(way) : way;
    if (points.empty())
        return;
    SendObjectMoveRequest(self, points, kSpeed);
    ShowMoveTargetMarkerEffect(self, way.back());
    PlayOnce({.id = EffectID::FieldMoveTargetInstance, .position = way.back()});
}

// One tap leads his walk by the end of that way, two of them end it there. Empty where none leads on: he walks on as
// before.
std::vector<Vector3> SelfMovement::ChangeRoute(std::vector<Vector3> way) {
    auto& walk = AutoMoveModel::Get();
    if (stopOverTap_ >= 0 && Time::UnscaledNow() - stopOverTap_ <= DOUBLE_TAP_INTERVAL_MAX) {
        walk.Clear(true);
        walk.DropReserved();
        FieldNotices::RemoveMenuNotice("DIC_MENU_NOTIFICATION_AUTOMOVE_STOP_OVER_SET");
        FieldNotices::ShowMenuNotice("DIC_MENU_NOTIFICATION_AUTOMOVE_ABORT");
        if (const auto autopilot = AutopilotManager::GetInstance(); autopilot && autopilot->IsAutopilotActive())
            autopilot->DeactivateAutopilot();
        return way;
    }
    stopOverTap_ = Time::UnscaledNow();
    if (!walk.RequestRouteChange(way.back()))
        return {};
    FieldNotices::ShowMenuNotice("DIC_MENU_NOTIFICATION_AUTOMOVE_STOP_OVER_SET");
    way.insert(way.end(), walk.PointList.begin() + 1, walk.PointList.end());  // which begins there
    return way;
}

void SelfMovement::Touch(SceneObject& touched, Vector3 point) {
    if (auto* one = OwnerOf(touched))
        return TouchSomebody(*one);
    DeleteMoveTargetMarkerEffect();
    for (const auto& location : BlockManager::GetInstance()->ActiveEventLocationList)
        if (location->IsOpen(Network::mission_protocol::enum_event_type::warppost) &&
            location->rectInfo.gameObj == &touched) {
            NewWalk().RequestAutoMove(touched.Position(), false);
            return field_.Touches->OnFocusedNorwendPost.Raise();
        }
    NewWalk().RequestAutoMove(point, false);
}

void SelfMovement::TouchSomebody(FieldObjectData& touched) {
    DeleteMoveTargetMarkerEffect();
    if (!touched.IsNpc() && !touched.IsEnemy())
        return TouchFriend(touched);
    if (!field_.Touches->IsInTouchDistance(touched))
        return NewWalk().RequestAutoMove(touched, false);
    field_.Touches->SetFocusedCharacter(&touched);
    field_.Touches->SendTouchTalkCharacter(touched);
}

// Others: their Norwend, the fight that they are in, or their profile.
void SelfMovement::TouchFriend(FieldObjectData& touched) {
    using State = Network::mission_protocol::enum_blockobjectstate_type;
    if (touched.IsNorwend())
        return field_.Norwends->OnTouchNorwend(touched);
    const std::uint32_t state = touched.BlockObjectState();
    if (state != State::battle && state != State::battle_ready)
        return field_.People->OpenPlayerInformation(touched);
    auto& self = *field_.Self;
    const auto* player = dynamic_cast<AnotherPlayerFieldData*>(&touched);
    if (!self.CharacterCtrl || field_.Touches->IsSendBlockObjectTouch() || WindowManager::InvalidTouchCharacter() ||
        !player)
        return;
    if (const auto enemy = field_.FindCharacter(player->PlayerInfo.displayinfo.blockobject.state_target_objectid))
        field_.Touches->SendBlockObjectTouch(self, *enemy);
}

// Whoever has just arrived sees the field a moment before he may walk: what he taps meanwhile counts once he may, also
// below what waits for the server. Where it takes longer, he has seen something else since.
void SelfMovement::KeepEarlyTap(const SceneObject* ui, bool pressed, Vector2 position) {
    const bool isEarly = field_.Self && !field_.Self->IsEnable && !field_.IsFieldLoading;
    const bool wasPressed = std::exchange(isPressedEarly_, pressed && isEarly && (!ui || ui->FindAbove<WaitOverlay>()));
    if (pressed)
        earlyTap_.reset();
    else if (wasPressed && (isEarly || ui))
        earlyTap_ = {position, Time::UnscaledNow()};
}
void SelfMovement::DoEarlyTap() {
    constexpr double kMoment = 5;
    if (earlyTap_ && Time::UnscaledNow() - earlyTap_->time > kMoment)
        earlyTap_.reset();
    if (earlyTap_ && field_.Self && (field_.Self->IsEnable || field_.IsFieldLoading))
        OnScreenTapped(nullptr, std::exchange(earlyTap_, {})->position);
}

// ---- The stick

static bool HasStick() {
    return Config::GetGameConfig().IsSwipeFieldMove.value() || UISnsPhotoModeWindow::IsPhotoMode();
}
static bool CanPhotoModeBegin() {
    constexpr std::size_t kFingers = 3;
    const auto scene = FieldScene::GetInstance();
    return Config::GetGameConfig().IsThreePointPhoto.value() && Input::Touches().size() == kFingers &&
           !WindowManager::IsActivedMenu() && !StoryMode::IsDramaMode && scene && !scene->Arrival->IsOnLoginProcess();
}
void SelfMovement::OnScreenPressed(SceneObject* ui, bool pressed, Vector2 position) {
    if (pressed && !ui && !field_.IsInFishingMode && CanPhotoModeBegin()) {
        UISnsPhotoModeWindow::EnterPhotoMode();
        return;
    }
    if (pressed) {
        const auto camera = ui ? nullptr : CameraUtil::FindMainCameraObject();
        aim_ = camera ? std::optional(AimAt(camera->Get<Camera>(), position)) : std::nullopt;
    }
    KeepEarlyTap(ui, pressed, position);
    if (!HasStick())
        return;
    if (pressed && !ui && !finger_ && position.x < Display::Size().x / 2 &&
        !WindowManager::IsActiveWindow(WindowIndex::FishingWindow)) {
        untilNext_ = 0;
        origin_ = position;
        finger_ = Interface::pointer.finger;
        const auto* camera = CameraUtil::Control<FieldCameraControl>();
        isNoPinch_ = camera && camera->IsTurnedByPlayer();
    } else if (!pressed && finger_ == Interface::pointer.finger) {
        ResetDraggedMoveInfo(true);
    }
}
void SelfMovement::OnScreenDragged(SceneObject*, SceneObject*, Vector2, Vector2 position) {
    isPressedEarly_ = false;
    aim_.reset();
    if (HasStick() && finger_ == Interface::pointer.finger)
        Steer(position);
}
void SelfMovement::OnScreenDragOut(SceneObject*, SceneObject* hoverUi, Vector2 position) {
    if (finger_)
        OnScreenPressed(hoverUi, false, position);
}
void SelfMovement::OnPinched() {
    if (!finger_)
        return;
    if (!IsDirectMove() && !isNoPinch_)
        ResetDraggedMoveInfo(false);
    else if (const auto* touch = Input::FindTouch(*finger_))
        Steer(touch->position);
}
void SelfMovement::OnAppFocus(bool hasFocus) {
    if (!hasFocus && finger_)
        ResetDraggedMoveInfo(true);
}

void SelfMovement::Steer(Vector2 position) {
    const auto& tuning = field_.ManagerInfo;
    const Vector2 offset = position - origin_;
    const float length = offset.Length();
    const Vector2 direction = length > Places::kSamePlace ? offset / length : Vector2();
    const float counted = std::min(length, tuning.DirectMoveInputAreaMax),
                power = counted / tuning.DirectMoveInputAreaMax;
    OnDirectMove.Raise(false, origin_, direction, power);
    if (counted >= tuning.DirectMovePlayAreaSize) {
        direction_ = direction;
        power_ = std::min(power * GameSettingsHelper::FieldDirectMovePowerCoef(), kSpeed);
        return;
    }
    if (IsDirectMove())
        StopDirectMove();
    direction_ = {};
    forwardBefore_ = {};
    untilNext_ = power_ = 0;
    isReverse_ = false;
}

void SelfMovement::OnUpdate() {
    DoEarlyTap();
    if (finger_ && (!HasStick() || (WindowManager::IsActivedMenu() && !UISnsPhotoModeWindow::IsPhotoMode())))
        ResetDraggedMoveInfo(false);
    FollowKeys();
    if (!IsDirectMove())
        return;
    field_.Touches->ResetIdleTime();
    untilNext_ -= Time::Delta();
    if (untilNext_ > 0)
        return;
    DirectInputMove(direction_, power_);
    untilNext_ = field_.ManagerInfo.DirectMoveUpdateInterval;
}

// Keys are a stick that is always pushed to its end. A finger on the screen comes first.
void SelfMovement::FollowKeys() {
    const auto& keys = KeyInputTransfer::GetInstance();
    const bool canWalk = !finger_ && !field_.IsInFishingMode && !WindowManager::IsActivedMenu() &&
                         !WindowManager::IsActiveWindow(WindowIndex::ExpandMap);
    const Vector2 stick{keys.GetAxis(FieldActionType::CharacterMoveRight, FieldActionType::CharacterMoveLeft),
                        keys.GetAxis(FieldActionType::CharacterMoveForword, FieldActionType::CharacterMoveBack)};
    if (canWalk && stick != Vector2()) {
        isKeyboardMove_ = true;
        direction_ = stick / stick.Length();
        power_ = 1;
    } else if (std::exchange(isKeyboardMove_, false) && !finger_) {
        ResetDraggedMoveInfo(true);
    }
}

void SelfMovement::ResetDraggedMoveInfo(bool isStop) {
    if (isStop && IsDirectMove())
        StopDirectMove();
    const bool wasHeld = finger_.has_value();
    finger_.reset();
    direction_ = {};
    forwardBefore_ = {};
    power_ = 0;
    isReverse_ = false;
    if (wasHeld)
        OnDirectMove.Raise(true, {}, {}, 0);
}

// A last step, to the ground just ahead.
void SelfMovement::StopDirectMove() {
    if (!field_.Self || !field_.Self->IsEnable || UISnsPhotoModeWindow::IsPhotoMode())
        return;
    const auto& object = field_.Self->GetObject();
    const Vector3 head = object.Position() + Vector3(0, field_.Self->Height, 0);
    InputMove({head, Places::Direction(head, object.Position() + object.Forward())}, 0, false);
}

// Forward is away from the camera. When the character passes below it, the stick still leads where it has led.
void SelfMovement::DirectInputMove(Vector2 stick, float power) {
    const auto camera = CameraUtil::FindMainCameraObject();
    if (!camera || !field_.Self || !field_.Self->IsEnable)
        return;
    if (const auto view = UISnsPhotoModeWindow::ObjSnsCamera())
        return PhotoMove(*view, camera->Forward().Flat(), stick, power);
    const Vector3 here = field_.Self->GetObject().Position();
    const Vector3 forward = Places::Direction(camera->Position().Flat(), here.Flat());
    if (forwardBefore_ != Vector3() && Dot(forwardBefore_, forward) < 0)
        isReverse_ = !isReverse_;
    else if (stick.y > 0)
        isReverse_ = false;
    if (isReverse_)
        stick.y = std::abs(stick.y);
    forwardBefore_ = forward;
    const float angle = 90 - std::atan2(stick.y, stick.x) * Maths::kRadiansToDegrees;
    auto& way = AutoMoveModel::Get();
    if (way.IsAutoMoving()) {
        SelfMoveStop(false);
        FieldNotices::ShowMenuNotice("DIC_MENU_NOTIFICATION_AUTOMOVE_ABORT");
    }
    EndRest();
    way.DropReserved();
    const Vector3 target = here + Quaternion::Euler(0, angle, 0) * forward * field_.ManagerInfo.DirectMoveRange;
    SendObjectMoveRequest(*field_.Self, {target}, power);
}

// The view goes over open ground, near the player; else it steps back a little.
void SelfMovement::PhotoMove(SceneObject& view, Vector3 forward, Vector2 stick, float power) {
    const auto& tuning = field_.ManagerInfo;
    const float angle = 90 - std::atan2(stick.y, stick.x) * Maths::kRadiansToDegrees;
    const Vector3 move = Quaternion::Euler(0, angle, 0) * forward * power * tuning.PhotoModeMoveSpeed;
    const Vector3 here = view.Position(), above = here + move + Vector3(0, tuning.PhotoModeMoveHeight, 0);
    const auto ground = Physics::SphereCast({above, Vector3(0, -1, 0)}, tuning.PhotoModeMoveCollision,
                                            Physics::kEndless, LayerUtility::MapCollisionForPhoto);
    if (ground) {
        constexpr float kStep = 0.1f;
        const Vector3 from{here.x, ground->point.y + kStep, here.z}, to = ground->point + Vector3(0, kStep, 0);
        const bool isOpen = !Physics::SphereCast({from, Places::Direction(from, to)}, tuning.PhotoModeMoveCollision,
                                                 Distance(from, to), LayerUtility::MapCollisionForPhoto);
        const float away = (field_.Self->GetObject().Position() - ground->point).SquaredLength();
        if (isOpen && away <= tuning.PhotoModeMoveLength)
            return view.SetPosition(ground->point);
    }
    view.SetPosition(here - move * tuning.PhotoModeMoveBack);
}

// ---- Moves

float SelfMovement::Multiplier(const FieldObjectData& object) const {
    using Boost = Network::mission_protocol::enum_boost_effect_type;
    constexpr int kFastMove = 207;  // of what leaders do for their team
    float multiplier = 1;
    if (object.IsSelf())
        for (const auto& boost : field_.SelfPlayer->SelfBoosts)
            for (const std::uint32_t type :
                 {Boost::move_up, Boost::quorve_buff_move_up, Boost::move_up_add, Boost::fortune_telling_move_up,
                  Boost::temporary_buff_move_up, Boost::default_subscription_buff_move_up,
                  Boost::subscription_1_buff_move_up})
                if (boost.type == type)
                    multiplier += static_cast<float>(boost.value);
    if (const auto skill = FieldSelf::ActiveLeaderSkill();
        skill && static_cast<int>(skill->effectType) == kFastMove && FieldSelf::CanUseLeaderSkill())
        multiplier += static_cast<float>(skill->effectValue) / 100;
    return std::clamp(multiplier, 1.0f, std::max(GameSettingsHelper::FieldPlayerMaxSpeed(), 1.0f)) *
           (object.IsSelf() ? field_.ManagerInfo.DebugFieldSpeedScale : 1);
}

void SelfMovement::SendObjectMoveRequest(FieldObjectData& object, const std::vector<Vector3>& targets, float speed) {
    const float perSecond = object.ActualMoveSpeed() * speed;
    if (!object.IsSendMoveEnable() || !object.RemoteCtrl || targets.empty() || !(perSecond > 0))
        return;
    Vector3 from = object.GetObject().Position();
    RemoteObjectController::Path path{NetworkManager::c3sVector(from)};
    float length = 0;
    for (const Vector3 target : targets) {
        if (!Places::IsNumber(target))
            return;
        length += Distance(from, target);
        from = target;
        path.push_back(NetworkManager::c3sVector(target));
    }
    GameTime arrival = object.NowTime();
    arrival.AddSeconds(length / perSecond / Multiplier(object));
    object.RemoteCtrl->OnRecvMoveNotify(arrival.ConvertToServerTime(), {}, path, true,
                                        !GameMainObject::IsOfflineMode());
}

void SelfMovement::SendObjectMoveStopRequest(FieldObjectData& object, Vector3 target, float afterRot) {
    const auto point = NetworkManager::c3sVectorDirection(target, static_cast<int>(Places::WithinTurn(afterRot)));
    if (object.RemoteCtrl)
        object.RemoteCtrl->OnRecvMoveCancelNotify(point);
    if (object.IsSendMoveEnable())
        NetworkManager::SenderCL([&](auto& sender) { sender.C2A_request_move_stop(object.ObjectID, point); });
}

void SelfMovement::ClSelfMoveStop(bool clearSwipeInfo) {
    if (!field_.Self)
        return;
    if (field_.Self->RemoteCtrl)
        field_.Self->RemoteCtrl->ResetMoveAndRotate();
    if (clearSwipeInfo)
        ResetDraggedMoveInfo(true);
}
void SelfMovement::SelfMoveStop(bool clearSwipeInfo) {
    const auto self = field_.Self;
    if (!self || !self->StateCtrl)
        return;
    // In the middle of a step back from somebody he still turns to him.
    const auto after = self->RemoteCtrl ? self->RemoteCtrl->AngleAfterMovement() : std::nullopt;
    SelfMoveStop(self->GetObject().Position(), after.value_or(self->StateCtrl->GetObjectAngle()), clearSwipeInfo);
}
void SelfMovement::SelfMoveStop(Vector3 target, float afterRot, bool clearSwipeInfo) {
    ClSelfMoveStop(clearSwipeInfo);
    AutoMoveModel::Get().Clear(true);
    AutoMoveModel::Get().SetAutoQuestId(std::nullopt);
    if (field_.Self)
        SendObjectMoveStopRequest(*field_.Self, target, afterRot);
}

// ---- The mark where it goes

void SelfMovement::ShowMoveTargetMarkerEffect(FieldObjectData& object, Vector3 target) {
    DeleteMoveTargetMarkerEffect();
    marker_.Play({.id = EffectID::FieldMoveTargetMarker, .loop = true, .position = target});
    if (object.RemoteCtrl)
        arrival_.Add(object.RemoteCtrl->onMoveArrived, this, &SelfMovement::DeleteMoveTargetMarkerEffect);
}
void SelfMovement::DeleteMoveTargetMarkerEffect() {
    arrival_.End();
    marker_.End();
}

}  // namespace Norwend::Zoz
