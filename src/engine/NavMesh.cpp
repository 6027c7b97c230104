#include "NavMesh.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/Recast.h>

#include <algorithm>
#include <stdexcept>

#include "ComponentType.h"
#include "Mesh.h"
#include "Scene.h"

struct NavMesh::Library {
    dtNavMesh mesh;
    dtNavMeshQuery query;
};

namespace {

constexpr int kMostCorners = 256;    // of one way
constexpr int kMostPolygons = 2048;  // that one way crosses

void Check(bool ok, const char* step) {
    if (!ok)
        throw std::runtime_error(std::string("no navigation mesh: ") + step);
}

template <class T, void (*Free)(T*)>
using Owned = std::unique_ptr<T, std::integral_constant<void (*)(T*), Free>>;

// Makes the data of a navigation mesh out of triangles, whichever way round they are.
class Builder {
public:
    Builder(const Mesh& ground, const NavWalker& walker) : ground_(ground), walker_(walker) {
        const float finest = std::max(walker.radius / 2, 0.1f);
        rcCalcBounds(&ground.vertices[0].x, static_cast<int>(ground.vertices.size()), low_, high_);
        constexpr float kMostCells = 2000;  // on a side: a large map has larger cells
        cell_ = std::max({finest, (high_[0] - low_[0]) / kMostCells, (high_[2] - low_[2]) / kMostCells});
    }

    std::pair<unsigned char*, int> Build() {
        const Owned<rcCompactHeightfield, rcFreeCompactHeightfield> field = MakeField();
        const Owned<rcContourSet, rcFreeContourSet> contours(rcAllocContourSet());
        constexpr float kRoughness = 1.3f;  // how far a contour may leave the true edge, in cells
        Check(rcBuildContours(&context_, *field, kRoughness, 0, *contours), "contours");
        const Owned<rcPolyMesh, rcFreePolyMesh> polygons(rcAllocPolyMesh());
        Check(rcBuildPolyMesh(&context_, *contours, DT_VERTS_PER_POLYGON, *polygons) && polygons->npolys > 0,
              "nothing to walk on");
        const Owned<rcPolyMeshDetail, rcFreePolyMeshDetail> heights(rcAllocPolyMeshDetail());
        Check(rcBuildPolyMeshDetail(&context_, *polygons, *field, cell_ * 6, CellHeight(), *heights), "heights");
        std::fill_n(polygons->flags, polygons->npolys, static_cast<unsigned short>(1));
        return Pack(*polygons, *heights);
    }

private:
    float CellHeight() const { return cell_ / 2; }
    int Cells(float length) const { return static_cast<int>(std::ceil(length / cell_)); }
    int Levels(float height) const { return std::max(static_cast<int>(std::ceil(height / CellHeight())), 3); }

    std::vector<unsigned char> FlatEnough() const {
        const float steepest = std::cos(walker_.slope * Maths::kDegreesToRadians);
        const auto vertex = [&](std::size_t i) {
            return ground_.vertices[static_cast<std::size_t>(ground_.triangles[i])];
        };
        std::vector<unsigned char> areas;
        for (std::size_t i = 0; i < ground_.triangles.size(); i += 3) {
            const Vector3 normal = Cross(vertex(i + 1) - vertex(i), vertex(i + 2) - vertex(i)).Normalized();
            areas.push_back(std::fabs(normal.y) > steepest ? RC_WALKABLE_AREA : RC_NULL_AREA);
        }
        return areas;
    }

    Owned<rcCompactHeightfield, rcFreeCompactHeightfield> MakeField() {
        int width = 0, depth = 0;
        rcCalcGridSize(low_, high_, cell_, &width, &depth);
        Check(width > 0 && depth > 0, "nothing to walk on");
        const Owned<rcHeightfield, rcFreeHeightField> solid(rcAllocHeightfield());
        Check(rcCreateHeightfield(&context_, *solid, width, depth, low_, high_, cell_, CellHeight()), "grid");
        const int climb = static_cast<int>(walker_.climb / CellHeight()), height = Levels(walker_.height);
        Check(rcRasterizeTriangles(&context_, &ground_.vertices[0].x, static_cast<int>(ground_.vertices.size()),
                                   ground_.triangles.data(), FlatEnough().data(),
                                   static_cast<int>(ground_.triangles.size() / 3), *solid, climb),
              "triangles");
        rcFilterLowHangingWalkableObstacles(&context_, climb, *solid);
        rcFilterLedgeSpans(&context_, height, climb, *solid);
        rcFilterWalkableLowHeightSpans(&context_, height, *solid);

        Owned<rcCompactHeightfield, rcFreeCompactHeightfield> field(rcAllocCompactHeightfield());
        constexpr int kSmallestRegion = 8, kJoinedRegion = 20;  // in cells on a side
        Check(
            rcBuildCompactHeightfield(&context_, height, climb, *solid, *field) &&
                rcErodeWalkableArea(&context_, Cells(walker_.radius), *field) &&
                rcBuildDistanceField(&context_, *field) &&
                rcBuildRegions(&context_, *field, 0, kSmallestRegion * kSmallestRegion, kJoinedRegion * kJoinedRegion),
            "regions");
        return field;
    }

    std::pair<unsigned char*, int> Pack(const rcPolyMesh& polygons, const rcPolyMeshDetail& heights) const {
        dtNavMeshCreateParams params{};
        params.verts = polygons.verts;
        params.vertCount = polygons.nverts;
        params.polys = polygons.polys;
        params.polyAreas = polygons.areas;
        params.polyFlags = polygons.flags;
        params.polyCount = polygons.npolys;
        params.nvp = polygons.nvp;
        params.detailMeshes = heights.meshes;
        params.detailVerts = heights.verts;
        params.detailVertsCount = heights.nverts;
        params.detailTris = heights.tris;
        params.detailTriCount = heights.ntris;
        params.walkableHeight = walker_.height;
        params.walkableRadius = walker_.radius;
        params.walkableClimb = walker_.climb;
        std::copy_n(polygons.bmin, 3, params.bmin);
        std::copy_n(polygons.bmax, 3, params.bmax);
        params.cs = cell_;
        params.ch = CellHeight();
        params.buildBvTree = true;
        unsigned char* data = nullptr;
        int size = 0;
        Check(dtCreateNavMeshData(&params, &data, &size), "too large");
        return {data, size};
    }

    const Mesh& ground_;
    const NavWalker& walker_;
    rcContext context_{false};
    float low_[3]{}, high_[3]{};
    float cell_;
};

}  // namespace

NavMesh::NavMesh(const Mesh& ground, const NavWalker& walker) : library_(std::make_unique<Library>()) {
    Check(!ground.triangles.empty(), "no ground");
    const auto [data, size] = Builder(ground, walker).Build();
    if (!dtStatusSucceed(library_->mesh.init(data, size, DT_TILE_FREE_DATA))) {
        dtFree(data);
        Check(false, "data");
    }
    Check(dtStatusSucceed(library_->query.init(&library_->mesh, kMostPolygons)), "query");
}

NavMesh::~NavMesh() = default;

std::vector<Vector3> NavMesh::FindWay(Vector3 from, Vector3 to) const {
    const dtQueryFilter filter;
    const float nearby[3] = {2, 4, 2}, anywhere[3] = {20, 50, 20};
    dtPolyRef start = 0, end = 0;
    float startPoint[3], endPoint[3];
    library_->query.findNearestPoly(&from.x, nearby, &filter, &start, startPoint);
    library_->query.findNearestPoly(&to.x, anywhere, &filter, &end, endPoint);
    if (!start || !end)
        return {};

    std::vector<dtPolyRef> polygons(kMostPolygons);
    int count = 0;
    library_->query.findPath(start, end, startPoint, endPoint, &filter, polygons.data(), &count, kMostPolygons);
    if (count == 0)
        return {};
    if (polygons[static_cast<std::size_t>(count) - 1] != end)  // as near as one can get
        library_->query.closestPointOnPoly(polygons[static_cast<std::size_t>(count) - 1], endPoint, endPoint, nullptr);
    std::vector<Vector3> corners(kMostCorners);
    int cornerCount = 0;
    library_->query.findStraightPath(startPoint, endPoint, polygons.data(), count, &corners[0].x, nullptr, nullptr,
                                     &cornerCount, kMostCorners);
    corners.resize(static_cast<std::size_t>(cornerCount));
    if (corners.size() > 1)
        corners.erase(corners.begin());  // the start itself
    return corners;
}

// What a scene's agents walk on; a part of its top object.
class Navigation : public Component {
public:
    Shared<NavMesh> mesh;
};
COMPONENT(Navigation);

const Shared<NavMesh>& NavMesh::Active(Scene& scene) {
    return scene.Root().Require<Navigation>().mesh;
}

void NavMesh::SetActive(Scene& scene, Shared<NavMesh> mesh) {
    scene.Root().Require<Navigation>().mesh = std::move(mesh);
}
