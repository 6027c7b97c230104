#include "CharacterObjectRootController.h"

#include "characters/looks/ModelLightComponent.h"
#include "engine/ComponentType.h"

COMPONENT(Norwend::Zoz::CharacterObjectRootController);

namespace Norwend::Zoz {

CharacterObjectRootController& CharacterObjectRootController::AddCharacterObjectRootController(SceneObject& object) {
    object.Require<ModelLightComponent>();
    return object.Require<CharacterObjectRootController>();
}

void CharacterObjectRootController::OnWake() {
    SelfRoot = GetObject().AddChild("SelfRoot");
    PlayerRoot = GetObject().AddChild("PlayerRoot");
    MobRoot = GetObject().AddChild("MobRoot");
    TalkNpcRoot = GetObject().AddChild("TalkNpcRoot");
    NorwendRoot = GetObject().AddChild("NorwendRoot");
    ServantRoot = GetObject().AddChild("ServantRoot");
    GimmickRoot = GetObject().AddChild("GimmickRoot");
    ItemRoot = GetObject().AddChild("ItemRoot");
    RaidRoot = GetObject().AddChild("RaidRoot");
}

void CharacterObjectRootController::AddObject(SceneObject& one, const Ref<SceneObject>& parent) {
    const Vector3 scale = one.LocalScale();
    one.SetParent(*parent);
    one.SetLocalScale(scale);
    one.SetActive(parent->IsActiveInHierarchy());
}

}  // namespace Norwend::Zoz
