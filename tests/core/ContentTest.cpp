/*
 * Runs the loading of bundles against a real HTTP server on this machine, which answers from a map
 * in memory. A typical test fills that map with Serve, lets Open initialise the static manager
 * from the server's address, and then asks the ResourceStore for paths. Answers come back through
 * callbacks while Until runs frames of the scene. The server has its own thread, so the handler
 * takes a mutex before it touches the maps. The manager and the chosen variant outlive a test, so
 * the fixture puts them back.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <fstream>
#include <thread>

#include "TestFolder.h"
#include "core/AssetBundleManager.h"
#include "core/AssetBundleUtil.h"
#include "core/ResourcesManager.h"
#include "devtools/AssetBundleSample.h"
#include "engine/AppFolders.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "localworld/Content.h"
#include "localworld/Httplib.h"
#include "masterdata/DatabaseAsset.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Zoz;
using AssetBundles::AssetBundleManager;

namespace {

// The server's maps are keyed by the request path without its leading slash, so the name of a
// bundle needs this prefix there.
constexpr const char* kFolder = "assetbundles/Android/normal/";

// Owns the server, its thread and the scene for one test. The callbacks given to the store are
// made with this fixture as their owner.
class ContentTest : public testing::Test, public Tracked {
protected:
    ContentTest() {
        AssetBundleManager::Reset();
        // A connection closes after one request, so none is left open and idle when the server has
        // to stop.
        server.set_keep_alive_max_count(1);
        server.Get("/(.*)", [this](const httplib::Request& request, httplib::Response& response) {
            const std::string path = request.matches[1];
            const std::lock_guard guard(mutex);
            ++asked[path];
            // An unknown path is refused without using up a refusal, because the left side fails
            // first. With refusals at 2, the first two requests get 503 and the third gets the
            // file. After that the number goes on below zero, which still means yes.
            if (const auto file = files.find(path); file != files.end() && refusals[path]-- <= 0)
                response.set_content(file->second, "application/octet-stream");
            else
                response.status = 503;
        });
        // The system picks a free port. Binding comes before the thread starts, so the port is
        // known here and Url() can use it.
        port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        // Without this wait a test could ask before the server listens, and that failure would
        // look like a refused download.
        while (!server.is_running())
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // The server has to stop first, because join waits for listen_after_bind to return. The
    // variant goes back to "common" for the tests that follow.
    ~ContentTest() {
        server.stop();
        thread.join();
        AssetBundleManager::Reset();
        AssetBundles::AssetBundleUtil::SetCurrentVariant("common");
    }

    void Serve(const std::vector<LocalWorld::ContentBundle>& bundles) { files = LocalWorld::BuildContent(bundles); }
    std::string Url() const { return "http://127.0.0.1:" + std::to_string(port); }
    // Two clocks run here. A round sleeps a real millisecond, which lets the network work, and
    // moves the game on by frameSeconds. So 5000 rounds are at least five real seconds, and with
    // 0.1f up to 500 seconds of game time. The condition is asked again at the end, so it must not
    // change anything.
    template <class Condition>
    bool Until(Condition condition, float frameSeconds = 0.001f) {
        for (int i = 0; i < 5000 && !condition(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            scene.Frame(frameSeconds);
        }
        return condition();
    }
    // Call Serve first, so that the server has something to answer with. A failed ASSERT leaves
    // only this function, and the test itself goes on.
    void Open() {
        AssetBundleManager::SetSourceAssetBundleURL(Url());
        const auto manifest = AssetBundleManager::Initialize();
        ASSERT_TRUE(Until([&] { return manifest->IsDone(); }));
        ASSERT_TRUE(AssetBundleManager::IsInitialized());
    }
    // Loads a text and waits for it. "none yet" means that no answer has come, and "missing" that
    // the answer was null or not a text, so content must not use either of them.
    std::string Text(const std::string& path) {
        std::string result = "none yet";
        ResourceStore::Instance()->LoadResourceAsync(path, ResourceStore::OnAsset(this, [&](Shared<Asset> asset) {
                                                         const auto text = std::dynamic_pointer_cast<TextAsset>(asset);
                                                         result = text ? text->bytes : "missing";
                                                     }));
        EXPECT_TRUE(Until([&] { return result != "none yet"; }));
        return result;
    }

    // Members are destroyed in reverse order, so the folder is the last to go, after the scene and
    // the server.
    TestFolder folder;
    Log::Capture log;
    Scene scene;
    httplib::Server server;
    std::thread thread;
    int port = 0;
    std::mutex mutex;
    std::map<std::string, std::string> files;
    // By request path: how many requests are still to be refused, and how many have come, refused
    // ones included.
    std::map<std::string, int> refusals, asked;
};

// Two bundles, one of which needs the other.
const LocalWorld::ContentBundle kSea{"world/area02txt.common", {{"world/field/Area02/attr/data.txt", "a sea"}}};
// The last field names the bundles that this one depends on.
const LocalWorld::ContentBundle kCoast{
    "world/area01txt.common", {{"world/field/Area01/attr/data.txt", "a coast"}}, {kSea.name}};
constexpr const char* kSeaPath = "world/field/Area02/attr/data.txt";
constexpr const char* kCoastPath = "world/field/Area01/attr/data.txt";

}  // namespace

TEST_F(ContentTest, ABundleComesWithWhatItNeedsAndGoesAfterItsLastUse) {
    Serve({kCoast, kSea});
    Open();
    EXPECT_EQ(Text(kCoastPath), "a coast");
    EXPECT_TRUE(AssetBundleManager::GetLoadedAssetBundle(kCoast.name));
    EXPECT_TRUE(AssetBundleManager::GetLoadedAssetBundle(kSea.name));
    // Long frames make the holding time pass quickly. With the default of a millisecond, 5000
    // rounds would be only about five seconds of game time.
    ASSERT_TRUE(Until([&] { return !AssetBundleManager::GetLoadedAssetBundle(kCoast.name); }, 0.1f));
    EXPECT_FALSE(AssetBundleManager::GetLoadedAssetBundle(kSea.name));
    EXPECT_GT(Time::Now(), ResourceStore::kHoldSeconds);

    // The second time it comes from the disk.
    ResourceStore::Instance()->Clear();
    EXPECT_EQ(Text(kCoastPath), "a coast");
    // Still one request after two loads, so the second one did not reach the server.
    EXPECT_EQ(asked[kFolder + kCoast.name], 1);
}

TEST_F(ContentTest, AFailedDownloadIsTriedAgainAndNeverRemembered) {
    Serve({kCoast, kSea});
    Open();
    // One first attempt and RetryLimitCount retries use up exactly these refusals, so the load
    // further down succeeds.
    refusals[kFolder + kSea.name] = AssetBundleManager::RetryLimitCount + 1;
    // The coast's own bundle is not refused. It is missing because the sea, which it needs, did
    // not come.
    EXPECT_EQ(Text(kCoastPath), "missing");
    EXPECT_EQ(asked[kFolder + kSea.name], AssetBundleManager::RetryLimitCount + 1);
    // Waits until the failed bundle is gone, so that the next load starts afresh and does not join
    // the old one.
    ASSERT_TRUE(Until([&] { return !AssetBundleManager::GetLoadedAssetBundle(kCoast.name); }, 0.1f));
    EXPECT_EQ(Text(kCoastPath), "a coast");
}

TEST_F(ContentTest, ADamagedBundleNeverReachesTheGame) {
    Serve({kSea});
    Open();
    // Flips one bit after Open, so what the game learned when it opened still describes the whole
    // bundle.
    files[kFolder + kSea.name].back() ^= 1;
    EXPECT_EQ(Text(kSeaPath), "missing");
}

TEST_F(ContentTest, TheCopyOfTheRegionComesFirst) {
    // The regional copy has its own variant in the bundle's name and a prefix on the asset's path.
    // The test still asks for the plain path.
    Serve({kSea, {"world/area02txt.tw", {{std::string("_lang-tw/") + kSeaPath, "another sea"}}}});
    Open();
    AssetBundles::AssetBundleUtil::SetCurrentVariant("tw");
    EXPECT_EQ(Text(kSeaPath), "another sea");
}

TEST_F(ContentTest, MusicKeepsItsBundleOpenUntilItIsGivenBack) {
    Serve({kSea});
    Open();
    // Loading hands over a function that gives the bundle back. Until it is called, the bundle
    // stays open, however much game time passes.
    Callback<> unload;
    ResourceStore::Instance()->LoadAssetBundle(kSeaPath,
                                               Callback<Callback<>>(this, [&](Callback<> action) { unload = action; }));
    ASSERT_TRUE(Until([&] { return static_cast<bool>(unload); }));
    scene.Frame(10);
    EXPECT_TRUE(AssetBundleManager::GetLoadedAssetBundle(kSea.name));
    unload();
    unload();  // once is enough
    EXPECT_FALSE(AssetBundleManager::GetLoadedAssetBundle(kSea.name));
}

TEST_F(ContentTest, ManyPreloadsEndOnce) {
    std::vector<LocalWorld::ContentBundle> bundles;
    std::vector<std::string> paths;
    // Twelve bundles, from 10 to 21, with their own number as the text.
    for (int i = 10; i < 22; ++i) {
        const std::string number = std::to_string(i);
        paths.push_back("world/field/Area" + number + "/attr/data.txt");
        bundles.push_back({"world/area" + number + "txt.common", {{paths.back(), number}}});
    }
    Serve(bundles);
    Open();
    int ended = 0;
    ResourceStore::Instance()->PreloadMultipleAsync(paths, Callback<>(this, [&] { ++ended; }));
    ASSERT_TRUE(Until([&] { return ended > 0; }));
    for (const auto& path : paths)
        EXPECT_TRUE(ResourceStore::Instance()->IsValidCache(path)) << path;
    // Everything is in the cache by now, so the callback runs before the call returns and no frame
    // is needed.
    ResourceStore::Instance()->PreloadMultipleAsync(paths, Callback<>(this, [&] { ++ended; }));
    EXPECT_EQ(ended, 2);  // inside the call
}

TEST_F(ContentTest, TheWorldsMasterDataIsTakenWholeOrNotAtAll) {
    const auto& [data, data2] = MasterData::SampleFiles();
    const LocalWorld::ContentBundle first{"masters/norwenddata.common", {{"Masters/NorwendData.bytes", data}}};
    const LocalWorld::ContentBundle second{"masters/norwenddata2.common", {{"Masters/NorwendData2.bytes", data2}}};
    int succeeded = 0, failed = 0;
    // Starts one load and waits for one more result of either kind. Comparing with the sum from
    // before lets it be used repeatedly.
    const auto load = [&] {
        const int before = succeeded + failed;
        const Callback<bool> onComplete(this, [&](bool taken) { ++(taken ? succeeded : failed); });
        ResourceStore::Instance()->Start(
            ResourcesManager::GetInstance().LoadDatabaseAssetWithInitialize(Url(), {.onComplete = onComplete}));
        EXPECT_TRUE(Until([&] { return succeeded + failed > before; }));
    };
    // The database is a single shared instance, so data from an earlier test would hide a failed
    // load.
    DatabaseAsset::GetInstance().Clear();
    // The second file is not served, so the load fails, and the first file must not be kept on its
    // own.
    Serve({first});
    load();
    EXPECT_EQ(failed, 1);
    EXPECT_FALSE(DatabaseAsset::Initialized());
    Serve({first, second});
    load();
    EXPECT_EQ(succeeded, 1);
    EXPECT_TRUE(DatabaseAsset::Initialized());
    DatabaseAsset::GetInstance().Clear();
}

TEST_F(ContentTest, EveryTemplateAnswers) {
    int answers = 0;
    for (int i = 0; i < static_cast<int>(WindowIndex::sizeof_Window); ++i) {
        const auto handle = LoadHandle<Prefab>::Make();
        handle->OnResult = Callback<Shared<Prefab>>(this, [&](Shared<Prefab>) { ++answers; });
        ResourcesManager::GetInstance().DataLoad(static_cast<WindowIndex>(i), handle);
        // Checked straight after the call, without a frame: the handle must already have finished,
        // whether or not there is a prefab.
        EXPECT_FALSE(handle->IsLoading()) << i;
    }
    // The total over all the indexes. It has to be changed together with the list of windows.
    EXPECT_EQ(answers, 597);
}

TEST_F(ContentTest, DevelopersSeeWhichCopyArrives) {
    const std::string path = "testasset/";
    const auto file = [](const char* name) {
        std::ifstream stream(AppFolders::Content() / "download/UI/Parts_Load/Texture" / name, std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(stream), {});
    };
    // Two different pictures, so that the regional copy can be told from the common one.
    const std::string ours = file("img001.png"), theirs = file("NorwendLoadingStandard.png");
    Serve({{path + "test.common", {{"TestAsset/test.png", ours}}},
           {path + "test.tw", {{"_lang-tw/TestAsset/test.png", theirs}}},
           {path + "test2.common", {{"TestAsset/test2.png", ours}}},
           {path + "testimage.common", {{"TestAsset/TestImage.prefab", "TestImage\n  : Widget\n"}}}});
    // Built inactive, so that the address is set before the sample becomes active and starts to
    // load.
    auto& sample = Build<AssetBundles::AssetBundleSample>(scene.Root(), "Sample", false);
    sample.sourceAddress = Url();
    sample.GetObject().SetActive(true);
    ASSERT_TRUE(Until([&] { return scene.FindObject("TestImage") != nullptr; }, 0.05f));
    EXPECT_TRUE(sample.common->texture && sample.fromResoureces->texture && sample.tw->texture);
    EXPECT_NE(sample.common->texture->name, sample.tw->texture->name);
    EXPECT_FALSE(sample.fromExternalResoureces->texture);  // the server has none
    EXPECT_EQ(sample.prefabLoadRoot->FindBelow<Widget>()->Width(), 226);
}
