#include "ResourceStore.h"

#include "core/AssetBundleManager.h"
#include "core/AssetBundlePath.h"
#include "core/AssetBundleUtil.h"
#include "engine/ComponentType.h"
#include "engine/Scene.h"
#include "engine/Time.h"

COMPONENT(Norwend::Zoz::ResourceStore);

namespace Norwend::Zoz {

using AssetBundles::AssetBundleManager;
using AssetBundles::AssetBundleUtil;

static std::string AssetNameOf(const std::string& path) {
    return AssetBundlePath::DefaultRootPath + path;
}
static std::string BundleNameOf(const std::string& path) {
    return AssetBundlePath::GetAssetBundleNameFromAssetName(AssetNameOf(path));
}

Ref<ResourceStore> ResourceStore::Instance() {
    if (!currentScene)
        return nullptr;
    if (auto* store = currentScene->Find<ResourceStore>())
        return store;
    auto& object = currentScene->Root().AddChild("ResourceStore");
    object.SetPersistent();
    return object.Add<ResourceStore>();
}

// ---- Where assets come from

Shared<Asset> ResourceStore::LoadFromApp(const std::string& path) {
    if (!AssetBundleUtil::IsVariantCurrentEqualDefault())
        if (auto asset =
                Assets::LoadFile(AssetBundlePath::GetAdditiveVariantPath(path, AssetBundleUtil::CurrentVariant())))
            return asset;
    return Assets::LoadFile(path);
}

Shared<Asset> ResourceStore::LoadFromLoadedAssetBundle(const std::string& path) {
    std::string assetName = AssetNameOf(path), bundleName = BundleNameOf(path);
    if (bundleName.empty() || !AssetBundleManager::RemapVariantName(bundleName, assetName))
        return nullptr;
    auto* bundle = AssetBundleManager::GetLoadedAssetBundle(bundleName);
    auto asset = bundle ? bundle->LoadAsset(assetName) : nullptr;
    if (asset && held_.contains(bundleName))
        held_[bundleName] = Time::Now() + kHoldSeconds;
    return asset;
}

Shared<Asset> ResourceStore::LoadResource(const std::string& path) {
    if (const auto found = caches_.find(path); found != caches_.end())
        return found->second;
    auto asset = LoadFromApp(path);
    if (!asset)
        asset = LoadFromLoadedAssetBundle(path);
    if (!asset)
        asset = Assets::MakeStandIn(path);
    return caches_[path] = asset;
}

void ResourceStore::LoadResourceAsync(const std::string& path, const OnAsset& onLoad) {
    Start(LoadResourceAsyncRoutine(path, onLoad));
}

Routine ResourceStore::LoadResourceAsyncRoutine(std::string path, OnAsset onLoad) {
    if (const auto found = caches_.find(path); found != caches_.end()) {
        onLoad(found->second);
        co_return;
    }
    auto asset = LoadFromApp(path);
    if (!asset)
        asset = LoadFromLoadedAssetBundle(path);
    bool isCertain = true;
    std::string bundleName = BundleNameOf(path), assetName = AssetNameOf(path);
    if (!asset && !bundleName.empty())
        if (const auto operation = AssetBundleManager::LoadAssetAsync(bundleName, assetName)) {
            while (!operation->IsDone())
                co_await NextFrame();
            asset = operation->GetAsset();
            isCertain = !operation->HasFailed();
            KeepForAWhile(bundleName);
        }
    if (!asset && isCertain)
        asset = Assets::MakeStandIn(path);
    onLoad(asset);
    if (isCertain)
        caches_[path] = asset;
}

// This store never has more than one reference to a bundle.
void ResourceStore::KeepForAWhile(const std::string& bundleName) {
    if (held_.contains(bundleName))
        AssetBundleManager::UnloadAssetBundle(bundleName);
    held_[bundleName] = Time::Now() + kHoldSeconds;
}

void ResourceStore::OnFrame() {
    for (auto held = held_.begin(); held != held_.end();)
        if (held->second < Time::Now()) {
            AssetBundleManager::UnloadAssetBundle(held->first);
            held = held_.erase(held);
        } else {
            ++held;
        }
}

void ResourceStore::OnRemoved() {
    for (const auto& [bundleName, until] : held_)
        AssetBundleManager::UnloadAssetBundle(bundleName);
    held_.clear();
}

// ---- Many at once

namespace {

// Counts what has come back; lives as long as somebody may still answer.
struct Arrivals : Tracked {
    int started = 0, arrived = 0;
    std::vector<std::string> names{};
    void OnAsset(Shared<Asset>) { ++arrived; }
    void OnBundle(std::string name) {
        if (!name.empty())
            names.push_back(std::move(name));
        ++arrived;
    }
};

}  // namespace

static Routine Preload(Ref<ResourceStore> store, std::vector<std::string> paths, Callback<> onCompleted) {
    const auto arrivals = std::make_shared<Arrivals>();
    const ResourceStore::OnAsset onAsset(arrivals.get(), &Arrivals::OnAsset);
    for (const auto& path : paths) {
        ++arrivals->started;
        store->LoadResourceAsync(path, onAsset);
        while (arrivals->started - arrivals->arrived >= ResourceStore::kPreloadsAtOnce)
            co_await NextFrame();
    }
    while (arrivals->arrived < arrivals->started)
        co_await NextFrame();
    onCompleted();
}

void ResourceStore::PreloadMultipleAsync(const std::vector<std::string>& paths, const Callback<>& onCompleted) {
    Start(Preload(this, paths, onCompleted));
}

// ---- Bundles held open

// Answers with the bundle's name as it was loaded, which the caller gives back; empty when there is no such bundle.
Routine ResourceStore::HoldBundle(std::string bundleName, Callback<std::string> onLoaded) {
    const auto operation = bundleName.empty() ? nullptr : AssetBundleManager::LoadAssetBundleAsync(bundleName);
    if (!operation) {
        onLoaded("");
        co_return;
    }
    while (!operation->IsDone())
        co_await NextFrame();
    onLoaded(bundleName);
}

Routine ResourceStore::LoadAssetBundleRoutine(std::string path, Callback<Shared<Asset>, UnloadAction> onLoad) {
    if (auto asset = LoadFromApp(path)) {
        onLoad(asset, {});
        co_return;
    }
    const auto arrivals = std::make_shared<Arrivals>();
    const Callback<std::string> onBundle(arrivals.get(), &Arrivals::OnBundle);
    co_await HoldBundle(BundleNameOf(path), onBundle);
    UnloadAction unload;
    if (!arrivals->names.empty())
        unload = UnloadAction(this, [name = arrivals->names[0], given = false]() mutable {
            if (!std::exchange(given, true))
                AssetBundleManager::UnloadAssetBundle(name);
        });
    auto asset = LoadFromLoadedAssetBundle(path);
    onLoad(asset ? asset : Assets::MakeStandIn(path), unload);
}

void ResourceStore::LoadAssetBundleWithResourceAsync(const std::string& path,
                                                     const Callback<Shared<Asset>, UnloadAction>& onLoad) {
    Start(LoadAssetBundleRoutine(path, onLoad));
}

void ResourceStore::LoadAssetBundle(const std::string& path, const Callback<UnloadAction>& onLoaded) {
    Start(
        LoadAssetBundleRoutine(path, Callback<Shared<Asset>, UnloadAction>(
                                         this, [onLoaded](Shared<Asset>, UnloadAction unload) { onLoaded(unload); })));
}

Routine ResourceStore::LoadAssetBundles(std::vector<std::string> paths, Callback<UnloadAction> onLoaded) {
    std::set<std::string> names;
    for (const auto& path : paths)
        names.insert(BundleNameOf(path));
    const auto arrivals = std::make_shared<Arrivals>();
    const Callback<std::string> onBundle(arrivals.get(), &Arrivals::OnBundle);
    for (const auto& name : names) {
        ++arrivals->started;
        Start(HoldBundle(name, onBundle));
    }
    while (arrivals->arrived < arrivals->started)
        co_await NextFrame();
    onLoaded(UnloadAction(this, [held = arrivals->names]() mutable {
        for (const auto& name : std::exchange(held, {}))
            AssetBundleManager::UnloadAssetBundle(name);
    }));
}

}  // namespace Norwend::Zoz
