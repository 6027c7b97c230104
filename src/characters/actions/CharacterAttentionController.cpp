/*
 * Chooses what a character looks at and hands that point to the HeadLook of its model. Objects and
 * positions wait in two lists; about once a second UpdateTarget scores them with PointsOf and
 * keeps the best, while OnFrame follows that target and eases the strength of the look. Nothing
 * moves until OnResetModel has found a head, and that call also has the list filled in the next
 * frame. The event variant scores by priority alone and has its own additions and removals judged
 * in the next frame.
 */
#include "CharacterAttentionController.h"

#include <cmath>

#include "characters/actions/HeadLook.h"
#include "characters/actions/MotionController.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "world/objects/NorwendObjectData.h"
#include "world/objects/Places.h"
#include "world/states/ObjectStateController.h"

COMPONENT(CharacterAttentionController);
COMPONENT(EventCharacterAttentionController);

using Norwend::ObjectState::OBJECT_STATE;

void CharacterAttentionController::OnWake() {
    objectData_ = GetObject().Find<NorwendObjectData>();
}

void CharacterAttentionController::AddObject(NorwendObjectData& objectData) {
    if (!objects_.Contains(objectData.ObjectID))
        objects_[objectData.ObjectID] = {objectData};
}
void CharacterAttentionController::RemoveObject(NorwendObjectData& objectData) {
    objects_.Erase(objectData.ObjectID);
}

void CharacterAttentionController::OnResetModel(Ref<MotionController> motionCtrl) {
    if (!motionCtrl)
        return;
    head_ = HeadLook::Of(motionCtrl->GetObject());
    if (!head_)
        return;
    head_->SetEnabled(true);
    head_->effect = effect_ = 0;
    // ListUpdate runs in the next frame, once for each reset of the model. Entries that are
    // already listed stay.
    isListOld_ = true;
}
void CharacterAttentionController::SetOverrideAnimation(bool overrideAnimation) {
    if (head_)
        head_->overrideAnimation = overrideAnimation;
}

// ---- A frame

void CharacterAttentionController::OnFrame() {
    constexpr float kUpdateTime = 1, kSameEffect = 0.01f;
    if (!head_)
        return;
    if (std::exchange(isListOld_, false))
        ListUpdate();
    timeLeft_ -= Time::Delta();
    if (timeLeft_ <= 0) {
        timeLeft_ = kUpdateTime;
        UpdateTarget();
    }
    // The place is read anew in each frame, so a moving object is followed between two choices.
    // When it is gone, the head keeps the last point and eases back from it.
    if (Exists(look_))
        head_->targetPosition = PlaceOf(look_);
    else
        effect_ = 0;  // it is gone
    // Covers a part of what is left in each frame: from 0 towards 0.8, a frame of 0.1 seconds adds
    // 0.3 * 0.8 = 0.24. The clamp keeps a long frame from overshooting, and the last 0.01 is taken
    // in one go so that the easing ends.
    const float left = effect_ - head_->effect;
    head_->effect = std::abs(left) > kSameEffect ? head_->effect + left * Maths::Clamp01(3 * Time::Delta()) : effect_;
}

void CharacterAttentionController::UpdateTarget() {
    float best = 0;
    look_ = {};
    const auto compare = [&](const Target& target) {
        const float points = PointsOf(target);
        // Only more points win, so the earlier target keeps a tie, objects come before positions,
        // and 0 points are never chosen.
        if (points <= best)
            return;
        best = points;
        look_ = target;
    };
    for (const auto& [id, target] : objects_)
        compare(target);
    for (const Target& target : positions_)
        compare(target);
    // The state of the character is read only here, so a change of it shows with the next choice,
    // up to a second later.
    effect_ = best > 0 ? EffectOfState() : 0;
}

float CharacterAttentionController::EffectOfState() const {
    if (!objectData_ || !objectData_->StateCtrl)
        return 1;
    switch (objectData_->StateCtrl->GetActiveState()) {
        case OBJECT_STATE::IDLE:
            return 0.8f;
        case OBJECT_STATE::MOVE_REMOTE:
        case OBJECT_STATE::REACTION:
            return 0.5f;
        case OBJECT_STATE::ROTATION_REMOTE:
            return 0.6f;
        default:
            return 0;
    }
}

// ---- What is worth a look

Vector3 CharacterAttentionController::PlaceOf(const Target& target) {
    constexpr float kEyes = 0.9f;  // of the height
    if (target.isPosition)
        return target.position;
    return target.object->CollisionRootTransform().Position() + Vector3(0, target.object->Height * kEyes, 0);
}

bool CharacterAttentionController::IsBehind(Vector3 place) const {
    return Dot(Places::Direction(place, GetObject().Position()), GetObject().Forward()) > 0;
}

float CharacterAttentionController::PointsOf(const Target& target) const {
    constexpr float kTooNear = 0.1f, kWorthIt = 100, kBehind = 0.1f;
    struct Range {
        float limit, near, far;
    };
    const NorwendObjectData* object = target.object.Get();
    // A manager may list the character itself, which must not look at itself.
    if (!target.isPosition && (!object || !object->IsEnable || objectData_ == object))
        return 0;
    const Range range = object ? Range{distanceLimit_, 300, 100} : Range{20, 500, 50};
    const Vector3 place = object ? object->CollisionRootTransform().Position() : target.position;
    const float distance = Distance(place, GetObject().Position());
    // The lower limit is for objects alone; a position counts even at distance 0.
    if (distance > range.limit || (object && distance < kTooNear))
        return 0;
    // Points fall evenly with the distance: an object at 5 of 10 gets 200, a position at 10 of 20
    // gets 275.
    float points = Maths::Lerp(range.near, range.far, distance / range.limit);
    if (IsBehind(place))
        points *= kBehind;
    if (object) {
        points *= object->IsEnemy() ? 2.0f : object->IsPlayer() ? 0.8f : 1.0f;
        switch (object->StateCtrl ? object->StateCtrl->GetActiveState() : OBJECT_STATE::NONE) {
            case OBJECT_STATE::MOVE_REMOTE:
                points *= moveRate_;
                break;
            case OBJECT_STATE::SP_ATK_REMOTE:
            case OBJECT_STATE::ADVENT:
                points *= 2;
                break;
            case OBJECT_STATE::REACTION:
                points *= 1.5f;
                break;
            case OBJECT_STATE::ROTATION_REMOTE:
                points *= 1.3f;
                break;
            default:
                break;
        }
    }
    // Weak targets are dropped altogether. With a limit of 10 and no other factors, a player at 9
    // has 120 * 0.8 = 96 and gets no look, while an enemy there has 240.
    return points < kWorthIt ? 0 : points;
}

// ---- In a scene

void EventCharacterAttentionController::AddEventObject(NorwendObjectData& objectData, std::uint32_t priority) {
    // An object that is listed already keeps its first priority; to change it, remove the object
    // first.
    if (objects_.Contains(objectData.ObjectID))
        return;
    objects_[objectData.ObjectID] = {objectData, {}, priority, false};
    ChooseAnew();
}
void EventCharacterAttentionController::RemoveEventObject(std::uint32_t objectId) {
    if (objects_.Erase(objectId))
        ChooseAnew();
}
void EventCharacterAttentionController::AddEventPosition(Vector3 position, std::uint32_t priority) {
    positions_.push_back({nullptr, position, priority, true});
    ChooseAnew();
}
void EventCharacterAttentionController::RemoveEventPosition(std::uint32_t priority) {
    // The priority is the only key of a position, so all positions that share it go together.
    std::erase_if(positions_, [priority](const Target& target) { return target.priority == priority; });
    ChooseAnew();
}
float EventCharacterAttentionController::PointsOf(const Target& target) const {
    // Priority 0 is never looked at, because UpdateTarget wants more than 0 points.
    return target.isPosition || target.object ? static_cast<float>(target.priority) : 0;
}
