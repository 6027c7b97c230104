#pragma once
#include "core/NorwendBehaviour.h"

class MotionController;
class NorwendObjectData;

// Lends a fighter the body, movements and skills of another one for a while.
class CharacterModelSwitchController : public NorwendBehaviour {
public:
    void Initialize(NorwendObjectData& objectData, Ref<MotionController> motionCtrl);  // with its own model

    // Take place as soon as both bodies are there; a newer one comes first.
    void SwitchModel(std::uint32_t targetObjectID, bool isStartMetamorphose, bool isFinishMetamorphose,
                     bool isForceCreateModel);
    void SwitchModelByMetamorphose(std::uint32_t targetObjectID) { SwitchModel(targetObjectID, true, false, false); }
    void SwitchModelByFinishMetamorphose();
    void SwitchDefaultModel();
    void ReturnToDefaultSkill();

    void OnRecycleState();
    void OnHideStateCharacter(bool isHide);
    SceneObject* ActiveRootObject() const;  // of the model that is shown; null without one
};
