#pragma once
#include "engine/Callback.h"
#include "engine/NavMesh.h"
#include "models/Model.h"

namespace Norwend::Models {

// The ground that agents walk on in battles of Norwends: one mesh at a time, which stays until the next one is there.
class NavMeshModel : public Model<NavMeshModel> {
public:
    // One that can't be loaded changes nothing. The callback comes in any case.
    void ApplyNavMeshData(std::uint32_t id, const Callback<>& onEnd);
    void LoadNavMesh(std::uint32_t id, const Callback<Shared<NavMesh>>& onLoad, const Callback<>& onError);
};

}  // namespace Norwend::Models
