/*
 * Downloads asset bundles, keeps them in memory by counted references and picks their variants
 * with the help of a manifest. All of it works on one State: a load takes a bundle and its
 * dependencies into holdings, from the cache if possible and otherwise by the download queue.
 * OnFrame moves the queue on, puts finished bundles into memory and then reads the manifest. Load
 * operations hold no data of their own but ask that state until it has an answer. The address must
 * be set before Initialize, and other loads give null until there is a manifest.
 */
#include "AssetBundleManager.h"

#include <algorithm>
#include <chrono>

#include "core/AssetBundleUtil.h"
#include "core/BundleCache.h"
#include "core/MyPlayerPrefs.h"
#include "engine/Codecs.h"
#include "engine/ComponentType.h"
#include "engine/Log.h"
#include "engine/Scene.h"

COMPONENT(AssetBundles::AssetBundleManager);

namespace AssetBundles {

namespace {

constexpr const char* kManifestName = PlatformConfigs::PlatformName;
constexpr const char* kManifestAsset = "AssetBundleManifest";
constexpr const char* kLatestManifestMd5 = "LatestManifestMd5";

// The request stays empty until the queue gets to it. stalledFor counts the seconds since progress
// last rose.
struct Download {
    std::string name;
    HttpRequest request{};
    int retries = 0;
    float progress = 0, stalledFor = 0;
};

// A bundle that somebody wants: it is in memory, or will be.
struct Holding {
    // One for each Take, less one for each GiveBack; at 0 the whole entry goes, and the bundle
    // with it.
    int references = 0;
    std::unique_ptr<AssetBundle> bundle{};
    // Set by the first real load. A bundle that is only taken as a dependency leaves it false, so
    // the dependencies of a dependency aren't followed.
    bool wantsDependencies = false;
    std::vector<std::string> dependencies{};
};

struct State {
    std::string baseUrl;
    std::optional<AssetBundleManifest> manifest;
    // "ui/parts_title.common" is kept as "common" under "ui/parts_title".
    std::map<std::string, std::vector<std::string>> variants;  // by the name before the "."
    std::map<std::string, Holding> holdings;
    std::deque<Download> downloads;
    // An entry makes HasFailed true for its bundle until that is fetched again or the errors are
    // cleared.
    std::map<std::string, std::string> errors;
    AssetBundleAdditionalInfo info;
};
State& Get() {
    static State state;
    return state;
}

// Empty without a manifest or for a bundle that it doesn't list; Advance then has nothing to
// compare the bytes with.
std::string HashOf(const std::string& name) {
    const auto* bundle = Get().manifest ? Get().manifest->Find(name) : nullptr;
    return bundle ? bundle->hash : "";
}

bool IsQueued(const std::string& name) {
    const auto& downloads = Get().downloads;
    return std::any_of(downloads.begin(), downloads.end(), [&](const Download& d) { return d.name == name; });
}

// Puts a bundle into memory for those who wait for it. False when the bytes are no bundle.
bool Install(const std::string& name, std::string bytes) {
    const auto holding = Get().holdings.find(name);
    // Bytes that nobody holds a place for are dropped, and that counts as success: a download made
    // ahead only fills the cache.
    if (holding == Get().holdings.end() || holding->second.bundle)
        return true;
    try {
        holding->second.bundle = std::make_unique<AssetBundle>(std::move(bytes));
        return true;
    } catch (const std::runtime_error& error) {
        Log::Warning(name + ": " + error.what());
        return false;
    }
}

void Fetch(const std::string& name) {
    // Keeps each name in the queue only once; AdvanceDownloads relies on it when it removes by
    // name.
    if (IsQueued(name))
        return;
    Get().errors.erase(name);
    // The manifest goes past the cache, so that it is downloaded anew each time. Cached bytes that
    // make no bundle lead on to a download.
    if (name != kManifestName)
        if (auto bytes = BundleCache::Load(name, HashOf(name)); bytes && Install(name, std::move(*bytes)))
            return;
    Get().downloads.push_back({name});
}

// The entry has to exist before Fetch, because Install only fills a bundle that somebody holds.
void Take(const std::string& name) {
    Holding& holding = Get().holdings[name];
    ++holding.references;
    if (!holding.bundle)
        Fetch(name);
}

// A real load also holds what the bundle depends on, for as long as anybody has the bundle.
void TakeWithDependencies(const std::string& name) {
    Take(name);
    // The reference stays valid while more holdings are added, as a std::map doesn't move its
    // elements.
    Holding& holding = Get().holdings[name];
    // Later loads raise only the count of the bundle itself. Its dependencies were counted once
    // for it, and GiveBack returns them once.
    if (std::exchange(holding.wantsDependencies, true)) {
        for (const auto& dependency : holding.dependencies)
            if (!Get().holdings[dependency].bundle)
                Fetch(dependency);  // again, when its last download has failed
        return;
    }
    if (const auto* bundle = Get().manifest->Find(name))
        for (const auto& dependency : bundle->dependencies)
            holding.dependencies.push_back(AssetBundleManager::RemapVariantName(dependency));
    for (const auto& dependency : std::vector(holding.dependencies))
        Take(dependency);
}

// The names are moved out first, since erasing the entry destroys them. If A needs B and is loaded
// twice, A has 2 references and B has 1; the first return leaves both in memory, the second
// removes A and then B, unless others hold it.
void GiveBack(const std::string& name) {
    const auto holding = Get().holdings.find(name);
    if (holding == Get().holdings.end() || --holding->second.references > 0)
        return;
    const auto dependencies = std::move(holding->second.dependencies);
    Get().holdings.erase(holding);
    for (const auto& dependency : dependencies)
        GiveBack(dependency);
}

// The variant of a bundle that is in use, or nothing.
std::optional<std::string> VariantOf(const std::string& baseName) {
    // The order of the active variants decides: the first one that this bundle has is taken.
    const auto found = Get().variants.find(baseName);
    if (found != Get().variants.end())
        for (const auto& active : AssetBundleUtil::ActiveVariants())
            if (std::find(found->second.begin(), found->second.end(), active) != found->second.end())
                return active;
    return std::nullopt;
}

// ---- The download queue

enum class Step { kGoesOn, kFinished, kFailed };

Step Fail(const Download& download, const std::string& why) {
    Get().errors[download.name] = why;
    Log::Error(why);
    return Step::kFailed;
}

// One step for one download: the first call only starts the request, later ones watch it and deal
// with its end. A failure with tries left goes on as a new download in the same place of the
// queue.
Step Advance(Download& download, float seconds) {
    if (!download.request) {
        download.request = HttpRequest::Get(Get().baseUrl + download.name);
        return Step::kGoesOn;
    }
    const float progress = download.request.Progress();
    // Any progress sets the clock back, so a slow download may take as long as it needs, but one
    // that stands still may not.
    download.stalledFor = progress > download.progress ? 0 : download.stalledFor + seconds;
    download.progress = progress;
    const bool stalled = !download.request.IsDone() && download.stalledFor >= AssetBundleManager::TimeoutSecond;
    const std::string hash = HashOf(download.name);
    // Only a finished download with a known hash can be found damaged. It is then treated like a
    // failed request and tried again.
    const bool damaged = download.request.IsDone() && !download.request.HasFailed() && !hash.empty() &&
                         Codecs::Hex(Codecs::Md5(download.request.Bytes())) != hash;
    if (download.request.HasFailed() || stalled || damaged) {
        const std::string why = stalled ? "no progress" : damaged ? "damaged on its way" : download.request.Error();
        download.request.Abort();
        // A limit of 3 allows four requests: the first one and three repeats.
        if (download.retries == AssetBundleManager::RetryLimitCount)
            return Fail(download,
                        "Failed downloading bundle " + download.name + " from " + download.request.Url() + ": " + why);
        // The new record also starts its progress and stalledFor at 0; with the old values the
        // next request could time out too early.
        download = {download.name, {}, download.retries + 1};
        return Step::kGoesOn;
    }
    if (!download.request.IsDone())
        return Step::kGoesOn;
    // Stored before Install, so that a bundle that nobody holds yet is kept as well.
    if (download.name != kManifestName)
        BundleCache::Store(download.name, hash, download.request.Bytes());
    if (!Install(download.name, download.request.Bytes()))
        return Fail(download, download.name + " is not a valid asset bundle.");
    return Step::kFinished;
}

void AdvanceDownloads(float seconds) {
    auto& downloads = Get().downloads;
    std::vector<std::string> finished, failed;
    // Only the front of the queue moves; the others wait until a place there becomes free.
    const std::size_t atOnce = std::min<std::size_t>(downloads.size(), AssetBundleManager::ParallelDownloadCount);
    for (std::size_t i = 0; i < atOnce; ++i) {
        const Step step = Advance(downloads[i], seconds);
        if (step != Step::kGoesOn)
            finished.push_back(downloads[i].name);
        if (step == Step::kFailed)
            failed.push_back(downloads[i].name);
    }
    // Removed after the loop, because erasing within it would shift the entries still to be
    // visited.
    std::erase_if(downloads, [&](const Download& d) {
        return std::find(finished.begin(), finished.end(), d.name) != finished.end();
    });
    // Raised once the failed ones have left the queue, so a listener can ask for them again at
    // once; Fetch ignores a name that is still queued.
    if (!failed.empty())
        AssetBundleManager::OnDownloadError().Raise(failed);
}

// Runs in each frame and does nothing until the manifest's bundle is in memory.
void InstallManifest() {
    State& state = Get();
    const auto holding = state.holdings.find(kManifestName);
    if (holding == state.holdings.end() || !holding->second.bundle)
        return;
    try {
        const auto text = std::dynamic_pointer_cast<TextAsset>(holding->second.bundle->LoadAsset(kManifestAsset));
        if (!text)
            throw std::runtime_error("the manifest is missing in its bundle");
        // If the text can't be read this throws before the assignment, and an earlier manifest
        // stays in use.
        state.manifest = AssetBundleManifest::FromJson(text->bytes);
        state.variants.clear();
        for (const auto& name : state.manifest->GetAllAssetBundlesWithVariant())
            state.variants[name.substr(0, name.find('.'))].push_back(name.substr(name.find('.') + 1));
    } catch (const std::runtime_error& error) {
        state.errors[kManifestName] = error.what();
        Log::Error(error.what());
    }
    // Given back after success and failure alike: only the parsed manifest is needed from here on,
    // and the next Initialize finds no entry and fetches a new one.
    GiveBack(kManifestName);
}

}  // namespace

// ---- Operations

bool AssetBundleLoadOperation::IsDone() {
    // An answer once found is kept, even if the bundle is unloaded later.
    if (!done_) {
        const bool isManifest = bundleName_ == kManifestName;
        failed_ = AssetBundleManager::HasFailed(bundleName_);
        // An old manifest alone isn't enough: while a new one is in the queue the operation goes
        // on waiting. Other bundles are done when they and their dependencies are in memory.
        done_ = failed_ || (isManifest ? AssetBundleManager::IsInitialized() && !IsQueued(kManifestName)
                                       : AssetBundleManager::GetLoadedAssetBundle(bundleName_) != nullptr);
    }
    return done_;
}

// Null while it still loads, after a failure, and for an operation that was started for a whole
// bundle without an asset name.
Shared<Asset> AssetBundleLoadOperation::GetAsset() {
    auto* bundle = IsDone() ? AssetBundleManager::GetLoadedAssetBundle(bundleName_) : nullptr;
    return bundle && !assetName_.empty() ? bundle->LoadAsset(assetName_) : nullptr;
}

// ---- The manager

bool AssetBundleManager::IsPausingDownload = false;
bool AssetBundleManager::IsBackgroundWork = true;

// Ends in "normal/" unless the stored setting names another folder. The last slash is needed, as
// names are appended to it directly.
void AssetBundleManager::SetSourceAssetBundleURL(const std::string& address) {
    Get().baseUrl = address + "/assetbundles/" + PlatformConfigs::PlatformName + "/" +
                    MyPlayerPrefs::GetString("AssetBundle.OptionalDownloadPath", "normal") + "/";
}
const std::string& AssetBundleManager::BaseDownloadingURL() {
    return Get().baseUrl;
}

LoadOperation AssetBundleManager::Initialize() {
    // The component is what calls OnFrame, and without it no download would move. One is enough,
    // and it is made persistent.
    if (!currentScene->Find<AssetBundleManager>()) {
        auto& object = currentScene->Root().AddChild("AssetBundleManager");
        object.SetPersistent();
        object.Add<AssetBundleManager>();
    }
    Get().errors.erase(kManifestName);
    // A call while the manifest is still held joins that load. Taking it again would leave a
    // reference over, as InstallManifest gives back just one.
    if (!Get().holdings.contains(kManifestName))
        Take(kManifestName);
    return std::make_shared<AssetBundleLoadOperation>(kManifestName, "");
}

bool AssetBundleManager::IsInitialized() {
    return Get().manifest.has_value();
}
const AssetBundleManifest& AssetBundleManager::Manifest() {
    // Lets callers go through the bundles before there is a manifest; they find none.
    static const AssetBundleManifest empty;
    return Get().manifest ? *Get().manifest : empty;
}

// Both names are changed in place to those of the variant in use. The caller needs the new bundle
// name to unload it, since the holding is kept under that one. Without a fitting variant it gives
// null and leaves the names as they were.
LoadOperation AssetBundleManager::LoadAssetAsync(std::string& bundleName, std::string& assetName) {
    if (!IsInitialized() || !RemapVariantName(bundleName, assetName))
        return nullptr;
    TakeWithDependencies(bundleName);
    return std::make_shared<AssetBundleLoadOperation>(bundleName, assetName);
}

// The name may come with a variant, which is replaced by the one in use. Each operation returned
// has taken a reference that UnloadAssetBundle must give back.
LoadOperation AssetBundleManager::LoadAssetBundleAsync(std::string& bundleName) {
    bundleName = RemapVariantName(bundleName);
    if (!IsInitialized() || !Manifest().Find(bundleName))
        return nullptr;
    TakeWithDependencies(bundleName);
    return std::make_shared<AssetBundleLoadOperation>(bundleName, "");
}

void AssetBundleManager::UnloadAssetBundle(const std::string& bundleName) {
    GiveBack(bundleName);
}

AssetBundle* AssetBundleManager::GetLoadedAssetBundle(const std::string& bundleName) {
    const auto holding = Get().holdings.find(bundleName);
    if (holding == Get().holdings.end() || !holding->second.bundle)
        return nullptr;
    // A bundle counts as loaded only together with all its dependencies, so that no asset is taken
    // from it while something it needs is still on its way.
    for (const auto& dependency : holding->second.dependencies)
        if (const auto found = Get().holdings.find(dependency); found == Get().holdings.end() || !found->second.bundle)
            return nullptr;
    return holding->second.bundle.get();
}

// Nothing waits for what nobody fetches any more.
bool AssetBundleManager::HasFailed(const std::string& bundleName) {
    // Lost is what has an error, or is neither in memory nor in the queue. So loads that were
    // waiting when the queue was cleared end as failed and don't wait forever.
    const auto isLost = [](const std::string& name) {
        const auto holding = Get().holdings.find(name);
        const bool isThere = holding != Get().holdings.end() && holding->second.bundle;
        return Get().errors.contains(name) || (!isThere && !IsQueued(name));
    };
    // Once a manifest has been read its bundle is given back and would look lost, so from then on
    // only an error counts.
    if (bundleName == kManifestName)
        return Get().errors.contains(bundleName) || (!IsInitialized() && isLost(bundleName));
    if (isLost(bundleName))
        return true;
    const auto& dependencies = Get().holdings[bundleName].dependencies;
    return std::any_of(dependencies.begin(), dependencies.end(), isLost);
}

// If "hd" is in use, "ui/a.sd" and "ui/a" both become "ui/a.hd". A name without a fitting variant
// comes back unchanged.
std::string AssetBundleManager::RemapVariantName(const std::string& bundleName) {
    const std::string baseName = bundleName.substr(0, bundleName.find('.'));
    const auto variant = VariantOf(baseName);
    return variant ? baseName + "." + *variant : bundleName;
}

// Here the bundle name must come without a variant, as it is looked up whole and the variant is
// appended.
bool AssetBundleManager::RemapVariantName(std::string& bundleName, std::string& assetName) {
    const auto variant = VariantOf(bundleName);
    if (!variant)
        return false;
    bundleName += "." + *variant;
    constexpr std::string_view kFolder = "Resources/";
    // Assets of other variants lie in a folder of their own: if its name is "hd", "Resources/ui/a"
    // becomes "Resources/hd/ui/a".
    if (!AssetBundlePath::IsDefaultVariant(*variant)) {
        const std::string inserted = AssetBundlePath::ToVariantPathName(*variant) + "/";
        // The search goes on behind the inserted folder, so it doesn't find the same place again.
        for (auto at = assetName.find(kFolder); at != assetName.npos;
             at = assetName.find(kFolder, at + kFolder.size() + inserted.size()))
            assetName.insert(at + kFolder.size(), inserted);
    }
    return true;
}

// ---- Downloads

void AssetBundleManager::AddDownloadQueue(const std::string& bundleName) {
    const bool isWanted = Get().holdings.contains(bundleName);
    // A bundle that somebody holds goes to Fetch even if it is cached, as that is the way into
    // memory. For others being in the cache is enough.
    if (isWanted || !BundleCache::Has(bundleName, HashOf(bundleName)))
        Fetch(bundleName);
}
// Holdings and their counts stay as they are; only what was on its way is given up.
void AssetBundleManager::ClearDownloadQueue() {
    for (Download& download : Get().downloads)
        download.request.Abort();
    Get().downloads.clear();
    Get().errors.clear();
}
Event<const std::vector<std::string>&>& AssetBundleManager::OnDownloadError() {
    static Event<const std::vector<std::string>&> event;
    return event;
}
bool AssetBundleManager::IsDownloading() {
    return !Get().downloads.empty();
}
int AssetBundleManager::GetDownloadCount() {
    return static_cast<int>(Get().downloads.size());
}
float AssetBundleManager::GetDownloadProgress() {
    // Of the first download in the queue, not of all of them; 1 when there is none.
    return IsDownloading() ? Get().downloads.front().progress : 1;
}

// A pause stops only the queue, and the time spent in it doesn't count as standing still. The
// manifest comes last, so one that arrives in this frame is read in the same frame.
void AssetBundleManager::OnFrame() {
    if (!IsPausingDownload && IsDownloading())
        AdvanceDownloads(Time::UnscaledDelta());
    InstallManifest();
}

void AssetBundleManager::Reset() {
    // Comes first so that running requests are aborted before their records go.
    ClearDownloadQueue();
    Get() = {};
}

int DownloadProgressData::CurrentAssetCount() const {
    // Failed ones have left the queue but don't count as loaded: of 10 with 3 in the queue and 1
    // error, 6 are there. The queue can hold bundles from elsewhere as well, so the result is kept
    // from going below 0.
    return std::max(0, maxAssetCount_ - AssetBundleManager::GetDownloadCount() - static_cast<int>(Get().errors.size()));
}
float DownloadProgressData::AssetsDownloadProgress() const {
    // Nothing to load counts as complete, which also avoids dividing by 0. After errors it stays
    // below 1 even when the queue is empty.
    return maxAssetCount_ ? static_cast<float>(CurrentAssetCount()) / static_cast<float>(maxAssetCount_) : 1;
}
std::string DownloadProgressData::CurrentDownloadAssetBundleName() const {
    // The queue must not be empty for front(), so this asks first; the next method does the same.
    return IsFinish() ? "" : Get().downloads.front().name;
}
std::optional<float> DownloadProgressData::CurrentDownloadAssetProgress() const {
    return IsFinish() ? std::nullopt : std::optional(Get().downloads.front().progress);
}
bool DownloadProgressData::IsFinish() const {
    return !AssetBundleManager::IsDownloading();
}

// ---- The build of the content

// Five tries back to back, then a pause; it never gives up.
static Routine DownloadAdditionalInfo(Callback<const AssetBundleAdditionalInfo&> onComplete) {
    for (;;) {
        for (int attempt = 0; attempt < 5; ++attempt) {
            const HttpRequest request = HttpRequest::Get(Get().baseUrl + AssetBundleAdditionalInfo::FilePath);
            while (!request.IsDone())
                co_await NextFrame();
            if (request.HasFailed())
                continue;
            std::optional<AssetBundleAdditionalInfo> info;
            try {
                info = AssetBundleAdditionalInfo::DecompressedJsonData(request.Bytes());
            } catch (const std::exception&) {
                Log::Caught("information of the content");  // counts as a failed try
            }
            // Called outside the try block, so an exception from the receiver isn't taken for
            // unreadable data.
            if (info) {
                onComplete(*info);
                co_return;
            }
        }
        co_await Seconds(2);
    }
}

static void KeepInfo(const AssetBundleAdditionalInfo& info) {
    Get().info = info;
}

Routine AssetBundleManager::InitializeAdditionalInfo() {
    return DownloadAdditionalInfo(&KeepInfo);
}

Routine AssetBundleManager::CheckNewAssetBundleManifest(Callback<bool> onResult) {
    struct Check : Tracked {
        Callback<bool> onResult;
        void OnInfo(const AssetBundleAdditionalInfo& info) {
            auto& known = Get().info;
            // With nothing to compare, the new information becomes the known one and the answer is
            // false.
            if (known.ManifestMD5Str.empty())
                known = info;  // it couldn't be had with the manifest
            onResult(info.ManifestMD5Str != known.ManifestMD5Str);
        }
    };
    // Lives as long as this routine and so until the download is over; onInfo is bound to its
    // address.
    const auto check = std::make_unique<Check>();
    check->onResult = std::move(onResult);
    const Callback<const AssetBundleAdditionalInfo&> onInfo(check.get(), &Check::OnInfo);
    co_await DownloadAdditionalInfo(onInfo);
}

const AssetBundleAdditionalInfo& AssetBundleManager::AdditionalInfo() {
    return Get().info;
}

// Covers the hash of each bundle in the manifest's order, so another order gives another digest
// too.
std::string AssetBundleManager::GenerateManifestMd5() {
    std::string hashes;
    for (const auto& bundle : Manifest().bundles)
        hashes += bundle.hash;
    return Codecs::Hex(Codecs::Md5(hashes));
}
bool AssetBundleManager::IsLatestManifest() {
    const std::string latest = MyPlayerPrefs::GetString(kLatestManifestMd5);
    // Without a saved digest the answer is no, whatever the manifest holds.
    return !latest.empty() && latest == GenerateManifestMd5();
}
void AssetBundleManager::SaveLatestManifestMd5() {
    MyPlayerPrefs::SetString(kLatestManifestMd5, GenerateManifestMd5());
    MyPlayerPrefs::Save();
}
void AssetBundleManager::ClearLatestManifestMd5() {
    MyPlayerPrefs::DeleteKey(kLatestManifestMd5);
    MyPlayerPrefs::Save();
}

Routine AssetBundleManager::GetDownloadAssets(Callback<const std::vector<std::string>&> onFinish,
                                              Callback<int, int, float> progress) {
    progress(0, 0, 0);
    std::vector<std::string> candidates;
    // Leaves only bundles of the variant in use that are neither loaded nor queued and that the
    // additional information knows. The manifest and that information must be there before, or the
    // list is empty.
    for (const auto& name : Manifest().GetAllAssetBundlesWithVariant())
        if (RemapVariantName(name) == name && !GetLoadedAssetBundle(name) && !IsQueued(name) &&
            Get().info.Contains(name))
            candidates.push_back(name);
    const int all = static_cast<int>(candidates.size());
    std::vector<std::string> missing;
    auto sliceStart = std::chrono::steady_clock::now();
    for (int i = 0; i < all; ++i) {
        const std::string& name = candidates[static_cast<std::size_t>(i)];
        if (!BundleCache::Has(name, HashOf(name)))
            missing.push_back(name);
        // Works for 8 or 32 milliseconds before it lets a frame pass. Read anew in each round, so
        // a change of IsBackgroundWork takes effect while it runs.
        const std::chrono::milliseconds slice(IsBackgroundWork ? 8 : 32);
        if (std::chrono::steady_clock::now() - sliceStart > slice) {
            progress(i, all, static_cast<float>(i) / static_cast<float>(all));
            co_await NextFrame();
            sliceStart = std::chrono::steady_clock::now();
        }
    }
    progress(all, all, 1);
    onFinish(missing);
}

// Checks a given list in one go, within the frame. Variants aren't looked at, so the names must
// already be the full ones.
std::vector<std::string> AssetBundleManager::GetDownloadAssets(const std::vector<std::string>& bundleNames) {
    std::vector<std::string> missing;
    for (const auto& name : bundleNames)
        if (!GetLoadedAssetBundle(name) && !IsQueued(name) && !BundleCache::Has(name, HashOf(name)))
            missing.push_back(name);
    return missing;
}

std::int64_t AssetBundleManager::GetDownloadSize(const std::vector<std::string>& bundleNames) {
    std::int64_t size = 0;
    // Sizes come from the additional information, which has to be loaded first.
    for (const auto& name : bundleNames)
        size += Get().info.GetAssetSize(name);
    return size;
}

DownloadProgressData AssetBundleManager::DownloadAllAssets(const std::vector<std::string>& bundleNames) {
    // Old errors would lower the count that DownloadProgressData works out for this round.
    Get().errors.clear();
    // What is already in the cache and held by nobody isn't queued, and so counts as loaded from
    // the start.
    for (const auto& name : bundleNames)
        AddDownloadQueue(name);
    return DownloadProgressData(static_cast<int>(bundleNames.size()));
}

Routine AssetBundleManager::AllAssetsMarkAsUsedRoutine(std::vector<std::string> except) {
    // A list of its own, which stays valid if the manifest is replaced between two frames.
    const auto names = Manifest().GetAllAssetBundlesWithVariant();
    for (const auto& name : names)
        if (std::find(except.begin(), except.end(), name) == except.end()) {
            BundleCache::MarkAsUsed(name, HashOf(name));
            // One bundle in each frame spreads the work.
            co_await NextFrame();
        }
}

bool AssetBundleManager::ClearAllDownloadedAssetBundle() {
    // The saved digest goes first, so that an emptied cache isn't taken for an up-to-date one.
    ClearLatestManifestMd5();
    // Drops the bundles whatever their counts are: pointers from GetLoadedAssetBundle are no
    // longer valid after this.
    Get().holdings.clear();
    return BundleCache::Clear();
}

void AssetBundleManager::SetAssetBundleCachingDiskSpace() {
    if (Get().info.IsDummyData())
        return;
    // The factors make 1.89 together, so content of 1000 bytes gets room for about 1890.
    const float room = static_cast<float>(Get().info.GetTotalAssetSize()) * 1.5f * 1.05f * 1.2f;
    BundleCache::SetMaximumDiskSpace(static_cast<std::uint64_t>(room));
}

}  // namespace AssetBundles
