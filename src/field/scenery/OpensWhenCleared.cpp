#include "OpensWhenCleared.h"

#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/SceneObject.h"
#include "models/dungeon/InstanceDungeonModel.h"

COMPONENT(OpensWhenCleared);

bool OpensWhenCleared::IsCleared() {
    return Norwend::Models::InstanceDungeonModel::Get().IsBossBeaten();
}
void OpensWhenCleared::OnShown() {
    if (!isOpen_ || IsCleared())
        return;
    isOpen_ = false;
    inside->SetActive(false);
    leaf->Stop();
    leaf->Play();
    leaf->Sample();  // how it begins
    leaf->Stop();
}
void OpensWhenCleared::OnFrame() {
    if (isOpen_ || !IsCleared())
        return;
    isOpen_ = true;
    inside->SetActive(true);
    leaf->Play();
}
