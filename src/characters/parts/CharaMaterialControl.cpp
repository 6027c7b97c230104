/*
 * Computes six shader values from a model's colours, opacity and grayness and writes those that
 * changed to the materials of its renderers. OnFrame collects the renderers through SetupRenderers
 * while it has no materials, then calls UpdateParameter. What was written is remembered, so that
 * materials collected later catch up. A static list, which OnWake adds to and OnRemoved takes
 * from, holds the controls.
 */
#include "CharaMaterialControl.h"

#include "engine/ComponentType.h"
#include "masterdata/CharacterMaterialColorData.h"

COMPONENT(CharaMaterialControl);

// ---- Colours

CharaColors CharaColors::Of(const NorwendData::CharacterMaterialColorData& row) {
    const auto color = [](std::uint8_t r, std::uint8_t g, std::uint8_t b, std::uint8_t a) {
        // Bytes become shares of 1: 51 gives 0.2 and 255 gives 1. The cast keeps the division from
        // being one of whole numbers.
        const auto part = [](std::uint8_t value) { return static_cast<float>(value) / 255; };
        return Color{part(r), part(g), part(b), part(a)};
    };
    // Filled by position, so the order must stay that of the members in CharaColors.
    return {color(row.rimLightColorRed, row.rimLightColorGreen, row.rimLightColorBlue, row.rimLightColorAlpha),
            color(row.modulateColorRed, row.modulateColorGreen, row.modulateColorBlue, row.modulateColorAlpha),
            color(row.additionalColorRed, row.additionalColorGreen, row.additionalColorBlue, row.additionalColorAlpha),
            color(row.edgeColorRed, row.edgeColorGreen, row.edgeColorBlue, row.edgeColorAlpha),
            row.rimLightIntensity,
            row.modulateIntensity,
            row.additionalIntensity,
            row.edgeIntensity,
            row.edgeRate};
}

CharaColors Lerp(const CharaColors& a, const CharaColors& b, float t) {
    // t isn't limited here: from 1 to 3, 0.25 gives 1.5 and 1.5 gives 4.
    const auto between = [t](float from, float to) { return from + (to - from) * t; };
    return {Lerp(a.RimLight, b.RimLight, t),
            Lerp(a.Modulate, b.Modulate, t),
            Lerp(a.Additional, b.Additional, t),
            Lerp(a.Edge, b.Edge, t),
            between(a.RimLightIntensity, b.RimLightIntensity),
            between(a.ModulateIntensity, b.ModulateIntensity),
            between(a.AdditionalIntensity, b.AdditionalIntensity),
            between(a.EdgeIntensity, b.EdgeIntensity),
            between(a.EdgeRate, b.EdgeRate)};
}

// ---- Those that there are

static std::vector<Ref<CharaMaterialControl>> charaMaterialControlList;

const std::vector<Ref<CharaMaterialControl>>& CharaMaterialControl::CharaMaterialControlList() {
    return charaMaterialControlList;
}
void CharaMaterialControl::OnWake() {
    charaMaterialControlList.emplace_back(this);
}
void CharaMaterialControl::OnRemoved() {
    // References that have become empty are dropped in passing.
    std::erase_if(charaMaterialControlList, [this](const auto& one) { return !one || one == this; });
}
Ref<CharaMaterialControl> CharaMaterialControl::Find(const SceneObject& object) {
    return object.Find<CharaMaterialControl>();
}

// ---- Materials

// As the shaders of characters call them.
static constexpr const char* kNames[] = {"_Gray", "_RimLight", "_Modulate", "_Additional", "_EdgeColor", "_Opacity"};

CharaMaterialControl::Values CharaMaterialControl::GetValues() const {
    // Intensity multiplies only red, green and blue: 0.5 at intensity 2 becomes 1. Alpha is free
    // for something else, such as the rim light's curve or the edge's rate.
    const auto shine = [](const Color& color, float intensity, float alpha) {
        return Color{color.r * intensity, color.g * intensity, color.b * intensity, alpha};
    };
    // The order must match kNames, since UpdateParameter pairs the two by index.
    return {isGray ? 1 : 0,
            shine(colors.RimLight, colors.RimLightIntensity, rimLightCurve),
            shine(colors.Modulate, colors.ModulateIntensity, 1),
            shine(colors.Additional, colors.AdditionalIntensity, 1),
            shine(colors.Edge, colors.EdgeIntensity, colors.EdgeRate),
            opacity};
}

void CharaMaterialControl::SetupRenderers() {
    renderers_.clear();
    materials_.clear();
    const auto isWanted = [this](const Renderer* renderer) {
        switch (rendererTargetType.Get()) {
            case RendererTargetType::SkinnedMesh:
                return dynamic_cast<const SkinnedRenderer*>(renderer) != nullptr;
            case RendererTargetType::Mesh:
                return dynamic_cast<const MeshRenderer*>(renderer) != nullptr;
            default:
                return true;
        }
    };
    for (auto* renderer : GetObject().FindAllBelow<Renderer>(true)) {
        if (!isWanted(renderer))
            continue;
        renderers_.emplace_back(*renderer);
        for (const auto& material : renderer->Materials())
            if (material)
                materials_.push_back(material);
    }
    for (const auto& material : materials_) {
        material->Set("_ForceLightIntensity", 0.0f);
        // New materials get only what has ever been written. Without this, UpdateParameter would
        // pass them over, as written_ already holds the same values.
        for (std::size_t i = 0; i < written_.size(); ++i)
            if (isWritten_[i])
                material->Set(kNames[i], written_[i]);
    }
}

void CharaMaterialControl::UpdateParameter() {
    const Values values = GetValues();
    for (std::size_t i = 0; i < values.size(); ++i) {
        // written_ starts with the values of an untouched control, so one left at its defaults
        // writes nothing here.
        if (values[i] == written_[i])
            continue;
        written_[i] = values[i];
        isWritten_.set(i);
        for (const auto& material : materials_)
            material->Set(kNames[i], values[i]);
    }
}

void CharaMaterialControl::OnFrame() {
    // A model without materials is searched again in each frame until some turn up.
    if (materials_.empty())
        SetupRenderers();
    UpdateParameter();
}

void CharaMaterialControl::OnUpdateParameter(CharaMaterialControl& other) {
    colors = other.colors;
    opacity = other.opacity;
    UpdateParameter();
}

void CharaMaterialControl::SetVisible(bool visible) {
    // Reaches only what SetupRenderers has collected; renderers left out by rendererTargetType
    // stay as they are.
    for (const auto& renderer : renderers_)
        if (renderer)
            renderer->SetEnabled(visible);
}
