#pragma once
#include <map>

#include "engine/Assets.h"
#include "engine/Callback.h"
#include "engine/Component.h"

namespace Norwend::Zoz {

// The one place that loads an asset by its relative path with extension: out of its cache, the files of the program
// (the copy for the region first), or a downloaded bundle. It keeps a bundle that it opened for a while after the last
// use.
//
// That there is nothing is remembered too, once it is certain: not while the bundle is closed, its download has failed
// or the content isn't known yet.
class ResourceStore : public Component {
public:
    static constexpr double kHoldSeconds = 2;  // of game time
    static constexpr int kPreloadsAtOnce = 5;
    using OnAsset = Callback<Shared<Asset>>;
    using UnloadAction = Callback<>;

    static Ref<ResourceStore> Instance();  // null outside a running game

    // Never waits and never opens a bundle. Null when nothing is there, or something of another type.
    Shared<Asset> LoadResource(const std::string& path);
    template <class T>
    Shared<T> LoadResource(const std::string& path) {
        return std::dynamic_pointer_cast<T>(LoadResource(path));
    }
    // Answers once, with null when there is none; inside the call when nothing must be waited for.
    void LoadResourceAsync(const std::string& path, const OnAsset& onLoad);
    template <class T>
    void LoadResourceAsync(const std::string& path, const Callback<Shared<T>>& onLoad) {
        LoadResourceAsync(path, OnAsset(this, [onLoad](Shared<Asset> asset) {
                              onLoad(std::dynamic_pointer_cast<T>(std::move(asset)));
                          }));
    }
    // For a routine of the caller's own, with which it ends.
    Routine LoadResourceAsyncRoutine(std::string path, OnAsset onLoad);
    void PreloadAsync(const std::string& path, const Callback<>& onFinish = {});
    void PreloadMultipleAsync(const std::vector<std::string>& paths, const Callback<>& onCompleted);

    // ---- Bundles held open until the action that is handed back has run, or is kept by nobody any more; it is empty
    // for files of the program
    void LoadAssetBundleWithResourceAsync(const std::string& path, const Callback<Shared<Asset>, UnloadAction>& onLoad);
    void LoadAssetBundle(const std::string& path, const Callback<UnloadAction>& onLoaded);
    Routine LoadAssetBundles(std::vector<std::string> paths, Callback<UnloadAction> onLoaded);

    // ---- The cache
    bool HasCache(const std::string& path) const { return caches_.contains(path); }
    bool IsValidCache(const std::string& path) const { return HasCache(path) && caches_.at(path); }
    void SaveResourceToCache(const std::string& path, Shared<Asset> asset) { caches_[path] = std::move(asset); }
    void Clear();
    void Clear(const std::string& path);

    void OnFrame() override;
    void OnRemoved() override;

private:
    static Shared<Asset> LoadFromApp(const std::string& path);
    Shared<Asset> LoadFromLoadedAssetBundle(const std::string& path);
    Shared<Asset> ProvisionalStandIn(const std::string& path);
    Routine LoadAssetBundleRoutine(std::string path, Callback<Shared<Asset>, UnloadAction> onLoad);
    void KeepForAWhile(const std::string& bundleName);

    std::map<std::string, Shared<Asset>> caches_;
    std::map<std::string, Shared<Asset>> standIns_;  // for what may still come
    std::map<std::string, double> held_;             // bundles that this store opened, and until when
};

}  // namespace Norwend::Zoz
