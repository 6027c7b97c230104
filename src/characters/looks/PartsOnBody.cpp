/*
 * Lowers parts that float above a Norwend until they rest on its body or on other parts. It goes
 * from the lowest part to the highest and adds each one to the grounds, so a later part can stand
 * on it and sink along with it. Heights are compared as seen from the Norwend, so its own place
 * and turn don't matter.
 */
#include "PartsOnBody.h"

#include <algorithm>
#include <limits>

#include "engine/MeshPieces.h"
#include "engine/Rendering.h"
#include "engine/SceneObject.h"
#include "world/objects/NorwendPartsController.h"

// Looks at the children, and one level deeper only in those named with "CP_" that aren't bodies
// themselves.
std::vector<SkinnedRenderer*> PartsOnBody::Bodies(const SceneObject& norwend) {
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

namespace {

constexpr float kTouch = 0.15f;

// What parts stand on: the body, and other parts. Places are seen from the Norwend.
struct Ground {
    const SceneObject& norwend;
    const SceneObject& object;
    const Mesh& mesh;
    float lowered;  // since something was put there

    // Both ends of the ray are turned into the object's own space, so its turn and scale are in
    // the direction, too. A miss counts as endlessly far.
    float WayTo(const Ray& ray) const {
        const auto seen = [this](Vector3 point) { return object.ToLocal(norwend.ToWorld(point)); };
        const Vector3 from = seen(ray.origin);
        const Ray own{from, seen(ray.origin + ray.direction) - from};
        return WayInto(mesh, own).value_or(std::numeric_limits<float>::max());
    }
    // Starts a little above the place, so that a part sunk in by 0.1 still meets the surface.
    float WayDown(Vector3 place) const { return WayTo({place + Vector3(0, kTouch, 0), {0, -1, 0}}) - kTouch; }
    // The ground has already been let down, the part not yet. So if the ground sank by 0.5, a part
    // at height 2 is tried at 1.5, to the four sides and downwards.
    bool Carries(Vector3 place) const {
        place.y -= lowered;
        for (const Vector3 side : {Vector3(1, 0, 0), Vector3(-1, 0, 0), Vector3(0, 0, 1), Vector3(0, 0, -1)})
            if (WayTo({place, side}) < kTouch)
                return true;
        return WayDown(place) < kTouch;
    }
};

// What is carried sinks just as far as its carrier, so stacks stay together. Otherwise the nearest
// ground below counts; beyond 3, or with none, the part stays where it is.
float WayDown(const std::vector<Ground>& grounds, Vector3 place) {
    constexpr float kFurthest = 3;
    if (const auto carrier = std::ranges::find_if(grounds, [=](const Ground& one) { return one.Carries(place); });
        carrier != grounds.end())
        return carrier->lowered;
    float down = std::numeric_limits<float>::max();
    for (const Ground& ground : grounds)
        down = std::min(down, ground.WayDown(place));
    return down > kFurthest ? 0 : down;
}

}  // namespace

void PartsOnBody::LetDown(const SceneObject& norwend, std::vector<Part> parts) {
    std::vector<Ground> grounds;
    for (const auto* body : Bodies(norwend))
        if (const Mesh* mesh = body->ShownMesh())
            grounds.push_back({norwend, norwend, *mesh, 0});
    if (grounds.empty())
        return;
    const auto placeOf = [&](const Part& part) { return norwend.ToLocal(part.object->Position()); };
    std::ranges::sort(parts, {}, [&](const Part& part) { return placeOf(part).y; });  // carriers come first
    for (const Part& part : parts) {
        const Vector3 place = placeOf(part);
        // A part that isn't free stays in place, but still becomes a ground for those above it,
        // lowered by 0.
        const float down = part.isFree ? WayDown(grounds, place) : 0;
        if (down > 0) {
            const Vector3 lower = norwend.ToWorld(place - Vector3(0, down, 0));
            if (auto* mount = part.object->Find<NorwendPartsController>())
                mount->MoveTo(lower);
            else
                part.object->SetPosition(lower);
        }
        const auto* renderer = part.object->FindBelow<SkinnedRenderer>(true);
        if (const Mesh* mesh = renderer ? renderer->ShownMesh() : nullptr)
            grounds.push_back({norwend, *part.object, *mesh, down});
    }
}
