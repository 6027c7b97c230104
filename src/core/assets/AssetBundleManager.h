#pragma once
#include <optional>

#include "core/assets/AssetBundle.h"
#include "core/assets/AssetBundleAdditionalInfo.h"
#include "engine/Callback.h"
#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Http.h"

namespace AssetBundles {

// Waits for a bundle, and for an asset inside it.
class AssetBundleLoadOperation {
public:
    AssetBundleLoadOperation(std::string bundleName, std::string assetName)
        : bundleName_(std::move(bundleName)), assetName_(std::move(assetName)) {}
    virtual ~AssetBundleLoadOperation() = default;
    const std::string& AssetBundleName() const { return bundleName_; }
    virtual bool IsDone();                      // the bundle with all that it needs is there, or never will be
    bool HasFailed() const { return failed_; }  // the download failed: unlike an asset that doesn't exist
    Shared<Asset> GetAsset();                   // null without one

protected:
    bool failed_ = false;

private:
    const std::string bundleName_, assetName_;
    bool done_ = false;
};
using LoadOperation = std::shared_ptr<AssetBundleLoadOperation>;

// Waits for a scene out of a bundle: done once it stands.
class AssetBundleLoadLevelOperation : public AssetBundleLoadOperation {
public:
    AssetBundleLoadLevelOperation(std::string bundleName, std::string levelName, bool isAdditive)
        : AssetBundleLoadOperation(std::move(bundleName), ""),
          levelName_(std::move(levelName)),
          isAdditive_(isAdditive) {}
    bool IsDone() override;
    bool Update();  // false once there is nothing more to do

private:
    void Begin();

    const std::string levelName_;
    const bool isAdditive_;
    std::int64_t standsAt_ = -1;  // the frame
};

// How far a batch of downloads has come.
class DownloadProgressData {
public:
    explicit DownloadProgressData(int maxAssetCount) : maxAssetCount_(maxAssetCount) {}
    int MaxAssetCount() const { return maxAssetCount_; }
    int CurrentAssetCount() const;
    float AssetsDownloadProgress() const;
    std::string CurrentDownloadAssetBundleName() const;
    std::optional<float> CurrentDownloadAssetProgress() const;
    bool IsFinish() const;

    // For developers: "ui/font/main.common(40%)", "3/12(25%)", and both.
    std::string CurrentDownloadInfoText() const;
    std::string AssetsDownloadInfoText() const;
    std::string ToString() const;

private:
    int maxAssetCount_;
};

// Fetches the bundles of the content server, keeps them on disk, and holds those in memory that somebody uses. A bundle
// comes with the bundles that it depends on; both stay until the last user has given them back.
class AssetBundleManager : public Component {
public:
    // Where the content comes from. What was on its way from another place is given up.
    static void SetSourceAssetBundleURL(const std::string& address);
    // The player may have chosen files that the server hasn't got. False: it is the usual ones that can't be had.
    static bool FallBackToUsualFiles();
    static void SetSourceAssetBundleDirectory(const std::string& relativePath);  // beside the program's own files
    static void SetDevelopmentAssetBundleServer();  // what the file "AssetBundleServerURL" names, if there is one
    static std::string GetStreamingAssetsPath();
    static const std::string& BaseDownloadingURL();

    // Fetches the manifest: nothing else can be loaded before.
    static LoadOperation Initialize();
    static bool IsInitialized();
    static const AssetBundleManifest& Manifest();

    // Each takes a reference that UnloadAssetBundle gives back. The names are moved to the variant in use.
    static LoadOperation LoadAssetAsync(std::string& bundleName, std::string& assetName);  // null for an unknown bundle
    static LoadOperation LoadAssetBundleAsync(std::string& bundleName);
    // A scene out of a bundle: beside what is open, or in its place. Preloading only fetches the bundle.
    static LoadOperation LoadLevelAsync(const std::string& bundleName, const std::string& levelName, bool isAdditive);
    static LoadOperation PreloadLevelAsync(const std::string& bundleName, const std::string& levelName);
    static void UnloadAssetBundle(const std::string& bundleName);
    static AssetBundle* GetLoadedAssetBundle(const std::string& bundleName);
    // Out of a bundle that is there, with what it names of its own and of the bundles that it depends on.
    static Shared<Asset> LoadAsset(const std::string& bundleName, const std::string& assetName);
    static bool HasFailed(const std::string& bundleName);  // it, or something that it depends on

    static std::string RemapVariantName(const std::string& bundleName);
    static bool RemapVariantName(std::string& bundleName, std::string& assetName);

    // ---- Downloads
    static void AddDownloadQueue(const std::string& bundleName);  // to the disk only
    static void ClearDownloadQueue();
    static bool IsPausingDownload;
    static Event<const std::vector<std::string>&>& OnDownloadError();  // bundles whose last try has failed
    // Because the server doesn't have it, or damaged, or there is no room for it.
    static bool IsHopeless(const std::string& bundleName);
    static bool IsDownloading();
    static bool HasStalled();          // nothing has arrived for half a minute
    static void BeginDownloadsAnew();  // with all attempts that they had
    static int GetDownloadCount();
    static float GetDownloadProgress();

    // ---- What the build of the content holds
    static HttpRequest CreateAssetBundleAdditionalInfoRequest();
    static Routine InitializeAdditionalInfo();
    static Routine CheckNewAssetBundleManifest(Callback<bool> onResult);  // true: the server has a newer build
    // For those two, which ask until they have an answer: the player doesn't wait that long.
    static Routine WithPatience(Routine asking, Callback<> onGivenUp);
    static const AssetBundleAdditionalInfo& AdditionalInfo();
    static std::string GenerateManifestMd5();
    static bool IsLatestManifest();
    static void SaveLatestManifestMd5();
    static void ClearLatestManifestMd5();

    static bool IsBackgroundWork;  // leaves more of each frame to the game
    // The bundles that aren't on disk yet; tells how far it has come: done, all, share.
    static Routine GetDownloadAssets(Callback<const std::vector<std::string>&> onFinish,
                                     Callback<int, int, float> progress);
    static std::vector<std::string> GetDownloadAssets(const std::vector<std::string>& bundleNames);
    static std::int64_t GetDownloadSize(const std::vector<std::string>& bundleNames);
    static DownloadProgressData DownloadAllAssets(const std::vector<std::string>& bundleNames);
    static Routine AllAssetsMarkAsUsedRoutine(std::vector<std::string> except);
    static bool ClearAllDownloadedAssetBundle();
    static void SetAssetBundleCachingDiskSpace();

    static void Reset();  // forgets everything in memory

    void OnFrame() override;

private:
    static void KeepAdditionalInfo(const AssetBundleAdditionalInfo& info);
    static bool IsQueued(const std::string& bundleName);
    static void ForgetErrors();
};

}  // namespace AssetBundles
