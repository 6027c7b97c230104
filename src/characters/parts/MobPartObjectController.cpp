/*
 * Joins a monster's part to the model that its owner shows at the moment. Refrection does the work
 * and remembers the pair of models it has joined, so that it can be called in each frame and costs
 * little while they stay the same. The list allParts, filled on waking and thinned on removal,
 * lets the static methods find the parts of a body.
 */
#include "MobPartObjectController.h"

#include <algorithm>

#include "characters/looks/CharacterModelSwitchController.h"
#include "characters/looks/RangeSwitchModelControlBase.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "engine/CharacterController.h"
#include "engine/ComponentType.h"
#include "world/objects/NorwendObjectData.h"

COMPONENT(MobPartObjectController);

void MobPartObjectController::SetPart(NorwendObjectData& part, std::uint32_t partsIndex, std::uint32_t socketIndex) {
    part_ = part;
    partsIndex_ = partsIndex;
    // A socket of 0 stands for the part's own index: SetPart(part, 5, 0) uses socket 5.
    socketIndex_ = socketIndex ? socketIndex : partsIndex;
}
void MobPartObjectController::SetParent(NorwendObjectData& owner) {
    owner_ = owner;
    Refrection();
}

static std::vector<MobPartObjectController*> allParts;

void MobPartObjectController::OnWake() {
    allParts.push_back(this);
}
void MobPartObjectController::OnRemoved() {
    std::erase(allParts, this);
}
void MobPartObjectController::OnCreateRangeSwitchMobModel(const NorwendObjectData& bodyOrPart) {
    // Goes over a copy, so that the loop stays valid if a refresh adds or removes a part.
    for (auto* part : std::vector(allParts))
        if (part->owner_ == &bodyOrPart || part->part_ == &bodyOrPart)
            part->Refrection();
}
bool MobPartObjectController::HasParts(const NorwendObjectData& body) {
    return std::ranges::any_of(allParts, [&](const auto* part) { return part->owner_ == &body; });
}

// Of the model that an object shows; null while it shows none.
static SceneObject* GetModelRootObject(const NorwendObjectData& data) {
    // The range switch goes first where there is one; otherwise the model switch decides, and
    // without either the object is its own model.
    if (const auto& range = data.RangeSwithModelCtrl)
        return range->IsActiveEmptyModel() ? nullptr : range->ActiveRootObject();
    return data.ModelSwitchCtrl ? data.ModelSwitchCtrl->ActiveRootObject() : &data.GetObject();
}

void MobPartObjectController::Refrection() {
    if (!owner_ || !part_)
        return;
    SceneObject *body = GetModelRootObject(*owner_), *limb = GetModelRootObject(*part_);
    // Two absent models don't count as unchanged, so it tries again in each frame until both are
    // there.
    if (body && limb && body_ == body && limb_ == limb)
        return;
    SceneObject& object = part_->GetObject();
    // Back to the owner first: the old socket may belong to a model that is no longer shown.
    object.SetParent(owner_->GetObject(), false);
    socket_ = nullptr;
    body_ = body;
    limb_ = limb;
    if (!body || !limb)
        return;
    auto& setting = CharacterBaseModelSetting::Of(*body);
    socket_ = setting.GetSocket(socketIndex_);
    if (!IsWeaponType()) {
        // A limb loses its offset and turn but keeps its scale; a weapon takes its scale from the
        // body's setting.
        object.SetLocalPose({.scale = object.LocalScale()});
        setting.PartReflect(*limb);
    } else if (socket_) {
        object.SetParent(*socket_);
        object.SetLocalPose({.scale = Vector3::One() * setting.weaponScale});
    }
}

// What hits it finds it where the bone is.
void MobPartObjectController::OnFrame() {
    Refrection();
    if (!socket_ || !part_ || IsWeaponType() || !part_->CharacterCtrl)
        return;
    SceneObject& collider = part_->CharacterCtrl->GetObject();
    if (&collider == &part_->GetObject())
        return;  // the body's bones move the limb, not its object
    collider.SetPosition(socket_->Position());
    collider.SetRotation(socket_->Rotation());
}
