#pragma once
#include "core/NorwendBehaviour.h"

namespace Norwend::Zoz {

// Lights the characters below it in a view of the interface.
class ModelLightComponent : public NorwendBehaviour {};

// The top of characters that stand together outside the field.
class CharacterObjectRootController : public NorwendBehaviour {
public:
    static CharacterObjectRootController& AddCharacterObjectRootController(SceneObject& object);  // when it has none
};

}  // namespace Norwend::Zoz
