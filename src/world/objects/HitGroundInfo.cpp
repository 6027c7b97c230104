/*
 * Remembers the map triangle under an object and answers what the tables say of it. Follow casts a
 * ray when the place has moved far enough and passes a hit to Set, which drops the remembered
 * answers when the triangle is another one. The colour of the triangle is the key to both tables;
 * it and the rows are fetched on first demand and kept in mutable members.
 */
#include "HitGroundInfo.h"

#include "field/blocks/BlockManager.h"
#include "field/blocks/MapGroundAttributeSetting.h"
#include "masterdata/KVBMapGroundAttributeData.h"
#include "masterdata/MapGroundAttributeInfo.h"
#include "masterdata/MapGroundAttributeTableData.h"
#include "masterdata/MapGroundTableData.h"
#include "masterdata/NorwendDataBasePartialKVB.h"
#include "masterdata/Rows.h"
#include "world/objects/Places.h"

using namespace Norwend::Zoz;

void HitGroundInfo::Set(const RaycastHit& hit) {
    // Clear resets every member, the colour and rows included. A hit on the same triangle merely
    // moves the point.
    if (hit.collider != collider_ || hit.triangleIndex != triangleIndex_)
        Clear();
    collider_ = hit.collider;
    triangleIndex_ = hit.triangleIndex;
    point_ = hit.point;
}

void HitGroundInfo::Follow(Vector3 place, float above) {
    constexpr float cGounrdInfoUpdateDistance = 0.3f;
    const auto isNear = [place](Vector3 other) {
        return (place - other).Flat().SquaredLength() <= cGounrdInfoUpdateDistance * cGounrdInfoUpdateDistance;
    };
    // Height is ignored and squares are compared, so the limit is 0.09. With a known ground the
    // distance counts from the hit point. Without one it counts from the last place looked at,
    // which keeps an object over a void from casting again on every call.
    if (Exists() ? isNear(point_) : lastLook_ && isNear(*lastLook_))
        return;
    if (const auto ground = Places::Below(place, above))
        Set(*ground);
    // Has to follow Set, whose Clear would wipe it.
    lastLook_ = place;
}

std::optional<std::uint32_t> HitGroundInfo::hitColor() const {
    if (!collider_)
        return std::nullopt;
    // A collider without the setting gives 0, which is stored as a found colour and so isn't
    // looked up again.
    if (!color_)
        color_ = collider_->GetObject().Find<MapGroundAttributeSetting>()
                     ? MapGroundAttributeSetting::GetHitColor(*collider_, triangleIndex_)
                     : 0;
    return color_;
}

void HitGroundInfo::ForgetOldTables() const {
    const int generation = DatabaseAsset::Generation();
    // The exchange stores the new generation while comparing the old one. Reloaded tables
    // invalidate the row pointers, but the colour stays, as it comes from the map.
    if (std::exchange(generation_, generation) == generation)
        return;
    info_ = nullptr;
    kvbInfo_ = nullptr;
}

Ptr<const HitGroundInfo::Info> HitGroundInfo::groundAttributeTableInfo() const {
    const auto color = hitColor();
    const auto blocks = BlockManager::GetInstance();
    if (!color || !blocks)
        return nullptr;
    ForgetOldTables();
    if (!info_)
        info_ = GetMapGroundAttributeInfo(blocks->NowBlockMapID, *color);
    return info_;
}

Ptr<const NorwendData::KVBMapGroundAttributeData> HitGroundInfo::kvbGroundAttributeTableInfo() const {
    const auto color = hitColor();
    if (!color || !BlockManager::GetInstance())
        return nullptr;
    ForgetOldTables();
    if (!kvbInfo_)
        kvbInfo_ = GetKVBMapGroundAttributeData(*color);
    return kvbInfo_;
}

bool HitGroundInfo::IsWaterArea() const {
    const auto info = groundAttributeTableInfo();
    return info && info->waterSurfaceEffect != 0;
}

// ---- Tables

static auto HasColor(std::uint32_t color) {
    // Packs the row's channels to match the colour: 255, 128, 0 becomes 0xFF8000.
    return [color](const auto& row) { return (row.r << 16 | row.g << 8 | row.b) == static_cast<int>(color); };
}

Ptr<const HitGroundInfo::Info> HitGroundInfo::GetMapGroundAttributeInfo(std::uint32_t mapCode, std::uint32_t color) {
    constexpr std::uint32_t kAnyMap = 1;
    // Goes from the specific to the general: the row of the colour, the row of the map, the row
    // for any map, then a default object. The result is therefore never null.
    if (color != 0)
        if (const auto row = FirstRow(Tables().MapGroundAttributeTable, HasColor(color)); row && row->info)
            return row->info;
    auto row = Tables().MapGroundTable.Find(mapCode);
    if (!row)
        row = Tables().MapGroundTable.Find(kAnyMap);
    return row && row->info ? row->info : &NorwendData::kStart<Info>;
}

Ptr<const NorwendData::KVBMapGroundAttributeData> HitGroundInfo::GetKVBMapGroundAttributeData(std::uint32_t color) {
    return FirstRow(Tables().PartialDataKVB->KVBMapGroundAttributeTable, HasColor(color));
}
