#pragma once
#include "characters/looks/ResourcesLoadHelper.h"
#include "core/constants/MOTION_ID.h"
#include "engine/AnimationClip.h"

namespace Norwend::Zoz {

struct BuildModelData;
struct NorwendModelCode;
struct NorwendModelData;
struct PlayerModelData;

// Where the motions of a kind of model lie. Bodies that share a skeleton may move in ways of their own (motionType).
struct MotionLoader {
    std::uint32_t modelType = 0, modelCategory = 0, motionType = 0;
    std::uint32_t baseModelId = 0;  // of a Norwend, its parts and facilities
    bool isThing = false;           // it moves as people do, whatever its number

    MotionLoader() = default;
    explicit MotionLoader(const PlayerModelData& data);
    explicit MotionLoader(const BuildModelData& data);
    explicit MotionLoader(const NorwendModelCode& code);
    explicit MotionLoader(const NorwendModelData& data);

    std::string GetMotionPath(MOTION_ID id) const;
    Shared<AnimationClip> LoadMotion(MOTION_ID id) const;  // out of the store; null when it has none
    Routine PreloadMotionAsync(MotionIds ids) const;       // into the store
};

}  // namespace Norwend::Zoz
