/*
 * Loads a navigation mesh by id and puts it into the scene. ApplyNavMeshData passes onEnd to
 * LoadNavMesh as the error callback as well, so its caller hears back after a failure too.
 */
#include "NavMeshModel.h"

#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"

namespace Norwend::Models {

using Zoz::ResourceStore;

void NavMeshModel::ApplyNavMeshData(std::uint32_t id, const Callback<>& onEnd) {
    const auto apply = [onEnd](Shared<NavMesh> mesh) {
        NavMesh::SetActive(ResourceStore::Instance()->GetScene(), std::move(mesh));
        onEnd();
    };
    LoadNavMesh(id, {this, apply}, onEnd);
}

void NavMeshModel::LoadNavMesh(std::uint32_t id, const Callback<Shared<NavMesh>>& onLoad, const Callback<>& onError) {
    const auto store = ResourceStore::Instance();
    if (!store) {
        onError();
        return;
    }
    // A load that fails shows up here as a null mesh.
    const auto report = [=](Shared<NavMesh> mesh) { mesh ? onLoad(std::move(mesh)) : onError(); };
    store->LoadResourceAsync<NavMesh>(Zoz::ResourcesPath::GetNavMeshPath(id), {this, report});
}

}  // namespace Norwend::Models
