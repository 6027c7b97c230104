#include <benchmark/benchmark.h>

#include "bench/SampleWorld.h"
#include "characters/looks/FieldPlayerCharacters.h"
#include "core/LayerUtility.h"
#include "core/NetworkManager.h"
#include "core/assets/ResourceStore.h"
#include "devtools/FieldRecords.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Interface.h"
#include "engine/LayoutText.h"
#include "engine/Physics.h"
#include "engine/Scene.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldSelf.h"
#include "field/scene/ObjectsInView.h"
#include "masterdata/Rows.h"
#include "models/login/UserInfoModel.h"
#include "ui/features/hud/UIFieldCharacterInfo.h"
#include "ui/features/map/UIFieldMap.h"
#include "ui/widgets/Active3DUIRoot.h"
#include "ui/windows/DefaultTemplates.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/AnotherPlayerFieldData.h"
#include "world/objects/RemoteObjectController.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend;
using namespace Norwend::Zoz;

namespace {

// Other players on hills of 100,000 triangles, as the field makes and walks them.
class Crowd {
public:
    explicit Crowd(int count) {
        LoadSampleWorld();
        Build<CameraRootComponent>(scene.Root(), "CameraRoot");
        scene.Root().AddChild("Effects").Add<EffectRootController>();
        FieldManager::SetInstance(Shared<FieldManager>::Make());
        FieldManager::GetInstance()->InitializeManager();
        BlockManager::SetInstance(Shared<BlockManager>::Make());
        MakeGround();
        FieldRecords records({});
        auto& base = records.another.displayinfo.blockobject.baseinformatin;
        for (int i = 0; i < count; ++i) {
            base.objectid = static_cast<std::uint32_t>(100 + i);
            base.position.position = {static_cast<float>(20 + i % 12 * 3), 4, static_cast<float>(20 + i / 12 * 3), 0};
            auto& one = FieldAnotherPlayerCharacter::MakePlayerCharacter(records.another);
            one.RemoteCtrl = one.GetObject().Require<RemoteObjectController>();
            one.IsEnable = true;
            FieldManager::GetInstance()->AddCharacterList(one);
            people.push_back(&one);
        }
        for (int i = 0; i < 30; ++i)
            scene.Frame();
    }
    ~Crowd() {
        FieldManager::SetInstance(nullptr);
        BlockManager::SetInstance(nullptr);
    }

    // Their names, and everybody on both maps, the small one and the large one. The player sees all of them.
    void ShowDisplay() {
        const auto field = FieldManager::GetInstance();
        AddDefaultTemplates();
        Display::SetSize({1920, 1080});
        scene.Root().Require<ResourceStore>();
        auto& ui = scene.Root().AddChild("UIRoot");
        ui.Add<InterfaceRoot>();
        ui.AddChild("Marks").Add<Active3DUIRoot>();
        auto& eye = scene.Root().FindBelow<CameraRootComponent>()->NormalCameraRoot->GetObject();
        eye.SetPosition({36, 30, -5});
        eye.SetAngles({40, 0, 0});
        field->SelfPlayer->CreateSelfPlayer(FieldRecords({36, 4, 30}).self, {}, false).IsEnable = true;
        for (auto* one : people)
            field->MakeFieldCharacterUI(*one);
        for (const bool isSmall : {true, false}) {
            auto& map = *LoadLayout(ui, "bench", "UIFieldMap").Find<UIFieldMap>();
            map.isBaseOnMiniMap = isSmall;
            map.SetMap(1);
        }
        for (int i = 0; i < 30; ++i)
            scene.Frame();
    }
    std::size_t NamesSeen() const {
        std::size_t seen = 0;
        for (const auto* plate : scene.FindAll<UIFieldCharacterInfo>())
            seen += plate->GetObject().FindDescendant("nameLabel")->IsActiveInHierarchy();
        return seen;
    }
    void Walk() const {  // on and on
        const auto arrival = GameTime::Now().ConvertToServerTime() + 100'000;
        for (auto* one : people) {
            const Vector3 here = one->GetObject().Position();
            one->RemoteCtrl->OnRecvMoveNotify(
                arrival, {}, {NetworkManager::c3sVector(here), NetworkManager::c3sVector(here + Vector3(120, 0, 120))},
                false, false);
        }
    }

    Scene scene;
    std::vector<AnotherPlayerFieldData*> people;

private:
    void MakeGround() {
        constexpr int kSide = 224;
        std::vector<Vector3> vertices;
        std::vector<int> triangles;
        for (int z = 0; z <= kSide; ++z)
            for (int x = 0; x <= kSide; ++x) {
                const auto fx = static_cast<float>(x), fz = static_cast<float>(z);
                vertices.push_back({fx, std::sin(fx * 0.1f) * std::cos(fz * 0.1f) * 3, fz});
                const int i = z * (kSide + 1) + x;
                if (x < kSide && z < kSide)
                    triangles.insert(triangles.end(), {i, i + kSide + 1, i + 1, i + 1, i + kSide + 1, i + kSide + 2});
            }
        auto& ground = scene.Root().AddChild("Ground");
        ground.layer = LayerUtility::MapHit.Layer();
        ground.Add<MeshCollider>().mesh = Shared<Mesh>::Make(vertices, triangles);
    }
};

}  // namespace

static void FrameOfAWalkingCrowd(benchmark::State& state) {
    Crowd crowd(static_cast<int>(state.range(0)));
    crowd.Walk();
    for (auto _ : state)
        crowd.scene.Frame();
}
BENCHMARK(FrameOfAWalkingCrowd)->Arg(60)->Arg(120)->Unit(benchmark::kMillisecond)->Iterations(600);

static void FrameOfACrowdOnDisplay(benchmark::State& state) {
    Crowd crowd(static_cast<int>(state.range(0)));
    crowd.ShowDisplay();
    state.counters["names"] = static_cast<double>(crowd.NamesSeen());
    for (auto _ : state)
        crowd.scene.Frame();
}
BENCHMARK(FrameOfACrowdOnDisplay)->Arg(60)->Arg(120)->Unit(benchmark::kMillisecond)->Iterations(600);

static void FrameOfAStandingCrowd(benchmark::State& state) {
    Crowd crowd(static_cast<int>(state.range(0)));
    for (auto _ : state)
        crowd.scene.Frame();
}
BENCHMARK(FrameOfAStandingCrowd)->Arg(60)->Arg(120)->Unit(benchmark::kMillisecond)->Iterations(600);

// All of them come at once. The time is that of the longest frame until they are there.
static void LongestFrameWhileACrowdComes(benchmark::State& state) {
    for (auto _ : state) {
        Crowd nobody(0);
        const auto field = FieldManager::GetInstance();
        FieldRecords records({20, 4, 20});
        const auto& place = records.self.displayinfo.blockobject.baseinformatin.position;
        auto& user = Models::UserInfoModel::Get();
        user.SetMasterAreaCode(place.areacode);
        user.MasterAreaId = place.areaid;
        user.MasterAreaBlock = place.blockid;
        field->SelfPlayer->CreateSelfPlayer(records.self, {}, false).IsEnable = true;
        ObjectsInView::Players players(static_cast<std::size_t>(state.range(0)), records.another);
        const auto& people = Tables().CharacterTable;
        for (std::size_t i = 0; i < players.size(); ++i) {
            players[i].displayinfo.blockobject.baseinformatin.objectid = static_cast<std::uint32_t>(100 + i);
            // Some share a body, others a weapon, but nobody both.
            const std::size_t look = i % static_cast<std::size_t>(state.range(1)), weapon = look / 7 % 16;
            auto& character = players[i].displayinfo.displayercharacter;
            character.code = people.begin()[look % people.size()].key;
            character.equipment[0].itemcode = 1000000001 + weapon;
        }
        for (int i = 0; i < 60; ++i)
            nobody.scene.Frame();
        field->Objects->CreateAreaBlockAnotherPlayer(players);
        using Clock = std::chrono::steady_clock;
        double longest = 0, frames = 0;
        while (!field->FindCharacter(static_cast<std::uint32_t>(99 + players.size())) && ++frames < 6000) {
            const auto begin = Clock::now();
            nobody.scene.Frame();
            field->OnUpdate();
            longest = std::max(longest, std::chrono::duration<double>(Clock::now() - begin).count());
        }
        state.SetIterationTime(longest);
        state.counters["frames"] = frames;
    }
}
BENCHMARK(LongestFrameWhileACrowdComes)
    ->ArgNames({"players", "looks"})
    ->Args({100, 1})
    ->Args({100, 100})
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(3);
