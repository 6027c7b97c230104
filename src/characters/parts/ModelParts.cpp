/*
 * Holds small helpers for models: eyes whose picture can be changed and shifted on the model's own
 * material, a collider made from another mesh, and the splitting of a text at its commas. The
 * material of the eyes is only known from the first frame on.
 */
#include "ModelParts.h"

#include "engine/Collider.h"
#include "engine/ComponentType.h"
#include "engine/SceneObject.h"

COMPONENT(EyeController);
COMPONENT(SwapMeshCollider);
COMPONENT(AnimationEventReceiver);

void EyeController::OnFirstFrame() {
    const Shared<Material>& wanted = TargetMaterial.Get();
    if (!wanted)
        return;
    for (auto* component : GetObject().Components())
        if (auto* renderer = dynamic_cast<SkinnedRenderer*>(component))
            for (const auto& material : renderer->Materials())
                if (material && material->name == wanted->name + " (Instance)")
                    internalMaterial_ = material;  // the last one wins
    // A texture given before the first frame was only kept; now there is a material to put it on.
    if (texture_)
        SetTexture(texture_);
}

void EyeController::SetOffset(Vector2 offset) {
    if (internalMaterial_)
        internalMaterial_->textureOffsets["_MainTex"] = offset;
}

void EyeController::SetTexture(Shared<Texture> texture) {
    texture_ = std::move(texture);
    if (internalMaterial_)
        internalMaterial_->Set("_MainTex", texture_);
}

void SwapMeshCollider::OnFirstFrame() {
    GetObject().Add<MeshCollider>().mesh = swapMesh.Get();
    // Its one task is done.
    SetEnabled(false);
}

// The result has at least one piece, and empty ones are kept: "a,,b" gives "a", "" and "b".
std::vector<std::string> AnimationEventReceiver::GetStringLine(const std::string& param) {
    std::vector<std::string> pieces;
    std::size_t start = 0;
    for (std::size_t comma; (comma = param.find(',', start)) != param.npos; start = comma + 1)
        pieces.push_back(param.substr(start, comma - start));
    pieces.push_back(param.substr(start));
    return pieces;
}
