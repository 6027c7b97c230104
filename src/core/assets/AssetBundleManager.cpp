/*
 * Loads bundles by name and counts who uses them. A load takes a reference to the bundle and to
 * its dependencies and starts a reading from the cache or a download; OnFrame collects what has
 * arrived and puts it into the holdings, and the operations handed to callers ask there whether
 * they are done. Everything shared lies in one State. The source has to be set first, then
 * Initialize fetches the manifest, on which names, hashes, variants and dependencies rest.
 */
#include "AssetBundleManager.h"

#include <algorithm>

#include "core/assets/AssetBundlePath.h"
#include "core/assets/AssetBundleUtil.h"
#include "core/assets/BundleDownloads.h"
#include "core/settings/MyPlayerPrefs.h"
#include "engine/AppFolders.h"
#include "engine/AssetSource.h"
#include "engine/Background.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/TextFormat.h"

COMPONENT(AssetBundles::AssetBundleManager);

namespace AssetBundles {

namespace {

// The manifest comes in a bundle of its own, named after the platform, and passes through the same
// holdings and downloads as the others.
constexpr const char* kManifestName = PlatformConfigs::PlatformName;
constexpr const char* kManifestAsset = "AssetBundleManifest";

// A bundle that somebody wants: it is in memory, or will be.
struct Holding {
    // A bundle loaded twice and needed by one other loaded bundle has 3 references and 2 loads.
    int references = 0;  // of those who load it and of the bundles that depend on it
    int loads = 0;       // the former alone
    std::shared_ptr<AssetBundle> bundle{};
    // Empty also after Drop, which is how Load sees that they have to be taken again.
    std::vector<std::string> dependencies{};  // held for as long as anybody loads it
};

struct State {
    std::string baseUrl;
    bool isOnDisk = false;  // the content lies beside the program
    std::optional<AssetBundleManifest> manifest;
    // "action/action.common" is kept as "common" under "action/action".
    std::map<std::string, std::vector<std::string>> variants;  // by the name before the "."
    std::map<std::string, Holding> holdings;
    std::map<std::string, BundleCache::Opening> readings;  // from the cache
    BundleDownloads downloads;
    std::map<std::string, bool> errors;  // of bundles that couldn't be had; true: to try again would be in vain
    std::vector<std::shared_ptr<AssetBundleLoadLevelOperation>> levels;
    AssetBundleAdditionalInfo info;
};
State& Get() {
    static auto* state = new State;  // never deleted: whoever goes later may still give something back
    return *state;
}

bool IsOnItsWay(const std::string& name) {
    return Get().downloads.Contains(name) || Get().readings.contains(name);
}

void Download(const std::string& name) {
    Get().downloads.Add(name, {Get().baseUrl + name, AssetBundleManager::Manifest().HashOf(name), Get().isOnDisk});
}

// Starts nothing twice. An old error is erased first, or CurrentAssetCount would go on counting
// the bundle as failed while it is fetched again.
void Fetch(const std::string& name) {
    if (IsOnItsWay(name))
        return;
    Get().errors.erase(name);
    const std::string hash = AssetBundleManager::Manifest().HashOf(name);
    // Without a hash there is nothing to look up in the cache, so such a bundle is downloaded.
    if (!hash.empty() && BundleCache::Has(name, hash))
        Get().readings[name] = BundleCache::Open(name, hash);
    else
        Download(name);
}

// For those who wait for it; nobody may by now.
void Install(const std::string& name, std::unique_ptr<AssetBundle> bundle) {
    // A bundle that finds no holding, or one already filled, is destroyed on return. That is the
    // usual end of a download that was only meant for the disk.
    const auto holding = Get().holdings.find(name);
    if (holding != Get().holdings.end() && !holding->second.bundle)
        holding->second.bundle = std::move(bundle);
}

// ---- References

void Take(const std::string& name) {
    Holding& holding = Get().holdings[name];
    ++holding.references;
    if (!holding.bundle)
        Fetch(name);
}

// The last reference erases the holding together with its list of dependencies, so these have to
// be given back before. A download under way isn't stopped; Install finds nobody waiting for it.
void GiveBack(const std::string& name) {
    const auto holding = Get().holdings.find(name);
    if (holding != Get().holdings.end() && --holding->second.references <= 0)
        Get().holdings.erase(holding);
}

void GiveBackDependencies(Holding& holding) {
    // The list is emptied before the loop, so a second call gives nothing back twice.
    for (const auto& dependency : std::exchange(holding.dependencies, {}))
        GiveBack(dependency);
}

void Load(const std::string& name) {
    Take(name);
    // Stays valid while Take adds other holdings below, since a std::map doesn't move its entries.
    Holding& holding = Get().holdings[name];
    ++holding.loads;
    // An earlier load has taken the dependencies already, and they count once however often the
    // bundle is loaded: after two loads of "a", which needs "b", "a" has 2 references and "b" has
    // 1.
    if (!holding.dependencies.empty()) {
        for (const auto& dependency : holding.dependencies)
            if (!Get().holdings[dependency].bundle)
                Fetch(dependency);  // again, when its last download has failed
        return;
    }
    // The names are stored as remapped now, so that GiveBackDependencies reaches the same holdings
    // even if another variant is in use by then. Dependencies of a dependency aren't looked up
    // here; the manifest's list for this bundle is all that is taken.
    if (const auto* bundle = AssetBundleManager::Manifest().Find(name))
        for (const auto& dependency : bundle->dependencies)
            holding.dependencies.push_back(AssetBundleManager::RemapVariantName(dependency));
    for (const auto& dependency : holding.dependencies)
        Take(dependency);
}

// Out of memory, though somebody still holds it: whoever loads it next gets it anew.
void Drop(const std::string& name) {
    const auto holding = Get().holdings.find(name);
    if (holding == Get().holdings.end() || !holding->second.bundle)
        return;
    // The counts stay as they are, so that each holder can still call UnloadAssetBundle; the
    // dependencies are given back now and won't be a second time.
    holding->second.bundle = nullptr;
    GiveBackDependencies(holding->second);
}

template <class Condition>
void DropAll(Condition condition) {
    // The names are gathered first because Drop can erase the holdings of dependencies, which
    // would break a loop over the map itself.
    std::vector<std::string> names;
    for (const auto& [name, holding] : Get().holdings)
        if (condition(name))
            names.push_back(name);
    for (const auto& name : names)
        Drop(name);
}

// ---- Each frame

void AdvanceReadings() {
    auto& readings = Get().readings;
    for (auto reading = readings.begin(); reading != readings.end();) {
        if (!Background::IsReady(reading->second)) {
            ++reading;
            continue;
        }
        // A reading that went wrong throws here, in get(), and not where it was started.
        try {
            Install(reading->first, reading->second.get());
        } catch (const std::exception& error) {
            Log::Warning(reading->first + " can't be read from the cache and is fetched again: " + error.what());
            // Fetch would do nothing here: the reading is still in the map, so the bundle counts
            // as on its way.
            Download(reading->first);
        }
        reading = readings.erase(reading);
    }
}

// What nobody waits for was to be kept on disk, which may be full.
bool IsInVain(const std::string& name) {
    const std::string hash = AssetBundleManager::Manifest().HashOf(name);
    // A held bundle is used from memory even if it couldn't be stored. For one that is only queued
    // the disk is the whole purpose, so its absence from the cache makes the download a failure.
    return !Get().holdings.contains(name) && !hash.empty() && !BundleCache::Has(name, hash);
}

void AdvanceDownloads(float seconds) {
    std::vector<std::string> failed;
    for (auto& [name, bundle, error, isHopeless] : Get().downloads.Update(seconds))
        if (bundle && IsInVain(name)) {
            // Marked as hopeless, since another try would meet the same disk.
            Get().errors[name] = true;
            failed.push_back(name);
        } else if (bundle) {
            Install(name, std::move(bundle));
        } else {
            Log::Error(error);
            Get().errors[name] = isHopeless;
            failed.push_back(name);
        }
    // Raised once per frame and after the loop, so that a handler finds the errors of all these
    // bundles recorded when it asks IsHopeless.
    if (!failed.empty())
        AssetBundleManager::OnDownloadError().Raise(failed);
}

AssetBundleManifest ReadManifest(AssetBundle& bundle) {
    const auto text = std::dynamic_pointer_cast<TextAsset>(bundle.LoadAsset(kManifestAsset));
    // Null as well when the asset exists but isn't a text.
    if (!text)
        throw std::runtime_error("the manifest is missing in its bundle");
    return AssetBundleManifest::FromJson(text->bytes);
}

// Runs every frame and does nothing until the manifest's bundle has arrived. What differs between
// the builds is dropped or fetched again; bundles with an unchanged hash stay in memory and in the
// queue.
void InstallManifest() {
    State& state = Get();
    const auto holding = state.holdings.find(kManifestName);
    if (holding == state.holdings.end() || !holding->second.bundle)
        return;
    try {
        const AssetBundleManifest fresh = ReadManifest(*holding->second.bundle);
        const auto isOutdated = [&](const std::string& name) {  // another build has something else under this name
            // Compares with the manifest still in force, so all uses of this have to come before
            // the new one is stored. The manifest's own bundle is excepted, being the one that is
            // read here.
            return name != kManifestName && fresh.HashOf(name) != AssetBundleManager::Manifest().HashOf(name);
        };
        DropAll(isOutdated);
        std::vector<std::string> underWay = state.downloads.GiveUp(isOutdated);
        std::erase_if(state.readings, [&](const auto& reading) {
            if (!isOutdated(reading.first))
                return false;
            underWay.push_back(reading.first);
            return true;
        });
        // Only from here on do Fetch and Download see the new hashes, so what was under way is
        // started again after this line. Names that the new build lacks aren't, and whoever waits
        // for them learns it from HasFailed.
        state.manifest = fresh;
        for (const auto& name : underWay)
            if (fresh.Find(name))
                Fetch(name);
        state.variants.clear();
        for (const auto& name : fresh.GetAllAssetBundlesWithVariant())
            state.variants[name.substr(0, name.find('.'))].push_back(name.substr(name.find('.') + 1));
    } catch (const std::runtime_error& error) {
        // When the manifest can't be read, an earlier one stays in force, and false leaves another
        // try open.
        state.errors[kManifestName] = false;
        Log::Error(error.what());
    }
    // In either case the one reference set by Initialize goes, and with it the holding; otherwise
    // the same bundle would be read again in the next frame.
    GiveBack(kManifestName);
}

// The variant of a bundle that is in use, or nothing.
std::optional<std::string> VariantOf(const std::string& baseName) {
    const auto found = Get().variants.find(baseName);
    if (found != Get().variants.end())
        for (const auto& active : AssetBundleUtil::ActiveVariants())
            if (Contains(found->second, active))
                return active;
    return std::nullopt;
}

}  // namespace

// ---- Operations

bool AssetBundleLoadOperation::IsDone() {
    // The answer is final: giving the bundle back or a later retry doesn't change an operation
    // that is done.
    if (!done_) {
        const bool isManifest = bundleName_ == kManifestName;
        failed_ = AssetBundleManager::HasFailed(bundleName_);
        // While a newer manifest is fetched, the old one already makes IsInitialized true, so the
        // download must have ended as well.
        done_ = failed_ || (isManifest ? AssetBundleManager::IsInitialized() && !IsOnItsWay(kManifestName)
                                       : AssetBundleManager::GetLoadedAssetBundle(bundleName_) != nullptr);
    }
    return done_;
}

Shared<Asset> AssetBundleLoadOperation::GetAsset() {
    // Looks the asset up anew on each call, so it is null again once the bundle has been given
    // back.
    return IsDone() && !assetName_.empty() ? AssetBundleManager::LoadAsset(bundleName_, assetName_) : nullptr;
}

bool AssetBundleLoadLevelOperation::IsDone() {
    return AssetBundleLoadOperation::IsDone() && (failed_ || (standsAt_ >= 0 && Time::Frame() >= standsAt_));
}

bool AssetBundleLoadLevelOperation::Update() {
    // Asks the base class on purpose: the override also waits for standsAt_, which is set only in
    // Begin, and would never be done.
    if (!AssetBundleLoadOperation::IsDone())
        return true;
    if (!failed_)
        Begin();
    return false;
}

void AssetBundleLoadLevelOperation::Begin() {
    auto* const bundle = AssetBundleManager::GetLoadedAssetBundle(AssetBundleName());
    Shared<Prefab> level;
    // The operation may have been done before its bundle was given back, so there may be none by
    // now; that ends as a missing scene.
    for (const auto& name : bundle ? bundle->GetAllAssetNames() : std::vector<std::string>())
        if (name.ends_with("/" + levelName_ + ".prefab"))
            level = std::dynamic_pointer_cast<Prefab>(AssetBundleManager::LoadAsset(AssetBundleName(), name));
    if (!level) {
        Log::Error(AssetBundleName() + " has no scene " + levelName_);
        failed_ = true;
        return;
    }
    // Begun in frame 100, the scene counts as standing from frame 101 on.
    standsAt_ = Time::Frame() + 1;
    if (isAdditive_) {
        level->Make(currentScene->Root());
    } else {
        // The loader holds its own reference to the prefab, so it doesn't depend on this operation
        // living on.
        currentScene->RegisterLoader(levelName_, [level](SceneObject& root) { level->Make(root); });
        currentScene->Load(levelName_);
    }
}

// ---- The manager

bool AssetBundleManager::IsPausingDownload = false;
bool AssetBundleManager::IsBackgroundWork = true;

static void SetSource(std::string baseUrl, bool isOnDisk) {
    // Errors go along with the queue, since they say nothing about the new place. Setting the same
    // address again disturbs nothing.
    if (Get().baseUrl != baseUrl)
        AssetBundleManager::ClearDownloadQueue();
    Get().baseUrl = std::move(baseUrl);
    Get().isOnDisk = isOnDisk;
}

static constexpr const char* kUsualFiles = "normal";

void AssetBundleManager::SetSourceAssetBundleURL(const std::string& address) {
    // Ends in a slash because bundle names are appended directly.
    SetSource(address + "/assetbundles/" + PlatformConfigs::PlatformName + "/" +
                  MyPlayerPrefs::GetString("AssetBundle.OptionalDownloadPath", kUsualFiles) + "/",
              false);
}
bool AssetBundleManager::FallBackToUsualFiles() {
    const std::string& chosen = BaseDownloadingURL();
    // Replaces the last folder. The search starts at the second last character to skip the closing
    // slash, so "x/abc/" becomes "x/normal/".
    const std::string usual = chosen.substr(0, chosen.rfind('/', chosen.size() - 2) + 1) + kUsualFiles + "/";
    if (chosen == usual)
        return false;
    SetSource(usual, false);
    return true;
}
void AssetBundleManager::SetSourceAssetBundleDirectory(const std::string& relativePath) {
    // Nothing is put between the parts or before a bundle's name, so the path must bring its own
    // closing slash.
    SetSource(GetStreamingAssetsPath() + relativePath, true);
}
void AssetBundleManager::SetDevelopmentAssetBundleServer() {
    const auto file = std::dynamic_pointer_cast<TextAsset>(Assets::LoadFile("AssetBundleServerURL"));
    std::string address = file ? file->bytes : "";
    // A line break at the end of the file would otherwise become part of the address. An empty or
    // missing file leaves the source as it was.
    std::erase_if(address, [](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });
    if (!address.empty())
        SetSourceAssetBundleURL(address);
}
std::string AssetBundleManager::GetStreamingAssetsPath() {
    return "file://" + AppFolders::Content().string();
}
const std::string& AssetBundleManager::BaseDownloadingURL() {
    return Get().baseUrl;
}

LoadOperation AssetBundleManager::Initialize() {
    // The component is what receives OnFrame; without it nothing would ever arrive.
    if (!currentScene->Find<AssetBundleManager>()) {
        auto& object = currentScene->Root().AddChild("AssetBundleManager");
        object.SetPersistent();
        object.Add<AssetBundleManager>();
    }
    // Left in place, an old error would make the new operation fail at once.
    Get().errors.erase(kManifestName);
    // Set, not counted up: InstallManifest gives back one reference however often this was called.
    Get().holdings[kManifestName].references = 1;  // also after an attempt that has failed
    // Goes past Fetch and so past the cache: the manifest is asked for at the source each time.
    Download(kManifestName);
    return std::make_shared<AssetBundleLoadOperation>(kManifestName, "");
}

bool AssetBundleManager::IsInitialized() {
    return Get().manifest.has_value();
}
// Empty until the first manifest is there, so callers needn't check. The reference points into the
// shared state: its content changes with a new manifest, and it mustn't be kept across Reset.
const AssetBundleManifest& AssetBundleManager::Manifest() {
    static const AssetBundleManifest empty;
    return Get().manifest ? *Get().manifest : empty;
}

// Expects the name without a variant and writes the full one back; that one has to go to
// UnloadAssetBundle. With null, no reference was taken.
LoadOperation AssetBundleManager::LoadAssetAsync(std::string& bundleName, std::string& assetName) {
    if (!IsInitialized() || !RemapVariantName(bundleName, assetName))
        return nullptr;
    Load(bundleName);
    return std::make_shared<AssetBundleLoadOperation>(bundleName, assetName);
}

LoadOperation AssetBundleManager::LoadAssetBundleAsync(std::string& bundleName) {
    // Unlike in LoadAssetAsync, the name may carry a variant already, and a bundle without
    // variants keeps its name.
    bundleName = RemapVariantName(bundleName);
    if (!Manifest().Find(bundleName))
        return nullptr;
    Load(bundleName);
    return std::make_shared<AssetBundleLoadOperation>(bundleName, "");
}

LoadOperation AssetBundleManager::LoadLevelAsync(const std::string& bundleName, const std::string& levelName,
                                                 bool isAdditive) {
    std::string name = bundleName;
    if (!LoadAssetBundleAsync(name))
        return nullptr;
    // The state keeps the operation too, so the scene is opened even if the caller lets go of it.
    // Its AssetBundleName() is the remapped name, which UnloadAssetBundle needs.
    return Get().levels.emplace_back(std::make_shared<AssetBundleLoadLevelOperation>(name, levelName, isAdditive));
}
LoadOperation AssetBundleManager::PreloadLevelAsync(const std::string& bundleName, const std::string&) {
    std::string name = bundleName;
    return LoadAssetBundleAsync(name);
}

void AssetBundleManager::UnloadAssetBundle(const std::string& bundleName) {
    const auto holding = Get().holdings.find(bundleName);
    // Without this check, one call too many could take away a reference that belongs to a
    // dependent bundle.
    if (holding == Get().holdings.end() || !holding->second.loads)
        return;
    // The dependencies go first, because GiveBack may erase the holding. With 3 references and 2
    // loads, two calls leave 1 and 0: the bundle stays for the one that depends on it.
    if (!--holding->second.loads)
        GiveBackDependencies(holding->second);
    GiveBack(bundleName);
}

// Null until the dependencies are in memory too. The pointer isn't owned by the caller and lasts
// only while the bundle is held.
AssetBundle* AssetBundleManager::GetLoadedAssetBundle(const std::string& bundleName) {
    const auto& holdings = Get().holdings;
    const auto holding = holdings.find(bundleName);
    if (holding == holdings.end())
        return nullptr;
    const auto isThere = [&](const std::string& name) {
        const auto found = holdings.find(name);
        return found != holdings.end() && found->second.bundle;
    };
    const auto& dependencies = holding->second.dependencies;
    return std::all_of(dependencies.begin(), dependencies.end(), isThere) ? holding->second.bundle.get() : nullptr;
}

// A bundle and those that it depends on: in memory for as long as somebody may make something of them.
class BundleSource : public AssetSource {
public:
    std::vector<std::shared_ptr<AssetBundle>> bundles;
    Shared<Asset> Find(std::string_view path) override {
        const std::string relative(path), variant = AssetBundleUtil::CurrentVariant();
        // The path of the current variant is tried in all bundles before the plain one, so a
        // variant in a dependency wins over a plain asset in the bundle itself.
        for (const std::string& name : {AssetBundlePath::GetAdditiveVariantPath(relative, variant), relative})
            for (const auto& bundle : bundles)
                if (auto asset = bundle->LoadAsset(AssetBundlePath::DefaultRootPath + name))
                    return asset;
        return nullptr;
    }
};

Shared<Asset> AssetBundleManager::LoadAsset(const std::string& bundleName, const std::string& assetName) {
    // Also makes sure that the lookups below find existing entries with a bundle in each, instead
    // of adding empty ones.
    if (!GetLoadedAssetBundle(bundleName))
        return nullptr;
    auto& holdings = Get().holdings;
    const auto source = std::make_shared<BundleSource>();
    source->bundles.push_back(holdings[bundleName].bundle);
    for (const auto& dependency : holdings[bundleName].dependencies)
        source->bundles.push_back(holdings[dependency].bundle);
    // Has to surround the call below, so that what the asset names is looked for in these bundles.
    const AssetSource::Scope scope(source);
    return source->bundles[0]->LoadAsset(assetName);
}

// Nothing waits for what nobody fetches any more, unless the player is just being asked whether to try again.
bool AssetBundleManager::HasFailed(const std::string& bundleName) {
    const auto& holdings = Get().holdings;
    const auto isLost = [&](const std::string& name) {
        const auto holding = holdings.find(name);
        // Neither in memory nor coming: nothing will change that unless somebody fetches it again.
        return (holding == holdings.end() || !holding->second.bundle) && !IsOnItsWay(name);
    };
    // With an older manifest in force, only a recorded error counts as a failure.
    if (bundleName == kManifestName)
        return Get().errors.contains(bundleName) || (!IsInitialized() && isLost(bundleName));
    if (IsPausingDownload)
        return false;
    const auto holding = holdings.find(bundleName);
    // A bundle given back while an operation still waits for it counts as failed, so that the wait
    // ends.
    if (holding == holdings.end() || isLost(bundleName))
        return true;
    const auto& dependencies = holding->second.dependencies;
    return std::any_of(dependencies.begin(), dependencies.end(), isLost);
}

std::string AssetBundleManager::RemapVariantName(const std::string& bundleName) {
    const std::string baseName = bundleName.substr(0, bundleName.find('.'));
    const auto variant = VariantOf(baseName);
    // A variant in the name is replaced by the one in use; a bundle without an active variant
    // keeps its name as given.
    return variant ? baseName + "." + *variant : bundleName;
}

bool AssetBundleManager::RemapVariantName(std::string& bundleName, std::string& assetName) {
    // The keys hold no ".", so a name that already has a variant isn't found and gives false, with
    // both names untouched.
    const auto variant = VariantOf(bundleName);
    if (!variant)
        return false;
    bundleName += "." + *variant;
    constexpr std::string_view kFolder = "Resources/";
    if (!AssetBundlePath::IsDefaultVariant(*variant)) {
        const std::string inserted = AssetBundlePath::ToVariantPathName(*variant) + "/";
        // Goes on behind the inserted part, or it would find the same folder without end. With
        // "x/" to insert, "Assets/Resources/a" becomes "Assets/Resources/x/a": found at 7, and the
        // search continues at 7 + 10 + 2 = 19.
        for (auto at = assetName.find(kFolder); at != assetName.npos;
             at = assetName.find(kFolder, at + kFolder.size() + inserted.size()))
            assetName.insert(at + kFolder.size(), inserted);
    }
    return true;
}

// ---- Downloads

void AssetBundleManager::AddDownloadQueue(const std::string& bundleName) {
    const auto holding = Get().holdings.find(bundleName);
    // Somebody holds it and still lacks it, so it is fetched even if it is on disk. No reference
    // is taken here.
    const bool isWanted = holding != Get().holdings.end() && !holding->second.bundle;
    if (isWanted || !BundleCache::Has(bundleName, Manifest().HashOf(bundleName)))
        Fetch(bundleName);
}
void AssetBundleManager::ClearDownloadQueue() {
    // Readings from the cache go on; they don't depend on the source.
    Get().downloads.Clear();
    Get().errors.clear();
}
Event<const std::vector<std::string>&>& AssetBundleManager::OnDownloadError() {
    static Event<const std::vector<std::string>&> event;
    return event;
}
bool AssetBundleManager::IsHopeless(const std::string& bundleName) {
    const auto error = Get().errors.find(bundleName);
    return error != Get().errors.end() && error->second;
}
bool AssetBundleManager::IsDownloading() {
    return GetDownloadCount() > 0;
}
bool AssetBundleManager::HasStalled() {
    // During a pause nothing is expected to arrive, so that is no stall.
    return !IsPausingDownload && Get().downloads.HasStalled();
}
void AssetBundleManager::BeginDownloadsAnew() {
    Get().downloads.BeginAnew();
}
int AssetBundleManager::GetDownloadCount() {
    return Get().downloads.Count();
}
float AssetBundleManager::GetDownloadProgress() {
    return Get().downloads.CurrentProgress();
}
bool AssetBundleManager::IsQueued(const std::string& bundleName) {
    return Get().downloads.Contains(bundleName);
}
void AssetBundleManager::ForgetErrors() {
    Get().errors.clear();
}

void AssetBundleManager::OnFrame() {
    // The order matters: a reading that fails queues its download before the downloads advance,
    // and a manifest that arrives is put in force in the same frame, before an operation could
    // take the older one for it. Scenes come last and can use what has just been installed.
    AdvanceReadings();
    if (!IsPausingDownload)
        AdvanceDownloads(Time::UnscaledDelta());
    InstallManifest();
    std::erase_if(Get().levels, [](const auto& level) { return !level->Update(); });
}

void AssetBundleManager::Reset() {
    ClearDownloadQueue();
    // Waits until the background work has ended before its results are thrown away.
    for (const auto& [name, reading] : Get().readings)
        reading.wait();
    // The source is forgotten as well and has to be set before the next Initialize.
    Get() = {};
}

bool AssetBundleManager::ClearAllDownloadedAssetBundle() {
    ClearLatestManifestMd5();
    // Holders keep their references but not the bundles, which they have to load again.
    DropAll([](const std::string&) { return true; });
    return BundleCache::Clear();
}

HttpRequest AssetBundleManager::CreateAssetBundleAdditionalInfoRequest() {
    return HttpRequest::Get(BaseDownloadingURL() + AssetBundleAdditionalInfo::FilePath,
                            {.allowsFiles = Get().isOnDisk});
}
const AssetBundleAdditionalInfo& AssetBundleManager::AdditionalInfo() {
    return Get().info;
}
void AssetBundleManager::KeepAdditionalInfo(const AssetBundleAdditionalInfo& info) {
    Get().info = info;
    Log::Info(info.ToStringMin());
}

// ---- The progress of a batch

int DownloadProgressData::CurrentAssetCount() const {
    // Of 12 bundles with 3 still queued and 1 failed, 8 are done. Queue and errors are shared by
    // all batches and may outnumber this one, hence the lower bound of 0.
    return std::max(0, maxAssetCount_ - AssetBundleManager::GetDownloadCount() - static_cast<int>(Get().errors.size()));
}
float DownloadProgressData::AssetsDownloadProgress() const {
    // An empty batch counts as complete, which also avoids a division by zero.
    return maxAssetCount_ ? static_cast<float>(CurrentAssetCount()) / static_cast<float>(maxAssetCount_) : 1;
}
std::string DownloadProgressData::CurrentDownloadAssetBundleName() const {
    return Get().downloads.CurrentName();
}
std::optional<float> DownloadProgressData::CurrentDownloadAssetProgress() const {
    return IsFinish() ? std::nullopt : std::optional(Get().downloads.CurrentProgress());
}
bool DownloadProgressData::IsFinish() const {
    // An empty queue is enough, so a batch whose last bundles have failed is finished too.
    return !AssetBundleManager::IsDownloading();
}
std::string DownloadProgressData::CurrentDownloadInfoText() const {
    // Has to come first: once finished, the progress read below is empty.
    if (IsFinish())
        return "";
    return FormatText("{0}({1}%)", CurrentDownloadAssetBundleName(), *CurrentDownloadAssetProgress() * 100);
}
std::string DownloadProgressData::AssetsDownloadInfoText() const {
    return FormatText("{0}/{1}({2}%)", CurrentAssetCount(), maxAssetCount_, AssetsDownloadProgress() * 100);
}
std::string DownloadProgressData::ToString() const {
    return FormatText("総数 {0} 今ダウンロードしているアセット {1}", AssetsDownloadInfoText(),
                      CurrentDownloadInfoText());
}

}  // namespace AssetBundles
