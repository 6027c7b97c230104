#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "art/StandIns.h"
#include "core/GameTime.h"
#include "core/Instances.h"
#include "core/NetworkManager.h"
#include "devtools/GalleryWorld.h"
#include "engine/Interface.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "field/scene/FieldManager.h"
#include "masterdata/DataUtility.h"
#include "models/Listeners.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/feed_struct.h"
#include "ui/features/hud/UIActiveFeed.h"
#include "ui/windows/DefaultTemplates.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

namespace {

// What a player has around his view.
class FieldDisplay {
public:
    FieldDisplay() {
        static const bool once = (AddDefaultTemplates(), AddStandIns(), true);
        (void)once;
        scene_.Root().AddChild("UIRoot").Add<InterfaceRoot>();
        GalleryWorld::Require(scene_.Root());
        FieldManager::SetInstance(Shared<FieldManager>::Make());
        FieldManager::GetInstance()->InitializeManager();
        Norwend::Models::Listeners::AttachField();
        LongestOf(60);
    }
    ~FieldDisplay() {
        FieldManager::SetInstance(nullptr);
        Instances::ForgetAll();
    }

    double LongestOf(int frames) {  // in seconds
        using Clock = std::chrono::steady_clock;
        double longest = 0;
        while (frames-- > 0) {
            const auto begin = Clock::now();
            scene_.Frame(1 / 60.0f);
            longest = std::max(longest, std::chrono::duration<double>(Clock::now() - begin).count());
        }
        return longest;
    }
    std::size_t FeedsSeen() const {
        const auto feeds = scene_.FindAll<UIActiveFeed>();
        return static_cast<std::size_t>(std::count_if(
            feeds.begin(), feeds.end(), [](const auto* feed) { return feed->GetObject().IsActiveInHierarchy(); }));
    }
    void Open() {
        WindowManager::Delete(WindowIndex::FieldMenu);
        LongestOf(5);
        WindowManager::CreateAndOpen(WindowIndex::FieldMenu);
    }

private:
    Log::Capture log_;
    Scene scene_;
};

// As each entry into an area does.
void LongestFrameWhileTheDisplayIsBuilt(benchmark::State& state) {
    FieldDisplay display;
    for (auto _ : state) {
        display.Open();
        state.SetIterationTime(display.LongestOf(60));
    }
}
void LongestFrameWhileFeedsAreRebuilt(benchmark::State& state) {
    FieldDisplay display;
    display.Open();
    display.LongestOf(60);
    std::vector<feed_struct> feeds(static_cast<std::size_t>(state.range(0)));
    constexpr std::uint32_t first =
        DataUtility::GenerateFeedId(enum_feed_category::timer, enum_feed_type::equip_product, 0);
    for (std::uint32_t i = 0; i < feeds.size(); ++i) {
        feeds[i].feed_base = {first + i, enum_feed_status::running};
        feeds[i].expired_at = Norwend::GameTime::Now().ConvertToServerTime() + 600'000;
    }
    for (auto _ : state) {
        NetworkManager::GetInstance()->GetReceiver().A2C_send_feed_info.Raise(feeds, 0);
        state.SetIterationTime(display.LongestOf(60));
    }
    state.counters["feeds"] = static_cast<double>(display.FeedsSeen());
}
BENCHMARK(LongestFrameWhileTheDisplayIsBuilt)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);
BENCHMARK(LongestFrameWhileFeedsAreRebuilt)
    ->Arg(0)
    ->Arg(100)
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(5);

}  // namespace
