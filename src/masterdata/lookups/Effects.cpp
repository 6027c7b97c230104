/*
 * Looks up effects, post effects and camera shakes in the master tables, and converts a range
 * setting and a byte colour into the values callers use. It keeps no state, and each method can be
 * called on its own.
 */
#include "Effects.h"

#include "engine/Maths.h"
#include "masterdata/DISPLAY_EFFECT_RANGE.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/ShakeCameraData.h"

namespace Norwend::Zoz {

using namespace NorwendData;

Ptr<const EffectOptionTableData> EffectOptionTableHelper::Get(std::int32_t code) {
    return Tables().EffectOptionTable.Find(code);
}
std::int32_t EffectOptionTableHelper::ConvEffectRangeRadius(std::int32_t range) {
    constexpr DISPLAY_EFFECT_RANGE kRanges[] = {DISPLAY_EFFECT_RANGE::RANGE_0, DISPLAY_EFFECT_RANGE::RANGE_1,
                                                DISPLAY_EFFECT_RANGE::RANGE_2, DISPLAY_EFFECT_RANGE::RANGE_3};
    // A negative range turns into a huge index here, so the one bound check below covers both
    // ends: 1 gives RANGE_1, while -1 and 7 both give RANGE_3.
    const auto index = static_cast<std::size_t>(range);
    return static_cast<std::int32_t>(index < std::size(kRanges) ? kRanges[index] : DISPLAY_EFFECT_RANGE::RANGE_3);
}

Ptr<const EffectData> EffectTableHelper::GetEffectData(std::uint32_t code) {
    return Tables().EffectTable.Find(code);
}

Ptr<const PostEffectData> PostEffectTableHelper::GetPostEffectData(std::uint32_t effectCode) {
    return FirstRow(Tables().PartialData->PostEffectTable, &PostEffectData::code, effectCode);
}
Color PostEffectTableHelper::GetPostEffectColor(const PostEffectData::PostEffectColorSettings& settings) {
    // Scales 0 to 255 onto 0 to 1, so 51 becomes 0.2. The cast comes first, as an integer division
    // would give 0 for every byte below 255.
    const auto part = [](std::uint8_t byte) { return static_cast<float>(byte) / 255; };
    return {part(settings.r), part(settings.g), part(settings.b), part(settings.a)};
}

List<ShakeCameraData> ShakeCameraHelper::GetShakeCameraAllData(std::uint32_t code) {
    return Tables().ShakeCameraTable.Find(code);
}
Ptr<const ShakeCameraData> ShakeCameraHelper::GetShakeCameraRowData(std::uint32_t code) {
    return FirstRow(GetShakeCameraAllData(code), &ShakeCameraData::code, code);
}

}  // namespace Norwend::Zoz
