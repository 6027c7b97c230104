/*
 * Works out which files a character needs and has the store load them. The path helpers turn a
 * look or a list of motion ids into asset paths, and the Preload routines hand these to the store
 * and wait. Avatars and allies take two steps, because the settings on their base model decide
 * which further files are wanted: the base is loaded, made for a moment, asked and destroyed, and
 * then the full list is loaded. Other models need one path, and motions one path for each id.
 * PreloadModel and PreloadModelMotion choose the routine by the kind that the model type stands
 * for.
 */
#include "ResourcesLoadHelper.h"

#include "characters/parts/CharacterBaseModelSetting.h"
#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "engine/Scene.h"
#include "engine/Until.h"
#include "masterdata/CHARA_MODEL_PART_CATEGORY.h"
#include "masterdata/lookups/Characters.h"

namespace Norwend::Zoz {

using Category = NorwendData::CHARA_MODEL_PART_CATEGORY;
using Path = ResourcesPath;
static constexpr Category kHair{11};  // no row can hide it

// Moves the strings over, so `more` is used up. It is taken by value, and a temporary list is
// passed without a copy.
static void Append(AssetPathList& paths, AssetPathList more) {
    paths.insert(paths.end(), std::make_move_iterator(more.begin()), std::make_move_iterator(more.end()));
}

// ---- Paths

AssetPathList ResourcesPathHelper::GetAvatarModelRequirePaths(const AvatarLook& look,
                                                              const CharacterBaseModelSetting& settings) {
    // Base, body, face and hairstyle are listed for every avatar. The base has to be among them
    // only for completeness, as PreloadAvatarModel has loaded it before it can have the settings.
    const auto type = look.modelType;
    AssetPathList paths{Path::AvatarBaseModelPath(type), Path::AvatarModelPartsPath(look.body, type),
                        Path::FacePath(look.face, type)};
    // Tested for presence, not for zero: colour 0 still gives a path. Cap and accessory are plain
    // numbers, where 0 means none.
    if (look.eyeColor)
        paths.push_back(Path::EyeColorPath(*look.eyeColor, look.face, type));
    paths.push_back(Path::HairstylePath(look.hairstyle, type));
    if (look.cap)
        paths.push_back(Path::CapPath(look.cap, type));
    if (look.accessory)
        paths.push_back(Path::AccessoryPath(look.accessory, type));
    Append(paths, GetWeaponRequirePaths(look.weapons, type, look.modelCategory, settings));
    return paths;
}

AssetPathList ResourcesPathHelper::GetAllyModelRequirePaths(const ModelLook& look,
                                                            const CharacterBaseModelSetting& settings) {
    AssetPathList paths{Path::AllyBaseModelPath(look.modelType, look.modelCategory)};
    // Two things can keep a part out: the display setting of the look, asked here, and for some
    // parts also a switch in the base model's settings.
    const auto isShown = [&](Category part) {
        return PersonTableHelper::IsShowPartCategory(look.partCategoryDisplaySetting, part);
    };
    const auto add = [&](Category part, std::uint32_t index, std::uint32_t variation) {
        paths.push_back(Path::AllyModelPath(look.modelType, look.modelCategory, static_cast<std::uint32_t>(part), index,
                                            variation));
    };
    // Body and additional parts have the fixed index 1 and differ by variation, faces and hair
    // have their own index and variation 0. With variation 3 and faceIndex 5, the body is asked
    // for as (1, 3) and the face as (5, 0).
    if (isShown(Category::BODY))
        add(Category::BODY, 1, look.variation);
    if (settings.useFaceModelForHero && isShown(Category::FACE_1))
        add(Category::FACE_1, look.faceIndex, 0);
    // Only the base model's setting counts here; the display setting isn't asked.
    if (settings.useHairModelForHero)
        add(kHair, look.hairIndex, 0);
    for (const auto part : {Category::ADDITIONAl_1, Category::ADDITIONAl_2})
        if (isShown(part))
            add(part, 1, look.variation);
    // Uses the same faceIndex as FACE_1, so the two parts of a face can't be chosen apart.
    if (settings.useAdditionalFaceModelForHero && isShown(Category::FACE_2))
        add(Category::FACE_2, look.faceIndex, 0);
    // These are whole part numbers, not an index within a category, so they go to the shorter form
    // of AllyModelPath. Zero means that nothing is worn.
    for (const auto part : {look.cap, look.accessory})
        if (part)
            paths.push_back(Path::AllyModelPath(look.modelType, look.modelCategory, part));
    Append(paths, GetWeaponRequirePaths(look.weapons, look.modelType, look.modelCategory, settings));
    return paths;
}

// A weapon is a part of the character's model, or hangs in a socket that its model may have.
AssetPathList ResourcesPathHelper::GetWeaponRequirePaths(const std::vector<std::uint32_t>& weapons,
                                                         std::uint32_t modelType, std::uint32_t modelCategory,
                                                         const CharacterBaseModelSetting& settings) {
    constexpr std::uint32_t kSocketUnit = 1'000'000;
    AssetPathList paths;
    // An id of 0 is an empty place. Part weapons are tested first and need no socket. For the
    // others the millions of the id name the socket: 3'000'012 / 1'000'000 is 3, so without a
    // socket 3 the weapon is left out and its file isn't loaded.
    for (const auto id : weapons)
        if (id && Path::IsPartWeapon(id))
            paths.push_back(Path::PartWeaponPath(id, modelType, modelCategory));
        else if (id && settings.GetSocket(id / kSocketUnit))
            paths.push_back(Path::WeaponPath(id));
    return paths;
}

// One path for each id, in the same order and with duplicates kept. An empty list of ids gives an
// empty list of paths.
template <class F>
static AssetPathList ForEach(const MotionIds& motionIds, F path) {
    AssetPathList paths;
    for (const auto id : motionIds)
        paths.push_back(path(static_cast<std::uint32_t>(id)));
    return paths;
}

AssetPathList ResourcesPathHelper::GetPlayerMotionRequirePaths(const MotionIds& motionIds, std::uint32_t modelType,
                                                               std::uint32_t modelCategory, std::uint32_t motionType) {
    return ForEach(motionIds,
                   [=](auto id) { return Path::PlayerMotionPath(modelType, modelCategory, motionType, id); });
}

// ---- Loading

namespace {

// Shared between the waiting routine and the store's callback.
struct Arrival : Tracked {
    bool isComplete = false;
};

// Asks what the base model has. One that isn't there has no parts of its own and no sockets.
template <class F>
AssetPathList WithSettings(const std::string& baseModel, F paths) {
    // The base model must have been preloaded, as both callers do. If it still can't be had, an
    // empty object is asked instead, so that `paths` gets settings in either case.
    const auto prefab = ResourceStore::Instance()->LoadResource<Prefab>(baseModel);
    auto& root = currentScene->Root();
    const Ref<SceneObject> model = prefab ? prefab->Make(root, false) : root.AddChild("Missing model");
    // The settings belong to the object that is destroyed next, so `paths` must return finished
    // strings and keep no reference to them.
    AssetPathList result = paths(CharacterBaseModelSetting::Of(*model));
    model->DestroyNow();
    return result;
}

}  // namespace

Routine ResourcesLoadHelper::Preload(AssetPathList paths) {
    // The callback gets a plain pointer, which doesn't keep the flag alive; the shared pointer in
    // this routine does.
    const auto arrival = std::make_shared<Arrival>();
    const Callback<> onCompleted(arrival.get(), [state = arrival.get()] { state->isComplete = true; });
    ResourceStore::Instance()->PreloadMultipleAsync(paths, onCompleted);
    // Because a flag is polled, it doesn't matter whether the store reports back before or after
    // the wait begins. The capture by reference holds, as `arrival` stays in the routine's frame
    // during the wait.
    co_await Until([&] { return arrival->isComplete; });
}

// Not a coroutine itself: it hands on the routine of the chosen kind. A kind without a case of its
// own counts as all in one, with the face, hair and weapons of the look unused.
Routine ResourcesLoadHelper::PreloadModel(ModelLook look) {
    switch (Path::ModelTypeToKind(look.modelType)) {
        case MODEL_KIND::PARTS_MOB:
            return PreloadPartsMobModel(look.modelType, look.modelCategory, look.variation, look.partIndex);
        case MODEL_KIND::ALLY:
            return PreloadAllyModel(std::move(look));
        default:
            return PreloadAllInOneModel(look.modelType, look.modelCategory, look.variation);
    }
}

// `look` is taken by value because it is read again after the first wait.
Routine ResourcesLoadHelper::PreloadAvatarModel(AvatarLook look) {
    const std::string baseModel = Path::AvatarBaseModelPath(look.modelType);
    AssetPathList paths(1, baseModel);
    co_await Preload(paths);
    // Replaces the list with the full one. The base model is in it once more, now along with the
    // parts that its settings ask for.
    paths = WithSettings(baseModel, [&](const auto& settings) {
        return ResourcesPathHelper::GetAvatarModelRequirePaths(look, settings);
    });
    co_await Preload(paths);
}

// The same two steps as for an avatar. Here the base path depends on the category too.
Routine ResourcesLoadHelper::PreloadAllyModel(ModelLook look) {
    const std::string baseModel = Path::AllyBaseModelPath(look.modelType, look.modelCategory);
    AssetPathList paths(1, baseModel);
    co_await Preload(paths);
    paths = WithSettings(
        baseModel, [&](const auto& settings) { return ResourcesPathHelper::GetAllyModelRequirePaths(look, settings); });
    co_await Preload(paths);
}

// Loads a single part without asking the settings or the display setting, so the caller decides
// whether the part is wanted. This and the following functions build the list at once and pass it
// on by value, so none of their arguments has to outlive the call.
Routine ResourcesLoadHelper::PreloadAllyModelBodyParts(std::uint32_t modelType, std::uint32_t modelCategory,
                                                       std::uint32_t partCategory, std::uint32_t partIndex,
                                                       std::uint32_t variation) {
    return Preload({Path::AllyModelPath(modelType, modelCategory, partCategory, partIndex, variation)});
}
Routine ResourcesLoadHelper::PreloadAllyBaseModel(std::uint32_t modelType, std::uint32_t modelCategory) {
    return Preload({Path::AllyBaseModelPath(modelType, modelCategory)});
}
Routine ResourcesLoadHelper::PreloadPartsMobModel(std::uint32_t modelType, std::uint32_t modelCategory,
                                                  std::uint32_t variation, std::uint32_t partIndex) {
    return Preload({Path::PartMobModelPath(modelType, modelCategory, variation, partIndex)});
}
Routine ResourcesLoadHelper::PreloadAllInOneModel(std::uint32_t modelType, std::uint32_t modelCategory,
                                                  std::uint32_t variation) {
    return Preload({Path::AllInOneModelPath(modelType, modelCategory, variation)});
}
Routine ResourcesLoadHelper::PreloadNorwendModel(std::uint32_t modelType, std::uint32_t modelCategory,
                                                 std::uint32_t modelId, std::uint32_t variation) {
    return Preload({Path::NorwendModelPath(modelType, modelCategory, modelId, variation)});
}
Routine ResourcesLoadHelper::PreloadNorwendFacilityModel(std::uint32_t modelType, std::uint32_t modelCategory,
                                                         std::uint32_t modelId, std::uint32_t variation) {
    return Preload({Path::NorwendFacilityModelPath(modelType, modelCategory, modelId, variation)});
}

// ---- Loading movements

Routine ResourcesLoadHelper::PreloadModelMotion(MotionIds motionIds, std::uint32_t modelType,
                                                std::uint32_t modelCategory, std::uint32_t motionType) {
    switch (Path::ModelTypeToKind(modelType)) {
        case MODEL_KIND::PARTS_MOB:
            // Motions of these mobs don't depend on motionType, so it is dropped here.
            return PreloadPartsMobModelMotion(std::move(motionIds), modelType, modelCategory);
        case MODEL_KIND::ALLY:
            return PreloadAllyModelMotion(std::move(motionIds), modelType, modelCategory, motionType);
        default:
            return PreloadAllInOneModelMotion(std::move(motionIds), modelType, modelCategory, motionType);
    }
}
// Also serves allies, through PreloadAllyModelMotion.
Routine ResourcesLoadHelper::PreloadPlayerModelMotion(MotionIds motionIds, std::uint32_t modelType,
                                                      std::uint32_t modelCategory, std::uint32_t motionType) {
    return Preload(ResourcesPathHelper::GetPlayerMotionRequirePaths(motionIds, modelType, modelCategory, motionType));
}
Routine ResourcesLoadHelper::PreloadPartsMobModelMotion(MotionIds motionIds, std::uint32_t modelType,
                                                        std::uint32_t modelCategory) {
    return Preload(ForEach(motionIds, [=](auto id) { return Path::PartMobMotionPath(modelType, modelCategory, id); }));
}
Routine ResourcesLoadHelper::PreloadAllInOneModelMotion(MotionIds motionIds, std::uint32_t modelType,
                                                        std::uint32_t modelCategory, std::uint32_t motionType) {
    // Mind the order: here the id comes before motionType, in PlayerMotionPath after it. Both are
    // plain numbers, so the compiler wouldn't notice an exchange.
    return Preload(ForEach(
        motionIds, [=](auto id) { return Path::AllInOneMotionPath(modelType, modelCategory, id, motionType); }));
}
// modelId takes the place that motionType has for characters, and the id of the motion comes last.
Routine ResourcesLoadHelper::PreloadNorwendMotion(MotionIds motionIds, std::uint32_t modelType,
                                                  std::uint32_t modelCategory, std::uint32_t modelId) {
    return Preload(
        ForEach(motionIds, [=](auto id) { return Path::NorwendMotionPath(modelType, modelCategory, modelId, id); }));
}
Routine ResourcesLoadHelper::PreloadNorwendFacilityMotion(MotionIds motionIds, std::uint32_t modelType,
                                                          std::uint32_t modelCategory, std::uint32_t modelId) {
    return Preload(ForEach(
        motionIds, [=](auto id) { return Path::NorwendFacilityMotionPath(modelType, modelCategory, modelId, id); }));
}

}  // namespace Norwend::Zoz
