/*
 * Serves bundles from a local content site and checks what the bundle manager, the resource store
 * and the disk cache make of them, from the manifest down to a loaded asset. The usual order is
 * Serve() to build the content, Open() to point the manager at it and wait for the manifest, then
 * Text() to load an asset by its path. Manager, store and cache are shared by the whole process,
 * so the fixture resets the manager before and after a test. Until() does the waiting, and
 * frameSeconds sets how much game time a frame takes, which brings timeouts within reach. The site
 * plays faults and counts requests, so a test can tell a download from a hit in memory or on disk.
 */
#include <fstream>

#include "art/StandIns.h"
#include "core/assets/AssetBundleManager.h"
#include "core/assets/AssetBundleUtil.h"
#include "core/assets/BundleCache.h"
#include "core/assets/BundleDownloads.h"
#include "core/assets/ResourcesManager.h"
#include "core/settings/MyPlayerPrefs.h"
#include "devtools/AssetBundleSample.h"
#include "engine/AppFolders.h"
#include "engine/Codecs.h"
#include "engine/Effects.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "engine/Until.h"
#include "localworld/Content.h"
#include "masterdata/DatabaseAsset.h"
#include "tests/localworld/LocalWorldTest.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/net/Fuzz.h"

using namespace Norwend::Zoz;
using AssetBundles::AssetBundleManager;
using AssetBundles::BundleDownloads;
using Names = std::vector<std::string>;

namespace {

// The content of the world is what the test serves.
class ContentTest : public LocalWorldTest {
protected:
    ContentTest() {
        BundleCache::SetMaximumDiskSpace(4ull << 30);  // whatever other worlds have left for it
        AssetBundleManager::Reset();
        AssetBundleManager::OnDownloadError().Add(this, &ContentTest::OnDownloadError);
    }
    ~ContentTest() override {
        AssetBundleManager::Reset();
        // The flag is static and some tests switch it on. Left on by a test that ended early, it
        // would hold up the downloads of the next one.
        AssetBundleManager::IsPausingDownload = false;
    }
    // Keeps just the latest report, as each one replaces the list. A test with several rounds has
    // to clear it between them.
    void OnDownloadError(const Names& names) { failed = names; }

    // Replaces the whole content, so a second call in the same test publishes another build. The
    // manager learns of that with the next manifest it fetches.
    void Serve(const std::vector<LocalWorld::ContentBundle>& bundles) {
        world.content = LocalWorld::BuildContent(bundles);
    }
    // Cuts the gate server's address at "/gate" and appends "/content" to what is left, so both
    // are reached at the same host.
    std::string Url() {
        const std::string gate = world.ForClients().gateServer;
        return gate.substr(0, gate.find("/gate")) + "/content";
    }
    // A failed ASSERT returns from Open() alone. The failure is recorded, but the test that called
    // it runs on.
    void Open() {
        AssetBundleManager::SetSourceAssetBundleURL(Url());
        const auto manifest = AssetBundleManager::Initialize();
        ASSERT_TRUE(Until([&] { return manifest->IsDone(); }));
        ASSERT_FALSE(manifest->HasFailed());
    }
    // Turns a load with a callback into a plain return value. "none yet" means that no answer has
    // come, and "missing" stands for null as well as for an asset that isn't a text, so no served
    // text may read like either of them.
    std::string Text(const std::string& path) {
        std::string result = "none yet";
        ResourceStore::Instance()->LoadResourceAsync(path, ResourceStore::OnAsset(this, [&](Shared<Asset> asset) {
                                                         const auto text = std::dynamic_pointer_cast<TextAsset>(asset);
                                                         result = text ? text->bytes : "missing";
                                                     }));
        EXPECT_TRUE(Until([&] { return result != "none yet"; }));
        return result;
    }
    // Frames of 0.1 seconds let the hold on a bundle run out soon. Afterwards the frame time is
    // 0.001, whatever it was before, so a test that needs long frames has to set them again.
    void LetGo(const std::string& bundle) {  // time goes by until nobody uses it
        frameSeconds = 0.1f;
        EXPECT_TRUE(Until([&] { return !IsLoaded(bundle); }));
        frameSeconds = 0.001f;
    }
    static bool IsLoaded(const std::string& bundle) { return AssetBundleManager::GetLoadedAssetBundle(bundle); }

    Names failed;
};

// Two bundles, one of which needs the other.
const LocalWorld::ContentBundle kSea{"world/area02txt.common", {{"world/field/Area02/attr/data.txt", "a sea"}}};
// Has to follow kSea, whose name it reads while it is being built: constants of one file are
// initialized in the order of their definitions.
const LocalWorld::ContentBundle kCoast{
    "world/area01txt.common", {{"world/field/Area01/attr/data.txt", "a coast"}}, {kSea.name}};
// The store takes paths without "Assets/ExternalResources/". The bundle follows from the path:
// "world/field/Area02/attr/data.txt" belongs to "world/area02txt", and the variant is added to
// that, so a bundle with a name that doesn't fit its assets wouldn't be found.
constexpr const char* kSeaPath = "world/field/Area02/attr/data.txt";
constexpr const char* kCoastPath = "world/field/Area01/attr/data.txt";

}  // namespace

TEST_F(ContentTest, ABundleComesWithWhatItNeedsAndGoesAfterItsLastUse) {
    Serve({kCoast, kSea});
    Open();
    EXPECT_EQ(Text(kCoastPath), "a coast");
    // Only the coast was asked for. The sea is open because the manifest says that the coast needs
    // it.
    EXPECT_TRUE(IsLoaded(kCoast.name) && IsLoaded(kSea.name));
    LetGo(kCoast.name);
    // The sea gets no wait of its own: it has to be gone as soon as the coast is.
    EXPECT_FALSE(IsLoaded(kSea.name));
    // Catches a bundle that is dropped as soon as its text has arrived, before the hold is over.
    EXPECT_GT(Time::Now(), ResourceStore::kHoldSeconds);

    // The second time it comes from the disk.
    ResourceStore::Instance()->Clear();
    EXPECT_EQ(Text(kCoastPath), "a coast");
    // The store was emptied and both bundles were closed, so the second text needed the file
    // again. A count that is still 1 shows that the server wasn't asked for it.
    EXPECT_EQ(world.contentSite.Asked(kCoast.name), 1);
}

TEST_F(ContentTest, WhoeverAsksForTheNextOneHearsNoMoreOfTheLast) {
    Serve({kSea});
    Open();
    std::string shown;
    LoadHandle<Asset> request;
    // Puts a new handle in the place of the last one, whose answer must then reach nobody. The
    // path is captured by value, since the callback can run after the caller's string is gone.
    const auto ask = [&](const std::string& path) {
        request = LoadHandle<Asset>::Make(Callback<Shared<Asset>>(this, [&, path](Shared<Asset>) { shown += path; }));
        ResourceStore::Instance()->LoadResourceAsync(path, Game::NewResources::WhenLoaded<Asset>(request));
    };
    ask(kSeaPath);
    // An asset that is in the cache already can answer while the sea is still on its way, so the
    // second request overtakes the first.
    ResourceStore::Instance()->SaveResourceToCache("near", Shared<TextAsset>::Make(""));
    ask("near");
    // Waits until the sea has surely arrived. Without this, "near" alone in shown could just mean
    // that the first request was still loading.
    EXPECT_EQ(Text(kSeaPath), "a sea");
    EXPECT_EQ(shown, "near");
}

TEST_F(ContentTest, WhatABundleNeedsStaysWithItsLastUser) {
    Serve({kCoast, kSea});
    Open();
    // Not const, because the load writes the full name back into it: "world/area01txt" becomes
    // "world/area01txt.common". The calls further down rely on that.
    std::string name = "world/area01txt";
    // Each load counts as a use. There are two after these calls, one after the first unload and
    // none after the second, which then takes the sea along. Neither the queue nor the unload of
    // the sea in between may change that count.
    const auto first = AssetBundleManager::LoadAssetBundleAsync(name);
    const auto second = AssetBundleManager::LoadAssetBundleAsync(name);
    EXPECT_EQ(name, kCoast.name);
    ASSERT_TRUE(Until([&] { return first->IsDone() && second->IsDone(); }));
    AssetBundleManager::AddDownloadQueue(name);  // is there already
    AssetBundleManager::UnloadAssetBundle(name);
    AssetBundleManager::UnloadAssetBundle(kSea.name);  // nobody has taken it for itself
    EXPECT_TRUE(IsLoaded(kCoast.name) && IsLoaded(kSea.name));
    AssetBundleManager::UnloadAssetBundle(name);
    EXPECT_FALSE(IsLoaded(kCoast.name) || IsLoaded(kSea.name));

    // Whoever gives up while it is loading leaves nothing behind.
    AssetBundleManager::LoadAssetBundleAsync(name);
    AssetBundleManager::UnloadAssetBundle(name);
    // Gives a download that was given up enough frames to arrive, so that a bundle opened too late
    // would show.
    for (int i = 0; i < 100; ++i)
        Frame();
    EXPECT_FALSE(IsLoaded(kCoast.name) || IsLoaded(kSea.name));
}

// Whatever the server does, a download is tried four times, then it has failed, and the next one may succeed.
TEST_F(ContentTest, AFailedDownloadIsTriedAgainAndNeverRemembered) {
    Serve({kCoast, kSea});
    Open();
    // A well-formed bundle with the right asset path and a text as long as the true one. It could
    // be opened, so it has to be turned down for not being the file that the manifest describes.
    const std::string garbage = AssetBundle::Pack({{"Assets/ExternalResources/" + std::string(kSeaPath), "a lie"}});
    for (const char* fault : {"refuse", "break", "stall", "garbage", "forged"}) {
        SCOPED_TRACE(fault);
        if (fault == std::string("garbage"))
            world.contentSite.Lie(kSea.name, {"<html>no bundle</html>"});
        else if (fault == std::string("forged"))
            world.contentSite.Lie(kSea.name, {garbage});
        else
            world.Tell("content " + std::string(fault) + " " + kSea.name);
        // A stalled download ends by game time, so it needs long frames. The other faults end a
        // try by themselves and keep to short ones.
        frameSeconds = fault == std::string("stall") ? 0.1f : 0.001f;
        failed.clear();
        // The site goes on counting through all five faults, so each round compares with the count
        // at its start.
        const int before = world.contentSite.Asked(kSea.name);
        // The coast itself is served properly. It is missing because the sea, which it needs,
        // can't be had.
        EXPECT_EQ(Text(kCoastPath), "missing");
        EXPECT_EQ(Text(kSeaPath), "missing");
        // Names the bundle that couldn't be fetched and not the coast that was waiting for it.
        EXPECT_EQ(failed, Names{kSea.name});
        // The failure must not be stored as "there is no such asset". If it were, the loads after
        // the loop would find "missing" in the cache and ask no server.
        EXPECT_FALSE(ResourceStore::Instance()->HasCache(kCoastPath));
        // On a busy machine those long frames can be over before the server hears of a try.
        if (fault != std::string("stall"))
            EXPECT_EQ(world.contentSite.Asked(kSea.name) - before, 2 * (BundleDownloads::RetryLimitCount + 1));
        world.contentSite.Behave();
    }
    EXPECT_EQ(Text(kCoastPath), "a coast");
    EXPECT_EQ(Text(kSeaPath), "a sea");
}

TEST_F(ContentTest, OneFailureIsNoticedByNobody) {
    Serve({kSea});
    Open();
    // Spoils every try but the last: there are RetryLimitCount + 1 of them, so the final one gets
    // through and no error is reported.
    world.contentSite.BreakOff(kSea.name, BundleDownloads::RetryLimitCount);
    EXPECT_EQ(Text(kSeaPath), "a sea");
    EXPECT_TRUE(failed.empty());
}

TEST_F(ContentTest, TheManifestCanBeHadLater) {
    Serve({kSea});
    AssetBundleManager::SetSourceAssetBundleURL(Url());
    EXPECT_EQ(Text(kSeaPath), "missing");  // nothing is known yet: that isn't remembered
    // One manifest that doesn't arrive and one that arrives but can't be read. Both have to leave
    // the manager uninitialized, so that Initialize() can be called again and succeed.
    for (const char* fault : {"content refuse /Android", "content lie /Android garbage"}) {
        world.Tell(fault);
        const auto manifest = AssetBundleManager::Initialize();
        EXPECT_TRUE(Until([&] { return manifest->IsDone(); }));
        EXPECT_TRUE(manifest->HasFailed());
        EXPECT_FALSE(AssetBundleManager::IsInitialized());
        world.contentSite.Behave();
    }
    Open();
    EXPECT_EQ(Text(kSeaPath), "a sea");
}

TEST_F(ContentTest, AClosedBundleIsNotMissing) {
    Serve({kSea});
    Open();
    const auto store = ResourceStore::Instance();
    // The synchronous load works with what is in memory. Null means "not now" here and must not be
    // remembered, or the next line would get "missing".
    EXPECT_FALSE(store->LoadResource(kSeaPath));  // opens nothing
    EXPECT_EQ(Text(kSeaPath), "a sea");
    EXPECT_TRUE(store->LoadResource(kSeaPath));
    const std::string other = "world/field/Area02/attr/other.txt";
    // With the bundle open, the same null is a definite answer: the asset isn't in there. It is
    // therefore kept, and HasCache() is true for an asset known to be missing.
    EXPECT_FALSE(store->LoadResource(other));
    EXPECT_TRUE(store->HasCache(other));  // the open bundle has none
}

TEST_F(ContentTest, ADamagedFileOnDiskIsFetchedAgain) {
    Serve({kSea});
    Open();
    EXPECT_EQ(Text(kSeaPath), "a sea");
    // Both memories have to go first, the open bundle and the store's copy of the text. Otherwise
    // the damaged file would not be read at all.
    LetGo(kSea.name);
    ResourceStore::Instance()->Clear();
    for (const auto& file : std::filesystem::directory_iterator(AppFolders::Cache() / "bundles"))
        std::filesystem::resize_file(file, 10);
    EXPECT_EQ(Text(kSeaPath), "a sea");
    // One request for the first text and one to replace the file that was cut to 10 bytes.
    EXPECT_EQ(world.contentSite.Asked(kSea.name), 2);
}

TEST_F(ContentTest, AnotherBuildTakesThePlaceOfWhatIsInMemory) {
    Serve({kSea});
    Open();
    EXPECT_EQ(Text(kSeaPath), "a sea");
    // The same bundle and path with other bytes, so nothing but the new manifest tells the two
    // builds apart.
    Serve({{kSea.name, {{kSeaPath, "a newer sea"}}}});
    Open();
    // The store keeps texts by path and would answer with the old one. The old bundle is
    // deliberately not let go: the new manifest has to put an end to it.
    ResourceStore::Instance()->Clear();
    EXPECT_EQ(Text(kSeaPath), "a newer sea");
}

TEST_F(ContentTest, WhatIsUnderWayFollowsAnotherBuild) {
    Serve({kSea});
    Open();
    // Holds up the sea alone, so that the manifest of the next build still gets through.
    world.Tell("content stall " + kSea.name);
    std::string name = kSea.name;
    const auto operation = AssetBundleManager::LoadAssetBundleAsync(name);
    // The new build has to come while the old file is being fetched, so the test waits until the
    // server has been asked for it.
    ASSERT_TRUE(Until([&] { return world.contentSite.Asked(kSea.name) == 1; }));
    Serve({{kSea.name, {{kSeaPath, "a newer sea"}}}});
    Open();
    world.contentSite.Behave();
    // The operation began under the old manifest and must end with the bundle of the new one,
    // without an error in between.
    EXPECT_TRUE(Until([&] { return operation->IsDone(); }));
    EXPECT_FALSE(operation->HasFailed());
    EXPECT_TRUE(failed.empty());
    EXPECT_EQ(Text(kSeaPath), "a newer sea");
}

TEST_F(ContentTest, WhatHasStoppedArrivingIsKnownBeforeItHasFailed) {
    Serve({kSea, kCoast});
    Open();
    world.Tell("content stall " + kSea.name);
    AssetBundleManager::DownloadAllAssets({kSea.name, kCoast.name});
    // The coast gets through and the sea hangs, so one of the two downloads is left.
    EXPECT_TRUE(Until([] { return AssetBundleManager::GetDownloadCount() == 1; }));
    // With frames of one second, the number of frames is the number of seconds. The limit of 60
    // ends the loop if the stall isn't noticed at all.
    frameSeconds = 1;
    int seconds = 0;
    for (; !AssetBundleManager::HasStalled() && seconds < 60; ++seconds)
        Frame();
    EXPECT_NEAR(seconds, 30, 1);
    // The site has to behave before the downloads begin anew, or the new request would hang like
    // the first.
    world.contentSite.Behave();
    AssetBundleManager::BeginDownloadsAnew();
    EXPECT_FALSE(AssetBundleManager::HasStalled());
    EXPECT_TRUE(Until([] { return !AssetBundleManager::IsDownloading(); }));
    EXPECT_TRUE(failed.empty());
}

TEST_F(ContentTest, TheCopyOfTheRegionComesFirst) {
    // The copy for the region has the same path behind "_lang-tw/" and sits in a bundle with the
    // variant "tw". Callers go on asking for the plain path.
    Serve({kSea, kCoast, {"world/area02txt.tw", {{std::string("_lang-tw/") + kSeaPath, "another sea"}}}});
    Open();
    AssetBundles::AssetBundleUtil::ChangeCurrentVariant(PlatformConfigs::ServiceRegionCode::Taiwan);
    EXPECT_EQ(Text(kSeaPath), "another sea");
    EXPECT_EQ(Text(kCoastPath), "a coast");  // has only one
    // A name that the manifest doesn't hold in any variant comes back unchanged.
    EXPECT_EQ(AssetBundleManager::RemapVariantName("navmesh"), "navmesh");
}

// The whole batch of a login: what is missing, how large it is, four at a time, and nothing of it in memory.
TEST_F(ContentTest, AllContentCanBeDownloadedAtOnce) {
    std::vector<LocalWorld::ContentBundle> bundles;
    Names names;
    for (int i = 10; i < 16; ++i) {
        names.push_back("world/area" + std::to_string(i) + "txt.common");
        bundles.push_back({names.back(), {{"world/field/Area" + std::to_string(i) + "/a.txt", "text"}}});
    }
    // Area 10 exists in both variants and area 20 in "tw" alone. Neither of the "tw" bundles may
    // turn up among what is missing.
    for (const std::string area : {"10", "20"})  // for another region alone
        bundles.push_back({"world/area" + area + "txt.tw", {{"_lang-tw/world/field/Area" + area + "/a.txt", "text"}}});
    Serve(bundles);
    Open();
    const auto store = ResourceStore::Instance();
    const auto run = [&](Routine routine) {
        const auto handle = store->Start(std::move(routine));
        EXPECT_TRUE(Until([&] { return !handle.IsRunning(); }));
    };
    run(AssetBundleManager::InitializeAdditionalInfo());
    Names missing;
    // Begins with a name that no bundle has, so that an empty answer can be told from none. The
    // last rate reported has to be 1, the end of the search.
    const auto look = [&] {
        missing = {"not asked"};
        float rate = 0;
        run(AssetBundleManager::GetDownloadAssets(
            Callback<const Names&>(this, [&](const Names& found) { missing = found; }),
            Callback<int, int, float>(this, [&](int, int, float now) { rate = now; })));
        EXPECT_EQ(rate, 1);
    };
    look();
    EXPECT_EQ(missing, names);
    EXPECT_EQ(AssetBundleManager::GetDownloadAssets(names), names);
    // An unknown name adds nothing to the sum, so the result is the size of the one known file.
    EXPECT_EQ(AssetBundleManager::GetDownloadSize({names[0], "unknown"}),
              static_cast<std::int64_t>(world.content["assetbundles/Android/normal/" + names[0]].size()));
    EXPECT_FALSE(AssetBundleManager::IsLatestManifest());

    // Without a name the stall holds for everything, so the batch stops with its first requests
    // open and their number can be counted.
    world.Tell("content stall");
    const auto progress = AssetBundleManager::DownloadAllAssets(missing);
    EXPECT_EQ(progress.ToString(), "総数 0/6(0%) 今ダウンロードしているアセット " + names[0] + "(0%)");
    const auto asked = [&] { return world.contentSite.Asked("txt.common"); };
    EXPECT_TRUE(Until([&] { return asked() == BundleDownloads::ParallelDownloadCount; }));
    AssetBundleManager::IsPausingDownload = true;
    world.contentSite.Behave();
    scene.Frame(100);
    // A pause also holds back the bundles still in the queue: 100 frames with a willing server
    // bring no new request.
    EXPECT_EQ(asked(), BundleDownloads::ParallelDownloadCount);
    AssetBundleManager::IsPausingDownload = false;
    scene.Frame(100);  // those four begin anew
    EXPECT_TRUE(Until([&] { return progress.IsFinish(); }));
    EXPECT_EQ(progress.CurrentAssetCount(), 6);
    EXPECT_EQ(progress.AssetsDownloadInfoText(), "6/6(100%)");
    EXPECT_GE(asked(), 6);  // an answer may have been on its way to one that paused
    // Six bundles need six requests, and the four interrupted by the pause may be asked for once
    // more, which makes ten at most.
    EXPECT_LE(asked(), 6 + BundleDownloads::ParallelDownloadCount);
    // The batch fills the disk and opens nothing, otherwise a login would hold all content in
    // memory.
    EXPECT_FALSE(IsLoaded(names[0]));
    look();
    EXPECT_EQ(missing, Names());

    // The manifest counts as the latest only after this call. Clearing the downloads takes that
    // back, since the files it vouched for are gone.
    AssetBundleManager::SaveLatestManifestMd5();
    EXPECT_TRUE(AssetBundleManager::IsLatestManifest());
    EXPECT_TRUE(AssetBundleManager::ClearAllDownloadedAssetBundle());
    EXPECT_FALSE(AssetBundleManager::IsLatestManifest());
    look();
    EXPECT_EQ(missing, names);
}

// The disk is full, say: whoever has waited for all of it hears that it isn't there.
TEST_F(ContentTest, ADownloadThatCantBeKeptHasFailed) {
    Serve({kSea});
    Open();
    std::filesystem::create_directories(AppFolders::Cache());
    // A plain file stands where the cache has its folder, so no bundle can be written. The
    // temporary stream is closed at the end of the statement, before the download begins.
    std::ofstream(AppFolders::Cache() / "bundles") << "in the way";
    const auto progress = AssetBundleManager::DownloadAllAssets({kSea.name});
    EXPECT_TRUE(Until([&] { return progress.IsFinish(); }));
    EXPECT_EQ(failed, Names{kSea.name});
    // A finished batch isn't a successful one: IsFinish() is true while the count of assets stays
    // at 0.
    EXPECT_EQ(progress.CurrentAssetCount(), 0);
    EXPECT_EQ(Text(kSeaPath), "a sea");  // whoever needs it now has it all the same
}

// Whatever is wrong with the description of a build, it is asked for until it can be read.
TEST_F(ContentTest, ABuildIsDescribedInTheEnd) {
    using AssetBundles::AssetBundleAdditionalInfo;
    Serve({kSea});
    AssetBundleManager::SetSourceAssetBundleURL(Url());
    AssetBundleAdditionalInfo old;
    old.ManifestMD5Str = "old";
    old.AddAssetData("a", 1'000'000);
    const char* const file = AssetBundleAdditionalInfo::FilePath;
    // One stalled, one refused and four unreadable answers come before a readable one. That makes
    // the 1 + 1 + 4 + 1 = 7 requests expected below.
    world.contentSite.Stall(file, 1);
    world.contentSite.Refuse(file, 1);
    world.contentSite.Lie(file, {"garbage"}, 4);  // after five attempts there is a pause
    world.contentSite.Lie(file, {old.GenerateCompressedJsonData()}, 1);
    // The stalled try and the pause both run on game time, so short frames would make this wait
    // very long.
    frameSeconds = 0.1f;
    const auto store = ResourceStore::Instance();
    const auto first = store->Start(AssetBundleManager::InitializeAdditionalInfo());
    EXPECT_TRUE(Until([&] { return !first.IsRunning(); }));
    EXPECT_EQ(world.contentSite.Asked(file), 7);
    EXPECT_GT(Time::Now(), 2);

    // The limit belongs to the whole process, so it is put back after the check. With a single
    // asset of 1'000'000 in the description it comes to 1'889'999, just under 1.89 times as much.
    const std::uint64_t before = BundleCache::MaximumDiskSpace();
    AssetBundleManager::SetAssetBundleCachingDiskSpace();
    EXPECT_EQ(BundleCache::MaximumDiskSpace(), 1'889'999u);
    BundleCache::SetMaximumDiskSpace(before);

    // Empty until the answer is there, which tells "not yet" from "not newer".
    std::optional<bool> isNewer;
    store->Start(AssetBundleManager::CheckNewAssetBundleManifest({this, [&](bool newer) { isNewer = newer; }}));
    EXPECT_TRUE(Until([&] { return isNewer.has_value(); }));
    EXPECT_TRUE(isNewer.value_or(false));
}

TEST_F(ContentTest, AQueueThatIsClearedLeavesNobodyWaiting) {
    Serve({kSea});
    Open();
    world.Tell("content stall");
    std::string name = kSea.name;
    const auto operation = AssetBundleManager::LoadAssetBundleAsync(name);
    Frame();
    EXPECT_FALSE(operation->IsDone());
    AssetBundleManager::ClearDownloadQueue();
    // There is no wait here: clearing the queue has to end the operation inside the call, as
    // failed.
    EXPECT_TRUE(operation->IsDone() && operation->HasFailed());
}

// Whoever answers a failed download with a pause may still fetch it again: the asset comes then.
TEST_F(ContentTest, APauseAfterAFailureKeepsEverybodyWaiting) {
    Serve({kCoast, kSea});
    Open();
    world.Tell("content refuse " + kSea.name);
    std::string name = kCoast.name;
    const auto operation = AssetBundleManager::LoadAssetBundleAsync(name);
    // Its handler runs while the failure is being reported. The pause is thus on before the
    // manager settles what becomes of those who wait for the bundle.
    struct Pause : Tracked {
        void OnError() { AssetBundleManager::IsPausingDownload = true; }
    } pause;
    AssetBundleManager::OnDownloadError().Add(&pause, &Pause::OnError);
    EXPECT_TRUE(Until([] { return AssetBundleManager::IsPausingDownload; }));
    // The coast still waits for the sea, though all tries for the sea are used up.
    EXPECT_FALSE(operation->IsDone());
    world.contentSite.Behave();
    // The failed bundle has left the queue and has to be added again by hand. This happens while
    // the pause is on, and the download starts when it ends.
    AssetBundleManager::AddDownloadQueue(kSea.name);
    AssetBundleManager::IsPausingDownload = false;
    EXPECT_TRUE(Until([&] { return operation->IsDone(); }));
    EXPECT_FALSE(operation->HasFailed());
}

TEST_F(ContentTest, WhoeverStopsWaitingKeepsNoBundle) {
    Serve({kSea});
    Open();
    auto& reader = scene.Root().AddChild("reader").Add<Widget>();
    // The routine runs on the widget and ends with it, so its object is destroyed while the bundle
    // is on its way.
    reader.Start(ResourceStore::Instance()->LoadResourceAsyncRoutine(kSeaPath, {}));
    reader.GetObject().DestroyNow();
    EXPECT_TRUE(Until([] { return !AssetBundleManager::IsDownloading(); }));
    // The download may run to its end, but the use that the routine had taken must be given back,
    // or the bundle would stay open for good.
    EXPECT_FALSE(IsLoaded(kSea.name));
}

TEST_F(ContentTest, ScenesComeOutOfBundles) {
    Serve({{"prefabs/harbour.common", {{"Prefabs/Harbour.prefab", "Harbour\n"}}}});
    Open();
    auto& old = scene.Root().AddChild("old");
    // Turns false once the object is destroyed, which shows whether a load added to the scene or
    // replaced it.
    const Ref<SceneObject> before = old;
    const auto load = [&](const char* name, bool isAdditive) {
        const auto level = AssetBundleManager::LoadLevelAsync("prefabs/harbour", name, isAdditive);
        EXPECT_TRUE(Until([&] { return level->IsDone(); }));
        return !level->HasFailed();
    };
    EXPECT_FALSE(load("Castle", true));
    EXPECT_TRUE(load("Harbour", true));
    EXPECT_TRUE(before && scene.FindObject("Harbour"));
    EXPECT_TRUE(load("Harbour", false));
    EXPECT_TRUE(!before && scene.FindObject("Harbour"));
    EXPECT_EQ(scene.LoadedName(), "Harbour");
    // A bundle that the manifest doesn't know gives no operation at all, so the helper above,
    // which follows the pointer, can't be used for it.
    EXPECT_FALSE(AssetBundleManager::LoadLevelAsync("prefabs/unknown", "Harbour", true));
}

TEST_F(ContentTest, WhatADownloadedLayoutNamesIsDownloadedToo) {
    AddStandIns();
    // The first layout takes its mesh from its own bundle and its material from another, listed as
    // needed. The second names a component that doesn't exist. Of the two materials, one has a
    // color without a value and the other names itself as its texture, which must not lead to
    // endless loading.
    Serve({{"chara/200/200_0077.common",
            {{"Chara/200/0077/prefab/CP_200_0077.prefab",
              "Whale = Object\n  : MeshRenderer mesh=Chara/200/0077/model/Whale.mesh "
              "sharedMaterials=Chara/200/0078/model/Wet.mat\n"},
             {"Chara/200/0077/prefab/CP_200_0077_01.prefab", "Whale = Object\n  : NoSuchComponent\n"},
             {"Chara/200/0077/model/Whale.mesh", "color wet 334455\nbox 0/0/0 7/1/1 wet\n"},
             {"Chara/200/0077/model/Broken.mat", "color\n"},
             {"Chara/200/0077/model/Mirror.mat", "_MainTex Chara/200/0077/model/Mirror.mat\n"}},
            {"chara/200/200_0078.common"}},
           {"chara/200/200_0078.common", {{"Chara/200/0078/model/Wet.mat", "_Wetness 0.5\n"}}}});
    Open();
    const auto load = [&](const std::string& file) {
        std::optional<Shared<Asset>> answer;
        const Waiter waiter;
        ResourceStore::Instance()->LoadResourceAsync("Chara/200/0077/" + file,
                                                     {&waiter, [&](Shared<Asset> asset) { answer = asset; }});
        EXPECT_TRUE(Until([&] { return answer.has_value(); })) << file;
        // The cast gives null for whatever isn't a prefab. For the materials below, what counts is
        // that the wait above comes to an end.
        return std::dynamic_pointer_cast<Prefab>(answer.value_or(nullptr));
    };
    const auto whale = load("prefab/CP_200_0077.prefab");
    // The bundle is closed before the layout is used, so the prefab has to hold on to its mesh and
    // its material by itself.
    LetGo("chara/200/200_0077.common");
    ASSERT_TRUE(whale);
    auto& seen = whale->Make(scene.Root()).Get<MeshRenderer>();
    EXPECT_TRUE(seen.ShownMesh());
    EXPECT_EQ(seen.GetMaterial()->Number("_Wetness"), 0.5f);
    // A mistake is the end of no wait, and something stands in for a body.
    EXPECT_FALSE(load("model/Broken.mat"));
    EXPECT_FALSE(load("model/Mirror.mat"));
    EXPECT_TRUE(load("prefab/CP_200_0077_01.prefab")->Make(scene.Root()).FindBelow<SkinnedRenderer>());
}

TEST_F(ContentTest, DevelopersServeContentFromAFolder) {
    const TestFolder program;
    Serve({kSea});
    for (const auto& [path, bytes] : world.content)
        Files::Write(AppFolders::Cache() / path, bytes);
    // The folder is given relative to the content folder and with a slash in front, so the
    // absolute path of the cache has to be converted first.
    const auto relative = std::filesystem::relative(AppFolders::Cache(), AppFolders::Content());
    AssetBundleManager::SetSourceAssetBundleDirectory("/" + relative.string() + "/assetbundles/Android/normal/");
    const auto manifest = AssetBundleManager::Initialize();
    ASSERT_TRUE(Until([&] { return manifest->IsDone(); }));
    EXPECT_EQ(Text(kSeaPath), "a sea");
    // The same kind of local path, but set as an address: the manager must fail in an orderly way
    // and not wait forever.
    AssetBundleManager::SetSourceAssetBundleURL(AssetBundleManager::GetStreamingAssetsPath());  // from a server
    const auto refused = AssetBundleManager::Initialize();
    ASSERT_TRUE(Until([&] { return refused->IsDone(); }));
    EXPECT_TRUE(refused->HasFailed());
}

TEST(BundleCache, TheOldestFilesMakeRoom) {
    const TestFolder folder;
    const std::uint64_t before = BundleCache::MaximumDiskSpace();
    // Files left by others would count towards the small limit set next and upset the sums.
    BundleCache::Clear();
    // A file here has a little over 900 bytes. Three fit into 3500, but four need more than 3600,
    // so keeping "d" has to push one out.
    BundleCache::SetMaximumDiskSpace(3500);
    const auto keep = [](const std::string& name) {
        const std::string file = AssetBundle::Pack({{name, std::string(900, 'x')}});
        const std::string hash = Codecs::Hex(Codecs::Md5(file));
        EXPECT_TRUE(BundleCache::Receive(name, hash, file).get());
        return hash;
    };
    const std::string a = keep("a"), b = keep("b"), c = keep("c");
    // Sets the time of the next use clearly apart from the three writes. "a" then becomes the
    // youngest of them and "b" the oldest, which is the one to go.
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    BundleCache::MarkAsUsed("a", a);
    const std::string d = keep("d");
    EXPECT_TRUE(BundleCache::Has("a", a) && BundleCache::Has("d", d));
    EXPECT_FALSE(BundleCache::Has("b", b));
    // The digest given is that of another file. The error comes out of get(), and nothing may be
    // kept under the new name.
    EXPECT_THROW(BundleCache::Receive("e", a, AssetBundle::Pack({})).get(), BundleCache::Damaged);
    EXPECT_FALSE(BundleCache::Has("e", a));
    BundleCache::SetMaximumDiskSpace(before);
}

TEST(AssetBundleAdditionalInfo, TellsWhatABuildHolds) {
    using AssetBundles::AssetBundleAdditionalInfo;
    const std::string packed = AssetBundles::Zipper::ZipString("abc");
    // In front of the bzip2 data, which begins with "BZh", stands the length of the text in four
    // bytes, lowest first: 3 for "abc". The count of 7 is needed because the literal contains
    // zeros, at which a string would otherwise end.
    EXPECT_EQ(Codecs::Base64Decode(packed).substr(0, 7), std::string("\3\0\0\0BZh", 7));
    EXPECT_EQ(AssetBundles::Zipper::UnzipString(packed), "abc");
    // A length that the text doesn't have.
    EXPECT_THROW(AssetBundles::Zipper::UnzipString(Codecs::Base64Encode("\xff\xff\xff\x7f")), CodecError);

    AssetBundleAdditionalInfo info;
    info.SetDummyData();
    const auto read = AssetBundleAdditionalInfo::DecompressedJsonData(info.GenerateCompressedJsonData());
    EXPECT_TRUE(read.IsDummyData());
    EXPECT_EQ(read.DisplayAssetDatas(), "masters/norwenddata.common,10000\naction/action.common,3000");
    EXPECT_EQ(read.GetTotalAssetSize(), 13000);
    EXPECT_EQ(read.CreatedUtcTime(), info.CreatedUtcTime());
    EXPECT_GT(read.CreatedUtcTime(), DateTime::Of(2020, 1, 1));
    // The 13000 bytes from above are about 0.013 MB, shown with two decimals and without the
    // leading zero.
    EXPECT_NE(read.ToString().find("想定一括ダウンロードサイズ:.01MB\nAsset総数:2\n---"), std::string::npos);
}

TEST_F(ContentTest, MusicKeepsItsBundleOpenUntilItIsGivenBack) {
    Serve({kSea});
    Open();
    Callback<> unload;
    // The answer is an action instead of an asset. The bundle stays in use until the caller runs
    // it, however many frames go by.
    ResourceStore::Instance()->LoadAssetBundle(kSeaPath,
                                               Callback<Callback<>>(this, [&](Callback<> action) { unload = action; }));
    ASSERT_TRUE(Until([&] { return static_cast<bool>(unload); }));
    scene.Frame(10);
    EXPECT_TRUE(IsLoaded(kSea.name));
    unload();
    // The second call must do nothing. If it counted, it would take away a use that belongs to
    // somebody else.
    unload();  // once is enough
    EXPECT_FALSE(IsLoaded(kSea.name));
}

TEST_F(ContentTest, ManyPreloadsEndOnce) {
    std::vector<LocalWorld::ContentBundle> bundles;
    std::vector<std::string> paths;
    for (int i = 10; i < 22; ++i) {
        const std::string number = std::to_string(i);
        paths.push_back("world/field/Area" + number + "/attr/data.txt");
        bundles.push_back({"world/area" + number + "txt.common", {{paths.back(), number}}});
    }
    Serve(bundles);
    Open();
    int ended = 0;
    // Twelve paths in twelve bundles, and a single callback when the last of them is there.
    ResourceStore::Instance()->PreloadMultipleAsync(paths, Callback<>(this, [&] { ++ended; }));
    ASSERT_TRUE(Until([&] { return ended > 0; }));
    for (const auto& path : paths)
        EXPECT_TRUE(ResourceStore::Instance()->IsValidCache(path)) << path;
    ResourceStore::Instance()->PreloadMultipleAsync(paths, Callback<>(this, [&] { ++ended; }));
    // No frame passes after the second call, so with everything cached it has to end at once. The
    // sum of 2 also shows that the first batch reported its end just once.
    EXPECT_EQ(ended, 2);  // inside the call
}

TEST_F(ContentTest, TheWorldsMasterDataIsTakenWholeOrNotAtAll) {
    const auto& [data, data2] = MasterData::SampleFiles();
    const LocalWorld::ContentBundle first{"masters/norwenddata.common", {{"Masters/NorwendData.bytes", data}}};
    const LocalWorld::ContentBundle second{"masters/norwenddata2.common", {{"Masters/NorwendData2.bytes", data2}}};
    // This failed is a counter and hides the fixture's list of the same name.
    int succeeded = 0, failed = 0;
    // Counts both outcomes, so the wait ends on a failure as well as on a success.
    const auto load = [&] {
        const int before = succeeded + failed;
        const Callback<bool> onComplete(this, [&](bool taken) { ++(taken ? succeeded : failed); });
        ResourceStore::Instance()->Start(
            ResourcesManager::GetInstance().LoadDatabaseAssetWithInitialize(Url(), {.onComplete = onComplete}));
        EXPECT_TRUE(Until([&] { return succeeded + failed > before; }));
    };
    // The database is shared by the process. Data from an earlier test would make the check after
    // the failed load meaningless, and it is cleared again at the end for the same reason.
    DatabaseAsset::GetInstance().Clear();
    // One of the two files isn't served. The one that could be read must not be taken on its own.
    Serve({first});
    load();
    EXPECT_EQ(failed, 1);
    EXPECT_FALSE(DatabaseAsset::Initialized());
    Serve({first, second});
    load();
    EXPECT_EQ(succeeded, 1);
    EXPECT_TRUE(DatabaseAsset::Initialized());
    // An optional path that the server doesn't have must not keep the load from succeeding.
    MyPlayerPrefs::SetString("AssetBundle.OptionalDownloadPath", "nosuch");
    load();
    EXPECT_EQ(succeeded, 2);
    DatabaseAsset::GetInstance().Clear();
}

TEST_F(ContentTest, EveryTemplateAnswers) {
    int answers = 0;
    for (const WindowIndex index : Game::NewResources::AllWindows()) {
        const auto handle = LoadHandle<Prefab>::Make();
        handle->OnResult = Callback<Shared<Prefab>>(this, [&](Shared<Prefab>) { ++answers; });
        ResourcesManager::GetInstance().DataLoad(index, handle);
        // Checked without a frame in between: every window has to be answered inside DataLoad().
        // The callback ignores its argument, so an answer without a prefab would count too.
        EXPECT_FALSE(handle->IsLoading()) << static_cast<int>(index);
    }
    EXPECT_EQ(answers, std::ssize(Game::NewResources::AllWindows()));
}

TEST_F(ContentTest, EffectsAndDevelopersFindTheirFiles) {
    const auto label = ResourcesManager::GetInstance().MakeDebugBattleCharacterInfo();
    ASSERT_TRUE(label);
    EXPECT_TRUE(label->Make(scene.Root()).Find<Label>());

    ResourceStore::Instance()->SaveResourceToCache("Fx/spark.bytes", Shared<TextAsset>::Make("length 3"));
    auto& effect = scene.Root().AddChild("spark");
    // Switched off while the component is added, so that the clip is set by the time the effect
    // becomes active.
    effect.SetActive(false);
    // The clip is named without the ".bytes" under which its file was stored above, and the effect
    // has to find it all the same.
    effect.Add<EffectInstance>().clip = "Fx/spark";
    effect.SetActive(true);
    EXPECT_EQ(effect.Get<EffectInstance>().Length(), 3);
}

TEST_F(ContentTest, DevelopersSeeWhichCopyArrives) {
    auto& sample = Build<AssetBundles::AssetBundleSample>(scene.Root(), "Sample");
    frameSeconds = 0.05f;
    ASSERT_TRUE(Until([&] { return scene.FindObject("TestImage") != nullptr; }));
    EXPECT_TRUE(sample.common->texture && sample.fromResoureces->texture && sample.tw->texture);
    // The variant that doesn't exist falls back to the common copy, whereas the one for "tw" has a
    // picture of its own.
    EXPECT_EQ(sample.common->texture->Pixels(), sample.notExistVariant->texture->Pixels());
    EXPECT_NE(sample.common->texture->Pixels(), sample.tw->texture->Pixels());
    EXPECT_FALSE(sample.fromExternalResoureces->texture);  // the server has none
    EXPECT_EQ(sample.prefabLoadRoot->FindBelow<Widget>()->Width(), 226);
}

TEST(ContentFiles, Fuzz) {
    AssetBundleManifest manifest;
    manifest.Add({"a.common", "0123456789abcdef0123456789abcdef", {"b.common"}});
    AssetBundles::AssetBundleAdditionalInfo info;
    info.SetDummyData();
    constexpr std::size_t kHead = 20;  // with the digest, which would hide everything behind it
    const std::string content = AssetBundle::Pack({{"a", "one"}, {"b", std::string(300, 'x')}}).substr(kHead);
    // Every altered input goes through all three readers, whichever of them it was made for. An
    // exception they may throw is fine, anything else fails the test.
    Fuzz({content, manifest.ToJson(), info.GenerateCompressedJsonData()}, [](const std::string& input) {
        try {
            // Rebuilds the head of 20 bytes, 4 of "NWB1" and 16 of digest, to match the altered
            // content. With a wrong digest the input would be turned down before the rest is read.
            AssetBundle bundle("NWB1" + Codecs::Md5(input) + input);
            for (const auto& name : bundle.GetAllAssetNames())
                EXPECT_TRUE(bundle.LoadAsset(name));
        } catch (const std::runtime_error&) {
        }
        try {
            AssetBundleManifest::FromJson(input);
        } catch (const std::runtime_error&) {
        }
        try {
            EXPECT_GE(AssetBundles::AssetBundleAdditionalInfo::DecompressedJsonData(input).GetTotalAssetSize(), 0);
        } catch (const std::exception&) {
        }
    });
}
