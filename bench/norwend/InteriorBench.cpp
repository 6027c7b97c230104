/*
 * Times the frames of a scene in which the facility editor stands open over many installed
 * facilities. An Interior builds all that this needs: scene roots, tables with a larger floor, the
 * inventory that owns the facilities and the player record that places them. One benchmark
 * measures the settled frame, the other by how much the longest frame after opening exceeds the
 * usual one. Both also report how many facilities had a model, which shows whether the measured
 * scene was really filled.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <nlohmann/json.hpp>

#include "art/StandIns.h"
#include "core/Instances.h"
#include "core/settings/Config.h"
#include "devtools/FieldRecords.h"
#include "devtools/GalleryWorld.h"
#include "engine/AppFolders.h"
#include "engine/Interface.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "field/scene/FieldSelf.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/TableCompiler.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OtherItemInventoryInfo.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/item_struct.h"
#include "ui/features/norwend/interior/FacilityFloors.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/windows/DefaultTemplates.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/SelfPlayerFieldData.h"

// The inside of a Norwend, on a floor with room for a hundred facilities and more.

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Steady = std::chrono::steady_clock;

namespace {

// 12 * 12 = 144 places, enough for the largest Arg of 100 at one place each.
constexpr std::uint32_t kSide = 12;

void MakeLargeFloor(nlohmann::ordered_json& tables) {
    // Rows 0 to 11 of this block are replaced, each with twelve zeros along x.
    auto& rows = tables["NorwendFacilityBlockTable"]["1"]["1"];
    for (std::uint32_t y = 0; y < kSide; ++y)
        rows[std::to_string(y)] = {{"code", 1}, {"floor", 1}, {"y", y}, {"x", std::vector<int>(kSide)}};
}

// It sets managers that the whole process shares, so only one may live at a time: the destructor
// of one would take them from another.
class Interior {
public:
    explicit Interior(std::int64_t facilities) {
        // A static, so that the registration runs once although the benchmarks make many
        // interiors.
        static const bool once = (AddDefaultTemplates(), AddStandIns(), true);
        (void)once;
        ui_.Add<InterfaceRoot>();
        scene_.Root().AddChild("Effects").Add<EffectRootController>();
        GalleryWorld::Require(scene_.Root());
        // Compiled for the first interior and used again for the later ones, as the input is the
        // same for all.
        static const auto world = NorwendData::CompileTables(AppFolders::Content() / "masterdata", MakeLargeFloor);
        ItemInventoryModel::Get().CharacterInventoryInfoDic = {};  // their rows go
        ItemInventoryModel::Get().StackItemInventoryInfoDic = {};
        DatabaseAsset::GetInstance().Deserialize(world.norwendData, world.norwendData2);
        Config::GetGameConfig().ShowNorwendFacilityCharacter.SetValue(false);
        FieldManager::SetInstance(Shared<FieldManager>::Make());
        FieldManager::GetInstance()->InitializeManager();
        BlockManager::SetInstance(Shared<BlockManager>::Make());
        Own(1, 20000000001);
        auto player = FieldRecords({}).self;
        for (std::uint32_t i = 0; i < static_cast<std::uint32_t>(facilities); ++i) {
            // The kinds take turns and the places fill row by row: i = 30 gets the first kind (30
            // % 5 = 0), serial 130 and the place 6, 2. Serials start at 100 to keep clear of 1,
            // which Own treats as the body.
            constexpr std::uint64_t kKinds[] = {22000000001, 22000000002, 22000000003, 22000000004, 22000000032};
            Own(100 + i, kKinds[i % std::size(kKinds)]);
            player.norwendinfo.facilities.push_back({.serial = 100 + i, .grid = {1, i % kSide, i / kSide, 0}});
        }
        FieldManager::GetInstance()->SelfPlayer->CreateSelfPlayer(player, {}, false).IsEnable = true;
        FieldManager::GetInstance()->Norwends->TakeInformation(player.norwendinfo);
        // One second of the scene's time, so that the first frames after building aren't measured.
        Frames(60);
    }
    ~Interior() {
        // Both go while the scene still stands, since members are destroyed only after this body.
        FieldManager::SetInstance(nullptr);
        BlockManager::SetInstance(nullptr);
        Instances::ForgetAll();
    }

    // The scene moves on by a fixed sixtieth of a second however long the work takes, so that runs
    // stay comparable; what is returned is the real time spent.
    double Frame() {  // seconds
        const auto begin = Steady::now();
        scene_.Frame(1 / 60.0f);
        return std::chrono::duration<double>(Steady::now() - begin).count();
    }
    void Frames(int count) {
        while (count-- > 0)
            Frame();
    }
    void Open() { WindowManager::CreateAndOpen(WindowIndex::NorwendFacilityEdit); }
    // Needs the window that Open makes.
    static std::size_t Seen() {
        const auto editor = WindowManager::GetWindow<UINorwendFacilityEdit>(WindowIndex::NorwendFacilityEdit);
        const auto& all = editor->floors->ObjectInstallList;
        return static_cast<std::size_t>(
            std::count_if(all.begin(), all.end(), [](const auto& facility) { return facility->HasModel(); }));
    }

private:
    static void Own(std::uint32_t serial, std::uint64_t code) {
        Norwend::Network::mission_protocol::item_struct item;
        item.serial = serial;
        item.itemcode = code;
        auto& inventory = ItemInventoryModel::Get();
        if (serial == 1)
            inventory.NorwendBodyInventoryDic[serial] = Shared<NorwendBodyInventoryInfo>::Make(item);
        else
            inventory.OtherItemInventoryInfoDic[serial] = Shared<OtherItemInventoryInfo>::Make(item);
    }

    // Declared before the scene and so destroyed after it.
    Log::Capture log_;
    Scene scene_;
    SceneObject& ui_ = scene_.Root().AddChild("UIRoot");
};

void FrameAmongFacilities(benchmark::State& state) {
    Interior interior(state.range(0));
    interior.Open();
    // Five seconds of the scene's time pass unmeasured, which keeps the opening out of this
    // benchmark.
    interior.Frames(300);
    for (auto _ : state)
        interior.Frame();
    state.counters["facilities"] = static_cast<double>(Interior::Seen());
}
BENCHMARK(FrameAmongFacilities)->Arg(50)->Arg(100)->Unit(benchmark::kMicrosecond);

// The time is what the longest frame takes more than those before.
void LongestFrameWhileTheInteriorOpens(benchmark::State& state) {
    for (auto _ : state) {
        // A new interior each time, so that every opening is a first one.
        Interior interior(state.range(0));
        double usual = 0, longest = 0;
        for (int i = 0; i < 60; ++i)
            usual += interior.Frame() / 60;
        interior.Open();
        for (int i = 0; i < 300; ++i)
            longest = std::max(longest, interior.Frame());
        // With a usual frame of 4 ms and a longest one of 10 ms, 6 ms are reported. Building the
        // interior isn't counted.
        state.SetIterationTime(longest - usual);
        state.counters["facilities"] = static_cast<double>(Interior::Seen());
    }
}
// The count is fixed because the library sees only the short manual times and would otherwise
// repeat the costly building very often to fill its minimum.
BENCHMARK(LongestFrameWhileTheInteriorOpens)
    ->Arg(32)
    ->Arg(100)
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(3);

}  // namespace
