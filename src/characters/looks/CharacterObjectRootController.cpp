#include "CharacterObjectRootController.h"

#include "engine/ComponentType.h"

COMPONENT(Norwend::Zoz::ModelLightComponent);
COMPONENT(Norwend::Zoz::CharacterObjectRootController);

namespace Norwend::Zoz {

CharacterObjectRootController& CharacterObjectRootController::AddCharacterObjectRootController(SceneObject& object) {
    object.Require<ModelLightComponent>();
    return object.Require<CharacterObjectRootController>();
}

}  // namespace Norwend::Zoz
