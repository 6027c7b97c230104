#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

class EffectTransformController;
class MotionController;
class NorwendObjectData;

// What somebody wears, told to whoever depends on it when the model changes.
struct WornModels {
    std::uint32_t personCode = 0, body = 0, weaponRight = 0, weaponLeft = 0;
};

// The effects of what a character wears and holds.
class EquipmentEffectController : public Component {
public:
    Event<> OnEndSetup;  // all of them are there; at once, unless somebody has asked to wait for them

    void OnResetModel(NorwendObjectData& objectData, Ref<MotionController> motionCtrl, const WornModels& worn,
                      bool waitLoad);
    void OnModelSwitch(NorwendObjectData& objectData, Ref<MotionController> motionCtrl, const WornModels& worn);
    void SetupEffects(const WornModels& worn);       // in place of all others
    Routine WaitSetupsEffects(WornModels worn);      // ends when they have arrived
    void Reset();
    bool IsLoading() const;
    std::vector<Ref<EffectTransformController>> WeaponAttachedEffectControllers() const;
    std::vector<Ref<EffectTransformController>> BodyAttachedEffectControllers() const;
};
