#pragma once
#include "core/AssetPaths.h"
#include "core/constants/MODEL_KIND.h"
#include "core/constants/MOTION_ID.h"

namespace Norwend::Zoz {

// The one place where paths of assets are built from codes and ids. Most builders are generated.
struct ResourcesPath : AssetPaths {
    using AssetPaths::GetActionPath;
    using AssetPaths::GetMotionPath;

    static constexpr std::uint32_t ModelTypeToUintKind(std::uint32_t modelType) { return modelType / 100 * 100; }
    static constexpr MODEL_KIND ModelTypeToKind(std::uint32_t modelType) {
        return static_cast<MODEL_KIND>(ModelTypeToUintKind(modelType));
    }
    // Made of a base model and parts.
    static constexpr bool IsUseBaseModelType(std::uint32_t modelType) { return modelType < 200; }

    // A part of the character's model, not a model of its own that is put into its hand.
    static constexpr bool IsPartWeapon(std::uint32_t weaponId) { return weaponId < 1'000'000; }

    // Of the data that describe a model; each kind names its numbers its own way.
    template <class Model>
    static std::string GetMotionPath(const Model& data, MOTION_ID motionId) {
        const auto id = static_cast<std::uint32_t>(motionId);
        if constexpr (requires { data.ModelType(); })
            return GetMotionPath(id, data.ModelType(), data.ModelCategory(), data.motionType, 0);
        else
            return GetMotionPath(id, data.modelType, data.modelCategory, data.motionType, 0);
    }
    template <class Model>
    static std::string GetActionPath(const Model& data) {
        if constexpr (requires { data.BaseModelType; })  // the whole wagon
            return GetActionPath(data.BaseModelType, data.BaseModelCategory, 0, data.BaseVariation, 0,
                                 data.BaseModelId);
        else if constexpr (requires { data.ModelType(); })  // a player's character
            return GetActionPath(data.ModelType(), data.ModelCategory(), data.motionType, data.Variation(), 0, 0);
        else if constexpr (requires { data.ModelType; })  // a part of a wagon
            return GetActionPath(data.ModelType, data.ModelCategory, 0, data.Variation, 0, data.BaseModelId);
        else if constexpr (requires { data.partIndex; })  // a mob or another inhabitant
            return GetActionPath(data.modelType, data.modelCategory, data.motionType, data.variation, data.partIndex,
                                 0);
        else  // a gimmick
            return GetActionPath(data.modelType, data.modelCategory, 0, 0, 0, 0);
    }
};

}  // namespace Norwend::Zoz
