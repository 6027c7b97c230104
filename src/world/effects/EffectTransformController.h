#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Forward.h"

class EffectController;
class NorwendObjectData;
struct EffectRequest;

namespace NorwendData {
enum class EquipmentEffectTargetType : std::int32_t;
}

// Lets an effect follow an object or one of its bones.
class EffectTransformController : public Component {
public:
    enum class PositionType { Root, Center, OverHead, Bone, BoneInput };  // the last one's bone is told by its user

    Setting<PositionType> positionType{"positionType"};
    Setting<bool> inheritsPosition{"inheritsPosition", true}, inheritsRotation{"inheritsRotation"};
    Setting<bool> inheritsScale{"inheritsScale"}, enableScale{"enableScale"};
    Setting<bool> isPresistentEffect{"isPresistentEffect"};  // belongs to its target: clean-ups spare it
    Setting<std::string> targetBoneName{"targetBoneName"};   // how the name of the bone begins; none: the target itself

    Ref<EffectController> myEffectCtrl;
    Ref<NorwendObjectData> attachedObjectData;
    Func<bool> IsVisibleObject;  // asked each frame, when there is one
    NorwendData::EquipmentEffectTargetType TargetType{};
    std::uint32_t ModelID = 0;  // of the weapon that it belongs to

    void AttachTarget(const EffectRequest& request);
    void Detach();  // at its end: the next use finds it as its file has made it
    bool IsExistEffectTarget() const { return static_cast<bool>(effectTarget_); }
    bool IsEqualsTarget(const SceneObject& object) const { return effectTarget_ == &object; }
    void SetTemporaryHide(bool hide);
    bool IsDormancy() const;
    void OnDormancy();
    void UpdateTransform();

private:
    void OnWake() override;
    void OnLateFrame() override;
    Routine GoToBone();
    void LeaveObject();
    void UpdateVisibility();
    void UpdateLayer();

    Ref<SceneObject> effectTarget_;
    RoutineHandle searching_;
    Vector3 localPosition_, localPositionOffSet_;
    float defaultFxScale_ = 1;
    bool isTemporaryHide_ = false, isOrphan_ = false;
    std::string ownBoneName_;
    bool isOwnPresistent_ = false;
};
