#include "OpensWhenCleared.h"

#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/SceneObject.h"
#include "models/dungeon/InstanceDungeonModel.h"

COMPONENT(OpensWhenCleared);

void OpensWhenCleared::OnFrame() {
    if (isOpen_ || !Norwend::Models::InstanceDungeonModel::Get().IsBossBeaten())
        return;
    isOpen_ = true;
    inside->SetActive(true);
    leaf->Play();
}
