/*
 * Finds the feet of a model by the names of its bones and decides, frame by frame, when a foot is
 * heard or raises dust. OnFrame first lets the ground info follow, because the sounds, the effect
 * and their place are read from it. A living character with a gait then goes through the two
 * Norwend methods; otherwise the person's kind of foot chooses between steps told by the height of
 * a bone and steps counted in frames of motion. FootControl carries the state from frame to frame,
 * and OnResetModel has to run again when the model changes, since it collects the feet anew.
 */
#include "CharacterFootController.h"

#include <algorithm>
#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "masterdata/KVBMapGroundAttributeData.h"
#include "masterdata/MapGroundAttributeInfo.h"
#include "masterdata/PersonTableData.h"
#include "sound/SoundManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/NorwendObjectData.h"
#include "world/objects/Places.h"

COMPONENT(CharacterFootController);

using Kind = NorwendData::PersonTableData::FootSeTypes;

static constexpr float footDistance = 0.04f, norwendFootDistance = 0.19f;  // nearer than that is on the ground
static constexpr float kEffectWaitTime = 0.3f, physicalSeWaitTime = 0.15f;

// ---- Which feet there are

void CharacterFootController::OnResetModel() {
    // While the object is hidden the list stays empty; OnShown comes back here, so a model that
    // was reset meanwhile gets its feet then.
    feet_.clear();
    objectData_ = GetObject().Find<NorwendObjectData>();
    if (IsShown() && objectData_)
        RegisterSockets(GetObject());
}

void CharacterFootController::RegisterSockets(SceneObject& object) {
    static const std::vector<std::string> kFeet{"LeftToeBase", "RightToeBase"},
        kNorwendFeet{"L_F_Foot", "L_B_Foot", "R_F_Foot", "R_B_Foot"};
    // The gait decides which names count, which is why SetupInNorwendBattle sets it before it
    // calls OnResetModel.
    const auto& names = gait_ ? kNorwendFeet : kFeet;
    if (Contains(names, object.name)) {
        // Held by pointer so that its address stays the same when the list grows; CreateEffect
        // passes that address on.
        auto& foot = *feet_.emplace_back(std::make_unique<FootControl>());
        foot.legTransform = object;
        // The place of the object, not of the bone, because UpdateFootPositionSE compares it with
        // the object's place. A character that stands still thus doesn't seem to move in its first
        // frame.
        foot.prevPos = GetObject().Position();
    }
    // An inactive child is skipped with all that is below it, and is looked at again only with the
    // next OnResetModel.
    for (auto* child : object.Children())
        if (child->IsActive())
            RegisterSockets(*child);
}

HitGroundInfo& CharacterFootController::GroundOf(FootControl& foot) {
    return UseRootGroundInfo ? objectData_->GroundInfo : foot.groundInfo;
}

// ---- Each frame

void CharacterFootController::OnFrame() {
    if (!objectData_ || !objectData_->IsEnable)
        return;
    const auto person = objectData_->PersonData();
    // Without a person the kind is Mute.
    const Kind kind = person ? person->FootSeType() : Kind::Mute;
    for (const auto& foot : feet_) {
        const bool isApart = !UseRootGroundInfo && foot->legTransform;
        GroundOf(*foot).Follow((isApart ? *foot->legTransform : GetObject()).Position(), objectData_->Height);
        const Gait gait = gait_();
        // A Gait is dead by default, so one that nobody filled in leads to the branches by kind,
        // as does a character that died.
        if (!gait.isDead) {
            UpdateNorwendFootPositionSE(*foot, gait);
            UpdateNorwendFootPhysicalSE(*foot, gait);
        } else if (kind == Kind::Normal) {
            UpdateFootPhysicalSE(*foot);
        } else if (kind > Kind::Normal && kind <= Kind::SandSlideFootSteps) {
            // This relies on the order of the enum: a new kind counted by frames has to stand
            // between Normal and SandSlideFootSteps.
            UpdateFootPositionSE(*foot);
        }
    }
}

// True when it has just come down, after it was lifted.
bool CharacterFootController::HasLanded(FootControl& foot, bool isGrounded) {
    // The waiting times run down only here, so this has to be called in frames without a landing,
    // too.
    foot.effectWaitTime -= Time::Delta();
    foot.seWaitTime -= Time::Delta();
    return std::exchange(foot.isGrounded, isGrounded) != isGrounded && isGrounded;
}

void CharacterFootController::UpdateFootPhysicalSE(FootControl& foot) {
    constexpr float kFalling = 0.1f;
    if (!foot.legTransform)
        return;
    const float height = foot.legTransform->Position().y - GetObject().Position().y;
    // Kept from one landing to the next. A foot that rose to 0.12 and is now at 0.03 has landed
    // and is heard; one that begins at 0.01 also counts as landed, but its peak isn't above 0.04,
    // so it stays silent.
    foot.maxGroundDistance = std::max(foot.maxGroundDistance, height);
    if (!HasLanded(foot, height < footDistance && objectData_->FallVelocity < kFalling))
        return;
    if (std::exchange(foot.maxGroundDistance, 0.0f) <= footDistance)
        return;
    // Dust and sound wait separately: a second landing 0.2 seconds after the first is heard, but
    // raises no dust.
    if (foot.effectWaitTime < 0) {
        CreateEffect(foot);
        foot.effectWaitTime = kEffectWaitTime;
    }
    if (foot.seWaitTime < 0) {
        PlaySE(foot, FootSteps(foot));
        foot.seWaitTime = physicalSeWaitTime;
    }
}

bool CharacterFootController::CountStep(FootControl& foot) const {
    const auto& person = OrEmpty(objectData_->PersonData());
    const std::uint32_t interval = foot.isFirstInterval ? person.footSeIntervalFirst : person.footSeInterval;
    // Set before the interval is looked at, so that the stop is noticed even when no step was due.
    foot.isWalking = true;
    // With a first interval of 5 and a further one of 12, steps come in the moving frames 5, 17
    // and 29. An interval of 0 gives none.
    if (interval == 0 || ++foot.intervalCount < interval)
        return false;
    foot.intervalCount = 0;
    foot.isFirstInterval = false;
    return true;
}

// Paws, wheels and wings are heard by the frames in which they move.
void CharacterFootController::UpdateFootPositionSE(FootControl& foot) {
    const Vector3 place = GetObject().Position();
    if (std::exchange(foot.prevPos, place) != place) {
        if (CountStep(foot))
            PlaySE(foot, FootSteps(foot));
    } else if (std::exchange(foot.isWalking, false)) {
        // Coming to a halt gives one last step, whatever the count, and the next walk begins with
        // the first interval again.
        PlaySE(foot, FootSteps(foot));
        foot.intervalCount = 0;
        foot.isFirstInterval = true;
    }
}

// ---- Norwend

void CharacterFootController::UpdateNorwendFootPositionSE(FootControl& foot, const Gait& gait) {
    static const Sounds orther_norwend_foot_se_id{280110, 280120, 280130};
    if (gait.isMoving) {
        if (!CountStep(foot))
            return;
        // One's own steps depend on the ground; without a row for it the list is empty and PlaySE
        // does nothing. The others take the fixed sounds on any ground.
        const auto ground = isSelfNorwend_ ? GroundOf(foot).kvbGroundAttributeTableInfo() : nullptr;
        PlaySE(foot, isSelfNorwend_ ? Sounds(OrEmpty(ground).footSteps.begin(), OrEmpty(ground).footSteps.end())
                                    : orther_norwend_foot_se_id);
    } else if (std::exchange(foot.isWalking, false)) {
        if (!isSelfNorwend_)
            PlaySE(foot, orther_norwend_foot_se_id);
        foot.intervalCount = 0;
        foot.isFirstInterval = true;
    }
}

void CharacterFootController::UpdateNorwendFootPhysicalSE(FootControl& foot, const Gait& gait) {
    static const Sounds self_norwend_foot_se_id{130010, 130020, 130030};
    if (!isSelfNorwend_ || !foot.legTransform)
        return;
    const float height = foot.legTransform->Position().y - GetObject().Position().y;
    // The lowest height so far, at most 0, stands for the ground. If it is -0.05, the foot is down
    // below a height of 0.14 and lifted from there on.
    foot.lowestFootHeight = std::min(foot.lowestFootHeight, height);
    // Leaving the ground counts as lifting all feet, so they land together after a jump even if
    // the legs didn't move.
    if (!HasLanded(foot, height - foot.lowestFootHeight < norwendFootDistance && gait.isOnGround))
        return;
    if (foot.effectWaitTime < 0) {
        CreateEffect(foot);
        foot.effectWaitTime = kEffectWaitTime;
    }
    if (foot.seWaitTime < 0) {
        PlaySE(foot, self_norwend_foot_se_id);
        foot.seWaitTime = physicalSeWaitTime;
    }
}

// ---- What is heard and seen

CharacterFootController::Sounds CharacterFootController::FootSteps(FootControl& foot) {
    const auto ground = GroundOf(foot).groundAttributeTableInfo();
    const auto person = objectData_->PersonData();
    if (!ground || !person)
        return {};
    // Returns a reference on purpose: it is called twice below, and begin and end have to belong
    // to the same list, not to two copies.
    const auto stepsOf = [&]() -> const auto& {
        switch (person->FootSeType()) {
            case Kind::FourLeggedWalk:
                return ground->beastFootSteps;
            case Kind::WingFly:
                return ground->wingFootSteps;
            case Kind::MagicFly:
                return ground->magicFootSteps;
            case Kind::Wheel:
                return ground->wheelFootSteps;
            case Kind::NatureFly:
                return ground->natureFootSteps;
            case Kind::BoundFootSteps:
                return ground->boundFootSteps;
            case Kind::SandSlideFootSteps:
                return ground->sandSlideFootSteps;
            default:
                return ground->footSteps;
        }
    };
    return {stepsOf().begin(), stepsOf().end()};
}

void CharacterFootController::PlaySE(FootControl& foot, const Sounds& sounds) {
    // An empty list has no index to draw.
    if (sounds.empty())
        return;
    const std::uint32_t id = sounds[static_cast<std::size_t>(Random::Range(0, static_cast<int>(sounds.size())))];
    // An entry of 0 is a silent one that still takes part in the draw.
    if (id)
        Norwend::Zoz::SoundManager::OneShotSE(static_cast<int>(id), GroundOf(foot).point(), "foot");
}

void CharacterFootController::CreateEffect(FootControl& foot) {
    const auto ground = GroundOf(foot).groundAttributeTableInfo();
    if (!ground || !ground->groundEffect || !objectData_->EffectRoot)
        return;
    const Vector3 place = GroundOf(foot).point();
    // The scale is copied now, so the callback needs nothing of this controller when the effect
    // arrives. The foot goes along as the tracked owner of the callback.
    const auto size = [scale = objectData_->FxScale](Ref<EffectController> effect) {
        if (effect)
            effect->GetObject().SetLocalScale(Vector3::One() * scale);
    };
    objectData_->EffectRoot->CreateEffectToController({.id = static_cast<int>(ground->groundEffect), .position = place},
                                                      {&foot, size});
}
