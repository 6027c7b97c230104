#pragma once
#include <optional>

#include "characters/actions/ActionData.h"
#include "characters/actions/ActionFiles.h"
#include "core/NorwendBehaviour.h"
#include "world/effects/EquipmentEffectController.h"

class BattleObjectData;
class MotionController;
class NorwendObjectData;

// Lends a fighter the body, movements and skills of another one for a while.
class CharacterModelSwitchController : public NorwendBehaviour {
public:
    // With its own model, whenever it has got another one.
    void Initialize(NorwendObjectData& objectData, Ref<MotionController> motionCtrl, const WornModels& worn);

    // Take place as soon as both bodies are there; a newer one comes first.
    void SwitchModel(std::uint32_t targetObjectID, bool isStartMetamorphose, bool isFinishMetamorphose,
                     bool isForceCreateModel);
    void SwitchModelByMetamorphose(std::uint32_t targetObjectID) { SwitchModel(targetObjectID, true, false, false); }
    void SwitchModelByFinishMetamorphose();
    void SwitchDefaultModel();
    void ReturnToDefaultSkill();

    void OnRecycleState();  // in its own body
    void OnHideStateCharacter(bool isHide);
    SceneObject* ActiveRootObject() const;  // of the model that is shown; null without one

private:
    struct CharacterModelCache {
        Ref<SceneObject> Model{};
        Shared<ActionList> ActionDataList{};
        std::optional<Norwend::Zoz::ActionFiles> files{};  // that the list is still to be read from
        WornModels worn{};
    };
    void OnHidden() override { ReturnToDefaultSkill(); }
    Routine WaitSwitchModel(std::uint32_t targetObjectID, bool isStart, bool isForced);
    Routine CreateModel(Ref<BattleObjectData> target);
    template <class Look>
    Routine CreateModel(std::uint32_t lenderId, Look look, Norwend::Zoz::ActionSet actions);
    void Show(bool isBorrowed);
    void LendSkills(const BattleObjectData& target);

    Ref<NorwendObjectData> objectData_;
    CharacterModelCache own_, borrowed_;
    std::uint32_t lenderId_ = 0;  // of the second one
    bool isBorrowed_ = false;     // is shown
    RoutineHandle switching_;
};
