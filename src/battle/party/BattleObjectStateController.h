#pragma once
#include "world/states/ObjectStateController.h"

// What an object of a battle is doing.
class BattleObjectStateController : public ObjectStateController {
public:
    void OnFinishOfDeadState() override;
    void OnRecvDeadPlayerCharacter();
    void ChangeDeadStateNPC(std::uint32_t playerObjectId);  // where that one stands

private:
    void OnWake() override;
    void PostStart() override;
    void ResetTransformCallback(SceneObject& object);
};
