#include "MeshStore.h"

#include <GLES3/gl3.h>

#include <cmath>
#include <cstddef>
#include <map>
#include <tuple>

namespace {

struct Corner {
    Vector3 place;
    std::int8_t normal[4];
    std::uint8_t color[4];
    std::uint8_t bones[4];
};
struct Further {
    Vector3 place;  // seen from the second bone
    float part;     // that hangs on it
    Vector2 texturePlace;
};

template <class T>
void Upload(unsigned buffer, const std::vector<T>& corners) {
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(T)), corners.data(), GL_STATIC_DRAW);
}

// Out of the buffer that is bound. Bytes are parts of 127 or 255.
void AddAttribute(unsigned index, int count, unsigned type, std::size_t stride, std::size_t offset,
                  bool isPart = false) {
    glVertexAttribPointer(index, count, type, isPart, static_cast<int>(stride), reinterpret_cast<const void*>(offset));
    glEnableVertexAttribArray(index);
}

// Three a triangle.
struct Corners {
    explicit Corners(const Mesh& mesh);
    std::vector<Corner> all;
    struct Pulls {
        Vector4 first, further;  // each with the number of its blend shape
    };
    std::vector<Pulls> pulls;  // empty without
    std::vector<Further> further;
    Bounds bounds;
};

Corners::Corners(const Mesh& mesh) : bounds(Bounds::Between(mesh.vertices.at(0), mesh.vertices[0])) {
    const Mesh::Look& look = mesh.look;
    const bool hasColors = !look.colors.empty(), isJoined = !look.joins.empty(),
               hasTexture = !look.texturePlaces.empty();
    const auto part = [](float f) { return static_cast<std::int8_t>(std::lround(f * 127)); };
    const auto placeOf = [&](std::uint8_t bone) {
        return bone < look.bonePlaces.size() ? look.bonePlaces[bone] : Vector3();
    };
    const std::size_t count = mesh.vertices.size();
    const bool isPulledTwice = look.pulls.size() > count;
    const auto packed = [](const Mesh::Look::Pull& pull) {
        return Vector4{pull.way.x, pull.way.y, pull.way.z, static_cast<float>(pull.blendShape)};
    };
    all.reserve(mesh.triangles.size());
    for (std::size_t i = 0; i < mesh.triangles.size(); ++i) {
        const auto at = [&](std::size_t k) { return static_cast<std::size_t>(mesh.triangles[i / 3 * 3 + k]); };
        const std::size_t vertex = at(i % 3);
        const Vector3 a = mesh.vertices[at(0)], b = mesh.vertices[at(1)], c = mesh.vertices[at(2)];
        const Vector3 cross = Cross(b - a, c - a), normal = cross / std::max(cross.Length(), 1e-12f);
        const std::uint32_t color = hasColors ? look.colors[vertex] : 0xFFFFFFFF;
        const auto byte = [color](int shift) { return static_cast<std::uint8_t>(color >> shift); };
        const std::uint8_t bone = look.bones.empty() ? std::uint8_t{0} : look.bones[vertex];
        const Mesh::Look::Join join = isJoined ? look.joins[vertex] : Mesh::Look::Join();
        all.push_back({mesh.vertices[vertex] - placeOf(bone),
                       {part(normal.x), part(normal.y), part(normal.z), 0},
                       {byte(16), byte(8), byte(0), byte(24)},
                       {bone, join.bone, 0, 0}});
        if (!look.pulls.empty())
            pulls.push_back(
                {packed(look.pulls[vertex]), isPulledTwice ? packed(look.pulls[count + vertex]) : Vector4()});
        if (isJoined || hasTexture)
            further.push_back({mesh.vertices[vertex] - placeOf(join.bone), join.part,
                               hasTexture ? look.texturePlaces[vertex] : Vector2()});
        bounds.Include(mesh.vertices[vertex]);
    }
}

}  // namespace

const MeshStore::Shape& MeshStore::Find(const Mesh& mesh) {
    const auto [entry, isNew] = shapes_.try_emplace({mesh.GetLife().slot, mesh.GetLife().generation});
    Shape& shape = entry->second;
    if (!isNew)
        return shape;
    const Corners corners(mesh);
    shape.hasColors = !mesh.look.colors.empty();
    shape.isJoined = !mesh.look.joins.empty();
    shape.hasTexture = !mesh.look.texturePlaces.empty();
    shape.parts = {0};
    for (const int begin : mesh.look.parts)
        shape.parts.push_back(begin * 3);
    shape.parts.push_back(static_cast<int>(corners.all.size()));
    shape.middle = corners.bounds.center;
    shape.extents = corners.bounds.extents;
    glGenVertexArrays(1, &shape.array);
    glGenBuffers(3, shape.buffers);
    glBindVertexArray(shape.array);
    Upload(shape.buffers[0], corners.all);
    AddAttribute(0, 3, GL_FLOAT, sizeof(Corner), offsetof(Corner, place));
    AddAttribute(1, 3, GL_BYTE, sizeof(Corner), offsetof(Corner, normal), true);
    AddAttribute(2, 4, GL_UNSIGNED_BYTE, sizeof(Corner), offsetof(Corner, color), true);
    AddAttribute(3, 2, GL_UNSIGNED_BYTE, sizeof(Corner), offsetof(Corner, bones));
    if (!corners.pulls.empty()) {
        Upload(shape.buffers[1], corners.pulls);
        AddAttribute(4, 4, GL_FLOAT, sizeof(Corners::Pulls), offsetof(Corners::Pulls, first));
        AddAttribute(8, 4, GL_FLOAT, sizeof(Corners::Pulls), offsetof(Corners::Pulls, further));
    }
    if (!corners.further.empty()) {
        Upload(shape.buffers[2], corners.further);
        AddAttribute(5, 4, GL_FLOAT, sizeof(Further), 0);
        AddAttribute(6, 2, GL_FLOAT, sizeof(Further), offsetof(Further, texturePlace));
    }
    glBindVertexArray(0);
    return shape;
}

// Corners at the same place go the same way, or the outline would have gaps between the triangles.
void MeshStore::AddOutline(const Mesh& mesh) {
    const auto found = shapes_.find({mesh.GetLife().slot, mesh.GetLife().generation});
    if (found == shapes_.end() || found->second.buffers[3])
        return;
    const auto key = [&](int vertex) {
        const Vector3 place = mesh.vertices[static_cast<std::size_t>(vertex)] * 2000;
        return std::tuple(std::lround(place.x), std::lround(place.y), std::lround(place.z));
    };
    std::map<std::tuple<long, long, long>, Vector3> ways;
    for (std::size_t i = 0; i < mesh.triangles.size(); i += 3) {
        const auto at = [&](std::size_t k) { return mesh.vertices[static_cast<std::size_t>(mesh.triangles[i + k])]; };
        const Vector3 cross = Cross(at(1) - at(0), at(2) - at(0));
        for (std::size_t k = 0; k < 3; ++k)
            ways[key(mesh.triangles[i + k])] += cross / std::max(cross.Length(), 1e-12f);
    }
    std::vector<Vector3> corners;
    for (const int vertex : mesh.triangles)
        corners.push_back(ways[key(vertex)].Normalized());
    Shape& shape = found->second;
    glGenBuffers(1, &shape.buffers[3]);
    glBindVertexArray(shape.array);
    Upload(shape.buffers[3], corners);
    AddAttribute(7, 3, GL_FLOAT, sizeof(Vector3), 0);
    glBindVertexArray(0);
}

void MeshStore::DropUnused() {
    std::erase_if(shapes_, [](const auto& entry) {
        if (IsAlive({entry.first.first, entry.first.second}))
            return false;
        glDeleteVertexArrays(1, &entry.second.array);
        glDeleteBuffers(4, entry.second.buffers);
        return true;
    });
}
