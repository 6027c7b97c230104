/*
 * Adds a collider with the other mesh in the first frame, then switches itself off.
 */
#include "SwapMeshCollider.h"

#include "engine/Collider.h"
#include "engine/ComponentType.h"

COMPONENT(SwapMeshCollider);

void SwapMeshCollider::OnFirstFrame() {
    GetObject().Add<MeshCollider>().mesh = swapMesh.Get();
    SetEnabled(false);
}
