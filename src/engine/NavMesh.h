#pragma once
#include <memory>
#include <vector>

#include "Assets.h"
#include "Maths.h"

class Mesh;
class Scene;

// For whom a navigation mesh is made.
struct NavWalker {
    float radius = 0.5f, height = 2;
    float climb = 0.5f;  // the highest step
    float slope = 45;    // degrees
};

// Where one can walk on the ground of a map.
class NavMesh : public Asset {
public:
    // Throws std::runtime_error when nothing of the ground can be walked on.
    explicit NavMesh(const Mesh& ground, const NavWalker& walker = {});
    ~NavMesh() override;

    // The corners of the shortest way, the end included. It leads as near as one can get. Empty when it would begin off
    // the mesh.
    std::vector<Vector3> FindWay(Vector3 from, Vector3 to) const;

    // The one that agents walk on, if any.
    static const Shared<NavMesh>& Active(Scene& scene);
    static void SetActive(Scene& scene, Shared<NavMesh> mesh);

private:
    struct Library;
    std::unique_ptr<Library> library_;
};
