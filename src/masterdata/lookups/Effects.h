/*
 * Declares stateless lookups for effects and camera shakes, with helpers that convert a range
 * setting and a byte colour.
 */
#pragma once
#include "masterdata/PostEffectData.h"
#include "masterdata/Rows.h"

// A declaration is enough for a return type; code that calls GetPostEffectColor needs the full
// definition.
struct Color;

namespace Norwend::Zoz {

struct EffectOptionTableHelper {
    static Ptr<const NorwendData::EffectOptionTableData> Get(std::int32_t code);
    static std::int32_t ConvEffectRangeRadius(std::int32_t range);  // how far away an effect is still shown
};

struct EffectTableHelper {
    static Ptr<const NorwendData::EffectData> GetEffectData(std::uint32_t code);
};

struct PostEffectTableHelper {
    static Ptr<const NorwendData::PostEffectData> GetPostEffectData(std::uint32_t effectCode);
    static Color GetPostEffectColor(const NorwendData::PostEffectData::PostEffectColorSettings& settings);
};

struct ShakeCameraHelper {
    static NorwendData::List<NorwendData::ShakeCameraData> GetShakeCameraAllData(std::uint32_t code);
    // Gives just the first matching row of the list from GetShakeCameraAllData.
    static Ptr<const NorwendData::ShakeCameraData> GetShakeCameraRowData(std::uint32_t code);
};

}  // namespace Norwend::Zoz
