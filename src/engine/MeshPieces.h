#pragma once
#include <map>
#include <optional>
#include <tuple>
#include <vector>

#include "Component.h"
#include "Mesh.h"
#include "Ref.h"

class MeshRenderer;
class SceneObject;

// On the object below which meshes were joined.
class JoinedMeshes : public Component {
public:
    // It is drawn by itself, until everybody who has wanted that gives it back to the others. What was never joined
    // stays as it is.
    void SetApart(MeshRenderer& one, bool isApart);

private:
    friend class MeshJoiner;
    struct Share {  // of one of the small meshes: where its triangles begin
        Ref<MeshRenderer> owner;
        std::size_t first;
    };
    struct Piece {
        Ref<MeshRenderer> renderer;
        Shared<Mesh> whole;
        std::vector<Share> shares;
    };
    void Show(MeshRenderer& one);  // by itself or among the others, as is wanted
    bool isDone_ = false;          // until then each of them is drawn by itself
    std::vector<Piece> pieces_;
    std::vector<Ref<MeshRenderer>> apart_;  // each as often as it is wanted so
};

// Makes few large meshes of the many small ones that stand still below an object, once all of them are there: far fewer
// things to draw. They are cut into squares, so that only those in view are drawn. What has a material of its own stays
// as it is, and all objects keep what else they are.
class MeshJoiner {
public:
    explicit MeshJoiner(SceneObject& top, float metres = 20);
    bool Step();  // does a small part of it; false when all is done

private:
    struct Piece {
        std::vector<Vector3> vertices;
        std::vector<int> triangles;
        Mesh::Look look;
        std::vector<JoinedMeshes::Share> shares;
    };
    void Take(MeshRenderer& renderer);

    const Ref<SceneObject> top_;
    const float metres_;
    std::vector<Ref<MeshRenderer>> renderers_;
    std::size_t taken_ = 0;
    std::map<std::tuple<long, long, bool>, Piece> pieces_;
};
void JoinMeshes(SceneObject& top);  // all at once

// How far a ray goes, in lengths of its direction, until it meets a triangle from either side.
std::optional<float> WayInto(const Mesh& mesh, const Ray& ray);
