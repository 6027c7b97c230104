/*
 * Finds assets by relative path: first in the cache, then among the program's files, then in
 * bundles. LoadResource looks only into bundles that are already loaded, while the asynchronous
 * routine asks for a bundle and waits for it. A bundle opened that way is noted in held_ with an
 * end time, and OnFrame gives it back once that has passed. OnFrame also resets the time budget
 * that preloads share. Callers who hold bundles themselves get an action that owns the references
 * and drops them when it runs.
 */
#include "ResourceStore.h"

#include <optional>

#include "core/FrameBudget.h"
#include "core/assets/AssetBundleManager.h"
#include "core/assets/AssetBundlePath.h"
#include "core/assets/AssetBundleUtil.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/Until.h"

COMPONENT(Norwend::Zoz::ResourceStore);

namespace Norwend::Zoz {

using AssetBundles::AssetBundleManager;
using AssetBundles::AssetBundleUtil;

// Empty until HasTime is first asked in a frame. OnFrame must empty it again, or a spent budget
// would keep later preloads waiting.
static std::optional<FrameBudget> preloading;  // the time that all preloads of this frame share, from the first one on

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
    auto asset = AssetBundleManager::LoadAsset(bundleName, assetName);
    // Each use moves the end on: held until 12 and used at 11, the bundle now stays until 13. A
    // bundle that isn't in held_ is not added, because this store has no reference to it that it
    // could give back.
    if (asset && held_.contains(bundleName))
        held_[bundleName] = Time::Now() + kHoldSeconds;
    return asset;
}

// Whether a bundle may hold what wasn't found.
static bool MayStillCome(const std::string& path) {
    const std::string bundleName = BundleNameOf(path);
    // Without a bundle name nothing can bring the asset, so the answer is no. With a name but no
    // initialized manager it is yes, as the manifest can't be asked yet.
    if (bundleName.empty() || !AssetBundleManager::IsInitialized())
        return !bundleName.empty();
    const std::string variant = AssetBundleManager::RemapVariantName(bundleName);
    return AssetBundleManager::Manifest().Find(variant) && !AssetBundleManager::GetLoadedAssetBundle(variant);
}

// Kept apart from caches_, so HasCache stays false and the next request searches again, yet
// repeated misses share one object for the path.
Shared<Asset> ResourceStore::ProvisionalStandIn(const std::string& path) {
    auto& standIn = standIns_[path];
    if (!standIn)
        standIn = Assets::MakeStandIn(path);
    return standIn;
}

Shared<Asset> ResourceStore::LoadResource(const std::string& path) {
    if (const auto found = caches_.find(path); found != caches_.end())
        return found->second;
    auto asset = LoadFromApp(path);
    if (!asset)
        asset = LoadFromLoadedAssetBundle(path);
    if (!asset && MayStillCome(path))
        return ProvisionalStandIn(path);
    // A null is cached as well, and the lookup above then returns it without a new search.
    return caches_[path] = asset ? asset : Assets::MakeStandIn(path);
}

void ResourceStore::LoadResourceAsync(const std::string& path, const OnAsset& onLoad) {
    Start(LoadResourceAsyncRoutine(path, onLoad));
}
void ResourceStore::PreloadAsync(const std::string& path, const Callback<>& onFinish) {
    LoadResourceAsync(path, OnAsset(this, [onFinish](Shared<Asset>) { onFinish(); }));
}

namespace {

// One reference to a bundle, given back at the end: also when the routine that waits for it ends early.
class BundleHold {
public:
    explicit BundleHold(std::string bundleName) : name(std::move(bundleName)) {}
    ~BundleHold() {
        if (isOurs_)
            AssetBundleManager::UnloadAssetBundle(name);
    }
    // A copy would give the same reference back twice.
    BundleHold(const BundleHold&) = delete;
    void HandOver() { isOurs_ = false; }

    const std::string name;

private:
    bool isOurs_ = true;
};
using Hold = std::shared_ptr<BundleHold>;

}  // namespace

// Path and callback are taken by value, because the routine can outlive the call that started it.
Routine ResourceStore::LoadResourceAsyncRoutine(std::string path, OnAsset onLoad) {
    if (const auto found = caches_.find(path); found != caches_.end()) {
        onLoad(found->second);
        co_return;
    }
    auto asset = LoadFromApp(path);
    if (!asset)
        asset = LoadFromLoadedAssetBundle(path);
    std::string bundleName = BundleNameOf(path), assetName = AssetNameOf(path);
    if (!asset && !bundleName.empty())
        if (const auto operation = AssetBundleManager::LoadAssetAsync(bundleName, assetName)) {
            // Made before the wait, so a routine that is destroyed while waiting still gives its
            // reference back.
            BundleHold hold(bundleName);
            co_await Until([&] { return operation->IsDone(); });
            asset = operation->GetAsset();
            // From here held_ answers for the reference. If the hold kept it too, it would be
            // given back both here and in OnFrame.
            hold.HandOver();
            KeepForAWhile(bundleName);
            // A failed load is answered with null and not cached, so a later request tries again.
            if (operation->HasFailed()) {
                onLoad(nullptr);
                co_return;
            }
        }
    // Asked only after the wait, since the bundle may have been loaded meanwhile and a miss is
    // then final.
    const bool isCertain = asset || !MayStillCome(path);
    if (!asset)
        asset = isCertain ? Assets::MakeStandIn(path) : ProvisionalStandIn(path);
    onLoad(asset);
    if (isCertain)
        caches_[path] = asset;
}

void ResourceStore::Clear() {
    caches_.clear();
    standIns_.clear();
}
void ResourceStore::Clear(const std::string& path) {
    caches_.erase(path);
    standIns_.erase(path);
}

// This store never has more than one reference to a bundle.
void ResourceStore::KeepForAWhile(const std::string& bundleName) {
    // The caller brings a fresh reference. Loads at 10 and 11 give an end of 12, then one
    // reference goes back and the end becomes 13.
    if (held_.contains(bundleName))
        AssetBundleManager::UnloadAssetBundle(bundleName);
    held_[bundleName] = Time::Now() + kHoldSeconds;
}

void ResourceStore::OnFrame() {
    preloading.reset();
    for (auto held = held_.begin(); held != held_.end();)
        if (held->second < Time::Now()) {
            // The name lives in the map entry, so the bundle is given back before the entry is
            // erased.
            AssetBundleManager::UnloadAssetBundle(held->first);
            held = held_.erase(held);
        } else {
            ++held;
        }
}

void ResourceStore::OnRemoved() {
    // Gives everything back whatever its end time, as no further OnFrame would do it.
    for (const auto& [bundleName, until] : held_)
        AssetBundleManager::UnloadAssetBundle(bundleName);
    held_.clear();
}

// ---- Many at once

namespace {

// Counts what has come back; lives as long as somebody may still answer.
struct Arrivals : Tracked {
    int started = 0, arrived = 0;
    std::vector<Hold> bundles{};
    void OnAsset(Shared<Asset>) { ++arrived; }
    void OnBundle(Hold bundle) {
        // Null stands for a bundle that doesn't exist. It still counts as arrived, or the waiting
        // routine would never finish.
        if (bundle)
            bundles.push_back(std::move(bundle));
        ++arrived;
    }
};

}  // namespace

// Whoever asks first in a frame may always load something, however long the others take.
static bool HasTime() {
    if (preloading)
        return !preloading->IsSpent();
    preloading.emplace();
    return true;
}

static Routine Preload(Ref<ResourceStore> store, std::vector<std::string> paths, Callback<> onCompleted) {
    const auto arrivals = std::make_shared<Arrivals>();
    const ResourceStore::OnAsset onAsset(arrivals.get(), &Arrivals::OnAsset);
    for (const auto& path : paths) {
        co_await Until([&] { return store->HasCache(path) || HasTime(); });
        // Counted before the call, because a cached asset answers inside it and arrived must not
        // run ahead.
        ++arrivals->started;
        store->LoadResourceAsync(path, onAsset);
        // After the fifth unanswered start 5 - 0 < 5 is false, so the sixth waits for an arrival.
        co_await Until([&] { return arrivals->started - arrivals->arrived < ResourceStore::kPreloadsAtOnce; });
    }
    co_await Until([&] { return arrivals->arrived == arrivals->started; });
    onCompleted();
}

void ResourceStore::PreloadMultipleAsync(const std::vector<std::string>& paths, const Callback<>& onCompleted) {
    Start(Preload(this, paths, onCompleted));
}

// ---- Bundles held open

// Answers with nothing when there is no such bundle.
static Routine HoldBundle(std::string bundleName, Callback<Hold> onLoaded) {
    const auto operation = bundleName.empty() ? nullptr : AssetBundleManager::LoadAssetBundleAsync(bundleName);
    if (!operation) {
        onLoaded(nullptr);
        co_return;
    }
    const auto hold = std::make_shared<BundleHold>(bundleName);
    co_await Until([&] { return operation->IsDone(); });
    onLoaded(hold);
}

// The holds live in the action itself, so running it or destroying it lets them go.
static ResourceStore::UnloadAction GiveBack(ResourceStore& store, std::vector<Hold> bundles) {
    return {&store, [bundles = std::move(bundles)]() mutable { bundles.clear(); }};
}

Routine ResourceStore::LoadAssetBundleRoutine(std::string path, Callback<Shared<Asset>, UnloadAction> onLoad) {
    if (auto asset = LoadFromApp(path)) {
        onLoad(asset, {});
        co_return;
    }
    const auto arrivals = std::make_shared<Arrivals>();
    const Callback<Hold> onBundle(arrivals.get(), &Arrivals::OnBundle);
    co_await HoldBundle(BundleNameOf(path), onBundle);
    UnloadAction unload;
    // With no bundle the action stays empty. Otherwise it already holds the bundle open while the
    // asset is read from it below.
    if (!arrivals->bundles.empty())
        unload = GiveBack(*this, std::exchange(arrivals->bundles, {}));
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
    std::vector<std::string> names;
    // Several paths can lie in one bundle, and each name is asked for once.
    for (const auto& path : paths)
        if (const std::string name = BundleNameOf(path); !Contains(names, name))
            names.push_back(name);
    const auto arrivals = std::make_shared<Arrivals>();
    const Callback<Hold> onBundle(arrivals.get(), &Arrivals::OnBundle);
    for (const auto& name : names) {
        ++arrivals->started;
        Start(HoldBundle(name, onBundle));
    }
    co_await Until([&] { return arrivals->arrived == arrivals->started; });
    // One action takes over all the holds and leaves none in arrivals, which could otherwise keep
    // the bundles open.
    onLoaded(GiveBack(*this, std::exchange(arrivals->bundles, {})));
}

}  // namespace Norwend::Zoz
