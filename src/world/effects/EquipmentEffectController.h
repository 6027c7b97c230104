#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "masterdata/Forward.h"
#include "world/effects/HeldEffect.h"

class EffectTransformController;
class MotionController;
class NorwendObjectData;
namespace NorwendData {
enum class EquipmentEffectTargetType : std::int32_t;
}

// What somebody wears, told to whoever depends on it when the model changes.
struct WornModels {
    std::uint32_t personCode = 0, body = 0, weaponRight = 0, weaponLeft = 0;
};

// The effects of what a character wears and holds, as the table of equipment effects has them.
class EquipmentEffectController : public Component {
public:
    Event<> OnEndSetup;  // all of them are there; at once, unless somebody has asked to wait for them

    void OnResetModel(NorwendObjectData& objectData, Ref<MotionController> motionCtrl, const WornModels& worn,
                      bool waitLoad);
    void OnModelSwitch(NorwendObjectData& objectData, Ref<MotionController> motionCtrl, const WornModels& worn) {
        OnResetModel(objectData, motionCtrl, worn, false);
    }
    void SetupEffects(const WornModels& worn);   // in place of all others
    Routine WaitSetupsEffects(WornModels worn);  // ends when they have arrived
    void Reset() { effects_.clear(); }
    bool IsLoading() const;
    using TargetType = NorwendData::EquipmentEffectTargetType;
    std::vector<Ref<EffectTransformController>> AttachedEffectList(TargetType type) const;
    std::vector<Ref<EffectTransformController>> WeaponAttachedEffectControllers() const;

private:
    void Add(const WornModels& worn);
    void AddEquipmentEffectList(std::uint32_t personCode, TargetType targetType, std::uint32_t modelId);
    Ref<NorwendObjectData> attachedObjectData_;
    Ref<MotionController> attachedMotionCtrl_;
    std::vector<HeldEffect> effects_;
};
