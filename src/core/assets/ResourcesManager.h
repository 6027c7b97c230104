#pragma once
#include "core/Instances.h"
#include "core/assets/ResourceStore.h"
#include "core/assets/TemplateTable.h"
#include "engine/Texture.h"
#include "masterdata/Forward.h"

class Material;

namespace NorwendData {
struct IconData;
enum class ATTRIBUTE : std::int32_t;
}  // namespace NorwendData

namespace Game::NewResources {

// Something that is being loaded. Whoever drops it, or keeps the next one in its place, hears no more of it:
//
//     icon_ = LoadHandle<Texture>::Make(Callback<Shared<Texture>>(this, &UIShopItemCell::SetIcon));
//     ResourcesManager::GetInstance().LoadIconTex(data.icon, icon_);
template <class T = Asset>
class LoadNotification : public Tracked {
public:
    explicit LoadNotification(const Callback<Shared<T>>& onResult = {}) : OnResult(onResult) {}
    Callback<Shared<T>> OnResult;
    void Result(Shared<T> asset) { CallOnce(OnResult, std::move(asset)); }
    bool IsLoading() const { return static_cast<bool>(OnResult); }
};
template <class T>
using LoadHandle = Shared<LoadNotification<T>>;

// Who is told: such a request, or a callback of somebody who wants each answer as long as he lives.
template <class T>
class WhenLoaded : public Callback<Shared<T>> {
public:
    using Callback<Shared<T>>::Callback;
    WhenLoaded(const Callback<Shared<T>>& onResult) : Callback<Shared<T>>(onResult) {}
    WhenLoaded(const LoadHandle<T>& request) : WhenLoaded(&*request, &LoadNotification<T>::Result) {}
};

// How the game asks for its assets: by the code of what they show. Paths and places are nobody else's business.
// Loaders with a result answer at once, with null for what neither the program nor an open bundle has; the others fetch
// what is missing and answer once, with null when it doesn't exist.
class ResourcesManager : public SingletonClass<ResourcesManager> {
public:
    ResourcesManager() { InitializeEffectLoadEvent(); }

    // ---- Windows and interface parts
    void DataLoad(WindowIndex index, const WhenLoaded<Prefab>& answer);
    void DataLoad(ResourceID id, const WhenLoaded<Prefab>& answer);  // None never answers

    // ---- Characters and what they carry
    Shared<Prefab> LoadAvatarBaseModel(std::uint32_t modelType);
    Shared<Prefab> LoadAllyBaseModel(std::uint32_t modelType, std::uint32_t modelCategory);
    Shared<Prefab> LoadAvatarModelParts(std::uint32_t id, std::uint32_t modelType);
    Shared<Prefab> LoadAllyModel(std::uint32_t modelType, std::uint32_t modelCategory, std::uint32_t id);
    Shared<Prefab> LoadAllyModel(std::uint32_t modelType, std::uint32_t modelCategory, std::uint32_t partCategory,
                                 std::uint32_t partIndex, std::uint32_t variation);
    Shared<Prefab> LoadWeapon(std::uint32_t id);
    Shared<Prefab> LoadPartWeapon(std::uint32_t id, std::uint32_t modelType, std::uint32_t modelCategory);
    Shared<Prefab> LoadCap(std::int32_t cap, std::uint32_t modelType);
    Shared<Prefab> LoadAccessory(std::int32_t accessory, std::uint32_t modelType);
    Shared<Prefab> LoadFace(std::int32_t faceType, std::uint32_t modelType);
    Shared<Prefab> LoadHairstyle(std::int32_t hairstyleType, std::uint32_t modelType);
    Shared<Texture> LoadEye(std::uint32_t eyeColorType, std::int32_t faceType, std::uint32_t modelType);
    Shared<Prefab> LoadBlankPlayer();
    Shared<Prefab> LoadAllInOneTypeModel(std::uint32_t modelType, std::uint32_t modelCategory, std::uint32_t variation);
    Shared<Prefab> LoadNorwendModel(std::uint32_t modelType, std::uint32_t modelCategory, std::uint32_t modelId,
                                    std::uint32_t variation);
    Shared<Prefab> LoadNorwendFacilityModel(std::uint32_t modelType, std::uint32_t modelCategory, std::uint32_t modelId,
                                            std::uint32_t variation);
    Shared<Prefab> LoadPartMobTypeModel(std::uint32_t modelType, std::uint32_t modelCategory, std::uint32_t variation,
                                        std::uint32_t partIndex);
    Shared<Prefab> LoadLocationWallModel(std::uint32_t id);
    Shared<Asset> LoadPlayerAnimationClip(const std::string& motionPath);
    Shared<Asset> LoadAllInOneAnimationClip(const std::string& motionPath) {
        return LoadPlayerAnimationClip(motionPath);
    }
    Shared<TextAsset> LoadActionData(const std::string& path);
    Shared<Prefab> MakeDebugBattleCharacterInfo();  // the developers' label above a character

    // ---- Effects, sounds, scenes
    void LoadEffect(std::int32_t id, const Callback<Shared<Prefab>>& onResult);
    static void InitializeEffectLoadEvent();  // the files that effects name come out of the store from then on
    // A copy that the caller may change; without an answer when there is none.
    void LoadConditionMaterial(const std::string& filename, const Callback<Shared<Material>>& onResult);
    void LoadBlockArtData(const std::string& fullPath, const Callback<Shared<Asset>>& onResult);
    void LoadCutsceneData(const std::string& fullPath, const Callback<Shared<Asset>>& onResult);
    Shared<Asset> LoadMixer(std::int32_t id);
    void LoadSE(std::int32_t id, const WhenLoaded<Asset>& answer);     // 0: nothing, at once
    void LoadVoice(std::int32_t id, const WhenLoaded<Asset>& answer);  // the same
    void LoadBGM(std::int32_t id, const Callback<Shared<Asset>, Callback<>>& onResult);

    // ---- Pictures
    void LoadIconTex(const NorwendData::IconData& data, const WhenLoaded<Texture>& answer);
    void LoadBannerTex(const NorwendData::IconData& data, const WhenLoaded<Texture>& answer);
    void LoadMinimapTexture(std::uint32_t minimapId, const WhenLoaded<Texture>& answer);
    void LoadPictureDescriptionDisplay(std::int32_t id, const WhenLoaded<Texture>& answer);
    void LoadLoadingImage(std::int32_t id, const WhenLoaded<Texture>& answer);
    void LoadLoadingImage(const std::string& seasonName, const WhenLoaded<Texture>& answer);
    void LoadHollowbardsGalleryTexture(std::uint32_t id, const WhenLoaded<Texture>& answer);
    void LoadDungeonTitleTexture(const std::string& fileName, const WhenLoaded<Texture>& answer);
    void LoadTowerTitleTexture(const std::string& fileName, const WhenLoaded<Texture>& answer);
    void LoardTowerBackgroundTexture(const std::string& fileName, const WhenLoaded<Texture>& answer);
    void LoadBoxLotteryBackGroundTexture(std::uint32_t boxcode, const WhenLoaded<Texture>& answer);
    static std::string GetAttributeSpriteName(NorwendData::ATTRIBUTE attribute);

    // ---- Parts of windows that the content defines
    void LoadMapTemplate(std::uint32_t mapRegionCode, const WhenLoaded<Prefab>& answer);
    void LoadEventMapTemplate(std::uint32_t eventCode, const WhenLoaded<Prefab>& answer);
    void LoadMapNorwendIconTemplate(std::uint32_t modelId, std::uint32_t variation, const WhenLoaded<Prefab>& answer);
    void LoadFont(const std::string& name, const WhenLoaded<Prefab>& answer);
    void LoadTitleImageTemplate(const std::string& seasonName, const WhenLoaded<Prefab>& answer);
    void LoadBannerTemplate(std::uint64_t bannerId, const WhenLoaded<Prefab>& answer);
    void LoadEventBonusTemplate(std::uint64_t eventId, const WhenLoaded<Prefab>& answer);
    void LoadEventMapBannerTemplate(std::uint64_t bannerId, const WhenLoaded<Prefab>& answer);
    void LoadColosseumMapBannerTemplate(std::uint32_t bannerId, const WhenLoaded<Prefab>& answer);
    void LoadColosseumMapInfoTemplate(std::uint32_t id, const WhenLoaded<Prefab>& answer);
    void LoadWorldChallengeBgTemplate(std::uint32_t id, const WhenLoaded<Prefab>& answer);
    void LoadEventInfoTitleTemplate(std::uint32_t id, const WhenLoaded<Prefab>& answer);
    void LoadEventInfoPageTemplate(std::uint32_t id, const WhenLoaded<Prefab>& answer);
    void LoadGpsBannerTemplate(std::uint64_t bannerId, const WhenLoaded<Prefab>& answer);
    void LoadGpsInfoTemplate(std::uint64_t id, const WhenLoaded<Prefab>& answer);
    void LoadGpsMapTemplate(std::uint64_t mapId, const WhenLoaded<Prefab>& answer);
    void LoadEventAchievementBannerTemplate(std::uint64_t bannerId, const WhenLoaded<Prefab>& answer);
    void LoadRaidPartsTemplate(std::uint32_t raidType, const WhenLoaded<Prefab>& answer);
    void LoadRaidWeeklyCellTemplate(std::uint32_t monsterType, const WhenLoaded<Prefab>& answer);

    // ---- Bundles that stay open all through the field
    Routine LoadAlwaysOpenAssetbundle();
    Routine LoadEventSceneAlwaysOpenAssetbundle();
    void UnloadAlwaysOpenAssetbundle();

    // ---- The chosen world's master data
    struct WorldDataSteps {
        Callback<> onContentKnown{};   // the server's content can be looked through and downloaded from now on
        Callback<float> onProgress{};  // 0 to 0.99
        Callback<bool> onComplete{};   // false: a file is missing or can't be read, and the old data stays
    };
    Routine LoadDatabaseAssetWithInitialize(std::string cdnUrl, WorldDataSteps steps);
    Routine LoadDatabaseAsset(WorldDataSteps steps);

    // At a change of the scene or the area: lets go of what only the cache still holds.
    static void ReleaseAllResources(bool clearCache);
    static inline Event<> OnReleased;  // what goes on playing has to look after its own

private:
    Routine OpenCommonBundles(std::vector<std::string> paths);

    bool isLoadedCommonAssets_ = false;
    Callback<> commonAssetsUnloadAction_;
};

}  // namespace Game::NewResources

namespace Norwend::Zoz {
using Game::NewResources::LoadHandle;
using Game::NewResources::LoadNotification;
using Game::NewResources::ResourcesManager;
}  // namespace Norwend::Zoz
