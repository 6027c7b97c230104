#pragma once
#include "core/NorwendBehaviour.h"

class NorwendObjectData;

// On a monster's part that is an object of its own: a limb that moves with the body's bones, or a weapon in its hand.
class MobPartObjectController : public NorwendBehaviour {
public:
    void SetPart(NorwendObjectData& part, std::uint32_t partsIndex, std::uint32_t socketIndex);  // 0: the part's
    void SetParent(NorwendObjectData& owner);
    bool IsWeaponType() const { return partsIndex_ >= 90; }
    void OnResetModel() { Refrection(); }
    Ref<SceneObject> Socket() const { return socket_; }  // of the owner, that it hangs on

    // Either of the two shows another model: what belongs together is hung on anew.
    static void OnCreateRangeSwitchMobModel(const NorwendObjectData& bodyOrPart);
    static bool HasParts(const NorwendObjectData& body);

private:
    void OnWake() override;
    void OnRemoved() override;
    void OnFrame() override;
    void Refrection();  // hangs it on its owner, as soon as both have a body
    Ref<NorwendObjectData> part_, owner_;
    Ref<SceneObject> socket_, body_, limb_;  // the models that it joins
    std::uint32_t partsIndex_ = 0, socketIndex_ = 0;
};
