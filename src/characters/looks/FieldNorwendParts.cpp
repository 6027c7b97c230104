#include "FieldNorwendParts.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

#include "characters/looks/CharacterModels.h"
#include "characters/parts/CharaMaterialControl.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/NetworkManager.h"
#include "core/settings/Config.h"
#include "engine/Animation.h"
#include "engine/Mesh.h"
#include "engine/Rendering.h"
#include "engine/SceneObject.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/lookups/Norwend.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/NorwendPartsController.h"

namespace Norwend::Zoz {

using Row = Ptr<const NorwendData::NorwendPartsData>;

std::string FieldNorwendParts::CreateNorwendPartObjectName(std::uint32_t serial) {
    return "NorwendParts_" + std::to_string(serial);
}

Routine FieldNorwendParts::PreloadNorwendPartsAsync(Records infos) {
    for (const auto& info : infos)
        if (const Row row = NorwendPartsTableHelper::GetItem(info.code)) {
            const NorwendModelCode code{row->partModel};
            co_await CharacterModels::Preload(code);
        }
}

static NorwendPartsFieldData* Make(const NorwendData::NorwendPartsData& row, std::uint32_t serial) {
    auto* model = CharacterModels::Make(NorwendModelCode{row.partModel});
    if (!model)
        return nullptr;
    model->name = FieldNorwendParts::CreateNorwendPartObjectName(serial);
    model->Require<Animation>().cullingType = Animation::Culling::BasedOnRenderers;
    model->SetActive(true);
    return &NorwendObjectData::SetupObjectComponent<NorwendPartsFieldData>(*model, ObjectKind::FieldNorwendParts);
}

// ---- Mounted ones

void FieldNorwendParts::MakeNorwendParts(NorwendFieldData& norwend, const Records& infos, bool invisibleIgnore,
                                         const OnPart& AddComponent) {
    auto before = std::exchange(norwend.NorwendPartsData, {});
    for (const auto& info : infos) {
        const Row row = NorwendPartsTableHelper::GetItem(info.code);
        if (!row || (info.invisible == 1 && !invisibleIgnore))
            continue;
        const auto same = std::find_if(before.begin(), before.end(), [&](const auto& part) {
            return part && part->NorwendPartsData && part->NorwendPartsData->code == info.code;
        });
        Ref<NorwendPartsFieldData> part;
        if (same != before.end()) {
            part = *same;
            before.erase(same);
        } else {
            part = Make(*row, info.serial);
            const auto colors = part ? CharaMaterialControl::Find(part->GetObject()) : nullptr;
            if (const auto own = norwend.ColorCtrl ? norwend.ColorCtrl->Ctrl() : nullptr; colors && own) {
                norwend.ColorCtrl->SyncMaterialColor.Add(colors.Get(), &CharaMaterialControl::OnUpdateParameter);
                colors->OnUpdateParameter(*own);  // it may have faded already
            }
        }
        if (!part)
            continue;
        part->Initialize(info, row);
        part->GetObject().name = CreateNorwendPartObjectName(info.serial);
        AddComponent(*part);
        SetPartsPosition(norwend, *part);
        norwend.NorwendPartsData.push_back(part);
    }
    for (const auto& part : before)
        if (part)
            part->DeleteThisObject();
}

void FieldNorwendParts::MakeCutsceneNorwendParts(NorwendFieldData& norwend, const Records& infos) {
    if (!Config::GetGameConfig().CreateNorwendParts.value())
        return;
    for (const auto& info : infos)
        if (const Row row = NorwendPartsTableHelper::GetItem(info.code))
            if (auto* part = Make(*row, info.serial)) {
                part->Initialize(info, row);
                SetPartsPosition(norwend, *part, true);
            }
}

std::vector<SkinnedRenderer*> FieldNorwendParts::BodiesOf(const SceneObject& norwend) {
    std::vector<SkinnedRenderer*> bodies;
    const auto add = [&bodies](const SceneObject& object) {
        const bool isBody = object.name == "Body" || object.name.find("CM_") != std::string::npos;
        auto* renderer = isBody ? object.Find<SkinnedRenderer>() : nullptr;
        if (renderer)
            bodies.push_back(renderer);
        return renderer != nullptr;
    };
    for (const auto* child : norwend.Children())
        if (!add(*child) && child->name.find("CP_") != std::string::npos)
            for (const auto* below : child->Children())
                add(*below);
    return bodies;
}

// How far a ray goes until it meets a triangle.
static std::optional<float> WayInto(const Ray& ray, Vector3 a, Vector3 b, Vector3 c) {
    constexpr float kFlat = 1e-6f;
    const Vector3 first = b - a, second = c - a, from = ray.origin - a;
    const Vector3 across = Cross(ray.direction, second), over = Cross(from, first);
    const float size = Dot(first, across);
    if (std::abs(size) < kFlat)
        return {};
    const float u = Dot(from, across) / size, v = Dot(ray.direction, over) / size, way = Dot(second, over) / size;
    return u < 0 || v < 0 || u + v > 1 || way < 0 ? std::nullopt : std::optional(way);
}

static float WayToBody(const SceneObject& norwend, const Ray& ray) {
    float nearest = std::numeric_limits<float>::max();
    for (const auto* body : FieldNorwendParts::BodiesOf(norwend))
        if (const Mesh* mesh = body->ShownMesh())
            for (std::size_t i = 0; i + 2 < mesh->triangles.size(); i += 3) {
                const auto corner = [&](std::size_t k) {
                    return mesh->vertices[static_cast<std::size_t>(mesh->triangles[i + k])];
                };
                nearest = std::min(nearest, WayInto(ray, corner(0), corner(1), corner(2)).value_or(nearest));
            }
    return nearest;
}

// Where a part was put on another body, this one may have nothing: it is seen on what lies below. Its record stays as
// it is, for the body that it was made for.
static Vector3 PlaceOnBody(const SceneObject& norwend, const NorwendPartsFieldData& part) {
    constexpr float kTouch = 0.15f, kFurthest = 3;
    const auto* bone = part.Movable && part.Position != Vector3() ? norwend.FindDescendant(part.BoneName) : nullptr;
    if (!bone)
        return part.Position;
    const Vector3 place = norwend.ToLocal(bone->ToWorld(part.Position));
    for (const Vector3 side : {Vector3(1, 0, 0), Vector3(-1, 0, 0), Vector3(0, 0, 1), Vector3(0, 0, -1)})
        if (WayToBody(norwend, {place, side}) < kTouch)
            return part.Position;
    const float down = WayToBody(norwend, {place + Vector3(0, kTouch, 0), {0, -1, 0}}) - kTouch;
    return down < kTouch || down > kFurthest ? part.Position
                                             : bone->ToLocal(norwend.ToWorld(place - Vector3(0, down, 0)));
}

void FieldNorwendParts::SetPartsPosition(NorwendFieldData& norwend, NorwendPartsFieldData& part, bool isCutScene) {
    const Vector3 place = PlaceOnBody(norwend.GetObject(), part);
    part.GetObject().Require<NorwendPartsController>().Mount(norwend.GetObject(), part.BoneName, place,
                                                             NetworkManager::s4cQuaternion(part.direction),
                                                             part.NorwendPartsData, isCutScene);
}

// ---- One in the player's hand

NorwendPartsFieldData* FieldNorwendParts::MakeNorwendParts(const Models::NorwendPartsInventoryInfo& info,
                                                           const OnPart& AddComponent) {
    auto* part = info.Data ? Make(*info.Data, info.Serial) : nullptr;
    if (part) {
        part->Initialize(info);
        AddComponent(*part);
    }
    return part;
}

}  // namespace Norwend::Zoz
