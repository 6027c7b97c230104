/*
 * Builds a small world with a map, a camera and a row of characters, and puts them into states at
 * a click. OnWake makes the managers, the world and the camera; OnFirstFrame then adds the
 * characters to people_. Most buttons go through All, which applies one action to those still
 * there and writes what happens into the label. OnFrame moves the runners, updates the field and
 * the Norwends, and places the camera, unless the field is shown, where the camera control does
 * it. Drags and scrolls change only the angles and the distance that OnFrame reads.
 */
#include "WorldGallery.h"

#include "GalleryFighters.h"
#include "GalleryWorld.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/party/BattleManager.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "characters/parts/CharacterFaceController.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/LayerUtility.h"
#include "core/constants/CharacterMaterialColorID.h"
#include "core/constants/EffectID.h"
#include "core/input/InputControl.h"
#include "core/input/ScreenInputController.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/FieldCameraControl.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Physics.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "engine/TextFormat.h"
#include "masterdata/Rows.h"
#include "masterdata/SkillData.h"
#include "protocol/battle_barrier_notify_struct.h"
#include "protocol/battle_skillaction_struct.h"
#include "world/effects/BulletManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"
#include "world/effects/WarpEffectController.h"
#include "world/states/BarrierController.h"
#include "world/states/ConditionController.h"
#include "world/states/ObjectStateBase.h"

using namespace Norwend::ObjectState;
using namespace Norwend::Zoz;

COMPONENT(WorldGallery);

// ---- Who is there

void WorldGallery::OnWake() {
    GalleryWorld::Require(*GetObject().GetParent());
    // OnFrame calls the BulletManager instance unchecked, so the managers have to be set before
    // the first frame.
    BattleManager::SetInstance(Shared<BattleManager>::Make());
    BulletManager::SetInstance(Shared<BulletManager>::Make());
    world_ = GetScene().Root().AddChild("World");
    world_->AddChild("Effects").Add<EffectRootController>();
    auto& sun = world_->AddChild("Sun");
    sun.SetLocalAngles({48, 150, 0});
    sun.Add<Light>().range = 0;
    eye_ = Build<CameraRootComponent>(*world_, "CameraRoot").NormalCameraRoot.Get();
    eye_->AttachCameraControl({});
    // The camera's own control rests, as OnFrame sets its position until OnClickField hands it
    // over.
    eye_->Stop = true;
    map_.Load(*world_, 1);
    map_.SetHour(11);
    field_.Load(kField);
    norwends_.Load(*world_, kNorwends);
}

void WorldGallery::OnFirstFrame() {
    // Runs as a routine, so the field may still be filling while the rest is made.
    Start(field_.Populate());
    norwends_.MakeFighter(kNorwends);
    if (auto* norwend = norwends_.MakeOfParty(kNorwends + Vector3(6, 0, 3)))
        people_.emplace_back(*norwend);
    float x = -3;
    const auto add = [&](const GalleryFighters::Look& look, std::uint32_t player) {
        // One above the index the character is about to get. If none could be made, the id isn't
        // used up and the next one takes it.
        const auto id = static_cast<std::uint32_t>(people_.size()) + 1;
        if (auto* one = GalleryFighters::Make(*world_, look, id, {x, 0, -2}, player))
            people_.emplace_back(*one);
    };
    for (const std::uint64_t code : {60000000203, 60000000303, 60000000403}) {
        // Stepped before the call, since add reads x by reference: the heroes stand at -1.6, -0.2
        // and 1.2, the monsters at 3 and 4.8.
        x += 1.4f;
        add(GalleryFighters::HeroOf(code), 1);
    }
    for (const std::uint32_t code : {1001, 1002}) {
        x += 1.8f;
        add(GalleryFighters::MonsterOf(code), 0);
    }
}

// ---- What they do

void WorldGallery::Tell(const std::string& text) const {
    // The label may be missing; then the text is dropped.
    if (state)
        state->text = text;
}

// Skips those whose object is gone but leaves their places in people_, so the indexes stay as they
// were. The text is written even if nobody is left.
void WorldGallery::All(const char* name, const std::function<void(BattleObjectData&)>& what) {
    for (const auto& one : people_)
        if (one)
            what(*one);
    Tell(name);
}

static void Request(BattleObjectData& one, OBJECT_STATE state, const ObjectStateExtend& extend = {}) {
    one.StateCtrl->ForceChangeState(state, extend);
}

void WorldGallery::OnClickStand() {
    All("They stand", [](auto& one) { Request(one, OBJECT_STATE::IDLE); });
}
void WorldGallery::OnClickRun() {
    // The state alone doesn't move them: OnFrame turns and shifts whoever is in MOVE_REMOTE.
    All("They run in a circle", [](auto& one) { Request(one, OBJECT_STATE::MOVE_REMOTE); });
}
void WorldGallery::OnClickTurn() {
    All("They turn", [](auto& one) {
        // The goal is counted from where each one faces now, so three finished turns make a full
        // circle. It is set before the state that turns towards it.
        one.StateCtrl->SetFreeRotateAngle(one.StateCtrl->GetObjectAngle() + 120);
        Request(one, OBJECT_STATE::ROTATION_REMOTE);
    });
}
// Codes must not be empty, and each must be in the SkillTable with at least one skill action, as
// nothing is checked here. The ObjectID spreads the codes: with three of them, 2 takes the third
// and 3 the first.
void WorldGallery::UseSkills(const char* name, const std::vector<std::uint64_t>& codes) {
    All(name, [&](auto& one) {
        const auto skill = Tables().SkillTable.Find(codes[one.ObjectID % codes.size()]);
        // Ids are one above the index, so with six people id 2, at index 1, aims at index 2, and
        // id 6 wraps round to index 0.
        const Ref<BattleObjectData> target = people_[one.ObjectID % people_.size()];  // the next one
        one.StateCtrl->ForceChangeStateAndUpdate(OBJECT_STATE::SP_ATK_REMOTE, SkillExtend{skill, target, {}});
        // Goes to whatever state is active, so the skill's state has to be entered first.
        one.StateCtrl->ActiveState()->OnSkillActionUpdate(
            {.skillcode = skill->code, .skillactioncode = skill->skillActions[0].skillActionCode}, target);
    });
}
void WorldGallery::OnClickGreet() {
    All("They rejoice", [](auto& one) { Request(one, OBJECT_STATE::VICTORY); });
}
void WorldGallery::OnClickFlinch() {
    All("They are hit", [](auto& one) {
        Request(one, OBJECT_STATE::DAMAGE);
        one.ColorCtrl->Add(Norwend::CharacterMaterialColorID::Damage);
    });
}
void WorldGallery::OnClickPush() {
    All("They are pushed two metres", [](auto& one) {
        // Minus forward is backwards, so each is pushed away from where he faces.
        Request(one, OBJECT_STATE::KNOCKBACK, KnockbackExtend{one.GetObject().Forward() * -2, 1.2f});
    });
}
void WorldGallery::OnClickThrow() {
    All("They are thrown three metres", [](auto& one) {
        Request(one, OBJECT_STATE::BLOWOFF, BlowOffExtend{one.GetObject().Forward() * -3, 0.9f, 0.9f, 2.5f});
    });
}
void WorldGallery::OnClickStun() {
    All("They are stunned", [](auto& one) {
        // The actions are set before FAINT is requested, so that they are there when the state
        // begins.
        one.ConditionCtrl->hasAction = true;
        one.ConditionCtrl->startActionID = ACTION_ID::B_STUNNED_ST;
        one.ConditionCtrl->loopActionID = ACTION_ID::B_STUNNED_LP;
        one.ConditionCtrl->endActionID = ACTION_ID::B_STUNNED_ED;
        Request(one, OBJECT_STATE::FAINT);
    });
}
void WorldGallery::OnClickStop() {
    All("Time stands still for them", [](auto& one) {
        // Takes back what OnClickStun may have set; the action ids stay but are switched off.
        one.ConditionCtrl->hasAction = false;
        Request(one, OBJECT_STATE::STOP);
    });
}
void WorldGallery::OnClickDie() {
    All("They die; monsters vanish", [](auto& one) { one.StateCtrl->RequestState(OBJECT_STATE::DEAD); });
}
void WorldGallery::OnClickRevive() {
    All("They get up again", [](auto& one) { one.StateCtrl->RequestState(OBJECT_STATE::RESURRECTION); });
}

// ---- How they are seen

void WorldGallery::OnClickSpeak() {
    // Flipped first, so that the text and the action both go by the new value.
    areSpeaking_ = !areSpeaking_;
    All(areSpeaking_ ? "They speak" : "They are silent", [this](auto& one) {
        if (one.FaceCtrl)
            one.FaceCtrl->SetTalkMouth(areSpeaking_);
    });
}
void WorldGallery::OnClickFreeze() {
    All("They are frozen", [](auto& one) { Request(one, OBJECT_STATE::FROZEN); });
}
void WorldGallery::OnClickStone() {
    All("They are turned to stone", [](auto& one) { Request(one, OBJECT_STATE::STONE); });
}
void WorldGallery::OnClickCrystal() {
    All("They are held in crystal", [](auto& one) { Request(one, OBJECT_STATE::CRYSTAL); });
}
void WorldGallery::OnClickInvincible() {
    All("Nothing can hurt them", [](auto& one) { Request(one, OBJECT_STATE::INVINCIBLE); });
}
void WorldGallery::OnClickBarrier() {
    haveBarrier_ = !haveBarrier_;
    All(haveBarrier_ ? "Each behind a barrier of his own" : "The barriers are gone", [this](auto& one) {
        // The remainder plus one gives 1, 2 or 3, so neighbours differ: id 2 gets 3, id 3 gets 1.
        if (one.BarrierCtrl)  // Norwends have none
            one.BarrierCtrl->OnRecvUpdateBarrier({one.ObjectID, {haveBarrier_, one.ObjectID % 3 + 1, 50, 50}});
    });
}
void WorldGallery::OnClickFade() {
    areFaded_ = !areFaded_;
    All(areFaded_ ? "They fade" : "They are seen again",
        [this](auto& one) { one.ColorCtrl->SetAlpha(areFaded_ ? 0.3f : 1, 4); });
}

// ---- Those of the field

void WorldGallery::OnClickField() {
    isInField_ = !isInField_;
    // Exactly one of the two moves the camera: its control in the field, OnFrame outside.
    eye_->Stop = !isInField_;
    eye_->SetTargetObject(field_.Player());
    if (auto* camera = eye_->GetCameraControl<FieldCameraControl>(); camera && isInField_)
        camera->InitializeCameraPositionToFace();  // the wagon stands behind him
    Tell(isInField_ ? "Tap the ground, and he walks there" : "");
}

// Open at first, then closed and open by turns.
void WorldGallery::OnClickGate() {
    Vector3 place = kField + Vector3(2, 0, -1);
    // Kept one above the ground at (-2, 22).
    place.y = GalleryMap::HeightAt(place.x, place.z) + 1;
    // Takes place by value, as it may run only when the effect has arrived, after OnClickGate has
    // returned. The frame holds the pose, turned by 20 degrees and three times as wide, and the
    // effect lies in it with a pose of its own that changes nothing.
    const auto put = [this, place](EffectController& effect) {
        auto& frame = world_->AddChild("GatePlace");
        frame.SetLocalPose({place, Quaternion::Euler(0, 20, 0), {3, 1, 1}});
        effect.GetObject().SetParent(frame);
        effect.GetObject().SetLocalPose({});
        effect.GetObject().Get<WarpEffectController>().IsReset = true;
    };
    // The first click only starts the effect; later ones switch it.
    if (!gate_)
        return gate_.Play({.id = Norwend::EffectID::WarpEffectID, .loop = true, .position = place}, {this, put});
    const auto* effect = gate_.Get();
    if (!effect)
        return;  // it is still on its way
    auto& gate = effect->GetObject().Get<WarpEffectController>();
    gate.IsPassable = !gate.IsPassable;
    // Set after IsPassable, as in put, to have the gate begin again with the new value.
    gate.IsReset = true;
}

void WorldGallery::OnClickNorwends() {
    // Leaves the field first, since OnFrame doesn't place the camera there. That empties the
    // label, so the text is written last.
    if (isInField_)
        OnClickField();
    isAtNorwends_ = !isAtNorwends_;
    // Overrides what scrolling had set.
    distance_ = isAtNorwends_ ? 16 : 9;
    Tell(isAtNorwends_ ? "The left one fights its like" : "");
}

void WorldGallery::Order(const char* does, void (GalleryNorwends::*what)()) {
    (norwends_.*what)();
    Tell(FormatText("The left one {0}", does));
}

void WorldGallery::OnTapped(SceneObject* ui, Vector2 position) {
    // A tap on a widget isn't meant for the ground behind it. A ray that meets no map leaves him
    // as he is.
    if (ui || !isInField_)
        return;
    const Ray ray = eye_->mainCamera->ScreenPointToRay(position);
    if (const auto ground = Physics::Raycast(ray, Physics::kEndless, LayerUtility::MapCollision))
        field_.WalkTo(ground->point);
}

// ---- Each frame

void WorldGallery::OnShown() {
    // Has to be there before input is followed below.
    GetScene().Root().Require<ScreenInputController>();
    const auto input = InputControl::GetInstance();
    Follow(input->ScreenDragged, &WorldGallery::OnDragged);
    Follow(input->ScreenScrolled, &WorldGallery::OnScrolled);
    Follow(input->ScreenTapped, &WorldGallery::OnTapped);
}

void WorldGallery::OnDragged(SceneObject*, SceneObject*, Vector2 delta) {
    yaw_ += delta.x * 0.25f;
    // Between 3 and 70 degrees, so that the camera stays above its target and never looks straight
    // down, where the yaw would lose its meaning.
    pitch_ = Maths::Clamp(pitch_ - delta.y * 0.15f, 3, 70);
}
void WorldGallery::OnScrolled(SceneObject*, float delta) {
    // A share of the present distance, so steps are finer close up: one notch takes 9 to 8.1.
    distance_ = Maths::Clamp(distance_ * (1 - delta * 0.1f), 2.5f, 40);
}

void WorldGallery::OnFrame() {
    BulletManager::GetInstance()->OnUpdate();
    constexpr float kTurn = 100;  // degrees a second
    for (const auto& one : people_) {
        if (!one || one->StateCtrl->GetActiveState() != OBJECT_STATE::MOVE_REMOTE)
            continue;
        // Turned first, so that Forward below is already the new way. At 100 degrees a second a
        // round takes 3.6 seconds, and a speed of 3.5 gives a circle of about 2 in radius.
        one->StateCtrl->DirectRotate(one->StateCtrl->GetObjectAngle() + kTurn * Time::Delta());
        const float way = one->ActualMoveSpeed() * Time::Delta();
        Vector3 place = one->GetObject().Position() + one->GetObject().Forward() * way;
        // Follows the ground, as the step itself is level.
        place.y = GalleryMap::HeightAt(place.x, place.z);
        one->GetObject().SetPosition(place);
    }
    // Written anew in each frame while it holds, so other texts don't last in the field after a
    // stroll.
    if (isInField_ && field_.StrollSeconds() > 0)
        Tell(FormatText("They have arrived after {0:0.00} seconds", field_.StrollSeconds()));
    norwends_.OnFrame();
    field_.OnFrame();
    if (isInField_)
        return;
    const auto fighter = norwends_.Fighter();
    // Without a fighter the view falls back to the row of people.
    const Vector3 target = isAtNorwends_ && fighter ? fighter->GetObject().Position() + Vector3(0, 1, 0)
                                                    : Vector3(0.8f, GalleryMap::HeightAt(0.8f, -2) + 0.9f, -2);
    auto& eye = eye_->GetObject();
    // Steps back from the target along the turned axis. At the start yaw_ + 180 is a full turn, so
    // pitch 12 and distance 9 put the eye about 1.9 above and 8.8 away along negative z. LookAt
    // needs this position and so comes after.
    eye.SetPosition(target + Quaternion::Euler(pitch_, yaw_ + 180, 0) * Vector3{0, 0, -distance_});
    eye.LookAt(target);
}
