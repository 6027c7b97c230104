#include "SceneObjectExtensions.h"

void SceneObjectExtensions::SetLayerRecursively(SceneObject& self, int layer) {
    self.layer = layer;
    for (auto* child : self.Children())
        SetLayerRecursively(*child, layer);
}

void SceneObjectExtensions::SetActiveIncludingDescenedents(SceneObject& self, bool active) {
    self.SetActive(active);
    const auto children = self.Children();  // callbacks may change them
    for (const Ref<SceneObject> child : std::vector<Ref<SceneObject>>(children.begin(), children.end()))
        if (child)
            SetActiveIncludingDescenedents(*child, active);
}

void SceneObjectExtensions::SetParent(SceneObject& self, SceneObject& parent, bool isReset) {
    self.SetParent(parent);
    if (isReset)
        self.SetLocalPose({});
}
