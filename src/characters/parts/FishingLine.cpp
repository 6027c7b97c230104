/*
 * Draws a fishing line and its float as two line renderers on child objects that are made once, on
 * waking. In each late frame their points are cleared and, if Tip() finds the end of a rod, set
 * anew from there.
 */
#include "FishingLine.h"

#include "characters/parts/CharacterBaseModelSetting.h"
#include "engine/ComponentType.h"
#include "engine/Mesh.h"
#include "engine/Rendering.h"

COMPONENT(FishingLine);

void FishingLine::OnWake() {
    const auto add = [this](const char* name, float width, Color color) {
        auto& line = GetObject().AddChild(name).Add<LineRenderer>();
        const auto material = Shared<Material>::Make();
        material->shader = "Quorve/Norwend/Effect/Transparent";
        line.sharedMaterials = {material};
        line.castsShadows = false;
        line.startWidth = line.endWidth = width;
        line.startColor = line.endColor = color;
        return Ref(line);
    };
    line_ = add("FishingLine", 0.03f, {0.96f, 0.94f, 0.91f, 1});  // a thinner one would have gaps from afar
    float_ = add("FishingFloat", 0.1f, {0.82f, 0.29f, 0.23f, 1});
}

void FishingLine::OnLateFrame() {
    constexpr Vector3 kHanging{0, -0.8f, 0}, kFloat{0, 0.1f, 0};
    const auto tip = Tip();
    // Cleared before the check, or a rod that was put away would leave its last line in the air.
    line_->positions.clear();
    float_->positions.clear();
    if (!tip)
        return;
    // With the tip at a height of 2 and no end, last is at 1.2 and the upper end of the float at
    // 1.3.
    const Vector3 last = end.value_or(*tip + kHanging);
    line_->positions = {*tip, last + kFloat};
    float_->positions = {last + kFloat, last};
}

// What is furthest from the hand. None: he holds nothing, or isn't there yet.
std::optional<Vector3> FishingLine::Tip() const {
    const auto* model = GetObject().FindBelow<CharacterBaseModelSetting>();
    const auto* rod = model ? model->GetPart(CharacterBaseModelSetting::Part::MainWeapon) : nullptr;
    const auto* renderer = rod ? rod->FindBelow<SkinnedRenderer>() : nullptr;
    const Mesh* mesh = renderer ? renderer->ShownMesh() : nullptr;
    if (!mesh)
        return std::nullopt;
    const SceneObject* holder = &renderer->GetObject();
    Vector3 tip;
    // Each vertex is measured from the place of its own bone, or from the mesh's origin where it
    // has no usable one. On equal distances the first one stays.
    for (std::size_t i = 0; i < mesh->vertices.size(); ++i) {
        const std::size_t number = mesh->look.bones.empty() ? 0 : mesh->look.bones[i];
        const auto* bone = renderer->bones.Get(number);
        const bool hangsOnBone = bone && number < mesh->look.bonePlaces.size();
        const Vector3 place = mesh->vertices[i] - (hangsOnBone ? mesh->look.bonePlaces[number] : Vector3());
        if (place.Length() <= tip.Length())
            continue;
        tip = place;
        // Tip and holder must change together: the tip is given in the holder's space, and ToWorld
        // of another object would put it elsewhere.
        holder = hangsOnBone ? bone : &renderer->GetObject();
    }
    return holder->ToWorld(tip);
}
