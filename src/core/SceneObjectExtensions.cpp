#include "SceneObjectExtensions.h"

#include "LayerUtility.h"

void SceneObjectExtensions::SetLayerRecursively(SceneObject& self, int layer) {
    self.layer = layer;
    for (auto* child : self.Children())
        SetLayerRecursively(*child, layer);
}

void SceneObjectExtensions::SetLayerRecursively(SceneObject& self, int layer, int ignoreLayer) {
    if (self.layer == ignoreLayer)
        return;
    self.layer = layer;
    for (auto* child : self.Children())
        SetLayerRecursively(*child, layer, ignoreLayer);
}
void SceneObjectExtensions::SetCharacterLayerRecursively(SceneObject& self, int layer) {
    SetLayerRecursively(self, layer, Norwend::Zoz::LayerUtility::Hide.Layer());
}

// Callbacks may change the children.
static std::vector<Ref<SceneObject>> ChildrenOf(const SceneObject& object) {
    return {object.Children().begin(), object.Children().end()};
}

void SceneObjectExtensions::SetActiveForChildren(ObjectOrNull self, bool isActive) {
    if (!self)
        return;
    for (const auto& child : ChildrenOf(*self))
        if (child)
            child->SetActive(isActive);
}
bool SceneObjectExtensions::IsActiveInHierarchy(ObjectOrNull self) {
    return self && self->IsActiveInHierarchy();
}

void SceneObjectExtensions::SetActiveIncludingDescenedents(SceneObject& self, bool active) {
    self.SetActive(active);
    for (const auto& child : ChildrenOf(self))
        if (child)
            SetActiveIncludingDescenedents(*child, active);
}

void SceneObjectExtensions::SetParent(SceneObject& self, SceneObject& parent, bool isReset) {
    self.SetParent(parent);
    if (isReset)
        self.SetLocalPose({});
}
