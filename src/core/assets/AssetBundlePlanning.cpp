// What a build of the content holds, and what of it is still to be downloaded.
#include <algorithm>
#include <set>

#include "core/FrameBudget.h"
#include "core/assets/AssetBundleManager.h"
#include "core/assets/BundleDownloads.h"
#include "core/settings/MyPlayerPrefs.h"
#include "engine/Codecs.h"
#include "engine/Log.h"
#include "engine/Routine.h"
#include "engine/Time.h"
#include "engine/Until.h"

namespace AssetBundles {

static constexpr const char* kLatestManifestMd5 = "LatestManifestMd5";

// Of the description of the content: how much has arrived, of all tries, and when there was last more of it.
static struct {
    // The furthest that any try has come since WithPatience last reset it.
    float progress = 0;
    double at = 0;
} arrived;

// Five tries back to back, then a pause; it never gives up.
static Routine DownloadAdditionalInfo(Callback<const AssetBundleAdditionalInfo&> onComplete) {
    for (;;) {
        for (int attempt = 0; attempt < 5; ++attempt) {
            HttpRequest request = AssetBundleManager::CreateAssetBundleAdditionalInfoRequest();
            StallWatch watch;
            co_await Until([&] {
                // A new try starts from 0 and renews the time only once it gets further than the
                // earlier ones. After a try that reached 0.4, another that breaks off at 0.3
                // changes nothing, so tries that keep failing early still run into the limit of
                // WithPatience.
                if (!request.IsDone() && request.Progress() > arrived.progress)
                    arrived = {request.Progress(), Time::UnscaledNow()};
                return request.IsDone() || watch.HasStalled(request, Time::UnscaledDelta());
            });
            // A stalled request isn't done yet and has to be aborted before the next one starts.
            if (!request.IsDone() || request.HasFailed()) {
                request.Abort();
                continue;
            }
            std::optional<AssetBundleAdditionalInfo> info;
            try {
                info = AssetBundleAdditionalInfo::DecompressedJsonData(request.Bytes());
            } catch (const std::exception&) {
                Log::Caught("information of the content");  // counts as a failed try
            }
            // Outside the try block, so an exception from onComplete isn't mistaken for unreadable
            // data and answered with another download.
            if (info) {
                onComplete(*info);
                co_return;
            }
        }
        co_await Seconds(2);
    }
}

// Ends only once the description has arrived; a caller that wants a limit wraps it in
// WithPatience.
Routine AssetBundleManager::InitializeAdditionalInfo() {
    return DownloadAdditionalInfo(&KeepAdditionalInfo);
}

// Reports whether the server's manifest digest differs from the one kept here. The answer comes
// only after a successful download, however many tries that takes.
Routine AssetBundleManager::CheckNewAssetBundleManifest(Callback<bool> onResult) {
    struct Check : Tracked {
        Callback<bool> onResult;
        void OnInfo(const AssetBundleAdditionalInfo& info) {
            // With nothing to compare against, the description just received becomes the kept one,
            // and the comparison below then finds no difference.
            if (AdditionalInfo().ManifestMD5Str.empty())
                KeepAdditionalInfo(info);  // it couldn't be had with the manifest
            onResult(info.ManifestMD5Str != AdditionalInfo().ManifestMD5Str);
        }
    };
    // Held by this routine's frame, so it lives through the download below, which reaches it
    // through a plain pointer.
    const auto check = std::make_unique<Check>();
    check->onResult = std::move(onResult);
    const Callback<const AssetBundleAdditionalInfo&> onInfo(check.get(), &Check::OnInfo);
    co_await DownloadAdditionalInfo(onInfo);
}

// Steps the given routine once a frame and stops it when the description has made no progress for
// StallWatch::TimeoutSecond. If the routine ends by itself, onGivenUp isn't called. The progress
// is shared by the whole file, so this counts on one such wait at a time.
Routine AssetBundleManager::WithPatience(Routine asking, Callback<> onGivenUp) {
    // Has to come before the first step: an old time would end the wait at once, and an old
    // progress would hide the new one.
    arrived = {0, Time::UnscaledNow()};
    HeldRoutine asked(std::move(asking));
    while (asked.Step()) {
        if (Time::UnscaledNow() > arrived.at + StallWatch::TimeoutSecond) {
            asked.Stop();
            onGivenUp();
            co_return;
        }
        co_await NextFrame();
    }
}

// Joins the bundle hashes in the manifest's order, so the digest depends on that order too; the
// names don't enter into it.
std::string AssetBundleManager::GenerateManifestMd5() {
    std::string hashes;
    for (const auto& bundle : Manifest().Bundles())
        hashes += bundle.hash;
    return Codecs::Hex(Codecs::Md5(hashes));
}
bool AssetBundleManager::IsLatestManifest() {
    const std::string latest = MyPlayerPrefs::GetString(kLatestManifestMd5);
    // An empty entry means that no manifest has been recorded, which counts as not the latest.
    return !latest.empty() && latest == GenerateManifestMd5();
}
// Records the manifest held at this moment. IsLatestManifest then holds until the hashes change or
// the entry is cleared.
void AssetBundleManager::SaveLatestManifestMd5() {
    MyPlayerPrefs::SetString(kLatestManifestMd5, GenerateManifestMd5());
    MyPlayerPrefs::Save();
}
void AssetBundleManager::ClearLatestManifestMd5() {
    MyPlayerPrefs::DeleteKey(kLatestManifestMd5);
    MyPlayerPrefs::Save();
}

// Not so for a bundle that this region has no variant of.
static bool IsOfActiveVariant(const std::string& name) {
    // The name up to its first dot is remapped and has to come back as the same full name. If
    // "ui/a" maps to "ui/a.tw", then "ui/a.common" is left out.
    std::string active = name.substr(0, name.find('.')), asset;
    return AssetBundleManager::RemapVariantName(active, asset) && active == name;
}

// Works in two passes: the first sorts out in one go what is loaded, queued, undescribed or of
// another variant, the second asks the disk for the rest, spread over frames. The last progress
// report comes just before onFinish.
Routine AssetBundleManager::GetDownloadAssets(Callback<const std::vector<std::string>&> onFinish,
                                              Callback<int, int, float> progress) {
    progress(0, 0, 0);
    std::vector<std::string> candidates;
    for (const auto& name : Manifest().GetAllAssetBundlesWithVariant())
        if (IsOfActiveVariant(name) && !GetLoadedAssetBundle(name) && !IsQueued(name) &&
            AdditionalInfo().Contains(name))
            candidates.push_back(name);
    const int all = static_cast<int>(candidates.size());
    std::vector<std::string> missing;
    FrameBudget budget(IsBackgroundWork ? 8 : 32);
    for (int i = 0; i < all; ++i) {
        const std::string& name = candidates[static_cast<std::size_t>(i)];
        if (!BundleCache::Has(name, Manifest().HashOf(name)))
            missing.push_back(name);
        if (budget.IsSpent()) {
            // No division by zero: inside the loop there is at least one candidate. An empty list
            // goes straight to the report (0, 0, 1).
            progress(i, all, static_cast<float>(i) / static_cast<float>(all));
            co_await NextFrame();
            // Reads IsBackgroundWork again, so a change takes effect with the next slice.
            budget = FrameBudget(IsBackgroundWork ? 8 : 32);
        }
    }
    progress(all, all, 1);
    onFinish(missing);
}

// Takes the names as given, without looking at variant or description, and asks the disk for them
// within a single call, so a long list holds up the frame.
std::vector<std::string> AssetBundleManager::GetDownloadAssets(const std::vector<std::string>& bundleNames) {
    std::vector<std::string> missing;
    for (const auto& name : bundleNames)
        if (!GetLoadedAssetBundle(name) && !IsQueued(name) && !BundleCache::Has(name, Manifest().HashOf(name)))
            missing.push_back(name);
    return missing;
}

std::int64_t AssetBundleManager::GetDownloadSize(const std::vector<std::string>& bundleNames) {
    std::int64_t size = 0;
    for (const auto& name : bundleNames)
        size += AdditionalInfo().GetAssetSize(name);
    return size;
}

// The total is the number of names given, so a name that occurs twice counts twice.
DownloadProgressData AssetBundleManager::DownloadAllAssets(const std::vector<std::string>& bundleNames) {
    ForgetErrors();
    for (const auto& name : bundleNames)
        AddDownloadQueue(name);
    return DownloadProgressData(static_cast<int>(bundleNames.size()));
}

// Renews the time of use of the bundles on disk, so that those no longer in the manifest are the
// first to go when room is needed. The list is taken by value because the routine outlives the
// call that starts it. One bundle is marked per frame: 600 of them take 600 frames.
Routine AssetBundleManager::AllAssetsMarkAsUsedRoutine(std::vector<std::string> except) {
    // A copy, which stays valid while the loop waits between frames.
    const auto names = Manifest().GetAllAssetBundlesWithVariant();
    const std::set<std::string> missing(except.begin(), except.end());
    for (const auto& name : names)
        if (!missing.contains(name)) {
            BundleCache::MarkAsUsed(name, Manifest().HashOf(name));
            co_await NextFrame();
        }
}

void AssetBundleManager::SetAssetBundleCachingDiskSpace() {
    // Dummy data says nothing about the real size, so the limit stays as it is.
    if (AdditionalInfo().IsDummyData())
        return;
    // The factors make 1.89 together: content of 1000 MB gets a limit of about 1890 MB, which
    // leaves space for older versions beside the current one.
    const float room = static_cast<float>(AdditionalInfo().GetTotalAssetSize()) * 1.5f * 1.05f * 1.2f;
    BundleCache::SetMaximumDiskSpace(static_cast<std::uint64_t>(room));
}

}  // namespace AssetBundles
