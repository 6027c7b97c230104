#include "Rendering.h"

#include "ComponentType.h"

COMPONENT(Renderer);
COMPONENT(SkinnedRenderer);
COMPONENT(LineRenderer);
COMPONENT(Light);

RenderSettings& GetRenderSettings() {
    static RenderSettings settings;
    return settings;
}

bool ParseSetting(Shared<Material>& value, std::string_view path) {
    value = std::dynamic_pointer_cast<Material>(Assets::Load(path));
    return value != nullptr;
}

std::vector<Shared<Material>>& Renderer::Materials() {
    if (own_.empty())
        for (const auto& shared : sharedMaterials.Get()) {
            own_.push_back(shared ? Shared<Material>(std::make_shared<Material>(*shared)) : nullptr);
            if (shared)
                own_.back()->name += " (Instance)";
        }
    return own_;
}

void SkinnedRenderer::SetBones(SceneObject& root, const std::vector<SceneObject*>& all) {
    rootBone.Set(&root);
    bones.refs.clear();
    for (auto* bone : all)
        bones.refs.push_back({bone, nullptr, bone->GetLife()});
}

void SkinnedRenderer::SetBlendShapeWeight(std::size_t index, float weight) {
    if (index >= blendShapes->size())
        return;
    weights_.resize(blendShapes->size());
    weights_[index] = weight;
}
