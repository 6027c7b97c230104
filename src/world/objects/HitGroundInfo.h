#pragma once
#include <optional>

#include "engine/Physics.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class MapGroundAttributeSetting;

namespace NorwendData {
struct KVBMapGroundAttributeData;
struct MapGroundAttributeInfo;
}  // namespace NorwendData

// What an object stands on, as the last ray down to the map has found it. What the tables say of it is looked up once
// for each triangle.
class HitGroundInfo {
public:
    using Info = NorwendData::MapGroundAttributeInfo;

    void Set(const RaycastHit& hit);
    // Looks for the ground under a place, once that is a step away from the last one: who stands still casts no rays.
    void Follow(Vector3 place, float above);
    void Clear() { *this = {}; }
    bool Exists() const { return static_cast<bool>(collider_); }
    Vector3 point() const { return point_; }

    std::optional<std::uint32_t> hitColor() const;  // 0xRRGGBB, painted into the map; none without a ground
    // Null outside of the field.
    Ptr<const Info> groundAttributeTableInfo() const;
    Ptr<const NorwendData::KVBMapGroundAttributeData> kvbGroundAttributeTableInfo() const;
    bool IsWaterArea() const;

    static Ptr<const Info> GetMapGroundAttributeInfo(std::uint32_t mapCode, std::uint32_t color);
    static Ptr<const NorwendData::KVBMapGroundAttributeData> GetKVBMapGroundAttributeData(std::uint32_t color);

private:
    void ForgetOldTables() const;
    Ref<Collider> collider_;
    Vector3 point_;
    std::optional<Vector3> lastLook_;
    int triangleIndex_ = 0;
    mutable std::optional<std::uint32_t> color_;
    mutable Ptr<const Info> info_;
    mutable Ptr<const NorwendData::KVBMapGroundAttributeData> kvbInfo_;
    mutable int generation_ = -1;  // of the tables that the two come from
};
