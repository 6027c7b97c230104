#include "Rendering.h"

#include <cmath>

#include "ComponentType.h"

COMPONENT(Renderer);
COMPONENT(MeshRenderer);
COMPONENT(SkinnedRenderer);
COMPONENT(SparkRenderer);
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

static std::vector<Renderer*> shownRenderers;

const std::vector<Renderer*>& Renderer::AllShown() {
    return shownRenderers;
}
void Renderer::OnShown() {
    shownRenderers.push_back(this);
}
void Renderer::OnHidden() {
    std::erase(shownRenderers, this);
}

const Material* Renderer::ShownMaterial() const {
    const auto& materials = own_.empty() ? sharedMaterials.Get() : own_;
    return materials.empty() ? nullptr : materials[0].get();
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

SparkRenderer::Spark SparkRenderer::At(int number, float time) const {
    const auto chance = [number](float seed) {
        const float x = std::sin(static_cast<float>(number) * 12.9898f + seed * 78.233f) * 43758.5453f;
        return x - std::floor(x);
    };
    const float age = Maths::Repeat(time / life + chance(0), 1);
    const float angle = chance(1) * 2 * Maths::kPi, width = std::sqrt(chance(2)) * spread * (1 - age * 0.6f);
    return {GetObject().Position() + Vector3{std::cos(angle), 0, std::sin(angle)} * width +
                velocity.Get() * (age * life * (0.7f + 0.6f * chance(3))),
            size * (1 + (growth - 1) * age), Lerp(color.Get(), endColor.Get(), age)};
}
