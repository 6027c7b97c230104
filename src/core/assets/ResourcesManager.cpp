/*
 * Turns ids, names and table entries into relative paths and passes them to ResourceStore through
 * two Load helpers, one that returns at once and one that answers through a callback. A few
 * loaders go round these helpers, to read program files directly or to hand the caller a bundle to
 * keep open. The code also holds a set of common bundles open, guarded by a flag and released
 * through a stored action. Lastly it brings up a world's master data in a fixed order: source
 * address, manifest, additional information, then two files that DatabaseAsset reads. Failures on
 * that way are reported as false through onComplete.
 */
#include "ResourcesManager.h"

#include <algorithm>

#include "core/WindowIndex.h"
#include "core/assets/AssetBundleManager.h"
#include "core/assets/AssetBundlePath.h"
#include "core/assets/ResourcesPath.h"
#include "core/settings/PlatformConfigs.h"
#include "engine/Effects.h"
#include "engine/Log.h"
#include "engine/Rendering.h"
#include "engine/Until.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/IconData.h"
#include "masterdata/lookups/Maps.h"

namespace Game::NewResources {

using AssetBundles::AssetBundleManager;
using Norwend::Zoz::DatabaseAsset;
using Norwend::Zoz::ResourcesPath;
using Norwend::Zoz::ResourceStore;

namespace {

// Null comes back without a store, and also when the asset found is not a T. Nothing is waited
// for, so an asset in a bundle that isn't loaded yet is not fetched by this.
template <class T>
Shared<T> Load(const std::string& path) {
    const auto store = ResourceStore::Instance();
    return store ? store->LoadResource<T>(path) : nullptr;
}

// An empty path or a missing store is answered with null inside the call. Loaders below rely on
// this and pass an empty path when there is nothing to load.
template <class T>
void Load(const std::string& path, const Callback<Shared<T>>& answer) {
    const auto store = ResourceStore::Instance();
    if (store && !path.empty())
        store->LoadResourceAsync<T>(path, answer);
    else
        answer(nullptr);
}

// An entry without a path gives an empty text instead of a bare ".prefab", so that Load answers
// null without asking the store. The path must point to a string, even if only to an empty one.
std::string TemplatePath(const TemplateEntry& entry) {
    return *entry.path ? std::string(entry.path) + ".prefab" : "";
}

// Each path only stands for the bundle it lies in: LoadAssetBundles turns it into a bundle name
// and drops repeated names. The list is built at the first call and kept, so the reference that is
// returned stays valid.
const std::vector<std::string>& CommonAssetPaths() {
    static const auto paths = [] {
        std::vector<std::string> all{
            "Action/ACT_FIELD_CHARA_COMMON.txt",
            "Camera/0101.anim",
            "Chara/410/0001/prefab/CP_410_0001_00.prefab",
            "Draw/Cubemap/Cubemap.tga",
            "Draw/Ocean/Ocean.shader",
            "Draw/PostEffect/FXAA_Vignette.shader",
            "Draw/Shaders/Norwend_Chara.cginc",
            "Draw/PostEffect/CameraMotionBlur.mat",
            "UI/Font/Reference/NormalFont.prefab",
            "UI/Parts_Common/Atlas/cmn_font01.prefab",
            "UI/Parts_Common/Anim/DramaEffect/DramaExplosionShake.anim",
            "UI/Parts_Common/Window/GameMenu.prefab",
            "Sound/Se/10/sep10070.prefab",
        };
        // Effects are listed by id, as their paths come from ResourcesPath and aren't spelled out
        // here.
        for (const int id : {990001000, 360002011, 10102011, 10103110, 60001011, 60002011, 70001011})
            all.push_back(ResourcesPath::GetEffectPath(id));
        return all;
    }();
    return paths;
}

}  // namespace

// ---- Windows and interface parts

void ResourcesManager::DataLoad(WindowIndex index, const WhenLoaded<Prefab>& answer) {
    Load(TemplatePath(EntryOf(index)), answer);
}
void ResourcesManager::DataLoad(ResourceID id, const WhenLoaded<Prefab>& answer) {
    // For None the answer is never called. That differs from an entry with an empty path, which is
    // answered with null, so a caller must not wait for an answer to None.
    if (id != ResourceID::None)
        Load(TemplatePath(EntryOf(id)), answer);
}

// ---- Characters and what they carry

Shared<Prefab> ResourcesManager::LoadAvatarBaseModel(std::uint32_t modelType) {
    return Load<Prefab>(ResourcesPath::AvatarBaseModelPath(modelType));
}
Shared<Prefab> ResourcesManager::LoadAllyBaseModel(std::uint32_t modelType, std::uint32_t modelCategory) {
    return Load<Prefab>(ResourcesPath::AllyBaseModelPath(modelType, modelCategory));
}
Shared<Prefab> ResourcesManager::LoadAvatarModelParts(std::uint32_t id, std::uint32_t modelType) {
    return Load<Prefab>(ResourcesPath::AvatarModelPartsPath(id, modelType));
}
Shared<Prefab> ResourcesManager::LoadAllyModel(std::uint32_t modelType, std::uint32_t modelCategory, std::uint32_t id) {
    return Load<Prefab>(ResourcesPath::AllyModelPath(modelType, modelCategory, id));
}
Shared<Prefab> ResourcesManager::LoadAllyModel(std::uint32_t modelType, std::uint32_t modelCategory,
                                               std::uint32_t partCategory, std::uint32_t partIndex,
                                               std::uint32_t variation) {
    return Load<Prefab>(ResourcesPath::AllyModelPath(modelType, modelCategory, partCategory, partIndex, variation));
}
Shared<Prefab> ResourcesManager::LoadWeapon(std::uint32_t id) {
    return Load<Prefab>(ResourcesPath::WeaponPath(id));
}
Shared<Prefab> ResourcesManager::LoadPartWeapon(std::uint32_t id, std::uint32_t modelType,
                                                std::uint32_t modelCategory) {
    return Load<Prefab>(ResourcesPath::PartWeaponPath(id, modelType, modelCategory));
}
Shared<Prefab> ResourcesManager::LoadCap(std::int32_t cap, std::uint32_t modelType) {
    return Load<Prefab>(ResourcesPath::CapPath(cap, modelType));
}
Shared<Prefab> ResourcesManager::LoadAccessory(std::int32_t accessory, std::uint32_t modelType) {
    return Load<Prefab>(ResourcesPath::AccessoryPath(accessory, modelType));
}
Shared<Prefab> ResourcesManager::LoadFace(std::int32_t faceType, std::uint32_t modelType) {
    return Load<Prefab>(ResourcesPath::FacePath(faceType, modelType));
}
Shared<Prefab> ResourcesManager::LoadHairstyle(std::int32_t hairstyleType, std::uint32_t modelType) {
    return Load<Prefab>(ResourcesPath::HairstylePath(hairstyleType, modelType));
}
// The path depends on the face and the model type as well as on the colour, so the same colour can
// lead to different textures.
Shared<Texture> ResourcesManager::LoadEye(std::uint32_t eyeColorType, std::int32_t faceType, std::uint32_t modelType) {
    return Load<Texture>(ResourcesPath::EyeColorPath(eyeColorType, faceType, modelType));
}
Shared<Prefab> ResourcesManager::LoadBlankPlayer() {
    return Load<Prefab>(ResourcesPath::BlankPlayerPath());
}
Shared<Prefab> ResourcesManager::LoadAllInOneTypeModel(std::uint32_t modelType, std::uint32_t modelCategory,
                                                       std::uint32_t variation) {
    return Load<Prefab>(ResourcesPath::AllInOneModelPath(modelType, modelCategory, variation));
}
Shared<Prefab> ResourcesManager::LoadNorwendModel(std::uint32_t modelType, std::uint32_t modelCategory,
                                                  std::uint32_t modelId, std::uint32_t variation) {
    return Load<Prefab>(ResourcesPath::NorwendModelPath(modelType, modelCategory, modelId, variation));
}
Shared<Prefab> ResourcesManager::LoadNorwendFacilityModel(std::uint32_t modelType, std::uint32_t modelCategory,
                                                          std::uint32_t modelId, std::uint32_t variation) {
    return Load<Prefab>(ResourcesPath::NorwendFacilityModelPath(modelType, modelCategory, modelId, variation));
}
Shared<Prefab> ResourcesManager::LoadPartMobTypeModel(std::uint32_t modelType, std::uint32_t modelCategory,
                                                      std::uint32_t variation, std::uint32_t partIndex) {
    return Load<Prefab>(ResourcesPath::PartMobModelPath(modelType, modelCategory, variation, partIndex));
}
Shared<Prefab> ResourcesManager::LoadLocationWallModel(std::uint32_t id) {
    return Load<Prefab>(ResourcesPath::LocationWallModelPath(id));
}
Shared<Asset> ResourcesManager::LoadPlayerAnimationClip(const std::string& motionPath) {
    // The path is used as it comes, so it has to be relative and include the extension. Asking for
    // a plain Asset leaves the check of the type to the caller.
    return Load<Asset>(motionPath);
}
Shared<TextAsset> ResourcesManager::LoadActionData(const std::string& path) {
    return Load<TextAsset>(path);
}
Shared<Prefab> ResourcesManager::MakeDebugBattleCharacterInfo() {
    // Read straight from the program's files: neither the cache, nor the copy for a variant, nor a
    // bundle is looked at.
    return std::dynamic_pointer_cast<Prefab>(
        Assets::LoadFile("UI/Parts_Common/Prefab/DebugBattleCharacterInfo.prefab"));
}

// ---- Effects, sounds, scenes

void ResourcesManager::LoadEffect(std::int32_t id, const Callback<Shared<Prefab>>& onResult) {
    Load(ResourcesPath::GetEffectPath(id), onResult);
}

// Effects name their files without an extension, so "abc" is loaded as "abc.bytes". The result is
// needed at once, so a file from a bundle can be found only while that bundle is loaded.
static Shared<TextAsset> OnEffectLoadResourceEvent(const std::string& fileName) {
    return Load<TextAsset>(fileName + ".bytes");
}
void ResourcesManager::InitializeEffectLoadEvent() {
    // A free function is handed over, so the hook doesn't depend on how long this manager lives.
    EffectInstance::loadFile = &OnEffectLoadResourceEvent;
}

void ResourcesManager::LoadConditionMaterial(const std::string& filename, const Callback<Shared<Material>>& onResult) {
    // The store shares one material among all who ask for the path. Each caller gets a copy of its
    // own here, so changing it doesn't alter the cached one. When the material is missing,
    // onResult is not called at all.
    const Callback<Shared<Material>> copy(this, [onResult](const Shared<Material>& material) {
        if (material)
            onResult(Shared<Material>::Make(*material));
    });
    Load(ResourcesPath::GetConditionMaterialPath(filename), copy);
}

void ResourcesManager::LoadBlockArtData(const std::string& fullPath, const Callback<Shared<Asset>>& onResult) {
    // The store knows assets by relative path, so the full path is shortened first. Passed on as
    // it is, it would miss the cache and get the root path put in front a second time.
    Load(AssetBundlePath::ToRelativePath(fullPath), onResult);
}
void ResourcesManager::LoadCutsceneData(const std::string& fullPath, const Callback<Shared<Asset>>& onResult) {
    Load(AssetBundlePath::ToRelativePath(fullPath), onResult);
}

Shared<Asset> ResourcesManager::LoadMixer(std::int32_t id) {
    // Goes to Assets directly and returns at once, so the store's cache and bundles play no part.
    // The extension is added here because the path builder's result is used without one.
    return Assets::Load(ResourcesPath::GetMixerResourcePath(id) + ".mixer");
}
void ResourcesManager::LoadSE(std::int32_t id, const WhenLoaded<Asset>& answer) {
    // Id 0 means no sound. It becomes an empty path, which Load answers with null inside the call,
    // so the caller gets its answer in this case too.
    Load(id ? ResourcesPath::GetSEResourcePath(id) : "", answer);
}
void ResourcesManager::LoadVoice(std::int32_t id, const WhenLoaded<Asset>& answer) {
    Load(id ? ResourcesPath::GetVoiceResourcePath(id) : "", answer);
}
void ResourcesManager::LoadBGM(std::int32_t id, const Callback<Shared<Asset>, Callback<>>& onResult) {
    // Music comes with an action that keeps its bundle open until it is run or dropped, so the
    // caller has to keep it while the music plays. This way the asset isn't put into the store's
    // cache. Id 0 or a missing store gives null and an empty action.
    if (const auto store = ResourceStore::Instance(); id && store)
        store->LoadAssetBundleWithResourceAsync(ResourcesPath::GetBGMResourcePath(id), onResult);
    else
        onResult(nullptr, {});
}

// ---- Pictures

void ResourcesManager::LoadIconTex(const NorwendData::IconData& data, const WhenLoaded<Texture>& answer) {
    // The texture is the one in the store's cache, shared with everyone who asks for the same
    // picture. A change made to it would show up for all of them.
    Load(ResourcesPath::GetIconTexPath(data.type, data.code), answer);
}
void ResourcesManager::LoadBannerTex(const NorwendData::IconData& data, const WhenLoaded<Texture>& answer) {
    Load(ResourcesPath::GetBannerTexPath(data.type, data.code), answer);
}
void ResourcesManager::LoadMinimapTexture(std::uint32_t minimapId, const WhenLoaded<Texture>& answer) {
    Load(ResourcesPath::GetMinimapTexPath(minimapId), answer);
}
void ResourcesManager::LoadPictureDescriptionDisplay(std::int32_t id, const WhenLoaded<Texture>& answer) {
    Load(ResourcesPath::GetPictureDescriptionPath(id), answer);
}
void ResourcesManager::LoadLoadingImage(std::int32_t id, const WhenLoaded<Texture>& answer) {
    Load(ResourcesPath::GetLoadingImagePath(id), answer);
}
void ResourcesManager::LoadLoadingImage(const std::string& seasonName, const WhenLoaded<Texture>& answer) {
    Load(ResourcesPath::GetLoadingImagePath(seasonName), answer);
}
void ResourcesManager::LoadHollowbardsGalleryTexture(std::uint32_t id, const WhenLoaded<Texture>& answer) {
    Load(ResourcesPath::GetHollowbardsGalleryTexturePath(id), answer);
}
void ResourcesManager::LoadDungeonTitleTexture(const std::string& fileName, const WhenLoaded<Texture>& answer) {
    Load(ResourcesPath::GetDungeonTitleTexturePath(fileName), answer);
}
void ResourcesManager::LoadTowerTitleTexture(const std::string& fileName, const WhenLoaded<Texture>& answer) {
    Load(ResourcesPath::GetTowerTitleTexturePath(fileName), answer);
}
void ResourcesManager::LoardTowerBackgroundTexture(const std::string& fileName, const WhenLoaded<Texture>& answer) {
    Load(ResourcesPath::GetTowerBackgroundTexturePath(fileName), answer);
}
void ResourcesManager::LoadBoxLotteryBackGroundTexture(std::uint32_t boxcode, const WhenLoaded<Texture>& answer) {
    Load(ResourcesPath::GetBoxLotteryBackGroundPath(boxcode), answer);
}

std::string ResourcesManager::GetAttributeSpriteName(NorwendData::ATTRIBUTE attribute) {
    static constexpr const char* names[] = {"normal", "earth", "water", "fire", "wind", "light", "dark"};
    // As an unsigned number a negative value becomes very large, so one comparison catches both
    // ends of the range. The names must stay in the order of the enum's values: 3 gives
    // "attribute_fire", while 7 is past the end and gives "attribute_attribute_max".
    const auto number = static_cast<unsigned>(attribute);
    return std::string("attribute_") + (number < std::size(names) ? names[number] : "attribute_max");
}

// ---- Parts of windows that the content defines

void ResourcesManager::LoadMapTemplate(std::uint32_t mapRegionCode, const WhenLoaded<Prefab>& answer) {
    // Takes two steps, from the region code to the template's name in the map table and from there
    // to the path. As with the other templates below, the answer can come inside the call or some
    // frames later, when a bundle has to be opened first.
    Load(ResourcesPath::GetAreaMapPath(Norwend::Zoz::MapRegionTableHelper::GetTemplateName(mapRegionCode)), answer);
}
void ResourcesManager::LoadEventMapTemplate(std::uint32_t eventCode, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetEventMapPath(eventCode), answer);
}
void ResourcesManager::LoadMapNorwendIconTemplate(std::uint32_t modelId, std::uint32_t variation,
                                                  const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetMapNorwendIconPath(modelId, variation), answer);
}
void ResourcesManager::LoadFont(const std::string& name, const WhenLoaded<Prefab>& answer) {
    // The name may contain a folder: "Reference/NormalFont" becomes
    // "UI/Font/Reference/NormalFont.prefab", which is also among the common assets.
    Load("UI/Font/" + name + ".prefab", answer);
}
void ResourcesManager::LoadTitleImageTemplate(const std::string& seasonName, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetTitleImageTemplatePath(seasonName), answer);
}
void ResourcesManager::LoadBannerTemplate(std::uint64_t bannerId, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetBannerTemplatePath(bannerId), answer);
}
void ResourcesManager::LoadEventBonusTemplate(std::uint64_t eventId, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetEventBonusTemplatePath(eventId), answer);
}
void ResourcesManager::LoadEventMapBannerTemplate(std::uint64_t bannerId, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetEventMapBannerTemplatePath(bannerId), answer);
}
void ResourcesManager::LoadColosseumMapBannerTemplate(std::uint32_t bannerId, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetColosseumMapBannerTemplatePath(bannerId), answer);
}
void ResourcesManager::LoadColosseumMapInfoTemplate(std::uint32_t id, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetColosseumMapInfoTemplatePath(id), answer);
}
void ResourcesManager::LoadWorldChallengeBgTemplate(std::uint32_t id, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetWorldChallengeBgTemplatePath(id), answer);
}
void ResourcesManager::LoadEventInfoTitleTemplate(std::uint32_t id, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetEventInfoTitleTemplatePath(id), answer);
}
void ResourcesManager::LoadEventInfoPageTemplate(std::uint32_t id, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetEventInfoPageTemplatePath(id), answer);
}
void ResourcesManager::LoadGpsBannerTemplate(std::uint64_t bannerId, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetGpsBannerTemplatePath(bannerId), answer);
}
void ResourcesManager::LoadGpsInfoTemplate(std::uint64_t id, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetGpsInfoTemplatePath(id), answer);
}
void ResourcesManager::LoadGpsMapTemplate(std::uint64_t mapId, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetGpsMapTemplatePath(mapId), answer);
}
void ResourcesManager::LoadEventAchievementBannerTemplate(std::uint64_t bannerId, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetEventAchievementBannerTemplatePath(bannerId), answer);
}
void ResourcesManager::LoadRaidPartsTemplate(std::uint32_t raidType, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetRaidPartsTemplatePath(raidType), answer);
}
void ResourcesManager::LoadRaidWeeklyCellTemplate(std::uint32_t monsterType, const WhenLoaded<Prefab>& answer) {
    Load(ResourcesPath::GetRaidWeeklyCellTemplatePath(monsterType), answer);
}

// ---- Bundles that stay open all through the field

Routine ResourcesManager::OpenCommonBundles(std::vector<std::string> paths) {
    // The flag is set before any waiting, so a second call made while the bundles are still
    // opening does nothing. Both lists share it: whichever is opened first stays the only one
    // until UnloadAlwaysOpenAssetbundle.
    if (std::exchange(isLoadedCommonAssets_, true))
        co_return;
    const Callback<Callback<>> keep(this, [this](Callback<> unload) {
        // The flag is looked at again when the bundles have arrived. If it was cleared meanwhile,
        // the unloading found no action to run, so the action has to run here or the bundles would
        // stay open.
        if (isLoadedCommonAssets_)
            commonAssetsUnloadAction_ = std::move(unload);
        else
            unload();  // closed while they were still opening
    });
    // The store is null outside a running game, so this routine may only be run inside one.
    co_await ResourceStore::Instance()->LoadAssetBundles(paths, keep);
}
Routine ResourcesManager::LoadAlwaysOpenAssetbundle() {
    return OpenCommonBundles(CommonAssetPaths());
}
Routine ResourcesManager::LoadEventSceneAlwaysOpenAssetbundle() {
    // Five entries of the common list. If the common bundles are already open, this call changes
    // nothing, because the flag is set.
    return OpenCommonBundles({"Action/ACT_FIELD_CHARA_COMMON.txt", "Chara/410/0001/prefab/CP_410_0001_00.prefab",
                              "Draw/Cubemap/Cubemap.tga", "Draw/Shaders/Norwend_Chara.cginc",
                              ResourcesPath::GetEffectPath(990001000)});
}
void ResourcesManager::UnloadAlwaysOpenAssetbundle() {
    // Cleared before the action runs, so that bundles still on their way are given back on
    // arrival. If none have arrived yet, there is no stored action to run.
    isLoadedCommonAssets_ = false;
    CallOnce(commonAssetsUnloadAction_);
}

// ---- The chosen world's master data

// What has stopped arriving isn't waited for any more.
static void GiveUp(const ResourcesManager::WorldDataSteps& steps) {
    // The queue is emptied only after a stall. Other failures leave it alone, and in both cases
    // the caller is told last.
    if (AssetBundleManager::HasStalled())
        AssetBundleManager::ClearDownloadQueue();
    steps.onComplete(false);
}
Routine ResourcesManager::LoadDatabaseAssetWithInitialize(std::string cdnUrl, WorldDataSteps steps) {
    // The address has to be set before Initialize, which starts the work on the manifest.
    AssetBundleManager::SetSourceAssetBundleURL(cdnUrl);
    auto manifest = AssetBundleManager::Initialize();
    // Both checks refer to the variable manifest, not to the operation it holds now, so they also
    // serve the second attempt below. A stall ends the wait as well, which is why isHere then
    // tests for a manifest that is done and hasn't failed.
    const auto isOver = [&] { return manifest->IsDone() || AssetBundleManager::HasStalled(); };
    const auto isHere = [&] { return manifest->IsDone() && !manifest->HasFailed(); };
    co_await Until(isOver);
    // There is at most one second attempt, and only if the manager has other files to fall back
    // to.
    if (!isHere() && AssetBundleManager::FallBackToUsualFiles()) {
        manifest = AssetBundleManager::Initialize();
        co_await Until(isOver);
    }
    if (!isHere())
        co_return GiveUp(steps);
    // Shared with the callback, so the value stays valid for it however long it is kept. It starts
    // as true and turns false only when the waiting was given up.
    const auto isDescribed = std::make_shared<bool>(true);
    const Callback<> onGivenUp(this, [isDescribed] { *isDescribed = false; });
    co_await AssetBundleManager::WithPatience(AssetBundleManager::InitializeAdditionalInfo(), onGivenUp);
    if (!*isDescribed)
        co_return GiveUp(steps);
    AssetBundleManager::SetAssetBundleCachingDiskSpace();
    // Sent once manifest and additional information are in, and before the master files are asked
    // for.
    steps.onContentKnown();
    co_await LoadDatabaseAsset(steps);
}

namespace {

// Each file has a slot of its own because the answers can come in either order. A null counts as
// arrived too, so the loop that waits for two answers still ends, and Take sorts out what is
// missing.
struct MasterFiles : Tracked {
    Shared<Asset> first, second;
    int arrived = 0;
    void OnFirst(Shared<Asset> file) {
        first = std::move(file);
        ++arrived;
    }
    void OnSecond(Shared<Asset> file) {
        second = std::move(file);
        ++arrived;
    }
};

bool Take(const MasterFiles& files) {
    const auto first = std::dynamic_pointer_cast<TextAsset>(files.first);
    const auto second = std::dynamic_pointer_cast<TextAsset>(files.second);
    if (!first || !second)
        return false;
    // Data that can't be read is logged and becomes false, so the routine goes on to report it
    // instead of ending with the exception.
    try {
        DatabaseAsset::GetInstance().Deserialize(first->bytes, second->bytes);
        return true;
    } catch (const std::exception&) {
        Log::Caught("master data");
        return false;
    }
}

}  // namespace

Routine ResourcesManager::LoadDatabaseAsset(WorldDataSteps steps) {
    static constexpr const char* kFirst = GlobalConstants::NORWEND_DATA_PATH;
    static constexpr const char* kSecond = GlobalConstants::NORWEND_DATA_PATH_2;
    const auto store = ResourceStore::Instance();
    const auto files = std::make_shared<MasterFiles>();
    // Both requests are made before the downloads are counted, so that what they put in the queue
    // is part of the total.
    store->LoadResourceAsync(kFirst, ResourceStore::OnAsset(files.get(), &MasterFiles::OnFirst));
    store->LoadResourceAsync(kSecond, ResourceStore::OnAsset(files.get(), &MasterFiles::OnSecond));
    // Equal shares for the downloads, of which the one in front has a part.
    const int downloads = AssetBundleManager::GetDownloadCount();
    while (files->arrived < 2) {
        if (AssetBundleManager::HasStalled())
            co_return GiveUp(steps);
        // With 3 downloads at the start, one finished and the next half done, the share is 0.33
        // and the progress 0.33 * 1.5 = 0.495. The lower limit of 1 avoids a division by zero when
        // nothing has to be downloaded.
        const float share = 0.99f / static_cast<float>(std::max(downloads, 1));
        const auto finished = static_cast<float>(downloads - AssetBundleManager::GetDownloadCount());
        // If downloads are added later, finished can become negative, and the clamp keeps the
        // progress at 0. The upper limit leaves the last hundredth for reading the files.
        steps.onProgress(std::clamp(share * (finished + AssetBundleManager::GetDownloadProgress()), 0.0f, 0.99f));
        co_await NextFrame();
    }
    // Once read, the files themselves are of no more use.
    store->Clear(kFirst);
    store->Clear(kSecond);
    // files still refers to both assets, so clearing them from the store doesn't take them away
    // before they are read.
    const bool taken = Take(*files);
    steps.onComplete(taken);
}

void ResourcesManager::ReleaseAllResources(bool clearCache) {
    // clearCache decides only about the cached assets. OnReleased is raised in every case, and
    // after the clearing, so whoever listens and loads again doesn't get the old entries.
    if (const auto store = ResourceStore::Instance(); store && clearCache)
        store->Clear();
    OnReleased.Raise();
}

}  // namespace Game::NewResources
