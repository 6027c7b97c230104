/*
 * Shared steps for bringing characters into the world: hanging a model on its object, giving it a
 * collider, and adding an inhabitant's effect, colour and sound. They read sizes, scale and
 * controllers from NorwendObjectData and leave their results there, so the data must be
 * initialized first. BindModel makes a new model the current one, while OnModelSwitch only passes
 * on that another has taken its place. Both kinds of collider start in MakeCollider and differ in
 * height, centre and step.
 */
#include "CharacterBase.h"

#include <algorithm>

#include "characters/actions/ActionController.h"
#include "characters/actions/MotionController.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "characters/parts/MobPartObjectController.h"
#include "engine/CharacterController.h"
#include "masterdata/FieldNpcEffectData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/lookups/Maps.h"
#include "sound/SoundManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/NorwendObjectData.h"

namespace Norwend::Zoz {

WornModels CharacterBase::WornOf(const PlayerModelData& look) {
    return {look.personCode, look.GetBody(), look.weaponRight, look.weaponLeft};
}
WornModels CharacterBase::WornOf(const BuildModelData& look) {
    return {look.personCode, look.body.code, look.weaponRight, look.weaponLeft};
}

// ---- Models

void CharacterBase::ZodoCharacter(SceneObject& model, SceneObject& parent) {
    model.SetParent(parent);
    // Set after the parent, as the pose is relative to it.
    model.SetLocalPose({});
}

void CharacterBase::BindModel(NorwendObjectData& data, SceneObject& model, const MotionLoader& loader,
                              const WornModels& worn, bool waitLoad) {
    model.Require<Animation>().cullingType = Animation::Culling::BasedOnRenderers;
    auto& motion = model.Require<MotionController>();
    motion.motionLoader = loader;
    // A battle Norwend's model is the object itself and must not become its own parent.
    if (&model != &data.GetObject())
        ZodoCharacter(model, data.GetObject());
    // Scales the object, not the model, so whatever hangs below it grows too. A scale of 0 or less
    // leaves the object as it is.
    if (data.ModelScale > 0)
        data.GetObject().SetLocalScale(Vector3::One() * data.ModelScale);
    model.SetActive(true);
    // The new controller is set and attached before motions are loaded and listeners told, so that
    // they don't work with the former model's.
    data.MotionCtrl = motion;
    if (data.ActionCtrl)
        data.ActionCtrl->AttachAnimationController(motion);
    data.LoadAllMotion();
    data.OnResetModel(motion);
    if (data.EquipmentEffectCtrl)
        data.EquipmentEffectCtrl->OnResetModel(data, motion, worn, waitLoad);
}

void CharacterBase::OnModelSwitch(NorwendObjectData& data, MotionController& motionCtrl, const WornModels& worn) {
    data.OnModelSwitch(motionCtrl);
    if (data.EquipmentEffectCtrl)
        data.EquipmentEffectCtrl->OnModelSwitch(data, motionCtrl, worn);
}

// ---- Colliders

static constexpr float kLeastSkin = 0.08f, kSteepest = 90;

// A part of a monster has its own, which moves with the part.
static CharacterController& MakeCollider(NorwendObjectData& data, float addRadius, float skinWidth) {
    SceneObject* host = &data.GetObject();
    if (data.MobPartObjectCtrl && !data.MobPartObjectCtrl->IsWeaponType()) {
        host = &data.GetObject().AddChild("HitCollider");
        // The child takes the object's layer, so that queries by layer meet it like the object
        // itself.
        host->layer = data.GetObject().layer;
    }
    auto& collider = host->Add<CharacterController>();
    // A body with no radius, or with its collider turned off, still gets a controller, but one of
    // radius 0, so CharacterCtrl is set in this case too.
    const bool isBodiless = data.BodyRadius == 0 || data.IsColliderOff;
    collider.radius = isBodiless ? 0 : data.ColliderRadius() + addRadius;
    // A skin of 0.05 in the settings is raised to 0.08; one of 0.1 stays.
    if (!isBodiless)
        collider.skinWidth = std::max(skinWidth, kLeastSkin);
    data.CharacterCtrl = collider;
    return collider;
}

void CharacterBase::AddHitFieldCollider(NorwendObjectData& data, bool usePersonTableOffset) {
    using Settings = GameSettingsHelper;
    auto& collider =
        MakeCollider(data, Settings::FieldCharaColliderAddRadius(), Settings::FieldCharacterColliderSkinWidth());
    // A capsule can't be lower than its two round ends: a radius of 0.5 and a ColliderHeight of
    // 0.8 give 1.
    const float height = std::max(2 * collider.radius, data.ColliderHeight);
    collider.height = height;
    // With no offset, a height of 1.8 and a skin of 0.08, the centre lies at 0.9 + 0.1 - 0.08 =
    // 0.92.
    const Vector3 offset = usePersonTableOffset ? data.ColliderPositionOffset : Vector3();
    // Bodies stand on the ground itself, not on the skin between them, and so do the feet.
    collider.center = offset + Vector3(0, height / 2 + 0.1f - collider.skinWidth, 0);
    collider.slopeLimit = std::min(Settings::FieldCharacterColliderSlopeLimit(), kSteepest);
    // Keeps a step within the body's own height. At height 1 and a setting of 2, a scale of 0.5
    // allows 0.45, while a scale of 2 would allow 1.8 and is cut to 1.
    collider.stepOffset =
        std::min({Settings::FieldCharacterColliderStepOffset(), height * data.ModelScale * 0.9f, height});
}

void CharacterBase::AddHitBattleCollider(NorwendObjectData& data) {
    using Settings = GameSettingsHelper;
    // No collider is made here at all, so CharacterCtrl may be null and has to be checked, as
    // BattleTransmissionObjectController does.
    if (data.BaseBodyRadius <= 0)
        return;
    auto& collider =
        MakeCollider(data, Settings::BattleCharaColliderAddRadius(), Settings::BattleCharacterColliderSkinWidth());
    const float height = std::max(2 * collider.radius, data.ColliderHeight);
    // Centred on the offset without being lifted, it reaches as far down as up: a height of 1.8
    // with no offset spans -1.8 to 1.8. The step below still goes by the single height, at scale 1
    // at most 1.62.
    collider.height = 2 * height;
    collider.center = data.ColliderPositionOffset;
    collider.slopeLimit = std::min(Settings::BattleCharacterColliderSlopeLimit(), kSteepest);
    collider.stepOffset = std::min(Settings::BattleCharacterColliderStepOffset(), height * data.ModelScale * 0.9f);
}

// ---- What adorns an inhabitant

void CharacterBase::SetUpFieldNpcEffect(NorwendObjectData& target, std::uint32_t fieldNpcEffectCode,
                                        const Callback<EffectController&>& onCreate) {
    const auto row = FieldNpcEffectTableHelper::GetFieldNpcEffectData(fieldNpcEffectCode);
    if (!row)
        return;
    // Holds a copy of onCreate in case the effect comes after this method has returned; if none
    // comes, onCreate isn't called.
    const auto tell = [onCreate](Ref<EffectController> effect) {
        if (effect)
            onCreate(*effect);
    };
    if (target.EffectRoot)
        target.EffectRoot->CreateTransformEffectToController({.id = row->effectId,
                                                              .loop = true,
                                                              .targetObjectData = target,
                                                              .target = target.GetObject(),
                                                              .targetHeight = 1,
                                                              .fxScale = row->scale,
                                                              .positionOffSet = {row->diffX, row->diffY, row->diffZ}},
                                                             {&target, tell});
    // Doesn't depend on the effect: without an EffectRoot the colour is still added. An id of 0
    // means no colour.
    if (row->characterMaterialColorId && target.ColorCtrl)
        target.ColorCtrl->Add(row->characterMaterialColorId);
}
void CharacterBase::LoopFieldNpcSound(NorwendObjectData& target, std::uint32_t fieldNpcEffectCode) {
    // Looks the row up by itself, so it needs no earlier SetUpFieldNpcEffect. An unknown code or a
    // seId of 0 stays silent.
    const auto row = FieldNpcEffectTableHelper::GetFieldNpcEffectData(fieldNpcEffectCode);
    if (row && row->seId)
        SoundManager::LoopSE(row->seId, target.GetObject(), 1, 1, true, SoundManager::SoundKind::None);
}

}  // namespace Norwend::Zoz
