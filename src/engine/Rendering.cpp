#include "Rendering.h"

#include <cmath>
#include <sstream>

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

// ---- Values

void ShaderValues::Set(std::string_view name, Value value) {
    const auto found = values_.find(name);
    if (found != values_.end())
        found->second = std::move(value);
    else
        values_.emplace(name, std::move(value));
}

Vector4 ShaderValues::Vector(std::string_view name, Vector4 usual) const {
    if (const auto* color = Find<Color>(name))
        return {color->r, color->g, color->b, color->a};
    const auto* vector = Find<Vector4>(name);
    return vector ? *vector : usual;
}

float ShaderValues::Number(std::string_view name, float usual) const {
    if (const int* whole = Find<int>(name))
        return static_cast<float>(*whole);
    const float* number = Find<float>(name);
    return number ? *number : usual;
}

static ShaderValues::Value ReadValue(const std::string& text) {
    Color color;
    float number = 0;
    if (text.starts_with('#') && ParseSetting(color, std::string_view(text).substr(1)))
        return color;
    if (ParseSetting(number, text))
        return number;
    const auto texture = std::dynamic_pointer_cast<Texture>(Assets::Load(text));
    if (!texture)
        throw std::runtime_error("'" + text + "' is neither a number, a #colour nor a picture");
    return Shared<Texture>(texture);
}

Shared<Material> Material::FromText(std::string_view text) {
    const auto material = Shared<Material>::Make();
    std::istringstream lines{std::string(text)};
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string name, value;
        if (!(words >> name) || name[0] == '#')
            continue;
        if (!(words >> value))
            throw std::runtime_error("'" + line + "' gives a material nothing");
        if (name == "shader")
            material->shader = value;
        else if (name != "queue")
            material->Set(name, ReadValue(value));
        else if (!ParseSetting(material->renderQueue, value))
            throw std::runtime_error("'" + value + "' is no place in the order of drawing");
    }
    return material;
}

bool ParseSetting(Shared<Material>& value, std::string_view path) {
    value = std::dynamic_pointer_cast<Material>(Assets::Load(path));
    return value != nullptr;
}

// ---- Renderers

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

const Material* Renderer::ShownMaterial(std::size_t part) const {
    const auto& materials = own_.empty() ? sharedMaterials.Get() : own_;
    return materials.empty() ? nullptr : materials[std::min(part, materials.size() - 1)].get();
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

Spark SparkRenderer::At(int number, float time) const {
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

// ---- Lights

static std::vector<Light*> shownLights;

const std::vector<Light*>& Light::AllShown() {
    return shownLights;
}
void Light::OnShown() {
    shownLights.push_back(this);
}
void Light::OnHidden() {
    std::erase(shownLights, this);
}
