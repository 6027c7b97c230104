/*
 * Declares what is needed to get a character's files into the store before it is built. ModelLook
 * and AvatarLook describe a character by numbers, ResourcesPathHelper turns them into lists of
 * paths, and ResourcesLoadHelper loads such lists in routines that a caller awaits. Both helpers
 * have only static functions and hold no state. The path functions that take settings need the
 * base model to be loaded first; the Preload functions see to that themselves.
 */
#pragma once
#include <optional>

#include "core/constants/MOTION_ID.h"
#include "engine/Ptr.h"
#include "engine/Routine.h"
#include "masterdata/Forward.h"

// Only referred to here, so that users of this header don't depend on its definition.
class CharacterBaseModelSetting;

namespace NorwendData {
struct PartCategoryDisplaySettingData;
}

// Models are built of what the store holds already. First everything that one needs is loaded:
//
//     co_await ResourcesLoadHelper::PreloadModel(look);

namespace Norwend::Zoz {

using AssetPathList = std::vector<std::string>;
using MotionIds = std::vector<MOTION_ID>;

// What a character looks like, as far as its files go.
struct ModelLook {
    // modelType also decides which kind of model is loaded, and so which of the fields below are
    // read at all.
    std::uint32_t modelType = 0, modelCategory = 0, variation = 0;
    // For an ally, cap and accessory are left out at 0, while faceIndex and hairIndex go into the
    // path even then.
    std::uint32_t faceIndex = 0, hairIndex = 0, cap = 0, accessory = 0;
    std::uint32_t partIndex = 0;  // of a mob that is made of parts
    // Says which part categories of an ally are shown. It is empty unless it is set.
    Ptr<const NorwendData::PartCategoryDisplaySettingData> partCategoryDisplaySetting{};
    // Zeros are allowed and skipped.
    std::vector<std::uint32_t> weapons{};
};
// The look of an avatar, whose parts are chosen one by one, where an ally's body follows from its
// variation.
struct AvatarLook {
    // The category matters only for weapons that are parts of the model; the other avatar paths go
    // without it.
    std::uint32_t modelType = 0, modelCategory = 0, body = 0;
    int face = 0;
    // Without a value no file for the eyes is loaded. Zero is a colour like others.
    std::optional<std::uint32_t> eyeColor{};
    // Zero leaves out a cap or an accessory, but not the hairstyle, which always gets a path.
    int hairstyle = 0, cap = 0, accessory = 0;
    std::vector<std::uint32_t> weapons{};
};

// All files of one character. `settings` are those of its base model.
struct ResourcesPathHelper {
    // Starts with the base model and ends with the weapons, as the list for allies does.
    static AssetPathList GetAvatarModelRequirePaths(const AvatarLook& look, const CharacterBaseModelSetting& settings);
    static AssetPathList GetAllyModelRequirePaths(const ModelLook& look, const CharacterBaseModelSetting& settings);
    // May give fewer paths than there are weapons: empty places and weapons without a socket are
    // left out.
    static AssetPathList GetWeaponRequirePaths(const std::vector<std::uint32_t>& weapons, std::uint32_t modelType,
                                               std::uint32_t modelCategory, const CharacterBaseModelSetting& settings);
    // The same files for players and their allies.
    static AssetPathList GetPlayerMotionRequirePaths(const MotionIds& motionIds, std::uint32_t modelType,
                                                     std::uint32_t modelCategory, std::uint32_t motionType);
    static AssetPathList GetAllyMotionRequirePath(const MotionIds& motionIds, std::uint32_t modelType,
                                                  std::uint32_t modelCategory, std::uint32_t motionType) {
        return GetPlayerMotionRequirePaths(motionIds, modelType, modelCategory, motionType);
    }
};

// Each ends when the store has everything, or knows that it isn't there.
struct ResourcesLoadHelper {
    // The other functions all end here. The list is taken by value, since it must last until the
    // routine is done.
    static Routine Preload(AssetPathList paths);

    static Routine PreloadModel(ModelLook look);  // by the kind of the model
    static Routine PreloadAvatarModel(AvatarLook look);
    static Routine PreloadAllyModel(ModelLook look);
    // For one part of an ally, when the rest needn't be loaded.
    static Routine PreloadAllyModelBodyParts(std::uint32_t modelType, std::uint32_t modelCategory,
                                             std::uint32_t partCategory, std::uint32_t partIndex,
                                             std::uint32_t variation);
    // Just the base, without the parts that its settings call for; PreloadAllyModel loads both.
    static Routine PreloadAllyBaseModel(std::uint32_t modelType, std::uint32_t modelCategory);
    static Routine PreloadPartsMobModel(std::uint32_t modelType, std::uint32_t modelCategory, std::uint32_t variation,
                                        std::uint32_t partIndex);
    static Routine PreloadAllInOneModel(std::uint32_t modelType, std::uint32_t modelCategory, std::uint32_t variation);
    static Routine PreloadNorwendModel(std::uint32_t modelType, std::uint32_t modelCategory, std::uint32_t modelId,
                                       std::uint32_t variation);
    static Routine PreloadNorwendFacilityModel(std::uint32_t modelType, std::uint32_t modelCategory,
                                               std::uint32_t modelId, std::uint32_t variation);

    // Chooses by the same kinds as PreloadModel, so a model and its motions go the same way.
    // motionType has no effect on a mob made of parts.
    static Routine PreloadModelMotion(MotionIds motionIds, std::uint32_t modelType, std::uint32_t modelCategory,
                                      std::uint32_t motionType);  // by the kind of the model
    static Routine PreloadPlayerModelMotion(MotionIds motionIds, std::uint32_t modelType, std::uint32_t modelCategory,
                                            std::uint32_t motionType);
    // Kept under its own name so that callers needn't know that the files are shared with players.
    static Routine PreloadAllyModelMotion(MotionIds motionIds, std::uint32_t modelType, std::uint32_t modelCategory,
                                          std::uint32_t motionType) {
        return PreloadPlayerModelMotion(std::move(motionIds), modelType, modelCategory, motionType);
    }
    static Routine PreloadPartsMobModelMotion(MotionIds motionIds, std::uint32_t modelType,
                                              std::uint32_t modelCategory);
    static Routine PreloadAllInOneModelMotion(MotionIds motionIds, std::uint32_t modelType, std::uint32_t modelCategory,
                                              std::uint32_t motionType);
    // Has no motionType; modelId tells the files apart instead.
    static Routine PreloadNorwendMotion(MotionIds motionIds, std::uint32_t modelType, std::uint32_t modelCategory,
                                        std::uint32_t modelId);
    static Routine PreloadNorwendFacilityMotion(MotionIds motionIds, std::uint32_t modelType,
                                                std::uint32_t modelCategory, std::uint32_t modelId);
};

}  // namespace Norwend::Zoz
